/*
 * Turns a point picked in a drawing into a value for the armed item. GlPickArm sets the item and
 * who asked; GlGraPointPicked then writes the point to the buffer, calls the item's callback and
 * reads back what was hit. The first hit is entered in the field, or submitted as a command when
 * line mode asked. Without an armed item that has a pick callback, a point is ignored.
 */
#include "environment/pick.h"

#include "base/output.h"
#include "environment/buffer/binding.h"
#include "environment/items/dialogs.h"
#include "environment/items/fields.h"
#include "environment/menu/lists.h"
#include "environment/startup.h"
#include "platform/frontend.h"

#include <array>

namespace {

struct Pick {
  GlItem* armed = nullptr;
  GlCaller asker = GlCaller::window;
};
Pick pick;

struct Hits {
  StrList values, descriptions;
};

// False when one of the values could not be written.
bool putPoint(const GlPickPoint& point) {
  constexpr std::array<std::string_view, 3> buttons = {"Left", "Middle", "Right"};
  constexpr std::array<std::string_view, 3> keys = {"None", "Shift", "Ctrl"};
  bool done = true;
  // Once a write has failed the result stays false, though the remaining values are still written.
  const auto check = [&](XsStatus status) { done = done && status == XsStatus::ok; };
  check(GlAiPutTxt("PickIdent", pick.armed->key()));
  check(GlAiPutInt("PickWindow", point.window));
  // The buttons and keys count from 1 and the arrays from 0, so left, which is 1, gives "Left" at
  // index 0.
  check(GlAiPutTxt("PickButton", buttons[static_cast<size_t>(point.button - 1)]));
  check(GlAiPutTxt("PickKeyboard", keys[static_cast<size_t>(point.keyboard - 1)]));
  check(GlAiPutInt("PickX", point.x));
  check(GlAiPutInt("PickY", point.y));
  check(GlAiPutTxt("PickMode", pick.asker == GlCaller::lineMode ? "Line" : "Graphics"));
  return done;
}

// Asks the callback what was hit.
GlCbkStatus GlCbkPick(const GlPickPoint& point, Hits& hits) {
  GlItem& item = *pick.armed;
  const GlItem* dialog = GlItemDialog(&item);
  GlOutSetOwner({true, dialog ? dialog->control : nullptr});
  // A pick during a running callback is dropped here, before the buffer that this callback may be
  // using is cleared.
  if (GlCbkRunning()) return GlCbkStop;
  GlCbkClearBuffer();
  GlBeforeCbk(item);
  if (!putPoint(point)) return GlCbkStop;
  const GlCbkStatus status = GlCbkCall(GlActionTextOf(item, "+Pck"), item.cbkPck);
  if (status == GlCbkExit) GlExit();
  GlAfterCbk(item);
  // After a stop the hits stay empty, and lists are not refilled.
  if (status == GlCbkStop) return status;
  const auto take = [](std::string_view key) { return GlAiDefined(key) ? GlAiGetTvc(key).value : StrList(); };
  hits = {take("PickHitValue"), take("PickHitDesc")};
  // Descriptions are usable only when there is one for each value. With three values and two
  // descriptions none is kept, and the user is shown the value itself.
  if (hits.descriptions.size() != hits.values.size()) hits.descriptions.clear();
  GlRefillUpdateLists(item);
  return status;
}

// The armed field takes the value, and the next one of its dialog is armed. False when it cannot take any.
bool enter(const std::string& value) {
  // Text goes in through the same entry functions for fields and lists; an item of another type is
  // told as a warning and ends the pick.
  GlItem& item = *pick.armed;
  if (item.type == GlItemType::InputField) {
    GlFieldEnterText(item, value);
  } else if (item.type == GlItemType::ListBox) {
    GlListEnterText(item, value);
  } else {
    GlOutput(channelWarning, "Node of type " + std::string(GlKind(item).name) +
                                 " has been armed ,for pick, but not implemented in GlGraPointPicked\n");
    return false;
  }
  // At the last field there is no next one, and the focus stays where it is.
  if (GlItem* next = GlItemNextPick(&item)) GlDialogSetFocus(*next);
  return true;
}

} // namespace

void GlPickArm(GlItem* item, GlCaller asker) { pick = {item, asker}; }
GlItem* GlPickArmed() { return pick.armed; }

void GlGraPointPicked(const GlPickPoint& point) {
  // Window 0 stands for no window, so there is nothing to ask the callback about.
  if (!pick.armed || pick.armed->cbkPck.empty() || point.window == 0) return;
  Hits hits;
  if (GlCbkPick(point, hits) != GlCbkDone) return;
  // No hit is no error: nothing is entered, but a dialog that the callback asked for is still
  // opened below.
  if (!hits.values.empty()) {
    GlOutput(channelNormal,
             "Picked: " + (hits.descriptions.empty() ? hits.values : hits.descriptions).front() + "\n");
    if (pick.asker == GlCaller::window) {
      if (!enter(hits.values.front())) return;
    } else if (GlWindowMode()) {
      frontEnd().WiSubmitCommand(hits.values.front(), true);
    }
  }
  // The callback may have asked for a dialog by name; it opens only now, after the value is in its
  // field. A name that is not found opens nothing.
  if (const auto& name = GlPending().openDialog)
    if (GlItem* dialog = GlDialogFind(*name)) frontEnd().WiDialogOpen(*dialog);
}
