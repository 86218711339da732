/*
 * Simulates picks in the graphics window and checks which dialog field asks its callback and takes
 * the answer. pickAt() sends the pick, pickSomething() records the buffer in seen and answers from
 * hits and descriptions, and a taken value moves the pick on to the next field with a CbkPck.
 */
#include "environment/pick.h"
#include "environment/menu_fixture.h"
#include "environment/startup.h"
#include "tools/told.h"

namespace {

// What the callback found in the buffer, and what it answers.
std::string seen;
StrList hits, descriptions;

GlCbkStatus pickSomething(GlActionText text) {
  seen = std::string(text) + " " + XSGTXT("PickIdent").value + " " + XSGTXT("PickButton").value + " " +
         XSGTXT("PickKeyboard").value + " " + std::to_string(XSGINT("PickX").value);
  XSPTVC("PickHitValue", hits);
  XSPTVC("PickHitDesc", descriptions);
  return GlCbkDone;
}

class Pick : public MenuTest {
protected:
  Pick() {
    GlSetWindowMode(true);
    GlRegistryAdd("PCK", pickSomething);
    read(R"(DEMO: MenuBar { DialogBox "D" ActTxt "Dis" {
      Text "a" Ident "A" CbkPck PCK  Text "b" Ident "B"  Text "c" Ident "C" CbkPck PCK ActTxt "+c" } })");
    GlDialogSetFocus(item("a"));
  }
  ~Pick() override {
    // The armed field belongs to the tree that the base destructor resets afterwards, so it is let
    // go first.
    GlPickArm(nullptr);
    GlSetWindowMode(false);
  }

  static std::string pickAt(int x) {
    return told([&] {
      GlGraPointPicked({.button = GlPickPoint::right, .keyboard = GlPickPoint::ctrl, .window = 1, .x = x});
    });
  }
};

TEST_F(Pick, FillsOneFieldAfterTheOther) {
  hits = {"P1", "P2"};
  descriptions = {"only one"}; // not as many as values: dropped
  EXPECT_EQ(pickAt(7), "Picked: P1\n");
  EXPECT_EQ(seen, "Dis+Pck A Right Ctrl 7");
  EXPECT_EQ(item("a").as<FieldPart>().value, "P1");
  descriptions = {"point 1", "point 2"};
  // The description is only shown; the value stored is still P1. Field "b" has no CbkPck and is
  // passed over, and behind "c" the turn comes back to "a".
  EXPECT_EQ(pickAt(8), "Picked: point 1\n");
  EXPECT_EQ(seen, "Dis+c+Pck C Right Ctrl 8");
  EXPECT_EQ(item("c").as<FieldPart>().value, "P1");
  EXPECT_EQ(GlPickArmed(), &item("a"));
}

TEST_F(Pick, AsksOnlyFieldsThatCanBePicked) {
  // The tests share this text, so what an earlier one left has to go.
  seen.clear();
  GlDialogSetFocus(item("b"));
  EXPECT_EQ(pickAt(7), "");
  EXPECT_EQ(seen, "");
}

TEST_F(Pick, WithoutAHitNothingChanges) {
  hits = descriptions = {};
  EXPECT_EQ(pickAt(7), "");
  EXPECT_EQ(item("a").as<FieldPart>().value, std::nullopt);
  EXPECT_EQ(GlPickArmed(), &item("a"));
}

} // namespace
