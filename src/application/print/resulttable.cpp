/*
 * Prints what stands before the rows of a result table: explanation of the columns, empty lines,
 * current body and headings, in this order, and tells the caller whether rows may follow.
 */
#include "application/print/resulttable.h"

#include "application/data/datasets.h"
#include "database/settings.h"

std::string bodyOfResults() {
  if (multipleBodies()) return DAGETC("BODY NAME");
  return severalDataSets() ? currentDataSet() : "";
}

void printCurrentBody(ReportTable& table) {
  const std::string body = bodyOfResults();
  if (body.empty()) return;
  table.line("Current body: " + body);
  table.blank();
}

bool startResultTable(ReportTable& table, const ResultTableStart& start) {
  if (start.nomenclature) table.nomenclature();
  table.blank(start.blankLines);
  if (start.currentBody) printCurrentBody(table);
  return start.heading ? table.heading() : !table.stopped();
}
