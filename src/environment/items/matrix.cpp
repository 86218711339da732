#include "environment/items/kinds.h"

const GlItemKind kindMatrix = {.name = "Matrix"};
