// actions.h
//
// A callback as a table: the action texts that it answers, and what is done for each.
//
//     constexpr GlAction actions[] = {
//         {"Del+Spr+Upd", [](GlActionText) { return GlPut(XSPUND("Name")); }},
//         {"Del+Spr+Acc", deleteSpreading},
//         {"Cre+SNC*", createCurve},                      // every text that begins so
//     };
//     GlCbkStatus EFDLSP(GlActionText action) { return GlAnswer("EFDLSP", actions, action); }

#pragma once

#include "base/registry.h"
#include "environment/buffer/binding.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <cstddef>
#include <initializer_list>
#include <span>
#include <string_view>

struct GlAction {
  std::string_view text;
  GlCbkStatus (*routine)(GlActionText);
};

// Calls the routine of the first entry that fits. A text that none fits is told as a fault of the menu: GlCbkStop.
GlCbkStatus GlAnswer(std::string_view callback, std::span<const GlAction> actions, GlActionText action);

// That message, for callbacks that find their routine otherwise.
GlCbkStatus GlIllegalAction(std::string_view callback, GlActionText action);

// What a callback answers after puts that must not fail.
inline GlCbkStatus GlPut(XsStatus status) { return status == XsStatus::ok ? GlCbkDone : GlCbkStop; }
inline GlCbkStatus GlPut(std::initializer_list<XsStatus> statuses) {
  return std::ranges::all_of(statuses, [](XsStatus status) { return status == XsStatus::ok; }) ? GlCbkDone
                                                                                               : GlCbkStop;
}

// Refuses what the user gave: the message, a blank line, and line mode asks again, from so many items back. What stands
// in the message buffer comes before the text.
GlCbkStatus GlRefuse(std::string_view text = {}, int items = 1);

// Nothing is selected, which the text says. A person is asked again, from so many items back; a script goes on with a
// note, as its pattern may find nothing.
using GlNote = void (*)(std::string_view text);
GlCbkStatus GlNothingSelected(
    std::string_view text, int items = 1, GlNote note = [](std::string_view said) { message(Severity::note, said); });

// For the list of what can be deleted. A person is told when there is nothing, but not right after a deletion: the dialog
// asks again for the list that it emptied.
GlCbkStatus GlOfferDeletion(bool any, std::string_view noneExist);
void GlNoteDeletion(bool done); // by the command under way

// How a command tells that it leaves something out that is selected in these lists of its dialog (by their idents; none:
// in all of them). A warning when it was named in each. What a pattern passes over is only noted, and so it is in the
// window when a whole list was chosen.
Severity GlLeftOut(std::initializer_list<std::string_view> lists = {});

// What is left out is deselected, by its places in the selection: the journal of a dialog names what is selected.
void GlDeselect(std::string_view list, std::span<const std::size_t> places);

// After a message about a row of a table: line mode opens the table again, so many items back. It still has its rows, so
// the words that correct this one are shown: ( OVERWRITE HAEVE 2 HEAVE 2 )
GlCbkStatus GlReopenTable(std::string_view correction, int items = 1);
