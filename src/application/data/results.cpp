/*
 * Reads and stores the results of analyses: long term responses, second order transfer functions,
 * fatigue and workability, and the points, speed curves and wave directions that data sets share.
 * The first four have a control row, found by name, whose parallel lists lead to data rows; it
 * must be stored before any data can be. Readers return an empty value when something is missing,
 * in most cases after a message. The shared data are read and written in the settings directory,
 * which a local scope makes current for the length of the call.
 */
#include "application/data/results.h"

#include "application/data/tables.h"
#include "base/numbers.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "envfatigue/sorting.h"
#include "support/messages/messages.h"

#include <algorithm>

namespace {

// The value at a place of an array that a damaged file may have cut short.
template <class T>
T at(const std::vector<T>& values, int place, T otherwise = {}) {
  // A negative place becomes a very large number in this conversion, so one comparison catches
  // both ends: -1 gives the fallback just as a place past the end does.
  const auto i = static_cast<std::size_t>(place);
  return i < values.size() ? values[i] : otherwise;
}

} // namespace

// ---- Long term responses ------------------------------------------------------------------------------------------

namespace {

constexpr std::string_view noLongTermData = "No long term response data returned";

// Both ways to fail give their own message here, first for the name and then for the pair, so
// callers only have to return.
db::Row findLongTermData(std::string_view name, float direction, float froude) {
  const db::Row control =
      findOrTell(LTC::NAM, name, "long term response named $$$$$$$$ does not exist", noLongTermData);
  if (!control) return {};
  const db::Row data = pairData(longTermResponses, control, direction, froude);
  if (!data) tellMissingPair("Long term response $$$$$$$$", name, direction, froude, noLongTermData);
  return data;
}

} // namespace

std::optional<LongTermControl> RSLTCC(std::string_view name) {
  const db::Row row = findOrTell(LTC::NAM, name, "Long term response named $$$$$$$$ does not exist",
                                 "No long term response control data returned");
  if (!row) return {};
  return LongTermControl{row.get(LTC::TYP), row.first<3>(LTC::TXT)};
}

// Storing control data under a name that exists replaces type and texts; the pairs and their data
// rows stay.
db::Row RSLTCC(std::string_view name, const LongTermControl& control) {
  const db::Row row = findOrMake(LTC::table, LTC::NAM, name);
  if (!row) return row;
  row.put(LTC::TYP, control.type);
  row.put(LTC::TXT, control.texts);
  return row;
}

std::optional<DirectionsAndSpeeds> RSLTCL(std::string_view name) {
  const db::Row control = findOrTell(LTC::NAM, name, "Long term response named $$$$$$$$ does not exist");
  if (!control) return {};
  return distinctPairs(longTermResponses, control);
}

// The three lists are handed over as stored, without bringing them to a common length.
std::optional<LongTermData> RSLTDG(std::string_view name, float direction, float froude) {
  const db::Row data = findLongTermData(name, direction, froude);
  if (!data) return {};
  return LongTermData{data.get(LTD::PAR), data.get(LTD::QJF), data.get(LTD::XDM)};
}

// For a single pair. The control row must exist already; with many pairs, use one PairList and the
// overload below, which spares reading and writing the lists each time.
bool RSLTCP(std::string_view name, float direction, float froude, const LongTermData& data) {
  const db::Row control = findOrTell(LTC::NAM, name, "Long term response named $$$$$$$$ does not exist",
                                     "No long term response data stored");
  if (!control) return false;
  PairList pairs(longTermResponses, control);
  const bool stored = RSLTCP(pairs, direction, froude, data);
  // Without this the new data row would not be listed in the control row. When no row could be
  // made, nothing was added and the call does nothing.
  pairs.store();
  return stored;
}

// A known pair has its data overwritten. The caller must call store() on the list afterwards,
// since a new pair is only in memory until then.
bool RSLTCP(PairList& pairs, float direction, float froude, const LongTermData& data) {
  const db::Row row = pairs.dataToWrite(direction, froude);
  if (!row) return false;
  row.put(LTD::PAR, data.parameters);
  row.put(LTD::QJF, data.levels);
  row.put(LTD::XDM, data.responses);
  return true;
}

