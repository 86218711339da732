// pictures.h
//
// The pictures on the buttons of the main window, drawn for every density of a screen.

#pragma once

#include <QIcon>

namespace pictures {

enum Name { commandInput, status, readFile, closeFile, cut, copy, paste, program, print };

inline constexpr int size = 23; // pixels on an ordinary screen

QIcon icon(Name name);

} // namespace pictures
