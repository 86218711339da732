// scatter_import.cpp
//
// The sea that an analysis was made for. A diagram is one record WSCATTER, or several when it is long; its cells are
// groups of three words: Hs, Tz, and a probability or a number of occurrences.
//
//     word  2 number of the diagram   3 number of the record, from 1   4 the record WDRESREF with its direction, or 0
//           5 2: occurrences          6 cells   7 cells in the first record   8 3 (words of a cell)   9... the cells

#include "envfatigue/scatter_import.h"

#include "base/numbers.h"
#include "base/text.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "envfatigue/wave_statistics.h"
#include "resultfile/resultfile.h"
#include "support/messages/remarks.h"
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
  const int status = GRES73("WDRESREF", {reference}, record);
  if (status < 0) tellDamaged("WDRESREF");
  if (status != 0) return {};
  std::optional<float> direction;
  int values = word(record, 4);
  for (std::size_t at = 4; values > 0 && at + 3 <= record.size(); at += 3, values--)
    if (wholeNumber(record[at]) == kindDirection)
      direction = static_cast<float>(std::round(record[at + 2] * 180 / std::numbers::pi * 1e4) / 1e4);
  return direction;
}

constexpr std::string_view noCells = "No cells in the diagram specified";

template <class... Values>
std::nullopt_t refuse(std::string_view reason, const Values&... values) {
  message(Severity::warning, std::string(reason) + "\nThe scatter diagram $$$$$$$$ is not stored", values...);
  return std::nullopt;
}

// All cells of a diagram. None, after a message, when there is no room for them or some are missing: the seas of the
// others would be taken for the whole.
std::optional<std::vector<SeaCell>> readCells(int diagram, const Record& first, const std::string& name) {
  const int count = word(first, 6);
  if (count > mostCells) return refuse("More than $$$$$ points are given", mostCells, name);
  const auto wanted = static_cast<std::size_t>(std::max(count, 0)) * wordsOfCell;
  std::vector<float> words;
  Record record = first;
  int status = 0;
  for (int part = 2; status == 0 && record.size() > wordsBeforeCells; part++) {
    words.insert(words.end(), record.begin() + wordsBeforeCells, record.end());
    if (words.size() >= wanted) break;
    status = GRES73("WSCATTER", {diagram, part}, record);
  }
  if (status < 0) tellDamaged("WSCATTER");
  if (words.size() < wanted) return refuse("Cells of the diagram are missing in the file", name);
  std::vector<SeaCell> cells;
  for (std::size_t i = 0; i < wanted; i += wordsOfCell) {
    cells.push_back({.hs = words[i], .period = words[i + 1], .probability = words[i + 2], .shape = {}});
    if (words[i + 2] < 0) return refuse("A cell of the diagram occurs less than 0 times", name);
  }
  if (cells.empty()) return refuse(noCells, name);
  return cells;
}

// The total of the probabilities. Occurrences become probabilities; none of them at all is no diagram.
std::optional<float> weigh(std::vector<SeaCell>& cells, bool occurrences, const std::string& name) {
  double total = 0;
  if (occurrences) {
    double count = 0;
    for (const SeaCell& cell : cells) count += std::round(cell.probability);
    message(Severity::info, "Total number occurencies in the scatter diagram: $$$$$$$$",
            wholeNumber(static_cast<float>(count)));
    if (count <= 0) return refuse(noCells, name);
    for (SeaCell& cell : cells) cell.probability = static_cast<float>(cell.probability / count);
  }
  for (const SeaCell& cell : cells) total += cell.probability;
  const auto result = static_cast<float>(total);
  if (!occurrences) message(Severity::info, "Total probability of the scatter diagram: $$$$$$G$$$", result);
  return result;
}

bool sameCells(const std::vector<SeaCell>& a, const std::vector<SeaCell>& b) {
  return std::ranges::equal(a, b, [](const SeaCell& x, const SeaCell& y) {
    return x.hs == y.hs && x.period == y.period && x.probability == y.probability;
  });
}

// The structure may have been turned since they were assigned, or the user did it by hand. keeper: the heading for which
// the file has them, and which has others.
void tellKept(const std::string& statistics, std::optional<db::Row> keeper = {}) {
  const auto tell = [](const db::Row& heading) {
    remark(Severity::note,
           "Known scatter diagrams stay at their headings, whatever the structure orientation is now: $. ASSIGN "
           "WAVE-STATISTICS changes them.",
           generalText(heading.get(FWD::ANG) * 180 / std::numbers::pi, 6) + " (" + heading.get(FWD::STA) + ")");
  };
  for (const db::Row heading : FWD::table) {
    if (heading.get(FWD::STA) != statistics) continue;
    tell(heading);
    if (keeper) tell(*keeper);
  }
}

