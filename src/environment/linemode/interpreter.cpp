#include "environment/linemode/interpreter.h"

#include "base/numbers.h"
#include "base/options.h"
#include "base/output.h"
#include "base/text.h"
#include "environment/buffer/binding.h"
#include "environment/callbacks.h"
#include "environment/items/dialogs.h"
#include "environment/items/fields.h"
#include "environment/linemode/commandfile.h"
#include "environment/linemode/commandstack.h"
#include "environment/linemode/iteminput.h"
#include "environment/linemode/journal.h"
#include "environment/linemode/onoffer.h"
#include "environment/linemode/parentlink.h"
#include "environment/linemode/refusedcommand.h"
#include "environment/linemode/startdialog.h"
#include "environment/linemode/tokens.h"
#include "environment/menu/lists.h"
#include "environment/menu/states.h"
#include "environment/outcome.h"
#include "environment/startup.h"
#include "platform/process.h"
#include "platform/signals.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <span>
#include <utility>
#include <vector>

using namespace commandstack;

namespace {

struct LineMode {
  std::optional<std::string> continued; // a line that ended in "\"
  std::string typed;                    // the lines of the present command
  std::string place;                    // of the first of them, in a script
  int errors = 0;                       // in a row
  bool pasted = false;                  // the next line had been typed before this one was read
  bool hadTab = false;                  // the line before this one
  GlTtyRefusedCommand lastRefused;
  bool stopped = false;
  bool startup = false;
  bool abandoned = false;
};
LineMode mode;

constexpr std::string_view loopMark = "End";
constexpr size_t mostTyped = 1000; // characters; a report shows the first words of a command
constexpr std::string_view stars = " ***************************************************\n";

// What became of a word.
enum class Step {
  goesOn,   // another item waits for input now
  complete, // the command is done
  stopped   // refused, or nothing was taken
};

void banner(std::string_view text) {
  GlOutput(channelError, "\n\n" + std::string(stars) + std::string(text) + std::string(stars));
}

void refused() {
  mode.stopped = true;
  GlOutcomeClose(false, mode.typed);
}

bool personTypes() { return GlWindowMode() || inputIsTerminal(); }
bool fromScript() { return !personTypes() && !GlLinkedToParent(); }

// After a refusal somebody can do better. In a script the next line is a new command, and so it is in a block that was
// pasted at a terminal: its lines do not answer what nobody has seen.
bool somebodyAnswers() { return !fromScript() && !mode.pasted; }

void beginCommand() {
  if (!GlTtyAtRoot()) return; // a loop began it
  mode.typed.clear();
  mode.place = GlScriptLine::place();
}

// Ends a command that is refused, before the stack unwinds.
void stop() {
  if (!somebodyAnswers()) mode.lastRefused.refuse();
  refused();
  GlTtyPending().clear();
}

Step abortCommand(std::string_view text, int channel = channelError) {
  GlOutput(channel, text);
  stop();
  GlLogDrop(GlLogDropped::command);
  unwindCommand();
  return Step::stopped;
}

Step recursiveEntrance() { return abortCommand("Recursive command entrance is not allowed. Command aborted.\n"); }

void logPieces(const GlItem& item) {
  GlLogJnlNewline(item);
  GlLogJnlReplace(item);
}

// Chosen from a menu, the item wants a word itself; the others are passed through to what comes after them.
bool takesInput(const GlItem& item) {
  switch (item.type) {
  case GlItemType::DialogBox:
  case GlItemType::AttDialogBox:
  case GlItemType::OptionButton:
  case GlItemType::RadioButton: return item.select;
  case GlItemType::Label: return item.select || !item.line;
  case GlItemType::PushButton:
  case GlItemType::MenuButton: return false;
  default: return true;
  }
}

Step completeCommand(bool noLog) {
  GlJnlFlush(noLog || GlPending().journalReplaced, true);
  GlOutcomeClose(true, mode.typed);
  unwind();
  return Step::complete;
}

// The application refused the command as it stands: back to the loop point, or out.
Step refuseCommand() {
  stop();
  GlLogDrop(GlLogDropped::toLoop);
  unwind();
  mode.errors = 0;
  return Step::stopped;
}

// Each command of a loop takes over what was answered before it, such as the name of what is to be created. Whether
// the answer still holds is asked anew: the command before may have used up the name.
bool earlierAnswersHold() {
  const std::span<Entry> present = commandstack::present();
  for (const Entry& entry : std::vector(present.rbegin(), present.rend())) {
    GlItem& item = *entry.item;
    const auto* field = std::get_if<FieldPart>(&item.part);
    if (!entry.again || !field) continue;
    if (field->value && !field->notFromList.empty()) {
      GlFillLists(field->notFromList);
      std::string value = *field->value;
      if (const int check = GlFieldSetText(item, value); check != kFieldGood) {
        GlFieldError(item, value, check);
        GlOutFlush(channelError);
        return false;
      }
    }
    if (!item.cbkAcc.empty() && GlCbkAccept(item, GlCaller::lineMode) != GlCbkDone) return false;
  }
  return true;
}

// Goes on to the item that wants the next word after `item`, which was chosen or filled at the item `at`. On the way
// buttons are pressed and dialogs are set up.
Step goOn(GlItem& at, GlItem& item, bool filled) {
  if (GlTtyActivate(item) != GlCbkDone) return Step::stopped;
  if (!filled && takesInput(item)) {
    GlLogJnlNewline(item);
    push(item);
    return Step::goesOn;
  }
  if (!filled) logPieces(item);
  const bool passed = !GlItemDialogOrAtt(&at) || (item.type == GlItemType::PushButton && item.line);
  if (&item != &at && passed) push(item);

  bool noLog = item.noLog;
  GlItem* next = GlTtyNextItem(&item);
  while (next) {
    if (next->type == GlItemType::PushButton) {
      logPieces(*next);
      if (!earlierAnswersHold()) return refuseCommand();
      logInterruptedValues();
      if (GlTtyActivate(*next) != GlCbkDone) return Step::stopped;
      noLog = noLog || next->noLog;
      next = GlTtyFirstOffered(next);
      continue;
    }
    if (next->type == GlItemType::Selection && (GlItemIsBelow(&at, next) || GlItemIsBelow(&item, next))) {
      if (GlTtyActivate(*next) != GlCbkDone) return Step::stopped;
      if (GlSelIsOpen(next)) { // back to it for the next operation or ")"
        GlJnlFlush(false, false);
        while (!atRoot() && &current() != next) pop();
        return Step::goesOn;
      }
      if (next != &at) push(*next);
      next = GlTtyNextItem(next);
      continue;
    }
    GlItem* dialog = GlItemIsDialog(*next) ? next : GlTtyFirstOffered(next);
    if (!dialog || !GlItemIsDialog(*dialog)) break;
    if (dialog->type == GlItemType::DialogBox && GlItemOnStack(dialog)) return recursiveEntrance();
    if (GlTtyActivate(*dialog) != GlCbkDone) return Step::stopped;
    next = dialog;
    if (dialog->select) break;
    logPieces(*dialog);
    push(*dialog);
    next = GlTtyNextItem(dialog);
  }
  if (!next) return completeCommand(noLog);
  GlLogJnlNewline(*next);
  push(*next);
  return Step::goesOn;
}

// The words "INCLUDE A1" name a selection only together with what was selected before. Where that came from a command
// that the journal may not have, it gets the whole value, so that the command can stand alone.
bool needsWholeValue(GlItem& item) {
  WordsGiven* given = wordsGiven(item);
  if (!given) return false;
  if (std::exchange(given->before, true) && !item.appDef) return true;
  const Entry* dialog = find(GlItemDialogOrAtt(&item));
  return dialog && dialog->again;
}

// Input from a file or another program ends with the first word that means nothing: what comes after it may mean
// something else than intended. Else whoever gave it is asked again.
Step inputError(bool meansNothing) {
  if (mode.pasted || (meansNothing && fromScript() && mode.lastRefused.isRest())) return refuseCommand();
  mode.errors++;
  if (meansNothing && !personTypes()) {
    refused();
    GlOutput(channelError, "Input file error. Please correct command.\n");
    banner(" *     INPUT FILE ERROR -- FORCED EXIT OF PROGRAM  *\n");
    GlExitRequest(exitFailed);
  }
  if (mode.errors > 1000) {
    GlOutput(channelError, "More than 1000 consecutive errors. Aborts execution.");
    banner(" *     TO MANY ERRORS  --  FORCED EXIT OF PROGRAM  *\n");
    GlExitRequest(exitFailed);
  }
  if (mode.errors > 1) {
    GlOutQueue("You may use ? or ?? or HELP to get more help");
    if (mode.errors > 2) GlOutQueue(", or .. to abort the command");
    GlOutput(channelNormal, ".\n");
  }
  stop();
  return Step::stopped;
}

// A word for the current item.
Step input(GlTtyToken& token) {
  GlItem& at = current();
  const size_t logged = GlLogPosition();
  const bool wasWarned = GlOutcomeWarned();
  const GlItemInput result = GlTtyMenuItemInput(at, token);
  if (!wasWarned && GlOutcomeWarned() && GlScriptLine::any()) GlOutcomeOffer(GlTtyOnOffer(at, token));
  GlItem* item = result.item ? result.item : &at;
  if (result.result == GlTtyResult::notAllowed && !somebodyAnswers()) return refuseCommand();
  if (GlTtyRefuses(result.result)) {
    const bool recursive = item != &at && item->type == GlItemType::DialogBox && GlItemOnStack(item);
    return recursive ? recursiveEntrance() : inputError(result.result == GlTtyResult::error);
  }
  mode.errors = 0;
  switch (result.result) {
  case GlTtyResult::more:
    // A list behind a radio button that wants more words gets them itself.
    if (item != &at && GlItemIsBelow(item, &at)) push(*item, logged);
    return Step::stopped;
  case GlTtyResult::doneHere:
    GlLogDrop(GlLogDropped::toLoop);
    if (!atRoot()) pop();
    unwind();
    return Step::complete;
  default: break;
  }
  mode.lastRefused.wordTaken();
  if (result.result == GlTtyResult::taken && needsWholeValue(*item)) {
    GlLogDropTo(wordsGiven(*item)->first);
    GlKind(*item).log(*item);
  } else if (token.raw) {
    GlLogAdd(*token.raw, token.kind, &at);
  }
  if (result.result == GlTtyResult::takeFirst) {
    GlItem* child = GlTtyFirstOffered(item);
    if (!child) {
      return abortCommand("Error in " + std::string(GlKind(*item).name) + " item with label: " + item->labelText() +
                          "\nCannot find a valid alternative. The command is aborted.\n");
    }
    item = child;
  }
  return goOn(at, *item, result.result == GlTtyResult::taken);
}

void acceptAll() {
  for (Step step = Step::goesOn; step == Step::goesOn && GlTtyDefault(current());) {
    GlTtyToken token{.kind = GlTtyTokenKind::acceptAll, .raw = ";"};
    step = input(token);
  }
}

void startLoop() {
  GlItem& item = current();
  std::string_view why;
  if (atRoot())
    why = "It is not possible to start a LOOP at the top command level\n";
  else if (!item.loop.empty())
    why = "Repeated use of LOOP ignored\n";
  else if (GlItemSelection(&item) || isPartlyEntered(item))
    why = "LOOP cannot be used inside a selection.\n";
  if (!why.empty()) {
    GlOutput(channelWarning, why);
    refused();
    return;
  }
  item.loop = loopMark;
  GlLogAdd("LOOP", GlTtyTokenKind::loop, &item);
  top().logged = GlLogPosition();
}

void endLoop() {
  GlItem& item = current();
  if (item.loop.empty()) {
    const std::string& label = item.labelText();
    GlOutput(channelWarning, "No loop is in effect" + (label.empty() ? "" : " at: " + label) + "\n");
    refused();
    return;
  }
  GlLogAdd("END", GlTtyTokenKind::endLoop, &item);
  GlJnlFlush(false, false);
  GlLogDrop(GlLogDropped::loop);
  item.loop.clear();
  unwind();
}

// The current item and its Selection learn that they are left. Answers whether one of them used the word up.
bool tellLeaving(GlTtyToken& token) {
  GlItem& item = current();
  GlItem* selection = GlItemSelection(&item);
  if (!GlTtyIsMenuLike(item) && GlTtyMenuItemInput(item, token).result == GlTtyResult::more) return true;
  return selection && selection != &item && GlTtyMenuItemInput(*selection, token).result == GlTtyResult::more;
}

void goBack(GlTtyToken& token) {
  if (tellLeaving(token) && token.kind == GlTtyTokenKind::back) return;
  if (token.kind != GlTtyTokenKind::back) { // an open group wants to be closed first
    input(token);
    return;
  }
  GlTtyPending().clear();
  GlLogDrop(GlLogDropped::toLoop);
  unwind();
}

void interpret(GlTtyToken& token) {
  mode.stopped = false;
  switch (token.kind) {
  case GlTtyTokenKind::end:
  case GlTtyTokenKind::shell: break;
  case GlTtyTokenKind::acceptAll: acceptAll(); break;
  case GlTtyTokenKind::choices: GlTtyShowChoices(current(), token.value); break;
  case GlTtyTokenKind::help: GlTtyItemHelp(current(), token.value); break;
  case GlTtyTokenKind::showInput: GlLogShow(); break;
  case GlTtyTokenKind::insert:
    GlLogAdd("#", GlTtyTokenKind::insert);
    insertRoot();
    break;
  case GlTtyTokenKind::comment:
  case GlTtyTokenKind::program:
    if (token.raw->starts_with("%%")) break;
    GlLogComment(*token.raw);
    if (GlTtyAtRoot()) GlJnlFlush(false, true);
    break;
  case GlTtyTokenKind::showFiles: GlTtyShowInputFiles(); break;
  case GlTtyTokenKind::closeFile: GlTtyCloseInputFile(); break;
  case GlTtyTokenKind::readFile:
    if (!GlTtyReadInput(mode.lastRefused) && !mode.stopped) refused(); // a line that was refused has said so itself
    break;
  case GlTtyTokenKind::loop: startLoop(); break;
  case GlTtyTokenKind::endLoop: endLoop(); break;
  case GlTtyTokenKind::abort:
    tellLeaving(token);
    GlLogDrop(GlLogDropped::command);
    unwindCommand();
    break;
  case GlTtyTokenKind::back: goBack(token); break;
  default: input(token); break;
  }
}

// A callback may have changed what is on offer.
void checkStack() {
  for (const Entry& entry : present()) {
    const GlItem& item = *entry.item;
    if (GlItemIfStateOk(item) && GlItemIfAppStateOk(item) && GlItemIfFlagOk(item)) continue;
    GlOutQueue("The following command is presently not valid and is therefore aborted:\n");
    GlLogShow();
    stop();
    GlLogDrop(GlLogDropped::command);
    unwindCommand();
    return;
  }
}

// Forgets a Ctrl-C that came while the last line ran.
void newLine() {
  (void)GlInterrupted();
  GlOutNewCommand();
}

// Asks the start-up question; the journal is open afterwards.
void startFiles() {
  if (!GlTheTree().header) return;
  const GlStartupResult result = GlTtyStartupDialog();
  if (result != GlStartupResult::completed) GlExit(result == GlStartupResult::refused ? exitFailed : exitLeft);
  if (!GlJnlOpen()) GlExit(exitFailed);
}

// Something of a command was given, but not all. A loop that waits for its next command is complete.
bool isCommandOpen() {
  if (mode.continued || mode.lastRefused.isOpen()) return true;
  return isAnySuspended() || (!GlTtyAtRoot() && (current().loop.empty() || isPartlyEntered(current())));
}

[[noreturn]] void endOfInput(bool byItself) {
  GlTtyNoMoreCommands();
  if (fromScript()) GlOutput(channelError, "Forgot Exit at end of input file or FORCED-EXIT on command line?\n");
  if (byItself) GlTtyEndOfInputBanner();
  GlExitRequest();
}

// A list of what is to be deleted ends where the next command begins, though its ")" was forgotten: else it would take
// the words of that one, and with a "*" all that there is.
void endUnclosedList(std::string_view line) {
  while (GlMListIsOpenToDestroy(current())) {
    std::vector<GlTtyToken> words = GlTtyTokensOf(line);
    std::erase_if(words, [](const GlTtyToken& word) { return word.kind == GlTtyTokenKind::program; });
    words.resize(2);
    if (!GlTtyChooseCommand(GlTheTree().menuBar, words[0], words[1])) return;
    if (GlMListHasNames(current(), *words[0].value, *words[1].value)) return;
    abortCommand("Missing ) before the next command: " + *words[0].raw + "\n", GlScriptLine::channel());
    mode.lastRefused.forget(); // the line does not go on with it
    beginCommand();
  }
}

// An empty cell of a spreadsheet is no word: the next cell takes its place, and so do all behind it.
void noteSplitRow() {
  auto* table = std::get_if<MatrixPart>(&current().part);
  if (!table || !table->open || table->column == 0 || !mode.hadTab || std::exchange(table->splitTold, true)) return;
  message(Severity::note, "Some rows of the table go over several lines.\n"
                          "Fill empty cells, with 0 or, for densities, 1E-9.");
}

// Nothing of it runs, nor of the lines that it continues.
std::string refuseLine(const PrCommand& command) {
  mode.continued.reset();
  GlOutput(channelError, command.fault);
  std::ranges::move(GlTtyTokensOf(*command.text), std::back_inserter(GlTtyPending()));
  if (somebodyAnswers())
    stop();
  else
    refuseCommand();
  return GlTtyPrompt();
}

// Ctrl-C ends a script, as it ends a command file. A person only gives up a command.
void endInterruptedScript() {
  if (!fromScript() || endingCode() != 0 || !GlInterrupted()) return;
  if (!mode.stopped) { // else the command has said so
    GlOutput(GlScriptLine::channel(), "Interrupted.\n");
    refused();
  }
  GlExitRequest(exitFailed);
}

} // namespace