std::optional<float> RSLTDQ(std::string_view name, float direction, float froude, float level) {
  constexpr float sameLevel = 1e-4f;
  const db::Row data = findLongTermData(name, direction, froude);
  if (!data) return {};
  const std::vector<float> responses = data.get(LTD::XDM);
  std::vector<float> levels = data.get(LTD::QJF);
  // The list is only ever shortened. Resizing a shorter one to the full number would add zeros,
  // which could then be taken for a level. Without the cut, a return period further on could match
  // the level by its value.
  levels.resize(std::min(levels.size(), probabilityLevels)); // return periods may follow
  const int place = EFFNDV(level, levels, sameLevel);
  // A level without a response gives no value, where at() alone would return 0 as if it were a
  // result.
  if (place < 0 || place >= static_cast<int>(responses.size())) return {};
  return at(responses, place);
}

// ---- Second order transfer functions ------------------------------------------------------------------------------

namespace {

// For control data and for pairs alike; the consequence is the last line of the message, after the
// name.
db::Row findSecondOrder(std::string_view name, std::string_view consequence) {
  const db::Row row = db::find(TC2::NAM, name);
  if (row) return row;
  MSGPUT("Second order transfer function named");
  MSGAPP(1, name);
  MSGAPP(1, "does not exist.");
  MSGPUT(consequence);
  MSGUSE(2);
  return row;
}

// Four lists run in parallel here, as a pair has two directions. Their order counts: data stored
// for (0, 90) are not found for (90, 0). The first entry that fits is taken.
db::Row secondOrderData(db::Row control, float direction1, float direction2, float froude) {
  const std::vector<float> first = control.get(TC2::DI1), second = control.get(TC2::DI2),
                           speeds = control.get(TC2::FWS);
  const std::vector<int> rows = control.get(TC2::TFD);
  const float directionTolerance = DAGERC("TOLER DIR DEG"), froudeTolerance = DAGERC("TOLER FROUDE");
  // The first argument is in degrees and the second in radians, as stored; the comparison is made
  // in degrees, like the tolerance.
  const auto near = [&](float degrees, float radians) {
    return within(degrees, degreesOf(radians), directionTolerance);
  };
  // The shortest list sets the limit, so that i is valid in all four.
  for (std::size_t i = 0; i < std::min({first.size(), second.size(), speeds.size(), rows.size()}); i++)
    if (near(direction1, first[i]) && near(direction2, second[i]) && within(froude, speeds[i], froudeTolerance))
      return db::Row(rows[i]);
  return {};
}

} // namespace

std::optional<TransferFunctionControl> RS2TCC(std::string_view name) {
  const db::Row row = findSecondOrder(name, "No transfer function control data returned");
  if (!row) return {};
  // Any number but 0 is read as complex; the storing overload writes 1 or 0.
  return TransferFunctionControl{row.get(TC2::TYP), row.first<3>(TC2::TXT), row.get(TC2::CPX) != 0,
                                 row.get(TC2::DEP)};
}

db::Row RS2TCC(std::string_view name, const TransferFunctionControl& control) {
  const db::Row row = findOrMake(TC2::table, TC2::NAM, name);
  if (!row) return row;
  row.put(TC2::TYP, control.type);
  row.put(TC2::TXT, control.texts);
  row.put(TC2::CPX, control.complex ? 1 : 0);
  row.put(TC2::DEP, control.depth);
  return row;
}

// Builds the end of a sentence for a message, naming the stored speeds. It is empty when the speed
// asked for is among them, because the reason then lies elsewhere, and also when the name is
// unknown or has no speeds.
std::string otherSpeeds(std::string_view secondOrder, float froude) {
  const db::Row control = db::find(TC2::NAM, secondOrder);
  const float tolerance = DAGERC("TOLER FROUDE");
  std::string known;
  for (float speed : distinctValues(control ? control.get(TC2::FWS) : std::vector<float>(), tolerance)) {
    if (within(speed, froude, tolerance)) return {};
    // The first speed brings the space that parts it from the text before, later ones a comma.
    known += (known.empty() ? " " : ", ") + RealToText(speed);
  }
  return known.empty() ? "" : "only known for the Froude number" + known;
}

