/*
 * Holds two things for the life of the process: a description of the machine, asked for once and
 * then kept, and a short list of named texts that is searched from its start. Names are trimmed at
 * their end both when stored and when looked up, so trailing blanks make no difference.
 */
#include "support/utilities/system.h"

#include "base/text.h"
#include "platform/system.h"

#include <algorithm>
#include <cstdlib>
#include <utility>
#include <vector>

namespace {

constexpr std::size_t mostValues = 100;

std::vector<std::pair<std::string, std::string>>& namedValues() {
  static std::vector<std::pair<std::string, std::string>> values;
  return values;
}

auto findValue(std::string_view name) {
  return std::ranges::find(namedValues(), trimEnd(name),
                           [](const auto& entry) { return std::string_view(entry.first); });
}

} // namespace

const Installation& UTINST() {
  static const Installation details = [] {
    const ClockTime now = clockTime();
    const int adapter = std::abs(adapterNumber());
    const std::string computer = computerName();
    // Without an adapter number the date serves: May 2024 gives 2024 * 100 + 5 = 202405.
    return Installation{computer.empty() ? "" : " " + computer, processorType(), systemVersion(),
                        adapter != 0 ? adapter : now.year * 100 + now.month};
  }();
  return details;
}

void UTNVAL(std::string_view name, std::string_view value) {
  const auto found = findValue(name);
  if (found != namedValues().end()) {
    // A known name takes its new value even when the list is full; only a new name needs room.
    found->second = trimEnd(value);
  } else if (namedValues().size() < mostValues) {
    namedValues().emplace_back(trimEnd(name), trimEnd(value));
  }
}

std::string UTNVAL(std::string_view name) {
  const auto found = findValue(name);
  // An unknown name and one stored with an empty value look the same to the caller.
  return found == namedValues().end() ? std::string() : found->second;
}

void resetNamedValues() { namedValues().clear(); }
