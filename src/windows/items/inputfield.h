// inputfield.h
//
// What others do with the lines to type in.

#pragma once

#include "environment/items/item.h"

#include <functional>
#include <optional>
#include <string>

// Return in the field does this, once its text was found good, instead of pressing the dialog's button.
void onReturn(GlItem& field, std::function<void()> action);
// Gives the field a text; none empties it.
void setField(GlItem& field, std::optional<std::string> text);

std::string typedIn(const GlItem& field); // good or not, without the blanks around it
// What stands in the field; nothing when it is blank or not good, which is told.
std::optional<std::string> enteredText(GlItem& field);
// Checks, as leaving them does, the fields of the item's dialog in which something was typed. False when one of
// their texts, or what it calls, is refused.
bool finishTyping(GlItem& item);

// While it lives, a field that is read and holds nothing good says so, and the call under way is given up. Otherwise
// such a field counts as empty: a dialog may ask for its next values while the user is still filling it.
class MustBeGood {
public:
  explicit MustBeGood(bool must);
  ~MustBeGood();
  MustBeGood(const MustBeGood&) = delete;
  MustBeGood& operator=(const MustBeGood&) = delete;

private:
  bool before_;
};
bool isFaultTold(); // meanwhile, one has said so
// What a field does then. queueReason: says why, by GlOutQueue.
void refuseField(GlItem& field, const std::function<void()>& queueReason);
