// scatter_import.cpp
//
// The sea that an analysis was made for. A diagram is one record WSCATTER, or several when it is long; its cells are
// groups of three words: Hs, Tz, and a probability or a number of occurrences.
//
//     word  2 number of the diagram   3 number of the record, from 1   4 the record WDRESREF with its direction, or 0
//           5 2: occurrences          6 cells   7 cells in the first record   8 3 (words of a cell)   9... the cells

#include "envfatigue/scatter_import.h"

#include "base/text.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "envfatigue/wave_statistics.h"
#include "resultfile/resultfile.h"
#include "support/messages/messages.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr std::size_t wordsBeforeCells = 8;
constexpr std::size_t wordsOfCell = 3;
constexpr int kindDirection = 1;

int word(const Record& record, std::size_t place) {
  return place <= record.size() ? wholeNumber(record[place - 1]) : 0;
}

// The direction, in degrees, that a diagram is for. None when its record is missing or names no direction.
std::optional<float> directionOf(int reference) {
  Record record;
  if (GRES73("WDRESREF", {reference}, record) != 0) return {};
  std::optional<float> direction;
  int values = word(record, 4);
  for (std::size_t at = 4; values > 0 && at + 3 <= record.size(); at += 3, values--)
    if (wholeNumber(record[at]) == kindDirection)
      direction = static_cast<float>(std::round(record[at + 2] * 180 / std::numbers::pi * 1e4) / 1e4);
  return direction;
}

// The words of all cells that are there.
std::vector<float> readCells(int diagram, const Record& first) {
  const auto wanted = static_cast<std::size_t>(std::clamp(word(first, 6), 0, mostCells)) * wordsOfCell;
  std::vector<float> words;
  Record record = first;
  for (int part = 2; record.size() > wordsBeforeCells; part++) {
    words.insert(words.end(), record.begin() + wordsBeforeCells, record.end());
    if (words.size() >= wanted || GRES73("WSCATTER", {diagram, part}, record) != 0) break;
  }
  words.resize(std::min(wanted, words.size() / wordsOfCell * wordsOfCell));
  return words;
}

// The total of the probabilities. Occurrences become probabilities; none of them at all is no diagram.
std::optional<float> weigh(std::vector<SeaCell>& cells, bool occurrences) {
  double total = 0;
  if (occurrences) {
    double count = 0;
    for (const SeaCell& cell : cells) count += std::round(cell.probability);
    message(Severity::info, "Total number occurencies in the scatter diagram: $$$$$$$$",
            wholeNumber(static_cast<float>(count)));
    if (count <= 0) return {};
    for (SeaCell& cell : cells) cell.probability = static_cast<float>(cell.probability / count);
  }
  for (const SeaCell& cell : cells) total += cell.probability;
  const auto result = static_cast<float>(total);
  if (!occurrences) message(Severity::info, "Total probability of the scatter diagram: $$$$$$G$$$", result);
  return result;
}

void assign(const std::string& statistics, float direction) {
  const float relative = direction - DAGERC("STRUCT ORIENT");
  for (float turn : {0.0f, -360.0f, 360.0f})
    if (const db::Row row = db::find(FWD::DIR, waveDirectionKey(relative + turn))) {
      row.put(FWD::STA, statistics);
      return;
    }
}

void readDiagram(int diagram, const Record& first) {
  const int reference = word(first, 4);
  std::optional<float> direction;
  if (reference >= 1) {
    direction = directionOf(reference);
    if (!direction) return;
  }
  WaveStatistics statistics{.name = "SCAT" + INTTXT(diagram),
                            .text = direction ? "Scatter diagram for global wave direction: " +
                                                    INTTXT(wholeNumber(*direction))
                                              : "Omnidirectional scatter diagram for"};
  std::vector<std::string> lines;
  if (GTXT73("TDSCATTE", {diagram}, lines, 2) == 0 && !lines.empty() && !StrIsBlank(lines[0])) {
    statistics.name = StrUpperDup(trim(fit(lines[0], functionNameWidth)));
    statistics.text = lines.size() > 1 ? lines[1] : "";
  }
  if (EFEXST(WST::NAM, {}, statistics.name)) {
    message(Severity::warning, "Wave statistics $$$$$$$$$$$$ already exists", statistics.name);
    return;
  }
  if (word(first, 8) != static_cast<int>(wordsOfCell)) {
    message(Severity::warning,
            "The scatter diagram $$$$$$$$ read from the interface\n"
            "file containts $$$ columns. It shall have 3 columns, \n"
            "the first for Hs, second for Tz and third for\n"
            "probablities or occurencies",
            statistics.name, word(first, 8));
    return;
  }
  const std::vector<float> words = readCells(diagram, first);
  const std::string shape = nameOfShape({}).value_or("PDPM1");
  for (std::size_t i = 0; i < words.size(); i += wordsOfCell)
    statistics.cells.push_back({.hs = words[i], .period = words[i + 1], .probability = words[i + 2], .shape = shape});
  const auto total = weigh(statistics.cells, word(first, 5) == 2);
  if (!total) return;
  statistics.total = *total;
  if (storeWaveStatistics(statistics) && reference > 1) assign(statistics.name, *direction);
}

} // namespace

void EFRWST() {
  Record first;
  for (int diagram = 1; GRES73("WSCATTER", {diagram, 1}, first) == 0; diagram++) readDiagram(diagram, first);
}
