// Computer Graphics Metafiles. Bytes that are expected here are those of ISO 8632-2 and 8632-3.

#include "graphics/drivers/cgm/cgm.h"

#include "graphics/driving.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdio>

namespace {

// 28 x 19 cm, black on white, in the given encoding.
std::vector<int> page(int encoding) { return {0, 1, encoding, 0, 0, 28, 19, 1}; }

// Writes each byte as two digits and a blank, then cuts the last blank. For an empty string size()
// - 1 wraps to the largest size, so substr takes all there is, which is nothing.
std::string hex(const std::string& bytes) {
  std::string digits;
  for (const char byte : bytes) {
    char text[4];
    // Without the cast a signed char such as \xE6 would be widened to FFFFFFE6 and cut to "FFF".
    // The buffer holds two digits, the blank and the closing null.
    std::snprintf(text, sizeof text, "%02X ", static_cast<unsigned char>(byte));
    digits += text;
  }
  return digits.substr(0, digits.size() - 1);
}

// An element of the binary encoding: 100 x class + number, and its values.
struct Read {
  int element = 0;
  std::string values;

  std::string text() const { return std::to_string(element) + " " + hex(values); }
  // Reads the i-th real, counted in steps of four bytes: a signed whole part, then 65536ths. 00 09
  // 80 00 is 9 + 32768 / 65536 = 9.5, and FF FF 80 00 is -1 + 0.5 = -0.5. The mask takes the sign
  // off the second word, which would count as -32768 otherwise.
  float real(std::size_t i) const {
    return static_cast<float>(word(2 * i)) + static_cast<float>(word(2 * i + 1) & 0xFFFF) / 65536;
  }
  // The high byte comes first, and the cast to 16 bits brings the sign back: FF FF is -1. Values
  // that are too short make at() throw.
  int word(std::size_t i) const {
    return static_cast<std::int16_t>(static_cast<unsigned char>(values.at(2 * i)) << 8 |
                                     static_cast<unsigned char>(values.at(2 * i + 1)));
  }
};

// All elements that do something. Throws when the lengths lead beyond the end of the file.
std::vector<Read> read(const std::string& file) {
  std::vector<Read> elements;
  std::size_t at = 0;
  // Heads and lengths have no sign, hence the mask. When a single byte is left, substr returns
  // just that one and word(0) throws.
  const auto word = [&] {
    const Read two{0, file.substr(at, 2)};
    at += 2;
    return two.word(0) & 0xFFFF;
  };
  while (at < file.size()) {
    const int head = word();
    // A head has four bits of class, seven of number and five of length. 10 22 is class 1, number
    // 1 and two bytes of values, so 101. Class 0 with number 0 is the element that does nothing.
    Read element{head >> 12 == 0 && (head & 0xFE0) == 0 ? 0 : 100 * (head >> 12) + (head >> 5 & 127), ""};
    int length = head & 31;
    // A length of 31 means that the real one follows in a word of its own, whose top bit tells
    // that another part comes after this one. The parts are joined in values. `first` lets the
    // body run once for a short element, which has no such word.
    for (bool more = length == 31, first = true; first || more; first = false) {
      if (more) {
        length = word();
        more = length >= 0x8000;
        length &= 0x7FFF;
      }
      // substr would quietly return fewer bytes at the end of the file, so the length is checked
      // before.
      if (at + static_cast<std::size_t>(length) > file.size()) throw std::out_of_range("element");
      element.values += file.substr(at, static_cast<std::size_t>(length));
      // A part of odd length is followed by a filling byte that its length does not count: after
      // 29 bytes the next head is 30 further on.
      at += static_cast<std::size_t>(length + length % 2);
    }
    if (element.element != 0) elements.push_back(element);
  }
  return elements;
}

// Those of the pictures' bodies.
std::vector<Read> drawn(const std::string& file) {
  std::vector<Read> elements = read(file);
  // Cuts up to the first BEGIN PICTURE BODY, which has to be there. Later pictures keep their
  // frames, so a second page shows up in the middle as 5, 3, 207, 201, 4.
  const auto body = std::ranges::find(elements, 4, &Read::element);
  elements.erase(elements.begin(), body + 1);
  elements.resize(elements.size() - 2); // END PICTURE, END METAFILE
  return elements;
}

std::vector<int> numbers(const std::vector<Read>& elements) {
  std::vector<int> found;
  for (const Read& each : elements) found.push_back(each.element);
  return found;
}

using Numbers = std::vector<int>;

} // namespace

