/*
 * Translates the class and sub-code of an order word into an Action, together with its value and a
 * view of its data. Drivers then switch on the action and need not know the numbers. Combinations
 * that are not listed become Action::ignored, so an unknown order does no harm to the reading of
 * the next one.
 */
#include "graphics/drivers/pictureorder.h"

#include <algorithm>

namespace {

Action actionOf(const graphics::Order& order) {
  const int sub = order.subCode();
  switch (order.orderClass()) {
  case 4:
    switch (sub) {
    case 4: return Action::justification;
    case 6: return Action::markerSize;
    case 7: return Action::proportions;
    case 8:
    case 9: return Action::viewport;
    case 10:
    case 11: return Action::window;
    default: return Action::ignored;
    }
  case 5:
    switch (sub) {
    case 0:
    case 1:
    case 2: return Action::move;
    case 3: return Action::draw;
    case 5: return Action::endPoint;
    case 9: return Action::topPoint;
    default: return Action::ignored;
    }
  case 7: return sub == 1 ? Action::text : Action::ignored;
  case 8:
    switch (sub) {
    case 0: return Action::marker;
    case 1: return Action::lineType;
    case 2: return Action::lineWidthCode;
    case 3: return Action::pen;
    // The same sub-code has two meanings: operand 255 ends the device, any other asks for a new
    // page.
    case 4: return order.operand() == 255 ? Action::endOfDevice : Action::nextPage;
    case 8:
    case 9: return Action::arc;
    case 11: return Action::area;
    case 12: return Action::characterSet;
    case 13: return Action::font;
    default: return Action::ignored;
    }
  // Picture number 0 closes a picture, and every other number opens one.
  case 10: return order.picture() == 0 ? Action::endPicture : Action::beginPicture;
  case 11:
    switch (sub) {
    case 0: return Action::colour;
    case 1: return Action::colourTable;
    case 2: return Action::pattern;
    case 4: return Action::imageStart;
    case 5: return Action::imageEnd;
    case 6: return Action::imageRow;
    default: return Action::ignored;
    }
  case 12:
    switch (sub) {
    case 1: return Action::areaKind;
    case 2: return Action::lineWidthTenth;
    case 3: return Action::dashTenth;
    default: return Action::ignored;
    }
  default: return Action::ignored;
  }
}

} // namespace

int openDescriptor(const ControlOrder& open) {
  const int option = openOption(open, 1);
  // Only the low seven bits of the word count, and 0 becomes 1, so the result is never below 1.
  return option > 0 ? option : std::max(open.words[1].integer() & 127, 1);
}

// data only refers to the words of the order, which must therefore live as long as this object is
// read.
PictureOrder::PictureOrder(const graphics::Order& order)
    : action(actionOf(order)), value(order.operand()), data(order.data) {
  // The identifier of a picture comes from picture(), not from the operand that serves as value
  // elsewhere.
  if (action == Action::beginPicture) value = order.picture();
}
