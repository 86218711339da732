// Start and end of the library, and its states.

#include "drawing/state.h"

#include "base/text.h"
#include "graphics/kernel/devices.h"
#include "graphics/kernel/draw.h"
#include "graphics/kernel/texts.h"
#include "support/messages/messages.h"
#include "support/text/text.h"

#include <algorithm>
#include <utility>

namespace drawing {

// Made at the first call, so it can be used at any time, and shared by all routines of the
// library.
Library& library() {
  static Library state;
  return state;
}

namespace {

struct StateText {
  std::string_view whenFalse;
  std::string_view whenTrue;
};
// Indexed by the value of State, so the rows must stay in the order of that enumeration.
constexpr StateText stateTexts[] = {
    {"Sketro has not been initialized", "Sketro has already been initialized"},
    {"DWBDRW has not been called", "DWBDRW has already been called"},
    {"A display is not being drawn", "A display is currently being drawn"},
    {"Not drawing in a graph display", "A graph display is currently being drawn"},
    {"No display is currently selected", "A display is currently selected"},
    {"No graph display is selected", "A graph display is currently selected"},
};

bool isIn(State state) {
  const Library& lib = library();
  switch (state) {
  case State::initialised: return lib.initialised;
  // drawing is negative outside a picture, 0 in a picture between displays, and from 1 on the type
  // of the display being drawn.
  case State::drawing: return lib.drawing >= 0;
  case State::drawingDisplay: return lib.drawing >= 1;
  case State::drawingGraph: return lib.drawing == graphDisplay;
  case State::selectedDisplay: return lib.type != noDisplay;
  case State::selectedGraph: return lib.type == graphDisplay;
  }
  return false;
}

} // namespace

// wrong is the answer that would be an error: DWDGRA passes false, as it needs a graph being
// drawn. True means that the error has been reported and the caller must give up.
bool DWWCHK(State state, bool wrong, std::string_view routine) {
  if (isIn(state) != wrong) return false;
  const StateText& texts = stateTexts[static_cast<std::size_t>(state)];
  MSGPUT("Programming error using Sketro");
  MSGAPP(1, "routine:");
  MSGAPP(1, routine);
  MSGPUT(wrong ? texts.whenTrue : texts.whenFalse);
  MSGUSE(2);
  return true;
}

float lengthOf(std::string_view text) {
  text = trimEnd(text);
  // In character widths, and never less than the number of characters: ten wide letters that take
  // the room of 12 count as 12.
  return std::max(static_cast<float>(latin1(text).size()), DATCXC(escaped(text)).width / library().characterWidth);
}

// Trimmed after cutting, since the cut may fall just behind a blank.
std::string cut(std::string_view text, std::size_t longest) { return std::string(trimEnd(fit(text, longest))); }

} // namespace drawing

using namespace drawing;

int DWINIT(std::string_view program, std::string_view version, std::string_view headingKeys, int plotUnit) {
  // Tested before anything is touched, so a wrong unit leaves a running library as it was.
  if (plotUnit < 1 || plotUnit > 99) {
    message(Severity::info,
            "Error in DWINIT: \nIllegal plot file unit specified : $$$\nUnit should be in range [1,99].", plotUnit);
    return -1;
  }
  if (DWWINF())
    DWEXIT();
  else
    ZORP();
  Library& lib = library();
  // The set of plot files already written must outlive the reset below, which puts everything else
  // back to its defaults.
  std::set<std::string> written = std::move(lib.plotFiles);
  lib = {};
  lib.plotFiles = std::move(written);
  lib.program = cut(program, 50);
  lib.version = cut(version, 50);
  lib.headingKeys = cut(headingKeys, 60);
  // A program name with a blank in it is not used for plot files: "QUARNELO GRAPH" gives "SKETRO".
  lib.settings.plotName = lib.program.find(' ') == std::string::npos ? lib.program : "SKETRO";
  lib.plotUnit = plotUnit;
  lib.initialised = true;
  CESCAP('@');
  CLICTL(1);
  DWSDEV(lib.device);
  return DWNDIS("GRAPH", headingDisplay);
}

bool DWWINF() { return library().initialised; }

void DWEXIT() {
  if (DWWCHK(State::initialised, false, "DWEXIT")) return;
  Library& lib = library();
  // An open picture is ended before its file is closed. initialised stays true, so a second call
  // passes the check above and DWINIT knows that it is a restart.
  if (pictureIsOpen()) ENDPIC();
  lib.drawing = -1;
  DWOFIL("CLOSE");
  for (const Device& device : lib.devices) releaseDevice(device.number);
}

std::string DWOTIT(int line) {
  return line >= 1 && line <= 8 ? library().titles[static_cast<std::size_t>(line) - 1] : std::string();
}

void DWOTIT(int line, std::string_view title) {
  if (line >= 1 && line <= 8) library().titles[static_cast<std::size_t>(line) - 1] = cut(title, longestTitle);
}
