// spectra.cpp
//
// Response spectra and short term responses: results that are known by their numbers.
//
//     1:  HEAVE  Dir=0.0  PM1       and for several bodies     HULL:  1:  HEAVE  Dir=0.0  PM1

#include "application/graphs/scheme.h"
#include "application/statistics/shorttermresponses.h"
#include "database/settings.h"
#include "drawing/drawing.h"
#include "drawing/graph.h"
#include "envfatigue/wavelength.h"
#include "support/text/text.h"

namespace {

// What readResult hands over. The points belong to the caller, who may convert them without
// touching what is stored.
struct NumberedResult {
  FunctionControl control;
  FunctionPoints points;
};

// None, after a message that begins with the name of its kind, when there is nothing to draw.
std::optional<NumberedResult> readResult(ResultKind kind, int number, const std::string& body,
                                         std::string_view text) {
  // A number without a name and a name without points end in the same message, that the result
  // does not exist.
  const auto name = RGENAM(kind, number);
  auto points = name ? EFFNXY(*name) : std::nullopt;
  if (!points) {
    if (body.empty())
      message(Severity::note, text, number, "does not exist");
    else
      message(Severity::note, text, number, "does not exist in body", body);
    return {};
  }
  // Here the result is defined but holds no points, which the user is told in other words than for
  // a wrong number.
  if (points->abscissae.empty()) {
    tellLeftOut(text, number, body, "has not been calculated.");
    return {};
  }
  return NumberedResult{*EFFUCD(*name), std::move(*points)};
}

std::string numberedLegend(const std::string& body, int number, const FunctionControl& control) {
  return curveLegend(body, {INTTXT(number) + ":", control.texts[0]});
}

constexpr std::size_t depthPlace = 9; // among a spectrum's parameters

// The parameters of a spectrum with their labels, for the box beside the curves.
std::vector<LabelledValue> parametersOf(ResultKind kind, const FunctionControl& spectrum) {
  constexpr std::string_view ofSpectra[] = {"m0", "m1", "m2", "m4", "Hs", "Tz"};
  constexpr std::string_view ofCoSpectra[] = {"m0", "CorrCoef", "m01", "m02"};
  // The two tables have different lengths and so different types; the span gives both branches a
  // common one.
  const std::span<const std::string_view> labels =
      kind == ResultKind::spectrum ? std::span<const std::string_view>(ofSpectra) : ofCoSpectra;
  std::vector<LabelledValue> parameters;
  // The labels follow the parameters from place 2 on: m0 is at 2 for both kinds, Tz at 7 for a
  // spectrum and m02 at 5 for a co spectrum.
  for (std::size_t i = 0; i < labels.size(); i++) parameters.emplace_back(labels[i], spectrum.parameter(i + 2));
  // A depth of zero or less is not shown.
  if (const float depth = spectrum.parameter(depthPlace); depth > 0) parameters.emplace_back("Depth", depth);
  return parameters;
}

} // namespace

// Draws the spectra with the given numbers for each body. A number that cannot be drawn gets a
// message and the loop goes on, so one bad number does not cost the others.
GlCbkStatus DISRSP(ResultKind kind, const GraphSelection& selection, std::span<const int> numbers) {
  const int abscissa = DAGEIC("ABSCISSA AXIS");
  // Turned down before anything is read, since it holds for all the spectra alike.
  if (abscissa == abscissaEncounterFrequency) {
    message(Severity::note, "Display of response-spectra is not available versus frequency of encounter");
    return GlCbkStop;
  }
  const bool cross = kind == ResultKind::crossSpectrum;
  // The row of $ is the field into which the messages put the number.
  const std::string_view text = cross ? "Response Co spectrum $$$$$$$$" : "Response spectrum $$$$$$$$";
  const float gravity = DAGERC("GRAVITY");
  ResultGraph graph(mostResultCurves);
  SharedParameters parameters;
  forEachBody(selection, [&](const std::string& body) {
    for (int number : numbers) {
      auto spectrum = readResult(kind, number, body, text);
      if (!spectrum) continue;
      auto& [control, points] = *spectrum;
      // Tested before the conversion and before the graph is touched, so a spectrum of this type
      // takes no place among the curves.
      if (control.type == "RES-SPC-QUADR") {
        tellLeftOut(text, number, body, "is of type " + control.type + " and will not be displayed");
        continue;
      }
      // Converts the abscissae to what the user chose, with the depth kept in the spectrum itself.
      // The ordinates go along, so that both still belong together.
      EFCVAX(abscissa, control.parameter(depthPlace), gravity, points.abscissae, points.ordinates);
      if (!graph.add(points.abscissae, points.ordinates, numberedLegend(body, number, control))) {
        tellTooManyCurves(inBody((cross ? "response co spectrum " : "response spectrum ") + INTTXT(number), body));
        // Goes on instead of stopping, so that each spectrum beyond the limit is named.
        continue;
      }
      // Only after the curve has been taken, so that the box tells nothing of spectra that are not
      // in the graph. The titles below are set anew by each curve, and those of the last one stay.
      parameters.add(parametersOf(kind, control));
      DWOATI("X", abscissaTitle(abscissa, control.texts[1]));
      DWOATI("Y", control.texts[2]);
    }
  });
  // Has to wait until the parameters of all curves are known.
  parameters.putBox();
  DWOTIT(5, cross ? "Response Co Spectrum" : "Response Spectrum");
  return graph.draw(cross ? "No Response Co spectrum is displayed" : "No Response spectrum is displayed");
}

// Draws short term responses, which may be of different kinds, in one graph. Unlike the spectra
// they are drawn as stored, without a conversion of the abscissae.
GlCbkStatus DISSTR(const GraphSelection& selection, std::span<const int> numbers) {
  ResultGraph graph(mostResultCurves);
  // Curves of different kinds share titles that hold for all of them.
  std::string xTitle, yTitle;
  // The first curve gives its own title, and equal ones leave it. With "Heave" and then "Roll" it
  // becomes `ofAll`, and a later "Heave" differs from that and does not bring the old title back.
  const auto share = [](std::string& title, const std::string& another, std::string_view ofAll) {
    title = title.empty() || title == another ? another : ofAll;
  };
  forEachBody(selection, [&](const std::string& body) {
    for (int number : numbers) {
      const auto response = readResult(ResultKind::shortTerm, number, body, "Short term response $$$$$$");
      if (!response) continue;
      const auto& [control, points] = *response;
      // The order of the stored points is not relied on; a line through unsorted ones would run to
      // and fro.
      if (!addInOrder(graph, points.abscissae, points.ordinates, numberedLegend(body, number, control))) {
        tellTooManyCurves(inBody("short term response " + INTTXT(number), body));
        // Skips `share` too, so a response without a curve has no say in the titles.
        continue;
      }
      share(xTitle, control.texts[1], anyPeriodTitle);
      share(yTitle, control.texts[2], "Response");
    }
  });
  // Set after the loop, because any curve may still change them. Without curves both are empty.
  DWOATI("X", xTitle);
  DWOATI("Y", yTitle);
  DWOTIT(5, "Short Term Response");
  return graph.draw("No short term response is displayed");
}
