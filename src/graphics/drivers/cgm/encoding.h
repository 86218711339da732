// encoding.h
//
// How a metafile's elements look in the file. ISO 8632 has three ways to write the same ones:
//
//     binary     a word with class, number and length, then the values:  54 5F 00 62 00 02 FF 00 00 ...
//     character  printable bytes, 5 or 6 bits in each: for mail and old networks
//     clear text names and figures, one to a line, for people:
//
//          LineColr
//              3
//          ;
//
// The driver says what to write, the encoding how:
//
//     file.begin(Element::lineColour);
//     file.integer(3);
//     file.end();

#pragma once

#include "graphics/drivers/colours.h"
#include "graphics/drivers/page.h"

#include <memory>
#include <span>
#include <string_view>
#include <vector>

// 100 x class + number, as the standard counts them.
enum class Element {
  beginMetafile = 1,
  endMetafile = 2,
  beginPicture = 3,
  beginPictureBody = 4,
  endPicture = 5,
  metafileVersion = 101,
  metafileDescription = 102,
  vdcType = 103,
  integerPrecision = 104,
  realPrecision = 105,
  indexPrecision = 106,
  colourPrecision = 107,
  colourIndexPrecision = 108,
  maximumColourIndex = 109,
  colourValueExtent = 110,
  elementList = 111,
  defaultsReplacement = 112,
  characterSetList = 114,
  scalingMode = 201,
  markerSizeMode = 204,
  vdcExtent = 206,
  backgroundColour = 207,
  vdcRealPrecision = 302,
  polyline = 401,
  polymarker = 403,
  text = 404,
  polygon = 407,
  cellArray = 409,
  circle = 412,
  arcCentre = 415,
  lineType = 502,
  lineWidth = 503,
  lineColour = 504,
  markerType = 506,
  markerSize = 507,
  markerColour = 508,
  textFont = 510,
  textPrecision = 511,
  characterExpansion = 512,
  characterSpacing = 513,
  textColour = 514,
  characterHeight = 515,
  characterOrientation = 516,
  characterSet = 519,
  interiorStyle = 522,
  fillColour = 523,
  hatchIndex = 524,
  patternIndex = 525,
  patternTable = 532,
  patternSize = 533,
  colourTable = 534,
};

class Encoding {
public:
  virtual ~Encoding() = default;

  virtual void begin(Element element) = 0;
  virtual void end() = 0;

  // Elements in between become the metafile's defaults.
  virtual void beginDefaults() = 0;
  virtual void endDefaults() = 0;

  virtual void integer(int value) = 0;
  virtual void integers(std::span<const int> values) = 0;
  virtual void real(float value) = 0;
  virtual void point(Point point) = 0;
  virtual void points(std::span<const Point> points) = 0; // those of a line or polygon
  virtual void colour(Rgb colour) = 0;
  virtual void string(std::string_view text) = 0;
  virtual void choice(int value, std::string_view word) = 0; // one of several, with the name it has in clear text

  // Where the encodings do not only write in their own way, but something of their own:
  virtual void precision(Element of) = 0;  // the values of an element that tells how exact numbers are
  virtual void elementList() = 0;          // its values: all elements for drawing
  virtual void scale(float factor) = 0;    // the factor of scalingMode
  virtual void listFormat(Element of) = 0; // comes before the colours of a table, a pattern or a cell array
};

// 2 character, 3 binary, 4 clear text; any other number is 2. The output is the descriptor of a file, for clear text the unit
// of a formatted one.
std::unique_ptr<Encoding> makeEncoding(int mode, int output);
