// svg.h
//
// The SVG driver, device 95: each page becomes an SVG 1.1 document that browsers show, one behind the other in the file.
// Whoever wants a file for each page opens the device anew.
//
//     <?xml version="1.0" standalone="no"?>
//     <!DOCTYPE svg ...>
//     <svg width="297mm" height="210mm" ... viewBox="0 0 11584 8191" ...>      svg.cpp
//     <title>ZORP-F SVG</title>
//     <rect x="0" y="0" width="11584" height="8191" fill="#ffffff" />
//     <g id="1" stroke-width="7.8">                                            a picture
//     <path fill="none" stroke="#000000" d="M819 7372l3277 -3277" />           lines.cpp
//     <g transform="translate(5792,1638) rotate(-90)" >                        text.cpp
//     <text x="0" y="0" font-family="Arial, Helvetica"
//     ...
//     </g>
//     </svg>
//
// The shorter side of the page has 8191 units. y runs downwards in the file, upwards everywhere in the driver.
//
// Options: integer 1 a file that is open, 2 colour index of the background (negative: none), 5 size of pattern tiles in
// tenths of a millimetre, 6 and 7 width and height of the page in mm, text 2 title.

#pragma once

#include "graphics/drivers/colours.h"
#include "graphics/drivers/pathdriver.h"
#include "graphics/drivers/plottext.h"

#include <set>
#include <string>
#include <vector>

struct Pixel { // a point in whole units
  int x = 0;
  int y = 0;
  friend bool operator==(Pixel, Pixel) = default;
};

class Svg : public PathDriver<Pixel> {
public:
  void control(ControlOrder& order) override;

private:
  // ---- svg.cpp: the device and its pages
  void open(ControlOrder& order) override;
  void capabilities(ControlOrder& order) override;
  void flush() override;
  void handle(const PictureOrder& order) override;
  void beginPicture(int identifier);
  void beginDocument();
  void endDocument();

  // ---- lines.cpp
  Pixel rounded(Point point) const override;
  bool dotted() const override { return lineType_ == 2; }
  void draw(Point to) override;
  void writePath(bool close) override;
  void finish() override; // closes the element that is open
  void setColour(int index);
  void setLineType(int type);
  void setLineWidth(float width, float tolerance);
  void setDash(float scale);
  void arc(bool clockwise) override;

  // ---- areas.cpp
  void marker(int type) override;
  void area(int style) override;
  void writeAreaHead();
  void writePattern();
  void writeGradient();

  // ---- text.cpp
  void text(const std::string& characters) override;
  void openText(const TextPlace& place, float advance);
  void writeCharacter(unsigned char code); // escaped
  void writeReference(unsigned char code);
  float widthFactor() const; // of the font

  PlotText& writeColour(int index);     // "#00ff00", in quotation marks
  PlotText& writeOpenColour(int index); // the same without the last one
  PlotText& writePoint(Pixel point);    // x y

  int fontNumber() const { return picture_.fontOf(20); }

  PlotText out_;
  ColourTable colours_;

  // ---- Pages
  int descriptor_ = 1;
  std::string title_;
  int widthMm_ = 150;
  int heightMm_ = 150;
  int width_ = 8191; // in units
  int height_ = 8191;
  float millimetre_ = 1; // in units
  int background_ = 0;
  bool documentOpen_ = false;
  bool pagePending_ = true;   // the next picture begins a document
  std::set<int> definitions_; // styles that the document has defined

  // ---- Attributes
  float usualWidth_ = 1;
  float lineWidth_ = 1;
  int colour_ = 1;
  int lineType_ = 1;
  float dash_ = 1;
  float markerSize_ = 0;
  float tile_ = 0; // side of a pattern's tile

  // ---- The element that is open
  bool arcOpen_ = false;  // the element ends with an arc, and waits for its end
  bool textOpen_ = false; // the same for a text
  int fill_ = 0;          // style_, also while the area is written

  // ---- Texts
  struct TextLook {
    float angle = 0;
    float slant = 0;
    float aspect = 1;
    float size = 0;
    float glyphWidth = 0.7f;
    int font = 0;
    bool alike(const TextLook& other) const;
  };
  TextLook look_; // of the open text
};
