// The environment of long term statistics: wave statistics of each direction, and the responses to their cells.

#include "application/statistics/longtermseas.h"

#include "application/data/results.h"
#include "database.h"
#include "database/settings.h"
#include "envfatigue/wave_statistics.h"
#include "tools/texts.h"

#include <cmath>
#include <numbers>

namespace {

using std::numbers::pi;

class LongTermSea : public NewDatabase {
protected:
  LongTermSea() {
    DAPURA("LOWER FREQ", std::vector{0.1f});
    DAPURA("UPPER FREQ", std::vector{4.0f});
  }

  static void assign(float direction, float probability, std::string_view statistics) {
    RSFWDC(direction, {"", probability, std::string(statistics)});
  }

  static std::string shape(ShapeKind kind) {
    return *nameOfShape({.kind = kind, .gamma = 3.3f, .sigmaA = 0.07f, .sigmaB = 0.09f, .l = 5, .n = 4});
  }

  static void storeDiagram(std::string_view name, StatisticsKind kind, std::vector<SeaCell> cells) {
    storeWaveStatistics({.name = std::string(name), .kind = kind, .total = 1, .cells = std::move(cells)});
  }

  // Follows the waves from 0.01 to 10 rad/s.
  static void storeVariable(std::string_view name, float direction, float amplitude, float froude = 0) {
    if (!db::find(TRC::NAM, name)) RSTRCC(name, TransferFunctionControl{"RES-VAR", {}, true, 0});
    RSTRDP(name, direction, froude, {{0.01f, 10}, {amplitude, amplitude}, {0, 0}});
  }

  static std::vector<SeaStateResponse> responses(const ResponseVariable& variable, const LongTermSeas& seas) {
    return *LongTermResponses(variable, seas).inCells(0, 0);
  }
};

} // namespace

// A variable that follows the waves has their height and their zero up-crossing period, whatever the spectrum. Of a
// peak period Tp, that period is 0.7104 Tp for the shapes without an enhanced peak, and 0.7775 Tp (JONSWAP, 3.3).
TEST_F(LongTermSea, HasTheHeightAndPeriodOfItsCells) {
  storeVariable("WAVE", 0, 1);
  const ResponseVariable wave = *readVariable("WAVE");
  struct Case {
    StatisticsKind kind;
    ShapeKind shape;
    double byPeriod;
  };
  const Case cases[] = {
      {StatisticsKind::scatter, ShapeKind::piersonMoskowitz, 1},
      {StatisticsKind::scatter, ShapeKind::jonswap, 1},
      {StatisticsKind::scatter, ShapeKind::generalGamma, 1},
      {StatisticsKind::isscScatter, ShapeKind::issc, 0.9205},
      {StatisticsKind::peakPeriodScatter, ShapeKind::piersonMoskowitz, 0.7104},
      {StatisticsKind::peakPeriodScatter, ShapeKind::jonswap, 0.7775},
      {StatisticsKind::peakPeriodScatter, ShapeKind::generalGamma, 0.7104},
  };
  for (const Case& each : cases) {
    const std::string name = shape(each.shape);
    storeDiagram("SEA", each.kind, {{3, 9, 0.6f, name}, {5, 9.005f, 0.3f, name}, {5, 12, 0.1f, name}});
    assign(0, 1, "SEA");
    told([&] {
      const LongTermSeas seas = *RSENVD(LongTermUse::response, std::array{0.0f});
      EXPECT_EQ(seas.spectra.size(), 2u) << name; // 9 and 9.005 s are one
      const auto found = responses(wave, seas);
      ASSERT_EQ(found.size(), 3u);
      EXPECT_NEAR(found[0].significant, 3, 0.01) << name;
      EXPECT_NEAR(found[1].significant, 5, 0.02) << name;
      EXPECT_NEAR(found[0].period / 9, each.byPeriod, 0.015) << name;
      EXPECT_NEAR(found[2].period / 12, each.byPeriod, 0.01) << name;
    });
  }
}

