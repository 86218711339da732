// transferfunctions.cpp
//
// First order transfer functions: the amplitudes of many, or phase and amplitude, or real and imaginary part of one.

#include "application/graphs/scheme.h"
#include "application/statistics/seas.h"
#include "database/settings.h"
#include "drawing/curves.h"
#include "drawing/drawing.h"
#include "drawing/graph.h"
#include "envfatigue/sorting.h"
#include "envfatigue/wavelength.h"
#include "environment/actions.h"
#include "support/numerics/vectors.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

namespace {

// Counted from 1, as the setting that chosenOrdinates reads. Other values of the setting mean
// amplitudes.
enum Ordinates { amplitudes = 1, phaseAndAmplitude, realAndImaginary };

constexpr float degreesPerRadian = 180 / std::numbers::pi_v<float>;

// Whether it is a rounding error: a ship does not sway in head seas. Others, as strains, may be that small.
bool isRoundingError(float highest, const std::string& name, std::string_view type, float direction, float froude) {
  constexpr float largest = 1e-4f;
  constexpr std::string_view motionsAndForces[] = {"RIGID-MOTION", "RES-VAR-DISP", "RES-VAR-VELOCITY",
                                                   "RES-VAR-ACCEL", "EXCITATION-FORCE"};
  // A highest amplitude above the limit is never a rounding error, whatever the type. Below it,
  // the listed types always count as one: 0.00005 of a RIGID-MOTION does, 0.001 does not. Only
  // small values of other types go on to the closer look below.
  if (highest > largest || std::ranges::count(motionsAndForces, type)) return highest <= largest;
  const auto variable = readVariable(name); // may be made of such a motion
  if (!variable) return false;
  // EFFNDV gives a place in the list, or a negative number when the value is not there. Both
  // places must be found before they may be used as indices.
  const int speed = EFFNDV(froude, variable->froudeNumbers, DAGERC("TOLER FROUDE"));
  const int place = EFFNDV(direction, variable->directions, DAGERC("TOLER DIR DEG"));
  return speed >= 0 && place >= 0 &&
         variable->isTrace(static_cast<std::size_t>(speed), {direction, static_cast<std::size_t>(place)});
}

// What is drawn of the transfer functions, and against what.
class TransferFunctionGraph {
public:
  // Keeps a reference, so the selection must live as long as this object.
  explicit TransferFunctionGraph(const GraphSelection& selection) : selection_(selection) {}

