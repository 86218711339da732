/*
 * Turns numbers into text and back, looks up abbreviated keywords and converts or compares texts,
 * keeping no state between calls. For real numbers, REATXT and DBLTXT pass their defaults to
 * realText, which lets pretty or byFormat write the digits and place set them into the width.
 * Reading goes the other way: TXTINT takes value and status from TXTDBL and adds the limits of an
 * integer. What withoutBlanks returns is a view into its argument, so it must be copied before
 * that text changes or ends.
 */
#include "support/text/text.h"

#include "base/numbers.h"
#include "base/text.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>

namespace {

std::string_view withoutBlanks(std::string_view text) {
  text = trimEnd(text);
  // POSNBL counts from 1, hence the - 1. A text of blanks has already been trimmed to nothing and
  // gives an empty view.
  return text.substr(std::min(text.size(), static_cast<std::size_t>(POSNBL(text)) - 1));
}

// ---- Keywords

NameMatch matchKeyword(std::string_view key, std::string_view keyword) {
  // Walks both texts side by side. A hyphen typed early makes the keyword jump behind its own next
  // hyphen: with "F-R" and FULL-RANGE, F matches, the hyphen meets U, j goes from 1 to 5, and R
  // matches R.
  bool skipped = false;
  std::size_t i = 0;
  std::size_t j = 0;
  while (true) {
    const char a = i < key.size() ? toUpper(key[i]) : ' ';
    const char b = j < keyword.size() ? toUpper(keyword[j]) : ' ';
    if (a == b) {
      if (i + 1 >= key.size() || j + 1 >= keyword.size()) break;
      ++i;
      ++j;
    } else if (a == '-') {
      // A keyword with no hyphen ahead has no further part to jump to, so "F-R" does not match
      // FULL.
      const std::size_t hyphen = keyword.find_first_of("- ", j + 1);
      if (hyphen == std::string_view::npos || keyword[hyphen] == ' ') return NameMatch::none;
      ++i;
      j = hyphen + 1;
      skipped = true;
    } else {
      return NameMatch::none;
    }
  }
  // Equal lengths prove an exact match only if no letters were jumped over, which is why skipped
  // is asked as well.
  return key.size() == keyword.size() && !skipped ? NameMatch::exact : NameMatch::abbreviation;
}

template <class Texts>
int findKeyword(std::string_view key, const Texts& keywords) {
  key = trimEnd(key);
  int found = 0;
  int matches = 0;
  int number = 0;
  for (const std::string_view keyword : keywords) {
    ++number;
    const NameMatch match = matchKeyword(key, trimEnd(keyword));
    // With LIST and LISTING in the list, "LIST" returns here whatever their order, while "LI"
    // matches both and ends as -2.
    if (match == NameMatch::exact) return number;
    if (match == NameMatch::abbreviation) {
      found = number;
      ++matches;
    }
  }
  return matches == 1 ? found : -matches;
}

// ---- Numbers

// Into a width by the first letter of an option; a number that is wider is shown as stars, never cut.
std::string place(const std::string& number, std::string_view option, int width) {
  const char how = option.empty() ? 'L' : option[0];
  // The letter must be upper case. Anything but C and R gives the bare number, and the width plays
  // no part.
  if (how != 'C' && how != 'R') return number;
  const std::size_t room = static_cast<std::size_t>(std::max(width, 0));
  if (number.size() > room) return std::string(room, '*');
  // Centred in 8 columns, 123 gets (8 - 3) / 2 = 2 blanks before it; fit fills up the 3 behind.
  return how == 'R' ? fitRight(number, room) : fit(std::string((room - number.size()) / 2, ' ') + number, room);
}

// "5.000000E-02" becomes "5.0E-02", "100.000" "100.0": one character behind the point stays, whatever it is, and the
// zeros after it go.
std::string tidy(std::string_view field) {
  field = withoutBlanks(field);
  const std::size_t point = field.find('.');
  if (point == std::string_view::npos) return std::string(field);
  // Starting at the point keeps the minus of a negative number from being taken for the exponent.
  // A sign without a letter begins an exponent too, as in 1.0+100.
  const std::size_t end = std::min(field.find_first_of(" ED+-", point), field.size());
  std::string_view exponent = field.substr(end);
  if (exponent == "E+00" || exponent == "D+00") exponent = {};
  std::size_t last = end;
  while (last > point + 2 && field[last - 1] == '0') --last;
  return std::string(field.substr(0, last)) + std::string(exponent);
}

std::string pretty(double value, int digits, int width, int widest) {
  const double size = std::abs(value);
  const int sign = value < 0 ? 1 : 0;
  digits = std::clamp(digits, 0, 35);
  // Fixed point may use four columns more than asked, since tidy strips blanks again. When the
  // width allows fewer digits, the number must still lie within them: width 4 with 6 digits makes
  // a field of 8 and fitting 4, enough for 100 but not for 123456, which goes on to the exponent
  // form.
  if (value == 0 || (size >= 0.1 && size <= std::pow(10.0, digits))) {
    const int field = std::min(width + 4 + sign, widest);
    const int fitting = std::min(digits, field - 4 - sign);
    if (fitting == digits || size <= std::pow(10.0, fitting)) return tidy(generalField(value, field, fitting));
    digits = fitting;
  }
  const int field = std::min(width, widest);
  // Six columns go to the first digit, the point and an exponent such as E-02, and one more to a
  // minus. In 12 columns 0.05 thus keeps 6 places, 5.000000E-02, before tidy shortens it.
  return tidy(generalField(value, field, std::clamp(digits, 0, std::max(field - 6 - sign, 0))));
}

// "0.1235E-02": all digits behind the point, as the letters E and D ask for without a scale factor. The zero before the
// point is left out when only that makes it fit.
std::string fractionField(double value, char letter, int width, int places) {
  // One place fewer is asked for, because the digit before the point moves behind it. With 4
  // places 0.001235 comes as 1.235E-03; its digits become 1235 and the exponent rises by one to
  // -2.
  std::string text = scientificText(value, std::max(places - 1, 0));
  const std::size_t exponentAt = text.find('E');
  if (exponentAt == std::string::npos) return scientificField(value, width, places); // no number
  std::string digits = text.substr(0, exponentAt);
  std::erase(digits, '.');
  const bool negative = digits.starts_with('-');
  if (negative) digits.erase(0, 1);
  digits.resize(static_cast<std::size_t>(places), '0');
  int exponent = readIntegerField(text.substr(exponentAt + 1)).value_or(0);
  // Moving the point changes nothing for zero, so its exponent stays 0.
  if (value != 0) ++exponent;
  // Beyond 99 the exponent takes three digits and the letter makes room for them, so the end keeps
  // its length: E-02, but -120.
  const std::string power = zeroField(std::abs(exponent), std::abs(exponent) > 99 ? 3 : 2);
  const std::string sign = negative ? "-" : "";
  const std::string end =
      "." + digits + (power.size() == 2 ? std::string(1, letter) : "") + (exponent < 0 ? "-" : "+") + power;
  const std::size_t room = static_cast<std::size_t>(width);
  text = sign + "0" + end;
  if (text.size() > room) text = sign + end;
  return text.size() > room ? std::string(room, '*') : fitRight(text, room);
}

// A layout such as "(F7.3)": the letter, the width and the places. "1P" puts one digit before the point of a number
// with an exponent.
std::string byFormat(double value, std::string_view format) {
  const std::size_t close = format.find(')');
  // The caller has already seen the opening bracket, so there is a character to step over.
  // "(F7.3)" leaves F7.3.
  std::string_view body = format.substr(1, close == std::string_view::npos ? close : close - 1);
  const bool scaled = body.starts_with("1P");
  if (scaled) body.remove_prefix(2);
  const std::size_t point = body.find('.');
  if (body.empty() || point == std::string_view::npos) return {};
  const auto width = readIntegerField(body.substr(1, point - 1));
  const auto places = readIntegerField(body.substr(point + 1));
  // An empty result makes realText write stars. The lower limit also matters to fractionField,
  // which casts the width to an unsigned size.
  if (!width || !places || *width < 1 || *width > 1000 || *places < 0) return {};
  switch (toUpper(body[0])) {
  case 'F': return fixedField(value, *width, *places);
  case 'E':
  case 'D':
    return scaled ? scientificField(value, *width, *places) : fractionField(value, toUpper(body[0]), *width, *places);
  case 'G': {
    const double size = std::abs(value);
    // Without 1P, a number outside this range is written with its digits behind the point:
    // "(G12.4)" turns 0.05 into 0.5000E-01.
    const bool fixed = value == 0 || (size >= 0.1 && size < std::pow(10.0, *places));
    return scaled || fixed ? generalField(value, *width, *places) : fractionField(value, 'E', *width, *places);
  }
  default: return {};
  }
}

std::string realText(double value, std::string_view option, std::string_view layout, int digits, int width,
                     int widest) {
  std::string text;
  // The first character alone tells the layouts apart; with any other than P or the bracket the
  // text stays empty.
  if (layout.starts_with("P")) text = pretty(value, digits, width, widest);
  if (layout.starts_with("(")) {
    text = withoutBlanks(byFormat(value, layout));
    if (text.empty()) return std::string(static_cast<std::size_t>(std::max(width, 0)), '*');
  }
  return place(text, option, width);
}

} // namespace

