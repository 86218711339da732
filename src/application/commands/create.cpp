#include "application/commands/commands.h"

namespace {

constexpr GlAction actions[] = {
    {"Cre+LTF*", GlNotBuilt}, {"Cha+LTF*", GlNotBuilt}, // long term fatigue
    {"Cre+LTR*", GlNotBuilt}, {"Cha+LTR*", GlNotBuilt}, // long term response
    {"Cre+RCS*", GlNotBuilt},                           // response co-spectrum
    {"Cre+RSp*", GlNotBuilt},                           // response spectrum
    {"Cre+RVa*", GlNotBuilt},                           // response variable
    {"Cre+STR*", GlNotBuilt},                           // short term response
    {"Cre+SPP*", GlNotBuilt},                           // specific point
    {"Cre+SPR*", GlNotBuilt},                           // speed-reduction curve
    {"Cre+WSP*", GlNotBuilt},                           // wave spectrum
    {"Cre+Wor*", GlNotBuilt},                           // workability analysis
};

} // namespace

GlCbkStatus PCCREF(GlActionText action) { return answerCommand("PCCREF", actions, action); }
