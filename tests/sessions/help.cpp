// The Help and Debug menus, the calculator, and a parent process, as their users see them.

#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <gtest/gtest.h>
#include <sstream>

namespace {

// Drives the program through its prompts and compares what it writes with exact text. The fixture
// puts a small menu, demo.mnu, in its folder; run() names that file in the options, sends the
// typed lines and returns exit code, output and error text as a Session. A test that needs another
// menu overwrites demo.mnu before it calls run(). The HelpTexts tests ask about the commands of
// the program itself, so they start it without this menu.
class HelpSession : public testing::Test {
protected:
  HelpSession() {
    writeFile("demo.mnu", R"(DEMO:
MenuBar {
  PullDownMenu "Print" ActTxt "Pri" { DialogBox "Short Term" ActTxt "+STS" {
    Integer "Count" Ident "Cnt" Default "3"
    FinalButtons CbkAcc CBKMsgOK Action ("OK") } }
  PullDownMenu "Debug" Obsolete {
    MenuButton "Visible" ActTxt "Dbg+Vis" CbkAcc GlDebugVisCbk Nolog
    DialogBox "Callback" ActTxt "Dbg+Cbk" CbkUpd GlDebugCbkCbk {
      OptionMenu "Header" Ident "Header" AppDef { OptionButton "Off" OptionButton "Error" OptionButton "All" }
      OptionMenu "XS" Ident "XSPr" AppDef { OptionButton "Off" OptionButton "Error" OptionButton "All" }
      OptionMenu "Dump" Ident "Buffer" AppDef { OptionButton "Off" OptionButton "From Glimra" }
      FinalButtons CbkAcc GlDebugCbkCbk Action ("OK") } }
  MenuButton "Exit" CbkAcc CBKDumOK Exit Nolog
})");
  }

  // Options passed by a caller replace the default -L, and the menu file is added in either case.
  static Session run(std::string_view input, std::vector<std::string> options = {"-L"}) {
    options.push_back("/MENUFILE=demo.mnu");
    return runProgram(options, input);
  }

  TempDir dir;
};

TEST_F(HelpSession, ShowsItsPages) {
  for (std::string_view page :
       {"ABOUT-TORVA", "ABOUT-HELP", "SUPPORT", "COMMAND-INPUT-FILE", "LINE-MODE COMMANDS", "LINE-MODE DEFAULTS",
        "LINE-MODE SELECTING", "LINE-MODE OTHER-FACILITIES", "PROGRAMMING-MODE OVERVIEW",
        "PROGRAMMING-MODE EXPRESSIONS", "PROGRAMMING-MODE BUILT-IN", "PROGRAMMING-MODE VARIABLES"}) {
    const Session session = run("$ myvar=1\nHELP " + std::string(page) + "\nEXIT\n");
    EXPECT_EQ(session.code, 0);
    EXPECT_EQ(session.err, "") << page;
    const std::string dashes = "     " + std::string(70, '-') + "\n# ";
    EXPECT_TRUE(session.out.ends_with(dashes)) << page << session.out;
    EXPECT_EQ(session.out.find("# #      ---"), 0u) << page << session.out;
    // Comparing the two truth values tests both ways: the name stands on the page of variables and
    // on none of the other eleven.
    EXPECT_EQ(session.out.find("myvar") != std::string::npos, page == "PROGRAMMING-MODE VARIABLES");
  }
  const Session web = run("HELP STATUS-LISTS\nEXIT\n");
  EXPECT_TRUE(contains(web.err, "No web address is configured"));
}

TEST_F(HelpSession, ShowsTheEntriesOfTheHelpFile) {
  // Two entries share a key that differs in case, and their texts come out as one page. The text
  // before the first key, that for windows, the comment and ..NO MORE.. must be absent from it.
  writeFile("DEMO.hlp", R"(not in an entry
..KEY.. Top
..HEADER..
..ONLYGRAPHICS..
for windows
..ONLYLINE..
for line mode
..ONLYOFF..
% a comment
for both
..KEY.. Size
..KEY..top
..SUBHEADER.. More
..NO MORE..
)");
  writeFile("demo.mnu", R"(DEMO: MenuBar HelpKey "Top" {
  DialogBox "Sea" { Integer "Count" Ident "Cnt" Default "3" HelpKey "TOP" FinalButtons Action ("OK") }
  MenuButton "Exit" CbkAcc CBKDumOK Exit Nolog })");
  const std::string page = "     " + std::string(70, '-') + "\n     for line mode\n     for both\n     ----  More\n";
  EXPECT_EQ(run("HELP OVERALL\nSEA\n??\n3\nEXIT\n").out, "# " + page + "# Count? /3/" + page + "Count? /3/# ");
}

