// wave_statistics_prints.cpp
//
// Wave statistics as tables: a scatter diagram row by row, or the parameters of Nordenstrom's model with the periods
// and the highest waves that follow from them.
//
//     Hs         Tz       Prob       Typ  L-param  N-param  Gamma    SigmaA  SigmaB  WaveSpr
//     --------------------------------------------------------------------------------------
//     1.000E+00    4.500  7.200E-04  P-M                                             NONE
//     2.000E+00    4.500  5.000E-05
//
// A shape or spreading function is written where it differs from that of the row above.

#include "base/text.h"
#include "database/settings.h"
#include "envfatigue/nordenstrom.h"
#include "envfatigue/prints.h"
#include "envfatigue/wave_statistics.h"
#include "support/printing/reporttable.h"
#include "support/text/columns.h"
#include "support/text/text.h"

#include <cmath>

namespace {

// ---- Scatter diagrams ---------------------------------------------------------------------------------------------

std::string_view typeText(ShapeKind kind) {
  switch (kind) {
  case ShapeKind::piersonMoskowitz: return "P-M";
  case ShapeKind::jonswap: return "JON";
  case ShapeKind::generalGamma: return "Gam";
  case ShapeKind::issc: return "ISSC";
  case ShapeKind::torsethaugen: return "Tors";
  case ShapeKind::ochiHubble: return "O-H";
  }
  return "";
}

std::string_view tableName(StatisticsKind kind) {
  switch (kind) {
  case StatisticsKind::scatter: return "PRISCA";
  case StatisticsKind::isscScatter: return "PRISSC";
  case StatisticsKind::peakPeriodScatter: return "PRITPS";
  case StatisticsKind::allParameterScatter: return "PRIAPS";
  case StatisticsKind::nordenstrom: return "NORMOD";
  }
  return "";
}

// Without a word on how it was given, a diagram with a total of 2 or more holds occurrences.
bool printsOccurrences(const WaveStatistics& statistics) {
  // An input that was stated wins whatever the total is; the total only decides when the input is
  // unknown. So an unknown input with a total of 1 prints as probabilities, and one with a total
  // of 5000 as occurrences.
  if (statistics.input != CellInput::unknown) return statistics.input == CellInput::occurrences;
  return statistics.total >= 2;
}

// Builds the column list that printCells fills by position. Number and order must match the put
// calls there: ten columns for a Tz scatter, eight for an all-parameter scatter and five for the
// other kinds. A column added here needs its put at the same place.
std::vector<ReportColumn> scatterColumns(StatisticsKind kind, bool occurrences) {
  const bool isTz = kind == StatisticsKind::scatter, isAll = kind == StatisticsKind::allParameterScatter;
  std::vector<ReportColumn> columns;
  if (isAll)
    columns = {{"Hs swell", "Significant wave height, swell", 'E', 9, 3},
               {"Tp swell", "Wave height period, swell", 'F', 7, 3},
               {"Sh swell", "Shape factor, swell", 'F', 7, 3},
               {"Hs wind", "Significant wave height, wind", 'E', 9, 3},
               {"Tp wind", "Wave height period, wind", 'F', 7, 3},
               {"Sh wind", "Shape factor, wind", 'F', 7, 3}};
  else
    columns = {{"Hs", "Significant wave height", 'E', 9, 3},
               isTz                                  ? ReportColumn{"Tz", "Zero upcrossing period", 'F', 7, 3}
               : kind == StatisticsKind::isscScatter ? ReportColumn{"T1", "Mean period", 'F', 8, 4}
                                                     : ReportColumn{"Tp", "Peak period", 'F', 8, 4}};
  columns.push_back(occurrences ? ReportColumn{"Occur", "Number of occurences", 'I', 8}
                                : ReportColumn{"Prob", "Probability of occurence", 'E', isTz || isAll ? 9 : 10, 3});
  // An all-parameter scatter ends with the spectrum type. The early return leaves out the
  // spreading column, and printCells skips that value for the same kind.
  if (isAll) {
    columns.push_back({"Typ", "Type of wave spectrum", 'A', 3});
    return columns;
  }
  // Only the Tz scatter spells out the parameters of the shape, two for the General Gamma and
  // three for JONSWAP spectrum. The other kinds show just the type, in a column one character
  // wider.
  if (isTz) {
    const ReportColumn shapeColumns[] = {
        {"Typ", "Type of wave spectrum shape", 'A', 3},
        {"L-param", "L-parameter in the General Gamma spectrum", 'F', 6, 3},
        {"N-param", "N-parameter in the General Gamma spectrum", 'F', 6, 3},
        {"Gamma", "Enhancement factor in the JONSWAP spectrum", 'F', 7, 3},
        {"SigmaA", "Left width of the JONSWAP spectrum", 'F', 6, 3},
        {"SigmaB", "Right width of the JONSWAP spectrum", 'F', 6, 3},
    };
    columns.insert(columns.end(), std::begin(shapeColumns), std::end(shapeColumns));
  } else {
    columns.push_back({"Type", "Type of wave spectrum shape", 'A', 4});
  }
  columns.push_back({"WaveSpr", "Name of the spreading function if short crested", 'A', 8});
  return columns;
}

// Writes one row for each cell. The previous cell is remembered so that a repeated shape or
// spreading function stays blank, and the loop ends early once the table reports that it has been
// stopped.
void printCells(ReportTable& table, const WaveStatistics& statistics, bool occurrences) {
  const SeaCell* above = nullptr;
  for (const SeaCell& cell : statistics.cells) {
    if (table.stopped()) return;
    std::optional<SpectrumShape> shape;
    // Left empty when the shape repeats, which makes the three flags below false and so blanks the
    // type and all its parameters together. The first row has no row above and always reads its
    // shape. Only the adjacent row counts, so a shape that returns after another one is written
    // again.
    if (!above || cell.shape != above->shape) shape = readSpectrumShape(cell.shape);
    const bool gamma = shape && shape->kind == ShapeKind::generalGamma;
    const bool jonswap = shape && shape->kind == ShapeKind::jonswap;
    const bool ochi = shape && shape->kind == ShapeKind::ochiHubble;

    // The counter moves on for every value, shown or not. A hidden value clears its column instead
    // of skipping it, so the values after it still land under their own headings.
    int column = 0;
    const auto put = [&](const auto& value, bool shown = true) {
      column++;
      if (shown)
        table.set(column, value);
      else
        table.set(column, std::nullopt);
    };
    put(cell.hs);
    put(cell.period);
    if (statistics.kind == StatisticsKind::allParameterScatter) {
      // The swell shape and the three wind sea values come from the spectrum shape and not from
      // the cell, so they appear only in a row whose Ochi-Hubble shape differs from the one above.
      // The 0 is a placeholder that is not printed.
      put(ochi ? shape->swellShape : 0, ochi);
      for (float SeaPart::*value : {&SeaPart::hs, &SeaPart::peakPeriod, &SeaPart::shape})
        put(ochi ? shape->windSea.*value : 0, ochi);
    }
    // Cells hold fractions of the total, so occurrences are found by multiplying back: 0.00005
    // with a total of 20000 gives 1. The product can fall just below the whole number, which is
    // why it is rounded and not cut off.
    if (occurrences)
      put(static_cast<int>(std::lround(double(cell.probability) * statistics.total)));
    else
      put(cell.probability);
    put(shape ? typeText(shape->kind) : "");
    if (statistics.kind == StatisticsKind::scatter) {
      // L and N belong to the General Gamma spectrum and the next three to JONSWAP. A row of
      // another type still passes through all five puts, which keeps the spreading function in the
      // tenth column.
      for (float SpectrumShape::*value : {&SpectrumShape::l, &SpectrumShape::n})
        put(gamma ? (*shape).*value : 0, gamma);
      for (float SpectrumShape::*value : {&SpectrumShape::gamma, &SpectrumShape::sigmaA, &SpectrumShape::sigmaB})
        put(jonswap ? (*shape).*value : 0, jonswap);
    }
    if (statistics.kind != StatisticsKind::allParameterScatter)
      put(cell.spreading, !above || cell.spreading != above->spreading);
    table.row();
    above = &cell;
  }
}

// The choice between occurrences and probabilities is made once and passed on, so that the column
// heading, the cells and the total line agree.
void printScatter(const WaveStatistics& statistics) {
  const bool occurrences = printsOccurrences(statistics);
  ReportTable table(tableName(statistics.kind), {"Print of scatter diagram: " + statistics.name, statistics.text},
                    scatterColumns(statistics.kind, occurrences));
  if (statistics.kind == StatisticsKind::allParameterScatter) {
    table.nomenclature();
    table.blank();
  }
  if (printsToScreen()) {
    table.blank();
    table.line("Name:       " + statistics.name);
    if (!statistics.text.empty()) table.line("Decription: ", statistics.text);
  }
  table.blank(2);
  table.heading();
  printCells(table, statistics, occurrences);
  table.row();
  if (occurrences) {
    // The stored total is printed here, not the sum of the rows. As each row is rounded on its
    // own, the printed occurrences may add up to a slightly different number.
    table.line("Total number of occurences: " + INTTXT(static_cast<int>(std::lround(statistics.total))));
  } else {
    // Summed in double, since a large diagram adds many small float probabilities and the rounding
    // errors would build up in a float.
    double sum = 0;
    for (const SeaCell& cell : statistics.cells) sum += cell.probability;
    table.line("Total probability: " + REATXT(static_cast<float>(sum), "Left", "Pretty", 3, 16));
  }
  if (statistics.kind != StatisticsKind::allParameterScatter)
    table.line("Number of statistics points: " + INTTXT(static_cast<int>(statistics.cells.size())));
  table.blank();
}

// ---- Nordenstrom's model ------------------------------------------------------------------------------------------

void putReal(std::string& line, int column, float value) {
  // Each value takes seven characters with three decimals, aligned to the right, so numbers put at
  // the same column have their decimal points below each other. The columns passed in are matched
  // by hand to the dashes of the headings.
  putText(line, column, REATXT(value, "Right", "(F7.3)", 0, 7));
}

void printLines(ReportTable& table, std::initializer_list<std::string_view> lines) {
  for (std::string_view line : lines) table.line(line);
}

void printVisualPeriods(ReportTable& table, const NordenstromStatistics& model) {
  printLines(table, {"Parameters of Distributions of Visual Wave Heigths (Hv):",
                     "========================================================",
                     " Period Tv    Prob(Tv)      H0       HC-H0      Gamma",
                     "-----------  ----------  --------  ---------  ---------"});
  for (const VisualPeriod& row : model.visualPeriods) {
    std::string line;
    putReal(line, 3, row.tv);
    // Three decimals would show 0.0004 as 0.000, so values up to and including 0.001 switch to
    // exponent form. That text is ten characters wide instead of seven and starts one column
    // earlier, to fit the ten dashes of the heading.
    if (row.probability > 0.001f)
      putReal(line, 15, row.probability);
    else
      putText(line, 14, REATXT(row.probability, "Right", "(1PE10.3)", 0, 10));
    putReal(line, 26, row.h0);
    putReal(line, 37, row.hcMinusH0);
    putReal(line, 48, row.gamma);
    if (!table.line(line)) return;
  }
}

void printRelationships(ReportTable& table, const NordenstromStatistics& model) {
  // Eleven is the length of this block: two blank lines, eight heading lines and one row of
  // values. It has to follow any change in the lines below.
  table.room(11);
  table.blank(2);
  printLines(table, {"Relationship, Zero Upcrossing Period (Tz) & Visual Period (Tv):",
                     "===============================================================", "",
                     model.logNormal ? "     Probability Distribution of Tz: Log-Normal"
                                     : "     Probability Distribution of Tz is Normal",
                     "     Standard Formula Used         : Tz = AT * Tv**BT", "",
                     "NumbOf Tz  NumbOf SD  Cond Coeff     AT        BT",
                     "---------  ---------  ----------  --------  --------"});
  std::string line = INTTXT(model.periodClasses, "Center", 9);
  putText(line, 12, INTTXT(model.deviations, "Center", 9));
  putReal(line, 24, model.variation);
  putReal(line, 35, model.at);
  putReal(line, 45, model.bt);
  table.line(line);

  // Ten lines here: two blank, seven of heading and one of values.
  table.room(10);
  table.blank(2);
  printLines(table,
             {"Significant Wave Heights (Hs) and Wave Height Limitation:",
              "=========================================================", "",
              "     Standard Formula Used: Hs = AH * Hv**BH", "", "NumbOf Hs  Max Value  Steepness     AH        BH",
              "---------  ---------  ---------  --------  --------"});
  line = INTTXT(model.heightClasses, "Center", 9);
  putReal(line, 13, model.maximumHs);
  putReal(line, 24, model.steepness);
  putReal(line, 34, model.ah);
  putReal(line, 44, model.bh);
  table.line(line);
}

// Prints the period classes that follow from the model, each with its limiting wave height. EFNDCL
// works with the length and the gravity, and its results are scaled back to dimensional values
// here.
void printPeriods(ReportTable& table, const NordenstromStatistics& model, float length) {
  const float gravity = DAGERC("GRAVITY");
  const NordenstromClasses classes = EFNDCL(periodModel(model), length, gravity);
  // Seven lines for the two blanks and the five heading lines, and one more for each period class.
  table.room(model.periodClasses + 7);
  table.blank(2);
  printLines(table, {"Zero Upcrossing Periods and Limiting Sign. Wave Heigths Used:",
                     "=============================================================", "", "Period Tz    Limit Of Hs",
                     "---------    -----------"});
  for (std::size_t i = 0; i < classes.periods.size(); i++) {
    std::string line;
    // Periods scale with the square root of length over gravity and heights with the length; both
    // must be the values given to EFNDCL. With a length of 100 and a gravity of 9.81 the factor is
    // 3.193, so a period of 2.5 prints as 7.982 and a height of 0.05 as 5.000.
    putReal(line, 2, classes.periods[i] * std::sqrt(length / gravity));
    putReal(line, 16, classes.heights[i] * length);
    if (!table.line(line)) return;
  }
}

// The columns serve only as a heading made of the name and the description; everything below it is
// written as whole lines.
void printModel(const WaveStatistics& statistics, float length) {
  constexpr std::size_t longestHeading = 60;
  const std::size_t described = characterCount(statistics.text);
  std::vector<ReportColumn> columns{{statistics.name + " :", "", 'A', 10}};
  // A description of 1 to 60 characters becomes a second heading column of exactly its own width.
  // A longer one goes on a line of its own below the heading, and an empty one adds nothing.
  if (described > 0 && described <= longestHeading)
    columns.push_back({statistics.text, "", 'A', static_cast<int>(described)});
  ReportTable table(tableName(statistics.kind), {"Wave statistic using", "Nordenstroems model"}, columns);
  table.blank(2);
  table.heading();
  if (described > longestHeading) table.line(statistics.text);
  table.blank(2);
  // Room for the four heading lines of the visual periods and their first row.
  table.room(5);
  printVisualPeriods(table, statistics.nordenstrom);
  printRelationships(table, statistics.nordenstrom);
  printPeriods(table, statistics.nordenstrom, length);
}

} // namespace

// Prints the named statistics and returns false only when printing was stopped. A name that cannot
// be read prints nothing here and still returns true. The length matters only for Nordenstrom's
// model.
bool EFPWST(std::string_view name, float length) {
  const auto statistics = readWaveStatistics(name);
  if (!statistics) return true;
  if (statistics->kind == StatisticsKind::nordenstrom)
    printModel(*statistics, length);
  else
    printScatter(*statistics);
  return !PTSTOP();
}
