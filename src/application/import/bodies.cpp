/*
 * Turns one body's records of the open result file into a body row and transfer functions by
 * direction and Froude number. RSTBOD lets storeBody run first, as that settles the characteristic
 * length in the shared BodyFacts, on which the Froude numbers rest. Transfer then sets up a list
 * of objects, each able to read its record for a speed and wave and to name the values in it. For
 * each speed and heading, an object's records go into shared buffers and are handed on before the
 * next object refills them. The gathered pairs are stored at the end.
 */
#include "application/import/bodies.h"

#include "application/data/results.h"
#include "application/data/tables.h"
#include "application/data/transfer_functions.h"
#include "application/import/generalresponses.h"
#include "application/import/secondorder.h"
#include "base/numbers.h"
#include "base/text.h"
#include "database/directory.h"
#include "database/settings.h"
#include "resultfile/resultfile.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <set>
#include <unordered_map>

namespace {

// ---- What the records hold

struct Variable {
  std::string name;
  std::string text;
  std::string unit;
};
using Variables = std::vector<Variable>;

// PVEL1001 (point 100, component 1) just fits; storeVariable leaves out longer names.
constexpr std::size_t nameWidth = 8;

// Word positions count from 1, so 1 is subtracted to index a record. With firstWord 5 and 6
// values, a real record needs 10 words and one of pairs 16.
struct Kind {
  std::string_view group;
  std::string_view type;
  std::size_t flagWord; // 1 there: pairs of a real and an imaginary part; 0: all values are real
  std::size_t firstWord;
  std::size_t values;
};
constexpr Kind sectionalForce{"W1SFORCE", "SECTIONAL-FORCE", 5, 6, 6};
constexpr Kind excitation{"W1EXFORC", "EXCITATION-FORCE", 4, 5, 6};
constexpr Kind motion{"W1MOTION", "RIGID-MOTION", 4, 5, 6};
constexpr Kind horizontalDrift{"W2HDRIFT", "DRIFT-FORCE", 0, 4, 3};
constexpr Kind meanDrift{"W2MDRIFT", "MEAN-DRIFT-FORCE", 0, 4, 6};
constexpr Kind fluid{"WFLUIDKN", "SEA-SURFACE-ELEV", 4, 5, 4};
constexpr Kind onlyPressure{"WFLUIDKN", "SEA-SURFACE-ELEV", 4, 5, 1}; // records without velocities
constexpr Kind generalResponse{"WGRESPON", "GENERAL-RESPONSE", 5, 10, 1};
constexpr Kind panelPressure{"W1PANPRE", "PANEL-PRESSURE", 6, 7, 1};

constexpr std::string_view inDirection[] = {"in x-direction", "in y-direction", "in z-direction"};
constexpr std::string_view aboutAxis[] = {"about x-axis", "about y-axis", "about z-axis"};

// Forces along the three axes and moments about them, or some of them.
Variables sixForces(std::string_view name, std::string_view text, std::initializer_list<int> modes) {
  Variables variables;
  for (int mode : modes) {
    const bool moment = mode > 3;
    // Modes 4 to 6 repeat the axes of 1 to 3: mode 5 is a moment, and (5 - 1) % 3 = 1 is the
    // y-axis.
    const auto axis = static_cast<std::size_t>((mode - 1) % 3);
    // The name keeps the mode, not the position in the list: of the modes 1, 2 and 6, the third
    // value becomes HDRFT6.
    variables.push_back({std::string(name) + integerText(mode),
                         std::string(text) + (moment ? " moment " : " force ") +
                             std::string(moment ? aboutAxis[axis] : inDirection[axis]),
                         moment ? "Moment" : "Force"});
  }
  return variables;
}

// Relies on motionNames listing three displacements and then three rotations; a seventh name would
// index past aboutAxis.
Variables motions() {
  Variables variables;
  for (std::size_t i = 0; std::string_view name : motionNames) {
    variables.push_back({std::string(name),
                         "Rigid body motion " + std::string(i < 3 ? inDirection[i] : aboutAxis[i - 3]),
                         i < 3 ? "Displacement" : "Angle (rad)"});
    i++;
  }
  return variables;
}

// The mode is always one digit at the end, so no two pairs of section and mode share a name.
Variables sectionForces(int section) {
  Variables variables;
  for (int mode = 1; mode <= 6; mode++)
    variables.push_back(
        {"SECL" + integerText(section) + integerText(mode),
         fit(mode > 3 ? "Sectional moment in section" : "Sectional force in section", 28) + integerText(section),
         mode > 3 ? "Moment" : "Force"});
  return variables;
}

Variables fluidVariables(const FluidPoint& point, std::size_t count) {
  constexpr std::size_t beforeName = 31;
  const std::string number = integerText(point.number);
  Variables variables{{"PRES" + number, fit("Pressure calculated in point", beforeName) + point.name, "Pressure"}};
  for (int component = 1; component <= 3; component++)
    variables.push_back({"PVEL" + number + integerText(component),
                         fit("Particle velocity in point", beforeName) + point.name, "Velocity"});
  // The pressure comes first, so a count of 1 drops just the velocities.
  variables.resize(count);
  return variables;
}

// The length check in read() reaches word 8 at most, so words 9 and 10 may be missing and then
// count as 0. From panel 1000 on, the S is dropped to save a character: PS1P14, but P1P1000.
Variables panelVariable(const Record& record) {
  const int panel = record.size() > 8 ? wholeNumber(record[8]) : 0;
  const int part = record.size() > 9 ? wholeNumber(record[9]) : 0;
  return {{(panel < 1000 ? "PS" : "P") + integerText(part) + "P" + integerText(panel),
           "Pressure on panel " + integerText(panel) + " on symmetry part " + integerText(part), "Pressure"}};
}

// ---- Transfer

struct Object {
  const Kind& kind;
  // Gives 0 when the record was read, a positive status when there is none and a negative one on
  // failure.
  std::function<int(int speed, int wave, Record& record)> read; // as GRES73
  // Must not give more variables than kind.values, since store() uses one index for both.
  std::function<Variables(const Record& first)> describe;
  float perElevation = 0;   // the pressure of a wave of height 1 in a point at the surface; 0 for anything else
  Variable elevation = {};  // there
  Variables variables = {}; // described when the first record is read
};

class Transfer {
public:
  Transfer(const FileBody& body, const Water& water, const ResponseWaves& waves,
           const std::vector<FluidPoint>& points, BodyFacts& facts)
      : body_(body), water_(water), waves_(waves), points_(points), facts_(facts) {}

