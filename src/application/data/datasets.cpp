/*
 * Looks up data sets in table SUP and moves between their directories. Lookups enter the settings
 * directory through a DirectoryScope and leave it at the end of the block, while enter changes the
 * current directory lastingly. RSSUPD does just that, and selectDataSet also records the name and
 * outdates the dialogs. The second half makes the names of bodies and pairs that dialogs offer,
 * and turns a chosen text into the owner under which the matrices are kept.
 */
#include "application/data/datasets.h"

#include "application/data/tables.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "environment/items/dialogs.h"
#include "support/messages/messages.h"
#include "support/text/text.h"

#include <algorithm>

namespace {

std::optional<int> findDirectory(std::string_view name) {
  DirectoryScope common(settingsDirectory());
  const db::Row row = db::find(SUP::NAM, name);
  return row ? std::optional(row.get(SUP::DDS)) : std::nullopt;
}

bool enter(int directory) { return DSDIRA(settingsDirectory().unit, directory) == 0; }

} // namespace

std::optional<int> BODDIR(std::string_view name) {
  const std::optional<int> directory = findDirectory(name);
  if (!directory)
    message(Severity::note,
            "Cannot Find body: $$$$$$$$$$$$$$$$\n"
            "Please try again!. If in doubt to the body/data set\n"
            "stored in your database, use : PRINT DATA-SET",
            name);
  return directory;
}

bool RSSUPD(std::string_view name) {
  const std::optional<int> directory = findDirectory(name);
  return directory && enter(*directory);
}

bool selectDataSet(std::string_view name) {
  const std::optional<int> directory = BODDIR(name);
  if (!directory || !enter(*directory)) return false;
  // Set only after the directory was entered, so that the name and the current directory agree.
  DACHTC("BODY NAME", name);
  GlDialogsOutdate();
  return true;
}

std::string currentDataSet() {
  // Has to be read before the scope begins, as inside it the settings directory is the current
  // one.
  const int directory = DSCDIR().directory;
  DirectoryScope common(settingsDirectory());
  for (const db::Row row : SUP::table)
    if (row.get(SUP::DDS) == directory) return row.get(SUP::NAM);
  return std::string(commonDataSet);
}

std::vector<std::string> dataSetNames() {
  DirectoryScope common(settingsDirectory());
  return EFFLNA(SUP::NAM);
}

bool severalDataSets() {
  const std::vector<std::string> names = dataSetNames();
  DirectoryScope common(settingsDirectory());
  // The names include COMMON, so two of them are one body and the common data set, and three are
  // at least two bodies.
  return names.size() > 2 || (names.size() == 2 && EFEXST(TRC::NAM));
}

bool hasForwardSpeed() { return DAGEIA("FORWARD SPEED", DSCDIR().directory, 1).first(0) >= 1; }

db::Row RSSUPP(const DataSet& dataSet) {
  DirectoryScope common(settingsDirectory());
  const db::Row row = SUP::table.create();
  if (!row) return row;
  row.put(SUP::NAM, dataSet.name);
  row.put(SUP::TYP, dataSet.type);
  row.put(SUP::IDX, dataSet.type); // index and hierarchy are the same for bodies, -1, and for the common one, 0
  row.put(SUP::HIE, dataSet.type);
  row.put(SUP::TXT, dataSet.text);
  row.put(SUP::DDS, dataSet.directory);
  row.put(SUP::DAT, dataSet.date);
  return row;
}

// ---- Several bodies -----------------------------------------------------------------------------------------------

bool multipleBodies() { return DAGEIC("MULTIPLE BODY") == 1; }

bool displayOffersBodies(bool ofMatrices) {
  constexpr int all = 2;
  return (ofMatrices && multipleBodies()) || DAGEIC("BODY ON PLOT") == all;
}

std::vector<std::string> RSBLST(std::vector<std::string> dataSets) {
  std::erase(dataSets, commonDataSet);
  if (!multipleBodies()) return dataSets;
  std::vector<std::string> names = dataSets;
  // The loops run over dataSets because names grows meanwhile. Three bodies give 3 names and 6
  // ordered pairs.
  for (const std::string& first : dataSets)
    for (const std::string& second : dataSets)
      if (first != second) names.push_back(first + "-" + second);
  return names;
}

std::optional<BodyPair> RSBPAI(std::string_view text) {
  std::vector<std::string> bodies = dataSetNames();
  std::erase(bodies, commonDataSet);
  if (std::ranges::count(bodies, text)) return BodyPair{std::string(text), {}, std::string(text)};
  for (const std::string& first : bodies) {
    // A pair needs one more character for the hyphen and at least one for the second body.
    if (!text.starts_with(first) || text.size() < first.size() + 2) continue;
    const std::string_view second = text.substr(first.size() + 1);
    // The whole rest must be another body, otherwise the search goes on. With bodies A, A-B and C,
    // the text "A-B-C" fails for A, as "B-C" is no body, and is found as A-B with C.
    if (second != first && std::ranges::count(bodies, second))
      return BodyPair{first, std::string(second), pairOwner(first, second)};
  }
  return {};
}

std::string pairLabel(int first, int second) { return INTTXT(first, "Right", 2) + "." + INTTXT(second, "Right", 2); }

std::string pairOwner(std::string_view first, std::string_view second) {
  // The bodies of a result file got their directories in its order, from 2 on.
  const auto placeInFile = [](std::string_view body) { return *findDirectory(body) - 1; };
  // With HULL in directory 2 and BARGE in 3 the places are 1 and 2, so the owner is " 1. 2"; the
  // other way round it is " 2. 1".
  return pairLabel(placeInFile(first), placeInFile(second));
}

bool isPairLabel(std::string_view owner) {
  // Blanks are allowed because pairLabel fills places below 10 with one.
  const auto isPlace = [](std::string_view text) { return text.find_first_not_of(" 0123456789") == text.npos; };
  return owner.size() == 5 && owner[2] == '.' && isPlace(owner.substr(0, 2)) && isPlace(owner.substr(3));
}
