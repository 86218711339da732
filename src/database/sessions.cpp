// sessions.cpp
//
// The table ADM: who opened this database, when, and with which program. One row for each time.

#include "database/define.h"
#include "database/settings.h"
#include "database/store.h"
#include "support/text/text.h"
#include "support/utilities/dates.h"
#include "support/utilities/files.h"

namespace {

namespace ADM {
const db::Table table("ADM");
const db::Integer INX("ADM.INX");
const db::Text APN("ADM.APN");
const db::Integer DBV("ADM.DBV");
const db::Text APV("ADM.APV");
const db::Text DSV("ADM.DSV");
const db::Text USR("ADM.USR");
const db::Text DTA("ADM.DTA");
const db::Text DTE("ADM.DTE");
const db::Text TTL("ADM.TTL");
} // namespace ADM

const FieldDefinition fields[] = {
    {ADM::INX, form::integerKey(100), "Session index"},
    {ADM::APN, form::characterKey(16, 100), "Application name"},
    {ADM::DBV, form::integer, "Application data structure version"},
    {ADM::APV, form::text(16), "Application version identification"},
    {ADM::DSV, form::text(16), "Version id of file handling system (DS)"},
    {ADM::USR, form::text(72), "User names"},
    {ADM::DTA, form::text(24), "Database access date"},
    {ADM::DTE, form::text(24), "Database exit date"},
    {ADM::TTL, form::text(72), "Database title"},
};

std::string now() { return UTDATE() + " " + UTTIME(); }

DatabaseSession read(db::Row row) {
  return {row.get(ADM::APN), row.get(ADM::APV), row.get(ADM::DBV), row.get(ADM::TTL)};
}

void add(int index, const DatabaseSession& session) {
  db::Row row = ADM::table.create();
  if (!row) return; // the database has said so
  row.put(ADM::INX, index);
  row.put(ADM::DBV, session.dataVersion);
  row.put(ADM::APN, session.application);
  row.put(ADM::APV, session.version);
  row.put(ADM::DSV, INTTXT(DSPARM().version));
  row.put(ADM::USR, UTUSER());
  row.put(ADM::DTA, now());
  // Only EXIT puts a date over this text, so a row that still has it belongs to a session that did
  // not end with EXIT.
  row.put(ADM::DTE, "*** NOT CLOSED ***");
  row.put(ADM::TTL, session.title);
}

} // namespace

void DADADM() { defineTable({ADM::table, "Data Base Administration", fields}); }

// INIT writes row 1 and is refused when there is a row; the other actions need one. CHANGE adds a
// row from the caller's session, ENTER copies the last row into session and adds a row with the
// same data, LAST only copies, and EXIT only dates the last row.
int DACADM(std::string_view action, DatabaseSession& session) {
  if (!ADM::table.defined()) return -1;
  db::Row last(DSADAD(ADM::table.meaning().table, JALLPV, JNOADR));
  if (action == "INIT") {
    if (last) return -2;
    add(1, session);
    return 0;
  }
  // Tested before the missing row, so an unknown action gives -4 in an empty table too.
  if (action != "CHANGE" && action != "ENTER" && action != "LAST" && action != "EXIT") return -4;
  if (!last) return -3;
  if (action == "EXIT") {
    last.put(ADM::DTE, now());
    return 0;
  }
  // session has to be filled before add uses it, as ENTER does both. With 7 in the last INX the
  // new row gets 8.
  if (action != "CHANGE") session = read(last);
  if (action != "LAST") add(last.get(ADM::INX) + 1, session);
  return 0;
}
