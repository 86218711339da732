// menu.h
//
// The program's own menu: every command, every dialog and what they are called.
//
// The environment reads it at start, in its menu description language (environment/menu/menu.h). An entry of the menu
// bar names its dialog; the dialog stands in another file of this folder:
//
//     RefCopy DialogBox RSPriSTR PosGlob (100,145)                    in the menu "Print"
//
//     RSPriSTR: {
//       DialogBox "Short Term Response" ActTxt "Pri+STR" CbkUpd PCPRIF TopLabel "Print Short Term Response" {
//         MListBox "Reference Number" Ident "RefNum" ActTxt "+Num" CbkFil PCPRIF Type "Integer" AppDef PosLab (1,1)
//         FinalButtons CbkAcc PCPRIF Action ("OK","Apply","Cancel") PosLab (1,6.4)
//       }
//     }
//
// OK calls PCPRIF with "Pri+STR+Acc"; the routine finds the chosen numbers in the data buffer under "RefNum". So the
// action texts and idents are what the routines know, and the labels of alternatives (OptionButton, RadioButton), which
// stand in their tables (environment/buffer/choices.h). Other labels, prompts and positions can change freely.
//
// Positions count columns and rows of characters from the dialog's upper left corner. Rows: 1.3 for a field, 5.1 for
// a list, 7.3 and one for each column for a matrix. Dialogs that one setting hides from each other may share a place.

#pragma once

#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <utility>

// The whole text, in the order in which it is read: the menu bars first, then the dialogs in groups.
std::span<const std::string_view> GlBuiltinMenuText();

namespace menutext {

std::string Bars();
std::string SnCurveDialogs();
std::string ChangeCreateDialogs();
std::string DefineDeleteDialogs();
std::string DisplayDialogs();
std::string PrintDialogs();
std::string SeaDialogs();
std::string SettingsDialogs();

// The buttons on top of a display dialog, each of which opens a dialog of the menu Set.
extern const std::string_view display_tools;

// The text with values in place of its fields: filled("Ident \"$X$min\"", {{"X", "Y"}}).
using Field = std::pair<std::string_view, std::string_view>;
std::string filled(std::string_view text, std::initializer_list<Field> fields);

} // namespace menutext
