// Create Response Spectrum, Response Co Spectrum and Short Term Response.

#include "application/data/results.h"
#include "application/data/transfer_functions.h"
#include "application/statistics/newresults.h"
#include "application/statistics/responsespectra.h"
#include "application/statistics/shorttermresponses.h"
#include "application/statistics/spectrumtypes.h"
#include "database.h"
#include "database/settings.h"
#include "support/messages/remarks.h"
#include "tools/texts.h"

#include <cmath>
#include <numbers>

namespace {

class Responses : public NewDatabase {
protected:
  Responses() {
    // A flat sea of 1 m^2 s from 0.5 to 1.5 rad/s.
    for (int i = 0; i <= 100; i++) frequencies.push_back(0.5f + 0.01f * static_cast<float>(i));
    storeSea("FLAT", "WAV-SPC-PM", {101, 4, 6}, 1);
  }

  void storeSea(std::string_view name, std::string type, std::vector<float> parameters, float ordinate) {
    EFFUCD(name, {std::move(type), spectrumTexts("sea"), std::move(parameters)});
    EFFNXA(name, frequencies, std::vector<float>(frequencies.size(), ordinate));
  }

  void storeVariable(std::string_view name, float direction, float real, float imaginary = 0, float froude = 0,
                     std::string_view type = "RES-VAR") {
    const auto flat = [&](float value) { return std::vector<float>(frequencies.size(), value); };
    if (!db::find(TRC::NAM, name)) RSTRCC(name, TransferFunctionControl{std::string(type), {}, true, 50});
    RSTRDP(name, direction, froude, {frequencies, flat(real), flat(imaginary)});
  }

  static FunctionControl result(ResultKind kind, int number) { return *EFFUCD(*RGENAM(kind, number)); }

  std::vector<float> frequencies;
  const StoredSpreading longCrested;
};

} // namespace

// With w + a w^2 as the frequency of encounter: m1 is the integral of (w + a w^2) S over the wave frequency.
TEST_F(Responses, AreWeighedByTheFrequencyOfEncounter) {
  storeVariable("HEAVE", 0, 1, 0, 0.2f);
  DAPURA("CHAR LENGTH", std::vector{100.0f});
  DAPUIA("FORWARD SPEED", std::vector{1});
  const std::string shown = told([&] { EXPECT_TRUE(RSCRSP("HEAVE", "", {{0}, {"FLAT"}, longCrested})); });
  EXPECT_TRUE(contains(shown, "Number:    1  using: HEAVE  Dir=0.0  Fro=0.20  FLAT")) << shown;
  const FunctionControl spectrum = result(ResultKind::spectrum, 1);
  const double a = 0.2 * std::sqrt(9.81 * 100) / 9.81;
  EXPECT_NEAR(spectrum.parameter(2), 1, 1e-4);
  EXPECT_NEAR(spectrum.parameter(3), 1 + a * (std::pow(1.5, 3) - std::pow(0.5, 3)) / 3, 1e-3);
  EXPECT_EQ(spectrum.parameter(9), 50);
  EXPECT_EQ(spectrum.parameter(10), 0.2f);
}

// H1 = 3 and H2 = 2i never move together; H1 and 2 H1 always do.
TEST_F(Responses, OfTwoVariablesHaveACovariance) {
  storeVariable("HEAVE", 0, 3);
  storeVariable("PITCH", 0, 0, 2);
  storeVariable("DOUBLE", 0, 6);
  told([&] {
    EXPECT_TRUE(RSCRSP("HEAVE", "PITCH", {{0}, {"FLAT"}, longCrested}));
    EXPECT_TRUE(RSCRSP("HEAVE", "DOUBLE", {{0}, {"FLAT"}, longCrested}));
  });
  const FunctionControl apart = result(ResultKind::crossSpectrum, 1), together = result(ResultKind::crossSpectrum, 2);
  EXPECT_NEAR(apart.parameter(2), 0, 1e-6);
  EXPECT_NEAR(apart.parameter(4), 9, 1e-3);
  EXPECT_NEAR(apart.parameter(5), 4, 1e-3);
  EXPECT_NEAR(together.parameter(2), 18, 1e-2);
  EXPECT_NEAR(together.parameter(3), 1, 1e-4);
}

