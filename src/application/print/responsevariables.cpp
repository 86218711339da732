// responsevariables.cpp
//
//     Name      WaveDir   Froude  Frequency     RealVal     ImagVal   Amplitude     Phase
//     -----------------------------------------------------------------------------------
//     HEAVE        0.00    0.160      0.500   0.000E+00   1.200E+00   1.200E+00    90.000

#include "application/data/transfer_functions.h"
#include "application/print/resultprints.h"
#include "application/print/resulttable.h"
#include "database/settings.h"
#include "envfatigue/prints.h"
#include "envfatigue/sorting.h"
#include "envfatigue/wavelength.h"
#include "environment/actions.h"
#include "support/printing/pagemodel.h"

#include <array>
#include <cmath>
#include <limits>
#include <numbers>

namespace {

// Converts both ways: division turns a direction into radians, and multiplication turns a phase
// into degrees.
constexpr double degreesPerRadian = 180 / std::numbers::pi;

// What the frequencies are shown as: the user's choice, and on a wide page the two others.
class Abscissae {
public:
  // Returns the chosen abscissa first, as it is the only one a narrow page shows. The order here
  // and in of() must be changed together, or values would stand under the wrong headings.
  std::vector<ReportColumn> columns() const {
    const ReportColumn asFrequency{"Frequency",
                                   axis_ == abscissaEncounterFrequency ? "Angular frequency of encounter, in radians"
                                   : axis_ == abscissaHertz            ? "Frequency, in Hertz"
                                                                       : "Angular frequency, in radians",
                                   'F', 8, 3},
        asPeriod{"Period", "Wave period, in seconds", 'F', 8, 3}, asLength{"WaveLen", "Wave length", 'F', 8, 3};
    if (axis_ == abscissaPeriod) return {asPeriod, asLength, asFrequency};
    if (axis_ == abscissaWaveLength) return {asLength, asFrequency, asPeriod};
    return {asFrequency, asPeriod, asLength};
  }

  // In the order of the columns.
  std::array<float, 3> of(float wave, float depth, float froude, float direction) const {
    // Period and wave length come from the wave frequency itself, so they are calculated before
    // wave is replaced below by the encounter frequency or by Hertz.
    const float asPeriod = EFCVAB(abscissaPeriod, wave, depth, gravity_);
    const float asLength = EFCVAB(abscissaWaveLength, wave, depth, gravity_);
    if (axis_ == abscissaPeriod) return {asPeriod, asLength, wave};
    if (axis_ == abscissaWaveLength) return {asLength, wave, asPeriod};
    // RSENCF changes the frequency in place through a span of one value and takes the direction in
    // radians. wave is a copy, so the stored frequencies stay as they were.
    if (axis_ == abscissaEncounterFrequency)
      RSENCF(froude, static_cast<float>(direction / degreesPerRadian), std::span(&wave, 1));
    // Angular frequency divided by two pi: 0.5 radians per second becomes about 0.0796 Hertz.
    if (axis_ == abscissaHertz) wave = static_cast<float>(wave / (2 * std::numbers::pi));
    return {wave, asPeriod, asLength};
  }

private:
  // A setting outside the known range falls back to wave length, so the comparisons above always
  // deal with one of the listed choices.
  static int chosenAxis() {
    const int axis = DAGEIC("ABSCISSA AXIS");
    return axis >= abscissaFrequency && axis <= abscissaHertz ? axis : static_cast<int>(abscissaWaveLength);
  }
  // The choice is read once, when the object is made, so headings and values agree through the
  // whole print.
  int axis_ = chosenAxis();
  float gravity_ = DAGERC("GRAVITY");
};

// Prints one direction and speed; false when there are no data for it: not every direction has every speed.
bool printBlock(ReportTable& table, const Abscissae& abscissae, const std::string& name, float direction,
                float froude) {
  const bool described = printsLandscape();
  const auto control = RSTRCC(name);
  const auto data = control ? storedTransferFunction(name, direction, froude) : std::nullopt;
  if (!data) return false;
  // The factor applies to the real and imaginary parts alike, so the amplitude follows it while a
  // positive factor leaves the phase unchanged.
  const double scale = shownScale(name);
  table.set(1, name);
  table.set(2, direction);
  table.set(3, froude);
  for (std::size_t i = 0; i < data->frequencies.size(); i++) {
    // The stored frequency is converted with the depth of this variable and the speed and
    // direction of this block, since the encounter frequency depends on both.
    const std::array<float, 3> x = abscissae.of(data->frequencies[i], control->depth, froude, direction);
    const double real = scale * data->real[i], imaginary = scale * data->imaginary[i];
    table.set(4, x[0]);
    // A complex value is shown in all four columns: real 0 and imaginary 1.2 give amplitude 1.2
    // and phase 90 degrees.
    if (control->complex) {
      const double amplitude = std::hypot(real, imaginary);
      table.set(5, real);
      table.set(6, imaginary);
      table.set(7, amplitude);
      // An amplitude no larger than the smallest normal float has no meaningful angle, so its
      // phase is shown as 0.
      table.set(8,
                amplitude > std::numeric_limits<float>::min() ? std::atan2(imaginary, real) * degreesPerRadian : 0.0);
    } else {
      // A real-valued response goes into the amplitude column with its sign kept, and has no
      // phase.
      table.set(7, real);
      table.set(8, std::nullopt);
    }
    // General responses leave the two extra abscissa columns unfilled, although the wide table
    // still has them.
    if (described && control->type != "GENERAL-RESPONSE") {
      table.set(9, x[1]);
      table.set(10, x[2]);
    }
    // The description belongs to the block, so it stands only on the row of the first frequency.
    if (described) table.set(11, i == 0 ? std::optional(control->texts[0]) : std::nullopt);
    // True here means that data were found, not that all of it was printed; the caller asks
    // stopped() to tell the difference.
    if (!table.row()) return true;
  }
  table.blank();
  return true;
}

} // namespace

