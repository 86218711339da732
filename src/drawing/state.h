// state.h
//
// The whole state of the drawing library, and the routines that its files share. Only they include this.
//
// Coordinates: a display draws in its window, which for graphs is 0 to 1 in both directions, widened where its
// viewport is longer than high or the other way round. One unit is equally long in x and y. Sizes of characters are
// in these units.

#pragma once

#include "database/devices.h"
#include "drawing/curves.h"
#include "drawing/drawing.h"
#include "drawing/graph.h"
#include "drawing/models.h"
#include "graphics/kernel/transform.h"
#include "graphics/kernel/window.h"

#include <array>
#include <functional>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace drawing {

using Rectangle = std::array<float, 4>; // x low, x high, y low, y high
using Box = std::array<float, 6>;       // the same with z

// ---- Data of curves (curves.cpp)

struct Vector {
  int id = 0;
  std::vector<float> values;
  std::vector<std::string> labels;
};

struct Curve {
  CurveVectors vectors;
  std::string legend;
};

struct CurveStore {
  std::vector<Vector> vectors;
  std::size_t values = 0; // in all vectors
  int nextVector = 1;
  std::vector<Curve> curves; // the number of a curve is its place, from 1
};

// The vector with that number; empty when there is none, or one of the other kind.
std::span<const float> valuesOf(int vector);
std::span<const std::string> labelsOf(int vector);
const Curve* findCurve(int number);

// ---- Graphs

enum class CurveType { points = 1, histogram, bar2D, bar3D, pie, surface = 11, contour };
enum Filling { unset = -1, hollow, hatched, solid };

constexpr std::size_t mostCurves = 50; // of a graph

struct GraphCurve {
  int curve = 0;
  bool drawable = true; // until its data have been found to be unusable
  CurveType type = CurveType::points;
  int colour = -1;
  int fill = unset;
  ContourLevels levels{};
};

struct GraphAxis {
  bool logarithmic = false;
  AxisLimits limits{};
  int format = 0; // of its numbers: 0 general, 1 whole, 2 fixed point, 3 exponent
  bool titleLocked = false;
  std::string title{};
};

struct Graph {
  std::vector<GraphCurve> curves;
  std::array<int, mostCurves> lineTypes = allDefault(); // by the place of the curve
  std::array<int, mostCurves> markerTypes = allDefault();
  int grid = 3; // line type
  bool markers = true;
  float markerSize = 2; // millimetres
  bool adjust = true;
  std::array<GraphAxis, 3> axes{GraphAxis{.title = "X"}, GraphAxis{.title = "Y"}, GraphAxis{.title = "Z"}};
  std::string titleLine;
  std::vector<std::string> texts;

  std::string explodedSegment;
  bool labelsVisible = true;
  bool labelsWithValue = false;
  int labelPosition = 1;
  int labelOrientation = 0;

  bool holds(CurveType type) const { return !curves.empty() && curves.front().type == type; }

private:
  static constexpr std::array<int, mostCurves> allDefault() {
    std::array<int, mostCurves> types{};
    types.fill(-1);
    return types;
  }
};

// ---- Displays (displays.cpp)

enum DisplayType { noDisplay = 0, graphDisplay, flatDisplay, spaceDisplay };

// What has a colour of its own.
enum Object { point = 1, line, polygonSurface, polygonEdge, elementCentroid, elementNode, elementEdge, text };

struct Display {
  std::string name;
  Rectangle viewport{0, 1, 0, 1}; // of the picture
  Box frame{0, 1, 0, 1, 0, 1};    // encloses what was drawn last
  Box window = frame;
  Point3 centre{0.5f, 0.5f, 0.5f}; // about which it is turned
  Matrix transformation = ZPMUNI();
  int font = 0;
  int lineType = 1;
  float characterFactor = 1;

  std::array<int, 9> colours{-1, -1, -1, -1, -1, -1, -1, -1, -1}; // by Object
  std::array<int, 10> edgeColours{-1, -1, -1, -1, -1, -1, -1, -1, -1, -1};
  std::array<int, 9> colourFrom{}; // the object that lends its colour; 0: none

  Point3 eye; // "2D" and "3D"
  bool eyePending = true;

  Graph graph;
};

// How much room what has been drawn on a display takes, in user coordinates (view.cpp).
struct Extent {
  int points = 0;
  int visiblePoints = 0; // inside the window
  Box all{};
  Box visible{};

  void add(Point3 point, const Box& window);
  Point3 centre(const Box& window) const;
  Box frame(const Rectangle& viewport, const Box& window) const; // that shows all of it from every side
};

// ---- Devices and plot files (devices.cpp, plotfile.cpp)

struct Device {
  int number = 0;
  bool open = false;

  int kind() const { return number % 100; }
};

struct PlotFile {
  PlotFormat::File kind = PlotFormat::File::none;
  int device = 0;
  int channel = 0; // or the unit
  bool pageIsFile = false;
  std::string wanted{}; // the settings with which it was begun: prefix and name,
  int scale = 0;        // page size and colours
  bool colour = false;
  int number = 1;         // in names that are numbered: HULL_2.PS
  std::string name{};     // as the user finds it
  std::string beside{};   // where it is written until its first picture is complete
  std::string identity{}; // of the file that has got the name
  bool isEmpty = true;    // no picture is complete yet

  bool isDevice() const { return beside == name; } // a plotter, which is written itself
};