// The same number is another period in a diagram of Tz than in one of Tp.
TEST_F(LongTermSea, TellsZeroCrossingFromPeakPeriods) {
  const std::string name = shape(ShapeKind::piersonMoskowitz);
  storeDiagram("BYTZ", StatisticsKind::scatter, {{3, 9, 1, name}});
  storeDiagram("BYTP", StatisticsKind::peakPeriodScatter, {{3, 9, 1, name}});
  assign(0, 0.5f, "BYTZ");
  assign(90, 0.5f, "BYTP");
  for (float direction : {0.0f, 90.0f}) storeVariable("WAVE", direction, 1);
  std::array<double, 2> periods{};
  told([&] {
    const LongTermSeas seas = *RSENVD(LongTermUse::response, std::array{0.0f, 90.0f});
    const ResponseVariable wave = *readVariable("WAVE");
    LongTermResponses responses(wave, seas);
    for (std::size_t i : {0u, 1u}) periods[i] = responses.inCells(i, 0)->at(0).period;
  });
  EXPECT_NEAR(periods[0], 9, 0.1);
  EXPECT_NEAR(periods[1], 0.7104 * 9, 0.15);
}

// A Torsethaugen spectrum has another form for each height.
TEST_F(LongTermSea, KeepsTheFormOfEachHeight) {
  storeVariable("WAVE", 0, 1);
  const std::string name = shape(ShapeKind::torsethaugen);
  storeDiagram("SEA", StatisticsKind::peakPeriodScatter, {{2, 12, 0.5f, name}, {9, 12, 0.5f, name}});
  assign(0, 1, "SEA");
  told([&] {
    const LongTermSeas seas = *RSENVD(LongTermUse::response, std::array{0.0f});
    const auto found = responses(*readVariable("WAVE"), seas);
    EXPECT_NEAR(found[0].significant, 2, 0.01);
    EXPECT_NEAR(found[1].significant, 9, 0.05);
    EXPECT_GT(std::abs(found[0].period - found[1].period), 0.2);
    EXPECT_EQ(seas.spectra[1].period, 12);
  });
}

// With cos^2 about 0 degrees and directions 45 degrees apart, a variable that only answers waves from 0 and 45 degrees
// gets the energy of these sectors.
TEST_F(LongTermSea, IsShortCrestedWhereACellSaysSo) {
  for (int degrees = 0; degrees < 360; degrees += 45)
    storeVariable("ROLL", static_cast<float>(degrees), degrees <= 45 ? 1.0f : 0.0f);
  EFFUCD("COS2", {"WAV-SPR-COS", {}, {2}});
  const std::string name = shape(ShapeKind::piersonMoskowitz);
  storeDiagram("SEA", StatisticsKind::scatter, {{2, 8, 0.5f, name, "COS2"}, {2, 8, 0.5f, name}});
  assign(0, 1, "SEA");
  told([&] {
    const LongTermSeas seas = *RSENVD(LongTermUse::response, std::array{0.0f});
    const auto found = responses(*readVariable("ROLL"), seas);
    // The integral of 2/pi cos^2 from -22.5 to 67.5 degrees.
    const auto energy = [](double to) { return (to + std::sin(2 * to) / 2) / pi; };
    EXPECT_NEAR(found[0].significant, 2 * std::sqrt(energy(3 * pi / 8) + energy(pi / 8)), 0.02);
    EXPECT_NEAR(found[1].significant, 2, 0.01);
  });
}

// At a Froude number of 0.2 the ship answers with 1, at 0.1 with 2; waves of 5 m slow her down to 0.15. Beyond the
// curve she keeps its last speed. The curve stands as it was typed, from the highest wave down.
TEST_F(LongTermSea, SlowsTheShipDown) {
  storeVariable("HEAVE", 0, 2, 0.1f);
  storeVariable("HEAVE", 0, 1, 0.2f);
  storeVariable("HEAVE", 90, 2, 0.1f);
  RSSPDC("SLOWER", {{}, {6, 4}, {0.1f, 0.2f}});
  RSSPCA("SLOWER", 0);
  DAPUIA("SPEED_REDUCT", std::vector{1});
  const std::string name = shape(ShapeKind::piersonMoskowitz);
  storeDiagram("SEA", StatisticsKind::scatter, {{3, 8, 0.5f, name}, {5, 8, 0.3f, name}, {7, 8, 0.2f, name}});
  assign(0, 0.5f, "SEA");
  assign(90, 0.5f, "SEA");
  const std::string shown = told([&] {
    const ResponseVariable heave = *readVariable("HEAVE");
    const LongTermSeas seas = *RSENVD(LongTermUse::fatigue, std::array{0.0f, 90.0f});
    LongTermResponses responses(heave, seas);
    EXPECT_EQ(responses.passes(), 1u);
    const auto found = *responses.inCells(0, 0);
    EXPECT_NEAR(found[0].significant, 3, 0.02);
    EXPECT_NEAR(found[1].significant, 7.5, 0.04);
    EXPECT_NEAR(found[2].significant, 14, 0.07);
    EXPECT_EQ(responses.inCells(1, 0)->at(1).significant, 0);
  });
  EXPECT_TRUE(contains(shown, "No speed-reduction curve is assigned to wave direction    90.00")) << shown;
}

