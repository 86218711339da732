#include "application/commands/commands.h"

namespace {

constexpr GlAction actions[] = {
    {"Dis*", GlNotBuilt},
};

} // namespace

GlCbkStatus PCDISF(GlActionText action) { return answerCommand("PCDISF", actions, action); }
