// transform.h
//
// The current transformation: from the coordinates in which a caller draws to those of the window.
//
//     BGNTRN();                   // keep what there is
//     XLAT3(1, 0, 0);
//     SCAL(2, 0);                 // points are scaled first, then moved: (1, 0, 0) becomes (3, 0, 0)
//     ...draw...
//     ENDTRN();
//
// A point is a row (x, y, z, 1) times the matrix: row 4 holds the translation, column 4 the perspective. A new step
// acts before those that are there (mode 0), or after them (mode 1, see MODTRN).

#pragma once

#include <array>

inline constexpr float radiansPerDegree = 0.017453292f;

// Element (row, column), counted from 0, is [4 * row + column].
using Matrix = std::array<float, 16>;

void IDEN();                     // no transformation
void TRAN(const Matrix& matrix); // this one in place of the current one
Matrix SAVTRN();                 // the current one
void COMP(const Matrix& matrix); // adds a step
void XLAT3(float dx, float dy, float dz);
void SCAL(float factor, int axis);   // axis 1, 2, 3; 0: all of them
void ROTAD(float degrees, int axis); // 1: y towards z, 2: z towards x, 3: x towards y

// Looks from the direction (x, y, z) towards the origin; z becomes the distance towards the eye, y stays upright.
// PERS looks from the point itself: what is nearer becomes larger.
void AXON(float x, float y, float z);
void PERS(float x, float y, float z);

// 0: new steps act first, in the caller's own coordinates. 1: they act last, in window coordinates.
void MODTRN(int mode);

// Keep and restore transformation and mode, up to 10 deep; warning 16 beyond that.
void BGNTRN();
void ENDTRN();

// ---- Matrices

Matrix ZPMUNI(); // the unit matrix

// Point (or vector, with w = 0) times matrix.
std::array<float, 4> ZPVXM4(const std::array<float, 4>& point, const Matrix& matrix);

// Inverts the matrix in place. False when it has no inverse: it is then damaged.
[[nodiscard]] bool ZPMINV(Matrix& matrix);

// First `first`, then `second`.
Matrix product(const Matrix& first, const Matrix& second);
