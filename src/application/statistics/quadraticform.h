// quadraticform.h
//
// The second order response to an irregular sea as a quadratic form. The sea is made of n waves, one for each direction
// and frequency of the mesh on which the second order transfer functions are given; with the wave amplitudes a in units
// of their deviation, the response at sum and difference frequencies is
//
//     ( a )* ( D        S       ) ( a )       D  differences: D = D*
//     ( a̅ )  ( conj S   conj D  ) ( a̅ )       S  sums: symmetric
//
// All moments of the response follow from the eigenvalues of that matrix (secondorder.h).

#pragma once

#include <complex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The response itself ("X"), or its change with time ("dX").
enum class ResponseMode { itself, derivative };

// One sea state.
struct SecondOrderSea {
  std::string spectrum;  // "PM1"
  std::string spreading; // "NONE" for a long-crested sea
  float direction = 0;   // the main one, degrees
  float froude = 0;
};

// What is known of a response. Names of transfer functions; an empty one is left out.
struct SecondOrderResponse {
  std::string firstOrder; // "SURGE"
  std::string sum;        // "MOTSUM1"
  std::string difference; // "MOTDIF1"
};

// The waves: each frequency from each direction, in steps of the same size.
struct WaveMesh {
  std::vector<float> directions;
  std::vector<float> frequencies;

  std::size_t size() const { return directions.size() * frequencies.size(); }
  double step() const { return frequencies.size() < 2 ? 1.0 : double(frequencies[1]) - frequencies[0]; }
};

// All that follow answer nothing when they fail, and leave the reason in the message buffer (messages.h).

// The directions for which a second order transfer function is known, ascending. Each must be there with each.
std::optional<std::vector<float>> RS2DIR(std::string_view name, float froude);

// The frequencies for which it is known in waves from one direction, in the stored order; likewise.
std::optional<std::vector<float>> RS2FRQ(std::string_view name, float direction, float froude);

// The square roots of the energy density of each wave, by direction and then by frequency.
std::optional<std::vector<double>> waveAmplitudes(const SecondOrderSea& sea, const WaveMesh& mesh);

// The matrix, column after column.
using HermitianMatrix = std::vector<std::complex<float>>;
std::optional<HermitianMatrix> RS2DAT(ResponseMode mode, const SecondOrderSea& sea,
                                      const SecondOrderResponse& response, const WaveMesh& mesh,
                                      const std::vector<double>& amplitudes);

// Leaves a reason: its words, joined by blanks.
std::nullopt_t because(std::initializer_list<std::string_view> words);
