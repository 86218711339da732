/*
 * Holds typed values under keys in named buffers, one of them current, and lists them on standard
 * output. The typed puts and gets are thin fronts of the templates put, putVector, get and
 * getVector, which look up the entry in the current buffer and compare the type held in its
 * variant. A failure is not returned but noted in a record shared by all buffers, where it stays
 * until BfTakeFailure fetches it, so a caller has to ask for it after the calls.
 */
#include "environment/buffer/databuffer.h"

#include "base/numbers.h"
#include "base/text.h"
#include "platform/process.h"
#include "support/utilities/dates.h"

#include <algorithm>
#include <concepts>
#include <initializer_list>
#include <list>
#include <utility>

namespace {

struct Buffers {
  // A list, so that current and the references handed out stay valid when another buffer is added.
  std::list<BfBuffer> all;
  BfBuffer* current = nullptr;
  BfFailure failure;
};
Buffers buffers;

// INT stands for std::int32_t and also for a type without a specialization below, so a new type in
// the variant needs its own, or messages call it INT.
template <class T>
constexpr BfType typeOf = BfType::INT;
template <>
constexpr BfType typeOf<std::vector<std::int32_t>> = BfType::IVC;
template <>
constexpr BfType typeOf<float> = BfType::REA;
template <>
constexpr BfType typeOf<std::vector<float>> = BfType::RVC;
template <>
constexpr BfType typeOf<double> = BfType::DBL;
template <>
constexpr BfType typeOf<std::vector<double>> = BfType::DVC;
template <>
constexpr BfType typeOf<std::string> = BfType::TXT;
template <>
constexpr BfType typeOf<std::vector<std::string>> = BfType::TVC;

// The code is that of the last failure, while the lines pile up: after a -1 and a -2 the answer is
// -2 with both messages.
void fail(int code, std::initializer_list<std::string> lines) {
  buffers.failure.code = code;
  buffers.failure.lines.insert(buffers.failure.lines.end(), lines);
}

void wrongType(const BfEntry& entry, std::string_view expected) {
  fail(-2, {"Key: " + entry.key + " contains " + std::string(BfTypeName(entry.type())) + " data, not " +
            std::string(expected) + " data"});
}

// The entry, or nullptr after noting that there is none.
BfEntry* require(std::string_view key) {
  // Used by the gets. BfCount and the other questions call BfFindEntry themselves, as a missing
  // key is no failure there.
  BfEntry* entry = BfFindEntry(key);
  if (!entry) fail(-1, {"Cannot find any data with key: " + std::string(key)});
  return entry;
}

template <class T>
void put(std::string_view key, T value) {
  // An entry keeps its type: a float put under a key that holds an INT is refused, not converted,
  // and the old value stays with its isNew unchanged.
  if (BfEntry* entry = BfFindEntry(key)) {
    auto stored = std::get_if<T>(&entry->value);
    if (!stored) return wrongType(*entry, BfTypeName(typeOf<T>));
    *stored = std::move(value);
    entry->isNew = true;
  } else {
    // May move the other entries, so a pointer from BfFindEntry is not to be used after a put.
    BfCurrentBuffer().entries.push_back({std::string(key), std::move(value)});
  }
}

template <class T>
void putVector(std::string_view key, std::span<const T> values) {
  // Without values no entry is made, but one that exists is emptied and keeps its type.
  if (values.empty() && !BfFindEntry(key)) return;
  put(key, std::vector<T>(values.begin(), values.end()));
}

template <class T>
T get(std::string_view key) {
  BfEntry* entry = require(key);
  if (!entry) return T();
  if (auto stored = std::get_if<T>(&entry->value)) return *stored;
  wrongType(*entry, BfTypeName(typeOf<T>));
  return T();
}

template <class T>
std::vector<T> getVector(std::string_view key, int max, int first) {
  BfEntry* entry = require(key);
  // A negative first gives an empty vector, and no failure is noted for it.
  if (!entry || first < 0) return {};
  if (auto one = std::get_if<T>(&entry->value)) return first == 0 ? std::vector<T>{*one} : std::vector<T>();
  auto all = std::get_if<std::vector<T>>(&entry->value);
  if (!all) {
    wrongType(*entry, std::string(BfTypeName(typeOf<std::vector<T>>)) + " or " + std::string(BfTypeName(typeOf<T>)));
    return {};
  }
  // With 5 values, first 3 and max 10, from is 3 and count 2: the last two come back. A first of 7
  // is held at 5, so the start stays within the vector and the answer is empty. A max of 0 or less
  // sets no limit.
  const auto from = std::min(static_cast<std::size_t>(first), all->size());
  auto count = all->size() - from;
  if (max > 0) count = std::min(count, static_cast<std::size_t>(max));
  const auto start = all->begin() + static_cast<std::ptrdiff_t>(from);
  return {start, start + static_cast<std::ptrdiff_t>(count)};
}

std::string asText(std::int32_t value) { return integerText(value); }
std::string asText(float value) { return generalText(value, 10); }
std::string asText(double value) { return generalText(value, 15); }

// A text in the listing that programs read, alone or in a vector.
std::string asListed(const std::string& value) { return StrQuoteIfBlank(value, '"'); }
// Quoted without exception, so that an empty element still shows on its line.
std::string asListedElement(const std::string& value) { return '"' + value + '"'; }
template <class T>
std::string asListed(T value) {
  return asText(value);
}
template <class T>
std::string asListedElement(T value) {
  return asText(value);
}

std::string asDumped(const std::string& value) { return value; }
template <class T>
std::string asDumped(T value) {
  return asText(value);
}

} // namespace

