/*
 * Creates wave spectra from formulas or typed points and stores them under new names in the
 * settings directory. The formula spectra that depend on a height and a period, or on alpha and a
 * peak frequency, share one routine driven by a constant table for each kind, which holds the
 * dialog items, the wording and the formula. That routine collects the periods to step through,
 * then computes, names and stores one spectrum for each. Ochi-Hubble and the typed spectra have
 * routines of their own, with the same order: read, check the name, store, confirm, and tell about
 * earlier results of that name. The dialog's entry point at the end finds type and range and
 * passes control on.
 */
#include "application/statistics/wavespectra.h"

#include "application/statistics/earlierresults.h"
#include "base/text.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/description.h"
#include "envfatigue/functions.h"
#include "envfatigue/matrixcolumns.h"
#include "envfatigue/sorting.h"
#include "envfatigue/spectrum_shapes.h"
#include "envfatigue/wave_statistics.h"
#include "environment/buffer/binding.h"
#include "support/messages/messages.h"
#include "support/messages/remarks.h"
#include "support/text/text.h"

#include <optional>

namespace {

// Four bytes of prefix and a number of at most four digits keep a member's name within eight
// characters.
constexpr std::size_t prefixWidth = 4; // of a family's name; the rest is the member's number
constexpr std::size_t mostMembers = 9999;
constexpr std::string_view notStored = "The wave spectrum is not stored";

// ---- Storing ------------------------------------------------------------------------------------------------------

bool isTaken(std::string_view name) { return db::find(FUN::NAM, name) || db::find(DWC::NAM, name); }

// Looks among both the ordinary and the directional spectra, since a name may be used by one of
// them only once. Callers open the settings directory first, where the new spectrum will be
// stored.
bool nameIsFree(std::string_view name) {
  if (!isTaken(name)) return true;
  MSGPUT("Cannot create wave spectrum $$$$$$$$");
  MSGFTX(name);
  MSGAPP(2, "The name has already been used.");
  MSGUSE(2);
  return false;
}

struct NewSpectrum {
  std::string name;
  std::string description;
};

// Nothing when a value is missing or too long. A description may be missing.
std::optional<NewSpectrum> readNewSpectrum() {
  // Both items are read before either is judged. The name is only checked for being given here;
  // whether it is free is for nameIsFree to say.
  const auto name = XSGTXT("Name", functionNameWidth);
  const auto description = typedDescription();
  if (!name || !description) return {};
  return NewSpectrum{name.value, *description};
}

// ---- Families of parametric spectra -------------------------------------------------------------------------------

struct Values {
  // Stays 1 for a family, which makes its members unit spectra that differ in the stepped value; a
  // single spectrum sets it from the dialog.
  float first = 1; // the height Hs, or alpha
  // The period or the peak frequency, replaced before each member is computed.
  float stepped = 0;
  // Items that a kind does not have stay 0, and its compute function does not read them.
  std::array<float, 3> shape{}; // gamma, sigma A and sigma B, or L and N
};
using Idents = std::array<std::string_view, 3>;

// What sets one kind of spectrum apart from another, so that create() needs hardly any cases. The
// constants below fill the fields by position, so a new field must be added to each of them in the
// same place. Two of them are also recognised by their address, so they must be passed by
// reference and not copied.
struct Family {
  std::string_view name;
  std::string_view first;   // what the values are called when a spectrum is confirmed,
  std::string_view period;  //
  std::string_view stepped; // in the announcement of a family,
  std::string_view label;   // in the description of its members,
  std::string_view inWords; // and when the range is wrong

  // The items of the dialog.
  std::array<std::string_view, 2> single; // first and stepped value
  // Read by steps() in exactly this order.
  Idents range;                           // minimum, maximum, increment
  std::string_view scatterDiagram;
  // The enumeration starts at 1, so the rows are full range, scatter diagram and single. An empty
  // item is skipped when the values are read.
  std::array<Idents, 3> shape; // by SpectrumRange