std::optional<SecondOrderData> RS2TDG(std::string_view name, float direction1, float direction2, float froude) {
  constexpr std::string_view consequence = "No transfer function data returned";
  const db::Row control = findSecondOrder(name, consequence);
  if (!control) return {};
  const db::Row data = secondOrderData(control, direction1, direction2, froude);
  if (!data) {
    MSGPUT("Second order transfer function");
    MSGAPP(1, name);
    // The two fields are filled by the two MSGFRV calls that follow, in that order.
    MSGAPP(1, "for wave directions $$$$G$$$ $$$$G$$$");
    MSGFRV(direction1);
    MSGFRV(direction2);
    MSGAPP(1, "does not exist.");
    // This line appears only when the speed is what is missing; with a known speed the directions
    // are at fault and the text is empty.
    if (const std::string speeds = otherSpeeds(name, froude); !speeds.empty()) MSGPUT("It is " + speeds);
    MSGPUT(consequence);
    MSGUSE(2);
    return {};
  }
  SecondOrderData values{data.get(TD2::FR1), data.get(TD2::FR2), data.get(TD2::REA), data.get(TD2::IMA)};
  // The list holds pointers to the members of values, so the resizing below changes what is
  // returned.
  const auto all = {&values.frequencies1, &values.frequencies2, &values.real, &values.imaginary};
  // With 10, 10, 9 and 10 numbers, all four are cut to 9. Callers can then use one index for
  // frequencies, real and imaginary parts.
  const std::size_t count = (*std::ranges::min_element(all, {}, &std::vector<float>::size))->size();
  for (std::vector<float>* each : all) each->resize(count); // a damaged database may hold any number
  return values;
}

// Takes the control row itself, such as the storing RS2TCC returns, so that no name is looked up
// for each pair of directions. Data of a known pair are overwritten.
bool RS2TDP(db::Row control, float direction1, float direction2, float froude, const SecondOrderData& data) {
  db::Row row = secondOrderData(control, direction1, direction2, froude);
  if (!row) {
    // Made before the lists are touched: if there is no room, the control row is left as it was.
    row = TD2::table.create();
    if (!row) return false;
    const float first = radiansOf(direction1), second = radiansOf(direction2);
    const int address = row.address();
    // All four lists must grow together, since secondOrderData reads them by one index. The
    // directions go in as radians, the speed as it is.
    control.append(TC2::DI1, std::span(&first, 1));
    control.append(TC2::DI2, std::span(&second, 1));
    control.append(TC2::FWS, std::span(&froude, 1));
    control.append(TC2::TFD, std::span(&address, 1));
  }
  row.put(TD2::FR1, data.frequencies1);
  row.put(TD2::FR2, data.frequencies2);
  row.put(TD2::REA, data.real);
  row.put(TD2::IMA, data.imaginary);
  return true;
}

// ---- Long term fatigue --------------------------------------------------------------------------------------------

namespace {
constexpr std::string_view noFatigue = "Long term fatigue named $$$$$$$$ does not exist";
}

std::optional<FatigueControl> RSFACC(std::string_view name) {
  const db::Row row = findOrTell(FAC::NAM, name, noFatigue, "No long term fatigue control data returned");
  if (!row) return {};
  return FatigueControl{row.get(FAC::TXT), row.get(FAC::SNC), row.get(FAC::TDM)};
}

// The total damage is stored as given. storeFatigue does not change it, so whoever stores new
// results must bring it up to date here.
db::Row RSFACC(std::string_view name, const FatigueControl& control) {
  const db::Row row = findOrMake(FAC::table, FAC::NAM, name);
  if (!row) return row;
  row.put(FAC::TXT, control.text);
  row.put(FAC::SNC, control.snCurve);
  row.put(FAC::TDM, control.totalDamage);
  return row;
}

std::optional<DirectionsAndSpeeds> RSFACL(std::string_view name) {
  const db::Row control = findOrTell(FAC::NAM, name, noFatigue);
  if (!control) return {};
  return distinctPairs(longTermFatigue, control);
}

