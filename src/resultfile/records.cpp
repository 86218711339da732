/*
 * Reads, walks and writes the records of data groups. A group's map leads from references to a
 * pointer; measure takes the length from the first word there, and readPart fetches the words.
 * GREM73, GRST73 and GREC73 share the walk position kept in the group: `last` for the references,
 * `next` for the rest of a chain. New records get their room from CHNK73 and are filled by create
 * before the map or a chain leads to them, so a creation that fails leaves the earlier records as
 * they were.
 */
#include "resultfile/datagroups.h"

#include "base/numbers.h"
#include "base/output.h"
#include "datahandling/loglines.h"
#include "datahandling/space.h"
#include "datahandling/textitem.h"
#include "platform/files.h"
#include "resultfile/grouptypes.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <limits>
#include <utility>

using namespace results;

namespace {

std::string describe(const DataGroup& group, const References& references) {
  std::string text = " IDGR: " + group.name + "  NREF:" + integerField(group.references, 2) + "  IREF:";
  for (int i = 0; i < std::max(1, group.references); i++)
    text += integerField(references[static_cast<std::size_t>(i)], 8);
  return text;
}

// Texts in files of a solver are Latin-1, unless they are UTF-8 already.
bool isUtf8(std::string_view text) {
  std::size_t following = 0; // bytes that the present character still needs
  for (char c : text) {
    auto byte = static_cast<unsigned char>(c);
    bool continues = (byte & 0xC0) == 0x80;
    // A following byte must come exactly when one is due. Latin-1 "é" is E9, which asks for two
    // more bytes, so a blank after it settles that the text is not UTF-8.
    if (continues != (following > 0)) return false;
    if (continues)
      following--;
    else if (byte >= 0x80)
      following = byte >= 0xF0 ? 3 : byte >= 0xE0 ? 2 : 1;
  }
  return following == 0;
}

// Each byte from 80 up becomes two: E9 gives C0 | 3 = C3 and 80 | 29 = A9, in hexadecimal.
std::string fromLatin1(std::string_view text) {
  std::string converted;
  for (char c : text) {
    auto byte = static_cast<unsigned char>(c);
    if (byte < 0x80)
      converted += c;
    else
      converted += {static_cast<char>(0xC0 | byte >> 6), static_cast<char>(0x80 | (byte & 0x3F))};
  }
  return converted;
}

// What a failed transfer to or from the file is, in words. Also a read may need room, for what was written before.
std::string problemOf(int status, const std::string& otherwise) {
  if (status != dataDiscFull) return otherwise;
  return openResults()->scratch ? "The disc is full: " + usedScratchFolder() + " has no more room for scratch files."
                                : "The disc is full.";
}

// ---- Where a record holds its references

// The words, from 1, in which the references stand.
References referenceWords(const DataGroup& group) {
  // Kind 3 with one reference and kind 5 with two have other words before the last reference, so
  // the record must then have at least 3 or 6 words. Callers ignore the entries beyond the group's
  // own count.
  if (group.references == 1) return {group.kind == 3 ? 3 : 2, 0, 0};
  if (group.references == 2) return {2, group.kind == 5 ? 6 : 3, 0};
  return {2, 3, 4};
}

bool holdsReferences(const DataGroup& group, std::span<const float> record) {
  References words = referenceWords(group);
  return static_cast<int>(record.size()) >= *std::max_element(words.begin(), words.begin() + group.references);
}

// References that the record does not hold are 0.
References storedReferences(const DataGroup& group, std::span<const float> record) {
  References references{};
  References words = referenceWords(group);
  for (std::size_t i = 0; i < static_cast<std::size_t>(group.references); i++)
    if (auto word = static_cast<std::size_t>(words[i]); word <= record.size())
      references[i] = wholeNumber(record[word - 1]);
  return references;
}

// ---- Words of a record; pointer is that of its first word

int readWords(const DataGroup& group, std::int64_t pointer, std::span<float> words) {
  // Pointers count in the group's own word size. Long words pass through doubles, and `words` is
  // meaningful only when the status is 0.
  if (!group.longWords) return MARS02(fileNumber, pointer, words);
  std::vector<double> longer(words.size());
  int status = MARD02(fileNumber, pointer, longer);
  std::transform(longer.begin(), longer.end(), words.begin(), [](double word) { return static_cast<float>(word); });
  return status;
}

int writeWords(const DataGroup& group, std::int64_t pointer, std::span<const float> words) {
  if (!group.longWords) return MAWS02(fileNumber, pointer, words);
  return MAWT02(fileNumber, pointer, std::vector<double>(words.begin(), words.end()));
}

int readFailed(std::string_view routine, int status, const DataGroup& group, const References& references) {
  return fail(routine, resultReadError,
              problemOf(status, "Error reading from results file." + describe(group, references)));
}

// Pointer and length count only with status 0; a positive status means that there is no such
// record.
struct Place {
  int status = 0;
  std::int64_t pointer = 0;
  int length = 0;
};

// The record at a pointer, with its length.
Place measure(std::string_view routine, const DataGroup& group, const References& references, std::int64_t pointer) {
  Place place{0, pointer, 0};
  float first = 0.0f;
  if (int failed = readWords(group, place.pointer, std::span(&first, 1)))
    return {readFailed(routine, failed, group, references)};
  place.length = wholeNumber(first);
  // The bound by what the file holds keeps a damaged first word from making a reader reserve a
  // huge buffer.
  if (place.length <= 0 || place.length > wordsWritten(fileNumber) * elementsPerWord)
    return {fail(routine, resultRecordDamaged, "Record is empty or destroyed." + describe(group, references))};
  return place;
}

Place findRecord(std::string_view routine, const DataGroup& group, const References& references) {
  auto found = group.records.find(references);
  if (found != group.records.end()) return measure(routine, group, references, found->second);
  // With highest references {3, 5}, {4, 1} lies outside the table, while a missing {3, 4} is only
  // absent.
  for (std::size_t i = 0; i < 3; i++)
    if (references[i] < 0 || references[i] > group.highest[i]) return {resultOutsideTable};
  return {resultNoRecord};
}

// Reads words of a record from the word `first` on, at most so many.
int readPart(std::string_view routine, const DataGroup& group, const References& references, const Place& place,
             int first, int most, Record& words) {
  // Of a record of 20 words, first = 18 leaves 3; with most = 2 two are read and the answer is
  // resultCut. A negative `most` reads none.
  int left = place.length - first + 1;
  words.resize(static_cast<std::size_t>(std::clamp(left, 0, std::max(0, most))));
  if (int failed = readWords(group, place.pointer + first - 1, words))
    return readFailed(routine, failed, group, references);
  // Higher kinds are not tested: text is kept as raw bits, which may well form a NaN.
  if (group.kind <= resultKind && !std::ranges::all_of(words, [](float word) { return std::isfinite(word); }))
    return fail(routine, resultRecordDamaged, "A value is no number, or infinite." + describe(group, references));
  return left > most ? resultCut : 0;
}

// ---- Chains
//
// Records of loads may share their references. Each of them stands behind a word that points to the next one, 0 for
// the last.

std::int64_t linkBefore(const DataGroup& group, std::int64_t pointer) {
  // The link fills the whole 8-byte word before the record and is addressed in such words for both
  // precisions. With two elements a word, a single-precision record in word 10 has pointer 19, and
  // (19 - 1) / 2 gives word 9.
  return group.longWords ? pointer - 1 : (pointer - 1) / elementsPerWord;
}

// The next record of a chain, 0 behind the last one; negative when it cannot be read.
std::int64_t nextInChain(const DataGroup& group, std::int64_t pointer) {
  std::int64_t next = 0;
  if (MARI02(fileNumber, linkBefore(group, pointer), std::span(&next, 1)) != 0) return resultReadError;
  return next;
}

int writeLink(const DataGroup& group, std::int64_t pointer, std::int64_t next) {
  return MAWI02(fileNumber, linkBefore(group, pointer), std::span<const std::int64_t>(&next, 1));
}

// The last record of a chain; negative when it has none.
std::int64_t lastInChain(const DataGroup& group, std::int64_t pointer) {
  constexpr int longestChain = 1000000;
  // The limit ends the search when damaged links run in a circle.
  for (int i = 0; i < longestChain; i++) {
    std::int64_t next = nextInChain(group, pointer);
    if (next <= 0) return next < 0 ? next : pointer;
    pointer = next;
  }
  return resultReadError;
}

// ---- The order of the records

bool comesBefore(WalkOrder order, const References& a, const References& b) {
  // Comparing from the last reference backwards puts {2, 1} before {1, 2}; the plain comparison
  // puts {1, 2} first.
  if (order != WalkOrder::firstFastest) return a < b;
  return std::lexicographical_compare(a.rbegin(), a.rend(), b.rbegin(), b.rend());
}

const std::vector<References>& orderOf(DataGroup& group) {
  // The sizes tell whether the list is out of date, because enter adds references or moves a
  // pointer but takes none out. A removal paired with an addition would go unnoticed, and so would
  // a new walk order, for which GRST73 clears the list itself.
  if (group.order.size() != group.records.size()) {
    group.order.clear();
    for (const auto& [references, pointer] : group.records) group.order.push_back(references);
    std::sort(group.order.begin(), group.order.end(),
              [&](const References& a, const References& b) { return comesBefore(group.walk, a, b); });
  }
  return group.order;
}

// ---- Room for records

constexpr std::int64_t largestShared = pageWords / 4;

// Room is counted in 8-byte words, rounded up: at two elements a word, 7 single-precision numbers
// take 4. So a record begins on a word boundary, as linkBefore and releaseRoom need.
std::int64_t wordsFor(const DataGroup& group, std::int64_t length) {
  return group.longWords ? length : (length + elementsPerWord - 1) / elementsPerWord;
}

std::int64_t pointerTo(const DataGroup& group, std::int64_t word) {
  return group.longWords ? word : (word - 1) * elementsPerWord + 1;
}

// The pointer to room for a record, or a negative status. Small records share a page.
std::int64_t CHNK73(OpenResults& file, const DataGroup& group, std::int64_t length) {
  std::int64_t words = wordsFor(group, length);
  if (words > largestShared) {
    std::int64_t area = IAMI03(fileNumber, words);
    return area < 0 ? area : pointerTo(group, area);
  }
  // `roomEnd` lies one behind the page. What the old page has left is given up; it is less than
  // the record needs and so under a quarter of a page.
  if (file.roomEnd - file.roomBegin < words) {
    std::int64_t area = IAMI03(fileNumber, pageWords);
    if (area < 0) return area;
    file.roomBegin = area;
    file.roomEnd = area + pageWords;
  }
  std::int64_t word = file.roomBegin;
  file.roomBegin += words;
  return pointerTo(group, word);
}

// Gives back the room of a record that has moved, unless others lie in the same page.
void releaseRoom(const OpenResults& file, const DataGroup& group, const Place& place) {
  // Counted as in CHNK73, so that the same limit tells an area of its own from a shared page.
  // Chained records must not come here, as their area begins at the link and not at the pointer;
  // PREM73 refuses to extend them.
  std::int64_t words = wordsFor(group, place.length);
  if (!file.created || words <= largestShared) return;
  REMI03(fileNumber, group.longWords ? place.pointer : (place.pointer - 1) / elementsPerWord + 1, words);
}

int noRoom(std::string_view routine, std::int64_t status) {
  return status == spaceProtected ? fail(routine, resultProtected, "Writing is not allowed on this file.")
                                  : fail(routine, resultNoSpace, "Error in allocation of result file record.");
}

int writeFailed(std::string_view routine, int status) {
  return status == dataProtected
             ? fail(routine, resultProtected, "Writing is not allowed on this file.")
             : fail(routine, resultWriteError, problemOf(status, "Error writing to addressable results file."));
}

void enter(DataGroup& group, const References& references, std::int64_t pointer) {
  // For a record that has moved, this replaces the old pointer. `highest` only grows, which
  // findRecord and the numbering in PRES73 build on.
  group.records[references] = pointer;
  for (std::size_t i = 0; i < 3; i++) group.highest[i] = std::max(group.highest[i], references[i]);
  group.changed = true;
}

bool isReference(const DataGroup& group, const References& references) {
  return std::all_of(references.begin(), references.begin() + std::max(1, group.references),
                     [](int reference) { return reference > 0; });
}

// Writes a new record of at least `length` words; those that are not given are 0. Answers where it is, or a negative
// status.
std::int64_t create(std::string_view routine, OpenResults& file, const DataGroup& group, std::span<const float> words,
                    std::size_t length) {
  // Only chained records get a link in front, one 8-byte word long; the pointer is moved past it,
  // so that reading treats them like any others.
  std::int64_t link = group.kind != chainedKind ? 0 : group.longWords ? 1 : elementsPerWord;
  std::int64_t pointer = CHNK73(file, group, link + static_cast<std::int64_t>(std::max(length, words.size())));
  if (pointer < 0) return noRoom(routine, pointer);
  pointer += link;
  // A link of 0 marks the record as the last one; it must be there before another record leads to
  // this one.
  int status = link > 0 ? writeLink(group, pointer, 0) : 0;
  if (status == 0) status = writeWords(group, pointer, words);
  if (status == 0 && length > words.size())
    status = writeWords(group, pointer + static_cast<std::int64_t>(words.size()), Record(length - words.size()));
  return status != 0 ? writeFailed(routine, status) : pointer;
}

} // namespace

