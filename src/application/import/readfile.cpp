/*
 * Takes the bodies of the open result file into the database first and the scatter diagrams after
 * them. transferResults() collects the bodies and hands them to transferBodies(), which checks the
 * limits and reads what the bodies share before it makes a directory. BodyDirectories owns the new
 * directories and removes them again when it is destroyed without keep(), so a step that fails
 * before keep() only has to return false. Settings that concern all data sets are changed after
 * keep(), when the bodies are complete.
 */
#include "application/import/readfile.h"

#include "application/data/datasets.h"
#include "application/data/results.h"
#include "application/data/tables.h"
#include "application/import/bodies.h"
#include "application/import/matrices.h"
#include "application/statistics/spectrumtypes.h"
#include "base/numbers.h"
#include "base/text.h"
#include "database/directory.h"
#include "database/dynarray.h"
#include "database/names.h"
#include "database/settings.h"
#include "envfatigue/scatter_import.h"
#include "envfatigue/tables.h"
#include "resultfile/constants.h"
#include "resultfile/resultfile.h"
#include "support/messages/remarks.h"
#include "support/text/text.h"
#include "support/utilities/dates.h"

#include <algorithm>
#include <optional>

namespace {

constexpr std::size_t mostSpeeds = 10;

// The result is false in every case, so that a check can end its caller with one return statement.
template <class... Values>
bool refuse(std::string_view reason, const Values&... values) {
  message(Severity::warning, std::string(reason) + "\nThe FILE READ command is terminated", values...);
  return false;
}

// ---- What the file holds

// A body has one record WBODCON for each speed. One without a speed has that of the record before it.
std::optional<std::vector<FileBody>> readBodies() {
  std::vector<FileBody> bodies;
  Record record;
  float speed = 0;
  for (const References& reference : recordsOf("WBODCON")) {
    // The number of values is the fourth one in the record, so anything shorter cannot be read at
    // all.
    if (GRES73("WBODCON", reference, record) != 0 || record.size() < 4) {
      tellDamaged("WBODCON");
      return {};
    }
    int values = wholeNumber(record[3]);
    // From index 4 on the values stand in groups of three, and a group that begins with 1 has the
    // speed as its third value. With two groups these begin at 4 and 7 and need a record of 10
    // values. The check against the size stops the loop when the record is shorter than its count
    // says.
    for (std::size_t at = 4; values > 0 && at + 3 <= record.size(); at += 3, values--)
      if (wholeNumber(record[at]) == 1) speed = record[at + 2];
    const int number = wholeNumber(record[2]);
    auto body = std::ranges::find(bodies, number, &FileBody::number);
    // A number not seen before is added at the end, so the bodies stand in the order of their
    // first records. The place in this list also numbers the bodies in the labels of pairs.
    if (body == bodies.end()) body = bodies.insert(body, {.name = {}, .text = {}, .number = number, .speeds = {}});
    // A new body has no speeds yet and therefore gets this one. Every body in the result so has at
    // least one speed, which is why speeds.front() is used later without a check.
    if (body->speeds.size() < mostSpeeds)
      body->speeds.push_back({speed, reference[0]});
    else
      message(Severity::warning, "A body can have results for $$$ speeds. Speed $$$$G$$$ is left out",
              static_cast<int>(mostSpeeds), speed);
  }
  return bodies;
}

// As the file names it, else by its place among the data sets. No other data set has that name.
void nameBody(FileBody& body, std::vector<std::string>& taken) {
  std::vector<std::string> lines;
  if (GTXT73("TDBODNAM", {body.number}, lines, 2) == 0 && !lines.empty()) {
    body.name = StrUpperDup(trim(fit(lines[0], 16)));
    if (lines.size() > 1) body.text = lines[1];
  }
  // The search for a free name starts at the number of names already taken: with three of them the
  // first try is BODY3, then BODY4, until one is free.
  int number = static_cast<int>(taken.size());
  if (!body.name.empty() && std::ranges::count(taken, body.name) > 0) {
    message(Severity::note, "There is a data set $$$$$$$$$$$$$$$$ already", body.name);
    body.name.clear();
  }
  // Has to be noted before the loop fills the name. It is also true for a name that was dropped as
  // a duplicate. The text made up for such a body takes the digits behind the four letters of
  // BODY, but a text from the file is kept.
  const bool unnamed = body.name.empty();
  while (body.name.empty() || std::ranges::count(taken, body.name) > 0) body.name = "BODY" + INTTXT(number++);
  if (unnamed && body.text.empty()) body.text = "Body stored in data set " + body.name.substr(4);
  // The next body of the same file is compared with this name too, so two bodies in one file
  // cannot end up with the same one.
  taken.push_back(body.name);
}

// What the file does not say is as in the settings. None, with a message, when its record is damaged.
std::optional<Water> readWater() {
  Water water{.gravity = DAGERC("GRAVITY"), .density = DAGERC("WATER DENSITY"), .depth = 0};
  Record record;
  // Only a negative status ends the transfer. With a positive one the method goes on, and what is
  // not said falls back on the settings.
  if (GRES73("WGLOBDEF", {1}, record) < 0) {
    tellDamaged("WGLOBDEF");
    return {};
  }
  // The lines below read up to record[4]. Values added here are 0, which take() regards as not
  // said.
  record.resize(std::max<std::size_t>(record.size(), 5));
  // Zero and negative values count as not said: the value from the settings then stays. The user
  // is told of it only when the constant has a text about its origin.
  const auto take = [](float said, float& value, Constant constant, std::string_view name) {
    if (said > 0)
      value = said;
    else if (const ConstantOrigin origin = constantOrigin(constant); !origin.text.empty())
      remark(Severity::note, "The file does not say all constants. Taken are: $.",
             std::string(name) + " " + RealToText(value) + origin.text);
  };
  take(record[1], water.gravity, Constant::gravity, "gravity");
  take(record[2], water.density, Constant::density, "water density");
  // The depth is taken only when the value before it is not 0. Otherwise it stays 0, since there
  // is no setting to fall back on.
  if (wholeNumber(record[3]) != 0) water.depth = record[4];
  return water;
}

// There is one gravity for all data sets.
void changeGravity(float gravity, const std::vector<std::string>& others) {
  // Must be read before the new value is set, because the remarks and tellFormsOfOtherUnit()
  // compare with the old one. The names in others are those from before the transfer, so the new
  // bodies are not mentioned.
  const float before = DAGERC("GRAVITY");
  DACHRC("GRAVITY", gravity);
  for (const std::string& each : others)
    if (gravity != before && each != commonDataSet)
      remark(Severity::note,
             "Gravity is now " + RealToText(gravity) + " in place of " + RealToText(before) +
                 ", also for the results of $.",
             each);
  tellFormsOfOtherUnit(before);
}

// ---- New data sets

// The directories of the bodies, which go again unless they are kept.
class BodyDirectories {
public:
  // The count of data sets already there decides the numbers of the new directories: with one
  // there, the first new directory is 2, the next 3.
  explicit BodyDirectories(int before) : next_(before + 1) {}
  ~BodyDirectories() {
    if (kept_) return;
    // The undo runs from the directories to what refers to them: first the directories themselves,
    // then their rows in the common table SUP, then the matrices of pairs. Rows of other data sets
    // stay, because only the directory numbers in made_ are matched.
    for (int directory : made_) DSDIRS(unit_, directory, 5);
    DirectoryScope common(settingsDirectory());
    for (const db::Row row : SUP::table)
      if (std::ranges::count(made_, row.get(SUP::DDS)) > 0) SUP::table.erase(row);
    // Pairs are stored only after the directories of at least two bodies have been made.
    // transferBodies() admits several bodies only when no earlier body is there, so the rows of
    // pairs found below belong to this transfer.
    if (made_.size() < 2) return;
    for (const db::Row row : MAC::table) { // of pairs of bodies
      // The data rows go before their control row, because their numbers are found only through
      // it.
      for (int data : row.get(MAC::MAD)) MAD::table.erase(db::Row(data));
      MAC::table.erase(row);
    }
  }
  BodyDirectories(const BodyDirectories&) = delete;
  BodyDirectories& operator=(const BodyDirectories&) = delete;

