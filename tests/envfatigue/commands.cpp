// The module's commands, called as the menu calls them.

#include "envfatigue/functions.h"
#include "envfatigue/sn_curves.h"
#include "envfatigue/sn_library.h"
#include "module_fixture.h"
#include "tools/texts.h"

namespace {

using Names = std::vector<std::string>;

// The clear comes first, so fields such as Dir, Weight or Power must be typed after this call, or
// they are lost.
void typeSpreading(std::string_view name, std::string_view type) {
  XSCLRB();
  XSPTXT("Name", name);
  XSPTXT("Descr", "Typed");
  XSPALT("Type", type);
}

} // namespace

TEST_F(Module, ListsHoldWhatDialogsOffer) {
  // The normalised list offers NONE before any function is stored, while the list of spectra
  // starts empty.
  EXPECT_EQ(list("WaveSprN"), Names{"NONE"});
  EXPECT_EQ(list("WaveSpec"), Names{});
  // S10 is stored before S2, yet S2 is expected first below: numbers in names of spectra count by
  // value, not digit by digit. The COS and EQ rows are there to be left out of the spectrum list.
  for (const auto& [name, type] : {std::pair("S10", "WAV-SPC-PM"), std::pair("S2", "WAV-SPC-USER"),
                                   std::pair("COS", "WAV-SPR-COS"), std::pair("EQ", "EQU-SPC-ACC")})
    EFFUCD(name, {type, {}, {1}});
  // A2D is expected after S10 although A sorts before S, so directional spectra follow the others
  // and are not merged into one sorted list.
  EFDWCD("A2D", {"WAV-SPC-US2D", {}, {1, 1, 1}});
  for (const auto& [name, type] : {std::pair("SC", "SCATTER"), std::pair("IS", "ISSC-SCATTER")}) {
    const db::Row row = WST::table.create({{WST::PAR, 3}});
    row.put(WST::NAM, name);
    row.put(WST::TYP, type);
  }
  told([] {
    for (auto install : {EFSNL1, EFSNL2, EFSNL3, EFSNL4}) EXPECT_EQ(install(), 0);
  });
  // B is stored before A and must stay before it in SNCuser: that list keeps the order of storing.
  for (const auto& [name, type] : {std::pair("B", "USER"), std::pair("A", "LOGA")}) {
    SnCurve curve;
    curve.name = name;
    curve.type = type;
    storeSnCurve(SNC::table.create(), curve);
  }

  EXPECT_EQ(list("WaveSpec"), (Names{"S2", "S10", "A2D"}));
  EXPECT_EQ(list("WaveSprN"), (Names{"NONE", "COS"}));
  EXPECT_EQ(list("WaveStat"), (Names{"IS", "SC"}));
  EXPECT_EQ(list("WaveScat"), Names{"SC"});
  EXPECT_EQ(list("EQSpec"), Names{"EQ"});
  EXPECT_EQ(list("SNCuser"), (Names{"B", "A"}));
  // These sizes depend on what the four installers store, so a change to the built-in curves may
  // need new numbers here.
  EXPECT_EQ(list("SNCrvNS").size(), 9u);
  EXPECT_EQ(list("SNCrvKAL2010C203").size(), 53u);
  EXPECT_EQ(list("SNCrvAll").size(), 146u);
  EXPECT_EQ(list("SNCurve").size(), 146u);

  const std::string text = told([] { EXPECT_EQ(call("EFCLST", "SNCurveNew+Fil"), GlCbkStop); });
  EXPECT_TRUE(contains(text, "Callback to S/R EFCLST is illegal. Action code:\n      SNCurveNew+Fil")) << text;
}