namespace results {

// Makes the key for the map: numbers the group does not use become 0, so {1, 3, 9} for two
// references finds {1, 3, 0}. A group without references goes by its first number, at least 1.
References ownReferences(const DataGroup& group, References references) {
  for (std::size_t i = static_cast<std::size_t>(std::max(1, group.references)); i < 3; i++) references[i] = 0;
  if (group.references == 0) references[0] = std::max(1, references[0]);
  return references;
}

} // namespace results

// ---- Reading

int GRES73(std::string_view name, References references, Record& record, int longest) {
  // GREM73 leaves the wanted references in `last`, against which those in the record are checked.
  // A record cut before its last reference is not checked.
  int status = GREM73(name, references, 1, longest, record);
  if (status < 0 || record.empty()) return status;
  const DataGroup& group = *findGroup(name).group;
  if (group.references == 0 || !holdsReferences(group, record) || storedReferences(group, record) == group.last)
    return status;
  return fail("GRES73", resultRecordDamaged, "Record is empty or destroyed." + describe(group, group.last));
}

int GREM73(std::string_view name, References references, int first, int most, Record& words) {
  words.clear();
  if (GlInterrupted()) return fail("GREM73", resultReadError, "Reading was interrupted.");
  auto [status, group] = findGroup(name);
  if (!group) return status;
  References own = ownReferences(*group, references);
  Place place = findRecord("GREM73", *group, own);
  if (place.status != 0) return place.status;
  // Moves the walk here and drops a chain that was being read, so GREC73 goes on behind these
  // references, also when the first word asked for proves to lie behind the record.
  group->last = own;
  group->next = 0;
  if (first < 1 || first > place.length) return resultPastRecord;
  return readPart("GREM73", *group, own, place, first, most, words);
}

