// seas.h
//
// What a response is computed from, read from the database once for a command: the wave spectra and the spreading
// function that the user selected, and all transfer functions of a response variable.
//
//     std::optional<ResponseVariable> heave = readVariable("HEAVE");
//     std::optional<StoredSea> sea = readSea("PM1", &*heave);
//     heave->response(froude, direction).moments(sea->from(direction), spectrum);    // searesponse.h

#pragma once

#include "application/statistics/searesponse.h"
#include "database/directory.h"
#include "envfatigue/functions.h"
#include "envfatigue/spectrumtype.h"
#include "support/messages/messages.h"

#include <cmath>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// ---- Wave directions

struct MainDirection {
  float degrees = 0;            // as selected
  std::size_t place = 0;        // among the directions of the variable
  std::vector<float> weights{}; // of all directions of the variable; none in long-crested seas

  // Calls use(place, weight) for each direction from which waves come. Weights of drift forces may be below 0.
  template <class Use>
  void forEach(const Use& use) const {
    if (weights.empty()) use(place, 1.0f);
    for (std::size_t i = 0; i < weights.size(); i++)
      if (weights[i] != 0) use(i, weights[i]);
  }
};

// ---- Response variables

struct ResponseVariable {
  std::string name;
  std::string type;
  float depth = 0;
  std::vector<float> directions;    // ascending degrees
  std::vector<float> radians;       // the same
  std::vector<float> froudeNumbers; // ascending

  // Read when it is first needed. One that is not known: there are no data for that pair.
  const DirectionResponse& response(std::size_t froude, std::size_t direction) const;
  // Whether it is known for all directions from which waves come. Remarks on a pair that is missing.
  bool isKnown(std::size_t froude, const MainDirection& main) const;

  // Whether it is a trace of what it is in waves from elsewhere, as the roll that a solver finds in head seas: less than
  // this part of it.
  bool isTrace(std::size_t froude, const MainDirection& main, float little = 0.01f) const;

  // Mean drift forces follow the energy of the waves. They have no response spectrum.
  bool drift() const { return type == "DRIFT-FORCE" || type == "MEAN-DRIFT-FORCE"; }

private:
  friend std::optional<ResponseVariable> readVariable(std::string_view name);
  DirectoryName directory_; // where it is stored
  mutable std::vector<std::optional<DirectionResponse>> responses_;
};

// None, with a message, when there is no such variable in the current directory.
std::optional<ResponseVariable> readVariable(std::string_view name);

// Remarks that the variable has no results for waves from there.
void tellUnknownDirection(Severity severity, std::string_view variable, float degrees);

// Remarks that much of a response with that m0 lies beyond the frequencies that the sea and the results share.
void tellBeyond(const ResponseVariable& variable, std::size_t froude, const MainDirection& main, double m0,
                const Beyond& beyond);

// ---- Wave spectra

struct StoredSea {
  std::string name;
  SpectrumType type = SpectrumType::userSpecified;
  float hs = 0;     // none of a directional one
  float period = 0; // Tz; T1 of an ISSC spectrum
  std::optional<GeneralGamma> gamma;
  bool directional = false;
  bool whole = false;                  // given point by point
  double least = leastMoment;          // smaller moments of a response are nothing
  std::vector<FunctionPoints> spectra; // one; or one for each direction of the variable, at frequencies of its own
  std::vector<float> frequencies;      // common to all directions, for the response spectrum that is their sum

  Sea from(std::size_t direction) const {
    const FunctionPoints& spectrum = spectra[directional ? direction : 0];
    return {spectrum.abscissae, spectrum.ordinates, gamma, whole, least};
  }
  // As those of a full range, which stand for any height.
  bool hasUnitHeight() const { return std::abs(hs - 1) < 0.01f; }
};

// The least moment of a response in a sea of one unit, which stands for seas of any height: it counts as 1 m high, if it is
// lower. In mm, strains would be nothing.
double leastInUnitSea();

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

// Those of the selected directions for which the variable is known; the others are told when they were named, or when
// there are no more. One is left out, with a message, when the variable lacks other directions that a user-defined
// spreading function needs. Remarks on what stands for waves from directions that are not known.
std::vector<MainDirection> mainDirections(const ResponseVariable& variable, std::span<const float> selected,
                                          const StoredSpreading& spreading);