TEST_F(LongTermSea, RefusesWhatItCannotUse) {
  const auto refusal = [](LongTermUse use, float direction) {
    return told([&] { EXPECT_FALSE(RSENVD(use, std::array{direction})); });
  };
  assign(0, 1, "NONE");
  assign(10, 1, "GONE");
  assign(20, 1, "ALL");
  assign(30, 1, "MODEL");
  storeDiagram("ALL", StatisticsKind::allParameterScatter, {{1, 8, 1, "PDOH1"}});
  storeDiagram("MODEL", StatisticsKind::nordenstrom, {});
  EXPECT_TRUE(contains(refusal(LongTermUse::response, 0), "have not been assigned to wave direction     0.00"));
  EXPECT_TRUE(contains(refusal(LongTermUse::response, 10), "GONE     does not exist"));
  EXPECT_TRUE(contains(refusal(LongTermUse::response, 20), "is an All-Parameter"));
  EXPECT_TRUE(contains(refusal(LongTermUse::workability, 30), "cannot be used in a workability analysis"));
}

// Long term responses leave out a direction without a probability; fatigue and workability keep it.
TEST_F(LongTermSea, KnowsHowProbableDirectionsAre) {
  storeDiagram("SEA", StatisticsKind::scatter, {{3, 8, 1, shape(ShapeKind::piersonMoskowitz)}});
  assign(0, 0.4f, "SEA");
  assign(90, 0.6f, "SEA");
  assign(180, 0, "SEA");
  const auto combined = [](std::vector<float> directions) {
    bool whole = false;
    told([&] { whole = directionsAreWhole(*RSENVD(LongTermUse::response, directions), "combine"); });
    return whole;
  };
  EXPECT_TRUE(combined({0, 90}));
  EXPECT_TRUE(combined({0, 90, 180}));
  EXPECT_FALSE(combined({0}));
  EXPECT_FALSE(combined({180}));
  told([&] {
    EXPECT_TRUE(RSENVD(LongTermUse::response, std::array{180.0f})->directions.empty());
    EXPECT_EQ(RSENVD(LongTermUse::fatigue, std::array{180.0f})->directions.size(), 1u);
  });
}

// Nordenstrom's model with one visual period, Tz = Tv = 8 s with a scatter of 10 %, and Hs = Hv with an exponential
// distribution of 2 m mean: a share exp(-h/2) of the waves exceeds h.
TEST_F(LongTermSea, TurnsNordenstromsModelIntoCells) {
  storeVariable("WAVE", 0, 1);
  NordenstromStatistics model{.visualPeriods = {{8, 1, 0, 2, 1}},
                              .heightClasses = 20,
                              .periodClasses = 15,
                              .deviations = 4,
                              .maximumHs = 20,
                              .ah = 1,
                              .bh = 1,
                              .at = 2,
                              .bt = 2.0f / 3, // 2 x 8^(2/3) = 8
                              .variation = 0.1f,
                              .steepness = 10,
                              .shape = shape(ShapeKind::piersonMoskowitz)};
  storeWaveStatistics({.name = "MODEL", .kind = StatisticsKind::nordenstrom, .total = 1, .nordenstrom = model});
  assign(0, 1, "MODEL");
  DAPURA("CHAR LENGTH", std::vector{100.0f});
  told([&] {
    const LongTermSeas seas = *RSENVD(LongTermUse::response, std::array{0.0f});
    const LongTermStatistics& sea = *seas.directions[0].statistics;
    ASSERT_EQ(sea.cells.size(), 300u);
    double sum = 0, above10 = 0, period = 0;
    for (const LongTermCell& cell : sea.cells) {
      sum += cell.probability;
      if (cell.hs > 10) above10 += cell.probability;
      period += cell.probability * seas.spectrumOf(cell).period;
    }
    EXPECT_NEAR(sum, 1, 0.005);
    EXPECT_NEAR(above10, std::exp(-5), 1e-4);
    EXPECT_NEAR(period, 8, 0.1);
  });
}
