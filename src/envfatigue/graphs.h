// graphs.h
//
// Graphs of the sea and of SN curves, on the screen or in the plot file (resultgraph.h). What they show is read from
// the current directory. A name that cannot be shown is told, and the others are drawn; Stop when nothing was.

#pragma once

#include "base/registry.h"

#include <span>
#include <string>
#include <string_view>

// Wave spectra, with the parameters that they have in common; earthquake spectra.
GlCbkStatus EFDWSP(std::span<const std::string> names);
GlCbkStatus EFGREQ(std::span<const std::string> names);

// SN curves; a single one with its parameters.
GlCbkStatus EFDISN(std::span<const std::string> names);

// A spreading function. One of cosine power is drawn at directions that are so many degrees apart, as a curve and as
// the weights that the statistics use.
GlCbkStatus EFGRSF(std::string_view name, float spacing);
