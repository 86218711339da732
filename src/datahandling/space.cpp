/*
 * Hands out and takes back areas of whole pages, working on the SpaceAccount of an open file. The
 * public routines differ in name and unit only: allocate and release turn pointers and counts into
 * words, change the account and mark the file as changed. storedAccount and readAccount carry the
 * account to and from its ten words, and of the free areas only the highest makes that trip. Areas
 * are half-open throughout: the end is the first word behind them.
 */
#include "datahandling/space.h"

#include "base/numbers.h"
#include "datahandling/datafiles.h"
#include "datahandling/loglines.h"
#include "datahandling/openfile.h"

#include <algorithm>
#include <string>
#include <string_view>

namespace {

constexpr int accountKept = 1;
constexpr int accountProtected = 3;
constexpr int notHandedOut = 1;
constexpr int noRoom = -3;

std::string number(std::int64_t value, int width) { return integerField(value, width); }

// Rounds up: 1 and 1024 words give 1024, 1025 give 2048.
std::int64_t wholePages(std::int64_t words) { return (words + pageWords - 1) / pageWords * pageWords; }
// Words count from 1, so pages start at 1, 1025, 2049 and so on.
bool startsPage(std::int64_t word) { return word > 0 && (word - 1) % pageWords == 0; }

int fail(std::string_view routine, int status, int file, const std::string& arguments) {
  logLines({"", " *** ERROR RETURN FROM " + std::string(routine) + " ***",
            "     ERROR FLAG =" + number(status, 5) + "  IFILE=" + number(file, 5) + arguments});
  return status;
}

// ---- Handing out

// The highest free area comes first, then the lowest one that is large enough, then the end of the used space.
std::int64_t take(SpaceAccount& account, std::int64_t size) {
  auto fits = [&](const auto& area) { return area.second - area.first >= size; };
  auto area = account.free.end();
  // The map is sorted by first word, so its last entry is the highest area; stepping back from
  // end() reaches it.
  if (!account.free.empty() && fits(*account.free.rbegin()))
    --area;
  else
    area = std::find_if(account.free.begin(), account.free.end(), fits);
  if (area != account.free.end()) {
    auto [begin, end] = *area;
    account.free.erase(area);
    // The request gets the lower part. From a free area 1025 to 4097, a request of 1024 words
    // returns 1025 and leaves 2049 to 4097 free.
    if (begin + size < end) account.free[begin + size] = end;
    return begin;
  }
  // limit is itself a word that the file cannot have, so an area may end exactly there.
  if (account.limit - size < account.end) return noRoom;
  std::int64_t begin = account.end;
  account.end += size;
  return begin;
}

// unit: how many of what the caller counts lie in a word.
std::int64_t allocate(std::string_view routine, int number_, std::int64_t count, std::int64_t unit) {
  std::string arguments = "  NW=" + number(count, 8);
  // The file number is tested before openFile is asked, and the bound on count keeps the sums
  // below far from overflow.
  if (number_ < 1 || number_ > mostDataFiles || count <= 0 || count > mostWords * unit)
    return fail(routine, dataArgument, number_, arguments);
  OpenFile* file = openFile(number_);
  // A file that is not open, or has no account, is answered like a full one, without a line in the
  // log.
  if (!file || file->account.state <= 0) return noRoom;
  if (file->account.state == accountProtected) {
    fail(routine, spaceProtected, number_, arguments);
    logLines({"     File is protected against writing. IFILE=" + number(number_, 5)});
    return spaceProtected;
  }
  // For 2049 elements at two to a word this gives 1025 words, hence two pages.
  std::int64_t word = take(file->account, wholePages((count - 1) / unit + 1));
  if (word < 0) return word;
  file->changed = true;
  // Back to the caller's unit: word 2049 is element 4097 when two elements share a word.
  return (word - 1) * unit + 1;
}

// ---- Taking back

int release(std::string_view routine, int number_, std::int64_t pointer, std::int64_t count, std::int64_t unit) {
  OpenFile* file = openFile(number_);
  std::int64_t begin = (pointer - 1) / unit + 1;
  // The pointer must be the first element of a word that starts a page: element 4097 passes as
  // word 2049, while 4098 lies inside that word and is refused.
  if (!file || file->account.state <= 0 || pointer <= 0 || (pointer - 1) % unit != 0 || !startsPage(begin) ||
      count <= 0 || count > mostWords * unit) {
    fail(routine, dataArgument, number_, " IP=" + number(pointer, 15) + " NW=" + number(count, 10));
    logLines({"     DUMP OF ALLOCATION ACCOUNT OF FILE" + number(number_, 5) + " IS ATTEMPTED"});
    ALDP03(number_);
    return dataArgument;
  }
  SpaceAccount& account = file->account;
  std::int64_t end = begin + wholePages((count - 1) / unit + 1);
  // Free areas are sorted and never overlap, so only the first one at or behind begin and the one
  // before it can collide with or touch the returned area.
  auto after = account.free.lower_bound(begin);
  auto before = after == account.free.begin() ? account.free.end() : std::prev(after);
  bool overlaps =
      (after != account.free.end() && after->first < end) || (before != account.free.end() && before->second > begin);
  // Giving back an area that is already free ends here, before anything has changed.
  if (overlaps || begin < account.lowest || end > account.end) return notHandedOut;

  // Neighbours are merged so that no two free areas touch. Erasing one map entry leaves the
  // iterator to the other valid.
  if (after != account.free.end() && after->first == end) {
    end = after->second;
    account.free.erase(after);
  }
  if (before != account.free.end() && before->second == begin) {
    begin = before->first;
    account.free.erase(before);
  }
  // An area at the end of the used space shortens that space instead of becoming free. With 1025
  // to 2049 free and end at 4097, giving back 2049 to 4097 first joins the two, then sets end to
  // 1025.
  if (end == account.end)
    account.end = begin;
  else
    account.free[begin] = end;
  file->changed = true;
  return 0;
}

} // namespace

