// module_fixture.h
//
// A new database with the tables and settings of the environment module, and its commands as the menu calls them.

#pragma once

#include "base/registry.h"
#include "database/settings_fixture.h"
#include "envfatigue/module.h"
#include "envfatigue/settings.h"
#include "envfatigue/tables.h"
#include "environment/buffer/binding.h"
#include "environment/startup.h"

#include <string>
#include <string_view>
#include <vector>

class Module : public Database {
protected:
  Module() {
    resetMessages();
    MSGINI(6, 5, 2);
    EXPECT_EQ(open(JNEW,
                   [] {
                     DADADM();
                     DADCTB();
                     EFINTB();
                   }),
              0);
    DASDIR(1);
    EXPECT_EQ(DAINCD({"", "HULL", "QUARNELO", "6.4-02", "20-DEC-2013", 9}), 0);
    EXPECT_EQ(EFDFLT(), 0);
    EFRGCB();
    XSCLRB();
    GlSetWindowMode(true); // the commands are a person's, who is asked again
  }
  ~Module() override {
    DASDIR(0);
    GlSetWindowMode(false);
    GlRegistryReset();
    GlBindingReset();
    resetDevices();
    resetMessages();
  }

  static GlCbkStatus call(std::string_view callback, std::string_view action) {
    const GlCallResult result = GlCallRegistered(callback, action);
    EXPECT_TRUE(result.called) << callback;
    return result.status;
  }

  static std::vector<std::string> list(std::string_view ident) {
    XSCLRB();
    EXPECT_EQ(call("EFCLST", std::string(ident) + "+Fil"), GlCbkDone);
    return XSGTVC(ident).value;
  }
};