// Goes through the names, the requested directions and the stored speeds in that order. The result
// is GlCbkDone only if at least one block was printed, so an empty selection gives GlCbkStop.
GlCbkStatus PRIRVA(std::span<const std::string> names, std::span<const float> directions) {
  const Abscissae abscissae;
  const std::vector<ReportColumn> x = abscissae.columns();
  std::vector<ReportColumn> columns{
      {"Name", "Name of the response variable", 'A', 8},
      {"WaveDir", "Global wave direction, in degrees", 'F', 7, 2},
      {"Froude", "Froude number", 'F', 7, 3},
      x[0],
      {"RealVal", "Real value of the response variable", 'E', 10, 3},
      {"ImagVal", "Imaginary value of the response variable", 'E', 10, 3},
      {"Amplitude", "Absolute amplitude of the response variable", 'E', 10, 3},
      {"Phase", "Phase angle in degrees", 'F', 8, 3},
  };
  // These become columns 9, 10 and 11, which printBlock fills by number after asking for the page
  // shape itself. Both must see the same answer.
  if (printsLandscape())
    columns.insert(columns.end(),
                   {x[1], x[2], {"Description", "Descriptive text of the variable (first 35 characters)", 'A', 35}});

  ReportTable table("RESVAR", {"Response Variable"}, columns);
  if (!startResultTable(table, {})) return GlCbkStop;
  clearHeadings(); // the pages that follow hold nothing but results
  const float tolerance = DAGERC("TOLER DIR DEG");
  GlCbkStatus status = GlCbkStop;
  for (const std::string& name : names) {
    // A name with nothing stored is passed over without a message, unlike a direction that is not
    // available.
    const auto stored = RSTRCL(name);
    if (!stored) continue;
    for (float direction : directions) {
      // A negative index means that no stored direction lies within the tolerance. The requested
      // direction, not the stored one it matched, is then used for the lookup and the print.
      if (EFFNDV(direction, stored->directions, tolerance) < 0) {
        message(GlLeftOut({"Name", "WavDir"}),
                "Wave direction $$$$G$$$ is not available for response variable $$$$$$$$\n ", direction, name);
        continue;
      }
      for (float froude : stored->froudeNumbers) {
        const bool printed = printBlock(table, abscissae, name, direction, froude);
        // Tested before the status is raised, so a stop within the first block gives GlCbkStop,
        // while a stop after a completed block still gives GlCbkDone.
        if (table.stopped()) return status;
        if (printed) status = GlCbkDone;
      }
    }
  }
  return status;
}
