// startup.h
//
// Start and end of the program.
//
// main() registers what the application has, reads the command line and calls GlInit, which brings the environment up
// in a fixed order: options, version texts, output, help file, states, menu tree, line mode. GlStart hands over to
// the loop that reads commands, and does not come back. The program ends in one way, UTEXIT: GlInit registers the
// steps that close the journal and tell a parent process.

#pragma once

#include "environment/items/item.h"

#include <optional>
#include <string>

struct GlStartRecord {
  std::string title;       // the program's name; once the menu is read, the name that it gives
  std::string commandLine; // the options as one text
};

// REQUIRES: options are parsed and the application's routines are registered. Called once.
void GlInit(GlStartRecord& start);
[[noreturn]] void GlStart();

// Ends the program: journal closed, parent told, database saved.
[[noreturn]] void GlExit(int code = 0);
// The program is to end. The menu's Exit item is activated first, so that the application can close its files. The code
// is kept even when the callback of that item ends the program itself.
[[noreturn]] void GlExitRequest(int code = 0);
// The same when a person clicked it: it goes on when the callback has put the end off.
void GlExitAsked();
// For the callback of the Exit item when work would be lost: whether a person asked for the end, and can do something
// about it. Asked again right away, the program ends. Whoever puts the end off answers GlCbkStop.
bool GlExitCanWait();
void GlExitPutOff();

// Installs what is done after each line of commands, whoever gave it. (What is done while the program waits for the
// user: setWaitHook of platform/process.h.)
void GlSetCommandHook(void (*afterCommand)());
void GlCommandDone(); // for line mode

// Names on standard error, once, the options that mean nothing to the program.
void GlTellUnusedOptions();

// With a main window; otherwise in line mode.
bool GlWindowMode();
void GlSetWindowMode(bool on); // for GlInit and tests
// A parent process was named on the command line.
bool GlLinkedToParent();

// What is known of the program and its surroundings, for the journal's header and the main title.
struct GlIdentity {
  std::string programName, mainTitle;
  std::optional<std::string> module, versionId, versionDate, subtitle, implUpdate, userName;
  std::optional<std::string> accessTime, computer, operSystem, installation;
  std::optional<int> cpuId;
};
GlIdentity& GlTheIdentity();
// Asks the application's version routine again.
void GlVersionInfo();
