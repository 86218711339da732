// mlistbox.cpp
//
// A list box in which any number of values is selected. In line mode the selection is made by operations:
//
//     SELECT OBJECT *                     all
//     SELECT OBJECT ONLY A*1              nothing else than these
//     SELECT OBJECT ( B* EXCL B1 C45 )    several operations stand in parentheses
//     SELECT DIRECTION GROUP 0 180 45     numbers from, to, step
//
// While operations go on, `marks` holds what is selected so far, one mark for each list value; the selection itself
// changes when they are complete. INCLUDE, EXCLUDE, ONLY and GROUP are always actions: a value of that name is typed in
// quotes. A value named like the beginning of one, as IN, needs none.

#include "base/numbers.h"
#include "base/output.h"
#include "base/text.h"
#include "environment/buffer/values.h"
#include "environment/callbacks.h"
#include "environment/help/help.h"
#include "environment/items/fields.h"
#include "environment/items/kinds.h"
#include "environment/items/listplaces.h"
#include "environment/items/valuekind.h"
#include "environment/linemode/commandfile.h"
#include "environment/linemode/interpreter.h"
#include "environment/linemode/journal.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <unordered_set>
#include <utility>

namespace {

using Action = MListBoxPart::Action;

// By Action; the last one starts a group of numbers.
constexpr std::array<std::string_view, 5> actionWords = {"INITIAL", "INCLUDE", "EXCLUDE", "ONLY", "GROUP"};
// GROUP is no Action but stands behind them in the table, so an index must be below this before it
// is cast to Action.
constexpr int groupWord = 4;

std::string actionName(Action action) { return std::string(actionWords[static_cast<size_t>(action)]); }

// INCLUDE, EXCLUDE, ONLY or GROUP, or an abbreviation of one; 0 for another word.
int actionNamed(std::string_view word) {
  // Index 0 is left out, so INITIAL cannot be typed: "EXCL" gives 2, "INIT" gives 0.
  for (int i = groupWord; i > 0; i--)
    if (StrAbbrevMatch(actionWords[static_cast<size_t>(i)], word) != NameMatch::none) return i;
  return 0;
}

// Holds only until the first action is taken, as the action is never initial again before a reset.
bool isActionRequired(const MListBoxPart& box) { return box.required && box.action == Action::initial; }
bool isInGroup(const MListBoxPart& box) { return box.group.state != GroupInput::none; }

// Ends the operations but leaves the selection, the marks, byPattern and notExcluded, which are
// still asked for after the last token. The next first token renews the latter three.
void reset(MListBoxPart& box) {
  box.action = Action::initial;
  box.actionGiven = box.open = box.wantsName = false;
  box.group = {};
  box.places.reset();
}

// The result is in list order, not in the order of typing. The smaller size is the limit because
// the list may have been filled anew since the marks were made.
StrList markedValues(const MListBoxPart& box) {
  StrList values;
  for (size_t i = 0; i < std::min(box.marks.size(), box.list.values.size()); i++)
    if (box.marks[i]) values.push_back(box.list.values[i]);
  return values;
}

void selectMarked(MListBoxPart& box) { box.selected = markedValues(box); }

// Names are compared exactly, with case. A value that is not in the list gets no mark and so is
// lost once the marks become the selection; equal values in the list are all marked.
void mark(MListBoxPart& box, const StrList& values) {
  const std::unordered_set<std::string_view> marked(values.begin(), values.end());
  box.marks.assign(box.list.values.size(), 0);
  for (size_t i = 0; i < box.marks.size(); i++) box.marks[i] = marked.contains(box.list.values[i]);
}

bool anyMarked(const MListBoxPart& box) {
  return std::find(box.marks.begin(), box.marks.end(), 1) != box.marks.end();
}

// --- settings and the data buffer

void init(GlItem& item, GlFieldType) { item.part = MListBoxPart{}; }

bool set(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  if (attribute != GlAttr::Action) return GlListRecordSet(item, attribute, value);
  // The span leaves out INITIAL and GROUP, so only INCLUDE, EXCLUDE and ONLY can be set.
  return GlTakeActions(item.as<MListBoxPart>(), value, std::span(actionWords).subspan(1, groupWord - 1));
}

// The copy begins with no operation going on, whatever the source was in the middle of.
void copied(const GlItem&, GlItem& to) {
  GlListRecordCopied(to);
  reset(to.as<MListBoxPart>());
}

void MListBoxItemToAi(GlItem& item) {
  MListBoxPart& box = item.as<MListBoxPart>();
  // An empty selection is stored as undefined and not as a vector without elements.
  if (box.selected.empty()) {
    GlAiSetUndefined(item.key());
  } else if (GlAiPutVecFromText(box.list.type, item.key(), box.selected) != XsStatus::ok) {
    GlConverterError("MListBoxItemToAi");
  }
  GlListFilterToAi(item, box.list);
}

void MListBoxAiToItem(GlItem& item) {
  MListBoxPart& box = item.as<MListBoxPart>();
  // Cleared before anything is read, so without AppDef, or when the read fails, the selection ends
  // up empty. A missing vector is normal and gives no message.
  box.selected.clear();
  if (!item.appDef) return;
  XsValue<StrList> read = GlAiGetVecAsText(box.list.type, item.key());
  if (read) {
    box.selected = std::move(read.value);
  } else if (!read.missing()) {
    GlConverterError("MListBoxAiToItem");
  }
  GlListFilterFromAi(item, box.list);
}

// Reads the list again and fits the selection to it. Defaults replace the selection while the
// application has defined none, and they are not cut down to what is in the list.
void MListBoxVecAiToItem(GlItem& item) {
  MListBoxPart& box = item.as<MListBoxPart>();
  const bool byDefault = !item.defaults.empty() && !item.appDef;
  if (byDefault) box.selected = item.defaults;
  const bool isOperating = box.open || box.action != Action::initial;
  // The marks are kept as names, since positions mean nothing in the new list. With A and C marked
  // in A B C, a new list C D ends with only C marked.
  const StrList marked = isOperating ? markedValues(box) : StrList();
  const bool read = GlListRecordRead(item, box.list);
  // The places were built from the old values and would give wrong positions.
  box.places.reset();
  if (!read) GlConverterError("MListBoxVecAiToItem");
  GlMListMarkSelected(item);
  // What has left the list is selected no more: a new value of the same name must not be taken (and deleted) with it.
  if (read && !byDefault) selectMarked(box);
  // A command that was inserted among the operations may have changed the list: they go on with what they have.
  if (isOperating) mark(box, marked);
}

// --- operations

// What a word selects: the positions in the list.
using Found = std::vector<size_t>;

Found flagged(const std::vector<bool>& flags) {
  Found found;
  for (size_t i = 0; i < flags.size(); i++)
    if (flags[i]) found.push_back(i);
  return found;
}

// Built when first needed and kept while operations go on, so that many names in one selection do
// not each cost a new build. Whoever changes the list values must reset it, or the positions are
// stale.
const GlListPlaces& placesOf(MListBoxPart& box) {
  if (!box.places) box.places = std::make_shared<const GlListPlaces>(box.list.type, box.list.values);
  return *box.places;
}

// Below the menu Delete. Other commands that destroy make what is selected anew.
bool isDeleted(const GlItem* item) {
  while (item && !(item->destroys && item->type == GlItemType::PullDown)) item = item->parent;
  return item != nullptr;
}

bool isInLoop(const GlItem* item) {
  while (item && item->loop.empty()) item = item->parent;
  return item != nullptr;
}

// Where nobody sees it, SC must not delete SC-WEST. Older journals have the names as somebody typed them.
bool mayShorten() { return GlTtyPersonTypes() || !GlTtyJournalRead().empty(); }

// What the journal gets for a number that was typed with other digits is the number in the list.
Found findObject(GlItem& item, GlTtyToken& token, std::string_view text, bool literal) {
  // Three ways are tried in turn: a wildcard pattern unless the text is literal, then the value
  // itself, then for names and texts an abbreviation. Numbers are never abbreviated.
  MListBoxPart& box = item.as<MListBoxPart>();
  if (!literal && StrHasWildcard(text)) return flagged(StrVecWildFlags(box.list.values, text));
  GlListPlaces::Found found = placesOf(box).find(text);
  if (!found.isSame && !found.places.empty()) token.raw = GlJnlQuote(box.list.values[found.places.front()], &item);
  if (found.places.empty() && box.list.type > GlFieldType::Double) {
    // Below Delete an abbreviation counts only where mayShorten allows it. After EXCLUDE it may be
    // short anywhere, since there it spares something.
    const bool isLost = isDeleted(&item) && box.action != Action::exclude;
    const int place = GlListLookup(box.list, text, !isLost || mayShorten());
    found.isAmbiguous = place == kListAmbiguous;
    if (place >= 0) {
      found.places = {static_cast<size_t>(place)};
      const std::string& name = box.list.values[found.places.front()];
      // The journal gets the full name in place of the abbreviation, which could fit another value
      // when the journal is read later.
      if (isLost && name.size() > text.size()) token.raw = GlJnlQuote(name, &item);
    }
  }
  if (found.isAmbiguous) GlOutput(channelWarning, "Ambiguous input: " + std::string(text) + "\n");
  // The move is needed as a member of a local is otherwise copied.
  return std::move(found.places);
}

// Each value is asked whether it is one of the group's numbers, however many these are.
Found findGroup(MListBoxPart& box) {
  const GroupInput& group = box.group;
  const GlFieldType type = box.list.type;
  Found found;
  for (size_t i = 0; i < box.list.values.size(); i++) {
    const std::string& text = box.list.values[i];
    const std::optional<double> value = StrReadDouble(text);
    if (!value) continue;
    // The nearest step is only a candidate. In GROUP 0 180 45 the value 90 gives step 2 and the
    // number 90, so it is taken; 50 gives 1.11, rounded to 1, whose number 45 is not at its
    // position.
    const double step = std::round((*value - group.first) / group.increment);
    if (step < 0 || step >= GlGroupCount(group)) continue;
    const double number = GlGroupNumber(group, step);
    // The number is looked up as if it had been typed, so a group and a single number agree on
    // what is equal. Names can only be whole numbers here, hence the text without decimals.
    const Found places =
        placesOf(box)
            .find(type == GlFieldType::Name ? integerText(std::llround(number)) : DoubleToText(number))
            .places;
    if (std::ranges::binary_search(places, i)) found.push_back(i);
  }
  return found;
}

// Without an action the default one is taken, and the journal says so.
void ensureAction(GlItem& item) {
  // Must come before the operation's own word is written, or the journal would have the action
  // behind its object. An action that was typed is left alone.
  MListBoxPart& box = item.as<MListBoxPart>();
  if (box.action != Action::initial) return;
  box.action = box.defaultAction;
  GlLogAdd(actionName(box.action), GlTtyTokenKind::word, &item);
}

void apply(MListBoxPart& box, const Found& found) {
  for (size_t i : found) {
    // ONLY clears the marks once and then turns into INCLUDE, so that in ( ONLY A1 A2 ) the second
    // name adds to the first. As this is inside the loop, a word that matched nothing clears
    // nothing.
    if (box.action == Action::only) {
      std::fill(box.marks.begin(), box.marks.end(), 0);
      box.action = Action::include;
    }
    box.marks[i] = box.action != Action::exclude;
  }
}

bool isDestroyed(const GlItem* item) {
  while (item && !item->destroys) item = item->parent;
  return item != nullptr;
}

// A name matched nothing after EXCLUDE, and the command would take what it was to spare. A person is asked again at once;
// for scripts see GlMListMissesExclusion.
bool missesExclusion(const GlItem& item) {
  // A person is asked again after any such EXCLUDE, a script only where the command destroys
  // something.
  return GlTtyPersonTypes() ? !item.as<MListBoxPart>().notExcluded.empty()
                            : GlTtyAsksAgain() && GlMListMissesExclusion(item);
}

// Among other operations. The journal gets the action, which counts for what follows, but not what matched nothing.
GlItemInput passOver(GlItem& item, GlTtyToken& token, bool isPattern) {
  MListBoxPart& box = item.as<MListBoxPart>();
  // Asked before ensureAction, which changes the action.
  const bool hasAction = box.actionGiven || box.action == Action::initial;
  GlLogDropTo(box.given.operation);
  ensureAction(item);
  // Dropping the operation also took a typed action out of the journal. If ensureAction wrote
  // nothing, the position is still the same and the action is written again: after ( EXCL X*
  // without a match, EXCLUDE stays and X* goes.
  if (hasAction && box.given.operation == GlLogPosition())
    GlLogAdd(actionName(box.action), GlTtyTokenKind::word, &item);
  box.actionGiven = false;
  // Shows the message that missed has queued, as a warning only when a name and not a pattern was
  // typed.
  GlOutFlush(isPattern ? channelNormal : channelWarning);
  return GlNothingTaken(item, token);
}

// What matched nothing. A pattern may do so, and a script goes on with an empty selection.
GlItemInput missed(GlItem& item, GlTtyToken& token, std::string_view typed, bool isPattern) {
  MListBoxPart& box = item.as<MListBoxPart>();
  // ensureAction has not run yet, so an initial action stands for the default one.
  const bool excludes = (box.action == Action::initial ? box.defaultAction : box.action) == Action::exclude;
  // The name is remembered until the selection is closed or begun anew. A pattern is not, since it
  // may rightly match nothing.
  if (excludes && !isPattern) {
    box.notExcluded = typed;
    box.wantsName = true;
  }
  GlOutQueue(item.promptText() + ": Cannot match: " + std::string(typed) + "\n");
  if (box.open) return passOver(item, token, isPattern);

  // Outside parentheses this was the whole selection, so the journal loses all of it, a typed
  // action included.
  GlLogDropTo(box.given.first);
  const bool isRefused = missesExclusion(item);
  reset(box);
  // The reset has just cleared this, and defaultText still needs it for the next prompt.
  box.wantsName = isRefused;
  if (isRefused) return {GlTtyResult::notAllowed, &item};
  if (!excludes && (!isPattern || GlTtyPersonTypes())) {
    // A script that deletes what it is about to make goes on where there is none yet. Not where the name is missing, and
    // the next command was read in its place.
    const bool goesOn =
        box.list.values.empty() || (isDeleted(&item) && !isInLoop(&item) && !GlTtyBeginsCommand(token));
    return {goesOn ? GlTtyResult::notAllowed : GlTtyResult::error, &item};
  }
  // Left here are an EXCLUDE that is not refused and a script's pattern. The first leaves the
  // selection as it was; the second, after INCLUDE or ONLY, empties it.
  if (!isPattern) GlOutFlush(channelWarning);
  if (!excludes) box.selected.clear();
  token.raw = "( )";
  return {GlTtyResult::taken, &item};
}

// Every object, pattern and complete group ends up here. Inside parentheses only the marks change
// and more is awaited; outside, the one operation is the whole selection and takes effect at once.
GlItemInput operate(GlItem& item, GlTtyToken& token, const Found& found, std::string_view typed, bool isPattern) {
  MListBoxPart& box = item.as<MListBoxPart>();
  box.group = {};
  if (found.empty()) return missed(item, token, typed, isPattern);
  // One pattern is enough for the whole selection; input clears this at the next first token.
  box.byPattern = box.byPattern || isPattern;
  ensureAction(item);
  apply(box, found);
  box.actionGiven = box.wantsName = false;
  if (box.open) return GlTakenAndMore(item, token);
  selectMarked(box);
  reset(box);
  return {GlTtyResult::taken, &item};
}

GlItemInput refuse(GlItem& item, const GlTtyToken& token, std::string_view wanted) {
  return GlWordRefused(item, "Cannot understand: " + GlTokenTyped(token) + "." + std::string(wanted) + "\n");
}

// These follow the full stop after the refused word, hence the space in front.
constexpr std::string_view wantsAction = " Please select an action.";
constexpr std::string_view wantsGroup = " Please finish the group specification.";
constexpr std::string_view wantsName = " Please give a name.";
constexpr std::string_view wantsNumber = " Please give a number.";
constexpr std::string_view wantsWhole = " Please give a whole number.";

GlItemInput takeAction(GlItem& item, GlTtyToken& token, int action) {
  MListBoxPart& box = item.as<MListBoxPart>();
  // GROUP says which objects, not what to do with them, so it needs an action already and leaves
  // that one in force.
  if (action == groupWord) {
    ensureAction(item);
    box.group.state = GroupInput::from;
  } else {
    if (!box.open && box.actionGiven) GlLogDropTo(box.given.first); // a second thought replaces the first
    // Safe to cast, as only 1 to 3 get here: GROUP went the other way and callers handle 0
    // themselves.
    box.action = static_cast<Action>(action);
    box.actionGiven = true;
  }
  // The journal gets the word in full: EXCL becomes EXCLUDE.
  token.raw = actionWords[static_cast<size_t>(action)];
  return GlTakenAndMore(item, token);
}

// Outside a group a number is an object of its own; inside one it is the next of from, to and
// step, and only the third starts the search.
GlItemInput takeNumber(GlItem& item, GlTtyToken& token) {
  MListBoxPart& box = item.as<MListBoxPart>();
  const GlFieldType type = box.list.type;
  const std::string text = GlTokenText(token);
  if (!isInGroup(box)) {
    if (type == GlFieldType::Name && !GlNameSyntaxOk(text)) return refuse(item, token, wantsName);
    if (type == GlFieldType::Integer && token.kind == GlTtyTokenKind::real) return refuse(item, token, wantsWhole);
    return operate(item, token, findObject(item, token, text, true), text, false);
  }
  const bool whole = token.kind == GlTtyTokenKind::integer;
  if (!whole && (type == GlFieldType::Integer || type == GlFieldType::Name)) return refuse(item, token, wantsWhole);
  if (!GlGroupTake(box.group, whole ? token.integer : token.real)) return {GlTtyResult::error, &item};
  if (box.group.state != GroupInput::complete) return GlTakenAndMore(item, token);
  // This text only serves the message when nothing matches. The group counts as a pattern, so an
  // empty result is treated as with A*.
  const std::string typed = "GROUP " + generalText(box.group.first) + " " + generalText(box.group.last) + " " +
                            generalText(box.group.increment);
  return operate(item, token, findGroup(box), typed, true);
}

// Decides whether a word is an action or an object. Quotes take away both meanings, that of an
// action and that of a wildcard.
GlItemInput takeWord(GlItem& item, GlTtyToken& token) {
  MListBoxPart& box = item.as<MListBoxPart>();
  const GlFieldType type = box.list.type;
  const std::string text = GlTokenText(token);
  const bool quoted = token.kind == GlTtyTokenKind::quoted;
  const bool pattern = !quoted && StrHasWildcard(text);

  if (token.kind == GlTtyTokenKind::name) {
    const int named = actionNamed(text);
    const bool inFull = named > 0 && StrEqualNoCase(actionWords[static_cast<size_t>(named)], text);
    // A full action word always wins, an abbreviation only if the list has no such value: with a
    // value IN in the list, IN selects it and INCLUDE is still the action.
    const bool isValue = !inFull && type >= GlFieldType::Name &&
                         (!placesOf(box).find(text).places.empty() || GlListLookup(box.list, text, false) >= 0);
    const int action = isValue ? 0 : named;
    if (action > 0) {
      // An abbreviation that could also begin a value is refused rather than guessed: EX when the
      // list has EXTRA.
      if (!inFull && type >= GlFieldType::Name && GlListLookup(box.list, text, true) != kListNoMatch) {
        return GlWordRefused(item, "Ambiguous input: " + text + "\n");
      }
      return takeAction(item, token, action);
    }
    if (isValue) token.raw = GlJnlQuote(text, &item);
  }
  // In a list of numbers a word makes sense only as a pattern, as 1*, or in quotes.
  if (type < GlFieldType::Name && !pattern && !quoted) return refuse(item, token, wantsNumber);
  if (type == GlFieldType::Name && !pattern && !GlNameSyntaxOk(text)) return refuse(item, token, wantsName);
  return operate(item, token, findObject(item, token, text, quoted), text, pattern);
}

// ")", or "( )" typed as one word's worth: what is marked is selected.
GlItemInput closeSelection(GlItem& item, GlTtyToken& token) {
  MListBoxPart& box = item.as<MListBoxPart>();
  if (missesExclusion(item)) {
    // The name is taken out as it is reported, so a second ")" is not refused for the same name.
    GlOutQueue(item.promptText() + ": Cannot exclude: " + std::exchange(box.notExcluded, {}) + "\n");
    box.wantsName = true;
    return {GlTtyResult::notAllowed, &item};
  }
  // An action without an object has done nothing, so "( )" replaces it in the journal.
  if (!box.open && box.actionGiven) GlLogDropTo(box.given.first);
  token.raw = box.open ? ")" : "( )";
  if (!GlMListMissesExclusion(item)) selectMarked(box); // else the command is refused, and a loop goes on without it
  reset(box);
  return {GlTtyResult::taken, &item};
}

// Where an action is required, the first default only chooses it; the next one closes the
// selection.
GlItemInput takeDefault(GlItem& item, GlTtyToken& token) {
  MListBoxPart& box = item.as<MListBoxPart>();
  if (isActionRequired(box) && box.defaultAction != Action::initial)
    return takeAction(item, token, static_cast<int>(box.defaultAction));
  return closeSelection(item, token);
}

// A parenthesis counts only before anything else. Later it is ignored with a message, and the
// operations go on as they were.
GlItemInput takeOpen(GlItem& item, GlTtyToken& token) {
  MListBoxPart& box = item.as<MListBoxPart>();
  if (!box.open && !box.actionGiven) {
    box.open = true;
    return GlTakenAndMore(item, token);
  }
  GlOutput(channelNormal, box.open ? "Repeated use of selection start ignored: (\n"
                                   : "A start paranthesis cannot be entered after the selection has begun.\n");
  return GlNothingTaken(item, token);
}

GlItemInput goBack(GlItem& item, GlTtyToken& token) {
  MListBoxPart& box = item.as<MListBoxPart>();
  // Going back inside parentheses undoes only the action or group just begun, together with its
  // words in the journal. In other cases all operations are dropped; the selection is untouched,
  // since it changes only on completion.
  if (token.kind == GlTtyTokenKind::back && box.open && (box.actionGiven || isInGroup(box))) {
    GlLogDropTo(box.given.operation);
    box.action = box.actionBefore;
    box.group = {};
    box.actionGiven = false;
    return GlNothingTaken(item, token);
  }
  reset(box);
  return {GlTtyResult::taken, &item};
}

// Takes one token at a time; what has gone before is kept in the box between calls. Tokens to
// abort or take the default come first, as they are valid without being a value.
GlItemInput input(GlItem& item, GlTtyToken& token) {
  MListBoxPart& box = item.as<MListBoxPart>();
  GlListRecordFill(item, box.list);
  if (GlIsAbortToken(token)) return goBack(item, token);
  // The first token of a selection: the marks start from what is selected now, so INCLUDE and
  // EXCLUDE work on that. Once "(" or an action is taken this must not run again, or the marks
  // made so far would be lost.
  if (box.action == Action::initial && !box.open) {
    GlMListMarkSelected(item);
    box.byPattern = false;
    box.notExcluded.clear();
    box.given.first = GlLogPosition();
  }
  // Remembers where this operation starts, for goBack and passOver. Between an action and its
  // object it stays put, so that both are undone together.
  if (!box.actionGiven && !isInGroup(box)) {
    box.given.operation = GlLogPosition();
    box.actionBefore = box.action;
  }
  if (GlIsDefaultToken(token)) return takeDefault(item, token);

  const bool isNumber = token.kind == GlTtyTokenKind::integer || token.kind == GlTtyTokenKind::real;
  if (isInGroup(box) && !isNumber) return refuse(item, token, wantsGroup);
  if (token.kind == GlTtyTokenKind::open) return takeOpen(item, token);
  if (token.kind == GlTtyTokenKind::close) return closeSelection(item, token);
  if (!GlIsValueToken(token)) return refuse(item, token, "");
  if (isActionRequired(box)) {
    // GROUP is refused too, as it would need an action before it.
    const int action = isNumber || token.kind == GlTtyTokenKind::word ? 0 : actionNamed(GlTokenText(token));
    if (action == 0 || action == groupWord) return refuse(item, token, wantsAction);
    return takeAction(item, token, action);
  }
  return isNumber ? takeNumber(item, token) : takeWord(item, token);
}

// --- what the user is told

std::string_view numberWord(const MListBoxPart& box, std::string_view other) {
  // Both texts end in a space, because the caller goes on with the next word directly.
  return box.list.type == GlFieldType::Integer || box.list.type == GlFieldType::Name ? "whole number " : other;
}

void valueList(GlItem& item, std::optional<std::string_view> pattern) {
  MListBoxPart& box = item.as<MListBoxPart>();
  GlListRecordFill(item, box.list);
  // Before the first action the marks may be left from an earlier selection. Later they show the
  // progress and must stay.
  if (box.action == Action::initial) GlMListMarkSelected(item);
  if (isActionRequired(box)) {
    GlHelpLine(box.open ? "Please select between the actions:" : "Please type ( or select between the actions:");
    GlHelpLine("     INCLUDE  EXCLUDE  ONLY");
    return;
  }
  const std::string value(numberWord(box, "numerical value "));
  // With a pattern the values are listed even in the middle of a group.
  if (!pattern && box.group.state == GroupInput::from) {
    GlHelpLine("Please specify the starting " + value + "in the group (<FROM> <to> <step>).");
  } else if (!pattern && box.group.state == GroupInput::to) {
    GlHelpLine("Please specify the last " + value + "in the group (<from> <TO> <step>).");
  } else if (!pattern && box.group.state == GroupInput::step) {
    GlHelpLine("Please specify the " + std::string(numberWord(box, "numerical ")) +
               "step in the group (<from> <to> <STEP>).");
  } else {
    GlHelpLine("Available values (selected values are shown in parentheses):");
    GlListShowValues(box.list.values, pattern, box.marks);
  }
}

void help(GlItem& item, std::optional<std::string_view> pattern) {
  MListBoxPart& box = item.as<MListBoxPart>();
  if (pattern) {
    GlListRecordFill(item, box.list);
    GlCbkHelpFromTty(*pattern, item, box.list.values, 0);
    return;
  }
  GlHelpHeading("Multiple selection in list of items - Line mode");
  GlHelpLines({"A selection in line mode is composed of one or more operations. If",
               "more than one operation is required, the selection must be enclosed", "in parantheses: ( )", "",
               "A single operation consists of an action, usually followed by a", "specification of objects."});
  if (!box.required) {
    GlHelpLine("The action need not be given. The default action is the previous");
    GlHelpLine("action used, and is initially set to: " + actionName(box.defaultAction));
  }
  GlHelpLines({"The legal operations are:", ""});
  // The form without an action word is shown beside the action it stands for at this moment, the
  // current one or else the default.
  const Action action = box.action == Action::initial ? box.defaultAction : box.action;
  if (action == Action::only) GlHelpLine("<objects>            Set the current selection to <objects>.");
  GlHelpLines({"ONLY      <objects>  Set the current selection to <objects>.",
               "                     This sets the default action to: INCLUDE"});
  if (action == Action::include) GlHelpLine("<objects>            Include <objects> in the current selection.");
  GlHelpLines({"INCLUDE   <objects>  Include <objects> in the current selection.",
               "EXCLUDE   <objects>  Exclude <objects> from the current selection."});
  if (action == Action::exclude) GlHelpLine("<objects>            Exclude <objects> in the current selection.");
  GlHelpLines({"", "The specification of <objects> may include a wildcard specification",
               "or an abbreviation, but not both. The input case is not significant.",
               "It may also be an interval of numerical values, specified as:", "GROUP <from> <to> <step> .", ""});
  GlHelpSubheading("Help");
  GlHelpLines({"A single question mark will produce a list of all available items with",
               "selected items shown in paranthesis. If the question mark is prefixed",
               "with a text, only those items matching the text are listed.",
               "Thus, typing:  *?  is equivalent to typing:  ?", "", "",
               "A double question mark:  ??  produces this text and some more specific",
               "help if this is available. The ?? may be prefixed by a text to get",
               "information on only those items matching the text. Such information",
               "may not always be available."});
  GlHelpSubheading("Examples");
  GlHelpLines({"SELECT OBJECT *                     % Select all objects",
               "SELECT OBJECT ONLY A*1              % Disregard previous selection",
               "SELECT OBJECT ( B* A123 C45 )       % Note the necessary ( )",
               "SELECT OBJECT ( AB* EXCL AB&C* )    % INCLUDE is the default"});
  GlHelpHeading();
}

// Gives what Return stands for, or nothing when there is no sensible default.
std::optional<std::string> defaultText(GlItem& item) {
  MListBoxPart& box = item.as<MListBoxPart>();
  GlListRecordFill(item, box.list);
  if (box.action == Action::initial) GlMListMarkSelected(item);
  if (isActionRequired(box)) {
    if (box.defaultAction == Action::initial) return {};
    return actionName(box.defaultAction);
  }
  // Within parentheses ")" is offered even when nothing is marked; outside, only when there is
  // something to keep.
  if (isInGroup(box) || (!box.open && !anyMarked(box))) return {};
  // Whoever only wants to get out by Return would lose what the name was to spare. A typed ")" is meant. A parent program
  // that answers with Return would be asked for ever.
  if (box.wantsName && GlTtyPersonTypes() && isDestroyed(&item)) return {};
  return ")";
}

std::optional<std::string> promptText(GlItem& item) {
  const MListBoxPart& box = item.as<MListBoxPart>();
  // After EXCLUDE the prompt ends in "(EXCLUDE)"; within a group, GlGroupPrompt adds its part
  // before the closing parenthesis.
  const Action action = box.action == Action::initial ? box.defaultAction : box.action;
  const std::string shown = isActionRequired(box) ? "Select Action" : actionName(action);
  return item.promptText() + " (" + shown + GlGroupPrompt(box.group) + ")";
}

StrList acceptedWords(GlItem& item) {
  MListBoxPart& box = item.as<MListBoxPart>();
  GlListRecordFill(item, box.list);
  StrList words = box.list.values;
  // While an action is required, GROUP would be refused, so it is not offered.
  if (!isActionRequired(box)) words.emplace_back("GROUP");
  words.insert(words.end(), {"ONLY", "INCLUDE", "EXCLUDE"});
  if (box.open) {
    // Within parentheses neither "(" nor LOOP or END is offered, and outside they are offered only
    // until an action or a group has begun.
    words.emplace_back(")");
  } else if (!box.actionGiven && !isInGroup(box)) {
    words.emplace_back("(");
    words.emplace_back(item.loop.empty() ? "LOOP" : "END");
  }
  return words;
}

// Whatever was selected before: ( ONLY A1 A2 ).
void log(GlItem& item) {
  const MListBoxPart& box = item.as<MListBoxPart>();
  const auto word = [&](std::string_view text) { GlLogAdd(text, GlTtyTokenKind::word, &item); };
  word("(");
  // ONLY without a name would clear nothing, so an empty selection is written as ( EXCLUDE * ).
  if (box.selected.empty()) {
    word("EXCLUDE");
    word("*");
  } else {
    word("ONLY");
  }
  for (const std::string& value : box.selected) GlLogValue(value, &item);
  word(")");
}

} // namespace

