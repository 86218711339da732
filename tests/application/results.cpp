// What is stored is found again, within the tolerances, and goes with all its rows when it is deleted.

#include "application/data/results.h"
#include "application/data/names.h"

#include "application/data/deletion.h"
#include "application/data/transfer_functions.h"
#include "database.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "tools/texts.h"

#include <cmath>
#include <numbers>

namespace {

using Reals = std::vector<float>;

// Each test stores through the same calls that it reads with: given data, RSTRCC or RSWACC writes,
// and with the name alone it reads back. NewDatabase comes before each test, so table sizes can be
// compared with exact counts.
class Results : public NewDatabase {
protected:
  // Stores one data row for each pair of direction and speed. The first real value repeats the
  // direction and the first imaginary value the speed, so a reader can tell which row was found.
  static void storeFunction(std::string_view name, std::string_view type, const Reals& directions,
                            const Reals& speeds) {
    // The control row must come first: RSTRDP fails for a name without one, as SURGE shows below.
    ASSERT_TRUE(RSTRCC(name, {.type = std::string(type), .texts = {"Text", "Frequency", "Amplitude"}}));
    for (float direction : directions)
      for (float speed : speeds)
        ASSERT_TRUE(RSTRDP(name, direction, speed, {{0.1f, 0.5f, 1}, {direction, 2, 3}, {speed, 5, 6}}));
  }
};

TEST_F(Results, TransferFunctionsAreFoundWithinTheTolerances) {
  storeFunction("HEAVE", "RIGID-MOTION", {0, 90}, {0, 0.1f});
  const auto pairs = RSTRCL("HEAVE");
  ASSERT_TRUE(pairs);
  EXPECT_EQ(pairs->directions, (Reals{0, 90}));
  EXPECT_EQ(pairs->froudeNumbers, (Reals{0, 0.1f}));
  EXPECT_EQ(RSTRCC("HEAVE")->texts[2], "Amplitude");

  // 89.996 is 0.004 degrees from 90 and 0.1004 is 0.0004 from 0.1, both just inside the
  // tolerances. The value 90 proves that the right row was taken.
  EXPECT_EQ(RSTRDG("HEAVE", 89.996f, 0.1004f)->real[0], 90);
  EXPECT_EQ(RSTRDG("HEAVE", 89.996f, 0.1004f)->imaginary[0], 0.1f);
  // 0.5009 still counts as the second frequency, 0.5, so the second items of both lists come back:
  // 2 and 5. 0.5011 is too far away.
  EXPECT_EQ(RSTRDF("HEAVE", 90, 0, 0.5009f), std::complex(2.0f, 5.0f));
  const std::string text = told([] {
    EXPECT_FALSE(RSTRDF("HEAVE", 90, 0, 0.5011f)); // says nothing
    EXPECT_FALSE(RSTRDG("HEAVE", 0.006f, 0));
    // 360 degrees is not taken for the stored 0.
    EXPECT_FALSE(RSTRDG("HEAVE", 360, 0));
    EXPECT_FALSE(RSTRDG("SURGE", 0, 0));
    EXPECT_FALSE(RSTRDP("SURGE", 0, 0, {}));
  });
  EXPECT_TRUE(contains(text, "HEAVE   , for wave direction 360.\n")) << text;
  EXPECT_TRUE(contains(text, "No transfer function data stored")) << text;

  // Stored again with fewer frequencies.
  ASSERT_TRUE(RSTRDP("HEAVE", 90, 0.1f, {{0.3f}, {7}, {8}}));
  // The new lists replace the old ones whole: no value of the former three frequencies stays
  // behind the 7.
  EXPECT_EQ(RSTRDG("HEAVE", 90, 0.1f)->real, Reals{7});
  // Two directions times two speeds make 4 entries; storing a pair again must not add a fifth.
  EXPECT_EQ(db::find(TRC::NAM, "HEAVE").size(TRC::TFD), 4);
}

// 180 directions and 3 speeds make 540 pairs. The very last one is read, so a list cut short
// anywhere would show.
TEST_F(Results, TransferFunctionsHaveAnyNumberOfPairs) {
  Reals directions;
  for (int i = 0; i < 180; i++) directions.push_back(static_cast<float>(2 * i));
  storeFunction("ROLL", "RIGID-MOTION", directions, {0, 0.1f, 0.2f});
  EXPECT_EQ(RSTRCL("ROLL")->directions, directions);
  EXPECT_EQ(RSTRDG("ROLL", 358, 0.2f)->real[0], 358);
}

TEST_F(Results, TransferFunctionsAreListedByTheirType) {
  for (const auto& [name, type] : {std::pair{"P10", "RES-VAR-USER"},
                                   {"P2", "PANEL-PRESSURE"},
                                   {"HEAVE", "RIGID-MOTION"},
                                   {"SECL1", "SECTIONAL-FORCE"},
                                   {"FORCE1", "EXCITATION-FORCE"}})
    ASSERT_TRUE(RSTRCC(name, {.type = type, .texts = {}}));
  using Names = std::vector<std::string>;
  // The order is that of the types, neither that of storing nor of the alphabet: P2 precedes P10
  // because panel pressures come before response variables.
  EXPECT_EQ(RSLNAM(TRC::NAM), (Names{"HEAVE", "FORCE1", "P2", "P10", "SECL1"}));
  // BASIC is a group of types, which leaves out panel pressures and response variables; RES-VAR
  // and RIGID match the beginning of a type.
  EXPECT_EQ(RSLNAM(TRC::NAM, "BASIC"), (Names{"HEAVE", "FORCE1", "SECL1"}));
  EXPECT_EQ(RSLNAM(TRC::NAM, "RES-VAR"), Names{"P10"});
  EXPECT_EQ(RSNTYP(TRC::NAM), 5);
  EXPECT_EQ(RSNTYP(TRC::NAM, "RIGID"), 1);
}

TEST_F(Results, EncounterFrequencies) {
  // The length turns a Froude number into a speed, so it has to be set before the first call.
  DAPURA("CHAR LENGTH", Reals{100}, 1);
  const auto encounter = [](float froude, float heading) {
    Reals frequency{0.5f};
    RSENCF(froude, heading, frequency);
    return frequency[0];
  };
  const float gravity = DAGERC("GRAVITY");
  // The expected value is w + Fr sqrt(L / g) w^2 cos(heading). With g near 9.81 a frequency of 0.5
  // becomes about 0.66.
  EXPECT_NEAR(encounter(0.2f, 0), 0.5 + 0.2 * std::sqrt(100 / gravity) * 0.25, 1e-6);
  // Abeam the cosine is zero, and speed changes nothing.
  EXPECT_NEAR(encounter(0.2f, std::numbers::pi_v<float> / 2), 0.5, 1e-6);
  EXPECT_EQ(encounter(0, 0), 0.5f);
}

TEST_F(Results, LongTermResponses) {
  ASSERT_TRUE(RSLTCC("HEAVE", {"RESPONSE", {"Heave", "", ""}}));
  ASSERT_TRUE(RSLTCP("HEAVE", 45, 0, {{1, 2}, {2, 4, 8}, {10, 20, 40}}));
  // The quantile is looked up in the second list, and the response at the same place is returned:
  // 4 is second there, hence 20.
  EXPECT_EQ(RSLTDQ("HEAVE", 45, 0, 4.00009f), 20);
  EXPECT_EQ(told([] { EXPECT_FALSE(RSLTDQ("HEAVE", 45, 0, 4.0002f)); }), "");
  // The 10 stands in sixth place, behind the levels, so it is not found as a level although the
  // list holds it.
  ASSERT_TRUE(RSLTCP("HEAVE", 45, 0, {{1}, {2, 4, 0, 0, 0, 10}, {10, 20, 0, 0, 0, 40}}));
  EXPECT_FALSE(RSLTDQ("HEAVE", 45, 0, 10)); // that are years
  ASSERT_TRUE(RSLTCP("HEAVE", 45, 0, {{1}, {2}, {11}}));
  EXPECT_EQ(RSLTDG("HEAVE", 45, 0)->responses, Reals{11});
  EXPECT_TRUE(contains(told([] { EXPECT_FALSE(RSLTDG("HEAVE", 90, 0)); }), "Long term response HEAVE"));
}

TEST_F(Results, FatigueAndWorkabilityKeepEachItemApart) {
  ASSERT_TRUE(RSFACC("STRESS", {"", "X", {0.5f}}));
  const FatigueData ahead{0, 0, "WIN", 0.25f, 0.1f, {1}, {5}, {10}, {0.1f}};
  const FatigueData abeam{90, 0, "WAVE02", 0.75f, 0.4f, {1, 2}, {5, 6}, {10, 3}, {0.1f, 0.3f}};
  // The same direction twice in one call must still give one entry in the list of directions
  // below.
  ASSERT_TRUE(storeFatigue("STRESS", std::array{ahead, ahead}));
  // A second call adds to what is stored under the name and does not replace it.
  ASSERT_TRUE(storeFatigue("STRESS", std::array{abeam}));
  std::vector<FatigueData> fatigue;
  // 45 degrees was never stored. It is reported and skipped, and the result holds 90 degrees alone
  // instead of failing as a whole.
  const std::string missing = told([&] { fatigue = RSFADG("STRESS", Reals{45, 90}, 0); });
  EXPECT_TRUE(contains(missing, "Long term fatigue STRESS  , for wave direction 45.0")) << missing;
  ASSERT_EQ(fatigue.size(), 1u);
  EXPECT_EQ(fatigue[0].scatterDiagram, "WAVE02");
  EXPECT_EQ(fatigue[0].probability, 0.75f);
  EXPECT_EQ(fatigue[0].damages, (Reals{0.1f, 0.3f}));
  EXPECT_EQ(RSFACL("STRESS")->directions, (Reals{0, 90}));

  ASSERT_TRUE(RSWACC("CRANE", {"Crane", {0, 90}, {"WIN", "WAVE02"}, {1, 1}}));
  // Each item carries its own number as limit and first value, so that a mix-up of items shows.
  for (float i = 0; i < 45; i++)
    ASSERT_TRUE(storeWorkability("CRANE", "V" + std::to_string(static_cast<int>(i)), {i, {i, 1}}));
  // An item is known by its name and limit together: V7 with 0.5 becomes a new item at index 45
  // and leaves V7 with 7 alone.
  ASSERT_TRUE(storeWorkability("CRANE", "V7", {0.5f, {8, 9}})); // another limit for it
  EXPECT_EQ(RSWACC("CRANE")->directions, (Reals{0, 90}));
  EXPECT_EQ(RSWADG("CRANE", 7)->values, (Reals{7, 1}));
  EXPECT_EQ(RSWADG("CRANE", 45)->values, (Reals{8, 9}));
  EXPECT_EQ(RSWADG("CRANE", 44)->allowable, 44);
  // Items count from 0, so the 46 stored ones end at index 45.
  EXPECT_TRUE(contains(told([] { EXPECT_FALSE(RSWADG("CRANE", 46)); }), "does not exist"));

  EXPECT_EQ(RSDELF("STRESS", "FAT-CALC"), 0);
  EXPECT_EQ(RSDELF("CRANE", "WORK-ANALY"), 0);
  // Sizes cannot be negative, so a sum of 0 means that all four tables are empty.
  EXPECT_EQ(FAD::table.size() + WAD::table.size() + FAC::table.size() + WAC::table.size(), 0);
}

TEST_F(Results, SecondOrderFunctionsNeedBothDirections) {
  const db::Row control = RS2TCC("DRIFT", {"SUM-FORCE", {"Drift", "", ""}});
  ASSERT_TRUE(control);
  ASSERT_TRUE(RS2TDP(control, 0, 90, 0, {{0.4f}, {0.5f}, {1}, {0}}));
  ASSERT_TRUE(RS2TDP(control, 90, 0, 0, {{0.4f}, {0.5f}, {2}, {0}}));
  // 90.004 lies within the tolerance of 90, so this replaces the first row: 3 is read instead of
  // 1. The row with the directions exchanged keeps its 2.
  ASSERT_TRUE(RS2TDP(control, 0, 90.004f, 0, {{0.4f}, {0.5f}, {3}, {0}}));
  EXPECT_EQ(RS2TDG("DRIFT", 0, 90, 0)->real, Reals{3});
  EXPECT_EQ(RS2TDG("DRIFT", 90, 0, 0)->real, Reals{2});
  // 0 degrees is known as first and as second direction, but never as both, and a pair must match
  // in both.
  EXPECT_TRUE(contains(told([] { EXPECT_FALSE(RS2TDG("DRIFT", 0, 0, 0)); }),
                       "Second order transfer function DRIFT for wave"));
  // A damaged database may hold lists of any length.
  ASSERT_TRUE(RS2TDP(control, 0, 0, 0, {{0.4f, 0.5f}, {0.4f}, {1, 2, 3}, {0, 0}}));
  // The shortest of the four lists has one item, so only one value is read.
  EXPECT_EQ(RS2TDG("DRIFT", 0, 0, 0)->real, Reals{1});
}

TEST_F(Results, SpeedCurvesAreReplacedWhole) {
  // First fewer points, then more than ever before: neither old points nor old lengths may
  // survive.
  for (std::size_t points : {5u, 3u, 8u}) {
    ASSERT_TRUE(RSSPDC("SLOW", {{"Text", "", ""}, Reals(points, 2), Reals(points, 0.1f)}));
    EXPECT_EQ(RSSPDC("SLOW")->heights.size(), points);
    EXPECT_EQ(RSSPDC("SLOW")->froudeNumbers.size(), points);
  }
  EXPECT_EQ(SPD::table.size(), 1);
}

TEST_F(Results, AWaveDirectionUsesOneSpeedCurve) {
  for (float direction : {90.0f, 120.0f, 150.0f, 90.0f}) RSSPCA("A", direction);
  EXPECT_EQ(RSSPCA("A"), (Reals{90, 120, 150}));
  // 120.004 is the same direction as 120 within the tolerance, so A loses it, while B keeps the
  // value as given.
  RSSPCA("B", 120.004f);
  RSSPCA("B", 90);
  EXPECT_EQ(RSSPCA("A"), Reals{150});
  EXPECT_EQ(RSSPCA("B"), (Reals{120.004f, 90}));
  RSSPCA("B", 150);
  // A has lost its last direction to B, and its row is gone with it.
  EXPECT_EQ(SPC::table.size(), 1);
}

TEST_F(Results, RegisteredWaveDirectionsKeepTheirSea) {
  addBody("SHIP", 2);
  registerWaveDirection(30);
  EXPECT_EQ(RSFWDC(30)->waveStatistics, "NONE");
  RSFWDC(30, {"Swell", 0.4f, "WIN"});
  // Registering a direction within the tolerance of a known one must not reset its sea to NONE.
  registerWaveDirection(30.004f);
  EXPECT_EQ(RSFWDC(30)->probability, 0.4f);
  EXPECT_EQ(RSFWDC(30)->waveStatistics, "WIN");
  EXPECT_FALSE(RSFWDC(31));
  // The list of directions is read from the settings directory, not from that of the body.
  DirectoryScope common(settingsDirectory());
  EXPECT_EQ(EFFWDA(), Reals{30});
}

TEST_F(Results, AreDeletedWithTheirDataRows) {
  addBody("SHIP", 2);
  storeFunction("RV1", "RES-VAR-DISP", {0, 45, 90}, {0});
  storeFunction("RV2", "RES-VAR-DISP", {0}, {0});
  EXPECT_EQ(RSDELF("RV1", "RES-VAR-DISP"), 0);
  // RV1 had three data rows and RV2 one; what is left is exactly that of RV2.
  EXPECT_EQ(TRC::table.size(), 1);
  EXPECT_EQ(TRD::table.size(), 1);
  // The result is 0 when something was deleted, 1 when the name is not found, and -1 for an
  // illegal type.
  EXPECT_EQ(RSDELF("RV1", "RES-VAR"), 1);

  const std::string spectrum = *RGENAM(ResultKind::spectrum, 5);
  ASSERT_TRUE(EFFUCD(spectrum, {"RES-SPC-AUTO", {}, {}}));
  // Must be set before the deletion, which lowers it: the entry that equals the number of the
  // deleted spectrum, 5, becomes 4. The others stay, and so does the 4 when the second deletion
  // finds nothing.
  DAPUIA("MAX_RE_SPEC", std::vector{1, 5, 9});
  EXPECT_EQ(RSDELF(spectrum, "RES-SPC-AUTO"), 0);
  EXPECT_EQ(RSDELF(spectrum, "RES-SPC-AUTO"), 1);
  EXPECT_EQ(DAGEIA("MAX_RE_SPEC", 1, 3).values, (std::vector{1, 4, 9}));

  EXPECT_TRUE(contains(told([] { EXPECT_EQ(RSDELF("RV2", "RIGID"), -1); }), "illegal type: RIGID"));

  DirectoryScope common(settingsDirectory());
  ASSERT_TRUE(EFDWCD("SEA2D", {"WAV-SPC-US2D", {}, {}}));
  ASSERT_TRUE(EFPDWS("SEA2D", 0, Reals{1}, Reals{1}));
  // The group WAV-SPC is enough to delete a row of the type WAV-SPC-US2D, together with its data
  // row.
  EXPECT_EQ(RSDELF("SEA2D", "WAV-SPC"), 0);
  EXPECT_EQ(DWC::table.size() + DWF::table.size(), 0);
}

} // namespace
