/*
 * Cuts the text of a menu description into tokens for the parser, at most one read ahead. The text
 * comes from a stack of sources: the top one is read, an include puts another on it, and one that
 * runs out gives way to the source below. A word is looked up among the keywords, then among the
 * variables, and is otherwise a plain name. A variable yields the value it has when its word is
 * scanned, so assignments affect later words. The built-in menu must be set before a scanner is
 * made, and errors leave as GlMenuFault.
 */
#include "environment/menu/scanner.h"

#include "base/numbers.h"
#include "base/options.h"
#include "base/text.h"
#include "platform/files.h"
#include "platform/frontend.h"
#include "platform/system.h"

#include <algorithm>
#include <array>

namespace {

// The 13 measures of defineLayout count too, which leaves 187 names for the menu itself.
constexpr size_t maxVariables = 200;
constexpr size_t largestFile = 10'000'000; // a hundred times what such a file holds

// The code of a keyword is a number from one of several enums, so it has a meaning only together
// with the word class.
constexpr GlKeyword item(std::string_view word, GlItemType type) {
  return {word, GlWordClass::item, static_cast<int>(type)};
}
constexpr GlKeyword field(std::string_view word, GlFieldType type) {
  return {word, GlWordClass::field, static_cast<int>(type)};
}
// PopUp carries GraphicsType, by which the parser recognises it and reports it as not yet
// implemented.
constexpr GlKeyword top(std::string_view word, GlItemType type) {
  return {word, GlWordClass::top, static_cast<int>(type)};
}
// The argument kind decides what the parser reads after the word. A flag reads nothing and gets
// the value 1.
constexpr GlKeyword attribute(std::string_view word, GlAttr attr, GlArgument argument) {
  return {word, GlWordClass::attribute, static_cast<int>(attr), argument};
}

using enum GlArgument;

// Sorted by the bytes of the words: capitals come first.
constexpr std::array keywords = {
    attribute("Accel", GlAttr::Accel, text),
    attribute("ActTxt", GlAttr::ActTxt, text),
    attribute("Action", GlAttr::Action, list),
    attribute("AllData", GlAttr::AllData, flag),
    attribute("AppDef", GlAttr::AppDef, flag),
    item("AttDialogBox", GlItemType::AttDialogBox),
    attribute("Bitmap", GlAttr::Bitmap, list),
    attribute("Bounds", GlAttr::Bounds, bounds),
    attribute("CbkAcc", GlAttr::CbkAcc, callback),
    attribute("CbkEch", GlAttr::CbkEch, callback),
    attribute("CbkFil", GlAttr::CbkFil, callback),
    attribute("CbkHlp", GlAttr::CbkHlp, callback),
    attribute("CbkPck", GlAttr::CbkPck, callback),
    attribute("CbkUpd", GlAttr::CbkUpd, callback),
    attribute("Default", GlAttr::Default, list),
    top("DefineList", GlItemType::DefineList),
    attribute("Delete", GlAttr::Delete, flag),
    attribute("Destroys", GlAttr::Destroys, flag),
    item("DialogBox", GlItemType::DialogBox),
    field("Dirname", GlFieldType::Dirname),
    field("Double", GlFieldType::Double),
    attribute("Exit", GlAttr::Exit, flag),
    field("Filename", GlFieldType::Filename),
    attribute("Filter", GlAttr::Filter, flag),
    item("FinalButtons", GlItemType::FinalButtons),
    item("FixedMenu", GlItemType::Fixedmenu),
    attribute("Graphics", GlAttr::Graphics, flag),
    attribute("Height", GlAttr::Height, size),
    attribute("HelpKey", GlAttr::HelpKey, list),
    attribute("Ident", GlAttr::Ident, list),
    attribute("IfAppState", GlAttr::IfAppState, list),
    attribute("IfFlag", GlAttr::IfFlag, list),
    attribute("IfState", GlAttr::IfState, list),
    attribute("Init", GlAttr::Init, flag),
    field("Integer", GlFieldType::Integer),
    attribute("Interrupt", GlAttr::Interrupt, text),
    attribute("JnlNewline", GlAttr::JnlNewline, flag),
    attribute("JnlReplace", GlAttr::JnlReplace, list),
    item("Label", GlItemType::Label),
    attribute("LastAsDef", GlAttr::LastAsDef, flag),
    attribute("Length", GlAttr::Length, size),
    attribute("Line", GlAttr::Line, flag),
    attribute("List", GlAttr::List, list),
    item("ListBox", GlItemType::ListBox),
    attribute("Loop", GlAttr::Loop, text),
    item("MListBox", GlItemType::MListBox),
    item("Matrix", GlItemType::Matrix),
    top("MenuBar", GlItemType::MenuBar),
    item("MenuButton", GlItemType::MenuButton),
    field("Name", GlFieldType::Name),
    attribute("NoLabel", GlAttr::NoLabel, flag),
    attribute("Nolog", GlAttr::Nolog, flag),
    attribute("NotFromList", GlAttr::NotFromList, list),
    attribute("Obsolete", GlAttr::Obsolete, flag),
    item("OptionButton", GlItemType::OptionButton),
    item("OptionMenu", GlItemType::OptionMenu),
    item("PFListBox", GlItemType::PFListBox),
    top("PopUp", GlItemType::GraphicsType),
    attribute("PosGlob", GlAttr::PosGlob, position),
    attribute("PosInp", GlAttr::PosInp, position),
    attribute("PosLab", GlAttr::PosLab, position),
    attribute("Prompt", GlAttr::Prompt, list),
    item("PullDownMenu", GlItemType::PullDown),
    item("PushButton", GlItemType::PushButton),
    item("RadioBox", GlItemType::RadioBox),
    item("RadioButton", GlItemType::RadioButton),
    field("Real", GlFieldType::Real),
    GlKeyword{"RefCopy", GlWordClass::reference, 0},
    GlKeyword{"RefJump", GlWordClass::reference, 1},
    attribute("Return", GlAttr::Return, flag),
    attribute("Select", GlAttr::Select, flag),
    item("Selection", GlItemType::Selection),
    item("Separator", GlItemType::Separator),
    attribute("SetState", GlAttr::SetState, text),
    item("Slider", GlItemType::Slider),
    field("Text", GlFieldType::Text),
    item("TextEdit", GlItemType::TextEdit),
    attribute("Tip", GlAttr::Tip, text),
    item("ToggleButton", GlItemType::ToggleButton),
    top("ToolBar", GlItemType::ToolBar),
    attribute("TopLabel", GlAttr::TopLabel, text),
    top("TorvaDbs", GlItemType::TorvaDbs),
    top("TorvaJnl", GlItemType::TorvaJnl),
    attribute("Transient", GlAttr::Transient, flag),
    attribute("Transparent", GlAttr::Transparent, flag),
    attribute("Type", GlAttr::Type, list),
    attribute("UpdateList", GlAttr::UpdateList, list),
    attribute("UpperCase", GlAttr::UpperCase, flag),
    attribute("Validate", GlAttr::Validate, flag),
    attribute("Width", GlAttr::Width, size),
};
// scanWord searches this table by halves, so a word out of order could be missed. This stops the
// build instead.
static_assert(std::ranges::is_sorted(keywords, {}, &GlKeyword::word));

GlMenuToken numberToken(GlMenuToken::Kind kind, double number) {
  GlMenuToken token;
  token.kind = kind;
  token.number = number;
  return token;
}

GlMenuToken signToken(char character) {
  GlMenuToken token;
  token.kind = GlMenuToken::sign;
  token.character = character;
  return token;
}

// A view, not a copy: the lines must stay alive until the last scanner that uses them has been
// constructed.
std::span<const std::string_view> builtinMenu;

} // namespace

