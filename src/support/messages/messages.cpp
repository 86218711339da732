/*
 * Builds messages in one shared buffer, kept with the switches, thresholds and status word in a
 * single static state. MSGPUT and MSGAPP add text, FINDLC walks a cursor over the "$" fields, and
 * the MSGF routines fill them or append the value when no field is left. MSGUSE hands the lines to
 * the output hook and empties the buffer, even when the severity is switched off. MSGINI must run
 * before MSGPUT or MSGAPP, otherwise checkStarted reports a misuse through MSGILL, which normally
 * ends the program.
 */
#include "support/messages/messages.h"

#include "base/notes.h"
#include "base/numbers.h"
#include "base/output.h"
#include "base/text.h"
#include "support/text/text.h"
#include "support/utilities/files.h"
#include "support/utilities/run.h"

#include <algorithm>
#include <array>
#include <optional>
#include <utility>
#include <vector>

namespace {

constexpr std::size_t mostLines = 24;
constexpr std::size_t lineLength = 80;
// Also sizes Messages::off, where a severity serves as index; MSGINI and MSGLVL therefore limit
// their arguments to it.
constexpr int highestLevel = 10;

// Both count from 0, and the column counts bytes; MessageField counts from 1, so FINDLC adds 1 and
// replaceField takes it off again.
struct Place {
  std::size_t line = 0;
  std::size_t column = 0;
};

struct Messages {
  std::vector<std::string> lines; // of at most lineLength characters
  Place cursor;                   // where the search for the next field begins
  bool started = false;
  // Holds for one report only: MSGILL sets it back to true as it reads it.
  bool nextReportIsFatal = true;

  int logUnit = 0;
  // Must not be less than highest: MSGUSE subtracts the severity from it without a sign. MSGINI
  // raises it where needed.
  int stars = 5;
  int highest = 2;
  int usual = 0;
  int error = 4;
  int warning = 2;
  std::array<int, highestLevel + 1> off{}; // how often each severity is switched off
  int warnings = 0;                        // that were issued

  StatusWord status;
  int trace = 0;
};

Messages& state() {
  static Messages messages;
  return messages;
}

// A misuse that the program survives.
void note(std::string_view routine, std::string_view text, int value) {
  // This call reports nothing and only spares the next one, so nothing that might call MSGILL may
  // come between the two.
  MSGILL("NO ABORT");
  MSGILL(routine, text, value);
}

void checkStarted() {
  if (!state().started) MSGILL("MSGICK", "KLONER HAS NOT BEEN INITIALISED", 0);
}

// With the thresholds 4 and 2 that MSGINI sets, 0 and 1 are OK, 2 and 3 a warning, and 4 or more
// an error.
int kindOf(int severity) {
  if (severity >= state().error) return statusError;
  return severity >= state().warning ? statusWarning : statusOk;
}

// False means that the buffer was full and the text is lost; callers that must not lose it call
// clearWhenFull first.
bool addLine(std::string text) {
  if (state().lines.size() >= mostLines) return false;
  state().lines.push_back(std::move(text));
  return true;
}

void clearWhenFull(std::string_view routine) {
  if (state().lines.size() < mostLines) return;
  // Reported before the clearing, because MSGILL lists the lines of the buffer, which are gone
  // afterwards.
  note(routine, "CLEARING BUFFER: TOO MANY LINES IN BUFFER:", static_cast<int>(mostLines));
  MSGCLR();
}

// How long a line gets that is broken at a blank: with its stars, it still fits a screen.
std::size_t brokenLength() { return lineLength - 2 - static_cast<std::size_t>(state().stars); }

// Where a text goes on in a new line when only so many characters of it fit: behind a blank. 0: no word of it fits.
std::size_t breakOf(std::string_view text, std::size_t characters) {
  // For "Wave direction" and 8 characters, "Wave dir" fits, its last blank is at index 4, and the
  // result is 5: "Wave " stays and "direction" goes on. The result counts bytes, ready for substr.
  // Without the test for 0, fits - 1 would wrap around.
  const std::size_t fits = firstCharacters(text, characters).size();
  const std::size_t blank = fits > 0 ? text.find_last_of(' ', fits - 1) : std::string_view::npos;
  return blank == std::string_view::npos ? 0 : blank + 1;
}

// A line as it is shown and logged: at least one character.
std::string_view shown(std::string_view line) {
  line = trimEnd(line);
  return line.empty() ? " " : line;
}

// ---- Fields

bool isFieldLetter(char c) { return c == '.' || c == 'E' || c == 'F' || c == 'G'; }

std::size_t runOfDollars(std::string_view line, std::size_t from) {
  return std::min(line.find_first_not_of('$', from), line.size()) - from;
}

// The first field at or behind the cursor.
std::optional<Place> nextField() {
  const Messages& m = state();
  for (std::size_t line = m.cursor.line; line < m.lines.size(); ++line) {
    const std::string& text = m.lines[line];
    // The cursor's column counts in its own line only; later lines are searched from their start.
    for (std::size_t i = line == m.cursor.line ? m.cursor.column : 0; i < text.size(); ++i) {
      const bool before = isFieldLetter(text[i]) && i + 1 < text.size() && text[i + 1] == '$';
      if (text[i] == '$' || before) return Place{line, i};
    }
  }
  return std::nullopt;
}

void replaceField(const MessageField& field, std::string_view text) {
  std::string& line = state().lines[static_cast<std::size_t>(field.line) - 1];
  const std::size_t before = line.size();
  line.replace(static_cast<std::size_t>(field.column) - 1, static_cast<std::size_t>(field.width), text);
  // FINDLC has already put the cursor behind the field, so it must move with the text that
  // follows. When 1234567 replaces "$$$$", it moves on by 3. For a shorter text the unsigned
  // difference wraps, but the sum still comes out right.
  state().cursor.column += line.size() - before;
}

void writeField(const MessageField& field, std::string_view text) {
  const std::size_t width = static_cast<std::size_t>(field.width);
  // Measured in characters, not bytes, so a text with multi-byte characters is not taken for too
  // wide.
  replaceField(field, characterCount(text) > width ? std::string(width, '*') : fit(text, width));
}

// A number that its field has no room for, as -135 in "$$$.$$", is written out: the message is about it.
void writeNumber(const MessageField& field, const std::string& edited, std::string whole) {
  whole.resize(std::max(whole.size(), static_cast<std::size_t>(field.width)), ' ');
  replaceField(field, edited.starts_with('*') ? whole : edited);
}

void writeReal(const MessageField& field, double value) {
  std::string edited = "*";
  switch (field.letter) {
  case 'E': edited = scientificField(value, field.width, field.places); break;
  case 'F': edited = fixedField(value, field.width, field.places); break;
  case 'G': edited = generalField(value, field.width, field.places); break;
  default: break;
  }
  writeNumber(field, edited, generalText(value, 6));
}

void appendWhen(std::string_view word, std::string_view name) {
  // Without a name the word before it is dropped too, so no "set by" is left hanging.
  if (trimEnd(name).empty()) return;
  if (!word.empty()) MSGAPP(1, word);
  MSGAPP(1, name);
}

} // namespace

