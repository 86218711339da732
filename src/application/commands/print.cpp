#include "application/commands/commands.h"

namespace {

constexpr GlAction actions[] = {
    {"Pri+Dat*", GlNotBuilt}, // data sets
    {"Pri+Lim*", GlNotBuilt}, // limitations
    {"Pri+Ovv*", GlNotBuilt}, // overview
    {"Pri+LTF*", GlNotBuilt}, // long term fatigue
    {"Pri+LTR*", GlNotBuilt}, // long term response
    {"Pri+Mat*", GlNotBuilt}, // matrices
    {"Pri+RCS*", GlNotBuilt}, // response co-spectrum
    {"Pri+RSp*", GlNotBuilt}, // response spectrum
    {"Pri+RVa*", GlNotBuilt}, // response variable
    {"Pri+2ST*", GlNotBuilt}, // second order statistics
    {"Pri+STR*", GlNotBuilt}, // short term response
    {"Pri+STS*", GlNotBuilt}, // short term statistics
    {"Pri+STF*", GlNotBuilt}, // short term fatigue
    {"Pri+SPP*", GlNotBuilt}, // specific point
    {"Pri+SPC*", GlNotBuilt}, // speed-reduction curve
    {"Pri+Wor*", GlNotBuilt}, // workability analysis
};

} // namespace

GlCbkStatus PCPRIF(GlActionText action) { return answerCommand("PCPRIF", actions, action); }