void GlSetBuiltinMenu(std::span<const std::string_view> lines) { builtinMenu = lines; }

// The way back from attribute to word, for messages. Attributes that are set by the program alone,
// such as JumpTo, have no word and give the question marks.
std::string_view GlKeywordOf(GlAttr attr) {
  auto found = std::ranges::find_if(keywords, [&](const GlKeyword& keyword) {
    // Items and field types may have the same number as an attribute, so the class is compared as
    // well.
    return keyword.wordClass == GlWordClass::attribute && keyword.code == static_cast<int>(attr);
  });
  return found == keywords.end() ? std::string_view("??????") : found->word;
}

// --- sources -------------------------------------------------------------------------------------------------------

GlMenuScanner::GlMenuScanner() {
  // The layout variables must exist before the first word is scanned, or their names would come
  // out as plain names.
  defineLayout();
  // A MENUFILE that cannot be opened is no error here: the built-in menu is used in its place.
  if (auto path = ArgGetText("MENUFILE"); path && open(*path)) return;
  // The path stays empty, and by that fail() recognises the built-in text.
  Source& builtin = sources.emplace_back();
  for (std::string_view line : builtinMenu) {
    builtin.text += line;
    builtin.text += '\n';
  }
}

// Puts the file on top of the stack, so that the next scan reads from it. False means that it
// could not be opened and the stack is unchanged; a file that is too large throws.
bool GlMenuScanner::open(const std::string& path) {
  File file;
  if (file.open(path, OpenMode::read) != 0) return false;
  Source source;
  source.path = path;
  char piece[4096]; // a pipe has no size to ask for
  size_t got = 1;
  // The text can pass the limit by one piece at most, so endless input cannot fill the memory. A
  // file of exactly 10,000,000 characters is still accepted.
  while (got > 0 && source.text.size() <= largestFile)
    source.text.append(piece, got = file.read(piece, sizeof piece));
  const bool tooLarge = source.text.size() > largestFile;
  // Pushed before the size is judged, because fail() names the source on top.
  sources.push_back(std::move(source));
  if (tooLarge) fail("A menu file has at most 10 million characters.");
  return true;
}

