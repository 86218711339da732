// sn_library.h
//
// The built-in SN curves: 144, of nine standards. A new database gets them all; the user can use them, but neither
// change nor delete them.
//
//     EFSNL1    6 KALC curves
//     EFSNL2   82 X curve, NS 3472, API, NORSOK, HSE, DOE, ABS
//     EFSNL3    3 KALC curves of 2010
//     EFSNL4   53 curves of 2010: in air, in sea water with cathodic protection and with free corrosion

#pragma once

#include "envfatigue/sn_curves.h"

#include <vector>

// Write their curves into the table SNC of the current directory. 0, or -1 when a curve could not be written: a curve
// of that name exists, or there is no room. That is reported, and the curves after it are left out.
int EFSNL1();
int EFSNL2();
int EFSNL3();
int EFSNL4();

// The curves of EFSNL1 (1) to EFSNL4 (4) as they are stored, in N/m^2 and metres.
std::vector<SnCurve> builtinSnCurves(int installer);
