/*
 * Transfers results by single wave: forces, motions, mean drift, matrices, and pressures on the
 * hull and in the water. A transfer opens its file, treats an absent one as done, reads the lines
 * through readValues and stores the values as records. Scaling happens during the reading, so all
 * later steps, such as adding the part for forward speed, work with units. The lines are matched
 * with import.waves, whose waves must therefore be numbered before a transfer is called.
 */
#include "resultfile/wamitvalues.h"

#include "base/numbers.h"
#include "resultfile/openresults.h"
#include "support/messages/remarks.h"

using namespace wamit;
using enum WamitTransfer;

// ---- Forces and motions

namespace {

// At forward speed U the files hold a part that grows with it: a result is v + U w / g v'.
void addSpeed(const WamitImport& import, WamitValues& values, const WamitValues& growing, float speed) {
  for (WamitValue& value : values) {
    // The search needs growing in the order that readValues leaves. A value without a counterpart
    // stays as it is.
    const auto found = std::ranges::lower_bound(growing, value.key(), {}, &WamitValue::key);
    if (found == growing.end() || found->key() != value.key()) continue;
    // A plain number, as both lists have units by now: speed 4.9, frequency 0.5 and gravity 9.8
    // give 0.25, so 3 with a growing part of 2 becomes 3.5.
    const float factor = speed * import.waves.frequencyOf(value.reference) / import.scale.gravity;
    for (std::size_t i = 0; i < value.parts.size(); i++) value.parts[i] += factor * found->parts[i];
  }
}

// The common path of results by mode. Writing starts only after the whole file has been read, so a
// damaged one leaves none of its records; a record that cannot be stored gives failed.
WamitTransfer transferModes(WamitImport& import, std::string_view what,
                            std::initializer_list<std::string_view> extensions, const WamitLayout& layout,
                            WamitQuantity quantity, const WriteModes& write) {
  WamitFile file(import.run, extensions);
  if (!file.exists()) return done;
  const auto values = readModes(import, file, layout, quantity);
  return values ? finished(writeModes(*values, write)) : refuse(what, file);
}

} // namespace

// bind_front fixes the group and leaves storeModes with the three arguments that writeModes gives.
WamitTransfer RWEXFO(WamitImport& import) {
  return transferModes(import, "excitation forces from WAMIT files.", {".3", ".2"}, oneWave, WamitQuantity::force,
                       std::bind_front(storeModes, "W1EXFORC"));
}

WamitTransfer RWMOTN(WamitImport& import) {
  return transferModes(import, "motions from WAMIT files.", {".4"}, oneWave, WamitQuantity::motion,
                       std::bind_front(storeModes, "W1MOTION"));
}

// Two files have to be joined before anything is written, so the path of transferModes is spelled
// out here. A missing .4 is no fault, but a problem in .4U refuses the motions as a whole, since
// they would lack their speed part.
WamitTransfer RWMOTU(WamitImport& import, float speed) {
  constexpr std::string_view what = "motions from WAMIT files.";
  WamitFile file(import.run, {".4"}), further(import.run, {".4U"});
  if (!file.exists()) return done;
  auto values = readModes(import, file, oneWave, WamitQuantity::motion);
  if (!values) return refuse(what, file);
  // The same layout and quantity give keys and units that fit those of the first file, on which
  // addSpeed depends.
  const auto added = readModes(import, further, oneWave, WamitQuantity::motion);
  if (!added) return refuse(what, further);
  addSpeed(import, *values, *added, speed);
  return finished(writeModes(*values, std::bind_front(storeModes, "W1MOTION")));
}

// Mean forces are real, so only the first part of each mode is stored: 3 leading entries and 6
// modes make the length of 9.
WamitTransfer RWMDRF(WamitImport& import) {
  return transferModes(import, "6 d.o.f drift from WAMIT files.", {".9"}, meanForces, WamitQuantity::drift,
                       [](float reference, float body, const Modes& modes) {
                         Record record{9, body, reference};
                         for (const auto& parts : modes) record.push_back(parts[0]);
                         return store("W2MDRIFT", record);
                       });
}

