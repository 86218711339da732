/*
 * Turns a failure number into the lines the user sees, shows them, and ends the program when the
 * failure is fatal. DSIERR is the way in: it has reportText find the number in the table of
 * failures and build the lines, then passes them to DSERRO, which issues them and either returns
 * or shuts down. The flag fatalReport links the two. DSIERR tests it before DSERRO sets it, so the
 * dump belongs to the first fatal report, and a fatal failure raised during the shutdown takes a
 * shorter way out.
 */
#include "database/errors.h"

#include "base/numbers.h"
#include "base/paths.h"
#include "base/text.h"
#include "database/dbfile.h"
#include "database/dump.h"
#include "platform/frontend.h"
#include "support/messages/messages.h"
#include "support/utilities/files.h"
#include "support/utilities/run.h"

#include <algorithm>
#include <array>

namespace {

// The whole width of a report line, so 79 - 18 = 61 characters remain for the text behind the
// header or the blanks.
constexpr std::size_t lineLength = 79;
constexpr std::size_t textColumn = 18; // where the texts begin, from 0
constexpr std::size_t routineLength = 6;

// The order carries meaning twice. The value is the index into headers, and everything from
// programming upwards is fatal, so a new class must go on the proper side of that limit and get
// its header at the same position.
enum Class { information = 1, tableError, fieldError, programming, internal };

// Entry 0 is empty because Class begins at 1. The INFO header has 16 characters and must stay
// shorter than textColumn, since text follows it on the same line. The other headers end in a
// blank because the routine's name is joined directly to them.
constexpr std::array<std::string_view, 6> headers{
    "",
    "%DS--------INFO:",
    "%DS--------ERROR: TABLE description ERROR detected in ",
    "%DS--------ERROR: FIELD description ERROR detected in ",
    "%DS--------FATAL: PROGRAMMING ERROR detected in ",
    "%DS--------FATAL: INTERNAL DS ERROR detected in ",
};

// One line of text for each line of the message; that of information begins beside the header. "%t" stands for the
// caller's text, "%s" for the text of the I/O status.
struct Failure {
  // The key of the search. Numbers have gaps and need no order, but each may appear once only, as
  // the search stops at the first match.
  int number;
  // Chooses the header and decides whether the program survives the report.
  Class kind;
  // Each run of "$" takes one value, right through the text from top to bottom, and the length of
  // the run is the width of the number. "%s" works only as a line of its own. A line that contains
  // "%t" gets no values, so "$" fields must stand in other lines.
  std::string_view text;
};
// Callers must pass values in the order in which the fields appear here. For -35 that is new
// value, old value, table: the first line takes only the caller's text, the second takes two
// values and the third takes the last.
constexpr Failure failures[] = {
    {-2, internal, "Incorrect computed goto branching or\nother error which should not occur"},
    {-3, internal, "Addressing error  $$$$$$$$$$$$  $$$$$$$$$$$$"},
    {-4, internal,
     "Illegal value of parameter JNALLO = $$$$\nJNALLO*JNBYIN is not divisible by JNBYRE and JNBYDP\n"
     "JNBYIN = $$$$    JNBYRE = $$$$    JNBYDP = $$$$"},
    {-5, information, "DATABASE file cannot be changed. The file\n%t is in the way"},
    {-6, internal, "JLNPAG has to be dividable by JLNFRC\nJLNPAG = $$$$$$$$ and JLNFRC = $$$$$$$$"},
    {-8, information,
     "Failed to OPEN DATABASE file\n%t\nThe last run was stopped while it changed the file, and what\n"
     "would put it back cannot be used. Nothing has been changed\n%t.undo is damaged: go on with a backup"},
    {-9, information,
     "Failed to ALLOCATE space\nRequested RECORD size = $$$$$$$$$$$$ would exceed\n"
     "max. DIRECTORY size MSDIR = $$$$$$$$$$$$ integer words"},
    {-10, information,
     "Failed to ALLOCATE space\nInsufficient contiguous FREE PAGES in DS COMMON block\n"
     "Size of requested area = $$$$$$$$$$$$ integer words"},
    {-11, information, "Failed to OPEN DATABASE file\n%t\n%s"},
    {-12, information, "Failed to ALLOCATE DISC SPACE for DATABASE file\n%t\n%s"},
    {-13, information, "Failed to READ from DATABASE file\n%t\n%s"},
    {-14, information, "Failed to WRITE to DATABASE file\n%t\n%s"},
    {-15, information, "Failed to CLOSE DATABASE file\n%t\n%s"},
    {-16, information, "Failed to OPEN DATABASE file\n%t\nFile is not a DATABASE file created by DS"},
    {-17, information,
     "Failed to OPEN DATABASE file\n%t\nDATABASE file has to be converted\n"
     "DATABASE file version = $$$$$$  DS version = $$$$$$"},
    {-18, information,
     "Failed to OPEN DATABASE file\n%t\nIllegal parameter value in DATABASE file\n"
     "Parameter:  NBYIN  NBYRE  NBYDP  NALLO  NGBTS  LNPAG\n"
     "DATABASE:   $$$$$  $$$$$  $$$$$  $$$$$  $$$$$  $$$$$\n"
     "Required:   $$$$$  $$$$$  $$$$$  $$$$$  $$$$$  $$$$$"},
    {-19, information,
     "DATABASE file\n%t\nhas previously NOT BEEN CLOSED properly\n"
     "DATABASE file may be incorrect or incomplete\nNo. times opened = $$$$$$ and closed = $$$$$$"},
    {-20, information,
     "Failed to OPEN DATABASE file\n%t\nThe last run was stopped while it changed the file. To open\n"
     "it as it was before, bring the file with .undo behind its\nname here, too\n%t.undo is missing or not its own"},
    {-21, programming,
     "Number of bytes per INTEGER do not correspond\nInitialization value = $$$$ and compiled value = $$$$"},
    {-22, programming,
     "Number of bytes per REAL do not correspond\nInitialization value = $$$$ and compiled value = $$$$"},
    {-23, programming,
     "Number of bytes per DOUBLE PRECISION do not correspond\nInitialization value = $$$$ and compiled value = $$$$"},
    {-24, programming, "MCDIR = $$$$$$$$ has to be positive"},
    {-25, programming,
     "MCDIR = $$$$$$$$ is too large\nSize of DS COMMON block control table = $$$$$$$$$$$$\n"
     "would exceeds size of DS COMMON block = $$$$$$$$$$$$"},
    {-26, programming, "MXDIR = $$$$$$$$ has to be positive"},
    {-27, programming, "Illegal value of xxSTAT = $$$$"},
    {-28, programming, "DBUNI = $$$$$$$$ has to be positive"},
    {-29, programming, "DBUNI = $$$$$$$$ is already in use"},
    {-30, programming, "Illegal value of PARAM = $$$$"},
    {-31, tableError, "IDTAB = $$$$$$$$ is out of range 1 to $$$$$$$$"},
    {-32, tableError, "IDTAB = $$$$$$$$ has already been defined"},
    {-33, tableError, "IDTAB = $$$$$$$$ is undefined"},
    {-34, tableError, "Illegal value of INIST = $$$$$$$$\nIDTAB = $$$$$$$$"},
    {-35, tableError, "Illegal value of %t\nNew value $$$$$$$$ =/ $$$$$$$$ Old value\nIDTAB = $$$$$$$$"},
    {-36, programming, "IDTAB = $$$$$$$$ is out of range 1 to $$$$$$$$"},
    {-37, programming, "IDTAB = $$$$$$$$ is undefined"},
    {-38, programming, "Illegal value of JSORT = $$$$$$$$"},
    {-39, programming,
     "Illegal value of MSDIR = $$$$$$$$$$$$\nis greater than 2**(8*JNBYIN-JNGBTS-1)\n"
     "JNBYIN = $$$$    JNGBTS = $$$$"},
    {-40, programming, "Record $$$$$$$$$$ Page $$$$$$$$ is not available"},
    {-41, programming, "IDFLD = $$$$$$$$ is out of range 1 to $$$$$$$$"},
    {-42, programming, "IDFLD = $$$$$$$$ is undefined"},
    {-43, information, "Failed to WRITE to DATABASE file\n%t was removed or replaced"},
    {-44, fieldError, "\"CALL DSTAB\" before \"CALL DSFLD\""},
    {-45, fieldError, "Illegal value of KDFLD = $$$$$$$$\nIDFLD = $$$$$$$$"},
    {-46, fieldError, "Illegal value of LBLCK = $$$$$$$$ < 2\nIDFLD = $$$$$$$$ is \"KEY\" or \"dynamic\" kind"},
    {-47, fieldError,
     "Illegal value of IKTAB = $$$$$$$$ =/ JNONE\nIDFLD = $$$$$$$$ is not \"KEY\" or \"dynamic\" kind"},
    {-48, fieldError,
     "Illegal value of LBLCK = $$$$$$$$ =/ JNONE\nIDFLD = $$$$$$$$ is not \"KEY\" or \"dynamic\" kind"},
    {-49, fieldError, "Illegal value of LAFLD = $$$$$$$$ < 1\nIDFLD = $$$$$$$$ is \"fixed length array\" kind"},
    {-50, fieldError,
     "Illegal value of LAFLD = $$$$$$$$ =/ JNONE\nIDFLD = $$$$$$$$ is not \"fixed length array\" kind"},
    {-51, fieldError,
     "LSFLD = $$$$$$$$ is out of range 1 to $$$$$$$$\nIDFLD = $$$$$$$$ is \"character string KEY\" kind"},
    {-52, fieldError, "Illegal value of LSFLD = $$$$$$$$ < 1\nIDFLD = $$$$$$$$ is \"fixed length character\" kind"},
    {-53, fieldError,
     "Illegal value of LSFLD = $$$$$$$$ =/ JNONE\nIDFLD = $$$$$$$$ is not \"fixed length character\" kind"},
    {-54, fieldError, "Illegal value of %t\nNew value $$$$$$$$ =/ $$$$$$$$ Old value\nIDFLD = $$$$$$$$"},
    {-55, fieldError, "IDFLD = $$$$$$$$ is out of range 1 to $$$$$$$$"},
    {-56, fieldError, "IDFLD = $$$$$$$$ has already been defined"},
    {-57, fieldError, "IDFLD = $$$$$$$$ is undefined"},
    {-59, fieldError, "Variable length FIELD must be last in TABLE\nDetected at IDFLD = $$$$$$$$"},
    {-60, information,
     "$$$$$$ TABLE and FIELD description errors detected\nDIRECTORY DBUNI = $$$$$$$$ and IDDIR = $$$$$$$$ CLOSED"},
    {-61, programming, "DIRECTORY DBUNI = $$$$$$$$ and IDDIR = $$$$$$$$\nDIRECTORY ALREADY defined on DATABASE file"},
    {-62, programming,
     "DIRECTORY DBUNI = $$$$$$$$ and IDDIR = $$$$$$$$\nIDDIR = $$$$$$$$ is out of range 1 to $$$$$$$$"},
    {-63, programming, "DIRECTORY DBUNI = $$$$$$$$ and IDDIR = $$$$$$$$\nDIRECTORY NOT defined on DATABASE file"},
    {-64, programming,
     "Creating DIRECTORY DBUNI = $$$$$$$$ and IDDIR = $$$$$$$$\n"
     "Too many DIRECTORIES in COMMON maximum is $$$$$$$$"},
    {-65, programming, "No DIRECTORY to be processed\non DATABASE file DBUNI = $$$$$$$$"},
    {-66, programming, "DIRECTORY DBUNI = $$$$$$$$ and IDDIR = $$$$$$$$\nDIRECTORY is already OPEN"},
    {-67, programming, "DIRECTORY DBUNI = $$$$$$$$ and IDDIR = $$$$$$$$\nDIRECTORY is NOT OPEN"},
    {-69, programming, "Sorry - DIRECTORY copying not implemented"},
    {-71, programming, "No current DIRECTORY\nUse \"CALL DSDIRO\" or \"CALL DSDIRC\" first"},
    {-72, programming, "IAREC = $$$$$$$$$$$$$$$$ is out of range"},
    {-74, programming, "Attempt to access deleted RECORD\nIDTAB = $$$$$$$$ and IAREC = $$$$$$$$$$$$"},
    {-75, programming, "No RECORD with this address\nIDTAB = $$$$$$$$ and IAREC = $$$$$$$$$$$$"},
    {-76, programming,
     "IDTAB = $$$$$$$$ and IAREC = $$$$$$$$$$$$ mismatch\nRECORD at given address has IDTAB = $$$$$$$$"},
    {-81, programming, "Use \"CALL DSRECV\"\nIDTAB = $$$$$$$$ is \"variable length\" kind"},
    {-82, programming, "Use \"CALL DSRECN\"\nIDTAB = $$$$$$$$ is \"fixed length\" kind"},
    {-83, programming, "IDFLD = $$$$$$$$ is not \"variable length\" kind"},
    {-84, programming, "IDFLD = $$$$$$$$ does not belong to IDTAB = $$$$$$"},
    {-85, programming, "Illegal value of ASZFLD($$) = $$$$$$$$\nIDFLD = $$$$$$$$"},
    {-86, programming, "$$$$ is incorrect value of NVFLD - should be $$$$"},
    {-87, programming, "IDFLD = $$$$$$$$ is repeated\nin location $$ and $$ of AIDFLD array"},
    {-89, programming, "Illegal value of JDIRCT = $$$$$$$$"},
    {-90, programming, "Illegal value of JKSIGN = $$$$$$$$"},
    {-91, programming, "IXKEY = $$$$$$$$ is out of range 1 to $$$$$$$$\nIDTAB = $$$$$$$$"},
    {-92, programming, "IDFLD = $$$$$$$$ is not a KEY"},
    {-93, programming, "IDFLD = $$$$$$$$ is not an integer KEY"},
    {-94, programming, "IDFLD = $$$$$$$$ is not a character KEY"},
    {-95, programming, "IDFLD = $$$$$$$$ is not an integer array KEY"},
    {-96, programming,
     "Length of used character KEY variable = $$$$$$$$\nis less than declared character KEY length = $$$$$$$$\n"
     "IDTAB = $$$$$$$$ and IDFLD = $$$$$$$$"},
    {-97, programming,
     "Length of used integer KEY array = $$$$$$$$ is\nless than declared integer KEY array length = $$$$$$$$\n"
     "IDTAB = $$$$$$$$ and IDFLD = $$$$$$$$"},
    {-98, programming, "KEY IDFLD = $$$$$$$$ is not sorted"},
    {-101, programming, "\"CALL DSXXXX\" is illegal"},
    {-102, programming, "Entry point $$$$\nIllegal value of JXXX = $$$$$$$$"},
    {-103, programming, "Argument of entry point = $$$$ is of wrong kind\nIDFLD = $$$$$$$$ cannot be accessed"},
    {-104, programming,
     "Illegal array length\nInput length = $$$$$$$$ is out of range $ to $$$$$$$$\n"
     "IDTAB = $$$$$$$$ and IDFLD = $$$$$$$$"},
    {-106, programming,
     "Illegal character string length\nInput length = $$$$$$$$ is out of range $ to $$$$$$$$\n"
     "IDTAB = $$$$$$$$ and IDFLD = $$$$$$$$"},
    {-110, programming, "FIELD kind = $$$$$$$$ is not implemented\nIDFLD = $$$$$$$$ cannot be accessed"},
};

// Keeps a running length that falls back to 0 at each line break. A line of 61 characters passes;
// the 62nd character makes the result false. "%t" and "%s" count as the two characters they are
// here, not as what later replaces them.
constexpr bool fitsItsLines(const Failure& failure) {
  std::size_t length = 0;
  for (char each : failure.text)
    if (length = each == '\n' ? 0 : length + 1; length > lineLength - textColumn) return false;
  return true;
}
// Checked while compiling, so an entry with too long a line is found before any run could report
// it.
static_assert(std::ranges::all_of(failures, fitsItsLines), "longer lines are cut");

// Set by the first fatal report and never cleared: what fails while it closes the files must not close them again.
bool fatalReport = false;

// Gives the words for a "%s" line. With no values the status counts as 0.
std::string statusText(int number, std::span<const int> values) {
  int status = values.empty() ? 0 : values.front();
  // Status -1 has its own wording only when reading failed (-13); for the other file failures it
  // goes to UTIOER like any other status.
  return number == -13 && status == -1 ? "DATABASE file is empty or incomplete" : UTIOER(status);
}

// Fills the runs of "$" in the line with the next values.
void fillFields(std::string& line, std::span<const int>& values) {
  std::size_t at = 0;
  while (!values.empty() && (at = line.find('$', at)) != std::string::npos) {
    // A run that reaches the end of the line has no character after it, and find_first_not_of then
    // gives npos; the minimum turns that into the line's length.
    std::size_t end = std::min(line.find_first_not_of('$', at), line.size());
    line.replace(at, end - at, integerField(values.front(), static_cast<int>(end - at)));
    values = values.subspan(1);
    // Correct as long as integerField returns exactly the width asked for. In "IDTAB = $$$$$$$$ is
    // undefined" the run covers 8 to 15, and the search goes on at 16.
    at = end;
  }
}

} // namespace