// ---- One message in one call

namespace messages {

void putLines(std::string_view text) {
  for (const std::string& line : splitLines(text)) MSGPUT(line);
}

// Once a value was appended, a "$" in it must not be taken for the next field.
bool Fields::left() {
  // nextField only looks and leaves the cursor alone, so the MSGF routine that put calls finds the
  // same field. Asking here first also avoids the misuse report that FINDLC makes when no field is
  // left.
  appended_ = appended_ || !nextField();
  return !appended_;
}

void Fields::put(std::string_view value) { left() ? MSGFTX(value) : MSGAPP(1, value); }
void Fields::put(int value) { left() ? MSGFIV(value) : MSGAPI(1, value); }
void Fields::put(float value) { left() ? MSGFRV(value) : MSGAPR(1, value); }
void Fields::put(double value) { left() ? MSGFDV(value) : MSGAPD(1, value); }

} // namespace messages

// ---- Building the buffer

void MSGPUT(std::string_view text) {
  constexpr std::size_t inFirst = lineLength - 2;  // and " &"
  constexpr std::size_t inMiddle = lineLength - 4; // and "& " before, " &" behind
  checkStarted();
  clearWhenFull("MSGPUT");
  text = trimEnd(text);
  if (characterCount(text) <= lineLength) {
    addLine(std::string(text));
    return;
  }
  // Leading blanks before a very long word also offer a break, but would give an empty line; such
  // a text is cut with "&" below.
  if (const std::size_t end = breakOf(text, brokenLength()); !trimEnd(text.substr(0, end)).empty()) {
    // The rest goes through MSGPUT again only while a line is free. In a full buffer that call
    // would clear the lines just written, so the rest is dropped instead.
    if (addLine(std::string(trimEnd(text.substr(0, end)))) && state().lines.size() < mostLines)
      MSGPUT(text.substr(end));
    return;
  }
  const auto take = [&text](std::size_t characters) {
    const std::string part(firstCharacters(text, characters));
    text.remove_prefix(part.size());
    return part;
  };
  // A word of 200 characters gives 78, then 76, then the last 46; with the marks no line is longer
  // than 80.
  bool room = addLine(take(inFirst) + " &");
  while (room && characterCount(text) > inFirst) room = addLine("& " + take(inMiddle) + " &");
  if (room) addLine("& " + std::string(text));
}

