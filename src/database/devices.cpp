/*
 * Answers questions about displays and plot formats from two fixed tables. A list of the devices
 * on offer is made anew for each question, from the rows that have a name and pass the driver
 * test. The chosen defaults and that test are kept in one shared state between calls.
 */
#include "database/devices.h"

#include <algorithm>

namespace {

struct Device {
  std::string_view name;
  int number;
};
constexpr Device displays[] = {{"WINDOWS", 72}, {"DUMMY", 1}};

using File = PlotFormat::File;
// The order counts: the first row on offer becomes the default when none was chosen.
constexpr PlotFormat plotFormats[] = {
    {"TORVA-NEUTRAL", 13, ".PLO", File::unit, "UNFORMATTED"},
    {"POSTSCRIPT", 90, ".PS"},
    {"HPGL-7550", 80, ".HP70"},
    {"WINDOWS-PRINTER", 6, "", File::printer},
    {"HPGL-2", 93, ".HPG2"},
    {"LN03-PLUS", 87, ".LN03"},
    {"CGM-BINARY", 335, ".CGM"},
    {"SVG", 95, ".svg", File::channel, "", true},
    {"", 435, ".CGMT", File::unit, "FORMATTED"},
    {"", 35, ".CGMC"},
    {"", 9, ".HP74"},
};

struct State {
  std::function<bool(int)> hasDriver;
  int display = 0; // the defaults; 0: the first device of the list
  int plotFormat = 0;
};
State state;

template <class Row, std::size_t N>
DeviceAnswer available(const Row (&devices)[N]) {
  DeviceAnswer answer;
  for (const Row& device : devices) {
    // Without a test, every named row is offered. The test gets the device without its variant:
    // 335 is asked as 35.
    if (device.name.empty() || (state.hasDriver && !state.hasDriver(device.number % 100))) continue;
    answer.names.emplace_back(device.name);
    answer.numbers.push_back(device.number);
  }
  return answer;
}

// The position of a device in a list, from 1; 0 when it is not there.
int placeOf(int number, const DeviceAnswer& devices) {
  auto place = std::find(devices.numbers.begin(), devices.numbers.end(), number);
  return place == devices.numbers.end() ? 0 : static_cast<int>(place - devices.numbers.begin()) + 1;
}

DeviceAnswer oneOf(int number, const DeviceAnswer& devices, int found, int missing) {
  int place = placeOf(number, devices);
  if (place == 0) return {{"UNKNOWN"}, {number}, missing};
  return {{devices.names[static_cast<std::size_t>(place) - 1]}, {number}, found};
}

} // namespace

const PlotFormat* plotFormat(int number) {
  // The whole number goes first, so 435 finds its own row. 413 has none and is found as 13.
  for (const int wanted : {number, number % 100})
    if (const auto* format = std::ranges::find(plotFormats, wanted, &PlotFormat::number);
        format != std::end(plotFormats))
      return format;
  return nullptr;
}

DeviceAnswer DWLDEV(std::string_view option, int number) {
  if (option == "DEVICE-NAME") {
    DeviceAnswer display = oneOf(number, available(displays), 1, -3);
    return display.status > 0 ? display : oneOf(number, available(plotFormats), 2, -3);
  }
  bool isDisplay = option.starts_with("DISPLAY");
  DeviceAnswer devices = isDisplay ? available(displays) : available(plotFormats);
  int& chosen = isDisplay ? state.display : state.plotFormat;
  // The first question settles the default, and it stays even if a later test no longer offers
  // that device.
  if (chosen == 0) chosen = devices.number();
  if (option == "DISPLAY-LIST" || option == "HARDCOPY-LIST") {
    // A default that is not on offer is answered with place 1, so a dialog has a valid choice.
    devices.status = std::max(placeOf(chosen, devices), 1);
    return devices;
  }
  if (option == "DISPLAY-DEFAULT" || option == "HARDCOPY-DEFAULT") {
    if (number > 0) chosen = number;
    return oneOf(chosen, devices, 0, -2);
  }
  return {{}, {}, -99};
}

void setDeviceTest(std::function<bool(int)> hasDriver) { state.hasDriver = std::move(hasDriver); }

void resetDevices() { state = {}; }
