// settings.cpp
//
// Eight tables in the database hold the settings, one for each type, for single values and for arrays:
//
//     DIC DRC DDC DCC   NFL 5  KEY "PRINT PAG-HE"  DEF 60  CUR 50  RES 1: back to DEF at each start
//     DIA DRA DDA DCA   NFL 3  KEY "GRA LIN L-TY"  ARR -1 -1 4 -1 ...
//
// NFL is the number of fields.

#include "database/settings.h"

#include "base/text.h"
#include "database/define.h"
#include "database/dynarray.h"
#include "support/messages/messages.h"
#include "support/text/text.h"

#include <algorithm>
#include <iterator>
#include <type_traits>

namespace {

// One description for each type, from which the templates below take the table, its fields and the
// words for messages. DEF holds the initial value, CUR the one in use; RES decides whether a reset
// of everything includes the row.
template <class T>
struct ValueTable {
  db::Table table;
  db::Integer NFL;
  db::Text KEY;
  db::Field<T> DEF, CUR;
  db::Integer RES;
  std::string_view letter; // in the names of its routines: DAGEIC
  std::string_view type;   // in messages
};
const ValueTable<int> DIC{db::Table("DIC"),
                          db::Integer("DIC.NFL"),
                          db::Text("DIC.KEY"),
                          db::Field<int>("DIC.DEF"),
                          db::Field<int>("DIC.CUR"),
                          db::Integer("DIC.RES"),
                          "I",
                          "Integer"};
const ValueTable<float> DRC{db::Table("DRC"),
                            db::Integer("DRC.NFL"),
                            db::Text("DRC.KEY"),
                            db::Real("DRC.DEF"),
                            db::Real("DRC.CUR"),
                            db::Integer("DRC.RES"),
                            "R",
                            "Real"};
const ValueTable<double> DDC{db::Table("DDC"),
                             db::Integer("DDC.NFL"),
                             db::Text("DDC.KEY"),
                             db::Field<double>("DDC.DEF"),
                             db::Field<double>("DDC.CUR"),
                             db::Integer("DDC.RES"),
                             "D",
                             "Double prec."};
// The letter is T, as in DAGETC and DACHTC, while the table's own name has a C.
const ValueTable<std::string> DCC{db::Table("DCC"),
                                  db::Integer("DCC.NFL"),
                                  db::Text("DCC.KEY"),
                                  db::Text("DCC.DEF"),
                                  db::Text("DCC.CUR"),
                                  db::Integer("DCC.RES"),
                                  "T",
                                  "Text"};

// An array has neither an initial value nor RES, so there is nothing to reset it to.
template <class T>
struct ArrayTable {
  db::Table table;
  db::Integer NFL;
  db::Text KEY;
  db::Field<std::vector<T>> ARR;
};
const ArrayTable<int> DIA{db::Table("DIA"), db::Integer("DIA.NFL"), db::Text("DIA.KEY"), db::Integers("DIA.ARR")};
const ArrayTable<float> DRA{db::Table("DRA"), db::Integer("DRA.NFL"), db::Text("DRA.KEY"), db::Reals("DRA.ARR")};
const ArrayTable<double> DDA{db::Table("DDA"), db::Integer("DDA.NFL"), db::Text("DDA.KEY"),
                             db::Field<std::vector<double>>("DDA.ARR")};
const ArrayTable<std::string> DCA{db::Table("DCA"), db::Integer("DCA.NFL"), db::Text("DCA.KEY"),
                                  db::Texts("DCA.ARR")};

// These lengths serve both to declare the KEY fields and to cut the keys. Two value keys that
// agree in their first 16 characters are the same setting.
constexpr std::size_t valueKeyLength = 16;
constexpr std::size_t arrayKeyLength = 24;

// Searches and new rows go through these two functions, so keys are found whatever the case of
// their letters.
std::string valueKey(std::string_view key) { return StrUpperDup(key.substr(0, valueKeyLength)); }
std::string arrayKey(std::string_view key) { return StrUpperDup(key.substr(0, arrayKeyLength)); }

// 0 means that none is installed.
int installedDirectory = 0;

// The settings' directory is the current one as long as this lives.
struct SettingsScope : DirectoryScope {
  // The directory is worked out anew each time, from the unit that is current at that moment. The
  // scope has to stand before the first search in a function, since searches go to the current
  // directory.
  SettingsScope() : DirectoryScope(settingsDirectory()) {}
};

// ---- One value ----------------------------------------------------------------------------------------------------

// "DAGEIC: Attempt to get a non-existing Integer Value"
template <class T>
void reportMissing(std::string_view verb, std::string_view does, const ValueTable<T>& table, std::string_view key,
                   const T* value = nullptr) {
  // Verb and letter make up the routine's name: CH and R give DACHRC.
  std::string routine = "DA" + std::string(verb) + std::string(table.letter) + "C: ";
  MSGPUT(routine + "Attempt to " + std::string(does) + " a non-existing " + std::string(table.type) + " Value");
  constexpr bool isText = std::is_same_v<T, std::string>;
  // The runs of $ are places for what the MSGF calls below supply, in the same order: first the
  // key, then the value. A number stands behind the key, a text gets a wider line of its own.
  MSGPUT(routine + "Key: $$$$$$$$$$$$$$$$" + (value && !isText ? "   Value: $$$$$$$$$$" : ""));
  if (value && isText) MSGPUT(routine + "Value: $$$$$$$$$$$$$$$$$$$$$$$$$$$$$$$$$$$$$$$$$$");
  MSGFTX(trimEnd(key));
  if (value) {
    // For each of the four types one of these calls is compiled; the others would not suit the
    // value.
    if constexpr (isText) MSGFTX(*value);
    if constexpr (std::is_same_v<T, int>) MSGFIV(*value);
    if constexpr (std::is_same_v<T, float>) MSGFTX(REATXT(*value));
    if constexpr (std::is_same_v<T, double>) MSGFTX(DBLTXT(*value));
  }
  MSGUSE(-1);
}

template <class T>
T getValue(const ValueTable<T>& table, std::string_view key, T otherwise) {
  SettingsScope scope;
  // Reading goes by CUR alone. A missing key is reported and gives the caller's own value, but no
  // row is made for it.
  if (db::Row row = db::find(table.KEY, valueKey(key))) return row.get(table.CUR);
  reportMissing("GE", "get", table, key);
  return otherwise;
}

template <class T>
void changeValue(const ValueTable<T>& table, std::string_view key, const T& value) {
  // Only CUR changes, so DEF is still there for resetValue. An undefined key is not created but
  // reported, together with the value that was not stored.
  SettingsScope scope;
  if (db::Row row = db::find(table.KEY, valueKey(key)))
    row.put(table.CUR, value);
  else
    reportMissing("CH", "change", table, key, &value);
}

template <class T>
void resetValue(const ValueTable<T>& table, std::string_view key) {
  SettingsScope scope;
  // A reset of everything takes only the rows with RES 1, while a key given by name is reset
  // whatever its RES is. With DEF 60 and CUR 50 the row goes back to 60.
  if (trimEnd(key) == resetAll) {
    for (db::Row row : table.table)
      if (row.get(table.RES) == 1) row.put(table.CUR, row.get(table.DEF));
  } else if (db::Row row = db::find(table.KEY, valueKey(key))) {
    row.put(table.CUR, row.get(table.DEF));
  } else {
    reportMissing("RS", "reset", table, key);
  }
}

template <class T>
int defineValue(const ValueTable<T>& table, std::string_view key, const T& value, AtStart atStart) {
  SettingsScope scope;
  std::string stored = valueKey(key);
  // A setting that exists keeps its CUR and also its old DEF, and this counts as success. A
  // program can therefore define its settings at each start without losing what was changed.
  if (db::find(table.KEY, stored)) return 0;
  NewRecord made = DEDRCN(table.table.meaning().table);
  if (made.status != 0) return made.status;
  db::Row row(made.address);
  // NFL, KEY, DEF, CUR and RES make five, the fields that declareValues lists.
  row.put(table.NFL, 5);
  row.put(table.KEY, stored);
  row.put(table.DEF, value);
  row.put(table.CUR, value);
  row.put(table.RES, atStart == AtStart::reset ? 1 : 0);
  return 0;
}

// ---- Names of files -----------------------------------------------------------------------------------------------

struct ModelPlace {
  std::string folder, name;
};
// Both parts are empty until followModel sets them.
ModelPlace model;

// The member pointer says which part of model the setting takes, so this list can be constant
// while model changes.
struct FileSetting {
  std::string_view key;
  std::string ModelPlace::*follows;
};
// ofModel compares with these keys as they stand, so a new one has to be written without blanks at
// the end.
constexpr FileSetting fileSettings[] = {
    {"FIL PLO PRFX", &ModelPlace::folder}, {"FIL PLO NAME", &ModelPlace::name},
    {"FIL PRT PRFX", &ModelPlace::folder}, {"FIL PRT NAME", &ModelPlace::name},
    {"FIL RIF PRFX", &ModelPlace::folder}, {"FIL THD PRFX", &ModelPlace::folder},
    {"FIL THD NAME", &ModelPlace::name},
};

// What the setting is as long as the user sets nothing else; none for settings of other kinds.
const std::string* ofModel(std::string_view key) {
  const auto* found = std::ranges::find(fileSettings, trimEnd(key), &FileSetting::key);
  // The pointer leads into model itself, so it shows the new text after the next followModel.
  return found == std::end(fileSettings) ? nullptr : &(model.*found->follows);
}

void changeFileSetting(std::string_view key, std::string_view value, const std::string& followed) {
  SettingsScope scope;
  // The old row has to go first, because defineValue leaves an existing one as it is. If the value
  // is the followed text, no new row is made and the setting follows the model again.
  if (db::Row row = db::find(DCC.KEY, valueKey(key))) DCC.table.erase(row);
  if (value == followed || defineValue(DCC, key, std::string(value), AtStart::keep) != 0) return;
  // Its default is another text: a value that equals its default has not been set by the user.
  db::find(DCC.KEY, valueKey(key)).put(DCC.DEF, value.empty() ? "*" : "");
}

// ---- Arrays -------------------------------------------------------------------------------------------------------

template <class T>
SettingArray<T> getArray(const ArrayTable<T>& table, std::string_view key, int from, int count, int room) {
  SettingsScope scope;
  SettingArray<T> answer;
  db::Row row = db::find(table.KEY, arrayKey(key));
  if (!row) {
    answer.status = -1;
    return answer;
  }
  std::vector<T> stored = row.get(table.ARR);
  // from counts from 1, and anything lower means the beginning. With 10 values stored, from 3,
  // count 0 and room 5, first is 2 and 8 values remain; 5 are delivered and status becomes 3, the
  // number that found no room.
  int first = std::max(from, 1) - 1;
  int delivered = static_cast<int>(stored.size()) - first;
  // Starting behind the last element gives no values, but not the -1 of a missing key either.
  if (delivered <= 0) return answer;
  if (count > 0) delivered = std::min(delivered, count);
  if (delivered > room) {
    // Has to be worked out before delivered is cut. A negative room counts as 0.
    answer.status = delivered - std::max(room, 0);
    delivered = std::max(room, 0);
  }
  // stored belongs to this call alone, so its elements can be moved out instead of copied.
  auto begin = std::make_move_iterator(stored.begin() + first);
  answer.values.assign(begin, begin + delivered);
  return answer;
}

template <class T>
int putArray(const ArrayTable<T>& table, std::string_view key, std::span<const T> values, int from) {
  SettingsScope scope;
  std::string stored = arrayKey(key);
  db::Row row = db::find(table.KEY, stored);
  // The row is made before the values are looked at, so an unknown key with empty values leaves a
  // row that has only KEY and NFL filled in.
  if (!row) {
    NewRecord made = DEDRCN(table.table.meaning().table);
    if (made.status != 0) return made.status;
    row = db::Row(made.address);
    row.put(table.KEY, stored);
    row.put(table.NFL, 3);
  }
  if (values.empty()) return 0;
  int length = row.size(table.ARR);
  // An array without elements takes the values from its beginning, whatever from says.
  if (length <= 0) {
    row.put(table.ARR, values);
  } else if (from < 1 || from > length) {
    // Any number outside 1 to length appends, so a caller need not know the length to add at the
    // end.
    row.append(table.ARR, values);
  } else {
    // The array is read whole, changed and put back. With 5 elements, from 4 and 3 values, end is
    // 3 + 3 = 6: the array grows by one and elements 4 to 6 are written. Elements behind the last
    // new value stay.
    std::vector<T> whole = row.get(table.ARR);
    std::size_t end = static_cast<std::size_t>(from) - 1 + values.size();
    if (end > whole.size()) whole.resize(end);
    std::copy(values.begin(), values.end(), whole.begin() + (from - 1));
    row.put(table.ARR, std::span<const T>(whole));
  }
  return 0;
}

template <class T>
void deleteArrays(const ArrayTable<T>& table, std::string_view keyPattern) {
  SettingsScope scope;
  std::string pattern(trimEnd(arrayKey(keyPattern)));
  // The position of the first * or &. Without one find_first_of gives npos, which min turns into
  // the pattern's size; that marks a plain key, for which one search is enough.
  std::size_t wildcard = std::min(pattern.find_first_of("*&"), pattern.size());
  std::vector<db::Row> matching;
  if (wildcard == pattern.size()) {
    if (db::Row row = db::find(table.KEY, pattern)) matching.push_back(row);
  } else if (wildcard == 0) {
    // With a wildcard in front nothing is known of how the keys begin, so each row has to be
    // tried.
    for (db::Row row : table.table)
      if (PATMAT(row.get(table.KEY), pattern)) matching.push_back(row);
  } else { // keys that begin alike stand together
    // For GRA LIN* the beginning is GRA LIN, 7 characters, and the walk through the index starts
    // at the position that DSFCKY gives for it.
    std::string beginning = pattern.substr(0, wildcard);
    const db::Name::Meaning& key = table.KEY.meaning();
    int last = table.table.size();
    for (int position = DSFCKY(key.table, key.field, beginning).position; position <= last; position++) {
      db::Row row(DSADIX(key.table, key.field, JNONE, position));
      std::string stored = row.get(table.KEY);
      // A key with the right beginning that fails the rest of the pattern is passed over; the
      // first with another beginning ends the walk, as no match can follow. fit brings the key to
      // 24 characters, so that a beginning that ends in blanks is compared in full.
      if (PATMAT(stored, pattern))
        matching.push_back(row);
      else if (fit(stored, arrayKeyLength).compare(0, wildcard, beginning) != 0)
        break;
    }
  }
  // The rows are erased only after the search, because erasing during it would change the
  // positions that the loop steps through.
  for (db::Row row : matching) table.table.erase(row);
}

// ---- Their declaration --------------------------------------------------------------------------------------------

constexpr int block = 500;

template <class T>
void declareValues(const ValueTable<T>& table, FieldForm value, std::string_view description,
                   std::string_view count) {
  // DEF and CUR have the same form, since resetValue copies one to the other.
  const FieldDefinition fields[] = {
      {table.NFL, form::integer, count},
      {table.KEY, form::characterKey(valueKeyLength, block), "Identification of value"},
      {table.DEF, value, "Initial value"},
      {table.CUR, value, "Current value"},
      {table.RES, form::integer, "1: Reset to default at start. 0: Keep current"},
  };
  defineTable({table.table, description, fields});
}

template <class T>
void declareArrays(const ArrayTable<T>& table, FieldForm array, std::string_view description,
                   std::string_view count) {
  // These three fields are the 3 that putArray writes to NFL.
  const FieldDefinition fields[] = {
      {table.NFL, form::integer, count},
      {table.KEY, form::characterKey(arrayKeyLength, block), "Identification of array"},
      {table.ARR, array, "Used array"},
  };
  defineTable({table.table, description, fields});
}

} // namespace

