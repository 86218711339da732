/*
 * Reads the 6 by 6 matrices from the records W1MATRIX and stores those of one body, or of one pair
 * of bodies, in the database. readMatrices() turns the records into one list, in which the table
 * codes gives the kind and the waves give the frequency. RSTMAT() picks from that list by the two
 * references and passes each match to a Writer, which stores a control for a kind before its first
 * matrix. Total damping does not come from a record: it is added up here, after the other matrices
 * have been stored.
 */
#include "application/import/matrices.h"

#include "resultfile/resultfile.h"

#include <algorithm>

namespace {

constexpr int size = 6;
// The matrix begins after six leading values, so a record needs at least 6 + 36 = 42 values to be
// read.
constexpr std::size_t firstValue = 6; // of the record, from 0

struct Code {
  int code;
  MatrixKind kind;
  bool perFrequency;
  std::string_view text;
  std::string_view unit;
};
// Records are looked up here by code and stored matrices by kind. The lookup by kind in
// Writer::store() has no branch for a miss, so a kind that is stored must have a row. Code 0 marks
// a kind that is computed and not read.
constexpr Code codes[] = {
    {11, MatrixKind::bodyMass, false, "Body mass and inertia matrix", "Mass"},
    {12, MatrixKind::addedMass, true, "Added mass matrix", "Mass"},
    {21, MatrixKind::potentialDamping, true, "Potential damping matrix", "Damping"},
    {22, MatrixKind::viscousDamping, false, "Viscous damping matrix", "Damping"},
    {31, MatrixKind::restoring, false, "Hydrostatic restoring matrix", "Force"},
    {32, MatrixKind::anchoring, false, "Anchoring restoring matrix", "Force"},
    {0, MatrixKind::totalDamping, true, "Total damping matrix", "Damping"}, // the sum of both
};

// Serves one owner during one call of RSTMAT(), because begun_ tells which kinds already have
// their control for that owner. The owner is kept as a view, so its text has to outlive the
// Writer.
class Writer {
public:
  Writer(std::string_view owner, float depth) : owner_(owner), depth_(depth) {}

  bool store(MatrixKind kind, float frequency, const Matrix& matrix) {
    const Code& code = *std::ranges::find(codes, kind, &Code::kind);
    // Only the first matrix of a kind brings a control with it: potential damping at ten
    // frequencies gives one control and ten matrices. The kind is noted after RSMACC() has
    // succeeded, and a failure ends the call before any matrix of that kind is stored.
    if (std::ranges::count(begun_, kind) == 0) {
      const MatrixControl control{{std::string(code.text), std::string(code.unit)}, {depth_, 0, 0, 0, 0, 0, 0, 0}};
      if (!RSMACC(owner_, kind, control)) return false;
      begun_.push_back(kind);
    }
    return RSPMAT(owner_, kind, frequency, matrix);
  }

private:
  std::string_view owner_;
  float depth_;
  std::vector<MatrixKind> begun_;
};

} // namespace

std::optional<std::vector<FileMatrix>> readMatrices(const ResponseWaves& waves) {
  constexpr std::string_view group = "W1MATRIX";
  std::vector<FileMatrix> matrices;
  Record record;
  for (const References& reference : recordsOf(group)) {
    // One record that is unreadable or too short discards the whole list, also the matrices read
    // before it.
    if (GRES73(group, reference, record) != 0 || record.size() < firstValue + size * size) {
      tellDamaged(group);
      return {};
    }
    // Counts the values from 1, so word(6) is record[5], the last value before the matrix.
    const auto word = [&](std::size_t i) { return wholeNumber(record[i - 1]); };
    const auto code = std::ranges::find(codes, word(6), &Code::code);
    // A record with a code that is not in the table is passed over without a message. Code 0 is
    // passed over too, or such a record would be taken for the computed total damping.
    if (code == std::end(codes) || code->code == 0) continue;
    float frequency = 0;
    if (code->perFrequency) {
      const auto wave = waves.frequencies.find(word(5));
      // A matrix that depends on frequency is of no use without one, so it is left out when its
      // reference has no frequency among the waves. The other kinds keep frequency 0.
      if (wave == waves.frequencies.end()) continue;
      frequency = wave->second;
    }
    const auto values = record.begin() + firstValue;
    matrices.push_back(
        {word(3), word(4), code->kind, frequency, {.rows = size, .values = {values, values + size * size}}});
  }
  return matrices;
}

bool RSTMAT(std::string_view owner, const std::vector<FileMatrix>& matrices, int first, int second, float depth) {
  Writer writer(owner, depth);
  // Points into the caller's list, which does not change during the call. If several viscous
  // matrices match, the last one counts for the total.
  const FileMatrix* viscous = nullptr;
  for (const FileMatrix& each : matrices) {
    if (each.first != first || each.second != second) continue;
    if (each.kind == MatrixKind::viscousDamping) viscous = &each;
    if (!writer.store(each.kind, each.frequency, each.matrix)) return false;
  }
  if (!viscous) return true;
  // A second pass, because the viscous matrix can stand behind the potential ones in the list. It
  // is added element by element to the potential damping of each frequency: 5 potential and 2
  // viscous give 7. Three potential matrices so give three totals, and none gives no total.
  for (const FileMatrix& each : matrices) {
    if (each.first != first || each.second != second || each.kind != MatrixKind::potentialDamping) continue;
    Matrix total = each.matrix;
    std::ranges::transform(total.values, viscous->matrix.values, total.values.begin(), std::plus());
    if (!writer.store(MatrixKind::totalDamping, each.frequency, total)) return false;
  }
  return true;
}
