// seas.h
//
// What a response is computed from, read from the database once for a command: the wave spectra and the spreading
// function that the user selected, and all transfer functions of a response variable.
//
//     std::optional<ResponseVariable> heave = readVariable("HEAVE");
//     std::optional<StoredSea> sea = readSea("PM1", &*heave);
//     responseToSea(sea->from(0), heave->response(froude, direction, Amplitude::modulus), ...);    // searesponse.h

#pragma once

#include "application/statistics/searesponse.h"
#include "envfatigue/functions.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// ---- Response variables

struct ResponseVariable {
  std::string name;
  std::string type;
  float depth = 0;
  std::vector<float> directions;    // ascending degrees
  std::vector<float> radians;       // the same
  std::vector<float> froudeNumbers; // ascending

  struct Function {
    std::vector<float> frequencies, real, imaginary;
    std::vector<float> modulus, squared;
    mutable bool toldMissing = false;

    std::span<const float> amplitudes(Amplitude kind) const;
    TransferFunction whole() const { return {frequencies, real, imaginary}; }
  };
  // Without frequencies: there is none for that pair.
  const Function& function(std::size_t froude, std::size_t direction) const {
    return functions[froude * directions.size() + direction];
  }
  // Whether there is one for all directions with a weight; without weights, for the given direction. A pair that is
  // missing is told, once.
  bool isKnown(std::size_t froude, std::size_t direction, std::span<const float> weights) const;
  std::vector<Function> functions;

  // The frequencies at which the moving ship meets those of the sea, or of a general gamma sea those of the function.
  // None at rest.
  std::vector<float> encounter(const Sea& sea, std::size_t froude, std::size_t direction) const;

  mutable bool toldOpposites = false; // that they serve for directions which are not known

  // Mean drift forces follow the energy of the waves. They have no response spectrum.
  bool drift() const { return type == "DRIFT-FORCE" || type == "MEAN-DRIFT-FORCE"; }
};

// None, with a message, when there is no such variable in the current directory.
std::optional<ResponseVariable> readVariable(std::string_view name);

// ---- Wave spectra

struct StoredSea {
  std::string name;
  float period = 0; // the one by which it was defined: Tz, T1 or Tp
  std::optional<GeneralGamma> gamma;
  bool directional = false;
  std::vector<FunctionPoints> spectra; // one; or one for each direction of the variable, at frequencies of its own
  std::vector<float> frequencies;      // common to all directions, for the response spectrum that is their sum

  Sea from(std::size_t direction) const {
    const FunctionPoints& spectrum = spectra[directional ? direction : 0];
    return {spectrum.abscissae, spectrum.ordinates, gamma};
  }
};

// Reads a wave spectrum of directory 1. None, with a message, when it does not exist. A directional spectrum is read
// for the directions of the variable; without one it counts as missing.
std::optional<StoredSea> readSea(std::string_view name, const ResponseVariable* variable = nullptr);

// ---- Spreading functions

struct StoredSpreading {
  std::string name = "NONE";
  int power = 0;
  FunctionPoints points; // none for a cosine power

  bool longCrested() const { return name == "NONE"; }
};

// "NONE" stands for long-crested seas. None, with a message, when there is no such function in directory 1.
std::optional<StoredSpreading> readSpreading(std::string_view name);

// ---- What the user selected

struct SeaSelection {
  std::vector<float> directions; // main wave directions, degrees
  std::vector<std::string> spectra;
  StoredSpreading spreading;
};

struct MainDirection {
  float degrees = 0;            // as selected
  std::size_t place = 0;        // among the directions of the variable
  std::vector<float> weights{}; // of all directions of the variable; none in long-crested seas
};

// Those of the selected directions for which the variable is known; without any, that is told. One is left out, with a
// message, when the variable lacks other directions that the spreading function needs.
std::vector<MainDirection> mainDirections(const ResponseVariable& variable, std::span<const float> selected,
                                          const StoredSpreading& spreading);
