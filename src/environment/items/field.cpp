// field.cpp
//
// Input fields take one value, text editors several lines.
//
//     Count? /3/ 2.5
//     Count: 2.5 is not a whole number.
//
// The value is kept as text, as the user gave it; only on its way to the data buffer it becomes a number.

#include "environment/items/fields.h"

#include "base/numbers.h"
#include "base/output.h"
#include "base/text.h"
#include "environment/buffer/values.h"
#include "environment/help/help.h"
#include "environment/items/kinds.h"
#include "environment/items/valuekind.h"
#include "environment/linemode/iteminput.h"
#include "environment/linemode/journal.h"
#include "environment/menu/lists.h"

#include <algorithm>
#include <array>
#include <cfloat>

namespace {

using enum GlAttr;

// Holds what is particular to the two kinds of items that take typed values, gathered in the two
// GlItemKind tables at the end. A word from line mode goes through the input function of its kind,
// which changes the value in the item's part, sets the token's raw text where another word is to
// stand for it, and answers whether it was taken. A field's text passes GlFieldSetText before
// GlFieldTakeValue stores it; a text editor keeps its place between words in open, current and
// linesBefore. Separate functions carry the values to and from the data buffer under the item's
// key.
struct TypeWords {
  std::string_view expected; // in "?" and prompts for a value
  std::string_view refused;  // "%s is not a ..."
  bool hasLength;
  std::string_view heading; // of the help
  std::vector<std::string_view> help;
};

// GlFieldHelp cuts this line at the first $ where expressions are not to be shown, so the plain
// numbers must stand before it.
constexpr std::string_view numberExamples = "Examples:     1000    1.055    2.1e-3    $ exp(3.2)*4.2 $";

// The rows stand in the order of GlFieldType, whose values count from 1: Integer finds row 0 and
// Text row 6. A new type needs its row at the same place, and the value 0 must not get here.
const TypeWords& typeWords(GlFieldType type) {
  static const std::array<TypeWords, 7> words = {
      {{"<WHOLE NUMBER>",
        "whole number",
        false,
        "Input of a whole number",
        {"A whole number can be entered in any format, as long as it transforms",
         "to a whole number. Programming expressions can also be used.",
         "Examples:    1000    1.0    2.1e3    $ 2.0**15 $"}},
       {"<NUMERICAL VALUE>",
        "numerical value",
        false,
        "Single precision numerical input",
        {"A single precision numerical value can be entered in free format.",
         "Programming expressions can also be used.", numberExamples}},
       {"<NUMERICAL VALUE>",
        "numerical value",
        false,
        "Double precision numerical input",
        {"A double precision numerical value can be entered in free format.",
         "Programming expressions can also be used.", numberExamples}},
       {"<NAME>",
        "name",
        true,
        "Input of a name",
        {"A name must start with a letter or digit (a-zA-Z0-9) and other",
         "characters must be letters (a-zA-Z), underscores (_), hyphens (-)", "or digits (0-9)."}},
       {"<FILE NAME>",
        "file name",
        true,
        "Input of a file name",
        {"A file name cannot contain any embedded blank space or tab character"}},
       {"<DIRECTORY NAME>",
        "directory name",
        true,
        "Input of a directory name",
        {"A file name cannot contain any embedded blank space or tab character"}},
       {"<TEXT>",
        "text",
        true,
        "Text input",
        {"A text must be enclosed in '' if it contains blank(s) or special", "characters."}}}};
  return words[static_cast<size_t>(type) - 1];
}

// Rests on the order of the enumerators: the number types come first and Double is the last of
// them.
bool isNumber(GlFieldType type) { return type <= GlFieldType::Double; }

// " >= 1.0 and < 9.0"
std::string boundsText(const GlBounds& bounds) {
  std::string text;
  if (bounds.empty()) return text;
  // A field has one pair of limits, the first element; checkBounds in item.cpp judges by the same
  // one. With both sides open the text stays empty, and callers can append it without asking.
  const GlBound& bound = bounds.front();
  const bool lower = bound.lower != GlBound::Lower::open;
  const bool upper = bound.upper != GlBound::Upper::open;
  if (lower) text += (bound.lower == GlBound::Lower::above ? " > " : " >= ") + DoubleToText(bound.low);
  if (lower && upper) text += " and";
  if (upper) text += (bound.upper == GlBound::Upper::below ? " < " : " <= ") + DoubleToText(bound.high);
  return text;
}

// A name of length 8 gives "<NAME> not longer than 8 characters." after the indent. Numbers have
// no length but may have bounds, which fieldFields accepts for them alone, so the two endings do
// not meet.
std::string expectedInput(const FieldPart& field) {
  const TypeWords& words = typeWords(field.type);
  std::string line = "     " + std::string(words.expected);
  if (words.hasLength) line += " not longer than " + integerText(field.length) + " characters";
  return line + boundsText(field.bounds) + ".\n";
}

// The values of a list that a field's new value must not repeat.
const StrList* forbiddenValues(const std::string& listName) {
  // The result points into the list item itself and lives no longer than that. A name without a
  // list gives nullptr, which callers take as nothing forbidden.
  const GlItem* list = GlListFind(listName);
  return list ? &list->as<DefineListPart>().values : nullptr;
}

bool repeats(const StrList& values, std::string_view text, GlFieldType type) {
  const auto any = [](const std::vector<bool>& flags) {
    return std::find(flags.begin(), flags.end(), true) != flags.end();
  };
  // The comparison goes by the type of the field, so that numbers are compared as numbers of their
  // precision and not by their spelling. File names, directory names and texts are looked up with
  // case ignored, where an index of 0 or more is a match.
  switch (type) {
  case GlFieldType::Integer:
  case GlFieldType::Name: return any(StrVecWildFlags(values, text));
  case GlFieldType::Real: return any(RealVecEqualFlags(values, text));
  case GlFieldType::Double: return any(DblVecEqualFlags(values, text));
  default: return StrVecIndexNoCase(values, text) >= 0;
  }
}

// --- the table of the input field

void fieldInit(GlItem& item, GlFieldType type) {
  // The part must be replaced first: as<FieldPart>() on the next line needs it to be there. What
  // the item held in its part before is gone.
  item.part = FieldPart{};
  item.as<FieldPart>().type = type;
}

// One switch serves both directions: GlSetFields and GlGetFields each pass their own use, which
// stores into the member or reads it. False means that an input field does not have the attribute;
// Bounds is refused that way for names and texts.
constexpr auto fieldFields = [](auto& item, GlAttr attribute, auto use) {
  auto& field = item.template as<FieldPart>();
  switch (attribute) {
  case Bounds: return isNumber(field.type) && use(field.bounds);
  case Length: return use(field.length);
  case NotFromList: return use(field.notFromList);
  case PosInp: return use(field.posInp);
  case TopLabel: return use(field.topLabel);
  case Type: return use(field.fileTypes); // of a file dialog; the type of the field itself is fixed
  case UpperCase: return use(field.upperCase);
  case Value: return use(field.value);
  case Width: return use(field.width);
  default: return false;
  }
};

// Further names of lists are added to those that are there.
bool fieldSet(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  StrList& names = item.as<FieldPart>().notFromList;
  // The old names are copied before the set, which puts the new ones in their place. With A there
  // and B given, the field holds B after the set and A, B after the insert. The old ones go in
  // front because the codes of GlFieldSetText count positions: A stays -101 and B becomes -102.
  StrList before = attribute == NotFromList ? names : StrList();
  const bool taken = GlSetFields<fieldFields>(item, attribute, value);
  if (!before.empty() && taken) names.insert(names.begin(), before.begin(), before.end());
  return taken;
}

// GlMenuItemCopy has copied the whole part by now, with type, value and bounds. The top label is
// the one thing that the copy does not take over.
void fieldCopied(const GlItem&, GlItem& to) { to.as<FieldPart>().topLabel.clear(); }

void FieldItemtoAi(GlItem& item) {
  const FieldPart& field = item.as<FieldPart>();
  if (!field.value) {
    // A field without a value makes its key undefined, so the buffer does not go on holding what
    // an earlier use stored there.
    GlAiSetUndefined(item.key());
  } else if (GlAiPutValFromText(field.type, item.key(), *field.value) != XsStatus::ok) {
    // A text that cannot be converted leaves the key undefined too, before the failure is
    // reported, so that it does not pass for a value.
    GlAiSetUndefined(item.key());
    GlConverterError("FieldItemtoAi", true);
  }
}

void FieldAiToItem(GlItem& item) {
  FieldPart& field = item.as<FieldPart>();
  XsValue<std::string> read = GlAiGetValAsText(item.key(), field.type, GlDigits::exact);
  // Nothing in the buffer empties the field, and with AppDef its default as well, since that
  // follows what the program gives.
  if (read.missing()) {
    field.value.reset();
    if (item.appDef) item.defaults.clear();
  } else if (read) {
    // Numbers and names lose the blanks around them; in file names, directory names and texts
    // blanks may belong to the value and stay.
    std::string text = field.type <= GlFieldType::Name ? std::string(trim(read.value)) : read.value;
    GlFieldTakeValue(item, text);
    // Taken from the field and not from text, because GlFieldTakeValue may have changed it to
    // upper case: with UpperCase, bow gives the default BOW.
    if (item.appDef) item.defaults = {*field.value};
  } else if (read.status != XsStatus::noMemory) {
    GlConverterError("FieldAiToItem", true);
  }
}

GlItemInput fieldInput(GlItem& item, GlTtyToken& token) {
  FieldPart& field = item.as<FieldPart>();
  // An abort is taken without touching the value, so the field keeps what it had.
  if (GlIsAbortToken(token)) return {GlTtyResult::taken, &item};

  if (GlIsDefaultToken(token)) {
    std::optional<std::string> shown = GlTtyDefault(item);
    if (!shown) return GlNothingTaken(item, token);
    field.value = std::move(shown);
    // The token now carries the value that the default stood for. What is recorded then names the
    // value itself and does not depend on what the default will be another time.
    token.raw = GlJnlQuote(*field.value, &item);
    return {GlTtyResult::taken, &item};
  }

  std::string typed = GlTokenTyped(token);
  if (!GlIsValueToken(token)) {
    // The token itself is of the wrong kind, so there is no text to check and the message quotes
    // the word as typed. Text fields get no message here.
    if (field.type != GlFieldType::Text) GlFieldError(item, typed, kFieldWrongType);
    return {GlTtyResult::error, &item};
  }

  std::string text = GlTokenText(token);
  int check = GlFieldSetText(item, text);
  const bool cut = check == kFieldTooLong;
  // GlFieldError shortens text itself, to at most the field's length. The second check is needed
  // because the length is judged before the lists: with length 8, ABCDEFGHIJ is first only too
  // long, and ABCDEFGH may turn out to be a forbidden value. The flush shows the cut before any
  // further message.
  if (cut) {
    GlFieldError(item, text, check);
    GlOutFlush(channelNormal);
    check = GlFieldSetText(item, text);
  }
  if (check != kFieldGood) {
    // After a cut the message quotes what was left of the text, since that is what was refused;
    // otherwise it quotes the word as typed.
    GlFieldError(item, cut ? text : typed, check);
    // Out of bounds or in a list, the text was of the right type but is not allowed. A wrong type
    // or a missing text is an error in the word itself. The lists give codes from -101 down, hence
    // the plain less-than.
    const bool understood = check == kFieldTooSmall || check == kFieldTooLarge || check < kFieldInList;
    return {understood ? GlTtyResult::notAllowed : GlTtyResult::error, &item};
  }
  GlFieldTakeValue(item, text);
  // A cut value is written anew from the field, already in upper case where that applies.
  // Otherwise the typed word is raised as it stands, which keeps its quotes.
  if (cut) {
    token.raw = GlJnlQuote(*field.value, &item);
  } else if (field.upperCase) {
    token.raw = StrUpperDup(typed);
  }
  return {GlTtyResult::taken, &item};
}

void fieldValueList(GlItem& item, std::optional<std::string_view>) {
  GlOutQueue(expectedInput(item.as<FieldPart>()));
}

void fieldHelp(GlItem& item, std::optional<std::string_view>) { GlFieldHelp(item, true, true); }

void fieldLog(GlItem& item) {
  const FieldPart& field = item.as<FieldPart>();
  // A number without a value is logged as the word that accepts the default, because an empty text
  // is not a number. The other types log the empty text.
  if (field.value || !isNumber(field.type)) {
    GlLogValue(field.value.value_or(""), &item);
  } else {
    GlLogAdd(":", GlTtyTokenKind::accept, &item);
  }
}

// --- the table of the text editor

void editInit(GlItem& item, GlFieldType) { item.part = TextEditPart{}; }

// The lines are not among the attributes. Asking an editor for its Value gives nothing, so
// GlItemValueText has no text for it.
constexpr auto editFields = [](auto& item, GlAttr attribute, auto use) {
  auto& edit = item.template as<TextEditPart>();
  switch (attribute) {
  case Height: return use(edit.height);
  case Length: return use(edit.length);
  case PosInp: return use(edit.posInp);
  case UpperCase: return use(edit.upperCase);
  case Width: return use(edit.width);
  default: return false;
  }
};

// Drops the saved lines, so an abort must put them back before it calls this.
void closeEdit(TextEditPart& edit) {
  edit.open = false;
  edit.current = 0;
  edit.linesBefore.clear();
}

// Saves the lines for an abort and goes back to the first one. The lines themselves stay: what is
// typed replaces them one by one, and ":" keeps the one it stands for.
void openEdit(TextEditPart& edit) {
  edit.open = true;
  edit.current = 0;
  edit.linesBefore = edit.lines;
}

// The original may be in the middle of an input. The copy gets the lines as they are at that
// moment, but starts closed.
void editCopied(const GlItem&, GlItem& to) { closeEdit(to.as<TextEditPart>()); }

void TextEditItemtoAi(GlItem& item) {
  const TextEditPart& edit = item.as<TextEditPart>();
  if (edit.lines.empty()) {
    GlAiSetUndefined(item.key());
  } else if (GlAiPutTvc(item.key(), edit.lines) != XsStatus::ok) {
    GlConverterError("TextEditItemtoAi", true);
  }
}

void TextEditAiToItem(GlItem& item) {
  TextEditPart& edit = item.as<TextEditPart>();
  XsValue<StrList> read = GlAiGetTvc(item.key());
  if (read) {
    edit.lines = std::move(read.value);
  } else if (read.missing()) {
    // A missing value empties the editor. When memory ran out, the lines stay as they were and no
    // message is given here.
    edit.lines.clear();
    if (item.appDef) item.defaults.clear();
  } else if (read.status != XsStatus::noMemory) {
    GlConverterError("TextEditAiToItem", true);
  }
}

// The word that ":" takes now: "(", the next line that is there, or ")".
std::string editNext(const GlItem& item) {
  // With the lines a and b, repeated ":" gives "(", a, b and ")", which goes through the text and
  // leaves it unchanged. The answer depends on open and current, so it changes with each word
  // taken.
  const TextEditPart& edit = item.as<TextEditPart>();
  if (!edit.open) return "(";
  return edit.current < edit.lines.size() ? GlJnlQuote(edit.lines[edit.current], &item) : ")";
}

GlItemInput editInput(GlItem& item, GlTtyToken& token) {
  TextEditPart& edit = item.as<TextEditPart>();
  const auto answer = [&](GlTtyResult result) { return GlItemInput{result, &item}; };

  if (GlIsDefaultToken(token)) {
    // Asked for before anything moves, since editNext answers for the present position and the
    // steps below change it.
    token.raw = editNext(item);
    // All lines have been passed, so ":" stands for the closing parenthesis. Nothing needs to be
    // cut off here, as current has reached the number of lines.
    if (edit.open && edit.current >= edit.lines.size()) {
      closeEdit(edit);
      return answer(GlTtyResult::taken);
    }
    if (edit.open) {
      edit.current++;
    } else {
      openEdit(edit);
    }
    return GlTakenAndMore(item, token);
  }
  if (GlIsAbortToken(token)) {
    // Only an open editor has saved lines. Without the test, an abort of a closed one would
    // replace its text by the empty linesBefore.
    if (edit.open) edit.lines = std::move(edit.linesBefore);
    closeEdit(edit);
    return answer(GlTtyResult::taken);
  }
  if (token.kind == GlTtyTokenKind::open) {
    // A second opening changes nothing. Opening again would save the half-typed lines as those to
    // go back to, and an abort could no longer restore the earlier text.
    if (edit.open) {
      GlOutput(channelNormal, "Repeated use of text input start ignored: (\n");
      return GlNothingTaken(item, token);
    }
    openEdit(edit);
    return GlTakenAndMore(item, token);
  }
  if (token.kind == GlTtyTokenKind::close) {
    if (edit.open) {
      // Old lines that were not reached are dropped: with a, b, c there and x, y typed, current is
      // 2 and x, y remain. Closing right after opening empties the text.
      edit.lines.resize(edit.current);
    } else {
      token.raw = "( )";
    }
    closeEdit(edit);
    return answer(GlTtyResult::taken);
  }
  if (!GlIsValueToken(token)) {
    GlOutQueue(GlTokenTyped(token) + " is not a proper text value\n");
    return answer(GlTtyResult::error);
  }

  std::string line = GlTokenText(token);
  if (edit.upperCase) {
    line = StrUpperDup(line);
    token.raw = StrUpperDup(GlTokenTyped(token));
  }
  // An open editor writes at its position and moves on; otherwise the text goes to the first line
  // and the input is over. With a, b there and current 1, x replaces b, and the next line is
  // appended because at is then 2, the number of lines.
  const size_t at = edit.open ? edit.current++ : 0;
  if (at < edit.lines.size()) {
    edit.lines[at] = line;
  } else {
    edit.lines.push_back(line);
  }
  return edit.open ? GlTakenAndMore(item, token) : answer(GlTtyResult::taken);
}

void editValueList(GlItem& item, std::optional<std::string_view>) {
  const int length = item.as<TextEditPart>().length;
  std::string line = "     <TEXT>";
  // A length of 0 or less sets no limit to be told.
  if (length > 0) line += " not longer than " + integerText(length) + " characters";
  GlOutQueue(line + ".\n");
}

void editHelp(GlItem&, std::optional<std::string_view>) {
  // The words are those of a text field, so a change to that row shows in the help of both kinds.
  // What is added here is the use of parentheses for several lines.
  const TypeWords& text = typeWords(GlFieldType::Text);
  GlHelpHeading(text.heading);
  for (std::string_view line : text.help) GlHelpLine(line);
  GlHelpLine();
  GlOutQueueBlank();
  GlHelpLine("If more than one line is input, the text input must be opened with");
  GlHelpLine("a left paranthesis: ( and closed with a right paranthesis: )");
  GlHelpHeading();
}

// The parentheses are written even for one line or none. Read back without them, each line would
// go to the first place and overwrite the one before; with them, the closing one also cuts the
// text to the lines logged, down to none.
void editLog(GlItem& item) {
  GlLogAdd("(", GlTtyTokenKind::open, &item);
  for (const std::string& line : item.as<TextEditPart>().lines) {
    GlLogAdd({}, GlTtyTokenKind::lineBreak, &item);
    GlLogValue(line, &item);
  }
  GlLogAdd({}, GlTtyTokenKind::lineBreak, &item);
  GlLogAdd(")", GlTtyTokenKind::close, &item);
}

} // namespace

