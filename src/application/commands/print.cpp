// print.cpp
//
// What the Print dialogs ask, and the prints that answer (print/resultprints.h).

#include "application/commands/commands.h"
#include "application/data/bodychoice.h"
#include "application/data/names.h"
#include "application/data/tables.h"
#include "application/print/resultprints.h"
#include "application/print/resulttable.h"
#include "base/numbers.h"
#include "database/rows.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "envfatigue/prints.h"
#include "envfatigue/sn_curves.h"
#include "environment/buffer/choices.h"
#include "support/messages/remarks.h"

#include <algorithm>
#include <utility>

namespace {

// ---- Response variables -------------------------------------------------------------------------------------------

GlCbkStatus setUpVariables(GlActionText) {
  // "Second" is hidden unless EFEXST finds TC2::NAM. The other five are the lists printVariables
  // reads, so an ident changed here must change there too.
  return GlPut({XSPVAL("Second", EFEXST(TC2::NAM) ? GlValid : GlHidden), XSPUND("Name"), XSPUND("Nam2"),
                XSPUND("WavDir"), XSPUND("WavDi1"), XSPUND("WavDi2")});
}

// The order picks the lists: first order reads Name and WavDir, second order reads Nam2, WavDi1
// and WavDi2. They are tested in turn, so the user hears of the first empty one only.
GlCbkStatus printVariables(GlActionText) {
  constexpr Choice<bool> orders[] = {{"First Order", false}, {"Second Order", true}};
  const auto secondOrder = chosen("Order", orders);
  if (!secondOrder) return GlCbkStop;
  const auto names = XSGTVC(*secondOrder ? "Nam2" : "Name");
  if (names.value.empty()) return nothingToPrint("No response variables selected");
  const auto directions = XSGRVC(*secondOrder ? "WavDi1" : "WavDir");
  if (directions.value.empty()) return nothingToPrint("No wave directions selected", *secondOrder ? 2 : 1);
  // First order ends here, so an empty WavDi2 cannot hold up a first order print.
  if (!*secondOrder) return PRIRVA(names.value, directions.value);
  const auto seconds = XSGRVC("WavDi2");
  if (seconds.value.empty()) return nothingToPrint("No wave directions selected");
  return PRIRV2(names.value, directions.value, seconds.value);
}

// ---- Second order statistics --------------------------------------------------------------------------------------

GlCbkStatus printSecondOrder(GlActionText) {
  using Question = SecondOrderQuestion;
  constexpr Choice<Question::Frequencies> frequencies[] = {
      {"Difference", Question::differences}, {"Sum", Question::sums}, {"All", Question::all}};
  constexpr Choice<bool> orders[] = {{"Second Order Only", false}, {"First Order Included", true}};
  const auto included = chosen("Freq", frequencies);
  const auto firstOrder = chosen("Order", orders);
  const auto variable = XSGTXT("Forc"), spectrum = XSGTXT("WavSpc"), spreading = XSGTXT("WavSpr");
  const auto direction = XSGREA("Dir");
  // The single answers are all fetched before this test, and one missing among them stops the
  // print. Prob is not one of them: its list goes to PRI2ST as it is, empty or not.
  if (!included || !firstOrder || !variable || !spectrum || !spreading || !direction) return GlCbkStop;
  return PRI2ST({*included, *firstOrder, variable.value, spectrum.value, spreading.value, direction.value,
                 XSGRVC("Prob").value});
}

// ---- Matrices -----------------------------------------------------------------------------------------------------

// Those that are the same for all frequencies.
template <MatrixKind kind>
GlCbkStatus printBodyMatrix(GlActionText) {
  // The body is the one in the settings, not one asked for in the dialog as in
  // printFrequencyMatrix. The 0 only fills the place of the frequency.
  printMatrix(DAGETC("BODY NAME"), kind, 0);
  return GlCbkDone;
}

GlCbkStatus setUpMatrix(GlActionText) {
  // The body comes first: unless setUpBody is done, the other fields are left as they were.
  if (setUpBody() != GlCbkDone) return GlCbkStop;
  return GlPut({XSPALT("PreMod", "Full Matrix"), XSPUND("Elem")});
}

// The list of frequencies looks at the body by itself.
GlCbkStatus chooseBody(GlActionText) { return GlCbkDone; }

// The kind is a template argument so that each matrix gets a plain function of its own to put in
// the table, while the questions stay the same for the three of them.
template <MatrixKind kind>
GlCbkStatus printFrequencyMatrix(GlActionText) {
  const auto owner = chosenOwner();
  if (!owner) return GlCbkStop;
  constexpr Choice<bool> modes[] = {{"Full Matrix", true}, {"Single Element", false}};
  const auto whole = chosen("PreMod", modes);
  if (!whole) return GlCbkStop;
  if (*whole) {
    // Freq is read for a full matrix only; a single element is printed without asking for a
    // frequency.
    const auto frequency = XSGREA("Freq");
    if (!frequency) return GlCbkStop;
    printMatrix(*owner, kind, frequency.value);
  } else {
    const auto element = XSGINT("Elem");
    if (!element) return GlCbkStop;
    // Both indices come in one number, the tens first: 35 gives 3 and 5.
    printMatrixElement(*owner, kind, element.value / 10, element.value % 10);
  }
  return GlCbkDone;
}

// Shared by the dialogs whose list is called Name. An empty list means that nothing was selected,
// and each caller tests for it to give its own message.
std::vector<std::string> selectedNames() { return XSGTVC("Name").value; }

// ---- Response spectra and co-spectra ------------------------------------------------------------------------------

GlCbkStatus printSpectra(GlActionText action) {
  // Both spectrum dialogs end up here, and only the action text tells them apart. The prefix must
  // stay the same as in the table below, or cross spectra would be looked up as ordinary ones.
  const bool cross = action.starts_with("Pri+RCS");
  const ResultKind kind = cross ? ResultKind::crossSpectrum : ResultKind::spectrum;
  constexpr Choice<bool> contents[] = {{"Spectrum Statistics", true}, {"Dump Spectrum", false}};
  const auto statistics = chosen("Spec", contents);
  if (!statistics) return GlCbkStop;
  if (*statistics) {
    // Statistics take a list of numbers from RefNum, a dump takes one from SinNum, so the empty
    // list matters to the first only.
    const auto numbers = XSGIVC("RefNum");
    if (numbers.value.empty())
      return nothingToPrint(cross ? "No response cross spectra selected" : "No response spectra selected");
    return PRIRSP(kind, numbers.value);
  }
  const auto number = XSGINT("SinNum");
  if (!number) return GlCbkStop;
  // EFPRFU wants a name where the dialog gives a number. If RGENAM has none for it, EFPRFU is not
  // called and the command still ends as done.
  if (const auto name = RGENAM(kind, number.value))
    EFPRFU(cross ? FunctionPrint::crossSpectrum : FunctionPrint::responseSpectrum, *name, bodyOfResults());
  return GlCbkDone;
}

// ---- Short term responses -----------------------------------------------------------------------------------------

GlCbkStatus printResponses(GlActionText) {
  const auto numbers = XSGIVC("RefNum");
  return numbers.value.empty() ? nothingToPrint("No short term responses selected") : PRISTR(numbers.value);
}

// ---- Short term statistics ----------------------------------------------------------------------------------------

GlCbkStatus setUpStatistics(GlActionText) {
  // Each of the four inputs has its own field for values and its own for spectra, and all are set
  // up whichever input is the default. The idents must match those in the inputs table of
  // printStatistics.
  return GlPut({XSPALT("Dist", "Rayleigh"), XSPALT("Input", "Sea State Duration"), XSPUND("Level"), XSPUND("RefR"),
                XSPUND("Prob"), XSPUND("RefP"), XSPUND("Durat"), XSPUND("RefD"), XSPUND("Dur"), XSPUND("Probab"),
                XSPUND("RefDP")});
}

GlCbkStatus printStatistics(GlActionText) {
  // For one input: what the question starts from, and the idents of the lists that hold its values
  // and its spectra. The code below reads whichever pair the chosen row names.
  struct Idents {
    ShortTermQuestion::Input input;
    std::string_view values;
    std::string_view spectra;
  };
  constexpr Choice<bool> distributions[] = {{"Rayleigh", false}, {"Rice", true}};
  constexpr Choice<Idents> inputs[] = {
      {"Response Level", {ShortTermQuestion::level, "Level", "RefR"}},
      {"Probability of Exceedance", {ShortTermQuestion::probability, "Prob", "RefP"}},
      {"Sea State Duration", {ShortTermQuestion::duration, "Durat", "RefD"}},
      {"Sea State Duration and Probability of Exceedance",
       {ShortTermQuestion::durationAndProbability, "Dur", "RefDP"}},
  };
  const auto rice = chosen("Dist", distributions);
  const auto choice = chosen("Input", inputs);
  // Nothing may be read before this, as the choice tells which lists to read.
  if (!rice || !choice) return GlCbkStop;

  ShortTermQuestion question{.rice = *rice, .input = choice->input};
  question.values = XSGRVC(choice->values).value;
  if (question.values.empty()) return GlRefuse("No levels specified");
  const auto numbers = XSGIVC(choice->spectra);
  if (numbers.value.empty()) return nothingToPrint("No response spectra selected", 2);
  if (choice->input == ShortTermQuestion::durationAndProbability) {
    // Dur was read as the values. The exchange moves it to the durations and puts the
    // probabilities in its place, so from here on the values are probabilities for this input as
    // well.
    question.durations = std::exchange(question.values, XSGRVC("Probab").value);
    if (question.values.empty()) return GlRefuse("No levels specified");
    // Values and durations go together by position, so probabilities without a duration are
    // dropped: two durations and three probabilities leave two probabilities. Neither list is
    // empty here, so at least one pair remains.
    question.values.resize(std::min(question.values.size(), question.durations.size()));
  }
  // Durations are filled for the combined input only, so this holds for the two inputs whose
  // values are probabilities. Levels and plain durations may well exceed 1 and must not be tested.
  const bool probabilities = choice->input == ShortTermQuestion::probability || !question.durations.empty();
  if (probabilities && !std::ranges::all_of(question.values, [](float p) { return p >= 0 && p <= 1; }))
    return GlRefuse("A probability of exceedance must lie between 0 and 1", 2);
  return PRISTS(question, numbers.value);
}

// ---- Fatigue ------------------------------------------------------------------------------------------------------

constexpr std::string_view noDurations = "No durations specified";

// Durations, spectra and curve are asked for in this order, and the first one lacking ends the
// command, so PRISTF gets at least one duration and one spectrum.
GlCbkStatus printShortTermFatigue(GlActionText) {
  const auto durations = XSGRVC("Durat");
  if (durations.value.empty()) return GlRefuse(noDurations);
  const auto numbers = XSGIVC("RefD");
  if (numbers.value.empty()) return nothingToPrint("No response spectra selected", 2);
  const auto curve = XSGTXT("SncD", snCurveNameWidth);
  return curve ? PRISTF(curve.value, durations.value, numbers.value) : GlCbkStop;
}

// Two sets of lists: ResNam and DuratR for Rayleigh, LrsNam and Durat for Weibull.
// printLongTermFatigue reads one set or the other.
GlCbkStatus setUpLongTermFatigue(GlActionText) {
  return GlPut({XSPALT("LTFTyp", "Rayleigh"), XSPUND("ResNam"), XSPUND("LrsNam"), XSPUND("DuratR"), XSPUND("Durat")});
}

// Done when at least one of them was printed.
template <class Print>
GlCbkStatus printEach(std::span<const std::string> names, Print print) {
  // An empty list therefore gives a stop, and callers deal with that case beforehand. A name that
  // fails does not keep the next ones from being printed: with three names of which the second
  // fails, the result is still done.
  GlCbkStatus status = GlCbkStop;
  for (const std::string& name : names)
    if (print(name) == GlCbkDone) status = GlCbkDone;
  return status;
}

// Those with results. What "*" passes over is told in one line; a variable that was named is missing. Journals print
// also what was emptied since, and go on.
std::vector<std::string> withFatigue(std::vector<std::string> names) {
  std::vector<std::string> found, without;
  bool isEmptied = false;
  for (const std::string& name : names) {
    // Three cases: no row at all, a row whose FAD is empty, and a row with results. Only the
    // middle one counts as emptied.
    const db::Row row = db::find(FAC::NAM, name);
    const bool hasResults = row && row.size(FAC::FAD) > 0;
    isEmptied = isEmptied || (row && !hasResults);
    (hasResults ? found : without).push_back(name);
  }
  // With A and B both without a row, only A is returned, so one refusal is given instead of one
  // for each name. If A had a row without results, both would be remarked on and the list returned
  // empty. The list given must not be empty, which the caller sees to.
  if (found.empty() && !isEmptied) return {names.front()}; // which is refused
  for (const std::string& name : without)
    remark(GlLeftOut({"ResNam"}), "No long term fatigue has been computed for $", name);
  return found;
}

GlCbkStatus printLongTermFatigue(GlActionText) {
  constexpr Choice<bool> distributions[] = {{"Rayleigh", false}, {"Weibull", true}};
  constexpr Choice<bool> formats[] = {{"Summary", false}, {"Full", true}};
  const auto weibull = chosen("LTFTyp", distributions);
  if (!weibull) return GlCbkStop;
  // Names and durations must come from the same set of lists, so both follow the distribution.
  const std::vector<std::string> names = XSGTVC(*weibull ? "LrsNam" : "ResNam").value;
  const std::vector<float> durations = XSGRVC(*weibull ? "Durat" : "DuratR").value;
  if (durations.empty()) return GlRefuse(noDurations);
  if (names.empty()) return nothingToPrint("No response variables selected", 3);
  constexpr float hour = 3600; // whose damage some want to know
  // Each duration under an hour gets a note, and the print goes on: 25 is remarked on, 3600 is
  // not.
  for (float duration : durations)
    if (duration < hour)
      remark(Severity::note, "Lifetimes are in seconds, not in years: $.", generalText(duration, 6));
  if (*weibull) {
    // Only Weibull asks for a curve here, and its names go to PRILFW without passing through
    // withFatigue.
    const auto curve = XSGTXT("SncD", snCurveNameWidth);
    if (!curve) return GlCbkStop;
    return printEach(names, [&](const std::string& name) { return PRILFW(name, curve.value, durations); });
  }
  // Asked before withFatigue, so that a missing answer stops the command before any name is
  // remarked on.
  const auto full = chosen("Format", formats);
  if (!full) return GlCbkStop;
  const std::vector<std::string> found = withFatigue(names);
  // The remarks have been given by now. printEach would turn an empty list into a stop, and a
  // journal could not go on.
  if (found.empty()) return GlCbkDone;
  return printEach(found, [&](const std::string& name) { return PRILFR(name, durations, *full); });
}

// ---- Workability --------------------------------------------------------------------------------------------------

GlCbkStatus printWorkability(GlActionText) {
  const std::vector<std::string> names = selectedNames();
  return names.empty() ? nothingToPrint("No workability analysis selected") : printEach(names, PRIWOR);
}

// ---- Long term responses ------------------------------------------------------------------------------------------

GlCbkStatus printLongTermResponses(GlActionText) {
  constexpr Choice<bool> kinds[] = {{"Response Variable", false}, {"Slamming", true}};
  const auto slamming = chosen("LTRTyp", kinds);
  if (!slamming) return GlCbkStop;
  // Slamming takes a single point, wrapped in a list so that both kinds are printed by the same
  // call below.
  const std::vector<std::string> names = *slamming ? std::vector{XSGTXT("PoiNam").value} : XSGTVC("ResNam").value;
  if (names.empty()) return nothingToPrint("No long term responses selected");
  return printEach(names, PRILTR);
}

// ---- Definitions --------------------------------------------------------------------------------------------------

GlCbkStatus printPoints(GlActionText) {
  const std::vector<std::string> names = selectedNames();
  return names.empty() ? nothingToPrint("No specific point selected") : PRISPP(names);
}

GlCbkStatus printSpeedCurves(GlActionText) {
  const std::vector<std::string> names = selectedNames();
  if (names.empty()) return nothingToPrint("No speed-curves selected");
  // One curve for which RSSPCA gives something is enough to call PRISPA, which then gets all the
  // names and not just that one.
  const bool assigned = std::ranges::any_of(names, [](const std::string& name) { return !RSSPCA(name).empty(); });
  const GlCbkStatus status = assigned ? PRISPA(names) : GlCbkDone;
  // PRISPR follows when PRISPA was done or not needed; any other status is handed back and the
  // second print is left out.
  return status == GlCbkDone ? PRISPR(names) : status;
}

GlCbkStatus printLimitations(GlActionText) {
  PRILIM();
  return GlCbkDone;
}

// Serves the spectra and the cross spectra. The default must be spelled as in the contents of
// printSpectra, or it would match neither choice there.
GlCbkStatus setUpSpectra(GlActionText) { return GlPut({XSPALT("Spec", "Spectrum Statistics"), XSPUND("RefNum")}); }

// Upd entries fill a dialog and Acc entries answer it, so an ident used in one must be known to
// the other. PRIDAT serves two entries, told apart by its flag. The Ovv entry hands on the three
// characters after "Pri+Ovv+", so its 8 depends on the length of that prefix.
constexpr GlAction actions[] = {
    {"Pri+RVa+Upd", setUpVariables},
    {"Pri+RVa+Acc", printVariables},

    {"Pri+2ST+Upd", [](GlActionText) { return GlPut(XSPUND("Prob")); }},
    {"Pri+2ST+Acc", printSecondOrder},

    {"Pri+Mat+BMa+Acc", printBodyMatrix<MatrixKind::bodyMass>},
    {"Pri+Mat+Res+Acc", printBodyMatrix<MatrixKind::restoring>},
    {"Pri+Mat+Vis+Acc", printBodyMatrix<MatrixKind::viscousDamping>},
    {"Pri+Mat+AdM+Upd", setUpMatrix},
    {"Pri+Mat+AdM+Acc", printFrequencyMatrix<MatrixKind::addedMass>},
    {"Pri+Mat+Pot+Upd", setUpMatrix},
    {"Pri+Mat+Pot+Acc", printFrequencyMatrix<MatrixKind::potentialDamping>},
    {"Pri+Mat+Tot+Upd", setUpMatrix},
    {"Pri+Mat+Tot+Acc", printFrequencyMatrix<MatrixKind::totalDamping>},
    {"Pri+Mat+AdM+Bdy+Upd", chooseBody},
    {"Pri+Mat+Pot+Bdy+Upd", chooseBody},
    {"Pri+Mat+Tot+Bdy+Upd", chooseBody},

    {"Pri+Dat*", [](GlActionText) { return PRIDAT(false), GlCbkDone; }},
    {"Pri+Sup*", [](GlActionText) { return PRIDAT(true), GlCbkDone; }},
    {"Pri+Ovv*", [](GlActionText action) { return PRIOVV(action.substr(8, 3)), GlCbkDone; }},

    {"Pri+RSp+Upd", setUpSpectra},
    {"Pri+RSp+Acc", printSpectra},

    {"Pri+RCS+Upd", setUpSpectra},
    {"Pri+RCS+Acc", printSpectra},

    {"Pri+STR+Upd", [](GlActionText) { return GlPut(XSPUND("RefNum")); }},
    {"Pri+STR+Acc", printResponses},

    {"Pri+LTR+Upd",
     [](GlActionText) {
       // The default is one of the kinds in printLongTermResponses, the one that reads ResNam.
       return GlPut({XSPALT("LTRTyp", "Response Variable"), XSPUND("ResNam")});
     }},
    {"Pri+LTR+Acc", printLongTermResponses},

    {"Pri+STS+Upd", setUpStatistics},
    {"Pri+STS+Acc", printStatistics},

    {"Pri+STF+Upd",
     [](GlActionText) {
       return GlPut({XSPUND("Durat"), XSPUND("RefD"), XSPUND("SncD")});
     }},
    {"Pri+STF+Acc", printShortTermFatigue},

    {"Pri+LTF+Upd", setUpLongTermFatigue},
    {"Pri+LTF+Acc", printLongTermFatigue},

    {"Pri+Wor+Upd", [](GlActionText) { return GlPut(XSPUND("Name")); }},
    {"Pri+Wor+Acc", printWorkability},

    {"Pri+SPP+Upd", [](GlActionText) { return GlPut(XSPUND("Name")); }},
    {"Pri+SPP+Acc", printPoints},

    {"Pri+SPC+Upd", [](GlActionText) { return GlPut(XSPUND("Name")); }},
    {"Pri+SPC+Acc", printSpeedCurves},

    {"Pri+Lim*", printLimitations},
};

} // namespace

GlCbkStatus PCPRIF(GlActionText action) { return answerCommand("PCPRIF", actions, action); }
