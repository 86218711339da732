// startdialog.cpp
//
// The start-up question is an ordinary dialog below an item of its own, the header item:
//
//     TorvaJnl
//      └─ DialogBox "JnlDbs"
//          ├─ Filename "Prefix"    key "Prefix"
//          ├─ Filename "Name"      key "Model"; its second Ident names the field of the folder
//          ├─ Text "Device"        never shown
//          ├─ RadioBox "Status"    New, Old
//          └─ FinalButtons         OK, Cancel
//
// Line mode gives it to the interpreter with the header item as the root of the command stack: once the stack is back
// at that root, OK has been pressed.

#include "environment/linemode/startdialog.h"

#include "base/options.h"
#include "base/output.h"
#include "base/text.h"
#include "environment/items/kinds.h"
#include "environment/linemode/commandstack.h"
#include "environment/linemode/interpreter.h"
#include "environment/linemode/journal.h"
#include "environment/linemode/parentlink.h"
#include "environment/startup.h"
#include "platform/files.h"

#include <utility>

namespace {

// The parts of the dialog that are needed later. They belong to the item tree; these pointers are
// null until GlMakeJnlDbsDialog has run, and must be dropped with GlStartDialogReset before the
// items go.
struct StartDialog {
  GlItem* dialog = nullptr;
  GlItem* prefix = nullptr;
  GlItem* name = nullptr;
  GlItem* status = nullptr;
  GlItem* ok = nullptr;
  bool upperCase = false;
  // True while a GlStartupRunning lives. Outside that time GlJnlDbsSetStatus and GlJnlDbsFitStatus
  // do nothing.
  bool running = false;
};
StartDialog start;

constexpr std::string_view dialogLabel = "JnlDbs";
// Counts answers from the options, typed ones and lines that were turned down, so that input which
// never closes the dialog cannot keep the program here.
constexpr int mostRounds = 1000;
constexpr int longestPath = 4095; // a path that was cut would name another file

bool isDatabase(GlItemType header) { return header == GlItemType::TorvaDbs; }

// The pattern comes first and its description second, as "*.jnl" and "Journal files (*.jnl)".
// GlJnlDbsFitStatus takes the extension from the first.
StrList fileTypes(GlItemType header, bool upperCase) {
  const std::string pattern = isDatabase(header) ? "*.MOD" : "*.JNL";
  const std::string shown = upperCase ? pattern : StrLowerDup(pattern);
  return {shown, (isDatabase(header) ? "Database files (" : "Journal files (") + shown + ")"};
}

GlItem& addItem(GlItem& parent, GlItemType type, std::string_view label, std::optional<GlPosition> position,
                GlFieldType fieldType = GlFieldType::Text) {
  GlItem& item = GlItemAppend(parent, type, fieldType);
  if (!label.empty()) item.label = {std::string(label)};
  if (position) item.posLab = position;
  return item;
}

// What the user will be offered and what ":" takes.
void setValue(GlItem& field, std::string value) {
  // Copied here, because the next line moves the text away.
  field.as<FieldPart>().value = value;
  field.defaults = {std::move(value)};
}

// Gives an empty text for a missing item, a missing value and one of blanks alone, so callers have
// a single case to test.
std::string valueOf(const GlItem* item) {
  return item ? std::string(trim(GlItemValueText(*item).value_or(""))) : std::string();
}

// An answer of the options as one text, whatever it holds: nothing in it may end the word, join it with the next
// answer, or run as a command. Without an answer the default is taken.
std::string asAnswer(const std::optional<std::string>& option) {
  // An option of blanks alone counts as no answer.
  return option && !StrIsBlank(*option) ? GlJnlQuoted(*option) : " ";
}

void tellTooManyRounds() {
  constexpr std::string_view stars = " *********************************\n";
  GlOutQueue("\n\nCommand line argument: Specify database/journal file prefix, name and status\n\n");
  GlOutQueue(stars);
  GlOutQueue(" *     FORCED EXIT OF PROGRAM    *\n");
  GlOutQueue(stars);
  GlOutFlush(channelError);
}

// Opens the dialog by its label and then feeds it one answer a round, first from the options and
// then from the terminal or parent. Each call of GlTtyCommand returns the prompt for the next
// round. The caller must have made the header item the root of the stack, and switches the startup
// mode off again.
GlStartupResult askQuestions() {
  std::vector<std::string> answers;
  // One option is enough to answer all three questions. With only NAME given, the answers are a
  // blank, the quoted name and a blank; from round 3 on, lines are read.
  if (ArgIsGiven("PREFIX") || ArgIsGiven("NAME") || ArgIsGiven("STATUS"))
    for (std::string_view option : {"PREFIX", "NAME", "STATUS"}) answers.push_back(asAnswer(ArgGetText(option)));

  std::string prompt = GlTtyCommand(dialogLabel);
  GlTtySetStartup(true);
  for (size_t round = 0; round < mostRounds; round++) {
    const bool fromOptions = round < answers.size();
    std::string answer;
    if (fromOptions) {
      answer = answers[round];
    } else {
      const PrCommand typed = PrTlkReceiveCommand(prompt);
      if (GlInterrupted()) return GlStartupResult::abandoned;
      if (!typed.fault.empty()) {
        GlOutput(channelError, typed.fault);
        // The line is dropped and the prompt is unchanged, so the same question comes again. It
        // still uses up a round.
        continue;
      }
      // No text from a parent that failed becomes the empty one, which also stands for the end of
      // input.
      answer = typed.text.value_or("");
      // Where options were given, round 0 is not typed, so a later Return is passed on as an
      // answer.
      const bool leaves = round == 0 && answer == "\n"; // Return at the very first question
      if (leaves || GlTtyIsEndOfInput(answer)) {
        GlTtyEndOfInputBanner();
        return GlStartupResult::abandoned;
      }
    }

    // Remembered to see whether the answer moved the dialog on.
    const GlItem* before = GlTtyCurrentItem();
    prompt = GlTtyCommand(answer);
    if (GlTtyAbandoned()) return GlStartupResult::abandoned;
    if (GlTtyAtRoot()) return GlStartupResult::completed;
    // An option that leaves the dialog at the same item was not accepted, and asking again would
    // not change it. A typed answer may be corrected in the next round.
    if (fromOptions && GlTtyCurrentItem() == before) return GlStartupResult::refused;
  }
  tellTooManyRounds();
  return GlStartupResult::refused;
}

// The item itself is not needed: there is one dialog at a time, and start knows its parts.
bool headerSet(GlItem&, GlAttr attribute, const GlAttrValue& value) {
  return GlSetTorvaJnlDbsAttrib(attribute, value);
}

} // namespace

