#pragma once

#include "environment/items/item.h"

#include <functional>

// What a click on the push button does, in place of what it did.
void onClick(GlItem& button, std::function<void()> action);
