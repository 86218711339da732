/*
 * Checks the helpers that pad, split, match, order and quote text. They are called directly and
 * share no state; only StrQuoted moves a position that the caller keeps, so that reading can go on
 * behind the quoted text.
 */
#include "base/text.h"

#include <gtest/gtest.h>

using Texts = std::vector<std::string>;

TEST(Text, PaddingAndTrimming) {
  EXPECT_EQ(fit("ABC", 5), "ABC  ");
  EXPECT_EQ(fit("ABCDEF", 4), "ABCD");
  EXPECT_EQ(fitRight("42", 4), "  42");
  // The length is given because the text holds a null character, at which a plain literal would
  // end; nulls are trimmed like blanks.
  EXPECT_EQ(trimEnd(std::string_view(" a \0 ", 5)), " a");
  EXPECT_EQ(trimEnd("  "), "");
  EXPECT_EQ(trim("\t a b\r\n"), "a b");
  EXPECT_EQ(trim(" "), "");
}

TEST(Text, Splitting) {
  EXPECT_EQ(splitLines("a\r\n\nb\n"), (Texts{"a", "", "b"}));
  // A line end closes a line and opens no other, whereas splitText keeps the empty piece behind
  // the last separator.
  EXPECT_EQ(splitLines("\n"), (Texts{""}));
  EXPECT_EQ(splitLines(""), Texts());
  EXPECT_EQ(splitText(";a;", ';'), (Texts{"", "a", ""}));
  EXPECT_EQ(splitWords("  SEA  STATE "), (Texts{"SEA", "STATE"}));
}

// Words match part by part between hyphens. A whole name beats longer ones, as PRINT beats
// PRINTER. EX finds EXPORT alone; EXIT is found when written out.
TEST(Text, Abbreviations) {
  Texts names = {"PLOT-FORMAT", "PLOT-PAGE-SIZE", "EXIT", "EXPORT", "PRINT", "PRINTER", "Wave Set-up"};
  struct {
    const char* word;
    int position;
  } cases[] = {
      {"p-f", 0},
      {"P-P-S", 1},
      {"PL", nameAmbiguous},
      {"EX", 3},
      {"exit", 2},
      {"PRINT", 4},
      {"PRINTE", 5},
      {"-F", nameUnknown},
      {"P-X", nameUnknown},
      {"PRINTERS", nameUnknown},
      {"", nameUnknown},
      {"W-up", nameUnknown},
      {"wave", 6},
  };
  for (auto& typed : cases) EXPECT_EQ(StrVecFindAbbrev(names, typed.word), typed.position) << typed.word;
  EXPECT_EQ(StrVecFindAbbrev(Texts{"ON", "on"}, "ON"), nameAmbiguous);
}

TEST(Text, Wildcards) {
  struct {
    const char* pattern;
    const char* text;
    bool matches;
  } cases[] = {
      {"A*B", "axyzb", true}, {"A*B", "AXBYB", true}, {"A&", "AB", true},  {"A&", "ABC", false},
      {"A&", "A", false},     {"*", "", true},        {"", "", true},      {"", "A", false},
      {"A**", "A", true},     {"*&A", "XXA", true},   {"*&A", "A", false},
  };
  for (auto& match : cases) EXPECT_EQ(StrWildMatch(match.pattern, match.text), match.matches) << match.pattern;
  EXPECT_FALSE(StrWildMatch("a*", "ABC", true));
  EXPECT_TRUE(StrMatchLabel("S-T", "Short-Term"));
  EXPECT_TRUE(StrMatchLabel("*term", "Short-Term"));
  EXPECT_EQ(DblVecEqualFlags(Texts{"1", "1.0e0", "x", "2"}, "1.00"), (std::vector<bool>{true, true, false, false}));
  // Values are compared, so what is no number equals nothing, not even the same text.
  EXPECT_EQ(DblVecEqualFlags(Texts{"x"}, "x"), std::vector<bool>{false});
}

TEST(Text, NaturalOrder) {
  Texts texts = {"A10", "b", "A9", "", "a1", "A100"};
  StrVecSortNatural(texts);
  EXPECT_EQ(texts, (Texts{"", "a1", "A9", "A10", "A100", "b"}));
  // Equal, as the shorter text begins the longer one.
  EXPECT_EQ(StrCompareNatural("Res", "response"), 0);
  EXPECT_EQ(StrCompareNatural("Res2", "Res10"), -1);
  EXPECT_EQ(StrCompareNatural("10", "9"), 1);
  EXPECT_EQ(StrCompareNatural("A-1", "A1"), 1); // "A 1" stands before "A-1"
  EXPECT_EQ(StrCompareNatural("b", "A1"), 1);
}

TEST(Text, Quotes) {
  EXPECT_EQ(StrQuote("it's"), "'it''s'");
  EXPECT_EQ(StrQuote(""), "' '");
  EXPECT_EQ(StrQuote("'a b'"), "'a b'");
  EXPECT_EQ(StrQuote("'"), "''''");
  EXPECT_EQ(StrQuoteIfBlank("ab"), "ab");
  std::size_t position = 2;
  EXPECT_EQ(StrQuoted("A 'it''s' B", position), "it's");
  // Just behind the closing quote at 8; the doubled quote at 5 and 6 gives one character.
  EXPECT_EQ(position, 9u);
  position = 0;
  EXPECT_EQ(StrQuoted("''", position), " ");
  EXPECT_EQ(position, 2u);
  position = 0;
  // The last two quotes are a doubled one, so nothing closes the text and the position stays.
  EXPECT_EQ(StrQuoted("'open''", position), std::nullopt);
  EXPECT_EQ(position, 0u);
}

TEST(Text, Columns) {
  const int widths[] = {4, 2, 3};
  std::string line = StrJoinColumns(Texts{"name", "xyz", "1"}, widths);
  EXPECT_EQ(line, "name   xy   1  ");
  // Columns stand 3 blanks apart; one that the line does not reach comes back as blanks of its
  // width.
  EXPECT_EQ(StrSplitColumns("name   xy", widths), (Texts{"name", "xy", "   "}));
}
