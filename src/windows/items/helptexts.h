// helptexts.h
//
// What F1 says in a dialog about working with the mouse and the keyboard. Line mode has its own texts.

#pragma once

#include "environment/items/item.h"

// Queues the help on the item; nothing for a kind that explains itself.
void queueHelp(GlItem& item);
