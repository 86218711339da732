// access.h
//
// Values of a record by the numbers of its table and fields, one to six fields in one call. Most callers use rows.h.
//
//     int type = 0, index = 0;
//     DSXI2(JGET, table, record, typeField, type, indexField, index);
//     DSXC1(JPUT, table, record, nameField, name, length);
//
// The letters of a routine say what it moves, its digit how many fields; each field has its group of arguments:
//
//     DSXI   integer         field, std::int32_t& value
//     DSXR   real            field, float& value
//     DSXD   double          field, double& value
//     DSXIA  DSXRA  DSXDA    field, std::span of them, int& count
//     DSXC   text            field, std::string& text, int& count
//     DSXCA  array of texts  field, std::span<std::string>, int& count, int& length
//     DSXM49 to DSXM73       mixed, as listed in accessEntries
//
// JPUT stores count values (characters, texts of length characters). JGET sets count to the number that the field
// holds, which may be more than the span takes. A field JNONE is skipped. Every error is fatal.

#pragma once

#include "database/codes.h"
#include "database/store.h"

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <utility>

// One field of an access.
struct FieldAccess {
  int field = JNONE;
  ValueKind kind = ValueKind::none;
  void* value = nullptr; // the value, or the first one of the array
  std::size_t room = 0;  // values in the array
  int* count = nullptr;  // arrays and texts
  int* length = nullptr; // arrays of texts
};

// The one routine behind all of them; entry is its number in accessEntries, from 1.
void DSXXXX(int entry, int option, int table, RecordAddress record, std::span<const FieldAccess> fields);

using EntryKinds = std::array<ValueKind, 6>; // unused places are none

constexpr std::array<EntryKinds, 73> makeAccessEntries() {
  constexpr ValueKind I = ValueKind::integer, IA = ValueKind::integerArray, R = ValueKind::real,
                      RA = ValueKind::realArray, C = ValueKind::text, CA = ValueKind::textArray,
                      D = ValueKind::doubleValue, DA = ValueKind::doubleArray;
  std::array<EntryKinds, 73> entries{};
  constexpr std::array<ValueKind, 8> alike{I, IA, R, RA, C, CA, D, DA};
  std::size_t entry = 0;
  for (ValueKind kind : alike)
    for (std::size_t fields = 1; fields <= 6; fields++, entry++)
      for (std::size_t i = 0; i < fields; i++) entries[entry][i] = kind;
  constexpr std::array<EntryKinds, 25> mixed{{
      {I, I, I, IA},      // 49
      {I, I, I, R, R, R}, // 50
      {I, I, I, RA},      // 51
      {I, I, I, C, C},    // 52
      {IA, R, R, R},      // 53
      {IA, RA},           // 54
      {IA, C, C},         // 55
      {R, R, R, RA},      // 56
      {R, R, R, C, C},    // 57
      {RA, C, C},         // 58
      {I, I, IA, R},      // 59
      {I, I, IA, RA},     // 60
      {I, I, IA, C},      // 61
      {I, I, R, RA},      // 62
      {I, I, R, C},       // 63
      {I, I, RA, C},      // 64
      {IA, R, RA},        // 65
      {IA, R, C},         // 66
      {IA, RA, C},        // 67
      {R, RA, C},         // 68
      {I, IA, R, RA},     // 69
      {I, IA, R, C},      // 70
      {I, IA, RA, C},     // 71
      {I, R, RA, C},      // 72
      {IA, R, RA, C},     // 73
  }};
  for (const EntryKinds& kinds : mixed) entries[entry++] = kinds;
  return entries;
}
inline constexpr std::array<EntryKinds, 73> accessEntries = makeAccessEntries();

// A routine of this module: gathers its arguments by the kinds of its entry.
template <int Entry>
struct AccessRoutine {
  template <class... Arguments>
  void operator()(int option, int table, RecordAddress record, Arguments&&... arguments) const {
    std::array<FieldAccess, 6> fields;
    gather<0>(fields, std::forward<Arguments>(arguments)...);
    DSXXXX(Entry, option, table, record, std::span(fields).first(fieldCount()));
  }

private:
  static constexpr EntryKinds kinds = accessEntries[Entry - 1];
  static constexpr std::size_t fieldCount() {
    std::size_t count = 0;
    while (count < 6 && kinds[count] != ValueKind::none) count++;
    return count;
  }

  template <std::size_t I, class... Arguments>
  static void gather(std::array<FieldAccess, 6>& fields, Arguments&&... arguments) {
    if constexpr (I < fieldCount()) {
      constexpr ValueKind kind = kinds[I];
      if constexpr (kind == ValueKind::integer) one<I, std::int32_t>(fields, std::forward<Arguments>(arguments)...);
      if constexpr (kind == ValueKind::real) one<I, float>(fields, std::forward<Arguments>(arguments)...);
      if constexpr (kind == ValueKind::doubleValue) one<I, double>(fields, std::forward<Arguments>(arguments)...);
      if constexpr (kind == ValueKind::integerArray)
        array<I, std::int32_t>(fields, std::forward<Arguments>(arguments)...);
      if constexpr (kind == ValueKind::realArray) array<I, float>(fields, std::forward<Arguments>(arguments)...);
      if constexpr (kind == ValueKind::doubleArray) array<I, double>(fields, std::forward<Arguments>(arguments)...);
      if constexpr (kind == ValueKind::text) text<I>(fields, std::forward<Arguments>(arguments)...);
      if constexpr (kind == ValueKind::textArray) texts<I>(fields, std::forward<Arguments>(arguments)...);
    } else {
      static_assert(sizeof...(Arguments) == 0, "more arguments than the routine has fields");
    }
  }

