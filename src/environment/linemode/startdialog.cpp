#include "environment/items/kinds.h"

const GlItemKind kindTorvaDbs = {.name = "TorvaDbs"};
const GlItemKind kindTorvaJnl = {.name = "TorvaJnl"};