void GlTtyMainLoop() {
  startFiles();
  if (GlStartApplication() != GlCbkDone) GlExit(exitFailed);
  PrTlkSelect();
  GlFillUsedFlagLists();

  std::string prompt = GlTtyPromptText(current()).value_or("");
  if (const std::optional<std::string> file = ArgGetText("COMMAND-FILE"); file && !StrIsBlank(*file)) {
    const GlScriptLine fromStart("/COMMAND-FILE", 0);
    prompt = GlTtyCommand("@" + StrQuote(*file)); // one quoted text, whatever the name holds
  }
  if (ArgGetText("FORCED-EXIT") == "ON") {
    GlTtyNoMoreCommands();
    GlOutput(channelNormal, "\nProgram exit requested from command line\n");
    GlExitRequest();
  }

  GlTtyLinesAhead waiting(GlTtyShowWaiting);
  for (int line = 1;; line++) {
    std::optional<GlScriptLine> script;
    if (!personTypes()) script.emplace("standard input", line);
    if (GlTtyAtRoot() && !isCommandOpen()) mode.typed.clear();
    endInterruptedScript(); // Ctrl-C may have come while the program started
    if (!fromScript()) newLine();
    PrTlkSelect();
    const PrCommand command = PrTlkReceiveCommand(prompt);
    const std::optional<std::string>& text = command.text;
    waiting.cameEarlier = std::exchange(mode.pasted, command.moreWaits);
    if (endingCode() != 0) GlExitRequest();
    endInterruptedScript();
    if (!text || GlTtyIsEndOfInput(*text)) endOfInput(text.has_value());
    const bool interrupted = GlInterrupted();
    newLine();
    if (interrupted) mode.continued.reset();
    prompt = command.fault.empty() ? GlTtyCommand(interrupted ? ".." : *text, &waiting) : refuseLine(command);
    if (somebodyAnswers()) mode.lastRefused.forget(); // nothing of what was pasted waits any more
    endInterruptedScript();

    PrTlkSelect();
    if (GlLinkedToParent()) BfPutTxt("Prompt", prompt);
    PrTlkSendEvent(GlCbkLastStatus() != GlCbkDone ? 1 : 0, true);
    BfClearBuffer();
  }
}