// Wave statistics that the file brings go before those that the direction has; those that are known already do not. False
// when there is no such direction.
bool assign(const WaveStatistics& statistics, float direction, bool isNew) {
  const float relative = direction - DAGERC("STRUCT ORIENT");
  for (float turn : {0.0f, -360.0f, 360.0f}) {
    const db::Row row = db::find(FWD::DIR, waveDirectionKey(relative + turn));
    if (!row) continue;
    const std::string before = row.get(FWD::STA);
    if (isAssigned(before) && !isNew) {
      const auto kept = readWaveStatistics(before);
      if (!kept || !sameCells(kept->cells, statistics.cells)) tellKept(statistics.name, row);
      return true;
    }
    if (isAssigned(before))
      remark(Severity::note, "Wave directions have other wave statistics than before: $.",
             RealToText(relative + turn) + " (" + statistics.name + " in place of " + before + ")");
    row.put(FWD::STA, statistics.name);
    return true;
  }
  if (!isNew) tellKept(statistics.name);
  return false;
}

// Diagrams for one direction that the file could not assign to it.
class Unassigned {
public:
  void add(const std::string& statistics, float direction) {
    for (const db::Row heading : FWD::table)
      if (heading.get(FWD::STA) == statistics) return; // by hand, since the file was read before
    names_ += (names_.empty() ? "" : ", ") + statistics + " for " + generalText(direction, 6);
    constexpr std::size_t mostOfMessage = 1400; // characters, which fit into its lines
    if (names_.size() > mostOfMessage) tell();
  }
  // All of them: each is to be assigned by hand.
  void tell() {
    if (names_.empty()) return;
    message(Severity::note, "Scatter diagrams are assigned to no heading. ASSIGN WAVE-STATISTICS does it:", names_);
    names_.clear();
  }

private:
  std::string names_;
};

// Several diagrams may have one name, or one that agrees in the characters that there is room for: all but the first
// get others.
class Names {
public:
  // False, with a message, when the diagram is stored already: the file has been read before. Then its name is that.
  bool giveFreeName(WaveStatistics& statistics, int diagram, std::string_view fullName) {
    std::string name = statistics.name;
    bool isStored = false;
    for (int number = diagram; EFEXST(WST::NAM, {}, name); number++) {
      const auto stored = readWaveStatistics(name);
      isStored = stored && std::ranges::count(given_, name) == 0 && sameCells(stored->cells, statistics.cells);
      if (isStored) break;
      name = nameOfDiagram(number);
    }
    if (isStored)
      message(Severity::warning, "Wave statistics $$$$$$$$$$$$ already exists", name);
    else if (name != statistics.name)
      remark(Severity::note, "Names of scatter diagrams are taken. They are stored under others: $.",
             std::string(fullName) + " as " + name);
    statistics.name = name;
    given_.push_back(name);
    return !isStored;
  }
  static std::string nameOfDiagram(int number) { return "SCAT" + INTTXT(number); }

private:
  std::vector<std::string> given_; // in this file
};

void readDiagram(int diagram, const Record& first, Names& names, Unassigned& unassigned) {
  std::string fullName = Names::nameOfDiagram(diagram);
  std::vector<std::string> lines;
  const bool named = GTXT73("TDSCATTE", {diagram}, lines, 2) == 0 && !lines.empty() && !StrIsBlank(lines[0]);
  if (named) fullName = StrUpperDup(trim(lines[0]));
  WaveStatistics statistics{.name = std::string(trim(fit(fullName, functionNameWidth)))};

  const int reference = word(first, 4);
  std::optional<float> direction;
  if (reference >= 1) {
    direction = directionOf(reference);
    if (!direction) {
      remark(Severity::warning, "The file does not say for which wave direction scatter diagrams are: $ left out.",
             fullName);
      return;
    }
  }
  statistics.text = direction ? "Scatter diagram for global wave direction: " + INTTXT(wholeNumber(*direction))
                              : "Omnidirectional scatter diagram for";
  if (named) statistics.text = lines.size() > 1 ? lines[1] : "";
  if (word(first, 8) != static_cast<int>(wordsOfCell)) {
    message(Severity::warning,
            "The scatter diagram $$$$$$$$ read from the interface\n"
            "file containts $$$ columns. It shall have 3 columns, \n"
            "the first for Hs, second for Tz and third for\n"
            "probablities or occurencies",
            statistics.name, word(first, 8));
    return;
  }
  auto cells = readCells(diagram, first, statistics.name);
  if (!cells) return;
  statistics.cells = std::move(*cells);
  const auto total = weigh(statistics.cells, word(first, 5) == 2, statistics.name);
  if (!total) return;
  statistics.total = *total;
  const std::string shape = nameOfShape({}).value_or("PDPM1");
  for (SeaCell& cell : statistics.cells) cell.shape = shape;
  const bool isNew = names.giveFreeName(statistics, diagram, fullName);
  if (isNew && !storeWaveStatistics(statistics)) return;
  if (isNew) tellOtherTotal(statistics);
  const bool isMet = reference > 1 && assign(statistics, *direction, isNew);
  if (direction && !isMet) unassigned.add(statistics.name, *direction);
}

} // namespace

void EFRWST() {
  Names names;
  Unassigned unassigned;
  Record first;
  for (const References& record : recordsOf("WSCATTER")) {
    if (record[1] != 1) continue; // it goes on with another one
    if (GRES73("WSCATTER", record, first) < 0)
      tellDamaged("WSCATTER");
    else
      readDiagram(record[0], first, names, unassigned);
  }
  unassigned.tell();
}