int DAGEIC(std::string_view key, int otherwise) { return getValue(DIC, key, otherwise); }
float DAGERC(std::string_view key, float otherwise) { return getValue(DRC, key, otherwise); }
double DAGEDC(std::string_view key, double otherwise) { return getValue(DDC, key, otherwise); }
std::string DAGETC(std::string_view key, std::string_view otherwise) {
  // A file setting without a row gives the model's text; once it has a row, the text in the row
  // wins.
  if (const std::string* followed = ofModel(key); followed && !DAEXKY("TC", key)) return *followed;
  return getValue(DCC, key, std::string(otherwise));
}

void DACHIC(std::string_view key, int value) { changeValue(DIC, key, value); }
void DACHRC(std::string_view key, float value) { changeValue(DRC, key, value); }
void DACHDC(std::string_view key, double value) { changeValue(DDC, key, value); }
void DACHTC(std::string_view key, std::string_view value) {
  // A file setting may well have no row yet, which changeValue would report as missing.
  if (const std::string* followed = ofModel(key)) return changeFileSetting(key, value, *followed);
  changeValue(DCC, key, std::string(value));
}

void DARSIC(std::string_view key) { resetValue(DIC, key); }
void DARSRC(std::string_view key) { resetValue(DRC, key); }
void DARSTC(std::string_view key) { resetValue(DCC, key); }

