// work.h
//
// Long commands in a program with one thread.
//
// A command runs inside the event that started it. Where it asks whether it was interrupted, it lets the window system
// handle its events, so that windows stay painted and the Stop and Abort buttons work. Nothing else can be started
// meanwhile: clicks and keys reach only the widgets that say so (worksDuringCommands). What is typed elsewhere arrives
// when the command has ended; Abort drops it.

#pragma once

#include <QWidget>

// Lives while a command runs. The first one starts anew: nothing is stopped.
class Work {
public:
  Work();
  ~Work();
  Work(const Work&) = delete;
  Work& operator=(const Work&) = delete;

  static bool going();
  static bool wasAborted(); // the command that runs, or the last one
};

// The widget and all in it can be used while a command runs.
void worksDuringCommands(QWidget& widget);

// Handles what the user did meanwhile, at most twenty times a second. Called often, it costs next to nothing.
void lookAtWindows();

// The user wants the running command to end (Abort, or a closed window). True once.
void abortWork();
bool takeAbort();

// The user wants no more printed lines from it.
void stopPrinting();
bool printingStopped();

// The main window was closed while a command ran: the program ends when it has returned.
void endAfterWork();