// Gives one entry for each direction that has data. Directions without a pair are told and passed
// over, so the result can be shorter than the request; use the direction in the entry, not its
// index. It is empty when the name is unknown.
std::vector<FatigueData> RSFADG(std::string_view name, std::span<const float> directions, float froude,
                                bool withCells) {
  constexpr std::string_view consequence = "No long term fatigue data returned";
  const db::Row control = findOrTell(FAC::NAM, name, noFatigue, consequence);
  if (!control) return {};
  const PairList pairs(longTermFatigue, control);
  // These lists are in the control row and follow the order of the pairs, so the place of the pair
  // is also the index here.
  const std::vector<std::string> scatterDiagrams = control.get(FAC::SCA);
  const std::vector<float> probabilities = control.get(FAC::PRO), damages = control.get(FAC::SDM);
  std::vector<FatigueData> found;
  for (float direction : directions) {
    // The place is needed besides the data row, for the three lists of the control row.
    const int place = pairs.place(direction, froude);
    if (place < 0) tellMissingPair("Long term fatigue $$$$$$$$", name, direction, froude, consequence);
    const db::Row data = pairs.data(direction, froude);
    if (!data) continue;
    found.push_back({direction,
                     froude,
                     at(scatterDiagrams, place),
                     at(probabilities, place),
                     at(damages, place),
                     {},
                     {},
                     {},
                     {}});
    // Without the cells, the last four lists stay empty, and the large tables of the data row are
    // not read.
    if (!withCells) continue;
    found.back().heights = data.get(FAD::HSV);
    found.back().periods = data.get(FAD::TZV);
    found.back().occurrences = data.get(FAD::OCC);
    found.back().damages = data.get(FAD::PDM);
  }
  return found;
}

// Stores many results with one reading and one writing of the control row. Pairs that exist are
// overwritten, others are added at the end.
bool storeFatigue(std::string_view name, std::span<const FatigueData> results) {
  const db::Row control = findOrTell(FAC::NAM, name, noFatigue, "No long term fatigue data stored");
  if (!control) return false;
  PairList pairs(longTermFatigue, control);
  std::vector<std::string> scatterDiagrams = control.get(FAC::SCA);
  std::vector<float> probabilities = control.get(FAC::PRO), damages = control.get(FAC::SDM);
  for (const FatigueData& result : results) {
    const db::Row row = pairs.dataToWrite(result.direction, result.froude);
    if (!row) return false;
    // Asked after dataToWrite, which adds a missing pair; before it, a new pair would give -1.
    const auto place = static_cast<std::size_t>(pairs.place(result.direction, result.froude));
    const auto change = [&](auto& values, const auto& value) {
      // The list grows where needed and never shrinks. With 2 values and place 3 it gets 4, and
      // the one at place 2 is empty or 0.
      values.resize(std::max(values.size(), place + 1));
      values[place] = value;
    };
    change(scatterDiagrams, result.scatterDiagram);
    change(probabilities, result.probability);
    change(damages, result.damage);
    row.put(FAD::HSV, result.heights);
    row.put(FAD::TZV, result.periods);
    row.put(FAD::OCC, result.occurrences);
    row.put(FAD::PDM, result.damages);
  }
  pairs.store();
  // These three are written whole, unlike the lists of pairs, because values at earlier places may
  // have changed too.
  control.put(FAC::SCA, scatterDiagrams);
  control.put(FAC::PRO, probabilities);
  control.put(FAC::SDM, damages);
  return true;
}

// ---- Workability analyses -----------------------------------------------------------------------------------------

namespace {

constexpr std::string_view noWorkability = "Workability analysis named $$$$$$$$ does not exist";

} // namespace

std::optional<WorkabilityControl> RSWACC(std::string_view name) {
  const db::Row row = findOrTell(WAC::NAM, name, noWorkability, "No workability analysis control data returned");
  if (!row) return {};
  WorkabilityControl control{row.get(WAC::TXT), row.get(WAC::DIR), row.get(WAC::SCA), row.get(WAC::OCC)};
  // The database has radians and callers work in degrees; the storing overload turns them back.
  std::ranges::transform(control.directions, control.directions.begin(), degreesOf);
  return control;
}

