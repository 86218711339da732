// What the curves of the result graphs hold. They are read back from the drawing library after the picture.

#include "application/graphs/graphs.h"
#include "database.h"
#include "database/settings.h"
#include "drawing/graph.h"
#include "drawncurves.h"
#include "envfatigue/graphs.h"
#include "envfatigue/sn_curves.h"
#include "graphics/drivers/drivers.h"
#include "support/messages/remarks.h"
#include "support/utilities/files.h"
#include "tools/texts.h"

#include <algorithm>
#include <cmath>
#include <functional>

namespace {

using Values = std::vector<float>;

// Each test starts with HEAVE stored, runs a display through draw, and then reads the curves back
// with x and y.
class ResultGraphs : public NewDatabase {
protected:
  ResultGraphs() {
    installFileDrivers();
    DACHIC("DISP DESTINA", 2);
    DACHIC("PLOT DEVICE", 90);
    // The amplitudes are 5, 2 and 1, for example sqrt(3^2 + 4^2) = 5, and the phases 53.13, 90 and
    // 180 degrees. No two are equal, so a value that lands at another frequency shows up.
    storeTransferFunction("HEAVE", {0.5f, 1, 2}, {3, 0, -1}, {4, 2, 0});
  }
  ~ResultGraphs() override {
    told([] { closeDatabase(); });
    closeAllUnits();
  }

  // The control entry comes first, then the data for direction 90. Functions made here share one
  // type and one set of texts.
  static void storeTransferFunction(std::string_view name, const Values& frequencies, const Values& real,
                                    const Values& imaginary) {
    RSTRCC(name, {.type = "RES-VAR", .texts = {"x", "Angular Frequency (rad/s)", "y"}});
    RSTRDP(name, 90, 0, {frequencies, real, imaginary});
  }

  // Draws, and keeps what the user is told.
  template <class Draw>
  GlCbkStatus draw(Draw display) {
    // The status leaves the lambda through this variable, as told returns the text. Each call
    // replaces messages, so a failing check prints what its own display said.
    GlCbkStatus status = GlCbkExit;
    messages = told([&] { status = display(); });
    return status;
  }

  static Values x(int curve) { return drawnCurve(curve).x; }
  static Values y(int curve) { return drawnCurve(curve).y; }

  // The allowance is a ten-thousandth of the expected value plus 1e-6, which leaves some room
  // where 0 is expected: 5 may be off by 0.000501. A wrong size ends this helper before an index
  // can run past the end, but the calling test goes on.
  static void expectNear(const Values& found, const Values& expected, std::string_view what) {
    ASSERT_EQ(found.size(), expected.size()) << what;
    for (std::size_t i = 0; i < found.size(); i++)
      EXPECT_NEAR(found[i], expected[i], 1e-4 * std::abs(expected[i]) + 1e-6) << what << " " << i;
  }

  std::string messages;
};

} // namespace

// Amplitude and phase stay with their frequency, also where that order is reversed: 2 pi / w, 2 pi g / w^2, w / 2 pi.
TEST_F(ResultGraphs, TransferFunctionsAgainstEachAbscissa) {
  const float pi = 3.1415927f;
  const Values amplitudes{5, 2, 1}, phases{std::atan2(4.0f, 3.0f) * 180 / pi, 90, 180};
  // The expected x values rise in each case. With 2 pi / w the frequency 2 gives the smallest x,
  // pi, so the amplitudes are expected as 1, 2, 5.
  const struct {
    int abscissa;
    Values x;
    bool reversed;
  } cases[] = {{1, {0.5f, 1, 2}, false},
               {2, {pi, 2 * pi, 4 * pi}, true},
               {3, {2 * pi * 9.81f / 4, 2 * pi * 9.81f, 8 * pi * 9.81f}, true},
               {4, {0.5f, 1, 2}, false}, // at rest
               {5, {0.25f / pi, 0.5f / pi, 1 / pi}, false}};
  DACHIC("ORDINATE VALUES", 2);
  // MISSING is not stored, and HEAVE has no data for direction 0. Neither takes up a curve number:
  // 1 is the amplitude of HEAVE and 2 its phase.
  const std::vector<std::string> names{"MISSING", "HEAVE"};
  for (const auto& each : cases) {
    DACHIC("ABSCISSA AXIS", each.abscissa);
    const std::string what = "abscissa " + std::to_string(each.abscissa);
    EXPECT_EQ(draw([&] { return DISRVG({.directions = {0, 90}}, names); }), GlCbkDone) << messages;
    const auto ordered = [&](Values values) {
      if (each.reversed) std::ranges::reverse(values);
      return values;
    };
    expectNear(x(1), each.x, what);
    expectNear(y(1), ordered(amplitudes), what + ", amplitude");
    expectNear(x(2), each.x, what);
    expectNear(y(2), ordered(phases), what + ", phase");
  }
}

