// resultgraph.h
//
// A graph of results, from its first curve to the picture on the screen or in the plot file:
//
//     ResultGraph graph(7);                                            // empty, with the user's settings
//     if (!graph.add(frequencies, densities, "GALE"))                  // no room for it
//       tellTooManyCurves("GALE");
//     DWOATI("X", "Angular Frequency (rad/s)");                        // drawing/graph.h
//     DWOTIT(5, "Wave Spectrum");
//     return graph.draw("No wave spectrum is displayed");
//
// Nothing reaches the screen or the plot file before draw(): a display that has nothing to show leaves no empty page.

#pragma once

#include "base/registry.h"

#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// The displays of type "GRAPH" in which all results are drawn. The second one is for a graph above the first.
inline constexpr std::string_view resultDisplay = "QUARNELO GRAPH";
inline constexpr std::string_view upperDisplay = "PHASE";

class ResultGraph {
public:
  static constexpr int mostCurves = 50; // that a graph of the drawing library holds

  explicit ResultGraph(int room = mostCurves);
  ~ResultGraph() { end(); }
  ResultGraph(const ResultGraph&) = delete;
  ResultGraph& operator=(const ResultGraph&) = delete;

  // Adds a curve. False when there is no room: nothing has changed.
  [[nodiscard]] bool add(std::span<const float> x, std::span<const float> y, std::string_view legend,
                         std::string_view type = "Points");
  // A surface or its contour lines, over a grid of x and y (x varying first) or over as many points.
  [[nodiscard]] bool addHeights(std::span<const float> x, std::span<const float> y, std::span<const float> z,
                                std::string_view type);
  int curves() const { return curves_; }
  int lastCurve() const { return lastCurve_; } // its number in the drawing library

  // Begins the picture. Only what the drawing library sets while a display is drawn needs this before draw(). False
  // when there is nothing to draw on, which has been told.
  bool begin() { return begin(resultDisplay); }

  // Stop, after a message: there is no curve, or the graph cannot be drawn.
  GlCbkStatus draw(std::string_view withoutCurves);

  // The same with a second graph above the first one: the titles stand over it. `share` is the part of the height
  // that the first one takes. The caller has filled the second one, too (DWSDIS selects it).
  GlCbkStatus drawBelow(float share, std::string_view withoutCurves);

private:
  bool begin(std::string_view display);
  bool drawDisplay(std::string_view display);
  bool end();

  int room_;
  int curves_ = 0;
  int lastCurve_ = -1;
  enum class Open { nothing, picture, display } open_ = Open::nothing;
};

// "Too many curves. Display of GALE, STORM and 34 more ignored.", once when the command ends.
void tellTooManyCurves(std::string_view curve);

// Lets the y axis run from 0 to 1 when all values are practically 0, unless the user has fixed it: rounding errors are
// no curve. axis: "Y", or "Z" of a surface.
void widenTinyRange(float largest, std::string_view axis = "Y");

// ---- The box with parameters --------------------------------------------------------------------------------------
//
//     Parameter values             Identical parameters
//     Hs             5.0           Hs             5.0         of several curves, those that all have alike
//     Tz             8.0

using LabelledValue = std::pair<std::string_view, float>;

// "Hs             5.0": 20 characters.
std::string parameterLine(std::string_view label, float value, std::size_t labelWidth = 8);

class SharedParameters {
public:
  void add(std::span<const LabelledValue> parameters);
  void putBox() const; // onto the graph, when there are any

private:
  std::vector<std::pair<std::string, float>> shared_;
  int curves_ = 0;
};