int DADFIC(std::string_view key, int value, AtStart atStart) { return defineValue(DIC, key, value, atStart); }
int DADFRC(std::string_view key, float value, AtStart atStart) { return defineValue(DRC, key, value, atStart); }
int DADFDC(std::string_view key, double value, AtStart atStart) { return defineValue(DDC, key, value, atStart); }
int DADFTC(std::string_view key, std::string_view value, AtStart atStart) {
  return defineValue(DCC, key, std::string(value), atStart);
}

int defineSettings(std::span<const SettingDefault> defaults) {
  for (const auto& [key, value, atStart] : defaults) {
    int status = 0;
    // The variant holds one type at a time, so at most one of the tests below sets status.
    if (const int* integer = std::get_if<int>(&value)) status = DADFIC(key, *integer, atStart);
    if (const float* real = std::get_if<float>(&value)) status = DADFRC(key, *real, atStart);
    if (const double* number = std::get_if<double>(&value)) status = DADFDC(key, *number, atStart);
    if (const std::string_view* text = std::get_if<std::string_view>(&value)) status = DADFTC(key, *text, atStart);
    // putArray would write into an array that exists, so the key is looked up first; defineValue
    // does that by itself for single values. atStart has no effect on arrays.
    if (const auto* array = std::get_if<std::vector<int>>(&value); array && !DAEXKY("IA", key))
      status = DAPUIA(key, *array);
    if (const auto* array = std::get_if<std::vector<float>>(&value); array && !DAEXKY("RA", key))
      status = DAPURA(key, *array);
    // The first failure ends the loop; what was defined before it stays.
    if (status != 0) return status;
  }
  return 0;
}