// The stored 0.1 is in radians, and 0.1 * 180 / pi = 5.729578. HEAVE has the same type and texts
// as ROLL but must keep its numbers, so the name has to tell which one is a rotation.
TEST_F(ResultGraphs, RotationsInDegrees) {
  storeTransferFunction("ROLL", {1, 2}, {0.1f, 0.2f}, {0, 0});
  DACHIC("ORDINATE UNITS", 2);
  const std::vector<std::string> names{"ROLL", "HEAVE"};
  EXPECT_EQ(draw([&] { return DISRVG({.directions = {90}}, names); }), GlCbkDone);
  expectNear(y(1), {5.729578f, 11.459156f}, "roll");
  expectNear(y(2), {5, 2, 1}, "heave");
}

// The amplitude 10 f1 + f2 is linear along every line of the plane, which ends with the data.
TEST_F(ResultGraphs, SecondOrderAlongALine) {
  SecondOrderData data;
  // Six points, a full grid of two f1 by three f2. The real part is zero and the imaginary part
  // negative, so a graph of the amplitude has to drop the sign.
  for (float f2 : {0.4f, 0.6f, 0.8f})
    for (float f1 : {0.5f, 0.7f}) {
      data.frequencies1.push_back(f1);
      data.frequencies2.push_back(f2);
      data.real.push_back(0);
      data.imaginary.push_back(-(10 * f1 + f2));
    }
  const db::Row control = RS2TCC("FRCDIF1", {.type = "EXCIT-FOR-DIF", .texts = {"x", "Frequency", "y"}});
  ASSERT_TRUE(RS2TDP(control, 0, 90, 0, data));
  // A line has its points where it crosses stored values of f1, or of f2 when that is the abscissa
  // or f1 is fixed. The difference is f1 - f2: at 0.05, f1 = 0.5 gives f2 = 0.45 and 10 * 0.5 +
  // 0.45 = 5.45. With a sum of 1.2 against f2, just 0.6 is left, as 0.4 and 0.8 would need f1 =
  // 0.8 and 0.4, outside the data.
  const struct {
    SecondOrderLine line;
    Values x, amplitudes;
  } cases[] = {
      {{firstFrequency, 0.6f, 0}, {0.4f, 0.6f, 0.8f}, {6.4f, 6.6f, 6.8f}},
      {{secondFrequency, 0.5f, 0}, {0.5f, 0.7f}, {5.5f, 7.5f}},
      {{frequencyDifference, 0.05f, firstFrequency}, {0.5f, 0.7f}, {5.45f, 7.65f}},
      {{frequencyDifference, 0.1f, secondFrequency}, {0.4f, 0.6f}, {5.4f, 7.6f}},
      {{frequencyDifference, 0.05f, frequencySum}, {0.95f, 1.35f}, {5.45f, 7.65f}},
      {{frequencySum, 1.2f, firstFrequency}, {0.5f, 0.7f}, {5.7f, 7.5f}},
      {{frequencySum, 1.2f, secondFrequency}, {0.6f}, {6.6f}},
      {{frequencySum, 1.2f, frequencyDifference}, {-0.2f, 0.2f}, {5.7f, 7.5f}},
  };
  const std::vector<std::string> names{"FRCDIF1"};
  const Values second{90};
  for (const auto& each : cases) {
    const std::string what = std::to_string(each.line.fixed) + "/" + std::to_string(each.line.abscissa);
    EXPECT_EQ(draw([&] { return DISRV2({.directions = {0}}, names, second, each.line); }), GlCbkDone) << messages;
    expectNear(x(1), each.x, what);
    expectNear(y(1), each.amplitudes, what);
  }
  // The first line lies beyond the highest f2 of 0.8. The second asks for f2 = f1 - 0.5, at most
  // 0.2, while the data begin at 0.4.
  for (const SecondOrderLine& line :
       {SecondOrderLine{secondFrequency, 9, 0}, SecondOrderLine{frequencyDifference, 0.5f, firstFrequency}}) {
    EXPECT_EQ(draw([&] {
                const GlCbkStatus status = DISRV2({.directions = {0}}, names, second, line);
                // draw keeps what is told while its lambda runs, so the remarks have to be told in
                // here.
                tellRemarks();
                return status;
              }),
              nothingShown);
    EXPECT_TRUE(contains(messages, "only from ")) << messages;
  }
  for (const SecondOrderLine& line : {SecondOrderLine{frequencySum, 1, frequencySum}, SecondOrderLine{5, 1, 1}})
    EXPECT_EQ(draw([&] { return DISRV2({.directions = {0}}, names, second, line); }), GlCbkStop);

  // The last point moves from (0.7, 0.8) to (0.9, 0.8), which leaves holes in the grid: 0.7 lacks
  // its f2 of 0.8, and 0.9 has no other. A line needs the whole grid.
  data.frequencies1.back() = 0.9f;
  ASSERT_TRUE(RS2TDP(control, 0, 90, 0, data));
  EXPECT_EQ(draw([&] { return DISRV2({.directions = {0}}, names, second, {}); }), GlCbkStop);
  EXPECT_NE(messages.find("does not contain all frequency"), std::string::npos) << messages;
  EXPECT_EQ(draw([&] { return DISRVC("", "FRCDIF1", 0, 90, nullptr); }), GlCbkDone) << "scattered points will do";
}

