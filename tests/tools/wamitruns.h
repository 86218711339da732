// wamitruns.h
//
// Files of a WAMIT run for tests, benchmarks and for trying the program.
//
//     writeWaves("W.3", {4, 5, 6}, {0, 90}, {{"1", 1.5, 0}, {"5", 0.25, 0}});
//
// gives a line for each period, heading and item: period, heading, item, modulus, phase, real and imaginary part.

#pragma once

#include "tools/tempdir.h"

#include <cmath>
#include <cstdio>
#include <string>
#include <vector>

struct WamitItem {
  std::string number; // of a mode or point; in .5p files the part of the hull, then the panel
  double real = 0;
  double imaginary = 0;
};

inline std::string wavesText(const std::vector<double>& periods, const std::vector<double>& headings,
                             const std::vector<WamitItem>& items) {
  std::string text;
  char line[160];
  for (double period : periods)
    for (double heading : headings)
      for (const auto& [number, real, imaginary] : items) {
        const double phase = std::atan2(imaginary, real) * 180 / 3.14159265358979;
        std::snprintf(line, sizeof line, " %13.6E %13.6E  %s %13.6E %13.6E %13.6E %13.6E\n", period, heading,
                      number.c_str(), std::hypot(real, imaginary), phase, real, imaginary);
        text += line;
      }
  return text;
}

inline void writeWaves(const std::string& path, const std::vector<double>& periods,
                       const std::vector<double>& headings, const std::vector<WamitItem>& items) {
  writeFile(path, wavesText(periods, headings, items));
}
