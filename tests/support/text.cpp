/*
 * Checks keyword search, text conversion, number formatting, number reading and pattern matching,
 * mostly with tables of input and expected result. The functions are called without any set-up,
 * and the cases do not depend on each other. Each table loop adds the input to the failure text,
 * because the line number alone would not tell which case failed.
 */
#include "support/text/text.h"

#include "base/text.h"

#include <gtest/gtest.h>

// The result is the position from 1, 0 for no match, and negative when several keywords fit, as
// RESPONSE and RESULT both do for RES. Parts between hyphens are compared one by one: F-R fits
// FULL-RANGE but not HALF-RANGE.
TEST(Keywords, MayBeAbbreviatedByTheirParts) {
  const struct {
    std::string_view key;
    std::vector<std::string> keywords;
    int expected;
  } cases[] = {
      {"RES", {"RESPONSE", "RESULT"}, -2},
      {"result", {"RESPONSE", "RESULT"}, 2},
      {"RESPONSES", {"RESPONSE"}, 1},
      {"F-R", {"HALF-RANGE", "FULL-RANGE"}, 2},
      {"FULL-R", {"FULL-RANGE"}, 1},
      {"F-X", {"FULL-RANGE"}, 0},
      {"A-B", {"ALPHA"}, 0},
      {"A-B", {"AX-B", "A-B"}, 2},
      {"ALL", {"ALL-OF", "ALL"}, 2}, // the exact one wins over an earlier abbreviation
      {"", {"ANY"}, 0},
      {"  ", {"ANY", ""}, 2},
      {"X", {}, 0},
  };
  for (const auto& c : cases) EXPECT_EQ(KEYFND(c.key, c.keywords), c.expected) << c.key;
  EXPECT_EQ(KEYFND("OF", {"ON", "OFF"}), 2);
}

// Trailing blanks serve as room to move the text and are then cut: "ab" with three blanks is
// centred to " ab", the odd blank going behind, or before with CenterLeft. "Initial" leaves text
// alone that already has a small letter, and the hyphen options change only what stands between
// other characters.
TEST(TextConversion, ByOption) {
  const struct {
    std::string text;
    std::string_view option;
    std::string_view expected;
  } cases[] = {
      {"Sea-1", "Upper", "SEA-1"},
      {"Sea-1", "Lower", "sea-1"},
      {"  ab  ", "Left", "ab"},
      {" ab  ", "Right", "   ab"},
      {"ab   ", "Center", " ab"},
      {"ab   ", "CenterLeft", "  ab"},
      {"SEA STATE", "Initial", "Sea State"},
      {"HS-TZ", "Initial", "Hs-tz"},
      {"SEA STATe", "Initial", "SEA STATe"},
      {" a b c ", "+H", " a-b-c"},
      {"-a-b-", "-H", "-a b-"},
      {"a\tb", "-T", "a b"},
      {"a-b/c", "X:-/", "abc"},
      {"ab", "Link", "ab"},
  };
  for (const auto& c : cases) EXPECT_EQ(CASCNV(c.text, c.option), c.expected) << c.text << " " << c.option;
}

TEST(IntegerText, ByOption) {
  // The sign takes one of the four columns, which leaves three for digits.
  EXPECT_EQ(INTTXT(-5, "Zero", 4), "-005");
  EXPECT_EQ(INTTXT(42, "Center", 7), "  42   ");
  EXPECT_EQ(INTTXT(42, "Right", 4), "  42");
  EXPECT_EQ(INTTXT(-42), "-42");
}