TEST_F(Module, SpreadingFunctionsAreCreatedChangedAndDeleted) {
  typeSpreading("USR", "User Defined");
  // The directions are typed unsorted and in degrees. They are stored ascending in radians, each
  // weight moving with its direction: -30, 0, 30 degrees give -0.5236 first and the weights 0.2,
  // 0.7, 0.1.
  XSPRVC("Dir", std::vector<float>{30, -30, 0});
  XSPRVC("Weight", std::vector<float>{0.1f, 0.2f, 0.7f});
  EXPECT_EQ(call("EFCCRE", "Cre+WSF+Acc"), GlCbkDone);
  const auto points = EFFNXY("USR");
  ASSERT_TRUE(points);
  EXPECT_NEAR(points->abscissae[0], -0.5235988, 1e-6);
  EXPECT_EQ(points->ordinates, (std::vector<float>{0.2f, 0.7f, 0.1f}));

  // Only the name is typed after the clear, so the type and directions read below can come from
  // nowhere but the stored function. Dir is shown in degrees again, in stored order, which puts 30
  // last.
  XSCLRB();
  XSPTXT("Name", "USR");
  EXPECT_EQ(call("EFCCRE", "Cha+WSF+Nam+Upd"), GlCbkDone);
  EXPECT_EQ(XSGALT("Type").value, "User Defined");
  EXPECT_NEAR(XSGRVC("Dir").value.at(2), 30, 1e-4);

  // Neither an empty matrix nor a name that is taken changes anything.
  typeSpreading("USR", "User Defined");
  const std::string empty = told([] { EXPECT_EQ(call("EFCCRE", "Cha+WSF+Acc"), GlCbkStop); });
  EXPECT_TRUE(contains(empty, "The wave spreading function is not stored")) << empty;
  // A new type does not make the name free: Create is refused, and the complaint names the type
  // already stored.
  typeSpreading("USR", "Cosine Power");
  XSPINT("Power", 4);
  const std::string taken = told([] { EXPECT_EQ(call("EFCCRE", "Cre+WSF+Acc"), GlCbkStop); });
  EXPECT_TRUE(contains(taken, "as function type: WAV-SPR-USER")) << taken;
  EXPECT_EQ(EFFUCD("USR")->type, "WAV-SPR-USER");

  // The dialog still holds the values of the refused Create. Change accepts them and replaces the
  // user-defined function by a cosine one, with the typed power 4 as its first parameter.
  EXPECT_EQ(call("EFCCRE", "Cha+WSF+Acc"), GlCbkDone);
  EXPECT_EQ(EFFUCD("USR")->parameter(1), 4);

  XSCLRB();
  // GONE was never stored. A missing name in the list neither stops the command nor keeps USR from
  // being deleted.
  XSPTVC("Name", {"USR", "GONE"});
  EXPECT_EQ(call("EFCDEL", "Del+Spr+Acc"), GlCbkDone);
  EXPECT_EQ(FUN::table.size(), 0);
}

TEST_F(Module, ThicknessCorrectionIsAssigned) {
  told([] { EFSNL1(); });
  EXPECT_EQ(call("EFCASS", "Ass+SNT+Upd"), GlCbkDone); // no curve chosen yet
  EXPECT_EQ(XSGALT("Tcorr").value, "None");
  EXPECT_EQ(XSGTYP("ThickRef"), "UND");

  XSCLRB();
  XSPTXT("Name", "KALC-I");
  XSPALT("Tcorr", "Standard T curve");
  // One typed thickness fills both of the first two values of the correction; the third, 0.25,
  // comes with the standard choice and is not typed.
  XSPREA("ThickRefStdT", 0.03f);
  const std::string text = told([] { EXPECT_EQ(call("EFCASS", "Ass+SNT+Acc"), GlCbkDone); });
  EXPECT_TRUE(contains(text, "Thickness correction assigned to SN-curve KALC-I")) << text;
  EXPECT_EQ(EFTSNC("KALC-I"), (ThicknessCorrection{0.03f, 0.03f, 0.25f}));
}

