// createdialogs.h
//
// The Create dialogs of wave spectra, response variables, specific points, speed-reduction curves, response spectra,
// short term responses, long term fatigue and workability analyses, and Change Long Term Fatigue: what they show when
// they open, and what is done when they are accepted.

#pragma once

#include "application/data/results.h"
#include "base/registry.h"

#include <optional>

GlCbkStatus createObject(GlActionText action);

// The description and the coordinates in the dialogs of specific points. None when one is missing.
std::optional<SpecificPoint> readPoint();
