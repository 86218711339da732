// matrices.h
//
// Masses, dampings and restoring forces of bodies, and those by which bodies that float near each other act on each
// other.

#pragma once

#include "application/data/results.h"
#include "application/import/references.h"

#include <optional>
#include <vector>

struct FileMatrix {
  int first = 0; // references of the two bodies, the same for a body's own matrix
  int second = 0;
  MatrixKind kind{};
  float frequency = 0;
  Matrix matrix;
};

// All matrices of the open result file. None, with a message, when it cannot be read.
std::optional<std::vector<FileMatrix>> readMatrices(const ResponseWaves& waves);

// Stores those of one body (owner "", in the current directory) or of one pair of bodies (pairLabel() in datasets.h),
// and the total damping where both its parts are there. False: the database has no room, which it reports.
bool RSTMAT(std::string_view owner, const std::vector<FileMatrix>& matrices, int first, int second, float depth);
