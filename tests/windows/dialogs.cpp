// Dialogs, filled and accepted as a user does it, and what the journal makes of it.

#include "environment/base/text.h"
#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/texts.h"
#include "windows/windowrun.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace {

const std::vector<std::string> newHull{"/NAME=HULL", "/STATUS=NEW"};

// What a run of these commands says and prints, without the banner and the prompts.
std::string printedBy(const std::string& commands) {
  std::string out = runProgram({"-L", "/NAME=AGAIN", "/STATUS=NEW"}, commands + "\nEXIT\n").out;
  out.erase(0, out.find("\n# "));
  for (size_t at; (at = out.find("# ")) != std::string::npos;) out.erase(at, 2);
  return out;
}

} // namespace

// The dialog gives the command that a user of line mode types. A wrong number is told beside its field, and costs
// nothing else that was given.
TEST(Dialogs, CreateAWaveSpectrum) {
  TempDir dir;
  const std::string print = "PRINT WAVE-SPECTRUM JS1";
  const WindowRun run = runInWindow(newHull, [&](WindowUser& user) {
    user.choose("Create", "Wave Spectrum");
    user.fill("Name", "js1");
    user.fill("Description", "It's a test");
    user.pick("Spectrum Type", "JONSWAP");
    user.pick("Single or Full Range", "Single");
    user.pick("Parameters", "Hs Tz");
    user.fill("Hs", "4");
    user.fill("Tz", "-8");
    user.click("OK");
    user.note(user.dialog() + ": " + user.note());
    user.fill("Tz", "8");
    user.note("[" + user.note() + "]");
    user.note(user.shown("Name") + ", " + user.shown("Hs") + ", " + user.shown("Gamma"));
    user.click("OK");
    user.note("[" + user.dialog() + "]");
    user.type(print);
    user.note(user.printed());
    user.choose("File", "Exit");
  });
  EXPECT_TRUE(
      run.notes.starts_with("Create Wave Spectrum: Tz: -8 is too small. It must be > 0.0.\n[]\nJS1, 4, 3.3\n[]\n"))
      << run.notes;
  const std::string row = "JS1      4.000E+00   8.000";
  EXPECT_TRUE(contains(run.notes, row)) << run.notes;

  const std::string typed =
      printedBy("CREATE WAVE-SPECTRUM JS1 'It''s a test' JONSWAP SINGLE HS-TZ 4 8 3.3 0.07 0.09\n" + print);
  EXPECT_TRUE(contains(typed, row)) << typed;
  EXPECT_EQ(printedBy(readFile("HULL.JNL")), typed);
}

// Whatever can be chosen from the menus gives commands that line mode takes, with the same outcome.
TEST(Dialogs, AllGiveCommandsThatCanBeReplayed) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [&](WindowUser& user) {
    for (const char* line :
         {"DEFINE FREQUENCY-RANGE 0.2 2.0", "CREATE WAVE-SPECTRUM PM1 '' PIERSON-MOSKOWITZ SINGLE 5 8",
          "CREATE RESPONSE-VARIABLE HEAVE '' USER-SPECIFIED 100 ( 0 0.2 1 0 0 2 0.1 0 )",
          "CREATE RESPONSE-SPECTRUM HEAVE 0 PM1 NONE", "CREATE SPECIFIC-POINT BOW '' 60 0 5",
          "CREATE WAVE-SPREADING-FUNCTION COS2 '' COSINE-POWER 2",
          "CREATE WAVE-STATISTICS SEAS '' SCATTER-DIAGRAM PROBABILITY ( 1 5 0.4 3 7 0.6 )",
          "ASSIGN WAVE-STATISTICS 0 SEAS", "ASSIGN WAVE-DIRECTION-PROBABILITY 0 1"})
      user.type(line);
    for (bool deletes : {false, true})
      for (const std::string& entry : user.entries()) {
        const std::string menu = entry.substr(0, entry.find('/'));
        if (menu == "File" || menu == "Help" || menu == "Debug" || (menu == "Delete") != deletes) continue;
        user.choose(menu, entry.substr(menu.size() + 1));
        if (user.dialog().empty()) continue;
        const std::string before = readFile("HULL.JNL"), refusal = user.accept();
        user.note(entry + (readFile("HULL.JNL") != before ? "" : ": " + refusal));
      }
    writeFile("printed", user.printed());
    user.choose("File", "Exit");
  });
  EXPECT_GT(std::ranges::count(run.notes, '\n'), 60);
  EXPECT_FALSE(contains(run.notes, ": \n")) << run.notes; // what is refused is told

  const std::string replayed = printedBy(readFile("HULL.JNL"));
  size_t at = 0;
  for (const std::string& line : splitLines(readFile("printed"))) {
    const size_t found = replayed.find(line, at);
    ASSERT_NE(found, std::string::npos) << line << "\n--- after ---\n" << replayed.substr(at, 2000);
    at = found + line.size();
  }
}