int GRST73(std::string_view name, WalkOrder order) {
  auto [status, group] = findGroup(name);
  if (!group) return status;
  if (order != WalkOrder::keep && order != group->walk) {
    group->walk = order;
    group->order.clear();
  }
  // All zeros sort before any record with positive references, so the walk begins at the first.
  group->last = {};
  group->next = 0;
  return group->records.empty() ? resultEndOfGroup : 0;
}

int GREC73(std::string_view name, Record& record, int longest) {
  record.clear();
  auto [status, group] = findGroup(name);
  if (!group) return status;
  std::int64_t pointer = std::exchange(group->next, 0);
  if (pointer == 0) {
    const std::vector<References>& order = orderOf(*group);
    const WalkOrder walk = group->walk;
    const auto before = [walk](const References& a, const References& b) { return comesBefore(walk, a, b); };
    // Searching for what comes after `last` works even when no record has those references: with
    // records 1 and 3, a `last` of 0 gives 1, 1 gives 3, and 3 ends the walk.
    const auto next = std::upper_bound(order.begin(), order.end(), group->last, before);
    if (next == order.end()) {
      group->last = {};
      return resultEndOfGroup;
    }
    // Set before the reading, so the next call passes over a damaged record instead of meeting it
    // again.
    group->last = *next;
    pointer = group->records.at(*next);
  }
  Place place = measure("GREC73", *group, group->last, pointer);
  if (place.status != 0) return place.status;
  status = readPart("GREC73", *group, group->last, place, 1, longest, record);
  if (status != 0 || group->kind != chainedKind) return status;
  group->next = std::max<std::int64_t>(0, nextInChain(*group, pointer));
  return group->next > 0 ? resultMoreInChain : resultLastInChain;
}

