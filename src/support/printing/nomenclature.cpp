// The explanation of a table's columns:
//
//     NOMENCLATURE:
//
//     Name    Name of the specific point
//     Depth   Water depth at the point; the long headings stand side by side, and what does not fit on a line goes
//             on below

#include "base/text.h"
#include "support/printing/printstate.h"
#include "support/text/columns.h"

#include <algorithm>

namespace {

using namespace printing;

constexpr std::size_t markerLength = 4;
constexpr std::string_view lineMarker = ".BR.";
constexpr std::string_view gapMarker = ".SP."; // an empty line follows

struct Marker {
  std::size_t at = std::string_view::npos;
  bool gap = false;
};

// The first marker that begins within the text's first characters.
Marker findMarker(std::string_view text, std::size_t room) {
  text = text.substr(0, room + markerLength);
  const std::size_t line = StrFindNoCase(text, lineMarker);
  const std::size_t gap = StrFindNoCase(text, gapMarker);
  return {std::min(line, gap), gap < line};
}

// Prints the label from column 1 on and the text beside it, broken into lines. The text stands from the column
// `textColumn` on, or one blank behind a longer label.
PrintStatus printWrapped(int table, std::string_view label, std::string_view text, int textColumn) {
  const int width = destinationOfPrint().width;
  const int labelWidth = static_cast<int>(characterCount(label));
  if (labelWidth > width) return printLongLabel;
  textColumn = std::clamp(textColumn, 1, std::max(width / 2, 1));
  std::string line(label);
  int column = labelWidth < textColumn ? textColumn : labelWidth + 2;
  while (!text.empty()) {
    const auto room = static_cast<std::size_t>(std::max(width - column + 1, 0));
    const Marker marker = findMarker(text, room);
    const bool marked = marker.at != std::string_view::npos;
    const std::size_t length = marked ? marker.at : lineBreak(text, room);
    if (length == 0 && !marked) return printLongWord;
    putText(line, column, text.substr(0, length));
    if (const PrintStatus status = PTWTXT(table, line); status != printDone || silent()) return status;
    if (marked && marker.gap) PTWTXT(table, "");
    text.remove_prefix(length + (marked ? markerLength : 0));
    text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
    line.clear();
    column = textColumn;
  }
  return printDone;
}

} // namespace

PrintStatus PTNOME(int table) {
  constexpr int headLines = 5;
  constexpr int gap = 5; // between the longest heading and the explanations
  if (state().skipped) return printSkipped;
  const Table* const printed = tableAt(table);
  if (state().print.table != table || !printed) return printNotPrinting;
  if (printsOn(printToScreen)) return printDone;
  PrintStatus status = startPrint(pagePlain);
  if (status == printDone) status = pageControl(headLines, pagePlain);
  if (status != printDone || silent()) return status;
  for (const std::string_view text : {"", "", "NOMENCLATURE:", ""}) PTWTXT(table, text);

  std::size_t longest = 0;
  for (const Column& column : printed->columns) longest = std::max(longest, characterCount(column.heading));
  if (longest == 0) return printDone;
  const int textColumn = static_cast<int>(longest) + gap;
  for (const Column& column : printed->columns) {
    status = column.longHeading.empty() ? printWrapped(table, "", column.heading, 1)
                                        : printWrapped(table, column.heading, column.longHeading, textColumn);
    if (status != printDone || silent()) return status;
  }
  return printDone;
}