  // Adds all the curves first, since the titles, the range and the reason depend on what was
  // found. Phase and amplitude then need a second part, with the phase on the upper display and
  // the amplitude below.
  GlCbkStatus draw(std::span<const std::string> names) {
    forEachBody(selection_, [&](const std::string& body) {
      for (const std::string& name : names) addVariable(body, name);
    });
    // The title made from the text of the transfer function would not fit encounter frequencies or
    // Hertz, so these two have fixed ones.
    const std::string_view title = abscissa_ == abscissaEncounterFrequency ? "Angular Frequency of Encounter (rad/s)"
                                   : abscissa_ == abscissaHertz            ? "Frequency (Hz)"
                                                                           : abscissaTitle(abscissa_, frequencyText_);
    DWOATI("X", title);
    DWOATI("Y", ordinates_ == realAndImaginary ? "Real / Imaginary part" : "Amplitude");
    if (ordinates_ == amplitudes) DWOTIT(5, "Amplitude of Response Variable");
    // Real and imaginary parts do not count towards `largest_`, so it says nothing about their
    // range.
    if (ordinates_ != realAndImaginary) widenTinyRange(largest_);
    const std::string withoutCurves = withReason("No Response variable is displayed", whyNone_);
    // Without a curve there is no phase either, and the upper display is left alone.
    if (ordinates_ != phaseAndAmplitude || graph_.curves() == 0) return graph_.draw(withoutCurves);

    // The settings that follow are for the phase; those for the amplitude had to be made before
    // the switch.
    DWSDIS("GRAPH", upperDisplay);
    DWOATI("X", title);
    dropUsersTitle("Y");
    DWOATI("Y", "Phase");
    DWOASP("Y", "LINEAR");
    // The phase comes from atan2 and lies between -180 and 180 degrees, which this scale covers.
    DWOALM("Y", {true, -180, 180, 90});
    // With two lines in the heading the share is 0.5, with all four 0.4.
    float share = 0.6f; // less for each line of the user's heading
    for (int line = 1; line <= 4; line++)
      if (!DWOTIT(line).empty()) share -= 0.05f;
    return graph_.drawBelow(share, withoutCurves);
  }

private:
  void addVariable(const std::string& body, const std::string& name) {
    const auto control = quietly([&] { return RSTRCC(name); });
    // A phase or an imaginary part needs complex data; amplitudes can be drawn without.
    if (!control || (ordinates_ != amplitudes && !control->complex)) return;
    for (float direction : selection_.directions) {
      bool isKnown = false;
      for (float froude : selection_.speeds()) {
        const bool isFull = ordinates_ != amplitudes && graph_.curves() > 0; // there is room for one
        // A curve without room is named only when `isNamed_` is set. Otherwise there could be a
        // message for everything stored, so the rest is passed over in silence.
        if (isFull && !isNamed_) return;
        auto data = storedTransferFunction(name, direction, froude);
        if (!data || data->frequencies.empty()) continue;
        // Set before the curve is added: one that finds no room does exist, and must not be
        // reported as missing.
        isKnown = true;
        // Before the conversion, and the same for both parts, so a positive scale leaves the phase
        // as it is.
        RVSCAL(shownScale(name), data->real);
        RVSCAL(shownScale(name), data->imaginary);
        // With the graph full, `add` is not called at all, as it would change titles and the upper
        // display. When it does run and fails, the user gets the same message.
        if (!isFull && add(body, name, *control, direction, froude, *data))
          frequencyText_ = control->texts[1];
        else
          tellTooMany(body, name, direction, froude);
      }
      if (!isKnown) tellMissing(name, direction);
    }
  }

  bool add(const std::string& body, const std::string& name, const TransferFunctionControl& control, float direction,
           float froude, TransferFunctionData& data) {
    // Changes the data in place; the frequencies and both parts below are already in the order of
    // the chosen axis.
    convert(data, control.depth, direction, froude);
    const std::string variable = control.type == "GENERAL-RESPONSE" ? control.texts[0] : name;
    if (ordinates_ == realAndImaginary) {
      if (!graph_.add(data.frequencies, data.real, "Real part") ||
          !graph_.add(data.frequencies, data.imaginary, "Imaginary part"))
        return false;
      setTitles("Real and Imaginary part of", "Response Variable:", variable, control, body, direction, froude);
      return true;
    }
    std::vector<float> amplitude(data.real.size()), phase(data.real.size());
    for (std::size_t i = 0; i < amplitude.size(); i++) {
      amplitude[i] = std::hypot(data.real[i], data.imaginary[i]);
      // When both parts are practically zero the angle would come from noise alone, so it is set
      // to 0. Otherwise a real part of 0 and an imaginary one of 2 give an amplitude of 2 and a
      // phase of 90.
      const bool tiny = amplitude[i] <= std::numeric_limits<float>::min();
      phase[i] = tiny ? 0 : std::atan2(data.imaginary[i], data.real[i]) * degreesPerRadian;
    }
    const std::string legend =
        curveLegend(body, {body.empty() ? variable : name, directionPart(direction), froudePart(selection_, froude)});
    // Phase and amplitude have one curve, which the titles describe, so it needs no legend.
    if (!graph_.add(data.frequencies, amplitude, ordinates_ == amplitudes ? legend : "")) return false;
    // Rounding errors are kept out of `largest_`, or widenTinyRange would be given noise as the
    // size of the results. If there is nothing else it stays 0. The costlier test comes last, only
    // for a new highest value.
    if (const float highest = std::ranges::max(amplitude);
        highest > largest_ && !isRoundingError(highest, name, control.type, direction, froude))
      largest_ = highest;
    if (ordinates_ == amplitudes) return true;
    // The phase goes to the upper display at once, while its data is at hand. The switch back is
    // needed because the graph and the titles that follow belong to the result display.
    DWSDIS("GRAPH", upperDisplay);
    const int status = DWACUR(data.frequencies, phase, "", "Points").status;
    DWSDIS("GRAPH", resultDisplay);
    setTitles("Phase and Amplitude of", "Response Variable:", variable, control, body, direction, froude);
    return status == 0;
  }

