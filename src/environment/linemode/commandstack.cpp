/*
 * Keeps the single stack of items that line-mode commands pass through, with the root as the
 * lowest entry. A command inserted with "#" pushes the root again, so what lies above the newest
 * root is the present command and what lies below waits. Unwinding and marking work through
 * present() and so leave the waiting part alone until the inserted command ends. GlCmdStackReset
 * has to supply the root before current() is used.
 */
#include "environment/linemode/commandstack.h"

#include "environment/items/fields.h"
#include "environment/items/kinds.h"
#include "environment/linemode/iteminput.h"

#include <algorithm>
#include <utility>

using namespace commandstack;

namespace {

struct CommandStack {
  GlItem* root = nullptr;
  std::vector<Entry> entries;
};
CommandStack stack;

void beginAnew(GlItem& item) {
  if (!isPartlyEntered(item)) return;
  GlTtyToken token{.kind = GlTtyTokenKind::abort};
  GlKind(item).input(item, token);
}

} // namespace

GlItem& commandstack::current() { return *top().item; }

Entry& commandstack::top() {
  if (stack.entries.empty()) stack.entries.push_back({stack.root, GlLogPosition()});
  return stack.entries.back();
}

std::span<Entry> commandstack::present() {
  // With root, A, root, B on the stack, the reverse search stops at the second root and its base()
  // is B, so only B is returned.
  const auto root = std::ranges::find(stack.entries.rbegin(), stack.entries.rend(), stack.root, &Entry::item);
  return {root.base(), stack.entries.end()};
}

// The pointer leads into the vector and holds only until the next push or pop.
const Entry* commandstack::find(const GlItem* item) {
  const auto newest = std::ranges::find(stack.entries.rbegin(), stack.entries.rend(), item, &Entry::item);
  return newest == stack.entries.rend() ? nullptr : &*newest;
}

bool commandstack::atRoot() { return present().empty(); }

bool commandstack::isAnySuspended() { return std::ranges::count(stack.entries, stack.root, &Entry::item) > 1; }

void commandstack::push(GlItem& item, size_t logged) {
  Entry entry{&item, logged};
  // Tested before the entry is added, as the item would otherwise find itself. Its loop mark moves
  // into the entry, and pop() puts it back.
  if (GlItemOnStack(&item)) entry.loopBelow = std::exchange(item.loop, {});
  stack.entries.push_back(std::move(entry));
}

void commandstack::insertRoot() { push(*stack.root); }

void commandstack::pop() {
  // Taken out first: the entry is still needed after pop_back() for the abort and the loop mark.
  Entry entry = std::move(stack.entries.back());
  stack.entries.pop_back();
  beginAnew(*entry.item);
  if (entry.loopBelow) entry.item->loop = std::move(*entry.loopBelow);
}

void commandstack::unwind() {
  while (!atRoot() && current().loop.empty()) pop();
  if (!atRoot()) beginAnew(current()); // what is left of a refused command is not for the next one of the loop
  markAgain();
  // At the root of an inserted command, that root goes too, and the entries of the command below
  // are flagged for logInterruptedValues().
  if (!atRoot() || !isAnySuspended()) return;
  pop();
  for (Entry& entry : present()) entry.interrupted = true;
}

void commandstack::unwindCommand() {
  // Without its loop mark no item can hold unwind(), which then has only an inserted root left to
  // remove.
  for (; !atRoot(); pop()) current().loop.clear();
  unwind();
}

void commandstack::markAgain() {
  for (Entry& entry : present()) entry.again = true;
}

bool commandstack::isOpen(const GlItem& item) {
  if (const auto* box = std::get_if<MListBoxPart>(&item.part)) return box->open;
  if (const auto* matrix = std::get_if<MatrixPart>(&item.part)) return matrix->open;
  const auto* text = std::get_if<TextEditPart>(&item.part);
  return text && text->open;
}

bool commandstack::isPartlyEntered(const GlItem& item) {
  if (isOpen(item)) return true;
  if (const auto* box = std::get_if<MListBoxPart>(&item.part))
    return box->actionGiven || box->group.state != GroupInput::none;
  const auto* matrix = std::get_if<MatrixPart>(&item.part);
  return matrix && (matrix->column > 0 || matrix->action != MatrixPart::initial);
}

WordsGiven* commandstack::wordsGiven(GlItem& item) {
  if (auto* box = std::get_if<MListBoxPart>(&item.part)) return &box->given;
  auto* matrix = std::get_if<MatrixPart>(&item.part);
  return matrix ? &matrix->given : nullptr;
}

void commandstack::forget() { stack = {}; }

void commandstack::logInterruptedValues() {
  const std::span<Entry> entries = present();
  // Newest first, so that a rewritten value moves only positions already dealt with.
  for (size_t i = entries.size(); i-- > 0;) {
    Entry& entry = entries[i];
    if (!std::exchange(entry.interrupted, false)) continue;
    GlItem* list = entry.item;
    if (GlItem* chosen = GlItemIsChoiceBox(*list) ? GlItemChosen(*list) : nullptr;
        chosen && GlItemIsTransparent(*chosen))
      list = GlTtyNextItem(chosen);
    if (!list || !wordsGiven(*list) || GlItemSelection(list)) continue;
    const bool last = i + 1 == entries.size();
    if (!last && entries[i + 1].item == list) continue; // behind the choice, with an entry of its own
    const size_t before = GlLogPosition();
    const size_t end = last ? before : entries[i + 1].logged;
    GlLogWholeValue(entry.logged, end, *entry.item, *list);
    // If the journal grows from 20 to 25, each later entry moves up by 5.
    for (Entry& later : entries.subspan(i + 1)) later.logged += GlLogPosition() - before;
  }
}

void GlCmdStackReset(GlItem* root) {
  // Reaches into the old items, which must therefore still exist, unlike with forget().
  for (const Entry& entry : stack.entries) entry.item->loop.clear();
  stack = {root, {{root, GlLogPosition()}}};
}

GlItem* GlTtyCurrentItem() { return &current(); }
// Unlike atRoot(), false at the root of an inserted command, since the suspended one is still
// unfinished.
bool GlTtyAtRoot() { return stack.entries.size() <= 1; }

bool GlItemOnStack(const GlItem* item) { return find(item) != nullptr; }

bool GlDialogOnStack(GlItem* item) {
  GlItem* dialog = GlItemDialog(item);
  return dialog && GlItemOnStack(dialog);
}
