#include "application/commands/commands.h"

namespace {

constexpr GlAction actions[] = {
    {"Ass+SPC*", GlNotBuilt}, // speed-reduction curve to a wave direction
};

} // namespace

GlCbkStatus PCASSC(GlActionText action) { return GlAnswer("PCASSC", actions, action); }
