// settings_defaults.cpp
//
// The built-in settings: display, drawing, graphs, plots, prints, titles and files. What the numbers of a choice mean
// stands with the Set dialogs.

#include "database/devices.h"
#include "database/settings.h"
#include "support/numerics/machine.h"

#include <iterator>
#include <string>
#include <vector>

namespace {

constexpr AtStart reset = AtStart::reset;

// The window system's display, or what there is.
int displayDevice() {
  constexpr int windows = 72;
  return DWLDEV("DEVICE-NAME", windows).status > 0 ? windows : DWLDEV("DISPLAY-DEFAULT").number();
}

// A number that the dialog shows as a double and the drawing library reads as a real has a key in both tables.
std::vector<SettingDefault> builtInSettings(const SettingsOrigin& origin) {
  const std::vector<int> lineTypes(20, -1); // each line has one of its own; -1: as the program likes
  std::vector<SettingDefault> settings = {
      {"COMPANY NAME", ""},
      {"DISP COLOUR", 1},
      {"DISP DESTINA", 1, reset},
      {"DISP WI LEFT", 60},
      {"DISP WI RIGH", 120},
      {"DISP WI BOTT", 40},
      {"DISP WI TOP", 100},
      {"DISP DEVICE", displayDevice()},
      {"DISPLAY ACTION", ""},
      {"DISPLAY GRAPHNAM", "GRAPH COMMON"},
      {"DISPLAY ORIGIN", ""},

      {"DRAW EYE X", 0.6f},
      {"DRAW EYE Y", -1.0f},
      {"DRAW EYE Z", 0.5f},
      {"DRAW CHARACT", 1},
      {"DRAW FONT", 0},
      {"DRAW FONT SZ", 2},
      {"DRAW FONT MM", 2.0f},
      {"DRAW FONT FA", 1.0f},
      {"DRAW FRAME", 0},
      {"DRAW GRID", 1},

      {"FIL DBS UNIT", origin.databaseUnit},
      {"FIL DMP UNIT", I1MACH(3)},
      {"FIL JNL EXT", ".jnl"},
      {"FIL JNL UNIT", 9},
      {"FIL PRT STAT", 0, reset},
      {"FIL PRT UNIT", 4},
      {"FIL PRT EXT", ".lis"},
      {"FIL RIF NAME", "R1"},
      {"FIL RIF EXT", ".toq"},
      {"FIL THD FRST", 0},
      {"FIL THD EXT1", "TOQ Direct Access"},
      {"FIL THD EXT2", "XML Formatted"},

      {"GRA BAR 3D-O", 1},
      {"GRA BAR ABSC", 1},
      {"GRA BAR ANNO", 1},
      {"GRA BAR FILL", -1},
      {"GRA BAR WIDT", 0.8},
      {"GRA BAR WIDT", 0.8f},
      {"GRA HIS COLU", 20},
      {"GRA HIS FILL", 0},
      {"GRA LIN MARK", 1},
      {"GRA LIN M-SI", 2.0},
      {"GRA LIN M-SI", 2.0f},
      {"GRA LIN L-TY", lineTypes},
      {"GRA LIN M-TY", lineTypes},
      {"GRA PIE FILL", 0},
      {"GRA PIE EXPL", 1},
      {"GRA PIE SEGM", ""},
      {"GRA PIE LAB VIS", 2},
      {"GRA PIE LAB ORI", 1},
      {"GRA PIE LAB VAL", 2},
      {"GRA PIE LAB POS", 2},
  };
  for (std::string axis : {"GRA X ", "GRA Y ", "GRA Z "}) {
    const SettingDefault attributes[] = {
        {axis + "DEC-FO", 0}, {axis + "FIX/FR", 0}, {axis + "LOGLIN", 1}, {axis + "MIN", 0.0},  {axis + "MIN", 0.0f},
        {axis + "MAX", 1.0},  {axis + "MAX", 1.0f}, {axis + "TITLE", 1},  {axis + "TITLE", ""},
    };
    settings.insert(settings.end(), std::begin(attributes), std::end(attributes));
  }
  const SettingDefault output[] = {
      {"PLOT COLOUR", 0},
      {"PLOT DEVICE", DWLDEV("HARDCOPY-DEFAULT").number()},
      {"PLOT PAGE-SI", 4},
      {"PLOT ORIENT", 2},

      {"PRINT DEC-FO", 1},
      {"PRINT DESTIN", 1, reset},
      {"PRINT ORIENT", 2},
      {"PRINT SCR-HE", 24, reset},
      {"PRINT PAG-HE", 60, reset},

      {"PROGRAM NAME", origin.program},
      {"SYSTEM NAME", "TORVA"},
      {"VERSION DATE", origin.date},
      {"VERSION ID", origin.version},
      {"TITLE PROG 1", "", reset},
      {"TITLE PROG 2", "", reset},
      {"TITLE PROG 3", "", reset},
      {"TITLE PROG 4", "", reset},
      {"TITLE USER 1", ""},
      {"TITLE USER 2", ""},
      {"TITLE USER 3", ""},
      {"TITLE USER 4", ""},
  };
  settings.insert(settings.end(), std::begin(output), std::end(output));
  // Whether an entry of the Set menu can be chosen: -1 yes.
  for (std::string entry : {"CMPNAM", "DISPLAY", "DRAWING", "GRA BAR", "GRA HIS", "GRA LIN", "GRA PIE", "GRA X",
                            "GRA Y", "GRA Z", "GRAPH", "PLOT", "PRINT", "TITLE"})
    settings.push_back({"VLD SET " + entry, 0});
  return settings;
}

} // namespace

int DAINCD(const SettingsOrigin& origin) {
  followModel(std::string(origin.prefix) + std::string(origin.name));
  return defineSettings(builtInSettings(origin));
}
