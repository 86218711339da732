// layout.h
//
// Where the fields of a record stand. A record begins with the 5 words of its area (20 bytes); each field follows the
// one before, at a multiple of its unit:
//
//     integers, reals, record addresses   4 bytes each, arrays LAFLD of them
//     doubles                             8 bytes each, at a multiple of 8 from the start of the record
//     texts                               four characters to a word, each text from a new word
//     variable length                     three values: length given, length used (-1: none yet), and how many units
//                                         from here the data begins; all data stands behind the fixed part

#pragma once

#include "database/codes.h"

#include <cstdint>

namespace ds {

struct FieldLayout {
  int unit = 4;           // bytes
  std::int64_t bytes = 0; // in the fixed part of the record
};
// For the kinds 101 to 127; length is LAFLD, textLength LSFLD.
FieldLayout fieldLayout(int kind, int length, int textLength);

// Words for a text; an empty one takes a word, too.
inline int textWords(int length) { return length < 1 ? 1 : (length - 1) / 4 + 1; }

// Bytes for the data of a field of variable length. A text takes a word at least.
std::int64_t variableBytes(int kind, int length, int textLength);

// The three values that stand in the record for a field of variable length: integers, but reals for an array of reals
// and doubles for one of doubles.
enum SlotValue { givenLength, usedLength, dataDistance };
int slotValue(int kind, const std::int32_t* slot, SlotValue which);
void setSlotValue(int kind, std::int32_t* slot, SlotValue which, int value);

// Fields of reals and doubles without any data make the record a word longer.
inline bool isRoomSpared(int kind) { return kind == JRARV || kind == JDARV; }

// Words of a record whose fixed part has that many bytes.
inline int recordWords(int bytes) { return ((bytes < 0 ? -bytes : bytes) - 1) / 4 + 2; }

} // namespace ds