int GlFieldSetText(GlItem& item, std::string_view text) {
  FieldPart& field = item.as<FieldPart>();
  // The lists are filled at the first check and not again while listsFilled is set, so the check
  // after a cut compares with the same values.
  if (!field.listsFilled && !field.notFromList.empty()) GlFillLists(field.notFromList);
  field.listsFilled = true;

  int check = kFieldGood;
  switch (field.type) {
  case GlFieldType::Integer: check = GlCheckInteger(text, field.bounds); break;
  case GlFieldType::Real: check = GlCheckReal(text, field.bounds); break;
  case GlFieldType::Double: check = GlCheckDouble(text, field.bounds); break;
  case GlFieldType::Name:
    if (!GlNameSyntaxOk(text)) check = kFieldWrongType;
    break;
  case GlFieldType::Text:
    if (text.empty()) check = kFieldNoText;
    break;
  default: break;
  }
  // A text of the wrong type or out of bounds goes no further, so the comparisons with the lists
  // below can count on one that fits the type.
  if (check != kFieldGood) return check;
  // The length is in bytes and does not apply to numbers. A negative one counts as 0; cast as it
  // is, it would become a huge limit.
  if (!isNumber(field.type) && text.size() > static_cast<size_t>(std::max(field.length, 0))) return kFieldTooLong;

  for (size_t i = 0; i < field.notFromList.size(); i++) {
    const StrList* values = forbiddenValues(field.notFromList[i]);
    // The code tells which list has the value: the first gives -101, the second -102. GlFieldError
    // turns it back into the position. Names without a list are passed over but still count.
    if (values && repeats(*values, text, field.type)) return kFieldInList - static_cast<int>(i) - 1;
  }
  return kFieldGood;
}

