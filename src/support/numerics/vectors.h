// vectors.h
//
// Small routines on vectors, matrices and single values in single precision.

#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

// Multiplies every stride-th element by the factor. Factor 1 leaves the elements bit for bit, factor 0 makes them 0
// whatever they were, also where they were not numbers.
void RVSCAL(float factor, std::span<float> x, std::size_t stride = 1);

void RVZERO(std::span<float> x);
void IVFILL(std::int32_t value, std::span<std::int32_t> x);

// The smallest and the largest of every stride-th element: 0 for an empty vector, the first element for stride 0.
float RVMINS(std::span<const float> x, std::size_t stride = 1);
float RVMAXS(std::span<const float> x, std::size_t stride = 1);

// Which of `count` values, from 0, to keep where there is room for `most`: the first, the last and an even choice between
// them; all when they fit. REQUIRES: most > 1.
std::vector<std::size_t> evenChoice(std::size_t count, std::size_t most);

// P = A B, where A has n rows and k columns and B has k rows and m columns; all stored column by column.
void MXMULT(std::span<const float> a, std::span<const float> b, std::span<float> p, std::size_t n, std::size_t k,
            std::size_t m);

// Converts an angle: "R2D" radians to degrees, "D2R" degrees to radians. Any other option, also in lower case,
// gives 0.
float ANGCNV(std::string_view option, float angle);

// 2 pi / x, which turns a circular frequency into its period and back; 0 for an x that is practically 0.
float TPIDIV(float x);
