/*
 * Turns the orders of a picture into the elements of a metafile and keeps its frame: header,
 * pages, colour and pattern tables. For attributes, handle just notes the values in members; the
 * functions that draw write them to the file when something needs them. Lines are collected before
 * they are written, so whatever changes their looks or writes another element calls finishLine
 * first. open comes before all else: it makes the encoding in file_, writes the header and begins
 * the first page.
 */
#include "graphics/drivers/cgm/cgm.h"

#include "base/numbers.h"
#include "graphics/kernel/plotfiles.h"
#include "graphics/kernel/texts.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <string_view>

namespace {

constexpr int highestColour = 255;
constexpr Rgb white{255, 255, 255};
constexpr Rgb black{0, 0, 0};

// The character sets 1 to 11, as ISO 2022 names them.
constexpr std::string_view characterSets = "B`GKfAYZL`H";

} // namespace

void Cgm::handle(const PictureOrder& order) {
  // finishLine writes with the attributes as they are at that moment, so the collected line goes
  // out before the new value is stored. The same value again leaves the line whole.
  const auto change = [this](auto& attribute, auto value) {
    if (attribute != value) finishLine();
    attribute = value;
  };
  switch (order.action) {
  case Action::lineType: change(lineType_, std::max(order.value, 1)); break;
  case Action::lineWidthCode: {
    // Codes up to 128 are 128ths of the usual width, 64 giving 0.5; above that they go up in
    // sixteenths, 144 giving 1 + 17 / 16 = 2.0625.
    const auto code = static_cast<float>(order.value);
    change(lineWidth_, code <= 128 ? code / 128 : 1 + (code - 127) / 16);
    break;
  }
  case Action::lineWidthTenth: change(lineWidth_, std::max(0.1f * static_cast<float>(order.value), 0.1f)); break;
  case Action::markerSize: {
    const float smallest = metric_ ? 0.3f : 0.003f;
    const float size = order.real(0) * picture_.map.unit();
    // With centimetres, a size below 0.3 / 3.1, about 0.097, becomes 0.3, zero included; 0.1 stays
    // as it is.
    markerSize_ = size < smallest / 3.1f ? smallest : size;
    break;
  }
  case Action::pattern: definePattern(order); break;
  case Action::colour: change(colour_, ColourTable::valid(order.integer(0))); break;
  case Action::colourTable: setColours(order); break;
  case Action::imageRow: imageRow(order); break;
  case Action::beginPicture:
    picture_.map.prepare();
    colour_ = lineType_ = 1;
    lineWidth_ = 1;
    break;
  case Action::endPicture: endForNow(); break;
  case Action::nextPage: beginPage(); break;
  case Action::endOfDevice:
    endPage();
    writeElement(Element::endMetafile);
    break;
  default: break;
  }
}

void Cgm::open(ControlOrder& order) {
  const auto option = [&order](std::size_t k) { return openOption(order, k); };
  constexpr int clearText = 4; // is written on a unit
  descriptor_ = option(3) == clearText ? -1 : openDescriptor(order);
  file_ = makeEncoding(option(3), openDescriptor(order));
  firstCharacterSet_ = picture_.characterSet;
  order.words[6] = 1067; // colour table, patterns of its own: styles 3 to 10

  metric_ = option(2) > 0;
  // With centimetres the sign is dropped here, as it matters for sizeIsTold_ alone, and 0 gives
  // the usual side. Otherwise 142 gives 1.42, and 0 or less the usual side.
  const auto side = [this](int given, float usual) {
    if (metric_) return given != 0 ? std::abs(static_cast<float>(given)) : usual;
    return given > 0 ? static_cast<float>(given) / 100 : usual;
  };
  size_ = {side(option(6), metric_ ? 27 : 1.42f), side(option(7), metric_ ? 19 : 1)};
  sizeIsTold_ = !metric_ || (option(6) >= 0 && option(7) >= 0);
  // A page of 27 by 19 has the unit 19, and at the usual resolution a pixel of 19 / 512 = 0.037.
  const float unit = std::min(size_.x, size_.y);
  picture_.map = PageMap(unit);

  const int across = option(4) != 0 ? option(4) : 512;
  const int upwards = option(4) != 0 && option(5) != 0 ? option(5) : across;
  pixels_ = {static_cast<float>(across), static_cast<float>(upwards)};
  pixel_ = {unit / pixels_.x, unit / pixels_.y};

  // Must be known before the header, which makes it colour 0 and its opposite colour 1.
  background_ = option(8) != 0 ? white : black;
  writeHeader();
  beginPage();
}