void followModel(std::string_view path) {
  // Without a separator find_last_of gives npos, and adding 1 wraps round to 0: the folder is
  // empty and the whole path is the name. run/a.dat is divided into run/ and a.dat.
  const std::size_t name = path.find_last_of("/\\") + 1;
  model = {std::string(path.substr(0, name)), std::string(path.substr(name))};
  SettingsScope scope;
  // A row whose CUR still equals its DEF would hide the model's text from DAGETC, so it is erased.
  // Rows from changeFileSetting have a DEF that differs from CUR and remain.
  for (const FileSetting& setting : fileSettings)
    if (db::Row row = db::find(DCC.KEY, valueKey(setting.key)); row && row.get(DCC.CUR) == row.get(DCC.DEF))
      DCC.table.erase(row);
}

// The folder keeps its separator, so the two parts join up to the path that followModel was given.
std::string openModel() { return model.folder + model.name; }

SettingArray<int> DAGEIA(std::string_view key, int from, int count, int room) {
  return getArray(DIA, key, from, count, room);
}
SettingArray<float> DAGERA(std::string_view key, int from, int count, int room) {
  return getArray(DRA, key, from, count, room);
}
SettingArray<std::string> DAGETA(std::string_view key, int from, int count, int room) {
  return getArray(DCA, key, from, count, room);
}