// Only surge, sway and yaw.
WamitTransfer RWHDRF(WamitImport& import) {
  return transferModes(import, "horisontal drift from WAMIT files.", {".8"}, meanForces, WamitQuantity::drift,
                       [](float reference, float body, const Modes& modes) {
                         // Places 0, 1 and 5 are modes 1, 2 and 6 of the body; one that the file
                         // does not give is stored as 0.
                         return store("W2HDRIFT", {6, body, reference, modes[0][0], modes[1][0], modes[5][0]});
                       });
}

// ---- Matrices: for each two bodies a record with the added mass and one with the damping, column by column

WamitTransfer RWMATX(WamitImport& import) {
  constexpr std::string_view what = "matrix data from WAMIT files.";
  WamitFile file(import.run, {".1"});
  if (!file.exists()) return done;
  // Larger than the highest mode, so that column and row can be taken apart again: column 5 and
  // row 3 give 5003.
  constexpr std::int64_t columns = mostModes + 1;
  const WamitFactors masses = RWDIMF(import.scale, WamitQuantity::addedMass);
  const auto values = readValues(import, file, twoModes, [&](const WamitLine& line, WamitValue& value) {
    const auto [row, column, unused] = line.numbers;
    if (!checkMode(file, row) || !checkMode(file, column)) return false;
    // The number of rotations, 0 to 2, chooses the factor: with density 1025 and length 2 an added
    // mass gets 8200, 16400 or 32800.
    const std::size_t block = (isRotation(row) ? 1 : 0) + (isRotation(column) ? 1 : 0);
    // Worked out for each line, because damping depends on the frequency and added mass does not.
    const WamitFactors dampings = RWDIMF(import.scale, WamitQuantity::damping, line.frequencies[0]);
    value.number = column * columns + row;
    value.parts = {line.values[0] * masses[block], line.values[1] * dampings[block]};
    return true;
  });
  if (!values) return refuse(what, file);

  constexpr std::size_t firstValue = 6, size = firstValue + modesOfBody * modesOfBody;
  constexpr std::array codes{12, 21}; // added mass and damping
  float number = 0;
  const bool written = forEachGroup(*values, std::mem_fn(&WamitValue::reference), [&](auto first, auto last) {
    // The values of a wave come column by column across all bodies, so the records of several
    // pairs of bodies fill side by side and are stored only when the wave is through.
    std::map<std::array<int, 3>, Record> records; // by the bodies of column and row, and the code
    for (; first != last; ++first) {
      const int column = static_cast<int>(first->number / columns), row = static_cast<int>(first->number % columns);
      // Column 5 and row 3 give 4 * 6 + 2 = 26, which is entry 32 of the record.
      const int place = (column - 1) % modesOfBody * modesOfBody + (row - 1) % modesOfBody;
      for (std::size_t part = 0; part < codes.size(); part++) {
        Record& record = records[{bodyOf(column), bodyOf(row), codes[part]}];
        // Makes 42 zeros the first time and changes nothing later; elements that the file lacks
        // stay 0.
        record.resize(size);
        record[firstValue + static_cast<std::size_t>(place)] = first->parts[part];
      }
    }
    // first has reached last by now, and last may be the end, so the reference is read from the
    // value before it.
    const auto reference = static_cast<float>(std::prev(last)->reference);
    for (auto& [key, record] : records) {
      const auto [column, row, code] = key;
      // Fills the 6 leading entries, left open so far. number lives outside the loop over waves
      // and so counts through all of them.
      std::ranges::copy(Record{size, ++number, static_cast<float>(row), static_cast<float>(column), reference,
                               static_cast<float>(code)},
                        record.begin());
      if (!store("W1MATRIX", record)) return false;
    }
    return true;
  });
  return finished(written);
}

// ---- Pressures on the hull

