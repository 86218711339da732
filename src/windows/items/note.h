// note.h
//
// A message beside the field that it is about. It takes nothing away from the user: no box to close, nothing lost.

#pragma once

#include <QString>

class QWidget;

// REQUIRES: the field stands in a dialog.
void noteBeside(QWidget& field, const QString& text);
// The note beside this field goes: its text has changed.
void withdrawNote(const QWidget& field);
