// The rows of the sea's tables as whole things, and sorted lists.

#include "envfatigue/functions.h"

#include "envfatigue/sn_curves.h"
#include "envfatigue/sorting.h"
#include "module_fixture.h"
#include "tools/texts.h"

#include <algorithm>
#include <functional>

namespace {

using Names = std::vector<std::string>;
using Reals = std::vector<float>;

void addFunction(std::string_view name, std::string_view type) {
  EFFUCD(name, {.type = std::string(type), .texts = {}, .parameters = {1}});
}

} // namespace

TEST_F(Module, FunctionsAreReplacedWhole) {
  EFFUCD("PM1", {"WAV-SPC-PM", {"Storm", "w", "S"}, {3, 5, 8, 0.5f}});
  EFFNXA("PM1", Reals{1, 2, 3, 4, 5}, Reals{1, 4, 9, 16, 25});
  // The second set is shorter; none of the five earlier points may survive behind it.
  EFFNXA("PM1", Reals{1, 2, 3}, Reals{3, 2, 1});
  EXPECT_EQ(EFFNXY("PM1")->ordinates, (Reals{3, 2, 1}));

  // Another type has more parameters than the row was made for.
  EFFUCD("PM1", {"WAV-SPC-JONSWAP", {"Storm", "w", "S"}, {3, 5, 8, 0.5f, 0.01f, 3.3f}});
  // The row count below shows that the old row was replaced, not joined by a second one.
  // Parameters are counted from 1, and asking beyond the last stored one gives 0.
  const auto control = EFFUCD("PM1");
  ASSERT_TRUE(control);
  EXPECT_EQ(control->type, "WAV-SPC-JONSWAP");
  EXPECT_EQ(control->texts[0], "Storm");
  EXPECT_EQ(control->parameter(6), 3.3f);
  EXPECT_EQ(control->parameter(7), 0);
  EXPECT_EQ(FUN::table.size(), 1);

  EXPECT_FALSE(EFFNXY("NONE"));
  // The message pads the name to eight characters, hence the run of blanks.
  EXPECT_TRUE(contains(told([] { EXPECT_FALSE(EFFUCD("NONE")); }), "Function named NONE     does not exist"));
}

TEST_F(Module, NamesAreListedByType) {
  for (const char* name : {"S10", "S2", "S1", "WAVE02", "WAVE1"}) addFunction(name, "WAV-SPC-PM");
  for (const char* name : {"C10", "C2", "C1"}) addFunction(name, "WAV-SPR-COS");
  // The type is matched by its beginning, so WAV-SPC finds WAV-SPC-PM. Spectra are sorted by the
  // number in the name, S2 before S10 and WAVE1 before WAVE02; spreading functions are sorted as
  // plain text, C10 before C2.
  EXPECT_EQ(EFFLNA(FUN::NAM, "WAV-SPC"), (Names{"S1", "S2", "S10", "WAVE1", "WAVE02"}));
  EXPECT_EQ(EFFLNA(FUN::NAM, "WAV-SPR"), (Names{"C1", "C10", "C2"}));
  EXPECT_EQ(EFFLNA(FUN::NAM).size(), 8u);

  struct Case {
    const db::Text& key;
    const char* type;
    const char* name;
    bool exists;
  };
  const db::Text unknown("TRC.NAM");
  // An empty type or name matches anything, but at least one row must exist: the scatter table has
  // none and gives false. C1 exists, though not as a spectrum, and a key of an unknown table is
  // simply not found.
  for (const Case& c :
       {Case{FUN::NAM, "", "", true}, Case{FUN::NAM, "", "S1", true}, Case{FUN::NAM, "", "S3", false},
        Case{FUN::NAM, "WAV-SPC", "", true}, Case{FUN::NAM, "EQU-SPC", "", false},
        Case{FUN::NAM, "WAV-SPC", "C1", false}, Case{WST::NAM, "", "", false}, Case{unknown, "", "", false}})
    EXPECT_EQ(EFEXST(c.key, c.type, c.name), c.exists) << c.key.name() << " " << c.type << " " << c.name;
}

TEST_F(Module, ResultsAreNamedByNumber) {
  // The number is right-aligned in the four places after the prefix, so 1 to 9999 fit. Numbers
  // outside that range give no name rather than a cut one.
  EXPECT_EQ(RGENAM(ResultKind::spectrum, 12), "INRS  12");
  EXPECT_EQ(RGENAM(ResultKind::shortTerm, 9999), "ISTR9999");
  EXPECT_FALSE(RGENAM(ResultKind::crossSpectrum, 10000));
  EXPECT_FALSE(RGENAM(ResultKind::crossSpectrum, 0));
  EXPECT_EQ(EFTXNU("INRS  12"), 12);
  EXPECT_FALSE(EFTXNU("INRSAB"));
  EXPECT_FALSE(EFTXNU("IN"));
}

