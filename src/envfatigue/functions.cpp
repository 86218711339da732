/*
 * Turns database rows into plain structures and back, found by name, by direction or by type. A
 * function is one FUN row: EFFUCD makes it with its control data, and EFFNXA can fill in the
 * points only after that. A directional spectrum is a DWC row with two parallel lists, directions
 * in radians and addresses of the DWF rows that hold the points, while callers give directions in
 * degrees. Two static maps last between calls: the type fields that typeField has made and the
 * name lists of EFFLNA.
 */
#include "envfatigue/functions.h"

#include "base/text.h"
#include "database/keptrows.h"
#include "database/settings.h"
#include "envfatigue/sorting.h"
#include "support/messages/messages.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>
#include <compare>
#include <map>
#include <memory>
#include <numbers>
#include <utility>

namespace {

constexpr double degreesPerRadian = 180 / std::numbers::pi;

// ---- Control data: FUN and DWC have the same fields ---------------------------------------------------------------

struct ControlFields {
  const db::Table& table;
  const db::Text& name;
  const db::Text& type;
  const db::Texts& texts;
  const db::Integers& scale;
  const db::Reals& parameters;
};
// The fields are filled by position, so both lines must follow the order of the members in
// ControlFields.
const ControlFields functions{FUN::table, FUN::NAM, FUN::TYP, FUN::TXT, FUN::SCL, FUN::PAR};
const ControlFields directional{DWC::table, DWC::NAM, DWC::TYP, DWC::TXT, DWC::SCL, DWC::PAR};

std::optional<FunctionControl> readControl(const ControlFields& fields, std::string_view name) {
  const db::Row row = db::find(fields.name, name);
  if (!row) return {};
  // Just the first three texts are taken, to fit the array in FunctionControl. The scale is
  // written by writeControl but not returned here.
  return FunctionControl{row.get(fields.type), row.first<3>(fields.texts), row.get(fields.parameters)};
}

db::Row writeControl(const ControlFields& fields, std::string_view name, const FunctionControl& control) {
  const int count = static_cast<int>(control.parameters.size());
  db::Row row = db::find(fields.name, name);
  // A row made for one parameter cannot take four, so it is erased and made anew. From four down
  // to one the old row stays, and its points stay too until they are replaced.
  if (row && row.size(fields.parameters) < count) { // the length is fixed when a row is made
    fields.table.erase(row);
    row = {};
  }
  if (!row) row = fields.table.create({{fields.parameters, count}});
  // The empty row goes back to the caller as the sign of failure; nothing has been put yet.
  if (!row) return row;
  row.put(fields.name, name);
  row.put(fields.type, control.type);
  row.put(fields.texts, control.texts);
  row.put(fields.scale, {1, 1});
  row.put(fields.parameters, control.parameters);
  return row;
}

// ---- Directional spectra ------------------------------------------------------------------------------------------

db::Row findDirectional(std::string_view name, std::string_view consequence) {
  // The consequence becomes the second line of the message, so that reading and storing can each
  // say what was not done.
  const db::Row row = db::find(DWC::NAM, name);
  if (!row)
    message(Severity::warning, "Directional wave spectrum named $$$$$$$$ does not exist\n" + std::string(consequence),
            name);
  return row;
}

// The data of the spectrum in that direction, no row when it has none.
db::Row directionData(db::Row spectrum, float direction) {
  std::vector<float> directions = spectrum.get(DWC::DIR);
  const std::vector<int> data = spectrum.get(DWC::WFD);
  // Entry i of one list belongs to entry i of the other. Cutting both to the shorter length keeps
  // the index below inside data.
  directions.resize(std::min(directions.size(), data.size()));
  // The rows hold radians, but the tolerance and the direction sought are in degrees.
  for (float& each : directions) each = static_cast<float>(each * degreesPerRadian);
  const int place = EFFNDV(direction, directions, DAGERC("TOLER DIR DEG"));
  // The integer stored for the direction is the address of its DWF row. A negative place means
  // that no direction lies within the tolerance.
  return place < 0 ? db::Row() : db::Row(data[static_cast<std::size_t>(place)]);
}

// ---- Names --------------------------------------------------------------------------------------------------------

// The field with the type of the rows that a key belongs to: FUN.TYP for FUN.NAM. Not every table has one.
const db::Text& typeField(const db::Text& key) {
  // Made once for each table and kept, because a reference to the field is handed out. The first
  // four characters include the dot: "FUN.NAM" gives "FUN." and so "FUN.TYP".
  static std::map<std::string, std::unique_ptr<db::Text>> fields;
  const auto [entry, isNew] = fields.try_emplace(std::string(key.name().substr(0, 4)) + "TYP");
  if (isNew) entry->second = std::make_unique<db::Text>(entry->first);
  return *entry->second;
}

// Where a name stands in a list.
struct Place {
  // The default comparison goes by member order, so natural must stay first. Where it is empty in
  // every place, the name alone decides.
  std::string natural; // S2 before S10; empty where the order is that of the key
  std::string name;
  auto operator<=>(const Place&) const = default;
};

} // namespace

