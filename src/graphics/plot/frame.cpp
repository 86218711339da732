#include "graphics/plot/frame.h"

#include "base/text.h"
#include "graphics/kernel/errors.h"

namespace {

PlotState state;

// A word of the package that turns 0 when the package is initialised again; then plotting starts afresh, too.
int& isSetUp() { return packageState()[1]; }

void ZPETRC(ErrorRecord& record) {
  const PlotState::Frame& frame = state.frame;
  if (isSetUp() == 0 || frame.depth == 0) {
    ZPEPRS(record);
    return;
  }
  record.call = frame.outermostCall;
  ZPEPRS(record);
  // A plotting routine that reports the error itself has been named in the record.
  int level = frame.depth - (record.routine >= 500 ? 1 : 0);
  for (; level > 0; --level) ZPINPR("* Called by    ", frame.routines[static_cast<std::size_t>(level - 1)]);
}

} // namespace

PlotState& plotState() {
  if (isSetUp() == 0) {
    enterRoutine(0, Needs::nothing); // initialises the kernel when nobody has used it yet
    state = {};
    setErrorTrace(ZPETRC);
    isSetUp() = 1;
  }
  return state;
}

PlotCall::PlotCall(int routine) {
  PlotState::Frame& frame = plotState().frame;
  ErrorRecord& record = errorRecord();
  ++record.call;
  record.argument = 0;
  if (frame.depth == static_cast<int>(frame.routines.size())) ZPERRS(163, frame.depth);
  record.routine = frame.routines[static_cast<std::size_t>(frame.depth)] = routine;
  if (++frame.depth == 1) frame.outermostCall = record.call;
}

// Calls within the outermost routine do not count: callers count their own.
PlotCall::~PlotCall() {
  ErrorRecord& record = errorRecord();
  PlotState::Frame& frame = state.frame;
  record.call = frame.outermostCall;
  record.argument = 0;
  if (--frame.depth > 0) record.routine = frame.routines[static_cast<std::size_t>(frame.depth - 1)];
}

void argument(int number) { errorRecord().argument = number; }

int ZPOPTN(std::span<const std::string_view> keywords, std::string_view text) {
  for (std::size_t i = 0; i < keywords.size(); ++i)
    if (StrBeginsNoCase(text, keywords[i])) return static_cast<int>(i + 1);
  return 0;
}
