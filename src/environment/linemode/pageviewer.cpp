/*
 * Gathers printed lines into pages and, at each page break, asks at the terminal whether printing
 * goes on. GlPageViewInit hooks GlPageViewLine and GlPageViewAsk into the output. Lines collect in
 * one page until the break moves it to the finished ones; then the question is repeated until an
 * answer decides, and earlier pages can be shown again in between. All functions share one viewer,
 * which GlPageViewNewCommand empties for the next command.
 */
#include "environment/linemode/pageviewer.h"

#include "base/numbers.h"
#include "base/output.h"
#include "base/text.h"
#include "environment/linemode/tokens.h"
#include "platform/process.h"

#include <string>
#include <utility>
#include <vector>

namespace {

using Page = std::vector<std::string>;

struct Viewer {
  bool on = false;
  // Set by REMAINING-PRINT, or when the next command already waits. Pages are still kept then, but
  // no question comes until GlPageViewNewCommand clears it.
  bool printRest = false;
  Page printing; // lines of the page that is not full yet
  std::vector<Page> pages;
  // An index into pages, so it means something only once the first page is full.
  size_t shown = 0; // counted from 0
};
Viewer viewer;

enum class Command { first, previous, next, last, same, goOn, rest, end };
struct CommandText {
  Command command;
  std::string_view name, help;
};
// The help lists them in this order, as offered() keeps it.
constexpr CommandText commands[] = {{Command::first, "FIRST-PRINTED-PAGE", "Show the first printed page."},
                                    {Command::previous, "PREVIOUS-PRINTED-PAGE", "Show the previous printed page."},
                                    {Command::same, "THIS-PRINTED-PAGE", "Show the same page again."},
                                    {Command::next, "NEXT-PRINTED-PAGE", "Show the next printed page."},
                                    {Command::last, "LAST-PRINTED-PAGE", "Show the last printed page."},
                                    {Command::goOn, "CONTINUE-PRINT", "Continue printing another page."},
                                    {Command::rest, "REMAINING-PRINT", "Print the rest without pause"},
                                    {Command::end, "END", "Abort the printing."}};
constexpr std::string_view pageNumber = "<PAGE NUMBER>";

// The commands that make sense at the page shown. With 3 pages and shown = 2, NEXT and LAST are
// left out, as 2 + 1 < 3 is false; with a single page all four moves are. The steps to shown - 1
// and shown + 1 in answer() rely on this, for they test no bounds themselves.
std::vector<CommandText> offered() {
  std::vector<CommandText> list;
  for (const CommandText& text : commands) {
    const bool before = text.command == Command::first || text.command == Command::previous;
    const bool after = text.command == Command::next || text.command == Command::last;
    if ((!before || viewer.shown > 0) && (!after || viewer.shown + 1 < viewer.pages.size())) list.push_back(text);
  }
  return list;
}

void show(size_t page) {
  viewer.shown = page;
  for (const std::string& line : viewer.pages[page]) writeStandardOutput(line + "\n");
}

// Without a word everything on offer is listed, else what matches it. The page number is added in
// either case, as it is no name that a word could match.
void showHelp(std::optional<std::string_view> word, bool explain) {
  StrList names;
  for (const CommandText& text : offered()) {
    if (word && !StrMatchLabel(*word, text.name)) continue;
    if (explain)
      GlOutQueue("     " + fit(text.name, 23) + std::string(text.help) + "\n");
    else
      names.emplace_back(text.name);
  }
  if (explain) {
    GlOutQueue("     " + fit(pageNumber, 23) + "Show the specified page number.\n");
  } else {
    names.emplace_back(pageNumber);
    GlOutColumns(names);
  }
  GlOutFlush(channelNormal);
}

// Searches only what is on offer now, so NEXT-PRINTED-PAGE at the newest page is warned about like
// an unknown word. The names stand in the order of the list, so that the index found fits both.
std::optional<Command> commandOf(const std::string& word) {
  const std::vector<CommandText> list = offered();
  std::vector<std::string_view> names;
  for (const CommandText& text : list) names.push_back(text.name);
  const int found = StrVecFindAbbrev(names, word);
  if (found >= 0) return list[static_cast<size_t>(found)].command;
  GlOutput(channelWarning, (found == nameAmbiguous ? "Ambiguous input: " : "Cannot understand: ") + word + "\n");
  return {};
}

// Carries out one answer. A value: whether printing goes on; none: ask again.
std::optional<bool> answer(std::string_view line) {
  size_t cursor = 0;
  // Only the first word counts; what stands behind it is dropped.
  const GlTtyToken token = GlTtyNextToken(line, cursor);
  const auto cannot = [](std::string_view what) {
    GlOutput(channelWarning, std::string(what) + "while viewing printed output.\n");
  };
  std::optional<Command> command;
  switch (token.kind) {
  case GlTtyTokenKind::end:
  case GlTtyTokenKind::accept:
  case GlTtyTokenKind::acceptAll: command = Command::goOn; break;
  case GlTtyTokenKind::endLoop: command = Command::end; break;
  case GlTtyTokenKind::name:
  case GlTtyTokenKind::word: command = commandOf(*token.value); break;
  case GlTtyTokenKind::integer:
    // The lower bound matters for 0: it would pass the second test and then wrap around at - 1.
    if (token.integer >= 1 && static_cast<size_t>(token.integer) <= viewer.pages.size()) {
      show(static_cast<size_t>(token.integer) - 1);
    } else {
      GlOutput(channelWarning,
               "Please specify a valid page number from 1 to " + std::to_string(viewer.pages.size()) + "\n");
    }
    break;
  case GlTtyTokenKind::choices: showHelp(token.value, false); break;
  case GlTtyTokenKind::help: showHelp(token.value, true); break;
  case GlTtyTokenKind::shell: break;
  case GlTtyTokenKind::insert: cannot("You cannot insert a command "); break;
  case GlTtyTokenKind::comment: cannot("Comments mode cannot be used "); break;
  case GlTtyTokenKind::program: cannot("Programming mode cannot be used "); break;
  default: cannot(token.raw.value_or("") + " cannot be used with "); break;
  }
  // The word was dealt with above, by showing a page, help or a warning, so the question comes
  // again.
  if (!command) return {};
  switch (*command) {
  case Command::first: show(0); break;
  case Command::previous: show(viewer.shown - 1); break;
  case Command::same: show(viewer.shown); break;
  case Command::next: show(viewer.shown + 1); break;
  case Command::last: show(viewer.pages.size() - 1); break;
  case Command::goOn: return true;
  case Command::rest: viewer.printRest = true; return true;
  case Command::end: return false;
  }
  return {};
}

// An answer, rather than a command that was typed before anybody asked.
bool isAnswer(std::string_view line) {
  const std::string_view word = trim(line);
  // These take the default, CONTINUE-PRINT.
  if (word.empty() || word == ":" || word == ";") return true;
  // No answer has two words, so PRINT OVERVIEW is a command.
  if (word.find_first_of(" \t") != std::string_view::npos) return false;
  // With 3 pages, 3 is an answer, but 4 is left for the command that comes next.
  if (const std::optional<double> page = StrReadDouble(word))
    return *page >= 1 && *page <= static_cast<double>(viewer.pages.size());
  std::vector<std::string_view> names;
  for (const CommandText& text : offered()) names.push_back(text.name);
  // An ambiguous abbreviation gives a negative number too, and so counts as the next command.
  return StrVecFindAbbrev(names, word) >= 0;
}

} // namespace

