/*
 * Copies a rectangular block out of a matrix stored column by column, one column at a time. The
 * position is checked before anything is copied; a block that does not fit is logged with its
 * arguments and answered with -1.
 */
#include "resultfile/submatrix.h"

#include "base/numbers.h"
#include "datahandling/loglines.h"

#include <algorithm>

int EXTM11(std::span<const double> matrix, MatrixSize size, int row, int column, std::span<double> block,
           MatrixSize blockSize) {
  // Subtracting avoids the overflow that row + blockSize.rows could bring. Of 5 rows, a block from
  // row 4 may take 2.
  bool within = row > 0 && column > 0 && blockSize.rows > 0 && blockSize.columns > 0 &&
                blockSize.rows <= size.rows - row + 1 && blockSize.columns <= size.columns - column + 1;
  if (!within) {
    std::string arguments;
    for (int value : {size.rows, size.columns, blockSize.rows, blockSize.columns, row, column})
      arguments += integerField(value, 5);
    logLines({"", " *** ERROR RETURN FROM VELTRA ROUTINE EXTM11 ***", "     ERROR FLAG IERR =   -1",
              " WITH MA,NA,MB,NB,IA,JA=" + arguments});
    return -1;
  }
  auto rows = static_cast<std::size_t>(blockSize.rows);
  for (int j = 0; j < blockSize.columns; j++) {
    // In a matrix of 5 rows, row 2 of column 3 is element 2 x 5 + 1 = 11, counted from 0.
    auto from = static_cast<std::size_t>(column - 1 + j) * static_cast<std::size_t>(size.rows) +
                static_cast<std::size_t>(row - 1);
    std::copy_n(matrix.begin() + static_cast<std::ptrdiff_t>(from), rows,
                block.begin() + static_cast<std::ptrdiff_t>(static_cast<std::size_t>(j) * rows));
  }
  return 0;
}
