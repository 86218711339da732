/*
 * Gives the fluid points of a result file names as specific points, reusing a stored point where
 * one fits. readFluidPoints compares the file's points with those in the settings directory,
 * settles a name for each and marks the ones not stored yet. storeFluidPoints later creates just
 * the marked ones, so it needs the vector that readFluidPoints returned.
 */
#include "application/import/fluidpoints.h"

#include "application/data/results.h"
#include "application/data/tables.h"
#include "base/numbers.h"
#include "database/settings.h"
#include "resultfile/resultfile.h"
#include "support/messages/remarks.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace {

constexpr std::string_view prefix = "FKPT";
constexpr std::size_t nameWidth = 8;

using Place = std::array<float, 3>;

// Each coordinate is compared by itself: 10 and 10.0005 are the same, 10 and 10.002 are not.
bool same(const Place& a, const Place& b) {
  constexpr float tolerance = 0.001f;
  return std::ranges::equal(a, b, [](float x, float y) { return std::abs(x - y) <= tolerance; });
}

std::string nameOf(int number) { return std::string(prefix) + integerText(number); }

// The specific points that results files brought, by the numbers in their names.
std::map<int, Place> knownPlaces() {
  DirectoryScope common(settingsDirectory());
  std::map<int, Place> places;
  for (const db::Row row : SPP::table) {
    const std::string name = row.get(SPP::NAM);
    // substr throws when it starts past the end, hence the limit for names shorter than the
    // prefix.
    const ReadInteger number = TXTINT(name.substr(std::min(name.size(), prefix.size())));
    // Building the name again rejects other prefixes and spellings: FKPT07 reads as 7, but 7 gives
    // FKPT7.
    if (name == nameOf(number.value)) row.get(SPP::PAR, places[number.value]);
  }
  return places;
}

// "3 is FKPT7", "1 to 100 are FKPT101 to FKPT200"
void tellOtherNames(const std::vector<FluidPoint>& points, const std::vector<int>& numbers) {
  for (std::size_t first = 0, last = 0; first < points.size(); first = last + 1) {
    const auto followsLast = [&] {
      return last + 1 < points.size() && points[last + 1].number == points[last].number + 1 &&
             numbers[last + 1] == numbers[last] + 1;
    };
    for (last = first; followsLast(); last++) {
    }
    // Within a run both numbers rise by 1, so their difference is constant and the first point
    // speaks for all.
    if (numbers[first] == points[first].number) continue;
    const std::string one = integerText(points[first].number) + " is " + points[first].name;
    const std::string several = integerText(points[first].number) + " to " + integerText(points[last].number) +
                                " are " + points[first].name + " to " + points[last].name;
    remark(Severity::note,
           "Specific points with these numbers lie elsewhere. Points of the file have other names: $.",
           first == last ? one : several);
  }
}

} // namespace

std::optional<std::vector<FluidPoint>> readFluidPoints() {
  std::vector<FluidPoint> points;
  if (GNRC73("WFLUIDKN").records == 0) return points;
  const std::map<int, Place> known = knownPlaces();
  int highest = known.empty() ? 0 : known.rbegin()->first;
  Record record;
  for (const References& reference : recordsOf("WFKPOINT")) {
    if (GRES73("WFKPOINT", reference, record) != 0 || record.size() < 5) {
      tellDamaged("WFKPOINT");
      // An empty optional means damage; a file without points gives an optional that holds an
      // empty vector.
      return {};
    }
    points.push_back({.number = reference[0], .position = {record[2], record[3], record[4]}, .name = {}});
    // Counting the file's own numbers too keeps new names off them: if FKPT1 lies elsewhere and
    // the file has points 1 to 3, point 1 becomes FKPT4.
    highest = std::max(highest, reference[0]);
  }
  std::vector<int> numbers;
  for (FluidPoint& point : points) {
    const auto lies = [&](const auto& each) { return same(each.second, point.position); };
    auto found = known.find(point.number);
    const bool taken = found != known.end();
    // Only a point whose number is taken at another place is looked up by place; the lowest
    // matching number wins.
    if (taken && !lies(*found)) found = std::ranges::find_if(known, lies);
    point.isNew = found == known.end();
    numbers.push_back(!point.isNew ? found->first : taken ? ++highest : point.number);
    point.name = nameOf(numbers.back());
  }
  tellOtherNames(points, numbers);
  return points;
}

void storeFluidPoints(const std::vector<FluidPoint>& points) {
  for (const FluidPoint& point : points) {
    if (!point.isNew) continue;
    // With four letters of prefix, numbers up to 9999 fit.
    if (point.name.size() > nameWidth)
      remark(Severity::warning, "Names of specific points are too long. They are left out: $.", point.name);
    else
      RSSPPP(PointWriting::create, point.name, {"Fluid kinematics reference point", point.position});
  }
}
