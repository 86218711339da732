// selection.cpp
//
// A Selection holds one button for each thing that can be done with a choice of objects, and the items that name the
// objects. In line mode the word of the button comes first:
//
//     SELECT ELEMENTS INCLUDE A*
//     SELECT ELEMENTS ( ONLY A1 B2 EXCLUDE A1 COMPLEMENT )
//
// Each operation presses its button. Without a word the last one counts, at first INCLUDE.

#include "base/output.h"
#include "base/text.h"
#include "environment/callbacks.h"
#include "environment/help/help.h"
#include "environment/items/dialogs.h"
#include "environment/items/kinds.h"
#include "environment/items/valuekind.h"
#include "environment/linemode/iteminput.h"
#include "environment/linemode/journal.h"
#include "environment/linemode/tokens.h"
#include "environment/menu/states.h"

#include <algorithm>
#include <array>

namespace {

using enum GlAttr;

// One row of the table below. The word serves as label and ident of the button and, in upper case,
// as the word of line mode, so help, journal and button lookup all hang on its spelling.
struct Operation {
  std::string_view word;
  int code;
  // Decides whether the word waits for objects to follow or presses its button at once; see
  // takeOperation.
  bool takesObjects;
  std::string_view tip;
  std::string_view help, more; // after the word and "<objects>"
  // Only adds a sentence to the line mode help. The behaviour itself comes from takeOperation and
  // GlSelActivate, and must be changed there too.
  bool keepsDefault = false;   // of line mode
};

constexpr int includeCode = 4;
constexpr int listCode = 6;

// Looked through in this order.
constexpr std::array<Operation, 8> operations = {{
    {"Clear", 1, false, "Clear the selection", "Clear the current selection.", ""},
    {"Complement", 2, false, "Turn selection into complement", "Change the current selection to the complementary",
     "set.", true},
    {"Exclude", 3, true, "Exclude the specified objects", "Exclude <objects> from the current selection.", ""},
    {"Include", includeCode, true, "Include the specified objects", "Include <objects> in the current selection.",
     ""},
    {"Intersect", 5, true, "Intersect with the specified objects", "Intersect the current selection with <objects>.",
     ""},
    {"Only", 7, true, "Select only the specified objects", "Set the current selection to <objects>.", ""},
    {"List", listCode, true, "List the specified objects", "List the status of <objects>.", ""},
    {"Undo", 8, false, "Undo the last modification", "Undo the last modification of the selection.", "", true},
}};

// Ignores case, so a menu description may write INCLUDE or include. The result points into the
// constant table and stays valid whatever happens to the item.
const Operation* operationNamed(std::string_view word) {
  const auto found = std::find_if(operations.begin(), operations.end(),
                                  [&](const Operation& operation) { return StrEqualNoCase(operation.word, word); });
  return found != operations.end() ? &*found : nullptr;
}

// Code 0 stands for no operation and is not in the table, so it gives nullptr.
const Operation* operationOf(int code) {
  for (const Operation& operation : operations)
    if (operation.code == code) return &operation;
  return nullptr;
}

// Compares the label exactly, which works because makeButtons writes the table's own spelling. An
// operation that was not asked for in the description has no button and gives nullptr.
GlItem* buttonOf(GlItem& selection, const Operation& operation) {
  for (const auto& child : selection.children)
    if (child->type == GlItemType::PushButton && child->labelText() == operation.word) return child.get();
  return nullptr;
}

// The first of the items that name the objects.
GlItem* objectItem(GlItem& selection) { return GlTtyFirstOffered(&selection); }

// Puts line mode back to the start: no operation under way, no remembered default, not in
// parentheses. The done and activated fields are left alone, as they tell what has happened rather
// than what is being typed.
void reset(GlItem& item) {
  SelectionPart& selection = item.as<SelectionPart>();
  item.defaults.clear();
  selection.current = selection.byDefault = 0;
  selection.open = false;
}

void init(GlItem& item, GlFieldType) { item.part = SelectionPart{}; }

// An unknown word is reported and makes the result false, but the remaining words still get their
// buttons.
bool makeButtons(GlItem& item, const StrList& words) {
  SelectionPart& selection = item.as<SelectionPart>();
  bool legal = true;
  for (const std::string& word : words) {
    const Operation* operation = operationNamed(word);
    if (!operation) {
      GlOutput(channelError, "Illegal Action label: " + word + "   in Selection item\n");
      legal = false;
      continue;
    }
    // The table's spelling is compared, so "include" after "INCLUDE" counts as a repetition and
    // makes no second button.
    if (StrVecIndex(selection.operations, operation->word) >= 0) continue;
    selection.operations.emplace_back(operation->word);
    GlItem* button = GlMenuItemNew(item, GlItemType::PushButton);
    if (!button) continue;
    GlItemCopyConditions(*button, item);
    button->actTxt = "+" + std::string(operation->word);
    button->ident = button->label = {std::string(operation->word)};
    button->tip = operation->tip;
    // These settings are copied when the button is made; a change to the Selection's own fields
    // afterwards does not reach the button through this code. List is kept out of the log whatever
    // the Selection says, as it changes nothing.
    button->noLog = item.noLog || operation->code == listCode;
    button->validate = item.validate;
    button->cbkAcc = item.cbkAcc;
    button->cbkUpd = item.cbkUpd;
    button->init = item.init;
  }
  return legal;
}

// One mapping from attribute to field, used by GlSetFields as well as GlGetFields, so that writing
// and reading cannot drift apart.
constexpr auto fields = [](auto& item, GlAttr attribute, auto use) {
  auto& selection = item.template as<SelectionPart>();
  switch (attribute) {
  case Action: return use(selection.operations);
  case Line: return use(item.line);
  case PosInp: return use(selection.posInp);
  default: return false;
  }
};

// Action must not take the plain path through fields: that would fill in the words without making
// buttons, and GlSelCommandList rebuilds the words from the buttons.
bool set(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  if (attribute != Action) return GlSetFields<fields>(item, attribute, value);
  const StrList* words = std::get_if<StrList>(&value);
  return words && makeButtons(item, *words);
}

// --- line mode

// The value of the word goes to the item that names objects.
GlItemInput passOn(GlItem& item, GlTtyToken& token) {
  SelectionPart& selection = item.as<SelectionPart>();
  GlItem* objects = objectItem(item);
  if (!objects) {
    return GlWordRefused(item, "Input: " + GlTokenTyped(token) + " does not match alternative list\n");
  }
  GlItemInput result = GlTtyMenuItemInput(*objects, token);
  // A refusal is passed up in the name of the Selection, before current or byDefault is touched,
  // so a wrong object name does not begin an operation.
  if (GlTtyRefuses(result.result)) return {result.result, &item};
  // Objects without a word use the last operation that took objects, or Include at the start. In
  // "( EXCLUDE A1 B2", the code 3 set by EXCLUDE still holds when B2 arrives.
  if (selection.byDefault == 0) selection.byDefault = includeCode;
  selection.current = selection.byDefault;
  if (result.result != GlTtyResult::taken) result.result = GlTtyResult::chosen;
  return result;
}

// A word that takes objects becomes the new default and waits for them. The others press their
// button here and now, and leave the default alone: after "( EXCLUDE A1 COMPLEMENT", a bare B1 is
// excluded.
GlItemInput takeOperation(GlItem& item, GlTtyToken& token, const Operation& operation) {
  SelectionPart& selection = item.as<SelectionPart>();
  selection.current = operation.code;
  token.raw = StrUpperDup(operation.word);
  if (operation.takesObjects) {
    selection.byDefault = operation.code;
    return GlTakenAndMore(item, token);
  }
  if (selection.open && selection.byDefault == 0) selection.byDefault = includeCode;
  const bool open = selection.open;
  if (open) GlTakenAndMore(item, token);
  // GlSelActivate finds the button through selection.current, which therefore has to be set above.
  // In parentheses the command goes on afterwards; without them the one operation completes it.
  if (GlSelActivate(item) != GlCbkDone) return GlNothingTaken(item, token);
  return {open ? GlTtyResult::more : GlTtyResult::taken, &item};
}

// In parentheses, going back undoes only the operation being given. Between operations the token
// is turned into a closing one instead. Without parentheses, or on abort, the whole line mode
// state is reset.
GlItemInput goBack(GlItem& item, GlTtyToken& token) {
  SelectionPart& selection = item.as<SelectionPart>();
  if (token.kind == GlTtyTokenKind::back && selection.open) {
    if (selection.current == 0) {
      token.kind = GlTtyTokenKind::close;
      token.raw = ")";
    } else {
      GlLogDropTo(selection.operation);
      selection.current = 0;
    }
    return {GlTtyResult::more, &item};
  }
  if (token.kind == GlTtyTokenKind::abort && selection.open) { // what was done stays done, and is logged
    // A half-given operation must leave the journal before the ")" is added, so that what is
    // logged holds finished operations only and is properly closed.
    if (selection.current != 0) GlLogDropTo(selection.operation);
    GlLogAdd(")", GlTtyTokenKind::close, &item);
    GlJnlFlush(false, false);
  }
  reset(item);
  return {GlTtyResult::taken, &item};
}

GlItemInput input(GlItem& item, GlTtyToken& token) {
  SelectionPart& selection = item.as<SelectionPart>();
  GlSelCommandList(item);
  if (GlIsAbortToken(token)) return goBack(item, token);
  // While current is 0 a new operation may begin, so the journal position is noted now. Later
  // words of the same operation must not move it, or dropping that operation would leave its first
  // words behind.
  if (selection.current == 0) selection.operation = GlLogPosition();
  if (GlIsDefaultToken(token)) {
    // Once "(" has been given the default is ")", so an empty answer closes the selection. Before
    // that there is no default here and the object item decides.
    if (item.defaults.empty()) return passOn(item, token);
    token.value = token.raw = item.defaults.front();
    token.kind = *token.value == ")" ? GlTtyTokenKind::close : GlTtyTokenKind::word;
  }
  if (token.kind == GlTtyTokenKind::open) {
    if (selection.open) {
      GlOutput(channelNormal, "Repeated use of selection start: ( ignored.\n");
      return GlNothingTaken(item, token);
    }
    if (selection.current != 0) {
      // After an operation word a "(" can no longer open the Selection, but an MListBox has
      // parentheses of its own, as in INCLUDE ( A1 B2 ).
      const GlItem* objects = objectItem(item);
      if (objects && objects->type == GlItemType::MListBox) return passOn(item, token); // it begins there
      GlOutput(channelWarning, "Selection start: ( cannot be set after first input.\n");
      return {GlTtyResult::error, &item};
    }
    selection.open = true;
    item.defaults = {")"};
    return GlTakenAndMore(item, token);
  }
  if (token.kind == GlTtyTokenKind::close) {
    reset(item);
    return {GlTtyResult::taken, &item};
  }

  const bool isWord = token.kind == GlTtyTokenKind::name || token.kind == GlTtyTokenKind::word;
  const std::string word = GlTokenText(token);
  if (!isWord || selection.operations.empty()) return passOn(item, token);
  // Object names and operation words share the same place in the input. Operation words are tried
  // first, and what matches none of them goes to the object item.
  int found = StrVecFindAbbrev(selection.operations, word);
  // A pattern counts as an operation only if it fits exactly one offered word. With all eight
  // offered, "O*" means Only, whereas "C*" fits Clear and Complement and is passed on as a pattern
  // for objects.
  if (StrHasWildcard(word)) {
    const std::vector<bool> flags = StrVecWildFlags(selection.operations, word);
    const auto matching = std::count(flags.begin(), flags.end(), true);
    const auto first = std::find(flags.begin(), flags.end(), true) - flags.begin();
    found = matching == 1 ? static_cast<int>(first) : nameUnknown; // several: a pattern for objects
  }
  if (found == nameAmbiguous) {
    return GlWordRefused(item, "Ambiguous input: " + word + "\n");
  }
  if (found < 0) return passOn(item, token);
  // The lookup cannot fail: GlSelCommandList keeps only labels that GlSelOpLookup has found in the
  // table.
  return takeOperation(item, token, *operationNamed(selection.operations[static_cast<size_t>(found)]));
}

// Lists the operations on offer and then the values of the object item, filtered by the same
// pattern, because either may be typed at this point.
void valueList(GlItem& item, std::optional<std::string_view> pattern) {
  GlSelCommandList(item);
  StrList words;
  for (const std::string& word : item.as<SelectionPart>().operations)
    if (!pattern || StrMatchLabel(*pattern, word)) words.push_back(StrUpperDup(word));
  GlOutColumns(words);
  GlItem* objects = objectItem(item);
  if (objects && GlKind(*objects).valueList) GlKind(*objects).valueList(*objects, pattern);
}

// Both forms bring the text to column 21: 9 for the word and 12 for " <objects>  ", or 20 and one
// blank. The continuation line is indented by the same 21, so these numbers change together.
void helpOnOperation(const Operation& operation, bool lineMode) {
  const std::string word = lineMode ? StrUpperDup(operation.word) : std::string(operation.word);
  const std::string objects = operation.takesObjects ? " <objects>  " : " ";
  GlHelpLine(fit(word, operation.takesObjects ? 9 : 20) + objects + std::string(operation.help));
  std::string more(operation.more);
  if (lineMode && operation.keepsDefault)
    more += std::string(more.empty() ? "" : " ") + "This does not change the default action.";
  if (!more.empty()) GlHelpLine(std::string(21, ' ') + more);
}

// Without a pattern this explains the selection as a whole and ends there; with one it shows the
// matching operations and then asks the object item for its help.
void help(GlItem& item, std::optional<std::string_view> pattern) {
  SelectionPart& selection = item.as<SelectionPart>();
  GlSelCommandList(item);
  if (!pattern) {
    GlHelpHeading(item.labelText());
    GlHelpLines({"A selection in line mode is composed of one or more operations. If",
                 "more than one operation is required, the selection must be enclosed", "in parantheses: ( )", "",
                 "A single operation consists of an action, usually followed by a set",
                 "of objects. The action need not be specified. The default action is",
                 "the previous action used, and is initially set to: Include", "The legal operations are:", ""});
  }
  for (const std::string& word : selection.operations)
    if (!pattern || StrMatchLabel(*pattern, word)) helpOnOperation(*operationNamed(word), true);
  if (!pattern) {
    const Operation* byDefault = operationOf(selection.byDefault == 0 ? includeCode : selection.byDefault);
    if (byDefault && byDefault->takesObjects) GlHelpLine("<objects>            " + std::string(byDefault->help));
    GlHelpHeading();
    return;
  }
  GlItem* objects = objectItem(item);
  if (objects && GlKind(*objects).help) GlKind(*objects).help(*objects, pattern);
}

// byDefault is either 0 or the code of an operation that takes objects, so the lookup finds a row.
// A new code stored there must be in the table, as the result is used unchecked.
std::optional<std::string> promptText(GlItem& item) {
  const int code = item.as<SelectionPart>().byDefault;
  const Operation* operation = operationOf(code == 0 ? includeCode : code);
  return item.promptText() + " (" + std::string(operation->word) + ")";
}

// Offers whichever parenthesis is possible now, then the operations, then the words of the object
// item.
StrList acceptedWords(GlItem& item) {
  GlSelCommandList(item);
  const SelectionPart& selection = item.as<SelectionPart>();
  StrList words = {selection.open ? ")" : "("};
  for (const std::string& word : selection.operations) words.push_back(StrUpperDup(word));
  if (GlItem* objects = objectItem(item)) {
    const StrList more = GlTtyChoiceList(*objects);
    words.insert(words.end(), more.begin(), more.end());
  }
  return words;
}

// Goes by the button recorded in activated, not by current, which GlSelActivate clears. If no
// operation was recorded, an empty selection "( )" is logged. For an operation with objects, each
// offered item that has a log function adds its own part.
void log(GlItem& item) {
  const Operation* operation = operationOf(item.as<SelectionPart>().activated);
  if (!operation) return GlLogAdd("( )", GlTtyTokenKind::word, &item);
  GlLogAdd(StrUpperDup(operation->word), GlTtyTokenKind::word, &item);
  if (!operation->takesObjects) return;
  for (GlItem* objects = objectItem(item); objects; objects = GlTtyNextOffered(objects))
    if (GlKind(*objects).log) GlKind(*objects).log(*objects);
}

// What the List operation left to be shown.
void showListed() {
  const GlCbkPending& pending = GlPending();
  if (pending.showThese.empty()) return;
  const std::vector<char> marks(pending.showSelect.begin(), pending.showSelect.end());
  GlOutQueue("Available values (selected values are shown in parentheses):\n");
  GlTtyShowNoMatch({}, GlTtyMatchLabel(pending.showThese, {}, true, marks));
  GlOutFlush(channelNormal);
}

} // namespace

