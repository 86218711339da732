// combinations.h
//
// Response variables made from others: derivatives with respect to time, and sums.
//
//     CREATE RESPONSE-VARIABLE HVEL 'Heave velocity' FIRST-DERIVATED HEAVE                          i we H(w)
//     CREATE RESPONSE-VARIABLE HACC 'Heave acceleration' SECOND-DERIVATED HEAVE                     -we^2 H(w)
//     CREATE RESPONSE-VARIABLE STRESS 'At the weld' GENERAL-COMBINATION ( SECL3 2.1 SECL5 0.04 )    2.1 H1 + 0.04 H2
//
// we is the frequency with which the ship meets the waves. The new variable has the directions, speeds and frequencies
// of the (first) one that it is made from.
//
// All routines answer false, with a message, when a variable does not exist; nothing is stored then.

#pragma once

#include "application/data/transfer_functions.h"

#include <complex>
#include <span>
#include <string>
#include <string_view>
#include <vector>

bool RSDER1(std::string_view name, std::string_view description, std::string_view source);
bool RSDER2(std::string_view name, std::string_view description, std::string_view source);

// A variable that is known for other directions, speeds or frequencies than the first one is left out; that is told.
struct Term {
  std::string variable;
  float factor = 1;
};
bool RSGCMB(std::string_view name, std::string_view description, std::span<const Term> terms);

// ---- For routines that make variables

// Whether both have values at the same frequencies, within the setting "TOLERANCE FR".
bool sameFrequencies(const TransferFunctionData& a, const TransferFunctionData& b);

// A variable that is computed whole before anything of it is stored.
struct WholeVariable {
  float depth = 0;
  bool complex = true;
  struct Data {
    DirectionAndSpeed pair;
    TransferFunctionData values;
  };
  std::vector<Data> data;

  // The values of a pair, within the tolerances; none when there is no such pair.
  const TransferFunctionData* find(const DirectionAndSpeed& pair) const;
  void add(float direction, float froude, const std::vector<float>& frequencies,
           std::span<const std::complex<double>> values);
  bool store(std::string_view name, std::string_view type, std::string_view description,
             std::string_view abscissa = "Angular Frequency (rad/s)") const;
};
