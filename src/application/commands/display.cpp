#include "application/commands/commands.h"

namespace {

constexpr GlAction actions[] = {
    {"Dis*", GlNotBuilt},
};

} // namespace

GlCbkStatus PCDISF(GlActionText action) { return GlAnswer("PCDISF", actions, action); }
