// Plot files: their names, and when they begin and end.
//
//     HULL.PS    HULL_2.PS  HULL_3.PS ...     begun after another format, the printer, an error or a changed setting
//     HULL.svg   HULM.svg   HULN.svg ...      each page is a file: the last letter or digit moves on,
//     HULL.svg   HULL_p2.svg HULL_p3.svg ...  but not to the name of another model, here HULM: its pages begin there
//     RUN1.svg   RUN1_p2.svg RUN1_p3.svg ...  those of a numbered model: RUN2 may be made later
//
// One file is open at a time, until something else is asked for or the program ends. What a run has written it never
// opens again; what an earlier one has left under a name becomes name.bak. A file is written beside its name and gets
// it when its first picture is complete, so that a picture that is refused, or finds no room, leaves everything as it
// was. Names follow from the settings and from what has been drawn: the journal gives the same files again, unless one
// of these names is that of another model.

#include "drawing/state.h"

#include "base/numbers.h"
#include "base/paths.h"
#include "base/text.h"
#include "database/settings.h"
#include "graphics/kernel/devices.h"
#include "graphics/kernel/plotfiles.h"
#include "platform/files.h"
#include "platform/system.h"
#include "support/messages/messages.h"
#include "support/utilities/files.h"
#include "support/utilities/packed.h"

#include <cerrno>
#include <utility>