void GlTtyNoMoreCommands() {
  if ((mode.stopped && !mode.lastRefused.isOpen()) || mode.place.empty() || !isCommandOpen()) return;
  const GlScriptLine begun(mode.place, 0);
  GlOutput(GlScriptLine::channel(), "The input ended before the command was complete.\n");
  mode.typed += mode.continued.value_or("");
  refused();
}

std::string GlTtyCommand(std::string_view line, GlTtyLinesAhead* ahead) {
  mode.stopped = false;
  if (!mode.continued && !mode.lastRefused.isOpen()) beginCommand();
  std::string text = std::exchange(mode.continued, {}).value_or("");
  if (line.ends_with('\n')) line.remove_suffix(1);
  // Lines of a file come with a carriage return: there a "\" joins nothing.
  const bool mayContinue = !line.ends_with('\r');
  if (!mayContinue) line.remove_suffix(1);
  text += line;
  if (mayContinue && text.ends_with('\\')) {
    text.pop_back();
    mode.continued = std::move(text);
    return ">> ";
  }

  if (ahead && ahead->separatesRows(current(), text)) {
    mode.lastRefused.forget(); // the rows are for this table
    return GlTtyPrompt();
  }
  if (!somebodyAnswers() || GlTtyReadingFile() || (ahead && ahead->cameEarlier)) endUnclosedList(text);
  if (fromScript() || GlTtyReadingFile() || (ahead && ahead->cameEarlier)) noteSplitRow();
  mode.hadTab = text.find('\t') != std::string::npos;
  GlOutcomeOpen();
  std::deque<GlTtyToken>& pending = GlTtyPending();
  const std::string_view unread = GlTtyRunLine(text);
  const bool lacksValue = !unread.empty() && !somebodyAnswers(); // in the middle
  if (lacksValue) std::ranges::move(GlTtyTokensOf(unread), std::back_inserter(pending));
  switch (mode.lastRefused.next(text)) {
  case GlTtyRefusedCommand::Line::rest: return GlTtyPrompt();
  case GlTtyRefusedCommand::Line::command: beginCommand(); break;
  case GlTtyRefusedCommand::Line::other: break;
  }
  if (mode.typed.size() < mostTyped) mode.typed += (mode.typed.empty() ? "" : " ") + text;
  if (auto* box = std::get_if<MListBoxPart>(&current().part);
      box && GlTtyPersonTypes() && !(ahead && ahead->cameEarlier))
    box->notExcluded.clear(); // the line before told it, and the person goes on
  if (lacksValue) refuseCommand();
  while (!pending.empty()) {
    GlTtyToken token = std::move(pending.front());
    pending.pop_front();
    if (token.kind == GlTtyTokenKind::abort) mode.abandoned = true;
    if (mode.startup && (token.kind == GlTtyTokenKind::insert || token.kind == GlTtyTokenKind::readFile)) {
      GlOutput(channelError, *token.raw + " cannot be used at this stage\n");
      pending.clear();
      break;
    }
    mode.lastRefused.wordRuns(token);
    interpret(token);
    checkStack();
    mode.lastRefused.wordRan();
  }
  GlOutcomeClose(true, mode.typed);
  GlCommandDone();
  GlDialogsLeave();
  return GlTtyPrompt();
}

