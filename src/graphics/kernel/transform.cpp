/*
 * Keeps the current transformation in the kernel and does the matrix arithmetic for it. Each
 * drawing step builds a matrix from the unit matrix and hands it to combine, which multiplies it
 * into the current one on the side that the mode asks for. Every change of the matrix ends in
 * setTransformation, which also drops the stored inverse that WINUSR computes when it needs one.
 * BGNTRN and ENDTRN work as a stack and must be paired.
 */
#include "graphics/kernel/transform.h"

#include "graphics/kernel/kernel.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <utility>

using graphics::Kernel;
using graphics::kernel;

namespace {

constexpr std::size_t at(std::size_t row, std::size_t column) { return 4 * row + column; }

// A new change of the matrix must come through here too: with an old inverse left in place, WINUSR
// would go on converting with the former transformation.
void setTransformation(const Matrix& matrix, bool active) {
  Kernel& k = kernel();
  k.transformation = matrix;
  k.transformed = active;
  k.inverse.reset();
}

// After XLAT3(1, 0, 0), SCAL(2, 0) takes the point (1, 0, 0) to (3, 0, 0) in mode 0, but to (4, 0,
// 0) in mode 1. The first step after IDEN is taken as it is, without a product.
void combine(const Matrix& step) {
  const Kernel& k = kernel();
  if (!k.transformed) {
    setTransformation(step, true);
  } else {
    setTransformation(k.mode == 0 ? product(step, k.transformation) : product(k.transformation, step), true);
  }
}

// The columns of the matrix become the axes of the viewer: to the right, upwards, and towards the
// eye.
void project(float x, float y, float z, bool perspective) {
  const float distance = std::hypot(x, y, z);
  // Written with a negation so that NaN is refused as well. The tolerance follows the width of the
  // window, see setWindow.
  if (!(distance > kernel().tolerance)) {
    ZPERRS(113, 0);
    return;
  }
  const float nx = x / distance;
  const float ny = y / distance;
  const float nz = z / distance;
  Matrix w = ZPMUNI();
  w[at(0, 2)] = nx;
  w[at(1, 2)] = ny;
  w[at(2, 2)] = nz;
  const float level = std::hypot(x, z);
  // Divides by the horizontal distance, so a direction that is almost vertical needs the other
  // branch. There x stays as it is, and seen from above, -z points up.
  if (level / distance >= 1e-5f) {
    w[at(0, 0)] = z / level;
    w[at(2, 0)] = -x / level;
    w[at(0, 1)] = -ny * x / level;
    w[at(1, 1)] = nz * z / level + nx * x / level;
    w[at(2, 1)] = -ny * z / level;
  } else { // straight from above or below
    w[at(1, 1)] = nz;
    w[at(2, 1)] = -ny;
  }
  if (perspective) {
    // Makes w = 1 - (part of the point towards the eye) / distance. With PERS(0, 0, 10) a point at
    // z = 5 gets w = 0.5 and appears twice as large after the division by w.
    w[at(0, 3)] = -nx / distance;
    w[at(1, 3)] = -ny / distance;
    w[at(2, 3)] = -nz / distance;
  }
  combine(w);
}

} // namespace

// ---- The current transformation

void IDEN() {
  enterRoutine(26, Needs::nothing);
  setTransformation(ZPMUNI(), false);
}

void TRAN(const Matrix& matrix) {
  enterRoutine(24, Needs::nothing);
  setTransformation(matrix, true);
}

// Gives a copy of the matrix alone; the mode is not in it. TRAN puts it back.
Matrix SAVTRN() {
  enterRoutine(34, Needs::nothing);
  return kernel().transformation;
}

void COMP(const Matrix& matrix) {
  enterRoutine(25, Needs::nothing);
  combine(matrix);
}

void XLAT3(float dx, float dy, float dz) {
  enterRoutine(28, Needs::nothing);
  Matrix w = ZPMUNI();
  w[at(3, 0)] = dx;
  w[at(3, 1)] = dy;
  w[at(3, 2)] = dz;
  combine(w);
}

void SCAL(float factor, int axis) {
  enterRoutine(30, Needs::nothing);
  errorRecord().argument = 2;
  ZPIRNG(axis, 0, 3);
  Matrix w = ZPMUNI();
  for (int k = 1; k <= 3; ++k) {
    if (axis == 0 || axis == k) w[at(static_cast<std::size_t>(k - 1), static_cast<std::size_t>(k - 1))] = factor;
  }
  combine(w);
}

void ROTAD(float degrees, int axis) {
  enterRoutine(33, Needs::nothing);
  errorRecord().argument = 2;
  ZPIRNG(axis, 1, 3);
  const float angle = degrees * radiansPerDegree;
  // Axis 1 gives y and z (1, 2), axis 2 gives z and x (2, 0), axis 3 gives x and y (0, 1).
  const auto from = static_cast<std::size_t>(axis % 3); // about x, y is turned towards z, and so on
  const std::size_t to = (from + 1) % 3;
  Matrix w = ZPMUNI();
  w[at(from, from)] = w[at(to, to)] = std::cos(angle);
  // Points are rows, so the sine with the plus sign stands in the row of the axis that is turned:
  // ROTAD(90, 3) takes (1, 0, 0) to (0, 1, 0).
  w[at(from, to)] = std::sin(angle);
  w[at(to, from)] = -std::sin(angle);
  combine(w);
}

void AXON(float x, float y, float z) {
  enterRoutine(38, Needs::nothing);
  project(x, y, z, false);
}

void PERS(float x, float y, float z) {
  enterRoutine(37, Needs::nothing);
  project(x, y, z, true);
}

void MODTRN(int mode) {
  enterRoutine(23, Needs::nothing);
  errorRecord().argument = 2;
  // Changes only how later steps are combined; the matrix stays.
  kernel().mode = ZPIRNG(mode, 0, 1);
}

