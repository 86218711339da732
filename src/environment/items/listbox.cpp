#include "environment/items/kinds.h"

const GlItemKind kindListBox = {.name = "ListBox"};
const GlItemKind kindPFListBox = {.name = "PFListBox"};
