#include "application/commands/commands.h"

namespace {

constexpr GlAction actions[] = {
    {"Def+Con*", GlNotBuilt}, // constants
    {"Def+Frq*", GlNotBuilt}, // frequency range
    {"Def+LTP*", GlNotBuilt}, // long term probabilities
    {"Def+Pre*", GlNotBuilt}, // presentation options
    {"Def+ReP*", GlNotBuilt}, // return periods
    {"Def+SpR*", GlNotBuilt}, // speed reduction
    {"Def+SOr*", GlNotBuilt}, // orientation of the structure
};

} // namespace

GlCbkStatus PCDEFF(GlActionText action) { return GlAnswer("PCDEFF", actions, action); }