std::string_view BfTypeName(BfType type) {
  // Three letters for each type, in the order of its number: 3 starts at (3 - 1) * 3 = 6 and gives
  // "REA". The order has to follow BfType; numbers outside 1 to 8 give an empty name.
  constexpr std::string_view names = "INTIVCREARVCDBLDVCTXTTVC";
  const int number = static_cast<int>(type);
  return number >= 1 && number <= 8 ? names.substr(static_cast<std::size_t>(number - 1) * 3, 3) : std::string_view();
}

int BfEntry::count() const {
  return std::visit(
      []<class T>(const T& held) {
        // A text has size() as well and is therefore excluded by its type: it counts 1 even when
        // empty, while a vector counts its values and may give 0.
        if constexpr (requires { held.size(); } && !std::same_as<T, std::string>)
          return static_cast<int>(held.size());
        else
          return 1;
      },
      value);
}

// --- buffers -------------------------------------------------------------------------------------------------------

BfBuffer* BfFindBuffer(std::string_view name) {
  auto found = std::ranges::find_if(buffers.all, [&](const BfBuffer& b) { return StrEqualNoCase(b.name, name); });
  return found == buffers.all.end() ? nullptr : &*found;
}

BfBuffer& BfSelectBuffer(std::string_view name) {
  // Names match without regard to case. A name not found makes a new buffer rather than a failure.
  buffers.current = BfFindBuffer(name);
  if (!buffers.current) {
    buffers.current = &buffers.all.emplace_back();
    buffers.current->name = name;
  }
  return *buffers.current;
}

BfBuffer& BfCurrentBuffer() { return buffers.current ? *buffers.current : BfSelectBuffer("DEFAULT"); }

// The buffer itself stays, with its name and its exactKeys.
void BfClearBuffer() { BfCurrentBuffer().entries.clear(); }

void BfReset() { buffers = {}; }

// --- values --------------------------------------------------------------------------------------------------------

BfEntry* BfFindEntry(std::string_view key) {
  BfBuffer& buffer = BfCurrentBuffer();
  auto found = std::ranges::find_if(
      buffer.entries, [&](const BfEntry& e) { return buffer.exactKeys ? e.key == key : StrEqualNoCase(e.key, key); });
  return found == buffer.entries.end() ? nullptr : &*found;
}

bool BfDeleteEntry(std::string_view key) {
  BfEntry* entry = BfFindEntry(key);
  if (!entry) return false;
  auto& entries = BfCurrentBuffer().entries;
  // The place comes from the distance to the first entry. Those behind move up, so the order of
  // the listings holds.
  entries.erase(entries.begin() + (entry - entries.data()));
  return true;
}

std::string_view BfEntryTypeName(std::string_view key) {
  const BfEntry* entry = BfFindEntry(key);
  return entry ? BfTypeName(entry->type()) : std::string_view();
}

int BfCount(std::string_view key) {
  const BfEntry* entry = BfFindEntry(key);
  return entry ? entry->count() : 0;
}

int BfMaxTextLen(std::string_view key) {
  const BfEntry* entry = BfFindEntry(key);
  if (!entry) return 0;
  if (auto text = std::get_if<std::string>(&entry->value)) return static_cast<int>(text->size());
  std::size_t longest = 0;
  if (auto texts = std::get_if<std::vector<std::string>>(&entry->value))
    for (const std::string& text : *texts) longest = std::max(longest, text.size());
  return static_cast<int>(longest);
}

