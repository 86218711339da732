// Start of a run: what a new database holds, and what the next run finds again.

#include "application/data/settings.h"
#include "application/data/tables.h"
#include "database.h"
#include "database/settings.h"
#include "envfatigue/lastdisplay.h"
#include "envfatigue/tables.h"

#include <set>

namespace {

// These tests look at the database right after its creation, or call reopen() to start the next
// run on the same data.
class Run : public NewDatabase {};

TEST_F(Run, ANewDatabaseHoldsItsTablesAndBuiltInRows) {
  std::string tables; // those behind the settings
  for (db::Row row : db::Table("ID")) {
    std::string name = row.get(db::Text("ID.KEY"));
    if (name.size() == 3 && DEDGID(name).field == JNOADR) tables += name + " ";
  }
  // Only the end of the list is compared, but in its exact order; a new table has to be added here
  // at its place.
  EXPECT_TRUE(tables.ends_with("DIC DRC DDC DCC DIA DRA DDA DCA SUP RIF BOD LTC LTD MAC MAD SPP TIC TRC TRD 2TC 2TD "
                               "WAC WAD FAC FAD SPD SPC FUN FWD SNC WST DWC DWF "))
      << tables;
  EXPECT_EQ(SNC::table.size(), 144);
  EXPECT_EQ(WST::table.size(), 2);
  db::Row common = db::find(SUP::NAM, "COMMON");
  ASSERT_TRUE(common);
  EXPECT_EQ(common.get(SUP::DDS), 1);
  EXPECT_EQ(DAGEIA("FORWARD SPEED").values, (std::vector<int>{-1, 0, 0, 0, 0, 0, 0, 0, 0, 0}));
  EXPECT_EQ(DAGEIC("VLD SET GRA X"), -1);
  EXPECT_EQ(DAGEIC("VLD SET GRA BAR"), 0);
}

TEST_F(Run, DisplaysRememberEachOfTheirItems) {
  std::set<std::string> keys;
  for (const char* ident : {"WavDir", "WavDi1", "WavDi2", "WavDi3", "WavDi4", "Fixval"}) {
    EXPECT_TRUE(DAEXKY("RC", displayKey(ident))) << ident;
    // Only the first 16 characters are compared: items that differ later would count as one, and
    // the set would have fewer than six.
    keys.insert(displayKey(ident).substr(0, 16));
  }
  EXPECT_EQ(keys.size(), 6u);
  EXPECT_EQ(DAGETC(displayKey("2ndType")), "Surface");
}

TEST_F(Run, TheNextRunGoesOnInTheSameDataSet) {
  addBody("SHIP", 2);
  addBody("BARGE", 3);
  db::Row row = TRC::table.create();
  row.put(TRC::NAM, "HEAVE");
  row.put(TRC::DIR, {0.0f, 0.5f});
  DACHIC("PRINT PAG-HE", 50);

  reopen();
  // The data set of the body added last is current again.
  EXPECT_EQ(DSCDIR().directory, 3);
  // The row is looked up anew after reopening rather than used from the run before.
  row = db::find(TRC::NAM, "HEAVE");
  ASSERT_TRUE(row);
  EXPECT_EQ(row.get(TRC::DIR), (std::vector<float>{0.0f, 0.5f}));
  row.put(TRC::DIR, {1.0f});
  EXPECT_EQ(row.size(TRC::DIR), 1);
  EXPECT_TRUE(TRC::table.create());
  // The 50 set above is gone: this setting starts each run at 60, unlike the stored rows.
  EXPECT_EQ(DAGEIC("PRINT PAG-HE"), 60);
  DirectoryScope ship(9, 2);
  // HEAVE was stored with BARGE current, in directory 3, so directory 2 of SHIP has no rows.
  EXPECT_EQ(TRC::table.size(), 0);
}

TEST_F(Run, AnOlderModelGetsTheSettingsThatItLacks) {
  db::Table("DIC").erase(db::find(db::Text("DIC.KEY"), "VLD SET PRINT"));
  DADEIA("FORWARD SPEED");
  const std::vector<float> years{2, 20, 200, 300, 400};
  // Values that the user changed must survive, while the settings removed above come back with
  // their defaults.
  DAPURA("RETURN PERIOD", years);
  reopen();
  EXPECT_EQ(DAGEIC("VLD SET PRINT"), -1);
  EXPECT_EQ(DAGEIA("FORWARD SPEED").first(), -1);
  EXPECT_EQ(DAGERA("RETURN PERIOD").values, years);
}

} // namespace
