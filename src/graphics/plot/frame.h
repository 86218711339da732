// frame.h
//
// What all plotting routines share: their state, and the frame in which they run. Only for plotting itself.
//
// Each routine that users of plotting call has a number (600 to 799) and begins with
//
//     const PlotCall call(601);
//     argument(4);                       // what is checked now; an error names it
//     ZPIRNG(axis, 1, 3);
//
// Plotting routines call each other. When an error is reported, by them or by the kernel below, its print ends with
// those that are at work, the innermost first:
//
//     * Called by        670
//     * Called by        610
//
// "Page" coordinates are the user coordinates of the kernel, in which everything is drawn.

#pragma once

#include "graphics/kernel/transform.h"
#include "graphics/plot/numbers.h"
#include "graphics/plot/pages.h"
#include "graphics/plot/surfaces.h"

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

inline constexpr float undefinedValue = 1.0e30f;
inline constexpr float smallestLength = 1.0e-6f;
inline constexpr float penWidth = 0.3f;   // millimetres
inline constexpr float hatchDistance = 2; // millimetres between the lines of bars and pie segments

inline bool isDefined(float value) { return value < undefinedValue; }

using TextBox = std::array<PlotPoint, 4>; // the corners of a text on the page

// One of the three directions: the page it covers, the axis on it, and the mapping of the one onto the other.
struct PlotDirection {
  float pageLow = 0.15f;
  float pageHigh = 0.85f;

  bool defined = false; // by DEFAX and its like; a surface sets start, end and step of an axis that is not
  float start = 0;      // data value at the low end of the page
  float end = 0;        // at the high end; below start on an axis that falls
  float step = 0;       // between labels, with the sign of end - start

  // Derived by ZPAXTR.
  float scale = 1; // page = data x scale + offset
  float offset = 0;
  float firstLabel = 0;  // data value of the first label
  float firstOffset = 0; // its distance from the low end of the page
  float pageStep = 0;    // between labels, on the page
  int labels = 0;

  int annotation = 0;              // which end labels are drawn: AXANOT
  std::array<float, 2> reached{};  // how far axes, labels and titles have grown outwards on each side
  std::array<bool, 2> axisDrawn{}; // on each side
  std::vector<TextBox> texts;      // labels and titles that the axis has now: those of other axes keep clear of them
};

// The axis on which AXLAB, AXTIT and AXGRD work. Its own coordinates run along it (x) and across it (y).
struct CurrentAxis {
  int direction = 0;     // 0: there is none
  int side = 0;          // 1 below or left, 2 above or right, 0 elsewhere
  bool inSpace = false;  // an axis of the box around a surface
  float outwards = 1;    // on which side across the axis its ticks and labels stand: +1 or -1
  float reached = 0;     // how far they have grown across the axis
  float length = 0;      // on the page; negative when the axis runs backwards
  float firstOffset = 0; // of the first label, along the axis
  float pageStep = 0;    // between labels, along the axis
  float firstLabel = 0;  // data value
  float step = 0;        // data units
  int labels = 0;
  Matrix frame = ZPMUNI(); // to page coordinates
};

struct ViewState {
  enum class Projection { none, parallelInData, central, parallel };
  Projection projection = Projection::none;
  std::array<float, 3> direction{}; // towards the viewer; in the kernel's frame, or in data axes (parallelInData)
  std::array<float, 3> scale{1, 1, 1};
  bool computed = false; // the fields below belong to the present box
  bool isParallel = true;
  Matrix matrix = ZPMUNI(); // data to page
  float fit = 1;            // by which the box was scaled to fill the page

  // The viewer in homogeneous data coordinates: the point (x, y, z) / w, or the direction (x, y, z) when w is 0.
  float w = 0;
  std::array<float, 3> eye{};
};

// The last surface that was drawn, and how lines are drawn around it.
struct SurfaceState {
  int nx = 0;
  int ny = 0;
  std::vector<float> heights;      // row by row, as in surfaces.h
  std::vector<std::uint8_t> codes; // how each node is seen
  GridRange range;
  float dx = 1;
  float dy = 1;
  float zLow = 0; // the bottom of the box, where missing heights are drawn
  float zHigh = 0;
  float tolerance = 0;
  bool isCut = false; // at the top or the bottom of the box

