/*
 * Opens and closes pictures and keeps the picture number by which the rest can tell whether one is
 * open. BGNPIC sends the axes, the control order and the begin order, in this sequence, and then
 * puts the kernel's drawing state back to its starting values. endPicture sends the end and clears
 * the number.
 */
#include "graphics/kernel/kernel.h"

using graphics::Kernel;
using graphics::kernel;

namespace graphics {

void endPicture() {
  sendOrder(10);
  Kernel& k = kernel();
  k.picture = 0;
  k.missingPictureTold = false;
  ControlOrder end = controlOrder(6, 'B');
  sendControl(end);
}

} // namespace graphics

bool pictureIsOpen() { return kernel().picture != 0; }

void BGNPIC(int identifier) {
  if (!enterRoutine(60, Needs::deviceNoPicture)) return;
  errorRecord().argument = 1;
  Kernel& k = kernel();
  // 268435455 is 2^28 - 1: in the begin order the identifier stands above four bits that hold 10,
  // so picture 5 gives 5 * 16 + 10 = 90.
  k.picture = ZPIRNG(identifier, 1, 268435455);
  if (k.viewportDimensions != 0) graphics::sendAxes(9, k.viewport);
  if (k.windowDimensions != 0) graphics::sendAxes(11, k.window);

  const int kind = k.current->segmentKind;
  if (kind == 1 || (kind >= 3 && k.retain == 1)) { // the picture would have to be kept, and there is no store
    ZPERRS(53, identifier);
    return;
  }
  ControlOrder begin = graphics::controlOrder(6, 'B');
  if (kind == 2 && k.retain == 1) begin.words[4] = 2;
  graphics::sendControl(begin);
  graphics::sendOrder(static_cast<int>(static_cast<unsigned>(identifier) << 4 | 10u));
  if (kind == 2 && k.retain == 1) {
    if (const int status = graphics::deviceStatus(); status != 0) ZPERRS(status, identifier);
  }

  k.penUp = true;
  // useLineCode sends nothing for the code noted here, so a device has to begin its pictures with
  // line code 1 as well.
  k.lineCode = 1;
  k.fontSent = k.proportionsSent = k.justificationSent = k.markerSizeSent = false;
  k.missingPictureTold = false;
  if (const int code = k.current->colourCodes[1]; !k.current->can(hasColourTable) && code != 0) {
    graphics::sendOrder(graphics::orderWord(8, 3, code));
  }
  k.colour = 1;
  k.point = {};
  // A relative line straight after this starts from the image of the origin, in step with k.point.
  k.last = graphics::imageOfOrigin();
}

void ENDPIC() {
  if (enterRoutine(61, Needs::openPicture)) graphics::endPicture();
}

void RETAIN(int mode) {
  if (!enterRoutine(166, Needs::noPicture)) return;
  errorRecord().argument = 1;
  kernel().retain = ZPIRNG(mode, 0, 1);
}

void RLSBUF(int) {
  if (enterRoutine(7, Needs::noPicture)) ZPERRS(22, 0);
}
