// plotpages.h
//
// What stands on the pages of a PostScript plot whose characters are written by the device ("DRAW CHARACT" 0, or SET
// DRAWING CHARACTER-TYPE HARDWARE).

#pragma once

#include "tools/tempdir.h"

#include <regex>
#include <string>
#include <vector>

using PlotPage = std::vector<std::string>; // its texts, in the order in which they were drawn

inline std::vector<PlotPage> plotPages(const std::string& file) {
  const std::string plot = std::regex_replace(readFile(file), std::regex(R"(\\\n)"), ""); // long texts go on
  const std::regex text(R"(\(((?:[^()\\]|\\.)*)\)[-0-9. ]+Gt)");
  std::vector<PlotPage> pages;
  for (auto at = plot.find("%%Page: "); at != std::string::npos;) {
    const auto next = plot.find("%%Page: ", at + 1);
    const std::string page = plot.substr(at, next == std::string::npos ? next : next - at);
    PlotPage& texts = pages.emplace_back();
    for (std::sregex_iterator found(page.begin(), page.end(), text), end; found != end; ++found)
      texts.push_back(std::regex_replace((*found)[1].str(), std::regex(R"(\\([()\\]))"), "$1"));
    at = next;
  }
  return pages;
}

// The numbers at the axes: x, then y.
inline std::string numbersOf(const PlotPage& page) {
  std::string joined;
  for (const std::string& text : page)
    if (text.find_first_not_of("0123456789.-+E") == std::string::npos) joined += text + " ";
  return joined;
}