namespace {

// Radiated pressures are for the motion in a mode, which stands before the part of the hull.
WamitTransfer transferPanels(WamitImport& import, std::string_view what, std::string_view extension,
                             const WamitLayout& layout, std::string_view group) {
  WamitFile file(import.run, {extension});
  if (!file.exists()) return done;
  constexpr std::int64_t panels = 1 << 25, parts = 1 << 25; // more than there are
  const float factor = RWDIMF(import.scale, WamitQuantity::pressure)[0];
  // Part and panel are the last two numbers of a line; when there are three, the mode stands
  // before them.
  const std::size_t first = layout.numbers - 2;
  const auto values = readValues(import, file, layout, [&](const WamitLine& line, WamitValue& value) {
    const int mode = first == 0 ? 1 : line.numbers[0], part = line.numbers[first], panel = line.numbers[first + 1];
    if (part < 1 || panel < 1) return file.refuse("parts of the hull and panels count from 1");
    if (!checkMode(file, mode)) return false;
    // Packs mode, part and panel into one key that sorts in that order. With modes up to 999 it
    // stays below 2 to the power of 60, so 64 bits hold it.
    value.number = (mode * parts + part) * panels + panel;
    value.parts = {line.real() * factor, line.imaginary() * factor};
    return true;
  });
  if (!values) return refuse(what, file);

  // A panel has the same running number for every wave.
  std::vector<std::int64_t> all;
  // The remainder drops the mode, so that a panel is listed once for all its modes and waves.
  for (const WamitValue& each : *values) all.push_back(each.number % (parts * panels));
  std::ranges::sort(all);
  all.erase(std::unique(all.begin(), all.end()), all.end());
  PTAB73(group, 3);
  const bool written = std::ranges::all_of(*values, [&](const WamitValue& each) {
    const std::int64_t place = each.number % (parts * panels);
    const auto mode = static_cast<float>(each.number / (parts * panels));
    // The place in the sorted list, from 1: with panels 1 to 3 on part 1, panel 1 of part 2 gets
    // 4.
    const auto running = static_cast<float>(std::ranges::lower_bound(all, place) - all.begin() + 1);
    const auto part = static_cast<float>(place / panels), panel = static_cast<float>(place % panels);
    return store(group, {10, mode, static_cast<float>(each.reference), running, panel, 1, each.parts[0],
                         each.parts[1], panel, part});
  });
  return finished(written);
}

} // namespace

WamitTransfer RWPANP(WamitImport& import, PanelPressure pressure) {
  const bool whole = pressure == PanelPressure::whole;
  return transferPanels(import, "panel pressures from WAMIT files.", whole ? ".5p" : ".5pd", panelPressures,
                        whole ? "W1PANPRE" : "W1DPANPR");
}

WamitTransfer RWPANR(WamitImport& import) {
  return transferPanels(import, "radiation pressures from WAMIT files.", ".5pr", radiatedPressures, "W1RPANPR");
}

// ---- Pressures and velocities in the water

namespace {

struct Point {
  int number = 0;
  std::array<float, 3> place{};
};

// Sorted by number, because RWFLPR looks points up by binary search. The sort is stable, so of
// points with the same number the first in the file stays in front.
std::optional<std::vector<Point>> readPoints(WamitFile& file) {
  std::vector<Point> points;
  WamitLine line;
  while (file.next(fieldPoints, line)) {
    if (line.numbers[0] < 1) return file.refuse("points count from 1"), std::nullopt;
    points.push_back({line.numbers[0], {line.values[0], line.values[1], line.values[2]}});
  }
  if (!file.problem().empty()) return {};
  std::ranges::stable_sort(points, {}, &Point::number);
  return points;
}

// The factor is worked out for each line, as that of a velocity depends on the frequency. The
// reference is left at 0, so readValues looks the wave up.
std::optional<WamitValues> readPointValues(WamitImport& import, WamitFile& file, WamitQuantity quantity) {
  return readValues(import, file, oneWave, [&](const WamitLine& line, WamitValue& value) {
    if (line.numbers[0] < 1) return file.refuse("points count from 1");
    const float factor = RWDIMF(import.scale, quantity, line.frequencies[0])[0];
    value.number = line.numbers[0];
    value.parts = {line.real() * factor, line.imaginary() * factor};
    return true;
  });
}

// Also false for lists of different length. Equal keys in equal order let RWFLPR take pressure and
// velocities from the same place in each list.
bool sameKeys(const WamitValues& a, const WamitValues& b) {
  return std::ranges::equal(a, b, {}, &WamitValue::key, &WamitValue::key);
}

// A run may have been made without the file.
void noteMissing(std::string_view results, std::string_view file) {
  remark(Severity::note, std::string(results) + " are left out, because of files that are missing: $", file);
}

// The velocities in x, y and z for the same waves and points as the pressures; none when the run has none, or they
// cannot be used.
std::vector<WamitValues> RWFLVE(WamitImport& import, const WamitValues& pressures) {
  constexpr std::string_view what = "fluid velocities from WAMIT files.";
  std::vector<WamitValues> velocities;
  std::vector<std::string> missing;
  bool isPresent = false;
  for (auto names : {std::array{".7x", ".6vx"}, std::array{".7y", ".6vy"}, std::array{".7z", ".6vz"}}) {
    WamitFile file(import.run, {names[0], names[1]});
    if (file.exists())
      isPresent = true;
    else
      missing.push_back(import.run.name + names[0]);
    // Once one file is missing the rest are only looked for, so that the user hears of each
    // missing one.
    if (!missing.empty()) continue;
    auto values = readPointValues(import, file, WamitQuantity::velocity);
    if (values && !sameKeys(*values, pressures)) file.refuse("the points and waves are not those of the pressures");
    // readValues returns nothing only when there is a problem, so past this line values holds a
    // list.
    if (!file.problem().empty()) return refuseWamit(what, file.problem()), std::vector<WamitValues>();
    // Multiplies by i, a quarter turn of the phase: 3 + 4i becomes -4 + 3i.
    for (WamitValue& each : *values) each.parts = {-each.parts[1], each.parts[0]};
    velocities.push_back(std::move(*values));
  }
  if (missing.empty()) return velocities;
  // With no velocity file at all there is nothing to tell.
  if (isPresent)
    for (const std::string& each : missing) noteMissing("Fluid velocities", each);
  return {};
}

} // namespace

