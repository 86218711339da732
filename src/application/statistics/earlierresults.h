// earlierresults.h
//
// Results that were made before something changed, or before it was created anew. A result has the name of its response
// variable, or a label with the variable, the direction and the sea (labels.h).

#pragma once

#include "envfatigue/changes.h"

#include <span>
#include <string_view>

// Tells which results were made from it: they stay as they were.
void tellEarlierResults(const Ingredient& changed);

// Tells which response variables may have been made from response variables of the current data set, or from points,
// that have changed or are deleted: derivatives, sums, and motions of points. They stay as they were, too. Once for a
// command: all variables are read.
void tellMadeVariables(std::span<const Ingredient> changed);

// What is created has no results yet. Deletes those that one of the same name has left, and tells it: long term response
// and fatigue of a response variable in the current data set, slamming in a point in all data sets. Their control rows
// stay, without directions, so that CHANGE renews the results.
void deleteEarlierResults(Ingredient::Kind kind, std::string_view name);
