// messages.h
//
// Messages to the user, and the status word of the routine that failed last.
//
// The short way, for one message in one place:
//
//     message(Severity::warning, "Cannot find body: $$$$$$$$", name);
//     message(Severity::warning, "Wave direction $$$.$ is not defined\nUse one of $$$ directions", 270.0f, 12);
//
// The long way, for a message that grows: a routine builds it line by line in one shared buffer, fills the "$" fields
// of the text with its values, in the order in which they stand, and issues the buffer with a severity:
//
//     MSGPUT("Wave direction $$$.$ is not defined");
//     MSGFRV(270.0f);
//     MSGUSE(2);                  // "   ** Wave direction 270.0 is not defined"
//
//     MSGPUT("Illegal value:");   // no field: the values are appended, each after the given number of blanks
//     MSGAPI(1, 42);
//     MSGUSE(1);                  // "    * Illegal value: 42"
//
// Fields
//     $$$$      a text, or a whole number right-justified          MSGFTX, MSGFIV
//     $$$.$$    a real number, fixed point, 2 places               MSGFRV (float), MSGFDV (double)
//     $$$$E$$$  the same with an exponent: 1.234E+01
//     $$$$G$$$  fixed point with 3 significant digits where that is possible, else with an exponent
// A number that does not fit is written out all the same; a text that does not fills its field with stars. A "." or
// one of the letters E, F, G directly before a "$" belongs to the field, so write "LENGTH$$$", but "SIZE $$$"; one
// directly behind a real field, "$$$.$$.", ends the program. A text that comes from the user goes into a field, or is
// appended when every field has its value: then a "$" in it is never taken for a field.
//
// Severities: 0 tells, 1 notes, 2 warns. The buffer holds 24 lines of 80 characters; a longer text goes on in further
// lines, broken at a blank. A word that is longer than a line is cut, and joined by "&". Whatever is issued also goes to the run's log file.
//
// Quiet stretches: "Quiet hush(4);" drops every message up to that severity until the end of the block.

#pragma once

#include <concepts>
#include <string>
#include <string_view>

// ---- One message in one call

enum class Severity { info = 0, note = 1, warning = 2 };

namespace messages {

// Fills the next "$" field of the buffer; without one left, appends the value after one blank.
class Fields {
public:
  void put(std::string_view value);
  void put(int value);
  void put(float value);
  void put(double value);

private:
  bool left();
  bool appended_ = false;
};

void putLines(std::string_view text); // one MSGPUT for each line of the text

} // namespace messages

// Issues the text with its values; "\n" starts a new line. What stands in the buffer already is issued with it.
// A value is a text, an int, a float or a double (convert others: a wrong kind fills the field with stars).
template <class... Values>
void message(Severity severity, std::string_view text, const Values&... values);

// ---- Building the buffer

// Starts a new line with the text.
void MSGPUT(std::string_view text);

// Appends to the last line, after the given number of blanks. What would pass column 73 goes on in a new line, broken
// at a blank.
void MSGAPP(int blanks, std::string_view text);
void MSGAPI(int blanks, int value);
// layout and digits as in REATXT (support/text/text.h): "Pretty" with 0 digits gives up to 6 (MSGAPR), 11 (MSGAPD).
void MSGAPR(int blanks, float value, std::string_view layout = "Pretty", int digits = 0);
void MSGAPD(int blanks, double value, std::string_view layout = "Pretty", int digits = 0);

// Put a value into the next "$" field. When there is none left, the value is appended after one blank, and the misuse
// is reported on the log.
void MSGFTX(std::string_view text);
void MSGFIV(int value);
void MSGFRV(float value);
void MSGFDV(double value);

// Adds a line with the text of an I/O status (support/utilities/files.h): "    29:FILE NOT FOUND".
void MSGOPR(int ioStatus);

// The next "$" field, and moves on behind it. letter: "I" for a plain run of "$", else "F", "E" or "G"; ' ' when
// there is none left (reported on the log). Line and column count from 1.
struct MessageField {
  int line = 0;
  int column = 0;
  int width = 0;
  int places = 0;
  char letter = ' ';
};
MessageField FINDLC();

