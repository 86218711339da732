/*
 * Checks the store of named settings: single values and arrays that are defined with a default,
 * read, changed, reset and deleted by key. Each test begins with the new database of the fixture,
 * so nothing carries over from one test to the next. A setting has to be defined before it is
 * changed, since a change of an unknown key is refused with a message. Where the setting functions
 * cannot show enough, the tables are read or written directly.
 */
#include "database/define.h"
#include "settings_fixture.h"
#include "tools/texts.h"

TEST_F(Settings, ANewDatabaseHoldsAllBuiltInOnes) {
  const auto stored = [&] { return rows("DIC") + rows("DRC") + rows("DDC") + rows("DCC") + rows("DIA"); };
  ASSERT_EQ(defaults(), 0);
  // The count over the five tables is kept for later: the second defaults() must neither add rows
  // nor put back a value changed in between.
  const int atFirst = stored();
  EXPECT_EQ(DAGEIC("DISP DEVICE"), 72);
  EXPECT_EQ(DAGEIC("PLOT DEVICE"), 13);
  EXPECT_EQ(DAGETC("FIL PLO NAME"), "HULL");

  DACHIC("PLOT DEVICE", 90);
  DACHTC("COMPANY NAME", "Acme Yard");
  DAPUIA("GRA LIN L-TY", std::vector<int>{4}, 3);
  ASSERT_EQ(defaults(), 0); // changes nothing
  EXPECT_EQ(DAGEIC("PLOT DEVICE"), 90);
  EXPECT_EQ(DAGETC("COMPANY NAME"), "Acme Yard");
  EXPECT_EQ(DAGEIA("GRA LIN L-TY", 3, 1).first(), 4);
  EXPECT_EQ(stored(), atFirst);
}

TEST_F(Settings, NamesOfFilesFollowTheModelUntilTheUserSetsThem) {
  for (const char* key : {"FIL PLO PRFX", "FIL PRT PRFX"}) ASSERT_EQ(DADFTC(key, "old/"), 0); // by an earlier version
  for (const char* key : {"FIL PLO NAME", "FIL PRT NAME"}) ASSERT_EQ(DADFTC(key, "HULL"), 0);
  db::Row row = db::find(db::Text("DCC.KEY"), "FIL PRT NAME");
  // Writes the current text past DACHTC, so that it differs from the default HULL. followModel
  // takes such a name as chosen: the prefix changes, TABLES stays.
  row.put(db::Text("DCC.CUR"), "TABLES");
  const std::string folder = std::string(100, 'd') + "/";
  followModel(folder + "BARGE");
  EXPECT_EQ(DAGETC("FIL PLO PRFX") + DAGETC("FIL PLO NAME"), folder + "BARGE");
  EXPECT_EQ(DAGETC("FIL PRT PRFX") + DAGETC("FIL PRT NAME"), folder + "TABLES");

  // An empty prefix differs from the one in force and counts as a choice. Setting BARGE, which the
  // model had given already, does not count, so that name goes on to SHIP.
  DACHTC("FIL PLO PRFX", ""); // the current folder
  DACHTC("FIL PLO NAME", "HULL");
  DACHTC("FIL PRT NAME", "BARGE"); // as it would be anyway
  followModel("new/SHIP");
  EXPECT_EQ(DAGETC("FIL PLO PRFX") + DAGETC("FIL PLO NAME"), "HULL");
  EXPECT_EQ(DAGETC("FIL PRT PRFX") + DAGETC("FIL PRT NAME"), "new/SHIP");
}

TEST_F(Settings, KeysCountInCapitalsAndByTheirFirstSixteenCharacters) {
  ASSERT_EQ(DADFTC("body name", "COMMON"), 0);
  ASSERT_EQ(DADFTC("BODY NAME  ", "other"), 0);
  EXPECT_EQ(DAGETC("Body Name"), "COMMON");
  ASSERT_EQ(DADFIC("RAINFLOW NOF STEPS", 14), 0);
  // Both keys begin with RAINFLOW NOF STE, their first 16 characters, so this defines the same
  // setting again; it answers 0 and leaves the 14.
  ASSERT_EQ(DADFIC("RAINFLOW NOF STEPS TIME", 0), 0);
  EXPECT_EQ(DAGEIC("RAINFLOW NOF STEPS TIME"), 14);
  EXPECT_TRUE(DAEXKY("TC", "body name"));
  EXPECT_FALSE(DAEXKY("IC", "body name"));
  EXPECT_FALSE(DAEXKY("CC", "body name"));
}

