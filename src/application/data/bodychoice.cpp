#include "application/data/bodychoice.h"

#include "application/data/datasets.h"
#include "database/settings.h"
#include "environment/actions.h"
#include "support/messages/messages.h"

GlCbkStatus setUpBody() {
  constexpr int valid = -1, hidden = 0;
  if (!multipleBodies()) return GlPut(XSPVAL("Body", hidden));
  return GlPut({XSPVAL("Body", valid), XSPTXT("Body", RSBLST(dataSetNames()).front())});
}

std::optional<std::string> chosenOwner() {
  if (!multipleBodies()) return DAGETC("BODY NAME");
  const auto text = XSGTXT("Body");
  if (!text) return {};
  const auto body = RSBPAI(text.value);
  if (body) return body->owner;
  message(Severity::warning, "Cannot find body specification:", text.value);
  return {};
}
