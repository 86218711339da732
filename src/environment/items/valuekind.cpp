/*
 * Collects the three numbers of a group one by one and logs words that an item takes while it
 * waits. The group's state picks both the field to fill and the prompt. It moves on only after an
 * accepted number, so a refused step can be given again.
 */
#include "environment/items/valuekind.h"

#include "base/numbers.h"
#include "base/output.h"
#include "environment/linemode/journal.h"

#include <cmath>

GlItemInput GlTakenAndMore(GlItem& item, GlTtyToken& token) {
  // Must come first, because GlNothingTaken resets the raw text.
  if (token.raw) GlLogAdd(*token.raw, token.kind, &item);
  return GlNothingTaken(item, token);
}

bool GlGroupTake(GroupInput& group, double number) {
  switch (group.state) {
  case GroupInput::from: group.first = number; break;
  case GroupInput::to: group.last = number; break;
  case GroupInput::step: {
    const double way = group.last - group.first;
    if (number == 0) {
      GlOutQueue("The step cannot be 0\n");
      return false;
    }
    if (way != 0 && (way > 0) != (number > 0)) {
      GlOutQueue("The group STEP value: " + generalText(number, 6) + " will create an infinite number of values\n" +
                 "Group FROM: " + generalText(group.first, 6) + "   Group TO: " + generalText(group.last, 6) + "\n");
      return false;
    }
    group.increment = number;
    break;
  }
  default: return false;
  }
  group.state = static_cast<GroupInput::State>(group.state + 1);
  return true;
}

// From 0 to 1 by 0.1 gives floor(10.000001) + 1 = 11; equal ends give 1.
double GlGroupCount(const GroupInput& group) {
  return std::floor((group.last - group.first) / group.increment + 1e-6) + 1;
}

std::string GlGroupPrompt(const GroupInput& group) {
  switch (group.state) {
  case GroupInput::from: return " (Group From)";
  case GroupInput::to: return " (Group To)";
  case GroupInput::step: return " (Group Step)";
  default: return "";
  }
}
