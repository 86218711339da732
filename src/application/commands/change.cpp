#include "application/commands/commands.h"

namespace {

constexpr GlAction actions[] = {
    {"Cha+RVa*", GlNotBuilt}, // response variable
    {"Cha+SPP*", GlNotBuilt}, // specific point
    {"Cha+WSP*", GlNotBuilt}, // wave spectrum
    {"Cha+Mat*", GlNotBuilt}, // matrix
};

} // namespace

GlCbkStatus PCCHAF(GlActionText action) { return answerCommand("PCCHAF", actions, action); }
