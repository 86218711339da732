// createdialogs.h
//
// The Create dialogs of wave spectra, response variables, response spectra and short term responses: what they show
// when they open, and what is done when they are accepted.

#pragma once

#include "environment/base/registry.h"

GlCbkStatus createSeaOrResponse(GlActionText action);
