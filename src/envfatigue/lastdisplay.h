// lastdisplay.h
//
// The last display, kept among the settings, so that Plot and Refresh can repeat it, also in a later session:
//
//     "DISPLAY ORIGIN"      whose callback drew it
//     "DISPLAY ACTION"      Dis+RVa+Acc
//     "DISPLAY ID RVar"     HEAVE PITCH: what the user had chosen in the item with that ident
//
// Items that had no value are left out, and stay so when the display is repeated.

#pragma once

#include "base/registry.h"

#include <span>
#include <string>
#include <string_view>

enum class KeptAs { text, alternative, integer, real, texts, integers, reals };
struct KeptItem {
  std::string_view ident;
  KeptAs kind;
};

// What a display answers: where there is no screen, a session or journal goes on without its graphs.
GlCbkStatus displayAnswer(GlCbkStatus status);

// Keeps the action text, and from the data buffer the values of these items.
void keepDisplay(std::string_view origin, GlActionText action, std::span<const KeptItem> items);

// Answers "Plo+Acc" and "Fil+Plo+Acc" (the last display on the plot file) and "Dis+Ref+Acc" (where it was) for the
// callback: puts the items back into the data buffer and calls the display's routine.
GlCbkStatus repeatDisplay(std::string_view callback, GlActionText action, std::span<const KeptItem> items,
                          GlCbkStatus (*display)(GlActionText));

// The key of an item. Keys of single values have 16 characters; a number at the end of a longer one is kept, so that
// the wave directions WavDir, WavDi1, WavDi2 ... stay apart.
std::string displayKey(std::string_view ident);
