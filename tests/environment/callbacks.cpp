#include "environment/items/dialogs.h"
#include "environment/linemode_fixture.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

struct GlWindow {};

TEST_F(LineModeTest, AChainedCallbackSeesTheBufferOfTheFirst) {
  start(R"(DEMO:
DefineList "Curves" Ident "Crv" Type "Name" CbkFil PCLIST ActTxt "Crv"
MenuBar { MenuButton "Do" ActTxt "Do" CbkAcc PCDO UpdateList "Crv" }
)");
  GlCbkStatus answer = GlCbkDone;
  int seen = 0;
  callback("PCDO", [&](GlActionText) {
    XSPINT("Kept", 7);
    XSPTXT("NextCallback", "PCNEXT");
    XSPTXT("NextAction", "Next");
    return answer;
  });
  callback("PCNEXT", [&](GlActionText) { return seen = XSGINT("Kept").value, GlCbkDone; });
  callback("PCLIST", [&](GlActionText) { return XSPTVC("Crv", {"B", "A"}), GlCbkDone; });

  type("DO");
  EXPECT_EQ(calls, (StrList{"Do+Acc", "Crv+Fil", "Next", "Crv+Fil"}));
  EXPECT_EQ(seen, 7);
  EXPECT_EQ(GlListValues(StrList{"Crv"}), (StrList{"A", "B"}));

  calls.clear();
  answer = GlCbkStop;
  type("DO");
  EXPECT_EQ(calls, (StrList{"Do+Acc"}));
}

TEST_F(LineModeTest, AnOpenDialogIsUpdatedBetweenChainedCallbacks) {
  start(R"(DEMO:
MenuBar { MenuButton "Do" ActTxt "Do" CbkAcc PCDO RefCopy DialogBox Wave }
Wave: { DialogBox "Wave" ActTxt "Wav" CbkUpd PCWAVE { Integer "N" Ident "N" } }
)");
  int seen = 0;
  callback("PCDO", [&](GlActionText text) {
    if (text == "Next") return seen = XSGINT("Kept").value, GlCbkDone;
    XSPINT("Kept", 7);
    XSPTXT("NextCallback", "PCDO");
    XSPTXT("NextAction", "Next");
    XSPTVC("UpdateDialog", {"Wave"});
    return GlCbkDone;
  });
  callback("PCWAVE", [&](GlActionText) { return GlCbkDone; });

  GlWindow window;
  GlDialogFind("Wave")->control = &window;
  GlItemActivate(GlCaller::window, item("Do"));
  EXPECT_EQ(calls, (StrList{"Do+Acc", "Wav+Upd", "Next"}));
  EXPECT_EQ(seen, 7);
}

TEST_F(LineModeTest, MovesTheValuesOfADialog) {
  start(R"(DEMO:
MenuBar { DialogBox "Wave" ActTxt "Wav" CbkUpd PCWAVE {
  Real "Height" Ident "Hs" AppDef
  Text "Title" Ident "Title" Default "none"
  FinalButtons CbkAcc PCWAVE Action ("OK") } }
)");
  std::string seen;
  callback("PCWAVE", [&](GlActionText text) {
    if (text.ends_with("+Upd")) {
      XSPREA("Hs", 2.5f);
      XSPTXT("Title", "ignored"); // the application does not own this value
    } else {
      seen = XSGTXT("Title").value + std::to_string(static_cast<int>(XSGREA("Hs").value * 10));
    }
    return GlCbkDone;
  });
  EXPECT_EQ(type("WAVE"), "Height? /2.5/");
  EXPECT_EQ(type(":"), "Title? /none/");
  EXPECT_EQ(type("'a sea'"), "# ");
  EXPECT_EQ(seen, "a sea25");
}

TEST_F(LineModeTest, AnEntryWithValidateCanBeHidden) {
  start(R"(DEMO:
MenuBar { PullDownMenu "Set" ActTxt "Set" CbkUpd DACSET {
  DialogBox "Graph" Ident "Graph" Validate { Integer "N" Ident "N" }
  DialogBox "Title" Ident "Title" Validate { Integer "N" Ident "N" } } }
)");
  callback("DACSET", [&](GlActionText) {
    for (std::string_view key : {"Graph", "Title", "Gone"})
      if (XSTEST("IDENT", key)) XSPVAL(key, key == "Graph" ? 0 : -1);
    return GlCbkDone;
  });
  type("SET ?");
  EXPECT_EQ(shown(), "\n     TITLE   \n\n");
}

