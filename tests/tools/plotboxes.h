// plotboxes.h
//
// Whether texts cover each other on the pages of a PostScript plot, or leave their frame. The device writes them, as for
// plotPages(): a line such as
//
//     (Wave Spectrum)0 0.5 1684.6 1976.3 GtxJ          angle, justification, x, y
//
// draws one with the font size that was set last, by "[35.95 0 0 35.95 0 0] 0 Sfont". Letters of Courier are 0.6 wide.

#pragma once

#include "tools/tempdir.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <regex>
#include <string>
#include <vector>

namespace plotboxes {

struct Point {
  double x, y;
};
struct Text {
  std::string text;
  std::array<Point, 4> corners;
};

inline Text boxOf(std::string text, double size, double degrees, double justification, double x, double y) {
  text = std::regex_replace(text, std::regex(R"(\\(\d{3}|.))"), "?"); // is one letter
  const std::size_t blanks = std::min(text.find_first_not_of(' '), text.size());
  const double length = (0.6 * static_cast<double>(text.size()) - 0.1) * size;
  const double start = 0.6 * size * static_cast<double>(blanks) - justification * length;
  const double end = (1 - justification) * length;
  const double angle = degrees * std::numbers::pi / 180;
  const auto at = [&](double along, double up) {
    return Point{x + along * std::cos(angle) - up * std::sin(angle),
                 y + along * std::sin(angle) + up * std::cos(angle)};
  };
  const double height = 0.55 * size;
  return {text, {at(start, 0), at(end, 0), at(end, height), at(start, height)}};
}

// Two boxes are apart when a line along a side of one of them separates them.
inline bool overlap(const Text& a, const Text& b) {
  for (const Text* box : {&a, &b})
    for (std::size_t i = 0; i < 4; i++) {
      const Point from = box->corners[i], to = box->corners[(i + 1) % 4];
      const auto range = [&](const Text& of) {
        std::array<double, 4> distances{};
        std::ranges::transform(of.corners, distances.begin(), [&](Point p) {
          return ((p.x - from.x) * (to.y - from.y) - (p.y - from.y) * (to.x - from.x)) /
                 std::hypot(to.x - from.x, to.y - from.y);
        });
        return std::ranges::minmax(distances);
      };
      const auto ra = range(a), rb = range(b);
      if (ra.max <= rb.min + 1 || rb.max <= ra.min + 1) return false;
    }
  return true;
}

} // namespace plotboxes

// What is wrong, as "page 3: Amplitude covers 0.5"; empty when nothing is.
inline std::string misplacedTexts(const std::string& file) {
  using namespace plotboxes;
  const std::regex drawn(R"(\[([-\d.]+) 0 [-\d. ]+\] \d+ Sfont)"
                         R"(|\(((?:[^()\\]|\\.)*)\)([-\d.]+) (?:([-\d.]+) )?([-\d.]+) ([-\d.]+) Gt(?:X|xJ))"
                         R"(|([-\d.]+) ([-\d.]+) ZpS\n1 0 -([\d.]+) )"); // the last of these lines is the frame
  const std::string plot = std::regex_replace(readFile(file), std::regex(R"(\\\n)"), "");
  std::string faults;
  int page = 0;
  for (auto at = plot.find("%%Page: "); at != std::string::npos;) {
    const auto next = plot.find("%%Page: ", at + 1);
    const auto tell = [&](const std::string& what) { faults += "page " + std::to_string(page) + ": " + what + "\n"; };
    page++;
    std::vector<Text> texts;
    double size = 0, left = 0, bottom = 0, side = 0;
    const auto last = next == std::string::npos ? plot.end() : plot.begin() + static_cast<std::ptrdiff_t>(next);
    for (std::sregex_iterator found(plot.begin() + static_cast<std::ptrdiff_t>(at), last, drawn), end; found != end;
         ++found) {
      const auto number = [&](std::size_t group) {
        return (*found)[group].matched ? std::stod((*found)[group].str()) : 0.0;
      };
      if ((*found)[1].matched) {
        size = number(1);
      } else if ((*found)[2].matched) {
        texts.push_back(boxOf((*found)[2], size, number(3), number(4), number(5), number(6)));
        for (std::size_t i = 0; i + 1 < texts.size(); i++)
          if (overlap(texts[i], texts.back())) tell(texts.back().text + " covers " + texts[i].text);
      } else {
        left = number(7), bottom = number(8), side = number(9);
      }
    }
    for (const Text& text : texts)
      if (std::ranges::any_of(text.corners, [&](const Point& p) {
            return p.x < left || p.x > left + side || p.y < bottom || p.y > bottom + side;
          }))
        tell(text.text + " leaves the frame");
    at = next;
  }
  return faults;
}
