/*
 * Finds and stores the results for pairs of wave direction and speed. A control row holds three
 * parallel lists, so that one place gives the direction, the Froude number and the address of the
 * data row. PairList works on copies of these lists and writes back what was added to them;
 * PairFields names the fields, so the same code serves three pairs of tables. Finding or making a
 * row by its name is also done here, with the messages for what is missing.
 */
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
// Scaling by 1e4 around the rounding keeps four decimals: 89.99999 becomes 899999.9, is rounded to
// 900000 and comes back as 90.
float degreesOf(float radians) { return static_cast<float>(std::round(radians * degreesPerRadian * 1e4) / 1e4); }

bool sameValues(std::span<const float> a, std::span<const float> b, float tolerance) {
  // Lists of different length are never the same.
  return std::ranges::equal(a, b, [&](float x, float y) { return within(x, y, tolerance); });
}

DirectionsAndSpeeds distinctPairs(const PairFields& fields, db::Row control) {
  std::vector<float> directions, speeds;
  for (const DirectionAndSpeed& pair : storedPairs(fields, control)) {
    directions.push_back(pair.direction);
    speeds.push_back(pair.froude);
  }
  // The two lists are made independently. Pairs (0, 0.1), (90, 0.1) and (90, 0.2) give directions
  // 0 and 90 and speeds 0.1 and 0.2, though there is nothing for (0, 0.2). Callers must still ask
  // for each pair.
  return {distinctValues(directions, DAGERC("TOLER DIR DEG")), distinctValues(speeds, DAGERC("TOLER FROUDE"))};
}

std::vector<DirectionAndSpeed> storedPairs(const PairFields& fields, db::Row control) {
  const std::vector<float> directions = control.get(fields.directions), speeds = control.get(fields.froudeNumbers);
  std::vector<DirectionAndSpeed> pairs;
  for (std::size_t i = 0; i < std::min(directions.size(), speeds.size()); i++)
    pairs.push_back({degreesOf(directions[i]), speeds[i]});
  return pairs;
}

// The fields are kept by reference and must outlive the list. The tolerances are read once, so a
// later change of the settings has no effect on it.
PairList::PairList(const PairFields& fields, db::Row control)
    : fields_(fields), control_(control), directions_(control.get(fields.directions)),
      froudeNumbers_(control.get(fields.froudeNumbers)), rows_(control.get(fields.rows)),
      directionTolerance_(DAGERC("TOLER DIR DEG")), froudeTolerance_(DAGERC("TOLER FROUDE")) {}

int PairList::place(float direction, float froude) const {
  for (std::size_t i = 0; i < std::min(directions_.size(), froudeNumbers_.size()); i++)
    if (within(froude, froudeNumbers_[i], froudeTolerance_) &&
        within(direction, degreesOf(directions_[i]), directionTolerance_))
      return static_cast<int>(i);
  return -1;
}

db::Row PairList::data(float direction, float froude) const {
  const int found = place(direction, froude);
  // A pair can be listed without an address when the list of rows is shorter; that counts as no
  // data.
  return found >= 0 && static_cast<std::size_t>(found) < rows_.size()
             ? db::Row(rows_[static_cast<std::size_t>(found)])
             : db::Row();
}

db::Row PairList::dataToWrite(float direction, float froude) {
  if (db::Row known = data(direction, froude)) return known;
  // The data row exists in the database from here on, but the control row does not point to it
  // until store(). The lists grow only after it was made, so they stay in step when there is no
  // room.
  db::Row added = fields_.data.create();
  if (!added) return added;
  directions_.push_back(radiansOf(direction));
  froudeNumbers_.push_back(froude);
  rows_.push_back(added.address());
  return added;
}

void PairList::store() {
  const auto appendNew = [&](const auto& field, const auto& values) {
    // Only the tail is appended: with 3 values stored and 5 held, the last 2 are written. A second
    // call finds nothing new and changes nothing.
    const auto stored = static_cast<std::size_t>(control_.size(field));
    if (stored < values.size()) control_.append(field, std::span(values).subspan(stored));
  };
  appendNew(fields_.directions, directions_);
  appendNew(fields_.froudeNumbers, froudeNumbers_);
  appendNew(fields_.rows, rows_);
}

db::Row pairData(const PairFields& fields, db::Row control, float direction, float froude) {
  return PairList(fields, control).data(direction, froude);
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
  // A new row has nothing but its key; the caller fills in the rest.
  if (row) row.put(key, name);
  return row;
}

void tellMissingPair(std::string_view text, std::string_view name, float direction, float froude,
                     std::string_view consequence) {
  // The name comes first among the values, so the text must bring exactly one field for it, ahead
  // of those for direction and speed.
  message(Severity::warning,
          std::string(text) + ", for wave direction $$$$G$$$\nand Froude number $$$$G$$$ does not exist.\n" +
              std::string(consequence),
          name, direction, froude);
}
