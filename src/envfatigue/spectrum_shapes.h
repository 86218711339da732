// spectrum_shapes.h
//
// Spectrum shapes: the spectrum of a sea state but for its height and period. The cells of wave statistics name them.
//
//     PDPM1, PDIS, PDTS     Pierson-Moskowitz, ISSC, Torsethaugen: one of each, PDIS1 if PDIS is taken
//     PDJO1, PDJO2 ...      JONSWAP, one for each set of parameters
//     PDGM1, PDGM2 ...      general gamma, the same
//     PDOH1, PDOH2 ...      Ochi-Hubble, one for each cell
//
// They are functions of directory 1, which must be current.

#pragma once

#include "envfatigue/functions.h"
#include "envfatigue/spectra.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

enum class ShapeKind { piersonMoskowitz, jonswap, generalGamma, issc, torsethaugen, ochiHubble };

struct SpectrumShape {
  ShapeKind kind = ShapeKind::piersonMoskowitz;

  float gamma = 0; // jonswap
  float sigmaA = 0;
  float sigmaB = 0;

  float l = 0; // generalGamma
  float n = 0;

  float swellShape = 0; // ochiHubble: the height and peak period of the swell are those of the cell
  SeaPart windSea = {};
};

// None without a message when there is no such function, or it is not a shape.
std::optional<SpectrumShape> readSpectrumShape(std::string_view name);

// The name of a shape, which is made when there is none like it yet. None when there is no room for it, which is told.
std::optional<std::string> nameOfShape(const SpectrumShape& shape);

// Stores the shapes of a diagram whose cells each have their own. `before` names those that the cells had until now:
// as many are written over, another number of them is replaced. None when there is no room, which is told.
std::optional<std::vector<std::string>> storeCellShapes(std::span<const SpectrumShape> shapes,
                                                        std::span<const std::string> before = {});

// Says that these exponents make no general gamma spectrum (isSpectrum in moments.h), and with a text what follows.
void tellNoGammaSpectrum(float l, float n, std::string_view consequence = {});
