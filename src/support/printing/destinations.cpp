/*
 * Keeps the list of print destinations and leads each one's file from definition to closing. A
 * destination is added, selected and given a file name; when a table is printed, its file is
 * opened, either to be continued or as a new file under a temporary name. That new file then
 * either takes its final name or is removed. Destinations live in the shared state and are
 * addressed by their place counted from 1, with 0 for none. The page counts are held apart from
 * that state, so they outlast a restart of the module.
 */
#include "base/paths.h"
#include "base/text.h"
#include "platform/files.h"
#include "support/messages/messages.h"
#include "support/printing/printstate.h"
#include "support/utilities/banner.h"
#include "support/utilities/files.h"
#include "support/utilities/packed.h"

#include <algorithm>
#include <map>
#include <utility>

namespace printing {

namespace {

constexpr std::size_t mostDestinations = 5;
constexpr int widestLine = 1310;
constexpr int paperWidth = 131;
constexpr int screenWidth = 79;
constexpr int screenLength = 24;

// The files that this run has written, with the number of their pages. PTINIT does not forget them: a second start
// within one run continues them, too.
std::map<std::string, int>& writtenFiles() {
  static std::map<std::string, int> files;
  return files;
}

// PTDDEF refuses a name that is already there, so the first match is the only one.
int findDestination(std::string_view name) {
  const auto& all = state().destinations;
  const auto found = std::ranges::find(all, name, &Destination::name);
  return found == all.end() ? 0 : static_cast<int>(found - all.begin()) + 1;
}

PrintStatus checkName(std::string_view name) {
  if (name.empty()) return printNoName;
  return name.size() > 10 ? printLongName : printDone;
}

void reportFailure(std::string_view what, const std::string& path, int status) {
  MSGPUT("Cannot " + std::string(what) + " the print file:");
  MSGAPP(1, path);
  MSGOPR(status);
  MSGUSE(2);
}

// The unit's file is no longer that of any destination.
void markClosed(int unit) {
  // Several destinations may have been given the same unit, so the search does not stop at the
  // first.
  for (Destination& each : state().destinations) {
    if (each.unit == unit) each.open = false;
  }
}

int closeUnit(int unit) {
  // The flags fall before the unit is closed, so a failed close also leaves the destination not
  // open.
  markClosed(unit);
  if (printUnit() == unit) INIUNI(UTUNIT().output); // later lines of others must not get lost
  return UTCLOS(unit);
}

PrintStatus closeFile(const Destination& destination) {
  const int status = destination.kind == printToScreen ? 0 : closeUnit(destination.unit);
  if (status == 0) return printDone;
  reportFailure("close", destination.path, status);
  return printCloseFailed;
}

} // namespace

State& state() {
  static State current;
  return current;
}

void followDestination(Destination& destination) {
  // Compares the file itself, not only its name: another file may meanwhile stand under the same
  // path.
  const auto isAt = [&](const std::string& name) { return fileIdentity(name) == destination.identity; };
  // When another run has taken the name, ours goes on where that has kept it; when the folder was moved, there.
  if (isAt(destination.path) || isAt(destination.path + ".bak")) return;
  // If the old folder is still there, the file alone has gone from it and is given up. Clearing
  // the flag makes PTTPRT open a file again.
  if (fileExists(PathDirPart(destination.path) + ".") || !fileExists(unitPlace(destination.unit)))
    destination.open = false;
}

PrintStatus openDestination(Destination& destination) {
  const std::string path =
      UTCAT3(destination.directory, destination.fileName, destination.kind == printToCsv ? ".csv" : ".LIS");
  const auto written = writtenFiles().find(absolutePath(path));
  // Continuing needs both an entry from this run and a file that still exists; a file deleted in
  // between is begun anew, with a banner.
  const bool goesOn = written != writtenFiles().end() && isPlainFile(path);
  markClosed(destination.unit);
  destination.path = path;
  // A new file is written beside the final name, so an older file of that name stays untouched
  // until keepDestination. A continued file is opened directly and has nothing to rename.
  destination.beside = goesOn ? "" : nameBeside(path);
  const std::string& opened = goesOn ? path : destination.beside;
  const int status = UTOPEN(destination.unit, opened, goesOn ? "APPEND" : "NEW");
  if (status != 0) {
    reportFailure("open", path, status);
    return printOpenFailed;
  }
  destination.open = true;
  // Taken from the name really opened, because a new file does not stand under path yet.
  destination.identity = fileIdentity(opened);
  if (goesOn)
    continuePages(written->second);
  else
    UTBANR(destination.unit, state().program, destination.width == screenWidth ? "NARROW" : "LONG");
  return printDone;
}

bool keepDestination(Destination& destination) {
  // Emptying the name here makes the renaming happen once; later calls go straight on to
  // appending.
  if (const std::string beside = std::exchange(destination.beside, ""); !beside.empty()) {
    constexpr int openFailure = 30;
    // On a full drive, what has the name keeps it.
    const int lost = completeUnit(destination.unit);
    // The final name is taken only if completing the unit reported no loss, and that status is the
    // one reported first.
    const int status = lost != 0 ? lost : systemStatus(takeName(beside, destination.path), openFailure);
    if (status != 0) {
      reportFailure(lost != 0 ? "write to" : "open", destination.path, status);
      closeUnit(destination.unit); // the next print tries again
      removeFile(beside);
      return false;
    }
  }
  appendToUnit(destination.unit); // somebody may have written to it, or do so meanwhile
  return true;
}

void dropDestination(Destination& destination) {
  // A file that is being continued, or already has its final name, is left alone.
  if (destination.beside.empty()) return;
  closeFile(destination);
  removeFile(std::exchange(destination.beside, ""));
}

void rememberPages(const Destination& destination) {
  // The key is the absolute path, the same form in which openDestination looks the file up.
  if (destination.open) writtenFiles()[absolutePath(destination.path)] = pagesPrinted();
}

} // namespace printing

