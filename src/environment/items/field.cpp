#include "environment/items/kinds.h"

const GlItemKind kindInputField = {.name = "InputField"};
const GlItemKind kindTextEdit = {.name = "TextEdit"};
