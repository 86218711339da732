// dates.h
//
// Today's date and time, conversion between the forms of a date, days between dates.
//
//     short   20140305   YYYYMMDD     (140305     YYMMDD)
//     long    05-MAR-2014             (05-MAR-14)
//     time    14:07:59

#pragma once

#include <string>
#include <string_view>

std::string UTDATE(); // today, long
std::string UTTDAY(); // today, short
std::string UTTIME(); // now

// A date may be followed by a blank and other text, which does not count.

// The date in its other form: short to long and long to short, with two or four digits of the year as given. Empty
// when it is no date.
std::string UTDCNV(std::string_view date);

// Works on dates in either form with four digits of the year. The option and the month are read without regard to
// case.
//     "DIF"     result: the days from date2 to date1
//     "JULIAN"  result: the day number of date1 (2451545 is 1 January 2000)
//     "FORMAT"  result: 1 short, 2 long
//     "LONG", "SHORT"  text: date1 in that form
// result is -1 when a date or the option is not valid.
struct DateAnswer {
  int result = 0;
  std::string text;
};
DateAnswer UTDATF(std::string_view option, std::string_view date1, std::string_view date2 = "");
