// resulttable.h
//
// The scheme of the tables that print a selection of results: open the table, add each result, and leave it when the
// reader has seen enough.
//
//     GlCbkStatus PRIRSP(ResultKind kind, std::span<const int> numbers) {
//       ReportTable table("RSPFUN", {"Response Spectra"}, columns);
//       return printSelection(table, {}, numbers, [&](int number) { ... table.row(number, ...); });
//     }
//
// prints, on paper after the explanation of the columns:
//
//     Current body: HULL                           when there is more than one
//
//     Number   Response   RespTz ...
//     ------------------------------
//          1   4.996E+00   8.178 ...

#pragma once

#include "base/registry.h"
#include "support/printing/reporttable.h"

#include <string>

// The ship that the results of the current data set are about. Empty when there is only one.
std::string bodyOfResults();
// The line that names it, if any, and an empty one.
void printCurrentBody(ReportTable& table);

// What stands before the results.
struct ResultTableStart {
  bool nomenclature = true;
  int blankLines = 2;
  bool currentBody = true;
  bool heading = true;
};
bool startResultTable(ReportTable& table, const ResultTableStart& start);

// Done when at least one result was printed whole; a result that does not exist is told by who looks for it.
template <class Objects, class Add>
GlCbkStatus printSelection(ReportTable& table, const ResultTableStart& start, const Objects& objects, Add add) {
  if (!startResultTable(table, start)) return GlCbkStop;
  GlCbkStatus status = GlCbkStop;
  for (const auto& object : objects) {
    add(object);
    if (table.stopped()) break;
    status = GlCbkDone;
  }
  return status;
}
