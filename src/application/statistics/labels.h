// labels.h
//
// What names a computed response: the legend of its curve, which also describes it in tables, and the names of the
// spectra in a sequence.

#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

//     HEAVE  Dir=90.0  Fro=0.20  PM1-PM9  COS2
//     HEAVE-PITCH  Dir=0.0  JS1
struct ResponseLabel {
  std::string_view variable;
  std::string_view secondVariable = {}; // of a co-spectrum
  float direction = 0;                  // degrees
  std::optional<float> froude = {};     // when the results are for forward speed
  std::string_view spectrum = {};
  std::string_view lastSpectrum = {}; // of a sequence
  std::string_view spreading = "NONE";
};

// The legend, whole: as long as its names are, no two results share it.
inline constexpr int longestLabel = 60; // of a co-spectrum; 50 with one variable
std::string RSCLAB(const ResponseLabel& label);

// Whether a legend names a response variable, also as one of the two of a co-spectrum; a spectrum or any of a sequence
// ("PM1-PM9"), also within a sequence; or a spreading function.
bool isOfVariable(std::string_view legend, std::string_view name, bool ofTwo);
bool isOfSpectrum(std::string_view legend, std::string_view spectra);
bool isOfSpreading(std::string_view legend, std::string_view name);

// JS3, JS4, JS5 for the prefix JS and the numbers 3 to 5. None when the last number is below the first.
std::vector<std::string> spectrumSequence(std::string_view prefix, int first, int last);