  // A file has all results of a wave together: they are read in that order.
  bool run() {
    if (!findSections()) return false;
    addFluidPoints();
    addPlain(excitation, sixForces("FORCE", "First order excitation", {1, 2, 3, 4, 5, 6}));
    addPlain(motion, motions());
    addPlain(horizontalDrift, sixForces("HDRFT", "Second order horisontal mean drift", {1, 2, 6}));
    addPlain(meanDrift, sixForces("DRIFT", "Second order mean drift", {1, 2, 3, 4, 5, 6}));
    findGeneralResponses();
    findPanels();
    // Objects are set up once and serve all speeds. Fluid points have no speed in their key, so
    // their records are read again for each speed and filed under its Froude number.
    for (const SpeedResults& speed : body_.speeds) {
      const float froude = facts_.froude(speed.speed, water_.gravity);
      for (const WaveHeading& heading : waves_.headings)
        for (Object& object : objects_)
          if (!read(object, speed.reference, heading) || !store(object, heading.degrees, froude)) return false;
    }
    // A PairList gathers all speeds and headings of its variable, so it is stored once, after the
    // last of them. A failure above returns before this.
    for (auto& [name, pairs] : pairs_) pairs.store();
    return true;
  }

private:
  static bool exists(const Kind& kind) { return GNRC73(kind.group).records > 0; }