// ---- Issuing or dropping it

// Issues the buffer and empties it. An empty buffer shows nothing.
//     0, 1, 2    told, noted, warned (higher ones are shown as 2)
//     99, -1     the default severity (MSGDSU); 99 with the open dialog as owner
//     100 + s    severity s with the open dialog as owner of the message box
//     -100       a question
void MSGUSE(int severity);

// The warnings and errors that were issued so far.
int warningsIssued();

// Drops the buffer.
void MSGCLR();

// Takes the first line out of the buffer, e.g. to print it elsewhere. False when the buffer is empty.
bool MSGGET(std::string& line);

// Switches the severities 0 to level "OFF" or "ON" again; pairs of them nest. "RESET" switches all on.
void MSGLVL(std::string_view option, int level);

// Messages up to the level are dropped as long as this lives.
class Quiet {
public:
  explicit Quiet(int level) : level_(level) { MSGLVL("OFF", level_); }
  ~Quiet() { MSGLVL("ON", level_); }
  Quiet(const Quiet&) = delete;
  Quiet& operator=(const Quiet&) = delete;

private:
  int level_;
};

// ---- The status word
//
// A routine that fails says so here and leaves its lines in the buffer; its caller decides whether they are shown:
//
//     MSGPUT("No such key"); MSGSTS("GLIMRA", "XSGTVC", -3, statusError); return;      // the routine
//     if (MSGSTE()) MSGSTU(0);                                                         // its caller

enum StatusKind { statusOk = 0, statusWarning = 1, statusError = 2 };

struct StatusWord {
  int code = 0;
  int kind = statusOk;
  std::string module;
  std::string routine;
};

// Sets the status word.
void MSGSTS(std::string_view module, std::string_view routine, int code, int kind);

const StatusWord& MSGSTG();

// True when the status word says "error".
bool MSGSTE();

// Issues the buffer as the status word asks for, then resets the word. Level: up to which kind (1 warning, 2 error)
// the lines are shown with the open dialog as owner instead of plainly; -1 drops them.
void MSGSTU(int level);

void MSGSTR();

// With the trace switch on, every MSGSTS and MSGTRC leaves a line in the buffer that says who set what.
void MSGTRC(std::string_view module, std::string_view routine, std::string_view text);
void MSGOPS(char option, int value); // option 'S': the trace switch
int MSGOPG(char option);

// ---- Misuse and fatal errors

// "***** SYSTEM ERROR IN ROUTINE: name *****" with the lines of the buffer, then the program stops with code 2.
[[noreturn]] void MSGSYS(std::string_view routine);

// Reports a misuse of this module on the log, with the lines of the buffer. Ends the program with code 2, and says so
// on standard error, unless the call before was MSGILL("NO ABORT").
void MSGILL(std::string_view routine, std::string_view text = "", int value = 0);

// ---- Start

// Starts the module, or starts it again: the buffer is empty and all severities are on. logUnit is the unit to which
// issued output is copied (0 for none), stars the width of the column of stars, highest the highest severity shown.
// From here on whatever the output channels show is copied to the log.
void MSGINI(int logUnit = 6, int stars = 5, int highest = 2);

// The default severity (0 after MSGINI; this program sets 2) and the thresholds from which a severity counts as error
// and as warning.
void MSGDSU(int severity);
void MSGSEV(int error, int warning);

// Copies a text to the log, each line after one blank. Nothing is written as long as no log file is open.
void MSGLOG(std::string_view text);

// Puts the module back to before MSGINI, for tests.
void resetMessages();

// ---- The template behind message()

template <class... Values>
void message(Severity severity, std::string_view text, const Values&... values) {
  static_assert(((std::convertible_to<const Values&, std::string_view> || std::same_as<Values, int> ||
                  std::same_as<Values, float> || std::same_as<Values, double>)&&...),
                "a value of a message is a text, an int, a float or a double");
  messages::putLines(text);
  [[maybe_unused]] messages::Fields fields;
  (fields.put(values), ...);
  MSGUSE(static_cast<int>(severity));
}
