/*
 * Runs option parsing on command lines and argument files, then asks for the stored values and
 * compares the messages. The parser keeps its state outside the fixture, so ArgReset has to come
 * between command lines that must not see each other. start() parses a command line, readArgFile()
 * then reads the file that /ARGFILE named, and both leave the number of errors in the fixture.
 */
#include "base/options.h"

#include "base/numbers.h"
#include "tools/tempdir.h"
#include "tools/told.h"

#include <gtest/gtest.h>
#include <sstream>

namespace {

class Options : public testing::Test {
protected:
  void SetUp() override { ArgReset(); }
  void TearDown() override { ArgReset(); }

  // What is printed for a command line.
  std::string start(std::vector<std::string> words) {
    words.insert(words.begin(), "./quarnelo");
    return told([&] { errors = ArgFromStart(words, "QUARNELO"); });
  }
  std::string readArgFile() {
    return told([&] { errors = ArgReadFile("QUARNELO"); });
  }
  int errors = 0;
};

} // namespace

// Names may be shortened and in any case, and several options may share one word. NOHEADER is
// stored as HEADER with the value NONE, -line as INTERFACE, and plain words are numbered from
// ARG1. An unknown name such as xyz is stored without a complaint.
TEST_F(Options, CommandLine) {
  EXPECT_EQ(start({"/PLOT-F=POST", "/FORCED-EXIT/COMMAND-FILE=/data/my run.jnl", "/NOHEADER", "/xyz=5", "-line",
                   "/NAME", "=", "fpso", "/EYEDIR-X=1d3", "a", "b", "c", "d", "/DISPLAY-COLOUR=RED"}),
            "");
  EXPECT_EQ(ArgCommandLine(), " ./quarnelo /PLOT-F=POST /FORCED-EXIT/COMMAND-FILE=/data/my run.jnl /NOHEADER /xyz=5 "
                              "-line /NAME = fpso /EYEDIR-X=1d3 a b c d /DISPLAY-COLOUR=RED");
  struct {
    const char* name;
    const char* text;
  } cases[] = {{"EXECUTABLE", "QUARNELO"},
               {"PLOT-FORMAT", "POSTSCRIPT"},
               {"FORCED-EXIT", "ON"},
               {"COM-F", "/data/my run.jnl"},
               {"HEADER", "NONE"},
               {"XYZ", "5"},
               {"INTERFACE", "LINE"},
               {"NAME", "fpso"},
               {"ARG1", "a"},
               {"ARG3", "c"},
               {"DISPLAY-COLOUR", "RED"}};
  for (auto& option : cases) EXPECT_EQ(ArgGetText(option.name), option.text) << option.name;
  EXPECT_EQ(ArgGetInt("XYZ"), 5);
  EXPECT_EQ(ArgGetInt("EYEDIR-X"), 1000);
  EXPECT_EQ(ArgGetInt("NAME"), std::nullopt);
  EXPECT_FALSE(ArgIsGiven("ARG4"));
  EXPECT_FALSE(ArgIsGiven("PREFIX"));
}

TEST_F(Options, Errors) {
  struct {
    const char* word;
    const char* printed;
  } cases[] = {
      {"-LX", "-L must stand by itself."},
      {"-LINEAR", "-LINE must stand by itself."},
      {"/P=x", "Ambiguous match: /P has been ignored."},
      {"/INTERFACE", "/INTERFACE must have a value."},
      {"/READ-SUPERELEMENT=2.5", "/READ-SUPERELEMENT(=2.5) must have an integer value."},
      {"/EYEDIR-Y", "/EYEDIR-Y must have a numerical value."},
      {"/", "Missing command line argument after / "},
  };
  for (auto& wrong : cases) {
    // Each row starts empty, so the one error counted is its own.
    ArgReset();
    EXPECT_EQ(start({wrong.word}), std::string("Cmd.Line: ") + wrong.printed +
                                       "\nCmd.Line: 1 error in parsing of command line arguments.\n");
    EXPECT_EQ(errors, 1);
  }
  ArgReset();
  // NONE silences the messages but not the count: an ambiguous /P, a value that is no number and a
  // missing value make 3.
  EXPECT_EQ(start({"/ARGINFO=NONE", "/P", "/EYEDIR-X=a", "/NAME", "="}), "");
  EXPECT_EQ(errors, 3);
}

// A script may pass an empty variable: the options after it count all the same.
TEST_F(Options, AnEmptyValueIsAValue) {
  // The word hull is not taken as the value of /NAME= but becomes ARG1. An equals sign that is a
  // word of its own, as in CommandLine, does take the next word.
  EXPECT_EQ(start({"/PREFIX=", "/NAME=", "hull", "/STATUS=NEW"}), "");
  EXPECT_EQ(ArgGetText("PREFIX"), "");
  EXPECT_EQ(ArgGetText("NAME"), "");
  EXPECT_EQ(ArgGetText("ARG1"), "hull");
  EXPECT_EQ(ArgGetText("STATUS"), "NEW");
}

// Feeds the options that the help text names back to the parser, so the help cannot list one that
// the parser does not know.
TEST_F(Options, TheListNamesWhatThereIs) {
  start({"--help"});
  std::istringstream help{std::string(ArgHelp())};
  ArgReset();
  std::vector<std::string> listed;
  for (std::string word; help >> word;)
    if (word.starts_with('/')) listed.push_back(word);
  // Without this, a help text that lists no options would pass the checks below with nothing
  // tested.
  EXPECT_GT(listed.size(), 5u);
  EXPECT_EQ(start(listed), "");
  EXPECT_EQ(ArgUnused(), std::vector<std::string>());
  start({"/HELP=file"});
  EXPECT_EQ(ArgGetText("HELPFILE"), "file");
}

