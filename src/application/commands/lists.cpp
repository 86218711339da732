// lists.cpp
//
// The names and numbers that the dialogs offer. The menu says which callback fills a list, and its action text ends
// with "+Fil"; what the list holds stands in one table for all callbacks:
//
//     Print > Specific Point, item "Name"     PCPRIF("Pri+SPP+Nam+Fil")     the points, under the ident "Name"

#include "application/commands/commands.h"
#include "application/data/datasets.h"
#include "application/data/names.h"
#include "application/data/results.h"
#include "application/data/tables.h"
#include "application/data/transfer_functions.h"
#include "database/directory.h"
#include "database/keptrows.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "envfatigue/sorting.h"
#include "support/messages/messages.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>
#include <compare>
#include <map>
#include <span>
#include <variant>

namespace {

using Names = std::vector<std::string>;
struct Missing {}; // the user has been told; the command ends
// Nothing (monostate): the list stays as it is.
using Values = std::variant<std::monostate, Missing, Names, std::vector<int>, std::vector<float>>;

// ---- What a list can hold -----------------------------------------------------------------------------------------

template <const db::Text& key>
Values all() {
  return RSLNAM(key);
}

// The key is a template argument so that each instance is a function without parameters, as
// List::values requires. The names are read while the scope is in force.
template <const db::Text& key>
Values common() {
  DirectoryScope scope(settingsDirectory());
  return RSLNAM(key);
}

Values basicVariables() { return RSLNAM(TRC::NAM, "BASIC"); }
Values motions() { return RSLNAM(TRC::NAM, "RIGID-MOTION"); }
// This list and the next come from the same table, LTC, and are told apart only by the type of the
// row.
Values longTermVariables() { return RSLNAM(LTC::NAM, "RESPONSE"); }
Values slamming() { return RSLNAM(LTC::NAM, "SLAMMING"); }

Values waveSpectra() {
  DirectoryScope scope(settingsDirectory());
  return RSLNAM(FUN::NAM, "WAV-SPC");
}

Values spreadingOrNone() {
  DirectoryScope scope(settingsDirectory());
  Names names = RSLNAM(FUN::NAM, "WAV-SPR");
  // Added after the stored names, so this list is never empty and needs no message for that case.
  names.emplace_back("NONE");
  return names;
}

Values waveDirections() {
  DirectoryScope scope(settingsDirectory());
  return EFFWDA();
}

// Names that carry no number are left out, so the result may be shorter than the list of names.
Values numbersOf(std::string_view type) {
  std::vector<int> numbers;
  for (const std::string& name : RSLNAM(FUN::NAM, type))
    if (const auto number = EFTXNU(name)) numbers.push_back(*number);
  return numbers;
}
Values responseSpectra() { return numbersOf("RES-SPC-AUTO"); }
Values coSpectra() { return numbersOf("RES-SPC-CROSS"); }
Values shortTermResponses() { return numbersOf("SHO-TRM-RESP"); }

Values dataSets() { return dataSetNames(); }
// Matrices belong to a body or to a pair.
Values bodiesAndPairs() { return multipleBodies() ? RSBLST(dataSetNames()) : dataSetNames(); }

// An empty Values holds monostate, which is not the same as an empty list: the item is left alone
// and "No Body exist" is not said.
Values displayedBodies() { return displayOffersBodies(false) ? Values(dataSetNames()) : Values(); }
Values displayedMatrixBodies() { return displayOffersBodies(true) ? Values(RSBLST(dataSetNames())) : Values(); }

// Has three outcomes. Names are returned if there are any. If there are none and no second order
// table either, the empty list leads to the warning in the table. If only second order variables
// exist, a note is given and monostate lets the command go on.
Values firstOrderVariables() {
  Names names = RSLNAM(TRC::NAM);
  if (!names.empty() || !EFEXST(TC2::NAM)) return names;
  message(Severity::note, "No first order response variable exist");
  return {};
}

// 11 12 ... 66: row and column
Values matrixElements() {
  // Row 3, column 5 becomes 35. Both run from 1 to 6, so each of the 36 numbers is distinct.
  std::vector<int> elements;
  for (int row = 1; row <= 6; row++)
    for (int column = 1; column <= 6; column++) elements.push_back(10 * row + column);
  return elements;
}

// Those of the matrix that the dialog is about, of the body chosen in it.
template <MatrixKind kind>
Values frequencies() {
  // Stays empty when there is only one body, or when the chosen text is not recognised by RSBPAI.
  std::string owner;
  if (multipleBodies()) {
    const auto body = RSBPAI(XSGTXT("Body").value);
    if (body) owner = body->owner;
  }
  const auto stored = RSMFRQ(owner, kind);
  // Without stored frequencies the result is Missing, which ends the command without a second
  // message. An empty list would have been shown as such.
  return stored ? Values(*stored) : Values(Missing());
}

Values forces() {
  Names names;
  // Gives twelve names: EXCITATIONFORCE-1 to EXCITATIONFORCE-6, then MOTION-1 to MOTION-6.
  for (const char* kind : {"EXCITATIONFORCE-", "MOTION-"})
    for (int mode = 1; mode <= 6; mode++) names.push_back(kind + std::to_string(mode));
  return names;
}

// The Froude numbers of a transfer function. None comes before another: they stay in the order of the table.
struct Speeds {
  std::vector<float> froudeNumbers;
  bool operator==(const Speeds&) const { return true; }
  std::strong_ordering operator<=>(const Speeds&) const { return std::strong_ordering::equal; }
};

// Those of the current data set.
const std::vector<KeptRows<Speeds>::Entry>& updatedSpeeds() {
  // One set of kept rows for each directory number, living as long as the program, so going back
  // and forth between data sets does not mix their rows. Elements of a std::map do not move, so
  // the returned reference survives when another directory is added.
  static std::map<int, KeptRows<Speeds>> ofDirectories;
  return ofDirectories[DSCDIR().directory].update(
      TRC::table, [](db::Row row) { return std::optional(Speeds{row.get(TRC::FWS)}); });
}

// Adds those of the current data set. Variables that are only at rest count where displays ask for a speed.
void addFroudeNumbers(std::vector<float>& numbers, float tolerance, bool withRest) {
  // Points into the kept rows, which are not updated during the loop.
  const std::vector<float>* last = nullptr;
  for (const auto& [speeds, row] : updatedSpeeds()) {
    // Compares the vectors themselves, because == on Speeds is always true. Only neighbouring rows
    // are compared; other repeats are removed later by inOrder.
    if (last && *last == speeds.froudeNumbers) continue; // they add nothing
    last = &speeds.froudeNumbers;
    const std::vector<float> own = distinctValues(speeds.froudeNumbers, tolerance);
    // Without withRest, a variable whose only speed is 0 is passed over. One with the speeds 0 and
    // 0.2 still adds both.
    if (!withRest && own.size() == 1 && std::abs(own[0]) < tolerance) continue;
    numbers.insert(numbers.end(), own.begin(), own.end());
  }
}

// Removes repeats once more, since addFroudeNumbers does so only within one variable, and then
// sorts.
std::vector<float> inOrder(const std::vector<float>& numbers, float tolerance) {
  std::vector<float> distinct = distinctValues(numbers, tolerance);
  EFSRTX(Order::ascending, distinct);
  return distinct;
}

// Wraps the public function, which returns a plain vector, in the type that the table needs.
Values froudeNumbers() { return offeredFroudeNumbers(); }

// Covers the current data set alone, and leaves out variables that are only at rest. The list for
// the displays may go through all bodies.
Values ownFroudeNumbers() {
  const float tolerance = DAGERC("TOLER FROUDE");
  std::vector<float> numbers;
  addFroudeNumbers(numbers, tolerance, false);
  return inOrder(numbers, tolerance);
}

// ---- The lists ----------------------------------------------------------------------------------------------------

struct List {
  std::string_view action; // "*" stands for any characters, "&" for one
  std::string_view ident;
  // Called when the list is filled, so the user sees what the database holds at that moment.
  Values (*values)();
  std::string_view none = {}; // said when there is nothing to choose from; without it the list is shown empty
};
constexpr std::string_view noVariables = "No response variables exist";
constexpr std::string_view noPoints = "No specific points exist";
constexpr std::string_view noSpectra = "No wave spectra exist";
constexpr std::string_view noSecondOrder = "No Second order response variable exist";
constexpr std::string_view noBodies = "No Body exist";
constexpr std::string_view noDirections = "No Wave direction exist";

// The first pattern that matches wins, so special rows must stand before general ones.
// "Dis+SFD+Dir+Fil" fills WavDir; after "Dis+*+Dir+Fil" it would never be reached, and MWavDir
// would be filled instead. The same holds for "Dis+Mat+*+Bdy+Fil" before "Dis+*+Bdy+Fil", and for
// "C&&+LTF+RNm+Fil", which has its own message, before "Cre+*+RNm+Fil".
constexpr List lists[] = {
    {"Froude+Fil", "FroudeList", froudeNumbers},
    {"Sel+Dat+Nam+Fil", "Name", dataSets},
    {"Run+Equ+Dir+Fil", "WavDir", waveDirections},
    {"Ass+SPC+ScNm+Fil", "SpcNam", common<SPD::NAM>, "No Speed-reduction curve exist"},

    {"Cha+RVa+Nam+Fil", "Name", all<TRC::NAM>, noVariables},
    {"Cha+RVa+Nms+Fil", "Names", basicVariables}, // to be mirrored; others can be changed without them
    {"Cha+RVa+Fro+Fil", "Froud", ownFroudeNumbers},
    {"Cha+SPP+Nam+Fil", "Name", common<SPP::NAM>, noPoints},
    {"Cha+WSP+Nam+Fil", "Name", waveSpectra, noSpectra},
    {"Cha+Mat+Bdy+Fil", "Body", bodiesAndPairs},
    {"Cha+Mat+BEl+Fil", "BElem", matrixElements},
    {"Cha+Mat+REl+Fil", "RElem", matrixElements},

    {"C&&+LTF+RNm+Fil", "ResNam", all<TRC::NAM>, "No Fatigue-computation is created"},
    {"C&&+LTF+Di1+Fil", "WavDi1", waveDirections},
    {"C&&+LTR+RNm+Fil", "ResNam", all<TRC::NAM>, noVariables},
    {"C&&+LTR+RNW+Fil", "ResNamNW", all<TRC::NAM>, noVariables},
    {"C&&+LTR+PNm+Fil", "PoiNam", common<SPP::NAM>, noPoints},
    {"C&&+LTR+Di1+Fil", "WavDi1", waveDirections},
    {"C&&+LTR+Di2+Fil", "WavDi2", waveDirections},
    {"Cre+RCS+R1N+Fil", "Resp1", all<TRC::NAM>, noVariables},
    {"Cre+RCS+R2N+Fil", "Resp2", all<TRC::NAM>, noVariables},
    {"Cre+RVa+PNm+Fil", "PoiNam", common<SPP::NAM>, "No specfic points exist"},
    {"Cre+RVa+RCN+Fil", "ResNam", motions, "No motion response variables exist"},
    {"Cre+RVa+RFN+Fil", "FirNam", all<TRC::NAM>, noVariables},
    {"Cre+RVa+RSN+Fil", "SecNam", all<TRC::NAM>, noVariables},
    {"Cre+*+RNm+Fil", "ResNam", all<TRC::NAM>, noVariables},
    {"Cre+*+Spc+Fil", "WavSpc", waveSpectra, noSpectra},
    {"Cre+*+Spr+Fil", "WavSpr", spreadingOrNone},
    {"Cre+*+Dir+Fil", "WavDir", waveDirections},

    {"Dis+Mat+*+Bdy+Fil", "MBody", displayedMatrixBodies, noBodies},
    {"Dis+Mat+*+Ele+Fil", "Elem", matrixElements},
    {"Dis+*+Bdy+Fil", "MBody", displayedBodies, noBodies},
    {"Dis+RVa+RVa+Fil", "RVar", firstOrderVariables, "No Response variable exist"},
    {"Dis+RVa+RVS+Fil", "RVaS", all<TC2::NAM>, noSecondOrder},
    {"Dis+RVa+RVC+Fil", "RVaC", all<TC2::NAM>, noSecondOrder},
    {"Dis+RVa+RVG+Fil", "RVaG", all<TC2::NAM>, noSecondOrder},
    {"Dis+*+RVL+Fil", "RVar", longTermVariables, "No Response variable exist"},
    {"Dis+*+SPL+Fil", "Spec", slamming, "No Slamming stations exist"},
    {"Dis+SPP+SPP+Fil", "Spec", common<SPP::NAM>, "No Specific point exist"},
    {"Dis+SPC+SPC+Fil", "SPC", common<SPD::NAM>, "No Speed-reduction curve exist"},
    {"Dis+RCS+RCS+Fil", "RCSp", coSpectra, "No Response Co spectrum exist"},
    {"Dis+RSp+RSp+Fil", "RSpec", responseSpectra, "No Response spectrum exist"},
    {"Dis+STR+STR+Fil", "STR", shortTermResponses, "No Short term response exist"},
    {"Dis+SFD+Dir+Fil", "WavDir", waveDirections, noDirections},
    {"Dis+*+Dir+Fil", "MWavDir", waveDirections, noDirections},
    {"Dis+*+Di1+Fil", "WavDi1", waveDirections, noDirections},
    {"Dis+*+Di2+Fil", "WavDi2", waveDirections, noDirections},
    {"Dis+*+Di3+Fil", "WavDi3", waveDirections, noDirections},
    {"Dis+*+Di4+Fil", "WavDi4", waveDirections, noDirections},
    {"Dis+*+Di5+Fil", "MWavDi5", waveDirections, noDirections},
    {"Dis+*+Di6+Fil", "MWavDi6", waveDirections, noDirections},

    {"Pri+LTF+LNm+Fil", "LrsNam", longTermVariables},
    {"Pri+LTF+RNm+Fil", "ResNam", all<TRC::NAM>},
    {"Pri+LTR+RNm+Fil", "ResNam", longTermVariables},
    {"Pri+LTR+PNm+Fil", "PoiNam", slamming},
    {"Pri+Mat+*+Bdy+Fil", "Body", bodiesAndPairs},
    {"Pri+Mat+*+Ele+Fil", "Elem", matrixElements},
    {"Pri+Mat+AdM+Fre+Fil", "Freq", frequencies<MatrixKind::addedMass>},
    {"Pri+Mat+Pot+Fre+Fil", "Freq", frequencies<MatrixKind::potentialDamping>},
    {"Pri+Mat+Tot+Fre+Fil", "Freq", frequencies<MatrixKind::totalDamping>},
    {"Pri+RVa+Nam+Fil", "Name", all<TRC::NAM>},
    {"Pri+RVa+Na2+Fil", "Nam2", all<TC2::NAM>},
    {"Pri+RVa+Dir+Fil", "WavDir", waveDirections},
    {"Pri+RVa+Di1+Fil", "WavDi1", waveDirections},
    {"Pri+RVa+Di2+Fil", "WavDi2", waveDirections},
    {"Pri+2ST+For+Fil", "Forc", forces},
    {"Pri+2ST+Spc+Fil", "WavSpc", waveSpectra},
    {"Pri+2ST+Spr+Fil", "WavSpr", spreadingOrNone},
    {"Pri+2ST+Dir+Fil", "Dir", waveDirections},
    {"Pri+RCS+MNm+Fil", "RefNum", coSpectra},
    {"Pri+RCS+SNm+Fil", "SinNum", coSpectra},
    {"Pri+RSp+MNm+Fil", "RefNum", responseSpectra},
    {"Pri+RSp+SNm+Fil", "SinNum", responseSpectra},
    {"Pri+STR+Num+Fil", "RefNum", shortTermResponses},
    {"Pri+STF+RfD+Fil", "RefD", responseSpectra},
    {"Pri+STS+RfR+Fil", "RefR", responseSpectra},
    {"Pri+STS+RfP+Fil", "RefP", responseSpectra},
    {"Pri+STS+RfD+Fil", "RefD", responseSpectra},
    {"Pri+STS+RfDP+Fil", "RefDP", responseSpectra},
    {"Pri+SPC+Nam+Fil", "Name", common<SPD::NAM>},
    {"Pri+SPP+Nam+Fil", "Name", common<SPP::NAM>},
    {"Pri+Wor+Nam+Fil", "Name", all<WAC::NAM>},
};

// One overload for each alternative of Values, picked by std::visit in fill. For monostate nothing
// is put and the result is ok.
XsStatus put(std::string_view, std::monostate) { return XsStatus::ok; }
// Reports noValue without touching the item, since the user has already been told.
XsStatus put(std::string_view, Missing) { return XsStatus::noValue; }
XsStatus put(std::string_view ident, const Names& names) { return XSPTVC(ident, names); }
XsStatus put(std::string_view ident, const std::vector<int>& numbers) { return XSPIVC(ident, numbers); }
XsStatus put(std::string_view ident, const std::vector<float>& numbers) { return XSPRVC(ident, numbers); }

// Neither monostate nor Missing counts as empty, so fill does not add the text in none to what was
// already said or decided.
bool isEmpty(std::monostate) { return false; }
bool isEmpty(Missing) { return false; }
template <class T>
bool isEmpty(const std::vector<T>& values) {
  return values.empty();
}

GlCbkStatus fill(const List& list, GlActionText action) {
  // Evaluated once and then used for both the test and the put, because a values function may
  // itself give a message.
  const Values values = list.values();
  // Rows without a text for none skip the test, so even an empty list is put. Otherwise an empty
  // list gives the warning and stops.
  if (list.none.empty() || !std::visit([](const auto& each) { return isEmpty(each); }, values))
    return GlPut(std::visit([&](const auto& each) { return put(list.ident, each); }, values));
  message(Severity::warning, list.none);
  if (action.starts_with("C")) XSNTRY(1); // Create and Change ask again
  return GlCbkStop;
}

} // namespace

