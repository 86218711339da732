// datasets.cpp
//
//     Name              Text                               The data sets, and below them what the result file says
//     ---------------------------------------------       of the current one.
//     BODY1             Body stored in data set 1
//     COMMON            Directory 1 for Common Data
//
//     Current data set is : BODY1

#include "application/data/tables.h"
#include "application/print/resultprints.h"
#include "database/directory.h"
#include "database/settings.h"
#include "support/printing/pagemodel.h"
#include "support/printing/reporttable.h"

namespace {

// Up to the first empty one.
void printLines(ReportTable& table, const std::vector<std::string>& lines) {
  for (const std::string& line : lines)
    if (line.empty() || !table.line(line)) return;
}

} // namespace

void PRIDAT(bool asSuperelements) {
  std::vector<ReportColumn> columns;
  if (asSuperelements)
    columns = {{"Name", "Name of the super element", 'A', 16},
               {"Type", "Super element type", 'I', 8},
               {"Index", "Super element index", 'I', 8},
               {"Text", "Text for the super element", 'A', 50}};
  else
    columns = {{"Name", "Name of the data set / body", 'A', 16}, {"Text", "Text for the data set / body", 'A', 50}};
  ReportTable table("POINTS", {asSuperelements ? "Super elements" : "Data sets"}, columns);
  table.blank(2);
  if (!table.heading()) return;
  clearHeadings();
  {
    DirectoryScope common(settingsDirectory());
    for (const db::Row row : db::sorted(SUP::NAM)) {
      const std::string name = row.get(SUP::NAM), text = row.get(SUP::TXT);
      if (!(asSuperelements ? table.row(name, row.get(SUP::TYP), row.get(SUP::IDX), text) : table.row(name, text)))
        return;
    }
  }
  const std::string current = DAGETC("BODY NAME");
  table.blank(2);
  table.line((asSuperelements ? "Current super element is : " : "Current data set is : ") + current);
  if (asSuperelements || DSCDIR() == settingsDirectory()) return;
  const db::Row body = db::find(BOD::NAM, current);
  if (!body) return;
  table.blank();
  printLines(table, body.get(BOD::TEX));
  table.blank(2);
  printLines(table, body.get(BOD::DAT));
}
