// note.h
//
// Notes, warnings and errors that no box shows stand only in the main window. They are kept here as well, for the
// dialog whose command they are about.

#pragma once

#include <QString>
#include <string_view>

void keepMessage(std::string_view text);
QString takeMessages(); // the first lines, without the stars before them; none are kept then
