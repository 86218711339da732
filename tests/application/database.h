// database.h
//
// A new database as the program makes it, in a folder of its own: all tables, the settings, the built-in SN curves
// and scatter diagrams. Directory 1 is current.
//
//     class Points : public NewDatabase {};
//     TEST_F(Points, AreFoundByName) { db::Row row = SPP::table.create(); ... }

#pragma once

#include "application/data/datasets.h"
#include "application/data/tables.h"
#include "application/registration.h"
#include "application/run.h"
#include "base/output.h"
#include "database/directory.h"
#include "database/dynarray.h"
#include "database/names.h"
#include "envfatigue/tables.h"
#include "environment/buffer/binding.h"
#include "environment/startup.h"
#include "support/messages/remarks.h"
#include "tools/tempdir.h"
#include "tools/told.h"

#include <gtest/gtest.h>
#include <string>

class NewDatabase : public testing::Test {
protected:
  NewDatabase() {
    RSREGI();
    GlSetWindowMode(true); // the commands are a person's, who is asked again
    start("New");
  }
  ~NewDatabase() override {
    closeDatabase();
    GlSetWindowMode(false);
    told(tellRemarks);
    GlBindingReset();
    GlOutReset();
  }

  static void start(const char* status, std::string_view model = "HULL") {
    XSCLRB();
    XSPTXT("Model", model);
    XSPALT("Status", status);
    XSPTXT("Device", "Unknown");
    told([] { ASSERT_EQ(PCINIT("Initiate+Acc"), 0); });
    XSCLRB();
  }

  // Saves, closes and opens it again, as the next run does.
  void reopen() {
    closeDatabase();
    start("Old");
  }

  // A data set with a directory of its own, as the reading of a result file makes it. It becomes the current one.
  static void addBody(const std::string& name, int directory) {
    DirectoryShape shape{.title = name, .tables = 96, .fields = 288};
    ASSERT_EQ(DSDIRO(9, directory, JNEWRW, shape), 0);
    DEDIDT();
    DEDYDT();
    RSINDT();
    EFDFUN();
    ASSERT_EQ(DSDIRU(9, directory), 0);
    ASSERT_EQ(DEDCID(), 0);
    ASSERT_TRUE(RSSUPP({.name = name, .text = "", .directory = directory, .date = ""}));
    ASSERT_TRUE(selectDataSet(name));
  }

private:
  TempDir dir_;
};
