// files.h
//
// The files of the SVG device, for whoever starts and ends a plot: the device opens and closes them itself, a new one for
// each page.
//
//     RLSDEV(95);
//     if (int error = svgFiles().error) message(..., svgFiles().failed, errorText(error));

#pragma once

#include <string>

struct SvgFiles {
  std::string latest; // the file that was opened last, with its extension
  int error = 0;      // the first error since the device was opened: the system's number
  std::string failed; // the file that it befell
};
const SvgFiles& svgFiles();

// For the driver.
void resetSvgFiles();
void svgFileOpened(const std::string& name);
void svgFileFailed(const std::string& name, int error); // 0: nothing went wrong

// The name for the next page: the last letter or digit moves on, 1 ... 9, A ... Z, a ... z, 0 ... After all 62, or behind
// another character, the name becomes longer. `first` is the name from which the search began.
std::string nextPageName(const std::string& name, const std::string& first);
