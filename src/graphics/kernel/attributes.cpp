// Colours and markers. The device draws both; the kernel tells it what it does not know yet.

#include "graphics/kernel/kernel.h"

#include <algorithm>
#include <cstddef>

using graphics::Kernel;
using graphics::kernel;
using graphics::orderWord;
using graphics::sendOrder;

// ---- Markers

void MARKER(int type) {
  if (!enterRoutine(146, Needs::openPicture)) return;
  errorRecord().argument = 1;
  ZPIRNG(type, 0, 255);
  Kernel& k = kernel();
  // A marker is dropped whole when its centre lies outside, before anything is sent; a pending
  // size stays pending.
  if (k.clipping && graphics::outcode(k.last) != 0) return;
  // The size travels only with the first marker that needs it, however often MSIZE was called
  // before.
  if (!k.markerSizeSent) {
    const Word size = k.markerSize;
    sendOrder(orderWord(4, 6, 1), {&size, 1});
    k.markerSizeSent = true;
  }
  // The device draws at its own current point, so a move that is still outstanding has to go
  // first.
  if (k.penUp) {
    graphics::sendPoint(graphics::moveTo, graphics::divided(k.last));
    k.penUp = false;
  }
  sendOrder(orderWord(8, 0, type));
}

void MSIZE(float size) {
  enterRoutine(198, Needs::nothing);
  errorRecord().argument = 1;
  // The old size stays in force after a negative one.
  if (size < 0) {
    // The limit keeps the number in the message within the range of int.
    ZPERRS(112, static_cast<int>(std::max(size, -1e9f)));
    return;
  }
  kernel().markerSize = size;
  kernel().markerSizeSent = false;
}

float DATMAR() {
  enterRoutine(318, Needs::nothing);
  return kernel().markerSize;
}

// ---- Colours

namespace {

struct Rgb {
  float red, green, blue;
};

// Codes under which devices without a colour table know their colours.
struct NamedColour {
  int red, green, blue, code;
};

constexpr NamedColour namedColours[] = {{0, 0, 0, 100},    {255, 255, 255, 0}, {255, 0, 255, 10},
                                        {0, 0, 255, 20},   {0, 255, 0, 30},    {255, 255, 0, 40},
                                        {255, 127, 0, 50}, {255, 0, 0, 60},    {0, 255, 255, 70}};

// Moves each part to the nearest level that the table knows. Green has a middle one for the sake
// of orange: 1, 0.5, 0.2 becomes 255, 127, 0 and gives code 50. Mixtures that the table lacks,
// such as 0, 127, 0, get 0, the code of white.
int nearestCode(const Rgb& colour) {
  const int red = colour.red * 255 < 128 ? 0 : 255;
  const int green = colour.green * 255 < 64 ? 0 : colour.green * 255 < 192 ? 127 : 255;
  const int blue = colour.blue * 255 < 128 ? 0 : 255;
  for (const NamedColour& named : namedColours) {
    if (named.red == red && named.green == green && named.blue == blue) return named.code;
  }
  return 0;
}

// high and low are the largest and smallest part of the colour. Each part follows the same curve
// over the hue, shifted by 120 degrees: hue 60 with lightness 0.5 and saturation 1 gives red and
// green 1 and blue 0, yellow.
Rgb fromHls(float hue, float lightness, float saturation) {
  // Without saturation the colour is a grey and the hue has no influence.
  if (saturation < 1e-8f) return {lightness, lightness, lightness};
  const float high =
      lightness <= 0.5f ? lightness * (1 + saturation) : lightness + saturation - lightness * saturation;
  const float low = 2 * lightness - high;
  const auto component = [low, high](float angle) {
    // One turn is enough, since a hue from 0 to 360 shifted by 120 stays between -120 and 480.
    if (angle < 0) angle += 360;
    if (angle > 360) angle -= 360;
    if (angle < 60) return low + (high - low) * angle / 60;
    if (angle < 180) return high;
    if (angle < 240) return low + (high - low) * (240 - angle) / 60;
    return low;
  };
  return {component(hue + 120), component(hue), component(hue - 120)};
}

float component(float value, float highest, int argument) {
  // Written as a negation so that a NaN, which fails every comparison, is reported too.
  if (!(value >= 0 && value <= highest)) {
    errorRecord().argument = argument;
    ZPERRS(113, static_cast<int>(std::clamp(value, -1e9f, 1e9f)));
  }
  return value;
}

// Sets entries of the colour table; colour(i) gives the i-th.
template <class Colour>
void setColours(int first, std::size_t count, Colour colour) {
  // Set before each check, so that an error names the parameter it concerns.
  errorRecord().argument = 1;
  ZPIRNG(first, 0, 32767);
  errorRecord().argument = 5;
  ZPIRNG(static_cast<int>(count), 1, 32767 - first);

  constexpr std::size_t longest = 39; // entries in one order
  graphics::Slot& device = *kernel().current;
  std::vector<Word> data;
  for (std::size_t i = 0; i < count; ++i) {
    const Rgb rgb = colour(i);
    const int index = first + static_cast<int>(i);
    if (!device.can(hasColourTable)) {
      // Such a device has codes for the indices 0 to 7 only; COTIND sends them later. Higher
      // entries have no effect here.
      if (index < 8) device.colourCodes[static_cast<std::size_t>(index)] = nearestCode(rgb);
      continue;
    }
    // An order holds the index of its first entry and then three words for each. Forty entries
    // from index 10 make one order of 118 words and a second of 4 that begins with 49.
    if (data.empty()) data.emplace_back(index);
    // The fraction is cut off, so 0.5 becomes 127.
    for (const float part : {rgb.red, rgb.green, rgb.blue}) data.emplace_back(static_cast<int>(part * 255));
    if (data.size() == 1 + 3 * longest || i + 1 == count) {
      sendOrder(orderWord(11, 1, static_cast<int>(data.size())), data);
      data.clear();
    }
  }
}

} // namespace

