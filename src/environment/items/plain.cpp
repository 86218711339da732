#include "environment/items/kinds.h"

const GlItemKind kindAttDialogBox = {.name = "AttDialogBox"};
const GlItemKind kindLabel = {.name = "Label"};
const GlItemKind kindMenuBar = {.name = "MenuBar"};
const GlItemKind kindMenuButton = {.name = "MenuButton"};
const GlItemKind kindOptionButton = {.name = "OptionButton"};
const GlItemKind kindPullDown = {.name = "PullDown"};
const GlItemKind kindPushButton = {.name = "PushButton"};
const GlItemKind kindRadioButton = {.name = "RadioButton"};
const GlItemKind kindSeparator = {.name = "Separator"};
const GlItemKind kindToolBar = {.name = "ToolBar"};