int DAPUIA(std::string_view key, std::span<const int> values, int from) { return putArray(DIA, key, values, from); }
int DAPURA(std::string_view key, std::span<const float> values, int from) { return putArray(DRA, key, values, from); }
int DAPUTA(std::string_view key, std::span<const std::string> values, int from) {
  return putArray(DCA, key, values, from);
}

void DADEIA(std::string_view pattern) { deleteArrays(DIA, pattern); }
void DADERA(std::string_view pattern) { deleteArrays(DRA, pattern); }
void DADETA(std::string_view pattern) { deleteArrays(DCA, pattern); }

bool DAEXKY(std::string_view kind, std::string_view key) {
  SettingsScope scope;
  // defined() is asked first, so a table that has not been declared counts as holding nothing and
  // is not searched.
  auto holds = [](const db::Text& field, const std::string& stored) {
    return field.defined() && static_cast<bool>(db::find(field, stored));
  };
  // The first letter gives the type, the second C for a single value or A for an array.
  if (kind == "IC") return holds(DIC.KEY, valueKey(key));
  if (kind == "RC") return holds(DRC.KEY, valueKey(key));
  if (kind == "DC") return holds(DDC.KEY, valueKey(key));
  if (kind == "TC") return holds(DCC.KEY, valueKey(key));
  if (kind == "IA") return holds(DIA.KEY, arrayKey(key));
  if (kind == "RA") return holds(DRA.KEY, arrayKey(key));
  if (kind == "DA") return holds(DDA.KEY, arrayKey(key));
  if (kind == "TA") return holds(DCA.KEY, arrayKey(key));
  return false;
}

