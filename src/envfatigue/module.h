// module.h
//
// The commands that describe the sea and the fatigue strength. The menu names a callback for each of them, and the
// callback finds the object by its letters in the action text:
//
//     Create > Wave Spreading Function    EFCCRE("Cre+WSF+Acc")    EFCWSF, spreading_commands.cpp
//     Assign > Thickness Correction       EFCASS("Ass+SNT+Acc")    EFASNT, sn_commands.cpp
//
// All of them run in directory 1, whichever is current when they are called.

#pragma once

#include "base/registry.h"

// Registers the callbacks EFCASS, EFCCRE, EFCDEL, EFCDIS, EFCPRI and EFCLST. Part of the start of the program.
void EFRGCB();

// Repeats the last display of this module, for "Plo+Acc" and "Fil+Plo+Acc" on the plot file, for "Dis+Ref+Acc" where
// it was. Called when the setting "DISPLAY ORIGIN" is "MORVA".
GlCbkStatus EFCPLO(GlActionText action);
