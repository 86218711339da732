#include "environment/items/kinds.h"

const GlItemKind kindToggleButton = {.name = "ToggleButton"};
const GlItemKind kindRadioBox = {.name = "RadioBox"};
const GlItemKind kindOptionMenu = {.name = "OptionMenu"};
