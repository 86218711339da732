/*
 * Keeps one log of record addresses for each table and answers every caller from the position its
 * mark had reached. Logging starts with the first changesSince for a table; until then add drops
 * what it gets. Positions run on through `forgotten` when a full log is emptied, so an older mark
 * is recognised as too old.
 */
#include "database/changes.h"

#include "database/block.h"
#include "database/directory.h"

#include <algorithm>
#include <cstdlib>

namespace ds {
namespace {

// Reading a table anew costs less than going through more changes than these.
constexpr std::size_t mostChanges = 1000;

} // namespace

void TableChanges::add(RecordAddress record) {
  if (!followed) return;
  // Once a caller was told, its mark stands behind this last entry, so the same record has to be
  // entered again to be seen.
  if (!told && !records.empty() && records.back() == record) return; // many fields of one row
  if (records.size() == mostChanges) {
    forgotten += static_cast<std::int64_t>(records.size());
    records.clear();
  }
  records.push_back(record);
  told = false;
}

} // namespace ds

RowChanges changesSince(ChangeMark& mark, const db::Name& table) {
  const int number = table.meaning().table;
  ds::TableChanges& log = ds::current().changesOf(number);
  // With 1000 forgotten, a mark at 990 gives -10 and the whole table is read; one at 1000 gives 0
  // and has missed nothing.
  const std::int64_t known = mark.serial == directorySerial() && log.followed ? mark.count - log.forgotten : -1;
  log.followed = log.told = true;
  mark = {directorySerial(), log.forgotten + static_cast<std::int64_t>(log.records.size())};

  RowChanges changes;
  if (known < 0) {
    changes.all = true;
    for (const db::Row row : db::RowsInOrder(number)) changes.made.push_back(row);
    return changes;
  }
  for (auto at = static_cast<std::size_t>(known); at < log.records.size(); at++) {
    const db::Row row(std::abs(log.records[at]));
    const auto made = std::ranges::find(changes.made, row);
    if (log.records[at] < 0) {
      if (made != changes.made.end()) changes.made.erase(made);
      changes.gone.push_back(row);
    } else if (made == changes.made.end()) {
      changes.made.push_back(row);
    }
  }
  return changes;
}
