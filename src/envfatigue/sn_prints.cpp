// sn_prints.cpp
//
//     Name  Branch  m  S  LogN  LogA  logK  Std(lK)
//     ---------------------------------------------
//     KALC-I           KALC I-curve welded joint air or CP          (Units: N/m^2)
//           First   3.000  7.644E+07  7.000  30.650  30.650  None
//           Second  5.000                    46.420
//
//                      Thickness correction: None

#include "base/text.h"
#include "envfatigue/prints.h"
#include "envfatigue/sn_curves.h"
#include "support/printing/reporttable.h"
#include "support/text/columns.h"
#include "support/text/text.h"

namespace {

// Positions count from 1 in set() and setAcross(): 3 is m, 8 is Std(lK). row() fills from the
// left, so moving a column shifts the cells in printSegments.
const ReportColumn columns[] = {
    {"Name", "Name of the SN curve", 'A', 16},
    {"Branch", "Current branch of the curve", 'A', 8},
    {"m", "Inverse slope of the current branch of the curve", 'F', 7, 3},
    {"S", "Stress range at intersection with next branch", 'E', 10, 3},
    {" LogN", "Logarithm of number of cycles at branch intersection", 'F', 7, 3},
    {"LogA", "Logarithm of number of cycles for stress range = 1.0", 'F', 7, 3},
    {"logK", "Mean of log capacity (log(K0))", 'F', 7, 3},
    {" Std(lK)", "Stdv of log capacity (log(K0))", 'F', 7, 4},
};
constexpr auto empty = std::nullopt;

// For a branch described by words instead of numbers: the text is placed from column m onwards
// before row() prints it beside the branch name.
void printTail(ReportTable& table, std::string_view branch, std::string_view tail) {
  table.setAcross(3, "  " + std::string(tail));
  table.row(empty, branch);
}

void printSegments(ReportTable& table, const SnCurve& curve) {
  const auto& p = curve.parameters;
  // LogA belongs to a curve two standard deviations below the mean: 30.650 with a deviation of 0.2
  // gives a logK of 31.050. With a deviation of 0 both are equal.
  const float meanIntercept = p[snLogA0] + 2 * curve.deviation;
  if (curve.deviation > 0)
    table.set(8, curve.deviation);
  else
    table.set(8, " None");
  table.row(empty, "First", p[snM0], p[snS0], p[snLogN0], p[snLogA0], meanIntercept);

  const auto& [first, second] = curve.tails;
  // Here the curve ends after two branches. The second has no next branch to meet, so its S and
  // LogN stay empty; otherwise it shows where the third begins.
  if (second.starts_with("Ali")) {
    if (first.starts_with("Hor"))
      printTail(table, "Second", first);
    else
      table.row(empty, "Second", p[snM1], empty, empty, p[snLogA1], empty, empty);
    return;
  }
  table.row(empty, "Second", p[snM1], p[snS1], p[snLogN1], p[snLogA1], empty, empty);
  if (second.starts_with("Hor"))
    printTail(table, "Third", second);
  else
    table.row(empty, "Third", p[snM2], empty, empty, p[snLogA2], empty, empty);
}

void printThickness(ReportTable& table, const ThicknessCorrection& correction) {
  const std::string_view kind = thicknessKind(correction);
  const auto withValue = [](std::string line, std::string_view label, float value) {
    line += label;
    putText(line, 66, REATXT(value, "Left", "Pretty", 4, 13));
    return line;
  };
  const std::string start = std::string(17, ' ') + "Thickness correction: ";
  if (kind == "None") {
    table.line(start + "None");
  } else if (kind == "Standard T curve") {
    table.line(withValue(start + std::string(kind) + " ", "ThickRef", correction[0]));
  } else {
    // 17 blanks, 22 characters of heading and a kind fitted to 15 make 54, so the three labels
    // stand under one another.
    const std::string indent(54, ' ');
    table.line(withValue(start + fit(kind, 15), "ThickRef", correction[0]));
    table.line(withValue(indent, "ThickCut", correction[1]));
    table.line(withValue(indent, "Exponent", correction[2]));
  }
}

} // namespace

// Names without a curve are skipped silently; false means only that printing was stopped.
bool EFPRSN(std::span<const std::string> names) {
  ReportTable table("SNCURV", {"SN Curve"}, columns);
  table.nomenclature();
  table.blank(2);
  table.heading();
  for (const std::string& name : names) {
    if (table.stopped()) break;
    const std::optional<SnCurve> curve = EFGSNC(name);
    if (!curve) continue;
    // Title 1, branches at most 3, blank 1, thickness 3, blank 1. Count any line added to the
    // block here too.
    constexpr int lines = 9; // of a curve with a thickness correction of its own
    table.room(lines);
    table.line(fit(name, 17), curve->text);
    printSegments(table, *curve);
    table.blank();
    printThickness(table, curve->thickness);
    table.blank();
  }
  return !table.stopped();
}
