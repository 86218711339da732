/*
 * Takes a run from the answered start dialog to the closed database. PCINIT lets Start work
 * through its steps, each of which leaves its name and status behind for the message should it
 * fail. Once the model is ready, two hooks save it, one where the program waits and one after a
 * command; they share the time of the last save and a flag for a failure already told. UTEXIT ends
 * the run, and closeDatabase, handed to atStop as soon as the file is open, then takes the hooks
 * away and saves for the last time.
 */
#include "application/run.h"

#include "application/commands/set.h"
#include "application/data/datasets.h"
#include "application/data/settings.h"
#include "application/data/tables.h"
#include "application/statistics/distributions.h"
#include "base/callbyname.h"
#include "base/output.h"
#include "base/paths.h"
#include "base/text.h"
#include "database/dbfile.h"
#include "database/devices.h"
#include "database/directory.h"
#include "database/dynarray.h"
#include "database/names.h"
#include "database/settings.h"
#include "database/store.h"
#include "datahandling/datafiles.h"
#include "drawing/drawing.h"
#include "envfatigue/resultgraph.h"
#include "envfatigue/scatter_library.h"
#include "envfatigue/sn_library.h"
#include "environment/buffer/binding.h"
#include "environment/items/item.h"
#include "environment/linemode/journal.h"
#include "environment/linemode/startdialog.h"
#include "environment/outcome.h"
#include "environment/startup.h"
#include "platform/files.h"
#include "platform/frontend.h"
#include "platform/process.h"
#include "resultfile/resultfile.h"
#include "support/messages/messages.h"
#include "support/printing/pagemodel.h"
#include "support/printing/print.h"
#include "support/utilities/run.h"

#include <algorithm>
#include <chrono>
#include <optional>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

namespace {

constexpr int databaseUnit = 9;
constexpr int screenUnit = 6;
constexpr int scratchUnit = 14;
constexpr int commonDirectory = 1;
constexpr int mostDirectories = 10;

template <class... Values>
void tell(std::string_view text, const Values&... values) {
  message(Severity::info, text, values...);
}

DirectoryShape commonShape() {
  return {.title = "Directory 1 for Common Data", .tables = 96, .fields = 288, .words = largeDirectory};
}

// Why the database engine could not go on. It says last: "29:FILE NOT FOUND"
std::string reasonOfStatus() {
  const std::string reason = GlOutcomeReason();
  // With 29:FILE NOT FOUND the number is 2 long, a colon follows, and the text from position 3 is
  // returned. With 100YR.MOD it is 3 long, but a Y follows, so the whole text stays. If there are
  // only digits, or nothing, the search gives npos, which min brings back to the length; substr
  // would throw otherwise.
  const std::size_t number = std::min(reason.find_first_not_of("0123456789"), reason.size());
  return reason.substr(reason.substr(number).starts_with(':') ? number + 1 : 0); // 100YR.MOD is a name
}

// ---- Saving -------------------------------------------------------------------------------------------------------

using Clock = std::chrono::steady_clock;
Clock::time_point lastSaved;
bool failureTold = false; // by the command; the wait right behind it does not tell it again

int saveNow() {
  const int status = saveDatabase();
  // Set after a failed save as well, so saveNowAndThen does not try again before a second has
  // passed.
  lastSaved = Clock::now();
  return status;
}

// The exchange clears the flag, so a failure told by the command silences one wait; the next wait
// saves again.
void saveBeforeWaiting() {
  if (!std::exchange(failureTold, false)) saveNow();
}

// The time is tested first, so a quick run of commands is not saved one by one, and a save that
// was skipped counts as no failure. With the last save 0.4 s ago nothing is written here and the
// next wait does it; with 1.5 s it is written at once.
void saveNowAndThen() { failureTold = Clock::now() - lastSaved >= std::chrono::seconds(1) && saveNow() != 0; }

// Why not everything could be saved; empty when it was.
std::string reasonNotToExit() {
  constexpr int saveAndGoOn = 2;
  // The journal is caught up only when the database could be written; otherwise the reason of the
  // database is the answer.
  return DSDBFS(databaseUnit, saveAndGoOn) == 0 ? GlJnlCatchUp() : reasonOfStatus();
}

std::string whereCommandsAre() {
  const std::string journal = GlJnlPlace();
  return (journal.empty() ? "Its journal was removed, too" : "Its commands are in the journal " + journal) +
         ".\nExit again to leave without saving.\n";
}

// ---- Start --------------------------------------------------------------------------------------------------------

// The steps of a start, up to the first that fails.
class Start {
public:
  Start() : version_(CBNVRS("VERSION_0")) {}