using namespace printing;

void PTINIT(int dumpUnit) {
  state() = State();
  state().dumpUnit = dumpUnit;
}

void resetPrinting() {
  PTINIT();
  // Without this, the next opening of a file written earlier in the run would append to it instead
  // of starting a new one.
  writtenFiles().clear();
}

PrintStatus PTPRID(std::string_view systemName, const VersionRecord& program,
                   std::span<const std::string> userTitles) {
  // Tested before anything changes, so a refused call leaves the earlier identification in place.
  if (userTitles.size() > 4) return printTooManyTitles;
  State& s = state();
  s.systemName = systemName;
  s.program = program;
  s.identification = {"PROGRAM: " + fit(systemName, 8) + " " + fit(program.module, 9) + " " +
                          fit(program.version, 7) + " " + fit(program.date, 11),
                      ""};
  // With the program line and the empty line before them, four titles make at most six lines.
  for (const std::string& title : userTitles) s.identification.emplace_back(trimEnd(firstCharacters(title, 60)));
  return printDone;
}

PrintAnswer PTDDEF(std::string_view name, int unit, PrintKind kind) {
  State& s = state();
  name = trimEnd(name);
  if (const PrintStatus status = checkName(name); status != printDone) return {status};
  if (kind < printToListing || kind > printToCsv) return {printBadKind};
  // A known name is answered with its number, even when all five places are taken, so the caller
  // can still use it.
  if (const int index = findDestination(name)) return {printNameDefined, index};
  if (s.destinations.size() == mostDestinations) return {printTooManyDestinations};
  Destination& made = s.destinations.emplace_back();
  made.name = name;
  made.unit = unit;
  made.kind = kind;
  made.width = kind == printToScreen ? screenWidth : paperWidth;
  made.length = kind == printToScreen ? screenLength : linesPerPage();
  return {printDone, static_cast<int>(s.destinations.size())};
}

PrintAnswer PTDSEL(std::string_view name) {
  name = trimEnd(name);
  if (const PrintStatus status = checkName(name); status != printDone) return {status};
  const int index = findDestination(name);
  if (index == 0) return {printUnknownName};
  state().selected = index;
  return {printDone, index};
}

int PTDACT() {
  State& s = state();
  if (s.selected == 0) return 0;
  const Destination& selected = s.destinations[static_cast<std::size_t>(s.selected) - 1];
  if (selected.kind == printToScreen) startScreenPage();
  // Stays set until setPage next prepares a page for a file, which uses it up.
  s.restartSubPages = true;
  return selected.width;
}

PrintStatus PTDSIZ(int destination, int linesPerPage, int charactersPerLine) {
  State& s = state();
  if (destination < 1 || destination > static_cast<int>(s.destinations.size())) return printNoDestination;
  Destination& sized = s.destinations[static_cast<std::size_t>(destination) - 1];
  // A value below 1 leaves that measure as it was, so one can be changed without the other. A
  // width of 2000 becomes 1310.
  if (linesPerPage >= 1) sized.length = linesPerPage;
  if (charactersPerLine >= 1) sized.width = std::min(charactersPerLine, widestLine);
  return printDone;
}

PrintStatus PTDFIL(std::string_view name, std::string_view directory, std::string_view fileName) {
  const int index = findDestination(trimEnd(name));
  if (index == 0) return printUnknownName;
  Destination& destination = state().destinations[static_cast<std::size_t>(index) - 1];
  if (destination.kind == printToScreen) return printNotAFile;
  if (trimEnd(fileName).empty()) return printNoFileName;
  if (destination.open) {
    // If the close fails, the old directory and file name are kept.
    if (const PrintStatus status = closeFile(destination); status != printDone) return status;
  }
  // These take effect at the next opening, when openDestination builds the path from them.
  destination.directory = trim(directory);
  destination.fileName = trim(fileName);
  return printDone;
}

PrintStatus PTDCLS(int destination) {
  const State& s = state();
  if (destination < 1 || destination > static_cast<int>(s.destinations.size())) return printNoDestination;
  return closeFile(s.destinations[static_cast<std::size_t>(destination) - 1]);
}

PrintStatus PTDCLA() {
  PrintStatus result = printDone;
  // Goes on after a failure, so one bad file does not keep the others open. Of two destinations on
  // one unit, the first close clears both flags and the second is passed over.
  for (const Destination& each : state().destinations)
    if (each.open && closeFile(each) != printDone) result = printCloseFailed;
  return result;
}
