/*
 * Computes the rectangles of the main window's parts from its size and the text units, without
 * touching a widget. placeArea first shares out widths and heights, then sets the parts from top
 * to bottom and the keys and list from left to right. sizeForGraph goes the other way, from the
 * wanted square to the window around it. Both use the same small height and width functions, so a
 * change there reaches both.
 */
#include "windows/areaplaces.h"

#include <algorithm>

namespace {

int promptHeight(const Units& units) { return static_cast<int>(units.row * units.textRatio + 1); }
int lineHeight(const Units& units) { return static_cast<int>(units.row * units.textRatio + 9); }
int keyWidth(const Units& units) { return 2 * units.column + 10; }
int listWidth(const Units& units) { return 12 * units.column + 3; }

} // namespace

QRect AreaPlaces::key(int row, int column) const {
  return firstKey.translated(column * (firstKey.width() + areaGap), row * (firstKey.height() + areaGap));
}

AreaPlaces placeArea(const AreaParts& parts) {
  const Units& units = parts.units;
  const int width = parts.client.width(), height = parts.client.height();
  const int inner = width - 2 * areaGap;
  const int rowHeight = parts.hasRow ? parts.button.height() + areaGap : 0;
  const int typing = parts.hasInput ? promptHeight(units) + lineHeight(units) : 0;
  // Two keys and the list, with a gap before each of the three.
  int columnWidth = parts.hasInput ? 2 * keyWidth(units) + listWidth(units) + 3 * areaGap : 0;
  int listHeight = height - areaGap;

  int outputWidth = inner - columnWidth;
  int outputHeight = height - 2 * areaGap - rowHeight - typing;
  int lineWidth = outputWidth;
  int side = 0; // of the graph
  if (parts.hasGraph) {
    outputHeight = 3 * units.row;
    const int across = inner - columnWidth;
    // The four gaps stand above and below the graph, below the output and at the bottom; the row
    // brings its own.
    const int down = height - 3 * units.row - 4 * areaGap - rowHeight - typing;
    side = std::max(std::min(across, down), 0);
    // The square takes the shorter way and the rest is given away. With 614 across and 432 down
    // the side is 432, and the list column grows by 182. With more room down than across, the
    // output pane gets the surplus height instead.
    if (down < across && parts.hasInput) columnWidth += across - side;
    if (down > across) outputHeight += down - side;
    outputWidth = lineWidth = inner;
    listHeight = side;
  }

  AreaPlaces places;
  places.rowWidth = outputWidth;
  int y = areaGap + rowHeight;
  if (parts.hasGraph) {
    places.graph = {areaGap, y, side, side};
    y += side + areaGap;
  }
  // A very small window would give negative sizes; they become 0.
  places.output = {areaGap, y, std::max(outputWidth, 0), std::max(outputHeight, 0)};
  if (!parts.hasInput) return places;
  y += places.output.height() + areaGap;
  places.prompt = {areaGap, y, lineWidth, promptHeight(units)};
  places.line = {areaGap, y + promptHeight(units), lineWidth, lineHeight(units)};

  const int left = (parts.hasGraph ? side : outputWidth) + 2 * areaGap;
  places.firstKey = {left, areaGap, keyWidth(units), units.row};
  const int listLeft = left + 2 * (keyWidth(units) + areaGap);
  // Takes keys and gaps off the column again, which leaves the list its usual width plus what the
  // graph did not use.
  const int grown = columnWidth - 2 * keyWidth(units) - 3 * areaGap;
  places.list = {listLeft, areaGap, grown, listHeight};
  return places;
}

QSize sizeForGraph(const AreaParts& parts, QSize desktop) {
  const Units& units = parts.units;
  int beside = 2 * areaGap, above = static_cast<int>(4.2 * units.row + 21);
  if (parts.hasInput) {
    beside = listWidth(units) + 2 * keyWidth(units) + 3 * areaGap;
    above += promptHeight(units) + lineHeight(units) + areaGap;
  }
  // On a desktop of 1920 by 1080 with no command input and rows of 20, 14 goes beside and 105
  // above. That would allow 955, but 70 percent of the height, 756, is the smallest limit and
  // wins.
  const int side = std::min({std::min(desktop.width() - beside, desktop.height() - above) - 20,
                             static_cast<int>(0.7 * desktop.width()), static_cast<int>(0.7 * desktop.height())});
  // The width does not fall below the present one, while the height follows the graph alone.
  return {std::max(beside + side, parts.client.width()), above + side};
}