// Expected values: straight lines in log S over log N, by hand.
TEST_F(Module, SnCurvesAreCompletedFromWhatIsTyped) {
  // The stored values are m0, S0, logN0 and the first intercept; m1, S1, logN1 and the second
  // intercept; m2 and the third intercept. An intercept is logN + m log S at the start of its
  // segment. For S0 = 100, m0 = 3 and logN0 = 7 it is 7 + 3 * 2 = 13; a second slope of 5 gives 7
  // + 5 * 2 = 17.
  struct Case {
    const char *type, *letter, *level;
    float levelValue, m0, logN0;
    const char *second, *third;
    float m1, logN1, m2, deviation;
    std::array<float, snParameterCount> stored;
  };
  // In the first case the default tail takes slope m0 + 2 = 5, and the typed logN1 is ignored. In
  // the fourth, S1 follows from the second line: (14 - 8) / 4 = 1.5, so S1 = 31.62 and the third
  // intercept is 8 + 5 * 1.5 = 15.5. The stochastic case stores its intercept two deviations
  // lower: 13 - 2 * 0.2 = 12.6.
  const Case cases[] = {
      {"User",
       "",
       "S0",
       5e7f,
       3,
       7,
       "Default tail",
       "Horisontal tail",
       0,
       8,
       0,
       0, // what is hidden does not count
       {3, 5e7f, 7, 30.09691f, 5, 0, 0, 45.49485f, 0, 0}},
      {"User",
       "",
       "S0",
       100,
       3,
       7,
       "Arbitrary tail",
       "Aligned with second",
       5,
       0,
       9,
       0,
       {3, 100, 7, 13, 5, 0, 0, 17, 5, 0}},
      {"LogA",
       "A",
       "AlogA0",
       12,
       3,
       6,
       "Arbitrary tail",
       "Horisontal tail",
       5,
       8,
       0,
       0,
       {3, 100, 6, 12, 5, 39.81072f, 8, 16, 0, 0}},
      {"LogA",
       "A",
       "AlogA0",
       12,
       3,
       6,
       "Arbitrary tail",
       "Arbitrary tail",
       4,
       8,
       5,
       0,
       {3, 100, 6, 12, 4, 31.62278f, 8, 14, 5, 15.5f}},
      {"Stochastic",
       "S",
       "SlogK0",
       13,
       3,
       7,
       "Aligned with first",
       "",
       0,
       0,
       0,
       0.2f,
       {3, 73.56423f, 7, 12.6f, 3, 0, 0, 12.6f, 0, 0}},
  };
  for (const Case& c : cases) {
    // The letter is put before the names of the fields of that curve type, as in AM0 or SlogN0;
    // type User has no prefix.
    const std::string letter = c.letter;
    XSCLRB();
    XSPTXT("Name", "OWN");
    XSPTXT(letter + "Descr", "Typed");
    XSPALT("Curvtype", c.type);
    XSPREA(c.level, c.levelValue);
    XSPREA(letter + "M0", c.m0);
    XSPREA(letter + "logN0", c.logN0);
    XSPALT(letter + "Dir2segm", c.second);
    XSPALT(letter + "Dir3segm", c.third);
    XSPREA(letter + "M1", c.m1);
    XSPREA(letter + "logN1", c.logN1);
    // Both fields get the same value, so the expected numbers hold whichever of them the command
    // reads.
    XSPREA(letter + "logN1h", c.logN1);
    XSPREA(letter + "M2", c.m2);
    XSPREA("SSdlK0", c.deviation);
    EXPECT_EQ(told([] { EXPECT_EQ(call("EFCCRE", "Cre+SNC+Acc"), GlCbkDone); }), "      SN-curve OWN created\n");
    const auto curve = EFGSNC("OWN");
    ASSERT_TRUE(curve);
    EXPECT_EQ(curve->text, "Typed");
    EXPECT_EQ(curve->deviation, c.deviation);
    // The tolerance is relative, so where 0 is expected the stored value must be exactly 0.
    for (std::size_t i = 0; i < c.stored.size(); i++)
      EXPECT_NEAR(curve->parameters[i], c.stored[i], 1e-6 * c.stored[i]) << c.type << " " << c.second << " " << i;

    // The Change dialog shows the same values, and stores them unchanged.
    EFTSNC("OWN", {0.03f, 0.03f, 0.25f});
    XSCLRB();
    XSPTXT("Name", "OWN");
    EXPECT_EQ(call("EFCCRE", "Cha+SNC+Nam+Upd"), GlCbkDone);
    // The level must come back as typed, not as stored: the stochastic case shows 13 again
    // although 12.6 is stored.
    EXPECT_NEAR(XSGREA(c.level).value, c.levelValue, 1e-5 * c.levelValue);
    told([] { EXPECT_EQ(call("EFCCRE", "Cha+SNC+Acc"), GlCbkDone); });
    const auto changed = EFGSNC("OWN");
    for (std::size_t i = 0; i < c.stored.size(); i++)
      EXPECT_NEAR(changed->parameters[i], c.stored[i], 1e-5 * c.stored[i]) << c.type << " " << i;
    // The correction was assigned outside this dialog, and storing the curve anew must not drop
    // it.
    EXPECT_EQ(changed->thickness[0], 0.03f);

    XSCLRB();
    // OWN has to go before the next case, because Create refuses a name that is taken.
    XSPTVC("Name", {"OWN", "GONE"});
    EXPECT_EQ(told([] { EXPECT_EQ(call("EFCDEL", "Del+SNC+Acc"), GlCbkDone); }), "      SN-curve OWN deleted\n");
  }
}