void GlFieldError(GlItem& item, std::string& text, int code) {
  const FieldPart& field = item.as<FieldPart>();
  // Text fields report a cut or a value from a list and are silent about the rest, such as a
  // missing text. The caller may flush all the same.
  if (field.type == GlFieldType::Text && code != kFieldTooLong && code > kFieldInList) return;
  const std::string& label = item.labelText();

  if (trim(text).empty()) {
    GlOutQueue(label.empty() ? "No input. " + expectedInput(field) : "No input to: " + label + ".\n");
    return;
  }
  // Made before the cut below, so that the message shows the whole text next to what is left of
  // it.
  const std::string quoted = quotable(text);
  std::string message = label.empty() ? "" : label + ": ";
  if (code == kFieldWrongType) {
    message += quoted + " is not a " + std::string(typeWords(field.type).refused) + ".\n";
  } else if (code == kFieldTooLong) {
    message += quoted + " has been truncated to ";
    // text belongs to the caller, who goes on with the shortened one. The cut is made in bytes
    // like the check, while the message counts characters.
    text.resize(firstBytes(text, static_cast<size_t>(std::max(field.length, 0))).size());
    message += text + " (" + integerText(static_cast<int>(characterCount(text))) + " characters)\n";
  } else if (code == kFieldTooLarge || code == kFieldTooSmall) {
    message += quoted + (code == kFieldTooLarge ? " is too large." : " is too small.") + " It must be" +
               boundsText(field.bounds) + ".\n";
  } else if (code < kFieldInList) {
    // Undoes the code of GlFieldSetText: -102 gives 1, the second name. Where the list cannot be
    // found, the message says "value" instead of its label.
    const size_t list = static_cast<size_t>(kFieldInList - code - 1);
    const GlItem* found = list < field.notFromList.size() ? GlListFind(field.notFromList[list]) : nullptr;
    message += quoted + " matches " + (field.type == GlFieldType::Name ? "the name of " : "") + "an existing " +
               (found ? found->labelText() : "value") + ".\n";
  }
  GlOutQueue(message);
}