// Tries three places in turn and takes the first file that opens. With TORVA_MAIN set to /m, "a"
// is sought there as /m/inc/a; if the variable is unset or empty, as inc/a below the current
// folder. The parser calls this with no token read ahead, so the included text follows directly
// after the file name.
void GlMenuScanner::include(const std::string& name) {
  constexpr size_t deepest = 100; // a file that includes itself
  auto folder = [](std::string_view variable, std::string_view below) {
    std::string path = environmentVariable(variable).value_or("");
    if (!path.empty()) path += '/';
    return path.append(below);
  };
  for (const std::string& path :
       {folder("TORVA_WRK", "") + name, folder("TORVA_MAIN", "inc/") + name, folder("TORVA_OFF", "inc/") + name})
    if (sources.size() < deepest && open(path)) return;
  fail("Cannot open menu file: " + name);
}

// Does not return. The line is that of the scanner, which may already be past the faulty word if a
// token was read ahead.
void GlMenuScanner::fail(std::string_view text) const {
  // Left by the last word scanned, empty if that was a keyword or resembles none.
  std::string report = caseNote;
  report += text;
  if (!text.empty() && text.back() != '\n') report += '\n';
  report += "Error near line " + integerText(sources.back().line);
  if (sources.back().path.empty())
    report += " in menu description (the one built into the program)\n";
  else
    report += " in " + sources.back().path + '\n';
  // Starts at the source below the top and goes outwards: with three sources i is 1, then 0. With
  // a single source the test fails at once, before i could wrap round.
  for (size_t i = sources.size() - 1; i-- > 0;)
    if (!sources[i].path.empty())
      report += "Included at line " + integerText(sources[i].line) + " in " + sources[i].path + '\n';
  throw GlMenuFault(report);
}

// --- variables -----------------------------------------------------------------------------------------------------

// Measures for the layout of dialogs, in characters of the dialog font.
void GlMenuScanner::defineLayout() {
  const GlFontMetrics font = frontEnd().fontMetrics();
  // As floats, so that 6 / h keeps its fraction whatever type the metrics have.
  const auto h = static_cast<float>(font.height);
  const auto w = static_cast<float>(font.width);
  const auto r = static_cast<float>(font.toolbarRow);
  // With a height of 12 and a toolbar row of 1.5 this is 0.5 + 9 + 1 = 10.5, which makes hpf 11.8
  // and hmx 13.7.
  const float hlb = 6 / h + 6 * r + 1;
  variables = {{"iop", 0},    {"hop", 1.1f},       {"hpb", 1.1f},
               {"hlb", hlb},  {"hpf", hlb + 1.3f}, {"hmx", hlb + 1 + 2.2f},
               {"ytb", 0.5f}, {"wtb", 26.02f / w}, {"htb", 23.02f / h + 0.3f},
               {"ybt", 0.2f}, {"btm", 0.5f},       {"xAC", 26},
               {"xOA", 40}};
}

