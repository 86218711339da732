// What a journal must do: the commands that it holds, typed again, give the application the same values and the same
// journal. Values that look like words of line mode are the hard part.

#include "base/text.h"
#include "environment/buffer/values.h"
#include "environment/linemode_fixture.h"
#include "tools/tempdir.h"

#include <gtest/gtest.h>

namespace {

// Runs commands as typed, runs the journal they left, and compares the values and journals of
// both. Each run starts from a reset state, registers callbacks that fill the lists, types its
// lines and reads the journal back. PCSHOW, the accept callback of each dialog, records what the
// application got as one string per command. At the end of a run the dialog of the first line is
// logged once more as if accepted in a window, which gives a third set of commands to run.
constexpr std::string_view menu = R"(DEMO:
DefineList "Object" Ident "Objects" Type "Text" CbkFil FILOBJ
DefineList "Node" Ident "Nodes" Type "Name" CbkFil FILNOD
DefineList "Period" Ident "Periods" Type "Real" CbkFil FILPER
MenuBar {
  PullDownMenu "Set" ActTxt "Set" {
    DialogBox "Field" ActTxt "+Fie" {
      Text "Title" Ident "Title"
      Filename "File" Ident "File"
      FinalButtons CbkAcc PCSHOW Action ("OK") }
    DialogBox "List" ActTxt "+Lis" {
      ListBox "Object" Ident "Object" List "Objects"
      ListBox "Period" Ident "Period" List "Periods"
      FinalButtons CbkAcc PCSHOW Action ("OK") }
    DialogBox "Many" ActTxt "+Man" {
      MListBox "Objects" Ident "Chosen" List "Objects"
      FinalButtons CbkAcc PCSHOW Action ("OK") }
    DialogBox "Nodes" ActTxt "+Nod" {
      MListBox "Nodes" Ident "Chosen" List "Nodes"
      FinalButtons CbkAcc PCSHOW Action ("OK") }
    DialogBox "Periods" ActTxt "+Per" {
      MListBox "Periods" Ident "Chosen" List "Periods"
      FinalButtons CbkAcc PCSHOW Action ("OK") }
    DialogBox "Table" ActTxt "+Tab" {
      Matrix ("Factors","Name","Value") Ident ("FacNam","FacVal") Type ("Text","Real")
      FinalButtons CbkAcc PCSHOW Action ("OK") }
    DialogBox "Names" ActTxt "+Nam" {
      Matrix ("Names","Name") Ident "Names" Type "Name"
      FinalButtons CbkAcc PCSHOW Action ("OK") }
    DialogBox "Depths" ActTxt "+Dep" {
      Matrix ("Depths","Depth") Ident "Depths" Type "Double" Bounds [0:1000]
      FinalButtons CbkAcc PCSHOW Action ("OK") }
    DialogBox "Notes" ActTxt "+Not" {
      TextEdit "Notes" Ident "Notes"
      FinalButtons CbkAcc PCSHOW Action ("OK") }
    DialogBox "Emptied" ActTxt "+Emp" CbkUpd PCNONE {
      MListBox "Nodes" Ident "Chosen" List "Nodes" AppDef
      Matrix ("Depths","Depth") Ident "Depths" Type "Double" AppDef
      FinalButtons CbkAcc PCSHOW Action ("OK") }
  }
}
)";

// Values that collide with the syntax: ONLY, IN and end read as words, A* as a pattern, 007 and
// 1E3 as numbers, and x) and <<< contain signs. Alpha and Alpine share a beginning, so Alp* finds
// both.
const StrList objects = {"ONLY",    "IN",  "Alpha", "Alpine", "A*", "end", "It's",
                         "'quoted", "a b", "007",   "1E3",    "x)", "<<<"};

class JournalRoundTrip : public LineModeTest {
protected:
  struct Run {
    StrList values;     // what the application got from each command
    StrList journal;    // the commands in the journal
    StrList fromWindow; // the same, had the last command been given in a window
  };

