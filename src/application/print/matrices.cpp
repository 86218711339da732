// matrices.cpp
//
//     Row       Col-1       Col-2 ...           a matrix at one frequency,
//     Frequency       Value      Period ...     or one of its elements at all

#include "application/data/datasets.h"
#include "application/print/resultprints.h"
#include "database/settings.h"
#include "envfatigue/wavelength.h"
#include "support/printing/reporttable.h"
#include "support/text/text.h"

namespace {

// Rows and columns are counted from 1 to this number, both in the table and in calls to at().
constexpr int size = 6;

// An empty element means the whole matrix, and an empty owner leaves out the line or phrase that
// names it. A pair label is called a coupling, any other owner a body.
std::vector<std::string> titles(std::string_view owner, MatrixKind kind, const MatrixControl& control,
                                std::string_view element) {
  std::vector<std::string> lines{"Print of matrix: " + std::string(matrixName(kind)), control.texts[0]};
  const std::string name(owner);
  if (!element.empty())
    lines.push_back("Element number: " + std::string(element) +
                    (owner.empty()        ? ""
                     : isPairLabel(owner) ? "  for coupling: " + name
                                          : "  for body " + name));
  else if (!owner.empty())
    lines.push_back((isPairLabel(owner) ? "Coupling identification: " : "Current body: ") + name);
  return lines;
}

// Two empty lines, the frequency if it matters, the column headings and an empty row.
bool begin(ReportTable& table, std::string_view frequency = {}) {
  // Calling row() with no cells set gives the empty line below the headings. False means the table
  // was stopped.
  table.blank(2);
  if (!frequency.empty()) {
    table.line("Matrix given for frequency: " + std::string(frequency));
    table.blank();
  }
  return table.heading() && table.row();
}

} // namespace

// Prints nothing when the matrix has no control data. When only the matrix itself is absent, the
// titles and headings still appear, without rows.
void printMatrix(std::string_view owner, MatrixKind kind, float frequency) {
  const auto control = RSMACC(owner, kind);
  if (!control) return;
  std::vector<ReportColumn> columns{{"Row", "Element row number", 'I', 3}};
  for (int column = 1; column <= size; column++)
    columns.push_back({"Col-" + INTTXT(column), "Column number " + INTTXT(column), 'E', 10, 3});
  ReportTable table("PRIMAT", titles(owner, kind, *control, {}), columns);
  // Mass and restoring are shown without a frequency line; the empty text passed to begin() leaves
  // it out.
  const bool atFrequency = kind != MatrixKind::bodyMass && kind != MatrixKind::restoring;
  if (!begin(table, atFrequency ? REATXT(frequency, "Right", "(F7.3)", 0, 7) : "")) return;
  const Matrix matrix = RSMATG(owner, kind, frequency);
  for (int row = 1; matrix && row <= size; row++) {
    // The element columns are shifted by one because the first holds the row number, which
    // row(row) supplies when the line is written.
    for (int column = 1; column <= size; column++) table.set(column + 1, matrix.at(row, column));
    if (!table.row(row)) return;
  }
  table.blank();
}

// Takes row and column counted from 1, and prints one line for each stored frequency until a
// matrix is absent or the table stops.
void printMatrixElement(std::string_view owner, MatrixKind kind, int row, int column) {
  const auto control = RSMACC(owner, kind);
  const auto frequencies = control ? RSMFRQ(owner, kind) : std::nullopt;
  if (!frequencies) return;
  const ReportColumn columns[] = {{"Frequency", "Angular frequency", 'F', 10, 3},
                                  {"Value", "Element value", 'E', 10, 3},
                                  {"Period", "Wave period", 'E', 10, 3},
                                  {"WaveLen", "Wave length", 'E', 10, 3}};
  // The two indices form one number: row 3 and column 5 give 10 * 3 + 5 = 35. Columns end at 6, so
  // the last digit is the column.
  ReportTable table("PRIMAT", titles(owner, kind, *control, INTTXT(10 * row + column)), columns);
  if (!begin(table)) return;
  // The depth is the first control parameter, or 0 when none is stored. Period and wave length are
  // both converted with it.
  const float depth = control->parameters.empty() ? 0 : control->parameters[0], gravity = DAGERC("GRAVITY");
  for (float frequency : *frequencies) {
    const Matrix matrix = RSMATG(owner, kind, frequency);
    // The first frequency without a matrix ends the list; later frequencies are not tried.
    if (!matrix) break;
    if (!table.row(frequency, matrix.at(row, column), EFCVAB(abscissaPeriod, frequency, depth, gravity),
                   EFCVAB(abscissaWaveLength, frequency, depth, gravity)))
      return;
  }
  table.blank();
}
