// penplotter.h
//
// The driver for pen plotters, devices 4, 9, 18, 80 and 83: they draw with real pens, a sheet at a time.
//
//     ESC.( ESC.I30;;17: ESC.N;19;: ESC.M;0;10:       plotter on, how to talk with it          penplotter.cpp
//     DF AP7 CA5 DT BEL VS; CV0;
//     SP1 PA1000,500 LT PD PR200,0,0,200              a pen, a move, lines from point to point    pendrawing.cpp
//     PU; SP PG; ESC.)                                paper out, plotter off
//
// (without the blanks). A unit is 1/40 mm.
//
// Usually the output is a file, which somebody sends to the plotter. With integer option 3 = 0 the plotter itself is at the
// other end of the line: then it is asked for its paper and whether it is ready, and waits for the operator to change pens
// and paper. When nobody answers there, it is a file after all.
//
// Options: integer 1 the file or line, 3 not 0 for a file, 4 the paper, 5 the model of the large plotters, 6 not 0 for dashes
// that follow the paper's size.

#pragma once

#include "graphics/drivers/hpgl/hpgltext.h"
#include "graphics/drivers/plotdriver.h"

#include <string>
#include <vector>

class PenPlotter : public PlotDriver {
public:
  int order(const graphics::Order& raw) override;
  void release() override;

private:
  // ---- penplotter.cpp: the device, its paper and pens
  void open(ControlOrder& order) override;
  void selectModel(int device, int wanted);
  void capabilities(ControlOrder& order) override;
  void flush() override;
  void handle(const PictureOrder& order) override;
  void switchPlotter(bool on);
  void wait() const; // half a second, for a plotter
  std::string ask(std::string_view question);
  void waitUntil(bool (*reached)(int status), std::string_view question); // whose answer is the status
  void measurePaper();
  void wake(); // before anything is drawn: plotter on, with paper and pen
  void changePage();
  void changePen();
  void waitForOperator();
  void beginPicture();
  void endPicture();

  bool isSmall() const { return model_ <= 7475; }
  bool isLarge() const { return model_ >= 7580; }
  bool drawsArcs() const { return model_ > 7470 || (model_ == 7440 && enhanced_); }

  // ---- pendrawing.cpp
  HpglText& command(std::string_view letters); // ends a list of points
  void writePoint(PlotterPoint to, bool draw);
  void writeLineType();
  void move(Point to) override;
  void draw(Point to) override;
  void arc(bool clockwise) override;
  void marker(int type) override;
  int highestMarker() const override { return isSmall() ? 8 : 14; }
  void strokeMarker(int type);
  void text(const std::string& characters) override;
  int characterSetNumber() const; // as the plotter counts them

  HpglText out_;

  // ---- The device
  int descriptor_ = 1;
  int model_ = 0;
  int pens_ = 0;
  int paperCode_ = 0;
  bool toFile_ = true;
  bool enhanced_ = false;  // a 7440 with its extension
  bool rollPaper_ = false; // only large plotters
  bool fixedDashes_ = true;
  bool on_ = false;
  bool pictureOpen_ = false;
  Point paper_{1, 1};    // its sides
  float dashLength_ = 2; // per cent of the paper's diagonal

  // ---- Pen and paper
  bool attributesChanged_ = false;
  bool pageChanged_ = false;
  bool penChanged_ = false;
  bool manualChange_ = false; // the operator of a 7470 must change pens
  int pen_ = 1;
  int knownPen_ = -1;

  enum class Pending { nothing, labelEnd, move };
  enum class Next { absolute, first, following }; // how the next point is written: the last two are relative
  Point last_;                                    // the current point
  Pending pending_ = Pending::nothing;            // what keeps the pen from being there
  PlotterPoint written_;                          // where the pen is
  Next next_ = Next::absolute;
  bool down_ = false;

  // ---- Attributes
  int lineType_ = 1;
  int knownLineType_ = -1;
  float dash_ = 1;
  float knownDash_ = 1;
  float markerSize_ = 80; // in units; from the 7550 on in centimetres
  int knownCharacterSet_ = -1;
  bool markerSet_ = false; // markers are characters of a set of their own, which is selected
  LabelLook look_{0.01f};
};
