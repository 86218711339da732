// Devices: opening them, and the part of them that a picture takes.

#include "drawing/state.h"

#include "base/text.h"
#include "graphics/kernel/devices.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <optional>
#include <utility>

namespace drawing {

namespace {

constexpr int screen = 72;
constexpr int printer = 6;
constexpr int neutral = 13;
constexpr int penPlotter = 80;

// Millimetres, by the plot scale; the width is the height of the next larger size.
constexpr int pageSides[] = {1128, 780, 564, 390, 282, 195, 141};

struct PageSize {
  int width, height;
};
PageSize pageSize(int scale) { return {pageSides[scale], pageSides[scale + 1]}; }

// What the driver is told when it is opened (DWWDOP). Smaller plots than A4 are drawn on A4. Nothing: a plot format
// that is not finished.
std::optional<std::vector<int>> deviceOptions(const Device& device) {
  const Settings& settings = library().settings;
  const int channel = library().plotFile.channel;
  const auto [width, height] = pageSize(std::min(settings.plotScale, 4));
  const int colour = settings.plotColour ? 1 : 0;
  switch (device.kind()) {
  case neutral: return {{channel}};
  case 9:
  case 87: return {{channel, 0, 1}};
  case penPlotter: return {{channel, 0, 1, settings.plotScale}};
  case 90: return {{channel, 0, colour, 0, 0, width, height}};
  case 93: return {{channel, 0, 0, 0, colour, width, height, 0}};
  case 35: return {{channel, 1, std::max(device.number / 100, 2), 0, 0, width / 10, height / 10, 1}};
  case 95: return {{channel, 0, 0, 0, 0, width, height}};
  case screen: {
    const auto& [left, right, bottom, top] = settings.screenWindow;
    return {{0, 0, left, right, bottom, top, 0, 1, 0, 15}};
  }
  case printer: return std::vector<int>();
  default: return isHardcopy(device.number) ? std::nullopt : std::optional(std::vector<int>());
  }
}

// Opens a device. What the kernel says when it cannot does not help with screens and printers: they get words of their
// own.
bool open(int device) {
  const int kind = device % 100;
  if (kind != screen && kind != printer) return NITDEV(device);
  const Quiet hush(2);
  return INQDRV(kind) == 1 && NITDEV(device);
}

bool refuse(int kind) {
  library().screenIsMissing = kind == screen;
  if (kind == screen) // the journal of a window runs here, too
    message(Severity::note, "There is no screen to draw on here.\n"
                            "PLOT writes this graph to a plot file, SET DISPLAY DESTINATION FILE every one.");
  if (kind == printer)
    message(Severity::warning, "There is no printer to draw on here.\n"
                               "SET PLOT FORMAT POSTSCRIPT writes a plot file.");
  dropPicture();
  return false;
}

bool initialise(Device& device) {
  const int kind = device.kind();
  const Library& lib = library();
  const std::optional<std::vector<int>> options = deviceOptions(device);
  if (!options) {
    message(Severity::warning, "This plot format cannot be drawn yet:", DWLDEV("DEVICE-NAME", device.number).name());
    dropPicture();
    return false;
  }
  NITOPT(*options);
  if (kind == screen) {
    DEVOPT(1, cut(lib.program + " " + lib.version, 20));
    DEVOPT(2, cut(lib.program, 20));
    DEVOPT(16, 1);
  }
  device.open = open(device.number);
  if (!device.open) return refuse(kind);
  DWWCTB();
  return true;
}

} // namespace

float pageHeight() {
  constexpr int a3 = 3; // the largest sheet that the pen plotter takes
  const int scale = library().settings.plotScale;
  return static_cast<float>(pageSize(library().device % 100 == penPlotter ? std::max(scale, a3) : scale).height);
}

bool isHardcopy(int device) { return plotFormat(device) != nullptr; }

bool hasFewPens(int device) { return device % 100 == penPlotter || device % 100 == neutral; }

Device& currentDevice() {
  Library& lib = library();
  const auto known = std::ranges::find(lib.devices, lib.device, &Device::number);
  return known != lib.devices.end() ? *known : lib.devices.emplace_back(Device{.number = lib.device});
}

void releaseDevice(int number) {
  for (Device& device : library().devices) {
    if (device.number != number || !device.open) continue;
    if (deviceIsOpen(device.kind())) RLSDEV(device.kind()); // after a fatal error the kernel has done it itself
    device.open = false;
  }
}

bool openDevice() {
  library().screenIsMissing = false;
  const int kind = currentDevice().kind();
  const bool hasDriver = INQDRV(kind) == 1; // if not, no file is made, and opening the device says so
  if (hasDriver && DWOFIL("OPEN") < 0) return false;
  Device& device = currentDevice(); // closed, when its file is a new one
  library().pagePending = device.open;
  if (device.open)
    SELDEV(kind);
  else if (!initialise(device))
    return false;
  const Settings& settings = library().settings;
  library().colours = isHardcopy(kind) ? settings.plotColour : settings.displayColour;
  return true;
}

// Paper gets a square picture with margins above and below, in the middle of the page.
Rectangle DWWDVP() {
  const Device& device = currentDevice();
  if (device.kind() == screen) return {0, 1, 0, 1};
  std::array<float, 4> reals{}; // extent in x and y, ..., metres to a unit
  DATDEV({}, reals);
  float width = reals[0];
  const float height = reals[1];
  if (device.kind() == neutral) width = std::min(width, 1.3f * height);
  if (!isHardcopy(device.number)) return {width - 1, width, height - 1, height};
  const float top = device.kind() == neutral ? 1.0f : device.kind() == 93 ? 0.86f : 0.94f;
  const float bottom = device.kind() == neutral || device.kind() == 93 ? 0.0f : 0.03f;
  const float page = pageHeight() / 1000 / reals[3];
  const float half = (top - bottom) / 2;
  return {(width / 2 - half) * page, (width / 2 + half) * page, bottom * page, top * page};
}

} // namespace drawing

using namespace drawing;

int DWSDEV(int device) {
  if (DWWCHK(State::initialised, false, "DWSDEV") || DWWCHK(State::drawing, true, "DWSDEV")) return -2;
  library().device = device;
  return 0;
}

int DWWCDV() { return library().device; }
bool DWNOSC() { return std::exchange(library().screenIsMissing, false); }

void connectDeviceLists() {
  // Screen and printer are offered wherever a model is opened, also where neither is at hand.
  setDeviceTest([](int device) { return device == screen || device == printer || INQDRV(device) == 1; });
}
