#include "resultfile/wamitwriters.h"

#include "environment/base/numbers.h"
#include "resultfile/resultfile.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <functional>
#include <optional>
#include <tuple>
#include <utility>

namespace {

using enum WamitTransfer;

constexpr int modesOfBody = 6;
constexpr int mostModes = 999;

// One result of a wave: of a mode, a panel, a point or an element of a matrix.
struct Value {
  int reference = 0;
  std::int64_t number = 0;
  std::array<float, 2> parts{}; // real and imaginary

  std::pair<int, std::int64_t> key() const { return {reference, number}; }
};
using Values = std::vector<Value>; // in the order of their keys

bool isRotation(int mode) { return (mode - 1) % modesOfBody >= 3; }
int bodyOf(int mode) { return (mode - 1) / modesOfBody + 1; }

bool checkMode(WamitFile& file, int mode) {
  return (mode >= 1 && mode <= mostModes) || file.refuse("there is no mode " + integerText(mode));
}

// ---- Reading a file

// Each wave has as many results as the others of its heading, but the last one of a file that was cut. One that was
// cut between two waves can be meant so.
void checkWaves(WamitFile& file, const Values& values, const WamitWaves& waves, int expected, int last) {
  std::map<int, std::size_t> counts;
  for (const Value& each : values) counts[each.reference]++;
  if (std::ranges::any_of(counts, [&](const auto& count) {
        return waves.headingOf(count.first) == waves.headingOf(last) && count.second > counts[last];
      })) {
    file.refuse("the file ends within the results of a wave");
  } else if (const int found = static_cast<int>(counts.size()); found < expected) {
    MSGPUT("There are results for $$$$$ of $$$$$ waves in the file:");
    MSGFIV(found);
    MSGFIV(expected);
    MSGPUT("");
    MSGAPP(0, file.path());
    MSGUSE(1);
  }
}

// take(line, value) gives the number and the parts of a line; false for one that is not used. Waves that count as one
// have the results of the last of them.
template <class Take>
std::optional<Values> readValues(WamitImport& import, WamitFile& file, const WamitLayout& layout, const Take& take) {
  Values values;
  WamitLine line;
  int last = 0;
  bool any = false;
  while (file.next(layout, line)) {
    any = true;
    Value value;
    if (!take(line, value)) continue;
    value.reference = layout.headings == 0 ? import.waves.RWMTCH(line.frequencies[0])
                                           : import.waves.RWMTCH(line.headings[0], line.frequencies[0]);
    if (value.reference == WamitWaves::noWave) file.refuse("the exciting forces or motions have no such wave");
    if (value.reference > 0) values.push_back(value), last = value.reference;
  }
  if (!file.problem().empty()) return {};
  if (!std::ranges::is_sorted(values, {}, &Value::key)) std::ranges::stable_sort(values, {}, &Value::key);
  const auto repeated =
      std::unique(values.rbegin(), values.rend(), [](const Value& a, const Value& b) { return a.key() == b.key(); });
  values.erase(values.begin(), repeated.base());
  if (!any) file.refuse("there are no results");
  if (last > 0)
    checkWaves(file, values, import.waves,
               layout.headings == 0 ? import.waves.frequencyCount() : import.waves.count(), last);
  if (!file.problem().empty()) return {};
  return values;
}

// ---- Writing records

// Calls use(first, last) for each run of values that have the same key.
template <class Key, class Use>
bool forEachGroup(const Values& values, const Key& key, const Use& use) {
  for (auto first = values.begin(); first != values.end();) {
    const auto last = std::find_if(first, values.end(), [&](const Value& each) { return key(each) != key(*first); });
    if (!use(first, last)) return false;
    first = last;
  }
  return true;
}

bool store(std::string_view group, const Record& record) { return PRES73(group, record) == 0; }

WamitTransfer finished(std::string_view what, bool stored) {
  if (stored) return done;
  refuseWamit(what, whyRefused73());
  return failed;
}

WamitTransfer refuse(std::string_view what, const WamitFile& file) {
  refuseWamit(what, file.problem());
  return damaged;
}

// The results of a wave in the six modes of a body.
using Modes = std::array<std::array<float, 2>, modesOfBody>;

// write(reference, body, modes) writes them.
template <class Write>
WamitTransfer transferModes(WamitImport& import, std::string_view what,
                            std::initializer_list<std::string_view> extensions, const WamitLayout& layout,
                            WamitQuantity quantity, const Write& write) {
  WamitFile file(import.run, extensions);
  if (!file.exists()) return done;
  const WamitFactors factors = RWDIMF(import.scale, quantity);
  const bool mean = layout.headings == 2;
  const auto values = readValues(import, file, layout, [&](const WamitLine& line, Value& value) {
    const int mode = line.numbers[0];
    // Mean forces of two waves from different directions, and those on a part of a body.
    if (mean && (import.waves.differ(line.headings[0], line.headings[1]) || mode < 0)) return false;
    if (!checkMode(file, mode)) return false;
    const float factor = factors[isRotation(mode) ? 1 : 0];
    value.number = mode;
    value.parts = {line.real() * factor, line.imaginary() * factor};
    return true;
  });
  if (!values) return refuse(what, file);
  const auto key = [](const Value& value) {
    return std::pair(value.reference, bodyOf(static_cast<int>(value.number)));
  };
  const bool written = forEachGroup(*values, key, [&](auto first, auto last) {
    const auto [reference, body] = key(*first);
    Modes modes{};
    for (; first != last; ++first) modes[static_cast<std::size_t>((first->number - 1) % modesOfBody)] = first->parts;
    return write(static_cast<float>(reference), static_cast<float>(body), modes);
  });
  return finished(what, written);
}

bool storeComplex(std::string_view group, float reference, float body, const Modes& modes) {
  Record record{16, body, reference, 1};
  for (const auto& parts : modes) record.insert(record.end(), parts.begin(), parts.end());
  return store(group, record);
}

} // namespace

