// secondorder.cpp
//
// Second order transfer functions,
//
//     Response variable: FRCSUM3
//     Response variable: 2nd order excit. force at sum freq. in z-direc.
//     Directions       :    0.0  90.0
//
//      Freq 1   Freq 2  Sum/Diff   RealVal     ImagVal    Amplitude    Phase
//     ------------------------------------------------------------------------
//       0.200    0.300     0.500   7.000E+00  -7.000E+00   9.899E+00  -45.000
//
// and the statistics of a response that has such parts:
//
//     Probability  Min Extreme  Max Extreme
//     -------------------------------------
//        0.010000  -1.075E+01    1.542E+01

#include "application/statistics/secondorder.h"
#include "application/data/datasets.h"
#include "application/data/transfer_functions.h"
#include "application/print/resultprints.h"
#include "application/print/resulttable.h"
#include "database/settings.h"
#include "envfatigue/prints.h"
#include "envfatigue/wavelength.h"
#include "environment/actions.h"
#include "support/text/text.h"

#include <array>
#include <cmath>
#include <numbers>

namespace {

// ---- Transfer functions -------------------------------------------------------------------------------------------

constexpr double degreesPerRadian = 180 / std::numbers::pi;

// What a pair of frequencies is shown as.
struct Abscissa {
  // Index 0 belongs to the first direction and index 1 to the second, in both arrays.
  const char* headings[2];
  const char* explanations[2];
  // A plain function pointer is enough, because the lambdas below capture nothing; so the three
  // tables can be constexpr.
  float (*of)(float frequency, float depth, float gravity);
};
constexpr Abscissa asFrequencies{
    {"Freq 1", "Freq 2"},
    {"Angular frequency along first direction, in radians", "Angular frequency along second direction, in radians"},
    [](float frequency, float, float) { return frequency; }};
// Frequencies are what is stored, so a period is derived from one when it is printed, with the
// depth and gravity that the caller hands over.
constexpr Abscissa asPeriods{
    {"Period 1", "Period 2"},
    {"Wave period along first direction, in seconds", "Wave period along second direction, in seconds"},
    [](float frequency, float depth, float gravity) { return EFCVAB(abscissaPeriod, frequency, depth, gravity); }};
constexpr Abscissa asLengths{{"WavLen 1", "WavLen 2"},
                             {"Wave length along first direction", "Wave length along second direction"},
                             [](float frequency, float depth, float gravity) {
                               return EFCVAB(abscissaWaveLength, frequency, depth, gravity);
                             }};

// The user's choice first; the others are shown on a wide page.
std::array<Abscissa, 3> abscissae() {
  // A setting that is neither frequency nor period counts as wave length. All three come back in
  // each case, so the caller can take the first alone or the whole array.
  switch (DAGEIC("ABSCISSA AXIS")) {
  case abscissaFrequency: return {asFrequencies, asPeriods, asLengths};
  case abscissaPeriod: return {asPeriods, asFrequencies, asLengths};
  default: return {asLengths, asFrequencies, asPeriods};
  }
}

// Adds two columns, first direction before second. printPair fills its cells in the same order, so
// both have to change together.
void addColumns(std::vector<ReportColumn>& columns, const Abscissa& abscissa) {
  for (std::size_t i : {0, 1}) columns.push_back({abscissa.headings[i], abscissa.explanations[i], 'F', 8, 3});
}

// Six characters, right-aligned, so that two directions written one after the other still have a
// gap: "   0.0  90.0".
std::string tenths(float value) { return REATXT(value, "Right", "(F6.1)", 0, 6); }

// Both the lookups and the printed Froude number use this one value.
constexpr float froude = 0;

// What two waves cause together.
struct DirectionPair {
  float first, second;
  SecondOrderData data;
};

// The pairs of these directions that are stored. Others are told when they were named.
std::vector<DirectionPair> knownPairs(std::string_view name, std::span<const float> firstDirections,
                                      std::span<const float> secondDirections, bool isNamed) {
  // The object has a name so that it lives until the function returns and covers each lookup in
  // the loops; a temporary would be gone before the first one.
  const Quiet hush(isNamed ? -1 : 2);
  // The second direction runs fastest: 0 and 90 with 0 and 90 give 0/0, 0/90, 90/0, 90/90, less
  // those that are not stored. The result may be empty.
  std::vector<DirectionPair> pairs;
  for (float first : firstDirections)
    for (float second : secondDirections)
      if (auto data = RS2TDG(name, first, second, froude)) pairs.push_back({first, second, std::move(*data)});
  return pairs;
}

// False when the reader has seen enough.
bool printPair(ReportTable& table, std::span<const Abscissa> abscissae, const std::string& name,
               const TransferFunctionControl& control, const DirectionPair& directions) {
  table.blank(2);
  // Asked before anything of the block is written, so that its name, directions and headings are
  // not torn apart. Up to five lines, the empty one included, come before the headings.
  if (!table.room(9, false)) return false;
  table.line("Response variable: " + name);
  if (!control.texts[0].empty()) table.line("Response variable: ", control.texts[0]);
  table.line("Directions       : " + tenths(directions.first) + tenths(directions.second));
  if (hasForwardSpeed()) table.line("Froude number  : " + tenths(froude));
  table.blank();
  if (!table.heading()) return false;
  const SecondOrderData& data = directions.data;
  const float gravity = DAGERC("GRAVITY");
  // The kind is read from the name: FRCSUM3 holds sums, and a name without "SUM" is taken as
  // differences. This changes only the Sum/Diff column, where 0.2 and 0.3 give 0.5 or -0.1.
  const bool sum = name.find("SUM") != name.npos;
  // The arrays run in parallel, entry i being one pair of frequencies, so the other three must be
  // at least as long as the real parts.
  for (std::size_t i = 0; i < data.real.size(); i++) {
    const float first = data.frequencies1[i], second = data.frequencies2[i];
    const double real = data.real[i], imaginary = data.imaginary[i];
    const double amplitude = std::hypot(real, imaginary);
    // Counts through the whole row, across the abscissae, and must meet the columns in the order
    // in which PRIRV2 defined them.
    int column = 0;
    for (const Abscissa& abscissa : abscissae) {
      table.set(++column, abscissa.of(first, control.depth, gravity));
      table.set(++column, abscissa.of(second, control.depth, gravity));
      // After the first abscissa the column is 2, and the values go on into 3 to 7. The second one
      // then fills 8 and 9 and the third 10 and 11, and both skip the values, which are printed
      // once.
      if (column > 2) continue;
      // Computed from the frequencies themselves, also when the leading columns show periods or
      // wave lengths, since those do not add up in this way.
      table.set(++column, sum ? first + second : first - second);
      table.set(++column, real);
      table.set(++column, imaginary);
      table.set(++column, amplitude);
      // Without an amplitude there is no phase, and atan2 of signed zeros could still give 180
      // degrees, so 0 is printed. Otherwise 7 and -7 have the amplitude 9.899 and the phase -45.
      table.set(++column, amplitude > 0 ? std::atan2(imaginary, real) * degreesPerRadian : 0.0);
    }
    if (!table.row()) return false;
  }
  return table.blank(2);
}

} // namespace