TEST_F(Settings, SomeReturnToTheirDefaultsWhenTheDatabaseIsOpenedAgain) {
  ASSERT_EQ(DADFIC("PAGE", 60, AtStart::reset), 0);
  ASSERT_EQ(DADFIC("FRAME", 0), 0);
  ASSERT_EQ(DADFTC("PROGRAM TITLE", "", AtStart::reset), 0);
  ASSERT_EQ(DADFDC("WIDTH", 0.8), 0);
  DACHIC("PAGE", 50);
  DACHIC("FRAME", 1);
  DACHTC("PROGRAM TITLE", std::string(100, 'x'));
  DACHDC("WIDTH", 0.1);
  EXPECT_EQ(DAGETC("PROGRAM TITLE"), std::string(80, 'x'));

  reopen();
  EXPECT_EQ(DAGEIC("PAGE"), 50);
  // Opening alone left PAGE at 50. resetAll touches just the settings defined with AtStart::reset,
  // so FRAME stays 1 until it is named itself.
  DARSIC(resetAll);
  DARSTC(resetAll);
  EXPECT_EQ(DAGEIC("PAGE"), 60);
  EXPECT_EQ(DAGEIC("FRAME"), 1);
  EXPECT_EQ(DAGETC("PROGRAM TITLE"), "");
  EXPECT_EQ(DAGEDC("WIDTH"), 0.1);
  DARSIC("FRAME");
  EXPECT_EQ(DAGEIC("FRAME"), 0);
}

TEST_F(Settings, AMissingKeyIsTold) {
  // The 7 is the answer for a key that does not exist, and the message shows the key as it was
  // typed, not in capitals.
  EXPECT_EQ(told([] { EXPECT_EQ(DAGEIC("no such $ key", 7), 7); }),
            "      DAGEIC: Attempt to get a non-existing Integer Value\n      DAGEIC: Key: no such $ key\n");
  std::string text = told([] { DACHRC("GRAVITY", 9.5f); });
  EXPECT_TRUE(contains(text, "DACHRC: Attempt to change a non-existing Real Value")) << text;
  EXPECT_TRUE(contains(text, "Value: 9.5")) << text;
  text = told([] { DACHTC("TITLE", "Sea trial"); });
  EXPECT_TRUE(contains(text, "DACHTC: Value: Sea trial")) << text;
  EXPECT_FALSE(DAEXKY("RC", "GRAVITY"));
}

TEST_F(Settings, ArraysGrow) {
  using Ints = std::vector<int>;
  // The elements are overwritten from the given position. From 4 on, the first three stay and the
  // array grows to seven; 0, and 9 as a position beyond the end, both append behind the fifth
  // without a gap.
  struct {
    int from;
    Ints expected;
  } const cases[] = {
      {1, {7, 8, 9, 6, 5}},
      {4, {1, 2, 3, 7, 8, 9, 6}},
      {0, {1, 2, 3, 4, 5, 7, 8, 9, 6}},
      {9, {1, 2, 3, 4, 5, 7, 8, 9, 6}},
  };
  for (const auto& each : cases) {
    DADEIA("LINES");
    ASSERT_EQ(DAPUIA("LINES", Ints{1, 2, 3, 4, 5}), 0);
    ASSERT_EQ(DAPUIA("lines", Ints{7, 8, 9, 6}, each.from), 0);
    EXPECT_EQ(DAGEIA("LINES").values, each.expected) << each.from;
  }

  DAPUIA("TEN", Ints{1, 2, 3, 4, 5, 6, 7, 8, 9, 10});
  // Nine elements stand from position 2 on; three are given back, and the status 6 counts those
  // left over.
  SettingArray<int> part = DAGEIA("TEN", 2, 0, 3);
  EXPECT_EQ(part.values, (Ints{2, 3, 4}));
  EXPECT_EQ(part.status, 6);
  EXPECT_EQ(DAGEIA("TEN", 9, 5).values, (Ints{9, 10}));
  EXPECT_EQ(DAGEIA("TEN", 11).status, 0);
  EXPECT_TRUE(DAGEIA("TEN", 11).values.empty());
  EXPECT_EQ(DAGEIA("ELEVEN").status, -1);

  ASSERT_EQ(DAPUTA("NAMES", std::vector<std::string>{"HEAVE", "", "ROLL"}), 0);
  EXPECT_EQ(DAGETA("NAMES").values, (std::vector<std::string>{"HEAVE", "", "ROLL"}));
}

