// fluidpoints.h
//
// The points in the water for which an analysis gives pressures and velocities. In its file they have numbers, for the
// user they are specific points:
//
//     WFKPOINT  point 1  (10, 0, 0)        FKPT1
//
// Every file begins with point 1. One that does not lie where FKPT1 does gets the next free name:
//
//     WFKPOINT  point 1  (77, 7, 0)        FKPT2        PRES1   "Pressure calculated in point FKPT2"

#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

struct FluidPoint {
  int number = 0; // in the file
  std::array<float, 3> position{};
  std::string name;
  bool isNew = false; // no specific point yet
};

// Those of the open result file with their names, of which other ones than expected are told; none for a file without
// results in points. Nothing, with a message, when a record is damaged.
std::optional<std::vector<FluidPoint>> readFluidPoints();

void storeFluidPoints(const std::vector<FluidPoint>& points);
