// Whatever is typed, the journal repeats it: random words are typed at random prompts, wrong ones among them, and the
// journal is read back on a new model. It must run without a mistake, write the same journal, and leave a model of
// which the same can be printed.
//
// To hunt for more, give a first seed, how many seeds, and the words for each:
//
//     JOURNAL_HUNT="1000 50 2000" test_sessions --gtest_filter='JournalHunt*'
//
// It stops at the first run that fails. JOURNAL_HUNT_KEEP names a folder that gets the files of the last run.

#include "application/registration.h"
#include "base/callbyname.h"
#include "base/options.h"
#include "base/output.h"
#include "base/text.h"
#include "database/define.h"
#include "database/settings.h"
#include "environment/callbacks.h"
#include "environment/linemode/commandstack.h"
#include "environment/linemode/interpreter.h"
#include "environment/linemode/journal.h"
#include "environment/linemode/startdialog.h"
#include "environment/menu/lists.h"
#include "environment/startup.h"
#include "platform/frontend.h"
#include "platform/process.h"
#include "support/utilities/run.h"
#include "tools/resultfiles.h"
#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

#include <fcntl.h>
#include <functional>
#include <pty.h>
#include <random>
#include <sstream>
#include <sys/wait.h>
#include <unistd.h>

namespace {

// A small model in which most commands find something to work on. Some names read like words of line mode.
constexpr std::string_view model[] = {
    "SET PRINT DESTINATION FILE",
    "DEFINE FREQUENCY-RANGE 0.2 2.0",
    "CREATE WAVE-SPECTRUM PM 'It''s a sea' PIERSON-MOSKOWITZ SINGLE 4 8",
    "CREATE WAVE-SPECTRUM INCLUDE '' PIERSON-MOSKOWITZ SINGLE 5 9",
    "CREATE WAVE-SPECTRUM DUMP 'a: b' JONSWAP SINGLE HS-TZ 5 8 3.3 0.07 0.09",
    "CREATE WAVE-SPREADING-FUNCTION COS2 '' COSINE-POWER 2",
    "CREATE WAVE-SPREADING-FUNCTION ONLY '' COSINE-POWER 4",
    "CREATE RESPONSE-VARIABLE HEAVE 'x' USER-SPECIFIED 100 ( 0 0.2 1 0 0 2 0.1 0 90 0.2 1 0 90 2 0.3 0 )",
    "CREATE RESPONSE-VARIABLE EXC 'y' USER-SPECIFIED 100 ( 0 0.2 1 0.5 0 2 0.1 0 90 0.2 1 0 90 2 0.4 0 )",
    "CREATE RESPONSE-SPECTRUM ( HEAVE EXC ) * ( PM DUMP ) NONE",
    "CREATE WAVE-STATISTICS SITE '' SCATTER-DIAGRAM PROBABILITY ( 2 6 0.7 6 10 0.3 )",
    "CREATE SN-CURVE ONLY LOGA 'x' 3 12 6 ALIGNED-WITH-FIRST",
    "CREATE SPECIFIC-POINT LIST 'at the front' 50 0 10",
    "ASSIGN WAVE-STATISTICS 0 SITE",
    "ASSIGN WAVE-DIRECTION-PROBABILITY 0 1",
    "CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT HEAVE 0",
};

// Every second session begins with the results of an analysis.
constexpr std::string_view readShip = "FILE READ TOB-FORMATTED '../' SHIP";
// Each session runs in a folder of its own, one level below the one that holds the result files,
// hence the '../'.
constexpr std::string_view readTwo = "FILE READ TOB-FORMATTED '../' TWO";

// Commands that work, into which the typist puts mistakes.
constexpr std::string_view commands[] = {
    "CREATE WAVE-SPECTRUM NEW 'new' PIERSON-MOSKOWITZ SINGLE 3 7",
    "CREATE WAVE-SPECTRUM SEA2 ( '' ) USER-SPECIFIED ( 0.5 1 1.5 1 )",
    "CREATE WAVE-SPECTRUM LOOP L1 'x' JONSWAP SINGLE HS-TZ 5 8 3.3 0.07 0.09 L1 'x' PIERSON SINGLE 1 5 L2 '' ; END",
    "CREATE WAVE-SPECTRUM FAM '' PIERSON-MOSKOWITZ FULL-RANGE 5 9 1",
    "CREATE RESPONSE-VARIABLE SUM '' GENERAL-COMBINATION ( HEAVE 1 EXC -2 )",
    "CREATE RESPONSE-SPECTRUM ( ONLY HEAVE ) 0 ( INCLUDE 'INCLUDE' PM ) COS2",
    "CREATE RESPONSE-SPECTRUM * * DUMP NONE",
    "CREATE SHORT-TERM-RESPONSE HEAVE 0 NONE",
    "CREATE WAVE-SPREADING-FUNCTION S2 'x' USER-DEFINED ( -90 0 0 1 90 0 )",
    "CHANGE WAVE-SPREADING-FUNCTION S2 'y' COSINE-POWER 3",
    "CREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE ( HEAVE EXC ) 0",
    "CHANGE LONG-TERM-RESPONSE RESPONSE-VARIABLE * *",
    "PRINT LONG-TERM-RESPONSE RESPONSE-VARIABLE *",
    "DELETE LONG-TERM-RESPONSE RESPONSE-VARIABLE ( HEAVE )",
    "DELETE WAVE-SPECTRUM NEW",
    "DELETE WAVE-SPECTRUM ( L* EXCL L1 )",
    "DELETE WAVE-SPREADING-FUNCTION ( S2 )",
    "DELETE RESPONSE-SPECTRUM 8",
    "DELETE RESPONSE-VARIABLE SUM",
    "PRINT WAVE-SPECTRUM *",
    "PRINT WAVE-SPECTRUM DUMP-SPECTRUM 'DUMP'",
    "PRINT WAVE-SPECTRUM 'INCLUDE'",
    "PRINT RESPONSE-SPECTRUM ( 1 2 GROUP 3 9 2 )",
    "PRINT RESPONSE-VARIABLE * 0",
    "PRINT SHORT-TERM-STATISTICS RAYLEIGH SEA-STATE-DURATION 10800 ( 1 2 )",
    "PRINT SHORT-TERM-STATISTICS RICE RESPONSE-LEVEL ( 1.5 2 ) 3",
    "PRINT SHORT-TERM-STATISTICS LOOP RICE PROBABILITY 0.01 1 RAYL SEA-STATE-DURATION-AND ( 10800 0.5 ) 2 END",
    "DEFINE FREQUENCY-RANGE 0.3 1.9",
    "DEFINE CONSTANTS GRAVITY 9.8066512",
    "DEFINE RETURN-PERIOD ( ONLY 1 10 100 )",
    "DEFINE SPEED-REDUCTION SPEED-REDUCTION ON",
    "SET TITLE 'a title' b ''",
    "SET GRAPH LINE-OPTIONS LINE-TYPE 2 DASHED",
    "SET GRAPH X-AXIS LIMITS FIXED 0 2.5",
    "ASSIGN SN-CURVE",
    "ASSIGN WAVE-SPECTRUM-SHAPE SITE JONSWAP 3.3 0.07 0.09 ALL",
    "ASSIGN WAVE-SPECTRUM-SHAPE SITE PIERSON PART 0 3 0 8",
    "ASSIGN WAVE-SPREADING-FUNCTION SITE COS2 ALL",
    "ASSIGN WAVE-DIRECTION-PROBABILITY 90 0.25",
    "ASSIGN WAVE-STATISTICS 90 SITE",
    "ASSIGN SPEED-REDUCTION-CURVE 90 SLOW",
    "CHANGE LONG-TERM-FATIGUE HEAVE 0 'ONLY'",
    "CHANGE MATRIX RESTORING 33 1500",
    "CHANGE RESPONSE-VARIABLE MIRROR HEAVE",
    "CHANGE RESPONSE-VARIABLE HEAVE 'new' 0 ( EXCL * INCL 0.2 1 0 1 0.5 0 2 0.2 0 )",
    "CHANGE SN-CURVE ONLY USER 'y' 3 100 7 ARBITRARY-TAIL 4 ALIGNED-WITH-SECOND",
    "CHANGE SPECIFIC-POINT LIST 'y' 40 1 9",
    "CHANGE WAVE-SPECTRUM PM 'new' 5 9",
    "CHANGE WAVE-STATISTICS SITE 'new' ( ONLY 2 6 0.6 6 10 0.4 )",
    "CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT HEAVE *",
    "CREATE LONG-TERM-FATIGUE HEAVE 0 'ONLY'",
    "CREATE RESPONSE-CO-SPECTRUM HEAVE EXC 0 ( PM DUMP ) NONE",
    "CREATE RESPONSE-VARIABLE MOVE '' COMBINED-MOTION LIST * DISPLACEMENT ABSOLUTE Z",
    "CREATE RESPONSE-VARIABLE VEL '' FIRST-DERIVATED HEAVE",
    "CREATE SHORT-TERM-RESPONSE HEAVE 0 FAM 1 3 NONE",
    "CREATE SN-CURVE SN3 STOCHASTIC 'x' 3 12 0.2 6 HORISONTAL-TAIL",
    "CREATE SPECIFIC-POINT BOW 'x' 50 0 10",
    "CREATE SPEED-REDUCTION-CURVE SLOW 'x' ( 2 0.3 6 0.1 )",
    "CREATE WAVE-STATISTICS SC4 'x' SCATTER-DIAGRAM OCCURENCE ( 1 6 20 2 7 30 )",
    "CREATE WORKABILITY CRANE 'x' ( HEAVE 4 EXC 4 ) 0",
    "DEFINE LONG-TERM-PROBABILITY ( ONLY 1 3 )",
    "DEFINE PRESENTATION-OPTION ABSCISSA-AXIS PERIOD",
    "DEFINE STRUCTURE-ORIENTATION 30",
    "DELETE LONG-TERM-FATIGUE *",
    "DELETE RESPONSE-CO-SPECTRUM 1",
    "DELETE SHORT-TERM-RESPONSE *",
    "DELETE SN-CURVE ( SN3 X9 )",
    "DELETE SPECIFIC-POINT BOW",
    "DELETE SPEED-REDUCTION-DATA SLOW",
    "DELETE WAVE-STATISTICS SC4",
    "DELETE WORKABILITY-ANALYSIS CRANE",
    "DISPLAY RESPONSE-VARIABLE HEAVE 0",
    "DISPLAY WAVE-SPECTRUM *",
    "FILE READ TOB-FORMATTED '../' SHIP",
    "FILE READ TOB-FORMATTED '../' NOSHIP",
    "FILE READ WAMIT-RESULTS '../spar/' SPAR",
    "PLOT",
    "PRINT LONG-TERM-FATIGUE HEAVE ( 31536000 100 ) SUMMARY",
    "PRINT LONG-TERM-FATIGUE WEIBULL * 'ONLY' 31536000",
    "PRINT OVERVIEW ALL",
    "PRINT SHORT-TERM-FATIGUE 10800 * 'ONLY'",
    "PRINT SN-CURVE-SORTED KAL OLDER KAL-X",
    "PRINT WORKABILITY-ANALYSIS CRANE",
    "RUN EQUATION-SOLVER 0 ( 0.5 0.75 )",
    "RUN EQUATION-SOLVER * ORIGINAL",
    "SELECT DATA-SET COMMON",
    "SELECT DATA-SET HULL",
    "SET DISPLAY DESTINATION FILE",
    "SET PRINT PAGE-ORIENTATION LANDSCAPE",
    "@'../MORE'",
    "@'../MORE' 2",
};

// A command file that some of them read.
constexpr std::string_view more = "% Seas of the winter\n"
                                  "CREATE WAVE-SPECTRUM LOOP W1 '' PIERSON-MOSKOWITZ SINGLE 6 9\n"
                                  "  W2 '' PIERSON-MOSKOWITZ SINGLE $3+4$ 9 ; END\n"
                                  "CREATE RESPONSE-SPECTRUM HEAVE # PRINT WAVE-SPECTRUM W*\n"
                                  "  0 ( W1 % the first\n"
                                  "  W2 ) NONE\n";

// What the model holds in the end.
constexpr std::string_view inventory[] = {
    "SET PRINT FILE '' MODEL",
    "SET PRINT DESTINATION FILE",
    "PRINT WAVE-SPECTRUM *",
    "PRINT WAVE-SPREADING-FUNCTION COS2",
    "PRINT RESPONSE-VARIABLE * *",
    "PRINT RESPONSE-SPECTRUM *",
    "PRINT LONG-TERM-RESPONSE RESPONSE-VARIABLE *",
    "PRINT SHORT-TERM-STATISTICS RAYLEIGH SEA-STATE-DURATION ( ONLY 10800 ) *",
    "PRINT DATA-SET",
    "PRINT OVERVIEW ALL",
    "PRINT LONG-TERM-FATIGUE RAYLEIGH * ( ONLY 3600 ) FULL",
    "PRINT RESPONSE-CO-SPECTRUM *",
    "PRINT SHORT-TERM-RESPONSE *",
    "PRINT SN-CURVE-SORTED USER *",
    "PRINT SPECIFIC-POINT *",
    "PRINT SPEED-REDUCTION *",
    "PRINT WAVE-STATISTICS *",
    "PRINT WORKABILITY-ANALYSIS *",
};

// Makes up the lines of a session: either a working command with mistakes put into it, or single
// words that suit the current prompt. Its choices come from one seeded generator and from what the
// program asks at that moment, so a seed repeats a session only as long as the program answers in
// the same way.
class Typist {
public:
  // About half of the seeds give a care of 1, the most careless; the others draw from 1 to 9.
  explicit Typist(unsigned seed) : random_(seed), care_(1 + below(2) * below(9)) {}