db::Row RSWACC(std::string_view name, const WorkabilityControl& control) {
  const db::Row row = findOrMake(WAC::table, WAC::NAM, name);
  if (!row) return row;
  // A copy, since the data of the caller are to stay in degrees.
  std::vector<float> radians = control.directions;
  std::ranges::transform(radians, radians.begin(), radiansOf);
  row.put(WAC::TXT, control.text);
  row.put(WAC::DIR, radians);
  row.put(WAC::SCA, control.scatterDiagrams);
  row.put(WAC::OCC, control.occurrences);
  return row;
}

// The place of a variable in this list is the one that RSWADG expects.
std::optional<std::vector<std::string>> RSWACR(std::string_view name) {
  const db::Row row = findOrTell(WAC::NAM, name, noWorkability);
  if (!row) return {};
  return row.get(WAC::RVA);
}

// The place counts from 0 and picks the variable, its allowable value and its data row from three
// parallel lists of the control row.
std::optional<WorkabilityData> RSWADG(std::string_view name, int place) {
  constexpr std::string_view consequence = "No workability analysis data returned";
  const db::Row control = findOrTell(WAC::NAM, name, noWorkability, consequence);
  if (!control) return {};
  // A place outside the list gives JNOADR instead of an address, which ends in the message below.
  const db::Row data(at(control.get(WAC::WAD), place, JNOADR));
  if (!data) {
    message(Severity::warning,
            "Workability analysis named $$$$$$$$ for response\nvariable $$$$$$$$ does not exist\n" +
                std::string(consequence),
            name, at(control.get(WAC::RVA), place));
    return {};
  }
  return WorkabilityData{at(control.get(WAC::RMS), place), data.get(WAD::WAM)};
}

// Each call adds an entry at the end, without looking whether the variable is there already.
bool storeWorkability(std::string_view name, std::string_view variable, const WorkabilityData& data) {
  const db::Row control = findOrTell(WAC::NAM, name, noWorkability, "No workability analysis data stored");
  if (!control) return false;
  const db::Row row = WAD::table.create();
  if (!row) return false;
  // The list holds strings, so append needs a real string to point to and not a view.
  const std::string newName(variable);
  const int address = row.address();
  // The three lists grow together, because RSWADG reads them with one place.
  control.append(WAC::RVA, std::span(&newName, 1));
  control.append(WAC::RMS, std::span(&data.allowable, 1));
  control.append(WAC::WAD, std::span(&address, 1));
  row.put(WAD::WAM, data.values);
  return true;
}

// ---- What all data sets share -------------------------------------------------------------------------------------

std::optional<SpecificPoint> RSSPPG(std::string_view name) {
  // Must live until the row has been read, as the lookup depends on the current directory.
  DirectoryScope common(settingsDirectory());
  const db::Row row = findOrTell(SPP::NAM, name, "Specific point: $$$$$$$$ does not exist");
  if (!row) return {};
  SpecificPoint point{row.get(SPP::TXT)};
  // The position has a fixed size, so it is filled in place after the text has been set.
  row.get(SPP::PAR, point.position);
  return point;
}

bool RSSPPP(PointWriting mode, std::string_view name, const SpecificPoint& point) {
  DirectoryScope common(settingsDirectory());
  const bool create = mode == PointWriting::create;
  // Refuses both wrong cases at once: creating a point that exists, and changing one that does
  // not. Nothing has been written at this stage.
  if (create == static_cast<bool>(db::find(SPP::NAM, name))) {
    message(Severity::warning,
            create ? "Specific point named $$$$$$$$ already exist\nCreation of specific point terminated"
                   : "Specific point named $$$$$$$$ does not exist\nChanging the specific point is terminated",
            name);
    return false;
  }
  // After the check above, this makes the row when creating and finds it when changing.
  const db::Row row = findOrMake(SPP::table, SPP::NAM, name);
  if (!row) return false;
  row.put(SPP::TXT, point.text);
  row.put(SPP::PAR, point.position);
  return true;
}