  bool run() {
    DISINI();
    // The chain ends at the first step that answers false. The order matters: printing and the
    // display read settings that create or open has made available.
    return readAnswers() && openFile() && (isNew_ ? create() : open()) && setUpPrinting() && chooseDisplay() &&
           setUpDrawing() && (!isNew_ || did("DSDBFS", saveDatabase())); // which gives the file its name
  }

  void reportFailure() const {
    frontEnd().WIMSGB(channelError, "Cannot start with " + prefix_ + model_ + ".MOD: " + reasonOfStatus());
    tell("An error occured during initialization\n"
         "S/R PCINIT, Call to $$$$$$, Status = $$$$$\n"
         "Please contact your TORVA representative",
         step_, status_);
  }

private:
  // Each step that can end the start passes through here, so after a failure step_ and status_
  // still hold that step for reportFailure. Successes overwrite them too.
  bool did(std::string_view step, int status) {
    step_ = step;
    status_ = status;
    return status == 0;
  }

  bool readAnswers() {
    XsValue<std::string> prefix = XSGTXT("Prefix");
    XsValue<std::string> model = XSGTXT("Model");
    // A missing prefix is no failure; the other answers have no such exception.
    if (!prefix.missing() && !did("XSGTXT", static_cast<int>(prefix.status))) return false;
    if (!did("XSGTXT", static_cast<int>(model.status))) return false;
    XsValue<std::string> status = XSGALT("Status");
    if (!did("XSGALT", static_cast<int>(status.status))) return false;
    XsValue<std::string> device = XSGTXT("Device");
    prefix_ = trim(prefix.value);
    model_ = trim(model.value);
    if (model_.empty()) model_ = GlTheTree().programName; // as the journal
    isNew_ = status.value == "New";
    device_ = device.value;
    return did("XSGTXT", static_cast<int>(device.status));
  }

  bool openFile() {
    setFolderOfFiles(PathDirPart(prefix_ + model_));
    DSINIT(mostDirectories, 4, 4, 8, 5, screenUnit, screenUnit, largestMemory);
    KESTRL();
    int slots = mostDirectories;
    constexpr int notClosed = -19; // the user has been told; the file is as it was last saved
    int status = DSDBFO(databaseUnit, isNew_ ? JNEW : JOLD, prefix_ + model_ + ".MOD", slots);
    if (!did("DSDBFO", status == notClosed ? 0 : status)) return false;
    // Registered only once the file is open, so a start that fails earlier has no database to
    // close.
    atStop(StopStep::database, closeDatabase);
    return true;
  }

  bool create() {
    tell(" \n"
         "============================================\n"
         "|                                          |\n"
         "| ............. Please wait .............. |");
    tell("| Initializing the $$$$$$$$$$$ model file  |\n"
         "|                                          |\n"
         "============================================\n"
         " ",
         version_.module);
    DirectoryShape shape = commonShape();
    if (!did("DSDIRO", DSDIRO(databaseUnit, commonDirectory, JNEWRW, shape))) return false;
    if (!did("DEDIDT", DEDIDT()) || !did("DEDYDT", DEDYDT())) return false;
    DADADM();
    DADCTB();
    RSINTB();
    if (!did("DSDIRU", DSDIRU(databaseUnit, commonDirectory)) || !did("DEDCID", DEDCID())) return false;
    DatabaseSession session{version_.module, version_.version, 1, "NONE"};
    if (!did("DACADM", DACADM("INIT", session))) return false;
    DASDIR(commonDirectory);
    tell("Initialization completed correctly\n \nNEW journal file created\n ");
    tell("Please proceed as follows: \n"
         "--------------------------\n"
         " \n"
         "Alternative 1 : Read a Hydrodynamic Response File\n"
         "                Use the command : FILE ...");
    tell(" \n"
         "Alternative 2 : Define frequency range\n"
         "                Use the command : DEFINE ... \n"
         " ");
    // The chain ends at the first addition that fails. If all succeed, run saves the file once,
    // after printing and drawing are set up.
    return makeSettings() && did("RSINCD", addCommonDataSet()) && did("RSINCD", EFSNL1()) &&
           did("RSINCD", EFSNL2()) && did("RSINCD", EFSNL3()) && did("RSINCD", EFSNL4()) && did("RSINCD", EFWSBI());
  }

