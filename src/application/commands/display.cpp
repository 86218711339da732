// display.cpp
//
// The Display dialogs: what the user chose in them becomes a graph (application/graphs/graphs.h). Plot and Refresh
// repeat the last one.
//
//     DISPLAY RESPONSE-VARIABLE FIRST-ORDER ( HEAVE PITCH ) 90
//     PLOT

#include "application/commands/commands.h"
#include "application/data/datasets.h"
#include "application/data/tables.h"
#include "application/graphs/graphs.h"
#include "application/graphs/scheme.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/lastdisplay.h"
#include "envfatigue/module.h"
#include "environment/buffer/choices.h"
#include "support/messages/messages.h"

namespace {

// The room given to XSGTVC, XSGRVC and XSGIVC when they read a list of choices. Bodies and second
// order directions have smaller limits of their own.
constexpr int mostChosen = 10000;
constexpr int mostDirections = 360; // of a second order transfer function

constexpr std::string_view shownDataSet = "DISPLAY DATA-SET"; // empty before the first display

// The same code serves dialogs with different items, so an item is tested here before it is set or
// its absence is held against the user.
bool exists(std::string_view ident) { return XSTEST("IDENT", ident); }

// Long term displays do not ask for a speed while SPEED_REDUCT is 1. Other displays are not
// affected by that setting.
bool seaDecidesSpeeds(GlActionText action) {
  return action.starts_with("Dis+LTR") && DAGEIA("SPEED_REDUCT").first() == 1;
}

// Decides both whether openDialog shows the Froude item and whether SelectionReader insists on a
// value, so the two cannot disagree about the same state.
bool asksForSpeeds(GlActionText action) { return hasForwardSpeed() && !seaDecidesSpeeds(action); }

// Matrix dialogs pass true, which lets displayOffersBodies answer differently for them; the lists
// of bodies in lists.cpp make the same distinction.
bool asksForBodies(GlActionText action) { return displayOffersBodies(action.starts_with("Dis+Mat")); }

// ---- A dialog opens: nothing is chosen yet, and items without a choice are not offered ----------------------------

GlCbkStatus clear(std::string_view ident) { return exists(ident) ? GlPut(XSPUND(ident)) : GlCbkDone; }

// An item that the dialog does not have counts as done, so openDialog can run through one fixed
// set of names for all dialogs. An offered item is made valid and emptied; one that is not offered
// is hidden.
GlCbkStatus offer(std::string_view ident, bool offered) {
  if (!exists(ident)) return GlCbkDone;
  return offered ? GlPut({XSPVAL(ident, GlValid), XSPUND(ident)}) : GlPut(XSPVAL(ident, GlHidden));
}

GlCbkStatus openDialog(GlActionText action) {
  // The second order alternative is only valid when the table TC2 exists. For other dialogs the
  // first condition fails and XSPVAL is not called.
  if (action == "Dis+RVa+Upd" && XSPVAL("Second", EFEXST(TC2::NAM) ? GlValid : GlHidden) != XsStatus::ok)
    return GlCbkStop;
  // A dialog may have either of these two names for its bodies; offer skips the one that is
  // absent.
  for (std::string_view ident : {"MBody", "Body"})
    if (offer(ident, asksForBodies(action)) != GlCbkDone) return GlCbkStop;
  for (std::string_view ident : {"RVar", "RVaG", "SPC", "MWavDir", "MWavDi5", "MWavDi6", "Spec", "RCSp", "RSpec",
                                 "STR", "WavDir", "Freq", "Elem"})
    if (clear(ident) != GlCbkDone) return GlCbkStop;
  return offer("Froude", asksForSpeeds(action));
}

// ---- What was chosen ----------------------------------------------------------------------------------------------

GlCbkStatus tellMissing(std::string_view what) {
  message(Severity::warning, "No", what, "has been selected");
  return GlCbkStop;
}

// The status of the read is dropped: callers look for an empty list, and say themselves what is
// missing.
std::vector<std::string> names(std::string_view ident) { return XSGTVC(ident, mostChosen).value; }

// Reads the parts of the selection that a display needs; the first one that is missing is told.
class SelectionReader {
public:
  // Reads the bodies first, so a missing body is told before a missing direction or speed. Where
  // the dialog does not ask for bodies the list stays empty, and that is no error.
  explicit SelectionReader(GlActionText action) {
    if (!asksForBodies(action)) return;
    constexpr int mostBodies = 10;
    const std::string_view ident = exists("MBody") ? "MBody" : "Body";
    selection.bodies = XSGTVC(ident, mostBodies).value;
    // An empty list is only an omission if the item is there to be filled in.
    if (selection.bodies.empty() && exists(ident)) missing_ = "Body";
  }