const GlItemKind kindTorvaDbs = {.name = "TorvaDbs", .set = headerSet};
const GlItemKind kindTorvaJnl = {.name = "TorvaJnl", .set = headerSet};

// Builds the header item and the dialog below it, but asks nothing yet. Prefix, Name and Status
// must keep this order, since askQuestions hands over the options in it, and the buttons must stay
// last for GlStartupDialogButtons.
GlItem& GlMakeJnlDbsDialog(GlItemType headerType) {
  GlTree& tree = GlTheTree();
  GlItem& header = GlItemAppend(*tree.root, headerType);
  tree.header = &header;
  const bool database = isDatabase(headerType);
  const std::string file = database ? "Database File" : "Journal File";

  // Forgets the pointers and the upper case of an earlier dialog.
  start = {};
  start.dialog = &addItem(header, GlItemType::DialogBox, dialogLabel, {});
  GlItem& dialog = *start.dialog;
  addItem(dialog, GlItemType::Label, "Please specify the " + file, GlPosition{1, 1});

  GlItem& prefix = addItem(dialog, GlItemType::InputField, "Prefix", GlPosition{1, 3}, GlFieldType::Filename);
  prefix.prompt = {file + " Prefix"};
  prefix.ident = {"Prefix"};
  prefix.helpKey = {"Start prefix"};
  prefix.appDef = true;
  prefix.as<FieldPart>().posInp = GlPosition{10, 3};
  prefix.as<FieldPart>().length = longestPath;
  const auto given = [](std::string_view option, std::string_view otherwise) {
    const std::optional<std::string> text = ArgGetText(option);
    return text && !StrIsBlank(*text) ? *text : std::string(otherwise);
  };
  // The blank stands for no prefix; valueOf trims it, so that the file name is then the name
  // alone.
  setValue(prefix, given("PREFIX", " "));
  start.prefix = &prefix;

  GlItem& name = addItem(dialog, GlItemType::InputField, "Name", GlPosition{1, 4.5f}, GlFieldType::Filename);
  name.prompt = {file + " Name"};
  name.ident = {"Model", "Prefix"};
  name.helpKey = {"Start name"};
  name.appDef = true;
  name.select = true;
  name.as<FieldPart>().posInp = GlPosition{10, 4.5f};
  name.as<FieldPart>().length = longestPath;
  // Small letters, until GlAttr::UpperCase is set.
  name.as<FieldPart>().fileTypes = fileTypes(headerType, false);
  name.as<FieldPart>().topLabel = tree.programName + (database ? " Model file" : " Journal file");
  setValue(name, given("NAME", tree.programName));
  start.name = &name;

  GlItem& device = addItem(dialog, GlItemType::InputField, "Device", {}, GlFieldType::Text);
  device.ident = {"Device"};
  device.as<FieldPart>().value = GlWindowMode() ? "X Window System" : "Unknown";
  device.validate = true;
  device.validState = GlHidden;

  GlItem& status = addItem(dialog, GlItemType::RadioBox, "Status", GlPosition{1, 6.5f});
  status.prompt = {file + " Status"};
  status.ident = {"Status"};
  status.helpKey = {"Start status"};
  status.defaults = {"Old"};
  status.appDef = true;
  status.noLog = true;
  status.as<ChoicePart>().posInp = GlPosition{10, 6.5f};
  for (std::string_view choice : {"New", "Old"}) addItem(status, GlItemType::RadioButton, choice, {});
  GlMenuItemSetAttrib(status, GlAttr::Value, ArgGetText("STATUS").value_or("Old"));
  start.status = &status;

  GlItem& buttons = addItem(dialog, GlItemType::FinalButtons, {}, GlPosition{1, 9.5f});
  buttons.noLog = true;
  GlMenuItemSetAttrib(buttons, GlAttr::Action, StrList{"OK", "Cancel"});
  // The buttons exist only after the action list was set above; OK is the first of them.
  start.ok = buttons.children.front().get();
  return header;
}