  // Without a result no spectrum is stored and create() ends, so the function itself has to tell
  // the user why.
  std::optional<ComputedSpectrum> (*compute)(const SpectrumGrid& grid, const Values& values, SpectrumRange range);
};

// Gives a formula of two values the signature that Family::compute needs. The formula is a
// template argument, so each instance is an ordinary function whose address fits into a constant.
template <ComputedSpectrum (*formula)(const SpectrumGrid&, float, float)>
std::optional<ComputedSpectrum> compute(const SpectrumGrid& grid, const Values& values, SpectrumRange) {
  return formula(grid, values.first, values.stepped);
}

std::optional<ComputedSpectrum> computeJonswap(const SpectrumGrid& grid, const Values& values, SpectrumRange range) {
  // The range decides how the two values are understood: periods from a scatter diagram use a form
  // of their own, while a typed range and a single spectrum are both height and period.
  const bool scatter = range == SpectrumRange::scatterDiagram;
  return jonswap(grid, scatter ? JonswapForm::scatterDiagram : JonswapForm::heightAndPeriod, values.first,
                 values.stepped, {values.shape[0], values.shape[1], values.shape[2]});
}

std::optional<ComputedSpectrum> computeJonswapByAlpha(const SpectrumGrid& grid, const Values& values, SpectrumRange) {
  // Here the first value is alpha and the stepped one the peak frequency, whatever the range.
  return jonswap(grid, JonswapForm::alphaAndPeak, values.first, values.stepped,
                 {values.shape[0], values.shape[1], values.shape[2]});
}

std::optional<ComputedSpectrum> computeGamma(const SpectrumGrid& grid, const Values& values, SpectrumRange) {
  auto computed = generalGamma(grid, {values.first, values.stepped, values.shape[0], values.shape[1]});
  // Told here because this formula can fail for some pairs of L and N, and create() stops without
  // a message of its own.
  if (!computed) tellNoGammaSpectrum(values.shape[0], values.shape[1], notStored);
  return computed;
}

constexpr Family isscFamily{"ISSC",   "Hs",       "T1",           "T1",
                            "T1",     "T1 value", {"IHs", "IT1"}, {"IT1Min", "IT1Max", "IInc"},
                            "ISDNam", {},         compute<issc>};
constexpr Family piersonMoskowitzFamily{"Pierson Moskowitz",
                                        "Hs",
                                        "Tz",
                                        "Tz",
                                        "Tz",
                                        "Tz value",
                                        {"PHs", "PTz"},
                                        {"PTzMin", "PTzMax", "PInc"},
                                        "PSDNam",
                                        {},
                                        compute<piersonMoskowitz>};
// The typed and stepped period is Tp, but the confirmation is labelled Tz because it shows a
// parameter of the computed spectrum instead of the typed value.
constexpr Family torsethaugenFamily{
    "Torsethaugen",       "Hs", "Tz", "Tp", "Tp", "Tp value", {"THs", "TTp"}, {"TTpMin", "TTpMax", "TInc"}, "", {},
    compute<torsethaugen>};
constexpr Family jonswapFamily{
    "Jonswap",
    "Hs",
    "Tz",
    "Tz",
    "Tz",
    "Tz value",
    {"JHs", "JTz"},
    {"JTzMin", "JTzMax", "JTInc"},
    "JSDNam",
    {{{"JFHGam", "JFHSiA", "JFHSiB"}, {"JSDGam", "JSDSiA", "JSDSiB"}, {"JSHGam", "JSHSiA", "JSHSiB"}}},
    computeJonswap};
// The middle row of shape items is empty: createJonswap asks for the form only outside scatter
// diagrams, so alpha is not combined with one.
constexpr Family jonswapByAlphaFamily{"Jonswap",
                                      "Alpha",
                                      "OmegaP",
                                      "OmegaP",
                                      "Omega P",
                                      "peak frequency",
                                      {"JAlp", "JOmP"},
                                      {"JOmPMin", "JOmPMax", "JAInc"},
                                      "",
                                      {{{"JFAGam", "JFASiA", "JFASiB"}, {}, {"JSAGam", "JSASiA", "JSASiB"}}},
                                      computeJonswapByAlpha};
constexpr Family gammaFamily{"General Gamma",
                             "Hs",
                             "Tz",
                             "Tz",
                             "Tz",
                             "Tz value",
                             {"GHs", "GTz"},
                             {"GTzMin", "GTzMax", "GInc"},
                             "GSDNam",
                             {{{"GFL", "GFN"}, {"GSDL", "GSDN"}, {"GSL", "GSN"}}},
                             computeGamma};

// From the minimum to the maximum, which is always the last one.
std::optional<std::vector<float>> steps(const Family& family) {
  // 5 to 16 by 2 gives 5, 7, 9, 11, 13, 15 and then 16, seven values. Equal limits give that one
  // value.
  const auto minimum = XSGREA(family.range[0]), maximum = XSGREA(family.range[1]),
             increment = XSGREA(family.range[2]);
  if (!minimum || !maximum || !increment) return {};
  if (maximum.value < minimum.value) {
    const std::string what(family.inWords);
    message(Severity::warning, "Maximum " + what + " must be greater or\nequal to minimum " + what + " specified");
    return {};
  }
  const double last = maximum.value;
  // A step that misses the maximum by rounding alone would otherwise stand beside it as a nearly
  // equal member. From 5 to 15 by 2 the step at 15 is dropped here and the maximum is added once
  // below.
  const double nearly = last * (1 - 1e-6);
  std::vector<float> values;
  // Each value is worked out from the count instead of being added up, so rounding errors do not
  // grow along the range. The limit on the count also ends the loop when the increment is zero or
  // negative.
  for (double value = minimum.value; value < nearly && values.size() < mostMembers;
       value = minimum.value + static_cast<double>(values.size()) * increment.value)
    values.push_back(static_cast<float>(value));
  // Below the limit there is still room for the maximum, so a family has at most 9999 members and
  // its numbers stay within four digits.
  if (values.size() < mostMembers) {
    values.push_back(maximum.value);
    return values;
  }
  message(Severity::warning,
          "The increment " + REATXT(increment.value) + " gives more than $$$$ spectra\n" + std::string(notStored),
          static_cast<int>(mostMembers));
  return {};
}

std::optional<std::vector<float>> periodsOf(std::string_view diagram) {
  auto classes = EFGWSG(diagram, DAGERC("TOLERANCE HS"), DAGERC("TOLERANCE TZ"));
  // The classes are local, so their periods can be moved out. An empty list is refused here
  // because announce() reads the first and the last value.
  if (classes && !classes->periods.empty()) return std::move(classes->periods);
  message(Severity::warning, "The scatter diagram $$$$$$$$ has no periods\nNo wave spectrum is created", diagram);
  return {};
}

// Makes them the mean periods T1 of ISSC spectra, whatever periods the diagram is given by.
void toMeanPeriods(std::vector<float>& periods, std::string_view diagram) {
  // If the diagram cannot be read the periods stay as they are.
  const auto statistics = readWaveStatistics(diagram);
  if (!statistics) return;
  float ratio = 1;
  switch (statistics->kind) {
  case StatisticsKind::isscScatter: return;
  // Both kinds are given by Tz: a period of 8 becomes about 8.69. A peak period of 10 becomes
  // about 7.72 in the case below.
  case StatisticsKind::scatter:
  case StatisticsKind::nordenstrom: ratio = 1.0864348f; break; // T1 / Tz
  case StatisticsKind::peakPeriodScatter:
  case StatisticsKind::allParameterScatter: ratio = 0.77177143f; break; // T1 / Tp
  }
  for (float& period : periods) period *= ratio;
}

void announce(const Family& family, std::string_view prefix, std::string_view diagram,
              std::span<const float> values) {
  const auto member = [&](std::size_t number, float value) { // PM1 (Tz = 5.0)
    return std::string(prefix) + INTTXT(static_cast<int>(number)) + " (" + std::string(family.stepped) + " = " +
           REATXT(value, "Left", "Pretty", 6) + ")";
  };
  // The values must not be empty. The numbers run from 1 to the count, the same numbering that
  // create() uses for the names.
  const std::string members = member(1, values.front()) + " to " + member(values.size(), values.back());
  const std::string start = "Creating full range of " + std::string(family.name) + " spectra";
  if (!diagram.empty()) {
    MSGPUT(start);
    MSGAPP(1, "using the scatter diagram");
    MSGAPP(1, std::string(diagram) + ". The spectra are named from");
    MSGAPP(1, members);
  } else if (family.name == jonswapFamily.name) {
    // The test is on the name, so both Jonswap families come here, the one by alpha as well.
    MSGPUT(start + " named from");
    MSGPUT(members);
  } else {
    MSGPUT(start + " named");
    MSGPUT("from " + members);
  }
  MSGUSE(0);
}

void confirm(std::string_view kind, std::string_view name,
             std::initializer_list<std::pair<std::string_view, float>> values) {
  MSGPUT("Created " + std::string(kind) + " spectrum");
  MSGAPP(1, name);
  for (const auto& [label, value] : values) {
    MSGAPP(1, label);
    MSGAPR(1, value, "Pretty", 6);
  }
  MSGUSE(0);
}

// False when the database has no room, which it has told.
bool store(const NewSpectrum& spectrum, const SpectrumGrid& grid, const ComputedSpectrum& computed) {
  // The control data come first, and the ordinates are written only when they were accepted. The
  // ordinates belong to the frequencies of the same grid that the spectrum was computed on.
  if (!EFFUCD(spectrum.name,
              {std::string(storedType(computed.type)), spectrumTexts(spectrum.description), computed.parameters}))
    return false;
  EFFNXA(spectrum.name, grid.frequencies, computed.ordinates);
  tellEnergyOutside(spectrum.name, grid, computed);
  return true;
}

// Spectra of these names may have been deleted, and have left results. Several: "PM1-PM9".
GlCbkStatus created(const std::string& names) {
  // Done after storing, so that a failed command does not report results of a spectrum that was
  // not made.
  tellEarlierResults({Ingredient::waveSpectrum, names});
  return GlCbkDone;
}

GlCbkStatus create(const Family& family, SpectrumRange range) {
  // Taken before the scope below is opened, while the caller's own directory is still in force.
  const SpectrumGrid grid = spectrumGrid(DSCDIR().directory);
  DirectoryScope common(settingsDirectory());
  const auto given = readNewSpectrum();
  if (!given || !nameIsFree(given->name)) return GlCbkStop; // in a loop the name was asked for only once

  Values values;
  std::optional<std::vector<float>> stepped;
  std::string diagram;
  switch (range) {
  case SpectrumRange::full: stepped = steps(family); break;
  case SpectrumRange::scatterDiagram:
    diagram = XSGTXT(family.scatterDiagram, functionNameWidth).value;
    if (!diagram.empty()) stepped = periodsOf(diagram);
    // Other kinds take the periods as the diagram gives them; ISSC is defined by T1, so its
    // periods are converted.
    if (stepped && &family == &isscFamily) toMeanPeriods(*stepped, diagram);
    break;
  // This case has to stay last: it declares constants without braces, and a case label after them
  // would not compile.
  case SpectrumRange::single:
    const auto first = XSGREA(family.single[0]), period = XSGREA(family.single[1]);
    if (!first || !period) return GlCbkStop;
    values.first = first.value;
    // A single spectrum becomes a list of one, so the loop below serves it as well.
    stepped = {period.value};
  }
  if (!stepped) return GlCbkStop;
  // Turns the range, 1 to 3, into a row from 0 to 2: single, 3, reads row 2.
  const Idents& shape = family.shape[static_cast<std::size_t>(range) - 1];
  for (std::size_t i = 0; i < shape.size(); i++) {
    if (shape[i].empty()) continue;
    const auto value = XSGREA(shape[i]);
    if (!value) return GlCbkStop;
    values.shape[i] = value.value;
  }

  const bool isFamily = range != SpectrumRange::single;
  // The given name is cut to four bytes for a family: STORM leads to STOR1, STOR2 and so on. A
  // single spectrum keeps its full name.
  const std::string prefix(firstBytes(given->name, prefixWidth));
  // A command that stored some of a family has done something, and belongs into the journal.
  GlCbkStatus status = GlCbkStop;
  std::string firstName, lastName;
  for (std::size_t i = 0; i < stepped->size(); i++) {
    values.stepped = (*stepped)[i];
    const auto computed = family.compute(grid, values, range);
    if (!computed) return status;
    // Waits until the first member is computed, so nothing is announced when the formula refuses
    // the values at once.
    if (isFamily && i == 0) announce(family, prefix, diagram, *stepped);

    NewSpectrum member = *given;
    if (isFamily) {
      member.name = prefix + INTTXT(static_cast<int>(i) + 1);
      // Shortened to leave room for the stepped value: "Storm" becomes "Storm: Tz = " and the
      // period. Without a description the text starts at the label.
      member.description = firstCharacters(given->description, 25);
      if (!member.description.empty()) member.description += ": ";
      member.description += std::string(family.label) + " = " + REATXT(values.stepped, "Left", "Pretty", 3, 16);
    }
    // The number is passed over, not given to the next period: if PM3 is taken, the third period
    // is left out and the fourth is still PM4.
    if (isFamily && isTaken(member.name)) {
      remark(Severity::warning, "Cannot create wave spectrum $: The name has already been used.", member.name);
      continue;
    }
    if (!store(member, grid, *computed)) return status;
    status = GlCbkDone;
    if (firstName.empty()) firstName = member.name;
    lastName = member.name;
    if (isFamily) continue;
    // By alpha the typed values are shown. The other kinds show the parameters of the computed
    // spectrum, which need not be the typed ones, as with Torsethaugen.
    const bool byAlpha = &family == &jonswapByAlphaFamily;
    confirm(family.name, member.name,
            {{"with " + std::string(family.first) + " =", byAlpha ? values.first : computed->parameters[1]},
             {"and " + std::string(family.period) + " =", byAlpha ? values.stepped : computed->parameters[2]}});
  }
  // Nothing was stored if the names of all members were taken.
  if (status != GlCbkDone) return status;
  // One stored spectrum is told by its name, several as first and last, such as PM1-PM7.
  return created(firstName == lastName ? firstName : firstName + "-" + lastName);
}

} // namespace