// Small ones, too, but not the rounding errors of a solver, as roll in head seas.
TEST_F(Responses, CorrelateThoughTheyAreSmall) {
  for (float direction : {0.0f, 90.0f}) {
    storeVariable("STRAIN", direction, 1e-5f);
    storeVariable("ROLL", direction, direction == 0 ? 1e-7f : 1e-4f);
  }
  told([&] { EXPECT_TRUE(RSCRSP("STRAIN", "ROLL", {{0, 90}, {"FLAT"}, longCrested})); });
  EXPECT_EQ(result(ResultKind::crossSpectrum, 1).parameter(3), 0);
  EXPECT_NEAR(result(ResultKind::crossSpectrum, 2).parameter(3), 1, 1e-4);
}

// A response of 2 at all frequencies doubles the sea's height, from more than 60 frequencies, too.
TEST_F(Responses, ToAGeneralGammaSea) {
  frequencies.clear();
  for (int i = 1; i <= 200; i++) frequencies.push_back(0.05f * static_cast<float>(i));
  storeSea("GAMMA", "WAV-SPC-GAMMA", {0, 3, 8, 0, 5, 4}, 0);
  storeVariable("HEAVE", 0, 2);
  told([&] { EXPECT_TRUE(RSCRSP("HEAVE", "", {{0}, {"GAMMA"}, longCrested})); });
  EXPECT_NEAR(result(ResultKind::spectrum, 1).parameter(6), 6, 0.01);
  EXPECT_NEAR(result(ResultKind::spectrum, 1).parameter(7), 8, 0.05);
  EXPECT_TRUE(EFFNXY(*RGENAM(ResultKind::spectrum, 1))->abscissae.empty());
}

// All energy of the sea comes from 90 degrees, where the response is 2; the four directions share the circle.
TEST_F(Responses, ToADirectionalSeaComeFromAllItsDirections) {
  EFDWCD("SWELL", {"WAV-SPC-US2D", spectrumTexts("swell"), {2, 0, 0}});
  for (float direction : {0.0f, 90.0f, 180.0f, 270.0f}) {
    const float density = direction == 90 ? 4.0f : 0.0f;
    // Each direction has frequencies of its own.
    const std::vector own{direction == 90 ? 0.5f : 0.7f, 1.5f}, densities{density, density};
    EFPDWS("SWELL", direction, own, densities);
    storeVariable("HEAVE", direction, direction == 90 ? 2.0f : 1.0f);
    storeVariable("PITCH", direction, 3);
  }
  told([&] {
    EXPECT_TRUE(RSCRSP("HEAVE", "", {{0}, {"SWELL"}, longCrested}));
    EXPECT_TRUE(RSCRSP("HEAVE", "PITCH", {{0}, {"SWELL"}, longCrested}));
  });
  EXPECT_NEAR(result(ResultKind::spectrum, 1).parameter(2), 4, 1e-4);
  const FunctionControl both = result(ResultKind::crossSpectrum, 1);
  EXPECT_NEAR(both.parameter(2), 6, 1e-4);
  EXPECT_NEAR(both.parameter(4), 4, 1e-4);
  EXPECT_NEAR(both.parameter(5), 9, 1e-4);
}

// What was not selected, or has no weight, is nobody's business.
TEST_F(Responses, AreCheckedForWhatIsTaken) {
  for (float direction : {0.0f, 90.0f}) storeVariable("HEAVE", direction, 1, 0, 0.1f);
  storeVariable("HEAVE", 0, 1, 0, 0.2f);
  RSTRDP("HEAVE", 90, 0.1f, {{0.1f, 1}, {1, 1}, {0, 0}});
  const auto respond = [&](float direction, std::vector<std::string> seas) {
    return told([&] {
      EXPECT_TRUE(RSCRSP("HEAVE", "", {{direction}, std::move(seas), longCrested}));
      tellRemarks();
    });
  };
  std::string shown = respond(0, {"FLAT"});
  EXPECT_FALSE(contains(shown, "does not exist")) << shown;
  EXPECT_FALSE(contains(shown, "at 1 rad/s")) << shown;
  shown = respond(90, {"FLAT", "FLAT"});
  EXPECT_EQ(count(shown, "does not exist"), 1) << shown;
  EXPECT_EQ(count(shown, "is still high at 1 rad/s, where its results end"), 1) << shown;
}

