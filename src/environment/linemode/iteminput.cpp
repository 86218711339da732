/*
 * Takes one word of line mode at the current item and works out what follows from it.
 * GlTtyMenuItemInput first asks GlTtyDefault whether an empty or ":" answer has anything to take,
 * then either matches the word against child labels or hands it to the item's kind. Choice boxes
 * may hold children without a word of their own, so the word is also tried on the items behind
 * those. GlTtyNextItem finds the item to ask next, using the same test of what is offered as the
 * prompts and lists. Messages are queued along the way and shown or dropped once the outcome is
 * known.
 */
#include "environment/linemode/iteminput.h"

#include "base/output.h"
#include "base/text.h"
#include "environment/callbacks.h"
#include "environment/help/help.h"
#include "environment/items/valuekind.h"
#include "environment/linemode/commandstack.h"
#include "environment/linemode/interpreter.h"
#include "environment/linemode/journal.h"
#include "environment/linemode/tokens.h"
#include "environment/outcome.h"

#include <algorithm>
#include <functional>

namespace {

// Above 0 while a word is tried on one item after the other: their messages stay queued until it is clear whether one
// of them takes it.
int trials = 0;

// Tells GlTtyOffered whether the parent lists its children as commands. RadioBox and OptionMenu
// count here just when `select` is set, although GlTtyIsMenuLike accepts them without it.
bool presentsMenu(const GlItem* item) {
  return item && (item->select || item->type == GlItemType::Fixedmenu || item->type == GlItemType::MenuBar ||
                  item->type == GlItemType::PullDown);
}

// The choices of a RadioBox or OptionMenu that have no word of their own: what they hold is offered in their place.
std::vector<GlItem*> transparentChoices(const GlItem& box) {
  // Stays empty for an item that is not a choice box, so callers loop over the result without
  // testing the type first.
  std::vector<GlItem*> choices;
  if (GlItemIsChoiceBox(box))
    for (const auto& child : box.children)
      if (GlItemIsTransparent(*child) && GlTtyOffered(child.get())) choices.push_back(child.get());
  return choices;
}

// The child that ":" chooses at a menu; a transparent one too.
GlItem* defaultChild(GlItem& item) {
  // The chosen child goes before the default given by label. With `lastAsDef`, a chosen child that
  // is hidden now gives way to the first offered one, which also serves when no label matches.
  // With `appDef` alone a hidden choice is not replaced, and the last line turns it into nullptr.
  GlItem* child = item.appDef || item.lastAsDef ? GlItemChosen(item) : nullptr;
  if (item.lastAsDef && child && !GlTtyOffered(child)) child = GlTtyFirstOffered(&item);
  if (!child && !item.defaults.empty()) child = GlItemFindByLabel(item, item.defaults.front(), true);
  if (!child && item.lastAsDef) child = GlTtyFirstOffered(&item);
  return GlTtyOffered(child) ? child : nullptr;
}

// What stands for a transparent choice: the item in it that takes input.
GlItem* behindTransparent(GlItem& choice) {
  // GlTtyNextItem can walk on to a sibling or to the accept button of the dialog. Such an item
  // lies outside the choice and must not lend it a default, so it is dropped. The choice itself is
  // valid, since one with `select` waits for its own input.
  GlItem* next = GlTtyNextItem(&choice);
  return next == &choice || GlItemIsBelow(next, &choice) ? next : nullptr;
}

// Last step of each choice by label or default. The token's raw text becomes the journal form of
// the chosen label, in place of an abbreviation or ":". A DialogBox that is already on the command
// stack gives `error` instead of `chosen`, so that it is not entered again inside itself.
GlItemInput choose(GlItem& item, GlItem* child, GlTtyToken& token) {
  if (!child) return {GlTtyResult::doneHere, &item};
  GlMenuItemSetAttrib(item, GlAttr::Choice, child);
  token.raw = GlJnlLabel(child->labelText());
  const bool recursive = child->type == GlItemType::DialogBox && GlItemOnStack(child);
  return {recursive ? GlTtyResult::error : GlTtyResult::chosen, child};
}

// The default may be the word that ends a loop, which completes the item without choosing a child.
// It may also come from an item behind a transparent choice. Then no label here need match, and
// the refusal leads the caller on to tryTransparent.
GlItemInput chooseDefault(GlItem& item, GlTtyToken& token) {
  const std::string text = GlTtyDefault(item).value_or("");
  if (!item.loop.empty() && text == GlTtyLabelWord(item.loop)) return {GlTtyResult::doneHere, &item};
  if (GlItem* child = GlItemFindByLabel(item, text)) return choose(item, child, token);
  return GlWordRefused(item, "Default value: " + text + " is not valid at: " + item.labelText() + "\n");
}

// Why a typed ":" finds no default, where that is a mistake: at a list with nothing selected, and at a menu whose
// default is hidden now. Elsewhere the prompt just comes again: no text.
std::string noDefaultText(GlItem& item) {
  if (item.type == GlItemType::MListBox) return "There is no default.\n";
  if (!GlTtyIsMenuLike(item)) return "";
  // GlTtyDefault has found nothing before this is called, and it does find a word for a default
  // child with its own label. A child found here is therefore a transparent one, and the reason
  // has to come from the item behind it.
  if (GlItem* child = defaultChild(item)) {
    GlItem* behind = behindTransparent(*child);
    return behind ? noDefaultText(*behind) : "";
  }
  if (item.defaults.empty()) return "";
  return "Default value: " + item.defaults.front() + " is not valid at: " + item.labelText() + "\n";
}

GlItemInput chooseByLabel(GlItem& item, GlTtyToken& token) {
  const std::string typed = token.raw.value_or("");
  const std::string word = token.value.value_or(typed);
  // No patterns: "*" at a choice means all values of the list behind it.
  const StrList labels = GlTtyChildLabels(item);
  // Both failure values must be handled before `found` serves as an index. The index leads back to
  // the full label, so with PRINT as the one label that fits, PRI looks up the child by "PRINT".
  const int found = StrVecFindAbbrev(labels, word);
  if (found == nameAmbiguous) return GlWordRefused(item, "Ambiguous input: " + word + "\n");
  if (found == nameUnknown) return GlWordRefused(item, "Input: " + typed + " does not match alternative list\n");
  return choose(item, GlItemFindByLabel(item, labels[static_cast<size_t>(found)]), token);
}

// Gives the word to the items that stand behind transparent choices, until one takes it.
GlItemInput tryTransparent(GlItem& box, GlTtyToken& token, const GlItemInput& refused) {
  // For a default, the default choice moves to the front and the others keep their order: with
  // choices A, B, C and default C, the order tried is C, A, B.
  std::vector<GlItem*> choices = transparentChoices(box);
  const bool takesDefault = GlIsDefaultToken(token);
  if (takesDefault) {
    GlItem* first = defaultChild(box);
    std::stable_partition(choices.begin(), choices.end(), [&](GlItem* choice) { return choice == first; });
  }
  for (GlItem* choice : choices) {
    GlItem* next = GlTtyNextItem(choice);
    // Trying the box itself would lead straight back into this function with the same word,
    // without end.
    if (!next || next == &box) continue;
    // Each attempt works on its own copy, because an item may change the token before it refuses.
    // The copy that was accepted replaces the caller's token below.
    GlTtyToken copy = token;
    // A counter and not a flag: the item tried may be a choice box that starts trials of its own,
    // and the end of those must not end the outer one.
    ++trials;
    const GlItemInput result = GlTtyMenuItemInput(*next, copy);
    --trials;
    // For a default, `more` means that this item has none, so the search goes on. For other words
    // `more` is an answer and ends it.
    if (GlTtyRefuses(result.result) || (takesDefault && result.result == GlTtyResult::more)) continue;
    // The box switches to this choice after the word has been taken, so refused attempts leave its
    // selection as it was.
    GlMenuItemSetAttrib(box, GlAttr::Choice, choice);
    token = std::move(copy);
    return result;
  }
  // The caller's own refusal comes back, not that of the last item tried.
  return refused;
}

// Lists the labels or values, then does the same for the items behind transparent choices. A
// nested list, or one inside a Selection, opens with "or" and omits the closing blank line, so
// that the parts read as one list.
void showChoices(GlItem& item, std::optional<std::string_view> pattern, bool nested) {
  const bool inSelection = item.type != GlItemType::Selection && GlItemSelection(&item);
  GlOutQueue(nested || inSelection ? "  or\n" : "\n");
  if (GlTtyIsMenuLike(item)) {
    GlTtyShowNoMatch(pattern, GlTtyChildLabels(item, pattern));
    for (GlItem* choice : transparentChoices(item))
      if (GlItem* next = GlTtyNextItem(choice)) showChoices(*next, pattern, true);
  } else if (GlKind(item).valueList) {
    GlKind(item).valueList(item, pattern);
  }
  if (!item.loop.empty()) GlOutQueue("  or\n     END\n");
  if (!nested && !inSelection) GlOutQueueBlank();
}

// With a pattern, list-like items explain their matching values themselves, and other items give
// the help of each child whose label matches. `selectingShown` is passed by reference through the
// recursion, so the general text on selecting appears at most once per request.
void itemHelp(GlItem& item, std::optional<std::string_view> pattern, bool& selectingShown) {
  const GlItemKind& kind = GlKind(item);
  if (pattern) {
    switch (item.type) {
    case GlItemType::ListBox:
    case GlItemType::MListBox:
    case GlItemType::PFListBox:
    case GlItemType::Selection:
    case GlItemType::TextEdit:
      if (kind.help) kind.help(item, pattern);
      return;
    default: break;
    }
    for (const std::string& label : GlTtyChildLabels(item, pattern))
      if (GlItem* child = GlItemFindByLabel(item, label)) itemHelp(*child, {}, selectingShown);
    return;
  }
  if (GlCbkHelp(GlCaller::lineMode, item) == GlCbkExit) return; // the help file has said it all
  if (!GlTtyIsMenuLike(item)) {
    if (kind.help) kind.help(item, {});
  } else if (!selectingShown && GlTtyFirstOffered(&item)) {
    selectingShown = true;
    GlHelpSelecting(false);
  }
  for (GlItem* choice : transparentChoices(item))
    if (GlItem* next = GlTtyNextItem(choice)) itemHelp(*next, {}, selectingShown);
}

// Every button that belongs to the dialog itself, in order.
void eachButton(GlItem& within, const std::function<void(GlItem&)>& visit) {
  // Nested dialogs and Selections are skipped with all they contain, since their buttons do not
  // complete this dialog. A button is visited before its own children.
  for (const auto& child : within.children) {
    if (GlItemIsDialog(*child) || child->type == GlItemType::Selection) continue;
    if (child->type == GlItemType::PushButton) visit(*child);
    eachButton(*child, visit);
  }
}

// The button that completes the dialog: the one that Return presses, else the one with the shortest action text.
GlItem* acceptButton(GlItem& dialog, const GlItem* except) {
  // The first visible Return button wins, even without action text. Otherwise the shortest action
  // text decides, and a tie keeps the earlier button: lengths 12, 5, 5 give the second. `except`
  // is the item just finished. If no button other than that is left, the result is nullptr and the
  // command is complete.
  GlItem* pressed = nullptr;
  GlItem* shortest = nullptr;
  size_t length = 0;
  eachButton(dialog, [&](GlItem& button) {
    if (!GlItemIsVisible(&button)) return;
    if (!pressed && button.as<ButtonPart>().isReturn) pressed = &button;
    if (button.cbkAcc.empty() || button.line || button.graphics) return;
    const size_t size = GlActionTextOf(button, "+Acc").size();
    if (!shortest || size < length) {
      shortest = &button;
      length = size;
    }
  });
  if (pressed && pressed != except) return pressed;
  return shortest != except ? shortest : nullptr;
}

} // namespace

