#include "application/data/pairs.h"

#include "application/data/tables.h"
#include "database/settings.h"
#include "envfatigue/sorting.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>

const PairFields transferFunctions{TRC::NAM, TRC::DIR, TRC::FWS, TRC::TFD, TRD::table};
const PairFields longTermResponses{LTC::NAM, LTC::DIR, LTC::FWS, LTC::LTD, LTD::table};
const PairFields longTermFatigue{FAC::NAM, FAC::DIR, FAC::FWS, FAC::FAD, FAD::table};

namespace {
constexpr double degreesPerRadian = 180 / std::numbers::pi;
}

float radiansOf(float degrees) { return static_cast<float>(degrees / degreesPerRadian); }
float degreesOf(float radians) { return static_cast<float>(std::round(radians * degreesPerRadian * 1e4) / 1e4); }

bool sameValues(std::span<const float> a, std::span<const float> b, float tolerance) {
  return std::ranges::equal(a, b, [&](float x, float y) { return within(x, y, tolerance); });
}

DirectionsAndSpeeds distinctPairs(const PairFields& fields, db::Row control) {
  std::vector<float> directions = control.get(fields.directions);
  std::ranges::transform(directions, directions.begin(), degreesOf);
  return {distinctValues(directions, DAGERC("TOLER DIR DEG")),
          distinctValues(control.get(fields.froudeNumbers), DAGERC("TOLER FROUDE"))};
}

std::vector<DirectionAndSpeed> storedPairs(const PairFields& fields, db::Row control) {
  const std::vector<float> directions = control.get(fields.directions), speeds = control.get(fields.froudeNumbers);
  std::vector<DirectionAndSpeed> pairs;
  for (std::size_t i = 0; i < std::min(directions.size(), speeds.size()); i++)
    pairs.push_back({degreesOf(directions[i]), speeds[i]});
  return pairs;
}

int pairPlace(const PairFields& fields, db::Row control, float direction, float froude) {
  const std::vector<float> directions = control.get(fields.directions);
  const std::vector<float> froudeNumbers = control.get(fields.froudeNumbers);
  const float directionTolerance = DAGERC("TOLER DIR DEG");
  const float froudeTolerance = DAGERC("TOLER FROUDE");
  for (std::size_t i = 0; i < std::min(directions.size(), froudeNumbers.size()); i++)
    if (within(froude, froudeNumbers[i], froudeTolerance) &&
        within(direction, degreesOf(directions[i]), directionTolerance))
      return static_cast<int>(i);
  return -1;
}

db::Row pairData(const PairFields& fields, db::Row control, float direction, float froude) {
  const int place = pairPlace(fields, control, direction, froude);
  const std::vector<int> rows = control.get(fields.rows);
  return place >= 0 && static_cast<std::size_t>(place) < rows.size() ? db::Row(rows[static_cast<std::size_t>(place)])
                                                                     : db::Row();
}

db::Row pairDataToWrite(const PairFields& fields, db::Row control, float direction, float froude) {
  if (db::Row data = pairData(fields, control, direction, froude)) return data;
  db::Row data = fields.data.create();
  if (!data) return data;
  const float radians = radiansOf(direction);
  const int address = data.address();
  control.append(fields.directions, std::span(&radians, 1));
  control.append(fields.froudeNumbers, std::span(&froude, 1));
  control.append(fields.rows, std::span(&address, 1));
  return data;
}

// ---- Rows by their names ------------------------------------------------------------------------------------------

db::Row findOrTell(const db::Text& key, std::string_view name, std::string_view text, std::string_view consequence) {
  const db::Row row = db::find(key, name);
  if (row) return row;
  MSGPUT(text);
  MSGFTX(name);
  if (!consequence.empty()) MSGPUT(consequence);
  MSGUSE(2);
  return row;
}

db::Row findOrMake(const db::Table& table, const db::Text& key, std::string_view name) {
  if (const db::Row row = db::find(key, name)) return row;
  const db::Row row = table.create();
  if (row) row.put(key, name);
  return row;
}

void tellMissingPair(std::string_view text, std::string_view name, float direction, float froude,
                     std::string_view consequence) {
  message(Severity::warning,
          std::string(text) + ", for wave direction $$$$G$$$\nand Froude number $$$$G$$$ does not exist.\n" +
              std::string(consequence),
          name, direction, froude);
}