void COTIND(int index) {
  if (!enterRoutine(200, Needs::openPicture)) return;
  errorRecord().argument = 1;
  ZPIRNG(index, 0, 32767);
  Kernel& k = kernel();
  if (k.current->can(hasColourTable)) {
    const Word data = index;
    sendOrder(orderWord(11, 0, 1), {&data, 1});
  } else {
    // The replacement is also what k.colour keeps, so colourIndex() then returns 1. With a colour
    // table the index is kept as given.
    if (index > 7) index = 1;
    sendOrder(orderWord(8, 3, k.current->colourCodes[static_cast<std::size_t>(index)]));
  }
  k.colour = index;
}

int colourIndex() {
  enterRoutine(310, Needs::nothing);
  return kernel().colour;
}

void COTRGB(int first, std::span<const float> red, std::span<const float> green, std::span<const float> blue) {
  if (!enterRoutine(201, Needs::device)) return;
  // The shortest of the three spans sets the count, so that no index goes beyond the others. Each
  // part is checked as its entry is reached.
  setColours(first, std::min({red.size(), green.size(), blue.size()}), [&](std::size_t i) {
    const float g = component(green[i], 1, 3);
    const float b = component(blue[i], 1, 4);
    return Rgb{component(red[i], 1, 2), g, b};
  });
}

void COTHLS(int first, std::span<const float> hue, std::span<const float> lightness,
            std::span<const float> saturation) {
  if (!enterRoutine(202, Needs::device)) return;
  setColours(first, std::min({hue.size(), lightness.size(), saturation.size()}), [&](std::size_t i) {
    const float l = component(lightness[i], 1, 3);
    const float s = component(saturation[i], 1, 4);
    // The hue is in degrees up to 360, the other two run from 0 to 1; fromHls() relies on these
    // ranges.
    return fromHls(component(hue[i], 360, 2), l, s);
  });
}
