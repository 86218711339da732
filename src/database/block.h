// block.h
//
// The memory block: one row of 4-byte words, numbered from 1, in which the whole engine works. For the files of this
// folder only.
//
//     word 1       control table, 48 words: where everything is
//                  page map: owner, fixes, state and time of use of each memory page
//                  open directories: unit, id, title, sizes...
//     then         memory pages of 4096 words each, each one free or taken by
//                    a directory's area    control words, tables, fields, access tables | file pages | memory pages
//                    records               the pages of a directory's own space, as they are in the file
//
// A directory numbers the words for its records from 0: page l of them holds the words from 4096 l. Its two page
// tables say where page l is in the file and, while it is there, in memory.
//
// A record address is 8 x the word at which the record begins + a generation from 1 to 7 that changes when the space
// is used again, so that an old address of a deleted record is never taken for the new one.
//
// An area is what a record takes:
//
//     own address | previous | next | table | size | fields... | own address
//
// Released areas have their address negative, at both ends, and are chained in place of the records. They always fill
// a page from its first word; one of more than 4096 words takes whole pages, which follow each other in the file and
// in memory: the page tables have an entry for the first of them only.
//
// An Area points into the memory pages and is good until the next area is asked for: that may need its page. So what
// was changed in an area is marked at once, and its head, size and tail fit each other before another one is touched:
// a page that comes back from the file is checked for that.

#pragma once

#include "database/codes.h"
#include "database/keyorder.h"
#include "database/store.h"

#include <array>
#include <cstdint>
#include <memory>
#include <set>
#include <span>
#include <utility>
#include <vector>