// Case does not matter for variables, unlike keywords: XAC finds xAC. The pointer holds until a
// variable is added, since the vector may then move.
GlMenuScanner::Variable* GlMenuScanner::findVariable(std::string_view name) {
  auto found = std::ranges::find_if(variables, [&](const Variable& v) { return StrEqualNoCase(v.name, name); });
  return found == variables.end() ? nullptr : &*found;
}

// A known name, also one of the layout measures, gets the new value in place, so the limit
// concerns new names alone.
void GlMenuScanner::assign(const std::string& name, double value) {
  if (Variable* known = findVariable(name))
    known->value = value;
  else if (variables.size() < maxVariables)
    variables.push_back({name, value});
  else
    fail("Too many variables. Cannot create " + name);
}

// --- words ---------------------------------------------------------------------------------------------------------

const GlMenuToken& GlMenuScanner::peek() {
  // If scan() throws, peeked remains false and the unfinished token is not handed out.
  if (!peeked) ahead = scan();
  peeked = true;
  return ahead;
}

GlMenuToken GlMenuScanner::take() {
  if (!peeked) return scan();
  peeked = false;
  // The token is moved out. It is not read again, because peeked is already false and the next
  // peek() scans anew.
  return std::move(ahead);
}

// Skips blanks, comments and characters without a meaning until a token begins. Newlines are
// counted here alone: the other scan functions and the comment branch stop in front of them, so
// each counts once.
GlMenuToken GlMenuScanner::scan() {
  constexpr std::string_view include = "#include", includeUpper = "#INCLUDE";
  while (true) {
    Source& source = sources.back();
    if (source.position >= source.text.size()) {
      // The last source is never removed: fail() needs it, and each further call gives the end
      // token again.
      if (sources.size() == 1) return {};
      sources.pop_back();
      continue;
    }
    const char c = source.text[source.position];
    const char next = source.position + 1 < source.text.size() ? source.text[source.position + 1] : '\0';
    // Tested before anything else, as numbers count both inside and outside a range. A point
    // without a digit after it is no number.
    if (isDigit(c) || (c == '.' && isDigit(next))) return scanNumber();
    // Inside a range letters are passed over, so neither keywords nor variables can be used there.
    if (!inBounds) {
      if (isLetter(c)) return scanWord();
      const std::string_view rest = std::string_view(source.text).substr(source.position);
      if (rest.starts_with(include) || rest.starts_with(includeUpper)) {
        // Both spellings have the same length, so one size serves for either.
        source.position += include.size();
        GlMenuToken token;
        token.kind = GlMenuToken::include;
        return token;
      }
    }
    ++source.position;
    if (c == '\n') ++source.line;
    if (inBounds) {
      // In "*:*" the first star opens the range and the second closes it. In "[1:*" the star
      // closes it too, and the parser expects no bracket after it.
      if (c == ']' || c == '>' || c == '*') inBounds = false;
      if (std::string_view(":+-]>*").find(c) != std::string_view::npos) return signToken(c);
    } else if (c == '"') {
      return scanText();
    } else if (c == '%') {
      // Stops at the newline, not behind it, so that the next round counts the line. Without a
      // newline it goes to the end of the text.
      source.position = std::min(source.text.find('\n', source.position), source.text.size());
    } else if (std::string_view("{}(),=:+-[<*").find(c) != std::string_view::npos) {
      // Expressions know no multiplication, so a star here can safely be read as the start of a
      // range.
      inBounds = c == '[' || c == '<' || c == '*';
      return signToken(c);
    }
  }
}

