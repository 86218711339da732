// symbols.h
//
// What the names of the calculator mean. For the files of this folder.

#pragma once

#include <span>
#include <string>
#include <string_view>

enum class CalcError { none, argumentValue, noResult };

// A built-in routine. It gets the right number of arguments, and answers a value or sets the error.
using CalcRoutine = double (*)(std::span<const double> arguments, CalcError& error);

struct CalcSymbol {
  enum Kind { show, constant, variable, procedure, function, undefined } kind = undefined;
  std::string name;
  std::string text = {}; // its description
  double value = 0;      // of a constant or variable
  int arguments = 0;     // of a function or procedure; -1: one or more
  CalcRoutine routine = nullptr;
};

// The symbol of the name in any case, or nullptr. Symbols stay where they are.
CalcSymbol* GlTtySymFind(std::string_view name);
// Adds a symbol; nullptr, with a message, when there are 1000 of them.
CalcSymbol* GlTtySymInstall(CalcSymbol symbol);
// Says on channel 100 what the name is.
void GlTtySymShow(const CalcSymbol& symbol);

// Installs the constants, functions and procedures, and seeds the random numbers from the time of day.
void GlTtyBuiltinsInit();

// x to the power y.
double GlCalcPowerValue(double x, double y, CalcError& error);