std::string GlTtyPrompt() {
  GlItem& item = current();
  std::string prompt = GlTtyPromptText(item).value_or("");
  const std::optional<std::string> byDefault = GlTtyDefault(item);
  if (byDefault && GlTtyTheCalculator().setDefault)
    if (const std::optional<double> number = StrReadDouble(*byDefault)) GlTtyTheCalculator().setDefault(*number);
  if (!atRoot()) prompt += "? ";
  if (byDefault) prompt += "/" + *byDefault + "/";
  return prompt;
}

GlTtyWords GlTtyChoices() {
  GlItem& item = current();
  GlTtyWords result{.words = GlTtyChoiceList(item)};
  StrList& words = result.words;
  if (const std::optional<std::string> byDefault = GlTtyDefault(item)) {
    result.current = StrVecIndexNoCase(words, *byDefault);
    if (result.current < 0) {
      words.insert(words.begin(), *byDefault);
      result.current = 0;
    }
  }
  for (std::string& word : words) word = StrQuoteIfBlank(word);

  std::string_view more;
  if (item.type != GlItemType::MListBox) {
    if (!item.loop.empty())
      more = "END";
    else if (item.type != GlItemType::MenuBar && !GlItemSelection(&item) && !isPartlyEntered(item))
      more = "LOOP";
  }
  if (!more.empty() && (words.empty() || words.back() != more)) words.emplace_back(more);
  return result;
}

