// earthquake_prints.cpp
//
// A constant damping function. Other earthquake functions are printed point by point: spectrum_prints.cpp.

#include "envfatigue/functions.h"
#include "envfatigue/prints.h"
#include "support/printing/reporttable.h"
#include "support/text/text.h"

void EFPEQD(std::string_view name) {
  // EFFUCD has already told the user when the function is missing, so the print just ends.
  const std::optional<FunctionControl> function = EFFUCD(name);
  if (!function) return;
  const std::string& description = function->texts[0];
  // The table consists of free lines. This column is declared but no value is ever put into it.
  const ReportColumn columns[] = {{"Freq", "Dummy text string", 'E', 10, 3}};
  ReportTable table("EQUDAM", {"Print of constant damping: " + std::string(name), description}, columns);
  if (printsToScreen()) {
    table.blank();
    table.line("Print of constant damping function: " + std::string(name));
    if (!description.empty()) table.line(description);
  }
  table.blank(2);
  // parameter(1) is the coefficient that create() stored; it gives 0 when the row has no
  // parameters.
  table.line("Damping as fraction of critical damping: " + REATXT(function->parameter(1), "Left", "Pretty", 3, 10));
  table.blank();
}
