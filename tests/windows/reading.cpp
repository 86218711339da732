// Results files, read in the window.

#include "base/text.h"
#include "tools/resultfiles.h"
#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/texts.h"
#include "windows/windowrun.h"

#include <algorithm>
#include <gtest/gtest.h>

// Two runs in a folder with a long name. What is doubtful about them is told as in line mode, and the journal reads the
// same files.
TEST(ReadDialog, FindsResultsWhereverTheyLie) {
  TempDir dir;
  // The path is longer than 100 characters and has blanks in it. The slash at the end is needed,
  // as the file names are put right behind it.
  const std::string folder = (dir.path() / std::string(100, 'f') / "draught 18 m").string() + "/";
  std::filesystem::create_directories(folder);
  for (const float x : {10.0f, 77.0f}) { // of point 1
    ResultRecords ship = analysedShip();
    ship.push_back({"WFKPOINT", {5, 1, x, 0, 0}});
    // The record holds 10055.25 times x, the printed row x itself: 77 comes back as 7.700E+01.
    // Only the second file has it, so the row shows that SPAR_10 was read, though SPAR_1 is the
    // beginning of its name.
    for (float wave : {1.0f, 2.0f, 3.0f, 4.0f}) ship.push_back({"WFLUIDKN", {6, wave, 1, 1, 10055.25f * x, 0}});
    writeTob(folder + (x == 10 ? "SPAR_1.TOB" : "SPAR_10.TOB"), ship);
  }
  const std::string print = "PRINT RESPONSE-VARIABLE ELEV1 0\nPRINT SPECIFIC-POINT *";
  const WindowRun run = runInWindow({"/NAME=HULL", "/STATUS=NEW"}, [&](WindowUser& user) {
    for (const char* name : {"SPAR_1", "SPAR_10"}) {
      user.choose("File", "Read");
      user.click("TOB Formatted");
      user.fill("File Prefix", folder);
      user.fill("File Name", name);
      user.click("OK");
    }
    for (const std::string& line : splitLines(print)) user.type(line);
    // Both panes go into one note, so the checks need not know where a text lands.
    user.note(user.output() + user.printed());
    user.choose("File", "Exit");
  });
  const std::string row = "ELEV1       0.00   0.160    0.500   7.700E+01";
  EXPECT_TRUE(contains(run.notes, "other names: 1 is FKPT2.")) << run.notes;
  EXPECT_TRUE(contains(run.notes, row)) << run.notes;
  const Session again = runProgram({"-L", "/NAME=AGAIN", "/STATUS=NEW"}, readFile("HULL.JNL") + "FILE EXIT\n");
  EXPECT_TRUE(contains(again.out, row)) << again.out;
}

// It goes back to how things were, below an open dialog and beside what is on offer in others.
TEST(ReadDialog, ADamagedFileChangesNothing) {
  TempDir dir;
  ResultRecords ship = analysedShip();
  writeTob("SHIP.TOB", ship);
  const auto last = std::ranges::find(ship.rbegin(), ship.rend(), "W1MOTION", &ResultRecord::group);
  // The first word counts the words, itself included, as in the records of the test above. The 6
  // agrees with the six words here, so the count is not what is wrong.
  last->words = {6, last->words[1], last->words[2], last->words[3], 0, 0}; // too short
  writeTob("CUT.TOB", ship);
  const WindowRun run = runInWindow({"/NAME=HULL", "/STATUS=NEW"}, [&](WindowUser& user) {
    user.type("FILE READ TOB ' ' SHIP");
    user.type("CREATE WAVE-SPECTRUM W1 'x' PIERSON-MOSKOWITZ SINGLE 4 8");
    user.choose("File", "Read");
    user.click("TOB Formatted");
    user.fill("File Prefix", " ");
    user.fill("File Name", "CUT");
    user.click("OK");
    user.click("OK");
    // The inner call reads the band of the open dialog, the outer one writes it down. After
    // leave() that band is gone.
    user.note(user.note());
    user.leave();
    for (const char* command : {"PRINT WAVE-SPECTRUM *", "PRINT RESPONSE-VARIABLE HEAVE 90", "PRINT DATA-SET"})
      user.type(command);
    user.note(user.printed());
    user.choose("File", "Exit");
  });
  // 1 is how the program ends after File/Exit; a crash would give more than 128.
  EXPECT_EQ(run.code, 1);
  for (const char* shown : {"a record W1MOTION cannot be read", "W1       4.000E+00", "HEAVE      90.00", "BODY1"})
    EXPECT_TRUE(contains(run.notes, shown)) << shown << run.notes;
  // SHIP.TOB gives BODY1; a BODY2 would be left over from the damaged file.
  EXPECT_FALSE(contains(run.notes, "BODY2")) << run.notes;
}