// Overwrites the marks, so while operations go on it would undo them.
void GlMListMarkSelected(GlItem& item) {
  MListBoxPart& box = item.as<MListBoxPart>();
  mark(box, box.selected);
}

// May be asked of any item; those of another kind give false. True means that a name to be spared
// was not found, the item or one above it destroys, and no file is being read.
bool GlMListMissesExclusion(const GlItem& item) {
  const auto* box = std::get_if<MListBoxPart>(&item.part);
  return box && !box->notExcluded.empty() && !GlTtyReadingFile() && isDestroyed(&item);
}

// An open parenthesis in a command that destroys: the marks are not yet the selection.
bool GlMListIsOpenToDestroy(const GlItem& item) {
  const auto* box = std::get_if<MListBoxPart>(&item.part);
  return box && box->open && isDestroyed(&item);
}

// True if the first word is a value in full. Otherwise, except below Delete, both words must begin
// values, where several fitting ones are enough: AB and CD with AB1, AB2 and CD1 in the list.
bool GlMListHasNames(GlItem& item, std::string_view first, std::string_view second) {
  ListRecord& list = item.as<MListBoxPart>().list;
  GlListRecordFill(item, list);
  const auto begins = [&](std::string_view word) { return GlListLookup(list, word, true) != kListNoMatch; };
  return GlListLookup(list, first, false) >= 0 || (!isDeleted(&item) && begins(first) && begins(second));
}

// The functions above are internal to this place and reached through this table, so a changed
// signature must still fit GlItemKind.
const GlItemKind kindMListBox = {
    .name = "MListBox",
    .canBeMade = true,
    .init = init,
    .common = GlAttrSet({GlAttr::ActTxt, GlAttr::AppDef, GlAttr::CbkAcc, GlAttr::CbkFil, GlAttr::CbkHlp,
                         GlAttr::CbkUpd, GlAttr::Default, GlAttr::HelpKey, GlAttr::Ident, GlAttr::IfAppState,
                         GlAttr::IfFlag, GlAttr::IfState, GlAttr::Init, GlAttr::JnlNewline, GlAttr::PosLab,
                         GlAttr::Prompt, GlAttr::Validate, GlAttr::ValidState}),
    .set = set,
    .get = GlListRecordGet,
    .copy = copied,
    .ItemToAi = MListBoxItemToAi,
    .AiToItem = MListBoxAiToItem,
    .VecAiToItem = MListBoxVecAiToItem,
    .input = input,
    .valueList = valueList,
    .help = help,
    .defaultText = defaultText,
    .promptText = promptText,
    .acceptedWords = acceptedWords,
    .log = log,
};
