// filechoice.h
//
// The desktop's dialogs for choosing a file or a folder.

#pragma once

#include "environment/items/parts.h"

#include <string>

class QWidget;

struct FileQuestion {
  std::string title;
  std::string start;  // a folder, a file name, or both
  StrList types = {}; // a pattern followed by its description, and so on: "*.MOD", "Database files (*.MOD)"
  bool mustExist = false;
  QWidget* owner = nullptr;
};

// The chosen path; empty when the user cancelled. A file in the current folder is answered without the folder, a folder
// with a separator at its end.
std::string askForFile(const FileQuestion& question);
std::string askForFolder(const FileQuestion& question);
