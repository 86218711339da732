// Response variables that are made from others, changed and mirrored; specific points; speed-reduction curves.

#include "application/commands/commands.h"
#include "application/data/results.h"
#include "application/statistics/combinations.h"
#include "application/statistics/pointmotions.h"
#include "application/statistics/variablechanges.h"
#include "database.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "tools/texts.h"

#include <cmath>
#include <numbers>

namespace {

using Reals = std::vector<float>;
using Complex = std::complex<float>;

// Helpers to store transfer functions, compare them and run the dialog that creates a variable.
// The values are mostly chosen so that the result shows which input it came from.
class Variables : public NewDatabase {
protected:
  static void store(std::string_view name, float direction, const std::vector<Complex>& values, float froude = 0,
                    std::string_view type = "RIGID-MOTION", const Reals& at = {0.5f, 1}) {
    // The control is made only for a new name, so later calls add directions or speeds to the same
    // variable, and their type is ignored. A test that needs another control, such as one with a
    // water depth, stores it first.
    if (!db::find(TRC::NAM, name)) RSTRCC(name, TransferFunctionControl{std::string(type), {}, true, 0});
    // There must be as many values as frequencies; two values suit the default of 0.5 and 1.
    TransferFunctionData data{at, {}, {}};
    for (const Complex& value : values) {
      data.real.push_back(value.real());
      data.imaginary.push_back(value.imag());
    }
    RSTRDP(name, direction, froude, data);
    registerWaveDirection(direction);
  }

  static void expectValues(std::string_view name, float direction, const std::vector<Complex>& expected,
                           float froude = 0) {
    const auto data = RSTRDG(name, direction, froude);
    // The data must exist and have the expected length before they are indexed. A failure returns
    // from this helper only, and the test goes on.
    ASSERT_TRUE(data) << name;
    ASSERT_EQ(data->real.size(), expected.size());
    for (std::size_t i = 0; i < expected.size(); i++) {
      EXPECT_NEAR(data->real[i], expected[i].real(), 1e-4) << name << " " << direction << " " << i;
      EXPECT_NEAR(data->imaginary[i], expected[i].imag(), 1e-4) << name << " " << direction << " " << i;
    }
  }

  // Sets the items common to all types. Those of one type, such as FirNam, must be set by the test
  // before, and they stay between calls.
  static GlCbkStatus create(std::string_view name, std::string_view type) {
    XSPTXT("Name", name);
    XSPTXT("Descr", "made");
    XSPALT("RType", type);
    return PCCREF("Cre+RVa+Acc");
  }
};

} // namespace

// At (10, 4, 2): x = surge + 2 pitch - 4 yaw, y = sway - 2 roll + 10 yaw, z = heave + 4 roll - 10 pitch.
TEST_F(Variables, OfAPointFollowTheRigidBody) {
  ASSERT_TRUE(RSSPPP(PointWriting::create, "BOW", {"Bow", {10, 4, 2}}));
  // The motions stand in an unusual order with the values 1 to 6, so a combination that took them
  // by place and not by name would give other numbers.
  const std::vector<std::string> motions{"HEAVE", "PITCH", "ROLL", "YAW", "SURGE", "SWAY"};
  const Complex i(0, 1);
  // The value is real at the frequency 0.5 and imaginary at 1, which shows both the phase and the
  // factor of the derivatives below.
  for (std::size_t m = 0; m < motions.size(); m++)
    store(motions[m], 90, {Complex(static_cast<float>(m + 1)), i * static_cast<float>(m + 1)});
  const auto make = [&](std::string_view name, MotionKind kind, MotionAxis axis) {
    EXPECT_EQ(RSCMBC(name, "", "BOW", motions, {kind, axis}), 2);
  };
  make("X", MotionKind::displacement, MotionAxis::x);
  make("Y", MotionKind::displacement, MotionAxis::y);
  make("Z", MotionKind::displacement, MotionAxis::z);
  expectValues("X", 90, {-7, -7.0f * i}); //  5 + 2 2 - 4 4
  expectValues("Y", 90, {40, 40.0f * i}); //  6 - 2 3 + 10 4
  expectValues("Z", 90, {-7, -7.0f * i}); //  1 + 4 3 - 10 2
  make("ZV", MotionKind::velocity, MotionAxis::z);
  make("ZA", MotionKind::acceleration, MotionAxis::z);
  // A velocity is the displacement times i w: at 0.5 this is 0.5 i x -7 = -3.5 i, and at 1 it is i
  // x -7 i = 7.
  expectValues("ZV", 90, {-3.5f * i, 7});
  // An acceleration is the displacement times -w^2: -0.25 x -7 = 1.75, and -1 x -7 i = 7 i.
  expectValues("ZA", 90, {1.75f, 7.0f * i});
  EXPECT_EQ(RSTRCC("ZA")->type, "RES-VAR-ACCEL");
}

