// plotfiles.h
//
// The files that drivers write, known by a small number, the descriptor.
//
//     const int file = NITTTY(90, "heave.PS");                  // whoever starts a plot
//     if (file < 0) return message(...);
//     DEVOPT(1, file);                                          // the driver finds it as integer option 1
//     if (NITDEV(90)) { ...pictures...; RLSDEV(90); }
//     if (int error = ZpCloseFile(file)) message(..., errorText(error));
//
// The driver writes with ZpWriteChars and never looks at errors: the first one is kept for each file, and whoever
// closes the file gets it and reports it. Output is buffered, until ZpFlushFile or ZpWriteEnd: then the file can be
// looked at.

#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Opens the plot file of a device and answers its descriptor, -1 when it cannot be opened. For the devices 8 and 3
// the name becomes text option 1, the driver opens the file itself, and the answer is 99.
int NITTTY(int device, std::string_view name);

// Makes a file for reading and writing; one of that name goes, and a link is not followed. A plotter or another device
// is opened as it is. -1 when it cannot be opened.
int ZpOpenFile(std::string_view name);

// Writes the characters as they are. Descriptors 0 and 1 are standard output.
void ZpWriteChars(int descriptor, std::string_view characters);

// What is written while it lives ends the file for now: others can read it, and find this last. The next characters take
// its place. Nothing may be written where nothing can be taken back, as on a plotter; only the buffer is emptied.
class PlotFileEnd {
public:
  explicit PlotFileEnd(int descriptor);
  ~PlotFileEnd();
  PlotFileEnd(const PlotFileEnd&) = delete;
  PlotFileEnd& operator=(const PlotFileEnd&) = delete;
  bool canBeTakenBack() const { return start_ >= 0; }

private:
  int descriptor_;
  std::int64_t start_ = -1;
};

// The same for characters that are at hand.
void ZpWriteEnd(int descriptor, std::string_view characters);

// The next line without its line end, at most `longest` characters; the rest of a longer line is dropped. Nothing at
// the end of the file, after an error and after Ctrl-C. Descriptors 0 and 1 are standard input.
std::optional<std::string> ZpReadLine(int descriptor, int longest);

// 0, or the system's number of the first error that befell the file since it was opened (errorText gives its words).
// A descriptor that is not open is no error.
int ZpCloseFile(int descriptor);
int ZpFlushFile(int descriptor); // the same while it is open, once everything has been written out

// Closes all of them: part of a fatal stop.
void closePlotFiles();

// Waits: 0 means 1000 milliseconds; negative values and those above 10000 mean 10000.
void ZpSleep(int milliseconds);
