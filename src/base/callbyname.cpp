/*
 * Looks up routines by name in the registry and calls them, and enters one routine there for each
 * row of the version table. GETVRS picks one text from the record that CBNVRS fetches, and CBNCL1
 * is CBNCL2 with the status dropped. Both paths write lastCall, so CBNSTA has to be asked before a
 * further call by name overwrites the outcome.
 */
#include "base/callbyname.h"

#include "base/commit.h" // written by CMake
#include "base/numbers.h"
#include "base/text.h"

#include <array>

namespace {

// The index of a row becomes the number in its registered name, so a row inserted in the middle
// renames those behind it.
struct ModuleVersion {
  std::string_view module;
  std::string_view subtitle;
  std::string_view version;
};

// VERSION_0 to VERSION_18
constexpr std::array<ModuleVersion, 19> moduleVersions = {{
    {"QUARNELO", "Postprocessor for General Response Statistics", "6.4-02"},
    {"GLIMRAX", "TORVA User Interface Environment", "3.3-15"},
    {"MORVA", "Environment and Fatigue module", "3.5-12"},
    {"KESTRAND", "Torva Interface File Toolkit", "8.3-09"},
    {"VELTRAD", "General Finite Element Library", "8.4-02"},
    {"QUIBO", "DS Auxiliary library", "1.5-05"},
    {"MAXUREN", "Distribution library", "4.2-02"},
    {"SKETRO", "", "2.3-10"},
    {"TENDOX", "TORVA Extended Print Module", "5.5-05"},
    {"TENDOS", "TORVA low-level print module", "5.3-04"},
    {"BELQON", "TORVA data definitions", "5.5-04"},
    {"DS", "", "6.5-09"},
    {"NUMRAK", "KALS Mathematical Library", "5.3-10"},
    {"ARVEK", "", "5.4-06"},
    {"KLONER", "Message and simple error handling", "6.1-07"},
    {"HOLDEX", "", "2.1-04"},
    {"BRIVEN", "Utility module", "8.2-02"},
    {"SKRIVO", "Text handling routines", "2.5-02"},
    {"DUPREX", "", "1.3-04"},
}};

int lastCall = 0;

// "Dec  5 2013" as " 5-DEC-2013"
std::string buildDate() {
  std::string_view date = __DATE__;
  return std::string(date.substr(4, 2)) + "-" + StrUpperDup(date.substr(0, 3)) + "-" + std::string(date.substr(7, 4));
}

} // namespace

void registerVersions() {
  for (std::size_t i = 0; i < moduleVersions.size(); ++i) {
    // The lambda keeps a reference to the row. That holds because the table has static storage; a
    // copy local to the loop would be gone when the routine is called.
    const ModuleVersion& module = moduleVersions[i];
    AIRGCB("VERSION_" + integerText(static_cast<std::int64_t>(i)), GlVersionRoutine([&module] {
             return VersionRecord{std::string(module.module),
                                  std::string(module.subtitle),
                                  std::string(module.version),
                                  std::string(&module == &moduleVersions.front() ? builtCommit : ""),
                                  "",
                                  buildDate()};
           }));
  }
}

VersionRecord CBNVRS(std::string_view name) {
  const GlRegistryEntry* entry = GlRegistryFind(name);
  // A name registered for another kind of routine, or with an empty function, counts as not found.
  const GlVersionRoutine* routine = entry ? std::get_if<GlVersionRoutine>(&entry->routine) : nullptr;
  lastCall = routine && *routine ? 0 : 1;
  return lastCall == 0 ? (*routine)() : VersionRecord{};
}

std::string GETVRS(std::string_view name, char letter) {
  VersionRecord record = CBNVRS(name);
  // The letter is looked at after the call, so lastCall is set for an unknown one, too; lower case
  // counts as unknown.
  switch (letter) {
  case 'P': return record.module;
  case 'S': return record.subtitle;
  case 'V': return record.version;
  case 'I': return record.implementation;
  case 'R': return record.further;
  case 'D': return record.date;
  default: return "Error in GETVRS";
  }
}

void CBNCL1(std::string_view name, std::string_view text) { CBNCL2(name, text); }

GlCbkStatus CBNCL2(std::string_view name, std::string_view text) {
  GlCallResult result = GlCallRegistered(name, text);
  // Set after the call returns, so calls by name made inside the routine do not show in CBNSTA.
  lastCall = result.called ? 0 : 1;
  return result.status;
}

int CBNSTA() { return lastCall; }
