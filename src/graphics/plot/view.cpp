// The view of the box around a surface, and the axes on its edges.

#include "graphics/kernel/draw.h"
#include "graphics/kernel/errors.h"
#include "graphics/plot/axes.h"
#include "graphics/plot/frame.h"

#include <algorithm>
#include <cmath>

// Turns a viewing direction and axis stretches into one matrix from data to page coordinates, and
// sets axes on the edges of the box seen that way. The view setters just store values and clear a
// shared flag; the matrix, the eye and the fit are worked out at the next use, by ZP3VST. AXIS3
// calls it first, then picks an edge from the side on which the viewer stands, and leaves a frame
// in the plot state in which the axis line and its ticks are drawn.
void VUAND(float azimuth, float elevation, float nearness) {
  const PlotCall call(724);
  VUANG(azimuth * radiansPerDegree, elevation * radiansPerDegree, nearness);
}

void VUANG(float azimuth, float elevation, float nearness) {
  const PlotCall call(723);
  argument(3);
  if (nearness < 0) {
    ZPERRS(112, -1);
    nearness = 0;
  }
  // Nearness 0.02 puts the eye 50 away. For 0 a distance of 1000 stands in, which avoids dividing
  // by zero; a parallel projection needs just the direction.
  const float distance = 1 / (nearness == 0 ? 0.001f : nearness);
  ViewState& view = plotState().view;
  view.direction = {std::sin(azimuth) * std::cos(elevation) * distance, std::sin(elevation) * distance,
                    std::cos(azimuth) * std::cos(elevation) * distance};
  view.projection = nearness == 0 ? ViewState::Projection::parallel : ViewState::Projection::central;
  // Without this, ZP3VST would return early and keep the old matrix.
  view.computed = false;
}

void VUSCA(float factor, int axis) {
  const PlotCall call(725);
  argument(2);
  ZPIRNG(axis, 1, 3);
  plotState().view.scale[static_cast<std::size_t>(axis - 1)] = factor;
  plotState().view.computed = false;
}

// The box is scaled, turned into the kernel's frame (y up, z towards the viewer), projected, and then made as large as
// the page allows.
void ZP3VST() {
  PlotState& state = plotState();
  ViewState& view = state.view;
  if (view.computed) return;
  const auto [sx, sy, sz] = view.scale;
  if (view.projection == ViewState::Projection::none) {
    view.projection = ViewState::Projection::parallelInData;
    view.direction = {1, -1, 1};
  }
  std::array<float, 3> eye = view.direction;
  // The default direction is in data axes, so it is stretched and turned like the box: data z
  // becomes y, and -y becomes z.
  if (view.projection == ViewState::Projection::parallelInData) eye = {eye[0] * sx, eye[2] * sz, -eye[1] * sy};
  view.isParallel = view.projection != ViewState::Projection::central;
  const auto middle = [](const PlotDirection& d) { return (d.start + d.end) / 2; };

  BGNTRN();
  MODTRN(0);
  IDEN();
  if (view.isParallel)
    AXON(eye[0], eye[1], eye[2]);
  else
    PERS(eye[0], eye[1], eye[2]);
  // Calls composed later act on a point first: it is stretched, turned, and then shifted so that
  // the middle of the box lies at the origin. Hence the shift is in turned, stretched units.
  XLAT3(-sx * middle(state.axes[0]), -sz * middle(state.axes[2]), sy * middle(state.axes[1]));
  ROTAD(-90, 1);
  SCAL(sx, 1);
  SCAL(sy, 2);
  SCAL(sz, 3);
  const Matrix projection = SAVTRN();

  Matrix inverse = projection;
  if (!ZPMINV(inverse)) ZPERRS(754, 0);
  // The point infinitely far towards the viewer, taken back to data coordinates. Its fourth
  // component is 0 for a parallel view, where the rest is a direction; otherwise the eye is the
  // rest divided by it.
  const std::array<float, 4> viewer = ZPVXM4({0, 0, 1, 0}, inverse);
  // A fourth component of -1 would make the divisor 0.
  const float norm = viewer[3] == -1 ? 1 : 1 + viewer[3];
  view.w = viewer[3] / norm;
  view.eye = {viewer[0] / norm, viewer[1] / norm, viewer[2] / norm};

  std::array<float, 3> low{1e30f, 1e30f, 1e30f};
  std::array<float, 3> high{-1e30f, -1e30f, -1e30f};
  for (const float x : {state.axes[0].start, state.axes[0].end})
    for (const float y : {state.axes[1].start, state.axes[1].end})
      for (const float z : {state.axes[2].start, state.axes[2].end}) {
        const std::array<float, 4> corner = ZPVXM4({x, y, z, 1}, projection);
        for (std::size_t i = 0; i < 3; ++i) {
          low[i] = std::min(low[i], corner[i] / corner[3]);
          high[i] = std::max(high[i], corner[i] / corner[3]);
        }
      }
  view.fit = 1e30f;
  std::array<float, 3> page{};
  for (std::size_t i = 0; i < 3; ++i) {
    const PlotDirection& d = state.axes[i];
    page[i] = (d.pageLow + d.pageHigh) / 2;
    // One factor serves all three directions, so the tightest decides: page extents 12, 8 and 10
    // over projected extents 4, 2 and 5 give 3, 4 and 2, and the fit is 2.
    view.fit = std::min(view.fit, (d.pageHigh - d.pageLow) / (high[i] - low[i]));
  }
  IDEN();
  XLAT3(page[0], page[1], page[2]);
  SCAL(view.fit, 0);
  XLAT3(-(low[0] + high[0]) / 2, -(low[1] + high[1]) / 2, -(low[2] + high[2]) / 2);
  COMP(projection);
  view.matrix = SAVTRN();
  ENDTRN();
  view.computed = true;
}