// A raft that follows the surface at the point never moves against it, whatever her speed. w^2 = g k tanh(k h), in deep
// water g k.
TEST_F(Variables, RelativeToTheWaveVanishForARaft) {
  RSSPPP(PointWriting::create, "EDGE", {"", {30, 20, 5}});
  const float angle = std::numbers::pi_v<float> / 3;
  // A depth of 0 stands for deep water. For the wave number 0.025 the frequency is 0.495 there,
  // and 0.267 at a depth of 12, so a wave number found without the depth would give a phase that
  // does not cancel.
  for (const auto& [name, depth] : {std::pair("DEEP", 0.0f), std::pair("SHALLOW", 12.0f)}) {
    Reals frequencies;
    std::vector<Complex> surface;
    for (float k : {0.025f, 0.1f}) {
      frequencies.push_back(std::sqrt(9.81f * k * (depth > 0 ? std::tanh(k * depth) : 1)));
      // The phase of the surface at the point: at 60 degrees it lies 30 x 0.5 + 20 x 0.866 = 32.3
      // along the wave, which gives -0.81 for the wave number 0.025.
      surface.push_back(std::polar(1.0f, -k * (30 * std::cos(angle) + 20 * std::sin(angle))));
    }
    // Stored before the values so that the variable carries the depth; in the second round it
    // replaces the control of the first.
    RSTRCC("HEAVE", TransferFunctionControl{"RIGID-MOTION", {}, true, depth});
    store("HEAVE", 60, surface, 0.2f, "", frequencies);
    // The name is copied into a new variable because a C++17 lambda cannot capture a structured
    // binding directly.
    told([name = name] {
      XSPTXT("PoiNam", "EDGE");
      XSPTVC("ResNam", {"HEAVE"});
      XSPALT("MType", "Velocity");
      XSPALT("RelAbs", "Relative");
      EXPECT_EQ(create(name, "Combined Motion"), GlCbkDone);
    });
    expectValues(name, 60, {0, 0}, 0.2f);
  }
}

TEST_F(Variables, WithOtherFrequenciesAreLeftOut) {
  RSSPPP(PointWriting::create, "BOW", {"", {10, 0, 0}});
  store("HEAVE", 0, {1, 1});
  // The second frequency, 1.1, differs from that of HEAVE, which comes first in both combinations
  // and sets the frequencies.
  store("PITCH", 0, {1, 1}, 0, "RIGID-MOTION", {0.5f, 1.1f});
  store("SWAY", 0, {Complex(1, 2), Complex(0, 1)});
  std::string shown = told([&] {
    RSCMBC("BOWZ", "", "BOW", std::vector<std::string>{"HEAVE", "PITCH"}, {});
    EXPECT_TRUE(RSGCMB("SUM", "", std::vector<Term>{{"HEAVE", 2}, {"PITCH", 1}, {"SWAY", 3}}));
  });
  EXPECT_TRUE(contains(shown, "Illegal combination detected for wave direction")) << shown;
  EXPECT_TRUE(contains(shown, "The variable is not included in the combination")) << shown;
  // With PITCH included the value would be 1 - 10 = -9.
  expectValues("BOWZ", 0, {1, 1});
  // HEAVE and SWAY remain: 2 + 3 (1 + 2i) = 5 + 6i and 2 + 3i.
  expectValues("SUM", 0, {Complex(5, 6), Complex(2, 3)});

  // A variable that lacks a direction is left out everywhere.
  store("HEAVE", 90, {1, 1});
  store("SURGE", 0, {1, 1});
  // SURGE has 45 degrees but not the 90 of HEAVE. It is therefore missing from the sum at 0 too,
  // where the result is 1 and not 2.
  store("SURGE", 45, {1, 1});
  shown = told([] { RSGCMB("SUM2", "", std::vector<Term>{{"HEAVE", 1}, {"SURGE", 1}}); });
  EXPECT_TRUE(contains(shown, "Number of Frequencies:   0 for variable SURGE")) << shown;
  expectValues("SUM2", 0, {1, 1});
}

