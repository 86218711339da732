// menu.h
//
// The menu description language: the text from which all menus, dialogs and lists are made.
//
//     DEMO:                                                  % the program's name
//     DefineList "Spectra" Ident "Spc" CbkFil EFCLST
//     MenuBar {
//       PullDownMenu "Print" ActTxt "Pri" {
//         RefCopy DialogBox ShortTerm                        % the block below goes here
//       }
//       MenuButton "Exit" CbkAcc PCEXIT Exit
//     }
//     ShortTerm: {
//       DialogBox "Short Term" ActTxt "+STS" {
//         Integer "Count" Ident "Cnt" Default "3" Bounds [1:9] PosInp (12, y+1.5)
//         FinalButtons CbkAcc PCPRIF Action ("OK", "Cancel")
//       }
//     }
//
// Action makes the buttons at once, with the attributes that stand before it: a CbkAcc after it reaches no button.
//
// The text comes from the file that the option MENUFILE names, else from the program itself. A mistake in it ends the
// program with code 2, after a report that says where it is:
//
//     syntax error
//     Error near line 4 in demo.mnu
//
// scanner.cpp cuts the text into words, parser.cpp makes the items.

#pragma once

#include "environment/items/item.h"

#include <span>
#include <stdexcept>
#include <string_view>

// The program's own description, line by line. The application hands it over at start; the texts must stay.
void GlSetBuiltinMenu(std::span<const std::string_view> lines);

// Reads the description into the tree (GlTheTree) and answers its MenuBar.
// REQUIRES: GlTreeReset was called.
GlItem& GlMenuRead();

// The same for callers who want to know about a mistake: it is thrown, with its report.
struct GlMenuFault : std::runtime_error {
  using std::runtime_error::runtime_error;
};
GlItem& GlMenuParse();
