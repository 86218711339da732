/*
 * Checks the conversions between numbers and text in both directions. Tables pair an input with
 * the exact characters or value wanted. Fields have a fixed width and texts the length they need,
 * while reading is strict for typed words and loose for columns of files. It answers with an
 * optional, so a refusal differs from a zero.
 */
#include "base/numbers.h"

#include <gtest/gtest.h>
#include <limits>

// A field keeps its width: a number that does not fit becomes stars, but first the zero before the
// point is given up, so 0.123 in 4 places is .123. An exponent of three digits takes the place of
// the E. The general form keeps four blanks where an exponent would stand, so 123.4 needs 9 places
// and 7 give stars.
TEST(Numbers, Fields) {
  constexpr double infinity = std::numeric_limits<double>::infinity();
  struct {
    std::string got;
    const char* wanted;
  } cases[] = {
      {integerField(42, 5), "   42"},
      {integerField(123456, 5), "*****"},
      {integerField(-5, 2), "-5"},
      {zeroField(-123, 7), "-000123"},
      {zeroField(12, 1), "*"},
      {fixedField(3.14159, 7, 2), "   3.14"},
      {fixedField(-0.001, 6, 2), "  0.00"},
      {fixedField(0.123, 4, 3), ".123"},
      {fixedField(-0.123, 5, 3), "-.123"},
      {fixedField(123.4, 5, 0), " 123."},
      {fixedField(12345.6, 6, 1), "******"},
      {fixedField(1e300, 12, 2), "************"},
      {scientificField(0.00123456, 10, 3), " 1.235E-03"},
      {scientificField(9.9996, 10, 3), " 1.000E+01"},
      {scientificField(1e-120, 10, 3), " 1.000-120"},
      {scientificField(0, 10, 3), " 0.000E+00"},
      {scientificField(-1, 9, 3), "*********"},
      {generalField(90, 8, 3), "90.0    "},
      {generalField(0, 11, 4), "  0.000    "},
      {generalField(0.12345, 11, 4), " 0.1235    "},
      {generalField(0.05, 11, 4), " 5.0000E-02"},
      {generalField(10000, 11, 4), " 1.0000E+04"},
      {generalField(123.4, 7, 4), "*******"},
      {fixedField(std::numeric_limits<double>::quiet_NaN(), 6, 2), "   NaN"},
      {scientificField(-infinity, 10, 3), " -Infinity"},
      {fixedField(infinity, 5, 2), "  Inf"},
  };
  for (auto& field : cases) EXPECT_EQ(field.got, field.wanted);
}

TEST(Numbers, Texts) {
  EXPECT_EQ(fixedText(2.5, 3), "2.500");
  EXPECT_EQ(fixedText(1234567.8, 0), "1234568");
  EXPECT_EQ(scientificText(12345, 2), "1.23E+04");
  EXPECT_EQ(generalText(0.1), "0.1");
  EXPECT_EQ(generalText(1e-5), "1e-05");
  EXPECT_EQ(generalText(1.0 / 3), "0.3333333333");
  EXPECT_EQ(generalText(100), "100");
  EXPECT_EQ(RealToText(2.0f), "2.0");
  EXPECT_EQ(RealToText(0.1f), "0.1");
  EXPECT_EQ(RealToText(1.5e10f), "1.5e+10");
  EXPECT_EQ(RealToText(-1e-20f), "-1.0e-20");
  EXPECT_EQ(RealToText(9.8066512f), "9.80665");
  // As many digits as it takes, and no more.
  EXPECT_EQ(RealToExactText(9.8066512f), "9.806651");
  EXPECT_EQ(RealToExactText(0.1f), "0.1");
  // Exact equality is meant: the text must carry enough digits to read back as the same float.
  EXPECT_EQ(StrReadReal(RealToExactText(1.0f / 3)), 1.0f / 3);
  EXPECT_EQ(StrReadDouble(DoubleToExactText(1.0 / 3)), 1.0 / 3);
  EXPECT_EQ(DoubleToText(1.0 / 3), "0.33333333333333");
}

// A leading blank is refused, a trailing one is not. Too small a number becomes 0, too large a one
// is refused.
TEST(Numbers, ReadsWhatWasTyped) {
  struct {
    const char* text;
    std::optional<double> value;
  } cases[] = {
      {"12", 12.0},           {"+1.5D2 ", 150.0},     {".5", 0.5},
      {"-1e3", -1000.0},      {"1e-400", 0.0},        {"0.000e999", 0.0},
      {"", std::nullopt},     {" 1", std::nullopt},   {"12abc", std::nullopt},
      {"1e", std::nullopt},   {"+-1", std::nullopt},  {"1e400", std::nullopt},
      {"0x10", std::nullopt}, {"-inf", std::nullopt}, {".", std::nullopt},
      {"1 2", std::nullopt},  {"-", std::nullopt},
  };
  for (auto& typed : cases) EXPECT_EQ(StrReadDouble(typed.text), typed.value) << typed.text;
  EXPECT_EQ(StrReadInt("12.0"), 12);
  EXPECT_EQ(StrReadInt("1e3"), 1000);
  EXPECT_EQ(StrReadInt("2.5"), std::nullopt);
  // The largest 32-bit int counts as out of range here.
  EXPECT_EQ(StrReadInt("2147483647"), std::nullopt);
  EXPECT_EQ(StrReadInt("-2147483646"), -2147483646);
  // A valid double, but beyond the largest float, about 3.4e38.
  EXPECT_EQ(StrReadReal("1e39"), std::nullopt);
}

// Blanks inside a column are skipped, and a blank column is zero. The places count only when the
// column has no point: 12345 with 2 gives 123.45, while -1.5E-01 with 3 stays -0.15. A sign alone
// may begin the exponent, so 1+5 is 100000.
TEST(Numbers, ReadsColumnsOfFiles) {
  struct {
    const char* text;
    int places;
    std::optional<double> value;
  } cases[] = {
      {"1 2", 0, 12.0},
      {"1+5", 0, 100000.0},
      {"1D3", 0, 1000.0},
      {"   ", 0, 0.0},
      {" -1.5E-01 ", 3, -0.15},
      {"12345", 2, 123.45},
      {"-5", 3, -0.005},
      {"1.5E +02", 0, 150.0},
      {"1.234-120", 0, 1.234e-120},
      {"7.", 0, 7.0},
      {"1.2.3", 0, std::nullopt},
      {"E5", 0, std::nullopt},
      {"1E", 0, std::nullopt},
      {"12x", 0, std::nullopt},
      {"-", 0, std::nullopt},
      {"1e999", 0, std::nullopt},
  };
  for (auto& column : cases) EXPECT_EQ(readField(column.text, column.places), column.value) << column.text;
  EXPECT_EQ(readIntegerField("  - 12 "), -12);
  EXPECT_EQ(readIntegerField("+7"), 7);
  EXPECT_EQ(readIntegerField(" "), 0);
  EXPECT_EQ(readIntegerField("1.5"), std::nullopt);
  EXPECT_EQ(readIntegerField("99999999999"), std::nullopt);
}
