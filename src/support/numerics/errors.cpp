/*
 * Formats a numerical routine's error and hands it to fatalStop, never returning.
 */
#include "support/numerics/errors.h"

#include "support/text/text.h"
#include "support/utilities/run.h"

void SETERR(std::string_view message, int number) {
  fatalStop({" ERROR " + INTTXT(number, "Right", 4) + " IN " + std::string(message)});
}
