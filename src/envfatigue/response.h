// response.h
//
// A tabulated function, given at its own frequencies, on the frequencies of a wave spectrum.
//
//     function          f1----f2-------f3----------f4
//     spectrum    |   |   |   |   |   |   |   |   |   |   |
//     result      0   f1  i   i   i   i   i   i   i   0   0       i: linear interpolation
//
// The point just below the function's first frequency takes its first value, so that the area between the two is not
// lost; everything farther out is 0. Both lists ascend.

#pragma once

#include <span>
#include <vector>

// The function alone.
void EFINTL(std::span<const float> frequencies, std::span<const float> values, std::span<const float> at,
            std::span<float> result);

// The same for response spectra in one sea after the other.
std::vector<double> interpolated(std::span<const float> frequencies, std::span<const float> values,
                                 std::span<const float> at);

// The response spectrum: |H|^2 S, with the amplitude |H| of the transfer function interpolated.
void EFRSPC(std::span<const double> amplitudes, std::span<const float> spectrum, std::span<float> result);

// The same with the function itself, not squared.
void EFFXSP(std::span<const double> values, std::span<const float> spectrum, std::span<float> result);

// A spectrum that the user typed point by point, on as many equidistant frequencies as the results have room for:
// from its first frequency to its last one, interpolated. REQUIRES: two results or more.
void resampleSpectrum(std::span<const float> frequencies, std::span<const float> ordinates,
                      std::span<float> newFrequencies, std::span<float> newOrdinates);