void Cgm::capabilities(ControlOrder& order) {
  constexpr int integers[] = {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 33, 1, 1, 4, 0, highestColour, 1, 2, 8, 0, 1, 0};
  const float unit = picture_.map.unit();
  const float reals[] = {
      size_.x / unit,
      size_.y / unit,
      10000,
      metric_ ? unit / 100 : unit, // metres
      1 / (pixels_.x + 0.1f),
      10,
      1 / (pixels_.y + 0.1f),
  };
  order.answer(integers, reals);
}

void Cgm::writeElement(Element element) {
  file_->begin(element);
  file_->end();
}

void Cgm::writeElement(Element element, int value) {
  file_->begin(element);
  file_->integer(value);
  file_->end();
}

void Cgm::writeHeader() {
  Encoding& file = *file_;
  const auto text = [&file](Element element, std::string_view words) {
    file.begin(element);
    file.string(words);
    file.end();
  };
  const auto choice = [&file](Element element, int value, std::string_view word) {
    file.begin(element);
    file.choice(value, word);
    file.end();
  };
  const auto precision = [&file](Element element) {
    file.begin(element);
    file.precision(element);
    file.end();
  };
  text(Element::beginMetafile, "CGM " + ZPCRTX(5));
  writeElement(Element::metafileVersion, 1);
  text(Element::metafileDescription, "ZORP-F: CGM driver 1994-06");
  choice(Element::vdcType, 1, "REAL");
  for (const Element element : {Element::integerPrecision, Element::realPrecision, Element::indexPrecision,
                                Element::colourPrecision, Element::colourIndexPrecision})
    precision(element);
  writeElement(Element::maximumColourIndex, highestColour);
  file.begin(Element::colourValueExtent);
  file.colour(black);
  file.colour(white);
  file.end();
  file.begin(Element::elementList);
  file.elementList();
  file.end();
  file.begin(Element::characterSetList);
  // A set's place in this list, counted from 1, is the number by which the characterSet element
  // refers to it later.
  for (const char name : characterSets) {
    file.choice(0, "STD94");
    file.string({&name, 1});
  }
  file.end();

  file.beginDefaults();
  precision(Element::vdcRealPrecision);
  choice(Element::markerSizeMode, 0, "ABS");
  if (sizeIsTold_) {
    file.begin(Element::vdcExtent);
    file.point({0, 0});
    file.point(size_);
    file.end();
  }
  choice(Element::textPrecision, 2, "STROKE");
  if (firstCharacterSet_ != 1) writeElement(Element::characterSet, firstCharacterSet_);
  const ColourTable usual;
  std::vector<Rgb> colours{background_, background_ == white ? black : white};
  for (int index = 2; index < 8; index++) colours.push_back(usual[index]);
  writeColours(0, colours);
  file.endDefaults();
}

// ---- Pages