// Unlike operationNamed this insists on the exact spelling: "Include" gives 4, "INCLUDE" gives 0.
// That keeps a button with a merely similar label from being taken for an operation.
int GlSelOpLookup(std::string_view word) {
  const Operation* operation = operationNamed(word);
  return operation && operation->word == word ? operation->code : 0;
}

// Rebuilds the words from scratch, since the conditions of the buttons can change between inputs.
// Indexes and references into the old list are worthless after a call.
void GlSelCommandList(GlItem& item) {
  StrList& words = item.as<SelectionPart>().operations;
  words.clear();
  for (const auto& child : item.children) {
    // The operation buttons must stand first among the children; the first other child ends the
    // search, so a button behind it would not be offered.
    if (child->type != GlItemType::PushButton || GlSelOpLookup(child->labelText()) == 0) break;
    const bool valid = !child->validate || child->validState == GlValid;
    if (!child->obsolete && valid && GlItemIfStateOk(*child) && GlItemIfAppStateOk(*child) && GlItemIfFlagOk(*child))
      words.push_back(child->labelText());
  }
}

bool GlSelIsOpen(const GlItem* selection) {
  return selection && selection->type == GlItemType::Selection && selection->as<SelectionPart>().open;
}

// Presses the button of the current operation and tidies up after it. On failure within
// parentheses the operation's words are dropped from the journal, while earlier operations stay.
// In every case where a button was pressed, current returns to 0 so that the next word begins a
// new operation.
int GlSelActivate(GlItem& item) {
  SelectionPart& selection = item.as<SelectionPart>();
  const Operation* operation = operationOf(selection.current);
  GlItem* button = operation ? buttonOf(item, *operation) : nullptr;
  // Nothing to press, because no operation is under way or it has no button here, counts as
  // success and leaves the state alone.
  if (!button) return GlCbkDone;
  const int status = GlItemActivate(GlCaller::lineMode, *button);
  if (status == GlCbkDone) {
    const bool lists = operation->code == listCode;
    if (lists)
      showListed();
    else
      selection.done = true;
    // A list changes nothing: among other operations it is left out, alone the whole command is.
    if (lists && selection.open)
      GlLogDropTo(selection.operation);
    else
      item.noLog = button->noLog;
  } else if (selection.open) {
    GlLogDropTo(selection.operation);
  }
  selection.current = 0;
  // After Only or Clear further objects are meant to be added: in "( ONLY A1 CLEAR B2", B2 is
  // included. Keeping Only as the default would make each new object replace the ones before it.
  if (operation->word == "Only" || operation->word == "Clear") selection.byDefault = includeCode;
  // Without parentheses the command ends here, so this also wipes the default set just above.
  if (!selection.open) reset(item);
  GlSelCommandList(item);
  return status;
}

