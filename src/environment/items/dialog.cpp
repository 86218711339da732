#include "environment/items/kinds.h"

const GlItemKind kindDialogBox = {.name = "DialogBox"};
const GlItemKind kindFinalButtons = {.name = "FinalButtons"};