  bool findSections() {
    if (!exists(sectionalForce)) return true;
    for (const References& section : recordsOf("WSECTION")) {
      if (section[0] != body_.number) continue;
      Record record;
      // The file itself listed this reference, so a record that is not found counts as damage
      // here, unlike in read().
      if (GRES73("WSECTION", section, record) != 0 || record.size() < 5) return tellDamaged("WSECTION");
      // The counter is the key that finds the forces; the number in word 5 goes into the names.
      const int counter = section[1], number = wholeNumber(record[4]);
      objects_.push_back({sectionalForce,
                          [=](int speed, int wave, Record& to) {
                            return GRES73(sectionalForce.group, {speed, counter, wave}, to);
                          },
                          [=](const Record&) { return sectionForces(number); }});
    }
    return true;
  }

  // For results keyed by speed and wave alone, with variables known beforehand. These are copied
  // into the lambda, because run() passes temporaries.
  void addPlain(const Kind& kind, const Variables& variables) {
    if (exists(kind))
      objects_.push_back({kind,
                          [group = kind.group](int speed, int wave, Record& to) {
                            return GRES73(group, {speed, wave}, to);
                          },
                          [=](const Record&) { return variables; }});
  }

  void addFluidPoints() {
    // readFluidPoints gives points only when WFLUIDKN has records, and the call of front() below
    // rests on that.
    if (points_.empty()) return;
    Record first;
    GREM73(fluid.group, recordsOf(fluid.group).front(), 1, longestRecord, first);
    // Pressure alone takes 5 words, or 6 as a pair, while all four values take at least 8. A
    // length below 8 therefore means no velocities. The first record decides for all points.
    const Kind& kind = first.size() + 1 < fluid.firstWord + fluid.values ? onlyPressure : fluid;
    for (const FluidPoint& point : points_) {
      // Points at z = 0 or above also get an elevation. For the others perElevation is 0, and
      // store() stops after the variables read from the file.
      const bool atSurface = point.position[2] >= 0;
      objects_.push_back(
          {kind,
           [number = point.number](int, int wave, Record& to) {
             return GRES73(fluid.group, {wave, number}, to);
           },
           [&point, count = kind.values](const Record&) { return fluidVariables(point, count); },
           atSurface ? water_.gravity * water_.density : 0,
           {"ELEV" + integerText(point.number), "Sea surface elevation in point " + point.name, "Elevation"}});
    }
  }

  void findGeneralResponses() {
    // A response has a record for each speed and wave; the set leaves one object for each number.
    std::set<int> numbers;
    for (const References& response : recordsOf(generalResponse.group))
      if (isOurs(response[0])) numbers.insert(response[1]);
    for (int number : numbers)
      objects_.push_back(
          {generalResponse,
           [=](int speed, int wave, Record& to) {
             return GRES73(generalResponse.group, {speed, number, wave}, to);
           },
           [=](const Record& record) {
             // Counts from 1, as Kind does. An object is described only after the length check in
             // read(), which with firstWord 10 guarantees that words 6 to 9 exist.
             const auto word = [&](std::size_t i) { return wholeNumber(record[i - 1]); };
             return Variables{{"GRES" + integerText(number), RSGRNM(word(7), word(8), word(6), word(9)), ""}};
           }});
  }

  void findPanels() {
    constexpr std::string_view other = "WPANPRE";
    std::set<int> counters;
    // Both groups feed one set, so a panel found in both still becomes one object.
    for (std::string_view group : {panelPressure.group, other})
      for (const References& panel : recordsOf(group))
        if (isOurs(panel[0])) counters.insert(panel[2]);
    for (int counter : counters)
      objects_.push_back({panelPressure,
                          [=](int speed, int wave, Record& to) {
                            const int status = GRES73(panelPressure.group, {speed, wave, counter}, to);
                            // Only a missing record leads on to the other group; a failure is
                            // passed back. Records of both groups are taken apart by the layout of
                            // panelPressure.
                            return status > 0 ? GRES73(other, {speed, wave, counter}, to) : status;
                          },
                          panelVariable});
  }

