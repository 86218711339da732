#include "application/commands/commands.h"

namespace {

constexpr GlAction actions[] = {
    {"Run+Equ*", GlNotBuilt}, // equation solver
};

} // namespace

GlCbkStatus PCRUNF(GlActionText action) { return answerCommand("PCRUNF", actions, action); }
