/*
 * Shows a stored wave spectrum in the dialog and writes back what the user leaves there. The table
 * in itemsOf ties dialog fields to stored parameters, and showing, listing and recomputing all go
 * through it. A change takes one of three ways: directional spectra are turned, spectra given by
 * points get new points, and the others are computed anew from their parameters. In the last two,
 * the parameters are stored before the ordinates, and the ordinates only if that succeeded.
 * Spectra are looked up under a DirectoryScope on the settings directory, while the frequency grid
 * belongs to the data set and is read before that scope opens.
 */
#include "application/statistics/spectrumchanges.h"

#include "application/data/pairs.h"
#include "application/statistics/earlierresults.h"
#include "application/statistics/wavespectra.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/description.h"
#include "envfatigue/functions.h"
#include "envfatigue/matrixcolumns.h"
#include "envfatigue/sorting.h"
#include "envfatigue/spectrum_shapes.h"
#include "environment/actions.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr std::string_view notChanged = "The wave spectrum is not changed";

// ---- The items of each type ---------------------------------------------------------------------------------------

// Its application state shows them.
std::string_view stateOf(SpectrumType type) {
  using enum SpectrumType;
  switch (type) {
  case generalGamma: return "SpcGamma";
  case jonswap: return "SpcJonswap";
  case piersonMoskowitz: return "SpcPM";
  case userSpecified: return "SpcUser";
  case directional: return "SpcUS2D";
  case torsethaugen: return "SpcTh";
  case ochiHubble: return "SpcOcciHubb";
  case issc: return "SpcISSC";
  }
  return {};
}

// One dialog field and the place of its value in the stored spectrum. Places count from 1, so Hs
// with parameter 2 is at index 1 of the vector of parameters.
struct Item {
  std::string_view ident;
  std::size_t parameter; // of the stored spectrum (spectrumtypes.h)
  std::string_view label;
};

// In the order in which the formulas take them.
std::span<const Item> itemsOf(SpectrumType type, JonswapForm form) {
  // These arrays are static because the returned span still points into them after the function
  // has ended.
  static constexpr Item gammaItems[] = {{"GHs", 2, "Hs"}, {"GTz", 3, "Tz"}, {"GSL", 5, "L"}, {"GSN", 6, "N"}};
  static constexpr Item jonswapItems[] = {
      {"JHs", 2, "Hs"}, {"JTz", 3, "Tz"}, {"JSHGam", 6, "Gamma"}, {"JSHSiA", 7, "Sigma-A"}, {"JSHSiB", 8, "Sigma-B"}};
  // Alpha comes before the peak although it is stored behind it (5 and 4), because jonswap takes
  // alpha as its first value. Sorting this list by parameter would swap the two.
  static constexpr Item alphaItems[] = {{"JAlp", 5, "Alpha"},
                                        {"JOmP", 4, "Omega-p"},
                                        {"JSAGam", 6, "Gamma"},
                                        {"JSASiA", 7, "Sigma-A"},
                                        {"JSASiB", 8, "Sigma-B"}};
  static constexpr Item moskowitzItems[] = {{"PHs", 2, "Hs"}, {"PTz", 3, "Tz"}};
  // The user gives Tp, parameter 5. Parameter 3 holds a Tz that comes out of the computation and
  // is not offered for change.
  static constexpr Item torsethaugenItems[] = {{"THs", 2, "Hs"}, {"TTp", 5, "Tp"}};
  static constexpr Item hubbleItems[] = {{"OHHss", 4, "HsS"}, {"OHTps", 5, "TpS"}, {"OHShs", 6, "GamS"},
                                         {"OHHsw", 7, "HsW"}, {"OHTpw", 8, "TpW"}, {"OHShw", 9, "GamW"}};
  static constexpr Item isscItems[] = {{"IHs", 2, "Hs"}, {"IT1", 3, "T1"}};
  using enum SpectrumType;
  switch (type) {
  case generalGamma: return gammaItems;
  case jonswap:
    // Spectra made for a scatter diagram also fall through to the alpha items.
    if (form == JonswapForm::heightAndPeriod) return jonswapItems;
    return alphaItems;
  case piersonMoskowitz: return moskowitzItems;
  case torsethaugen: return torsethaugenItems;
  case ochiHubble: return hubbleItems;
  case issc: return isscItems;
  case userSpecified:
  case directional: break; // given by points
  }
  return {};
}

JonswapForm formOf(const FunctionControl& spectrum) {
  // The form is stored as a float among the other parameters, hence the rounding. Callers ask for
  // it whatever the type, but it only matters for JONSWAP.
  return static_cast<JonswapForm>(std::lround(spectrum.parameter(9)));
}

// ---- Formulas -----------------------------------------------------------------------------------------------------