  std::string line() {
    // A new command is planned only when the last one is used up and the program stands at the
    // menu bar. With a care of 1, one time in three random words are typed there instead, with a
    // care of 9 one time in 27.
    if (planned_.empty() && GlTtyCurrentItem()->type == GlItemType::MenuBar && !oneIn(3 * care_))
      planned_ = splitWords(commands[below(std::size(commands))]);
    std::string line;
    if (!planned_.empty()) { // all at once or in pieces
      // Half of the time the whole rest is typed, otherwise its first words. Of "DELETE
      // WAVE-SPECTRUM NEW" a take of 1 types DELETE, and the other two words wait for the next
      // call, where they answer the prompts.
      size_t take = oneIn(2) ? planned_.size() : 1 + below(planned_.size());
      for (; take > 0; take--) {
        // With a care of 1 a stray word slips in before one word in 15, and one word in 25 is left
        // out.
        if (oneIn(15 * care_)) line += anything() + " ";
        if (!oneIn(25 * care_)) line += planned_.front() + " ";
        // The word goes even if it was left out above, so it is not made up for later and the loop
        // comes to an end.
        planned_.erase(planned_.begin());
      }
      return line;
    }
    // With no plan left, one word answers the prompt, and each further word follows with a chance
    // of one in six.
    line = word();
    while (oneIn(6)) line += " " + anything();
    return line;
  }

