// The files of tables and graphs that a session leaves: their names, and what a replay makes of them.

#include "tools/plotpages.h"
#include "tools/printedtables.h"
#include "tools/texts.h"

#include <filesystem>
#include <map>

namespace {

// Runs whole sessions of the program and judges them by the files they leave on disk. Commands go
// in through type() or run(), and the tests then check the names, contents and page counts of
// journals, listings and graphs. The sessions of one test build on each other through the folders
// they share: a later one opens the model or replays the journal that an earlier one wrote, so the
// order of the calls matters.
const std::string tablesAndGraphs = "SET PRINT DESTINATION FILE\nPRINT OVERVIEW WAVE-SPECTRUM\n"
                                    "SET PLOT FORMAT SVG\nSET DISPLAY DESTINATION FILE\nDISPLAY WAVE-SPECTRUM PM1\n";
// Periods from 6 to 10 in steps of 2 give three spectra, which the tests show as PM1, PM2 and PM3.
const std::string sea = "CREATE WAVE-SPECTRUM PM 'x' PIERSON-MOSKOWITZ FULL-RANGE 6 10 2\n";

class Files : public PrintedTables {
protected:
  // The folder is put before the name as it is, so it must end with a slash or be empty. FILE EXIT
  // is added here. The result is returned and does not replace the fixture's own session.
  static Session run(const std::string& folder, const std::string& name, const std::string& status,
                     const std::string& commands) {
    return runProgram({"/INTERFACE=LINE", "/PREFIX=" + folder, "/NAME=" + name, "/STATUS=" + status},
                      commands + "FILE EXIT\n");
  }
  static bool exists(const std::string& file) { return std::filesystem::exists(file); }
};

} // namespace

TEST_F(Files, AReplayWritesTheSameGraphsUnderTheSameNames) {
  // Of nine drawing commands three are refused, those with a logarithmic axis from -1 to 1. The
  // other six make five files: two pages share HULL.PS, and the remaining four have a file each,
  // since a change of format starts a new one.
  type(sea + "SET DISPLAY DESTINATION FILE\nSET PLOT FORMAT POSTSCRIPT\n"
             "DISPLAY WAVE-SPECTRUM PM1\nDISPLAY WAVE-SPECTRUM PM2\n"
             "SET PLOT FORMAT SVG\n"
             "DISPLAY WAVE-SPECTRUM PM1\n"
             "SET GRAPH XAXIS-ATTRIBUTES LIMITS FIXED -1 1\nSET GRAPH XAXIS-ATTRIBUTES SPACING LOGARITHMIC\n"
             "DISPLAY WAVE-SPECTRUM PM1\n" // is refused
             "SET PLOT FORMAT POSTSCRIPT\nDISPLAY WAVE-SPECTRUM PM1\nSET PLOT FORMAT SVG\n"
             "SET GRAPH XAXIS-ATTRIBUTES SPACING LINEAR\n"
             "DISPLAY WAVE-SPECTRUM PM2\n"
             "SET PLOT FORMAT POSTSCRIPT\nDISPLAY WAVE-SPECTRUM PM3\n"
             "SET PLOT FORMAT SVG\nSET GRAPH XAXIS-ATTRIBUTES SPACING LOGARITHMIC\n"
             "DISPLAY WAVE-SPECTRUM PM1\n" // is refused
             "SET GRAPH XAXIS-ATTRIBUTES SPACING LINEAR\nSET PLOT FORMAT POSTSCRIPT\nPLOT\n",
       3);
  EXPECT_TRUE(told("not both positive")) << session.out;
  const std::string journal = readFile("HULL.JNL");
  // Graphs by name, with the pages of a PostScript file or the bytes of an SVG file as the value,
  // so that one comparison covers names and sizes. It looks in the current folder, hence the
  // change of folder before the replay.
  const auto plots = [] {
    std::map<std::string, std::size_t> pages;
    for (const auto& entry : std::filesystem::directory_iterator(".")) {
      const std::string name = entry.path().filename();
      if (name.ends_with(".PS")) pages[name] = plotPages(name).size();
      if (name.ends_with(".svg")) pages[name] = readFile(name).size();
    }
    return pages;
  };
  const auto first = plots();
  EXPECT_EQ(first.size(), 5u) << session.out;
  EXPECT_EQ(first.at("HULL.PS"), 2u);
  EXPECT_TRUE(first.contains("HULL_2.PS") && first.contains("HULL_3.PS") && first.contains("HULM.svg"));

  std::filesystem::create_directory("again");
  std::filesystem::current_path("again");
  writeFile("AGAIN.JNL", journal);
  type("@AGAIN\n");
  EXPECT_EQ(plots(), first) << session.out;
  std::filesystem::current_path("..");
}