void MSGAPP(int blanks, std::string_view text) {
  checkStarted();
  std::vector<std::string>& lines = state().lines;
  // An empty buffer gets its first line even when the text turns out empty, and MSGUSE then shows
  // a blank line.
  if (lines.empty()) lines.emplace_back();
  text = trimEnd(text);
  if (text.empty()) return;

  const std::size_t limit = brokenLength();
  // Trailing blanks of the line do not count, so the gap is exactly what was asked for: "Illegal
  // value:" has 14 characters, one blank makes 15, and "42" starts in column 16. A negative number
  // of blanks counts as 0.
  const std::size_t before = characterCount(trimEnd(lines.back())) + static_cast<std::size_t>(std::max(blanks, 0));
  std::size_t taken = text.size();
  // Stays 0 when not even the first word fits; the last line is then left alone and the whole text
  // starts a new one.
  if (before + characterCount(text) > limit) taken = breakOf(text, limit > before ? limit - before : 0);
  if (taken > 0) lines.back() = fit(lines.back(), before) + std::string(text.substr(0, taken));
  if (taken < text.size()) MSGPUT(text.substr(taken));
}

void MSGAPI(int blanks, int value) { MSGAPP(blanks, integerText(value)); }

void MSGAPR(int blanks, float value, std::string_view layout, int digits) {
  MSGAPP(blanks, REATXT(value, "Left", layout, digits, 30));
}

void MSGAPD(int blanks, double value, std::string_view layout, int digits) {
  MSGAPP(blanks, DBLTXT(value, "Left", layout, digits, 30));
}

MessageField FINDLC() {
  Messages& m = state();
  const std::optional<Place> start = nextField();
  if (!start) {
    // The position is told as one number, with lineLength columns to a line. The returned width of
    // 0 tells the MSGF routines to append.
    note("FINDLC", "$$ FIELD NOT FOUND, J=", static_cast<int>(m.cursor.line * lineLength + m.cursor.column + 1));
    return {};
  }
  const std::string& text = m.lines[start->line];
  MessageField field{static_cast<int>(start->line) + 1, static_cast<int>(start->column) + 1, 0, 0, 'I'};
  // "$$$.$$" has a run of 3, then the point and 2 places: width 6, letter F. ".$$" starts with a
  // run of 0 and gets width 3.
  std::size_t end = start->column + runOfDollars(text, start->column);
  // The letter needs a "$" behind it to belong to the field, so the point that ends the sentence
  // "Use $$$." leaves a plain field.
  if (end + 1 < text.size() && isFieldLetter(text[end]) && text[end + 1] == '$') {
    field.letter = text[end] == '.' ? 'F' : text[end];
    const std::size_t places = runOfDollars(text, end + 1);
    field.places = static_cast<int>(places);
    end += 1 + places;
    if (end < text.size() && isFieldLetter(text[end])) MSGILL("FINDLC", "$$ FIELD MAY NOT END WITH . E F G", 0);
  }
  field.width = static_cast<int>(end - start->column);
  m.cursor = {start->line, end};
  return field;
}

void MSGFTX(std::string_view text) {
  const MessageField field = FINDLC();
  field.width > 0 ? writeField(field, trimEnd(text)) : MSGAPP(1, text);
}

void MSGFIV(int value) {
  const MessageField field = FINDLC();
  field.width > 0 ? writeNumber(field, integerField(value, field.width), integerText(value)) : MSGAPI(1, value);
}

void MSGFRV(float value) {
  const MessageField field = FINDLC();
  field.width > 0 ? writeReal(field, value) : MSGAPR(1, value);
}

void MSGFDV(double value) {
  const MessageField field = FINDLC();
  field.width > 0 ? writeReal(field, value) : MSGAPD(1, value);
}

void MSGOPR(int ioStatus) {
  // addLine alone would silently drop the text in a full buffer. MSGPUT is not used here, so the
  // text is neither trimmed nor broken.
  clearWhenFull("MSGOPR");
  addLine(UTIOER(ioStatus));
}

// ---- Issuing or dropping it

