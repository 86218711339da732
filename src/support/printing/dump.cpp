// PTDUMP.DMP: all that the module knows, for the search of errors. Columns, headings and texts are numbered through
// all tables, and refer to each other by these numbers. Texts come in pieces of one line.

#include "base/numbers.h"
#include "base/text.h"
#include "support/printing/printstate.h"
#include "support/utilities/files.h"

#include <algorithm>
#include <array>

namespace {

using namespace printing;

// Counted in chars of the string, without regard to words.
constexpr std::size_t pieceLength = 131;
constexpr std::size_t numbersInLine = 20;

// The numbers of a column, as PTGFPR counts them.
using Attributes = std::array<int, 23>;

// The heading numbers come from the caller, because only the inventory hands them out. Attributes
// not set here stay 0, which PTGFPR takes as a sign to ask the default column. Attribute 19 is 0
// for a column whose values start at 0, 2 in a table of layout 3 and 1 otherwise.
Attributes attributesOf(const Column& column, const Table& table, int heading, int longHeading) {
  constexpr int layoutCentred = 3;
  Attributes list{};
  // Attribute numbers count from 1, so number 8 lands in list[7].
  const auto set = [&list](int number, int value) { list[static_cast<std::size_t>(number) - 1] = value; };
  set(1, heading);
  set(2, longHeading);
  set(3, static_cast<int>(column.kind));
  set(4, column.width);
  set(5, static_cast<int>(column.form));
  set(6, column.decimals);
  set(7, column.form == RealForm::exponent ? 2 : 0);
  set(8, column.valueStart);
  set(17, column.form == RealForm::exponent ? 1 : 0);
  set(19, column.valueStart == 0 ? 0 : table.layout == layoutCentred ? 2 : 1);
  return list;
}

struct Piece {
  std::string text;
  // Number, from 1, of the piece that continues this one; 0 at the end of the text.
  int next = 0;
};

// Numbers from 1 into the lists of the inventory: titles point into texts, defaults and columns
// into fields. An empty title has the number 0.
struct TableNumbers {
  std::vector<int> titles;
  std::vector<int> defaults;
  std::vector<int> columns;
};

// Flattens all tables into common lists in one pass of the constructor. A number is the place in
// its list plus 1, so entries may only be added at the end; moving one would break the references
// already handed out.
struct Inventory {
  std::vector<Attributes> fields;
  std::vector<std::string> names;
  std::vector<Piece> texts;
  std::vector<TableNumbers> tables;

  int addText(std::string_view text) {
    if (text.empty()) return 0;
    const int first = static_cast<int>(texts.size()) + 1;
    for (; !text.empty(); text.remove_prefix(std::min(text.size(), pieceLength))) {
      // The size is read before the piece is added, hence plus 2 for the one after it. With 4
      // texts present, 300 characters become pieces 5, 6 and 7 with next 6, 7 and 0, and 5 is
      // returned.
      const int next = text.size() > pieceLength ? static_cast<int>(texts.size()) + 2 : 0;
      texts.push_back({std::string(text.substr(0, pieceLength)), next});
    }
    return first;
  }

  int addField(const Column& column, const Table& table) {
    // The heading goes in first, so the size of the list is then its number. Equal headings are
    // not merged; each gets its own number.
    if (!column.heading.empty()) names.push_back(column.heading);
    const int heading = column.heading.empty() ? 0 : static_cast<int>(names.size());
    fields.push_back(attributesOf(column, table, heading, addText(column.longHeading)));
    return static_cast<int>(fields.size());
  }

  explicit Inventory(const std::vector<Table>& all) {
    for (const Table& table : all) {
      // Made before the name is tested, so that tables[i] here belongs to the same table as
      // s.tables[i]. A table without a name keeps empty lists.
      TableNumbers& numbers = tables.emplace_back();
      if (table.name.empty()) continue;
      for (const std::string& title : table.titles) numbers.titles.push_back(addText(title));
      // The order matters: dumpTables prints the first three as the integer, real and character
      // defaults.
      for (const ColumnKind kind : {ColumnKind::integer, ColumnKind::real, ColumnKind::text, ColumnKind::twofold}) {
        numbers.defaults.push_back(addField(defaultColumn(kind), table));
      }
      for (const Column& column : table.columns) numbers.columns.push_back(addField(column, table));
    }
  }
};

// Holds only the number of the unit; PTDUMP opens and closes the file.
class Dump {
public:
  explicit Dump(int unit) : unit_(unit) {}

  void line(std::string_view text) const { writeRecord(unit_, text); }

  void section(std::string_view title) const {
    line("");
    if (!title.empty()) line(title);
  }

