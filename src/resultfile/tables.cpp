/*
 * Keeps the pointer tables of a results file: a header with name, code and extents for each data
 * group, followed by one pointer per combination of references. CSEL73 finds the PTAB table of a
 * superelement through the RESULTS control records and registers the groups it lists, without
 * their records. readTable loads the pointers of one group into memory when it is called.
 * completeFile goes the other way: new tables for the changed groups, a new PTAB over all groups,
 * and last the control record that leads there. Both directions share the groups in OpenResults.
 */
#include "resultfile/datagroups.h"

#include "base/text.h"
#include "datahandling/space.h"
#include "datahandling/textitem.h"
#include "resultfile/grouptypes.h"
#include "support/messages/remarks.h"

#include <algorithm>
#include <cstring>
#include <limits>

namespace results {

namespace {

constexpr std::string_view sectionName = "PTAB";
constexpr std::int64_t mostEntries = 2147300000;

std::int64_t product(const std::array<std::int64_t, 3>& extents) { return extents[0] * extents[1] * extents[2]; }

// The entry of a record in its table.
std::int64_t entryOf(const DataGroup& group, const References& r, const std::array<std::int64_t, 3>& extents) {
  // The last reference runs fastest, and entries count from 1. With extents {2, 3, 4} the
  // references {2, 1, 3} give (3 * 1 + 0) * 4 + 3 = 15.
  if (group.references < 2) return r[0];
  if (group.references == 2) return extents[1] * (r[0] - 1) + r[1];
  return (extents[1] * (r[0] - 1) + (r[1] - 1)) * extents[2] + r[2];
}

// Inverse of entryOf; references that the group does not have become 0. With extents {2, 3, 4},
// entry 15 leaves a rest of 14, and 14 / 4 / 3 + 1 = 2, 14 / 4 % 3 + 1 = 1, 14 % 4 + 1 = 3. The
// extents must be above 0 for the divisions, which holds in readTable because a table with a zero
// extent has no entries.
References referencesOf(const DataGroup& group, std::int64_t entry, const std::array<std::int64_t, 3>& extents) {
  auto asInt = [](std::int64_t value) { return static_cast<int>(value); };
  if (group.references < 2) return {asInt(entry), 0, 0};
  std::int64_t rest = entry - 1;
  if (group.references == 2) return {asInt(rest / extents[1] + 1), asInt(rest % extents[1] + 1), 0};
  return {asInt(rest / extents[2] / extents[1] + 1), asInt(rest / extents[2] % extents[1] + 1),
          asInt(rest % extents[2] + 1)};
}

// The records of a table that cannot be read are as if they had never been there: the user must know.
int failTable(int status, const std::string& text) {
  remark(Severity::warning, "The results interface file is damaged. Results may be missing.");
  return fail("CSEL73", status, text);
}

// ---- Headers

struct Header {
  std::string name;
  int code = 0;
  std::int64_t highest = 0; // reference 1
  StoredTable table;
};

// Answers nothing unless the words at the address look like a header, for readSection also tries
// values that are no address. Behind the name come length, code and origin of the table, then
// pairs of highest reference and extent.
std::optional<Header> readHeader(std::int64_t address) {
  std::int64_t last = wordsWritten(fileNumber) * elementsPerWord;
  if (address < 1 || address > last) return std::nullopt;
  // With short integers an address counts elements, otherwise words; address 1 is element 1 either
  // way.
  std::int64_t element = hasShortIntegers(fileNumber) ? address : (address - 1) * elementsPerWord + 1;
  if (element + 8 > last) return std::nullopt;
  std::array<std::int32_t, 6> item{};
  if (MARS02(fileNumber, element, std::span(item)) != 0) return std::nullopt;
  std::optional<std::string> name = TXWD00(item);
  if (!name || name->empty()) return std::nullopt;

  std::int64_t behindName = address + static_cast<std::int64_t>(itemWords(item));
  std::array<std::int64_t, 9> words{};
  if (MARI02(fileNumber, behindName, std::span(words).first(1)) != 0) return std::nullopt;
  std::int64_t length = words[0];
  if (length < 5 || length > 9) return std::nullopt;
  if (MARI02(fileNumber, behindName, std::span(words).first(static_cast<std::size_t>(length))) != 0)
    return std::nullopt;

  auto [L, code, table, highest, extent, highest2, extent2, highest3, extent3] = words;
  if (code < 0 || code > 999 || code % 10 > 3 || table < 0) return std::nullopt;
  Header header{*name, static_cast<int>(code), highest, {table, {extent, 1, 1}}};
  int references = header.code % 10;
  // A header of 5 words has its extents packed into one number: 1200345 is 12 and 345, and with
  // three references 4056789 is 4, 56 and 789. A longer one has a pair for each reference.
  if (references == 2)
    header.table.extents = length == 5 ? std::array<std::int64_t, 3>{extent / 100000, extent % 100000, 1}
                                       : std::array<std::int64_t, 3>{extent, extent2, 1};
  if (references == 3)
    header.table.extents = length == 5
                               ? std::array<std::int64_t, 3>{extent / 1000000, extent / 1000 % 1000, extent % 1000}
                               : std::array<std::int64_t, 3>{extent, extent2, extent3};
  if (references < 2) header.table.extents[0] = highest;
  return header;
}

// Writes the header and the table of a data group to a new area, and answers where the header is or a negative status.
std::int64_t PHED73(std::string_view name, int code, int references, const std::array<std::int64_t, 3>& extents,
                    StoredTable& table) {
  std::vector<std::int32_t> item = TXWD00(fitBytes(name, 8));
  std::vector<std::int64_t> words(item.size());
  std::memcpy(words.data(), item.data(), item.size() * sizeof item[0]);
  auto [first, second, third] = extents;
  // Each extent behind the first must fit into its digits, five with two references and three with
  // three, or readHeader could not take the number apart. A single extent is stored as it is, at
  // any size.
  bool packed = references < 2 || (references == 2 && first <= 21473 && second <= 99999) ||
                (references == 3 && first <= 2147 && second <= 999 && third <= 999);
  std::int64_t length = packed ? 5 : 3 + 2 * references;
  std::int64_t size = static_cast<std::int64_t>(words.size()) + length;
  // One word more than header and entries need: the word at the origin is no entry, the first
  // entry is at origin + 1.
  std::int64_t address = IAMI03(fileNumber, size + product(extents) + 1);
  if (address < 0) return fail("PHED73", -7313, "Error in allocation of pointer table.");
  table = {address + size, extents};

  words.insert(words.end(), {length, code, table.origin});
  if (packed) {
    std::int64_t both = references == 3   ? 1000000 * first + 1000 * second + third
                        : references == 2 ? 100000 * first + second
                                          : first;
    words.insert(words.end(), {both, both});
  } else {
    for (int i = 0; i < references; i++) {
      auto extent = extents[static_cast<std::size_t>(i)];
      words.insert(words.end(), {extent, extent});
    }
  }
  // The zeros mean "no record" to the readers, so callers write only the pointers they have.
  if (MAWI02(fileNumber, address, words) != 0 || MDCI02(fileNumber, table.origin, product(extents) + 1, 0) != 0)
    return fail("PHED73", resultTableWriteError, "Error writing to pointer table.");
  return address;
}

// ---- Sections

// What a control record RESULTS says. Programs differ in the place of its pointer: it is the one that finds PTAB.
struct Section {
  int superelement = 0;
  Header header;
};

std::optional<Section> readSection(const ControlRecord& record) {
  const std::vector<std::int32_t>& values = record.values;
  // completeFile puts the address at place 2, low half first. Each value is tried alone, then
  // joined with the one behind it, and the first that leads to a header named PTAB wins. The
  // superelement is the value before the address, or 1 when the address is at place 1.
  for (std::size_t place : {2u, 3u, 1u}) {
    if (place >= values.size()) continue;
    std::vector<std::int64_t> addresses = {values[place]};
    if (place + 1 < values.size()) addresses.push_back(joinHalves(values[place], values[place + 1]));
    for (std::int64_t address : addresses)
      if (std::optional<Header> header = readHeader(address); header && header->name == sectionName)
        return Section{place > 1 ? values[place - 1] : 1, *header};
  }
  return std::nullopt;
}

// Data groups that describe the whole file.
bool isCommon(const std::string& name) { return name == "HIERARCH" || name == "HSUPTRAN" || name == "HSUPSTAT"; }

int addGroup(OpenResults& file, std::int64_t address) {
  std::optional<Header> header = readHeader(address);
  if (!header) {
    failTable(resultTableDamaged, "Pointer table header is empty or destroyed.");
    return 0; // the other data groups can still be read
  }
  // The first group of a name wins, so the common groups that selectSection left in place keep the
  // records already loaded.
  for (const DataGroup& group : file.groups)
    if (group.name == header->name) return 0;
  if (file.groups.size() == mostGroups)
    return fail("CSEL73", resultTooManyGroups, "Maximum number of Pointer tables exceeded.");
  DataGroup& group = file.groups.emplace_back();
  group.name = header->name;
  // Code 213 means 3 references, kind 1 and long words. PTCL73 puts it together again as 200 + 10
  // * 1 + 3.
  group.references = header->code % 10;
  group.kind = header->code / 10 % 10;
  group.longWords = header->code >= 200;
  group.header = address;
  group.unread = header->table;
  return 0;
}

int selectSection(OpenResults& file, const Section& section) {
  std::erase_if(file.groups, [](const DataGroup& group) { return !isCommon(group.name); });
  file.found = nullptr;
  std::vector<std::int64_t> headers(
      static_cast<std::size_t>(std::max<std::int64_t>(0, section.header.highest) % 8192));
  if (section.header.table.origin < 1 || MARI02(fileNumber, section.header.table.origin + 1, std::span(headers)) != 0)
    return fail("CSEL73", resultTableReadError, "Error reading pointer table.");
  // Entries of 0 are unused. A damaged header does not end the loop, since addGroup answers 0 for
  // it, but too many groups do.
  for (std::int64_t address : headers)
    if (address > 0)
      if (int status = addGroup(file, address)) return status;
  file.superelement = section.superelement;
  return 0;
}

// ---- Completing a file

// Moves the table of a data group to the file.
int PTCL73(DataGroup& group) {
  std::array<std::int64_t, 3> extents{1, 1, 1};
  // A reference that was never used counts as 1, so that it leaves the product alone. The product
  // is compared in doubles because three large extents can overflow 64 bits.
  for (std::size_t i = 0; i < 3; i++) extents[i] = std::max(1, group.highest[i]);
  if (static_cast<double>(extents[0]) * static_cast<double>(extents[1]) * static_cast<double>(extents[2]) >
      static_cast<double>(mostEntries))
    return fail("PTCL73", -7335, "Maximum reference value exceeded. IDGR: " + group.name);
  StoredTable table;
  int code = (group.longWords ? 200 : 0) + 10 * group.kind + group.references;
  std::int64_t header = PHED73(group.name, code, group.references, extents, table);
  if (header < 0) return static_cast<int>(header);
  // Only records in memory reach the new table, so a table that is still unread must go through
  // readTable before its group is changed.
  for (const auto& [references, pointer] : group.records)
    if (MAWI02(fileNumber, table.origin + entryOf(group, references, extents), std::span(&pointer, 1)) != 0)
      return fail("PTCL73", resultTableWriteError, "Error writing to pointer table.");
  group.header = header;
  group.changed = false;
  return 0;
}

} // namespace

int readTable(DataGroup& group) {
  if (!group.unread) return 0;
  StoredTable table = *group.unread;
  std::int64_t room = wordsWritten(fileNumber) * (hasShortIntegers(fileNumber) ? elementsPerWord : 1) - table.origin;
  std::int64_t entries = 1;
  for (std::int64_t extent : table.extents) {
    // Dividing the room keeps the product from overflowing. With room for 100 and extents 10 and
    // 20, the second pass finds 10 > 100 / 20 and refuses the table. An extent of 0 passes and
    // leaves nothing to read.
    if (extent < 0 || extent > std::numeric_limits<int>::max() || (extent > 0 && entries > room / extent))
      return failTable(resultTableDamaged, "Pointer table is empty or corrupted, IDGR: " + group.name);
    entries *= extent;
  }
  constexpr std::int64_t piece = 65536;
  std::vector<std::int64_t> pointers;
  for (std::int64_t done = 0; done < entries; done += piece) {
    pointers.resize(static_cast<std::size_t>(std::min(piece, entries - done)));
    if (table.origin < 1 || MARI02(fileNumber, table.origin + done + 1, std::span(pointers)) != 0)
      return failTable(resultTableReadError, "Error reading from pointer table. IDGR: " + group.name);
    for (std::size_t i = 0; i < pointers.size(); i++) {
      if (pointers[i] <= 0) continue;
      if (pointers[i] > wordsWritten(fileNumber) * elementsPerWord)
        return failTable(resultTableDamaged, "Pointer table is empty or corrupted, IDGR: " + group.name);
      References references = referencesOf(group, done + static_cast<std::int64_t>(i) + 1, table.extents);
      group.records[references] = pointers[i];
      // PTCL73 takes the extents of the next table from these, so they must cover every record
      // loaded.
      for (std::size_t r = 0; r < 3; r++) group.highest[r] = std::max(group.highest[r], references[r]);
    }
  }
  // Reset only after the last piece: after a failure the next call starts over and stores the same
  // records under the same references.
  group.unread.reset();
  return 0;
}

int completeFile(OpenResults& file) {
  bool changed = false;
  for (DataGroup& group : file.groups) {
    if (!group.changed) continue;
    if (int status = PTCL73(group)) return status;
    changed = true;
  }
  if (!changed) return 0;

  StoredTable table;
  auto count = static_cast<std::int64_t>(file.groups.size());
  std::int64_t header = PHED73(sectionName, 1, 1, {count, 1, 1}, table);
  if (header < 0) return static_cast<int>(header);
  std::vector<std::int64_t> headers;
  // Unchanged groups are listed with the header they already have, since the new PTAB replaces the
  // old one as a whole.
  for (const DataGroup& group : file.groups) headers.push_back(group.header);
  if (MAWI02(fileNumber, table.origin + 1, headers) != 0)
    return fail("PTCL73", resultTableWriteError, "Error writing to pointer table.");

  // The record goes where the last one of this superelement was, else in place of the end of the records.
  int superelement = std::max(1, file.superelement);
  auto low = static_cast<std::int32_t>(header & 0xffffffff);
  // The address is split into halves that readSection joins again: 4294967301 becomes 5 and 1.
  std::vector<std::int32_t> body = {5, superelement, low, static_cast<std::int32_t>(header >> 32), 0};
  for (const ControlRecord& record : controlRecords(fileNumber)) {
    // Only a record of the same size can be overwritten; a longer one would run into what follows
    // it.
    bool ours = record.tag == "RESULTS" && record.values.size() == body.size() && record.values[1] == superelement;
    if (!ours && record.tag != "IEND") continue;
    std::vector<std::int32_t> elements = TXWD00(fitBytes("RESULTS", 8));
    elements.insert(elements.end(), body.begin(), body.end());
    // The new record takes the place of IEND, so another IEND has to follow, or the records would
    // have no end.
    if (!ours) {
      std::vector<std::int32_t> end = TXWD00(fitBytes("IEND", 8));
      elements.insert(elements.end(), end.begin(), end.end());
      elements.insert(elements.end(), {5, 0, 0, 0, 0});
    }
    return MAWS02(fileNumber, record.element, std::span<const std::int32_t>(elements));
  }
  return fail("CLOS73", resultCloseError, "Error closing result file.");
}

} // namespace results

int CSEL73(int superelement, int* selected) {
  using namespace results;
  OpenResults* file = openResults();
  if (!file) return resultNotOpen;
  // A superelement that is already selected needs no reading, while 0 reads the sections again
  // each time.
  if (superelement == 0 || superelement != file->superelement) {
    std::vector<Section> sections;
    for (const ControlRecord& record : controlRecords(fileNumber))
      if (record.tag == "RESULTS")
        if (std::optional<Section> section = readSection(record)) sections.push_back(*section);
    auto found = std::find_if(sections.begin(), sections.end(),
                              [&](const Section& section) { return section.superelement == superelement; });
    // A file with one superelement of another number is read as if it were the first.
    if (found == sections.end() && superelement <= 1) found = sections.begin();
    // Checked after the fallback, because without sections begin is also end. A file without
    // results goes through fail; a number that is merely absent is just answered with its status.
    if (found == sections.end())
      return sections.empty() ? fail("CSEL73", resultNoResults, "Superelement result data not found.")
                              : resultNoSuperelement;
    if (int status = selectSection(*file, *found)) return status;
  }
  if (selected) *selected = file->superelement;
  return 0;
}
