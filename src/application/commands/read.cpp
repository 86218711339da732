#include "application/commands/commands.h"

namespace {

constexpr GlAction actions[] = {
    {"Fil+Rea*", GlNotBuilt},
};

} // namespace

GlCbkStatus PCREAD(GlActionText action) { return GlAnswer("PCREAD", actions, action); }
