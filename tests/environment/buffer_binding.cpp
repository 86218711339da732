#include "environment/buffer/values.h"
#include "environment/menu_fixture.h"
#include "tools/texts.h"
#include "tools/told.h"

namespace {

using Binding = MenuTest;

TEST_F(Binding, GetsAnswerAStatusAndNeverAnOldValue) {
  EXPECT_EQ(told([] { EXPECT_EQ(XSGINT("Count").status, XsStatus::noValue); }), "");
  XSPREA("Height", 1.5f);
  XsValue<std::int32_t> wrong;
  std::string text = told([&] { wrong = XSGINT("Height"); });
  EXPECT_EQ(wrong.status, XsStatus::wrongType);
  EXPECT_EQ(wrong.value, 0);
  EXPECT_TRUE(contains(text, "Key: Height contains REA data, not INT data"));
  told([] { EXPECT_EQ(XSPINT("Height", 3), XsStatus::wrongType); });
  EXPECT_EQ(XSGREA("Height").value, 1.5f);
  EXPECT_EQ(XSGREA("HEIGHT").status, XsStatus::noValue); // keys match exactly

  GlSetXsPrint(XsPrint::all);
  EXPECT_TRUE(contains(told([] { XSGINT("Count"); }), "Cannot find any data with key: Count"));
}

TEST_F(Binding, AMissingKeyLeavesAMessageUnderWay) {
  const std::string text = told([] {
    MSGPUT("Cannot find");
    XSGTXT("Name");
    MSGAPP(1, "it");
    MSGUSE(0);
  });
  EXPECT_EQ(text, "      Cannot find it\n");
}

TEST_F(Binding, CutsToTheCallersRoom) {
  std::vector<std::string> texts;
  for (int i = 1; i <= 12; ++i) texts.push_back("text" + std::to_string(i));
  XSPTVC("Names", texts);
  XsValue<std::vector<std::string>> read;
  std::string text = told([&] { read = XSGTVC("Names", 10); });
  EXPECT_EQ(read.status, XsStatus::cutVector);
  EXPECT_EQ(read.value, std::vector<std::string>(texts.begin(), texts.begin() + 10));
  EXPECT_TRUE(contains(text, "ERROR from XSGTVC:"));
  text = told([&] { read = XSGTVC("Names", 12, 5); });
  EXPECT_EQ(read.status, XsStatus::cutTexts);
  EXPECT_EQ(read.value[11], "text1");
  EXPECT_TRUE(contains(text, "Names: 3 entries truncated to 5 characters"));
  XSPTXT("Title", "Sea state");
  EXPECT_EQ(XSGTXT("Title", 9).status, XsStatus::ok);
  EXPECT_EQ(XSGTV1("Names", 12).value, "text12");
  told([] {
    EXPECT_EQ(XSGTXT("Title", 3).status, XsStatus::cutText);
    EXPECT_EQ(XSGTXT("Title", 3).value, "Sea");
    EXPECT_EQ(XSGTV1("Names", 13).status, XsStatus::cutVector);
  });
  XSPINT("One", 7);
  EXPECT_EQ(XSGIVC("One").value, std::vector<std::int32_t>{7}); // a single value is a vector of one
}

TEST_F(Binding, AnUndefinedMarkLivesUntilTheNextPut) {
  XSPTXT("Name", "x");
  XSPUND("Name");
  EXPECT_TRUE(XSTEST("IDENT", "Name"));
  EXPECT_TRUE(XSTEST("UND", "Name"));
  EXPECT_TRUE(XSGTXT("Name").missing());
  XSPTXT("Name", "y");
  EXPECT_FALSE(XSTEST("UND", "Name"));
  EXPECT_TRUE(XSTEST("txt", "Name"));
}

TEST_F(Binding, TestsTellCallbacksWhatIsWanted) {
  XSPTVC("CurAppFlag", std::vector<std::string>{"HaveWaves"}); // as the environment does before a call
  XSPINT("N", 1);
  const struct {
    std::string_view kind, text;
    bool result;
  } cases[] = {{"acc", "Pri+STS+Acc", true}, {"ACC", "Pri+STS+Upd", false}, {"UPD", "pd", false},
               {"FLAG", "havewaves", true},  {"FLAG", "Have", false},       {"APPSTATE", "HaveWaves", false},
               {"LOG", "N", true},           {"RVC", "N", false},           {"IDENT", "M", false}};
  for (const auto& c : cases) EXPECT_EQ(XSTEST(c.kind, c.text), c.result) << c.kind << " " << c.text;
}

TEST_F(Binding, RequestsReplaceTheirOpposite) {
  XSPTVC("SetAppFlag", {"A", "B"});
  XSSFLG("a");
  EXPECT_EQ(XSGTVC("SetAppFlag").value, (std::vector<std::string>{"A", "B"}));
  XSCFLG("A");
  EXPECT_EQ(XSGTVC("SetAppFlag").value, std::vector<std::string>{"B"});
  EXPECT_EQ(XSGTVC("ClrAppFlag").value, std::vector<std::string>{"A"});
}

TEST_F(Binding, ValidationStateFollowsTheValue) {
  EXPECT_EQ(GlAiValidState("Freq"), 0);
  XSPINT("Freq", 1);
  EXPECT_EQ(GlAiValidState("Freq"), -1);
  XSPVAL("Freq", 1);
  EXPECT_EQ(GlAiValidState("Freq"), 1);
  EXPECT_EQ(GlNewTryCount(), 0);
  XSNTRY(2);
  EXPECT_EQ(GlNewTryCount(), 2);
}

TEST_F(Binding, ValuesTravelAsTexts) {
  using enum GlFieldType;
  const struct {
    GlFieldType type;
    std::string_view text, back;
    XsStatus status;
  } cases[] = {{Integer, "1d3", "1000", XsStatus::ok},    {Integer, "2147483647", "2147483647", XsStatus::ok},
               {Integer, "2.5", "", XsStatus::notAValue}, {Real, "2", "2.0", XsStatus::ok},
               {Double, "0.25", "0.25", XsStatus::ok},    {Name, "2 x", "", XsStatus::notAValue},
               {Filename, "  ", " ", XsStatus::ok},       {Text, " as it is ", " as it is ", XsStatus::ok}};
  for (const auto& c : cases) {
    GlAiDelete("v");
    EXPECT_EQ(GlAiPutValFromText(c.type, "v", c.text), c.status) << c.text;
    EXPECT_EQ(GlAiGetValAsText("v", c.type).value, c.back) << c.text;
  }
  GlAiPutTxt("n", " 2 x ");
  EXPECT_EQ(GlAiGetValAsText("n", Name).status, XsStatus::notAValue);
  EXPECT_EQ(GlAiGetValAsText("n", Name).value, "2 x");

  EXPECT_EQ(GlAiPutVecFromText(Real, "r", StrList{"1", "x"}), XsStatus::notAValue);
  EXPECT_EQ(GlAiTypeName("r"), "");
  EXPECT_EQ(GlAiPutVecFromText(Real, "r", StrList{"1", "2.5"}), XsStatus::ok);
  EXPECT_EQ(GlAiGetVecAsText(Real, "r").value, (StrList{"1.0", "2.5"}));
  EXPECT_EQ(GlAiPutVecFromText(Real, "u", StrList{""}), XsStatus::ok);
  EXPECT_EQ(GlAiTypeName("u"), "UND");
}

TEST_F(Binding, ListsABufferAsText) {
  BfSelectBuffer("Other");
  BfPutInt("Count", 5);
  BfPutTxt("My title", "Sea \"A\"");
  BfPutTxt("Word", "x");
  BfPutRvc("Heights", std::vector<float>{1.5f, 2.25f});
  BfPutTvc("Names", std::vector<std::string>{"a \"b\"", ""});
  BfPutIvc("Missing", {}); // nothing is made
  BfPutIvc("Empty", std::vector<std::int32_t>{1});
  BfPutIvc("EMPTY", {}); // in this buffer the same key
  const std::string text = told(BfBufWrite);
  EXPECT_EQ(text.substr(0, 57), "% Format:  TYP key value            for INT DBL REA TXT\n%");
  const std::string_view values = " INT Count 5\n"
                                  " TXT \"My title\" \"Sea \"\"A\"\"\"\n"
                                  " TXT Word x\n"
                                  " RVC Heights     2\n     1.5\n     2.25\n"
                                  " TVC Names     2\n     \"a \"b\"\"\n     \"\"\n"
                                  " IVC Empty     0\n"
                                  "% End of data\n";
  EXPECT_EQ(text.substr(text.find(" INT Count")), values);
  BfDeleteEntry("names");
  BfDeleteEntry("heights");
  EXPECT_EQ(told(BfBufDump), "  Count :\n      5\n  My title :\n      Sea \"A\"\n  Word :\n      x\n  Empty :\n");
}

} // namespace
