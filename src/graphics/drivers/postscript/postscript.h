// postscript.h
//
// The PostScript driver, device 90: a picture becomes an Encapsulated PostScript file.
//
//     %!PS-Adobe-2.0 EPSF-1.2            prolog.cpp: comments, and short procedures for all that follows
//     ...
//     %%EndProlog
//     %%Page: ? 1
//     PgSta                              origin at the corner of the printable area, unit 1/300 inch
//     0 SlC 0 SlJ 2.613 SmL
//     0 Gv                               lines.cpp: grey (or RGB), dashes, width; only when they change
//     636.7 69.1 ZpS                     a path begins
//     1 0 -2095.9 ... 2095.9 0 4 ZpV     1: draw it now. Its steps, the last one first, and their number
//     (Heave)0 1068 2200.5 GtX           text.cpp
//     PgEnd
//     %%Trailer
//     Zp$End Zp$Ps restore
//     %%BoundingBox: 36 118 540 623
//     %%Pages: 1
//
// Options: 1 file, 2 = 1 no "showpage", 3 = 1 colours, 4 paper (0 A4, 1 A4 upright, 2 A3, 3 A3 upright), 5 pixels per inch of
// patterns and images, 6 and 7 width and height of the paper in mm, 8 and 9 margins in mm.

#pragma once

#include "graphics/drivers/colours.h"
#include "graphics/drivers/pathdriver.h"
#include "graphics/drivers/plottext.h"

#include <array>
#include <initializer_list>
#include <string>
#include <vector>

class Postscript : public PathDriver<Point> {
private:
  // ---- postscript.cpp: the device and its pages
  void open(ControlOrder& order) override;
  void capabilities(ControlOrder& order) override;
  void flush() override;
  void handle(const PictureOrder& order) override;
  void beginPicture();
  void beginPage();
  void endPicture();
  void endDocument();
  void writeTrailer();

  // ---- prolog.cpp
  void writeProlog();

  // ---- lines.cpp
  void move(Point to) override;
  void draw(Point to) override;
  Point rounded(Point point) const override; // to tenths
  bool dotted() const override { return wanted_.lineType == 2; }
  void writePath(bool stroke) override;
  void finish() override;
  void setColour(int index);
  void setLineType(int type);
  void setLineWidth(float width, float tolerance);
  void setDash(float scale);
  void writeColour();
  void writeLineType();
  void writeLineWidth();
  void marker(int type) override;
  void arc(bool clockwise) override;

  // ---- areas.cpp
  void area(int style) override;
  void fill();
  void definePattern(const PictureOrder& order);
  void writePattern(int index);
  void setColourTable(const PictureOrder& order);
  void imageStart(const PictureOrder& order);
  void imageRow(const PictureOrder& order);
  void imageEnd();
  void writePixels(std::span<const Word> indices);
  void writeByte(int value);

  // ---- text.cpp
  void text(const std::string& characters) override;
  void defineFont(int font);
  void selectFont(float width, float height, float slant);
  void writeString(const std::string& characters);

  PlotText& number(int value) { return out_.integer(value).put(' '); }
  PlotText& numbers(int decimals, std::initializer_list<float> values) {
    for (const float value : values) out_.real(value, decimals).put(' ');
    return out_;
  }
  int grey(int index) const; // 0 to 25500

  int fontNumber() const { return picture_.fontOf(20); }

  PlotText out_;
  ColourTable colours_;
  int pages_ = 0;
  Bounds drawn_; // all pages

  struct Sheet {
    bool landscape = true;
    bool colour = false;
    bool showpage = true;
    int marginX = 20; // points
    int marginY = 25;
    int width = 0; // of the printable area, in points, along the drawing's x axis
    int height = 0;
    float pixel = 2; // side of a pixel of patterns and images
  };
  Sheet sheet_;

  // What lines look like: as wanted, and as last written on the page.
  struct Attributes {
    int colour = 1;
    int lineType = 1;
    float width = 1.5f;
    float dash = 1;
  };
  static constexpr Attributes unknown{-1, 999, -1, -1};
  Attributes wanted_;
  Attributes written_ = unknown;
  float markerSize_ = 14.7f;

  bool strokePending_ = false;  // an arc waits for its stroke
  bool contextPending_ = false; // image rows have been written, their context is still open

  // ---- Areas
  struct Pattern {
    int width = 0;
    int height = 0;
    std::vector<Word> cells; // colour indices, row by row
    bool goesOn = false;     // its definition is not complete
    bool written = false;    // on this page
  };
  Bounds polygon_;
  std::array<Pattern, 5> patterns_; // styles 3 to 7
  bool imageOpen_ = false;
  int imageWidth_ = 0;
  int contextPixels_ = 0;

  // ---- Texts
  struct FontUse {
    int font = -1;
    float width = 0;
    float height = 0;
    float slant = 0;
  };
  std::array<bool, 20> defined_{}; // fonts known on this page
  FontUse selected_;               // on this page
  float textAngle_ = 0;            // of the last text
};