// Only builds the lines and shows nothing, and it neither reads nor sets fatalReport.
DSReport reportText(int number, std::string_view routine, std::span<const int> values, std::string_view text) {
  const Failure* failure = std::ranges::find(failures, number, &Failure::number);
  static constexpr Failure unknown{0, internal, "Illegal error number = $$$$"};
  // Declared outside the branch below because values may point to it until the last line is
  // filled.
  const int shown[] = {number};
  if (failure == std::end(failures)) {
    // An unknown number is treated as an internal error and is therefore fatal. The caller's
    // values are replaced by the number itself, which fills the single field of that text.
    failure = &unknown;
    values = shown;
  }

  DSReport report;
  report.fatal = failure->kind >= programming;
  std::string header(headers[failure->kind]);
  // Information has no such line, so the routine's name is not shown for it, and report.lines is
  // still empty when its first text line is built.
  if (failure->kind != information) report.lines.push_back(header + fit(routine, routineLength));
  for (const std::string& part : splitLines(failure->text)) {
    std::string line = part;
    if (line == "%s") {
      line = statusText(number, values);
    } else if (line == "%t") {
      // A line that is "%t" alone shows the caller's text from its start, up to 61 characters. An
      // empty text gives an empty line.
      line = text.substr(0, lineLength - textColumn);
    } else if (std::size_t at = line.find("%t"); at != std::string::npos) {
      line.replace(at, 2, PathFileName(text)); // what went wrong is not cut
    } else {
      fillFields(line, values);
    }
    // The header of information stands in the first line, before its text.
    std::string before = fit(report.lines.empty() ? header : "", textColumn);
    // For -9 the first line is the 16 characters of the header, two blanks and the text; later
    // lines begin with 18 blanks. In the other classes the header line is already there, so every
    // text line begins with blanks.
    report.lines.push_back(before + line);
  }
  return report;
}

