/*
 * Works out from a field's kind and lengths what it takes in the fixed part and behind it, and
 * converts the three values that link the two. No state is kept. slotValue and setSlotValue must
 * choose the same number format for a kind.
 */
#include "database/layout.h"

#include <bit>
#include <cmath>
#include <cstring>

namespace ds {

FieldLayout fieldLayout(int kind, int length, int textLength) {
  switch (kind) {
  case JIARF:
  case JIAKY:
  case JIAK2:
  case JAARF:
  case JAAKY:
  case JAAK2:
  // Widened before multiplying, as 600,000,000 elements make 2,400,000,000 bytes, too many for an
  // int.
  case JRARF: return {4, 4 * std::int64_t{length}};
  case JIARV:
  case JAARV:
  case JRARV:
  case JCVAV:
  case JCAVF: return {4, 12};
  case JIARD:
  case JAARD:
  case JRARD:
  case JDARD: return {4, 8};
  case JDVAR: return {8, 8};
  case JDARF: return {8, 8 * std::int64_t{length}};
  case JDARV: return {8, 24};
  case JCVAF:
  case JCKEY: return {4, 4 * std::int64_t{textWords(textLength)}};
  case JCAFF: return {4, 4 * std::int64_t{length} * textWords(textLength)};
  default: return {4, 4};
  }
}

std::int64_t variableBytes(int kind, int length, int textLength) {
  switch (kind) {
  case JDARV: return 8 * std::int64_t{length};
  // Here length counts characters: 5 take two words, 8 bytes.
  case JCVAV: return 4 * std::int64_t{textWords(length)};
  case JCAVF: return 4 * std::int64_t{length} * textWords(textLength);
  default: return 4 * std::int64_t{length};
  }
}

int slotValue(int kind, const std::int32_t* slot, SlotValue which) {
  if (kind == JRARV) return static_cast<int>(std::lround(std::bit_cast<float>(slot[which])));
  if (kind != JDARV) return slot[which];
  double value = 0;
  // Each double spans two words, so usedLength (1) begins at word 2. Copying bytes avoids a double
  // access through an integer pointer.
  std::memcpy(&value, slot + 2 * which, sizeof value);
  return static_cast<int>(std::lround(value));
}

void setSlotValue(int kind, std::int32_t* slot, SlotValue which, int value) {
  if (kind == JRARV) {
    // The float's bits are stored, so 3 stands as 3.0f.
    slot[which] = std::bit_cast<std::int32_t>(static_cast<float>(value));
  } else if (kind == JDARV) {
    double stored = value;
    std::memcpy(slot + 2 * which, &stored, sizeof stored);
  } else {
    slot[which] = value;
  }
}

} // namespace ds