TEST_F(Settings, ArraysAreDeletedByPattern) {
  const std::vector<std::string> value{"x"};
  auto fill = [&] {
    // 101 to 145 without their first digit give 01 to 45, so one filling makes 47 arrays.
    for (int i = 1; i <= 45; i++) DAPUTA("DISPLAY ID " + std::to_string(100 + i).substr(1), value);
    DAPUTA("DISPLAX", value);
    DAPUTA("DISPLAY IE", value);
  };
  auto left = [] {
    std::string keys;
    for (db::Row row : db::Table("DCA")) keys += row.get(db::Field<std::string>("DCA.KEY")) + "|";
    return keys;
  };
  fill();
  DADETA("display id *");
  EXPECT_EQ(left(), "DISPLAX|DISPLAY IE|");
  DADETA("DISPLA&");
  EXPECT_EQ(left(), "DISPLAY IE|");
  fill();
  DADETA("DISPLAY ID 07");
  DADETA("DISPLAY ID 07");
  EXPECT_EQ(rows("DCA"), 46);
  // & stands for one character and * for any number of them: 01, 11, 21, 31 and 41 go, so 46
  // becomes 41.
  DADETA("&ISPLAY*1");
  EXPECT_EQ(rows("DCA"), 41);
  DADETA("*");
  EXPECT_EQ(rows("DCA"), 0);
}

TEST_F(Settings, TheCallersDirectoryStaysCurrent) {
  ASSERT_EQ(DADFIC("PAGE", 60), 0);
  DirectoryShape shape;
  ASSERT_EQ(DSDIRO(1, 2, JNEWRW, shape), 0);
  DSTAB("TAB", JINIT, "Table");
  ASSERT_EQ(DSDIRU(1, 2), 0);
  EXPECT_EQ(DAGEIC("PAGE"), 60);
  told([] { DACHIC("NONE", 1); });
  // The settings lie in a directory of their own; neither a read nor a refused change may leave it
  // current.
  EXPECT_EQ(DSCDIR(), (DirectoryName{1, 2}));
  DASDIR(0);
  EXPECT_EQ(settingsDirectory(), DirectoryName{});
}

TEST_F(Settings, EachOpeningOfTheDatabaseIsRecorded) {
  DatabaseSession session;
  EXPECT_EQ(DACADM("INIT", session), -2);
  EXPECT_EQ(DACADM("ENTER", session), 0);
  EXPECT_EQ(session.application + session.version + session.title, "QUARNELO6.4-02NONE");
  EXPECT_EQ(session.dataVersion, 1);
  EXPECT_EQ(DACADM("EXIT", session), 0);
  EXPECT_EQ(DACADM("exit", session), -4);

  const db::Field<std::string> exit("ADM.DTE");
  const db::Field<int> index("ADM.INX");
  // INIT in the fixture made record 1 and ENTER record 2; EXIT puts its time into the second
  // alone.
  db::Row first = db::find(index, 1), second = db::find(index, 2);
  EXPECT_EQ(first.get(exit), "*** NOT CLOSED ***");
  EXPECT_EQ(second.get(exit).size(), 20u) << second.get(exit); // 20-DEC-2013 14:07:59
  for (db::Row row : db::Table("ADM")) db::Table("ADM").erase(row);
  EXPECT_EQ(DACADM("LAST", session), -3);
}