TEST(Cgm, BeginsAndEndsMetafiles) {
  Driving<Cgm> device(page(3));
  device.order(72); // a second page
  const std::string file = device.close();
  EXPECT_EQ(hex(file.substr(0, 9)), "00 00 00 3D 1C 43 47 4D 20"); // "CGM " and the date
  // Offset 34 is two bytes that do nothing, two of head, 29 of values (a count of 0x1C = 28 and
  // the characters) and the filling byte.
  EXPECT_EQ(hex(file.substr(34, 6)), "00 00 10 22 00 01");         // behind a byte that makes the length even
  // Class 1, number 12, and 31 for a long element: 0x4E = 78 bytes follow.
  EXPECT_EQ(hex(file.substr(186, 4)), "11 9F 00 4E");
  EXPECT_EQ(hex(file.substr(file.size() - 8)), "00 00 00 A0 00 00 00 40");
  const std::vector<Read> elements = read(file);
  EXPECT_EQ(numbers(elements), (Numbers{1,   101, 102, 103, 104, 105, 106, 107, 108, 109, 110, 111, 114,
                                        112, 3,   207, 201, 4,   5,   3,   207, 201, 4,   5,   2}));
  EXPECT_EQ(elements[9].text(), "109 00 FF"); // readers refuse more colours than this
  // The values of element 112 are elements themselves, so read() can take them apart as if they
  // were a file.
  const std::vector<Read> defaults = read(elements[13].values);
  EXPECT_EQ(numbers(defaults), (Numbers{302, 204, 206, 511, 519, 534}));
  // The corners (0, 0) and (28, 19) of the page: coordinates in the file are centimetres. Orders
  // count in shorter sides, so 0.5 becomes 9.5 in the tests below.
  EXPECT_EQ(defaults[2].text(), "206 00 00 00 00 00 00 00 00 00 1C 00 00 00 13 00 00");
  EXPECT_EQ(elements[19].values, "\x0BPICTURE 002");
}

TEST(Cgm, JoinsLinesOfTheSameLooks) {
  Driving<Cgm> device(page(3));
  device.move(0, 0);
  device.draw(0.5f, 0);
  device.draw(0.5f, 1);
  device.order(267, {3}); // colour
  device.draw(0, 1);
  // The dot at the end of such a line comes out as a polyline whose two points are the same,
  // lines[5].
  device.order(24 + 256 * 2); // dots: only where lines end
  device.draw(0, 0.5f);
  device.order(24 + 256);
  device.draw(1, 0.5f);
  device.move(0, 0);
  // With the move these are 201 points of 8 bytes. The first element takes 128, and the second
  // repeats the last of them: 201 - 127 = 74.
  for (int i = 1; i <= 200; i++) device.draw(static_cast<float>(i) / 200, 0);
  device.move(0, 0);
  for (const Point corner : {Point{1, 0}, Point{1, 1}, Point{0, 0}}) device.draw(corner.x, corner.y);
  const std::vector<Read> lines = drawn(device.close());
  // LINE COLOUR and LINE WIDTH come first, although they are those of every new picture.
  ASSERT_EQ(numbers(lines), (Numbers{504, 503, 401, 504, 401, 401, 401, 401, 401, 401, 401}));
  EXPECT_EQ(lines[0].text(), "504 00 01");
  EXPECT_EQ(lines[1].text(), "503 00 01 00 00");
  EXPECT_EQ(lines[2].text(), "401 00 00 00 00 00 00 00 00 00 09 80 00 00 00 00 00 00 09 80 00 00 13 00 00");
  EXPECT_EQ(lines[3].text(), "504 00 03");
  // A new colour ends the polyline, and the next one begins where the pen stands, at (9.5, 19).
  EXPECT_EQ(lines[4].text(), "401 00 09 80 00 00 13 00 00 00 00 00 00 00 13 00 00");
  EXPECT_EQ(lines[5].text(), "401 00 00 00 00 00 09 80 00 00 00 00 00 00 09 80 00");
  EXPECT_EQ(lines[6].text(), "401 00 00 00 00 00 09 80 00 00 13 00 00 00 09 80 00");
  EXPECT_EQ(lines[7].values.size(), 128 * 8U); // a long line is cut where its next part begins
  EXPECT_EQ(lines[8].values.size(), 74 * 8U);
  EXPECT_EQ(lines[7].values.substr(127 * 8), lines[8].values.substr(0, 8));
  EXPECT_EQ(lines[9].values.size(), 3 * 8U); // a triangle stays open: closed ones would be taken for areas
  // The four points of the triangle are split into 3 and 2, with the third one in both.
  EXPECT_EQ(lines[10].values.size(), 2 * 8U);
}