std::optional<SpeedCurve> RSSPDC(std::string_view name) {
  DirectoryScope common(settingsDirectory());
  const db::Row row = findOrTell(SPD::NAM, name, "Speed-reduction curve named $$$$$$$$ does not exist",
                                 "No speed reduction data returned");
  if (!row) return {};
  SpeedCurve curve{row.first<3>(SPD::TXT), row.get(SPD::HS), row.get(SPD::FRO)};
  // Brings both lists to one length, that of the heights: with 5 heights and 3 Froude numbers, two
  // zeros are added; surplus numbers are dropped.
  curve.froudeNumbers.resize(curve.heights.size());
  return curve;
}

db::Row RSSPDC(std::string_view name, const SpeedCurve& curve) {
  DirectoryScope common(settingsDirectory());
  const db::Row row = findOrMake(SPD::table, SPD::NAM, name);
  if (!row) return row;
  row.put(SPD::TXT, curve.texts);
  row.put(SPD::HS, curve.heights);
  row.put(SPD::FRO, curve.froudeNumbers);
  return row;
}

// An unknown curve gives an empty list without a message. The directions are handed over as
// stored, with no conversion from radians, since the storing overload writes them as it gets them.
std::vector<float> RSSPCA(std::string_view curve) {
  DirectoryScope common(settingsDirectory());
  const db::Row row = db::find(SPC::NAM, curve);
  return row ? row.get(SPC::DIR) : std::vector<float>();
}

// Assigns a direction to a curve and takes it from all others, so that it belongs to one curve at
// most. If A has 0 and 90, giving 90 to B leaves A with 0; giving 0 to B as well deletes the row
// of A.
void RSSPCA(std::string_view curve, float direction) {
  DirectoryScope common(settingsDirectory());
  const float tolerance = DAGERC("TOLER DIR DEG");
  for (const db::Row row : SPC::table) {
    if (row.get(SPC::NAM) == curve) continue;
    std::vector<float> directions = row.get(SPC::DIR);
    // The count of erased values is 0 when the row did not have the direction; it is then not
    // written again.
    if (std::erase_if(directions, [&](float each) { return within(each, direction, tolerance); }) == 0) continue;
    if (directions.empty())
      SPC::table.erase(row);
    else
      row.put(SPC::DIR, directions);
  }
  const db::Row row = findOrMake(SPC::table, SPC::NAM, curve);
  // Asking first keeps a repeated call from entering the direction twice.
  if (row && EFFNDV(direction, row.get(SPC::DIR), tolerance) < 0) row.append(SPC::DIR, std::span(&direction, 1));
}

// Gives no message for an unknown direction, so it also serves as the test in
// registerWaveDirection.
std::optional<WaveDirection> RSFWDC(float direction) {
  DirectoryScope common(settingsDirectory());
  const db::Row row = db::find(FWD::DIR, waveDirectionKey(direction));
  if (!row) return {};
  return WaveDirection{row.get(FWD::TXT), row.get(FWD::PRB), row.get(FWD::STA)};
}

db::Row RSFWDC(float direction, const WaveDirection& data) {
  DirectoryScope common(settingsDirectory());
  // Lookup and storing must use the same key function, or the row would not be found again.
  db::Row row = db::find(FWD::DIR, waveDirectionKey(direction));
  if (!row) {
    row = FWD::table.create({{FWD::OMG, 1}, {FWD::RES, 1}});
    if (!row) return row;
    row.put(FWD::DIR, waveDirectionKey(direction));
    // Set once, when the row is made; later calls change only the three fields below.
    row.put(FWD::ANG, radiansOf(direction));
  }
  row.put(FWD::PRB, data.probability);
  row.put(FWD::TXT, data.text);
  row.put(FWD::STA, data.waveStatistics);
  return row;
}

void registerWaveDirection(float direction) {
  // A direction that is known keeps its data; a new one gets a row with the default values of
  // WaveDirection.
  if (!RSFWDC(direction)) RSFWDC(direction, {});
}
