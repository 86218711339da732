// remarks.h
//
// Remarks: what a command found doubtful while it worked. They are collected and told once, when it ends, however many
// objects they are about:
//
//     remark(Severity::note, "No results for some wave directions: $. Waves from there are left out.", "HEAVE");
//     ...                                                                       the same with PITCH, ROLL, SWAY ...
//
//         * No results for some wave directions: HEAVE, PITCH and 34 more.
//           Waves from there are left out.
//
// For what is wrong with the command itself there are messages (messages.h), which appear at once.

#pragma once

#include "support/messages/messages.h"

#include <string_view>

// The objects take the place of "$" in the text; without one they are added at its end. Remarks with the same text are
// one remark, and an object counts once in it. No object: the text alone.
void remark(Severity severity, std::string_view text, std::string_view object = {});

// Tells what was collected, in the order in which it first came up, and begins anew. The environment calls it when a
// command ends, whether it was done or refused.
void tellRemarks();
