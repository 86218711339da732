#include "environment/linemode/onoffer.h"

#include "base/numbers.h"
#include "base/text.h"
#include "environment/linemode/iteminput.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

namespace {

// The word is the beginning of what is offered, or the number with fewer digits.
bool mayStandFor(std::string_view word, std::string_view offered) {
  const std::optional<double> typed = StrReadDouble(word), number = StrReadDouble(offered);
  if (typed && number) return std::abs(*typed - *number) <= 0.005 * std::abs(*number);
  return StrAbbrevMatch(offered, word) != NameMatch::none;
}

bool isSame(std::string_view word, std::string_view offered) {
  const std::optional<double> typed = StrReadDouble(word);
  return StrEqualNoCase(word, offered) || (typed && typed == StrReadDouble(offered));
}

// How much of both texts is the same, letter by letter: from 0 to 1. Numbers are not alike.
double likeness(std::string_view word, std::string_view offered) {
  if (StrReadDouble(offered)) return 0;
  const std::string from = StrUpperDup(word), to = StrUpperDup(offered);
  std::vector<int> same(to.size() + 1); // letters up to this place
  for (const char letter : from) {
    int before = 0; // one place back, without this letter
    for (size_t i = 0; i < to.size(); i++) {
      const int with = before + (letter == to[i]);
      before = same[i + 1];
      same[i + 1] = std::max({with, before, same[i]});
    }
  }
  return 2.0 * same.back() / static_cast<double>(from.size() + to.size());
}

} // namespace

std::string GlTtyOnOffer(GlItem& item, const GlTtyToken& word) {
  // "(" is on offer at a list in which several are selected.
  if (GlIsDefaultToken(word) || (!GlIsValueToken(word) && item.type == GlItemType::MListBox)) return "";
  const std::string typed = GlTokenText(word);
  const StrList words = GlTtyChoiceList(item, false);
  if (words.empty() || std::ranges::any_of(words, [&](auto& each) { return isSame(typed, each); })) return "";

  const bool isAmbiguous = std::ranges::any_of(words, [&](auto& each) { return mayStandFor(typed, each); });
  std::vector<std::pair<double, std::string_view>> ranked;
  for (const std::string& each : words)
    if (!isAmbiguous || mayStandFor(typed, each)) ranked.emplace_back(-likeness(typed, each), each);
  std::ranges::stable_sort(ranked, {}, &std::pair<double, std::string_view>::first);

  const bool isCommand = item.type == GlItemType::MenuBar;
  const size_t most = isCommand ? 4 : 8;
  std::string text = isCommand ? " (a command: " : " (";
  for (size_t i = 0; i < std::min(ranked.size(), most); i++)
    text += (i > 0 ? ", " : "") + StrQuoteIfBlank(ranked[i].second);
  return text + (ranked.size() > most ? ", ...)" : ")");
}