// Decides the path of a word in GlTtyMenuItemInput: by label where this is true, to the kind's
// input function where it is false. Dialogs and buttons are menus just while `select` is set, and
// a Label needs `line` as well.
bool GlTtyIsMenuLike(const GlItem& item) {
  switch (item.type) {
  case GlItemType::Fixedmenu:
  case GlItemType::MenuBar:
  case GlItemType::OptionMenu:
  case GlItemType::PullDown:
  case GlItemType::RadioBox: return true;
  case GlItemType::AttDialogBox:
  case GlItemType::DialogBox:
  case GlItemType::OptionButton:
  case GlItemType::RadioButton: return item.select;
  case GlItemType::Label: return item.select && item.line;
  default: return false;
  }
}

bool GlTtyOffered(const GlItem* item) {
  if (!item || item->type == GlItemType::Separator || item->type == GlItemType::FinalButtons) return false;
  if (!GlItemIsVisible(item)) return false;
  const bool inMenu = presentsMenu(item->parent);
  switch (item->type) {
  case GlItemType::DialogBox: return !item->graphics;
  case GlItemType::Label: return item->line && (item->select || inMenu);
  case GlItemType::PushButton:
    // Inside a dialog, a push button is offered just where its parent presents a menu, and not if
    // it is labelled OK or Apply. In an ordinary dialog GlTtyNextItem reaches buttons by its own
    // later steps instead.
    if (GlItemDialogOrAtt(item->parent)) {
      const std::string_view label = trim(item->labelText());
      return label != "OK" && label != "Apply" && (item->line || !item->graphics) && inMenu;
    }
    [[fallthrough]];
  case GlItemType::MenuButton:
  case GlItemType::PullDown: return !item->graphics && inMenu;
  default: return true;
  }
}

