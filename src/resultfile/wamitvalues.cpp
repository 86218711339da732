/*
 * Takes the lines of a file to sorted values and sorted values to records, the common path of the
 * transfers. readValues matches lines with waves, drops what is not kept and checks that the waves
 * are complete; readModes builds on it and scales results by mode. writeModes then depends on the
 * order of keys that order() has set up. What is wrong with a file stays in its problem(), which
 * refuse() turns into a message.
 */
#include "resultfile/wamitvalues.h"

#include "base/numbers.h"
#include "support/messages/messages.h"

#include <limits>

namespace wamit {

namespace {

// Waves, counted in a message above the place in a file.
void warnOfWaves(std::string_view text, std::initializer_list<int> counts, const std::string& place) {
  // The text needs one field of dollar signs for each count, in the same order.
  messages::putLines(text);
  for (int count : counts) MSGFIV(count);
  MSGPUT("");
  MSGAPP(0, place);
  MSGUSE(static_cast<int>(Severity::warning));
}

// Each wave has as many results as the others of its heading, unless the file was cut or has lost lines: then zeros
// would take the place of what is missing. lines: where the results of each reference end.
void leaveOutIncomplete(const WamitFile& file, WamitValues& values, const WamitWaves& waves,
                        const std::vector<std::int64_t>& lines) {
  std::vector<std::size_t> counts(lines.size());
  // References serve as places here. Those of wave pairs lie above the count of single waves, so
  // readValues must return before it gets here with them.
  for (const WamitValue& each : values) counts[static_cast<std::size_t>(each.reference)]++;
  std::map<int, std::size_t> most; // by heading
  const auto mostOf = [&](std::size_t reference) -> std::size_t& {
    return most[waves.headingOf(static_cast<int>(reference))];
  };
  // The most is found for all waves of a heading before one is compared: if three of them have 12,
  // 12 and 7 results, the third is left out.
  for (std::size_t i = 1; i < counts.size(); i++) mostOf(i) = std::max(mostOf(i), counts[i]);
  int incomplete = 0;
  std::int64_t first = std::numeric_limits<std::int64_t>::max();
  for (std::size_t i = 1; i < counts.size(); i++) {
    // A wave without results is missing, not incomplete; readValues tells of those.
    if (counts[i] == 0 || counts[i] == mostOf(i)) continue;
    counts[i] = 0;
    incomplete++;
    first = std::min(first, lines[i]);
  }
  if (incomplete == 0) return;
  std::erase_if(values,
                [&](const WamitValue& each) { return counts[static_cast<std::size_t>(each.reference)] == 0; });
  warnOfWaves("Incomplete results for $$$$$ waves are left out. The first end in:", {incomplete},
              file.path() + ", line " + integerText(first));
}

} // namespace

// The upper limit also keeps a row below the 1000 with which RWMATX packs column and row into one
// number.
bool checkMode(WamitFile& file, int mode) {
  return (mode >= 1 && mode <= mostModes) || file.refuse("there is no mode " + integerText(mode));
}

// ---- Reading

void order(WamitValues& values) {
  if (!std::ranges::is_sorted(values, {}, &WamitValue::key)) std::ranges::stable_sort(values, {}, &WamitValue::key);
  // Runs backwards over a stable order, so it meets the last comer of equal keys first and keeps
  // that one, packed towards the end. Keys A, A, B leave the second A and B, and the front is
  // erased.
  const auto repeated = std::unique(values.rbegin(), values.rend(),
                                    [](const WamitValue& a, const WamitValue& b) { return a.key() == b.key(); });
  values.erase(values.begin(), repeated.base());
}

std::optional<WamitValues> readValues(WamitImport& import, WamitFile& file, const WamitLayout& layout,
                                      const TakeLine& take) {
  WamitValues values;
  WamitLine line;
  // One place for each reference, with place 0 unused.
  std::vector<std::int64_t> lines(static_cast<std::size_t>(import.waves.count()) + 1);
  bool any = false;
  while (file.next(layout, line)) {
    any = true;
    WamitValue value;
    if (!take(line, value)) continue;
    // take sets the reference for wave pairs; single waves are looked up here.
    const bool given = value.reference != 0;
    if (!given)
      value.reference = layout.headings == 0 ? import.waves.RWMTCH(line.frequencies[0])
                                             : import.waves.RWMTCH(line.headings[0], line.frequencies[0]);
    if (value.reference == WamitWaves::noWave) file.refuse("the exciting forces or motions have no such wave");
    // A wave whose frequency was left out has reference 0 and is passed over without a message.
    if (value.reference <= 0) continue;
    values.push_back(value);
    if (!given) lines[static_cast<std::size_t>(value.reference)] = file.line();
  }
  if (!any && !file.hasLimits() && file.problem().empty()) file.refuse("there are no results");
  if (!file.problem().empty()) return {};
  order(values);

  const auto found = static_cast<int>(std::ranges::count_if(lines, [](std::int64_t each) { return each > 0; }));
  // Either the values are those of wave pairs or every line was passed over; both ways there is
  // nothing to count by wave.
  if (found == 0 && any) return values;
  leaveOutIncomplete(file, values, import.waves, lines);
  // Without headings a line belongs to the first wave of its frequency, so no more references than
  // frequencies can be found.
  const int expected = layout.headings == 0 ? import.waves.frequencyCount() : import.waves.count();
  if (found < expected)
    warnOfWaves("There are results for $$$$$ of $$$$$ waves in the file:", {found, expected}, file.path());
  return values;
}

std::optional<WamitValues> readModes(WamitImport& import, WamitFile& file, const WamitLayout& layout,
                                     WamitQuantity quantity) {
  const WamitFactors factors = RWDIMF(import.scale, quantity);
  const bool mean = layout.headings == 2 && layout.periods == 1;
  return readValues(import, file, layout, [&](const WamitLine& line, WamitValue& value) {
    const int mode = line.numbers[0];
    // Mean forces of two waves from different directions, and those on a part of a body.
    if (mean && (import.waves.differ(line.headings[0], line.headings[1]) || mode < 0)) return false;
    // Comes after the test for mean forces, since it would refuse the whole file for a negative
    // mode.
    if (!checkMode(file, mode)) return false;
    const float factor = factors[isRotation(mode) ? 1 : 0];
    value.number = mode;
    value.parts = {line.real() * factor, line.imaginary() * factor};
    if (layout.periods == 2) value.reference = import.waves.RWREF2({line.headings, line.frequencies});
    return true;
  });
}

// ---- Writing

bool store(std::string_view group, const Record& record) { return PRES73(group, record) == 0; }

// Needs the values in the order of their keys, for only then do the modes of a body stand
// together. Modes 7 to 12 are body 2 and go to places 0 to 5; a mode without a value stays 0.
bool writeModes(const WamitValues& values, const WriteModes& write) {
  const auto key = [](const WamitValue& value) {
    return std::pair(value.reference, bodyOf(static_cast<int>(value.number)));
  };
  return forEachGroup(values, key, [&](auto first, auto last) {
    const auto [reference, body] = key(*first);
    Modes modes{};
    for (; first != last; ++first) modes[static_cast<std::size_t>((first->number - 1) % modesOfBody)] = first->parts;
    return write(static_cast<float>(reference), static_cast<float>(body), modes);
  });
}

bool storeModes(std::string_view group, float reference, float body, const Modes& modes) {
  // The first entry is the length: 4 entries here and 2 parts for each of 6 modes.
  Record record{16, body, reference, 1};
  for (const auto& parts : modes) record.insert(record.end(), parts.begin(), parts.end());
  return store(group, record);
}

// ---- What became of it

WamitTransfer refuse(std::string_view what, const WamitFile& file) {
  refuseWamit(what, file.problem());
  return WamitTransfer::damaged;
}

} // namespace wamit

void refuseWamit(std::string_view what, std::string_view reason) {
  messages::putLines("Error detected when transferring\n" + std::string(what) + "\nThe operation has been aborted.");
  if (!reason.empty()) {
    MSGPUT("");
    MSGAPP(0, reason);
  }
  MSGUSE(2);
}