// None, with a message, when the values make no spectrum.
std::optional<ComputedSpectrum> compute(SpectrumType type, JonswapForm form, const SpectrumGrid& grid,
                                        std::span<const float> v) {
  using enum SpectrumType;
  // The values must be as many, and in the same order, as itemsOf lists for this type and form.
  // The leading :: is needed because the enumerators brought in above have the same names as the
  // functions and would hide them.
  switch (type) {
  case piersonMoskowitz: return ::piersonMoskowitz(grid, v[0], v[1]);
  case issc: return ::issc(grid, v[0], v[1]);
  case torsethaugen: return ::torsethaugen(grid, v[0], v[1]);
  // The first three values are the swell and the last three the wind sea.
  case ochiHubble: return ::ochiHubble(grid, {v[0], v[1], v[2]}, {v[3], v[4], v[5]});
  case jonswap: {
    // A member of a family for a scatter diagram is known by alpha and its peak from now on, but keeps its origin.
    const bool byHeight = form == JonswapForm::heightAndPeriod;
    auto result = ::jonswap(grid, byHeight ? form : JonswapForm::alphaAndPeak, v[0], v[1], {v[2], v[3], v[4]});
    // jonswap stores the form it computed with. For a scatter diagram spectrum that would be 2, so
    // the original 0 is put back in parameter 9.
    result.parameters[8] = static_cast<float>(form);
    return result;
  }
  case generalGamma: {
    auto result = ::generalGamma(grid, {v[0], v[1], v[2], v[3]});
    // Here v[2] and v[3] are the exponents L and N.
    if (!result) tellNoGammaSpectrum(v[2], v[3], notChanged);
    return result;
  }
  case userSpecified:
  case directional: break;
  }
  return {};
}

GlCbkStatus changeParameters(const std::string& name, FunctionControl spectrum, SpectrumType type,
                             const SpectrumGrid& grid) {
  const JonswapForm form = formOf(spectrum);
  std::vector<float> values;
  // Every field must give a value before anything is computed or stored, so a bad entry leaves the
  // spectrum as it was.
  for (const Item& item : itemsOf(type, form)) {
    const auto value = XSGREA(item.ident);
    if (!value) return GlCbkStop;
    values.push_back(value.value);
  }
  auto computed = compute(type, form, grid, values);
  if (!computed) return GlCbkStop;
  // This has to come before the next line, which moves the parameters out of the computed
  // spectrum.
  tellEnergyOutside(name, grid, *computed);
  // Only the parameters are replaced; the texts, with the new description, are stored as they came
  // in.
  spectrum.parameters = std::move(computed->parameters);
  if (!EFFUCD(name, spectrum)) return GlCbkStop;
  EFFNXA(name, grid.frequencies, computed->ordinates);
  return GlCbkDone;
}

// ---- Spectra given by points --------------------------------------------------------------------------------------

GlCbkStatus changePoints(const std::string& name, FunctionControl spectrum) {
  if (XSGSIZ("Freq").count > mostFrequencies) { // said here, with the spectrum's name
    message(Severity::warning,
            "Maximum number of frequencies is: $$$\nThis number has been exceeded. Change of\n"
            "wave spectrum $$$$$$$$ is terminated",
            mostFrequencies, name);
    return GlCbkStop;
  }
  auto columns = readColumns<2>({"Freq", "Dens"}, mostFrequencies, notChanged);
  if (!columns) return GlCbkStop;
  auto& [frequencies, densities] = *columns;
  if (frequencies.empty()) {
    message(Severity::warning, "All wave frequencies removed\n" + std::string(notChanged));
    return GlCbkStop;
  }
  // The points may be typed in any order, but parametersOfPoints requires ascending frequencies.
  EFSRXY(Order::ascending, frequencies, densities);
  // The old points must be read here, while they are still stored: EFFNXA below replaces them.
  if (const auto before = EFFNXY(name)) tellRepeatedFrequencies(name, frequencies, before->abscissae);
  spectrum.parameters = parametersOfPoints(frequencies, densities);
  if (!EFFUCD(name, spectrum)) return GlCbkStop;
  EFFNXA(name, frequencies, densities);
  return GlCbkDone;
}

GlCbkStatus turnDirections(db::Row spectrum) {
  const auto angle = XSGREA("Rot");
  if (!angle) return GlCbkStop;
  std::vector<float> directions = spectrum.get(DWC::DIR);
  for (float& direction : directions) {
    // fmod keeps the sign of its first argument, so a negative remainder gets a full turn added
    // and the result stays within one turn from 0. A direction of 30 degrees with a rotation of 90
    // gives -60, which becomes 300. The stored values are in radians, the typed angle in degrees.
    const float turned = std::fmod(degreesOf(direction) - angle.value, 360.0f);
    direction = radiansOf(turned < 0 ? turned + 360 : turned);
  }
  spectrum.put(DWC::DIR, directions);
  return GlCbkDone;
}

// ---- The spectrum that the dialog names ---------------------------------------------------------------------------

std::optional<FunctionControl> findSpectrum(std::string_view name) {
  // EFFUCD is asked only when EFDWCD finds nothing, so the first wins if both know the name.
  // changeWaveSpectrum also tries the directional spectra first.
  auto spectrum = EFDWCD(name);
  return spectrum ? spectrum : EFFUCD(name);
}

} // namespace

