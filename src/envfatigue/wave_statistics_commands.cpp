// wave_statistics_commands.cpp
//
// Wave statistics: create, change, delete.
//
//     CREATE WAVE-STATISTICS SC1 'Test site' SCATTER-DIAGRAM OCCURENCE ( 1 5 10   1 6 30   2 5 60 )
//
// Each kind has matrices of its own in the dialogs, one for probabilities and one for numbers of occurrences. A diagram
// stays in the form in which it was created: the Change dialog shows that matrix, by states that are set for it.

#include "base/callbyname.h"
#include "base/numbers.h"
#include "base/text.h"
#include "database/settings.h"
#include "envfatigue/changes.h"
#include "envfatigue/commands.h"
#include "envfatigue/description.h"
#include "envfatigue/matrixcolumns.h"
#include "envfatigue/wave_statistics.h"
#include "environment/buffer/choices.h"
#include "resultfile/constants.h"
#include "support/messages/messages.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <set>

namespace {

// Passed wherever a name is read from a dialog, and for deletion too, so that all of them work
// with the same length.
constexpr int nameWidth = 8;
// Ends the messages of readColumns() and readCells(), so that the user learns the outcome along
// with the cause.
constexpr std::string_view cellsNotStored = "The scatter diagram is not stored";

// ---- The dialogs --------------------------------------------------------------------------------------------------

// Idents of the columns of a matrix: Hs, period and probability; for all parameters Hs, Tp and shape of the swell, the
// same of the wind sea, and the probability.
using Columns = std::array<std::string_view, 7>;

// What the dialogs call the parts that belong to one kind. An empty state means that the Change
// dialog has no part for it, and empty columns that there is no such matrix.
struct KindDialog {
  std::string_view label; // in the option menu "Type"
  StatisticsKind kind;
  std::string_view state; // shows its part of the Change dialog
  std::string_view input; // option menu: probabilities or occurrences
  // Three idents are filled for most diagrams and seven for all parameters; the rest stay empty.
  // Their order is that of the columns in putCells() and readCells().
  Columns probabilities;
  Columns occurrences;
};
// Each kind must be listed, because showStatistics() uses the entry it finds without a check.
// Labels are looked up as well: storeStatistics() finds the kind by the text that the option menu
// gives.
constexpr KindDialog dialogs[] = {
    {"Scatter Diagram",
     StatisticsKind::scatter,
     "ScatDia",
     "Input",
     {"ProHs", "ProTz", "Prob"},
     {"OccHs", "OccTz", "Occur"}},
    {"ISSC Scatter Diagram",
     StatisticsKind::isscScatter,
     "IsscScat",
     "IInput",
     {"IProHs", "IProT1", "IProb"},
     {"IOccHs", "IOccT1", "IOccur"}},
    {"Nordenstrom", StatisticsKind::nordenstrom, "NordS", "", {}, {}},
    {"All Param Scatter",
     StatisticsKind::allParameterScatter,
     "AllParScat",
     "InpSpc",
     {"PHss", "PTps", "PShs", "PHsw", "PTpw", "PShw", "AProb"},
     {"OHss", "OTps", "OShs", "OHsw", "OTpw", "OShw", "AOcc"}},
    {"Hs-Tp Scatter",
     StatisticsKind::peakPeriodScatter,
     "",
     "InpTp",
     {"TpProHs", "TpProTp", "TpProb"},
     {"TpOccHs", "TpOccTp", "TpOccur"}},
};
// The labels are the words of the option menus, and chosen() turns the one that is set into the
// enumerator.
constexpr Choice<CellInput> inputs[] = {{"Probability", CellInput::probability},
                                        {"Occurence", CellInput::occurrences}};

// The states that the Change dialog goes by: those of the kinds, and one for each form of input.
constexpr std::string_view probabilityState = "InpProb";
constexpr std::string_view occurrenceState = "InpOccu";

// Column i goes to ident i, and there may be fewer columns than idents: putCells() leaves out the
// last one when it holds whole numbers. The first failure stops, with the columns before it
// already put.
GlCbkStatus putAll(std::span<const std::string_view> idents, std::span<const std::vector<float>> columns) {
  for (std::size_t i = 0; i < columns.size(); i++)
    if (XSPRVC(idents[i], columns[i]) != XsStatus::ok) return GlCbkStop;
  return GlCbkDone;
}

// In the order of the members of VisualPeriod. putVisualPeriods() and readModel() both match
// columns to members by place, so a change here must be made in both.
constexpr std::array<std::string_view, 5> visualPeriodColumns{"Tv", "ProTv", "H0", "HcH0", "Gamma"};
// A limit of the dialog; the array in the database has room for 40.
constexpr int mostVisualPeriods = 20;

// Fills the single fields of the model, both with the proposed values in Create and with the
// stored ones in Change. The visual periods are a matrix and go by putVisualPeriods().
GlCbkStatus putModel(const NordenstromStatistics& model) {
  return GlPut({XSPINT("NTz", model.periodClasses), XSPALT("TzDis", model.logNormal ? "Log Normal" : "Normal"),
                XSPINT("NSD", model.deviations), XSPREA("AT", model.at), XSPREA("BT", model.bt),
                XSPREA("Cond", model.variation), XSPINT("NHs", model.heightClasses), XSPREA("MaxHs", model.maximumHs),
                XSPREA("AH", model.ah), XSPREA("BH", model.bh), XSPREA("Steep", model.steepness)});
}

// For heights in m.
const NordenstromStatistics proposedModel{.heightClasses = 11,
                                          .periodClasses = 20,
                                          .deviations = 3,
                                          .logNormal = false,
                                          .maximumHs = 21,
                                          .ah = 1.68f,
                                          .bh = 0.75f,
                                          .at = 2.83f,
                                          .bt = 0.44f,
                                          .variation = 0.12f,
                                          .steepness = 0.143f};

// Prepares the Create dialog: the first kind and probabilities are chosen, the matrices of all
// kinds are reset, and the model gets its proposed values. Kinds with three columns leave four
// idents empty, which the loop passes over.
GlCbkStatus setUpCreate(GlActionText) {
  if (GlPut({XSPALT("Type", dialogs[0].label), XSPALT("Input", inputs[0].label)}) != GlCbkDone) return GlCbkStop;
  for (const KindDialog& dialog : dialogs)
    for (const Columns& columns : {dialog.probabilities, dialog.occurrences})
      for (std::string_view ident : columns)
        if (!ident.empty() && XSPUND(ident) != XsStatus::ok) return GlCbkStop;
  for (std::string_view ident : visualPeriodColumns)
    if (XSPUND(ident) != XsStatus::ok) return GlCbkStop;
  // The proposed values hold for metres, while the user may work in another unit of length.
  // Gravity tells which one it is.
  const double metre = lengthOfMetre(DAGERC("GRAVITY"));
  NordenstromStatistics model = proposedModel;
  // Goes through the text of the number, so that the value is the rounded one that a user could
  // have typed and not one with a tail of further digits.
  const auto typed = [](double value) { return *StrReadReal(generalText(value, 4)); };
  model.maximumHs = typed(model.maximumHs * metre);
  // Hs = ah * Hv^bh has a length on both sides, so ah scales with metre^(1 - bh). In millimetres
  // metre is 1000, and 1.68 * 1000^0.25 gives about 9.447. The coefficients at and bt relate
  // periods to periods and stay as they are.
  model.ah = typed(model.ah * std::pow(metre, 1 - model.bh));
  return putModel(model);
}

// ---- Names --------------------------------------------------------------------------------------------------------

// A field of a message as wide as the name.
std::string fieldFor(std::string_view name) { return std::string(std::max<std::size_t>(name.size(), 1), '$'); }

// Says whether the name is taken and tells the user if it is. Asked when the name is entered and
// again on storing, so that storing does not rely on the earlier check.
bool tellExists(std::string_view name) {
  if (!db::find(WST::NAM, name)) return false;
  message(Severity::warning, "Wave statistics $$$$$$$$$$$$ already exists", name);
  return true;
}

GlCbkStatus checkNewName(GlActionText) {
  const auto name = XSGTXT("Name", nameWidth);
  if (!name) return GlCbkStop;
  if (!tellExists(name.value)) return GlCbkDone;
  XSNTRY(1);
  return GlCbkStop;
}

// The built-in diagrams stay as they are. Diagrams over the peak period have no place in the Change dialog.
bool refuseUnchangeable(std::string_view name, bool isPeakPeriod = false) {
  // The names are refused in Create too, since storeStatistics() asks before it looks at the
  // action. The kind is passed only where stored statistics have been read.
  if (name != "KAL-NA" && name != "KAL-WW" && !isPeakPeriod) return false;
  message(Severity::warning, fieldFor(name) + " scatter can not be changed.", name);
  return true;
}

// ---- Change: the dialog shows what is stored ----------------------------------------------------------------------

CellInput inputOf(const WaveStatistics& statistics) {
  constexpr float mostProbable = 10; // more than that cannot be a sum of probabilities
  // What the row says goes first. Without that the total decides: 1 means probabilities, and 1000
  // means numbers of occurrences.
  if (statistics.input != CellInput::unknown) return statistics.input;
  return statistics.total <= mostProbable ? CellInput::probability : CellInput::occurrences;
}

// As the dialog shows them.
int occurrencesOf(const SeaCell& cell, const WaveStatistics& statistics) {
  // Shares are stored as floats, so the product can fall just short of the number that was typed:
  // 29 of 100 is stored as 0.28999999, which times 100 must be rounded to give 29 and not cut to
  // 28.
  return static_cast<int>(std::lround(double(cell.probability) * statistics.total));
}

// Builds the columns in the order of the idents and puts them into the matrix for the form of
// input. showPart() must be given the same form, or the user would see the other matrix.
GlCbkStatus putCells(const KindDialog& dialog, const WaveStatistics& statistics) {
  std::vector<std::vector<float>> columns;
  const auto add = [&](auto value) {
    std::vector<float>& column = columns.emplace_back();
    for (const SeaCell& cell : statistics.cells) column.push_back(value(cell));
  };
  add([](const SeaCell& cell) { return cell.hs; });
  add([](const SeaCell& cell) { return cell.period; });
  if (statistics.kind == StatisticsKind::allParameterScatter) {
    // A shape that cannot be read is replaced by a default one, so that these columns remain as
    // long as the others and each row still describes one cell.
    std::vector<SpectrumShape> shapes;
    for (const SeaCell& cell : statistics.cells)
      shapes.push_back(readSpectrumShape(cell.shape).value_or(SpectrumShape{}));
    const auto addShape = [&](auto value) {
      std::ranges::transform(shapes, std::back_inserter(columns.emplace_back()), value);
    };
    // Hs and Tp of the swell are already there as the first two columns, being those of the cell.
    // These four follow in the order of the idents.
    addShape([](const SpectrumShape& shape) { return shape.swellShape; });
    addShape([](const SpectrumShape& shape) { return shape.windSea.hs; });
    addShape([](const SpectrumShape& shape) { return shape.windSea.peakPeriod; });
    addShape([](const SpectrumShape& shape) { return shape.windSea.shape; });
    if (XSPALT("SpcTyp", "Ochi Hubble") != XsStatus::ok) return GlCbkStop;
  }
  if (inputOf(statistics) == CellInput::probability) {
    add([](const SeaCell& cell) { return cell.probability; });
    return putAll(dialog.probabilities, columns);
  }
  std::vector<int> occurrences;
  for (const SeaCell& cell : statistics.cells) occurrences.push_back(occurrencesOf(cell, statistics));
  // Numbers of occurrences go in as integers, apart from the other columns. The size is the index
  // of the ident that is left: 2 for three columns, giving "Occur", and 6 for all parameters,
  // giving "AOcc".
  if (XSPIVC(dialog.occurrences[columns.size()], occurrences) != XsStatus::ok) return GlCbkStop;
  return putAll(dialog.occurrences, columns);
}

// Turns rows into columns. A model without visual periods still puts five columns, each of them
// empty.
GlCbkStatus putVisualPeriods(const NordenstromStatistics& model) {
  std::vector<std::vector<float>> columns(visualPeriodColumns.size());
  for (const VisualPeriod& row : model.visualPeriods) {
    const float values[] = {row.tv, row.probability, row.h0, row.hcMinusH0, row.gamma};
    for (std::size_t i = 0; i < columns.size(); i++) columns[i].push_back(values[i]);
  }
  return putAll(visualPeriodColumns, columns);
}

// Sets the state of one kind and clears those of the others, so that nothing remains from the
// statistics shown before. Kinds without a state are passed over.
void showPart(const KindDialog& dialog, bool probabilities, bool occurrences) {
  const auto show = [](std::string_view state, bool on) { on ? XSSSTA(state) : XSCSTA(state); };
  for (const KindDialog& each : dialogs)
    if (!each.state.empty()) show(each.state, each.kind == dialog.kind);
  show(probabilityState, probabilities);
  show(occurrenceState, occurrences);
}

// Runs when a name is given in the Change dialog. It reads the statistics, refuses those that
// cannot be changed, and then fills the fields and the part that belongs to the kind.
GlCbkStatus showStatistics(GlActionText) {
  const auto name = XSGTXT("Name", nameWidth);
  if (!name) return GlCbkStop;
  const auto statistics = readWaveStatistics(name.value);
  if (!statistics) {
    message(Severity::warning, "Wave statistics " + fieldFor(name.value) + " does not exists", name.value);
    XSNTRY(1);
    return GlCbkStop;
  }
  if (refuseUnchangeable(name.value, statistics->kind == StatisticsKind::peakPeriodScatter)) return GlCbkStop;
  const KindDialog& dialog = *std::ranges::find(dialogs, statistics->kind, &KindDialog::kind);
  if (GlPut({XSPTXT("Name", name.value), XSPTXT("Descr", statistics->text), XSPALT("Type", dialog.label)}) !=
      GlCbkDone)
    return GlCbkStop;
  if (statistics->kind == StatisticsKind::nordenstrom) {
    // A model has no choice between probabilities and occurrences, so both states are set.
    showPart(dialog, true, true);
    return putVisualPeriods(statistics->nordenstrom) == GlCbkDone ? putModel(statistics->nordenstrom) : GlCbkStop;
  }
  const bool probabilities = inputOf(*statistics) == CellInput::probability;
  showPart(dialog, probabilities, !probabilities);
  return putCells(dialog, *statistics);
}

// ---- What the dialog gives ----------------------------------------------------------------------------------------

// The first two columns are height and period, the last one says how often. Those between them, if there are any,
// describe the spectrum.
template <std::size_t columnCount>
bool readCells(const KindDialog& dialog, bool create, WaveStatistics& statistics,
               std::vector<SpectrumShape>& shapes) {
  // The caller must have set the form of input, as it decides which matrix is read and how the
  // last column is understood.
  const bool occurrences = statistics.input == CellInput::occurrences;
  std::array<std::string_view, columnCount> idents;
  std::ranges::copy_n((occurrences ? dialog.occurrences : dialog.probabilities).begin(), columnCount, idents.begin());
  const auto columns = readColumns(idents, mostCells, cellsNotStored);
  if (!columns) return false;

  double total = 0;
  for (float value : columns->back()) {
    total += value;
    // Written so that a value that is not a number is refused as well, since it fails this
    // comparison too.
    if (value >= 0) continue;
    message(Severity::warning, "A cell of the diagram occurs less than 0 times\n" + std::string(cellsNotStored));
    return false;
  }
  statistics.total = static_cast<float>(total);
  if (!occurrences)
    message(Severity::info,
            "Total probability of " + std::string(columnCount > 3 ? "all parameter scatter " : "scatter diagram ") +
                fieldFor(statistics.name) + " is: $$$$$$G$$$",
            statistics.name, statistics.total);
  // The shares below are divided by the total, which must therefore not be 0 for occurrences.
  // Probabilities are not divided: a diagram whose probabilities are all 0 gets through here, and
  // tellOtherTotal() remarks on it.
  if (columns->back().empty() || (occurrences && total == 0)) {
    message(Severity::warning, "No cells in the diagram specified. The\nscatter diagram is not stored");
    return false;
  }
  // Sea states met so far, made of all columns but the last: two values for plain diagrams, six
  // for all parameters. Two cells with the same Hs and Tp are thus different when their wind seas
  // differ.
  std::set<std::array<float, columnCount - 1>> known;
  for (std::size_t i = 0; i < columns->back().size(); i++) {
    const auto& c = *columns;
    std::array<float, columnCount - 1> seaState;
    for (std::size_t k = 0; k < seaState.size(); k++) seaState[k] = c[k][i];
    // A repeated cell is told to the user and still added, so its share counts.
    if (!known.insert(seaState).second)
      tellRepeated(statistics.name, "cell", "Hs " + RealToText(c[0][i]) + " and period " + RealToText(c[1][i]),
                   !create);
    // With occurrences 10, 30 and 60 the total is 100 and the shares are 0.1, 0.3 and 0.6.
    // Probabilities are taken as typed, without scaling them to add up to 1.
    const double share = occurrences ? c.back()[i] / total : c.back()[i];
    // The shape stays empty until giveShapes() names it, and the spreading is "NONE" unless
    // keepSpreading() finds one.
    statistics.cells.push_back({c[0][i], c[1][i], static_cast<float>(share), ""});
    // Shape i belongs to cell i, which giveShapes() relies on. Hs and Tp of the swell are not
    // repeated in the shape, as the cell has them. The condition is tested at compile time because
    // three columns have no indices 3 to 5.
    if constexpr (columnCount > 3)
      shapes.push_back(
          {.kind = ShapeKind::ochiHubble, .swellShape = c[2][i], .windSea = {c[3][i], c[4][i], c[5][i]}});
  }
  return true;
}

// Expects a model without visual periods, as it appends to them. False means that the matrix or at
// least one field could not be read, and the model is then only partly filled.
bool readModel(NordenstromStatistics& model) {
  const auto columns = readColumns(visualPeriodColumns, mostVisualPeriods, "The wave statistics are not stored");
  if (!columns) return false;
  const auto& [tv, probability, h0, hcMinusH0, gamma] = *columns;
  for (std::size_t i = 0; i < tv.size(); i++)
    model.visualPeriods.push_back({tv[i], probability[i], h0[i], hcMinusH0[i], gamma[i]});
  // The rows may be typed in any order; they are kept by rising period, and rows of equal period
  // stay in the order typed.
  std::ranges::stable_sort(model.visualPeriods, {}, &VisualPeriod::tv);

  bool complete = true;
  // Notes a failure and goes on, so that one missing field does not keep the others from being
  // read. The value is returned even then, which does no harm because the result is false.
  const auto take = [&](const auto& read) {
    complete = complete && read;
    return read.value;
  };
  model.periodClasses = take(XSGINT("NTz"));
  constexpr Choice<bool> distributions[] = {{"Normal", false}, {"Log Normal", true}};
  const auto logNormal = chosen("TzDis", distributions);
  complete = complete && logNormal;
  model.logNormal = logNormal.value_or(false);
  model.deviations = take(XSGINT("NSD"));
  model.at = take(XSGREA("AT"));
  model.bt = take(XSGREA("BT"));
  model.variation = take(XSGREA("Cond"));
  model.heightClasses = take(XSGINT("NHs"));
  model.maximumHs = take(XSGREA("MaxHs"));
  model.ah = take(XSGREA("AH"));
  model.bh = take(XSGREA("BH"));
  model.steepness = take(XSGREA("Steep"));
  return complete;
}

// ---- Storing ------------------------------------------------------------------------------------------------------

// Cells that stand unchanged keep their spreading functions wherever they stand now. The others take over what is left,
// both in the order of height and period. With another number of cells they go by place when there were enough of them;
// else all have that of the first one. Returns how a message about functions to be checked begins; empty for none.
std::string_view keepSpreading(const WaveStatistics& before, WaveStatistics& statistics) {
  // A copy from which cells are taken out as they find their successor.
  std::vector<SeaCell> left = before.cells;
  std::vector<SeaCell>& cells = statistics.cells;
  // With 5 cells before and 3 now, each takes the function of the cell at its place. With 3 before
  // and 5 now, all five take that of the first. If there were none, they keep "NONE".
  if (left.size() != cells.size()) {
    for (std::size_t i = 0; i < cells.size() && !left.empty(); i++)
      cells[i].spreading = left[left.size() > cells.size() ? i : 0].spreading;
    return "The number of";
  }
  // Occurrences are compared as numbers, because changing one cell changes the total and with it
  // the share of every cell: 10 of 100 is 0.1 and 10 of 200 is 0.05, but the user left the 10
  // alone.
  const auto isAsFrequent = [&](const SeaCell& one, const SeaCell& now) {
    return statistics.input == CellInput::occurrences ? occurrencesOf(one, before) == occurrencesOf(now, statistics)
                                                      : one.probability == now.probability;
  };
  const auto seaState = [](const SeaCell& cell) { return std::pair(cell.hs, cell.period); };
  // Pointers into the cells, so that sorting them leaves the diagram in its own order. They stay
  // valid because no cell is added or removed here.
  std::vector<SeaCell*> changed;
  for (SeaCell& cell : cells) {
    const auto same = std::ranges::find_if(
        left, [&](const SeaCell& each) { return seaState(each) == seaState(cell) && isAsFrequent(each, cell); });
    if (same == left.end()) {
      changed.push_back(&cell);
      continue;
    }
    cell.spreading = same->spreading;
    // Taken out so that a second cell with the same values finds another old one. It also keeps
    // both remainders equally long, which the pairing below needs.
    left.erase(same);
  }
  std::ranges::stable_sort(left, {}, seaState);
  std::ranges::stable_sort(changed, {}, [&](const SeaCell* cell) { return seaState(*cell); });
  int moved = 0;
  bool differ = false;
  for (std::size_t i = 0; i < left.size(); i++) {
    changed[i]->spreading = left[i].spreading;
    // A cell whose frequency alone was changed stands for the same sea state and does not count as
    // moved.
    if (seaState(*changed[i]) != seaState(left[i])) moved++;
    if (left[i].spreading != left[0].spreading) differ = true;
  }
  // One moved cell can only have taken over from the one that disappeared. With two or more the
  // pairing by order may not be what the user means, but that matters only if their functions
  // differ.
  return moved > 1 && differ ? "Part of the" : "";
}

// Whether spectrum shapes were assigned that the changed statistics do not have: they begin with the default again.
bool losesShapes(const WaveStatistics& before, const WaveStatistics& statistics) {
  if (statistics.kind != before.kind || statistics.kind == StatisticsKind::allParameterScatter) return false;
  // Compares names, so giveShapes() must have filled in the new shape before this is called.
  if (statistics.kind == StatisticsKind::nordenstrom) return before.nordenstrom.shape != statistics.nordenstrom.shape;
  // The first cell stands for all, since giveShapes() gives the cells of these kinds one shape. It
  // exists because readCells() refuses a diagram without cells.
  return std::ranges::any_of(before.cells,
                             [&](const SeaCell& cell) { return cell.shape != statistics.cells[0].shape; });
}

// Fills in the names of the shapes, which storing needs. False means that a shape could not be
// named or stored, and the caller then stops before it writes the statistics.
bool giveShapes(const WaveStatistics* before, std::span<const SpectrumShape> shapes, WaveStatistics& statistics) {
  if (statistics.kind != StatisticsKind::allParameterScatter) {
    const auto shape = nameOfShape({defaultShape(statistics.kind)});
    if (!shape) return false;
    for (SeaCell& cell : statistics.cells) cell.shape = *shape;
    // Set for diagrams too, where it has no effect: storeWaveStatistics() writes it for a model
    // only.
    statistics.nordenstrom.shape = *shape;
    return true;
  }
  // The names that the cells had before go along with the new shapes. The list is empty in Create,
  // or when the statistics were of another kind.
  std::vector<std::string> old;
  if (before && before->kind == StatisticsKind::allParameterScatter)
    std::ranges::transform(before->cells, std::back_inserter(old), &SeaCell::shape);
  const auto names = storeCellShapes(shapes, old);
  if (!names) return false;
  for (std::size_t i = 0; i < names->size(); i++) statistics.cells[i].shape = (*names)[i];
  return true;
}

// Stores what the dialog holds, for Create and Change alike. All input is read and checked before
// the statistics are written, so a stop up to there leaves the stored ones as they were. The
// messages about consequences follow only after the writing has succeeded.
GlCbkStatus storeStatistics(GlActionText action) {
  const bool create = action.starts_with("Cre");
  const auto name = XSGTXT("Name", nameWidth);
  if (!name || refuseUnchangeable(name.value)) return GlCbkStop;
  const auto before = readWaveStatistics(name.value);
  // Create needs a free name and Change an existing one. From here on, having something in
  // "before" means that this is a change.
  if (create ? tellExists(name.value) : !before) return GlCbkStop;

  const auto description = typedDescription();
  const auto type = XSGALT("Type");
  if (!description || !type) return GlCbkStop;
  const auto dialog = std::ranges::find(dialogs, type.value, &KindDialog::label);
  if (dialog == std::end(dialogs)) return GlCbkStop;
  if (!create && refuseUnchangeable(name.value, before->kind == StatisticsKind::peakPeriodScatter)) return GlCbkStop;

  // The total of 1 is for the model; readCells() replaces it by the sum of the last column.
  WaveStatistics statistics{.name = name.value, .text = *description, .kind = dialog->kind, .total = 1};
  std::vector<SpectrumShape> shapes;
  std::string_view toCheck;
  if (dialog->kind == StatisticsKind::nordenstrom) {
    if (!readModel(statistics.nordenstrom)) return GlCbkStop;
    // The dialog has no field for the spreading function, so it would be lost here if it were not
    // carried over.
    if (before) statistics.nordenstrom.spreading = before->nordenstrom.spreading;
    // Only whether there are classes of periods matters here, not their values, so 1 serves for
    // length and gravity. The user is warned, and the model is stored nevertheless.
    if (EFNDCL(periodModel(statistics.nordenstrom), 1, 1).periods.empty()) tellNoPeriods(name.value);
  } else {
    if (create) {
      const auto input = chosen(dialog->input, inputs);
      if (!input) return GlCbkStop;
      statistics.input = *input;
    } else {
      // A diagram keeps its form of input. If the row did not tell it, the form found from the
      // total is stored now and is known from then on.
      statistics.input = inputOf(*before);
    }
    // The number of columns is a template argument, so the kind chooses between two instances.
    const bool read = dialog->kind == StatisticsKind::allParameterScatter
                          ? readCells<7>(*dialog, create, statistics, shapes)
                          : readCells<3>(*dialog, create, statistics, shapes);
    if (!read) return GlCbkStop;
    tellOtherTotal(statistics);
    if (before) toCheck = keepSpreading(*before, statistics);
  }
  // The shapes come first because the cells are stored with their names.
  if (!giveShapes(before ? &*before : nullptr, shapes, statistics) || !storeWaveStatistics(statistics))
    return GlCbkStop;
  if (!toCheck.empty()) {
    MSGPUT(std::string(toCheck) + " wave statistics data for");
    MSGAPP(1, name.value);
    MSGAPP(1, "has changed. Check assigned wave spreading.");
    MSGUSE(0);
  }
  if (before && losesShapes(*before, statistics))
    message(Severity::note, "The default spectrum shape is used for $$$$$$$$ again.\nAssign other shapes anew.",
            name.value);
  // Reads the result back, so that both sides of the comparison have come through the database.
  // The description, the form of input and the total are not compared: a new description alone
  // does not count as a change. After Create there is nothing before, which counts as one.
  const auto now = readWaveStatistics(name.value);
  const bool isSame = before && now && before->kind == now->kind && before->cells == now->cells &&
                      before->nordenstrom == now->nordenstrom;
  if (!isSame) tellChanged({Ingredient::waveStatistics, name.value});
  // Called after each Create and after changes of diagrams, also when the cells are the same; not
  // after the change of a model.
  if (create || dialog->kind != StatisticsKind::nordenstrom) CBNCL2("WSSNEW", name.value);
  // These are the default shapes of all kinds but all parameters. The statistics are stored by
  // now, so a stop here does not take them back.
  for (ShapeKind kind : {ShapeKind::piersonMoskowitz, ShapeKind::torsethaugen, ShapeKind::issc})
    if (!nameOfShape({kind})) return GlCbkStop;
  return GlCbkDone;
}

// The kinds add letters of their own: "Cre+WSt+Sca+Acc".
GlCbkStatus accept(GlActionText action) {
  return XSTEST("ACC", action) ? storeStatistics(action) : GlIllegalAction("EFCWST", action);
}

// In Change the update leaves the dialog alone, because there is nothing to show until a name is
// given; showStatistics() fills it then. Create checks the name at that point instead.
constexpr GlAction createAndChange[] = {
    {"Cre+WSt+Upd", setUpCreate},
    {"Cha+WSt+Upd", [](GlActionText) { return GlCbkDone; }},
    {"Cha+WSt+Nam+Upd", showStatistics},
    {"Cre+WSt+Nam+Acc", checkNewName},
    {"Cha+WSt+Nam+Fil", [](GlActionText) { return putNames("Name", EFFLNA(WST::NAM)); }},
    {"Cre+WSt*", accept},
    {"Cha+WSt*", accept},
};

constexpr GlAction deletion[] = {
    {"Del+WaS+Upd", [](GlActionText) { return GlPut(XSPUND("Name")); }},
    {"Del+WaS+Nam+Fil",
     [](GlActionText) {
       return putNamesToDelete(EFFLNA(WST::NAM), "No wave statistics exist, thus none can be deleted.");
     }},
    {"Del+WaS+Acc",
     [](GlActionText) {
       // The function given here passes a name on to "WSSDEN", as storeStatistics() does with
       // "WSSNEW" for statistics that it has written.
       return deleteNamed(WST::table, WST::NAM, nameWidth, [](const std::string& name) { CBNCL1("WSSDEN", name); });
     }},
};

} // namespace

// The two entry points differ in their table only. The name given along is the one that accept()
// uses for an action it does not know.
GlCbkStatus EFCWST(GlActionText action) { return GlAnswer("EFCWST", createAndChange, action); }
GlCbkStatus EFDLWS(GlActionText action) { return GlAnswer("EFDLWS", deletion, action); }