void BGNTRN() {
  enterRoutine(35, Needs::nothing);
  constexpr std::size_t deepest = 10;
  Kernel& k = kernel();
  if (k.saved.size() == deepest) {
    // The same error serves both ends of the stack: the number is 10 when it is full and 0 when
    // ENDTRN finds it empty.
    ZPERRS(162, static_cast<int>(deepest));
    return;
  }
  k.saved.push_back({k.transformation, k.transformed, k.mode});
}

void ENDTRN() {
  enterRoutine(36, Needs::nothing);
  Kernel& k = kernel();
  if (k.saved.empty()) {
    ZPERRS(162, 0);
    return;
  }
  // A copy, because pop_back destroys the element.
  const graphics::SavedTransformation saved = k.saved.back();
  k.saved.pop_back();
  setTransformation(saved.matrix, saved.active);
  k.mode = saved.mode;
}

// ---- Matrices

Matrix ZPMUNI() { return {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1}; }

std::array<float, 4> ZPVXM4(const std::array<float, 4>& point, const Matrix& matrix) {
  std::array<float, 4> result{};
  for (std::size_t row = 0; row < 4; ++row) {
    if (point[row] == 0.0f) continue;
    for (std::size_t column = 0; column < 4; ++column) result[column] += point[row] * matrix[at(row, column)];
  }
  return result;
}

// Each row of the first matrix goes through the second like a point, so a point times the result
// equals the point times first, then times second.
Matrix product(const Matrix& first, const Matrix& second) {
  Matrix result{};
  for (std::size_t row = 0; row < 4; ++row) {
    const std::array<float, 4> line =
        ZPVXM4({first[at(row, 0)], first[at(row, 1)], first[at(row, 2)], first[at(row, 3)]}, second);
    std::copy(line.begin(), line.end(), result.begin() + static_cast<std::ptrdiff_t>(at(row, 0)));
  }
  return result;
}

// Gauss-Jordan elimination with full pivoting, on a matrix whose rows and columns are first scaled to 1: so the
// limit for a pivot does not depend on the units of the drawing.
bool ZPMINV(Matrix& matrix) {
  constexpr float smallest = 1e-6f;
  std::array<float, 4> rowFactor{1, 1, 1, 1};
  std::array<float, 4> columnFactor{1, 1, 1, 1};
  for (std::size_t r = 0; r < 4; ++r) {
    float largest = 0;
    for (std::size_t c = 0; c < 4; ++c) largest = std::max(largest, std::abs(matrix[at(r, c)]));
    // A row of zeros cannot be scaled; it is left for the search for a pivot to refuse.
    if (!(largest > 0)) continue;
    rowFactor[r] = 1 / largest;
    for (std::size_t c = 0; c < 4; ++c) matrix[at(r, c)] *= rowFactor[r];
  }
  for (std::size_t c = 0; c < 4; ++c) {
    float largest = 0;
    for (std::size_t r = 0; r < 4; ++r) largest = std::max(largest, std::abs(matrix[at(r, c)]));
    if (!(largest > 0) || largest >= 1) continue;
    columnFactor[c] = 1 / largest;
    for (std::size_t r = 0; r < 4; ++r) matrix[at(r, c)] *= columnFactor[c];
  }

  // Marks the rows and columns that have had their pivot; each pass takes the largest element of
  // the rest.
  std::array<bool, 4> used{};
  std::array<std::pair<std::size_t, std::size_t>, 4> exchanged{};
  for (auto& exchange : exchanged) {
    std::size_t row = 0;
    std::size_t column = 0;
    float largest = 0;
    for (std::size_t c = 0; c < 4; ++c) {
      if (used[c]) continue;
      for (std::size_t r = 0; r < 4; ++r) {
        if (used[r] || std::abs(matrix[at(r, c)]) <= largest) continue;
        largest = std::abs(matrix[at(r, c)]);
        row = r;
        column = c;
      }
    }
    if (!(largest > smallest)) return false;
    // Exchanging columns brings the pivot to the diagonal; the pair is kept, to be undone at the
    // end.
    for (std::size_t r = 0; r < 4 && row != column; ++r) std::swap(matrix[at(r, row)], matrix[at(r, column)]);
    exchange = {row, column};
    used[row] = true; // the pivot stands on the diagonal now

    const float pivot = matrix[at(row, row)];
    // The inverse grows in the place of the matrix: the 1 becomes 1 / pivot, and the 0 set below
    // in the other columns receives their part of the inverse.
    matrix[at(row, row)] = 1;
    for (std::size_t r = 0; r < 4; ++r) matrix[at(r, row)] /= pivot;
    for (std::size_t c = 0; c < 4; ++c) {
      if (c == row) continue;
      const float factor = matrix[at(row, c)];
      matrix[at(row, c)] = 0;
      for (std::size_t r = 0; r < 4; ++r) matrix[at(r, c)] -= factor * matrix[at(r, row)];
    }
  }
  // An exchange of columns in the matrix is one of rows in its inverse, and the last one is undone
  // first.
  for (std::size_t i = exchanged.size(); i-- > 0;) {
    const auto [row, column] = exchanged[i];
    for (std::size_t c = 0; c < 4 && row != column; ++c) std::swap(matrix[at(row, c)], matrix[at(column, c)]);
  }
  // The factors change sides: what scaled column r of the matrix now scales row r of the inverse.
  // A lone 4 was scaled to 1, and its inverse 1 times 0.25 gives 0.25.
  for (std::size_t r = 0; r < 4; ++r) {
    for (std::size_t c = 0; c < 4; ++c) matrix[at(r, c)] *= columnFactor[r] * rowFactor[c];
  }
  return true;
}
