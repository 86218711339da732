// hpgl2.h
//
// The HP-GL/2 driver, device 93: plots for printers that know PCL 5, and for raster plotters.
//
//     ESC E ESC &l26a1o1h0E ESC *p0x0Y ESC *c7752x5285y0T ESC %0B        PCL: A4, lying, the plot's frame, over to HP-GL/2
//     IN TR0 AC ; DT BEL                                                hpgl2.cpp
//     PA1380,250 PE7 ... ;                                              lines, in the short form of polylines
//     SI.2,.3 DI127.0,.0 LB Heave BEL                                   a label
//     ESC %0A ESC E                                                     back to PCL
//
// (without the blanks). A unit is 1/40 mm; the shorter side of the paper is that of the kernel's unit square.
//
// Options: integer 1 the file, 2 not 0 for the second paper tray, 3 not 0 for plain HP-GL/2, 4 the paper, 5 the kind of
// device (Mode), 6 and 7 width and height of the paper in mm, 8 not 0 to turn the plot.

#pragma once

#include "graphics/drivers/colours.h"
#include "graphics/drivers/hpgl/hpgltext.h"
#include "graphics/drivers/plotdriver.h"

#include <array>
#include <string>

class Hpgl2 : public PlotDriver {
private:
  enum Mode { greys, colours, pens, otherColours };

  // ---- hpgl2.cpp: the device, its pages and colours
  void open(ControlOrder& order) override;
  void capabilities(ControlOrder& order) override;
  void flush() override { out_.flush(); }
  void handle(const PictureOrder& order) override;
  void beginPicture();
  void endPicture();
  void endPage(bool last);
  void setColours(const PictureOrder& order);
  void definePattern(const PictureOrder& order);
  void selectPen(int number);

  int highestPen() const { return mode_ == greys ? 1 : mode_ == pens ? 7 : 255; }

  // ---- hpgl2drawing.cpp
  void endPolyline();                          // comes before any command but its own points:
  HpglText& command(std::string_view letters); // does it
  void writePoint(PlotterPoint to, bool draw);
  void writeAttributes();
  void writeLineType();
  void writeStart(); // goes to where a line or label begins, unless the pen is there
  void move(Point to) override;
  void draw(Point to) override;
  void arc(bool clockwise) override;
  void marker(int type) override;
  void area(int style) override;
  void endArea();
  void text(const std::string& characters) override;

  HpglText out_;

  // ---- The device
  Mode mode_ = greys;
  bool printer_ = true; // PCL around the plot
  bool turned_ = false;
  Point paper_;
  std::array<int, 256> grey_{}; // of each pen, in per cent of black

  // ---- The pen
  enum class Pending { nothing, labelEnd, move };
  Point last_;                         // the current point
  Pending pending_ = Pending::nothing; // what keeps the pen from being there
  PlotterPoint written_;               // where the pen is
  bool absolute_ = true;               // but it is not known: the next point must be an absolute one
  bool polyline_ = false;
  bool down_ = false;

  // ---- Attributes: as asked for, and as the file has them
  struct Attributes {
    int pen = -1;
    int lineType = -1;
    float dash = -1;
    float width = -1;
  };
  Attributes wanted_;
  Attributes known_;
  int fillPen_ = 1;
  float markerSize_ = 80;

  struct Fill { // values of the command FT
    int kind = 0;
    int value = 0;
    friend bool operator==(Fill, Fill) = default;
  };
  bool areaOpen_ = false;
  bool outlineOpen_ = false;
  int penAfterArea_ = -1; // -1: the same
  Fill knownFill_;
  bool patternGoesOn_ = false;

  struct Font {
    int symbols = -1;
    int typeface = -1;
    int weight = -1;
    int posture = -1;
    int spacing = 1;
    friend bool operator==(const Font&, const Font&) = default;
  };
  Font knownFont_;
  LabelLook look_{0.0005f};
};
