// areaplaces.h
//
// Where the parts of the main window stand.
//
//     [buttons of the row ................................]  [..] [#]   [list of]
//     +-- graph, once one was drawn -----------------------+  [//] [;]   [what   ]
//     |                                                    |  [?]  [??]  [can be ]
//     +-- output pane -------------------------------------+  [@]  [@1]  [typed  ]
//     prompt
//     command line
//
// The prompt, the command line and what stands at the right are there while command input is on. A graph gets a square
// of its own; what it leaves goes to the list, or to the output pane.

#pragma once

#include "windows/units.h"

#include <QRect>
#include <QSize>

struct AreaParts {
  QSize client; // of the window, below the menu bar
  Units units;
  QSize button{23, 23};  // one of the row
  bool hasRow = true;    // any button is shown
  bool hasInput = false; // command input is on
  bool hasGraph = false;
};

struct AreaPlaces {
  QRect graph, output, prompt, line, list;
  int rowWidth = 0; // buttons of the row that end beyond it are hidden
  QRect firstKey;   // of the eight line-mode buttons, which stand two by two
  QRect key(int row, int column) const;
};

inline constexpr int areaGap = 7;

AreaPlaces placeArea(const AreaParts& parts);

// How large the window must be for its first graph: the largest square that leaves 30 percent of the desktop.
QSize sizeForGraph(const AreaParts& parts, QSize desktop);