namespace drawing {

namespace {

using Kind = PlotFormat::File;

enum Status { done = 0, noPlotFiles = 1, illegalOption = -1, cannotOpen = -2, cannotClose = -4 };

void report(std::string_view what, std::string_view name, std::string_view reason) {
  MSGPUT("Sketro error: Cannot " + std::string(what) + " plot file");
  MSGPUT("");
  MSGAPP(0, name);
  MSGPUT(reason);
  MSGUSE(2);
}

void reportOpening(const std::string& name, int error) {
  const std::string folder = PathDirPart(name);
  const bool isMissing = error == ENOENT && !isDirectory(folder);
  report("open", name, isMissing ? "There is no folder " + folder : errorText(error));
}

// ---- Names

// Graphs under a model's name would replace those of that model. Only the user may ask for that.
bool isOfModel(const std::string& name, const PlotFile& file) {
  return name != file.wanted && fileExists(name + ".MOD");
}

// The name for the next file of a plot. Those of pages are counted by their last character, up to another model's: the
// names behind it are for the pages of that one.
std::string following(const std::string& name, PlotFile& file) {
  const bool isNumberedModel = file.wanted == openModel() && isDigit(file.wanted.back());
  if (file.pageIsFile && file.number == 1 && !isNumberedModel) {
    std::string next = nextPageName(name, file.wanted);
    if (!isOfModel(next, file) || absolutePath(next) == absolutePath(openModel())) return next;
  }
  return file.wanted + (file.pageIsFile ? "_p" : "_") + integerText(++file.number);
}

// The first name that this run has not used, without extension; the search goes on behind that of the page before.
std::string freeName(PlotFile& file, std::string_view extension, const std::string& pageBefore) {
  std::string name = pageBefore.empty() ? file.wanted : pageBefore.substr(0, pageBefore.size() - extension.size());
  while (library().plotFiles.contains(absolutePath(name + std::string(extension))) || isOfModel(name, file))
    name = following(name, file);
  return name;
}

// ---- Beginning and end

// Why a file cannot be made anew, or 0. Others may have put a link under its name: nothing is written through that.
int tryToMake(const std::string& name) {
  removeFile(name);
  const int error = File().open(name, OpenMode::create);
  if (error == 0) removeFile(name);
  return error;
}

int connect(PlotFile& file, const PlotFormat& format) {
  if (format.file == Kind::unit) {
    file.channel = library().plotUnit;
    return UTOPEN(file.channel, file.beside, file.isDevice() ? "OLD" : "NEW", format.form);
  }
  file.channel = NITTTY(file.device % 100, file.beside);
  return file.channel < 0 ? file.channel : 0;
}

// The system's words for what went wrong since the file was opened; empty when nothing did.
std::string disconnect(const PlotFile& file) {
  if (file.kind == Kind::unit) {
    const int status = UTCLOS(file.channel);
    return status == 0 ? std::string() : std::string(trim(UTIOER(status)));
  }
  const int error = file.kind == Kind::channel ? ZpCloseFile(file.channel) : 0;
  return error == 0 ? std::string() : errorText(error);
}

// telling: also that all went well.
int close(bool telling = true) {
  const PlotFile file = std::exchange(library().plotFile, PlotFile());
  if (file.kind == Kind::none) return done;
  releaseDevice(file.device);
  const std::string error = disconnect(file);
  if (file.isEmpty && !file.isDevice()) removeFile(file.beside);
  if (!error.empty()) {
    report("close", file.name, error);
    return cannotClose;
  }
  if (file.isEmpty || !telling) return done;
  if (file.kind == Kind::printer)
    message(Severity::info, "Plot flushed to printer");
  else
    message(Severity::info, "Closed plot file:", file.name);
  return done;
}

// What the settings ask for.
PlotFile wantedFile(const PlotFormat& format, int device) {
  const Settings& settings = library().settings;
  PlotFile wanted{.kind = format.file,
                  .device = device,
                  .pageIsFile = format.pageIsFile,
                  .scale = settings.plotScale,
                  .colour = settings.plotColour};
  if (format.file != Kind::printer) wanted.wanted = UTCAT3(settings.plotPrefix, settings.plotName, "");
  return wanted;
}

bool isFor(const PlotFile& file, const PlotFile& wanted) {
  return file.kind == wanted.kind && file.device == wanted.device && file.wanted == wanted.wanted &&
         file.scale == wanted.scale && file.colour == wanted.colour;
}

bool goesOn(const PlotFile& file, const PlotFile& wanted) {
  return isFor(file, wanted) && !file.pageIsFile && fileIdentity(file.name) == file.identity;
}

int open(const PlotFormat& format) {
  Library& lib = library();
  PlotFile next = wantedFile(format, lib.device);
  if (goesOn(lib.plotFile, next)) return done;
  const PlotFile before = lib.plotFile;
  const bool isNextPage = next.pageIsFile && before.device == next.device && before.wanted == next.wanted;
  close(!isNextPage); // a failure has been told, and does not harm the next file

  if (format.file != Kind::printer) {
    if (isNextPage) next.number = before.number;
    next.name = freeName(next, format.extension, isNextPage ? before.name : "") + std::string(format.extension);
    next.beside = nameBeside(next.name);
    int error = isDirectory(next.name) ? EISDIR : 0;
    if (error == 0 && !next.isDevice()) error = tryToMake(next.beside);
    if (error == 0 && connect(next, format) != 0) error = EIO;
    if (error != 0) {
      reportOpening(next.name, error);
      return cannotOpen;
    }
  }
  lib.plotFile = next;
  return done;
}

// The first picture is complete. Devices can be written again.
int nameFile(PlotFile& file) {
  if (const int error = takeName(file.beside, file.name); error != 0) return error;
  if (!file.isDevice()) library().plotFiles.insert(absolutePath(file.name));
  file.identity = fileIdentity(file.name);
  return 0;
}

} // namespace

std::string nextPageName(const std::string& name, const std::string& first) {
  const auto following = [](char c) {
    return c == '9' ? 'A' : c == 'Z' ? 'a' : c == 'z' ? '0' : static_cast<char>(c + 1);
  };
  if (name.empty() || !(isDigit(name.back()) || isLetter(name.back()))) return name + "0";
  std::string next = name;
  next.back() = following(next.back());
  // Once around: of the first name with its length, or of the "0" that made it longer.
  const char begin = name.size() == first.size() ? first.back() : '0';
  return next.back() == begin ? next + "0" : next;
}

int DWOFIL(std::string_view option) {
  const char letter = option.empty() ? ' ' : toUpper(option[0]);
  if (letter == 'C') return close();
  if (letter != 'O') {
    message(Severity::warning, "DWOFIL called with illegal OPTION:", option);
    return illegalOption;
  }
  const PlotFormat* format = plotFormat(library().device);
  return format ? open(*format) : noPlotFiles;
}

void endOtherPlotFile(int device) {
  const PlotFile& file = library().plotFile;
  const PlotFormat* format = plotFormat(device);
  if (file.kind != Kind::none && (!format || !isFor(file, wantedFile(*format, device)))) close();
}

bool completePicture() {
  PlotFile& file = library().plotFile;
  if (file.kind == Kind::none || file.device != library().device) return true;
  if (file.kind == Kind::printer)
    CLRDEV(currentDevice().kind(), 0); // the sheet is printed now, not with the next one
  const int failed = file.kind == Kind::unit      ? completeUnit(file.channel)
                     : file.kind == Kind::channel ? ZpFlushFile(file.channel)
                                                  : 0;
  if (failed != 0) {
    close(); // says why
    return false;
  }
  if (!file.isEmpty) return true;
  if (file.kind == Kind::printer) {
    message(Severity::info, "Online printer connected");
  } else if (const int error = nameFile(file); error != 0) {
    reportOpening(file.name, error);
    dropPicture();
    return false;
  } else {
    message(Severity::info, "Opened plot file:", file.name);
  }
  file.isEmpty = false;
  return true;
}

void dropPicture() {
  Library& lib = library();
  if (lib.plotFile.isEmpty && lib.plotFile.device == lib.device) close();
}

} // namespace drawing
