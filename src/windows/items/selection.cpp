// selection.cpp
//
// A row of buttons that change what is selected, as line mode's words do: Only, Include, Exclude ... The items in it
// name the objects.

#include "base/output.h"
#include "environment/callbacks.h"
#include "environment/items/dialogs.h"
#include "windows/items/buttons.h"
#include "windows/items/control.h"
#include "windows/items/dialogs.h"

#include <QPushButton>

namespace {

void listSelected(const GlItem& selection) {
  const GlCbkPending& pending = GlPending();
  // showThese and showSelect run in parallel: a value A whose flag is set is listed as (A).
  if (pending.showThese.empty()) return;
  StrList values;
  for (size_t i = 0; i < pending.showThese.size(); i++)
    values.push_back(pending.showSelect[i] ? "(" + pending.showThese[i] + ")" : pending.showThese[i]);
  GlOutQueue("Available values (selected values are shown in parentheses):\n");
  GlOutColumns(values);
  GlOutFlush(channelNormal, {true, selection.control});
}

void operate(GlItem& selection, GlItem& button) {
  // The press comes first, since the list and the status read below are what it leaves behind.
  pressButton(button);
  if (button.labelText() == "List")
    listSelected(selection);
  else if (GlCbkLastStatus() == GlCbkDone)
    selection.as<SelectionPart>().done = true;
}

void create(GlItem& item) {
  if (widgetOf(item) || !dialogWidget(item)) return;
  createLabel(item);
  // Without a label an empty widget stands in, so that the item has a widget and a second call of
  // create returns at once.
  setWidget(item, labelWidgetOf(item) ? labelWidgetOf(item) : new QWidget(dialogWidget(item)));
  SelectionPart& part = item.as<SelectionPart>();
  const GlPosition label = positionOf(item);
  GlPosition at = part.posInp.value_or(GlPosition{label.x, label.y + 1});
  for (const auto& child : item.children) {
    if (child->type != GlItemType::PushButton) continue;
    // Buttons without a place of their own follow the one before: "Only" at x = 10 puts the next
    // at 10 + 4 + 3 = 17. A button with its own place keeps it and moves those after it. This is
    // done before the children are created, and Help takes the place after the last.
    if (!child->posLab) child->posLab = at;
    at.x = child->posLab->x + static_cast<float>(child->labelText().size()) + 3;
  }
  GlItemCreateChildren(item);
  addButton(item, "Help", "Provide a help message", at, [&item] { showItemHelp(item); });
  for (const auto& child : item.children) {
    GlItem& button = *child;
    // Only push buttons whose label is a selection word get this click action; the others stay as
    // GlItemCreateChildren made them.
    if (button.type != GlItemType::PushButton || GlSelOpLookup(button.labelText()) == 0) continue;
    onClick(button, [&item, &button] { operate(item, button); });
    if (button.labelText() == "Include") widgetAs<QPushButton>(button)->setDefault(true);
  }
}

void update(GlItem& item) {
  // The mark outlasts an update only while the item is shown but insensitive.
  if (!GlItemIsShown(&item) || GlItemIsSensitive(&item)) item.as<SelectionPart>().done = false;
  updateWithChildren(item);
}

} // namespace

const ControlKind controlSelection{.create = create, .update = update, .hide = hideWithChildren};
