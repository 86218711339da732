// cgm.h
//
// The CGM driver, device 35: Computer Graphics Metafiles (ISO 8632), which go into reports and are edited there.
//
//     BEGIN METAFILE "CGM Fri Mar  7 14:07:59 2014"                     cgm.cpp
//       what numbers look like, defaults, eight colours
//       BEGIN PICTURE "PICTURE 001"                                     one for each page
//         BACKGROUND COLOUR, SCALING MODE metric
//       BEGIN PICTURE BODY
//         COLOUR TABLE, LINE COLOUR, POLYLINE, TEXT ...                 drawing.cpp
//       END PICTURE
//     END METAFILE
//
// encoding.h writes these elements in one of three ways.
//
// Coordinates are centimetres from the lower left corner of the page; its shorter side is that of the kernel's unit square.
//
// Options: integer 1 the output (encoding.h), 2 above 0 when width and height are centimetres (else hundredths of a unit
// without a length), 3 the encoding, 4 and 5 resolution of images in x and y, 6 and 7 width and height (negative: the page's
// size is not told), 8 not 0 for black on white.
//
// A reader forgets patterns and attributes at the end of each picture. Patterns, which the kernel defines only once, are written
// again in the next one. Attributes begin there at their defaults; but the first use of a colour or line width always tells it,
// because readers differ about those: some show white lines on white paper, or lines too thin to be dotted. (Colour tables
// come with each plot.)

#pragma once

#include "graphics/drivers/cgm/encoding.h"
#include "graphics/drivers/plotdriver.h"

#include <array>
#include <map>
#include <string>
#include <vector>

class Cgm : public PlotDriver {
private:
  // ---- cgm.cpp: the device, its pictures and tables
  void open(ControlOrder& order) override;
  void capabilities(ControlOrder& order) override;
  void flush() override { finishLine(); }
  void handle(const PictureOrder& order) override;
  void writeHeader();
  void beginPage();
  void endPage();
  void endForNow();
  void setColours(const PictureOrder& order);
  void writeColours(int first, const std::vector<Rgb>& colours);
  void definePattern(const PictureOrder& order);
  void writePattern(int index, int columns, int rows, const std::vector<int>& cells);
  void writeElement(Element element);
  void writeElement(Element element, int value);

  // ---- drawing.cpp
  void move(Point to) override;
  void draw(Point to) override;
  // Writes the line that is being collected; comes before anything else, and before a change of its looks.
  void finishLine();
  void arc(bool clockwise) override;
  void marker(int type) override;
  void area(int style) override;
  void selectStyle(int style);
  void selectOwnPattern(int style);
  void selectPattern(int index, int columns, int rows);
  void imageRow(const PictureOrder& order);
  void text(const std::string& characters) override;

  // Attributes: written only when they change.
  bool isNew(Element attribute, int value);
  void set(Element attribute, int value);
  void set(Element attribute, float value, float tolerance);
  void setInterior(int style);
  void setLineAttributes();

  int descriptor_ = -1; // of the file; none in clear text
  std::unique_ptr<Encoding> file_;

  // ---- The page
  bool metric_ = false;
  bool sizeIsTold_ = true;
  Point size_{1, 1};
  Point pixels_{512, 512}; // in the unit square
  Point pixel_;            // size of one
  int firstCharacterSet_ = 2;
  int pages_ = 0;
  bool pageOpen_ = false;

  // ---- Tables
  struct Pattern {
    int columns = 0;
    int rows = 0;
    std::vector<int> cells;
  };
  Rgb background_;
  std::map<int, Pattern> patterns_;   // that orders have defined, by style: 3 to 10
  bool patternGoesOn_ = false;        // the next order has more cells of the same one
  std::array<int, 24> ownPatterns_{}; // the colours in which the driver's own ones are defined in this picture

  // ---- Attributes: as asked for, and as the file has them
  int colour_ = 1;
  int lineType_ = 1;
  float lineWidth_ = 1;
  float markerSize_ = 0;
  std::map<Element, int> written_;
  std::map<Element, float> writtenReals_;
  std::array<float, 4> orientation_{}; // up and along the baseline
  Point patternSize_{-1, -1};

  // ---- Lines and areas that are being collected
  Point last_;
  std::vector<Point> line_;
  int areaStyle_ = 0; // 0: there is no area
  std::vector<Point> outline_;
};