  // Returns the reader so that calls can be chained, as in
  // directions().speeds(action).incomplete(). A part that was found missing earlier is not
  // overwritten, which keeps the message about the first one.
  SelectionReader& directions(std::string_view ident = "MWavDir", int room = mostChosen) {
    selection.directions = XSGRVC(ident, room).value;
    if (selection.directions.empty() && missing_.empty()) missing_ = "Wave direction";
    return *this;
  }

  // Three cases. If the dialog asks, the typed speeds are used. If it does not ask but bodies were
  // chosen, the offered speeds of all bodies are taken. If the sea decides the speeds, or there
  // are no bodies, the list stays empty and nothing is reported.
  SelectionReader& speeds(GlActionText action) {
    if (!asksForSpeeds(action)) {
      // The current body is at rest. Others may not be.
      if (!selection.bodies.empty() && !seaDecidesSpeeds(action)) selection.froudeNumbers = offeredFroudeNumbers();
      return *this;
    }
    selection.froudeNumbers = XSGRVC("Froude", mostChosen).value;
    if (!selection.froudeNumbers.empty()) return *this;
    // Without the item the user had no chance to answer, so the offered speeds step in rather than
    // a complaint.
    if (!exists("Froude"))
      selection.froudeNumbers = offeredFroudeNumbers(); // for a graph that is repeated, and was of a ship at rest
    else if (missing_.empty())
      missing_ = "Froude number";
    return *this;
  }

  // True, after a message, when something is missing.
  bool incomplete() const { return !missing_.empty() && tellMissing(missing_) != GlCbkDone; }

