#include "application/commands/commands.h"

namespace {

constexpr GlAction actions[] = {
    {"Plo+Acc", GlNotBuilt},     // the last display on the plot file,
    {"Fil+Plo+Acc", GlNotBuilt}, // as well
    {"Dis+Ref+Acc", GlNotBuilt}, // where it was
};

} // namespace

GlCbkStatus PCPLOT(GlActionText action) { return GlAnswer("PCPLOT", actions, action); }