TEST_F(Files, FollowTheModelWhereverItLies) {
  const std::string folder = std::string(100, 'd') + "/"; // longer than a text in the model
  for (const std::string& name : {std::string("made/"), folder}) std::filesystem::create_directory(name);
  run("made/", "HULL", "NEW", sea + "SET PLOT COLOUR OFF\n" + tablesAndGraphs);
  EXPECT_TRUE(exists("made/HULL.LIS") && exists("made/HULL.svg"));
  std::filesystem::copy_file("made/HULL.MOD", folder + "BARGE.MOD");
  Session barge = run(folder, "BARGE", "OLD", "SET PLOT COLOUR ON\n" + tablesAndGraphs);
  EXPECT_TRUE(exists(folder + "BARGE.LIS") && exists(folder + "BARGE.svg")) << barge.out;
  EXPECT_FALSE(exists("made/HULL.svg.bak") || exists("made/HULL.LIS.bak"));

  // What the user has named keeps its name.
  run("made/", "HULL", "OLD", "SET PLOT FILE 'made/' HULL\nSET PRINT FILE '' TABLES\n");
  std::filesystem::rename("made/HULL.MOD", "SHIP.MOD");
  // TABLES was chosen by the user and stays. HULL was only the name of the model, so after the
  // renaming the graph goes to SHIP.svg.
  const Session ship = run("", "SHIP", "OLD", tablesAndGraphs);
  EXPECT_TRUE(exists("TABLES.LIS") && exists("SHIP.svg")) << ship.out;

  const Session refused = run("", "SHIP", "OLD", "SET PLOT FILE '' " + std::string(81, 'n') + "\n");
  EXPECT_TRUE(contains(refused.out, "A file name or prefix has at most 80 characters")) << refused.out;
}

// The journal of a model names that model's files. A copy that is made from it writes its own.
TEST_F(Files, ACopyLeavesThoseOfTheOriginalAlone) {
  // Nothing is typed: the journal supplies the commands, and /FORCED-EXIT ends the session.
  const auto copy = [](const std::string& folder, const std::string& name, const std::string& journal) {
    return runProgram({"/INTERFACE=LINE", "/PREFIX=" + folder, "/NAME=" + name, "/STATUS=NEW",
                       "/COMMAND-FILE=" + journal, "/FORCED-EXIT"},
                      "");
  };
  for (const char* folder : {"run", "moved", "new"}) std::filesystem::create_directory(folder);
  run("", "ELLI", "NEW", sea + "SET PRINT FILE : :\nSET PLOT FILE ' ' ELLI\n" + tablesAndGraphs);
  run("run/", "ELLI", "NEW", sea + "SET PRINT FILE : :\nSET PLOT FILE run/ ELLI\n" + tablesAndGraphs);
  const auto originals = [] {
    std::string all;
    for (const char* file : {"ELLI.LIS", "ELLI.svg", "run/ELLI.LIS", "run/ELLI.svg"}) all += readFile(file);
    return all;
  };
  const std::string before = originals();
  std::filesystem::copy_file("ELLI.JNL", "moved/ELLI.JNL");
  std::filesystem::copy_file("ELLI.JNL", "moved/ELLI.JNL.bak");
  std::filesystem::copy_file("ELLI.JNL", "RIGHT.JNL");
  // The order counts, for NEXT is made from the journal that COPY has just left. The others vary
  // what could hide the original: a name that differs only in case, another folder, a journal that
  // was moved or renamed, and a backup.
  const struct {
    std::string folder, name, journal;
  } copies[] = {{"", "COPY", "ELLI"},         {"", "elli", "ELLI"},
                {"", "NEXT", "COPY"},         {"new/", "ELLI", "ELLI"},
                {"new/", "COPY", "run/ELLI"}, {"", "MOVED", "moved/ELLI"},
                {"", "HULL2", "RIGHT"},       {"", "BAK", "moved/ELLI.JNL.bak"}};
  for (const auto& [folder, name, journal] : copies) {
    const Session made = copy(folder, name, journal);
    EXPECT_EQ(made.code, 1) << made.err;
    EXPECT_TRUE(exists(folder + name + ".LIS") && exists(folder + name + ".svg")) << folder + name;
    EXPECT_EQ(originals(), before) << folder + name;
  }
  EXPECT_TRUE(contains(readFile("COPY.JNL"), "SET PRINT FILE ' ' COPY\nSET PLOT FILE ' ' COPY\n"));
  EXPECT_TRUE(contains(readFile("new/COPY.JNL"), "SET PRINT FILE new/ COPY\n"));

  // Other names stay, and so does that of a script that was written by hand.
  writeFile("REPORT.JNL", sea + "SET PRINT FILE ' ' REPORT\n" + tablesAndGraphs);
  EXPECT_EQ(copy("", "HAND", "REPORT").code, 1);
  EXPECT_TRUE(exists("REPORT.LIS") && exists("HAND.svg"));
  // The journal of HAND still names REPORT for the tables, so AGAIN gets a graph of its own but no
  // listing.
  EXPECT_EQ(copy("", "AGAIN", "HAND").code, 1);
  EXPECT_TRUE(exists("AGAIN.svg") && !exists("AGAIN.LIS"));
}

TEST_F(Files, ALongTitleIsSaidToBeCut) {
  const std::string title(80, 't');
  type("SET TITLE '" + title + "' '' '' ''\n");
  EXPECT_FALSE(told("characters")) << session.out;
  // The 81st character is the first that does not fit.
  type("SET TITLE '" + title + "t' '' '' ''\n");
  EXPECT_TRUE(told("(80 characters)")) << session.out;
}