GlItem* GlTtyFirstOffered(const GlItem* item) {
  if (item)
    for (const auto& child : item->children)
      if (GlTtyOffered(child.get())) return child.get();
  return nullptr;
}

GlItem* GlTtyNextOffered(const GlItem* item) {
  // One alternative has been taken, so its siblings must not be asked for as well.
  if (!item || !item->parent || GlItemIsChoiceBox(*item->parent) || item->parent->select) return nullptr;
  GlItem* next = GlItemNextSibling(item);
  while (next && !GlTtyOffered(next)) next = GlItemNextSibling(next);
  return next;
}

// The order of the steps is the order of the prompts: the item's own choice, its children, later
// siblings on each level up to the dialog, buttons that open a further dialog, and last the accept
// button. Outside a dialog just the children count, so a finished menu command does not run on
// into its neighbours.
GlItem* GlTtyNextItem(GlItem* item) {
  if (!item) return nullptr;
  GlItem* dialog = GlItemDialogOrAtt(item);
  if (!dialog) return GlTtyFirstOffered(item);

  // Such an item returns itself, because a child must be chosen in it before anything below can be
  // asked.
  if (item->select &&
      (GlItemIsDialog(*item) || item->type == GlItemType::OptionButton || item->type == GlItemType::RadioButton))
    return item;
  // A Selection gets its turn again after its last child, through the loop below. Descending from
  // it here would return to the first child and go round forever.
  if (item->type != GlItemType::Selection)
    if (GlItem* child = GlTtyFirstOffered(item)) return child;
  // The climb relies on `dialog` being the item itself or one of its ancestors; it stops there, so
  // siblings of the dialog are not considered.
  for (GlItem* at = item; at != dialog; at = at->parent) {
    if (GlItem* next = GlTtyNextOffered(at)) return next;
    if (at->parent->type == GlItemType::Selection) return at->parent;
  }
  // The search starts at the dialog rather than at the item, so a button that stands before the
  // item is found too.
  for (GlItem* at = GlItemNextEntry(dialog); at && at != dialog; at = GlItemNextEntry(at)) {
    if (at->type != GlItemType::PushButton || at->line || at->children.empty()) continue;
    const GlItem* child = at->children.front().get();
    if (GlItemIsDialog(*child) && GlItemIsVisible(child)) return at;
  }
  return acceptButton(*dialog, item);
}