void MSGUSE(int given) {
  constexpr int question = -100;
  constexpr int withOwner = 100;
  constexpr int questionMode = 110;
  Messages& m = state();
  if (given < -1 && given != question) note("MSGUSE", "ILLEGAL VALUE OF ISEV=", given);

  // Stays in force for -1, 99 and illegal values, which are reported but still issued.
  int severity = m.usual;
  if (given == question) {
    severity = 0;
  } else if (given >= withOwner) {
    severity = given - withOwner;
  } else if (given >= 0 && given != 99) {
    severity = given;
  }
  // Keeps the index into off in range and the number of stars within their column: MSGUSE(4) with
  // a highest severity of 2 goes on as 2.
  severity = std::min(severity, m.highest);

  if (m.off[static_cast<std::size_t>(severity)] == 0 && !m.lines.empty()) {
    const std::size_t stars = static_cast<std::size_t>(severity);
    const std::size_t width = static_cast<std::size_t>(m.stars);
    // Severity 2 in a column of 5 gives "   ** "; further lines are indented by the same 6
    // characters.
    std::string prefix = std::string(width - stars, ' ') + std::string(stars, '*') + ' ';
    for (const std::string& line : m.lines) {
      GlMsgOutHook(-1, prefix + std::string(shown(line)));
      prefix.assign(width + 1, ' ');
    }
    // Made from the kind, not the severity: with the thresholds of MSGINI, 2 gives mode 1 and 102
    // gives 101. 99 also brings the owner.
    const int mode = kindOf(severity) + (given >= 99 ? withOwner : 0);
    if (kindOf(severity) != statusOk)
      ++m.warnings;
    else if (severity > 0)
      GlOutNote();
    // The lines went out one by one with -1; the mode follows once, behind the last of them.
    GlMsgOutHook(given == question ? questionMode : mode);
  }
  MSGCLR();
}

int warningsIssued() { return state().warnings; }

void MSGCLR() {
  state().lines.clear();
  state().cursor = {};
}

bool MSGGET(std::string& line) {
  Messages& m = state();
  line.clear();
  if (m.lines.empty()) return false;
  line = trimEnd(m.lines.front());
  m.lines.erase(m.lines.begin());
  // The remaining lines move up by one, and the cursor with them. If it stood in the line taken
  // out, the search starts afresh.
  m.cursor = m.cursor.line > 0 ? Place{m.cursor.line - 1, m.cursor.column} : Place{};
  return true;
}

void MSGLVL(std::string_view option, int level) {
  std::array<int, highestLevel + 1>& off = state().off;
  // The number of severities from 0 to the level: 4 switches five of them, -1 none.
  const std::size_t count = static_cast<std::size_t>(std::clamp(level, -1, highestLevel) + 1);
  if (option == "OFF") {
    for (std::size_t i = 0; i < count; ++i) ++off[i];
  } else if (option == "ON") {
    for (std::size_t i = 0; i < count; ++i) {
      // An "ON" needs an "OFF" before it. A "RESET", which MSGINI also does, takes back the one of
      // a living Quiet, whose destructor then ends up here.
      if (off[i] == 0) {
        note("MSGLVL", "ILLEGAL \"ON: CALL. LEVEL=", level);
        return;
      }
      --off[i];
    }
  } else if (option == "RESET") {
    off.fill(0);
  } else {
    MSGILL("MSGLVL", ("ILLEGAL VALUE OF OPTION = " + std::string(option)).substr(0, lineLength - 1), 0);
  }
}

// ---- The status word

void MSGSTS(std::string_view module, std::string_view routine, int code, int kind) {
  constexpr std::array<std::string_view, 3> names{"OK (status", "WARNING(status", "ERROR (status"};
  // With the switch on, the buffer gets a line such as "ERROR (status -3) set by XSGTVC in
  // GLIMRA".
  if (state().trace != 0) {
    MSGPUT(kind >= statusOk && kind <= statusError ? names[static_cast<std::size_t>(kind)] : "UNKNOWN (status");
    MSGAPI(1, code);
    MSGAPP(0, ")");
    appendWhen("set by", routine);
    appendWhen("in", module);
  }
  state().status = {code, kind, std::string(trimEnd(module)), std::string(trimEnd(routine))};
}

const StatusWord& MSGSTG() { return state().status; }
bool MSGSTE() { return state().status.kind == statusError; }
void MSGSTR() { state().status = {}; }

void MSGSTU(int level) {
  constexpr int withOwner = 100;
  const Messages& m = state();
  const int kind = m.status.kind;
  // Level 0 gives the dialog as owner to each kind, 1 to warnings and errors, 2 to errors alone.
  // An error at threshold 4 and level 1 becomes 104, which MSGUSE then limits to the highest
  // severity.
  int severity = level != 0 ? 0 : withOwner;
  if (kind == statusError || kind == statusWarning) {
    severity = kind == statusError ? m.error : m.warning;
    if (level <= kind) severity += withOwner;
  }
  if (level == -1) {
    MSGCLR();
  } else {
    MSGUSE(severity);
  }
  MSGSTR();
}