  // Starts from nothing each time. A test compares the results of several calls, so nothing of an
  // earlier one may carry over.
  Run run(const StrList& lines) {
    reset();
    GlJnlReset();
    GlTtyReset();
    Run result;
    callback("FILOBJ", [](GlActionText) { return XSPTVC("Objects", objects), GlCbkDone; });
    callback("FILNOD", [](GlActionText) { return XSPTVC("Nodes", {"N1", "N2", "IN", "10", "20"}), GlCbkDone; });
    // The last number has more digits than its text form, 0.199547. Typing 0.2, the number rounded
    // to three digits, has to find it.
    callback("FILPER", [](GlActionText) {
      return XSPRVC("Periods", std::array{90.0f, 9.0f, 0.3f, 0.19954678f}), GlCbkDone;
    });
    // Takes away both variables, so that the AppDef items of the dialog "Emptied" do not start
    // with what an earlier command left.
    callback("PCNONE", [](GlActionText) { return GlAiDelete("Chosen"), GlAiDelete("Depths"), GlCbkDone; });
    callback("PCSHOW", [&](GlActionText) {
      std::string all;
      // Values come in the order of these keys, not in that of the typed rows: a table gives all
      // its names first, as in [b c][LIST][2.0][3.0]. A key that the dialog does not set adds
      // nothing.
      for (std::string_view key :
           {"Title", "File", "Object", "Period", "Chosen", "FacNam", "FacVal", "Names", "Depths", "Notes"})
        for (const std::string& value :
             XSGTYP(key) == "TXT" || XSGTYP(key) == "TVC" ? XSGTVC(key).value : numbers(key))
          all += "[" + value + "]";
      result.values.push_back(all);
      return GlCbkDone;
    });
    start(menu);
    GlJnlReopen("run.jnl", true);
    for (const std::string& line : lines) {
      // The line end must not become part of the last value: run/one is expected without it.
      type(line + "\r\n");
      EXPECT_EQ(shown(), "") << line;
    }
    EXPECT_TRUE(GlTtyAtRoot());
    result.journal = written("run.jnl");
    // By now written() has closed run.jnl and read it, so the dialog is logged to window.jnl
    // alone. The items still hold the values of the last command, and these are what is logged.
    GlJnlReopen("window.jnl", true);
    logDialogOf(lines.front());
    result.fromWindow = written("window.jnl");
    return result;
  }

  // "SET FIELD ..." is the dialog "Field" of the menu "Set".
  static void logDialogOf(std::string_view command) {
    // Turns the second word into a menu title: FIELD becomes "F" and "ield". The command needs at
    // least two words, and this spelling fits only titles of one word with one capital.
    const std::string word = splitWords(command)[1];
    logAccepted(item(word.substr(0, 1) + StrLowerDup(word.substr(1)), &item("Set")));
  }

  static StrList written(const std::string& file) {
    // Closed before reading, so that nothing is still waiting to be written.
    GlJnlClose();
    return splitLines(journalCommands(file));
  }

  static StrList numbers(std::string_view key) {
    // Doubles are read as such and lose no digits by way of Real. Everything else that is not text
    // is read as Real.
    if (XSGTYP(key) == "DVC") return GlAiGetVecAsText(GlFieldType::Double, key).value;
    return GlAiGetVecAsText(GlFieldType::Real, key).value;
  }

  TempDir dir;
};

struct Case {
  std::string typed;
  std::string value;
  // Empty where the exact wording is not checked, only that both runs agree.
  std::string journal;
};

} // namespace

TEST_F(JournalRoundTrip, GivesTheSameValuesAndTheSameJournal) {
  // The rows give the typed command, the values and the journal. In the DEPTHS row with OVER, 0.98
  // finds 0.979999 and replaces it by 1, then 5.63 finds 5.625 and removes it; 1 and 7 remain, and
  // the journal names the numbers found, not those typed. In MANY, A* also takes "a b", as case
  // does not count, while the quoted 'A*' takes only the value of that name. In NAMES, N3 goes in
  // before N2.
  const std::vector<Case> cases = {
      {"SET FIELD 'a b' run/one", "[a b][run/one]", "SET FIELD 'a b' run/one"},
      {"SET FIELD 'END' ''", "[END][]", "SET FIELD 'END' ''"},
      // A list box puts the full value in place of the word.
      {"SET LIST alph 9", "[Alpha][9.0]", "SET LIST Alpha 9.0"},
      {"SET LIST 'ONLY' 90", "[ONLY][90.0]", "SET LIST ONLY 90.0"},
      {"SET LIST 'A*' .3", "[A*][0.3]", "SET LIST 'A*' 0.3"},
      {"SET LIST 'end' 0.3", "[end][0.3]", "SET LIST 'end' 0.3"},
      {"SET LIST '<<<' 0.3", "[<<<][0.3]", "SET LIST '<<<' 0.3"},
      {"SET LIST '''quo' 0.3", "['quoted][0.3]", "SET LIST '''quoted' 0.3"},
      {"SET LIST It's 0.3", "[It's][0.3]", "SET LIST It's 0.3"},
      {"SET LIST 007 0.3", "[007][0.3]", "SET LIST 007 0.3"},
      // Selections: patterns stay patterns, values that read like actions are quoted.
      {"SET MANY A*", "[Alpha][Alpine][A*][a b]", "SET MANY INCLUDE A*"},
      {"SET MANY 'A*'", "[A*]", "SET MANY INCLUDE 'A*'"},
      {"SET MANY in", "[IN]", "SET MANY INCLUDE 'in'"},
      {"SET MANY ( 007 1E3 exc 007 )", "[1E3]", "SET MANY ( INCLUDE 007 1E3 EXCLUDE 007 )"},
      {"SET NODES ( GROUP 10 20 10 EXCL 20 N* )", "[10]", "SET NODES ( INCLUDE GROUP 10 20 10 EXCLUDE 20 N* )"},
      // Numbers with other digits than the list shows are those of the list.
      {"SET LIST Alpha 0.2", "[Alpha][0.199547]", "SET LIST Alpha 0.199547"},
      {"SET PERIODS ( 0.19954678 9 )", "[9.0][0.199547]", "SET PERIODS ( INCLUDE 0.199547 9 )"},
      {"SET DEPTHS ( 5.625 0.979999 7 OVER 0.98 1 EXC 5.63 )", "[1.0][7.0]",
       "SET DEPTHS ( INCLUDE 5.625 0.979999 7 OVERWRITE 0.979999 1 EXCLUDE 5.625 )"},
      // Tables.
      {"SET TABLE 'IN' 1.5", "[IN][1.5]", "SET TABLE INCLUDE 'IN' 1.5"},
      {"SET TABLE ( a 1 'b c' 2 EXC a* * INCL 'LIST' 3 )", "[b c][LIST][2.0][3.0]", ""},
      {"SET NAMES ( ONLY N1 N2 INS N2 N3 )", "[N1][N3][N2]", "SET NAMES ( ONLY N1 N2 INSERT-BEFORE N2 N3 )"},
      {"SET DEPTHS GROUP 0 0.3 0.1", "[0.0][0.1][0.2][0.3]", "SET DEPTHS INCLUDE GROUP 0 0.3 0.1"},
      {"SET NOTES ( 'first line' ')' )", "[first line][)]", "SET NOTES ( 'first line' ')' )"},
  };
  for (const Case& test : cases) {
    SCOPED_TRACE(test.typed);
    const Run first = run({test.typed});
    EXPECT_EQ(first.values, StrList{test.value});
    if (!test.journal.empty()) {
      EXPECT_EQ(first.journal, StrList{test.journal});
    }
    const Run second = run(first.journal);
    EXPECT_EQ(second.values, first.values);
    EXPECT_EQ(second.journal, first.journal);
    // A window may put the same choice into other words, so only the values are compared here.
    EXPECT_EQ(run(first.fromWindow).values, first.values) << first.fromWindow.front();
  }
}

