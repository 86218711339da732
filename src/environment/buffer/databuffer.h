// databuffer.h
//
// Named buffers of keyed values, through which the environment and the application exchange everything.
//
//     BfSelectBuffer("Parent");                  // makes it when there is none
//     BfPutInt("Count", 5);
//     BfPutTvc("Names", {"Hs", "Tp"});
//     int count = BfGetInt("Count");             // 5
//
// One buffer is current, and all routines work on it. A buffer holds its values in the order in which their keys
// came. An application's callback does not call these: see binding.h, which knows the environment's own buffer.
//
// A get or put that fails delivers 0 or nothing and changes nothing; BfTakeFailure tells what was wrong.
//
// BfBufWrite writes a buffer as text:
//
//      INT Count 5
//      TXT Title "Sea state ""A"""
//      RVC Heights      2
//          1.5
//          2.25

#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// The numbers are fixed; a logical value is an INT, 1 or 0.
enum class BfType : int { INT = 1, IVC, REA, RVC, DBL, DVC, TXT, TVC };

// The name as above; empty for any other number.
std::string_view BfTypeName(BfType type);

// In the order of BfType.
using BfValue = std::variant<std::int32_t, std::vector<std::int32_t>, float, std::vector<float>, double,
                             std::vector<double>, std::string, std::vector<std::string>>;

struct BfEntry {
  std::string key;
  BfValue value;
  bool isNew = true; // put since somebody cleared this

  BfType type() const { return static_cast<BfType>(value.index() + 1); }
  int count() const; // 1 for a single value
};

struct BfBuffer {
  std::string name;
  std::vector<BfEntry> entries;
  bool exactKeys = false; // else "Mode" and "MODE" are one key
};

// --- buffers -------------------------------------------------------------------------------------------------------

// Makes the buffer of this name (in any case) current. References to buffers stay valid until BfReset.
BfBuffer& BfSelectBuffer(std::string_view name);
// nullptr when there is none of that name.
BfBuffer* BfFindBuffer(std::string_view name);
// "DEFAULT" until another one is selected.
BfBuffer& BfCurrentBuffer();
void BfClearBuffer();
void BfReset(); // no buffers; for tests

// --- values --------------------------------------------------------------------------------------------------------

// The entry, or nullptr. Valid until the next put or delete.
BfEntry* BfFindEntry(std::string_view key);
// False when there is none.
bool BfDeleteEntry(std::string_view key);
// "TVC"; empty when there is none.
std::string_view BfEntryTypeName(std::string_view key);
// Number of values, 0 without an entry; and the length of the longest text. No status.
int BfCount(std::string_view key);
int BfMaxTextLen(std::string_view key);

// An entry keeps its type: a put of another type is refused.
void BfPutInt(std::string_view key, std::int32_t value);
void BfPutRea(std::string_view key, float value);
void BfPutDbl(std::string_view key, double value);
void BfPutTxt(std::string_view key, std::string_view value);
// Without values an existing entry becomes empty, and a missing one is not made.
void BfPutIvc(std::string_view key, std::span<const std::int32_t> values);
void BfPutRvc(std::string_view key, std::span<const float> values);
void BfPutDvc(std::string_view key, std::span<const double> values);
void BfPutTvc(std::string_view key, std::span<const std::string> values);

std::int32_t BfGetInt(std::string_view key);
float BfGetRea(std::string_view key);
double BfGetDbl(std::string_view key);
std::string BfGetTxt(std::string_view key);
// At most `max` values (0: all) from the position `first`, which counts from 0. A single value is a vector of one.
std::vector<std::int32_t> BfGetIvc(std::string_view key, int max = 0, int first = 0);
std::vector<float> BfGetRvc(std::string_view key, int max = 0, int first = 0);
std::vector<double> BfGetDvc(std::string_view key, int max = 0, int first = 0);
std::vector<std::string> BfGetTvc(std::string_view key, int max = 0, int first = 0);
// One text of a vector.
std::string BfGetTv1(std::string_view key, int index);

// What went wrong since the last question, ready for a message. Nothing when code is 0.
struct BfFailure {
  int code = 0; // -1 no value under the key, -2 it has another type, -3 index outside the vector
  std::vector<std::string> lines;
};
BfFailure BfTakeFailure();

// --- listings, to standard output ----------------------------------------------------------------------------------

// With types, readable by programs: for the debug switches.
void BfBufWrite();
// Keys and values only: for a parent process.
void BfBufDump();
