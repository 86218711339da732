#include "application/commands/commands.h"
#include "application/print/printdialogs.h"

namespace {

constexpr GlAction actions[] = {
    {"Pri+Dat*", printData},    // data sets
    {"Pri+Sup*", printData},    // superelements
    {"Pri+Lim*", printResults}, // limitations
    {"Pri+Ovv*", printData},    // overview
    {"Pri+LTF*", printResults}, // long term fatigue
    {"Pri+LTR*", printResults}, // long term response
    {"Pri+Mat*", printData},    // matrices
    {"Pri+RCS*", printResults}, // response co-spectrum
    {"Pri+RSp*", printResults}, // response spectrum
    {"Pri+RVa*", printData},    // response variable
    {"Pri+2ST*", printData},    // second order statistics
    {"Pri+STR*", printResults}, // short term response
    {"Pri+STS*", printResults}, // short term statistics
    {"Pri+STF*", printResults}, // short term fatigue
    {"Pri+SPP*", printResults}, // specific point
    {"Pri+SPC*", printResults}, // speed-reduction curve
    {"Pri+Wor*", printResults}, // workability analysis
};

} // namespace

GlCbkStatus PCPRIF(GlActionText action) { return answerCommand("PCPRIF", actions, action); }
