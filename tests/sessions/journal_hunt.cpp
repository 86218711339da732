// Whatever is typed, the journal repeats it: random words are typed at random prompts, wrong ones among them, and the
// journal is read back on a new model. It must run without a mistake, write the same journal, and leave a model of
// which the same can be printed.
//
// To hunt for more, give a first seed, how many seeds, and the words for each:
//
//     JOURNAL_HUNT="1000 50 2000" test_sessions --gtest_filter='JournalHunt*'
//
// JOURNAL_HUNT_KEEP names a folder that gets the files of the first run that failed.

#include "application/registration.h"
#include "environment/base/callbyname.h"
#include "environment/base/options.h"
#include "environment/base/output.h"
#include "environment/base/text.h"
#include "environment/callbacks.h"
#include "environment/linemode/interpreter.h"
#include "environment/linemode/journal.h"
#include "environment/linemode/startdialog.h"
#include "environment/menu/lists.h"
#include "environment/startup.h"
#include "platform/process.h"
#include "support/utilities/run.h"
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
    "ASSIGN WAVE-STATISTICS 0 SITE",
    "ASSIGN WAVE-DIRECTION-PROBABILITY 0 1",
    "CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT HEAVE 0",
};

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
};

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
};

class Typist {
public:
  explicit Typist(unsigned seed) : random_(seed) {}

  std::string line() {
    if (planned_.empty() && GlTtyCurrentItem()->type == GlItemType::MenuBar && !oneIn(3))
      planned_ = splitWords(commands[below(std::size(commands))]);
    std::string line;
    if (!planned_.empty()) { // all at once or in pieces
      size_t take = oneIn(2) ? planned_.size() : 1 + below(planned_.size());
      for (; take > 0; take--) {
        if (oneIn(15)) line += anything() + " ";
        if (!oneIn(25)) line += planned_.front() + " ";
        planned_.erase(planned_.begin());
      }
      return line;
    }
    line = word();
    while (oneIn(6)) line += " " + anything();
    return line;
  }

private:
  StrList planned_;
  size_t below(size_t count) { return std::uniform_int_distribution<size_t>(0, count - 1)(random_); }
  bool oneIn(size_t count) { return below(count) == 0; }
  template <size_t count>
  std::string oneOf(const std::string_view (&words)[count]) {
    return std::string(words[below(count)]);
  }

  std::string anything() {
    static constexpr std::string_view words[] = {
        "(",     ")",       "..",     "<<<",     ":",     ";",    "LOOP", "END",   "*",
        "A*",    "#",       "% note", "$2*3$",   "GROUP", "ONLY", "EXCL", "INCL",  "'x y'",
        "'INC'", "INCLUDE", "%% not", "0 90 45", "'O*'",  "LIST", ")",    "OVERW", "INSERT-BEFORE"};
    return oneIn(3) ? value() : oneOf(words);
  }
  std::string value() {
    static constexpr std::string_view words[] = {"0",    "1",      "2",  "3",        "10800", "0.5",
                                                 "8",    "12.125", "-1", "90",       "NEW",   "SEA2",
                                                 "HEAV", "PM",     "''", "'a; \"b'", "1e3",   "0.3333333"};
    return oneOf(words);
  }
  std::string word() {
    if (oneIn(12)) return anything();
    if (GlTtyCurrentItem()->type == GlItemType::MenuBar) {
      static constexpr std::string_view menus[] = {"CREATE", "CREATE", "PRINT",  "PRINT",  "PRINT", "DELETE",
                                                   "DEFINE", "SET",    "CHANGE", "ASSIGN", "SELECT"};
      return oneOf(menus);
    }
    const StrList words = GlTtyChoices().words;
    if (words.empty() || oneIn(8)) return value();
    std::string word = words[below(words.size())];
    if (word == "LOOP" && !oneIn(4)) return value();
    if (oneIn(10) && word.size() > 4) word.resize(4);
    return word;
  }

  std::mt19937 random_;
};

