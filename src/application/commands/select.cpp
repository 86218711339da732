#include "application/commands/commands.h"

namespace {

constexpr GlAction actions[] = {
    {"Sel+Dat*", GlNotBuilt}, // data set
};

} // namespace

GlCbkStatus PCSELF(GlActionText action) { return GlAnswer("PCSELF", actions, action); }