void MSGTRC(std::string_view module, std::string_view routine, std::string_view text) {
  if (state().trace == 0) return;
  MSGPUT("TRACE:");
  appendWhen("", text);
  appendWhen("set by", routine);
  appendWhen("in", module);
}

void MSGOPS(char option, int value) {
  if (option == 'S' || option == 's') state().trace = value;
}

int MSGOPG(char option) { return option == 'S' || option == 's' ? state().trace : 0; }

// ---- Misuse and fatal errors

void MSGSYS(std::string_view routine) {
  constexpr int errorWithOwner = 102;
  const std::string stars(static_cast<std::size_t>(state().stars), '*');
  const std::string indent(stars.size() + 1, ' ');
  // Goes straight to the hook, not through MSGUSE, so switched-off severities cannot hide it.
  GlMsgOutHook(-1, stars + " SYSTEM ERROR IN ROUTINE: " + std::string(trimEnd(routine)) + " " + stars);
  for (const std::string& line : state().lines) GlMsgOutHook(-1, indent + std::string(shown(line)));
  GlMsgOutHook(-1, " ");
  GlMsgOutHook(errorWithOwner);
  MSGCLR();
  WINDUP();
  WALK();
  UTEXIT(exitFailed);
}

void MSGILL(std::string_view routine, std::string_view text, int value) {
  Messages& m = state();
  if (routine == "NO ABORT") {
    m.nextReportIsFatal = false;
    return;
  }
  const std::string indent(6, ' ');
  std::vector<std::string> report{
      "***** ILLEGAL USE OF \"KLONER\" MODULE *****", indent + "SUBROUTINE: " + std::string(routine),
      indent + std::string(text) + " " + integerField(value, 8),
      indent + (m.lines.empty() ? "MESSAGE BUFFER IS EMPTY." : "CONTENTS OF MESSAGE BUFFER:")};
  // The lines are copied, not taken out: after a report that the program survives, the message can
  // be built further.
  for (const std::string& line : m.lines) report.push_back(trimEnd(line).empty() ? " " : indent + line);
  report.emplace_back(" ");
  // Reading the flag also sets it back, so the next misuse is fatal again unless it is announced
  // too.
  if (std::exchange(m.nextReportIsFatal, true)) fatalStop(report);
  for (const std::string& line : report) writeRecord(UTUNIT().output, line);
}

// ---- Start

void MSGINI(int logUnit, int stars, int highest) {
  // The limit comes first, since the stars are compared with the result: 3 stars and a highest
  // severity of 12 become 10 and 10.
  if (highest > highestLevel) {
    note("KLONER", "MSTARU TOO LARGE. MAX VALUE USED:", highestLevel);
    highest = highestLevel;
  }
  if (stars < highest) {
    note("KLONER", "NSTARS AND MSTARU INCOMPATIBLE. USING NSTARS:", highest);
    stars = highest;
  }
  Messages& m = state();
  m.logUnit = logUnit;
  m.stars = stars;
  m.highest = highest;
  m.usual = 0;
  // The count of warnings, the status word and the trace switch are not touched by a new start.
  MSGCLR();
  MSGLVL("RESET", 0);
  MSGSEV(4, 2);
  m.started = true;
  GlOutHooks().log = MSGLOG;
}

void MSGDSU(int severity) {
  // Needs the highest severity of MSGINI, which also sets the default back to 0, so call this
  // afterwards.
  state().usual = std::clamp(severity, 0, state().highest);
  if (state().usual != severity) note("MSGDSU", "ILLEGAL VALUE OF LSTARU. USING:", state().usual);
}

void MSGSEV(int error, int warning) {
  // Equal thresholds are refused as well, since no severity would be left for a warning; both old
  // values then stay.
  if (warning >= error) {
    note("MSGSEV", "CALL IGNORED: IWAR MUST BE < IERR. IERR:", error);
    return;
  }
  state().error = error;
  state().warning = warning;
}

void MSGLOG(std::string_view text) {
  const int unit = state().logUnit;
  // Returns without a word, because output can be shown before a log is open or with none at all.
  if (unit < 1 || !unitIsOpen(unit)) return;
  for (const std::string& line : splitLines(trimEnd(text))) writeRecord(unit, " " + (line.empty() ? " " : line));
  flushUnit(unit); // so that the log tells all, however the program ends
}

// The log hook set by MSGINI stays in place, but with the log unit back at 0 MSGLOG writes
// nothing.
void resetMessages() { state() = {}; }
