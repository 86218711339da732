// wave_assignments.cpp
//
// What the sea is made of: the probability and the wave statistics of each wave direction, and the spectrum shape and
// the spreading function of the cells of wave statistics.
//
//     ASSIGN WAVE-STATISTICS 45 KAL-NA
//     ASSIGN WAVE-DIRECTION-PROBABILITY 45 0.3
//     ASSIGN WAVE-SPECTRUM-SHAPE SC1 JONSWAP 3.3 0.07 0.09 PART 2 6 0 20      % Hs from 2 to 6 m
//     ASSIGN WAVE-SPREADING-FUNCTION SC1 COS2 ALL
//
// The directions are those of the transfer functions; they come and go with them.

#include "envfatigue/changes.h"
#include "envfatigue/commands.h"
#include "envfatigue/wave_statistics.h"
#include "environment/buffer/choices.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <utility>

namespace {

// As long as the keys FUN.NAM and WST.NAM.
constexpr int nameWidth = 8;

// ---- Wave directions ----------------------------------------------------------------------------------------------

struct ChosenDirection {
  // Keeps two cases apart: without a typed direction the callbacks stop, but with one that has no
  // row they end normally and do nothing.
  bool read = false; // the dialog has one
  db::Row row;       // none for a direction that no transfer function has
  float degrees = 0;
};
ChosenDirection chosenDirection() {
  const auto direction = XSGREA("WavDir");
  if (!direction) return {};
  // The row is looked up by its integer key, 40500 for 45 degrees.
  return {true, db::find(FWD::DIR, waveDirectionKey(direction.value)), direction.value};
}

GlCbkStatus listDirections(GlActionText) { return GlPut(XSPRVC("WavDir", EFFWDA())); }

GlCbkStatus showProbability(GlActionText) {
  const auto [read, row, degrees] = chosenDirection();
  if (!read) return GlCbkStop;
  // An unknown direction leaves the field as it is.
  return row ? GlPut(XSPREA("Prob", row.get(FWD::PRB))) : GlCbkDone;
}

GlCbkStatus assignProbability(GlActionText) {
  const auto [read, row, degrees] = chosenDirection();
  const auto probability = XSGREA("Prob");
  if (!read || !probability) return GlCbkStop;
  // The same value again is neither written nor told as a change.
  if (!row || row.get(FWD::PRB) == probability.value) return GlCbkDone;
  row.put(FWD::PRB, probability.value);
  // A direction has no name, so its degrees identify it.
  tellChanged({Ingredient::probability, "", degrees});
  return GlCbkDone;
}

// Reads the statistics from the database at each use, so the callers work on what is stored now;
// tells the user when they are gone.
std::optional<WaveStatistics> chosenStatistics() {
  const auto name = XSGTXT("StaNam", nameWidth);
  if (!name) return {};
  auto statistics = readWaveStatistics(name.value);
  if (statistics) return statistics;
  message(Severity::warning,
          "Wave statistics $$$$$$$$$$$$ does not exist\nIt may have been deleted by another command", name.value);
  XSNTRY(1);
  return {};
}

GlCbkStatus showStatistics(GlActionText) {
  const auto [read, row, degrees] = chosenDirection();
  if (!read) return GlCbkStop;
  if (!row) return GlCbkDone;
  const std::string name = row.get(FWD::STA);
  // A direction without statistics shows an empty field, not the stored NONE.
  return GlPut(isAssigned(name) ? XSPTXT("StaNam", name) : XSPUND("StaNam"));
}

GlCbkStatus assignStatistics(GlActionText) {
  const auto [read, row, degrees] = chosenDirection();
  const auto statistics = chosenStatistics(); // what the direction has may have been deleted
  if (!read || !statistics) return GlCbkStop;
  // Only the name is stored with the direction, so later changes to the statistics reach it
  // without a new assignment.
  if (!row || row.get(FWD::STA) == statistics->name) return GlCbkDone;
  row.put(FWD::STA, statistics->name);
  tellChanged({Ingredient::waveDirection, "", degrees});
  return GlCbkDone;
}

// ---- Cells of wave statistics -------------------------------------------------------------------------------------

GlCbkStatus listStatistics(GlActionText) { return putNames("StaNam", EFFLNA(WST::NAM)); }

// Which cells the user means: all of them, or those of some heights and periods, both bounds included.
struct Part {
  // A Part as constructed means all cells, and the bounds are then not looked at.
  bool all = true;
  float lowestHs = 0, highestHs = 0, lowestPeriod = 0, highestPeriod = 0;

