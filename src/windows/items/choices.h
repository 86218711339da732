#pragma once

#include "environment/items/item.h"

// The button becomes the chosen one of its radio box or option menu; what it holds is shown.
void selectChoice(GlItem& button);
