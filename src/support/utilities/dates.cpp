/*
 * Reads dates, converts them between a short form of digits and a long one with the month's name,
 * and counts days between them. UTDCNV and UTDATF both go through readDate, whose Date is then
 * written by shortForm or longForm or counted by julianDay. The current date and time come from
 * clockTime, asked anew at each call.
 */
#include "support/utilities/dates.h"

#include "base/numbers.h"
#include "base/text.h"
#include "platform/system.h"

#include <algorithm>
#include <array>
#include <optional>

namespace {

constexpr std::array<std::string_view, 12> months{"JAN", "FEB", "MAR", "APR", "MAY", "JUN",
                                                  "JUL", "AUG", "SEP", "OCT", "NOV", "DEC"};

struct Date {
  int year = 0;
  int month = 0;
  int day = 0;
  // A year of two digits is kept as read, 98 and not 1998, and written with two digits again.
  int yearDigits = 4;
  bool isLong = false;
};

std::optional<int> digits(std::string_view text) {
  // Signs and blanks are refused here, before readIntegerField sees the text.
  if (text.find_first_not_of("0123456789") != std::string_view::npos) return std::nullopt;
  return readIntegerField(text);
}

// Reads a date in any of its four forms; the first digit of the day may be a blank in the long ones. What follows the
// first blank from that position on, as a time does, does not count.
std::optional<Date> readDate(std::string_view text, std::size_t blankFrom) {
  std::string date = StrUpperDup(trimEnd(text.substr(0, text.find(' ', blankFrom))));
  Date read;
  std::optional<int> year;
  std::optional<int> day;
  if (date.size() == 9 || date.size() == 11) {
    if (date[0] == ' ') date[0] = '0';
    if (date[2] != '-' || date[6] != '-') return std::nullopt;
    read.isLong = true;
    // An unknown month finds the end of the table and becomes 13, which the check below refuses.
    read.month = static_cast<int>(std::ranges::find(months, date.substr(3, 3)) - months.begin()) + 1;
    year = digits(date.substr(7));
    day = digits(date.substr(0, 2));
  } else if (date.size() == 6 || date.size() == 8) {
    // The last four characters are month and day, so the year has 2 digits in 980131 and 4 in
    // 19980131.
    const std::size_t yearEnd = date.size() - 4;
    read.month = digits(date.substr(yearEnd, 2)).value_or(0);
    year = digits(date.substr(0, yearEnd));
    day = digits(date.substr(yearEnd + 2));
  }
  // Any other length has left year and day unset and ends here too. The day is held against 31 in
  // every month.
  if (!year || !day || *day < 1 || *day > 31 || read.month < 1 || read.month > 12) return std::nullopt;
  read.yearDigits = date.size() == 6 || date.size() == 9 ? 2 : 4;
  read.year = *year;
  read.day = *day;
  return read;
}

std::string shortForm(const Date& date) {
  return zeroField(date.year, date.yearDigits) + zeroField(date.month, 2) + zeroField(date.day, 2);
}

std::string longForm(const Date& date) {
  return zeroField(date.day, 2) + "-" + std::string(months[static_cast<std::size_t>(date.month) - 1]) + "-" +
         zeroField(date.year, date.yearDigits);
}

int julianDay(const Date& d) {
  // The divisions must cut off their fractions, so the brackets matter. 1-JAN-2000 gives 734000 +
  // 30 + 1 - 3500 + 1721014 = 2451545.
  return 367 * d.year + (275 * d.month) / 9 + d.day - (7 * (d.year + (d.month + 9) / 12)) / 4 + 1721014;
}

Date today() {
  const ClockTime now = clockTime();
  return {now.year, now.month, now.day};
}

} // namespace

std::string UTDATE() { return longForm(today()); }
std::string UTTDAY() { return shortForm(today()); }

std::string UTTIME() {
  // One reading serves all three parts, so they belong to the same moment.
  const ClockTime now = clockTime();
  return zeroField(now.hour, 2) + ":" + zeroField(now.minute, 2) + ":" + zeroField(now.second, 2);
}

std::string UTDCNV(std::string_view text) {
  const std::optional<Date> date = readDate(text, 1);
  if (!date) return {};
  // The form changes but the digits of the year do not: 980131 becomes 31-JAN-98, and back.
  return date->isLong ? shortForm(*date) : longForm(*date);
}

DateAnswer UTDATF(std::string_view option, std::string_view date1, std::string_view date2) {
  const DateAnswer invalid{-1, {}};
  const std::string what = StrUpperDup(trimEnd(option));
  const std::optional<Date> date = readDate(date1, 2);
  if (!date || date->yearDigits != 4) return invalid;
  if (what == "FORMAT") return {date->isLong ? 2 : 1, {}};
  if (what == "LONG") return {0, longForm(*date)};
  if (what == "SHORT") return {0, shortForm(*date)};
  if (what == "JULIAN") return {julianDay(*date), {}};
  if (what != "DIF") return invalid;
  const std::optional<Date> other = readDate(date2, 2);
  if (!other || other->yearDigits != 4) return invalid;
  // Negative when date2 is the later one; 1-MAR-2000 against 28-FEB-2000 gives 2.
  return {julianDay(*date) - julianDay(*other), {}};
}