void refuseWamit(std::string_view what, std::string_view reason) {
  MSGPUT("Error detected when transferring");
  MSGPUT(what);
  MSGPUT("The operation has been aborted.");
  if (!reason.empty()) {
    MSGPUT("");
    MSGAPP(0, reason);
  }
  MSGUSE(2);
}

// ---- Forces and motions

WamitTransfer RWEXFO(WamitImport& import) {
  return transferModes(import, "excitation forces from WAMIT files.", {".3", ".2"}, oneWave, WamitQuantity::force,
                       [](float reference, float body, const Modes& modes) {
                         return storeComplex("W1EXFORC", reference, body, modes);
                       });
}

WamitTransfer RWMOTN(WamitImport& import) {
  return transferModes(import, "motions from WAMIT files.", {".4"}, oneWave, WamitQuantity::motion,
                       [](float reference, float body, const Modes& modes) {
                         return storeComplex("W1MOTION", reference, body, modes);
                       });
}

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
                         return store("W2HDRIFT", {6, body, reference, modes[0][0], modes[1][0], modes[5][0]});
                       });
}

// ---- Matrices: for each two bodies a record with the added mass and one with the damping, column by column

WamitTransfer RWMATX(WamitImport& import) {
  constexpr std::string_view what = "matrix data from WAMIT files.";
  WamitFile file(import.run, {".1"});
  if (!file.exists()) return done;
  constexpr std::int64_t columns = mostModes + 1;
  const WamitFactors masses = RWDIMF(import.scale, WamitQuantity::addedMass);
  const auto values = readValues(import, file, twoModes, [&](const WamitLine& line, Value& value) {
    const auto [row, column, unused] = line.numbers;
    if (!checkMode(file, row) || !checkMode(file, column)) return false;
    const std::size_t block = (isRotation(row) ? 1 : 0) + (isRotation(column) ? 1 : 0);
    const WamitFactors dampings = RWDIMF(import.scale, WamitQuantity::damping, line.frequencies[0]);
    value.number = column * columns + row;
    value.parts = {line.values[0] * masses[block], line.values[1] * dampings[block]};
    return true;
  });
  if (!values) return refuse(what, file);

  constexpr std::size_t firstValue = 6, size = firstValue + modesOfBody * modesOfBody;
  constexpr std::array codes{12, 21}; // added mass and damping
  float number = 0;
  const bool written = forEachGroup(*values, std::mem_fn(&Value::reference), [&](auto first, auto last) {
    std::map<std::array<int, 3>, Record> records; // by the bodies of column and row, and the code
    for (; first != last; ++first) {
      const int column = static_cast<int>(first->number / columns), row = static_cast<int>(first->number % columns);
      const int place = (column - 1) % modesOfBody * modesOfBody + (row - 1) % modesOfBody;
      for (std::size_t part = 0; part < codes.size(); part++) {
        Record& record = records[{bodyOf(column), bodyOf(row), codes[part]}];
        record.resize(size);
        record[firstValue + static_cast<std::size_t>(place)] = first->parts[part];
      }
    }
    const auto reference = static_cast<float>(std::prev(last)->reference);
    for (auto& [key, record] : records) {
      const auto [column, row, code] = key;
      std::ranges::copy(Record{size, ++number, static_cast<float>(row), static_cast<float>(column), reference,
                               static_cast<float>(code)},
                        record.begin());
      if (!store("W1MATRIX", record)) return false;
    }
    return true;
  });
  return finished(what, written);
}

// ---- Pressures on the hull

