// note.h
//
// A message beside the field that it is about. It takes nothing away from the user: no box to close, nothing lost.

#pragma once

#include <QString>
#include <string_view>

class QWidget;

// REQUIRES: the field stands in a dialog.
void noteBeside(QWidget& field, const QString& text);
// The note beside this field goes: its text has changed.
void withdrawNote(const QWidget& field);

// Notes, warnings and errors that no box shows stand only in the main window. They are kept here as well, for the
// dialog whose command they are about.
void keepMessage(std::string_view text);
QString takeMessages(); // the first lines, without the stars before them; none are kept then
