#include "application/commands/commands.h"
#include "application/statistics/createdialogs.h"

namespace {

constexpr GlAction actions[] = {
    {"Cre+LTF*", GlNotBuilt},          {"Cha+LTF*", GlNotBuilt}, // long term fatigue
    {"Cre+LTR*", GlNotBuilt},          {"Cha+LTR*", GlNotBuilt}, // long term response
    {"Cre+RCS*", createSeaOrResponse},                           // response co-spectrum
    {"Cre+RSp*", createSeaOrResponse},                           // response spectrum
    {"Cre+RVa*", createSeaOrResponse},                           // response variable
    {"Cre+STR*", createSeaOrResponse},                           // short term response
    {"Cre+SPP*", GlNotBuilt},                                    // specific point
    {"Cre+SPR*", GlNotBuilt},                                    // speed-reduction curve
    {"Cre+WSP*", createSeaOrResponse},                           // wave spectrum
    {"Cre+Wor*", GlNotBuilt},                                    // workability analysis
};

} // namespace

GlCbkStatus PCCREF(GlActionText action) { return answerCommand("PCCREF", actions, action); }