// The same rows as in line mode, but with the words spelled as on the buttons and without the
// remark about the default action.
void GlSelButtonHelp(GlItem& selection) {
  GlSelCommandList(selection);
  for (const std::string& word : selection.as<SelectionPart>().operations)
    helpOnOperation(*operationNamed(word), false);
}

// Keeps the pressed operation for log. A button with some other label stores 0, and buttons
// outside a Selection are ignored.
void GlSelRecordButton(GlItem& button) {
  if (button.parent && button.parent->type == GlItemType::Selection)
    button.parent->as<SelectionPart>().activated = GlSelOpLookup(button.labelText());
}

// A copy starts with clean line mode state, so that a selection half typed in the original is not
// carried on in the copy.
const GlItemKind kindSelection = {
    .name = "Selection",
    .canBeMade = true,
    .init = init,
    .common = GlAttrSet({ActTxt, CbkAcc, CbkHlp, CbkUpd, HelpKey, Ident, IfAppState, IfFlag, IfState, Init,
                         JnlNewline, Nolog, PosLab, Prompt, Validate, ValidState}),
    .set = set,
    .get = GlGetFields<fields>,
    .copy = [](const GlItem&, GlItem& to) { reset(to); },
    .input = input,
    .valueList = valueList,
    .help = help,
    .promptText = promptText,
    .acceptedWords = acceptedWords,
    .log = log,
};
