// datadialogs.cpp
//
// The Print dialogs of response variables and matrices, and the lists of what is stored.

#include "application/data/bodychoice.h"
#include "application/data/tables.h"
#include "application/print/printdialogs.h"
#include "application/print/resultprints.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "environment/actions.h"
#include "environment/buffer/choices.h"

namespace {

constexpr int mostNumbers = 10000;

// ---- Response variables -------------------------------------------------------------------------------------------

GlCbkStatus setUpVariables(GlActionText) {
  return GlPut({XSPVAL("Second", EFEXST(TC2::NAM) ? -1 : 0), XSPUND("Name"), XSPUND("Nam2"), XSPUND("WavDir"),
                XSPUND("WavDi1"), XSPUND("WavDi2")});
}

GlCbkStatus printVariables(GlActionText action) {
  constexpr Choice<bool> orders[] = {{"First Order", false}, {"Second Order", true}};
  const auto secondOrder = chosen("Order", orders);
  if (!secondOrder) return GlCbkStop;
  if (*secondOrder) return GlNotBuilt(action);
  const auto names = XSGTVC("Name", mostNumbers);
  if (names.value.empty()) return GlRefuse("No response variables selected");
  const auto directions = XSGRVC("WavDir", mostNumbers);
  if (directions.value.empty()) return GlRefuse("No wave directions selected");
  return PRIRVA(names.value, directions.value);
}

// ---- Matrices -----------------------------------------------------------------------------------------------------

// Those that are the same for all frequencies.
template <MatrixKind kind>
GlCbkStatus printBodyMatrix(GlActionText) {
  printMatrix(DAGETC("BODY NAME"), kind, 0);
  return GlCbkDone;
}

GlCbkStatus setUpMatrix(GlActionText) {
  if (setUpBody() != GlCbkDone) return GlCbkStop;
  return GlPut({XSPALT("PreMod", "Full Matrix"), XSPUND("Elem")});
}

// The list of frequencies looks at the body by itself.
GlCbkStatus chooseBody(GlActionText) { return GlCbkDone; }

template <MatrixKind kind>
GlCbkStatus printFrequencyMatrix(GlActionText) {
  const auto owner = chosenOwner();
  if (!owner) return GlCbkStop;
  constexpr Choice<bool> modes[] = {{"Full Matrix", true}, {"Single Element", false}};
  const auto whole = chosen("PreMod", modes);
  if (!whole) return GlCbkStop;
  if (*whole) {
    const auto frequency = XSGREA("Freq");
    if (!frequency) return GlCbkStop;
    printMatrix(*owner, kind, frequency.value);
  } else {
    const auto element = XSGINT("Elem");
    if (!element) return GlCbkStop;
    printMatrixElement(*owner, kind, element.value / 10, element.value % 10);
  }
  return GlCbkDone;
}

constexpr GlAction actions[] = {
    {"Pri+RVa+Upd", setUpVariables},
    {"Pri+RVa+Acc", printVariables},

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