// The opening quote has been read. Two quotes stand for one. Without a closing one the text ends at its last doubled
// quote on the line.
GlMenuToken GlMenuScanner::scanText() {
  Source& source = sources.back();
  GlMenuToken token;
  token.kind = GlMenuToken::text;
  while (true) {
    // The end of the source counts as the end of a line, so a text cannot run on into the
    // including file.
    const char c = source.position < source.text.size() ? source.text[source.position] : '\n';
    if (c == '\n') {
      // From "say ""hi"" now without its closing quote, say "hi" is left. With no quote in the
      // value, rfind gives npos, and npos + 1 is 0, which empties it and leads to the error below.
      token.value.resize(token.value.rfind('"') + 1);
      break;
    }
    ++source.position;
    if (c == '"') {
      // A quote followed by another one is part of the text; the second is skipped and one is
      // added.
      if (source.position >= source.text.size() || source.text[source.position] != '"') break;
      ++source.position;
    }
    token.value += c;
  }
  if (token.value.empty())
    throw GlMenuFault("SCAN:Character constant cannot be empty.Line " + integerText(source.line));
  return token;
}

// Reads digits, a fraction and an exponent, but no sign: a minus is a token of its own that the
// parser applies.
GlMenuToken GlMenuScanner::scanNumber() {
  Source& source = sources.back();
  const std::string& all = source.text;
  size_t end = source.position;
  auto skipDigits = [&](size_t from) {
    while (from < all.size() && isDigit(all[from])) ++from;
    return from;
  };
  end = skipDigits(end);
  bool isReal = end < all.size() && all[end] == '.';
  if (isReal) end = skipDigits(end + 1);
  if (end < all.size() && (all[end] == 'e' || all[end] == 'E')) {
    size_t digits = end + 1;
    if (digits < all.size() && (all[digits] == '+' || all[digits] == '-')) ++digits;
    // An e without digits after it is not part of the number: "3em" gives 3 and then the word em,
    // while "2e-3" is taken whole.
    if (skipDigits(digits) > digits) {
      end = skipDigits(digits);
      isReal = true;
    }
  }
  const std::string number = all.substr(source.position, end - source.position);
  source.position = end;
  auto value = StrReadDouble(number);
  if (!value) fail("Illegal number: " + number);
  // Attributes such as Width accept an integer token only, so "1e3" or "10." is refused there. In
  // a range every number is real, also a plain 1.
  return numberToken(isReal || inBounds ? GlMenuToken::real : GlMenuToken::integer, *value);
}

// The caller has seen a letter, so the word has at least one character.
GlMenuToken GlMenuScanner::scanWord() {
  Source& source = sources.back();
  const size_t start = source.position;
  while (source.position < source.text.size() &&
         (isLetter(source.text[source.position]) || isDigit(source.text[source.position])))
    ++source.position;

  GlMenuToken token;
  token.value = source.text.substr(start, source.position - start);
  caseNote.clear();
  // Gives the first keyword not below the word, which is a hit only if it is equal, case included.
  auto exact = std::ranges::lower_bound(keywords, std::string_view(token.value), {}, &GlKeyword::word);
  if (exact != keywords.end() && exact->word == token.value) {
    token.kind = GlMenuToken::keyword;
    // Points into the constant table, so it remains valid after the token and the scanner are
    // gone.
    token.word = &*exact;
    return token;
  }
  // Merely a hint for a later error: "width" remains a name or variable, but if the parser then
  // fails, the report says that it looks like Width.
  auto similar =
      std::ranges::find_if(keywords, [&](const GlKeyword& k) { return StrEqualNoCase(k.word, token.value); });
  if (similar != keywords.end())
    caseNote = "NOTE: " + token.value + " looks like " + std::string(similar->word) + ", but uses different case.\n";
  // The value is copied into the token. The word itself stays in the token as well, since an
  // assignment to a known variable needs its name. Such a word no longer counts as a name, so a
  // callback or reference cannot use it.
  if (const Variable* variable = findVariable(token.value)) {
    token.kind = GlMenuToken::variable;
    token.number = variable->value;
  } else {
    token.kind = GlMenuToken::name;
  }
  return token;
}
