// The lists of names and speeds that dialogs offer are kept from one command to the next. They must be those of the
// table at each moment, whatever happened to it since.

#include "application/data/names.h"

#include "application/commands/commands.h"
#include "application/data/transfer_functions.h"
#include "database.h"
#include "database/dbfile.h"
#include "envfatigue/functions.h"
#include "envfatigue/sorting.h"

#include <algorithm>

namespace {

class KeptLists : public NewDatabase {
protected:
  static void store(std::string_view name, std::string_view type, float froude = 0) {
    ASSERT_TRUE(RSTRCC(name, TransferFunctionControl{.type = std::string(type), .texts = {}}));
    ASSERT_TRUE(RSTRDP(name, 0, froude, {{1}, {1}, {0}}));
  }
  static void erase(std::string_view name) { TRC::table.erase(db::find(TRC::NAM, name)); }

  // All names, the basic ones, and the speeds in hundredths.
  static std::string offered() {
    std::string text;
    for (const std::string& name : RSLNAM(TRC::NAM)) text += name + " ";
    text += "|";
    for (const std::string& name : RSLNAM(TRC::NAM, "BASIC")) text += " " + name;
    text += " |";
    XSCLRB();
    PCLSTF("Froude+Fil");
    if (XSGTYP("FroudeList") == "RVC")
      for (float froude : XSGRVC("FroudeList").value) text += " " + std::to_string(std::lround(froude * 100));
    return text;
  }
};

TEST_F(KeptLists, FollowEachChange) {
  store("HEAVE", "RIGID-MOTION");
  store("R10", "RES-VAR-USER", 0.2f);
  EXPECT_EQ(offered(), "HEAVE R10 | HEAVE | 20");
  store("A2", "RES-VAR-USER", 0.1f);
  EXPECT_EQ(offered(), "HEAVE A2 R10 | HEAVE | 10 20");
  erase("A2");
  EXPECT_EQ(offered(), "HEAVE R10 | HEAVE | 20");

  // Another one under the name of the old one; both within one command, too.
  store("A2", "RIGID-MOTION", 0.3f);
  EXPECT_EQ(offered(), "A2 HEAVE R10 | A2 HEAVE | 20 30");
  erase("A2");
  store("A2", "EXCITATION-FORCE");
  EXPECT_EQ(offered(), "HEAVE A2 R10 | HEAVE A2 | 20");

  store("R10", "SECTIONAL-FORCE", 0.4f);
  EXPECT_EQ(offered(), "HEAVE A2 R10 | HEAVE A2 R10 | 20 40");
  db::find(TRC::NAM, "R10").put(TRC::TYP, "UNKNOWN");
  db::find(TRC::NAM, "HEAVE").put(TRC::NAM, "YAW");
  EXPECT_EQ(offered(), "YAW A2 | YAW A2 | 20 40");
}

TEST_F(KeptLists, AreThoseOfTheDataSetAndTheModel) {
  store("COMMON1", "RES-VAR");
  addBody("SHIP", 2);
  store("HEAVE", "RIGID-MOTION");
  EXPECT_EQ(offered(), "HEAVE | HEAVE |");
  ASSERT_TRUE(selectDataSet("COMMON"));
  EXPECT_EQ(offered(), "COMMON1 | |");
  store("COMMON2", "RES-VAR", 0.1f);
  ASSERT_TRUE(selectDataSet("SHIP"));
  EXPECT_EQ(offered(), "HEAVE | HEAVE |");

  // Back to the last save, after a command that could not store everything.
  ASSERT_EQ(saveDatabase(), 0);
  told([] {
    runWhole([] {
      store("ROLL", "RIGID-MOTION", 0.2f);
      erase("HEAVE");
      EXPECT_EQ(offered(), "ROLL | ROLL | 20");
      return false;
    });
  });
  EXPECT_EQ(offered(), "HEAVE | HEAVE |");

  ASSERT_TRUE(selectDataSet("COMMON"));
  EXPECT_EQ(offered(), "COMMON1 COMMON2 | | 10");
  closeDatabase();
  start("New", "BARGE");
  EXPECT_EQ(offered(), "| |");
}

// Points come in natural order. A few are made, renamed and deleted between two questions, then more than are noted.
TEST_F(KeptLists, EqualThoseReadAnew) {
  unsigned number = 1;
  const auto any = [&](unsigned below) { return (number = number * 1103515245U + 12345U) / 65536U % below; };
  for (const int changes : {3, 1, 400, 2, 5, 2500, 1, 7}) {
    for (int i = 0; i < changes; i++) {
      const std::string name = "P" + std::string(any(2), '0') + std::to_string(any(2000));
      const db::Row row = db::find(SPP::NAM, name);
      if (!row) {
        SPP::table.create().put(SPP::NAM, name);
      } else if (any(2) == 0) {
        SPP::table.erase(row);
      } else if (const std::string other = "Q" + name; !db::find(SPP::NAM, other)) {
        row.put(SPP::NAM, other);
      }
    }
    std::vector<std::string> anew;
    for (const db::Row row : db::sorted(SPP::NAM)) anew.push_back(row.get(SPP::NAM));
    EXPECT_EQ(EFFLNA(SPP::NAM), anew) << changes;
    std::ranges::stable_sort(anew, {}, [](const std::string& name) { return withNumberRight(name); });
    EXPECT_EQ(RSLNAM(SPP::NAM), anew) << changes;
  }
}

} // namespace