// The axis of a graph of rounding errors runs from 0 to 1: they look like 0. Other small values are seen.
TEST_F(ResultGraphs, SmallAmplitudes) {
  // The amplitude below which a curve counts as zero depends on the type: for RIGID-MOTION it lies
  // between 5e-5 and 2e-4, while GENERAL-RESPONSE is seen at 1e-8 already.
  const struct {
    std::string_view type;
    float amplitude;
    bool isSeen;
  } cases[] = {{"RIGID-MOTION", 5e-5f, false}, {"RES-VAR-DISP", 5e-5f, false},    {"EXCITATION-FORCE", 5e-5f, false},
               {"RIGID-MOTION", 2e-4f, true},  {"GENERAL-RESPONSE", 1e-8f, true}, {"RES-VAR-USER", 1e-10f, false}};
  const std::vector<std::string> names{"SMALL"}, pair{"FRCDIF1", "MOTSUM5"};
  for (const auto& [type, amplitude, isSeen] : cases) {
    RSTRCC("SMALL", {.type = std::string(type), .texts = {}});
    RSTRDP("SMALL", 90, 0, {{0.5f, 1}, {0, amplitude}, {0, 0}});
    EXPECT_EQ(draw([&] { return DISRVG({.directions = {90}}, names); }), GlCbkDone) << messages;
    EXPECT_EQ(DWOALM("Y").fixed, !isSeen) << type << " " << amplitude;
  }
  // SMALL still holds the last case, with the unseen amplitude 1e-10, so a case added behind that
  // one changes this check too. HEAVE is the 51st name, and its amplitude of 5 would free the axis
  // if it were drawn.
  std::vector<std::string> many(51, "SMALL");
  many.back() = "HEAVE";
  EXPECT_EQ(draw([&] { return DISRVG({.directions = {90}}, many); }), GlCbkDone) << messages;
  EXPECT_TRUE(DWOALM("Y").fixed) << "there was no room for the heave";
  RSTRCC("SWAY2", {.type = "RES-VAR-GENERAL", .texts = {}}); // twice the sway
  RSTRDP("SWAY2", 90, 0, {{0.5f, 1}, {0, 2}, {0, 0}});
  RSTRDP("SWAY2", 0, 0, {{0.5f, 1}, {0, 5e-6f}, {0, 0}});
  EXPECT_EQ(draw([&] { return DISRVG({.directions = {0}}, std::vector<std::string>{"SWAY2"}); }), GlCbkDone)
      << messages;
  EXPECT_TRUE(DWOALM("Y").fixed) << "made of rounding errors";
  // Parentheses matter here: Values(4, amplitude) is four equal numbers and Values(4) four zeros,
  // while braces would make the arguments the elements.
  for (const auto& [name, amplitude] : {std::pair("FRCDIF1", 1e4f), std::pair("MOTSUM5", 1e-10f)})
    ASSERT_TRUE(RS2TDP(RS2TCC(name, {.type = "x", .texts = {}}), 0, 90, 0,
                       {{0.5f, 0.7f, 0.5f, 0.7f}, {0.5f, 0.5f, 0.7f, 0.7f}, Values(4, amplitude), Values(4)}));
  EXPECT_EQ(draw([&] {
              return DISRV2({.directions = {0}}, pair, Values{90}, {firstFrequency, 0.5f, 0});
            }),
            GlCbkDone)
      << messages;
  EXPECT_FALSE(DWOALM("Y").fixed) << "the force is seen, whatever comes behind it";
}