TEST_F(Module, DirectionsAreGivenInDegrees) {
  for (float radians : {6.2830f, 1e-6f, -1.5707963f, 0.09817477f}) {
    const db::Row row = FWD::table.create({{FWD::OMG, 1}, {FWD::RES, 1}});
    row.put(FWD::ANG, radians);
    row.put(FWD::DIR, waveDirectionKey(radians * 57.295776f));
  }
  // The angles come back sorted and in degrees, with 1e-6 radians cleaned to 0. The negative angle
  // stays -90 and is not turned into 270.
  EXPECT_EQ(EFFWDA(), (Reals{-90, 0, 5.625f, 359.9894f}));
  // Keys are hundredths of a degree on the full circle: -90 becomes 270, thus 27000.
  EXPECT_EQ(waveDirectionKey(-90), 27000);
}

TEST_F(Module, ScatterDiagramsHaveClasses) {
  const db::Row row = WST::table.create({{WST::PAR, 3}});
  row.put(WST::NAM, "S");
  row.put(WST::HSI, Reals{2, 1, 1.005f});
  row.put(WST::TZI, Reals{8, 6, 8});
  row.put(WST::PRB, {0.5f, 0.2f, 0.3f});
  const auto classes = EFGWSG("S", 0.01f, 0.01f);
  ASSERT_TRUE(classes);
  EXPECT_EQ(classes->heights, (Reals{1, 2}));
  EXPECT_EQ(classes->periods, (Reals{6, 8}));
  // Heights 1 and 1.005 lie within the tolerance and share a class. Heights run fastest: period 6
  // has 0.2 and 0, then period 8 has 0.3 and 0.5. The pair of height 2 and period 6 was never
  // given and stays 0.
  EXPECT_EQ(classes->probabilities, (Reals{0.2f, 0, 0.3f, 0.5f}));
  EXPECT_FALSE(EFGWSG("T", 0.01f, 0.01f));
}

TEST_F(Module, DirectionalSpectraKeepEachDirection) {
  // Without the control data written by EFDWCD, a direction cannot be stored.
  const std::string missing = told([] { EXPECT_FALSE(EFPDWS("D", 0, Reals{1}, Reals{1})); });
  EXPECT_TRUE(contains(missing, "No Directional wave spectrum data stored")) << missing;
  EFDWCD("D", {"WAV-SPC-US2D", {}, {2, 5, 8}});
  EXPECT_TRUE(EFPDWS("D", 90, Reals{1, 2}, Reals{3, 4}));
  EXPECT_TRUE(EFPDWS("D", 90.004f, Reals{1, 2, 3}, Reals{5, 6, 7})); // the same direction
  // A hundredth of a degree is enough to make a new direction, while 90.004 above replaced the
  // data of 90.
  EXPECT_TRUE(EFPDWS("D", 90.01f, Reals{1}, Reals{8}));
  EXPECT_EQ(EFGDWS("D", 90)->ordinates, (Reals{5, 6, 7}));
  EXPECT_EQ(EFGDWS("D", 90.01f)->ordinates, (Reals{8}));
  EXPECT_EQ(DWF::table.size(), 2);
  EXPECT_TRUE(contains(told([] { EXPECT_FALSE(EFGDWS("D", 45)); }), "has no direction"));

  // These 358 directions and the two stored above fill all 360 places, so the next new one must be
  // refused.
  for (int degrees = 100; degrees < 458; degrees++) EXPECT_TRUE(EFPDWS("D", float(degrees), Reals{1}, Reals{1}));
  const std::string text = told([] { EXPECT_FALSE(EFPDWS("D", 500, Reals{1}, Reals{1})); });
  EXPECT_TRUE(contains(text, "has 360 directions already")) << text;
}