namespace ds {

// Sizes and marks that the file and the dump know.
inline constexpr int integerBytes = 4;
inline constexpr int realBytes = 4;
inline constexpr int doubleBytes = 8;
inline constexpr int allocationUnit = 2;
inline constexpr int generationBits = 3;
inline constexpr int longestTextKey = 80;
inline constexpr int codeWord = -13579;
inline constexpr int engineVersion = 941101;
inline constexpr int oldestVersion = 870123;
inline constexpr int defaultPages = 64;
inline constexpr int pageWords = 4096;
inline constexpr int defaultWords = 262144;
inline constexpr int titleLength = 80;
inline constexpr int titleWords = 20;
inline constexpr int headerWords = 28;  // of the file
inline constexpr int slotWords = 23;    // of a directory in the file's header
inline constexpr int controlWords = 48; // of the block
inline constexpr int directoryWords = 30;
inline constexpr int tableWords = 29;
inline constexpr int fieldWords = 31;
inline constexpr int accessWords = 10;
inline constexpr int areaHead = 5;
inline constexpr int areaTail = 1;
inline constexpr int nameLength = 16;
inline constexpr int descriptionLength = 72;

// A word that nobody has set.
inline constexpr std::int32_t noWord = -2147483647;

// Words of the control table.
enum ControlWord {
  SIZIA = 1,
  MXPAG,
  NOPAG,
  RBPAG,
  ACPAG,
  FLPAG,
  ALPAG, // page map
  FXPAG,
  CDPAG,
  TMPAG,
  TIMEC,
  ICHCK,
  IEUNI,
  IDUNI,
  MCDIR = 27,
  NODIR,
  CCDIR,
  OFDCT, // the current directory
  OFTAB,
  OFFLD,
  OFRCA,
  OFDBA,
  OFCMA,
  UNDIR, // the open directories
  IDDIR,
  DOSTA,
  XXUNI,
  PMDIR,
  NEDIR,
  TXDIR,
  CMDIR,
  DBDIR,
  SZDDT,
  MSDIR,
  LSTRC,
  afterDirectories
};

// Released areas by size: what the chain in the pages does not tell without reading them all.
struct FreeSpace {
  bool known = false;
  std::set<std::pair<int, RecordAddress>> bySize;
};

// What is kept for each order of an index (keyindex.h) from its first use on.
struct IndexState {
  bool known = false;
  KeyOrder order;
  int places = 0;        // for records in the blocks of the index: as many as there are, or more
  int firstChanged = -1; // piece of the order from which on the blocks differ; -1: they do not
};

// The records of a table that were made, changed or deleted (negative), one after the other, from the first question
// for them on (changes.h).
struct TableChanges {
  bool followed = false;
  bool told = false; // somebody knows the last one
  std::int64_t forgotten = 0;
  std::vector<RecordAddress> records;
  void add(RecordAddress record);
};

// What is kept for each open directory beside the block.
struct OpenDirectory {
  std::int64_t serial = 0;
  bool changed = false; // differs from what was saved
  FreeSpace freeSpace;
  std::vector<std::array<IndexState, 2>> indexes; // by key table; of the forward and the reverse order
  IndexState& index(int keyTable, bool reverse) {
    return indexes[static_cast<std::size_t>(keyTable)][reverse ? 1 : 0];
  }
  std::vector<TableChanges> changes; // by table
  TableChanges& changesOf(int table) { return changes[static_cast<std::size_t>(table)]; }
};

// The words of the block. They are 0 at first, and take memory of the machine only once they are used.
class BlockWords {
public:
  BlockWords() = default;
  // As many as asked for, or fewer when the machine has no such range.
  explicit BlockWords(int& count);
  bool empty() const { return !words_; }
  std::int32_t& operator[](std::size_t at) const { return static_cast<std::int32_t*>(words_.get())[at]; }

private:
  std::shared_ptr<void> words_;
};

struct Engine {
  BlockWords block;                       // word 0 is not used
  std::vector<int> logicalPage;           // for each memory page that begins a run of record pages
  std::vector<std::uint8_t> touched;      // for each memory page that begins a run: used since the search met it
  int firstFree = 0;                      // no memory page before this one is free
  int neverUsed = 0;                      // nor has this one or any behind it been taken
  std::vector<OpenDirectory> directories; // by slot, from 1
  int logicalPages = 0;                   // of the current directory
  std::int64_t openings = 0;
  bool transferFailed = false; // the last page that was wanted could not be brought in, or no room be made for it
  bool maySkip = false;        // who wants a page now can do without it: TransferFailed is thrown
  bool driveIsFull = false;    // changed pages could not be written since the last save
  std::int64_t changes = 0;    // of records, ever
  bool inCommand = false;      // runWhole is at work
  bool mayGoBack = false;      // to the last save, which is how things were before the command: NoRoom is thrown
};
extern Engine engine;
struct TransferFailed {};
struct NoRoom {};

inline std::int32_t& word(int at) { return engine.block[static_cast<std::size_t>(at)]; }
inline std::int32_t& control(ControlWord at) { return word(at); }
inline int checkLevel() { return control(ICHCK); }

// An entry of the page map, by memory page from 0, and of the open directories, by slot from 1.
inline std::int32_t& page(ControlWord array, int memoryPage) { return word(control(array) + memoryPage); }
inline std::int32_t& slot(ControlWord array, int directory) { return word(control(array) + directory - 1); }
inline std::span<std::int32_t> title(int directory) {
  return {&word(control(TXDIR) + titleWords * (directory - 1)), titleWords};
}
inline int pagesOf(int words) { return (words - 1) / pageWords + 1; }
inline OpenDirectory& beside(int directory) { return engine.directories[static_cast<std::size_t>(directory)]; }
inline OpenDirectory& current() { return beside(control(CCDIR)); }

// Tables of a directory's area, right behind it in memory: the file page and the memory word of each page of records.
inline std::int32_t& filePage(int logicalPage) { return word(control(OFDBA) + logicalPage); }
inline std::int32_t& memoryWord(int logicalPage) { return word(control(OFCMA) + logicalPage); }

// ---- The current directory ----------------------------------------------------------------------------------------

struct DirectoryWords {
  std::int32_t* at;
  std::int32_t& tables() const { return at[0]; }        // MXTAB
  std::int32_t& fields() const { return at[1]; }        // MXFLD
  std::int32_t& declaredTable() const { return at[2]; } // IDTBC
  std::int32_t& declaredField() const { return at[3]; } // IDFLC
  std::int32_t& top() const { return at[4]; }           // SZDIR, the first word never used for a record
  std::int32_t& firstFree() const { return at[5]; }     // IADEL
  std::int32_t& freeWords() const { return at[6]; }     // SDDIR
  std::int32_t& freeAreas() const { return at[7]; }     // NDDIR
  std::int32_t& largestFree() const { return at[8]; }   // MXDEL, or more
  std::int32_t& smallest() const { return at[9]; }      // SZMIN, the smallest record
  // Dates of creation, (never set), last save, last opening.
  std::span<std::int32_t> date(int which) const { return {at + 10 + 5 * which, 5}; }
};
inline DirectoryWords directory() { return {&word(control(OFDCT))}; }
inline DirectoryWords directoryOf(int directorySlot) { return {&word(slot(CMDIR, directorySlot))}; }
enum DirectoryDate { createdDate, unusedDate, savedDate, openedDate };

struct TableWords {
  std::int32_t* at;
  std::int32_t& option() const { return at[0]; }         // INIST
  std::int32_t& state() const { return at[1]; }          // ICODE: 0 free, JAPPL declared, a kind: index of a key
  std::int32_t& bytes() const { return at[2]; }          // ILTAB: of a record; negative when its length varies
  std::int32_t& firstField() const { return at[3]; }     // IFFLD
  std::int32_t& variableFields() const { return at[4]; } // IVFLD
  std::int32_t& keys() const { return at[5]; }           // NOKEY
  std::int32_t& firstKey() const { return at[6]; }       // IFKEY
  std::span<std::int32_t> name() const { return {at + 7, 4}; }
  std::span<std::int32_t> description() const { return {at + 11, 18}; }
};
inline TableWords table(int id) { return {&word(control(OFTAB) + tableWords * id)}; }

struct FieldWords {
  std::int32_t* at;
  std::int32_t& kind() const { return at[0]; }         // KDFLD
  std::int32_t& position() const { return at[1]; }     // IOFLD, in units of 4 bytes, 8 for doubles
  std::int32_t& previous() const { return at[2]; }     // IPFLD
  std::int32_t& next() const { return at[3]; }         // INFLD
  std::int32_t& table() const { return at[4]; }        // IDTBF
  std::int32_t& length() const { return at[5]; }       // LAFLD
  std::int32_t& textLength() const { return at[6]; }   // LSFLD
  std::int32_t& keyTable() const { return at[7]; }     // IKTAB
  std::int32_t& blockEntries() const { return at[8]; } // LBLCK
  std::span<std::int32_t> name() const { return {at + 9, 4}; }
  std::span<std::int32_t> description() const { return {at + 13, 18}; }
};
inline FieldWords field(int id) { return {&word(control(OFFLD) + fieldWords * id)}; }

// The records of a table, and the index when it is the table of a key.
struct AccessWords {
  std::int32_t* at;
  std::int32_t& records() const { return at[0]; }     // NOREC
  std::int32_t& first() const { return at[1]; }       // IAFST
  std::int32_t& last() const { return at[2]; }        // IALST
  std::int32_t& words() const { return at[3]; }       // SZREC
  std::int32_t& deleted() const { return at[4]; }     // NDREC
  std::int32_t& accesses() const { return at[5]; }    // NAREC
  std::int32_t& orders() const { return at[6]; }      // ISKEY: 1 forward, 3 forward and reverse
  std::int32_t& levels() const { return at[7]; }      // NLEVL
  std::int32_t& root() const { return at[8]; }        // IATBL
  std::int32_t& reverseRoot() const { return at[9]; } // IATB2
};
inline AccessWords access(int table) { return {&word(control(OFRCA) + accessWords * table)}; }

// ---- Areas --------------------------------------------------------------------------------------------------------

struct Area {
  std::int32_t* at = nullptr;
  explicit operator bool() const { return at != nullptr; }
  std::int32_t& address() const { return at[0]; }
  std::int32_t& previous() const { return at[1]; }
  std::int32_t& next() const { return at[2]; }
  std::int32_t& table() const { return at[3]; }
  std::int32_t& size() const { return at[4]; }
  std::int32_t& tail() const { return at[size() - 1]; }
  std::int32_t& operator[](int index) const { return at[index]; }
  void setAddress(RecordAddress value) const { address() = tail() = value; }
};

inline int logicalPageOf(RecordAddress address) { return address >> 15; }
inline int wordInPage(RecordAddress address) { return (address >> generationBits) & (pageWords - 1); }
inline int firstWordOf(RecordAddress address) { return address >> generationBits; }
inline RecordAddress makeAddress(int firstWord, int generation) { return (firstWord << generationBits) + generation; }
// The address of an area that is used again.
inline RecordAddress nextGeneration(RecordAddress address) { return (address & 7) == 7 ? address - 6 : address + 1; }

inline void countTranslation() {
  control(ACPAG) = static_cast<std::int32_t>((static_cast<std::uint32_t>(control(ACPAG)) + 1) & JMXINT);
}

// Tells the search for memory that the run that begins with that word is in use.
inline void touch(int start) { engine.touched[static_cast<std::size_t>(start) / pageWords] = 1; }

// The block word of an address of the current directory, bringing its page in when needed. noWord when the address is
// outside the directory or the page cannot be read, which is reported.
int DSIADR(RecordAddress address);

// The area at an address, none when DSIADR has none.
inline Area findArea(RecordAddress address) {
  int logicalPage = logicalPageOf(address);
  if (address > 0 && logicalPage < engine.logicalPages)
    if (int start = memoryWord(logicalPage); start > 0) {
      countTranslation();
      touch(start);
      return {&word(start + wordInPage(address))};
    }
  int at = DSIADR(address);
  return {at == noWord ? nullptr : &word(at)};
}

// An area that must be there, whatever it says; one that must be live; one that must be released. Anything else is
// fatal: the links of the file are damaged, or it cannot be read any more.
void reportArea(RecordAddress address, Area found);
// The area at an address that may be none; but when the file fails, nobody can say.
inline Area areaIfAny(RecordAddress address) {
  Area area = findArea(address);
  if (!area && engine.transferFailed) reportArea(address, area);
  return area;
}
inline Area anyArea(RecordAddress address) {
  Area area = findArea(address);
  if (!area) reportArea(address, area);
  return area;
}
inline Area liveArea(RecordAddress address) {
  Area area = findArea(address);
  if (!area || area.address() != address) reportArea(address, area);
  return area;
}
inline Area freeArea(RecordAddress address) {
  Area area = findArea(address);
  if (!area || area.address() != -address) reportArea(address, area);
  return area;
}

// The page of an area differs from the file now.
inline void changed(Area area) {
  int memoryPage = static_cast<int>(area.at - &word(1)) / pageWords;
  page(CDPAG, memoryPage) = -1;
  page(TMPAG, memoryPage) = control(TIMEC);
  current().changed = true;
  engine.changes++;
}

// ---- Memory pages -------------------------------------------------------------------------------------------------

// Takes memory pages for an owner (a directory's slot; negative: never removed for others). Others are written and
// removed for them when there is no free room. 0, -10 or the failure of a write.
int DSIPAL(int pages, int owner, int state, int& firstWord);

// Frees the memory pages from that word on; 0 pages: all that belong to the owner. What they hold is lost.
void DSIPFR(int pages, int owner, int firstWord);

// Makes the directory in a slot the one that the accessors above mean; 0: none.
void DSISDR(int directorySlot);

// Memory pages that begin with this one and were taken together.
int runLength(int memoryPage);

} // namespace ds
