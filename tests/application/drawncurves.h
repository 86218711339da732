// drawncurves.h
//
// The curves of the last graph, read back from the drawing library. They are numbered from 1.

#pragma once

#include <string>
#include <vector>

struct DrawnCurve {
  std::vector<float> x, y;
  std::string legend;
};
DrawnCurve drawnCurve(int number);

// How many the graph shows.
std::size_t drawnCurves();