  // Filled step by step by the constructor and the methods above. It is ready to be handed to a
  // graph once incomplete() has returned false.
  GraphSelection selection;

private:
  // Empty while nothing is missing. Only string literals are assigned, so the view cannot outlive
  // its text.
  std::string_view missing_;
};

// ---- Displays -----------------------------------------------------------------------------------------------------

GlCbkStatus displayLongTerm(GlActionText action) {
  // Slamming and response variables share this path and differ in the item that holds the names,
  // "Spec" or "RVar", and in the kind passed on.
  const bool slamming = action.starts_with("Dis+LTR+Sla");
  const LongTermKind kind = slamming ? LongTermKind::slamming : LongTermKind::response;
  constexpr Choice<bool> abscissae[] = {{"Log-Q", false}, {"Wave Direction", true}};
  SelectionReader reader(action);
  const std::vector<std::string> chosenNames = names(slamming ? "Spec" : "RVar");
  if (chosenNames.empty()) return tellMissing(slamming ? "Specific point" : "Response variable");
  const auto byDirection = chosen("Absc", abscissae);
  if (!byDirection) return GlCbkStop;
  // With the direction as abscissa the user need not choose any. With Log-Q as abscissa the
  // directions are required, and the probability level is not read.
  if (!*byDirection) reader.directions();
  if (reader.speeds(action).incomplete()) return GlCbkStop;
  if (!*byDirection) return DISLTP(kind, reader.selection, chosenNames);
  const auto level = XSGREA("Prob");
  return level ? DISLTD(kind, reader.selection, chosenNames, level.value) : GlCbkStop;
}

// All three numbers are needed; if one cannot be read, the result is empty and the callers stop.
std::optional<Sections> chosenSections() {
  const auto force = XSGINT("DoF"), first = XSGINT("LSeq"), last = XSGINT("USeq");
  if (!force || !first || !last) return {};
  return Sections{force.value, first.value, last.value};
}

GlCbkStatus displayLongTermSections(GlActionText action) {
  const auto sections = chosenSections();
  const auto level = XSGREA("Prob");
  if (!sections || !level) return GlCbkStop;
  SelectionReader reader(action);
  if (reader.directions().speeds(action).incomplete()) return GlCbkStop;
  return DISLTS(reader.selection, *sections, level.value);
}

GlCbkStatus displaySections(GlActionText action) {
  const auto sections = chosenSections();
  if (!sections) return GlCbkStop;
  SelectionReader reader(action);
  // This dialog has its directions under "WavDir" and not under the default "MWavDir".
  if (reader.directions("WavDir").speeds(action).incomplete()) return GlCbkStop;
  const std::vector<float> frequencies = XSGRVC("Freq", mostChosen).value;
  // Looked at last, so a missing direction or speed is told before a missing frequency.
  return frequencies.empty() ? tellMissing("Frequency") : DISSFD(reader.selection, *sections, frequencies);
}

// The kind is a template argument so that each instance takes just the action text and fits into
// the table of actions. Only bodies and matrix elements are read; directions and speeds play no
// part.
template <MatrixKind kind>
GlCbkStatus displayMatrix(GlActionText action) {
  const SelectionReader reader(action);
  if (reader.incomplete()) return GlCbkStop;
  const std::vector<int> elements = XSGIVC("Elem", mostChosen).value;
  return elements.empty() ? tellMissing("Matrix element") : DISMTX(reader.selection, kind, elements);
}

template <ResultKind kind>
GlCbkStatus displayNumbered(GlActionText action) {
  struct Item {
    std::string_view ident, name;
  };
  // Settled at compile time for each instance. The last branch takes whatever is neither of the
  // two spectra, which in the table of actions is shortTerm.
  constexpr Item item = kind == ResultKind::crossSpectrum ? Item{"RCSp", "Response Co spectrum"}
                        : kind == ResultKind::spectrum    ? Item{"RSpec", "Response spectrum"}
                                                          : Item{"STR", "Short term response"};
  const SelectionReader reader(action);
  if (reader.incomplete()) return GlCbkStop;
  const std::vector<int> numbers = XSGIVC(item.ident, mostChosen).value;
  if (numbers.empty()) return tellMissing(item.name);
  // Short term responses have a graph function of their own; the two spectra share one, which gets
  // the kind.
  return kind == ResultKind::shortTerm ? DISSTR(reader.selection, numbers) : DISRSP(kind, reader.selection, numbers);
}

GlCbkStatus displaySpeedCurves(GlActionText action) {
  const SelectionReader reader(action);
  if (reader.incomplete()) return GlCbkStop;
  const std::vector<std::string> curves = names("SPC");
  return curves.empty() ? tellMissing("Speed-reduction curve") : DISSPC(reader.selection, curves);
}

GlCbkStatus displayPoints(GlActionText) {
  // Pairs the text in the dialog with the short form that DISSPP takes: "XZ Plane" becomes "XZ".
  constexpr Choice<std::string_view> planes[] = {{"XY Plane", "XY"}, {"XZ Plane", "XZ"}, {"YZ Plane", "YZ"}};
  const std::vector<std::string> points = names("Spec");
  if (points.empty()) return tellMissing("Specific point");
  const auto plane = chosen("Plane", planes);
  return plane ? DISSPP(points, *plane) : GlCbkStop;
}

// Serves both surface and contour. The two forms keep their variable and directions in different
// items, so the caller passes the idents; contours is null for a surface.
GlCbkStatus displaySurface(const GraphSelection& selection, std::string_view name, std::string_view direction1,
                           std::string_view direction2, const ContourChoice* contours) {
  const auto variable = XSGTXT(name);
  if (!variable) return tellMissing("Second order response variable");
  const auto first = XSGREA(direction1), second = XSGREA(direction2);
  if (!first || !second) return tellMissing("Wave direction");
  // Only the first chosen body is drawn here. The name is empty when the dialog did not offer
  // bodies.
  const std::string body = selection.bodies.empty() ? "" : selection.bodies[0];
  return DISRVC(body, variable.value, first.value, second.value, contours);
}

// Takes the reader by reference because the graph form adds directions to the selection that
// already holds the bodies. Speeds are not read for second order.
GlCbkStatus displaySecondOrder(SelectionReader& reader) {
  enum class Form { surface, contour, graph };
  constexpr Choice<Form> forms[] = {{"Surface", Form::surface}, {"Contour", Form::contour}, {"Graph", Form::graph}};
  const auto form = chosen("2ndType", forms);
  // Missing bodies are told here, before any of the three forms reads its own items.
  if (!form || reader.incomplete()) return GlCbkStop;
  if (*form == Form::surface) return displaySurface(reader.selection, "RVaS", "WavDi1", "WavDi2", nullptr);
  if (*form == Form::contour) {
    // The levels are not items of this dialog: they are the settings that Define Presentation
    // stores.
    const ContourChoice contours{DAGERC("RVAR CONTOUR LOW"), DAGERC("RVAR CONTOUR HIGH"),
                                 DAGERC("RVAR CONTOUR STEP")};
    return displaySurface(reader.selection, "RVaC", "WavDi3", "WavDi4", &contours);
  }
  const std::vector<std::string> variables = names("RVaG");
  if (variables.empty()) return tellMissing("Second order response variable");
  // Read early but tested only after the directions of MWavDi5, so the first set is told as
  // missing before the second.
  const std::vector<float> directions2 = XSGRVC("MWavDi6", mostDirections).value;
  if (reader.directions("MWavDi5", mostDirections).incomplete()) return GlCbkStop;
  if (directions2.empty()) return tellMissing("Wave direction");
  const auto value = XSGREA("Fixval");
  if (!value) return GlCbkStop;
  // Define Presentation stores what is held fixed, and one abscissa for each case. SECOND ORDER
  // DIFX applies when the difference is fixed; SECOND ORDER SUMX is used for every other value of
  // the setting.
  const int fixed = DAGEIC("SECOND ORDER FIXED");
  const int abscissa = DAGEIC(fixed == frequencyDifference ? "SECOND ORDER DIFX" : "SECOND ORDER SUMX");
  return DISRV2(reader.selection, variables, directions2, {fixed, value.value, abscissa});
}

GlCbkStatus displayVariables(GlActionText action) {
  constexpr Choice<bool> orders[] = {{"First Order", false}, {"Second Order", true}};
  const auto isSecond = chosen("Order", orders);
  if (!isSecond) return GlCbkStop;
  // Created before the order is examined, since both orders need the bodies. A missing body is not
  // told until incomplete() is called further on.
  SelectionReader reader(action);
  if (*isSecond) return displaySecondOrder(reader);
  const std::vector<std::string> variables = names("RVar");
  if (variables.empty()) return tellMissing("Response variable");
  if (reader.directions().speeds(action).incomplete()) return GlCbkStop;
  return DISRVG(reader.selection, variables);
}

// Only accepted dialogs are listed here. PCDISF sends UPD to openDialog, and answerCommand looks
// up FIL actions in the table of lists.cpp first.
constexpr GlAction actions[] = {
    {"Dis+LTR+RVa+Acc", displayLongTerm},
    {"Dis+LTR+Sla+Acc", displayLongTerm},
    {"Dis+LTR+SFD+Acc", displayLongTermSections},
    {"Dis+Mat+AdM+Acc", displayMatrix<MatrixKind::addedMass>},
    {"Dis+Mat+Pot+Acc", displayMatrix<MatrixKind::potentialDamping>},
    {"Dis+Mat+Tot+Acc", displayMatrix<MatrixKind::totalDamping>},
    {"Dis+RCS+Acc", displayNumbered<ResultKind::crossSpectrum>},
    {"Dis+RSp+Acc", displayNumbered<ResultKind::spectrum>},
    {"Dis+STR+Acc", displayNumbered<ResultKind::shortTerm>},
    {"Dis+SPC+Acc", displaySpeedCurves},
    {"Dis+RVa+Acc", displayVariables},
    {"Dis+SFD+Acc", displaySections},
    {"Dis+SPP+Acc", displayPoints},
};

// What the dialogs above hold.
constexpr KeptItem items[] = {
    {"Spec", KeptAs::texts},        {"RVar", KeptAs::texts},        {"Absc", KeptAs::alternative},
    {"Prob", KeptAs::real},         {"DoF", KeptAs::integer},       {"LSeq", KeptAs::integer},
    {"USeq", KeptAs::integer},      {"RCSp", KeptAs::integers},     {"RSpec", KeptAs::integers},
    {"STR", KeptAs::integers},      {"Froude", KeptAs::reals},      {"WavDir", KeptAs::real},
    {"Plane", KeptAs::alternative}, {"MBody", KeptAs::texts},       {"MWavDir", KeptAs::reals},
    {"Body", KeptAs::text},         {"Freq", KeptAs::reals},        {"Elem", KeptAs::integers},
    {"RVaS", KeptAs::text},         {"RVaC", KeptAs::text},         {"RVaG", KeptAs::texts},
    {"WavDi1", KeptAs::real},       {"WavDi2", KeptAs::real},       {"WavDi3", KeptAs::real},
    {"WavDi4", KeptAs::real},       {"MWavDi5", KeptAs::reals},     {"MWavDi6", KeptAs::reals},
    {"Fixval", KeptAs::real},       {"Order", KeptAs::alternative}, {"2ndType", KeptAs::alternative},
    {"SPC", KeptAs::texts},
};

} // namespace

