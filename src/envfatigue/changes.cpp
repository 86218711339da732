/*
 * Passes each reported change to one shared hook; while that is empty, nothing happens.
 */
#include "envfatigue/changes.h"

std::function<void(const Ingredient&)>& changeHook() {
  static std::function<void(const Ingredient&)> hook;
  return hook;
}

void tellChanged(const Ingredient& changed) {
  if (changeHook()) changeHook()(changed);
}
