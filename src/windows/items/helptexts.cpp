/*
 * Puts together the built-in explanation of how an item of a dialog is worked with mouse and
 * keyboard. queueHelp chooses a text by the item's type, and the functions above it add that text
 * piece by piece through the GlHelp calls, so the order of the calls is the order of the lines.
 * Nothing is returned or flushed here: showItemHelp calls queueHelp unless GlCbkHelp has answered
 * GlCbkExit, and flushes the help channel afterwards. Some texts are built from others: both list
 * texts can take in the one about masks, and the one for prompts ends with the one for an input
 * field.
 */
#include "windows/items/helptexts.h"

#include "environment/help/help.h"
#include "environment/items/dialogs.h"
#include "environment/items/fields.h"
#include "environment/items/matrixrows.h"

namespace {

// Adds a section without a main heading before it or a closing GlHelpHeading() after it, because
// the list texts insert it before their own closing call. For the mask field itself it is the
// whole text.
void masking() {
  GlHelpSubheading("Masking out values");
  GlHelpLines({"The Mask field can be used to mask out some values in the box, by",
               "typing a mask followed by <Return>. Wildcards or abbreviation can be", "used to define the mask.", "",
               "Values that are masked out will, if selected, remain so until a new", "selection is made."});
}

void oneOfList(const ListRecord& list) {
  GlHelpHeading("Single selection in list of items - Point and Click");
  GlHelpLines({"The selected item is highlighted. Click on the scrollbar or drag it",
               "with the mouse to see hidden parts of the list.", "",
               "Click on an item to select it and deselect all other items."});
  // The filter is the list's mask field. A list that has none gets no word about masks, since its
  // user would look for a field that is not there.
  if (list.filter) masking();
  GlHelpHeading();
}

// Differs from the single selection in that it explains two steps, each under its own subheading;
// the section about masks, where there is one, follows as a third.
void manyOfList(const ListRecord& list) {
  GlHelpHeading("Multiple selection in list of items - Point and Click");
  GlHelpLines({"All selected items are highlighted. Click on the scrollbar or drag it",
               "with the mouse to see hidden parts of the list."});
  GlHelpSubheading("Making an initial selection");
  GlHelpLines({"To select a single item and deselect other items, click on the item.",
               "To select a series of items and deselect other items, click on an item",
               "drag the pointer through the list. When the mouse button is released,",
               "the highlighted items are selected and all other items are deselected."});
  GlHelpSubheading("Modifying a selection");
  GlHelpLines({"To add/remove individual items to/from the selection, press and hold",
               "the <Ctrl> key while clicking or clicking and dragging, as described", "above.", "",
               "To add all items between the start point of the selection and another",
               "item, press and hold the <Shift> key while clicking on the last item.",
               "All items between the two are added to the selection."});
  if (list.filter) masking();
  GlHelpHeading();
}

void matrix(GlItem& item) {
  // Comes before columnCount is read, so that the heading gives the number of columns as it is
  // after the setup.
  GlMatrixSetup(item);
  const size_t columns = item.as<MatrixPart>().columnCount;
  // Only the number 1 takes the singular: 1 gives "Matrix with 1 column", 3 gives "Matrix with 3
  // columns".
  GlHelpHeading(columns == 1 ? "Matrix with 1 column" : "Matrix with " + std::to_string(columns) + " columns");
  GlHelpLines({"A matrix has a fixed number of columns and any number of rows. You may",
               "include, insert, overwrite or exclude rows in the matrix by typing",
               "<Return> in the last input field or by pushing any of the buttons:",
               "",
               "   Exclude        Exclude the selected row(s). NOTE: You cannot get",
               "                  them back.",
               "   Include        Include the value in the input field(s) after the",
               "                  last row.",
               "   Insert before  Insert the value in the input field(s) before the",
               "                  selected row.",
               "   Overwrite      Overwrite the selected row with the value in the",
               "                  input field(s).",
               "   Clear          Clear the contents of the matrix.",
               "",
               "Click on the scrollbar or drag it with the mouse to see hidden rows.",
               "",
               "Click on a row to select it. Doubleclick on a row to transfer the row",
               "to the input field(s). <Return> leads from one field to the next.",
               "",
               "To select several rows, press and hold the <Shift> key while clicking on",
               "the last row. All rows between the two are added to the selection."});
  GlHelpHeading();
}

// The text depends on what the field belongs to, so the field must have a parent: it is followed
// here without a check for null.
void inputField(GlItem& field) {
  const GlItemType owner = field.parent->type;
  const ListRecord* list = GlListRecord(*field.parent);
  // Compared by address, so only the list's own mask field gets the short text. Another field
  // under the same parent goes on to the full one, as does a field whose parent has no list
  // record.
  if (list && list->filter.get() == &field) {
    masking();
    return;
  }
  GlFieldHelp(field, true, false, false);
  GlHelpLines({"", "Click on the field to activate it, or navigate through the dialog box",
               "using the UpArrow, DownArrow, Tab and ShiftTab. When inside the field,",
               "edit the field using the keyboard and/or the mouse. "});
  // In these two kinds Return has another task: it leads through the fields of a matrix, or
  // transfers the value to the highlighted entry of a prompt list. The sentence about the default
  // pushbutton would contradict their own texts.
  if (owner != GlItemType::Matrix && owner != GlItemType::PFListBox)
    GlHelpLine("If you type <Return>, you will activate the default pushbutton.");
  GlHelpHeading();
}

// Has no closing GlHelpHeading() of its own, as the call of inputField at its end makes it. A line
// added after that call would stand behind the end of the text.
void prompts(GlItem& item) {
  GlHelpHeading("Giving values to a list of items");
  GlHelpLines({"The selected item is highlighted. Click on the scrollbar or drag it",
               "with the mouse to see hidden parts of the list. ", "",
               "The first (left) part of the list is a prompt. The second part can be",
               "changed using the input field below the box. ", "",
               "Click on an item to select it. Doubleclick on an item to transfer the",
               "value to the input field. Edit the value in the input field and",
               "transfer it to the highlighted entry in the box by typing: <Return>.",
               "The next value in the box will then be highlighted, wrapping around to",
               "the first item if necessary. Note that the default pushbutton will NOT",
               "be activated from this input field. ", ""});
  inputField(GlPFListEditField(item));
}

void selection(GlItem& item) {
  GlHelpHeading(item.labelText());
  GlHelpLines({"Click on one of the action buttons to modify your selection or to get",
               "information about the status of the selection.", ""});
  // The lines about the action buttons come from this call; the one for Help is added here, after
  // them.
  GlSelButtonHelp(item);
  GlHelpLine("Help                 Show this text.");
  GlHelpHeading();
}

} // namespace

// Each case asks for the part that fits the type just tested, so a new kind of list needs a case
// with its own part.
void queueHelp(GlItem& item) {
  switch (item.type) {
  case GlItemType::InputField: return inputField(item);
  case GlItemType::ListBox: return oneOfList(item.as<ListBoxPart>().list);
  case GlItemType::MListBox: return manyOfList(item.as<MListBoxPart>().list);
  case GlItemType::Matrix: return matrix(item);
  case GlItemType::PFListBox: return prompts(item);
  case GlItemType::Selection: return selection(item);
  // Other kinds add nothing, and showItemHelp then flushes only what GlCbkHelp may have left.
  default: return;
  }
}
