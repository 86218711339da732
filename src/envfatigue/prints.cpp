/*
 * Compares two print settings with 1, reading them anew at each call.
 */
#include "envfatigue/prints.h"

#include "database/settings.h"

bool printsToScreen() {
  constexpr int screen = 1;
  return DAGEIC("PRINT DESTIN") == screen;
}

bool printsLandscape() {
  constexpr int landscape = 1;
  return DAGEIC("PRINT ORIENT") == landscape;
}
