/*
 * Drives the settings dialogs through DACSET, as the menu would: a test puts values into dialog
 * items, sends a callback name and reads back either the stored settings or the items. Names
 * ending in Upd fill the items from the settings, and names ending in Acc store the items, with 1
 * returned when a value is refused. Settings, items, print destinations and the remembered line
 * numbers are shared state outside the tests, so the fixture sets up the defaults first and resets
 * the rest at the end.
 */
#include "application/commands/set.h"
#include "database/settings_fixture.h"
#include "environment/buffer/binding.h"
#include "support/printing/pagemodel.h"
#include "support/printing/print.h"
#include "tools/texts.h"

namespace {

class SetDialogs : public Settings {
protected:
  // The print destinations are defined after PTINIT, and SCREEN is selected last, once it is
  // known.
  SetDialogs() {
    EXPECT_EQ(defaults(), 0);
    INIOPT();
    PTINIT(7);
    PTDDEF("FILE", 4, printToListing);
    PTDDEF("SCREEN", 6, printToScreen);
    PTDDEF("CSVFILE", 4, printToCsv);
    PTDSEL("SCREEN");
  }
  ~SetDialogs() override {
    resetSetDialogs();
    GlBindingReset();
    resetPrinting();
  }
};

} // namespace

TEST_F(SetDialogs, ChoicesAreStoredByTheirPlace) {
  XSPTXT("Fill", "");
  XSPINT("Col", 0);
  EXPECT_EQ(DACSET("Set+Gra+His+Upd"), 0);
  EXPECT_EQ(XSGALT("Fill").value, "Solid");
  EXPECT_EQ(XSGINT("Col").value, 20);
  XSPALT("Fill", "Hatched");
  EXPECT_EQ(DACSET("Set+Gra+His+Acc"), 0);
  // The stored number is the place in the list less a shift of 2, so 1 stands for the third
  // alternative.
  EXPECT_EQ(DAGEIC("GRA HIS FILL"), 1);
  XSPALT("Fill", "Striped");
  EXPECT_EQ(DACSET("Set+Gra+His+Acc"), 1);

  // An index of 9 points at place 9 + 2 = 11, beyond the list. The update reports this and returns
  // 1, but still leaves a valid choice in the item.
  DACHIC("GRA HIS FILL", 9);
  std::string text = told([] { EXPECT_EQ(DACSET("Set+Gra+His+Upd"), 1); });
  EXPECT_TRUE(contains(text, "KEY: GRA HIS FILL     IALT: 11     Stored index: 9     Shift: 2")) << text;
  EXPECT_EQ(XSGALT("Fill").value, "Hollow");
}

TEST_F(SetDialogs, AnAxisTakesLimitsOnlyWhenTheyAreFixed) {
  XSPALT("Limit", "Free");
  XSPDBL("Xmin", -2.5);
  XSPDBL("Xmax", 7.5);
  XSPALT("TitTyp", "Default");
  XSPTXT("Title", "Frequency");
  // With Free and Default the typed limits and title are ignored, and the settings keep 0 and the
  // empty text.
  EXPECT_EQ(DACSET("Set+Gra+Xax+Acc"), 0);
  EXPECT_EQ(DAGEDC("GRA X MIN"), 0.0);
  EXPECT_EQ(DAGETC("GRA X TITLE"), "");
  XSPALT("Limit", "Fixed");
  XSPALT("TitTyp", "Specified");
  EXPECT_EQ(DACSET("Set+Gra+Xax+Acc"), 0);
  EXPECT_EQ(DAGEIC("GRA X FIX/FR"), 1);
  EXPECT_EQ(DAGEDC("GRA X MIN"), -2.5);
  EXPECT_EQ(DAGERC("GRA X MAX"), 7.5f);
  EXPECT_EQ(DAGETC("GRA X TITLE"), "Frequency");
  // Accepting the X axis leaves the Y axis with its default.
  EXPECT_EQ(DAGEDC("GRA Y MAX"), 1.0);
}

TEST_F(SetDialogs, EachLineHasATypeAndAMarker) {
  XSPINT("LLiNo", 3);
  XSPALT("LType", "Dashed");
  XSPINT("MLiNo", 2);
  XSPALT("MType", "Star");
  XSPDBL("MSiz", 3.5);
  EXPECT_EQ(DACSET("Set+Gra+LOp+Acc"), 0);
  // Only the element of the line named in the dialog changes; -1 stays for lines that were never
  // set. The marker size below is one value for all lines.
  EXPECT_EQ(DAGEIA("GRA LIN L-TY", 1, 4).values, (std::vector<int>{-1, -1, 4, -1}));
  EXPECT_EQ(DAGEIA("GRA LIN M-TY", 1, 3).values, (std::vector<int>{-1, 8, -1}));
  EXPECT_EQ(DAGERC("GRA LIN M-SI"), 3.5f);
  XSPINT("LLiNo", 9);
  EXPECT_EQ(DACSET("Set+Gra+LOp+Upd"), 0);
  // The update goes by the line accepted last, 3, and overwrites the 9 that was typed but never
  // accepted.
  EXPECT_EQ(XSGINT("LLiNo").value, 3);
  EXPECT_EQ(XSGALT("MType").value, "Star");

  // A later session begins with line 1 and shows what it has.
  resetSetDialogs();
  DAPUIA("GRA LIN L-TY", std::vector{5});
  EXPECT_EQ(DACSET("Set+Gra+LOp+Upd"), 0);
  EXPECT_EQ(XSGALT("LType").value, "Dash Dot");
  EXPECT_EQ(DACSET("Set+Gra+LOp+Acc"), 0);
  EXPECT_EQ(DAGEIA("GRA LIN L-TY").first(), 5);
}

