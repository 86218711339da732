// bigletters.h
//
// Letters drawn with stars, for the banner.
//
//      ***    *****      The program's name: 7 rows, two blank columns between the letters.
//     *   *   *    *     The suite's name: 10 rows, 68 columns.
//    *     *  *****

#pragma once

#include <string>
#include <string_view>
#include <vector>

// The rows of the text in big letters: A to Z in any case, digits, "." and blanks; other characters are left out.
// Stops before the first letter that would pass the width.
std::vector<std::string> bigLetters(std::string_view text, std::size_t width);

// The suite's name.
std::vector<std::string> suiteLetters();
