#include "environment/linemode/refusedcommand.h"

#include "base/text.h"
#include "environment/linemode/commandstack.h"
#include "environment/linemode/iteminput.h"
#include "environment/linemode/tokens.h"

#include <algorithm>
#include <utility>
#include <vector>

using namespace commandstack;

namespace {

bool isNumber(const GlTtyToken& word) {
  return word.kind == GlTtyTokenKind::integer || word.kind == GlTtyTokenKind::real;
}

// The word is on offer at the menu, which then becomes what it leads to.
bool chooses(const GlItem*& menu, const GlTtyToken& word) {
  if (!menu || word.kind != GlTtyTokenKind::name) return false;
  const StrList labels = GlTtyChildLabels(*menu);
  const int found = StrVecFindAbbrev(labels, *word.value);
  if (found >= 0) menu = GlItemFindByLabel(*menu, labels[static_cast<size_t>(found)]);
  return found >= 0;
}

} // namespace

bool GlTtyChooseCommand(const GlItem* menu, const GlTtyToken& first, const GlTtyToken& second) {
  return chooses(menu, first) && chooses(menu, second);
}

void GlTtyRefusedCommand::wordRuns(const GlTtyToken& word) {
  word_ = word.kind;
  wasOpen_ = ::isOpen(current());
  if (GlIsAbortToken(word) || word.kind == GlTtyTokenKind::endLoop) isBehind_ = false; // no rest comes then
}

void GlTtyRefusedCommand::wordRan() {
  word_ = {};
  wasOpen_ = false;
}

void GlTtyRefusedCommand::wordTaken() { isBehind_ = false; }

void GlTtyRefusedCommand::refuse() {
  isBehind_ = true;
  if (std::exchange(wasOpen_, false) || ::isOpen(current())) follow({.kind = GlTtyTokenKind::open});
  follow({.kind = std::exchange(word_, {})}); // it may be the one that closes the list
  for (const GlTtyToken& word : GlTtyPending()) follow(word);
}

// What a word that no item gets any more does to the list or table.
void GlTtyRefusedCommand::follow(const GlTtyToken& word) {
  switch (word.kind) {
  case GlTtyTokenKind::open: left_ = Left::names; break;
  case GlTtyTokenKind::close:
  case GlTtyTokenKind::abort: left_ = Left::nothing; break;
  case GlTtyTokenKind::accept:
  case GlTtyTokenKind::acceptAll:
    if (isOpen()) left_ = Left::answers;
    break;
  case GlTtyTokenKind::integer:
  case GlTtyTokenKind::real:
  case GlTtyTokenKind::program:
    if (isOpen()) left_ = Left::numbers;
    break;
  default: break;
  }
}

// A line with these first words is the next command, and does not go on with the refused one. A row begins with a
// number or "(", or has a number behind a name. Lists of names are long: there it takes CREATE WAVE-SPECTRUM.
bool GlTtyRefusedCommand::beginsCommand(const GlTtyToken& first, const GlTtyToken& second) const {
  const bool opens = first.kind == GlTtyTokenKind::open;
  if (isNumber(first) || (!GlIsValueToken(first) && !opens)) return false;
  if (isOpen() && (opens || isNumber(second))) return false;
  const GlItem* menu = &current();
  if (left_ == Left::names) return GlTtyChooseCommand(menu, first, second);
  if (GlTtyIsMenuLike(*menu)) return chooses(menu, first);
  // A loop asks for a new name, or for some of a list. A name alone may as well begin a row, typed one word a line.
  const bool isInRow = left_ == Left::numbers && second.kind == GlTtyTokenKind::end;
  if (std::holds_alternative<FieldPart>(menu->part))
    return (first.kind == GlTtyTokenKind::name || first.kind == GlTtyTokenKind::quoted) && !isNumber(second) &&
           !isInRow;
  const std::string name = GlTokenText(opens ? second : first);
  return std::ranges::any_of(GlTtyChoiceList(current()), [&](auto& word) { return StrMatchLabel(name, word); });
}

GlTtyRefusedCommand::Line GlTtyRefusedCommand::next(std::string_view line) {
  const bool isAround = ::isOpen(current()); // another table, into which the refused command was inserted
  if (left_ == Left::answers && isAround) left_ = Left::nothing;
  if (left_ == Left::nothing || isAnySuspended()) return Line::other;
  std::deque<GlTtyToken>& pending = GlTtyPending();
  if (StrIsBlank(line)) { // between rows it may mean nothing
    if (left_ == Left::numbers) left_ = Left::rows;
    if (left_ == Left::names || isAround) left_ = Left::answers;
    pending.clear();
    return Line::rest;
  }
  std::vector<GlTtyToken> words;
  std::ranges::copy_if(pending, std::back_inserter(words), [](const GlTtyToken& word) {
    return word.kind != GlTtyTokenKind::comment && word.kind != GlTtyTokenKind::program;
  });
  if (words.empty()) return Line::other;
  words.emplace_back(); // behind a single one
  const GlTtyToken& first = words.front();
  if (GlIsAbortToken(first) || first.kind == GlTtyTokenKind::endLoop || beginsCommand(first, words[1]))
    left_ = Left::nothing;
  const bool isInput = GlIsValueToken(first) || GlIsDefaultToken(first) || first.kind == GlTtyTokenKind::open ||
                       first.kind == GlTtyTokenKind::close;
  // What is for no item, such as "@" or "#", runs there as in any list or table.
  if (left_ == Left::nothing || !isInput) return Line::command;
  for (const GlTtyToken& word : pending) follow(word);
  pending.clear();
  return Line::rest;
}

bool GlTtyRefusedCommand::isRest() const {
  if (!isBehind_ || !GlTtyAtRoot()) return false;
  const std::deque<GlTtyToken>& behind = GlTtyPending();
  const bool isText = word_ != GlTtyTokenKind::name && word_ != GlTtyTokenKind::word; // or a number
  return isText || behind.empty() || std::ranges::none_of(GlTtyChildLabels(current()), [&](const std::string& label) {
           return GlTtyChooseCommand(&current(), {.kind = GlTtyTokenKind::name, .value = label}, behind.front());
         });
}

bool GlTtyRefusedCommand::passesOver(std::string_view line) {
  if (trim(line).starts_with('%')) return true;
  std::ranges::move(GlTtyTokensOf(line), std::back_inserter(GlTtyPending()));
  const bool passes = next(line) == Line::rest;
  GlTtyPending().clear();
  return passes;
}

void GlTtyRefusedCommand::fileEnds() {
  if (left_ == Left::names) left_ = Left::answers;
}

GlTtyRefusedCommand::Left GlTtyRefusedCommand::interrupt() { return std::exchange(left_, {}); }

void GlTtyRefusedCommand::goOn(Left left) {
  if (left != Left::nothing) left_ = left;
}
