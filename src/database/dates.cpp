/*
 * Cuts the century out of an 11-character date, adds the time behind a space and packs the text
 * into the caller's words.
 */
#include "database/dates.h"

#include "support/utilities/dates.h"
#include "support/utilities/packed.h"

namespace ds {

std::string dateAndTime() {
  std::string date = UTDATE(); // 05-MAR-2014
  if (date.size() == 11) date.erase(7, 2);
  return date + " " + UTTIME();
}

void putDate(std::span<std::int32_t> words) { UTPACK(words, dateAndTime()); }

} // namespace ds