WamitTransfer RWFLPR(WamitImport& import, float speed) {
  constexpr std::string_view what = "fluid pressures from WAMIT files.";
  WamitFile file(import.run, {".6", ".6p"}), pointFile(import.run, {".fpt"});
  if (!file.exists()) {
    // Velocities are stored only together with pressures, so the user is told when a run has them
    // alone.
    if (!findResults(import.run.name, {".7x", ".6vx"}).empty())
      noteMissing("Fluid velocities", import.run.name + ".6");
    return done;
  }
  if (!pointFile.exists()) {
    noteMissing("Fluid pressures", import.run.name + ".fpt");
    return done;
  }
  const auto points = readPoints(pointFile);
  if (!points) return refuse(what, pointFile);
  auto pressures = readPointValues(import, file, WamitQuantity::pressure);
  if (!pressures) return refuse(what, file);
  // Without forward speed .6U is not read and need not exist.
  if (speed > 0) {
    WamitFile further(import.run, {".6U"});
    const auto values = readPointValues(import, further, WamitQuantity::pressure);
    if (!values) return refuse(what, further);
    addSpeed(import, *pressures, *values, speed);
  }
  // Comes before the first record is stored, so that no pressure is written for a point without
  // coordinates.
  for (const WamitValue& each : *pressures)
    if (!std::ranges::binary_search(*points, each.number, {}, &Point::number)) {
      pointFile.refuse("there is no point " + integerText(each.number));
      return refuse(what, pointFile);
    }

  const std::vector<WamitValues> velocities = RWFLVE(import, *pressures);
  for (std::size_t i = 0; i < pressures->size(); i++) {
    const WamitValue& pressure = (*pressures)[i];
    // The length is put in at the end: 6 entries for the pressure alone, 12 with three velocities.
    Record record{0, static_cast<float>(pressure.reference), static_cast<float>(pressure.number), 1};
    record.insert(record.end(), pressure.parts.begin(), pressure.parts.end());
    for (const WamitValues& velocity : velocities)
      record.insert(record.end(), velocity[i].parts.begin(), velocity[i].parts.end());
    record[0] = static_cast<float>(record.size());
    if (!store("WFLUIDKN", record)) return finished(false);
  }
  int last = 0;
  for (const Point& point : *points) {
    // exchange remembers this number and gives the one before, so only the first of several points
    // with one number is written. The start value 0 matches none, since readPoints refuses numbers
    // below 1.
    if (std::exchange(last, point.number) == point.number) continue;
    if (!store("WFKPOINT", {5, static_cast<float>(point.number), point.place[0], point.place[1], point.place[2]}))
      return finished(false);
  }
  return done;
}