  // Nine lines in ten are never interrupted. For the rest, half stop within 4 polls and half
  // within 100, so that both the start of a command and its later work are hit.
  int patience() { return oneIn(10) ? 1 + static_cast<int>(below(oneIn(2) ? 4 : 100)) : 0; }

private:
  StrList planned_;
  // The count must be at least 1: for 0 the unsigned count - 1 wraps round to the largest number,
  // and the result would index far outside a list.
  size_t below(size_t count) { return std::uniform_int_distribution<size_t>(0, count - 1)(random_); }
  bool oneIn(size_t count) { return below(count) == 0; }
  // The size is deduced from the array, so words can be added to a table without touching a
  // number.
  template <size_t count>
  std::string oneOf(const std::string_view (&words)[count]) {
    return std::string(words[below(count)]);
  }

  // One time in three a value, otherwise mostly signs and words that mean something to line mode.
  // These are the ones a journal must quote or leave out with care. The closing parenthesis stands
  // twice and so comes twice as often.
  std::string anything() {
    static constexpr std::string_view words[] = {
        "(",     ")",       "..",     "<<<",     ":",     ";",    "LOOP", "END",   "*",
        "A*",    "#",       "% note", "$2*3$",   "GROUP", "ONLY", "EXCL", "INCL",  "'x y'",
        "'INC'", "INCLUDE", "%% not", "0 90 45", "'O*'",  "LIST", ")",    "OVERW", "INSERT-BEFORE"};
    return oneIn(3) ? value() : oneOf(words);
  }
  // Numbers in and out of the usual bounds, names that the model or the commands use, and texts
  // with quotes in them.
  std::string value() {
    static constexpr std::string_view words[] = {"0",    "1",      "2",  "3",        "10800", "0.5",
                                                 "8",    "12.125", "-1", "90",       "NEW",   "SEA2",
                                                 "HEAV", "PM",     "''", "'a; \"b'", "1e3",   "0.3333333"};
    return oneOf(words);
  }
  // Picks a word for the current prompt. The tests go from the special to the general: first a
  // slip, then the group prompt, then the menu bar, and at last the choices that the program
  // itself offers.
  std::string word() {
    if (oneIn(12)) return anything();
    if (oneIn(20)) return ".."; // lost somewhere
    // A group is answered with a number from 0 to 3, or one time in six with "<<<".
    if (contains(GlTtyPrompt(), "(Group")) return oneIn(6) ? "<<<" : std::to_string(below(4));
    if (GlTtyCurrentItem()->type == GlItemType::MenuBar) {
      // Repeated entries are weights: PRINT comes 3 times in 14 and CREATE twice. EXIT is missing,
      // as it would end the session.
      static constexpr std::string_view menus[] = {"CREATE", "CREATE", "PRINT", "PRINT",  "PRINT",
                                                   "DELETE", "DEFINE", "SET",   "CHANGE", "ASSIGN",
                                                   "SELECT", "FILE",   "RUN",   "DISPLAY"};
      return oneOf(menus);
    }
    // An empty list means that there is nothing to choose from, so a value is typed. This check
    // also keeps below() from being called with 0.
    const StrList words = GlTtyChoices().words;
    if (words.empty() || oneIn(8)) return value();
    std::string word = words[below(words.size())];
    // A loop asks again and again, so it is entered for only one in four of the times it is drawn.
    if (word == "LOOP" && !oneIn(4)) return value();
    // Taking this choice would end the session before the inventory is printed.
    if (word == "EXIT") return "READ";
    // Abbreviates now and then: WAVE-SPECTRUM becomes WAVE, which may fit several choices and so
    // may be refused.
    if (oneIn(10) && word.size() > 4) word.resize(4);
    return word;
  }

