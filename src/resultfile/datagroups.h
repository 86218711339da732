// datagroups.h
//
// The open result file and its data groups; for the routines of this folder only.
//
// In the file each data group has a header, and a pointer table with one word for every combination of references:
// where the record begins, 0 when there is none. The last reference varies fastest, and word 0 of a table is not used.
//
//     header   name, as a text item at the start of as many words as it has elements
//              L        words from here on: 5, or 7 and 9 in the long form
//              code     (100 x precision +) 10 x kind + references
//              table    where its word 0 lies
//              highest reference 1, extent of reference 1       with two or three references packed into these two
//              the same for references 2 and 3                  words, unless they are too large: the long form
//
// Records of 4-byte words are pointed to in elements, those of 8-byte words in words. The headers of one superelement
// are listed in the table of a data group named PTAB, and its header is what the control record RESULTS points to:
//
//     RESULTS   5, superelement, header of PTAB (8 bytes), 0
//
// While the file is open the tables are kept here, only with the records that exist: a reference of a thousand million
// costs no more than one of 1. They are read from the file when a data group is asked for the first time.

#pragma once

#include "datahandling/datafiles.h"
#include "resultfile/resultfile.h"

#include <cstdint>
#include <deque>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace results {

inline constexpr int fileNumber = 1;
inline constexpr std::size_t mostGroups = 200;
inline constexpr int resultKind = 1; // and below: their words are numbers, those of others may be texts
inline constexpr int textKind = 4;
inline constexpr int chainedKind = 5;

// Records are written and read in the order of their references: those that follow each other lie side by side.
struct ReferencesHash {
  std::size_t operator()(const References& references) const {
    std::size_t hash = 0;
    for (int reference : references) hash = hash * 0x9E3779B97F4A7C15u + static_cast<std::size_t>(reference);
    return hash;
  }
};

struct StoredTable {
  std::int64_t origin = 0; // where its word 0 lies
  std::array<std::int64_t, 3> extents{1, 1, 1};
};

struct DataGroup {
  std::string name;
  int references = 0;
  int kind = 0;
  bool longWords = false; // of 8 bytes
  std::int64_t header = 0;
  std::optional<StoredTable> unread; // the table is still in the file
  bool changed = false;

  // Unused references are 0. Records of a data group without references are numbered in the first one.
  std::unordered_map<References, std::int64_t, ReferencesHash> records;
  References highest{};

  WalkOrder walk = WalkOrder::lastFastest;
  std::vector<References> order; // of the records; empty when it must be made anew
  References last{};             // where the walk stands; zeros before the first record
  std::int64_t next = 0;         // a further record with these references, in a chain
};

struct OpenResults {
  bool created = false; // by this run: areas that it handed out may be taken back
  bool scratch = false;
  int superelement = 0; // 0 for none
  std::deque<DataGroup> groups;
  DataGroup* found = nullptr; // the last one that was asked for
  std::int64_t roomBegin = 0; // what is left of the page that small records share, in words
  std::int64_t roomEnd = 0;
};

// The open file; none is an error of the caller.
OpenResults* openResults();

// The data group of the open file, with its table.
struct FoundGroup {
  int status;
  DataGroup* group;
};
FoundGroup findGroup(std::string_view name);

// Only the references that the data group has.
References ownReferences(const DataGroup& group, References references);

// Reads a table. A negative status when it is damaged.
int readTable(DataGroup& group);

// Writes the tables that have changed, and what leads to them.
int completeFile(OpenResults& file);

// Reports an error in the log, and answers its status.
int fail(std::string_view routine, int status, const std::string& text);

} // namespace results
