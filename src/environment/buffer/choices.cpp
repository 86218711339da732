/*
 * Builds the message for a label missing from its table, piece by piece, ending with MSGUSE.
 */
#include "environment/buffer/choices.h"

#include "support/messages/messages.h"

void tellUnknownChoice(std::string_view ident, std::string_view label) {
  MSGPUT("PROGRAMMING ERROR: the menu offers");
  MSGAPP(1, label);
  MSGAPP(1, "under the ident");
  MSGAPP(1, ident);
  MSGAPP(0, ", which the program does not know");
  MSGUSE(5);
}
