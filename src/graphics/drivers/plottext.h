// plottext.h
//
// The text of a plot file on its way there: lines, whole numbers, and numbers with as few decimals as they need.
//
//     PlotText out(file);
//     out.text("^<path d=\"M").integer(819).text(" ").real(7.75f, 1).text("\" />^");     // <path d="M819 7.8" />
//
// A "^" in a text ends the line, unless it is empty: so there are no empty lines. What comes from a user goes through
// put(), where "^" is itself.

#pragma once

#include <string>
#include <string_view>

class PlotText {
public:
  PlotText() = default;
  // A negative descriptor takes everything and keeps nothing.
  explicit PlotText(int descriptor) : descriptor_(descriptor) {}

  PlotText& text(std::string_view text);
  PlotText& put(char character);
  PlotText& endLine(); // unless the line is empty

  // Ends a line that is longer than this.
  PlotText& wrap(int longest) { return column_ > longest ? endLine() : *this; }

  // The six lowest digits.
  PlotText& integer(int value);

  // A byte, in two digits.
  PlotText& hexadecimal(int byte);

  // Rounded to 0 (cut off) to 3 decimals, without zeros at its end: 12, 0.35.
  PlotText& real(float value, int decimals);

  int column() const { return column_; } // characters on the current line
  void flush();                          // to the file
  void flushAsEnd();                     // the same as the end of the file for now (ZpWriteEnd)

private:
  int descriptor_ = 1;
  int column_ = 0;
  std::string buffer_;
};