GlCbkStatus CREISS(SpectrumRange range) { return create(isscFamily, range); }
GlCbkStatus CREPMS(SpectrumRange range) { return create(piersonMoskowitzFamily, range); }
GlCbkStatus CRETOR(SpectrumRange range) { return create(torsethaugenFamily, range); }
GlCbkStatus CREGAM(SpectrumRange range) { return create(gammaFamily, range); }
GlCbkStatus CREJON(SpectrumRange range, JonswapForm form) {
  // The scatter diagram form also leads to the ordinary family, where computeJonswap finds the
  // form again from the range.
  return create(form == JonswapForm::alphaAndPeak ? jonswapByAlphaFamily : jonswapFamily, range);
}

// Has no family or range, so it does not go through create(): two sea parts with three values each
// make one spectrum.
GlCbkStatus CREOCH() {
  const SpectrumGrid grid = spectrumGrid(DSCDIR().directory);
  DirectoryScope common(settingsDirectory());
  const auto given = readNewSpectrum();
  if (!given) return GlCbkStop;
  std::array<float, 6> values{};
  // The order counts: the first three values become the swell and the last three the wind sea.
  constexpr std::array<std::string_view, 6> idents{"OHHss", "OHTps", "OHShs", "OHHsw", "OHTpw", "OHShw"};
  for (std::size_t i = 0; i < idents.size(); i++) {
    const auto value = XSGREA(idents[i]);
    if (!value) return GlCbkStop;
    values[i] = value.value;
  }
  if (!nameIsFree(given->name)) return GlCbkStop;
  const SeaPart swell{values[0], values[1], values[2]}, windSea{values[3], values[4], values[5]};
  if (!store(*given, grid, ochiHubble(grid, swell, windSea))) return GlCbkStop;
  confirm("Ochi-Hubble", given->name,
          {{"with Hs swell =", swell.hs},
           {", Tp swell =", swell.peakPeriod},
           {", Hs wind =", windSea.hs},
           {"and Tp wind =", windSea.peakPeriod}});
  return created(given->name);
}