TEST_F(Options, KeepsAHundred) {
  std::vector<std::string> words;
  for (int i = 0; i < 100; ++i) words.push_back("/Z" + zeroField(i, 3));
  // With the program's name in front there are 101 words, so the last, Z099, finds no place.
  EXPECT_EQ(start(words), "Cmd.Line: Too many command line arguments. Max 100 allowed.\n"
                          "Cmd.Line: 1 error in parsing of command line arguments.\n");
  EXPECT_TRUE(ArgIsGiven("Z098"));
  EXPECT_FALSE(ArgIsGiven("Z099"));
  EXPECT_TRUE(ArgSetText("Z001", "again"));
  EXPECT_EQ(ArgGetText("Z001"), "again");
}

// Lines under [other] are skipped, those under [quarnelo], in any case, and [TORVA] count. The
// command line wins over the file, so NAME stays A. A quoted empty value is a value, but
// /HELPFILE= with nothing behind it is an error here, unlike on the command line.
TEST_F(Options, ArgumentFile) {
  TempDir dir;
  writeFile("args", "/STATUS=OLD\n"
                    "[other]\n/PREFIX=x\n"
                    "[quarnelo]\n"
                    "/NAME=B/FORCED-EXIT /COMMAND-FILE='/data/my run.jnl'\n"
                    "  menufile = a.mnu\n"
                    "/INPUT-FILE=''\n"
                    "/EYEDIR-X=y\n"
                    "/HELPFILE=\n"
                    "[TORVA]\n"
                    "/STATUS=NEW");
  start({"/NAME=A", "/ARGFILE=args"});
  EXPECT_EQ(readArgFile(), "Cmd.Line: /EYEDIR-X(=y) must have a numerical value.\n"
                           "Cannot interpret: /EYEDIR-X=y\n"
                           "Cmd.Line: Missing value after /HELPFILE= \n"
                           "Cannot interpret: /HELPFILE=\n");
  EXPECT_EQ(errors, 2);
  EXPECT_EQ(ArgGetText("NAME"), "A");
  EXPECT_EQ(ArgGetText("FORCED-EXIT"), "ON");
  EXPECT_EQ(ArgGetText("COMMAND-FILE"), "/data/my run.jnl");
  EXPECT_EQ(ArgGetText("MENUFILE"), "a.mnu");
  EXPECT_EQ(ArgGetText("INPUT-FILE"), "");
  EXPECT_EQ(ArgGetText("STATUS"), "NEW");
  EXPECT_FALSE(ArgIsGiven("PREFIX"));

  // A slash may begin an option or belong to a path. In /NAME=/data/f/FORCED-EXIT/STATUS=NEW the
  // value ends before FORCED-EXIT, but /f stays in it, and /data/jobs/force stays whole. In
  // /PREFIX=/NAME=HULL the prefix is not stored at all.
  const struct {
    const char* line;
    std::vector<std::optional<std::string>> prefixNameStatus;
    bool forcedExit = false;
  } lines[] = {
      {"PREFIX=/data/ships/", {"/data/ships/", {}, {}}},
      {"PREFIX = /data/ships/ /NAME=runs/HULL", {"/data/ships/", "runs/HULL", {}}},
      {"/NAME=HULL/STATUS=OLD", {{}, "HULL", "OLD"}},
      {"/PREFIX=/data//NAME = HULL/FORCED/STAT=NEW", {"/data/", "HULL", "NEW"}, true},
      {"/NAME=HULL/NOHEADER/PRINT-PAGESIZE=50", {{}, "HULL", {}}},
      {"/NAME=/status/f/nov/name", {{}, "/status/f/nov/name", {}}},
      {"/PREFIX=/NAME=HULL", {{}, "HULL", {}}},
      {"/NAME=/data/jobs/force", {{}, "/data/jobs/force", {}}},
      {"/PREFIX=/net/f/STAT=OLD/NAME=/net/f", {"/net/f", "/net/f", "OLD"}},
      {"/PREFIX=/net/STATUS=OLD/NAME=../f", {"/net", "../f", "OLD"}},
      {"/NAME=/data/f/FORCED-EXIT/STATUS=NEW", {{}, "/data/f", "NEW"}, true},
  };
  for (const auto& [line, expected, forcedExit] : lines) {
    ArgReset();
    writeFile("args", "[QUARNELO]\n" + std::string(line) + "\n");
    start({"/ARGFILE=args"});
    readArgFile();
    // The expected values stand in the order PREFIX, NAME, STATUS; an empty optional means not
    // given.
    for (std::size_t i = 0; i < expected.size(); i++)
      EXPECT_EQ(ArgGetText(std::vector{"PREFIX", "NAME", "STATUS"}[i]), expected[i]) << line;
    EXPECT_EQ(ArgIsGiven("FORCED-EXIT"), forcedExit) << line;
  }

  ArgReset();
  writeFile("args", "[TORVA]\n/OTHERS=1 /BOTH=2\n[QUARNELO]\n/STAUTS=NEW /BOTH=2 /PRINT-PAGESIZE=50\n");
  start({"/ARGFILE=args"});
  readArgFile();
  // OTHERS stands only under [TORVA] and is not reported; BOTH also stands under [QUARNELO] and
  // is.
  EXPECT_EQ(ArgUnused(), (std::vector<std::string>{"/BOTH", "/STAUTS"}));

  ArgReset();
  start({"/ARGINFO=ALL", "/ARGFILE=none"});
  EXPECT_EQ(readArgFile(), "Arg. file :  none not found\n");
}