// An empty optional means that Return or ":" has nothing to take, and GlTtyMenuItemInput relies on
// that. A menu answers with a label word, or with the default behind a transparent child.
std::optional<std::string> GlTtyDefault(GlItem& item) {
  const GlItemKind& kind = GlKind(item);
  if (GlTtyIsMenuLike(item)) {
    GlItem* child = defaultChild(item);
    if (!child) return {};
    if (GlItemIsTransparent(*child)) {
      GlItem* behind = behindTransparent(*child);
      return behind ? GlTtyDefault(*behind) : std::nullopt;
    }
    // A button without `line` goes by the label of its first child, not by its own.
    if (child->type == GlItemType::PushButton && !child->line && !child->children.empty())
      child = child->children.front().get();
    return GlTtyLabelWord(child->labelText());
  }
  std::optional<std::string> text;
  if (item.type == GlItemType::Selection) {
    if (!item.defaults.empty()) return item.defaults.front();
    GlItem* child = GlTtyFirstOffered(&item);
    return child ? GlTtyDefault(*child) : std::nullopt;
  }
  // A kind with its own function decides alone: when it returns nothing, the item's `defaults` are
  // not consulted.
  if (kind.defaultText) {
    text = kind.defaultText(item);
  } else {
    if (item.appDef || item.lastAsDef) text = GlItemValueText(item);
    if (!text && !item.defaults.empty()) text = item.defaults.front();
  }
  if (text && item.type == GlItemType::ToggleButton) text = GlTtyLabelWord(*text);
  // Empty text counts as no default, so Return brings the prompt again instead of entering an
  // empty value.
  return text && !text->empty() ? text : std::nullopt;
}

