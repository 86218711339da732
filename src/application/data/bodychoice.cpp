/*
 * Links the item "Body" with the owner of matrices: it offers the names of RSBLST and reads the
 * answer back through RSBPAI, or uses the setting "BODY NAME" when there is one body.
 */
#include "application/data/bodychoice.h"

#include "application/data/datasets.h"
#include "database/settings.h"
#include "environment/actions.h"
#include "support/messages/messages.h"

GlCbkStatus setUpBody() {
  if (!multipleBodies()) return GlPut(XSPVAL("Body", GlHidden));
  // front() needs a data set besides COMMON, which RSBLST leaves out.
  return GlPut({XSPVAL("Body", GlValid), XSPTXT("Body", RSBLST(dataSetNames()).front())});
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