  // Must stay declared before care_, whose first value is drawn from it; members are initialised
  // in the order of their declaration.
  std::mt19937 random_;
  size_t care_; // how seldom there is a mistake in a command that works
};

// A user who loses patience: Ctrl-C, found at the question after so many others.
class Impatient : public FrontEnd {
public:
  int patience = 0; // 0: all that it takes
  // Counts down and is true just once: with a patience of 3 the first two polls say no, the third
  // says yes, and those after it say no again until a new patience is set.
  bool WiInterruptPoll() override { return patience > 0 && --patience == 0; }
};

// Every setting, in the order of the keys.
class Settings {
public:
  Settings() {
    // Lives to the end of the constructor, so all the reading below happens inside it.
    const DirectoryScope there(settingsDirectory());
    static const db::Text integers("DIC.KEY"), reals("DRC.KEY"), doubles("DDC.KEY"), texts("DCC.KEY");
    // Sorting makes the text independent of the order in which settings were stored. Without it
    // two sessions with equal settings could differ.
    for (db::Row row : db::sorted(integers)) add(row.get(integers), DAGEIC(row.get(integers)));
    for (db::Row row : db::sorted(reals)) add(row.get(reals), DAGERC(row.get(reals)));
    for (db::Row row : db::sorted(doubles)) add(row.get(doubles), DAGEDC(row.get(doubles)));
    for (db::Row row : db::sorted(texts)) add(row.get(texts), DAGETC(row.get(texts)));
    static const db::Text integerArrays("DIA.KEY"), realArrays("DRA.KEY"), textArrays("DCA.KEY");
    for (db::Row row : db::sorted(integerArrays)) addAll(row.get(integerArrays), DAGEIA(row.get(integerArrays)));
    for (db::Row row : db::sorted(realArrays)) addAll(row.get(realArrays), DAGERA(row.get(realArrays)));
    for (db::Row row : db::sorted(textArrays)) addAll(row.get(textArrays), DAGETA(row.get(textArrays)));
  }
  std::string text() const { return text_.str(); }

private:
  void add(std::string_view key, const auto& value) {
    if (!key.starts_with("SN CURVE")) // the last choice, also of a command that then failed
      text_ << key << ": " << value << '\n';
  }
  void addAll(const std::string& key, const auto& array) {
    // Gives each element a line of its own, numbered from 1, so a difference points to the
    // element. An empty array leaves no line.
    for (std::size_t i = 0; i < array.values.size(); i++) add(key + " " + std::to_string(i + 1), array.values[i]);
  }
  std::ostringstream text_;
};

// Runs a part of the program in a process and a folder of its own, at a terminal: there a mistake does not end it.
int inFolder(const std::string& folder, const std::function<void()>& work) {
  // The child starts with a copy of the state of the test process, and nothing it changes comes
  // back. Each session therefore begins afresh, and only its files and its exit code tell how it
  // went.
  const pid_t child = fork();
  if (child == 0) {
    int screen = -1, keyboard = -1;
    // The codes 127 here and 126 below tell a failed set-up from a failure in the work itself.
    // _exit leaves without running the clean-up of the test process, of which this is a copy.
    if (openpty(&screen, &keyboard, nullptr, nullptr, nullptr) != 0) _exit(127);
    // Only the input becomes a terminal. The other end stays open but nothing is written to it,
    // since type() hands its lines straight to the interpreter.
    dup2(keyboard, 0);
    std::filesystem::create_directory(folder);
    // From here on relative names belong to this folder, so "out" and "settings" land in it and
    // '../' reaches the files that the test laid out.
    std::filesystem::current_path(folder);
    const int shown = open("out", O_WRONLY | O_CREAT | O_TRUNC, 0600);
    // Output and errors share one open file and so one position in it; they follow each other
    // instead of overwriting.
    dup2(shown, 1);
    dup2(shown, 2);
    connectStop();
    RSREGI();
    GlStartRecord start;
    start.title = GETVRS("VERSION_0", 'P');
    // Name and status are given because nobody is there to answer the start-up questions.
    ArgFromStart(StrList{"quarnelo", "/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW"}, start.title);
    GlInit(start);
    // The order counts: the answers name the journal, the journal must be open before the
    // application starts, and the first step that fails ends the child.
    if (GlTtyStartupDialog() != GlStartupResult::completed || !GlJnlOpen() || GlStartApplication() != GlCbkDone)
      _exit(126);
    GlFillUsedFlagLists();
    work();
    // Written only when the work returns. Work that calls GlExit itself leaves no settings behind.
    writeFile("settings", Settings().text());
    // The child must end here. If it went on, it would return into the test and run the rest of it
    // a second time.
    GlExit(0);
  }
  int status = 0;
  waitpid(child, &status, 0);
  // A child killed by a signal gives 128 and its number, so an abort, signal 6, shows as 134 and
  // never as success.
  return WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
}

// The typed line goes into the output before the answer, so that the file "out" reads like the
// session when a run fails.
void type(const std::string& line) {
  GlOutNewCommand();
  writeStandardOutput(line + "\n"); // as a terminal shows it
  writeStandardOutput(GlTtyCommand(line));
}

// Without the lines that tell the time, the blanks that align the rows of a table, and the line breaks in a command.
StrList comparable(const std::string& file) {
  const bool isJournal = file.ends_with(".JNL");
  StrList lines;
  std::istringstream text(readFile(file));
  for (std::string line; std::getline(text, line);)
    if (!line.starts_with("%%") && !contains(line, "PROGRAM:") && !contains(line, "Access time")) {
      // In a journal a line that begins with a blank continues the command before it and is added
      // to that entry. The test for an empty list keeps back() valid if the first line is such a
      // one.
      if (!isJournal || !line.starts_with(' ') || lines.empty()) lines.emplace_back();
      // Joining the words with one blank removes the widths of the columns: "1    2" and "1 2"
      // become the same.
      for (const std::string& word : splitWords(line)) lines.back() += word + " ";
    }
  return lines;
}

std::string firstDifference(const StrList& a, const StrList& b) {
  // std::mismatch is given no end for the second list, so the first is cut to the shorter length
  // to keep it from reading past the end.
  const size_t shorter = std::min(a.size(), b.size());
  const auto at = static_cast<size_t>(
      std::mismatch(a.begin(), a.begin() + static_cast<std::ptrdiff_t>(shorter), b.begin()).first - a.begin());
  if (at == a.size() && at == b.size()) return "";
  const auto lineOf = [&](const StrList& lines) { return at < lines.size() ? lines[at] : "(end)"; };
  // Counts the lines that comparable() keeps, not those of the file.
  return "line " + std::to_string(at + 1) + ":\n" + lineOf(a) + "\n" + lineOf(b);
}

} // namespace

