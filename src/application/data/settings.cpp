#include "application/data/settings.h"

#include "application/data/datasets.h"
#include "database/settings.h"
#include "envfatigue/lastdisplay.h"
#include "envfatigue/settings.h"
#include "resultfile/constants.h"

#include <vector>

int RSINCD(int scratchUnit) {
  using Integers = std::vector<int>;
  using Reals = std::vector<float>;
  const SettingDefault defaults[] = {
      {"BODY NAME", "COMMON"}, // the current data set

      // What the displays showed last, and of which data set.
      {"DISPLAY DATA-SET", ""},
      {displayKey("RVaS"), ""},
      {displayKey("RVaC"), ""},
      {displayKey("Body"), ""},
      {displayKey("Absc"), "Wave Direction"},
      {displayKey("Plane"), "XZ Plane"},
      {displayKey("Order"), "First Order"},
      {displayKey("2ndType"), "Surface"},

      {"SCRATCH RIF", scratchUnit},
      {"MULTIPLE BODY", 0}, // 1: several bodies, solved together
      {"SMOOTHING", 0},
      {"AVERAGING", 1},
      {"SEA STATE DUR", 21600}, // s
      {"REMOVE MAD", 4},
      {"BODY ON PLOT", 1},
      {"ORDINATE VALUES", 1},
      {"ORDINATE UNITS", 1},
      {"SECOND ORDER FIXED", 1},
      {"SECOND ORDER SUMX", 1},
      {"SECOND ORDER DIFX", 1},
      {displayKey("DoF"), 1},
      {displayKey("LSeq"), 1},
      {displayKey("USeq"), 1},
      {displayKey("Elem"), 11},

      {"TOLER FROUDE", 0.0005f},
      {"RVAR CONTOUR LOW", -1.0f},
      {"RVAR CONTOUR HIGH", 1.0f},
      {"RVAR CONTOUR STEP", 0.2f},
      {displayKey("Prob"), 0.5f},
      {displayKey("WavDir"), 0.0f},
      {displayKey("WavDi1"), 0.0f},
      {displayKey("WavDi2"), 0.0f},
      {displayKey("WavDi3"), 0.0f},
      {displayKey("WavDi4"), 0.0f},
      {displayKey("Fixval"), 1.0f},
      {"STRUCT ORIENT", 0.0f},

      {"MAX_CO_SPEC", Integers(mostDataSets, 0)},                   // the highest number given to a cross spectrum,
      {"MAX_RE_SPEC", Integers(mostDataSets, 0)},                   // a response spectrum
      {"MAX_ST_RESP", Integers(mostDataSets, 0)},                   // and a short term response of each data set
      {"FORWARD SPEED", Integers{-1, 0, 0, 0, 0, 0, 0, 0, 0, 0}},   // number of forward speeds; -1: only speed 0
      {"L_T_PROBABILITY", Integers{2, 4, 6, 8, 10, 0, 0, 0, 0, 0}}, // n stands for the level 10^-n
      {"SPEED_REDUCT", Integers{0}},
      {"LOWER FREQ", Reals(mostDataSets, 0.1f)},
      {"UPPER FREQ", Reals(mostDataSets, 1.0f)},
      {"CHAR LENGTH", Reals(mostDataSets, defaultConstants[2])},
      {"RETURN PERIOD", Reals{1, 5, 10, 50, 100}},
  };
  return EFDFLT() == 0 && defineSettings(defaults) == 0 ? 0 : 1;
}
