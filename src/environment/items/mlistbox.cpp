#include "environment/items/kinds.h"

const GlItemKind kindMListBox = {.name = "MListBox"};
