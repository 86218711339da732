// change.cpp
//
// The Change commands: a dialog shows what is stored for the object that the user chooses in it, and stores what it
// holds when it is accepted.
//
//     CHANGE SPECIFIC-POINT BOW 'Forward perpendicular' 95 0 12.5

#include "application/commands/commands.h"
#include "application/data/bodychoice.h"
#include "application/data/names.h"
#include "application/data/results.h"
#include "application/data/tables.h"
#include "application/statistics/earlierresults.h"
#include "application/statistics/spectrumchanges.h"
#include "application/statistics/variablechanges.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/description.h"
#include "envfatigue/functions.h"
#include "environment/buffer/choices.h"
#include "support/messages/remarks.h"

#include <algorithm>
#include <utility>

namespace {

// The plural noun goes into the sentence as it is: "wave spectra" gives "No wave spectra exist".
// The openers call this before they put anything into their dialog, and return its Stop.
GlCbkStatus nothingToChange(std::string_view objects) {
  message(Severity::warning, "No " + std::string(objects) + " exist\nThe CHANGE command is terminated");
  XSNTRY(1);
  return GlCbkStop;
}

// ---- Response variables -------------------------------------------------------------------------------------------

// The variable that the dialog shows.
std::string shownVariable() { return XSGTXT("Name", functionNameWidth).value; }

// The values for one direction and speed. A pair that the variable does not have is told, and shown empty.
GlCbkStatus showValues(float direction, float froude) {
  const auto data = RSTRDG(shownVariable(), direction, froude);
  // All three columns are emptied together, so that no values of the pair shown before stay beside
  // the new direction or speed.
  if (!data) return GlPut({XSPUND("Freq"), XSPUND("RPart"), XSPUND("IPart")});
  return GlPut({XSPRVC("Freq", data->frequencies), XSPRVC("RPart", data->real), XSPRVC("IPart", data->imaginary)});
}

// Its description, and the values of its first direction and speed. Of several speeds one is to be chosen.
GlCbkStatus showVariable() {
  const std::string name = shownVariable();
  const auto control = RSTRCC(name);
  const auto pairs = RSTRCL(name);
  // A variable without directions stops here, before the first one is taken below.
  if (!control || !pairs || pairs->directions.empty()) return GlCbkStop;
  const float direction = pairs->directions[0], froude = pairs->froudeNumbers[0];
  // The speed is put even where its item is hidden. With a single speed nothing reads it back from
  // the dialog, because chosenSpeed takes it from the stored pairs.
  if (GlPut({XSPREA("Froud", froude), XSPVAL("Froud", pairs->froudeNumbers.size() > 1 ? GlValid : GlHidden),
             XSPREA("WavDir", direction), XSPTXT("Descr", control->texts[0])}) != GlCbkDone)
    return GlCbkStop;
  return showValues(direction, froude);
}

GlCbkStatus openVariable(GlActionText) {
  const std::vector<std::string> names = RSLNAM(TRC::NAM);
  if (names.empty()) return nothingToChange("response variables");
  // Fills the dialog as if the user had chosen the first name. The selection for Mirror, in
  // "Names", begins empty.
  return GlPut({XSPUND("Names"), XSPTXT("Name", names[0])}) == GlCbkDone ? showVariable() : GlCbkStop;
}

GlCbkStatus chooseVariable(GlActionText) { return shownVariable().empty() ? GlCbkStop : showVariable(); }

// The speed that counts: of a variable with only one, that one.
std::optional<float> chosenSpeed(const DirectionsAndSpeeds& pairs) {
  // Asks the dialog only when there is a real choice; none is returned when the user has not made
  // it.
  if (pairs.froudeNumbers.size() == 1) return pairs.froudeNumbers[0];
  const auto froude = XSGREA("Froud");
  return froude ? std::optional(froude.value) : std::nullopt;
}

GlCbkStatus chooseSpeed(GlActionText) {
  const auto pairs = RSTRCL(shownVariable());
  const auto froude = pairs ? chosenSpeed(*pairs) : std::nullopt;
  // The speed is tested first: it is also missing when there are no pairs, so pairs is not read
  // through when it is empty.
  if (!froude || pairs->directions.empty()) return GlCbkStop;
  // Another speed goes back to the first direction, whereas another direction, in chooseDirection,
  // keeps the speed.
  if (XSPREA("WavDir", pairs->directions[0]) != XsStatus::ok) return GlCbkStop;
  return showValues(pairs->directions[0], *froude);
}

GlCbkStatus chooseDirection(GlActionText) {
  const auto pairs = RSTRCL(shownVariable());
  const auto froude = pairs ? chosenSpeed(*pairs) : std::nullopt;
  const auto direction = XSGREA("WavDir");
  return froude && direction ? showValues(direction.value, *froude) : GlCbkStop;
}

// Mirror works on all names selected in "Names", Data on the one variable in "Name" and its
// description. Only the items of the chosen kind are read, so an empty selection does not hinder a
// change of data.
GlCbkStatus changeVariable(GlActionText) {
  constexpr Choice<bool> changes[] = {{"Mirror", true}, {"Data", false}};
  const auto mirror = chosen("Type", changes);
  if (!mirror) return GlCbkStop;
  if (*mirror) {
    const auto names = XSGTVC("Names");
    if (names.value.empty()) return GlRefuse("No response variables selected");
    return CHARVM(names.value) ? GlCbkDone : GlCbkStop;
  }
  const auto name = XSGTXT("Name", functionNameWidth);
  const auto description = typedDescription();
  if (!name || !description) return GlCbkStop;
  return CHARVA(name.value, *description) ? GlCbkDone : GlCbkStop;
}

// ---- Specific points ----------------------------------------------------------------------------------------------

GlCbkStatus openPoint(GlActionText) {
  // Specific points are looked up in the settings directory, not in that of the data set. The
  // scope lasts until the function returns.
  DirectoryScope common(settingsDirectory());
  if (!EFEXST(SPP::NAM)) return nothingToChange("specific points");
  return GlPut({XSPUND("Descr"), XSPUND("XCoor"), XSPUND("YCoor"), XSPUND("ZCoor")});
}

GlCbkStatus choosePoint(GlActionText) {
  const auto name = XSGTXT("Name", functionNameWidth);
  // A missing name and a name without a stored point both end up as an empty point, so that one
  // test covers them.
  const auto point = name ? RSSPPG(name.value) : std::nullopt;
  if (!point) return GlCbkStop;
  return GlPut({XSPTXT("Descr", point->text), XSPREA("XCoor", point->position[0]),
                XSPREA("YCoor", point->position[1]), XSPREA("ZCoor", point->position[2])});
}

GlCbkStatus changePoint(GlActionText) {
  const auto name = XSGTXT("Name", functionNameWidth);
  const auto point = readPoint();
  // The stored point must be read before RSSPPP writes over it, since its old position decides
  // below whether results are affected. It also shows that the point exists: without it nothing is
  // written.
  const auto before = name && point ? RSSPPG(name.value) : std::nullopt;
  if (!before || !RSSPPP(PointWriting::change, name.value, *point)) return GlCbkStop;
  // A new description alone leaves all results valid. Going from (95, 0, 12.5) to (95, 0, 13) goes
  // on to the calls below.
  if (point->position == before->position) return GlCbkDone;
  const Ingredient moved{Ingredient::point, name.value};
  tellEarlierResults(moved);
  tellMadeVariables({&moved, 1});
  return GlCbkDone;
}

// ---- Wave spectra -------------------------------------------------------------------------------------------------

GlCbkStatus openSpectrum(GlActionText) {
  // Declared outside the block, so that the names outlive the directory scope. CHAWSP must run
  // after that scope has ended, in the directory the callback was called in.
  std::vector<std::string> names;
  {
    DirectoryScope common(settingsDirectory());
    names = RSLNAM(FUN::NAM, "WAV-SPC");
    // These names are a second choice, looked up only when there is no function of type WAV-SPC.
    if (names.empty()) names = RSLNAM(DWC::NAM);
  }
  if (names.empty()) return nothingToChange("wave spectra");
  return XSPTXT("Name", names[0]) == XsStatus::ok ? CHAWSP() : GlCbkStop;
}

// ---- Matrices -----------------------------------------------------------------------------------------------------

// What the dialog has for each of the two matrices.
struct MatrixItems {
  MatrixKind kind;
  std::string_view element; // 35: row 3, column 5
  std::string_view value;
};
constexpr Choice<MatrixItems> matrices[] = {{"Body Matrix", {MatrixKind::bodyMass, "BElem", "BVal"}},
                                            {"Restoring", {MatrixKind::restoring, "RElem", "RVal"}}};

GlCbkStatus openMatrix(GlActionText) {
  if (setUpBody() != GlCbkDone) return GlCbkStop;
  // Elements and values begin empty, as the ones left from the last use may belong to another
  // body. The matrix type starts at the first entry of the table, the body matrix.
  return GlPut(
      {XSPUND("BElem"), XSPUND("RElem"), XSPUND("BVal"), XSPUND("RVal"), XSPALT("MatTyp", matrices[0].label)});
}

// The matrix that is shown or changed, and the element chosen in it.
struct ChosenElement {
  std::string owner;
  Matrix matrix;
  int element = 0;
  // For element 35 this is at(3, 5). The reference leads into the copy held here: writing to it
  // changes nothing in the database until RSPMAT stores the matrix. It must not outlive this
  // object.
  float& value() { return matrix.at(element / 10, element % 10); }
};
std::optional<ChosenElement> readElement(const MatrixItems& items) {
  const auto owner = chosenOwner();
  // Without an owner the element is given the status noValue, so that the next test catches both
  // cases.
  const auto element = owner ? XSGINT(items.element) : XsValue<int>{0, XsStatus::noValue};
  if (!element) return {};
  Matrix matrix = RSMATG(*owner, items.kind, 0);
  if (!matrix) return {};
  return ChosenElement{*owner, std::move(matrix), element.value};
}

// The element of the other body has another value.
GlCbkStatus chooseBody(GlActionText) {
  // Goes through both matrices, as the dialog shows an element of each. Where no element is chosen
  // yet, or the new body has no such matrix, element and value are emptied; otherwise a number of
  // the body shown before would stand beside the name of this one.
  for (const auto& [label, items] : matrices) {
    auto chosenOne = XSTEST("INT", items.element) ? readElement(items) : std::nullopt;
    if (chosenOne ? XSPREA(items.value, chosenOne->value()) != XsStatus::ok
                  : GlPut({XSPUND(items.element), XSPUND(items.value)}) != GlCbkDone)
      return GlCbkStop;
  }
  return GlCbkDone;
}

// The place in the table of matrices is a template argument, so that each matrix gets a plain
// function that fits the table of actions: 0 for the body matrix, 1 for restoring.
template <std::size_t place>
GlCbkStatus chooseElement(GlActionText) {
  const auto& [label, items] = matrices[place];
  auto chosenOne = readElement(items);
  if (!chosenOne) return GlCbkStop;
  // Also switches the matrix type to the matrix whose element was just chosen. changeMatrix goes
  // by that type, so the value typed next is stored in the matrix the user is looking at.
  return GlPut(
      {XSPINT(items.element, chosenOne->element), XSPREA(items.value, chosenOne->value()), XSPALT("MatTyp", label)});
}

// Reads the whole matrix again, replaces one element and writes all of it back. Each step runs
// only if the one before gave something, so a single test of value covers a missing type, owner,
// element, matrix or number.
GlCbkStatus changeMatrix(GlActionText) {
  const auto items = chosen("MatTyp", matrices);
  auto changed = items ? readElement(*items) : std::nullopt;
  const auto value = changed ? XSGREA(items->value) : XsValue<float>{0, XsStatus::noValue};
  if (!value) return GlCbkStop;
  // exchange puts the typed value into the matrix and returns the old one. Typing 2.5 over 2.5
  // gives false, over 2 true. It has to come before RSPMAT, which stores the matrix with the new
  // value.
  const bool isNew = std::exchange(changed->value(), value.value) != value.value;
  if (!RSPMAT(changed->owner, items->kind, 0, changed->matrix)) return GlCbkStop;
  // An equal value is stored all the same, but the remarks on outdated results would be wrong for
  // it.
  if (!isNew) return GlCbkDone;
  if (EFEXST(TRC::NAM, "RIGID-MOTION"))
    remark(Severity::note, "Until RUN EQUATION-SOLVER * ORIGINAL-FREQUENCIES the motions stay as they were. Finer "
                           "frequencies come after it.");
  // Kinds of transfer functions that the second remark speaks of. One of them in the model is
  // enough for it, and so is any row in the table of TC2.
  constexpr std::string_view onlyRead[] = {"DRIFT-FORCE",    "MEAN-DRIFT-FORCE", "SECTIONAL-FORCE",
                                           "PANEL-PRESSURE", "SEA-SURFACE-ELEV", "GENERAL-RESPONSE"};
  if (EFEXST(TC2::NAM) || std::ranges::any_of(onlyRead, [](auto type) { return EFEXST(TRC::NAM, type); }))
    remark(Severity::note, "Second order results, drift forces, forces in sections, pressures and stresses stay as "
                           "they were read.");
  return GlCbkDone;
}

// Upd entries fill the dialog when it opens or when a field in it changes, and Acc entries store
// it. The lambdas capture nothing, so they convert to the plain function pointers that the table
// holds.
constexpr GlAction actions[] = {
    {"Cha+RVa+Upd", openVariable},
    {"Cha+RVa+Nam+Upd", chooseVariable},
    {"Cha+RVa+Nms+Upd",
     [](GlActionText action) { return XSPUND("Names") == XsStatus::ok ? chooseDirection(action) : GlCbkStop; }},
    {"Cha+RVa+Fro+Upd", chooseSpeed},
    {"Cha+RVa+Dir+Upd", chooseDirection},
    {"Cha+RVa+Acc", changeVariable},

    {"Cha+SPP+Upd", openPoint},
    {"Cha+SPP+Nam+Upd", choosePoint},
    {"Cha+SPP+Acc", changePoint},

    {"Cha+WSP+Upd", openSpectrum},
    {"Cha+WSP+Nam+Upd", [](GlActionText) { return CHAWSP(); }},
    {"Cha+WSP+Par+Fil", [](GlActionText) { return listSpectrumParameters(); }},
    {"Cha+WSP+Acc", [](GlActionText) { return changeWaveSpectrum(); }},

    {"Cha+Mat+Upd", openMatrix},
    {"Cha+Mat+Bdy+Upd", chooseBody},
    {"Cha+Mat+BEl+Upd", chooseElement<0>},
    {"Cha+Mat+REl+Upd", chooseElement<1>},
    {"Cha+Mat+Acc", changeMatrix},
};

} // namespace

GlCbkStatus PCCHAF(GlActionText action) { return answerCommand("PCCHAF", actions, action); }