void GlFieldHelp(GlItem& item, bool heading, bool closingLine, bool withExpressions) {
  const FieldPart& field = item.as<FieldPart>();
  const TypeWords& words = typeWords(field.type);
  GlOutQueueBlank();
  if (heading) GlHelpHeading(words.heading);
  for (std::string_view line : words.help) {
    // Cuts at whichever comes first. find gives the largest number when there is no match, so a
    // line with neither stays whole. "to a whole number. Programming expressions can also be
    // used." becomes "to a whole number.", and a line that starts with the phrase becomes empty
    // and is left out.
    if (!withExpressions)
      line = trimEnd(line.substr(0, std::min(line.find("Programming expressions"), line.find('$'))));
    if (!line.empty()) GlHelpLine(line);
  }

  if (isNumber(field.type)) {
    const bool lower = !field.bounds.empty() && field.bounds.front().lower != GlBound::Lower::open;
    const bool upper = !field.bounds.empty() && field.bounds.front().upper != GlBound::Upper::open;
    const bool whole = field.type == GlFieldType::Integer;
    const bool single = field.type == GlFieldType::Real;
    const std::string kind = whole ? "whole number" : single ? "single precision value" : "double precision value";
    // The same limits as in GlCheckInteger and GlCheckReal. They hold for both signs, so the
    // smallest whole number is told as -2147483647.
    const std::string limit = whole ? "2147483647" : generalText(single ? FLT_MAX : DBL_MAX, 6);
    GlOutQueueBlank();
    // The limit of the type is told just for a side that the field leaves open: with a lower bound
    // alone, the bound and the largest acceptable value appear.
    if (lower || upper) GlHelpLine("The number must be" + boundsText(field.bounds) + ".");
    if (!lower) GlHelpLine("The smallest acceptable " + kind + " is: -" + limit);
    if (!upper) GlHelpLine("The largest acceptable " + kind + " is:   " + limit);
  }

  bool first = true;
  for (const std::string& name : field.notFromList) {
    const StrList* values = forbiddenValues(name);
    // Lists that are not there or empty are left out, and the heading waits for the first one with
    // values. The lists are shown as they stand; filling them is left to GlFieldSetText.
    if (!values || values->empty()) continue;
    if (first) {
      GlOutQueueBlank();
      GlHelpLine("It cannot be any of:");
      GlOutQueueBlank();
      first = false;
    }
    GlOutColumns(*values);
  }
  if (closingLine) GlHelpHeading();
}