void ZP3TRN() {
  ZP3VST();
  COMP(plotState().view.matrix);
}

// ---- Axes of the box

namespace {

// On which side of the two faces of the box across an axis the viewer is: positive towards higher values. [0] is the
// face at the start of the axis, [1] the one at its end.
using Faces = std::array<float, 2>;

Faces facesOf(std::size_t axis) {
  const ViewState& view = plotState().view;
  const PlotDirection& d = plotState().axes[axis];
  if (view.isParallel) return {view.eye[axis] * view.scale[axis], view.eye[axis] * view.scale[axis]};
  // Multiplying the limit by w avoids a division. With w 0.5, eye 2, scale 1 and limits 0 and 10
  // this gives 2 and -3: opposite signs mean that the viewer is between the two faces.
  return {(view.eye[axis] - d.start * view.w) * view.scale[axis],
          (view.eye[axis] - d.end * view.w) * view.scale[axis]};
}

// Moves to the edge on which the axis stands and turns the plane of its ticks and labels towards the viewer. Returns
// whether the axis runs backwards in that plane.
bool placeUpright(bool variant) {
  const std::array<PlotDirection, 3>& axes = plotState().axes;
  const std::array<float, 3>& s = plotState().view.scale;
  const Faces fx = facesOf(0);
  const Faces fy = facesOf(1);
  std::size_t p; // end of y, and ...
  std::size_t q; // ... end of x, where the edge stands
  // Seen from high x and low y, both ends come out 0, which is the left outline of the box; the
  // variant takes the edge diagonally opposite.
  if (fx[0] * fx[1] >= 0) {
    p = fx[0] >= 0 ? 0 : 1;
    q = fy[p] <= 0 ? 0 : 1;
  } else {
    q = fy[0] <= 0 ? 0 : 1;
    p = fx[q] >= 0 ? 0 : 1;
  }
  if (variant) {
    p = 1 - p;
    q = 1 - q;
  }
  const auto limit = [&](std::size_t axis, std::size_t end) { return end == 0 ? axes[axis].start : axes[axis].end; };
  XLAT3(s[0] * limit(0, q), s[1] * limit(1, p), s[2] * axes[2].start);
  ROTAD(-90, 2);
  const float gx = fx[q];
  const float gy = fy[p];
  // Ticks go into the plane that faces the viewer more squarely, so that they are not seen
  // edge-on.
  if (std::fabs(gx) >= std::fabs(gy))
    ROTAD((gx > 0 && variant) || (gx < 0 && !variant) ? 0.0f : 180.0f, 1);
  else
    ROTAD((gy > 0 && !variant) || (gy < 0 && variant) ? -90.0f : 90.0f, 1);
  if (variant) ROTAD(180, 2);
  return variant;
}

// Returns, like placeUpright, whether lengths must be negated, since the origin stays at the start
// of the axis even when its plane is turned round.
bool placeLevel(std::size_t k, bool variant) {
  const std::array<PlotDirection, 3>& axes = plotState().axes;
  const std::array<float, 3>& s = plotState().view.scale;
  const std::size_t m = 1 - k; // the other level axis
  const Faces across = facesOf(m);
  const Faces up = facesOf(2);
  std::size_t n; // the end of the other axis where the edge lies
  bool outside = true;
  if (across[0] * across[1] >= 0) {
    n = across[0] >= 0 ? 1 : 0;
  } else {
    // Between the faces neither is nearer by sign, so the farther one is taken.
    n = std::fabs(across[0]) < std::fabs(across[1]) ? 1 : 0;
    outside = variant;
  }
  // From below the box, the outline's lower edge is on the far side.
  if (up[0] < 0) n = 1 - n;
  if (variant) n = 1 - n;

  const float height = variant ? axes[2].end : axes[2].start;
  const float other = n == 0 ? axes[m].start : axes[m].end;
  float angle = 0;
  bool reverse = false;
  if (k == 0) {
    XLAT3(s[0] * axes[0].start, s[1] * other, s[2] * height);
  } else {
    XLAT3(s[0] * other, s[1] * axes[1].start, s[2] * height);
    angle = -90;
    reverse = true;
  }
  const float g = across[n];
  if (outside ? g >= 0 : g < 0) {
    angle += 180;
    reverse = !reverse;
  }
  ROTAD(angle, 3);
  const float h = up[variant ? 1 : 0];
  // Upright ticks if the side is seen more squarely than the top or bottom, else level ones,
  // turned over when seen from below.
  if (std::fabs(g) >= std::fabs(h))
    ROTAD(90, 1);
  else if (h <= 0)
    ROTAD(180, 1);
  return reverse;
}

void ZP3TCK() {
  CurrentAxis& axis = plotState().axis;
  const float tick = 0.5f * axis.outwards * DATCHR().height;
  BGNTRN();
  MODTRN(0);
  COMP(axis.frame);
  LINE3(0, axis.reached, 0, 0);
  LINER(axis.length, 0, 1);
  LINE(axis.firstOffset, axis.reached, 0);
  // With first offset 1 and step 2, three labels give ticks at 1, 3 and 5.
  for (int i = 0; i < axis.labels; ++i) {
    LINER(0, tick, 1);
    LINER(axis.pageStep, -tick, 0);
  }
  ENDTRN();
  // What is drawn next on this axis can start beyond the ticks.
  axis.reached += tick;
}

} // namespace

