// settings_defaults.cpp
//
// The built-in settings: display, drawing, graphs, plots, prints, titles and files. What the numbers of a choice mean
// stands in setdialogs.cpp.

#include "database/devices.h"
#include "database/settings.h"
#include "support/numerics/machine.h"

#include <string>
#include <variant>
#include <vector>

namespace {

constexpr AtStart reset = AtStart::reset;

using FromOrigin = std::string_view SettingsOrigin::*;
using Ask = int (*)();

struct Default {
  std::string_view key;
  std::variant<int, float, double, std::string_view, FromOrigin, Ask> value;
  AtStart atStart = AtStart::keep;
};

// The window system's display, or what there is.
int displayDevice() {
  constexpr int windows = 72;
  return DWLDEV("DEVICE-NAME", windows).status > 0 ? windows : DWLDEV("DISPLAY-DEFAULT").number();
}
int plotDevice() { return DWLDEV("HARDCOPY-DEFAULT").number(); }
int dumpUnit() { return I1MACH(3); }

const Default displayAndDrawing[] = {
    {"COMPANY NAME", ""},       {"DISP COLOUR", 1},
    {"DISP DESTINA", 1, reset}, {"DISP WI LEFT", 60},
    {"DISP WI RIGH", 120},      {"DISP WI BOTT", 40},
    {"DISP WI TOP", 100},       {"DISP DEVICE", displayDevice},
    {"DISPLAY ACTION", ""},     {"DISPLAY GRAPHNAM", "GRAPH COMMON"},
    {"DISPLAY ORIGIN", ""},     {"DRAW EYE X", 0.6f},
    {"DRAW EYE Y", -1.0f},      {"DRAW EYE Z", 0.5f},
    {"DRAW CHARACT", 1},        {"DRAW FONT", 0},
    {"DRAW FONT SZ", 2},        {"DRAW FONT MM", 2.0f},
    {"DRAW FONT FA", 1.0f},     {"DRAW FRAME", 0},
    {"DRAW GRID", 1},
};

const Default files[] = {
    {"FIL DMP UNIT", dumpUnit},
    {"FIL JNL EXT", ".jnl"},
    {"FIL JNL UNIT", 9},
    {"FIL PLO PRFX", &SettingsOrigin::prefix},
    {"FIL PLO NAME", &SettingsOrigin::name},
    {"FIL PRT PRFX", &SettingsOrigin::prefix},
    {"FIL PRT NAME", &SettingsOrigin::name},
    {"FIL PRT STAT", 0, reset},
    {"FIL PRT UNIT", 4},
    {"FIL PRT EXT", ".lis"},
    {"FIL RIF PRFX", &SettingsOrigin::prefix},
    {"FIL RIF NAME", "R1"},
    {"FIL RIF EXT", ".toq"},
    {"FIL THD FRST", 0},
    {"FIL THD PRFX", &SettingsOrigin::prefix},
    {"FIL THD NAME", &SettingsOrigin::name},
    {"FIL THD EXT1", "TOQ Direct Access"},
    {"FIL THD EXT2", "XML Formatted"},
};

// A number that the dialog shows as a double and the drawing library reads as a real has a key in both tables.
const Default graphs[] = {
    {"GRA BAR 3D-O", 1},    {"GRA BAR ABSC", 1},    {"GRA BAR ANNO", 1},    {"GRA BAR FILL", -1},
    {"GRA BAR WIDT", 0.8},  {"GRA BAR WIDT", 0.8f}, {"GRA HIS COLU", 20},   {"GRA HIS FILL", 0},
    {"GRA LIN MARK", 1},    {"GRA LIN M-SI", 2.0},  {"GRA LIN M-SI", 2.0f}, {"GRA PIE FILL", 0},
    {"GRA PIE EXPL", 1},    {"GRA PIE SEGM", ""},   {"GRA PIE LAB VIS", 2}, {"GRA PIE LAB ORI", 1},
    {"GRA PIE LAB VAL", 2}, {"GRA PIE LAB POS", 2},
};
constexpr std::string_view lineArrays[] = {"GRA LIN L-TY", "GRA LIN M-TY"}; // one type for each of 20 lines
constexpr int lines = 20;

// For each axis: "GRA X DEC-FO".
const Default axes[] = {
    {" DEC-FO", 0}, {" FIX/FR", 0}, {" LOGLIN", 1}, {" MIN", 0.0},  {" MIN", 0.0f},
    {" MAX", 1.0},  {" MAX", 1.0f}, {" TITLE", 1},  {" TITLE", ""},
};

const Default plotsAndPrints[] = {
    {"PLOT COLOUR", 0},
    {"PLOT DEVICE", plotDevice},
    {"PLOT PAGE-SI", 4},
    {"PLOT ORIENT", 2},
    {"PRINT DEC-FO", 1},
    {"PRINT DESTIN", 1, reset},
    {"PRINT ORIENT", 2},
    {"PRINT SCR-HE", 24, reset},
    {"PRINT PAG-HE", 60, reset},
    {"PROGRAM NAME", &SettingsOrigin::program},
    {"SYSTEM NAME", "TORVA"},
    {"VERSION DATE", &SettingsOrigin::date},
    {"VERSION ID", &SettingsOrigin::version},
    {"TITLE PROG 1", "", reset},
    {"TITLE PROG 2", "", reset},
    {"TITLE PROG 3", "", reset},
    {"TITLE PROG 4", "", reset},
    {"TITLE USER 1", ""},
    {"TITLE USER 2", ""},
    {"TITLE USER 3", ""},
    {"TITLE USER 4", ""},
};

// Whether an entry of the Set menu can be chosen: -1 yes.
constexpr std::string_view menuEntries[] = {"CMPNAM",  "DISPLAY", "DRAWING", "GRA BAR", "GRA HIS",
                                            "GRA LIN", "GRA PIE", "GRA X",   "GRA Y",   "GRA Z",
                                            "GRAPH",   "PLOT",    "PRINT",   "TITLE"};

struct Definer {
  const SettingsOrigin& origin;
  std::string key;
  AtStart atStart;

  int operator()(int value) const { return DADFIC(key, value, atStart); }
  int operator()(float value) const { return DADFRC(key, value, atStart); }
  int operator()(double value) const { return DADFDC(key, value, atStart); }
  int operator()(std::string_view value) const { return DADFTC(key, value, atStart); }
  int operator()(FromOrigin value) const { return DADFTC(key, origin.*value, atStart); }
  int operator()(Ask value) const { return DAEXKY("IC", key) ? 0 : DADFIC(key, value(), atStart); }
};

} // namespace

int DAINCD(const SettingsOrigin& origin) {
  auto define = [&](std::span<const Default> defaults, std::string_view beginning = "") {
    for (const Default& each : defaults) {
      Definer definer{origin, std::string(beginning).append(each.key), each.atStart};
      if (int status = std::visit(definer, each.value); status != 0) return status;
    }
    return 0;
  };
  int status = define(displayAndDrawing);
  if (status == 0) status = DADFIC("FIL DBS UNIT", origin.databaseUnit);
  if (status == 0) status = define(files);
  if (status == 0) status = define(graphs);
  for (std::string_view key : lineArrays)
    if (status == 0 && !DAEXKY("IA", key)) status = DAPUIA(key, std::vector<int>(lines, -1));
  for (std::string_view axis : {"GRA X", "GRA Y", "GRA Z"})
    if (status == 0) status = define(axes, axis);
  if (status == 0) status = define(plotsAndPrints);
  for (std::string_view entry : menuEntries)
    if (status == 0) status = DADFIC("VLD SET " + std::string(entry), 0);
  return status;
}
