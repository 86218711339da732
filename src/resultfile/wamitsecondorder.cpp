/*
 * Transfers results of second order, for two waves acting together or, with wave drift damping,
 * for a single one. Each transfer opens one file, counts an absent one as done, reads the lines
 * into values keyed by wave reference and number, and stores them as records. Wave pairs get their
 * references from import.waves while the lines are read, above those of the single waves, which
 * must have been numbered before. The diagonal transfers only fill gaps, so the results of RWQTF2
 * at the difference have to be stored first to take precedence.
 */
#include "resultfile/wamitvalues.h"

#include "base/numbers.h"

using namespace wamit;
using enum WamitTransfer;

namespace {

constexpr int motionFile = 16;

std::string_view groupOf(int file, bool sum) {
  if (file == motionFile) return sum ? "W2MOTSUM" : "W2MOTDIF";
  return sum ? "W2EXFSUM" : "W2EXFDIF";
}

std::string extensionOf(int file, bool sum) { return "." + integerText(file) + (sum ? "s" : "d"); }

// With the waves in the other order the results at the sum of their frequencies are the same, those at the difference
// the conjugate ones. What the file itself says of them stays.
void addOtherOrder(WamitImport& import, WamitValues& values, bool sum) {
  WamitValues all;
  for (WamitValue value : values) {
    // The pair is copied, not referred to, because RWREF2 below may add to the list that two()
    // reads from and so move it.
    const auto [headings, frequencies] = import.waves.two(value.reference);
    if (frequencies[0] == frequencies[1]) continue;
    value.reference = import.waves.RWREF2({{headings[1], headings[0]}, {frequencies[1], frequencies[0]}});
    // Headings 0 and 90 with frequencies 0.5 and 0.7 and the result 3 + 4i also give headings 90
    // and 0 with 0.7 and 0.5 and the result 3 - 4i.
    if (!sum) value.parts[1] = -value.parts[1];
    all.push_back(value);
  }
  // The file's own values go last, since order() keeps the last of those with the same key.
  all.insert(all.end(), values.begin(), values.end());
  order(all);
  values = std::move(all);
}

// The mean forces are the results at the difference of two equal frequencies, where there are no others.
WamitTransfer transferDiagonal(WamitImport& import, std::string_view what, WamitQuantity quantity,
                               std::string_view group) {
  WamitFile file(import.run, {".9"});
  if (!file.exists()) return done;
  const WamitFactors factors = RWDIMF(import.scale, quantity);
  // Unlike readModes, this keeps lines for two different headings, as each such pair has its own
  // reference. A negative mode only drops its line, whereas one that checkMode refuses makes the
  // whole file damaged.
  const auto values = readValues(import, file, meanForces, [&](const WamitLine& line, WamitValue& value) {
    const int mode = line.numbers[0];
    if (mode < 0) return false;
    if (!checkMode(file, mode)) return false;
    // One frequency stands for both waves, so their difference is zero.
    value.reference = import.waves.RWREF2({line.headings, {line.frequencies[0], line.frequencies[0]}});
    value.number = mode;
    // The imaginary part stays 0, for a mean force has no phase.
    value.parts[0] = line.real() * factors[isRotation(mode) ? 1 : 0];
    return true;
  });
  if (!values) return refuse(what, file);
  PTAB73(group, 2);
  return finished(writeModes(*values, [&](float reference, float body, const Modes& modes) {
    Record there;
    const References place{static_cast<int>(body), static_cast<int>(reference)};
    // A 0 from GREM73 counts as success and leaves the group as it is; otherwise the mean values
    // are stored.
    return GREM73(group, place, 1, 1, there) == 0 || storeModes(group, reference, body, modes);
  }));
}

} // namespace

