// changes.h
//
// Results stay as they were when something changes that they were made from, or is deleted and created anew. Who changes
// or creates it says so here, and the application tells the user which results that concerns.
//
//     tellChanged({Ingredient::waveStatistics, "SC1"});
//         * Earlier results stay as they were: long term response HEAVE and long term fatigue STRESS.

#pragma once

#include <functional>
#include <string>

struct Ingredient {
  enum Kind {
    variable, // a response variable of the current data set
    point,
    waveSpectrum,
    spreading,
    waveStatistics,
    waveDirection, // its wave statistics
    probability,   // of a wave direction
    speedCurve,    // of a wave direction
    snCurve,
    frequencyRange // of the current data set
  };
  Kind kind;
  std::string name;    // none for a wave direction or a range; of several wave spectra "PM1-PM9"
  float direction = 0; // degrees
};

// Filled by the application at start.
std::function<void(const Ingredient&)>& changeHook();

void tellChanged(const Ingredient& changed);
