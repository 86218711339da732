// kinds.h
//
// The tables of all kinds of items. Each stands in the file that holds the routines of its kind.

#pragma once

#include "environment/items/item.h"

// plain.cpp
extern const GlItemKind kindAttDialogBox, kindLabel, kindMenuBar, kindMenuButton, kindOptionButton, kindPullDown,
    kindPushButton, kindRadioButton, kindSeparator, kindToolBar;
// menu/lists.cpp
extern const GlItemKind kindDefineList;
// field.cpp
extern const GlItemKind kindInputField, kindTextEdit;
// choice.cpp
extern const GlItemKind kindToggleButton, kindRadioBox, kindOptionMenu;
// dialog.cpp
extern const GlItemKind kindDialogBox, kindFinalButtons;
// selection.cpp
extern const GlItemKind kindSelection;
// listbox.cpp
extern const GlItemKind kindListBox, kindPFListBox;
// mlistbox.cpp
extern const GlItemKind kindMListBox;
// matrix.cpp
extern const GlItemKind kindMatrix;
// linemode/startdialog.cpp: the start-up question
extern const GlItemKind kindTorvaDbs, kindTorvaJnl;