WamitTransfer RWQTF2(WamitImport& import, int number, bool sum) {
  constexpr std::string_view what = "2nd order quantities from WAMIT files.";
  const std::string extension = extensionOf(number, sum);
  WamitFile file(import.run, {extension});
  if (!file.exists()) return done;
  auto values = readModes(import, file, twoWaves,
                          number == motionFile ? WamitQuantity::secondMotion : WamitQuantity::secondForce);
  if (!values) return refuse(what, file);
  // Has to come before the writing: it adds values and sorts them again, and writeModes relies on
  // that order.
  addOtherOrder(import, *values, sum);
  const std::string_view group = groupOf(number, sum);
  PTAB73(group, 2);
  return finished(writeModes(*values, std::bind_front(storeModes, group)));
}

WamitTransfer RWDGFO(WamitImport& import) {
  return transferDiagonal(import, "diagonal terms of difference-frequency\nexcitation forces from WAMIT files.",
                          WamitQuantity::secondForce, "W2EXFDIF");
}

WamitTransfer RWDGMO(WamitImport& import) {
  return transferDiagonal(import, "diagonal terms of difference-frequency\nmotions from WAMIT files.",
                          WamitQuantity::motion, "W2MOTDIF");
}

WamitTransfer RWPAN2(WamitImport& import, bool sum) {
  constexpr std::string_view what = "2nd order panel pressures from WAMIT files.";
  const std::string extension = extensionOf(13, sum);
  WamitFile file(import.run, {extension});
  if (!file.exists()) return done;
  // A pressure has no rotations, so the first factor serves every line.
  const float factor = RWDIMF(import.scale, WamitQuantity::secondPressure)[0];
  const auto values = readValues(import, file, twoWaves, [&](const WamitLine& line, WamitValue& value) {
    if (line.numbers[0] < 1) return file.refuse("panels count from 1");
    value.reference = import.waves.RWREF2({line.headings, line.frequencies});
    value.number = line.numbers[0];
    value.parts = {line.real() * factor, line.imaginary() * factor};
    return true;
  });
  if (!values) return refuse(what, file);
  const std::string_view group = sum ? "W2PANSUM" : "W2PANDIF";
  PTAB73(group, 3);
  return finished(std::ranges::all_of(*values, [&](const WamitValue& each) {
    const auto panel = static_cast<float>(each.number);
    return store(group, {8, 1, static_cast<float>(each.reference), panel, panel, 1, each.parts[0], each.parts[1]});
  }));
}

// Nine lines for each wave; the last three are moments.
WamitTransfer RWWDDM(WamitImport& import) {
  constexpr std::string_view what = "wave drift damping from WAMIT files.";
  constexpr std::size_t lines = 9, forces = 6;
  WamitFile file(import.run, {".8BD"});
  if (!file.exists()) return done;
  const WamitFactors factors = RWDIMF(import.scale, WamitQuantity::drift);
  // Counts the lines of a wave from 0 to 8. The component is taken from this count alone, so the
  // file must list the nine together and in order.
  std::size_t place = 0;
  const auto values = readValues(import, file, driftDamping, [&](const WamitLine& line, WamitValue& value) {
    value.number = static_cast<std::int64_t>(place);
    value.parts[0] = line.real() * factors[place < forces ? 0 : 1];
    // Moves on before the headings are compared, so that lines left out still count and the next
    // wave starts at 0 again.
    place = (place + 1) % lines;
    return !import.waves.differ(line.headings[0], line.headings[1]);
  });
  if (!values) return refuse(what, file);
  PTAB73("W2WDDMAT", 2);
  return finished(forEachGroup(*values, std::mem_fn(&WamitValue::reference), [&](auto first, auto last) {
    Record record{12, 1, static_cast<float>(first->reference)};
    record.resize(record.size() + lines);
    // Component 6, the first moment, goes to entry 9; a component without a line stays 0.
    for (; first != last; ++first) record[3 + static_cast<std::size_t>(first->number)] = first->parts[0];
    return store("W2WDDMAT", record);
  }));
}
