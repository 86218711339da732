/*
 * Shared helpers for dialog callbacks: they pass an action code to its routine, refuse input, and
 * decide how to react to empty or partial selections. Commands typed by a person are refused with
 * a message and asked for again, while other input often gets by with a note. One piece of state,
 * the dialog of the last deletion, links GlNoteDeletion to the next GlOfferDeletion.
 */
#include "environment/actions.h"

#include "environment/callbacks.h"
#include "environment/items/dialogs.h"
#include "environment/linemode/interpreter.h"

#include <optional>
#include <string>
#include <utility>

GlCbkStatus GlAnswer(std::string_view callback, std::span<const GlAction> actions, GlActionText action) {
  // The first match wins, so an entry with a wider pattern must come after the narrower ones.
  // "DELETE*" takes any action that begins with DELETE, and "*" alone takes everything. The
  // routine receives the whole action.
  for (const GlAction& entry : actions) {
    const bool anyEnd = entry.text.ends_with('*');
    if (anyEnd ? action.starts_with(entry.text.substr(0, entry.text.size() - 1)) : action == entry.text)
      return entry.routine(action);
  }
  return GlIllegalAction(callback, action);
}

GlCbkStatus GlIllegalAction(std::string_view callback, GlActionText action) {
  MSGPUT("Callback to S/R " + std::string(callback) + " is illegal. Action code:");
  MSGPUT(action);
  MSGUSE(5);
  return GlCbkStop;
}

GlCbkStatus GlRefuse(std::string_view text, int items) {
  if (!text.empty()) MSGPUT(text);
  MSGPUT(" ");
  MSGUSE(2);
  XSNTRY(items);
  return GlCbkStop;
}

GlCbkStatus GlNothingSelected(std::string_view text, int items, GlNote note) {
  if (GlTtyPersonTypes()) return GlRefuse(text, items);
  note(text);
  return GlCbkDone;
}

namespace {
std::optional<const GlItem*> deletedIn; // the dialog of the last command, which deleted something
}

GlCbkStatus GlOfferDeletion(bool any, std::string_view noneExist) {
  // The mark is cleared on every call, before the other tests, so it excuses an empty dialog only
  // once: right after its last entry was deleted.
  const bool justDeleted = std::exchange(deletedIn, {}) == GlItemDialogOrAtt(GlCbkItem());
  if (any || justDeleted || !GlTtyPersonTypes()) return GlCbkDone;
  message(Severity::note, noneExist);
  return GlCbkStop;
}

void GlNoteDeletion(bool done) {
  deletedIn.reset();
  if (done) deletedIn = GlItemDialogOrAtt(GlCbkItem());
}

Severity GlLeftOut(std::initializer_list<std::string_view> lists) {
  GlItem* dialog = GlItemDialogOrAtt(GlCbkItem());
  const bool byMouse = dialog && GlDialogIsOpen(*dialog); // there all that is offered is "*"
  Severity severity = Severity::note;
  for (GlItem* at = GlItemNextEntry(dialog); at && at != dialog; at = GlItemNextEntry(at)) {
    const auto* box = std::get_if<MListBoxPart>(&at->part);
    if (!box || (lists.size() > 0 && std::ranges::find(lists, at->key()) == lists.end())) continue;
    const size_t selected = box->selected.size();
    // A pattern or a full selection by mouse settles the answer at once, even if an earlier list
    // had raised it to a warning. By mouse, 5 of 5 gives a note, but 3 of 5 or 1 of 1 a warning.
    if (box->byPattern || (byMouse && selected > 1 && selected >= box->list.values.size())) return Severity::note;
    if (selected > 0) severity = Severity::warning;
  }
  return severity;
}

void GlDeselect(std::string_view list, std::span<const std::size_t> places) {
  GlItem* dialog = GlItemDialogOrAtt(GlCbkItem());
  for (GlItem* at = GlItemNextEntry(dialog); at && at != dialog; at = GlItemNextEntry(at)) {
    auto* box = std::get_if<MListBoxPart>(&at->part);
    if (!box || at->key() != list) continue;
    // Erasing from the back keeps the remaining places valid: for 1 and 3, place 3 goes first and
    // 1 has not moved. The places must therefore be ascending and without duplicates; those past
    // the end are ignored.
    for (auto place = places.rbegin(); place != places.rend(); ++place)
      if (*place < box->selected.size()) box->selected.erase(box->selected.begin() + std::ptrdiff_t(*place));
  }
}

GlCbkStatus GlReopenTable(std::string_view correction, int items) {
  if (GlTtyAsksAgain()) {
    MSGPUT("The table still has its rows. To correct this one, type");
    MSGPUT(correction);
    MSGUSE(0);
  }
  XSNTRY(items);
  return GlCbkStop;
}