SpaceAccount newAccount() {
  // The first page belongs to the control records, so areas begin at word 1025.
  return {.state = accountKept, .end = pageWords + 1, .limit = mostWords + 1, .lowest = pageWords + 1, .free = {}};
}

std::array<std::int64_t, 10> storedAccount(const SpaceAccount& account) {
  constexpr std::int64_t listPlace = 1022; // the word of the file for the list of the other free areas
  auto [begin, end] = account.free.empty() ? std::pair<const std::int64_t, std::int64_t>() : *account.free.rbegin();
  return {account.state, 0, begin, end, account.end, account.limit, account.lowest, listPlace, 0, 0};
}

SpaceAccount readAccount(const std::array<std::int64_t, 10>& stored, std::int64_t written) {
  SpaceAccount account = newAccount();
  auto [state, saved, begin, end, used, limit, lowest, list, spare1, spare2] = stored;
  // An account with state 0 makes allocate and release refuse the file.
  if (state <= 0) return {};
  bool sound =
      startsPage(used) && startsPage(lowest) && lowest > pageWords && used >= lowest && used <= account.limit;
  if (!sound) {
    // Without a believable account, everything up to the last written page counts as used: 3000
    // written words put the end at 3073, so no written word is handed out anew.
    account.end = std::max(account.end, wholePages(written) + 1);
    return account;
  }
  account.end = used;
  account.lowest = lowest;
  // The area must end before the used space does, as release guarantees. One that fails a test is
  // left out and merely stays counted as used.
  if (startsPage(begin) && startsPage(end) && begin >= lowest && begin < end && end < used) account.free[begin] = end;
  return account;
}

std::int64_t IAMI03(int file, std::int64_t count) { return allocate("IAMI03", file, count, 1); }
std::int64_t IAMS03(int file, std::int64_t count) { return allocate("IAMS03", file, count, elementsPerWord); }
std::int64_t IAMD03(int file, std::int64_t count) { return allocate("IAMD03", file, count, 1); }

int REMI03(int file, std::int64_t pointer, std::int64_t count) { return release("REMI03", file, pointer, count, 1); }
int REMS03(int file, std::int64_t pointer, std::int64_t count) {
  return release("REMS03", file, pointer, count, elementsPerWord);
}
int REMD03(int file, std::int64_t pointer, std::int64_t count) { return release("REMD03", file, pointer, count, 1); }

void ALDP03(int file) {
  logLines({"", " Dump of allocation account of file" + number(file, 3)});
  const OpenFile* open = openFile(file);
  if (!open || open->account.state <= 0) return logLines({"", "     This is a Non-Allocation file"});
  const SpaceAccount& account = open->account;
  logLines({"     Main parameters: IPL1 =" + number(account.end, 15) + " IPL2 =" + number(account.limit, 15) +
                " IPLU=" + number(account.lowest, 6),
            "", "     Internal free areas:   START      LENGTH"});
  std::int64_t total = 0;
  for (auto [begin, end] : account.free) {
    logLines({std::string(21, ' ') + number(begin, 12) + number(end - begin, 12)});
    total += end - begin;
  }
  if (account.free.empty()) return logLines({std::string(26, ' ') + "None"});
  logLines({"", "     Internal free areas total length:" + number(total, 10)});
}
