#include "envfatigue/settings.h"

#include "database/settings.h"
#include "resultfile/constants.h"

namespace {

// clang-format off
const SettingDefault defaults[] = {
    {"DISPLAY ID Name", ""},    // the last display, shown again by Plot
    {"SN CURVE SOCIETY", "KAL"},
    {"SN CURVE GROUP", "Older"},
    {"ABSCISSA AXIS", 1},       // AbscissaKind in wavelength.h
    {"ORDINATE VALUES", 1},     // 1 amplitude, 2 phase and amplitude, 3 real and imaginary part
    {"RAINFLOW OPTION", 0},
    {"RAINFLOW NOF STEPS", 14},
    {"RAINFLOW SEED", 123456},
    {"TIME HISTORY LOAD CASES", 0},
    {"RAINFLOW TIME STEPS", 0.2f},
    {"GRAVITY", defaultConstants[0]},       // m/s^2
    {"WATER DENSITY", defaultConstants[1]}, // kg/m^3

    // Two values that differ by no more are the same.
    {"TOLERANCE HS", 0.01f},
    {"TOLERANCE TZ", 0.01f},
    {"TOLERANCE FR", 0.001f},
    {"TOLER DIR DEG", 0.005f},
    {"TOLER FROUDE", 0.0005f},

    {"DISPLAY ID Space", 1.0f},
};
// clang-format on

} // namespace

int EFDFLT() { return defineSettings(defaults) == 0 ? 0 : 1; }