  // General responses and panel pressures carry a speed reference instead of a body number, so the
  // body's speeds decide whether they belong to it.
  bool isOurs(int speedReference) const {
    return std::ranges::count(body_.speeds, speedReference, &SpeedResults::reference) > 0;
  }

  // Collects one object's values over the waves of a heading. Afterwards frequencies_ and both
  // parts of each entry in values_ have equal lengths, as a missing wave adds to none of them and
  // a real value adds an imaginary 0.
  bool read(Object& object, int speed, const WaveHeading& heading) {
    const Kind& kind = object.kind;
    frequencies_.clear();
    values_.resize(kind.values);
    // resize keeps entries of the object before, whose numbers would otherwise run on into this
    // one.
    for (Values& values : values_) values.real.clear(), values.imaginary.clear();
    for (const WaveReference& wave : heading.waves) {
      const int status = object.read(speed, wave.number, record_);
      if (status > 0) continue; // there is none
      complex_ = kind.flagWord > 0 && record_.size() >= kind.flagWord && wholeNumber(record_[kind.flagWord - 1]) == 1;
      const std::size_t each = complex_ ? 2 : 1;
      // Six complex motions need 5 + 12 - 1 = 16 words. This has to come before describe() and the
      // pointer below, which rely on the length.
      if (status < 0 || record_.size() + 1 < kind.firstWord + each * kind.values) return tellDamaged(kind.group);
      if (object.variables.empty()) object.variables = object.describe(record_);
      frequencies_.push_back(wave.frequency);
      // Waves without a record were skipped above and do not widen the range.
      facts_.include(wave.frequency);
      const float* word = &record_[kind.firstWord - 1];
      for (Values& values : values_) {
        values.real.push_back(word[0]);
        values.imaginary.push_back(complex_ ? word[1] : 0);
        word += each;
      }
    }
    return true;
  }

  // What was read, for one direction and speed.
  bool store(const Object& object, float direction, float froude) {
    // Without records the object may not be described yet, and complex_ may stem from an earlier
    // one.
    if (frequencies_.empty()) return true;
    for (std::size_t i = 0; i < object.variables.size(); i++)
      if (!storeVariable(object.kind, object.variables[i], direction, froude, values_[i])) return false;
    if (object.perElevation <= 0) return true;
    // At the surface, pressure divided by density times gravity is the elevation: with 1025 and
    // 9.81, a pressure of 10055 gives about 1. Dividing both parts alike keeps the phase.
    Values elevation = values_[0]; // of the pressure
    for (std::vector<float>* part : {&elevation.real, &elevation.imaginary})
      for (float& value : *part) value /= object.perElevation;
    return storeVariable(object.kind, object.elevation, direction, froude, elevation);
  }

  struct Values {
    std::vector<float> real;
    std::vector<float> imaginary;
  };

  bool storeVariable(const Kind& kind, const Variable& variable, float direction, float froude,
                     const Values& values) {
    // Returning true lets the import go on without this variable. leftOut_ limits the warning to
    // one for each name, although the name comes back with each heading and speed.
    if (variable.name.size() > nameWidth) {
      // It would take the place of another one.
      if (leftOut_.insert(variable.name).second)
        message(Severity::warning, "The name $$$$$$$$$$$$$$$$ is too long. The response variable is left out",
                variable.name);
      return true;
    }
    auto pairs = pairs_.find(variable.name);
    // The control record is made when the first data arrive, so a variable without results gets
    // none. Later headings and speeds add to the same PairList.
    if (pairs == pairs_.end()) {
      const db::Row control =
          RSTRCC(variable.name, {.type = std::string(kind.type),
                                 .texts = {variable.text, "Angular Frequency (rad/s)", variable.unit},
                                 .complex = complex_,
                                 .depth = water_.depth});
      if (!control) return false;
      pairs = pairs_.emplace(variable.name, PairList(transferFunctions, control)).first;
    }
    return RSTRDP(pairs->second, direction, froude, {frequencies_, values.real, values.imaginary});
  }

