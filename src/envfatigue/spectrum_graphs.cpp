// spectrum_graphs.cpp
//
// Wave spectra and earthquake spectra as curves.

#include "database/settings.h"
#include "drawing/drawing.h"
#include "drawing/graph.h"
#include "envfatigue/functions.h"
#include "envfatigue/graphs.h"
#include "envfatigue/moments.h"
#include "envfatigue/resultgraph.h"
#include "envfatigue/spectrumtype.h"
#include "envfatigue/wavelength.h"
#include "support/messages/messages.h"

#include <cmath>

namespace {

// The points of a function. None, after a message, when there is nothing to draw.
std::optional<FunctionPoints> pointsToDraw(std::string_view kind, const std::string& name) {
  // Both failures end in one message: a function that is not found, and one that is found but has
  // an empty list of abscissae. The caller only has to skip the name.
  auto points = EFFNXY(name);
  const bool exists = points.has_value();
  if (exists && !points->abscissae.empty()) return points;
  message(Severity::note,
          std::string(kind) + (exists ? " $$$$$$$$ has not been calculated." : " $$$$$$$$ does not exist."), name);
  return {};
}

// A caption for the parameter box and the place of its value. The places belong to the type: 4 is
// the peak frequency for most types but the swell height for Ochi-Hubble.
struct Label {
  std::string_view text;
  std::size_t place; // in FUN.PAR, from 1
};

std::vector<Label> labelsOf(SpectrumType type) {
  using enum SpectrumType;
  // The four types that break share the long list at the end; parametersOf drops the labels that
  // such a spectrum has no parameter for.
  switch (type) {
  case generalGamma: return {{"Hs", 2}, {"Tz", 3}, {"Omega-P", 4}, {"l", 5}, {"n", 6}};
  case torsethaugen: return {{"Hs", 2}, {"Omega-P", 4}};
  case ochiHubble:
    return {{"Hs swell", 4}, {"Tp swell", 5}, {"Sh swell", 6}, {"Hs wind", 7}, {"Tp wind", 8}, {"Sh wind", 9}};
  case issc: return {{"Hs", 2}, {"T1", 3}, {"Omega-P", 4}};
  case piersonMoskowitz:
  case jonswap:
  case userSpecified:
  case directional: break;
  }
  return {{"Hs", 2}, {"Tz", 3}, {"Omega-P", 4}, {"Alpha", 5}, {"Gamma", 6}, {"Sigma-A", 7}, {"Sigma-B", 8}};
}

// Takes its own copy of the function, because a general gamma spectrum gets its peak filled in
// here before the labels are matched to the values.
std::vector<LabelledValue> parametersOf(FunctionControl spectrum) {
  const SpectrumType type = spectrumTypeOf(spectrum.type).value_or(SpectrumType::userSpecified);
  const GeneralGamma sea{spectrum.parameter(2), spectrum.parameter(3), spectrum.parameter(5), spectrum.parameter(6)};
  // A density that goes as w^-l exp(-b w^-n) is highest where w^n = n b / l. With l = 5, n = 4 and
  // b = 1.25 that gives w = 1. Index 3 is place 4, where the label Omega-P looks. Exponents that
  // make no spectrum are left out, as the formula would divide by or take roots with them.
  if (type == SpectrumType::generalGamma && isSpectrum(sea)) // which is stored without its peak
    spectrum.parameters[3] = static_cast<float>(std::pow(sea.n * EFGGAB(sea).b / sea.l, 1 / sea.n));
  std::vector<LabelledValue> parameters;
  // With six stored parameters the long list shows Hs to Gamma and leaves out Sigma-A and Sigma-B.
  for (const Label& label : labelsOf(type))
    if (label.place <= spectrum.parameters.size())
      parameters.emplace_back(label.text, spectrum.parameter(label.place));
  return parameters;
}

} // namespace

GlCbkStatus EFDWSP(std::span<const std::string> names) {
  const int abscissa = DAGEIC("ABSCISSA AXIS");
  const float gravity = DAGERC("GRAVITY");
  constexpr float deepWater = 0;
  ResultGraph graph;
  SharedParameters parameters;
  // The axis titles come from the last spectrum that was drawn, so names that are skipped leave no
  // trace in them.
  FunctionControl last;
  for (const std::string& name : names) {
    // Asked before the points, so that a directional spectrum gets its own message and not the one
    // about missing points.
    if (db::find(DWC::NAM, name)) {
      message(Severity::note, "Wave spectrum $$$$$$$$ is directional and cannot be displayed.", name);
      continue;
    }
    auto points = pointsToDraw("Wave spectrum", name);
    if (!points) continue;
    // The points have to be converted before they are added, because the X title below is made for
    // the same abscissa setting.
    EFCVAX(abscissa, deepWater, gravity, points->abscissae, points->ordinates);
    if (!graph.add(points->abscissae, points->ordinates, name)) {
      tellTooManyCurves(name);
      continue;
    }
    // Reached only when the curve was accepted: a refused one adds nothing to the parameter box.
    // The dereference relies on pointsToDraw having found the function under this name.
    last = *EFFUCD(name);
    parameters.add(parametersOf(last));
  }
  parameters.putBox();
  DWOATI("X", abscissaTitle(abscissa, last.texts[1]));
  DWOATI("Y", last.texts[2]);
  DWOTIT(5, "Wave Spectrum");
  return graph.draw("No wave spectrum is displayed");
}

GlCbkStatus EFGREQ(std::span<const std::string> names) {
  ResultGraph graph;
  DWOASP("X", "LOG");
  DWOASP("Y", "LOG");
  for (const std::string& name : names) {
    const auto points = pointsToDraw("Earthquake spectrum", name);
    if (!points) continue;
    if (!graph.add(points->abscissae, points->ordinates, name)) {
      tellTooManyCurves(name);
      continue;
    }
    // Each accepted spectrum sets the axis titles anew, so those of the last one stand.
    const FunctionControl spectrum = *EFFUCD(name);
    DWOATI("X", spectrum.texts[1]);
    DWOATI("Y", spectrum.texts[2]);
  }
  DWOTIT(5, "Earthquake Spectrum");
  return graph.draw("No Earthquake spectrum is displayed");
}
