// submatrix.h

#pragma once

#include <span>

// A matrix as the solvers keep it: column by column.
struct MatrixSize {
  int rows = 0;
  int columns = 0;
};

// Copies the block whose upper left element stands in the given row and column (from 1). 0, or -1 when the block does
// not lie within the matrix: then nothing is copied. REQUIRES: both spans hold as many elements as their sizes say.
int EXTM11(std::span<const double> matrix, MatrixSize size, int row, int column, std::span<double> block,
           MatrixSize blockSize);