  // The five references belong to the caller and must stay valid until run() returns, also because
  // the fluid point lambdas refer into points_. Only facts_ is changed.
  const FileBody& body_;
  const Water& water_;
  const ResponseWaves& waves_;
  const std::vector<FluidPoint>& points_;
  BodyFacts& facts_;
  std::vector<Object> objects_;
  std::unordered_map<std::string, PairList> pairs_; // of each variable
  std::set<std::string> leftOut_;

  // Of the heading that is being read.
  Record record_;
  bool complex_ = false;
  std::vector<float> frequencies_;
  std::vector<Values> values_;
};

// ---- The body itself

const std::vector<std::string> parameterNames = {
    "BODY NUM", "CLENG", "BMASS", "WSAREA", "WPAREA", "VOL", "XCG", "YCG", "ZCG", "XCB", "YCB",
    "ZCB",      "XRB",   "YRB",   "ZRB",    "T11",    "T21", "T31", "T41", "T12", "T22", "T32",
    "T42",      "T13",   "T23",   "T33",    "T43",    "T14", "T24", "T34", "T44"};

std::vector<std::string> textRecord(std::string_view group) {
  constexpr int mostLines = 4;
  std::vector<std::string> lines;
  GTXT73(group, {1}, lines, mostLines);
  return lines;
}

// Needs at least one speed, since the record is fetched under the reference of the first.
bool storeBody(const FileBody& body, BodyFacts& facts) {
  std::vector<float> parameters(parameterNames.size());
  parameters[0] = static_cast<float>(body.number);
  parameters[1] = facts.length;
  Record record;
  const int status = GRES73("WBODY", {body.speeds.front().reference}, record);
  if (status < 0) return tellDamaged("WBODY");
  // The record runs one index ahead: record[2] goes to CLENG, record[16] to T11. The body number
  // stays, and parameters past the end of a short record keep what they had.
  if (status == 0)
    for (std::size_t i = 1; i < parameters.size() && i + 1 < record.size(); i++) parameters[i] = record[i + 1];
  // Has to happen before froude() is called. A length of 0 in the file leaves the earlier one in
  // force, which keeps it out of the division there.
  if (parameters[1] > 0) facts.length = parameters[1];

  const db::Row row = BOD::table.create();
  if (!row) return false;
  row.put(BOD::NAM, body.name);
  row.put(BOD::TXT, body.text);
  row.put(BOD::DAT, textRecord("DATE"));
  row.put(BOD::TEX, textRecord("TEXT"));
  row.put(BOD::PNM, parameterNames);
  row.put(BOD::PAR, parameters);
  return true;
}

} // namespace

void BodyFacts::include(float frequency) {
  // The start values 1e8 and 0 give way to the first frequency: 0.5 becomes both lowest and
  // highest.
  lowestFrequency = std::min(lowestFrequency, frequency);
  highestFrequency = std::max(highestFrequency, frequency);
}

// Length and gravity must be above 0. Speed 5, length 100 and gravity 9.81 give 5 / 31.3, about
// 0.16.
float BodyFacts::froude(float speed, float gravity) const { return speed / std::sqrt(length * gravity); }

bool RSTBOD(const FileBody& body, const Water& water, const ResponseWaves& waves,
            const std::vector<FluidPoint>& points, BodyFacts& facts) {
  if (!storeBody(body, facts) || !Transfer(body, water, waves, points, facts).run()) return false;
  // Comes after Transfer, so that facts already holds the frequency range found there.
  for (const SpeedResults& speed : body.speeds)
    if (!RSTSO2(facts.froude(speed.speed, water.gravity), speed.reference, water.depth, waves, facts)) return false;
  return true;
}
