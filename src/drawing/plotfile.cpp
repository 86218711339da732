// The plot file: one is open at a time, until the user chooses another name or format, or the program ends.

#include "drawing/state.h"

#include "base/text.h"
#include "graphics/drivers/svg/files.h"
#include "graphics/kernel/plotfiles.h"
#include "platform/system.h"
#include "support/messages/messages.h"
#include "support/utilities/files.h"
#include "support/utilities/packed.h"

#include <algorithm>
#include <utility>

namespace drawing {

namespace {

using Kind = PlotFile::Kind;

enum Status {
  done = 0,
  noPlotFiles = 1,
  illegalOption = -1,
  cannotOpenUnit = -2,
  cannotOpenChannel = -3,
  cannotClose = -4
};

struct Format {
  int device;
  std::string_view extension;
  Kind kind;
  std::string_view form = "";
};
constexpr Format formats[] = {
    // a device with its variant stands before the same one without
    {13, ".PLO", Kind::unit, "UNFORMATTED"},
    {6, "", Kind::printer},
    {9, ".HP74", Kind::channel},
    {335, ".CGM", Kind::channel},
    {435, ".CGMT", Kind::unit, "FORMATTED"},
    {35, ".CGMC", Kind::channel},
    {80, ".HP70", Kind::channel},
    {87, ".LN03", Kind::channel},
    {90, ".PS", Kind::channel},
    {93, ".HPG2", Kind::channel},
    {95, "", Kind::byDriver}, // the driver adds .svg
};

const Format* formatOf(int device) {
  for (const int number : {device, device % 100}) {
    const auto* format = std::ranges::find(formats, number, &Format::device);
    if (format != std::end(formats)) return format;
  }
  return nullptr;
}

// Begins the message; the reason follows.
void reportFailure(std::string_view what, std::string_view name) {
  MSGPUT("Sketro error: Cannot " + std::string(what));
  MSGPUT("");
  MSGAPP(0, name);
}

int open(const Format& format) {
  Library& lib = library();
  const std::string name = UTCAT3(lib.settings.plotPrefix, lib.settings.plotName, format.extension);
  PlotFile& file = lib.plotFile;
  if (file.kind == format.kind && file.name == name && file.device == lib.device) return done;
  DWOFIL("CLOSE"); // a failure has been told, and does not harm the next file

  PlotFile next{format.kind, name, lib.device, 0};
  if (format.kind == Kind::unit) {
    next.channel = lib.plotUnit;
    if (const int status = UTOPEN(lib.plotUnit, name, "NEW", format.form); status != 0) {
      reportFailure("open plot file (unit)", name);
      MSGOPR(status);
      MSGUSE(2);
      return cannotOpenUnit;
    }
  } else if (format.kind == Kind::channel) {
    next.channel = NITTTY(lib.device % 100, name);
    if (next.channel < 0) {
      reportFailure("open plot file (channel)", name);
      MSGPUT("Error from ZORP:NITTTY = $$$$$$$");
      MSGFIV(next.channel);
      MSGUSE(2);
      return cannotOpenChannel;
    }
  }
  file = next;
  return done;
}

// The system's words for what went wrong since the file was opened; empty when nothing did. Closes it.
std::string close(const PlotFile& file) {
  switch (file.kind) {
  case Kind::unit: {
    const int status = UTCLOS(file.channel);
    return status == 0 ? std::string() : std::string(trim(UTIOER(status)));
  }
  case Kind::channel: {
    const int error = ZpCloseFile(file.channel);
    return error == 0 ? std::string() : errorText(error);
  }
  case Kind::byDriver: return svgFiles().error == 0 ? std::string() : errorText(svgFiles().error);
  default: return {};
  }
}

// An SVG plot has a file for each page: the last one.
std::string fileName(const PlotFile& file) { return file.kind == Kind::byDriver ? svgFiles().latest : file.name; }

int close() {
  Library& lib = library();
  const PlotFile file = std::exchange(lib.plotFile, PlotFile());
  if (file.kind == Kind::none) return done;
  const auto device = std::ranges::find(lib.devices, file.device, &Device::number);
  if (device != lib.devices.end()) releaseDevice(*device);
  if (const std::string error = close(file); !error.empty()) {
    reportFailure("close plot file", file.kind == Kind::byDriver ? svgFiles().failed : file.name);
    MSGPUT(error);
    MSGUSE(2);
    return cannotClose;
  }
  if (file.kind == Kind::printer)
    message(Severity::info, "Plot flushed to printer");
  else
    message(Severity::info, "Closed plot file:", fileName(file));
  return done;
}

} // namespace

int DWOFIL(std::string_view option) {
  const char letter = option.empty() ? ' ' : toUpper(option[0]);
  if (letter == 'C') return close();
  if (letter != 'O') {
    message(Severity::warning, "DWOFIL called with illegal OPTION:", option);
    return illegalOption;
  }
  const Format* format = formatOf(library().device);
  return format ? open(*format) : noPlotFiles;
}

void announcePlotFile() {
  const PlotFile& file = library().plotFile;
  if (file.kind == Kind::none || file.device != library().device) return;
  if (file.kind == Kind::printer)
    message(Severity::info, "Online printer connected");
  else
    message(Severity::info, "Opened plot file:", fileName(file));
}

bool plotFileFailed() {
  const PlotFile& file = library().plotFile;
  if (file.device != library().device) return false;
  return (file.kind == Kind::channel && ZpFileError(file.channel) != 0) ||
         (file.kind == Kind::byDriver && svgFiles().error != 0);
}

void dropPlotFile() {
  PlotFile& file = library().plotFile;
  if (file.device != library().device) return;
  close(file);
  file = {};
}

} // namespace drawing
