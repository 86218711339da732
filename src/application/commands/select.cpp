// select.cpp
//
// The command Select Data Set: which body the other commands are about.

#include "application/commands/commands.h"
#include "application/data/datasets.h"
#include "support/messages/messages.h"
#include "support/text/text.h"

namespace {

constexpr int nameWidth = 16;

// The typed name is put in capitals because data set names are stored that way, so "hull" finds
// HULL.
GlCbkStatus accept(GlActionText) {
  const auto typed = XSGTXT("Name", nameWidth);
  if (!typed) return GlCbkStop;
  // Read before the selection: selectDataSet changes the current directory, from which
  // currentDataSet finds the name, and the message needs the old one.
  const std::string before = currentDataSet();
  const std::string name = CASCNV(typed.value, "Upper");
  // BODDIR has told the user when there is no such data set.
  if (!selectDataSet(name)) return GlCbkStop;
  message(Severity::info, "Current data set or body changed from\n$$$$$$$$$$$$$$$$  to  $$$$$$$$$$$$$$$$", before,
          name);
  return GlCbkDone;
}

constexpr GlAction actions[] = {
    {"Sel+Dat+Upd", [](GlActionText) { return GlPut(XSPTXT("Name", currentDataSet())); }},
    {"Sel+Dat+Acc", accept},
};

} // namespace

GlCbkStatus PCSELF(GlActionText action) { return answerCommand("PCSELF", actions, action); }