  // All of a new model; of an older one those that did not exist in its day.
  bool makeSettings() {
    SettingsOrigin origin{prefix_, model_, version_.module, version_.version, version_.date, databaseUnit};
    if (!did("DAINCD", DAINCD(origin))) return false;
    // Each entry gets the prefix, as in VLD SET GRA LIN, and the value -1. Since open comes
    // through here too, an older model also has these set anew at each start.
    for (std::string_view entry :
         {"CMPNAM", "DISPLAY", "DRAWING", "GRAPH", "GRA LIN", "GRA X", "GRA Y", "GRA Z", "PLOT", "PRINT", "TITLE"})
      DACHIC("VLD SET " + std::string(entry), -1);
    return did("RSINCD", RSINCD(scratchUnit));
  }

  // RSSUPP answers true for success while did expects 0, hence the 0 or -1. The text comes from
  // commonShape, so the data set and its directory carry the same title.
  int addCommonDataSet() const {
    const DataSet common{.name = DAGETC("BODY NAME"),
                         .text = commonShape().title,
                         .directory = commonDirectory,
                         .date = version_.date,
                         .type = 0};
    return RSSUPP(common) ? 0 : -1;
  }

  bool open() {
    // Asked before any directory is opened, so that the user gets this explanation. The -63 goes
    // to did only to make the start fail with a step and a status.
    if (!directoryExists(databaseUnit, commonDirectory)) {
      message(Severity::warning, "The file was never finished: the run that made it was stopped.\n"
                                 "The status NEW makes it anew.");
      return did("DSDIRO", -63);
    }
    tell(" \nAccsessing an OLD database..... Please wait\n \nOLD journal file opened\n ");
    if (!openDirectory(commonDirectory)) return false;
    DatabaseSession session;
    DACADM("ENTER", session);
    DASDIR(commonDirectory);
    makeSettings(); // one that has no room for them opens all the same
    // The numbers are copied out first, so the walk over the table has ended before openDirectory
    // changes what is open. The common directory is in the list too and is skipped, being open
    // already.
    std::vector<int> directories;
    for (db::Row row : SUP::table) directories.push_back(row.get(SUP::DDS));
    for (int directory : directories)
      if (directory != commonDirectory && !openDirectory(directory)) return false;

    // The current data set may be any of those in the table, so it is selected only after all
    // their directories are open.
    std::string name = DAGETC("BODY NAME");
    if (!did("BODDIR", selectDataSet(name) ? 0 : 1)) return false;
    tell("Your Current Body/Data Set is $$$$$$$$$$$$$$$$\n ", name);
    DARSIC(resetAll);
    DARSRC(resetAll);
    DARSTC(resetAll);
    return true;
  }

  bool openDirectory(int directory) {
    DirectoryShape shape{.words = largeDirectory};
    return did("DSDIRO", DSDIRO(databaseUnit, directory, JOLDRW, shape)) && did("DEDIDT", DEDIDT()) &&
           did("DEDYDT", DEDYDT());
  }

  bool setUpPrinting() {
    INIOPT();
    int printUnit = DAGEIC("FIL PRT UNIT");
    PTINIT(DAGEIC("FIL DMP UNIT"));
    PTPRID(DAGETC("SYSTEM NAME"), version_);
    // FILE and CSVFILE share one unit and differ in the routine that writes. The destinations have
    // to be defined before PTDSEL can select one.
    PTDDEF("FILE", printUnit, printToListing);
    PTDDEF("SCREEN", screenUnit, printToScreen);
    PTDDEF("CSVFILE", printUnit, printToCsv);
    setScreenPage();
    PTDSEL("SCREEN");
    DACHIC("PRINT DESTIN", 1);
    return true;
  }

  bool chooseDisplay() {
    // Only a new model takes the device from the start dialog; an older one keeps its setting.
    // Names and numbers run in parallel: if the first name with an X is the third, place is 2 and
    // numbers[2] is stored. If no name has one, place is 0 and the first device is taken; an empty
    // list leaves the setting alone.
    if (isNew_ && device_.starts_with("X")) {
      DeviceAnswer devices = DWLDEV("DISPLAY-LIST");
      auto x = std::find_if(devices.names.begin(), devices.names.end(),
                            [](const std::string& name) { return name.starts_with("X"); });
      auto place = x == devices.names.end() ? 0 : x - devices.names.begin();
      if (!devices.numbers.empty()) DACHIC("DISP DEVICE", devices.numbers[static_cast<std::size_t>(place)]);
    }
    // Reads the setting back, so a device stored just above is the one that is looked up.
    DeviceAnswer display = DWLDEV("DISPLAY-DEFAULT", DAGEIC("DISP DEVICE"));
    if (!did("GRDVCE", display.status)) return false;
    tell("Current Graphics Device : $$$$$$$$$$$$$$$\n ", display.name());
    return true;
  }