void Cgm::beginPage() {
  // Comes before the resets below: a line still being collected belongs to the old page and is
  // compared with what that page has been told.
  endPage();
  // What a reader assumes when a picture begins, so these are written only once they differ.
  // Colours, line width, marker size and character height are absent, hence their first use writes
  // them.
  written_ = {{Element::lineType, 1},      {Element::markerType, 3},
              {Element::textFont, 1},      {Element::characterSet, firstCharacterSet_},
              {Element::interiorStyle, 0}, {Element::hatchIndex, 1},
              {Element::patternIndex, 1}};
  writtenReals_ = {{Element::characterSpacing, 0.0f}, {Element::characterExpansion, 1.0f}};
  orientation_ = {0, 1, 1, 0};
  patternSize_ = {-1, -1};
  // 0 means not defined yet: two different colours give 8 x clear + set of at least 1.
  ownPatterns_ = {};

  file_->begin(Element::beginPicture);
  file_->string("PICTURE " + zeroField(++pages_, 3));
  file_->end();
  file_->begin(Element::backgroundColour);
  file_->colour(background_);
  file_->end();
  if (metric_) {
    file_->begin(Element::scalingMode);
    file_->choice(1, "METRIC");
    file_->scale(10); // millimetres
    file_->end();
  }
  writeElement(Element::beginPictureBody);
  pageOpen_ = true;

  // Styles 3 to 10 take entries 1 to 8 of the pattern table, below the driver's own, which begin
  // at 9.
  for (const auto& [style, pattern] : patterns_)
    writePattern(style - 2, pattern.columns, pattern.rows, pattern.cells);
}

void Cgm::endPage() {
  finishLine();
  if (!pageOpen_) return;
  writeElement(Element::endPicture);
  pageOpen_ = false;
}

// The file can be read from now on, also while it waits for the next picture.
void Cgm::endForNow() {
  finishLine();
  const PlotFileEnd end(descriptor_);
  if (!end.canBeTakenBack()) return;
  // pageOpen_ stays true, because the page may go on after this; nextPage or endOfDevice ends it
  // later in the usual way.
  writeElement(Element::endPicture);
  writeElement(Element::endMetafile);
}

// ---- Tables

void Cgm::setColours(const PictureOrder& order) {
  const int first = order.integer(0);
  std::vector<Rgb> colours;
  // An incomplete triple at the end is dropped. Index 255 is the last: from 254 on, two colours
  // are taken and the rest ignored. A negative first index takes none.
  for (std::size_t i = 1; i + 2 < order.data.size(); i += 3) {
    if (first < 0 || first + static_cast<int>(colours.size()) > highestColour) break;
    colours.push_back(colourAt(order, i));
  }
  if (colours.empty()) return;
  // Only remembered here; BACKGROUND COLOUR is written when the next page begins.
  if (first == 0) background_ = colours[0];
  finishLine();
  writeColours(first, colours);
}

void Cgm::writeColours(int first, const std::vector<Rgb>& colours) {
  file_->begin(Element::colourTable);
  file_->integer(first);
  file_->listFormat(Element::colourTable);
  for (const Rgb colour : colours) file_->colour(colour);
  file_->end();
}

void Cgm::definePattern(const PictureOrder& order) {
  // The low byte is the style, and anything above it says that more cells follow: 259 is style 3,
  // to be continued.
  const int style = order.integer(0) & 255;
  const int columns = order.integer(1);
  const int rows = order.integer(2);
  if (style < 3 || style > 10 || order.data.size() < 4) return;
  Pattern& pattern = patterns_[style];
  // The first order of a series sets the size; those that follow add cells, and the pattern is
  // written once the last has come.
  if (!patternGoesOn_) pattern = {columns, rows, {}};
  for (const Word cell : order.data.subspan(3)) pattern.cells.push_back(cell.integer());
  patternGoesOn_ = order.integer(0) > 255;
  if (patternGoesOn_) return;
  finishLine();
  writePattern(style - 2, pattern.columns, pattern.rows, pattern.cells);
}

void Cgm::writePattern(int index, int columns, int rows, const std::vector<int>& cells) {
  file_->begin(Element::patternTable);
  for (const int value : {index, columns, rows, 0}) file_->integer(value); // 0: colours as everywhere else
  file_->listFormat(Element::patternTable);
  file_->integers(cells);
  file_->end();
}