// we = w + w^2 U cos(b) / g with U = Fn sqrt(g L), L = 1 m without a result file.
TEST_F(Variables, DerivedAtForwardSpeed) {
  // The same unit response at 0 and 180 degrees leaves the encounter frequency as the only
  // difference.
  for (float direction : {0.0f, 180.0f}) store("UNIT", direction, {1, 1}, 0.2f, "RES-VAR-USER-FWS");
  XSPTXT("FirNam", "UNIT");
  EXPECT_EQ(create("VEL", "First Derivated"), GlCbkDone);
  XSPTXT("SecNam", "UNIT");
  EXPECT_EQ(create("ACC", "Second Derivated"), GlCbkDone);
  // U = 0.2 sqrt(9.81) = 0.626, so w^2 U / g is 0.25 x 0.626 / 9.81 = 0.016. It is added to 0.5 at
  // 0 degrees and subtracted at 180.
  EXPECT_NEAR(RSTRDG("VEL", 0, 0.2f)->imaginary[0], 0.5160, 1e-4);
  EXPECT_NEAR(RSTRDG("VEL", 180, 0.2f)->imaginary[0], 0.4840, 1e-4);
  // The second derivative multiplies by the encounter frequency twice, with a minus sign, and is
  // real again.
  EXPECT_NEAR(RSTRDG("ACC", 180, 0.2f)->real[0], -0.4840 * 0.4840, 1e-4);
  EXPECT_EQ(RSTRCC("VEL")->texts[0], "made");
}

TEST_F(Variables, AreRefusedWithoutTheirParts) {
  store("HEAVE", 0, {1, 1});
  struct Case {
    std::string_view name, type, message;
  };
  // All the faulty items are set at once; each type must complain only about the one it uses. In
  // the combination heave is found in spite of its lower case, so LOST is the one reported.
  XSPTXT("FirNam", "NONE");
  XSPTXT("PoiNam", "NOWHERE");
  XSPTVC("GResp", {"heave", "LOST"});
  XSPRVC("Fact", Reals{1, 1});
  // The messages pad names to eight characters, hence the wide gaps in the expected texts.
  for (const Case& c : {Case{"HEAVE", "First Derivated", "Response variable HEAVE    already exist"},
                        Case{"V", "First Derivated", "Response variable NONE     does not exist"},
                        Case{"V", "Combined Motion", "Specific point NOWHERE  does not exist"},
                        Case{"V", "General Combination", "Response variable LOST     does not exist"},
                        Case{"V", "Sum", "PROGRAMMING ERROR: the menu offers Sum under the ident RType"}}) {
    const std::string shown = told([&] { EXPECT_EQ(create(c.name, c.type), GlCbkStop); });
    EXPECT_TRUE(contains(shown, c.message)) << shown;
    // A refusal must not leave a variable without values behind.
    EXPECT_FALSE(db::find(TRC::NAM, "V"));
  }
}

TEST_F(Variables, MirroredOntoTheOtherSide) {
  // The real part of the first value is the direction, so a mirrored value tells its origin.
  // Directions 0 and 180 are their own mirrors; only 45 has a new one, 360 - 45 = 315.
  for (float direction : {0.0f, 45.0f, 180.0f}) {
    store("HEAVE", direction, {Complex(direction, 1), 0});
    store("ROLL", direction, {Complex(direction, 1), 0});
    store("SECL12", direction, {Complex(direction, 1), 0}, 0, "SECTIONAL-FORCE");
    store("SECL15", direction, {Complex(direction, 1), 0}, 0, "SECTIONAL-FORCE");
    store("DRIFT", direction, {Complex(direction, 1), 0}, 0, "DRIFT-FORCE");
  }
  // Assigned before direction 315 has any response, to show that mirroring does not overwrite it.
  RSFWDC(315, {"", 0.3f, "KAL-NA"});
  const std::string shown = told([] {
    EXPECT_TRUE(CHARVM(std::vector<std::string>{"HEAVE", "ROLL", "SECL12", "SECL15", "DRIFT"}));
  });
  EXPECT_TRUE(contains(shown, "is mirrored onto direction 315.00")) << shown;
  expectValues("HEAVE", 315, {Complex(45, 1), 0});
  // Roll turns its sign on the other side, while heave keeps it.
  expectValues("ROLL", 315, {Complex(-45, -1), 0});
  expectValues("SECL12", 315, {Complex(-45, -1), 0});
  expectValues("SECL15", 315, {Complex(45, 1), 0}); // the vertical bending moment
  EXPECT_EQ(RSTRCL("HEAVE")->directions, (Reals{0, 45, 180, 315}));
  // Drift forces are not mirrored, so the three stored directions remain.
  EXPECT_EQ(RSTRCL("DRIFT")->directions.size(), 3u);
  EXPECT_EQ(RSFWDC(315)->probability, 0.3f); // what the user assigned stays

  // Counted from -180 to 180, both sides have their directions already.
  for (float direction : {-45.0f, 45.0f}) store("SWAY", direction, {direction, 0});
  told([] { CHARVM(std::vector<std::string>{"SWAY"}); });
  // The direction -45 is the same as 315, so no third direction may be added, and neither value
  // may be replaced by the mirror of the other.
  EXPECT_EQ(RSTRCL("SWAY")->directions, (Reals{-45, 45}));
  expectValues("SWAY", -45, {-45, 0});

  // New values for 45 degrees are mirrored, not lost to the old mirror of them.
  store("HEAVE", 45, {7, 0});
  told([] { CHARVM(std::vector<std::string>{"HEAVE"}); });
  expectValues("HEAVE", 45, {7, 0});
  expectValues("HEAVE", 315, {7, 0});
}