std::optional<std::string> GlTtyPromptText(GlItem& item) {
  if (GlKind(item).promptText)
    if (std::optional<std::string> text = GlKind(item).promptText(item)) return text;
  return item.promptText().empty() ? std::nullopt : std::optional(item.promptText());
}

// Without `operations`, a ListBox still gives its accepted words, while an MListBox gives its
// plain values, and those just while no group is being entered. Other items with a value then give
// nothing.
StrList GlTtyChoiceList(GlItem& item, bool operations) {
  if (!GlTtyIsMenuLike(item)) {
    StrList words = GlKind(item).acceptedWords ? GlKind(item).acceptedWords(item) : StrList();
    if (operations || item.type == GlItemType::ListBox) return words;
    const auto* box = std::get_if<MListBoxPart>(&item.part);
    return box && box->group.state == GroupInput::none ? box->list.values : StrList();
  }
  StrList words = GlTtyChildLabels(item);
  for (GlItem* choice : transparentChoices(item)) {
    StrList more;
    // A choice with `select` is itself the menu to answer, so its labels are added directly;
    // otherwise the words come from the next item that takes input.
    if (choice->select)
      more = GlTtyChildLabels(*choice);
    else if (GlItem* next = GlTtyNextItem(choice))
      more = GlTtyChoiceList(*next, operations);
    words.insert(words.end(), more.begin(), more.end());
  }
  return words;
}

GlItemInput GlTtyMenuItemInput(GlItem& item, GlTtyToken& token) {
  const bool takesDefault = GlIsDefaultToken(token);
  const bool menuLike = GlTtyIsMenuLike(item);

  GlItemInput result{GlTtyResult::error, &item};
  if (takesDefault && !GlTtyDefault(item)) {
    // A bare Return without a default quietly repeats the prompt, whereas a typed ":" may deserve
    // a reason. In a trial this `more` tells tryTransparent to go on to the next choice.
    const bool typed = token.raw && token.kind == GlTtyTokenKind::accept; // not just Return
    const std::string why = typed ? noDefaultText(item) : "";
    if (why.empty()) return {GlTtyResult::more, &item};
    GlOutQueue(why);
  } else if (!menuLike) {
    if (GlKind(item).input) {
      result = GlKind(item).input(item, token);
      if (!result.item) result.item = &item;
    } else {
      GlOutQueue("Illegal MenuItem type: " + std::to_string(static_cast<int>(item.type)) +
                 " used in GlTtyMenuItemInput\n");
    }
  } else {
    if (GlIsAbortToken(token)) return {GlTtyResult::more, &item};
    // A text in quotes is a value rather than a label: 'DUMP' may name a spectrum.
    const bool valueFirst = token.kind == GlTtyTokenKind::quoted;
    // The initial `error` serves as the refusal here, and it also makes the label step run for
    // unquoted words. A quoted word thus tries values and then labels, any other word labels and
    // then values. Typing 5 at a box without such a label still reaches a number field behind a
    // transparent choice.
    if (valueFirst) result = tryTransparent(item, token, result);
    if (GlTtyRefuses(result.result)) result = takesDefault ? chooseDefault(item, token) : chooseByLabel(item, token);
    if (GlTtyRefuses(result.result) && !valueFirst) result = tryTransparent(item, token, result);
  }
  // Inside a trial the queue is left alone, because a later choice may yet take the word. The
  // outermost call settles it: a refusal shows what has gathered, and success drops the complaints
  // of the attempts that failed on the way.
  if (trials > 0) return result;
  if (GlTtyRefuses(result.result))
    GlOutFlush(GlScriptLine::channel());
  else
    GlOutQueueClear();
  return result;
}

void GlTtyShowChoices(GlItem& item, std::optional<std::string_view> pattern) {
  showChoices(item, pattern, false);
  GlOutFlush(channelNormal);
}

void GlTtyItemHelp(GlItem& item, std::optional<std::string_view> pattern) {
  bool selectingShown = false;
  itemHelp(item, pattern, selectingShown);
  GlOutFlush(channelNormal);
}
