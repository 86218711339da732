// kernel.h
//
// The inside of the graphics kernel: its whole state, and the routines that its files share. Only they include this.
//
// What a point goes through, from the caller to the driver:
//
//     LINE, POLY, CHARC...  ->  outputPoint    transformation, clipping, line code      (lines.cpp)
//                           ->  sendOrder      the driver of the current device         (orders.cpp)

#pragma once

#include "graphics/kernel/draw.h"
#include "graphics/kernel/driver.h"
#include "graphics/kernel/errors.h"
#include "graphics/kernel/transform.h"
#include "graphics/kernel/window.h"

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

namespace graphics {

using Homogeneous = std::array<float, 4>; // x, y, z, w

// An open device.
struct Slot {
  std::unique_ptr<Driver> driver; // none: the slot is free
  int device = -1;                // number modulo 100
  int segmentKind = 0;            // what it answered when it was opened
  int textCapabilities = 0;
  int capabilities = 0;
  int patterns = 0; // highest interior styles that it draws itself
  int hatches = 0;
  std::array<int, 8> colourCodes{100, 0, 60, 30, 20, 50, 10, 40}; // of the indexes 0 to 7, without colour table
  std::array<bool, 8> hatchDefined{};                             // styles 3 to 10
  std::array<bool, 8> patternDefined{};

  bool can(DeviceCapability capability) const { return (capabilities & capability) != 0; }
  bool can(TextCapability capability) const { return (textCapabilities & capability) != 0; }
};

struct Axis {
  float low = 0;
  float high = 1;
  float size = 1;
  float centre = 0.5f;
};

struct SavedTransformation {
  Matrix matrix;
  bool active;
  int mode;
};

struct Kernel {
  ErrorRecord record;

  // devices
  std::array<Slot, 4> slots;
  Slot* current = nullptr;
  bool missingDeviceTold = false; // that there is none is told once
  DeviceOptions options;          // for the next NITDEV

  // picture
  int picture = 0; // 0: none is open
  bool missingPictureTold = false;
  int retain = 0;
  int colour = 1;

  // transformation; as long as it is not active, points are used as they are
  Matrix transformation = ZPMUNI();
  bool transformed = false;
  int mode = 0;
  std::vector<SavedTransformation> saved;
  std::optional<Matrix> inverse; // once it has been asked for

  // window and viewport; 0 dimensions: never set
  int windowDimensions = 0;
  int viewportDimensions = 0;
  std::array<Axis, 3> window;
  std::array<Axis, 3> viewport;
  float tolerance = 1e-6f;
  bool clipping = false;

  // lines
  Point3 point;                 // the current point, in user coordinates
  Homogeneous last{0, 0, 0, 1}; // its image, not divided by w
  bool penUp = true;            // the next line begins with a move
  int lineCode = 1;

  // markers and texts; "sent" tells that the device knows the value
  float markerSize = 0;
  bool markerSizeSent = false;
  CharacterAttributes text;
  bool textSizeSet = false;
  bool fontSent = false;
  int characterSetSent = 0;
  bool proportionsSent = false;
  bool justificationSent = false;
};

Kernel& kernel();

// ---- Orders to the current device (orders.cpp). Without one: error 4.

constexpr int orderWord(int orderClass, int subCode, int operand = 0) {
  return static_cast<int>(static_cast<std::uint32_t>(operand) << 8 | static_cast<std::uint32_t>(subCode) << 4 |
                          static_cast<std::uint32_t>(orderClass));
}

void sendOrder(int word, std::span<const Word> data = {});

enum PointOrder { moveTo = 21, drawTo = 53, textAdvance = 85, textUp = 149 };
void sendPoint(PointOrder order, Point3 point);

void sendAxes(int subCode, const std::array<Axis, 3>& axes); // 9: the viewport, 11: the window
void sendText(int subCode, std::string_view characters);

// A control order that uses the given number of words.
ControlOrder controlOrder(int words, char letter);
void sendControl(ControlOrder& order);
int deviceStatus(); // asks with 'C'

// ---- Pictures and devices

void endPicture();
void releaseAllDevices(); // before the program stops: ends the picture, clears and releases each device

// ---- Points

inline Point3 divided(const Homogeneous& p) {
  if (p[3] == 1.0f) return {p[0], p[1], p[2]};
  return {p[0] / p[3], p[1] / p[3], p[2] / p[3]};
}

Homogeneous transformed(const Homogeneous& point); // by the current transformation, when there is one
Homogeneous imageOfOrigin();

// Sends the point as a line from the last one, or remembers it as a move (code 0).
enum class PointMode { absolute, relative, advance, up }; // the last three are vectors from the last point
void outputPoint(Homogeneous point, int code, PointMode mode);

// A move relative to the current point, in user coordinates; the current point follows.
void moveBy(float dx, float dy);

void useLineCode(int code); // tells the device when it has another one

// ---- Clipping (clip.cpp)

enum ClipResult { visible = 0, startMoved = 1, endMoved = 2, bothMoved = 3, invisible = 4 };

// Cuts the segment off at the window. lastPoint and newPoint are its ends before the division by w.
ClipResult clipSegment(Point3& start, Point3& end, const Homogeneous& lastPoint, const Homogeneous& newPoint);

// The part of a polygon that lies inside the window.
std::vector<Homogeneous> clipPolygon(std::vector<Homogeneous> polygon);

// Bits that tell on which sides of the window a point lies; 0 inside. Before the division by w: a point behind the eye
// lies on all of them.
int outcode(const Point3& point);
int outcode(const Homogeneous& image);

// Where the points lie, all of them together; they are given in user coordinates as offsets from the current point.
enum class Inside { all, partly, none };
Inside boxInside(std::span<const Point3> offsets);

// Clipping is off as long as this lives.
class Unclipped {
public:
  Unclipped() : before_(kernel().clipping) { kernel().clipping = false; }
  ~Unclipped() { kernel().clipping = before_; }
  Unclipped(const Unclipped&) = delete;
  Unclipped& operator=(const Unclipped&) = delete;

private:
  bool before_;
};

// ---- Texts

// Width of a run of Latin-1 characters, with the current attributes. (fonts.cpp)
float runWidth(std::string_view characters);
bool proportionalFont();
void drawStrokes(std::string_view characters); // from the current point, which moves on by the width
void sendProportions();

} // namespace graphics