void BfPutInt(std::string_view key, std::int32_t value) { put(key, value); }
void BfPutRea(std::string_view key, float value) { put(key, value); }
void BfPutDbl(std::string_view key, double value) { put(key, value); }
void BfPutTxt(std::string_view key, std::string_view value) { put(key, std::string(value)); }
void BfPutIvc(std::string_view key, std::span<const std::int32_t> values) { putVector(key, values); }
void BfPutRvc(std::string_view key, std::span<const float> values) { putVector(key, values); }
void BfPutDvc(std::string_view key, std::span<const double> values) { putVector(key, values); }
void BfPutTvc(std::string_view key, std::span<const std::string> values) { putVector(key, values); }

std::int32_t BfGetInt(std::string_view key) { return get<std::int32_t>(key); }
float BfGetRea(std::string_view key) { return get<float>(key); }
double BfGetDbl(std::string_view key) { return get<double>(key); }
std::string BfGetTxt(std::string_view key) { return get<std::string>(key); }
std::vector<std::int32_t> BfGetIvc(std::string_view key, int max, int first) {
  return getVector<std::int32_t>(key, max, first);
}
std::vector<float> BfGetRvc(std::string_view key, int max, int first) { return getVector<float>(key, max, first); }
std::vector<double> BfGetDvc(std::string_view key, int max, int first) { return getVector<double>(key, max, first); }
std::vector<std::string> BfGetTvc(std::string_view key, int max, int first) {
  return getVector<std::string>(key, max, first);
}

std::string BfGetTv1(std::string_view key, int index) {
  const BfEntry* entry = require(key);
  if (!entry) return {};
  auto one = std::get_if<std::string>(&entry->value);
  auto all = std::get_if<std::vector<std::string>>(&entry->value);
  if (!one && !all) {
    wrongType(*entry, "TVC or TXT");
    return {};
  }
  // count() is 1 for a single text, so index 0 is its one legal place and index 1 fails with -3.
  if (index < 0 || index >= entry->count()) {
    fail(-3, {"Illegal index: " + integerText(index) + " for " + std::string(BfTypeName(entry->type())) +
              " Key: " + entry->key});
    return {};
  }
  return one ? *one : (*all)[static_cast<std::size_t>(index)];
}

// Leaves an empty record, so the next failure starts without old lines.
BfFailure BfTakeFailure() { return std::exchange(buffers.failure, {}); }

// --- listings ------------------------------------------------------------------------------------------------------

void BfBufWrite() {
  std::string text = "% Format:  TYP key value            for INT DBL REA TXT\n"
                     "%     or:  TYP key nval\n"
                     "%          one value per line       for IVC DVC RVC TVC\n"
                     "%     or:  % Comment text, not allowed within xVC data\n"
                     "%\n"
                     "% Written " +
                     UTDATE() + ' ' + UTTIME() + "\n%\n";
  for (const BfEntry& entry : BfCurrentBuffer().entries) {
    text += ' ' + std::string(BfTypeName(entry.type())) + ' ' + asListed(entry.key);
    std::visit(
        [&]<class T>(const T& held) {
          // The same test as in count(). A vector gets its number of values and then a line for
          // each: an IVC with 3 and 7 has the number 2 and two lines, an empty one 0 and none. A
          // text or number stands on the line of its key.
          if constexpr (requires { held.size(); } && !std::same_as<T, std::string>) {
            text += integerField(static_cast<std::int64_t>(held.size()), 6) + '\n';
            for (const auto& value : held) text += "     " + asListedElement(value) + '\n';
          } else {
            text += ' ' + asListed(held) + '\n';
          }
        },
        entry.value);
  }
  writeStandardOutput(text + "% End of data\n");
}

// Leaves out types, counts and quotes, so an empty vector shows as its key alone.
void BfBufDump() {
  std::string text;
  for (const BfEntry& entry : BfCurrentBuffer().entries) {
    text += "  " + entry.key + " :\n";
    std::visit(
        [&]<class T>(const T& held) {
          if constexpr (requires { held.size(); } && !std::same_as<T, std::string>) {
            for (const auto& value : held) text += "      " + asDumped(value) + '\n';
          } else {
            text += "      " + asDumped(held) + '\n';
          }
        },
        entry.value);
  }
  writeStandardOutput(text);
}