void GlPageViewInit() {
  viewer = {};
  viewer.on = inputIsTerminal() && outputIsTerminal();
  GlOutHooks().printedLine = GlPageViewLine;
  // The hook wants a number: 1 goes on, 2 stops the printing.
  GlOutHooks().pageBreak = [] { return GlPageViewAsk() ? 1 : 2; };
}

void GlPageViewLine(std::string_view line) {
  if (viewer.on) viewer.printing.emplace_back(line);
}

bool GlPageViewAsk() {
  if (!viewer.on) return true;
  // Kept before printRest is looked at, so the page count stays right also while nothing is asked.
  viewer.pages.push_back(std::move(viewer.printing));
  viewer.printing.clear();
  viewer.shown = viewer.pages.size() - 1;
  if (viewer.printRest) return true;
  for (;;) {
    std::string prompt = "End of page " + std::to_string(viewer.shown + 1);
    if (viewer.shown + 1 != viewer.pages.size())
      prompt += " (" + std::to_string(viewer.pages.size()) + " pages printed)";
    prompt += ". Give print option? /CONTINUE-PRINT/ ";
    // Looked up before reading: a line that is there already may be a command, and then the
    // question must not appear at all.
    const bool waited = inputWaits();
    InputLine line = readStandardInput(std::string::npos, waited ? "" : prompt);
    // Nobody can answer any more, so the printing stops.
    if (line.end || line.interrupted) return false;
    if ((waited || line.moreWaits) && !isAnswer(line.text)) { // the next command
      // Whoever reads commands gets the line again. Printing runs to its end first, without
      // another question, as this line would be in the way each time.
      putBackInput(std::move(line));
      viewer.printRest = true;
      return true;
    }
    // The question was held back while the line was in doubt; now that it is an answer, it is
    // shown after all.
    if (waited) writeStandardOutput(prompt);
    if (const std::optional<bool> goesOn = answer(line.text)) return *goesOn;
  }
}

void GlPageViewNewCommand() {
  // Whether there is a terminal was found out once, by GlPageViewInit, and must outlive the
  // clearing.
  const bool on = viewer.on;
  viewer = {};
  viewer.on = on;
}