// Words that were taken back, and commands that were given up, leave nothing behind.
TEST_F(JournalRoundTrip, ForgetsWhatWasTakenBack) {
  // Four commands end in ".." and give no values, so five remain. In the third line "<<<" takes
  // back x, and f 5 follows d 4. In the first complete SET MANY, Alp* takes Alpha and Alpine,
  // "<<<" takes back EXCL so that 007 is included, and the second EXCL reaches past the remark to
  // Alpha on the next line: Alpine and 007 remain. In the last SET MANY, ONLY takes the place of
  // EXCL.
  const StrList lines = {"SET TABLE ( a 1 b 2 .. ",
                         "SET TABLE c 3",
                         "SET TABLE ( d 4 x <<< f 5 )",
                         "SET TABLE ( OVERW c 3 f 6 .. ",
                         "SET MANY ( A* ..",
                         "SET MANY ( Alp* EXCL <<< 007 EXCL % why",
                         "Alpha )",
                         "SET MANY EXCL % no",
                         "ONLY IN",
                         "SET NOTES ( a b ..",
                         "SET NOTES ( c )"};
  const Run first = run(lines);
  EXPECT_EQ(first.values, (StrList{"[c][3.0]", "[c][d][f][3.0][4.0][5.0]", "[Alpine][007]", "[IN]", "[c]"}));
  const Run second = run(first.journal);
  EXPECT_EQ(second.values, first.values);
  EXPECT_EQ(second.journal, first.journal);
}

// The journal has the inserted command first.
TEST_F(JournalRoundTrip, GivesAnInterruptedCommandTheValuesThatItHad) {
  // Written after the inserted command, Alp* would be matched later than it was typed. The journal
  // therefore has the values already found, under ONLY.
  const Run first = run({"SET MANY ( Alp* # SET FIELD x y", "007 )"});
  EXPECT_EQ(first.journal, (StrList{"SET FIELD x y", "SET MANY ( ONLY Alpha Alpine 007 )"}));
}

// The commands of a loop go on with what the one before left in a list; typed alone, each finds the list as the
// application sets it up.
TEST_F(JournalRoundTrip, WritesACommandOfALoopSoThatItStandsAlone) {
  // The first command selects N1 and N2 and enters 5. The second drops N1 and adds 6, and the
  // third takes both as they are. Replayed alone, EXCL N1 would find an empty selection, so the
  // journal states the whole result instead: ONLY N2 and ONLY 5 6.
  const Run first = run({"SET EMPTIED LOOP N* 5 ( EXCL N1 ) 6 : : END"});
  EXPECT_EQ(first.values, (StrList{"[N1][N2][5.0]", "[N2][5.0][6.0]", "[N2][5.0][6.0]"}));
  EXPECT_EQ(first.journal, (StrList{"SET EMPTIED INCLUDE N* INCLUDE 5", "SET EMPTIED ( ONLY N2 ) ( ONLY 5 6 )",
                                    "SET EMPTIED ( ONLY N2 ) ( ONLY 5 6 )"}));
  EXPECT_EQ(run(first.journal).values, first.values);
}
