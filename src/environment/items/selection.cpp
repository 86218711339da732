#include "environment/items/kinds.h"

const GlItemKind kindSelection = {.name = "Selection"};