void AXIS3(int axis) {
  const PlotCall call(710);
  ZP3VST();
  argument(1);
  ZPIRNG(axis, -3, 3);
  if (axis == 0) ZPERRS(113, 0);
  const bool variant = axis < 0;
  const int number = std::abs(axis);
  const auto k = static_cast<std::size_t>(number - 1);
  const ViewState& view = plotState().view;

  BGNTRN();
  MODTRN(0);
  IDEN();
  // The view matrix stretches again, so this cancels it: a z start of 10 at scale 0.5 is placed at
  // 5 and comes back as 10.
  for (const int i : {1, 2, 3}) // lengths in the plane of the axis are not stretched
    SCAL(1 / view.scale[static_cast<std::size_t>(i - 1)], i);
  const bool reverse = number == 3 ? placeUpright(variant) : placeLevel(k, variant);
  const Matrix placement = SAVTRN();

  PlotDirection& d = direction(number);
  d.texts.clear();
  const AxisLabels labels = labelsOf(d);
  // With fit 2 and scale 0.5, a range from 0 to 10 has length 10, or -10 on a reversed axis.
  const float unit = view.fit * view.scale[k] * (reverse ? -1.0f : 1.0f);
  CurrentAxis& a = plotState().axis;
  a = {};
  a.direction = number;
  a.inSpace = true;
  a.outwards = number == 3 || variant ? 1.0f : -1.0f;
  a.length = (d.end - d.start) * unit;
  a.firstOffset = (labels.first - d.start) * unit;
  a.pageStep = d.step * unit;
  a.firstLabel = labels.first;
  a.step = d.step;
  a.labels = labels.count;

  TRAN(view.matrix);
  COMP(placement);
  // Lengths above already contain the fit, which the view matrix would apply a second time.
  SCAL(1 / view.fit, 0);
  a.frame = SAVTRN();
  ENDTRN();
  ZP3TCK();
}
