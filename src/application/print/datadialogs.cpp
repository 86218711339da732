// datadialogs.cpp
//
// The Print dialogs of response variables, matrices and second order statistics, and the lists of what is stored.

#include "application/data/bodychoice.h"
#include "application/data/tables.h"
#include "application/print/printdialogs.h"
#include "application/print/resultprints.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "environment/actions.h"
#include "environment/buffer/choices.h"

namespace {

// ---- Response variables -------------------------------------------------------------------------------------------

GlCbkStatus setUpVariables(GlActionText) {
  // EFEXST(TC2::NAM) decides at each update whether Second can be used or is hidden. The lists of
  // both orders are put in either case.
  return GlPut({XSPVAL("Second", EFEXST(TC2::NAM) ? GlValid : GlHidden), XSPUND("Name"), XSPUND("Nam2"),
                XSPUND("WavDir"), XSPUND("WavDi1"), XSPUND("WavDi2")});
}

// Reads the lists that belong to the chosen order and refuses at the first empty one, so PRIRVA
// and PRIRV2 get at least one name and one direction in each list. First order needs Name and
// WavDir, second order Nam2, WavDi1 and WavDi2.
GlCbkStatus printVariables(GlActionText) {
  constexpr Choice<bool> orders[] = {{"First Order", false}, {"Second Order", true}};
  const auto secondOrder = chosen("Order", orders);
  // The choice is an optional bool: without the star it tells whether something was chosen, with
  // the star whether that was second order. Leaving out the star below would take first order for
  // second.
  if (!secondOrder) return GlCbkStop;
  const auto names = XSGTVC(*secondOrder ? "Nam2" : "Name");
  if (names.value.empty()) return GlRefuse("No response variables selected");
  const auto directions = XSGRVC(*secondOrder ? "WavDi1" : "WavDir");
  if (directions.value.empty()) return GlRefuse("No wave directions selected", *secondOrder ? 2 : 1);
  if (!*secondOrder) return PRIRVA(names.value, directions.value);
  const auto seconds = XSGRVC("WavDi2");
  if (seconds.value.empty()) return GlRefuse("No wave directions selected");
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
  // All fields are read before any is tested, and one that fails stops the dialog before anything
  // is printed. Prob is not among them: its values go to PRI2ST as they are, even when there are
  // none.
  if (!included || !firstOrder || !variable || !spectrum || !spreading || !direction) return GlCbkStop;
  return PRI2ST({*included, *firstOrder, variable.value, spectrum.value, spreading.value, direction.value,
                 XSGRVC("Prob").value});
}

// ---- Matrices -----------------------------------------------------------------------------------------------------

// Those that are the same for all frequencies.
template <MatrixKind kind>
GlCbkStatus printBodyMatrix(GlActionText) {
  // These matrices have no frequency to choose, so 0 is passed in its place. The body is the
  // current one, not the one from chosenOwner as in printFrequencyMatrix.
  printMatrix(DAGETC("BODY NAME"), kind, 0);
  return GlCbkDone;
}

GlCbkStatus setUpMatrix(GlActionText) {
  // The body comes first: when it cannot be set up, the fields for the mode and the element are
  // left alone.
  if (setUpBody() != GlCbkDone) return GlCbkStop;
  // Full Matrix must stay the same text as in the modes of printFrequencyMatrix, so change both
  // together.
  return GlPut({XSPALT("PreMod", "Full Matrix"), XSPUND("Elem")});
}

// The list of frequencies looks at the body by itself.
GlCbkStatus chooseBody(GlActionText) { return GlCbkDone; }

// The kind is a template argument, so that each matrix gets a handler that takes nothing but the
// action text, as the table below needs.
template <MatrixKind kind>
GlCbkStatus printFrequencyMatrix(GlActionText) {
  const auto owner = chosenOwner();
  if (!owner) return GlCbkStop;
  constexpr Choice<bool> modes[] = {{"Full Matrix", true}, {"Single Element", false}};
  const auto whole = chosen("PreMod", modes);
  if (!whole) return GlCbkStop;
  // Only the field of the chosen mode is read. A missing frequency does not hinder a single
  // element, nor a missing element a full matrix.
  if (*whole) {
    const auto frequency = XSGREA("Freq");
    if (!frequency) return GlCbkStop;
    printMatrix(*owner, kind, frequency.value);
  } else {
    const auto element = XSGINT("Elem");
    if (!element) return GlCbkStop;
    // One number holds both indices as its digits: 35 gives 3 and 5. The last index can therefore
    // not go beyond 9.
    printMatrixElement(*owner, kind, element.value / 10, element.value % 10);
  }
  return GlCbkDone;
}

// Ties the action texts to the handlers. The last three use a comma expression to answer GlCbkDone
// however the printing went, even when PRIDAT returned early. For Pri+Ovv, substr(8, 3) skips
// these seven characters and the one after them, and hands on the next three.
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
};

} // namespace

GlCbkStatus printData(GlActionText action) { return GlAnswer("PCPRIF", actions, action); }