  // Breaks after 20 numbers: 45 values fill lines of 20, 20 and 5, while 40 fill two with no empty
  // line behind them. An empty list still writes one empty line, so its heading never stands
  // without a line below.
  void numbers(std::span<const int> values, int width) const {
    std::string text;
    for (std::size_t i = 0; i < values.size(); ++i) {
      text += integerField(values[i], width);
      if ((i + 1) % numbersInLine != 0) continue;
      line(text);
      text.clear();
    }
    if (!text.empty() || values.empty()) line(text);
  }

private:
  int unit_;
};

std::string numbered(std::string_view label, std::size_t number, std::string_view rest = "") {
  return std::string(label) + integerField(static_cast<int>(number), 4) + std::string(rest);
}

// Walks over the tables once for each kind of information, so a table is spread over several
// sections and is recognised by its number. The inventory must come from the same list of tables,
// because both are indexed alike.
void dumpTables(const Dump& dump, const State& s, const Inventory& all) {
  constexpr int wrapMode = 2;
  dump.section("");
  for (std::size_t i = 0; i < s.tables.size(); ++i) {
    dump.line(numbered(" Table number:", i + 1, " with data:") + integerField(s.tables[i].layout, 5) +
              integerField(wrapMode, 5) + integerField(s.tables[i].naturalWidth, 5));
  }
  dump.section("");
  for (std::size_t i = 0; i < s.tables.size(); ++i) {
    dump.line(numbered(" Table number:", i + 1, " with the following table header lines"));
    dump.numbers(all.tables[i].titles, 5);
  }
  dump.section("");
  for (std::size_t i = 0; i < s.tables.size(); ++i) {
    dump.line(numbered(" Table nomenclature:", i + 1, " with the following additional text"));
    dump.numbers({}, 5);
  }
  for (std::size_t i = 0; i < s.tables.size(); ++i) {
    const int groups = s.tables[i].hasColumns ? 1 : 0;
    std::vector<int> defaults = all.tables[i].defaults;
    // Fills up with 0 for a table without a name, which has no defaults, and drops the fourth one,
    // for which no line is written.
    defaults.resize(3);
    dump.section(numbered(" Table number ", i + 1, ", with the following specification:"));
    dump.line("Number of lines in record        :" + integerField(groups, 5));
    dump.line("Pointer to default integer size  :" + integerField(defaults[0], 5));
    dump.line("Pointer to default real size     :" + integerField(defaults[1], 5));
    dump.line("Pointer to default character size:" + integerField(defaults[2], 5));
    dump.line("Wrap mode for lines (l/r):");
    dump.numbers(std::array{wrapMode}, 5);
    dump.line("Number of defined groups:" + integerField(groups, 5));
  }
  dump.section("");
  for (std::size_t i = 0; i < s.tables.size(); ++i) {
    dump.line(numbered(" Table number:", i + 1, ", is defined by") + integerField(s.tables[i].hasColumns ? 1 : 0, 3) +
              " lines with fields");
    dump.line("Fields:");
    dump.numbers(all.tables[i].columns, 5);
  }
}

} // namespace

void PTDUMP() {
  const State& s = state();
  // Without the file there is no dump and no message from here; the caller is not told.
  if (UTOPEN(s.dumpUnit, "PTDUMP.DMP", "NEW") != 0) return;
  const Dump dump(s.dumpUnit);
  // Complete before the first line is written, since the counts stand ahead of the lists they
  // count.
  const Inventory all(s.tables);

  const struct {
    std::string_view label;
    std::size_t count;
  } counts[] = {
      {" Number of tables                         :", s.tables.size()},
      {" Number of defined logical devices        :", s.destinations.size()},
      {" Table being defined at the moment        :", static_cast<std::size_t>(s.defining)},
      {" Number of fields used in field buffer    :", all.fields.size()},
      {" Number of names used in name buffer      :", all.names.size()},
      {" Last table used in common block          :", s.lastPlace},
      {" Number of lines in program heading print :", s.identification.size()},
      {" Number of lines in text buffer           :", all.texts.size()},
  };
  dump.section("");
  for (const auto& each : counts) dump.line(std::string(each.label) + integerField(static_cast<int>(each.count), 8));

  dump.section(" The following devices have been defined:");
  for (std::size_t i = 0; i < s.destinations.size(); ++i) {
    const Destination& device = s.destinations[i];
    dump.line(numbered("     Device", i + 1));
    std::string values(5, ' ');
    for (const int value :
         {device.open ? 1 : 0, device.unit, static_cast<int>(device.kind), device.width, device.length})
      values += integerField(value, 4);
    dump.line(values);
  }

  dumpTables(dump, s, all);

  dump.section(" The following fields have been defined:");
  for (std::size_t i = 0; i < all.fields.size(); ++i) {
    std::string values = numbered(" Fld", i + 1, ":");
    for (const int value : all.fields[i]) values += integerField(value, 3);
    dump.line(values);
  }
  dump.section(" The following table names have been specified:");
  for (const Table& table : s.tables) dump.line(table.name);
  dump.section(" The following fields have been defined:");
  for (const std::string& name : all.names) dump.line(name);
  dump.section(" The following text strings have been specified:");
  for (std::size_t i = 0; i < all.texts.size(); ++i) {
    // The number of the following piece lets a reader put a long text together, until it is 0.
    dump.line(numbered(" String number: ", i + 1, " continued on line:") + integerField(all.texts[i].next, 4));
    dump.line(all.texts[i].text);
  }
  UTCLOS(s.dumpUnit);
}

// Answers with one attribute, numbered 1 to 23, of a column in a table; both are numbered from 1.
int PTGFPR(int table, int column, int attribute) {
  const Table* const asked = tableAt(table);
  if (!asked || column < 1 || column > static_cast<int>(asked->columns.size()) || attribute < 1 ||
      attribute > static_cast<int>(Attributes().size())) {
    // The dump is written before the misuse is reported. The lines after this block use asked
    // without a test, so illegalPrintUse must not return.
    PTDUMP();
    illegalPrintUse("PTGFPR", "Pointer to ITFLD is out of range", column);
  }
  const Column& own = asked->columns[static_cast<std::size_t>(column) - 1];
  const auto i = static_cast<std::size_t>(attribute) - 1;
  // Headings have numbers only within a dump, so 0 is passed for them and attributes 1 and 2 come
  // out as 0.
  const int value = attributesOf(own, *asked, 0, 0)[i];
  // 0 counts as not set: a real column with 0 decimals answers with the decimals of the default
  // real column.
  return value != 0 ? value : attributesOf(defaultColumn(own.kind), *asked, 0, 0)[i];
}