int GlTtyActivate(GlItem& item) {
  const GlCbkStatus status =
      item.type == GlItemType::Selection ? GlSelActivate(item) : GlItemActivate(GlCaller::lineMode, item);
  if (status == GlCbkDone) return status;
  // The application says how many levels up the user is to answer again; else the command is given up.
  const int asked = GlNewTryCount();
  stop();
  const int levels = somebodyAnswers() ? asked : 0;
  for (int i = 1; i < levels && !atRoot(); i++) {
    current().loop.clear();
    pop();
  }
  if (levels > 0) {
    markAgain();
    GlLogDropTo(top().logged);
  } else {
    GlLogDrop(GlLogDropped::toLoop);
    unwind();
  }
  mode.errors = 0;
  return status;
}

bool GlTtyAsksAgain() { return somebodyAnswers() && !GlTtyAtRoot(); }

bool GlTtyBeginsCommand(const GlTtyToken& word) {
  return !GlTtyPending().empty() && GlTtyChooseCommand(GlTheTree().menuBar, word, GlTtyPending().front());
}

bool GlTtyPersonTypes() { return personTypes() && !mode.pasted && !GlTtyReadingFile(); }

bool GlTtyAsksMoreAfter(GlItem& item) {
  // A button at the foot of a dialog completes it, whichever button Return would press. One of a Selection goes with
  // the objects that are selected already.
  const GlItemType parent = item.parent ? item.parent->type : GlItemType::Root;
  const bool completes =
      item.type == GlItemType::PushButton && (parent == GlItemType::FinalButtons || parent == GlItemType::Selection);
  return !completes && GlTtyNextItem(&item) != nullptr;
}

void GlTtySetStartup(bool on) {
  mode.startup = on;
  if (on) mode.abandoned = false;
}
bool GlTtyAbandoned() { return mode.abandoned; }

void GlTtyEndOfInputBanner() { banner(" *     END OF INPUT  --  FORCED EXIT OF PROGRAM    *\n"); }
bool GlTtyIsEndOfInput(std::string_view text) { return text.empty() || trim(text) == kPrEndOfInput; }

bool GlTtyStopped() { return mode.stopped; }
void GlTtySetStopped(bool on) { mode.stopped = on; }

void GlTtyReset() {
  mode = {};
  forget();
  GlTtyPending().clear();
}
