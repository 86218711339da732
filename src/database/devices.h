// devices.h
//
// Graphics devices by name and number, as the dialogs offer them: displays, and plot formats.
//
//     DWLDEV("HARDCOPY-LIST").names             "TORVA-NEUTRAL", "POSTSCRIPT" ...
//     DWLDEV("DEVICE-NAME", 72).name()          "WINDOWS"
//     DWLDEV("HARDCOPY-DEFAULT", 90)            POSTSCRIPT is the default from here on
//     DWLDEV("HARDCOPY-DEFAULT").number()       90

#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

// A plot format: its row in the table of devices.cpp. A new one needs that row, its number modulo 100 in the kernel's
// list of devices (graphics/kernel/devices.cpp), a driver under it (graphics/drivers/drivers.cpp), and the options that
// the driver is told (drawing/devices.cpp). Without number or driver it is not offered, without options it is refused.
struct PlotFormat {
  enum class File { none, channel, unit, printer };

  std::string_view name; // empty: not offered, for models that have stored its number
  int number = 0;        // of the device, and 100 for each variant of it
  std::string_view extension;
  File file = File::channel;
  std::string_view form = ""; // of a unit
  bool pageIsFile = false;    // a file holds one page
};
// By the number with its variant, else by the device alone; null when it is no plot format.
const PlotFormat* plotFormat(int number);

struct DeviceAnswer {
  std::vector<std::string> names;
  std::vector<int> numbers;
  int status = 0;

  std::string name() const { return names.empty() ? std::string() : names.front(); }
  int number() const { return numbers.empty() ? 0 : numbers.front(); }
};

// option                                   status
// "DISPLAY-LIST", "HARDCOPY-LIST"          where the default stands in the list, from 1
// "DEVICE-NAME"                            1 a display, 2 a plot format, -3 unknown (its name is "UNKNOWN")
// "DISPLAY-DEFAULT", "HARDCOPY-DEFAULT"    0, -2 when the default is not in the list; a number above 0 becomes it
// another one                              -99
DeviceAnswer DWLDEV(std::string_view option, int number = 0);

// The drawing library says here which devices have a driver (by the number modulo 100). Until it does, all are
// offered.
void setDeviceTest(std::function<bool(int device)> hasDriver);

void resetDevices(); // for tests
