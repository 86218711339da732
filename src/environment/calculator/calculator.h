// calculator.h
//
// Programming mode: what stands between "$" on a line of commands.
//
//     # PRINT SHORT-TERM $ 2*x+1 $ ON       the value takes the place of the expression
//     # $ x = log(10)                       a variable, for later lines
//     # $ ? 2**3**2                         shows "    512"
//     # $ show sin                          shows what sin is
//
// Operators, from loosest to tightest: + and -, * and /, the sign of a number, ** (from right to left, so -2**2 is
// -4). Names count in any case. A line with a mistake does nothing at all; a value that cannot be computed ends the
// line there.

#pragma once

#include <string_view>

// Installs the constants and functions, and puts the calculator to work for line mode. Once, at start.
void GlTtyCalcInit();

// Runs the first line of the text; its values go to line mode as input. False when it was refused or stopped, which
// is told then.
bool GlTtyCalculate(std::string_view text);

// Sets a variable, made when there is none of the name. False when the name means something else.
bool GlTtySymSetVar(std::string_view name, std::string_view text, double value);

// Queues the names of one kind, as the help pages show them.
enum class GlSymbols { functions = 1, procedures, variables, constants };
void GlTtySymList(GlSymbols kind);

void GlTtyCalcReset(); // nothing installed; for tests