int LENTRM(std::string_view text) { return static_cast<int>(trimEnd(text).size()); }

int POSNBL(std::string_view text) {
  // The length 2 is needed, as a view of the bare literal would end before the zero character.
  // When nothing is found, npos is cut down to the length of the text.
  const std::size_t first = text.find_first_not_of(std::string_view(" \0", 2));
  return static_cast<int>(std::min(first, text.size())) + 1;
}

int KEYFND(std::string_view key, std::span<const std::string_view> keywords) { return findKeyword(key, keywords); }
int KEYFND(std::string_view key, std::span<const std::string> keywords) { return findKeyword(key, keywords); }
int KEYFND(std::string_view key, std::initializer_list<std::string_view> keywords) {
  return findKeyword(key, keywords);
}

std::string CASCNV(std::string_view given, std::string_view option) {
  // The text is trimmed here, but given still has the full length within which "Right" and
  // "Center" move it.
  std::string text(trimEnd(given));
  const char first = option.empty() ? ' ' : toUpper(option[0]);
  const char second = option.size() < 2 ? ' ' : toUpper(option[1]);
  const auto replaceInside = [&text](char from, char to) {
    // Counted from 1, the position serves as the index just behind the first visible character.
    // The last character is left out too, so "-H" turns "-A-B" into "-A B".
    const std::size_t begin = static_cast<std::size_t>(POSNBL(text));
    if (begin < text.size())
      std::replace(text.begin() + static_cast<std::ptrdiff_t>(begin), text.end() - 1, from, to);
  };

  if (first == 'U') {
    text = StrUpperDup(text);
  } else if (first == 'L' && second == 'O') {
    text = StrLowerDup(text);
  } else if (first == 'L' && second == 'E') {
    text = withoutBlanks(text);
  } else if (first == 'I') {
    if (text != StrUpperDup(text)) return text;
    for (std::size_t i = text.size(); i-- > 1;) {
      // A new word starts after a blank and nowhere else: FULL-RANGE becomes Full-range.
      if (text[i - 1] != ' ') text[i] = toLower(text[i]);
    }
  } else if (first == 'R') {
    text = text.empty() ? text : fitRight(withoutBlanks(text), given.size());
  } else if (first == 'C') {
    const std::string_view words = withoutBlanks(text);
    const std::size_t spare = given.size() - words.size();
    // ABC within 8 columns has 5 to spare: 2 blanks go before it, or 3 with "CenterLeft", whose L
    // is the seventh character. No blanks are added behind.
    const bool oddToLeft = spare % 2 == 1 && option.size() >= 7 && toUpper(option[6]) == 'L';
    text = words.empty() ? std::string() : std::string(spare / 2 + (oddToLeft ? 1 : 0), ' ') + std::string(words);
  } else if (first == '+' && second == 'H') {
    replaceInside(' ', '-');
  } else if (first == '-' && second == 'H') {
    replaceInside('-', ' ');
  } else if (first == '-' && second == 'T') {
    std::ranges::replace(text, '\t', ' ');
    text.resize(trimEnd(text).size());
  } else if (first == 'X' && second == ':') {
    // The search begins behind "X:", or those two characters would be removed from the text as
    // well.
    std::erase_if(text, [&](char c) { return option.find(c, 2) != std::string_view::npos; });
  }
  return text;
}