TEST(Cgm, FillsAreas) {
  // Order 184 with a style in its high byte opens an area, and 184 alone closes it. With no points
  // there is just the move, and the test expects nothing in the file for it.
  const auto fill = [](Driving<Cgm>& device, int style, int points) {
    device.order(184 + 256 * style);
    device.move(0, 0);
    for (int i = 1; i <= points; i++) device.draw(static_cast<float>(i % 7) / 7, static_cast<float>(i) / 10000);
    device.order(184);
  };
  Driving<Cgm> device(page(3));
  device.order(43 + 256 * 7, {3, 2, 2, 1, 0, 0, 1}); // pattern for style 3
  fill(device, 1, 5000);                             // longer than one part of an element can be
  fill(device, 1, 0);                                // clipping has left nothing
  device.order(28 + 256 * 2);
  fill(device, 3, 3);
  fill(device, 130, 3); // slot 3, colours 0 and 1
  fill(device, 130, 3); // is known now
  device.order(72);
  fill(device, 130, 3);
  const std::vector<Read> areas = drawn(device.close());
  // A new picture knows nothing of the one before: both pattern tables, the size, the index and
  // the interior style are written again on the second page, although the area looks like the last
  // one on the first.
  ASSERT_EQ(numbers(areas), (Numbers{532, 522, 523, 407, 533, 522, 407, 532, 533, 525, 407, 407, // first page
                                     5,   3,   207, 201, 4,   532, 532, 533, 525, 522, 407}));
  EXPECT_EQ(areas[0].text(), "532 00 01 00 02 00 02 00 00 00 01 00 00 00 00 00 01");
  EXPECT_EQ(areas[1].text(), "522 00 01"); // solid
  // 5,000 points of 8 bytes are more than the 0x7FFF that one part can have, so this also tests
  // the joining of parts in read().
  EXPECT_EQ(areas[3].values.size(), 40000U);
  EXPECT_NEAR(areas[3].real(2 * 4999 + 1), 9.5, 0.0001);
  // Four words (index, columns, rows, precision) and 8 x 8 cells of one word each: 8 + 128 bytes.
  EXPECT_EQ(areas[7].values.size(), 136U);
  EXPECT_EQ(hex(areas[7].values.substr(0, 24)), // third pattern, first row: 10 hexadecimal
            "00 0B 00 08 00 08 00 00 00 00 00 00 00 00 00 01 00 00 00 00 00 00 00 00");
}

TEST(Cgm, WritesTexts) {
  Driving<Cgm> device(page(3));
  device.text("V\xE6r\xF8", 0, 0, 0.4f, 0.1f);
  device.text("caf\xE9", 0, 0.5f, 0.4f, 0.1f); // looks the same
  device.move(0.5f, 0);                        // upwards
  device.order(85, {0.5f, 0.5f, 0.0f});
  device.order(149, {0.4f, 0.0f, 0.0f});
  device.order(23 + 256 * 2, {'u' * 256 + 'p'});
  // The second text needs no attributes. The third has its two letters 0.25 apart instead of 0.1,
  // so the expansion changes with the direction, but the height stays.
  const std::vector<Read> texts = drawn(device.close());
  ASSERT_EQ(numbers(texts), (Numbers{515, 512, 514, 404, 404, 512, 516, 404}));
  EXPECT_NEAR(texts[0].real(0), 0.95, 0.0001);                        // half the cell: 0.1 x 19 cm
  EXPECT_NEAR(texts[1].real(0), 2, 0.0001);                           // advance 1.9 cm
  // Behind the 8 bytes of the position come the flag for the final part, the count and the
  // letters. The length is given because the literal begins with a null.
  EXPECT_EQ(texts[3].values.substr(8), std::string("\0\1\4V{r|", 7)); // as the Norwegian set has them
  EXPECT_EQ(texts[4].values.substr(10), "\4cafe");
  // The up vector is (-1, 0) and the base vector (0, 1), as for a text that runs upwards.
  EXPECT_EQ(texts[6].text(), "516 FF FF 00 00 00 00 00 00 00 00 00 00 00 01 00 00");
}

