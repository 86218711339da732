// startdialog.h
//
// The question before the first command: which files does this run use?
//
//     Journal File Prefix? / /          folder or beginning of the name
//     Journal File Name? /DEMO/         the name; the journal is DEMO.jnl
//     Journal File Status? /Old/        Old appends, New starts afresh
//
// The menu's header word decides what is asked for: TorvaJnl a journal alone, TorvaDbs a database that also names the
// journal. The options PREFIX, NAME and STATUS answer in place of the user. The answers stay readable in the dialog:
// the application finds its database by them.

#pragma once

#include "environment/items/item.h"

#include <string>
#include <string_view>

// Makes the header item (TorvaDbs or TorvaJnl) below the Root with its dialog, and notes it as GlTheTree().header.
// REQUIRES: the tree's program name is known; it is the default file name. The attributes that follow the header word
// go to the returned item with GlMenuItemSetAttrib, which hands them to GlSetTorvaJnlDbsAttrib.
GlItem& GlMakeJnlDbsDialog(GlItemType header);

// ActTxt, CbkUpd, CbkAcc and UpperCase are passed on to the dialog; false for every other attribute.
bool GlSetTorvaJnlDbsAttrib(GlAttr attribute, const GlAttrValue& value);

enum class GlStartupResult {
  completed,
  abandoned, // the user left it, or input ended: the program ends with code 0
  refused    // an answer of the options was refused: code 2
};
// Asks the questions in line mode, or gives the answers of the options. "Completed" also without a header item.
GlStartupResult GlTtyStartupDialog();

// For a window, which shows the dialog itself: the buttons that end it. The status can be set as long as a
// GlStartupRunning lives.
struct GlStartupButtons {
  GlItem* ok = nullptr;
  GlItem* cancel = nullptr;
};
GlStartupButtons GlStartupDialogButtons();
class GlStartupRunning {
public:
  GlStartupRunning();
  ~GlStartupRunning();
  GlStartupRunning(const GlStartupRunning&) = delete;
  GlStartupRunning& operator=(const GlStartupRunning&) = delete;
};

// Prefix and name joined, without extension. Without a header item: the program name.
std::string GlJnlDbsFilename();
// "New", "Old"; "New" when there is no dialog or no value.
std::string GlJnlDbsStatus();
// Sets the status while the dialog is open. A text that is no status is refused with a message.
void GlJnlDbsSetStatus(std::string_view status);
// Sets the one that fits what is typed there: Old where the model is, else New.
void GlJnlDbsFitStatus();
// ".jnl", or ".JNL" when the header has UpperCase. Also what a command input file's name gets when it has none.
std::string_view GlJnlExtension();

// No start-up dialog (tests).
void GlStartDialogReset();
