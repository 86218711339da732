// pairs.h
//
// Results for each wave direction and each speed. Transfer functions, long term responses and long term fatigue are
// kept alike: a control row with a name lists the pairs (direction, Froude number) for which there are results, and
// points to a data row for each of them (tables.h).
//
//     db::Row control = db::find(LTC::NAM, "HEAVE");
//     if (db::Row data = pairData(longTermResponses, control, 90, 0.2f)) data.get(LTD::XDM) ...
//
// A pair is found within the settings "TOLER DIR DEG" and "TOLER FROUDE"; the first one that fits counts. Directions
// are in degrees here and in radians in the database; 0 and 360 degrees are two directions.

#pragma once

#include "database/define.h"

#include <algorithm>
#include <array>
#include <cstddef>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct PairFields {
  const db::Text& name;
  const db::Reals& directions;
  const db::Reals& froudeNumbers;
  const db::Integers& rows;
  const db::Table& data;
};
extern const PairFields transferFunctions; // TRC and TRD
extern const PairFields longTermResponses; // LTC and LTD
extern const PairFields longTermFatigue;   // FAC and FAD

// The directions and Froude numbers that occur in the pairs, each once, in the order of their first pair.
struct DirectionsAndSpeeds {
  std::vector<float> directions; // degrees
  std::vector<float> froudeNumbers;
};
DirectionsAndSpeeds distinctPairs(const PairFields& fields, db::Row control);

// The pairs themselves, in the order in which they were stored.
struct DirectionAndSpeed {
  float direction; // degrees
  float froude;
};
std::vector<DirectionAndSpeed> storedPairs(const PairFields& fields, db::Row control);

// The pairs of a row for whoever asks for many of them: their lists are read once, and written once.
//     PairList pairs(transferFunctions, control);
//     for (float direction : directions) pairs.dataToWrite(direction, froude).put(TRD::FRQ, ...);
//     pairs.store();
// REQUIRES: nobody else adds pairs to the row meanwhile.
class PairList {
public:
  PairList(const PairFields& fields, db::Row control);

  int place(float direction, float froude) const; // from 0; -1 for none
  db::Row data(float direction, float froude) const;
  // A missing pair is added; others know it after store(). No row: the database has no room, which it reports.
  db::Row dataToWrite(float direction, float froude);
  void store();

private:
  const PairFields& fields_;
  db::Row control_;
  std::vector<float> directions_; // radians
  std::vector<float> froudeNumbers_;
  std::vector<int> rows_;
  float directionTolerance_;
  float froudeTolerance_;
};

// The data row of a pair. No row when there is no such pair.
db::Row pairData(const PairFields& fields, db::Row control, float direction, float froude);

// As stored, in radians; and back, to four decimals, so that 14 degrees are 14 again.
float radiansOf(float degrees);
float degreesOf(float radians);

// Whether two lists of directions, speeds or frequencies are the same, value by value within the tolerance.
bool sameValues(std::span<const float> a, std::span<const float> b, float tolerance);

// ---- Rows by their names ------------------------------------------------------------------------------------------

// The row with that name. No row: the text, which has a field for the name, and the consequence have been told.
//     findOrTell(SPP::NAM, "BOW", "Specific point: $$$$$$$$ does not exist")
db::Row findOrTell(const db::Text& key, std::string_view name, std::string_view text,
                   std::string_view consequence = {});

// The row with that name, made when there is none. No row: the database has no room, which it reports.
db::Row findOrMake(const db::Table& table, const db::Text& key, std::string_view name);

// The same as findOrTell for a pair. The text goes on with it: "Long term response $$$$$$$$".
void tellMissingPair(std::string_view text, std::string_view name, float direction, float froude,
                     std::string_view consequence);
