// kinds.cpp
//
// All kinds of items by number.

#include "environment/items/kinds.h"

#include <array>

namespace {

// Kinds that the menu language knows by name only: no such item can be made.
constexpr GlItemKind fixedmenu = {.name = "Fixedmenu"};
constexpr GlItemKind graphicsType = {.name = "GraphicsType"};
constexpr GlItemKind mainWindow = {.name = "MainWindow"};
constexpr GlItemKind root = {.name = "Root"};
constexpr GlItemKind slider = {.name = "Slider"};

// In the order of GlItemType.
constexpr std::array<const GlItemKind*, kItemTypes> kinds = {
    &kindAttDialogBox, &kindDefineList, &kindDialogBox,  &kindFinalButtons, &fixedmenu,
    &graphicsType,     &kindInputField, &kindLabel,      &kindListBox,      &mainWindow,
    &kindMatrix,       &kindMenuBar,    &kindMenuButton, &kindMListBox,     &kindOptionButton,
    &kindOptionMenu,   &kindPFListBox,  &kindPullDown,   &kindPushButton,   &kindRadioBox,
    &kindRadioButton,  &root,           &kindSelection,  &kindSeparator,    &kindTorvaDbs,
    &kindTorvaJnl,     &slider,         &kindTextEdit,   &kindToggleButton, &kindToolBar};

} // namespace

const GlItemKind& GlKind(GlItemType type) { return *kinds[static_cast<size_t>(type)]; }

std::string_view GlFieldTypeName(int fieldType) {
  static constexpr std::array<std::string_view, 7> names = {"Integer",  "Real",    "Double", "Name",
                                                            "Filename", "Dirname", "Text"};
  return fieldType >= 1 && fieldType <= 7 ? names[static_cast<size_t>(fieldType) - 1] : "??????";
}