TEST_F(Module, SnCurvesThatDoNotFitTogetherAreRefused) {
  struct Case {
    float s0, m1, logN1, m2;
    const char* complaint;
  };
  // With m0 = 3 and logN0 = 7, each case breaks one rule: slopes must grow from segment to
  // segment, logN1 must lie beyond logN0, and S0 must not be zero. Equal values are refused too,
  // as logN1 = 7 shows.
  for (const Case& c :
       {Case{100, 2, 8, 5, "M1       =   2.00     <= m0"}, Case{100, 5, 7, 5, "logN1    =   7.00     <= logN0"},
        Case{100, 5, 8, 4, "M2       =   4.00     <= m1"}, Case{0, 5, 8, 5, "S0"}}) {
    XSCLRB();
    XSPTXT("Name", "OWN");
    XSPALT("Curvtype", "User");
    XSPREA("M0", 3);
    XSPREA("S0", c.s0);
    XSPREA("logN0", 7);
    XSPALT("Dir2segm", "Arbitrary tail");
    XSPALT("Dir3segm", "Arbitrary tail");
    XSPREA("M1", c.m1);
    XSPREA("logN1", c.logN1);
    XSPREA("M2", c.m2);
    const std::string text = told([] { EXPECT_EQ(call("EFCCRE", "Cre+SNC+Acc"), GlCbkStop); });
    EXPECT_TRUE(contains(text, "Non-consistent value of " + std::string(c.complaint))) << text;
    EXPECT_TRUE(contains(text, "SN-curve OWN is NOT created")) << text;
  }
  EXPECT_EQ(SNC::table.size(), 0);

  told([] { EFSNL1(); });
  // The dialog is not cleared, so it still holds the zero S0 of the last case; the complaint about
  // the name must come all the same.
  XSPTXT("Name", "KALC-I"); // built-in names are taken, too
  const std::string taken = told([] { EXPECT_EQ(call("EFCCRE", "Cre+SNC+Acc"), GlCbkStop); });
  EXPECT_TRUE(contains(taken, "SN curve KALC-I exists. Names must be unique.")) << taken;
}

TEST_F(Module, RainflowCountingKeepsItsValuesWhenOff) {
  XSPALT("RFOpt", "On");
  XSPREA("TimStp", 0.5f);
  XSPINT("StpNum", 10);
  XSPINT("Seed", 7);
  EXPECT_EQ(call("EFCASS", "Def+RFC+Acc"), GlCbkDone);
  XSCLRB();
  // Only the switch is typed now. The step, the number of steps and the seed are undefined in the
  // dialog and must not overwrite what is stored.
  XSPALT("RFOpt", "Off");
  EXPECT_EQ(call("EFCASS", "Def+RFC+Acc"), GlCbkDone);
  XSCLRB();
  EXPECT_EQ(call("EFCASS", "Def+RFC+Upd"), GlCbkDone);
  EXPECT_EQ(XSGALT("RFOpt").value, "Off");
  EXPECT_EQ(XSGREA("TimStp").value, 0.5f);
  EXPECT_EQ(XSGINT("Seed").value, 7);
}

TEST_F(Module, CommandsWorkOnTheCommonDirectory) {
  DirectoryShape shape;
  ASSERT_EQ(DSDIRO(1, 2, JNEWRW, shape), 0);
  ASSERT_EQ(DEDIDT(), 0);
  ASSERT_EQ(DEDYDT(), 0);
  EFDFUN();
  ASSERT_EQ(DSDIRU(1, 2), 0);
  ASSERT_EQ(DEDCID(), 0);
  EFFUCD("INRS   1", {"RES-SPC-AUTO", {}, {1}});
  typeSpreading("COS2", "Cosine Power");
  XSPINT("Power", 2);
  EXPECT_EQ(call("EFCCRE", "Cre+WSF+Acc"), GlCbkDone);
  EXPECT_EQ(DSCDIR(), (DirectoryName{1, 2}));
  // Two functions were written but the current directory holds one row: the command stored COS2
  // elsewhere and then made directory 1, 2 current again. The list still finds COS2.
  EXPECT_EQ(FUN::table.size(), 1);
  EXPECT_EQ(list("WaveSpr"), Names{"COS2"});
}

TEST_F(Module, ADisplayNeedsASelection) {
  const std::string text = told([] { EXPECT_EQ(call("EFCDIS", "Dis+SNC+Acc"), GlCbkStop); });
  EXPECT_TRUE(text.starts_with("   ** No SN curves are selected\n")) << text;
  // A plot needs an earlier display, and the refused one above does not count.
  EXPECT_EQ(told([] { EXPECT_EQ(EFCPLO("Plo+Acc"), GlCbkStop); }), "   ** No display has been performed\n");
}