// Expected: six significant digits at most, one behind the point at least, an exponent below 0.1 and from 10^digits.
TEST(RealText, CompactLayout) {
  // With 4 digits the limit is 10^4, so 123456 gets an exponent, while 123.456 with 3 digits stays
  // below 1000 and is written plainly.
  const struct {
    float value;
    int digits;
    int width;
    std::string_view expected;
  } cases[] = {
      {0.05f, 6, 12, "5.0E-02"},  {100.0f, 6, 12, "100.0"},       {1.5f, 0, 12, "1.5"},
      {0.0f, 3, 16, "0.0"},       {123.456f, 3, 16, "123."},      {1e6f, 6, 12, "1.0E+06"},
      {-1.5f, 6, 12, "-1.5"},     {0.1f, 6, 12, "0.1"},           {123456.0f, 4, 12, "1.2346E+05"},
      {270.25f, 6, 30, "270.25"}, {-0.0123f, 6, 12, "-1.23E-02"},
  };
  for (const auto& c : cases) EXPECT_EQ(REATXT(c.value, "Left", "Pretty", c.digits, c.width), c.expected) << c.value;
  EXPECT_EQ(REATXT(1e-5f, "Right", "Pretty", 3, 12), "     1.0E-05");
  EXPECT_EQ(REATXT(1.5f, "Center", "Pretty", 6, 8), "  1.5   ");
  EXPECT_EQ(DBLTXT(3.14159265358979), "3.1415926536");
  EXPECT_EQ(DBLTXT(1e-100), "1.0-100"); // the exponent is no fraction: its zeros stay
}

// The formats are those of Fortran. 123456 with three decimals needs ten columns, so F7.3 gives
// seven stars. "1P" moves the point one place: 0.1235E+02 becomes 1.2345E+01. An unclosed format
// fills the width with stars, and text without a parenthesis gives nothing.
TEST(RealText, CallersFormat) {
  EXPECT_EQ(REATXT(3.14159f, "Left", "(F7.3)"), "3.142");
  EXPECT_EQ(REATXT(45.0f, "Right", "(F8.3)", 0, 8), "  45.000");
  EXPECT_EQ(REATXT(123456.0f, "Left", "(F7.3)"), "*******");
  EXPECT_EQ(REATXT(-12.345f, "Left", "(E12.4)"), "-0.1235E+02");
  EXPECT_EQ(REATXT(12.345f, "Left", "(1PE12.4)"), "1.2345E+01");
  EXPECT_EQ(DBLTXT(2.5e-7, "Left", "(D8.3)"), ".250D-06");
  EXPECT_EQ(REATXT(1.0f, "Left", "(F7", 0, 5), "*****");
  EXPECT_EQ(REATXT(1.0f, "Left", "other"), "");
}

// Blanks inside a number are skipped, so "1 2" is 12, and a sign after digits starts an exponent,
// so "1+5" is 100000. Empty text reads as zero without an error.
TEST(ReadNumber, FollowsTheRulesOfFormattedInput) {
  const struct {
    std::string_view text;
    double value;
    int status;
  } cases[] = {{"1 2", 12, 0}, {"1+5", 100000, 0}, {"1D3", 1000, 0}, {"", 0, 0},       {"   ", 0, 0},
               {"abc", 0, -3}, {" 12 ", 12, 0},    {"-.5", -0.5, 0}, {"1.5E2", 150, 0}};
  for (const auto& c : cases) {
    EXPECT_EQ(TXTDBL(c.text).value, c.value) << c.text;
    EXPECT_EQ(TXTDBL(c.text).status, c.status) << c.text;
  }
  EXPECT_GT(TXTDBL("1x2").status, 0);

  // A fraction is cut off with status -2. A number out of range becomes the nearest limit with
  // status -1, and the lower limit is -2147483647.
  const struct {
    std::string_view text;
    int value;
    int status;
  } integers[] = {
      {"1.5", 1, -2}, {"3E10", 2147483647, -1}, {"-3E10", -2147483647, -1}, {" 12 ", 12, 0}, {"x", 0, -3}};
  for (const auto& c : integers) {
    EXPECT_EQ(TXTINT(c.text).value, c.value) << c.text;
    EXPECT_EQ(TXTINT(c.text).status, c.status) << c.text;
  }
}

TEST(Pattern, CaseCounts) {
  // Here "*" takes "VE" and "&" takes "2". The last case shows that "&" must have a character to
  // stand for.
  EXPECT_TRUE(PATMAT("WAVE12", "WA*1&"));
  EXPECT_TRUE(PATMAT("WAVE12  ", "WAVE12"));
  EXPECT_FALSE(PATMAT("WAVE12", "wave*"));
  EXPECT_FALSE(PATMAT("WAVE", "WAVE&"));
}
