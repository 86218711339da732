#include "application/print/resulttable.h"

#include "application/data/datasets.h"
#include "database/settings.h"

bool startResultTable(ReportTable& table, const ResultTableStart& start) {
  if (start.nomenclature) table.nomenclature();
  table.blank(start.blankLines);
  if (start.currentBody && multipleBodies()) {
    table.line("Current body: " + DAGETC("BODY NAME").substr(0, 8));
    table.blank();
  }
  return start.heading ? table.heading() : !table.stopped();
}
