// delete.cpp
//
// The Delete commands: each dialog lists what there is of one kind, and deletes what the user selects there.
//
//     DELETE RESPONSE-SPECTRUM ( 4 5 )
//
//     Deleted Response Spectrum:    4
//     Deleted Response Spectrum:    5

#include "application/commands/commands.h"
#include "application/data/deletion.h"
#include "application/data/names.h"
#include "application/data/tables.h"
#include "application/statistics/earlierresults.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <iterator>
#include <optional>

namespace {

// Each row describes one kind of thing that can be deleted, and the functions below are driven by
// it. PCDELF picks the row by the start of the action text; the event in that text then decides
// whether the dialog is cleared, its list is filled, or the selection is deleted. Listing and
// deleting enter the same directory, chosen from the row, so that what was offered is also what is
// found. Kinds with a number go through deleteNumbers, the others through deleteNames.
struct Kind {
  std::string_view action; // how its action texts begin
  std::string_view label;
  const db::Text& key;
  std::string_view type; // of the rows; empty for all
  std::string_view kind; // for RSDELF
  bool common = false;   // in directory 1
  std::optional<ResultKind> numbered = {};
  std::string_view highest = {}; // the setting with the highest number; only the last ones can be deleted
  std::optional<Ingredient::Kind> ingredient = {}; // variables are made from it
};
// The first row whose action begins the text is taken. No action here is the beginning of another,
// so the order of the rows does not matter.
const Kind kinds[] = {
    {"Del+LTR+RVa", "L-T-R Response Variable", LTC::NAM, "RESPONSE", "RESPONSE"},
    {"Del+LTR+Sla", "L-T-R Slamming", LTC::NAM, "SLAMMING", "SLAMMING"},
    {"Del+RCS", "Response Co Spectrum", FUN::NAM, "RES-SPC-CROSS", "RES-SPC-CROSS", false, ResultKind::crossSpectrum,
     "MAX_CO_SPEC"},
    {"Del+RSp", "Response Spectrum", FUN::NAM, "RES-SPC-AUTO", "RES-SPC-AUTO", false, ResultKind::spectrum,
     "MAX_RE_SPEC"},
    {"Del+RVa", "Response Variable", TRC::NAM, "RES-VAR", "RES-VAR", false, {}, {}, Ingredient::variable},
    {"Del+STR", "Short Term Response", FUN::NAM, "SHO-TRM-RESP", "SHO-TRM-RESP", false, ResultKind::shortTerm},
    {"Del+SPP", "Specific Point", SPP::NAM, "", "SPEC-POINT", true, {}, {}, Ingredient::point},
    {"Del+WSP", "Wave Spectrum", FUN::NAM, "WAV-SPC", "WAV-SPC", true},
    {"Del+Wor", "Workability Analysis", WAC::NAM, "", "WORK-ANALY"},
    {"Del+LTF", "Long Term Fatigue", FAC::NAM, "", "FAT-CALC"},
};

// The dialogs have one of two items, and it follows the kind: "Numb" holds integers, "Name" holds
// texts.
std::string_view identOf(const Kind& kind) { return kind.numbered ? "Numb" : "Name"; }

GlCbkStatus fill(const Kind& kind) {
  // Entered before RSLNAM reads, and in force until the function returns. Common kinds are looked
  // up in the settings directory, others in the current data set.
  DirectoryScope scope(kind.common ? settingsDirectory() : DSCDIR());
  const std::vector<std::string> names = RSLNAM(kind.key, kind.type);
  const GlCbkStatus status =
      GlOfferDeletion(!names.empty(), "No " + std::string(kind.label) + " exist, thus none can be deleted.");
  // With nothing to list, the item is cleared and the status of GlOfferDeletion decides how the
  // callback ends.
  if (names.empty()) return XSPUND(identOf(kind)) == XsStatus::ok ? status : GlCbkStop;
  if (!kind.numbered) return GlPut(XSPTVC("Name", names));
  std::vector<int> numbers;
  // A name that yields no number is listed as 0, so the list keeps one entry for each name.
  for (const std::string& name : names) numbers.push_back(EFTXNU(name).value_or(0));
  return GlPut(XSPIVC("Numb", numbers));
}

// True when the numbers rise in steps of 1 and end at the stored highest number. With a highest
// number of 5, ( 4 5 ) passes; ( 3 5 ) has a gap, ( 5 4 ) ends at 4, and ( 5 5 ) repeats. The list
// must not be empty, because back() is called on it; deleteNumbers returns before that can happen.
bool areTheLast(const std::vector<int>& numbers, std::string_view setting) {
  const auto gap = [](int number, int next) { return next != number + 1; };
  return numbers.back() == DAGEIA(setting, DSCDIR().directory, 1).first() &&
         std::ranges::adjacent_find(numbers, gap) == numbers.end();
}

// Only begins the message. The caller must fill the $ field with the number or the name, and then
// issue the message with MSGUSE, before the next one is begun.
void tellDeleted(const Kind& kind, bool done) {
  MSGPUT(done ? "Deleted" : "Cannot delete");
  MSGAPP(1, kind.label);
  MSGAPP(0, ": $$$$$$$$");
}

GlCbkStatus nothingSelected(const Kind& kind) {
  return GlNothingSelected("No " + std::string(kind.label) + " has been selected");
}

GlCbkStatus deleteNumbers(const Kind& kind) {
  const auto numbers = XSGIVC("Numb");
  if (numbers.value.empty()) return nothingSelected(kind);
  // Checked before the loop, so a selection that breaks the rule deletes nothing at all. Kinds
  // without a highest setting, such as Short Term Response, may be deleted in any order.
  if (!kind.highest.empty() && !areTheLast(numbers.value, kind.highest)) {
    message(Severity::warning, "Cannot perform this delete operation.\n"
                               "The response spectra to be deleted have to be numbered in\n"
                               "stricly increasing order, up to, and including, the highest number.");
    return GlCbkStop;
  }
  for (int number : numbers.value) {
    // RSDELF works on names, so the number is translated first. If no name is found, && keeps
    // RSDELF from being called and the user reads "Cannot delete"; the loop then goes on with the
    // next number.
    const auto name = RGENAM(*kind.numbered, number);
    tellDeleted(kind, name && RSDELF(*name, kind.kind) == 0);
    MSGFIV(number);
    MSGUSE(0);
  }
  return GlCbkDone;
}

GlCbkStatus deleteNames(const Kind& kind) {
  const auto names = XSGTVC("Name");
  // A missing value is let through, so that the next line can say that nothing was selected. Other
  // read failures stop without that message.
  if (!names && !names.missing()) return GlCbkStop;
  if (names.value.empty()) return nothingSelected(kind);
  std::vector<Ingredient> deleted;
  for (const std::string& name : names.value) {
    const bool done = RSDELF(name, kind.kind) == 0;
    tellDeleted(kind, done);
    MSGFTX(name);
    MSGUSE(0);
    // Only what was really deleted counts, and only for kinds that variables are made from.
    if (done && kind.ingredient) deleted.push_back({*kind.ingredient, name});
  }
  // Told once after the loop, with all deleted names together.
  tellMadeVariables(deleted);
  return GlCbkDone;
}

GlCbkStatus accept(const Kind& kind) {
  // Has to be the same choice as in fill, or the selected names would be looked up in another
  // directory than they were listed from.
  DirectoryScope scope(kind.common ? settingsDirectory() : DSCDIR());
  const GlCbkStatus status = kind.numbered ? deleteNumbers(kind) : deleteNames(kind);
  // Told of either outcome while the scope is still in force.
  GlNoteDeletion(status == GlCbkDone);
  return status;
}

// Speed-reduction curves are in the menu, but cannot be deleted. That is said before the dialog opens: its list would
// stay empty, and line mode would ask for a choice that nobody can make.
GlCbkStatus answerOther(GlActionText action) {
  MSGPUT("The delete action:");
  MSGAPP(1, action);
  MSGAPP(1, "is not implemented.");
  MSGUSE(1);
  return XSTEST("UPD", action) ? GlCbkStop : GlCbkDone;
}

} // namespace

// The kind is found before the event is looked at, so an unknown kind gets its message on every
// event. UPD only clears the item; the names come later, with FIL.
GlCbkStatus PCDELF(GlActionText action) {
  const auto kind = std::ranges::find_if(kinds, [&](const Kind& each) { return action.starts_with(each.action); });
  if (kind == std::end(kinds)) return answerOther(action);
  if (XSTEST("UPD", action)) return GlPut(XSPUND(identOf(*kind)));
  if (XSTEST("FIL", action)) return fill(*kind);
  if (XSTEST("ACC", action)) return accept(*kind);
  return GlIllegalAction("PCDELF", action);
}