void GlFieldTakeValue(GlItem& item, std::string text) {
  FieldPart& field = item.as<FieldPart>();
  // Stores without a check. Typed and picked texts have passed GlFieldSetText by then, while
  // FieldAiToItem brings values from the buffer as they are.
  field.value = field.upperCase ? StrUpperDup(text) : std::move(text);
}

bool GlFieldEnterText(GlItem& item, std::string_view text) {
  std::string given(text);
  const int check = GlFieldSetText(item, given);
  // A text that is too long is refused here, not cut and taken as in fieldInput. GlFieldError
  // shortens only the local copy, for its message.
  if (check != kFieldGood) {
    GlFieldError(item, given, check);
    GlOutFlush(channelWarning, GlOutOwner());
    return false;
  }
  GlFieldTakeValue(item, std::move(given));
  // The default follows the value in its stored form, after any change to upper case, and the
  // window is shown after both are set.
  if (item.appDef) item.defaults = {*item.as<FieldPart>().value};
  frontEnd().WinShow(item);
  return true;
}

// Attributes in common are kept in GlItemFields and do not reach fieldSet. One that belongs to
// FieldPart, such as Bounds, must stay out of that set: GlItemSetCommon has no place for it and
// would refuse it.
const GlItemKind kindInputField = {
    .name = "InputField",
    .canBeMade = true,
    .init = fieldInit,
    .common = GlAttrSet({ActTxt,    AppDef,  CbkAcc, CbkEch,     CbkFil,     CbkHlp,   CbkPck,    CbkUpd,
                         Default,   HelpKey, Ident,  IfAppState, IfFlag,     IfState,  Init,      JnlNewline,
                         LastAsDef, PosLab,  Prompt, Select,     UpdateList, Validate, ValidState}),
    .set = fieldSet,
    .get = GlGetFields<fieldFields>,
    .copy = fieldCopied,
    .ItemToAi = FieldItemtoAi,
    .AiToItem = FieldAiToItem,
    .input = fieldInput,
    .valueList = fieldValueList,
    .help = fieldHelp,
    .log = fieldLog,
};

// The default and the accepted word both come from editNext, so they move on with the input.
// CbkUpd, Select and UpdateList are neither in common nor in editFields, and setting them on a
// text editor is refused.
const GlItemKind kindTextEdit = {
    .name = "TextEdit",
    .canBeMade = true,
    .init = editInit,
    .common = GlAttrSet({ActTxt, AppDef, CbkHlp, Default, HelpKey, Ident, IfAppState, IfFlag, IfState, Init,
                         JnlNewline, LastAsDef, PosLab, Prompt, Validate, ValidState}),
    .set = GlSetFields<editFields>,
    .get = GlGetFields<editFields>,
    .copy = editCopied,
    .ItemToAi = TextEditItemtoAi,
    .AiToItem = TextEditAiToItem,
    .input = editInput,
    .valueList = editValueList,
    .help = editHelp,
    .defaultText = [](GlItem& item) { return std::optional<std::string>(editNext(item)); },
    .acceptedWords = [](GlItem& item) { return StrList{editNext(item)}; },
    .log = editLog,
};