  bool holds(const SeaCell& cell) const {
    // With Hs from 2 to 6 and periods from 0 to 20, a cell of Hs 6 and period 8 belongs to the
    // part, one of Hs 6.5 does not.
    return all || (cell.hs >= lowestHs && cell.hs <= highestHs && cell.period >= lowestPeriod &&
                   cell.period <= highestPeriod);
  }
};
std::optional<Part> chosenPart() {
  constexpr Choice<bool> parts[] = {{"All", true}, {"Part", false}};
  const auto all = chosen("SeaSta", parts);
  if (!all) return {};
  // The bounds are read only for a part, so empty bound fields do not hinder an assignment to all.
  if (*all) return Part{};
  const auto lowestHs = XSGREA("LowHs"), highestHs = XSGREA("UppHs"), lowestPeriod = XSGREA("LowTz"),
             highestPeriod = XSGREA("UppTz");
  if (!lowestHs || !highestHs || !lowestPeriod || !highestPeriod) return {};
  return Part{false, lowestHs.value, highestHs.value, lowestPeriod.value, highestPeriod.value};
}

// Shape and spreading are assigned alike; the two member pointers say which name is set, in a cell
// and in the Nordenstrom model.
GlCbkStatus assignToCells(WaveStatistics& statistics, const Part& part, std::string SeaCell::*ofCell,
                          std::string NordenstromStatistics::*ofModel, const std::string& name) {
  bool isChanged = false;
  // The exchange has to stand before isChanged: the other way round, the first change would end
  // the evaluation early and the remaining cells would keep their old names.
  const auto assign = [&](std::string& assigned) { isChanged = std::exchange(assigned, name) != name || isChanged; };
  // Checked for a part only, since statistics given by the model may have no cells and can still
  // be assigned as a whole.
  if (!part.all && std::ranges::none_of(statistics.cells, [&](const SeaCell& cell) { return part.holds(cell); })) {
    message(Severity::warning, "No sea state lies within these bounds. Nothing is assigned to", statistics.name);
    return GlCbkDone;
  }
  for (SeaCell& cell : statistics.cells)
    if (part.holds(cell)) assign(cell.*ofCell);
  // The model has one name for the whole sea, so an assignment to some of the cells leaves it
  // alone.
  if (part.all) assign(statistics.nordenstrom.*ofModel);
  // Stored before the change is told, so a failure to store announces nothing.
  if (!storeWaveStatistics(statistics)) return GlCbkStop;
  if (isChanged) tellChanged({Ingredient::waveStatistics, statistics.name});
  return GlCbkDone;
}

// The labels that the user chooses from; the first is also the one proposed. labelOf takes the
// wording of a refusal from here.
constexpr Choice<ShapeKind> shapes[] = {
    {"Pierson Moskowitz", ShapeKind::piersonMoskowitz}, {"Jonswap", ShapeKind::jonswap},
    {"General Gamma", ShapeKind::generalGamma},         {"ISSC", ShapeKind::issc},
    {"Torsethaugen", ShapeKind::torsethaugen},
};

// A spectrum goes with the period that the diagram is given by. Tells why a shape does not fit.
bool fits(ShapeKind shape, const WaveStatistics& statistics) {
  // Returns false, so that a condition and its refusal can stand in one expression: the text is
  // built and told only when the condition fails.
  const auto refuse = [&](std::string_view first, std::string_view second) {
    MSGPUT("Wave statistics");
    MSGAPP(1, statistics.name);
    MSGAPP(1, first);
    MSGAPP(1, second);
    MSGUSE(1);
    return false;
  };
  // Holds for every shape, so it comes before the choice by shape.
  if (statistics.kind == StatisticsKind::allParameterScatter)
    return refuse("is of type ALL-PARAM-SCATTER,", "hence a spectrum shape cannot be assigned.");
  const bool isIssc = statistics.kind == StatisticsKind::isscScatter;
  switch (shape) {
  case ShapeKind::issc:
    return isIssc ||
           refuse("is not of type ISSC-SCATTER. Assign wave", "statistics of correct type for the ISSC spectrum.");
  case ShapeKind::torsethaugen:
    return statistics.kind == StatisticsKind::peakPeriodScatter ||
           refuse("is not of type HSTP-SCATTER. Assign wave",
                  "statistics of correct type for the Torsethaugen spectrum.");
  // These go with any remaining kind of statistics except ISSC-SCATTER, which is tested below.
  // Jonswap thus fits HSTP-SCATTER, while Torsethaugen fits nothing else.
  case ShapeKind::piersonMoskowitz:
  case ShapeKind::jonswap:
  case ShapeKind::generalGamma:
  case ShapeKind::ochiHubble: break;
  }
  return !isIssc || refuse("is of type ISSC-SCATTER and can not be",
                           "assiged to " + std::string(labelOf(shape, shapes)) + " spectrum.");
}

GlCbkStatus proposeShape(GlActionText) {
  // Fills the parameters of all shapes at once; assignShape later reads only those of the chosen
  // one.
  return GlPut({XSPALT("SpcTyp", shapes[0].label), XSPALT("SeaSta", "All"), XSPREA("Gamma", 3.3f),
                XSPREA("SigmaA", 0.07f), XSPREA("SigmaB", 0.09f), XSPREA("LFac", 5), XSPREA("NFac", 4)});
}

// Whether there is such a spectrum; tells when there is not.
bool isSound(const SpectrumShape& shape) {
  // Shapes without parameters of their own pass both tests.
  if (shape.kind == ShapeKind::jonswap && (shape.gamma <= 0 || shape.sigmaA <= 0 || shape.sigmaB <= 0)) {
    message(Severity::warning, "Gamma, Sigma A and Sigma B must be greater than 0");
    return false;
  }
  if (shape.kind == ShapeKind::generalGamma && !isSpectrum({.l = shape.l, .n = shape.n})) {
    tellNoGammaSpectrum(shape.l, shape.n);
    return false;
  }
  return true;
}

// Goes from the choice to the cells: kind and part, then the statistics and whether the kind fits
// them, then the parameters, and last the name. Any refusal stops before the statistics are
// altered.
GlCbkStatus assignShape(GlActionText) {
  const auto kind = chosen("SpcTyp", shapes);
  const auto part = kind ? chosenPart() : std::nullopt;
  if (!part) return GlCbkStop;
  auto statistics = chosenStatistics();
  if (!statistics || !fits(*kind, *statistics)) return GlCbkStop;
  // Parameters that the chosen kind does not use keep their defaults.
  SpectrumShape shape{.kind = *kind};
  if (shape.kind == ShapeKind::jonswap) {
    shape.gamma = XSGREA("Gamma").value;
    shape.sigmaA = XSGREA("SigmaA").value;
    shape.sigmaB = XSGREA("SigmaB").value;
  } else if (shape.kind == ShapeKind::generalGamma) {
    shape.l = XSGREA("LFac").value;
    shape.n = XSGREA("NFac").value;
  }
  if (!isSound(shape)) return GlCbkStop;
  // The cells hold the name of a shape and not its parameters, so a name is needed before anything
  // can be assigned.
  const auto name = nameOfShape(shape);
  if (!name) return GlCbkStop;
  return assignToCells(*statistics, *part, &SeaCell::shape, &NordenstromStatistics::shape, *name);
}

GlCbkStatus listSpreading(GlActionText) {
  std::vector<std::string> names = EFFLNA(FUN::NAM, "WAV-SPR");
  // NONE is no row of FUN and has to be added by hand; assignSpreading lets it pass without
  // looking it up.
  names.push_back("NONE");
  return putNames("SprNam", names);
}

GlCbkStatus showSpreading(GlActionText) {
  const auto statistics = chosenStatistics();
  if (!statistics) return GlCbkStop;
  // The first cell stands for all, although a part may have been given another function.
  // Statistics without cells show the function of the model.
  return GlPut(XSPTXT("SprNam", statistics->cells.empty() ? statistics->nordenstrom.spreading
                                                          : statistics->cells[0].spreading));
}

GlCbkStatus assignSpreading(GlActionText) {
  const auto name = XSGTXT("SprNam", nameWidth);
  const auto part = chosenPart();
  if (!name || !part) return GlCbkStop;
  // Checked before assigning, because cells keep only the name and would otherwise refer to
  // nothing.
  if (name.value != "NONE" && !db::find(FUN::NAM, name.value)) {
    message(Severity::warning, "Wave spreading function $$$$$$$$ does not exist.", name.value);
    return GlCbkStop;
  }
  auto statistics = chosenStatistics();
  if (!statistics) return GlCbkStop;
  return assignToCells(*statistics, *part, &SeaCell::spreading, &NordenstromStatistics::spreading, name.value);
}

// ---- Individual waves ---------------------------------------------------------------------------------------------

// No database has directions of individual waves.
GlCbkStatus tellNoDirections(GlActionText) {
  message(Severity::warning, "No deterministic wave directions exist");
  return GlCbkStop;
}

// In these tables the Fil actions fill a list, the Upd actions fill fields from what is stored or
// proposed, and the Acc actions check and store.
constexpr GlAction probabilityActions[] = {
    {"Ass+WDP+Dir+Fil", listDirections}, {"Ass+WDP+Dir+Upd", showProbability}, {"Ass+WDP+Acc", assignProbability}};
constexpr GlAction statisticsActions[] = {{"Ass+WSt+Dir+Upd", showStatistics}, {"Ass+WSt+Acc", assignStatistics}};
constexpr GlAction shapeActions[] = {
    {"Ass+WSS+Nam+Fil", listStatistics}, {"Ass+WSS+Upd", proposeShape}, {"Ass+WSS+Acc", assignShape}};
constexpr GlAction spreadingActions[] = {{"Ass+WSF+Sta+Fil", listStatistics},
                                         {"Ass+WSF+Spr+Fil", listSpreading},
                                         {"Ass+WSF+Sta+Upd", showSpreading},
                                         {"Ass+WSF+Acc", assignSpreading}};
// Opening the dialog hides the occurrence field; whatever the user does next gets the same warning
// and stops.
constexpr GlAction individualActions[] = {
    {"Ass+IWa+Upd", [](GlActionText) { return GlPut(XSPVAL("OccVec", GlHidden)); }},
    {"Ass+IWa+Dir+Fil", tellNoDirections},
    {"Ass+IWa+Dir+Upd", tellNoDirections},
    {"Ass+IWa+Occ+Fil", tellNoDirections},
    {"Ass+IWa+Acc", tellNoDirections}};

} // namespace

// The entry points differ only in the table that they search for the action.
GlCbkStatus EFAWDP(GlActionText action) { return GlAnswer("EFAWDP", probabilityActions, action); }
GlCbkStatus EFAWST(GlActionText action) { return GlAnswer("EFAWST", statisticsActions, action); }
GlCbkStatus EFAWSS(GlActionText action) { return GlAnswer("EFAWSS", shapeActions, action); }
GlCbkStatus EFAWSF(GlActionText action) { return GlAnswer("EFAWSF", spreadingActions, action); }
GlCbkStatus EFAINW(GlActionText action) { return GlAnswer("EFAINW", individualActions, action); }
