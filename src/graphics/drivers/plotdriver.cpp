/*
 * Reads each order once and passes it on: picture_ takes the settings first, the drawing methods
 * get mapped points, and handle() receives the rest.
 */
#include "graphics/drivers/plotdriver.h"

#include <algorithm>

int PlotDriver::order(const graphics::Order& raw) {
  const PictureOrder order(raw);
  if (picture_.take(order)) return 0;
  switch (order.action) {
  case Action::move: move(picture_.map(order)); break;
  case Action::draw: draw(picture_.map(order)); break;
  case Action::text: text(orderText(raw)); break;
  case Action::arc: arc(order.value != 0); break;
  // An unknown type above the highest is drawn as marker 0.
  case Action::marker: marker(order.value <= highestMarker() ? order.value : 0); break;
  case Action::area: area(order.value); break;
  default: handle(order);
  }
  return 0;
}

void PlotDriver::control(ControlOrder& order) {
  constexpr int characterSets = 11;
  constexpr int cannotOpen = 133;
  switch (order.letter()) {
  case '@':
    picture_.characterSet = std::min(order.words[3].integer() & 255, characterSets);
    // Cleared before open(), so that what a driver enters there is kept.
    order.words[4] = 0;
    order.words[5] = 0;
    open(order);
    break;
  case 'A': capabilities(order); break;
  case 'C': order.words[1] = isOpen() ? 0 : cannotOpen; break;
  case 'G': flush(); break;
  default: break;
  }
}
