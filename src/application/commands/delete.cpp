#include "application/commands/commands.h"

namespace {

constexpr GlAction actions[] = {
    {"Del*", GlNotBuilt},
};

} // namespace

GlCbkStatus PCDELF(GlActionText action) { return GlAnswer("PCDELF", actions, action); }