// Collects the speeds that a display can offer: of all bodies when displays offer bodies, else of
// the current data set alone. The result is sorted and free of repeats; it is empty when there is
// no speed to choose.
std::vector<float> offeredFroudeNumbers() {
  const float tolerance = DAGERC("TOLER FROUDE");
  std::vector<float> numbers;
  if (displayOffersBodies(false)) {
    // Read before the loop, because RSSUPD changes the current data set and hasForwardSpeed then
    // answers for another body.
    const bool isAsked = hasForwardSpeed();
    // Brings back the data set of the caller on return, whichever body the loop ended with.
    const DirectoryScope before(DSCDIR());
    for (const std::string& body : dataSetNames()) {
      const std::size_t known = numbers.size();
      // A body that cannot be entered adds nothing and does not stop the others.
      if (!RSSUPD(body)) continue;
      addFroudeNumbers(numbers, tolerance, hasForwardSpeed());
      // Nothing was added although the body has variables, so it is counted with speed 0. A body
      // without variables adds no speed at all.
      if (numbers.size() == known && EFEXST(TRC::NAM)) numbers.push_back(0); // at rest
    }
    // If the starting body has no forward speed, a list of nothing but zeros offers no choice and
    // is emptied. If another body has 0.2, the list 0 and 0.2 is kept.
    if (!isAsked && std::ranges::none_of(numbers, [&](float each) { return std::abs(each) >= tolerance; }))
      numbers.clear();
  } else {
    addFroudeNumbers(numbers, tolerance, hasForwardSpeed());
  }
  return inOrder(numbers, tolerance);
}

// Shared by the callbacks, so each of them can fill the lists of its own dialogs. Only FIL actions
// search the table; those without a matching row go on to the actions of the callback, like all
// other events.
GlCbkStatus answerCommand(std::string_view callback, std::span<const GlAction> actions, GlActionText action) {
  if (XSTEST("FIL", action))
    for (const List& list : lists)
      if (PATMAT(action, list.action)) return fill(list, action);
  return GlAnswer(callback, actions, action);
}

// Has no actions of its own: whatever is not found among the lists reaches GlAnswer with an empty
// table.
GlCbkStatus PCLSTF(GlActionText action) { return answerCommand("PCLSTF", {}, action); }