void DASDIR(int directory) { installedDirectory = directory; }

DirectoryName settingsDirectory() {
  // The number comes from DASDIR, the unit from the directory that is current now. Without an
  // installed directory DSCDIR is not asked.
  int unit = installedDirectory == 0 ? 0 : DSCDIR().unit;
  return unit == 0 ? DirectoryName{} : DirectoryName{unit, installedDirectory};
}

void DADCTB() {
  // No SettingsScope is made here, unlike in the routines that read and write, so the caller sees
  // to it that the right directory is current.
  declareValues(DIC, form::integer, "Integer value", "Number of fields in the integer value table");
  declareValues(DRC, form::real, "Real value", "Number of fields in the Real value table");
  declareValues(DDC, form::doubleReal, "Double precision value", "Number of fields in the Double prc value table");
  declareValues(DCC, form::text(settingTextLength), "Text value", "Number of fields in the Text value table");
  declareArrays(DIA, form::dynamicIntegers, "Integer array", "Number of fields in the integer array table");
  declareArrays(DRA, form::dynamicReals, "Real array", "Number of fields in the real array table");
  declareArrays(DDA, form::dynamicDoubles, "Double presicion array",
                "Number of fields in the double pres. array table");
  declareArrays(DCA, form::dynamicTexts, "Text array", "Number of fields in the text array table");
}