TEST(JournalHunt, AnyJournalRepeatsTheWork) {
  unsigned seed = 1, seeds = 3;
  int count = 300;
  // Numbers left out at the end keep their defaults: "1000" runs the seeds 1000 to 1002 with 300
  // lines each, "1000 50" the seeds 1000 to 1049.
  if (const char* wanted = std::getenv("JOURNAL_HUNT")) std::istringstream(wanted) >> seed >> seeds >> count;
  for (const unsigned last = seed + seeds; seed < last; seed++) {
    SCOPED_TRACE("seed " + std::to_string(seed));
    // A new folder for each seed, so no journal or list of an earlier one can be taken for a
    // result.
    TempDir dir;
    writeTob("SHIP.TOB", analysedShip());
    writeTob("TWO.TOB", twoBodies());
    // Copies the files directly in the folder; without the recursive option its subfolders are
    // left out.
    std::filesystem::copy(examplesFolder() / "spar", "spar");
    writeFile("MORE.JNL", more);
    // An assertion that ends the test, since a session that broke off leaves nothing worth
    // comparing.
    ASSERT_EQ(inFolder("typed",
                       [&] {
                         // Odd seeds start without results, seeds such as 4 and 8 read SHIP, and 2
                         // and 6 read TWO.
                         if (seed % 2 == 0) type(std::string(seed % 4 == 0 ? readShip : readTwo));
                         // Typed before the impatient user is set, so the model is built without
                         // interrupts.
                         for (std::string_view line : model) type(std::string(line));
                         Typist typist(seed);
                         Impatient user;
                         setFrontEnd(&user);
                         for (int i = 0; i < count; i++) {
                           // Set anew before each line, so what is left of the last countdown does
                           // not reach into the next command.
                           user.patience = typist.patience();
                           type(typist.line());
                         }
                         // The inventory must not be interrupted, and the program must not keep a
                         // pointer to a user that is about to go out of scope.
                         setFrontEnd(nullptr);
                         for (std::string_view line : inventory) {
                           // The random lines may have stopped deep inside a command. The limit of
                           // 100 keeps a session that cannot get back to the root from hanging
                           // here.
                           for (int i = 0; i < 100 && !GlTtyAtRoot(); i++) type("..");
                           type(std::string(line));
                         }
                       }),
              0)
        << readFile("typed/out");
    // The second session starts with nothing but the journal, which also holds the model and the
    // inventory commands. It therefore writes its own MODEL.LIS to compare.
    const int code = inFolder("read", [&] {
      type("@'../typed/HULL'");
      // At a terminal a mistake does not end the program, so a reading that stopped has to be
      // asked for and turned into an exit code.
      if (GlTtyStopped()) GlExit(3);
    });
    // All three differences are worked out before anything is expected, so one failing run reports
    // everything that went apart.
    const std::string journals = firstDifference(comparable("typed/HULL.JNL"), comparable("read/HULL.JNL"));
    const std::string prints = firstDifference(comparable("typed/MODEL.LIS"), comparable("read/MODEL.LIS"));
    const std::string settings = firstDifference(comparable("typed/settings"), comparable("read/settings"));
    EXPECT_EQ(code, 0);
    EXPECT_EQ(journals, "");
    EXPECT_EQ(prints, "");
    EXPECT_EQ(settings, "");
    // Equal lists prove something only if the inventory was printed at all.
    EXPECT_TRUE(std::filesystem::exists("typed/MODEL.LIS"));
    if (const char* keep = std::getenv("JOURNAL_HUNT_KEEP")) {
      // The named folder is deleted with all that is in it, so it must not hold anything else of
      // value. Copying before the check below keeps the files of the run that failed.
      std::filesystem::remove_all(keep);
      std::filesystem::copy(".", keep, std::filesystem::copy_options::recursive);
    }
    if (HasFailure()) return;
  }
}