// The entry for all directions together is always shown; return periods are no probabilities.
TEST_F(ResultGraphs, LongTermResponses) {
  RSLTCC("HEAVE", {"RESPONSE", {}});
  const LongTermData fitted{{1, 1, 1, 1, 2}, {2, 4, 6, 8, 10}, {1, 2, 3, 4, 5}};
  // A curve ends before the first zero level: of this entry (2, 7) and (4, 8) are drawn, and what
  // follows the zeros is left out.
  const LongTermData summed{{1, 1, 1, 1, 0}, {2, 4, 0, 0, 0, 1, 100}, {7, 8, 0, 0, 0, 7, 9}};
  RSLTCP("HEAVE", 0, 0, fitted);
  RSLTCP("HEAVE", 45, 0, fitted);
  RSLTCP("HEAVE", 90, 0, summed);
  RSLTCP("HEAVE", 361, 0, fitted);
  const std::vector<std::string> names{"HEAVE", "PITCH"};
  const GraphSelection beam{.directions = {90}};
  EXPECT_EQ(draw([&] { return DISLTP(LongTermKind::response, beam, names); }), GlCbkDone) << messages;
  // Curve 2 is the entry stored under 361, drawn though 90 alone was selected. PITCH has no data
  // and adds no curve.
  ASSERT_EQ(drawnCurves(), 2u);
  EXPECT_EQ(x(1), (Values{2, 4}));
  EXPECT_EQ(y(1), (Values{7, 8}));
  EXPECT_EQ(drawnCurve(2).legend, "HEAVE  All Inc.");
  EXPECT_EQ(beam.directions, Values{90});
  EXPECT_EQ(draw([&] { return DISLTD(LongTermKind::response, {}, names, 4); }), GlCbkDone) << messages;
  // The 4 is looked up among the levels, and the value beside it is drawn over the direction: 2
  // for fitted, 8 for summed. Entry 361 gets no point here. The 5 below is no stored level, so
  // that call stops.
  EXPECT_EQ(x(1), (Values{0, 45, 90}));
  EXPECT_EQ(y(1), (Values{2, 2, 8}));
  EXPECT_EQ(draw([&] { return DISLTD(LongTermKind::response, {}, names, 5); }), GlCbkStop);
}