  // Makes the next one, with its tables; it is the current one then.
  bool make(const std::string& body) {
    DirectoryShape shape{.title = "Body directory: " + body, .tables = 96, .fields = 288, .words = largeDirectory};
    if (DSDIRO(unit_, next_, JNEWRW, shape) != 0) return false;
    // Noted as soon as the directory exists and before its tables are made. If one of the next
    // steps fails, the destructor then knows this directory and removes it.
    made_.push_back(next_++);
    if (DEDIDT() != 0 || DEDYDT() != 0) return false;
    RSINDT();
    EFDFUN();
    return DSDIRU(unit_, made_.back()) == 0 && DEDCID() == 0;
  }
  int operator[](std::size_t body) const { return made_[body]; }
  // From this call on the destructor leaves everything in place, so it belongs after the last step
  // that can fail.
  void keep() { kept_ = true; }

private:
  int unit_ = settingsDirectory().unit;
  int next_;
  std::vector<int> made_;
  bool kept_ = false;
};

void storeFacts(const FileBody& body, const BodyFacts& facts, int directory) {
  // A body whose single speed is 0 is marked with -1 instead of a count. Speeds {0} give -1, {5}
  // gives 1 and {0, 5} gives 2.
  const int speeds = body.speeds.size() == 1 && body.speeds[0].speed == 0 ? -1 : static_cast<int>(body.speeds.size());
  DAPUIA("FORWARD SPEED", std::span(&speeds, 1), directory);
  DAPURA("CHAR LENGTH", std::span(&facts.length, 1), directory);
  if (facts.highestFrequency <= 0) return; // a file without responses
  DAPURA("LOWER FREQ", std::span(&facts.lowestFrequency, 1), directory);
  DAPURA("UPPER FREQ", std::span(&facts.highestFrequency, 1), directory);
}

// Stores each pair in both orders, as the matrix of body 1 on 2 is a separate entry from that of 2
// on 1: three bodies give six calls. Places count from 1 here, as the labels do, and become
// indexes by subtracting 1. The matrices are looked up by the reference of a body's first speed.
bool transferPairs(const std::vector<FileBody>& bodies, const std::vector<FileMatrix>& matrices, float depth) {
  if (bodies.size() < 2) return true;
  message(Severity::info, "Transferring matrices for coupled bodies\n ");
  const int count = static_cast<int>(bodies.size());
  const auto reference = [&](int place) {
    return bodies[static_cast<std::size_t>(place - 1)].speeds.front().reference;
  };
  for (int first = 1; first <= count; first++)
    for (int second = 1; second <= count; second++)
      if (first != second && !RSTMAT(pairLabel(first, second), matrices, reference(first), reference(second), depth))
        return false;
  return true;
}

// Runs in three stages: checks that refuse without touching the database, reading of what the
// bodies share, and then the making of the data sets. The vectors bodies and facts and the
// directories share one index, so their order must not change on the way.
bool transferBodies(std::vector<FileBody>& bodies) {
  const std::vector<std::string> others = dataSetNames();
  // Grows by one name for each body in nameBody(), while others stays as it was before the
  // transfer for the message about gravity.
  std::vector<std::string> names = others;
  const int before = static_cast<int>(names.size());
  if (multipleBodies())
    return refuse("The QUARNELO data base may only contain one multiple body\n"
                  "solution or one or several single bodies");
  if (before + static_cast<int>(bodies.size()) > mostDataSets)
    return refuse("Number of bodies or data sets stored in the same data base\n"
                  "is too large. Maximum number including common area is $$$",
                  mostDataSets);
  // The common area is one of the names, so a count above 1 means that a body is already there.
  if (before > 1 && bodies.size() > 1)
    return refuse("It is not allowed to store a multiple body solution\n"
                  "on the same data base as one or several single bodies");

  // All of this is read before the first directory is made, so damage found here leaves nothing to
  // undo. The waves come before the matrices, which need their frequencies.
  const auto water = readWater();
  ResponseWaves waves;
  if (!water || !RSRFNM(waves)) return false;
  const auto matrices = readMatrices(waves);
  const auto points = readFluidPoints();
  if (!matrices || !points) return false;

  std::vector<BodyFacts> facts(bodies.size());
  // Declared outside the block below on purpose: when a step in the block returns early, the
  // DirectoryScope ends first, and only then does this destructor remove the directories.
  BodyDirectories directories(before);
  {
    DirectoryScope current(DSCDIR());
    for (std::size_t i = 0; i < bodies.size(); i++) {
      nameBody(bodies[i], names);
      message(Severity::info, " \nTransferring data for body $$$$$$$$$$$$$$$$\n ", bodies[i].name);
      // Matrices are stored once for a body and not for each speed. They are those that carry the
      // reference of its first speed, given twice because the matrix is the body's own.
      const int reference = bodies[i].speeds.front().reference;
      if (!directories.make(bodies[i].name) || !RSTBOD(bodies[i], *water, waves, *points, facts[i]) ||
          !RSTMAT("", *matrices, reference, reference, water->depth))
        return false;
      message(Severity::info, "Transfer of body data completed\n ");
    }
    if (!transferPairs(bodies, *matrices, water->depth)) return false;
    // The rows that enter the bodies as data sets are written only after all bodies and pairs have
    // been stored. If one of them fails, the destructor of the directories erases the earlier
    // ones.
    for (std::size_t i = 0; i < bodies.size(); i++)
      if (!RSSUPP({.name = bodies[i].name, .text = bodies[i].text, .directory = directories[i], .date = UTDATE()}))
        return false;
  }
  // Nothing below returns false, so the constants and common lists change only for a transfer that
  // has succeeded.
  directories.keep();

  for (std::size_t i = 0; i < bodies.size(); i++) storeFacts(bodies[i], facts[i], directories[i]);
  for (const WaveHeading& heading : waves.headings) registerWaveDirection(heading.degrees);
  storeFluidPoints(*points);
  changeGravity(water->gravity, others);
  DACHRC("WATER DENSITY", water->density);
  if (bodies.size() > 1) DACHIC("MULTIPLE BODY", 1);
  // With several bodies the last one in the file becomes the current one. The range of frequencies
  // that is told below is therefore also that of the last body.
  selectDataSet(bodies.back().name);
  message(Severity::info, "Current body is now: $$$$$$$$$$$$$$$$", bodies.back().name);
  // A highest frequency of 0 means that the body has no responses, and then there is no range to
  // tell.
  if (const BodyFacts& current = facts.back(); current.highestFrequency > 0)
    message(Severity::info, "New seas get the range of its results, " + generalText(current.lowestFrequency, 4) +
                                " to " + generalText(current.highestFrequency, 4) + " rad/s");
  return true;
}

} // namespace

bool transferResults() {
  auto bodies = readBodies();
  // An empty list of bodies is no failure yet, since the file may hold scatter diagrams alone.
  if (!bodies || (!bodies->empty() && !transferBodies(*bodies))) return false;
  if (GNRC73("WSCATTER").records == 0) {
    if (bodies->empty())
      message(Severity::warning, "The file has no bodies (records WBODCON) and no scatter diagrams");
    // Without scatter diagrams the bodies decide: true if there were some, false for a file that
    // had neither.
    return !bodies->empty();
  }
  message(Severity::info, " \nTransferring scatter diagrams\n ");
  // Scatter diagrams are shared by all data sets. The scope makes the common directory current for
  // them, in place of that of the last body.
  DirectoryScope common(settingsDirectory());
  EFRWST();
  return true;
}
