// Dialogs, filled and accepted as a user does it, and what the journal makes of it.

#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/texts.h"
#include "windows/windowrun.h"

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
