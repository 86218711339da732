// setdialogs.h
//
// The Set menu: dialogs that show and change settings.
//
//     SET DRAWING FRAME ON            "Set+Dra+Upd"  the settings go into the dialog's items
//                                     "Set+Dra+Acc"  the items go into the settings
//
// One callback, DACSET, answers all of them.

#pragma once

#include "environment/base/registry.h"

// Registers DACSET.
void DARGCB();

GlCbkStatus DACSET(GlActionText action);

void resetSetDialogs(); // what the dialogs remember of the last answers, for tests