// Prints one block with its own headings for each stored pair of directions of each variable. Done
// means that at least one block was printed whole, even if the reader stopped later.
GlCbkStatus PRIRV2(std::span<const std::string> names, std::span<const float> firstDirections,
                   std::span<const float> secondDirections) {
  const std::array<Abscissa, 3> all = abscissae();
  // A view into the array above, which therefore has to stay alive as long as it. A wide page gets
  // 2 + 5 + 4 = 11 columns, another one 7.
  const std::span<const Abscissa> shown(all.data(), printsLandscape() ? 3 : 1);
  std::vector<ReportColumn> columns;
  addColumns(columns, shown[0]);
  // These five stand between the first abscissa and the others because printPair writes them
  // there.
  columns.insert(columns.end(), {{"Sum/Diff", "Sum or Difference frequency, in radians", 'F', 8, 3},
                                 {"RealVal", "Real value of the response variable", 'E', 10, 3},
                                 {"ImagVal", "Imaginary value of the response variable", 'E', 10, 3},
                                 {"Amplitude", "Absolute amplitude of the response variable", 'E', 10, 3},
                                 {"Phase", "Phase angle in degrees", 'F', 8, 3}});
  for (const Abscissa& other : shown.subspan(1)) addColumns(columns, other);

  ReportTable table("RESVAR", {"Response Variable"}, columns);
  // The headings are held back, since printPair writes them below the name and directions of each
  // block.
  if (!startResultTable(table, {.blankLines = 1, .heading = false})) return GlCbkStop;
  GlCbkStatus status = GlCbkStop;
  // Decides who tells of missing pairs: knownPairs for each one if this is true, else the single
  // lookup at the end, and only if nothing at all was found.
  const bool isNamed = GlLeftOut({"Nam2", "WavDi1", "WavDi2"}) == Severity::warning;
  bool isTold = isNamed;
  for (const std::string& name : names) {
    const auto control = RS2TCC(name);
    // A variable without control data is passed over, and the remaining names still get their
    // turn.
    if (!control) continue;
    for (const DirectionPair& pair : knownPairs(name, firstDirections, secondDirections, isNamed)) {
      // Set when a pair is found, not when it is printed, so a reader who stops in the first block
      // gets no message about missing data.
      isTold = true;
      if (printPair(table, shown, name, *control, pair)) status = GlCbkDone;
      if (table.stopped()) return status;
    }
  }
  // Runs outside knownPairs and so without its Quiet object; the result is dropped, as only the
  // message is wanted. None of the three lists may be empty here.
  if (!isTold) RS2TDG(names[0], firstDirections[0], secondDirections[0], froude); // says why nothing is printed
  return status;
}

