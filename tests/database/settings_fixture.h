// settings_fixture.h
//
// A new database with the tables of the settings.

#pragma once

#include "database/devices.h"
#include "database/settings.h"
#include "fixture.h"
#include "tools/told.h"

class Settings : public Database {
protected:
  Settings() {
    resetMessages();
    MSGINI(6, 5, 2);
    EXPECT_EQ(open(JNEW, declare), 0);
    // INIT makes the first record of the database, so a test that calls it again is refused.
    DatabaseSession session{"QUARNELO", "6.4-02", 1, "NONE"};
    EXPECT_EQ(DACADM("INIT", session), 0);
    DASDIR(1);
  }
  ~Settings() override {
    DASDIR(0);
    resetDevices();
    resetMessages();
  }

  static void declare() {
    DADADM();
    DADCTB();
  }
  static int defaults() { return DAINCD({"", "HULL", "QUARNELO", "6.4-02", "20-DEC-2013", 9}); }

  // Opens the database a second time with what is stored in it; the tables are declared again, as
  // for a new one.
  void reopen() {
    ASSERT_EQ(DSDBFS(0, 0), 0);
    start();
    ASSERT_EQ(open(JOLD, declare), 0);
  }

  static int rows(const char* table) { return db::Table(table).size(); }
};