// The directions of a variable may be stored in any order. The sea comes from 90 degrees, which stands for a quarter of
// the circle: nothing is known of the half between 90 and 270.
TEST_F(Responses, ToADirectionalSeaDoNotDependOnTheOrderOfDirections) {
  EFDWCD("SWELL", {"WAV-SPC-US2D", spectrumTexts("swell"), {2, 0, 0}});
  for (float direction : {0.0f, 270.0f, 90.0f}) {
    const float density = direction == 90 ? 4.0f : 0.0f;
    EFPDWS("SWELL", direction, std::vector{0.5f, 1.5f}, std::vector{density, density});
    storeVariable("HEAVE", direction, 1);
  }
  told([&] { EXPECT_TRUE(RSCRSP("HEAVE", "", {{0}, {"SWELL"}, longCrested})); });
  EXPECT_NEAR(result(ResultKind::spectrum, 1).parameter(2), 1, 0.01);
}

// Around 0 degrees, the sea would lose what the spreading function sends from -90 degrees.
TEST_F(Responses, AreNotComputedWithAPartOfTheSea) {
  for (float direction : {0.0f, 90.0f, 180.0f}) storeVariable("HEAVE", direction, 1);
  const float right = std::numbers::pi_v<float> / 2;
  const StoredSpreading spreading{"SIDES", 0, {{-right, 0, right}, {0.25f, 0.5f, 0.25f}}};
  const std::string shown = told([&] { EXPECT_TRUE(RSCRSP("HEAVE", "", {{0, 90}, {"FLAT"}, spreading})); });
  EXPECT_TRUE(contains(shown, "Only    2 of    3 matches")) << shown;
  EXPECT_TRUE(contains(shown, "Number:    1  using: HEAVE  Dir=90.0")) << shown;
  EXPECT_FALSE(EFEXST(FUN::NAM, "", *RGENAM(ResultKind::spectrum, 2)));
  EXPECT_NEAR(result(ResultKind::spectrum, 1).parameter(2), 1, 1e-4);
}

// At the second speed nobody knows how the ship answers the waves from abeam.
TEST_F(Responses, AreNotComputedFromAPartOfTheDirections) {
  for (float direction : {0.0f, 90.0f, 180.0f}) storeVariable("HEAVE", direction, 1, 0, 0.1f);
  for (float direction : {0.0f, 180.0f}) storeVariable("HEAVE", direction, 1, 0, 0.2f);
  const SeaSelection seas{{0}, {"FLAT"}, {"COS2", 2, {}}};
  const std::string shown = told([&] {
    EXPECT_TRUE(RSCRSP("HEAVE", "", seas));
    EXPECT_TRUE(RSSTRE("HEAVE", seas));
  });
  for (ResultKind kind : {ResultKind::spectrum, ResultKind::shortTerm}) {
    EXPECT_TRUE(EFEXST(FUN::NAM, "", *RGENAM(kind, 1)));
    EXPECT_FALSE(EFEXST(FUN::NAM, "", *RGENAM(kind, 2))) << shown;
  }
}

// The seas are common to all bodies, in directory 1; what is computed for a body stays with it.
TEST_F(Responses, OfABodyAreStoredWithIt) {
  addBody("SHIP", 2);
  storeVariable("HEAVE", 0, 1);
  told([&] { EXPECT_TRUE(RSCRSP("HEAVE", "", {{0}, {"FLAT"}, longCrested})); });
  EXPECT_EQ(currentDataSet(), "SHIP");
  EXPECT_NEAR(result(ResultKind::spectrum, 1).parameter(2), 1, 1e-4);
  EXPECT_EQ(DAGEIA("MAX_RE_SPEC", 1, 2).values, (std::vector{0, 1}));
  DirectoryScope common(settingsDirectory());
  EXPECT_FALSE(EFEXST(FUN::NAM, "RES-SPC"));
}