TEST_F(Module, SnCurvesComeBackAsStored) {
  SnCurve curve{"MINE",
                "My curve",
                "STOCHASTIC",
                {"Arbitrary tail", "Horisontal tail"},
                {3, 50, 7, 12.1f, 5, 20, 9, 15.5f, 0, 0},
                {},
                0.2f};
  storeSnCurve(SNC::table.create(), curve);
  // The thickness correction is stored by a call of its own, after the curve, and comes back as
  // part of it.
  EXPECT_TRUE(EFTSNC("MINE", {0.025f, 0.02f, 0.25f}));
  const auto stored = EFGSNC("MINE");
  ASSERT_TRUE(stored);
  EXPECT_EQ(stored->tails, curve.tails);
  EXPECT_EQ(stored->parameters, curve.parameters);
  EXPECT_EQ(stored->thickness, (ThicknessCorrection{0.025f, 0.02f, 0.25f}));
  EXPECT_EQ(stored->deviation, 0.2f);
  // A zero in the first place clears the whole correction: the other two values read back as 0 as
  // well, although they were given.
  EXPECT_TRUE(EFTSNC("MINE", {0, 0.02f, 0.25f})); // no reference thickness, no correction
  EXPECT_EQ(EFTSNC("MINE"), (ThicknessCorrection{}));
  EXPECT_TRUE(contains(told([] { EXPECT_FALSE(EFGSNC("YOURS")); }), "SN-curve named YOURS does not exist."));
}

TEST(SnCurves, ThicknessCorrectionsHaveKinds) {
  // Two equal thicknesses with 0.25 make the standard correction, and a difference of 0.0001 is
  // enough to make it arbitrary. A third value as small as 0.0005 counts as no correction,
  // whatever the thicknesses are.
  EXPECT_EQ(thicknessKind({0.025f, 0.0249f, 0.25f}), "Arbitrary");
  EXPECT_EQ(thicknessKind({0.025f, 0.025f, 0.25f}), "Standard T curve");
  EXPECT_EQ(thicknessKind({0.025f, 0.025f, 0.0005f}), "None");
}

// ---- Sorting

TEST(Sorting, CompanionsMoveAlong) {
  Reals keys{2, 3, 1}, first{20, 30, 10}, second{200, 300, 100};
  // The result tells for each new place the old one: the smallest key, 1, came from index 2.
  EXPECT_EQ(EFSRT3(Order::ascending, keys, first, second), (std::vector{2, 0, 1}));
  EXPECT_EQ(keys, (Reals{1, 2, 3}));
  EXPECT_EQ(first, (Reals{10, 20, 30}));
  EXPECT_EQ(second, (Reals{100, 200, 300}));

  Reals equal{2, 2};
  EXPECT_EQ(EFSRTX(Order::ascending, equal), (std::vector{0, 1}));
  // Descending is the ascending order turned round, so equal keys change places.
  EXPECT_EQ(EFSRTX(Order::descending, equal), (std::vector{1, 0}));

  Reals many;
  // 7 and 2000 have no common factor, so each value from 0 to 1999 occurs once, out of order.
  for (int i = 0; i < 2000; i++) many.push_back(static_cast<float>(i * 7 % 2000));
  EFSRTX(Order::descending, many);
  EXPECT_TRUE(std::ranges::is_sorted(many, std::greater()));
}

TEST(Sorting, SecondKeyCountsWithinGroups) {
  Reals direction{90, 0, 90.005f, 0}, frequency{2, 2, 1, 1}, density{4, 2, 3, 1};
  // 90 and 90.005 differ by less than 0.01 and form one group, in which frequency decides. The
  // returned places, 3, 1, 2, 0, let reorder bring any further list into the same order.
  std::vector<int> from = EFSRT2(Order::ascending, 0.01f, direction, frequency, density);
  EXPECT_EQ(frequency, (Reals{1, 2, 1, 2}));
  EXPECT_EQ(density, (Reals{1, 2, 3, 4}));
  Names further{"d", "b", "c", "a"};
  reorder(from, further);
  EXPECT_EQ(further, (Names{"a", "b", "c", "d"}));
}

TEST(Sorting, ValuesAtEqualDistances) {
  // Both ends are included, so four values from 0 to 3 are one apart. A count of 1 gives just the
  // lower end.
  EXPECT_EQ(EFEQGR(0, 3, 4), (Reals{0, 1, 2, 3}));
  EXPECT_EQ(EFEQGR(2, 3, 1), (Reals{2}));
  EXPECT_TRUE(EFEQGR(0, 1, 0).empty());
  // The first value within the tolerance wins, not the nearest: 1.49 at index 1 is taken although
  // 1.5 follows.
  EXPECT_EQ(EFFNDV(1.5f, Reals{1, 1.49f, 1.5f}, 0.1f), 1);
  EXPECT_EQ(EFFNDV(9, Reals{1}, 0.1f), -1);
}