// ---- Statistics ---------------------------------------------------------------------------------------------------

namespace {

// "MOTION-4" is computed from MOTSUM4, MOTDIF4 and ROLL. None for another text.
std::optional<SecondOrderResponse> responseOf(std::string_view variable) {
  // Two parallel lists: the place of a text in the first one selects the response in the second,
  // so each loop has to add to both.
  std::vector<std::string> variables;
  std::vector<SecondOrderResponse> responses;
  for (int mode = 1; mode <= 6; mode++) {
    const std::string number = std::to_string(mode);
    variables.push_back("EXCITATIONFORCE-" + number);
    responses.push_back({"FORCE" + number, "FRCSUM" + number, "FRCDIF" + number});
  }
  for (int mode = 1; mode <= 6; mode++) {
    const std::string number = std::to_string(mode);
    variables.push_back("MOTION-" + number);
    // Modes count from 1 and the names from 0, so mode 4 takes the name at index 3.
    responses.push_back(
        {std::string(motionNames[static_cast<std::size_t>(mode - 1)]), "MOTSUM" + number, "MOTDIF" + number});
  }
  // Places count from 1, the forces at 1 to 6 and the motions at 7 to 12. MOTION-4 is at place 10,
  // which is index 9.
  const int place = KEYFND(variable, variables);
  return place > 0 ? std::optional(responses[static_cast<std::size_t>(place) - 1]) : std::nullopt;
}

// Returns the status as well, so that each failure in PRI2ST can end with one return statement.
// The message on the cause comes before this one.
GlCbkStatus notCompleted() {
  message(Severity::warning, "Print of Second Order Statistics not completed");
  return GlCbkStop;
}

// "Wave spectrum: PM1"
void printIndented(ReportTable& table, const std::string& text) { table.line(std::string(7, ' ') + text); }

} // namespace