struct Settings {
  bool strokes = true;       // characters are drawn by the program, not by the device
  bool heightInMm = false;   // characters have a size on paper,
  float characterMm = 2;     // which is this one,
  float characterFactor = 1; // or one that follows the picture, times this factor
  int plotScale = 4;         // A1 to A5
  bool displayColour = true;
  bool plotColour = false;
  std::array<int, 4> screenWindow{50, 120, 30, 100}; // left, right, bottom, top in per cent
  std::string plotPrefix;
  std::string plotName;
  std::array<int, 3> fillings{unset, unset, unset}; // of histograms, bars and pies
  Point3 eye{0.6f, -1.0f, 0.5f};                    // from which models are seen
};

// A graph that can be drawn and has found its place.
struct PreparedGraph {
  std::string display;
  std::function<void()> draw;
};

// ---- All of it

struct Library {
  bool initialised = false;
  std::string program, version, headingKeys, company;
  std::array<std::string, 8> titles;
  int plotUnit = 0;
  Settings settings;
  CurveStore store;

  std::array<std::vector<Display>, 3> displays; // by type; the first graph is the one for the heading
  DisplayType type = noDisplay;                 // of the selected display
  std::size_t slot = 0;
  Box window{}; // of the selected display
  Extent extent;
  std::array<float, 2> share{1, 0.97f}; // of the picture that is left to the displays, in x and y

  int drawing = -1; // -1: no picture, 0: between displays, else the type of the display that is being drawn
  Rectangle picture{0, 1, 0, 1}; // part of the device
  float characterWidth = 0;
  float characterHeight = 0;
  std::array<float, 2> legend{};     // where the first line of the legend begins
  std::vector<PreparedGraph> graphs; // of this picture; they are drawn when it ends
  bool refused = false;              // one of them cannot be drawn: nothing of the picture is
  bool pagePending = false;          // the device still shows the picture before

  std::vector<Device> devices;
  int device = 21;
  bool screenIsMissing = false; // for the last picture
  bool colours = true;
  PlotFile plotFile;
  std::set<std::string> plotFiles; // that this run has written
};
Library& library();

constexpr std::string_view headingDisplay = "SKETRO RESERVED";

// The library's states, as its routines need them.
enum class State { initialised, drawing, drawingDisplay, drawingGraph, selectedDisplay, selectedGraph };

// True when the state is the wrong one for the routine. It is reported as an error of the program.
bool DWWCHK(State state, bool wrong, std::string_view routine);

// ---- Displays

Display& selectedDisplay(); // REQUIRES: one is selected
Graph& selectedGraph();     // REQUIRES: a graph is selected
bool isHeadingSelected();
std::vector<Display>& displaysOf(DisplayType type);
std::string_view nameOf(DisplayType type); // "GRAPH", "2D" or "3D"

void DWWSWI(const Rectangle& viewport, Box& window);           // widens the window to the shape of the viewport
void DWWTRI(DisplayType type, float x, float y, float length); // the axis symbol

// ---- Drawing on the display that is being drawn

// Goes before its first line. Until then the device keeps the picture before, so that one that is refused leaves
// nothing.
void startDrawing();

// The size of characters: the usual one times a factor, which the display keeps, or the present one times a factor.
enum class Size { absolute, relative };
void DWSCHS(Size size, float factor);

void DWWTXL(Point3 at, std::span<const std::string> lines); // plain lines below each other
void DWDFRM();                                              // the frame of the window

// In characters of the present size and font, whose letters can be wider than their cells; without blanks at its end.
float lengthOf(std::string_view text);
std::string cut(std::string_view text, std::size_t longest); // to so many characters

constexpr float widestLetter = 1.05f; // that a device writes, measured by its cell

constexpr std::size_t longestTitle = 80;   // what the user can type; long ones are drawn in smaller characters
constexpr std::size_t longestLegend = 120; // its end often tells two curves apart

// The emblem, from its upper left corner down. Answers its right edge.
float DWDKAL(float left, float top, float height);

// ---- Colours (colours.cpp)

constexpr int background = 0;
constexpr int foreground = 1;

void DWWCTB(); // tells the device the colour table
void DWWECT(); // and the colours of the emblem

// The colour for an object, or for curve number n as -n: the one that is asked for, or (-1) its default.
int DWWGCO(int object, int colour);
void DWWSCO(int object, int colour);
int colourOf(const Display& display, Object object);

// ---- Devices

Device& currentDevice();
bool isHardcopy(int device);
bool hasFewPens(int device);
bool openDevice();              // the current one with its plot file; the user is told when it fails
void releaseDevice(int device); // ends its output, when it is open
Rectangle DWWDVP();
float pageHeight(); // of the plot, in millimetres

// "OPEN": the plot file of the current device; "CLOSE": the file that is open. 0; 1: the device has none; below 0:
// failed, which has been reported.
int DWOFIL(std::string_view option);
bool completePicture();            // on the plot file. False when it could not be written, which has been reported.
void endOtherPlotFile(int device); // when it is not the one that the settings ask for, with this device
void dropPicture();                // nothing of it has been drawn: a file that would have begun with it is gone
std::string nextPageName(const std::string& name, const std::string& first); // of the files for single pages

// ---- Graphs

std::size_t axisIndex(std::string_view axis);

struct Range {
  float low = 0;
  float high = 0;
};

// From the smallest to the largest value of a curve along an axis ('X', 'Y', 'Z'), missing ones left out. False when
// it has none.
bool DWWCRG(char axis, const GraphCurve& curve, Range& range);

// A column of a histogram. They touch each other, unless the curve has widths of its own.
struct Column {
  float centre = 0;
  float width = 0;
};
std::vector<Column> columnsOf(const Curve& curve);

void DWDCUR(GraphCurve& curve);
void DWWPIE(GraphCurve& curve, const Rectangle& box);

// Issues the message buffer, with a line that says which curve is not drawn, and takes that one off the graph.
void reject(GraphCurve& curve, std::string_view what);

} // namespace drawing