// The program's own texts are found beside the build, from any folder.
TEST(HelpTexts, ExplainWhatIsAskedFor) {
  const TempDir dir;
  const auto answer = [](const std::string& typed) {
    return runProgram({"-L", "/NAME=HULL", "/STATUS=NEW"}, typed + "\n??\n..\nEXIT\n").out;
  };
  const std::string hs = answer("CREATE WAVE-SPECTRUM S1 ' ' PIERSON-MOSKOWITZ SINGLE");
  const size_t text = hs.find("Hs?      Significant wave height, in m"), rules = hs.find(" numerical input ---");
  EXPECT_LT(text, rules) << hs;
  // EXPECT_LT alone would pass if the rules were missing, since npos is the largest size_t.
  EXPECT_NE(rules, std::string::npos) << hs;
  // Choices and columns stand below their names.
  EXPECT_TRUE(contains(answer("CREATE WAVE-SPECTRUM S1 ' '"), "     ----  JONSWAP\n     A wind sea that"));
  EXPECT_TRUE(contains(answer("CREATE WORKABILITY W1 ' '"), "     ----  ALLOWABLE-LEVEL\n     The highest "));
}

TEST(HelpTexts, HaveExamplesThatWork) {
  const TempDir dir;
  std::filesystem::copy(examplesFolder() / "year", "year");
  std::string commands = "FILE READ WAMIT-RESULTS year/ YEAR\n"
                         "CREATE WAVE-SPECTRUM PM ' ' PIERSON-MOSKOWITZ FULL-RANGE 4 12 1\n";
  for (int direction = 0; direction < 360; direction += 45)
    commands += "ASSIGN WAVE-STATISTICS " + std::to_string(direction) + " KAL-NA\n";
  std::istringstream texts(readFile(examplesFolder() / "../docs/quarnelo.hlp"));
  constexpr size_t roomInWindow = 70;
  int examples = 0;
  for (std::string line; std::getline(texts, line);) {
    EXPECT_TRUE(line.size() <= roomInWindow || line.starts_with('%')) << line;
    if (line.starts_with(' ')) commands += line + "\n", examples++;
  }
  // Without this a help file with no indented lines would pass as well.
  EXPECT_GT(examples, 5);
  const Session session = runProgram({"-L", "/NAME=HULL", "/STATUS=NEW"}, commands + "EXIT\n");
  EXPECT_EQ(session.err, "") << commands;
  EXPECT_EQ(session.code, 1);
}

TEST_F(HelpSession, ACommandFileReachesTheHiddenDebugMenu) {
  // Typed at the prompt, the command leads to code 2; the same words in a command file are
  // accepted.
  EXPECT_EQ(run("DEBUG VISIBLE\n").code, 2);
  writeFile("debug.jnl", "DEBUG VISIBLE\n");
  const Session session = run("@debug.jnl\nDEBUG CALLBACK ALL OFF OFF\nPRI SH-T 5\nEXIT\n");
  EXPECT_EQ(session.err, "");
  EXPECT_TRUE(contains(session.out, "Setting Callback Header Debug option to: All\n")) << session.out;
  // The action text is put together on the way down: Pri of the menu, +STS of the dialog box, and
  // +Acc when it is accepted.
  EXPECT_TRUE(contains(session.out, "Calling: CBKMsgOK(Pri+STS+Acc)\n")) << session.out;
}

TEST_F(HelpSession, AParentReadsPromptsAndLeavesATrace) {
  const Session session = run("PRI SH-T 5\nEXIT\n", {"/PARENT-NETADDR=17", "/PARENT-NODE=A", "/NETDBG"});
  EXPECT_EQ(session.out, "# Action text: Pri+STS+Acc\n  Prompt :\n      # \n# ");
  EXPECT_EQ(session.code, 0);
  const std::string trace = readFile("17.dbg");
  EXPECT_TRUE(contains(trace, "PrTlkReceiveCommand cmd: PRI SH-T 5\n"));
  EXPECT_TRUE(trace.ends_with("PrTlkSendEvent exit, process not opened\n"));
}

TEST_F(HelpSession, AMenuWithAMistakeEndsTheProgram) {
  writeFile("demo.mnu", "DEMO:\nMenuBar {\nMenuButton \"Exit\" Exit NoLog\n}");
  const Session session = run("");
  EXPECT_EQ(session.code, 2);
  EXPECT_EQ(session.err, "NOTE: NoLog looks like Nolog, but uses different case.\nsyntax error\n"
                         "Error near line 4 in demo.mnu\n");
}

} // namespace