GlCbkStatus CHAWSP() {
  const auto name = XSGTXT("Name", functionNameWidth);
  if (!name) return GlCbkStop;
  DirectoryScope common(settingsDirectory());
  const auto spectrum = findSpectrum(name.value);
  // The type is missing both when there is no such spectrum and when its type is not known, so one
  // message covers both cases.
  const auto type = spectrum ? spectrumTypeOf(spectrum->type) : std::nullopt;
  if (!type) {
    MSGPUT("Change wave spectrum: Wave spectrum");
    MSGAPP(1, name.value);
    MSGAPP(1, "does not exists or is not supported by the");
    MSGAPP(1, "command.");
    MSGUSE(2);
    XSNTRY(1);
    return GlCbkStop;
  }

  // The state of the type is set and the others are cleared, so fields of a spectrum shown earlier
  // do not stay visible.
  for (const auto& each : spectrumTypeLabels)
    each.value == *type ? XSSSTA(stateOf(*type)) : XSCSTA(stateOf(each.value));
  const JonswapForm form = formOf(*spectrum);
  const bool isJonswap = *type == SpectrumType::jonswap, byHeight = form == JonswapForm::heightAndPeriod;
  // For a JONSWAP spectrum exactly one of these two states is set. For any other type both are.
  !isJonswap || byHeight ? XSSSTA("JonHsTz") : XSCSTA("JonHsTz");
  !isJonswap || !byHeight ? XSSSTA("JonOmega") : XSCSTA("JonOmega");

  if (GlPut({XSPTXT("Descr", spectrum->texts[0]), XSPALT("SpcTyp", labelOf(*type, spectrumTypeLabels))}) != GlCbkDone)
    return GlCbkStop;
  // A scatter diagram spectrum is shown as given by alpha and peak, in agreement with the items
  // listed for it.
  if (isJonswap &&
      XSPALT("SHsAl", labelOf(byHeight ? form : JonswapForm::alphaAndPeak, jonswapFormLabels)) != XsStatus::ok)
    return GlCbkStop;
  for (const Item& item : itemsOf(*type, form))
    if (XSPREA(item.ident, spectrum->parameter(item.parameter)) != XsStatus::ok) return GlCbkStop;
  // The angle is relative to the present directions, so it starts at 0 each time and not at an
  // earlier rotation.
  if (*type == SpectrumType::directional) return GlPut(XSPREA("Rot", 0));
  if (*type != SpectrumType::userSpecified) return GlCbkDone;
  const auto points = EFFNXY(name.value);
  return GlPut({XSPRVC("Freq", points->abscissae), XSPRVC("Dens", points->ordinates)});
}

GlCbkStatus listSpectrumParameters() {
  const auto name = XSGTXT("Name", functionNameWidth);
  DirectoryScope common(settingsDirectory());
  const auto spectrum = name ? findSpectrum(name.value) : std::nullopt;
  const auto type = spectrum ? spectrumTypeOf(spectrum->type) : std::nullopt;
  std::vector<std::string> labels;
  // Without a name or a known type the list stays empty and is still put in the dialog, which
  // clears the parameters of an earlier choice.
  if (type)
    for (const Item& item : itemsOf(*type, formOf(*spectrum))) labels.emplace_back(item.label);
  // Directional spectra have no items in the table, so their two labels are given here.
  if (type == SpectrumType::directional) labels = {"Hs", "Tz"};
  return GlPut({XSPTVC("Param", labels), XSPREA("Rot", 0)});
}

GlCbkStatus changeWaveSpectrum() {
  // Read before the DirectoryScope below, because the range and the gravity are those of the data
  // set and not of the settings.
  const SpectrumGrid grid = spectrumGrid(DSCDIR().directory);
  const auto name = XSGTXT("Name", functionNameWidth);
  const auto description = typedDescription();
  if (!name || !description) return GlCbkStop;
  DirectoryScope common(settingsDirectory());
  if (const db::Row directional = db::find(DWC::NAM, name.value)) {
    if (turnDirections(directional) != GlCbkDone) return GlCbkStop;
    tellEarlierResults({Ingredient::waveSpectrum, name.value});
    return GlCbkDone;
  }
  auto spectrum = EFFUCD(name.value);
  if (!spectrum) {
    message(Severity::warning, "Wave spectrum $$$$$$$$ does not exist", name.value);
    return GlCbkStop;
  }
  const auto type = spectrumTypeOf(spectrum->type);
  if (!type) return GlCbkDone;
  spectrum->texts[0] = *description;
  // Old points and parameters are kept for the comparison at the end: the spectrum is moved away
  // below, and the stored points are overwritten.
  const auto before = EFFNXY(name.value);
  const std::vector<float> parameters = spectrum->parameters;
  const GlCbkStatus status = *type == SpectrumType::userSpecified
                                 ? changePoints(name.value, std::move(*spectrum))
                                 : changeParameters(name.value, std::move(*spectrum), *type, grid);
  // Earlier results are mentioned only if the ordinates or parameters differ from before. A new
  // description alone, or the same values entered again, does not affect them.
  if (status == GlCbkDone &&
      (EFFNXY(name.value)->ordinates != before->ordinates || EFFUCD(name.value)->parameters != parameters))
    tellEarlierResults({Ingredient::waveSpectrum, name.value});
  return status;
}