TEST(Cgm, DrawsMarkersCirclesAndImages) {
  Driving<Cgm> device(page(3));
  device.order(356, {0.02f});
  device.move(0.5f, 0.5f);
  device.order(8 + 256 * 7);
  device.order(149, {0.5f, 0.0f, 0.0f}); // centre
  device.order(85, {0.5f, 0.5f, 0.0f});  // back to where it began
  device.order(136);
  device.order(85, {1.0f, 0.0f, 0.0f});
  device.order(136 + 256); // clockwise
  device.order(107 + 256 * 5, {0, 512, 1, 2, 3});
  const std::vector<Read> shapes = drawn(device.close());
  ASSERT_EQ(numbers(shapes), (Numbers{506, 508, 507, 403, 523, 412, 504, 503, 415, 409}));
  EXPECT_EQ(shapes[0].text(), "506 00 04");
  EXPECT_NEAR(shapes[2].real(0), 0.38, 0.0001);
  EXPECT_EQ(shapes[5].text(), "412 00 09 80 00 00 00 00 00 00 09 80 00");
  // The order asked for the way from the top to the right end, clockwise. This element has no
  // direction of its own, so the two ends are exchanged.
  EXPECT_EQ(shapes[8].text(), // counter-clockwise from the right end to the top
            "415 00 09 80 00 00 00 00 00 00 09 80 00 00 00 00 00 00 00 00 00 00 09 80 00 00 09 80 00");
  // Three corners take the first 24 bytes. Then come 3 columns, 1 row, precision, mode and the
  // cells.
  EXPECT_EQ(hex(shapes[9].values.substr(24)), "00 03 00 01 00 00 00 01 00 01 00 02 00 03");
}

TEST(Cgm, EncodesInCharacters) {
  TempDir folder;
  const int file = ZpOpenFile("out");
  const auto encoding = makeEncoding(2, file);
  encoding->begin(Element::lineWidth);
  for (const int value : {5, -5, 20, 1000}) encoding->integer(value);
  encoding->end();
  encoding->begin(Element::polyline);
  encoding->points(std::vector<Point>{{1, 0}, {0.5f, 0.25f}});
  encoding->end();
  encoding->begin(Element::colourTable);
  encoding->colour({255, 0, 0});
  encoding->colour({0, 0, 255});
  encoding->end();
  encoding->begin(Element::text);
  encoding->string("up");
  encoding->end();
  ZpCloseFile(file);
  // An integer begins with 0x40, 0x20 when more bytes follow, 0x10 for minus and four bits; later
  // bytes have five bits. So 5 is 45, -5 is 55, and 20 is 60 54: four zero bits, then 10100.
  EXPECT_EQ(hex(readFile("out")), "35 22 45 55 60 54 60 7F 48 0A "
                                  "20 62 60 60 40 40 71 60 60 40 60 70 60 40 0A "
                                  "36 30 64 64 64 64 49 49 49 49 0A "
                                  "23 1B 58 75 70 1B 5C 0A");
}

TEST(Cgm, WritesClearText) {
  TempDir folder;
  constexpr int unit = 40;
  ASSERT_EQ(UTOPEN(unit, "plot", "NEW", "FORMATTED"), 0);
  Cgm driver;
  // Driving opens a plot file of its own, so the open order is built by hand here, with the unit
  // in place of the file and encoding 4.
  ControlOrder open;
  open.words[0] = 16 * 256 + '@';
  open.words[3] = 2;
  std::ranges::copy(std::vector<Word>{unit, 1, 4, 0, 0, 28, 19, 1}, open.words.begin() + 7);
  driver.control(open);
  const auto order = [&driver](int word, const std::vector<Word>& data = {}) { driver.order({word, data}); };
  order(beginPicture);
  order(21, {0.0f, 0.0f, 0.0f});
  order(53, {1.0f, 0.5f, 0.0f});
  order(149, {1.0f, 0.6f, 0.0f});
  order(85, {1.4f, 0.5f, 0.0f});
  order(23 + 256 * 3, {'a' * 256 + '"', 'b' * 256});
  order(72 + 256 * 255);
  ASSERT_EQ(UTCLOS(unit), 0);
  const std::string file = readFile("plot");
  EXPECT_EQ(file.find(" Beg_MF\n    \"CGM "), 0U);
  EXPECT_NE(file.find(" ;\n MF_Version\n         1\n ;\n"), std::string::npos);
  EXPECT_EQ(count(file, "MF_Defaults"), 2);
  // The expansion is twice the advance over the height of the cell: 0.4 / 3 letters / 0.1 x 2 =
  // 2.66667. A quote within the text is doubled.
  EXPECT_EQ(behind(file, " BegPicBody\n ;\n"), R"( LineColr
         1
 ;
 LineWidth
    1.00000E+00
 ;
 Line
    (0.00000E+00,0.00000E+00)
    (1.90000E+01,9.50000E+00)
 ;
 CharHeight
    9.50000E-01
 ;
 CharExpan
    2.66667E+00
 ;
 TextColr
         1
 ;
 Text
    (1.90000E+01,9.50000E+00)
    FINAL
    "a""b"
 ;
 EndPic
 ;
 End_MF
 ;
)");
}
