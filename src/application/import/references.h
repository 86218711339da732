// references.h
//
// The waves of an analysis. Every result names the record WDRESREF that says for which wave it was computed:
//
//     WDRESREF  reference 7, order 1, 2 values:  heading 2 = 0.785 rad,  frequency 5 = 0.6 rad/s
//     W1MOTION  body 1, reference 7:             surge 0.81 + 0.02 i ...
//
// All of them are read once, before anything else:
//
//     ResponseWaves waves;
//     if (!RSRFNM(waves)) return ...;
//     for (const WaveHeading& heading : waves.headings)
//       for (const WaveReference& wave : heading.waves) GRES73("W1MOTION", {body, wave.number}, record);

#pragma once

#include <string_view>
#include <unordered_map>
#include <vector>

struct WaveReference {
  int number = 0;
  float frequency = 0; // rad/s
};

struct WaveHeading {
  float degrees = 0;
  std::vector<WaveReference> waves; // of first order results, by frequency; up to 201
};

// Results of second order belong to two waves.
struct WavePair {
  float direction1 = 0; // degrees
  float direction2 = 0;
  float frequency1 = 0; // rad/s
  float frequency2 = 0;
};

struct ResponseWaves {
  std::vector<WaveHeading> headings;          // by angle, up to 360
  std::unordered_map<int, float> frequencies; // by reference, for matrices
  std::unordered_map<int, WavePair> pairs;    // by reference, of second order
};

// Reads the waves of the open result file. What is more than there is room for is left out, which is told. False, with
// a message, when the file cannot be read or is damaged.
bool RSRFNM(ResponseWaves& waves);