// Attributes set at the header are passed on to the part they concern: text and update callback to
// the dialog, the accept callback to its OK button. Before the dialog is made, and for other
// attributes, the result is false.
bool GlSetTorvaJnlDbsAttrib(GlAttr attribute, const GlAttrValue& value) {
  if (!start.dialog) return false;
  switch (attribute) {
  case GlAttr::ActTxt:
  case GlAttr::CbkUpd: return GlMenuItemSetAttrib(*start.dialog, attribute, value);
  case GlAttr::CbkAcc: return GlMenuItemSetAttrib(*start.ok, attribute, value);
  case GlAttr::UpperCase:
    start.upperCase = true;
    // The header's type picks the pattern, so this has to come before GlTtyStartupDialog, which
    // lends the header the type MenuBar: a database would get "*.JNL" then.
    start.name->as<FieldPart>().fileTypes = fileTypes(GlTheTree().header->type, true);
    return true;
  default: return false;
  }
}

// Runs the dialog in line mode and puts the command stack back to the menu bar, however it ended.
// Where there is no dialog, there is nothing to ask and the start counts as completed.
GlStartupResult GlTtyStartupDialog() {
  GlItem* header = GlTheTree().header;
  if (!header || !start.dialog) return GlStartupResult::completed;

  // The interpreter offers a MenuBar's children as commands; the header item plays that part meanwhile.
  const GlItemType type = std::exchange(header->type, GlItemType::MenuBar);
  GlCmdStackReset(header);
  GlStartupResult result;
  {
    // Lives only in this block, so the flag falls on each way out of askQuestions.
    const GlStartupRunning running;
    result = askQuestions();
  }
  // Undone here because askQuestions, which sets it, returns from several places.
  GlTtySetStartup(false);
  header->type = type;
  GlCmdStackReset(GlTheTree().menuBar);
  return result;
}

// Gives the OK and Cancel buttons, the first and last child of the same parent, or an empty result
// without a dialog.
GlStartupButtons GlStartupDialogButtons() {
  if (!start.ok) return {};
  return {start.ok, start.ok->parent->children.back().get()};
}

// A plain flag rather than a count: of two that are nested, the inner one would already end the
// running state.
GlStartupRunning::GlStartupRunning() { start.running = true; }
GlStartupRunning::~GlStartupRunning() { start.running = false; }

// Joins prefix and name as they are, with no separator or extension: "data/" and "hull" give
// "data/hull". The program's name stands in for an empty name, also when there is no dialog.
std::string GlJnlDbsFilename() {
  const std::string name = valueOf(start.name);
  return valueOf(start.prefix) + (name.empty() ? GlTheTree().programName : name);
}

std::string GlJnlDbsStatus() {
  const std::string status = valueOf(start.status);
  return status.empty() ? "New" : status;
}

// Returns without a word outside the dialog or for an empty status. A status that the radio box
// refuses leaves the old one and gives a warning.
void GlJnlDbsSetStatus(std::string_view status) {
  if (!start.running || status.empty()) return;
  if (GlMenuItemSetAttrib(*start.status, GlAttr::Value, std::string(status))) {
    frontEnd().WinShow(*start.status);
  } else {
    GlOutput(channelWarning, "Attempt to set illegal file status using GlJnlDbsSetStatus: " + std::string(status) +
                                 "\nSetting ignored.\n");
  }
}

void GlJnlDbsFitStatus() {
  if (!start.running) return;
  // The fields are read in first, as the file name below is made from the items' values.
  for (GlItem* field : {start.prefix, start.name}) frontEnd().WinRead(*field);
  // Dropping the star leaves ".MOD", or ".mod" in small letters, so the file looked for has the
  // same case as the pattern on offer.
  const std::string extension = start.name->as<FieldPart>().fileTypes.front().substr(1); // of "*.MOD"
  GlJnlDbsSetStatus(fileExists(GlJnlDbsFilename() + extension) ? "Old" : "New");
}

std::string_view GlJnlExtension() { return start.upperCase ? ".JNL" : ".jnl"; }

// Afterwards the functions here find no dialog: GlTtyStartupDialog completes at once and
// GlSetTorvaJnlDbsAttrib returns false.
void GlStartDialogReset() { start = {}; }
