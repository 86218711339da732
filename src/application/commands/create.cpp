#include "application/commands/commands.h"
#include "application/statistics/createdialogs.h"
#include "application/statistics/longtermresponses.h"

namespace {

constexpr GlAction actions[] = {
    {"Cre+LTF*", createObject}, {"Cha+LTF*", createObject}, // long term fatigue
    {"Cre+LTR*", CRELTR},       {"Cha+LTR*", CRELTR},       // long term response
    {"Cre+RCS*", createObject},                             // response co-spectrum
    {"Cre+RSp*", createObject},                             // response spectrum
    {"Cre+RVa*", createObject},                             // response variable
    {"Cre+STR*", createObject},                             // short term response
    {"Cre+SPP*", createObject},                             // specific point
    {"Cre+SPR*", createObject},                             // speed-reduction curve
    {"Cre+WSP*", createObject},                             // wave spectrum
    {"Cre+Wor*", createObject},                             // workability analysis
};

} // namespace

GlCbkStatus PCCREF(GlActionText action) { return answerCommand("PCCREF", actions, action); }
