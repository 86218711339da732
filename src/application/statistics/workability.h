// workability.h
//
// On how many days a crane can work: for each wave direction the share of the sea states in which a response, say the
// heave of the vessel or the sway of the load, stays within the level that is allowed for it, and the share in which
// all of them do.

#pragma once

#include "application/data/results.h"
#include "application/statistics/longtermseas.h"
#include "base/registry.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// The name under which all responses together are stored.
inline constexpr std::string_view combinedResponses = "WAA_COMB";

struct ResponseLimit {
  std::string variable;
  float allowable = 0; // significant value
};
struct WorkabilityOfResponse {
  std::string variable;
  WorkabilityData data; // shares from 0 to 1
};

// For each response, and last for all together if there are several. All are taken at the first speed of the first
// variable. None, with a message, when a variable does not exist or is not known for what the seas need.
std::optional<std::vector<WorkabilityOfResponse>> RSWORC(std::span<const ResponseLimit> limits,
                                                         const LongTermSeas& seas);

// Create Workability. An analysis of that name is replaced when the new one is complete.
GlCbkStatus CREWOR(GlActionText action);