  template <std::size_t I, class T, class... Rest>
  static void one(std::array<FieldAccess, 6>& fields, int field, T& value, Rest&&... rest) {
    fields[I] = {.field = field, .kind = kinds[I], .value = &value, .room = 1};
    gather<I + 1>(fields, std::forward<Rest>(rest)...);
  }
  template <std::size_t I, class T, class... Rest>
  static void array(std::array<FieldAccess, 6>& fields, int field, std::span<T> values, int& count, Rest&&... rest) {
    fields[I] = {.field = field, .kind = kinds[I], .value = values.data(), .room = values.size(), .count = &count};
    gather<I + 1>(fields, std::forward<Rest>(rest)...);
  }
  template <std::size_t I, class... Rest>
  static void text(std::array<FieldAccess, 6>& fields, int field, std::string& value, int& count, Rest&&... rest) {
    fields[I] = {.field = field, .kind = kinds[I], .value = &value, .room = 1, .count = &count};
    gather<I + 1>(fields, std::forward<Rest>(rest)...);
  }
  template <std::size_t I, class... Rest>
  static void texts(std::array<FieldAccess, 6>& fields, int field, std::span<std::string> values, int& count,
                    int& length, Rest&&... rest) {
    fields[I] = {.field = field,
                 .kind = kinds[I],
                 .value = values.data(),
                 .room = values.size(),
                 .count = &count,
                 .length = &length};
    gather<I + 1>(fields, std::forward<Rest>(rest)...);
  }
};

inline constexpr AccessRoutine<1> DSXI1;
inline constexpr AccessRoutine<2> DSXI2;
inline constexpr AccessRoutine<3> DSXI3;
inline constexpr AccessRoutine<4> DSXI4;
inline constexpr AccessRoutine<5> DSXI5;
inline constexpr AccessRoutine<6> DSXI6;
inline constexpr AccessRoutine<7> DSXIA1;
inline constexpr AccessRoutine<8> DSXIA2;
inline constexpr AccessRoutine<9> DSXIA3;
inline constexpr AccessRoutine<10> DSXIA4;
inline constexpr AccessRoutine<11> DSXIA5;
inline constexpr AccessRoutine<12> DSXIA6;
inline constexpr AccessRoutine<13> DSXR1;
inline constexpr AccessRoutine<14> DSXR2;
inline constexpr AccessRoutine<15> DSXR3;
inline constexpr AccessRoutine<16> DSXR4;
inline constexpr AccessRoutine<17> DSXR5;
inline constexpr AccessRoutine<18> DSXR6;
inline constexpr AccessRoutine<19> DSXRA1;
inline constexpr AccessRoutine<20> DSXRA2;
inline constexpr AccessRoutine<21> DSXRA3;
inline constexpr AccessRoutine<22> DSXRA4;
inline constexpr AccessRoutine<23> DSXRA5;
inline constexpr AccessRoutine<24> DSXRA6;
inline constexpr AccessRoutine<25> DSXC1;
inline constexpr AccessRoutine<26> DSXC2;
inline constexpr AccessRoutine<27> DSXC3;
inline constexpr AccessRoutine<28> DSXC4;
inline constexpr AccessRoutine<29> DSXC5;
inline constexpr AccessRoutine<30> DSXC6;
inline constexpr AccessRoutine<31> DSXCA1;
inline constexpr AccessRoutine<32> DSXCA2;
inline constexpr AccessRoutine<33> DSXCA3;
inline constexpr AccessRoutine<34> DSXCA4;
inline constexpr AccessRoutine<35> DSXCA5;
inline constexpr AccessRoutine<36> DSXCA6;
inline constexpr AccessRoutine<37> DSXD1;
inline constexpr AccessRoutine<38> DSXD2;
inline constexpr AccessRoutine<39> DSXD3;
inline constexpr AccessRoutine<40> DSXD4;
inline constexpr AccessRoutine<41> DSXD5;
inline constexpr AccessRoutine<42> DSXD6;
inline constexpr AccessRoutine<43> DSXDA1;
inline constexpr AccessRoutine<44> DSXDA2;
inline constexpr AccessRoutine<45> DSXDA3;
inline constexpr AccessRoutine<46> DSXDA4;
inline constexpr AccessRoutine<47> DSXDA5;
inline constexpr AccessRoutine<48> DSXDA6;
inline constexpr AccessRoutine<49> DSXM49;
inline constexpr AccessRoutine<50> DSXM50;
inline constexpr AccessRoutine<51> DSXM51;
inline constexpr AccessRoutine<52> DSXM52;
inline constexpr AccessRoutine<53> DSXM53;
inline constexpr AccessRoutine<54> DSXM54;
inline constexpr AccessRoutine<55> DSXM55;
inline constexpr AccessRoutine<56> DSXM56;
inline constexpr AccessRoutine<57> DSXM57;
inline constexpr AccessRoutine<58> DSXM58;
inline constexpr AccessRoutine<59> DSXM59;
inline constexpr AccessRoutine<60> DSXM60;
inline constexpr AccessRoutine<61> DSXM61;
inline constexpr AccessRoutine<62> DSXM62;
inline constexpr AccessRoutine<63> DSXM63;
inline constexpr AccessRoutine<64> DSXM64;
inline constexpr AccessRoutine<65> DSXM65;
inline constexpr AccessRoutine<66> DSXM66;
inline constexpr AccessRoutine<67> DSXM67;
inline constexpr AccessRoutine<68> DSXM68;
inline constexpr AccessRoutine<69> DSXM69;
inline constexpr AccessRoutine<70> DSXM70;
inline constexpr AccessRoutine<71> DSXM71;
inline constexpr AccessRoutine<72> DSXM72;
inline constexpr AccessRoutine<73> DSXM73;