// ---- Spectra given point by point ---------------------------------------------------------------------------------

GlCbkStatus CREUSR() {
  DirectoryScope common(settingsDirectory());
  const auto given = readNewSpectrum();
  if (!given || !nameIsFree(given->name)) return GlCbkStop;
  auto columns = readColumns<2>({"Freq", "Dens"}, mostFrequencies, notStored);
  if (!columns) return GlCbkStop;
  auto& [frequencies, densities] = *columns;
  if (frequencies.empty()) {
    message(Severity::warning, "No wave frequencies specified\n" + std::string(notStored));
    return GlCbkStop;
  }
  // Sorted before the parameters are worked out and the points stored, with each density staying
  // beside its frequency.
  EFSRXY(Order::ascending, frequencies, densities);
  if (!EFFUCD(given->name, {std::string(storedType(SpectrumType::userSpecified)), spectrumTexts(given->description),
                            parametersOfPoints(frequencies, densities)}))
    return GlCbkStop;
  EFFNXA(given->name, frequencies, densities);
  // Repeated frequencies are told, not refused; the spectrum is stored by then.
  tellRepeatedFrequencies(given->name, frequencies);
  message(Severity::info, "Created user defined wave spectrum: $$$$$$$$", given->name);
  return created(given->name);
}

GlCbkStatus CREU2D() {
  DirectoryScope common(settingsDirectory());
  const auto given = readNewSpectrum();
  if (!given || !nameIsFree(given->name)) return GlCbkStop;
  // The limit is for the whole table, so a single heading can still have too many points. That is
  // checked further down.
  auto columns = readColumns<3>({"Head", "Freq-2D", "Dens-2D"}, mostSpectrumDirections * mostFrequencies, notStored);
  if (!columns) return GlCbkStop;
  auto& [headings, frequencies, densities] = *columns;
  if (headings.empty()) {
    message(Severity::warning,
            "Density not given for any headings                  or frequencies\n" + std::string(notStored));
    return GlCbkStop;
  }
  // Brings equal headings together, which the search for runs below depends on.
  EFSRT2(Order::ascending, 0, headings, frequencies, densities);

  // One heading's stretch of the sorted columns.
  struct Heading {
    std::size_t first;
    std::size_t count;
  };
  std::vector<Heading> runs;
  for (std::size_t i = 0; i < headings.size(); i++) {
    // A new run starts where the heading changes: 0, 0, 90 gives one run from 0 with two points
    // and one from 2 with one.
    if (i == 0 || headings[i] != headings[i - 1]) runs.push_back({i, 0});
    runs.back().count++;
  }
  // A loop of its own, so that every heading is checked before the first is stored and a refusal
  // leaves nothing behind.
  for (const Heading& run : runs) {
    if (run.count <= mostFrequencies) continue;
    message(Severity::warning, "More than $$$ points are given for heading $$$$$.$$\n" + std::string(notStored),
            mostFrequencies, headings[run.first]);
    return GlCbkStop;
  }
  for (const Heading& run : runs) {
    // These are views into the columns, not copies, so the columns must not change while they are
    // in use.
    const std::span frequency = std::span(frequencies).subspan(run.first, run.count);
    const std::span density = std::span(densities).subspan(run.first, run.count);
    tellRepeatedFrequencies(given->name, frequency);
    // Control data and points are written for each heading in turn, and the first failure ends the
    // command.
    if (!EFDWCD(given->name, {std::string(storedType(SpectrumType::directional)), spectrumTexts(given->description),
                              parametersOfPoints(frequency, density)}) ||
        !EFPDWS(given->name, headings[run.first], frequency, density))
      return GlCbkStop;
  }
  message(Severity::info, "Created user defined 2D wave spectrum: $$$$$$$$", given->name);
  return created(given->name);
}

