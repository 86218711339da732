/*
 * Deletes a named control row together with the data rows whose addresses it holds. A fixed list
 * ties the accepted words to a table, its key field and, where there are any, the data rows.
 * RSDELF walks that list, looks the name up under the fitting entries and erases the first row
 * found. For kinds with a numbering setting it then counts that setting down.
 */
#include "application/data/deletion.h"

#include "application/data/tables.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/tables.h"
#include "support/messages/messages.h"

namespace {

// rows and data are either both set or both null, so RSDELF tests rows alone.
struct Kind {
  std::string_view name; // "*" at the end: any that begins so
  const db::Table& table;
  const db::Text& key;
  const db::Integers* rows; // with the addresses of its data rows,
  const db::Table* data;    // which are in this table
  std::string_view highest; // the setting with the highest number given to one of that kind
};
// Order counts where two entries share a word: a WAV-SPC name is looked up in FUN first, and in
// DWC only when FUN has none.
const Kind kinds[] = {
    {"RESPONSE", LTC::table, LTC::NAM, &LTC::LTD, &LTD::table, {}},
    {"SLAMMING", LTC::table, LTC::NAM, &LTC::LTD, &LTD::table, {}},
    {"RES-SPC-CROSS", FUN::table, FUN::NAM, nullptr, nullptr, "MAX_CO_SPEC"},
    {"RES-SPC-AUTO", FUN::table, FUN::NAM, nullptr, nullptr, "MAX_RE_SPEC"},
    {"SHO-TRM-RESP", FUN::table, FUN::NAM, nullptr, nullptr, {}},
    {"WAV-SPC*", FUN::table, FUN::NAM, nullptr, nullptr, {}},
    {"WAV-SPC*", DWC::table, DWC::NAM, &DWC::WFD, &DWF::table, {}}, // directional ones
    {"RES-VAR*", TRC::table, TRC::NAM, &TRC::TFD, &TRD::table, {}},
    {"SPEC-POINT", SPP::table, SPP::NAM, nullptr, nullptr, {}},
    {"WORK-ANALY", WAC::table, WAC::NAM, &WAC::WAD, &WAD::table, {}},
    {"FAT-CALC", FAC::table, FAC::NAM, &FAC::FAD, &FAD::table, {}},
};

bool fits(const Kind& kind, std::string_view name) {
  const bool anyEnd = kind.name.ends_with('*');
  return anyEnd ? name.starts_with(kind.name.substr(0, kind.name.size() - 1)) : name == kind.name;
}

void lowerHighest(std::string_view setting) {
  const int directory = DSCDIR().directory;
  const int highest = DAGEIA(setting, directory, 1).first() - 1;
  DAPUIA(setting, std::span(&highest, 1), directory);
}

} // namespace

int RSDELF(std::string_view name, std::string_view kindName) {
  bool isKind = false;
  for (const Kind& kind : kinds) {
    if (!fits(kind, kindName)) continue;
    isKind = true;
    const db::Row control = kind.key.defined() ? db::find(kind.key, name) : db::Row();
    if (!control) continue;
    // The data rows go first, while the control row can still be read for their addresses.
    if (kind.rows)
      for (int address : control.get(*kind.rows)) kind.data->erase(db::Row(address));
    kind.table.erase(control);
    if (!kind.highest.empty()) lowerHighest(kind.highest);
    return 0;
  }
  // The word fitted an entry but no row had the name, which is no error worth a message.
  if (isKind) return 1;
  MSGPUT("RSDELF called with illegal type:");
  MSGAPP(1, kindName);
  MSGUSE(5);
  return -1;
}