std::optional<FunctionControl> EFFUCD(std::string_view name) {
  std::optional<FunctionControl> control = readControl(functions, name);
  if (!control)
    message(Severity::warning, "Function named $$$$$$$$ does not exist\nNo function control data return", name);
  return control;
}

std::optional<FunctionControl> EFDWCD(std::string_view name) { return readControl(directional, name); }

db::Row EFFUCD(std::string_view name, const FunctionControl& control) {
  return writeControl(functions, name, control);
}

db::Row EFDWCD(std::string_view name, const FunctionControl& control) {
  return writeControl(directional, name, control);
}

std::optional<FunctionPoints> EFFNXY(std::string_view name) {
  const db::Row row = db::find(FUN::NAM, name);
  if (!row) return {};
  FunctionPoints points{row.get(FUN::FRQ), row.get(FUN::AMP)};
  // Makes the two lists equally long, as FunctionPoints promises: missing ordinates become 0 and
  // surplus ones are dropped.
  points.ordinates.resize(points.abscissae.size());
  return points;
}

void EFFNXA(std::string_view name, std::span<const float> abscissae, std::span<const float> ordinates) {
  const db::Row row = db::find(FUN::NAM, name);
  row.put(FUN::FRQ, abscissae);
  row.put(FUN::AMP, ordinates);
}

std::optional<FunctionPoints> EFGDWS(std::string_view name, float direction) {
  const db::Row spectrum = findDirectional(name, "No Directional wave spectrum data fetched");
  if (!spectrum) return {};
  db::Row data = directionData(spectrum, direction);
  // The turned angles are tried only while nothing is found. For -10 the search goes -10, -370,
  // 350. This also joins the ends of the circle: with a tolerance of 0.5, a request for 0 finds a
  // stored 359.8 by way of 360.
  for (float sameAngle : {direction - 360, direction + 360}) // -90 degrees are 270
    if (!data) data = directionData(spectrum, sameAngle);
  if (!data) {
    message(Severity::warning, "Directional wave spectrum $$$$$$$$ has no direction $$$$$.$$", name, direction);
    return {};
  }
  FunctionPoints points{data.get(DWF::FRQ), data.get(DWF::DNS)};
  points.ordinates.resize(points.abscissae.size());
  return points;
}

bool EFPDWS(std::string_view name, float direction, std::span<const float> frequencies,
            std::span<const float> densities) {
  const db::Row spectrum = findDirectional(name, "No Directional wave spectrum data stored");
  if (!spectrum) return false;
  db::Row data = directionData(spectrum, direction);
  if (!data) {
    // The limit applies to new directions only; one that is already there can be replaced in a
    // full spectrum.
    if (spectrum.size(DWC::DIR) >= mostSpectrumDirections) {
      message(Severity::warning,
              "Directional wave spectrum $$$$$$$$ has $$$ directions already\nDirection $$$$$.$$ is not stored", name,
              mostSpectrumDirections, direction);
      return false;
    }
    // The data row comes first. If the database has no room for it, the function returns before
    // the spectrum has been given a direction without data.
    data = DWF::table.create();
    if (!data) return false;
    const float radians = static_cast<float>(direction / degreesPerRadian);
    const int address = data.address();
    // Directions and addresses must grow together, since directionData pairs them by index.
    spectrum.append(DWC::DIR, std::span(&radians, 1));
    spectrum.append(DWC::WFD, std::span(&address, 1));
  }
  data.put(DWF::FRQ, frequencies);
  data.put(DWF::DNS, densities);
  return true;
}

std::vector<std::string> EFFLNA(const db::Text& key, std::string_view type) {
  // One list for each pair of key and type, because the type decides which rows belong and whether
  // the order is natural.
  static std::map<std::pair<std::string, std::string>, KeptRows<Place>> lists;
  // Natural order needs exactly this type. A longer one such as "WAV-SPC-PM" selects wave spectra
  // too, but leaves them in the order of their names.
  const bool natural = key.name() == FUN::NAM.name() && type == "WAV-SPC";
  const auto placeOf = [&](db::Row row) -> std::optional<Place> {
    if (!type.empty() && !row.get(typeField(key)).starts_with(type)) return {};
    std::string name = row.get(key);
    // Braces evaluate from left to right, so withNumberRight reads the name before it is moved
    // away. Parentheses would not promise that order.
    return Place{natural ? withNumberRight(name) : "", std::move(name)};
  };
  std::vector<std::string> names;
  for (const auto& [place, row] : lists[{std::string(key.name()), std::string(type)}].update(key, placeOf))
    names.push_back(place.name);
  return names;
}