TEST_F(Responses, NeverTakeTheNumberOfAnother) {
  storeVariable("HEAVE", 0, 1);
  told([&] { EXPECT_TRUE(RSCRSP("HEAVE", "", {{0}, {"FLAT", "FLAT"}, longCrested})); });
  DAPUIA("MAX_RE_SPEC", std::vector{0}); // as after a deletion out of order
  const std::string shown = told([&] { EXPECT_TRUE(RSCRSP("HEAVE", "", {{0}, {"FLAT"}, longCrested})); });
  EXPECT_TRUE(contains(shown, "Number:    3")) << shown;
}

TEST_F(Responses, StopAtTheHighestNumber) {
  storeVariable("HEAVE", 0, 1);
  DAPUIA("MAX_RE_SPEC", std::vector{9998});
  const std::string shown = told([&] { EXPECT_FALSE(RSCRSP("HEAVE", "", {{0}, {"FLAT", "FLAT"}, longCrested})); });
  EXPECT_TRUE(EFEXST(FUN::NAM, "RES-SPC-AUTO", "INRS9999"));
  EXPECT_TRUE(contains(shown, "9999, is in use")) << shown;
  EXPECT_EQ(DAGEIA("MAX_RE_SPEC", 1, 1).first(), 9999);
}

// Who deletes the old results each night needs their numbers again. Those that are stored stay.
TEST_F(Responses, GetTheNumbersOfDeletedOnesInTheEnd) {
  storeVariable("HEAVE", 0, 1);
  storeVariable("HEAVE", 90, 1);
  const SeaSelection seas{{0, 90}, {"FLAT"}, longCrested};
  const auto respond = [&](int last) {
    DAPUIA("MAX_ST_RESP", std::vector{last});
    return told([&] {
      if (hasNumbers(ResultKind::shortTerm, {"HEAVE"}, seas, 1)) RSSTRE("HEAVE", seas);
    });
  };
  const auto store = [](int first, int last) {
    for (int i = first; i <= last; i++) EFFUCD(*RGENAM(ResultKind::shortTerm, i), {"SHO-TRM-RESP", {}, {}});
  };
  EXPECT_TRUE(contains(respond(9997), "Number: 9999"));
  std::string shown = respond(9998); // both do not fit behind it
  EXPECT_TRUE(contains(shown, "Number:    1") && contains(shown, "Number:    2")) << shown;
  store(4, 9996);
  shown = respond(9997); // 9998 and 9999 are in use; 3 and 9997 are free
  EXPECT_TRUE(contains(shown, "Number:    3") && contains(shown, "Number: 9997")) << shown;
  shown = respond(2);
  EXPECT_TRUE(contains(shown, "This would make        2 results, and there are numbers for    0 more")) << shown;
}

// The mean drift force follows the energy: 2 m0 of the force times the sea.
TEST_F(Responses, OfDriftForcesAreMeanValues) {
  storeVariable("DRIFT", 0, -3, 0, 0, "DRIFT-FORCE");
  storeSea("HIGH", "WAV-SPC-PM", {101, 8, 7}, 4);
  const std::string shown = told([&] {
    EXPECT_TRUE(RSCRSP("DRIFT", "", {{0}, {"FLAT"}, longCrested}));
    EXPECT_TRUE(RSSTRE("DRIFT", {{0, 45}, {"FLAT", "NONE", "HIGH"}, longCrested}));
    tellRemarks();
  });
  EXPECT_TRUE(contains(shown, "Cannot create response spectrum for drift forces")) << shown;
  EXPECT_TRUE(contains(shown, "Cannot find wavespectrum: NONE")) << shown;
  EXPECT_FALSE(contains(shown, "still high at 0.5 rad/s")) << shown; // an eighth of what is there
  const FunctionPoints curve = *EFFNXY(*RGENAM(ResultKind::shortTerm, 1));
  EXPECT_EQ(curve.abscissae, (std::vector{6.0f, 7.0f}));
  ASSERT_EQ(curve.ordinates.size(), 2u);
  EXPECT_NEAR(curve.ordinates[0], -6, 1e-3);
  EXPECT_NEAR(curve.ordinates[1], -24, 1e-2);
  EXPECT_FALSE(EFEXST(FUN::NAM, "", *RGENAM(ResultKind::shortTerm, 2)));
}

