/*
 * Lays out help pages as indented lines. Headings and lists all end in GlHelpLine, which only
 * queues its text; GlHelpSelecting builds a whole page from them and flushes the output at its
 * end.
 */
#include "base/output.h"
#include "environment/help/help.h"

#include <algorithm>
#include <string>

namespace {

constexpr size_t pageWidth = 70;
constexpr std::string_view indent = "     ";

} // namespace

void GlHelpHeading(std::string_view text) {
  std::string line;
  if (!text.empty()) {
    // Centres the text. A text of 19 characters leaves 49 columns beside its two blanks, so 24
    // dashes go in front and the remaining 25 follow below.
    if (text.size() + 2 < pageWidth) line.append((pageWidth - 2 - text.size()) / 2, '-');
    line.append(" ").append(text).append(" ");
  }
  // Without a text this gives a full rule of 70 dashes. The min keeps the unsigned difference from
  // wrapping when the text is wider than the page; then no dash is added.
  line.append(pageWidth - std::min(pageWidth, line.size()), '-');
  GlHelpLine(line);
}

void GlHelpSubheading(std::string_view text) { GlHelpLine("----  " + std::string(text)); }

void GlHelpLine(std::string_view text) {
  GlOutQueue(indent);
  GlOutQueue(text);
  GlOutQueue("\n");
}

void GlHelpLines(std::initializer_list<std::string_view> texts) {
  for (std::string_view text : texts) GlHelpLine(text);
}

void GlHelpSelecting(bool withWildcards) {
  GlHelpHeading("Line mode selection");
  if (withWildcards) {
    GlHelpLines({
        "One or more values are selected by a text with wildcards, a single value",
        "by its name or an abbreviation of it. Wildcards and abbreviations cannot",
        "be mixed. The input case is not significant. A script names what it deletes",
        "in full.",
    });
    GlHelpSubheading("Wildcards:");
    GlHelpLines({
        "*      matches any number of characters",
        "&      matches exactly one character",
        "Thus x*y&&1 matches xabycc1 and xy111, but not xaby11.",
    });
  }
  GlHelpSubheading("Abbreviation:");
  GlHelpLines({
      "Alternatives can be abbreviated up to each hyphen: COMMAND-INPUT-FILE",
      "may be written C-I-F, COM or C-IN. The abbreviation must be unique, but",
      "an exact match is always preferred.",
  });
  GlHelpSubheading("Help:");
  GlHelpLines({
      "text?   lists the alternatives that match the text",
      "text??  gives specific information on the items that match the text",
  });
  GlHelpHeading();
  GlOutFlush(channelNormal);
}