  bool setUpDrawing() {
    constexpr int plotUnit = 18;
    return did("DWINIT", DWINIT(version_.module, version_.version, "TORVA PROG VERS DATE", plotUnit)) &&
           did("DWINIT", DWNDIS("GRAPH", resultDisplay)) && did("DWINIT", DWNDIS("GRAPH", upperDisplay));
  }

  VersionRecord version_;
  std::string prefix_, model_, device_;
  bool isNew_ = false;
  std::string step_;
  int status_ = 0;
};

} // namespace

GlCbkStatus PCINIT(GlActionText action) {
  if (action == "Initiate+Upd") {
    UTSTRT(CBNVRS("VERSION_0"), "SHORT");
    return GlCbkDone;
  }
  if (action != "Initiate+Acc") {
    message(Severity::warning, "Illegal action text in S/R PCINIT:\n$$$$$$$$$$$$$$$$$$$$$$$$$$$$$$$$$", action);
    return GlCbkStop;
  }
  // Checked before Start runs, so no model file is created or opened when there can be no journal.
  if (!GlJnlCanOpen()) {
    if (GlWindowMode()) frontEnd().WIMSGB(channelError, GlOutcomeReason()); // with which the window goes
    UTEXIT(exitFailed);
  }
  Start start;
  if (!start.run()) {
    start.reportFailure();
    // Has to come before RSSTOP, because closeDatabase asks afterInternalError on the way out.
    noteInternalError(); // what there is of a new model is not kept
    RSSTOP();
  }
  for (std::string_view state : {"EquSolv", "SecStat", "TimeDom", "Fatigue", "Quarnelo"}) XSSSTA(state);
  // Gives lastSaved its first value before saveNowAndThen compares with it. The hooks are set
  // last, so they cannot save a model that is half made.
  saveNow();
  setWaitHook(saveBeforeWaiting);
  GlSetCommandHook(saveNowAndThen);
  return GlCbkDone;
}

void closeDatabase() {
  // The hooks go first, so that no wait or command starts a save while the database is being
  // closed.
  setWaitHook(nullptr);
  GlSetCommandHook(nullptr);
  if (!afterInternalError() && settingsDirectory() != DirectoryName{}) {
    DirectoryScope common(settingsDirectory());
    DatabaseSession session;
    DACADM("EXIT", session);
  }
  DASDIR(0);
  // RSSTOP has already ended the drawing when it leads here; another end may not have, so it is
  // asked again.
  if (DWWINF()) DWEXIT();
  GlOutcomeOpen(); // what is said from here on is the reason
  // There is no status to return, so the exception carries the reason gathered since
  // GlOutcomeOpen.
  if (endDatabase() != 0)
    throw std::runtime_error(PathFileName(GlJnlDbsFilename()) + ".MOD was not saved: " + reasonOfStatus());
}

GlCbkStatus PCEXIT(GlActionText) {
  // The trial save is made only when the exit can be put off. Otherwise the reason is empty and
  // the program ends through RSSTOP, whatever the save would have given.
  if (const std::string reason = GlExitCanWait() ? reasonNotToExit() : ""; !reason.empty()) {
    GlOutput(channelError,
             "The work cannot be saved: " + reason + ".\n" +
                 (databaseIsGone(databaseUnit)
                      ? whereCommandsAre()
                      : "Make room on the disc before you exit again, or what was not saved is lost.\n"),
             GlOutOwner());
    // The wait that follows would try the same save and tell the same failure again.
    failureTold = true;
    GlExitPutOff();
    return GlCbkStop;
  }
  RSSTOP();
}

void RSSTOP() {
  {
    // The command that ends the program ends here. Whatever gave it, a file that cannot be closed is a failure.
    std::optional<GlScriptLine> atEnd;
    // Made only when there is no script line yet. The optional lives until the closing brace, so
    // the line has ended before UTEXIT is called.
    if (!GlScriptLine::any()) atEnd.emplace("At the end", 0);
    GlOutcomeOpen();
    PTDCLA();
    if (DWWINF()) DWEXIT();
    MACL02(0);
    GlOutcomeClose(true, "FILE EXIT");
  }
  tell(" \nYour QUARNELO session is terminated\n ");
  UTEXIT(exitDone); // closes the database first
}