GlCbkStatus PCDISF(GlActionText action) {
  // Handled ahead of the table, which has no "+Upd" entries; one function opens all the dialogs.
  if (XSTEST("UPD", action)) return openDialog(action);
  const GlCbkStatus status = displayAnswer(answerCommand("PCDISF", actions, action));
  // The command ends normally, but the display kept before stays the one that Plot repeats.
  if (status == nothingShown) return GlCbkDone;
  // Filling a list can also end with GlCbkDone, so ACC is tested too; otherwise a mere list would
  // replace the last display.
  if (status == GlCbkDone && XSTEST("ACC", action)) {
    keepDisplay("QUARNELO FREQ", action, items);
    // PCPLOT enters this data set again, even if the user has selected another one since.
    DACHTC(shownDataSet, currentDataSet());
  }
  return status;
}

GlCbkStatus PCPLOT(GlActionText action) {
  // In this case EFCPLO answers, and neither the kept items nor the kept data set are used.
  if (DAGETC("DISPLAY ORIGIN") == "MORVA") return EFCPLO(action);
  const DirectoryScope selected(DSCDIR()); // the user may have gone on to another one
  const std::string shown = DAGETC(shownDataSet);
  // Before the first display the name is empty and the current data set stays. If the data set can
  // no longer be entered, nothing is repeated.
  if (!shown.empty() && !enterBody(shown)) return GlCbkStop;
  // Gets the same item table that PCDISF kept the display with, and PCDISF itself as the callback
  // to run again.
  return repeatDisplay("PCPLOT", action, items, PCDISF);
}