  // The frequencies as the user wants to see them.
  void convert(TransferFunctionData& data, float depth, float direction, float froude) const {
    // RSENCF is given the direction in radians: 90 degrees become about 1.571.
    if (abscissa_ == abscissaEncounterFrequency) RSENCF(froude, direction / degreesPerRadian, data.frequencies);
    if (abscissa_ == abscissaHertz)
      for (float& frequency : data.frequencies) frequency *= 0.5f / std::numbers::pi_v<float>;
    if (abscissa_ != abscissaPeriod && abscissa_ != abscissaWaveLength) return;
    // Periods and wave lengths fall as the frequency rises, so the order of the points turns
    // round. EFCVAX takes only the real part along; the imaginary part has to be reversed here, or
    // the two would no longer belong to the same wave.
    EFCVAX(abscissa_, depth, DAGERC("GRAVITY"), data.frequencies, data.real);
    std::ranges::reverse(data.imaginary);
  }

  //     Phase and Amplitude of Response Variable: HEAVE
  //     for Direction: 45.0 and Froude number: 0.20 and Body: HULL
  void setTitles(std::string_view what, std::string_view kind, const std::string& variable,
                 const TransferFunctionControl& control, const std::string& body, float direction,
                 float froude) const {
    std::string title(what);
    if (control.type != "GENERAL-RESPONSE") TXTAPT(title, 1, kind);
    TXTAPT(title, 1, variable);
    DWOTIT(5, title);
    std::string place = "for Direction: " + REATXT(direction);
    // Left out when no speed was chosen, as in the legends.
    if (!selection_.froudeNumbers.empty()) place += " and Froude number: " + REATXT(froude, "Left", "(F10.2)");
    // The blank in front serves when both parts share a line; putSubtitle removes it when they do
    // not.
    putSubtitle(place, body.empty() ? "" : " and Body: " + body);
  }

  void tellTooMany(const std::string& body, const std::string& name, float direction, float froude) const {
    std::string curve = name + " " + REATXT(direction, "Left", "(F6.1)");
    if (!selection_.froudeNumbers.empty()) curve += " " + REATXT(froude, "Left", "(F6.2)");
    tellTooManyCurves(inBody(curve, body));
  }

  void tellMissing(const std::string& name, float direction) {
    const auto stored = RSTRCL(name);
    if (!stored) return;
    // The first speed stands for all, since none of them had results for this direction.
    whyNone_ = storedValues(*stored, direction, selection_.speeds()[0]);
    // Only a direction that is not stored at all is worth a warning; if it is stored, a speed is
    // missing, and the reason kept above tells so.
    if (isNamed_ && EFFNDV(direction, stored->directions, DAGERC("TOLER DIR DEG")) < 0)
      tellUnknownDirection(Severity::warning, name, direction);
  }

  static int chosenOrdinates() {
    const int chosen = DAGEIC("ORDINATE VALUES");
    return chosen == phaseAndAmplitude || chosen == realAndImaginary ? chosen : static_cast<int>(amplitudes);
  }

  const GraphSelection& selection_;
  // The settings are read once, when the object is made, so all curves of a graph are treated
  // alike.
  const int abscissa_ = DAGEIC("ABSCISSA AXIS");
  const int ordinates_ = chosenOrdinates();
  const bool isNamed_ = GlLeftOut({"RVar", "MWavDir"}) == Severity::warning;
  ResultGraph graph_;
  float largest_ = 0;
  // The text of the last variable that got a curve; it stays empty without any.
  std::string frequencyText_;
  std::string whyNone_;
};

} // namespace

GlCbkStatus DISRVG(const GraphSelection& selection, std::span<const std::string> names) {
  // The object lives only for this call, which keeps its reference to the selection valid.
  return TransferFunctionGraph(selection).draw(names);
}
