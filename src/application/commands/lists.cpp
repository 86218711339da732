#include "application/commands/commands.h"

namespace {

constexpr GlAction actions[] = {
    {"Froude+Fil", GlNotBuilt},
};

} // namespace

GlCbkStatus PCLSTF(GlActionText action) { return GlAnswer("PCLSTF", actions, action); }
