#include "environment/items/kinds.h"

const GlItemKind kindDefineList = {.name = "DefineList"};