std::vector<References> recordsOf(std::string_view name) {
  auto [status, group] = findGroup(name);
  return group ? orderOf(*group) : std::vector<References>();
}

int GTXT73(std::string_view name, References references, std::vector<std::string>& lines, int most) {
  lines.clear();
  auto [found, group] = findGroup(name);
  if (!group) return found;
  if (group->kind != textKind) return fail("GTXT73", resultTextExpected, "Impossible data group type.");
  Record record;
  int status = GRES73(name, references, record, std::numeric_limits<int>::max());
  if (status != 0) return status;
  std::size_t word = group->references == 0 ? 6 : 5;
  std::string line;
  while (static_cast<int>(lines.size()) < most && takeText(record, word, line)) lines.push_back(line);
  return 0;
}

// ---- Writing

int PRES73(std::string_view name, std::span<const float> record) {
  OpenResults* file = openResults();
  if (!file) return resultNotOpen;
  auto [found, group] = findGroup(name);
  if (found == resultNoGroup || found == resultUnknownGroup) {
    if (int status = PTAB73(name, 1)) return status;
    group = findGroup(name).group;
  }
  if (!group) return found;

  References references = storedReferences(*group, record);
  // One above the highest so far, so a further record in a group without references never meets an
  // existing one.
  if (group->references == 0) references[0] = group->highest[0] + 1;
  if (record.empty() || !isReference(*group, references))
    return fail("PRES73", resultBadReference, "Reference is zero or negative." + describe(*group, references));
  auto present = group->records.find(references);
  if (present != group->records.end() && group->kind != chainedKind) {
    logLines({"     Record is already established." + describe(*group, references)});
    return resultExists;
  }
  // A record may say that it is longer than what is given; the rest is then 0.
  auto length = static_cast<std::size_t>(std::max(0, wholeNumber(record[0])));
  // A first word of 20000 on a record of 12 words is refused, since longestRecord limits the zeros
  // to be added; with 20000 words really given it passes.
  if (length > std::max<std::size_t>(record.size(), longestRecord)) return noRoom("PRES73", resultNoSpace);
  std::int64_t pointer = create("PRES73", *file, *group, record, length);
  if (pointer < 0) return static_cast<int>(pointer);
  if (present == group->records.end()) {
    enter(*group, references, pointer);
    return 0;
  }
  // The map keeps pointing to the first record of the chain; the new one, already complete, is
  // hung on the last. Each addition therefore follows the chain from its start.
  std::int64_t last = lastInChain(*group, present->second);
  int status = last < 0 ? static_cast<int>(last) : writeLink(*group, last, pointer);
  return status != 0 ? writeFailed("PRES73", status) : 0;
}

