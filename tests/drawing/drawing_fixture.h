// drawing_fixture.h
//
// The drawing library on a new database, with a graph "TEST" that is drawn into the PostScript file HULL.PS. The
// device writes the characters, so the texts of a picture can be read there.

#pragma once

#include "database/settings_fixture.h"
#include "drawing/curves.h"
#include "drawing/drawing.h"
#include "drawing/graph.h"
#include "drawing/state.h"
#include "graphics/drivers/drivers.h"
#include "graphics/kernel/devices.h"
#include "support/utilities/files.h"
#include "tools/plotpages.h"
#include "tools/texts.h"

#include <functional>
#include <string>
#include <vector>

using Values = std::vector<float>;

class Drawing : public Settings {
protected:
  Drawing() {
    drawing::library() = {};
    installFileDrivers();
    EXPECT_EQ(defaults(), 0);
    DACHIC("DISP DESTINA", 2);
    DACHIC("PLOT DEVICE", 90);
    DACHIC("DRAW CHARACT", 0);
    EXPECT_EQ(DWINIT("QUARNELO", "6.4-02", "TORVA PROG VERS DATE", 18), 0);
    EXPECT_EQ(DWNDIS("GRAPH", "TEST"), 0);
  }
  ~Drawing() override {
    told([] { DWEXIT(); });
    closeAllUnits();
  }

  // Draws a picture of the graph that `fill` describes, and keeps what the user is told. The status is that of
  // DWDGRA, or else that of DWEDRW.
  int draw(const std::function<void()>& fill) {
    DWKCUR();
    DWKVEC();
    int status = -1;
    messages = told([&] {
      DWIDIS("GRAPH", "TEST");
      DWRSET();
      if (DWBDRW() != 0) return;
      EXPECT_EQ(DWBDIS("GRAPH", "TEST"), 0);
      fill();
      status = DWDGRA();
      EXPECT_EQ(DWEDIS(), 0);
      if (const int end = DWEDRW(); status == 0) status = end;
    });
    return status;
  }

  // The texts of the last picture in the file.
  static std::vector<std::string> texts(const std::string& file = "HULL.PS") { return plotPages(file).back(); }

  // In how many of them the part stands.
  static int timesDrawn(std::string_view part) {
    int found = 0;
    for (const std::string& text : texts()) found += contains(text, part);
    return found;
  }

  static std::string numbers() { return numbersOf(texts()); }

  std::string messages;
};