// ---- The dialog ---------------------------------------------------------------------------------------------------

namespace {

GlCbkStatus createJonswap(SpectrumRange range) {
  // A scatter diagram settles the form, so there is no question about it. The other two ranges
  // each have their own item in the dialog.
  if (range == SpectrumRange::scatterDiagram) return CREJON(range, JonswapForm::scatterDiagram);
  const auto form = chosen(range == SpectrumRange::full ? "FHsAl" : "SHsAl", jonswapFormLabels);
  return form ? CREJON(range, *form) : GlCbkStop;
}

} // namespace

GlCbkStatus createWaveSpectrum(GlActionText) {
  // Two wordings lead to the same range, so the labels of the different range items can share this
  // table.
  constexpr Choice<SpectrumRange> ranges[] = {
      {"Full Range", SpectrumRange::full},
      {"Scatter Diagram", SpectrumRange::scatterDiagram},
      {"ISSC Scatter Diagram", SpectrumRange::scatterDiagram},
      {"Single", SpectrumRange::single},
  };
  // Asks for the range under the item that belongs to the type, and stops if there is no valid
  // choice.
  const auto with = [&](GlCbkStatus (*routine)(SpectrumRange), std::string_view ident) {
    const auto range = chosen(ident, ranges);
    return range ? routine(*range) : GlCbkStop;
  };
  const auto type = chosen("SpcTyp", spectrumTypeLabels);
  if (!type) return GlCbkStop;
  using enum SpectrumType;
  // In this function jonswap, issc and the others now mean the types, hiding the formulas of the
  // same names used above.
  switch (*type) {
  case generalGamma: return with(CREGAM, "GSFR");
  case jonswap: return with(createJonswap, "JSFR");
  case piersonMoskowitz: return with(CREPMS, "PSFR");
  case userSpecified: return CREUSR();
  case torsethaugen: return with(CRETOR, "TSFR");
  case ochiHubble: return CREOCH();
  case directional: return CREU2D();
  case issc: return with(CREISS, "ISFR");
  }
  return GlCbkStop;
}