WamitTransfer RWPANP(WamitImport& import) {
  constexpr std::string_view what = "panel pressures from WAMIT files.";
  WamitFile file(import.run, {".5p"});
  if (!file.exists()) return done;
  constexpr std::int64_t panels = 1 << 25; // more than there are
  const float factor = RWDIMF(import.scale, WamitQuantity::pressure)[0];
  const auto values = readValues(import, file, panelPressures, [&](const WamitLine& line, Value& value) {
    const auto [part, panel, unused] = line.numbers;
    if (part < 1 || panel < 1) return file.refuse("parts of the hull and panels count from 1");
    value.number = part * panels + panel;
    value.parts = {line.real() * factor, line.imaginary() * factor};
    return true;
  });
  if (!values) return refuse(what, file);

  // A panel has the same running number for every wave.
  std::vector<std::int64_t> all;
  for (const Value& each : *values) all.push_back(each.number);
  std::ranges::sort(all);
  all.erase(std::unique(all.begin(), all.end()), all.end());
  const bool written = std::ranges::all_of(*values, [&](const Value& each) {
    const auto running = std::ranges::lower_bound(all, each.number) - all.begin() + 1;
    const auto part = static_cast<float>(each.number / panels), panel = static_cast<float>(each.number % panels);
    return store("W1PANPRE", {10, 1, static_cast<float>(each.reference), static_cast<float>(running), panel, 1,
                              each.parts[0], each.parts[1], panel, part});
  });
  return finished(what, written);
}

// ---- Pressures and velocities in the water

namespace {

struct Point {
  int number = 0;
  std::array<float, 3> place{};
};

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

std::optional<Values> readPointValues(WamitImport& import, WamitFile& file, WamitQuantity quantity) {
  return readValues(import, file, oneWave, [&](const WamitLine& line, Value& value) {
    if (line.numbers[0] < 1) return file.refuse("points count from 1");
    const float factor = RWDIMF(import.scale, quantity, line.frequencies[0])[0];
    value.number = line.numbers[0];
    value.parts = {line.real() * factor, line.imaginary() * factor};
    return true;
  });
}

bool sameKeys(const Values& a, const Values& b) { return std::ranges::equal(a, b, {}, &Value::key, &Value::key); }

// The velocities in x, y and z for the same waves and points as the pressures; none when the run has none, or they
// cannot be used.
std::vector<Values> RWFLVE(WamitImport& import, const Values& pressures) {
  constexpr std::string_view what = "fluid velocities from WAMIT files.";
  std::vector<Values> velocities;
  std::string missing, present;
  for (auto names : {std::array{".7x", ".6vx"}, std::array{".7y", ".6vy"}, std::array{".7z", ".6vz"}}) {
    WamitFile file(import.run, {names[0], names[1]});
    (file.exists() ? present : missing) = import.run.name + names[0];
    if (!file.exists() || !missing.empty()) continue;
    auto values = readPointValues(import, file, WamitQuantity::velocity);
    if (values && !sameKeys(*values, pressures)) file.refuse("the points and waves are not those of the pressures");
    if (!file.problem().empty()) return refuseWamit(what, file.problem()), std::vector<Values>();
    for (Value& each : *values) each.parts = {-each.parts[1], each.parts[0]};
    velocities.push_back(std::move(*values));
  }
  if (missing.empty() || present.empty()) return velocities;
  refuseWamit(what, missing + " is missing");
  return {};
}

} // namespace

WamitTransfer RWFLPR(WamitImport& import) {
  constexpr std::string_view what = "fluid pressures from WAMIT files.";
  WamitFile file(import.run, {".6", ".6p"}), pointFile(import.run, {".fpt"});
  if (!file.exists()) {
    if (!import.run.find({".7x", ".6vx"}).empty())
      refuseWamit("fluid velocities from WAMIT files.", import.run.name + ".6 is missing");
    return done;
  }
  if (!pointFile.exists()) {
    refuseWamit(what, import.run.name + ".fpt is missing, which says where the points are");
    return damaged;
  }
  const auto points = readPoints(pointFile);
  if (!points) return refuse(what, pointFile);
  const auto pressures = readPointValues(import, file, WamitQuantity::pressure);
  if (!pressures) return refuse(what, file);
  for (const Value& each : *pressures)
    if (!std::ranges::binary_search(*points, each.number, {}, &Point::number)) {
      pointFile.refuse("there is no point " + integerText(each.number));
      return refuse(what, pointFile);
    }

  const std::vector<Values> velocities = RWFLVE(import, *pressures);
  for (std::size_t i = 0; i < pressures->size(); i++) {
    const Value& pressure = (*pressures)[i];
    Record record{0, static_cast<float>(pressure.reference), static_cast<float>(pressure.number), 1};
    record.insert(record.end(), pressure.parts.begin(), pressure.parts.end());
    for (const Values& velocity : velocities)
      record.insert(record.end(), velocity[i].parts.begin(), velocity[i].parts.end());
    record[0] = static_cast<float>(record.size());
    if (!store("WFLUIDKN", record)) return finished(what, false);
  }
  int last = 0;
  for (const Point& point : *points) {
    if (std::exchange(last, point.number) == point.number) continue;
    if (!store("WFKPOINT", {5, static_cast<float>(point.number), point.place[0], point.place[1], point.place[2]}))
      return finished(what, false);
  }
  return done;
}
