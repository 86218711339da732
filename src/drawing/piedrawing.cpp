// Pies: a graph may show several, in up to four rows.

#include "drawing/state.h"

#include "graphics/kernel/draw.h"
#include "graphics/plot/plotting.h"
#include "support/messages/messages.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>

namespace drawing {

namespace {

// Draws one pie of the selected graph in its share of the box. DWWPIE counts the graph's drawable
// pies to find the cell, checks values and labels, defines the pie, writes the legend and has
// drawSegments draw the segments. Bad data makes it reject the curve before any segment is drawn.
// Larger pies are cut to this number of segments.
constexpr int mostSegments = 30;

// Where pie number `index` (from 0) of `count` stands: its cell, and how far an incomplete last row is moved to the
// middle.
struct Cell {
  int columns = 1;
  int rows = 1;
  int column = 0;
  int row = 0;
  float shift = 0; // cells
};

Cell cellOf(int index, int count) {
  Cell cell;
  // Keeps the rows to four at most: 5 pies stand in 3 columns and 2 rows, 10 in 3 and 4, 17 in 5
  // and 4.
  cell.columns = count == 1 ? 1 : count <= 4 ? 2 : count <= 9 ? 3 : (count + 3) / 4;
  cell.rows = (count + cell.columns - 1) / cell.columns;
  cell.column = index % cell.columns;
  cell.row = index / cell.columns;
  const int inLastRow = count - (cell.rows - 1) * cell.columns;
  // With 5 pies the last row has 2 in 3 columns and moves by half a cell. A full row gives 0.
  if (cell.row == cell.rows - 1) cell.shift = static_cast<float>(cell.columns - inLastRow) / 2;
  return cell;
}

void setLabels(const Graph& graph) {
  PIESET("DEFAULT");
  PIESET("PRE  "); // a blank between name and number
  PIESET("DATA", {0});
  PIESET("PERCENT", {graph.labelsVisible && graph.labelsWithValue ? 1 : 0});
  PIESET("INSIDE", {graph.labelPosition});
  PIESET("ROTATE", {graph.labelOrientation});
  for (const std::string_view part : {"OUTLINE", "FRAMECOL", "TEXTCOL"}) PIESET(part, {foreground});
}

void drawSegments(const Graph& graph, std::span<const std::string> labels, int count, int fill, float explosion) {
  // Only the labels of drawn segments are searched, as there may be more of them than count. 0
  // matches no segment, since these are numbered from 1.
  const int exploded = labels.empty() || graph.explodedSegment.empty()
                           ? 0
                           : KEYFND(graph.explodedSegment, labels.first(static_cast<std::size_t>(count)));
  for (int segment = 1; segment <= count; segment++) {
    DWWSCO(-segment, -1);
    const bool moved = segment == exploded;
    PIESET("EXPLODE", {moved ? 1 : 0}, {moved ? explosion : 0});
    const std::string label = graph.labelsVisible && !labels.empty()
                                  ? escaped(cut(labels[static_cast<std::size_t>(segment) - 1], 60))
                                  : std::string();
    if (fill == solid) {
      FILSEG(segment, label, 1);
    } else if (fill == hatched) {
      HACREP(1, 0, segment % 2, 0); // every other one is hatched crosswise
      // The value grows by 15 with each segment, 30 for the first and 45 for the second, so that
      // neighbours differ.
      HACSEG(segment, label, 15.0f * static_cast<float>(segment + 1));
    } else {
      HACSEG(segment, label, -1);
    }
  }
  // Ends the crosswise hatching, which would otherwise stay on after an odd last segment.
  HACREP(1, 0, 0, 0);
}

} // namespace

// The entry must be an element of the selected graph's own list, not a copy, as it is found by
// address; its curve must exist.
void DWWPIE(GraphCurve& entry, const Rectangle& box) {
  const Graph& graph = selectedGraph();
  const Curve& curve = *findCurve(entry.curve);
  int index = 0;
  int pies = 0;
  for (const GraphCurve& other : graph.curves) {
    // Taken before the entry itself is counted, so the index is the number of pies before it.
    if (&other == &entry) index = pies;
    if (other.drawable && other.type == CurveType::pie) pies++;
  }

  std::span<const float> values = valuesOf(curve.vectors.x);
  const std::span<const std::string> labels = labelsOf(curve.vectors.label);
  // Labels may be missing altogether. The numbers are compared before the values are cut, so the
  // lists must match in full.
  if (!labels.empty() && labels.size() != values.size()) {
    MSGPUT("Number of pie segment labels does not match number of values");
    return reject(entry, "Pie number");
  }
  if (values.size() > mostSegments) {
    message(Severity::note,
            "The number of segments in a pie cannot be larger than $$\nOnly the first $$ segments will be drawn",
            mostSegments, mostSegments);
    values = values.first(mostSegments);
  }

  const float cw = library().characterWidth;
  const float ch = library().characterHeight;
  CSIZES(cw, ch);
  CFONT(selectedDisplay().font);
  const Cell cell = cellOf(index, pies);
  const float width = (box[1] - box[0]) / static_cast<float>(cell.columns);
  const float height = (box[3] - box[2]) / static_cast<float>(cell.rows);
  // The centre of the cell. The fourth of 5 pies has column 0 and shift 0.5, so it stands one cell
  // width from the left edge.
  const float x = box[0] + (static_cast<float>(cell.column) + cell.shift + 0.5f) * width;
  const float top = box[3] - static_cast<float>(cell.row) * height;
  // 0.75 for one column, 0.65 for two, 0.55 for three and 0.45 from four on.
  const float filled = 0.75f - 0.1f * static_cast<float>(std::min(cell.columns - 1, 3)); // the rest is for the labels
  const float radius = filled * 0.5f * std::min(width, height);
  // Slightly above the middle of the cell, which leaves more room below for the legend.
  const float y = top - 0.5f * height + 0.5f * radius * (1 - filled);
  setLabels(graph);
  DEFPIE(x, y, radius);
  if (!PIEDEF(values)) {
    MSGPUT("All pie segment sizes are 0.");
    return reject(entry, "Pie number");
  }
  if (!curve.legend.empty()) {
    CJUST(0.5f, 0);
    // Three characters below the pie, but not below the cell, where the next row begins.
    LINE(x, std::max(y - radius - 3 * ch, top - height), 0);
    CHARC(escaped(curve.legend));
    CJUST(0, 0);
  }
  // The curve's own filling goes first; without one it is solid with colours and hollow without.
  const int fill = entry.fill != unset ? entry.fill : library().colours ? solid : hollow;
  drawSegments(graph, labels, static_cast<int>(values.size()), fill, 0.04f / static_cast<float>(cell.rows));
}

} // namespace drawing
