#include "application/graphs/scheme.h"

#include "application/statistics/longtermresponses.h"
#include "base/text.h"
#include "drawing/drawing.h"
#include "support/text/text.h"

bool enterBody(std::string_view body) {
  if (RSSUPD(body)) return true;
  message(Severity::note, "Cannot find a body named:", body);
  return false;
}

std::string curveLegend(std::string_view body, std::initializer_list<std::string> parts) {
  std::string legend(body);
  if (!body.empty()) legend += ":";
  for (const std::string& part : parts) {
    if (part.empty()) continue;
    if (!legend.empty()) legend += "  ";
    legend += part;
  }
  return legend;
}

std::string directionPart(float direction, std::string_view label) {
  if (direction == allDirections) return "All Inc.";
  return std::string(label) + REATXT(direction, "Left", "(F10.1)");
}

std::string froudePart(const GraphSelection& selection, float froude) {
  return selection.froudeNumbers.empty() ? "" : "Fro=" + REATXT(froude, "Left", "(F10.2)");
}

void putSubtitle(const std::string& text, const std::string& more) {
  constexpr std::size_t longestTitle = 60;
  const std::string line = text + more;
  const bool fits = line.size() <= longestTitle;
  DWOTIT(6, fits ? line : text);
  DWOTIT(7, fits ? "" : trim(more));
}

std::string inBody(const std::string& text, const std::string& body) {
  return body.empty() ? text : text + " in body " + body;
}