int PREM73(std::string_view name, References references, int length, int first, std::span<const float> words) {
  OpenResults* file = openResults();
  if (!file) return resultNotOpen;
  auto [status, group] = findGroup(name);
  if (!group) return status;
  References own = ownReferences(*group, references);
  if (!isReference(*group, own))
    return fail("PREM73", resultBadReference, "Reference is zero or negative." + describe(*group, own));

  Place place = findRecord("PREM73", *group, own);
  if (place.status < 0) return place.status;
  // A record that does not exist has length 0, so any positive `length` leads to its creation
  // here, though not in a chained group; otherwise the test of `first` below answers
  // resultPastRecord.
  if (place.length < length) {
    if (group->kind == chainedKind)
      return fail("PREM73", -7353, "Data group type 5. IDGR: " + group->name + " cannot be extended by PREM73");
    Record whole;
    if (place.status == 0)
      if (int failed = readPart("PREM73", *group, own, place, 1, place.length, whole)) return failed;
    // What is added is 0. In a new record that includes the references, so the caller must write
    // them with `words`, or GRES73 can find the record damaged.
    whole.resize(static_cast<std::size_t>(length));
    whole[0] = static_cast<float>(length);
    std::int64_t pointer = create("PREM73", *file, *group, whole, whole.size());
    if (pointer < 0) return static_cast<int>(pointer);
    enter(*group, own, pointer);
    if (place.status == 0) releaseRoom(*file, *group, place);
    place = {0, pointer, length};
  }
  if (first < 1 || first > place.length) return resultPastRecord;
  auto room = static_cast<std::size_t>(place.length - first + 1);
  // With 20 words and first = 18, only 3 of 5 given words are written and resultCut says so.
  // Writing from word 1 replaces the length as well.
  if (int failed = writeWords(*group, place.pointer + first - 1, words.first(std::min(room, words.size()))))
    return writeFailed("PREM73", failed);
  return words.size() > room ? resultCut : 0;
}

// ---- Words

int wholeNumber(float word) {
  if (std::isnan(word)) return 0;
  constexpr int largest = std::numeric_limits<int>::max();
  // In double because the largest int, 2147483647, has no exact float. 3e9 becomes that number; a
  // NaN is sorted out before, as clamp would let it through to the cast.
  double nearest = std::round(static_cast<double>(word));
  return static_cast<int>(std::clamp(nearest, -static_cast<double>(largest) - 1.0, static_cast<double>(largest)));
}

void putText(Record& record, std::string_view text) {
  // The bits are kept, not the value, so such a word means nothing as a number.
  for (std::int32_t word : TXWD00(text)) record.push_back(std::bit_cast<float>(word));
}

bool takeText(std::span<const float> record, std::size_t& word, std::string& text) {
  if (word < 1 || word > record.size()) return false;
  constexpr std::size_t longestItem = 255;
  std::vector<std::int32_t> item;
  for (float value : record.subspan(word - 1, std::min(longestItem, record.size() - word + 1)))
    item.push_back(std::bit_cast<std::int32_t>(value));
  std::optional<std::string> found = TXWD00(item);
  if (!found) return false;
  text = isUtf8(*found) ? *found : fromLatin1(*found);
  word += itemWords(item);
  return true;
}