int DSIERR(int number, std::string_view routine, std::initializer_list<int> values, std::string_view text) {
  DSReport report = reportText(number, routine, {values.begin(), values.size()}, text);
  // The dump has to come before DSERRO, which closes the database and does not return from a fatal
  // report. A fatal failure during that closing finds the flag set and writes no second dump.
  if (report.fatal && !fatalReport) DSIDMP();
  DSERRO(report.fatal, report.lines);
  // Reached only when the failure is not fatal; callers hand this number on as their own result.
  return number;
}

void DSERRO(bool fatal, std::span<const std::string> lines) {
  // Must be read before the flag is set below, or the first fatal report would already count as
  // recursive. A report that is not fatal is never recursive, even during the shutdown: it is
  // shown and control returns to the closing.
  bool recursive = fatal && fatalReport;
  if (recursive) {
    MSGPUT("%DS--------FATAL: Recursive CALL DSERRO");
    MSGUSE(5);
  }
  // The "or" keeps the flag set when a harmless report follows a fatal one.
  fatalReport = fatalReport || fatal;
  for (const std::string& line : lines) {
    MSGPUT(line);
    MSGUSE(0);
  }
  if (!fatal) return;

  noteInternalError();
  if (recursive) {
    atStop(StopStep::database, {}); // it is what has just failed
  } else {
    // Failures in here may come back through DSIERR to this routine. The flag then sends them to
    // the other branch, so endDatabase is not entered again from its own failure.
    endDatabase();
  }
  WALK();
  // Shown for the first fatal report only; a recursive one goes straight on to the exit.
  if (!recursive) frontEnd().WIMSGB(102, "FATAL SYSTEM ERROR FROM DSERRO");
  UTEXIT(exitFailed);
}
