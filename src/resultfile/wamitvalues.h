// wamitvalues.h
//
// The way of every result from a file of a WAMIT run to a record; for the files wamit*.cpp of this folder only.
//
//     ship.3    10.0  90.0  5  ...  2.4E-01 -7.0E-02        a line
//     WamitValue {reference 2, number 5, {1929, -563}}      its value, with units, for the wave with that number
//     W1EXFORC  16 1 2 1 ... 1929 -563 ...                  all values of a wave and body in one record

#pragma once

#include "resultfile/resultfile.h"
#include "resultfile/wamitwriters.h"

#include <algorithm>
#include <functional>
#include <optional>
#include <utility>

namespace wamit {

inline constexpr int modesOfBody = 6;
inline constexpr int mostModes = 999;

// One result of a wave: of a mode, a panel, a point or an element of a matrix.
struct WamitValue {
  int reference = 0;
  std::int64_t number = 0;
  std::array<float, 2> parts{}; // real and imaginary

  std::pair<int, std::int64_t> key() const { return {reference, number}; }
};
using WamitValues = std::vector<WamitValue>; // in the order of their keys, each once

inline bool isRotation(int mode) { return (mode - 1) % modesOfBody >= 3; }
inline int bodyOf(int mode) { return (mode - 1) / modesOfBody + 1; }
bool checkMode(WamitFile& file, int mode); // refuses the line of one that cannot be

// ---- Reading

// take(line, value) gives the number and the parts of a line, and its reference when that is not the one of its first
// heading and frequency; false for a line that is not used. Waves that count as one have the results of the last of
// them. Nothing when the file is damaged, and its problem() says how.
using TakeLine = std::function<bool(const WamitLine& line, WamitValue& value)>;
std::optional<WamitValues> readValues(WamitImport& import, WamitFile& file, const WamitLayout& layout,
                                      const TakeLine& take);

// Puts values in the order of their keys; of those with the same key the last one stays.
void order(WamitValues& values);

// Those of modes, with their units.
std::optional<WamitValues> readModes(WamitImport& import, WamitFile& file, const WamitLayout& layout,
                                     WamitQuantity quantity);

// ---- Writing

bool store(std::string_view group, const Record& record);

// Calls use(first, last) for each run of values that have the same key, until it answers false.
template <class Key, class Use>
bool forEachGroup(const WamitValues& values, const Key& key, const Use& use) {
  for (auto first = values.begin(); first != values.end();) {
    const auto last =
        std::find_if(first, values.end(), [&](const WamitValue& each) { return key(each) != key(*first); });
    if (!use(first, last)) return false;
    first = last;
  }
  return true;
}

// Calls write(reference, body, modes) for each wave and body.
using Modes = std::array<std::array<float, 2>, modesOfBody>;
using WriteModes = std::function<bool(float reference, float body, const Modes& modes)>;
bool writeModes(const WamitValues& values, const WriteModes& write);

// The record of a wave and body with the real and imaginary parts of its modes.
bool storeModes(std::string_view group, float reference, float body, const Modes& modes);

// ---- What became of it

inline WamitTransfer finished(bool stored) { return stored ? WamitTransfer::done : WamitTransfer::failed; }
WamitTransfer refuse(std::string_view what, const WamitFile& file);

} // namespace wamit