  bool hidesLines = true;
  int lineKind = 0;          // M3GRID
  bool xBordersHide = false; // the first and last column count as walls down to zLow
  bool yBordersHide = false;
  std::array<float, 3> previous{}; // the last point, and how it is seen
  int previousCode = 0;
};

struct PieState {
  float x = 0.5f;
  float y = 0.5f;
  float radius = 0.35f;
  std::vector<float> angles; // end of each segment, from the start of the first; empty: no pie is defined
  std::vector<float> percentages;
  float valuePerRadian = 0;
  NumberFormat valueFormat{0, 0, 0}; // of this pie

  struct Options {
    int inside = 1;
    bool rotate = false;
    float explode = 0;
    float boxMargin = 0.5f;
    int arrow = 1;
    int angleMode = 1;
    float angle = 0;
    bool justify = false;
    float column = 0;
    bool showValue = false;
    bool showPercentage = true;
    std::string valueText;
    std::string percentageText = "%";
    std::string textBefore;
    int textColour = -1;
    int boxColour = 0;
    int frameColour = -1;
    bool fillBox = true;
    bool frameBox = true;
    bool sumTo100 = false;
    int outlineColour = -1;
    float insideDistance = 1;
    float outsideDistance = 1;
    int arrowColour = -1;
    NumberFormat valueFormat{0, 0, 0}; // kind 0: automatic
    NumberFormat percentageFormat{2, 3, 1};
    int textJustification = 2;
    int legMode = 0;
    std::array<float, 2> legs{};
    int boxWidthMode = 0;
    float boxWidth = 0;
    float arrowSize = 0.3f;
    int boxPosition = 0;
  } options;
};

struct HatchState {
  int lines = 1;   // in a group
  float width = 0; // of a group, as a part of the spacing
  int crossLines = 0;
  float crossWidth = 0;
};

// An area that lines keep free: a polygon, or a circle around its only point.
struct BlankedArea {
  std::vector<PlotPoint> points;
  float radius = 0;
};

struct LineState {
  std::vector<BlankedArea> areas;
  bool keepsFree = false;
  std::array<float, 16> widths{}; // of the line types, in millimetres; 0: as thin as the device draws them
};

struct PlotState {
  struct Frame {
    std::array<int, 5> routines{}; // at work, the outermost first
    int depth = 0;
    int outermostCall = 0; // call number of the first
  } frame;
  std::array<PlotDirection, 3> axes{};
  bool mapped = false; // the derived fields of the axes are up to date
  CurrentAxis axis;
  bool measures = false;     // labels are not drawn: AXDEEP
  int referenceExponent = 0; // of the last NICFMT
  ViewState view;
  SurfaceState surface;
  PieState pie;
  HatchState hatch;
  LineState lines;
};

// Begins afresh after the package has been initialised again (ZORP).
PlotState& plotState();

// The direction of a number from 1 to 3.
inline PlotDirection& direction(int number) { return plotState().axes[static_cast<std::size_t>(number - 1)]; }

// A plotting routine at work. At most five stand within each other; a sixth ends the program.
class PlotCall {
public:
  explicit PlotCall(int routine);
  ~PlotCall();
  PlotCall(const PlotCall&) = delete;
  PlotCall& operator=(const PlotCall&) = delete;
};

// The argument that is checked next, as errors name it.
void argument(int number);

// Finds an option among keywords: the position (from 1) of the first one with which the text begins, without regard to
// case; 0 when there is none. "bottom" finds "BOT", "bo" does not.
int ZPOPTN(std::span<const std::string_view> keywords, std::string_view text);

// The labels of an axis: the first multiple of the step on it, and how many there are. An axis that starts a trifle
// beyond a multiple starts with it.
struct AxisLabels {
  float first = 0;
  int count = 0;
};
AxisLabels labelsOf(const PlotDirection& axis);

// Brings the mapping of data onto the page up to date. REQUIRES: axes 1 and 2 are defined (error 61 ends the program).
void ZPAXTR();

// Places the current axis at this position in the other direction.
void placeAxis(float across);

// Computes the view of the box, when something has changed.
void ZP3VST();