TEST_F(Variables, ChangedForOneDirectionAndSpeed) {
  // Each pair of values holds the speed and the direction it was stored for, which identifies the
  // data that the dialog shows.
  for (float froude : {0.0f, 0.1f})
    for (float direction : {0.0f, 90.0f}) store("HEAVE", direction, {froude, direction}, froude);
  // Without a chosen name the dialog opens with HEAVE at the first speed and direction, both 0.
  EXPECT_EQ(PCCHAF("Cha+RVa+Upd"), GlCbkDone);
  EXPECT_EQ(XSGTXT("Name").value, "HEAVE");
  EXPECT_EQ(XSGRVC("RPart").value, (Reals{0, 0}));
  // The speed is chosen first and then the direction; each needs its own update to load the
  // matching values, and the speed must survive the second.
  XSPREA("Froud", 0.1f);
  EXPECT_EQ(PCCHAF("Cha+RVa+Fro+Upd"), GlCbkDone);
  XSPREA("WavDir", 90);
  EXPECT_EQ(PCCHAF("Cha+RVa+Dir+Upd"), GlCbkDone);
  EXPECT_EQ(XSGRVC("RPart").value, (Reals{0.1f, 90}));

  XSPALT("Type", "Data");
  XSPTXT("Descr", "Measured");
  // Typed out of order: 0.4, 0.7 and 1 belong to 1, 2 and 3, the order in which they are stored.
  XSPRVC("Freq", Reals{1, 0.4f, 0.7f});
  XSPRVC("RPart", Reals{3, 1, 2});
  XSPRVC("IPart", Reals{0, 0, 0});
  EXPECT_EQ(PCCHAF("Cha+RVa+Acc"), GlCbkDone);
  expectValues("HEAVE", 90, {1, 2, 3}, 0.1f);
  // The same direction at speed 0 keeps its values, whereas the description belongs to the
  // variable as a whole.
  expectValues("HEAVE", 90, {0, 90});
  EXPECT_EQ(RSTRCC("HEAVE")->texts[0], "Measured");

  // Without frequencies there is nothing to store. The accept is refused before the description is
  // written, so the old text stays.
  XSPUND("Freq");
  XSPTXT("Descr", "Nothing");
  const std::string shown = told([] { EXPECT_EQ(PCCHAF("Cha+RVa+Acc"), GlCbkStop); });
  EXPECT_TRUE(contains(shown, "All values of the response variable removed")) << shown;
  EXPECT_EQ(RSTRCC("HEAVE")->texts[0], "Measured");
}

// Waves of 5 m slow the ship to 0.15, in whichever order the curve was typed.
TEST_F(Variables, SpeedCurvesAreStoredAsTyped) {
  XSPTXT("Name", "SLOW");
  XSPRVC("UHs", Reals{6, 4});
  XSPRVC("UFro", Reals{0.1f, 0.2f});
  EXPECT_EQ(PCCREF("Cre+SPR+Acc"), GlCbkDone);
  // The falling order of the heights is kept in the table and not sorted.
  EXPECT_EQ(RSSPDC("SLOW")->heights, (Reals{6, 4}));
  // The name is checked against the stored curves, so an existing one is neither replaced nor
  // doubled.
  std::string shown = told([] { EXPECT_EQ(PCCREF("Cre+SPR+Nam+Acc"), GlCbkStop); });
  EXPECT_TRUE(contains(shown, "Curve SLOW     already exists")) << shown;

  XSPTXT("Name", "LONG");
  // Eleven points are too many for a curve.
  XSPRVC("UHs", Reals(11, 1));
  XSPRVC("UFro", Reals(11, 1));
  told([] { EXPECT_EQ(PCCREF("Cre+SPR+Acc"), GlCbkStop); });
  // Undefined items are refused like too many points, and the user is told that nothing was
  // stored.
  XSPUND("UHs");
  XSPUND("UFro");
  shown = told([] { EXPECT_EQ(PCCREF("Cre+SPR+Acc"), GlCbkStop); });
  EXPECT_TRUE(contains(shown, "The curve is not stored")) << shown;
  // Only SLOW is in the table; the refused attempts left no row.
  EXPECT_EQ(SPD::table.size(), 1);
}