// Points that were not given in the order of x: their curve would run back over itself.
TEST_F(ResultGraphs, CurvesRunInTheOrderOfX) {
  const std::vector<std::string> slow{"SLOW"}, heave{"HEAVE"};
  const Values ordered{2, 4, 8}, values{1, 2, 3};
  RSSPDC("SLOW", {{"x", "Hs", "Froude number"}, {8, 2, 4}, {3, 1, 2}});
  const std::string response = *RGENAM(ResultKind::shortTerm, 1);
  EFFUCD(response, {"SHO-TRM-RESP", {"x", "Period", "y"}, {3}});
  EFFNXA(response, Values{8, 2, 4}, Values{3, 1, 2});
  RSLTCC("HEAVE", {"RESPONSE", {}});
  // The directions are stored out of order as well, since DISLTD draws over them.
  for (float direction : {8.0f, 2.0f, 4.0f}) RSLTCP("HEAVE", direction, 0, {{1, 1, 1, 1, 2}, {8, 2, 4}, {3, 1, 2}});
  const std::function<GlCbkStatus()> displays[] = {
      [&] { return DISSPC({}, slow); },
      [&] { return DISSTR({}, std::vector{1}); },
      [&] { return DISLTP(LongTermKind::response, {.directions = {8}}, heave); },
  };
  for (const auto& display : displays) {
    EXPECT_EQ(draw(display), GlCbkDone) << messages;
    EXPECT_EQ(x(1), ordered);
    EXPECT_EQ(y(1), values);
  }
  EXPECT_EQ(draw([&] { return DISLTD(LongTermKind::response, {}, heave, 4); }), GlCbkDone) << messages;
  EXPECT_EQ(x(1), ordered);
  EXPECT_EQ(RSSPDC("SLOW")->heights, (Values{8, 2, 4})) << "tables keep their order";
}

// Frequencies come in the order of the file. An element that is the same everywhere gets an axis from 0.
TEST_F(ResultGraphs, MatrixElements) {
  RSMACC("", MatrixKind::addedMass, {{"Added mass matrix", "Mass"}, {0}});
  for (float frequency : {1.0f, 0.5f}) {
    Matrix matrix{.rows = 6, .values = Values(36)};
    // This element equals its frequency, so its curve has the same numbers in x and y. Elements
    // are asked for as row * 10 + column: 77 lies outside the 6 by 6 matrix and gets a message,
    // and 35 still becomes curve 1.
    matrix.at(3, 5) = frequency;
    matrix.at(1, 1) = -2.5f;
    RSPMAT("", MatrixKind::addedMass, frequency, matrix);
  }
  EXPECT_EQ(draw([&] { return DISMTX({}, MatrixKind::addedMass, std::vector{77, 35}); }), GlCbkDone) << messages;
  EXPECT_NE(messages.find("* Cannot display Added mass matrix (7,7)"), std::string::npos) << messages;
  EXPECT_EQ(x(1), (Values{0.5f, 1}));
  EXPECT_EQ(y(1), (Values{0.5f, 1}));
  EXPECT_EQ(draw([&] { return DISMTX({}, MatrixKind::addedMass, std::vector{11}); }), GlCbkDone) << messages;
  const AxisLimits limits = DWOALM("Y");
  EXPECT_EQ((Values{limits.minimum, limits.maximum, limits.step}), (Values{-5, 0, 0.5f}));
}

// N S^m is the same at both ends of a segment, and the mean curve lies two standard deviations above.
TEST_F(ResultGraphs, SnCurves) {
  const std::vector<std::string> names{"API-X"};
  const SnCurve curve = *EFGSNC(names[0]);
  EXPECT_EQ(draw([&] { return EFDISN(names); }), GlCbkDone) << messages;
  const Values cycles = x(1), stresses = y(1), mean = y(2);
  const auto logCapacity = [&](std::size_t i) {
    return std::log10(cycles[i]) + curve.parameters[snM0] * std::log10(stresses[i]);
  };
  EXPECT_NEAR(logCapacity(0), logCapacity(1), 0.01);
  // Both curves start at the same number of cycles, so the step in log S times the slope is the
  // step in log N. With a slope of 4 and a deviation of 0.2, the mean stress would be 10^0.1 =
  // 1.26 times the other.
  EXPECT_NEAR(curve.parameters[snM0] * std::log10(mean[0] / stresses[0]), 2 * curve.deviation, 1e-4);
  EXPECT_EQ(stresses[1], stresses[2]) << "the tail is horizontal";
}
