// wamitwaves.h
//
// The waves of a WAMIT run: each combination of heading and frequency that the forces (or motions) are given for gets a
// reference number, by which the other files' results find it.
//
//     ship.3     10.0   0.0  1 ...         reference 1
//                10.0  90.0  1 ...         reference 2
//                12.0   0.0  1 ...         reference 3
//
// Runs often have more frequencies than a response variable can hold. Then the lowest, the highest and an even choice
// between them are kept, the same ones for every file.

#pragma once

#include "resultfile/wamitfile.h"

#include <cmath>
#include <map>
#include <utility>
#include <vector>

class WamitWaves {
public:
  // Headings within the first tolerance (radians) count as one, and so do frequencies within the second.
  WamitWaves(float headingTolerance, float frequencyTolerance)
      : headings_(headingTolerance), frequencies_(frequencyTolerance) {}

  // Finds the waves of a file and writes their records WDRESREF. False when the file is damaged (its problem() says
  // how) or a record cannot be written.
  bool RWREFS(WamitFile& file, std::size_t mostFrequencies);

  // The reference number of a wave; of the first one with that frequency. leftOut for a wave that is not kept, noWave,
  // with a message, when there is none.
  static constexpr int leftOut = 0;
  static constexpr int noWave = -1;
  int RWMTCH(float heading, float frequency);
  int RWMTCH(float frequency);

  // The reference number of two waves that act together. Their record is written when they are met for the first time.
  struct Two {
    std::array<float, 2> headings{};
    std::array<float, 2> frequencies{};
  };
  int RWREF2(const Two& waves);
  const Two& two(int reference) const { return twos_[static_cast<std::size_t>(reference - count() - 1)]; }

  bool differ(float heading, float other) const { return std::abs(heading - other) > headings_.tolerance(); }
  int count() const { return static_cast<int>(waves_.size()); }
  int frequencyCount() const { return frequencyCount_; }
  int headingOf(int reference) const { return waves_[static_cast<std::size_t>(reference - 1)].first; }
  float frequencyOf(int reference) const {
    const int place = waves_[static_cast<std::size_t>(reference - 1)].second;
    return frequencies_.values()[static_cast<std::size_t>(place)];
  }

private:
  // Values of which those within a tolerance count as one, in the order in which they came.
  class Distinct {
  public:
    explicit Distinct(float tolerance) : tolerance_(tolerance) {}
    int find(float value); // its place, -1 when there is none
    int findOrAdd(float value);
    const std::vector<float>& values() const { return values_; }
    float tolerance() const { return tolerance_; }

  private:
    std::vector<float> values_;
    float tolerance_;
    float asked_ = 0; // the last time
    int found_ = -1;
  };
  using Pair = std::pair<int, int>; // of a heading and a frequency, by their places

  bool collect(WamitFile& file, std::vector<Pair>& pairs);
  std::vector<int> chooseFrequencies(std::size_t most) const;

  Distinct headings_;
  Distinct frequencies_;
  std::map<Pair, int> references_;
  std::vector<int> ofFrequency_; // the first reference of each
  std::vector<Pair> waves_;      // of each reference
  std::map<std::array<int, 4>, int> twoReferences_;
  std::vector<Two> twos_;
  int frequencyCount_ = 0;
};