TEST_F(SetDialogs, DevicesAreChosenByName) {
  EXPECT_EQ(DACSET("Set+Plo+For+Fil"), 0);
  EXPECT_EQ(XSGTVC("Form").value, DWLDEV("HARDCOPY-LIST").names);
  XSCLRB();
  XSPTXT("Form", "postscript");
  // The name is matched without regard to case and stored as the number of the device.
  EXPECT_EQ(DACSET("Set+Plo+Acc"), 0);
  EXPECT_EQ(DAGEIC("PLOT DEVICE"), 90);
  EXPECT_EQ(DWLDEV("HARDCOPY-DEFAULT").name(), "POSTSCRIPT");
  XSPTXT("Form", "NONE-SUCH");
  EXPECT_EQ(DACSET("Set+Plo+Acc"), 1);

  // Replaces the check of which devices can be used. Device 1 passes it but is no hardcopy device,
  // so the list holds one name, and 72 is now refused.
  setDeviceTest([](int device) { return device == 90 || device == 1; });
  EXPECT_EQ(DWLDEV("HARDCOPY-LIST").names, std::vector<std::string>{"POSTSCRIPT"});
  EXPECT_EQ(DWLDEV("DEVICE-NAME", 72).status, -3);
}

TEST_F(SetDialogs, PrintsGoToTheFileThatIsNamed) {
  // Builds, prints and deletes the table on each call, so that the same name can be used again for
  // the next destination.
  auto print = [] {
    PTDACT();
    int table = PTTNEW("POINTS").index;
    PTTTIT(table, "Specific Points");
    PTFBEG(table);
    PTFDEF(table, 1, "Name", "Name of the specific point", "A");
    PTFEND(table);
    PTTEND(table);
    PTTPRT("POINTS");
    PTVTXT(table, 1, "P1");
    PTREND(table);
    PTTDEL("POINTS");
  };
  XSPALT("Dest", "File");
  XSPALT("Page", "Portrait");
  XSPINT("Nline", 24);
  XSPINT("Pline", 50);
  XSPTXT("Prfx", "");
  XSPTXT("Name", "first");
  EXPECT_EQ(DACSET("Set+Pri+Acc"), 0);
  print();
  XSPTXT("Name", "second");
  EXPECT_EQ(DACSET("Set+Pri+Acc"), 0);
  print();
  XSPALT("Dest", "Csv File");
  EXPECT_EQ(DACSET("Set+Pri+Acc"), 0);
  print();
  XSPALT("Dest", "Screen");
  EXPECT_EQ(DACSET("Set+Pri+Acc"), 0);
  EXPECT_TRUE(contains(told(print), "P1"));
  // A name given while prints go to the screen must be kept until the destination becomes File.
  XSPTXT("Name", "third"); // named before prints go there
  EXPECT_EQ(DACSET("Set+Pri+Acc"), 0);
  XSPALT("Dest", "File");
  EXPECT_EQ(DACSET("Set+Pri+Acc"), 0);
  print();
  XSPTXT("Name", " ");
  // A blank name is refused, and the stored one stays.
  EXPECT_EQ(DACSET("Set+Pri+Acc"), 1);
  EXPECT_EQ(DAGETC("FIL PRT NAME"), "third");
  // Comes before the files are read back, so that what was printed is in them.
  PTDCLA();
  for (const char* file : {"first.LIS", "second.LIS", "second.csv", "third.LIS"})
    EXPECT_TRUE(contains(readFile(file), "P1")) << file;
  // The page height is taken from Pline, 50, and not from Nline, 24.
  EXPECT_EQ(DAGEIC("PRINT PAG-HE"), 50);
}

TEST_F(SetDialogs, MenuEntriesCanBeChosenWhenTheirSettingSaysSo) {
  DACHIC("VLD SET PLOT", -1);
  XSPUND("Plot");
  XSPUND("Title");
  EXPECT_EQ(DACSET("Set+Upd"), 0);
  // The entry takes its state from the setting stored for it; Title has none set here and gives 0.
  EXPECT_EQ(GlAiValidState("Plot"), -1);
  EXPECT_EQ(GlAiValidState("Title"), 0);
  EXPECT_TRUE(contains(told([] { EXPECT_EQ(DACSET("Set+Xyz+Acc"), 1); }), "Callback to S/R DACSET is illegal"));
  // The Dis callbacks are passed on to DACSDI, which reports the error itself, so DACSET returns
  // 0.
  EXPECT_TRUE(contains(told([] { EXPECT_EQ(DACSET("Set+Dis+Hlp"), 0); }), "Callback to S/R DACSDI is illegal"));
}
