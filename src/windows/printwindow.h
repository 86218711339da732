// printwindow.h
//
// The window in which printed tables appear: the text, and buttons to clear it, to stop the print, and to put all or
// the selected part on paper.

#pragma once

#include <QWidget>
#include <string_view>

class QPrinter;
class TextPane;

class PrintWindow : public QWidget {
public:
  explicit PrintWindow(const QString& title);

  void setProgramTitle(const QString& title);
  void add(std::string_view line);
  // The first line of a command brings the window up, but leaves the keyboard where it is.
  void bringUp();

private:
  void printText(const QString& text);

  TextPane* text_;
};

// Lets the user choose the printer, the paper with its direction, its sides, and the number of copies for this run.
void choosePrinter(QWidget* owner);
void keepPrinter(const QPrinter& chosen);
// Sets all that for a job. False when there is no printer. The job does not begin when the chosen one has been removed.
bool usePrinter(QPrinter& job);
void tellPrinterRefused();
// Pages go to a PDF file instead of a printer; empty: to the printer again.
void printToFile(const QString& name);