GlCbkStatus PRI2ST(const SecondOrderQuestion& question) {
  auto response = responseOf(question.variable);
  if (!response) {
    message(Severity::warning, "PRI2ST called with unimplemented variable:", question.variable);
    return notCompleted();
  }
  using enum SecondOrderQuestion::Frequencies;
  // An empty name stands for a part that is left out. The names are cleared before both calls of
  // CAL2MD, so that the response and its derivative consist of the same parts, and the printed
  // list of names agrees with them.
  if (question.frequencies == sums) response->difference.clear();
  if (question.frequencies == differences) response->sum.clear();
  if (!question.firstOrder) response->firstOrder.clear();
  const SecondOrderSea sea{question.spectrum, question.spreading, question.direction};
  const auto statistics = CAL2MD(ResponseMode::itself, sea, *response);
  if (!statistics) return notCompleted();
  // Skewness and kurtosis are scaled by powers of the standard deviation, so the moments are asked
  // for only if there is a variance. Without one, just the mean is printed as a number.
  const bool varies = statistics->variance() > 0;
  const FourMoments moments = varies ? statistics->moments() : FourMoments{statistics->l};

  const ReportColumn columns[] = {
      {"Probability", "Probability of exceedance", 'F', 11, 6},
      {"Min Extreme", "Minimal extreme value during the sea state duration", 'E', 11, 3},
      {"Max Extreme", "Maximal extreme value during the sea state duration", 'E', 11, 3},
  };
  ReportTable table("2OSTAT", {"Second Order Statistics"}, columns);
  table.nomenclature();
  table.blank();
  printCurrentBody(table);
  table.line("Second Order Statistics for: " + question.variable);
  table.line("Using: " +
             std::string(question.frequencies == sums          ? "Sum"
                         : question.frequencies == differences ? "Difference"
                                                               : "All") +
             " frequencies");
  std::string names;
  // Joins the parts that were not cleared, for example "MOTSUM4 and ROLL" for sum frequencies with
  // the first order included.
  for (const std::string& name : {response->sum, response->difference, response->firstOrder})
    if (!name.empty()) names += (names.empty() ? "" : " and ") + name;
  const int duration = DAGEIC("SEA STATE DUR");
  printIndented(table, "Response variable: " + names);
  printIndented(table, "Main direction: " + REATXT(question.direction, "Left", "(F7.2)"));
  printIndented(table, "Wave spectrum: " + question.spectrum);
  printIndented(table, "Wave spreading function: " + question.spreading);
  printIndented(table, "Sea state duration: " + INTTXT(duration) + " seconds");
  const auto pretty = [](double value) { return REATXT(static_cast<float>(value)); };
  const auto orUndefined = [&](double value) { return varies ? pretty(value) : "Undefined"; };
  table.line("Mean value        : " + pretty(moments.mean));
  table.line("Standard deviation: " + orUndefined(moments.deviation));
  table.line("Skewness          : " + orUndefined(moments.skewness));
  table.line("Kurtosis          : " + orUndefined(moments.kurtosis));
  table.blank();
  if (question.probabilities.empty()) return GlCbkDone;
  // Must come before the extremes, as the period below is built from this variance and would be 0.
  if (!varies) {
    table.line("Standard deviation is undefined: Cannot calculate extreme values.");
    return GlCbkDone;
  }

  // The statistics are already printed at this point, so a reader who stops here still gets Done.
  if (!table.heading()) return GlCbkDone;
  // The derivative serves only the period, so it is not computed until extremes are really wanted.
  const auto derivative = CAL2MD(ResponseMode::derivative, sea, *response);
  if (!derivative) return notCompleted();
  // Written as a negation so that a variance that is not a number is refused too; this also keeps
  // the division below from dividing by zero.
  if (!(derivative->variance() > 0)) {
    MSGPUT("Calculation of the average response period failed.");
    return notCompleted();
  }
  // The average period from the standard deviations of the response and its rate of change:
  // variances of 4 and 1 give 2 pi * 2 = 12.57 seconds.
  const double period = 2 * std::numbers::pi * std::sqrt(statistics->variance() / derivative->variance());
  bool complete = true;
  for (float probability : question.probabilities) {
    const Extremes extremes = EXT2ST(probability, moments, duration, period);
    table.set(1, probability);
    // The smallest extreme goes to column 2 and the largest to column 3, as the headings have
    // them. Each may be missing without the other.
    for (int column = 2; const auto& value : {extremes.smallest, extremes.largest}) {
      if (value)
        table.set(column, *value);
      else
        table.set(column, "Calc error");
      // One missing extreme makes the final status Stop, but the remaining probabilities are still
      // printed.
      complete = complete && value;
      column++;
    }
    if (!table.row()) break;
  }
  table.blank();
  return complete ? GlCbkDone : GlCbkStop;
}
