// fields.h
//
// What others call of the items that take values: checking a text for an input field, the lists' values and marks,
// and the rows of a matrix. Everything else of these kinds is reached through their GlItemKind (item.h).

#pragma once

#include "environment/items/item.h"

#include <span>
#include <string>
#include <string_view>

// --- input fields --------------------------------------------------------------------------------------------------

// What GlFieldSetText thinks of a text.
enum GlFieldCheck : int {
  kFieldGood = 1,
  kFieldWrongType = 0,
  kFieldTooSmall = -1,
  kFieldTooLarge = -2,
  kFieldTooLong = -3, // it may be cut to the field's length
  kFieldNoText = -9,
  kFieldInList = -100 // and below: it equals a value of the list number -100 - code, counted from 1
};

// Checks a text for the field: its type, bounds and length, and the lists whose values it must not repeat. Changes no
// value. A text that is too long is judged as it stands: check it again after the cut.
int GlFieldSetText(GlItem& field, std::string_view text);
// Queues the message for a result of GlFieldSetText; the caller flushes it. A text that is too long is cut.
void GlFieldError(GlItem& field, std::string& text, int code);
// Queues the help on what the field accepts. Only line mode knows expressions.
void GlFieldHelp(GlItem& field, bool heading, bool closingLine, bool withExpressions = true);
// Gives the field a text that the user picked in a drawing. False, with a message, when it is refused.
bool GlFieldEnterText(GlItem& field, std::string_view text);
// The field's value as taken from a typed text: upper case where the field says so.
void GlFieldTakeValue(GlItem& field, std::string text);

// --- lists ---------------------------------------------------------------------------------------------------------

// The list record of a ListBox, MListBox, PFListBox or Matrix, or nullptr.
ListRecord* GlListRecord(GlItem& item);
const ListRecord* GlListRecord(const GlItem& item);

// The position of the value that a typed text names, by the type of the list: numbers by their value, perhaps with
// other digits (listplaces.h), texts exactly (case ignored) or as an abbreviation. Remembered values and defaults must
// match exactly: mayAbbreviate is false.
inline constexpr int kListAmbiguous = -1;
inline constexpr int kListNoMatch = -2;
int GlListLookup(const ListRecord& list, std::string_view text, bool mayAbbreviate);

// Chooses in a ListBox for line mode: the Default, or with LastAsDef the first value when the last one is not listed.
void GlListPropose(GlItem& listBox);
// Gives a ListBox a value that the user picked in a drawing.
void GlListEnterText(GlItem& listBox, std::string_view text);
// The field in which the values of a PFListBox are edited; made on first use.
GlItem& GlPFListEditField(GlItem& box);
// Marks the list values of an MListBox that are selected now.
void GlMListMarkSelected(GlItem& box);
// The command would delete or overwrite what a name after EXCLUDE was to spare, which matched nothing. A script's command
// is refused for it when all its words were read. A command file's is not: older journals have such names, and behind
// them what the user typed in their place.
bool GlMListMissesExclusion(const GlItem& item);
// The list is open, and what is selected in it will be deleted or overwritten.
bool GlMListIsOpenToDestroy(const GlItem& item);
// The list has these names, the first words of a line: the first as a whole, or both by their beginnings. What is deleted
// has its whole name.
bool GlMListHasNames(GlItem& item, std::string_view first, std::string_view second);

// --- matrices ------------------------------------------------------------------------------------------------------

// Makes the columns from the matrix's Idents and Labels. Does nothing the second time.
void GlMatrixSetup(GlItem& matrix);
// Adds a row, one text for each column: before row `position` (from 1), or at the end for 0.
void GlMatrixAddValues(GlItem& matrix, size_t position, std::span<const std::string> values);
