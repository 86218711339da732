/*
 * Checks the table that maps names to routines and version entries. The fixture empties it around
 * each test; routines are added, called by name with a text, and judged by the status they return.
 * CBNCL1, CBNCL2 and GETVRS leave it to CBNSTA to tell whether the last name was found.
 */
#include "base/registry.h"
#include "base/callbyname.h"

#include <gtest/gtest.h>
#include <new>

namespace {

class Registry : public testing::Test {
protected:
  void SetUp() override { GlRegistryReset(); }
  void TearDown() override { GlRegistryReset(); }
};

GlCbkStatus one(GlActionText) { return 1; }
GlCbkStatus length(GlActionText text) { return static_cast<GlCbkStatus>(text.size()); }

} // namespace

TEST_F(Registry, NamesAndCalls) {
  // Names given to AIRGCB lose trailing blanks and match in any case; those given to GlRegistryAdd
  // match only as written.
  AIRGCB("pcexit   ", one);
  GlRegistryAdd("FileMenuCbk", length);
  EXPECT_EQ(GlCallRegistered("PCEXIT", "").status, 1);
  EXPECT_EQ(GlCallRegistered("FileMenuCbk", "Fil+Acc").status, 7);
  EXPECT_FALSE(GlCallRegistered("FILEMENUCBK", "").called);
  EXPECT_EQ(GlRegistryFind("PCEXI"), nullptr);

  AIRGCB("PCEXIT", length); // takes the place of the first
  EXPECT_EQ(GlCallRegistered("pcexit", "abc").status, 3);
}

// Two routines with the same code may share one address: what counts is the entry that the name found.
TEST_F(Registry, ARoutineMayReplaceItself) {
  // The routine replaces its own entry while it runs, so it must stay alive until it has returned
  // 5; only the next call reaches the new one.
  AIRGCB("HOOK", [](GlActionText) {
    AIRGCB("HOOK", one);
    return 5;
  });
  EXPECT_EQ(GlCallRegistered("HOOK", "").status, 5);
  EXPECT_EQ(GlCallRegistered("HOOK", "").status, 1);
}

TEST_F(Registry, NoMemoryStopsOnlyTheCommand) {
  AIRGCB("BIG", [](GlActionText) -> GlCbkStatus { throw std::bad_alloc(); });
  testing::internal::CaptureStderr();
  EXPECT_EQ(GlCallRegistered("BIG", "").status, GlCbkStop);
  EXPECT_EQ(testing::internal::GetCapturedStderr(), "No memory available.\n");
}

TEST_F(Registry, VersionsAndHooks) {
  registerVersions();
  EXPECT_EQ(GETVRS("Version_0", 'P'), "QUARNELO");
  EXPECT_EQ(GETVRS("VERSION_17", 'V'), "2.5-02");
  EXPECT_EQ(GETVRS("VERSION_17", 'I'), "");
  // The letter must be a capital, though the name may be in any case.
  EXPECT_EQ(GETVRS("VERSION_17", 'v'), "Error in GETVRS");
  EXPECT_EQ(GETVRS("VERSION_18", 'P'), "DUPREX");
  std::string date = GETVRS("VERSION_0", 'D');
  ASSERT_EQ(date.size(), 11u);
  EXPECT_EQ(date[2], '-');
  // This is the second letter of the month, so Jan instead of JAN would fail.
  EXPECT_TRUE(date[4] >= 'A' && date[4] <= 'Z') << date;
  EXPECT_EQ(CBNSTA(), 0);
  EXPECT_EQ(GETVRS("VERSION_19", 'P'), "");
  EXPECT_EQ(CBNSTA(), 1);

  std::string seen;
  AIRGCB("SNMDSN", [&](GlActionText text) {
    seen = text;
    return 4;
  });
  EXPECT_EQ(CBNCL2("SNMDSN", "BARGE-X"), 4);
  EXPECT_EQ(seen, "BARGE-X");
  EXPECT_EQ(CBNSTA(), 0);
  CBNCL1("WSSDEN", "HAMMERFE");
  EXPECT_EQ(CBNSTA(), 1);
  CBNCL1("VERSION_0", ""); // registered, but no hook
  EXPECT_EQ(CBNSTA(), 1);
}