// A platform that looks the same from behind. Waves from there push it the other way; heave and yaw forces stay the same.
// A surge force of cos a has the mean 2 int cos^3 a / int cos^2 a = 1.70 in a head sea.
TEST_F(Responses, OfDriftForcesThatAreKnownForHalfACircle) {
  const StoredSpreading cosine{"C2", 2, {}};
  int number = 0;
  for (const char* mode : {"1", "2", "3", "4", "5", "6"}) {
    const bool staysTheSame = *mode == '3' || *mode == '6';
    const std::string half = std::string("HALF") + mode, full = std::string("FULL") + mode;
    for (int degrees = 0; degrees < 360; degrees += 15) {
      const float angle = static_cast<float>(degrees) * std::numbers::pi_v<float> / 180;
      const float force = staysTheSame ? std::sin(2 * angle) - 2 : *mode == '2' ? std::sin(angle) : std::cos(angle);
      storeVariable(full, static_cast<float>(degrees), force, 0, 0, "MEAN-DRIFT-FORCE");
      if (degrees <= 180) storeVariable(half, static_cast<float>(degrees), force, 0, 0, "MEAN-DRIFT-FORCE");
    }
    const std::string shown = told([&] {
      for (const std::string& name : {half, full}) EXPECT_TRUE(RSSTRE(name, {{0, 135}, {"FLAT"}, cosine}));
      tellRemarks();
    });
    // An eighth and three eighths of what is there, also where it cancels out.
    EXPECT_FALSE(contains(shown, "still high at 0.5 rad/s")) << shown;
    EXPECT_TRUE(contains(shown, "still high at 1.5 rad/s")) << shown;
    const auto mean = [&](int result) { return EFFNXY(*RGENAM(ResultKind::shortTerm, result))->ordinates[0]; };
    for (int direction : {1, 2}) EXPECT_NEAR(mean(number + direction), mean(number + direction + 2), 1e-4) << mode;
    number += 4;
  }
  EXPECT_NEAR(EFFNXY(*RGENAM(ResultKind::shortTerm, 1))->ordinates[0], 1.70, 0.01);
}

// A response in seas of 4 m is none for each metre of height, and ISSC seas have no Tz.
TEST_F(Responses, SayWhatTheirCurvesShow) {
  storeVariable("HEAVE", 0, 1);
  storeVariable("DRIFT", 0, 1, 0, 0, "DRIFT-FORCE");
  storeSea("UNIT", "WAV-SPC-PM", {101, 1, 7}, 1);
  storeSea("HIGH", "WAV-SPC-PM", {101, 4, 8}, 4);
  storeSea("MEAN", "WAV-SPC-ISSC", {101, 1, 9}, 1);
  const struct {
    std::vector<std::string> seas;
    const char *variable, *x, *y;
  } cases[] = {
      {{"UNIT"}, "HEAVE", "Zero upcrossing period (s)", "Significant response (unit per HS)"},
      {{"UNIT"}, "DRIFT", "Zero upcrossing period (s)", "Expected value (unit per HS*HS)"},
      {{"UNIT", "HIGH"}, "HEAVE", "Zero upcrossing period (s)", "Significant response (unit)"},
      {{"HIGH"}, "DRIFT", "Zero upcrossing period (s)", "Expected value (unit)"},
      {{"MEAN"}, "HEAVE", "Mean period (s)", "Significant response (unit per HS)"},
      {{"MEAN", "UNIT"}, "HEAVE", "Period (s)", "Significant response (unit per HS)"},
  };
  int number = 0;
  for (const auto& each : cases) {
    told([&] { EXPECT_TRUE(RSSTRE(each.variable, {{0}, each.seas, longCrested})); });
    const FunctionControl response = result(ResultKind::shortTerm, ++number);
    EXPECT_EQ(response.texts[1], each.x) << number;
    EXPECT_EQ(response.texts[2], each.y) << number;
  }
}