bool EFEXST(const db::Text& key, std::string_view type, std::string_view name) {
  // The type field is asked for only when a type is given, since a table without one can still be
  // searched by name.
  if (!key.defined() || (!type.empty() && !typeField(key).defined())) return false;
  const auto fits = [&](db::Row row) { return type.empty() || row.get(typeField(key)).starts_with(type); };
  if (!name.empty()) {
    const db::Row row = db::find(key, name);
    return row && fits(row);
  }
  // Without a name the rows are gone through until the first that fits; with an empty type that is
  // the very first row.
  for (const db::Row row : db::sorted(key))
    if (fits(row)) return true;
  return false;
}

bool tellFunctionExists(std::string_view name) {
  const db::Row row = db::find(FUN::NAM, name);
  if (row)
    message(Severity::warning, "Function $$$$$$$$$$$$ already exists\nas function type: $$$$$$$$$$$$$$$$", name,
            row.get(FUN::TYP));
  return bool(row);
}

std::optional<std::string> RGENAM(ResultKind kind, int number) {
  if (number < 1 || number > highestResult) return {};
  constexpr std::array<std::string_view, 3> prefixes{"INRC", "INRS", "ISTR"};
  // The prefixes stand in the order of ResultKind, which is the index. The number fills four
  // places from the right, so spectrum 12 is "INRS  12", just the eight characters of
  // functionNameWidth, and 9999 is the largest that fits.
  return std::string(prefixes[static_cast<std::size_t>(kind)]) + INTTXT(number, "Right", 4);
}

std::optional<int> EFTXNU(std::string_view name) {
  // Guards substr(4) and also turns down a bare prefix. The prefix itself is not compared: "INRS
  // 12" and "ISTR  12" both give 12.
  if (name.size() <= 4) return {};
  const ReadInteger number = TXTINT(name.substr(4));
  return number.status == 0 ? std::optional(number.value) : std::nullopt;
}

std::vector<float> EFFWDA() {
  std::vector<float> directions;
  for (const db::Row row : db::sorted(FWD::DIR)) {
    // Rounding removes what single precision adds: a right angle stored as a float comes to about
    // 90.0000025 degrees and is returned as 90.
    const double degrees = std::round(row.get(FWD::ANG) * 1e4 * degreesPerRadian) / 1e4;
    // Tiny angles become a plain 0, which also prevents a negative zero from being shown.
    directions.push_back(std::abs(degrees) < 0.001 ? 0 : static_cast<float>(degrees));
  }
  return directions;
}

// In single precision, so that half a hundredth counts as one although no float can hold it: 0.005 is 36001.
int waveDirectionKey(float degrees) { return static_cast<int>(std::lround((360.0f + degrees) * 100.0f)); }

std::optional<ScatterClasses> EFGWSG(std::string_view name, float heightTolerance, float periodTolerance) {
  const db::Row row = db::find(WST::NAM, name);
  if (!row) return {};
  const std::vector<float> heights = row.get(WST::HSI), periods = row.get(WST::TZI),
                           probabilities = row.get(WST::PRB);
  // A cell is one entry from each of the three lists. Reading stops at the shortest, so no cell is
  // incomplete.
  const std::size_t cells = std::min({heights.size(), periods.size(), probabilities.size()});
  ScatterClasses classes{distinctValues(std::span(heights).first(cells), heightTolerance),
                         distinctValues(std::span(periods).first(cells), periodTolerance),
                         {}};
  std::ranges::sort(classes.heights);
  std::ranges::sort(classes.periods);
  // Starts every combination at 0, which remains for pairs of height and period that the diagram
  // does not have.
  classes.probabilities.resize(classes.heights.size() * classes.periods.size());
  // Each cell is placed by comparing its values with the classes, within the same tolerances that
  // formed them. With three heights, height 1 and period 2 go to 1 + 2 * 3 = 7. If two cells fall
  // into one class, the later one replaces the earlier.
  for (std::size_t cell = 0; cell < cells; cell++)
    for (std::size_t j = 0; j < classes.periods.size(); j++)
      for (std::size_t i = 0; i < classes.heights.size(); i++)
        if (std::abs(classes.heights[i] - heights[cell]) <= heightTolerance &&
            std::abs(classes.periods[j] - periods[cell]) <= periodTolerance)
          classes.probabilities[i + j * classes.heights.size()] = probabilities[cell];
  return classes;
}