TEST_F(LineModeTest, ARefusedCallbackAsksAgainOrGivesUp) {
  start(R"(DEMO:
MenuBar { DialogBox "Wave" ActTxt "Wav" {
  Text "Name" Ident "Name" ActTxt "+Nam" CbkAcc PCWAVE
  Integer "N" Ident "N"
  Integer "M" Ident "M"
  FinalButtons CbkAcc PCWAVE Action ("OK") } }
)");
  int levels = 1;
  callback("PCWAVE", [&](GlActionText text) {
    if (text == "Wav+Nam+Acc" && XSGTXT("Name").value != "taken") return GlCbkDone;
    if (text == "Wav+Acc" && XSGINT("M").value > 0) return GlCbkDone;
    if (levels > 0) XSNTRY(levels);
    return GlCbkStop;
  });
  EXPECT_EQ(type("WAVE taken 1 1"), "Name? "); // the rest of the line is dropped
  EXPECT_EQ(type("free 1 0"), "M? ");
  levels = 2;
  EXPECT_EQ(type("0"), "N? ");
  EXPECT_EQ(type("1 1"), "# ");
  levels = 0;
  EXPECT_EQ(type("WAVE free 1 0"), "# ");
}

TEST_F(LineModeTest, AppliesTheDirectivesOfACallback) {
  TempDir dir;
  start("DEMO: MenuBar { MenuButton \"Do\" ActTxt \"Do\" CbkAcc PCDO MenuButton \"Late\" IfFlag \"Ready\" }");
  callback("PCDO", [&](GlActionText) {
    XSSFLG("Ready");
    XSSSTA("Busy");
    XSPTXT("JnlFilename", "new.jnl");
    XSPINT("JnlOverwrite", 1);
    XSPTXT("JnlTextReplace", "LATE");
    return GlCbkDone;
  });
  type("DO");
  EXPECT_EQ(GlAppFlags(), (StrList{"Ready"}));
  EXPECT_EQ(GlAppStates(), (StrList{"Busy"}));
  GlJnlClose();
  const std::string journal = readFile("new.jnl");
  EXPECT_TRUE(contains(journal, "\nLATE\n")) << journal;
  EXPECT_FALSE(contains(journal, "\nDO\n")) << journal;
}

TEST_F(LineModeTest, AClickOnExitEndsTheProgramWhateverItsCallbackAnswers) {
  start("DEMO: MenuBar { MenuButton \"Exit\" ActTxt \"Bye\" CbkAcc CBKMsgErr Exit }");
  EXPECT_EXIT(GlItemActivate(GlCaller::window, item("Exit")), testing::ExitedWithCode(0), "");
}

TEST_F(LineModeTest, TellsOfCallbacksThatAreMissing) {
  start("DEMO: MenuBar { MenuButton \"Do\" ActTxt \"Do\" CbkAcc PCDO }");
  type("DO");
  EXPECT_EQ(shown(), "Unknown: PCDO(Do+Acc). Not installed.\n");
}

// What the user cannot choose needs no list, and a list that would be empty must not end the command.
TEST_F(LineModeTest, ListsOfChoicesThatCannotBeMadeAreNotFilled) {
  start(R"(DEMO:
MenuBar "# " SetState "Warm" { DialogBox "Wave" ActTxt "Wav" CbkUpd PCWAVE {
  RadioBox "Kind" Ident "Kind" AppDef {
    RadioButton "Sea" Ident "Sea" Validate { ListBox "Name" Ident "SeaN" ActTxt "+Sea" CbkFil PCWAVE Type "Name" }
    RadioButton "Swell" Ident "Swell" Validate { ListBox "Name" Ident "SwN" ActTxt "+Swl" CbkFil PCWAVE Type "Name" }
    RadioButton "Ice" IfState "Cold" { ListBox "Name" Ident "IceN" ActTxt "+Ice" CbkFil PCWAVE Type "Name" } }
  FinalButtons CbkAcc PCWAVE Action ("OK") } }
)");
  callback("PCWAVE", [&](GlActionText text) {
    if (text.ends_with("+Fil")) return XSPTVC("SeaN", {"PM"}), text == "Wav+Sea+Fil" ? GlCbkDone : GlCbkStop;
    XSPVAL("Sea", -1);
    XSPVAL("Swell", 1);
    return XSPTXT("Kind", "Sea"), GlCbkDone;
  });
  EXPECT_EQ(type("WAVE"), "Kind? /SEA/");
  EXPECT_EQ(calls, (StrList{"Wav+Upd", "Wav+Sea+Fil"}));
}
