// choices.h
//
// How others choose in a radio box or an option menu.

#pragma once

#include "environment/items/item.h"

// The button becomes the chosen one of its radio box or option menu; what it holds is shown.
void selectChoice(GlItem& button);
