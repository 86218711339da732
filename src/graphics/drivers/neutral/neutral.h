// neutral.h
//
// The neutral plot file, device 13: pen movements, to be plotted later on any device.
//
// The file is a row of binary records (support/utilities/files.h), each of 200 reals. Together they hold triples (x, y,
// code); a triple may begin in one record and end in the next.
//
//     code    x        y
//      6      0        unit      begin of the plot
//      3      x        y         go there with the pen up         x, y in centimetres from the lower left corner
//      2      x        y         draw a line there
//     12      colour   0         take the pen of that colour, 1 to 7
//     16      0        0         new page
//    999      0        0         end of the plot; the record is filled with zeros
//
// Two end records follow, with the values -1, -2 ... -200.
//
// The pen draws all there is: the driver breaks lines into dashes, markers and letters into strokes. Options: 1 unit, on
// which an unformatted file is open.

#pragma once

#include "graphics/drivers/plotdriver.h"

#include <array>
#include <string>

class NeutralFile {
public:
  void begin(int unit);
  void plot(Point point, int code);
  void end();
  void endForNow(); // the file is complete; what is plotted next takes the place of the end

private:
  void put(float value);

  static constexpr std::size_t recordLength = 200;
  std::array<float, recordLength> record_{};
  std::size_t used_ = 0;
  int unit_ = 0;
};

class Neutral : public PlotDriver {
public:
  void release() override;

private:
  enum Code { drawTo = 2, moveTo = 3, newPen = 12, newPage = 16 };

  void open(ControlOrder& order) override;
  void capabilities(ControlOrder& order) override;
  bool isOpen() const override { return isOpen_; }
  void handle(const PictureOrder& order) override;

  void announce(); // a new page or pen, before anything is drawn with it
  void plot(Point point, Code code);
  void move(Point to) override;
  void draw(Point to) override;
  void drawDashes(Point to);
  void arc(bool clockwise) override;
  void marker(int type) override;
  void text(const std::string& characters) override;
  void setColour(int colour);

  NeutralFile file_;
  bool isOpen_ = false;
  Point last_;
  bool penUp_ = true; // the pen is not at the current point yet
  bool pagePending_ = false;
  bool penPending_ = false;
  int colour_ = 1;
  int lineType_ = 1;
  float halfMarker_ = 0.1f;

  // Where the pattern of a dashed line stands
  std::size_t dash_ = 0;
  float dashLeft_ = 0;
  int dashType_ = 0; // 0: it begins anew
};
