/*
 * Tests how a typed line becomes tokens and how words find labels. GlTtyNextToken cuts one word at
 * a time from a cursor; GlTtyRunLine queues the tokens in GlTtyPending, a shared queue that the
 * tests empty with std::exchange.
 */
#include "environment/linemode/tokens.h"
#include "environment/linemode_fixture.h"

#include <gtest/gtest.h>

namespace {

using Kind = GlTtyTokenKind;

// "kind:value" of each word of the line; the raw text where the word has no value.
std::string words(std::string_view line) {
  std::string result;
  size_t cursor = 0;
  for (GlTtyToken token = GlTtyNextToken(line, cursor); token.kind != Kind::end; token = GlTtyNextToken(line, cursor))
    result += std::to_string(static_cast<int>(token.kind)) + ":" +
              token.value.value_or("<" + token.raw.value_or("") + ">") + "|";
  return result;
}

} // namespace

TEST_F(LineModeTest, CutsALineIntoWords) {
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"  ", ""},
      {"#PRINT @file 10", "10:<#>|4:PRINT|17:<@>|4:file|1:10|"},
      {"7.0 1.25d1 1.5d2 -3 2147483647 2147483646 1x", "1:7.0|2:1.25d1|1:1.5d2|1:-3|2:2147483647|1:2147483646|4:1x|"},
      {"'It''s' '' 'a b'", "3:It's|3: |3:a b|"},
      {"( abc) )", "21:<(>|4:abc|22:<)>|22:<)>|"},
      {": ; .. <<< loop End LOO", "6:<:>|7:<;>|9:<..>|23:<<<<>|18:<LOOP>|19:<END>|4:LOO|"},
      {"PRI? ?PRI ? PRI?? ?? -? @? @..", "8:PRI|8:PRI|8:<?>|14:PRI|14:<?"
                                         "?>|15:<-?>|16:<@?>|20:<@..>|"},
      {"A $x=1$ B % to the end", "4:A|12:x=1|4:B|11:<% to the end>|"},
      {"/tmp/a.jnl", "5:/tmp/a.jnl|"}};
  for (const auto& [line, expected] : cases) EXPECT_EQ(words(line), expected) << line;
}

TEST_F(LineModeTest, ClosesAQuoteThatWasForgotten) {
  EXPECT_EQ(words("'abc def"), "3:abc def|");
  size_t cursor = 0;
  // The doubled quote stands for one inside the text, so a third is added to close it.
  EXPECT_EQ(GlTtyNextToken("'abc''", cursor).raw, "'abc'''");
}

TEST_F(LineModeTest, CalculatorValuesTakeThePlaceOfTheirText) {
  // Takes the calculator's part: it gets the text between the dollar signs with a line end, pushes
  // its result and returns false for a failure. Being global, it is put back at the end.
  GlTtyTheCalculator().run = [](std::string_view program) {
    if (program == "2.111**3\n") GlTtyPushNumber(2.111 * 2.111 * 2.111);
    return program != "bad\n";
  };
  GlTtyRunLine("A $2.111**3$ B");
  const std::deque<GlTtyToken> line = std::exchange(GlTtyPending(), {});
  ASSERT_EQ(line.size(), 4u);
  EXPECT_EQ(line[1].raw, "% $2.111**3$"); // for the journal
  EXPECT_EQ(line[2].value, "9.407293631");
  EXPECT_EQ(line[2].kind, Kind::real);

  GlTtyRunLine("A $bad$ B"); // the rest of the line is dropped
  EXPECT_EQ(std::exchange(GlTtyPending(), {}).size(), 2u);
  GlTtyTheCalculator() = {};
}

TEST_F(LineModeTest, FindsLabelsAndValuesByWord) {
  EXPECT_EQ(GlTtyLabelWord("  Wave Spectrum "), "WAVE-SPECTRUM");
  const StrList texts = {"Short Term", "Long Term", "Short Crested"};
  EXPECT_EQ(GlTtyMatchLabel(texts, "sh", false), (StrList{"Short-Term", "Short-Crested"}));
  // In a pattern, "*" fits a run of characters and "&" a single one; the flag 1 puts the first
  // label in parentheses.
  EXPECT_EQ(GlTtyMatchLabel(texts, "*t&rm", true, std::vector<char>{1, 0, 0}),
            (StrList{"(Short Term)", "Long Term"}));

  start("DEMO: MenuBar { PullDownMenu \"B\" { MenuButton \"A 10\" MenuButton \"A 2\" MenuButton \"Old\" Obsolete }"
        "MenuButton \"A\" }");
  EXPECT_EQ(GlTtyChildLabels(*GlTheTree().menuBar), (StrList{"B", "A"})); // as in the menu
  // Numbers in labels are compared by value, 2 before 10, and the obsolete button is left out.
  EXPECT_EQ(GlTtyChildLabels(item("B")), (StrList{"A-2", "A-10"}));
}
