// How models are seen on "2D" and "3D" displays, and how much room they take there.

#include "drawing/state.h"

#include "graphics/kernel/draw.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace drawing {

// ---- Extent

void Extent::add(Point3 point, const Box& window) {
  // The count also tells whether the box holds anything yet. The first point must replace its
  // zeros, or the origin would be included: x values 3 and 5 give 3 to 5, not 0 to 5.
  const auto widen = [&point](Box& box, int& count) {
    const std::array<float, 3> place{point.x, point.y, point.z};
    for (std::size_t i = 0; i < 3; i++) {
      box[2 * i] = count == 0 ? place[i] : std::min(box[2 * i], place[i]);
      box[2 * i + 1] = count == 0 ? place[i] : std::max(box[2 * i + 1], place[i]);
    }
    count++;
  };
  widen(all, points);
  // Visibility is judged in window coordinates, by x and y alone and with the borders included,
  // while both boxes are kept in user coordinates.
  const Point3 seen = USRWIN(point);
  if (seen.x >= window[0] && seen.x <= window[1] && seen.y >= window[2] && seen.y <= window[3])
    widen(visible, visiblePoints);
}

Point3 Extent::centre(const Box& window) const {
  // With no visible point this is the middle of the window, which DWWIND relies on when it asks an
  // empty Extent.
  const Box& box = visiblePoints > 0 ? visible : window;
  return {(box[0] + box[1]) / 2, (box[2] + box[3]) / 2, (box[4] + box[5]) / 2};
}

Box Extent::frame(const Rectangle& viewport, const Box& window) const {
  // A cube whose edge is the diagonal of the box holds the box however it is turned about its
  // middle. Extents of 3, 4 and 0 give an edge of 5, so x from 0 to 3 becomes -1 to 4.
  const float diagonal = std::hypot(all[1] - all[0], all[3] - all[2], all[5] - all[4]);
  // So few points, or points that coincide, give no useful size; the present window stays.
  if (points <= 2 || diagonal == 0) return window;
  Box cube;
  for (std::size_t i = 0; i < 6; i += 2) {
    const float middle = (all[i] + all[i + 1]) / 2;
    cube[i] = middle - diagonal / 2;
    cube[i + 1] = middle + diagonal / 2;
  }
  DWWSWI(viewport, cube);
  return cube;
}

// ---- The axis symbol

void DWWTRI(DisplayType type, float x, float y, float length) {
  const auto userPoint = [y](float at) { return WINUSR(NDCWIN({at, y, 0.5f})); };
  const Point3 origin = userPoint(x);
  const Point3 end = userPoint(x + length);
  // The wanted length on the screen is converted to user coordinates and then laid off along the
  // user axes, so the symbol turns with the model.
  const float size = std::hypot(end.x - origin.x, end.y - origin.y, end.z - origin.z);
  const auto axis = [&origin](Point3 to, std::string_view name) {
    LINE3(origin.x, origin.y, origin.z, 0);
    LINE3(to.x, to.y, to.z, 1);
    DW2TXT(name);
  };
  axis({origin.x + size, origin.y, origin.z}, "X");
  axis({origin.x, origin.y + size, origin.z}, "Y");
  if (type == spaceDisplay) axis({origin.x, origin.y, origin.z + size}, "Z");
}

} // namespace drawing

using namespace drawing;

// ---- Windows

namespace {

Box& windowOf(ModelWindow which) {
  return which == ModelWindow::frame ? selectedDisplay().frame : selectedDisplay().window;
}

} // namespace

std::array<float, 6> DWWIND(ModelWindow which) {
  return DWWCHK(State::selectedDisplay, false, "DWWIND") ? Box() : windowOf(which);
}

// Limits may come in either order within a pair: 5 and 1 become 1 and 5. Setting the frame sets
// the window as well, but setting the window leaves the frame alone. The centre of rotation moves
// to the middle of the new limits.
void DWWIND(ModelWindow which, const std::array<float, 6>& limits) {
  if (DWWCHK(State::selectedDisplay, false, "DWWIND")) return;
  if (DWWCHK(State::drawingDisplay, true, "DWWIND"))
    return message(Severity::warning, "The window of a display cannot be changed while it is being drawn.");
  Box sorted = limits;
  for (std::size_t i = 0; i < sorted.size(); i += 2)
    if (sorted[i] > sorted[i + 1]) std::swap(sorted[i], sorted[i + 1]);
  windowOf(which) = selectedDisplay().window = sorted;
  selectedDisplay().centre = Extent().centre(sorted);
}

// ---- The view

void DWWROT(float x, float y, float z) {
  if (DWWCHK(State::drawingDisplay, true, "DWWROT") || DWWCHK(State::selectedDisplay, false, "DWWROT")) return;
  const Point3 centre = USRWIN(selectedDisplay().centre); // it keeps its place on the screen
  MODTRN(1);
  // The centre is moved to the origin for the turns and back afterwards; without this the model
  // would swing about the origin.
  XLAT3(-centre.x, -centre.y, -centre.z);
  ROTAD(-x, 1);
  ROTAD(-y, 2);
  ROTAD(-z, 3);
  XLAT3(centre.x, centre.y, centre.z);
  MODTRN(0);
}

// Only the direction of the eye counts, not its distance. An eye at (0, -1, 0) gives azimuth and
// elevation 0, the front view; (1, 0, 0) gives azimuth 90, and (0, 0, 1) elevation -90.
void DWSPOS(Point3 eye) {
  constexpr float degrees = 180 / std::numbers::pi_v<float>;
  const float level = std::hypot(eye.x, eye.y);
  const float azimuth = level > 0 ? std::atan2(eye.y, eye.x) * degrees + 90 : 0;
  const float elevation = level > 0 || eye.z != 0 ? -std::atan2(eye.z, level) * degrees : 0;
  // Each DWWROT adds to the present transformation, so the former view has to go first, and the
  // order of the three turns matters.
  IDEN();
  DWWROT(90, 0, 0); // from above to the front
  DWWROT(0, azimuth, 0);
  DWWROT(elevation, 0, 0);
}
