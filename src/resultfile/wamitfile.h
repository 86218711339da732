// wamitfile.h
//
// The files of a finished WAMIT run, line by line. They share the run's name, and hold numbers between blanks; what
// they begin with depends on the file:
//
//     ship.3        10.0   90.0   5   2.5E-01  -16.3   2.4E-01  -7.0E-02
//                   |      |      |   |        |       |        `--- imaginary part
//                   |      |      |   |        |       `--- real part
//                   |      |      |   |        `--- phase
//                   |      |      |   `--- modulus
//                   |      |      `--- mode; in other files a point, or a panel
//                   |      `--- heading in degrees
//                   `--- period in seconds, or frequency in rad/s: IPEROUT in ship.cfg, or that of fnames.wam, or
//                        config.wam says which
//
//     WamitFile file(run, {".3"});
//     WamitLine line;
//     while (file.next(oneWave, line)) ...
//     if (!file.problem().empty()) ...                            // "ship.3, line 12: 6 values in place of 7"
//
// A title on top is passed over, and so are waves of zero and of infinite period, which is told once in a run.

#pragma once

#include "platform/files.h"

#include <array>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

struct WamitRun {
  std::string name;         // with its folder, without an extension
  bool frequencies = false; // in place of periods
  bool limitsTold = false;
};

// How many numbers of which sort the lines of a file have.
struct WamitLayout {
  std::size_t periods;
  std::size_t headings;
  std::size_t numbers;
  std::size_t values;
  std::size_t furtherValues = 0; // that may follow, and are not used
};
inline constexpr WamitLayout oneWave{1, 1, 1, 4};           // .2 .3 .4 .6 .7
inline constexpr WamitLayout meanForces{1, 2, 1, 3, 1};     // .8 .9
inline constexpr WamitLayout twoModes{1, 0, 2, 2};          // .1
inline constexpr WamitLayout panelPressures{1, 1, 2, 4};    // .5p
inline constexpr WamitLayout fieldPoints{0, 0, 1, 3};       // .fpt
inline constexpr WamitLayout radiatedPressures{1, 0, 3, 4}; // .5pr
inline constexpr WamitLayout driftDamping{1, 2, 2, 3, 1};   // .8BD
inline constexpr WamitLayout twoWaves{2, 2, 1, 4};          // .11s to .16d

struct WamitLine {
  std::array<float, 2> frequencies{}; // rad/s
  std::array<float, 2> headings{};    // radians
  std::array<int, 3> numbers{};
  std::array<float, 4> values{};

  float real() const { return values[2]; } // behind modulus and phase
  float imaginary() const { return values[3]; }
};

class WamitFile {
public:
  WamitFile(WamitRun& run, std::initializer_list<std::string_view> extensions);

  bool exists() const { return !path_.empty(); }
  const std::string& path() const { return path_; }
  std::int64_t line() const { return line_; } // the last one read, from 1

  // The next line as it stands; none at the end, or when it cannot be read.
  std::optional<std::string> nextLine();

  // The next line with results. False at the end and when something is wrong, which problem() then says with file and line.
  bool next(const WamitLayout& layout, WamitLine& line);
  const std::string& problem() const { return problem_; }
  bool hasLimits() const { return hasLimits_; } // lines for zero or infinite period were passed over

  // Says what is wrong with the line that was read last. Always false.
  bool refuse(std::string_view reason);

private:
  bool take(const WamitLayout& layout, std::string_view text, WamitLine& line);

  WamitRun& run_;
  File file_;
  std::string path_;
  std::int64_t line_ = 0;
  bool hasLimits_ = false;
  std::string problem_;
};

// Looks for IPEROUT. What is wrong with it, empty when nothing is.
std::string findFirstColumn(WamitRun& run);

// The next word of a line, which is cut off from it; empty at its end. A comma separates as a blank does.
std::string_view takeWord(std::string_view& line);

// False when the word is no number, or none that a record can hold.
bool readNumber(std::string_view word, float& number);
