// overview.cpp
//
// What is stored: how many of everything, or the names of one kind.
//
//     Description                                  Number         Name      Description
//     ---------------------------------------------------         ------------------------------------------
//     Wave Exciting Forces Read From File     =         6         HEAVE     Rigid body motion in z-direction
//     ...                                                         ...

#include "application/data/names.h"
#include "application/data/tables.h"
#include "application/print/resultprints.h"
#include "application/print/resulttable.h"
#include "application/statistics/labels.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/tables.h"
#include "support/printing/reporttable.h"

#include <algorithm>

namespace {

// Rows of a table, all or those whose type begins with a text.
struct Stored {
  // A reference to the table's field definition, not a name of its own; the field must outlive
  // this object.
  const db::Text& name;
  std::string_view type = {};
  const db::Text* typeField = nullptr;
  const db::Text* text = nullptr;     // the description is a text,
  const db::Texts* texts = nullptr;   // or the first of several
  bool common = false;                // in directory 1
  std::string_view counted = {};      // its line in the list of everything
  const db::Integers* data = nullptr; // a row without any was emptied, and does not count

  // The type is compared from its start, so "DRIFT-FORCE" does not take in "MEAN-DRIFT-FORCE", but
  // it would match any longer type that begins with it. Without a typeField all rows pass the
  // first test.
  bool has(db::Row row) const {
    return (!typeField || row.get(*typeField).starts_with(type)) && (!data || row.size(*data) > 0);
  }
};

// Fields not named here keep their defaults, so variables are looked up in the current results
// directory and described by their first text.
constexpr Stored variables(std::string_view type, std::string_view counted) {
  return {.name = TRC::NAM, .type = type, .typeField = &TRC::TYP, .texts = &TRC::TXT, .counted = counted};
}
// Spreading, wave spectra, response spectra and short term results share one table and are told
// apart by type alone; common selects the directory.
constexpr Stored functions(std::string_view type, bool common, std::string_view counted) {
  return {.name = FUN::NAM,
          .type = type,
          .typeField = &FUN::TYP,
          .texts = &FUN::TXT,
          .common = common,
          .counted = counted};
}

const Stored exciting = variables("EXCITATION-FORCE", "Wave Exciting Forces Read From File     =");
const Stored motions = variables("RIGID-MOTION", "Rigid Body Motions Read From File       =");
const Stored horizontalDrift = variables("DRIFT-FORCE", "Horisontal Drift Forces Read From File  =");
const Stored drift = variables("MEAN-DRIFT-FORCE", "Drift Forces Read From File  =");
const Stored sectional = variables("SECTIONAL-FORCE", "Sectional Forces Read From File         =");
const Stored general = variables("GENERAL-RESPONSE", "General Responses Read From File        =");
const Stored elevations = variables("SEA-SURFACE-ELEV", "Sea Surface Elevations Read From File   =");
const Stored secondOrder{
    .name = TC2::NAM, .texts = &TC2::TXT, .counted = "Second Order Responses Read From File   ="};
const Stored created = variables("RES-VAR", "First Order Response Variables Created  =");
const Stored spreading = functions("WAV-SPR", true, "Wave Spreading Functions Created        =");
const Stored waveSpectra = functions("WAV-SPC", true, "Wave Spectra Created                    =");
const Stored points{
    .name = SPP::NAM, .text = &SPP::TXT, .common = true, .counted = "Specific Points Created                 ="};
const Stored waveStatistics{
    .name = WST::NAM, .text = &WST::TXT, .common = true, .counted = "Wave Statistics Created                 ="};
const Stored spectra = functions("RES-SPC-AUTO", false, "Response Spectra Created                =");
const Stored crossSpectra = functions("RES-SPC-CROSS", false, "Response Cross Spectra Created          =");
const Stored shortTerm = functions("SHO-TRM-RES", false, "Short Term Responses Calculated         =");
// The only kind with a data field, so it is counted row by row: a row whose LTD has no values is
// left out of both the count and the names.
const Stored longTerm{
    .name = LTC::NAM, .texts = &LTC::TXT, .counted = "Long Term Responses Calculated          =", .data = &LTC::LTD};
const Stored workability{.name = WAC::NAM, .text = &WAC::TXT, .counted = "Workability Analysis Calculated         ="};
const Stored pressures = variables("PANEL-PRESSURE", "Panel Pressures Read From File          =");
// Has no counted text because matrices are listed by name only and do not appear among the counts.
const Stored matrices{.name = MAC::NAM, .texts = &MAC::TXT};

// An empty place is an empty line.
const Stored* const everything[] = {&exciting,     &motions,     &horizontalDrift, &drift,          &sectional,
                                    &general,      &elevations,  &secondOrder,     nullptr,         &created,
                                    &spreading,    &waveSpectra, &points,          &waveStatistics, &spectra,
                                    &crossSpectra, &shortTerm,   &longTerm,        &workability,    &pressures};

// The parts are printed in order under one heading. At least one is needed, since printNames reads
// the first to decide whether to show the current body.
struct List {
  std::string_view kind;
  std::string_view title;
  std::vector<const Stored*> parts;
  bool numbers = false; // results are known by the number in their name
};
// The kinds are matched exactly, including case: "WSt" finds wave statistics, while "WST" finds
// nothing.
const List lists[] = {
    {"LTR", "Overview of Long Term Responses", {&longTerm}},
    {"Mat", "Overview of Matrices", {&matrices}},
    {"RCS", "Overview of Response Co Spectra", {&crossSpectra}, true},
    {"RSp", "Overview of Response Spectra", {&spectra}, true},
    {"RVa",
     "Overview of Response Variables",
     {&exciting, &motions, &horizontalDrift, &drift, &sectional, &general, &elevations, &created, &secondOrder,
      &pressures}},
    {"STR", "Overview of Short Term Responses", {&shortTerm}, true},
    {"SPP", "Overview of Specific Points", {&points}},
    {"WSP", "Overview of Wave Spectra", {&waveSpectra}},
    {"WSF", "Overview of Wave Spreading Functions", {&spreading}},
    {"WSt", "Overview of Wave Statistics Models", {&waveStatistics}},
    {"Wor", "Overview of Workability Analysis", {&workability}},
};

// Definitions marked common are read from the settings directory and results from the current one,
// so each kind must be opened through this choice.
DirectoryName directoryOf(const Stored& stored) { return stored.common ? settingsDirectory() : DSCDIR(); }

// Writes one line for each entry of everything, with zero for a kind that has none, so the list
// keeps its shape whatever is stored.
void printCounts() {
  const ReportColumn columns[] = {{"Description", "Type of variable or results", 'A', 41},
                                  {"Number", "Number of variables", 'I', 6}};
  ReportTable table("GLOBOV", {"Global overview"}, columns);
  table.blank(2);
  printCurrentBody(table);
  if (!table.heading()) return;
  for (const Stored* stored : everything) {
    if (!stored) {
      // A row with no cells set makes the empty line that separates first-order from second-order
      // input and the created results.
      table.row();
      continue;
    }
    // The scope lasts for one pass of the loop, so both ways of counting below read the directory
    // of this kind, and the next kind chooses its own.
    DirectoryScope scope(directoryOf(*stored));
    // RSNTYP counts by name field and type but is given no data field. A kind with one therefore
    // starts at zero and is counted by the loop below.
    int count = stored->data ? 0 : RSNTYP(stored->name, stored->type);
    if (stored->data)
      for (const db::Row row : db::sorted(stored->name)) count += stored->has(row) ? 1 : 0;
    if (!table.row(stored->counted, count)) return;
  }
}

// A single text goes first; otherwise texts is used without a null test, so a kind that is listed
// by name must set one of the two. An empty list of texts gives an empty description.
std::string descriptionOf(db::Row row, const Stored& stored) {
  if (stored.text) return row.get(*stored.text);
  const std::vector<std::string> texts = row.get(*stored.texts);
  return texts.empty() ? "" : texts[0];
}

void printNames(const List& list) {
  const ReportColumn columns[] = {{"Name", "Variable name", 'A', 8},
                                  {"Description", "Variable description", 'A', longestLabel}};
  ReportTable table("NAMEOV", {std::string(list.title)}, columns);
  table.blank(2);
  // Common definitions are not tied to the current body, so its line is left out. The first part
  // decides for the whole list, so common and other parts should not be mixed in one list.
  if (!list.parts[0]->common) printCurrentBody(table);
  if (!table.heading()) return;
  for (const Stored* stored : list.parts) {
    DirectoryScope scope(directoryOf(*stored));
    // Remembers whether this part printed a row, so that a kind with nothing stored leaves no
    // blank line between its neighbours.
    bool any = false;
    for (const db::Row row : db::sorted(stored->name)) {
      if (!stored->has(row)) continue;
      any = true;
      const std::string name = row.get(stored->name);
      // For numbered results the first four characters are dropped: "ABCD0012" would be shown as
      // "0012". A name of four characters or fewer is shown whole, so the cell does not become
      // empty.
      if (!table.row(list.numbers && name.size() > 4 ? name.substr(4) : name, descriptionOf(row, *stored))) return;
    }
    if (any && table.room(1)) table.blank(); // a new page has the headings
  }
}

} // namespace

// "All" gives the counts and any other known kind its names. An unknown kind prints nothing and
// gives no message.
void PRIOVV(std::string_view kind) {
  if (kind == "All") return printCounts();
  const auto list = std::ranges::find(lists, kind, &List::kind);
  if (list != std::end(lists)) printNames(*list);
}
