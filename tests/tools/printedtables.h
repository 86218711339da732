// printedtables.h
//
// Sessions whose outcome is printed on the screen: the rows of all tables that a run of the program printed.
//
//     class Results : public PrintedTables {};
//     TEST_F(Results, ...) {
//       type("CREATE ...\nPRINT RESPONSE-SPECTRUM 1\n");
//       expectRow(0, "1 4.996E+00 8.178");       // the last printed digit may differ by one
//       EXPECT_TRUE(told("Created ..."));

#pragma once

#include "tools/session.h"
#include "tools/tempdir.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <gtest/gtest.h>
#include <sstream>
#include <string>
#include <vector>

using Cells = std::vector<std::string>;

inline Cells words(const std::string& line) {
  std::istringstream stream(line);
  Cells cells;
  for (std::string cell; stream >> cell;) cells.push_back(cell);
  return cells;
}

// One unit in the last digit of a printed number: 0.001 for 8.178, 0.0001E+01 for 1.2345E+01.
inline double lastDigit(const std::string& number) {
  const std::size_t point = number.find('.');
  if (point == std::string::npos) return 0;
  const std::size_t exponent = number.find('E');
  const auto places = static_cast<double>(std::min(exponent, number.size()) - point - 1);
  return std::pow(10, (exponent == std::string::npos ? 0 : std::atof(&number[exponent + 1])) - places);
}

inline bool sameCell(const std::string& printed, const std::string& expected) {
  if (printed == expected) return true;
  return std::abs(std::atof(printed.c_str()) - std::atof(expected.c_str())) <= 1.01 * lastDigit(expected) &&
         printed.find('.') == expected.find('.') && printed.size() == expected.size();
}

class PrintedTables : public testing::Test {
protected:
  // Runs the commands on a new database and keeps the rows of all tables that were printed on the screen. `refused`:
  // how many of them the program is to refuse, wholly or in part.
  void type(const std::string& commands, int refused = 0) {
    session = runProgram({"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW"}, commands + "FILE EXIT\n");
    EXPECT_EQ(session.code, refused == 0 ? 1 : 2);
    EXPECT_EQ(std::ranges::count(session.err, '\n'), refused) << session.err;
    std::istringstream lines(session.out);
    bool inTable = false, afterBlank = false;
    std::vector<Cells> perhaps; // behind an empty line: more rows, or the heading of the next table
    const auto keep = [&] {
      rows.insert(rows.end(), perhaps.begin(), perhaps.end());
      perhaps.clear();
    };
    for (std::string line; std::getline(lines, line);) {
      if (line.starts_with("-----")) {
        inTable = true;
        afterBlank = false;
        perhaps.clear();
      } else if (line.starts_with("#") || line.starts_with("   **")) {
        inTable = false;
        keep();
      } else if (line.empty()) {
        afterBlank = true;
      } else if (inTable) {
        (afterBlank ? perhaps : rows).push_back(words(line));
      }
    }
    keep();
  }

  void expectRow(std::size_t row, const std::string& expected) const {
    ASSERT_LT(row, rows.size()) << session.out;
    const Cells cells = words(expected);
    ASSERT_EQ(rows[row].size(), cells.size()) << session.out;
    for (std::size_t i = 0; i < cells.size(); i++)
      EXPECT_TRUE(sameCell(rows[row][i], cells[i])) << rows[row][i] << " is not " << cells[i];
  }

  bool told(std::string_view text) const { return session.out.find(text) != std::string::npos; }

  TempDir dir;
  Session session;
  std::vector<Cells> rows;
};