std::string INTTXT(int value, std::string_view option, int width) {
  if (option.starts_with("Z")) return zeroField(value, width);
  return place(integerText(value), option, width);
}

std::string REATXT(float value, std::string_view option, std::string_view layout, int digits, int width) {
  // The 24, like the 30 in DBLTXT, caps the field pretty may use, however large the width is.
  return realText(value, option, layout, digits == 0 ? 6 : digits, width, 24);
}

std::string DBLTXT(double value, std::string_view option, std::string_view layout, int digits, int width) {
  return realText(value, option, layout, digits == 0 ? 11 : digits, width, 30);
}

ReadDouble TXTDBL(std::string_view text) {
  constexpr int noDigit = -3;
  constexpr int conversionError = 64;
  // For a text of blanks npos + 1 wraps to 0, so the text becomes empty and reads as 0 with status
  // 0.
  text = text.substr(0, text.find_last_not_of(' ') + 1);
  if (text.empty()) return {};
  if (text.find_first_of("0123456789") == std::string_view::npos) return {0, noDigit};
  const std::optional<double> value = readField(text);
  return value ? ReadDouble{*value, 0} : ReadDouble{0, conversionError};
}

ReadInteger TXTINT(std::string_view text) {
  constexpr int outOfRange = -1;
  constexpr int fraction = -2;
  constexpr int largest = std::numeric_limits<int>::max();
  const ReadDouble read = TXTDBL(text);
  if (read.status != 0) return {0, read.status};
  // The range is checked before the cast, which is undefined for a double that does not fit an
  // int. The limits are symmetric: -2147483648 already gives -2147483647 with status -1.
  if (std::abs(read.value) > largest) return {read.value < 0 ? -largest : largest, outOfRange};
  const int whole = static_cast<int>(read.value);
  return {whole, whole == read.value ? 0 : fraction};
}

void TXTAPT(std::string& text, int blanks, std::string_view more) {
  // more must not be a view into text, whose characters are cut and may move from here on.
  text.resize(trimEnd(text).size());
  text.append(static_cast<std::size_t>(std::max(blanks, 0)), ' ');
  text += more;
}

void TXTAPI(std::string& text, int blanks, int value) { TXTAPT(text, blanks, INTTXT(value)); }

bool PATMAT(std::string_view text, std::string_view pattern) {
  // Blanks at the end do not count, but a text of nothing else is one blank.
  const auto cut = [](std::string_view given) {
    return given.substr(0, std::max(given.find_last_not_of(' ') + 1, std::min<std::size_t>(given.size(), 1)));
  };
  // The pattern goes first here, the other way round than in PATMAT.
  return StrWildMatch(cut(pattern), cut(text), true);
}