// Runs a part of the program in a process and a folder of its own, at a terminal: there a mistake does not end it.
int inFolder(const std::string& folder, const std::function<void()>& work) {
  const pid_t child = fork();
  if (child == 0) {
    int screen = -1, keyboard = -1;
    if (openpty(&screen, &keyboard, nullptr, nullptr, nullptr) != 0) _exit(127);
    dup2(keyboard, 0);
    std::filesystem::create_directory(folder);
    std::filesystem::current_path(folder);
    const int shown = open("out", O_WRONLY | O_CREAT | O_TRUNC, 0600);
    dup2(shown, 1);
    dup2(shown, 2);
    connectStop();
    RSREGI();
    GlStartRecord start;
    start.title = GETVRS("VERSION_0", 'P');
    ArgFromStart(StrList{"quarnelo", "/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW"}, start.title);
    GlInit(start);
    if (GlTtyStartupDialog() != GlStartupResult::completed || !GlJnlOpen() || GlStartApplication() != GlCbkDone)
      _exit(126);
    GlFillUsedFlagLists();
    work();
    GlExit(0);
  }
  int status = 0;
  waitpid(child, &status, 0);
  return WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
}

void type(const std::string& line) {
  GlOutNewCommand();
  writeStandardOutput(line + "\n"); // as a terminal shows it
  writeStandardOutput(GlTtyCommand(line));
}

// Without the lines that tell the time, and the blanks that align the rows of a table.
StrList comparable(const std::string& file) {
  StrList lines;
  std::istringstream text(readFile(file));
  for (std::string line; std::getline(text, line);)
    if (!line.starts_with("%%") && !contains(line, "PROGRAM:") && !contains(line, "Access time")) {
      lines.emplace_back();
      for (const std::string& word : splitWords(line)) lines.back() += word + " ";
    }
  return lines;
}

std::string firstDifference(const StrList& a, const StrList& b) {
  const size_t shorter = std::min(a.size(), b.size());
  const auto at = static_cast<size_t>(
      std::mismatch(a.begin(), a.begin() + static_cast<std::ptrdiff_t>(shorter), b.begin()).first - a.begin());
  if (at == a.size() && at == b.size()) return "";
  const auto lineOf = [&](const StrList& lines) { return at < lines.size() ? lines[at] : "(end)"; };
  return "line " + std::to_string(at + 1) + ":\n" + lineOf(a) + "\n" + lineOf(b);
}

} // namespace

TEST(JournalHunt, AnyJournalRepeatsTheWork) {
  unsigned seed = 1, seeds = 3;
  int count = 300;
  if (const char* wanted = std::getenv("JOURNAL_HUNT")) std::istringstream(wanted) >> seed >> seeds >> count;
  for (const unsigned last = seed + seeds; seed < last; seed++) {
    SCOPED_TRACE("seed " + std::to_string(seed));
    TempDir dir;
    ASSERT_EQ(inFolder("typed",
                       [&] {
                         for (std::string_view line : model) type(std::string(line));
                         Typist typist(seed);
                         for (int i = 0; i < count; i++) type(typist.line());
                         for (std::string_view line : inventory) {
                           for (int i = 0; i < 100 && !GlTtyAtRoot(); i++) type("..");
                           type(std::string(line));
                         }
                       }),
              0)
        << readFile("typed/out");
    const int code = inFolder("read", [&] {
      type("@'../typed/HULL'");
      GlExit(GlTtyStopped() ? 3 : 0);
    });
    const std::string journals = firstDifference(comparable("typed/HULL.JNL"), comparable("read/HULL.JNL"));
    const std::string prints = firstDifference(comparable("typed/MODEL.LIS"), comparable("read/MODEL.LIS"));
    EXPECT_EQ(code, 0);
    EXPECT_EQ(journals, "");
    EXPECT_EQ(prints, "");
    EXPECT_TRUE(std::filesystem::exists("typed/MODEL.LIS"));
    if (HasFailure()) {
      if (const char* keep = std::getenv("JOURNAL_HUNT_KEEP"))
        std::filesystem::copy(".", keep, std::filesystem::copy_options::recursive);
      return;
    }
  }
}
