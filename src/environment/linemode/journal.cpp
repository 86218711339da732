// journal.cpp
//
// The pieces of the command being given, their layout into lines, and the journal file. journal.h shows an example.
//
// A line begins with 4 blanks for each group of an outer command that is still open, 4 more where it continues a
// command, and 2 more after "#":
//
//     SELECT OBJECT ( INCLUDE A1 A2
//         # PRINT SHORT-TERM 5 ON
//         INCLUDE B1 )

#include "environment/linemode/journal.h"

#include "base/options.h"
#include "base/output.h"
#include "base/paths.h"
#include "base/text.h"
#include "environment/items/item.h"
#include "environment/linemode/startdialog.h"
#include "environment/linemode/tokens.h"
#include "environment/startup.h"
#include "platform/files.h"
#include "platform/system.h"
#include "support/messages/messages.h"
#include "support/utilities/dates.h"
#include "support/utilities/run.h"

#include <algorithm>
#include <array>
#include <cerrno>
#include <utility>
#include <vector>

namespace {

struct Piece {
  GlTtyTokenKind kind;
  std::optional<std::string> text;
  const GlItem* item;
  bool written = false;
};
using Pieces = std::vector<Piece>; // oldest first

struct Journal {
  File file;
  std::string path;     // HULL.JNL
  std::string identity; // of the file that is open
  std::string model;    // identity of HULL.MOD, "none" without one
  std::string lines;    // not written yet; on a full disc they wait for room
  bool failed = false;  // which is said once
  Pieces pieces;
};
Journal journal;

constexpr size_t lineLength = 78;

// --- layout

class Layout {
public:
  explicit Layout(size_t level = 0, bool continues = false) : level_(level), continues_(continues) {}

  void word(std::string_view text) {
    if (!line_.empty() && line_.size() + 1 + text.size() > lineLength) newLine();
    if (line_.empty()) {
      line_.assign(4 * (level_ + continues_) + 2 * inserted_, ' ');
    } else {
      line_ += ' ';
    }
    line_ += text;
    continues_ = true;
  }
  void newLine() {
    if (!line_.empty()) lines_.push_back(std::move(line_));
    line_.clear();
  }
  // A line of its own; the command goes on after it.
  void comment(std::string_view text) {
    newLine();
    lines_.emplace_back(text);
  }
  void insertedCommand() {
    newLine();
    continues_ = false;
    word("#");
    inserted_ = true;
  }
  std::vector<std::string> lines() {
    newLine();
    return std::move(lines_);
  }

private:
  std::vector<std::string> lines_;
  std::string line_;
  size_t level_;
  bool continues_;
  bool inserted_ = false;
};

bool isComment(const Piece& piece) {
  return piece.kind == GlTtyTokenKind::comment || piece.kind == GlTtyTokenKind::program;
}

// The item, or the dialog that it stands in, is not to be logged.
bool isSecret(const GlItem* item) {
  while (item && !item->noLog) item = item->parent;
  return item != nullptr;
}

// Where the present command begins: at the newest "#", else at the oldest piece.
size_t commandStart() {
  size_t at = journal.pieces.size();
  while (at > 0 && journal.pieces[at - 1].kind != GlTtyTokenKind::insert) at--;
  return at > 0 ? at - 1 : 0;
}

// Groups that stand open in the journal file after these pieces.
int openGroups(size_t from, size_t to) {
  int open = 0;
  for (size_t i = from; i < to; i++) {
    const Piece& piece = journal.pieces[i];
    if (!piece.written || !piece.text) continue;
    if (piece.kind == GlTtyTokenKind::open) open++;
    if (piece.kind == GlTtyTokenKind::close) open--;
  }
  return std::max(open, 0);
}

// --- file

void writeLine(std::string_view line) {
  if (journal.file.isOpen()) journal.lines += std::string(line) + "\n";
}

int followName();

// The system's error number when there is no room: then nothing of the lines stands in the file, as half a command
// would be taken for a whole one.
int writeLines() {
  if (journal.lines.empty()) return 0;
  if (const int error = followName()) return error;
  File& file = journal.file;
  // Somebody may have added to it, or a run with the model that took the place of ours.
  const std::int64_t end = file.size();
  file.seek(end);
  if (!file.endsWithLine()) file.write("\n");
  file.write(journal.lines);
  if (const int error = file.deliver()) {
    file.takeBack(end);
    return error;
  }
  journal.lines.clear();
  return 0;
}

std::string cannotWrite(int error) {
  return "Cannot write to journal file: " + journal.path + ": " + errorText(error);
}

void flushFile() {
  if (!journal.file.isOpen()) return;
  const int error = writeLines();
  if (error != 0 && !journal.failed) {
    MSGPUT("");
    MSGAPP(0, cannotWrite(error));
    MSGPUT("What it lacks is written as soon as there is room.");
    MSGUSE(1);
  }
  journal.failed = error != 0;
}

std::string timeStamp() { return UTDATE() + "  " + UTTIME(); }

// What the version routine tells, else what the system knows.
std::string known(const std::optional<std::string>& told, const std::string& system = {}) {
  return told && !StrIsBlank(*told) ? *told : system;
}

void writeHeader() {
  const GlIdentity& identity = GlTheIdentity();
  const auto after = [](std::string_view before, const std::string& text) {
    return text.empty() ? "" : std::string(before) + text;
  };
  writeLine("%% ");
  writeLine("%% Opened   : " + timeStamp() + after("  by user: ", known(identity.userName, userName())));
  if (const std::string module = known(identity.module); !module.empty())
    writeLine("%% Program  : " + module + after("  ", known(identity.versionId)) +
              after("  ", known(identity.versionDate)));
  const std::string installation = known(identity.installation);
  const std::string computer = known(identity.computer, computerName());
  if (!installation.empty() || !computer.empty()) {
    writeLine("%% Computer : " + (installation.empty() ? computer : installation + after("  ", computer)) +
              after("  ", known(identity.operSystem, systemVersion())));
  }
  writeLine("%% ");
}

int openFile(OpenMode mode) {
  File file;
  if (int error = file.open(journal.path, mode)) return error;
  journal.file = std::move(file);
  journal.identity = fileIdentity(journal.path);
  return 0;
}

// "run/HULL" of "run/HULL.JNL", also where more stands behind that.
std::string nameOf(const std::string& path) { return path.substr(0, path.rfind(GlJnlExtension())); }
std::string modelBeside(const std::string& path) { return fileIdentity(nameOf(path) + ".MOD"); }

// Opens at the end of the last command, or a new file: the old one is kept as HULL.JNL.bak then.
int begin(std::string_view path, bool overwrite) {
  journal.path = nativePath(path);
  journal.model = modelBeside(journal.path);
  if (journal.model.empty()) journal.model = "none";
  journal.lines.clear();
  journal.failed = false;
  if (overwrite && isPlainFile(path))
    if (int error = renameFile(path, journal.path + ".bak")) return error;
  if (int error = openFile(overwrite || !fileExists(path) ? OpenMode::replace : OpenMode::append)) return error;
  GlVersionInfo();
  writeHeader();
  flushFile();
  return 0;
}

// The command file that the program was started with.
std::string startCommandFile() {
  const std::optional<std::string> name = ArgGetText("COMMAND-FILE");
  return name && !StrIsBlank(*name) ? absolutePath(PathWithExtension(*name, GlJnlExtension())) : "";
}

// The commands of a new run cannot come from a file that it sets aside, nor from one that makes room for that.
bool isSetAside(const std::string& commands) {
  const StrList files = {GlJnlDbsFilename() + std::string(GlJnlExtension()), GlJnlDbsFilename() + ".MOD"};
  return std::ranges::any_of(files, [&](const std::string& file) {
    return commands == absolutePath(file) || commands == absolutePath(file + ".bak");
  });
}

// A link may lead to any file of the user's. Commands are added only to what is a journal; an ordinary file may have
// been written by hand.
bool leadsElsewhere(const std::string& path) {
  File file;
  if (!isLink(path) || !isPlainFile(path) || file.open(path, OpenMode::read) != 0) return false;
  const std::optional<std::string> first = file.readLine(2);
  return first && first != "%%";
}

// The journal is the file beside its model. Many editors put a new one in the place of the old one. Where another model
// lies beside it, or nothing is left, the session stays with the file that is open.
int followName() {
  std::string& path = journal.path;
  if (fileIdentity(path) == journal.identity) return 0;
  if (const std::string beside = modelBeside(path); beside != journal.model) {
    // The folder may have been moved, or both files renamed. A file server renames what is removed while it is open.
    const std::string place = journal.file.place();
    const std::string moved[] = {PathDirPart(place) + PathFileName(path), place};
    const auto* found = std::ranges::find(moved, journal.model, modelBeside);
    if (found != std::end(moved))
      path = nameOf(*found) + std::string(GlJnlExtension());
    else if (!beside.empty() || !fileExists(path))
      return 0;
  }
  if (leadsElsewhere(path)) return EPERM;
  // An editor may be writing a new one at this moment.
  const OpenMode anew = isLink(path) ? OpenMode::replace : OpenMode::create;
  if (int error = openFile(fileExists(path) ? OpenMode::append : anew)) return error;
  if (journal.file.size() > 0) return 0;
  const std::string lines = std::exchange(journal.lines, {});
  writeHeader(); // a replay takes it for a script without that
  journal.lines += lines;
  return 0;
}

std::string folderOf(std::string_view path) {
  const std::string folder = PathDirPart(path);
  return folder.empty() ? "." : folder;
}

void tellCannotOpen(std::string_view path, std::string_view status, int error) {
  const std::string folder = folderOf(path);
  const std::string reason = isDirectory(folder) ? errorText(error) : "There is no folder " + folder;
  GlOutput(channelError, "Cannot open journal file: " + std::string(path) + " with status: " + std::string(status) +
                             ": " + reason + "\n");
}

} // namespace

// --- the file ------------------------------------------------------------------------------------------------------

bool GlJnlCanOpen() {
  if (!GlTheTree().header) return true;
  const std::string path = GlJnlDbsFilename() + std::string(GlJnlExtension());
  const std::string status = GlJnlDbsStatus();
  const bool overwrite = StrBeginsNoCase(status, "new");
  if (const std::string commands = startCommandFile(); overwrite && !commands.empty()) {
    if (commands == absolutePath(path)) {
      GlOutput(channelError, "The command file " + path + " is also the journal file, which status " + status +
                                 " would overwrite.\n");
      return false;
    }
    if (isSetAside(commands)) {
      GlOutput(channelError, "The command file " + commands + " is one of the files that status " + status +
                                 " replaces.\nNothing has been changed.\n");
      return false;
    }
    if (isDirectory(commands) || !PathAccess(commands, "r")) {
      GlOutput(channelError, "Cannot open file: " + commands + "\nNothing has been changed.\n");
      return false;
    }
  }
  if (!overwrite && leadsElsewhere(path)) {
    GlOutput(channelError, "The journal file " + path + " is a link to " + absolutePath(path) +
                               ", which is no journal: it does not begin with %%.\nNothing has been changed.\n");
    return false;
  }
  const bool exists = fileExists(path);
  const bool isFolder = isDirectory(path) || (overwrite && isDirectory(path + ".bak"));
  if (isFolder || (exists && !PathAccess(path, "w")) ||
      ((overwrite || !exists) && !PathAccess(folderOf(path), "w"))) {
    tellCannotOpen(path, status, isFolder ? EISDIR : EACCES);
    return false;
  }
  return true;
}

bool GlJnlOpen() {
  if (!GlTheTree().header) return true;
  if (!GlJnlCanOpen()) return false;
  const std::string path = GlJnlDbsFilename() + std::string(GlJnlExtension());
  const std::string status = GlJnlDbsStatus();
  const int error = begin(path, StrBeginsNoCase(status, "new"));
  if (error != 0) tellCannotOpen(path, status, error);
  return error == 0;
}

void GlJnlReopen(std::string_view file, bool overwrite) {
  GlJnlClose();
  if (int error = begin(file, overwrite)) tellCannotOpen(file, overwrite ? "New" : "Old", error);
}

std::string GlJnlCatchUp() {
  const int error = journal.file.isOpen() ? writeLines() : 0;
  return error == 0 ? std::string() : cannotWrite(error);
}

std::string GlJnlPlace() {
  if (fileExists(journal.path)) followName();
  const std::string place = journal.file.place();
  return fileExists(place) ? place : "";
}

void GlJnlClose() {
  if (!journal.file.isOpen()) return;
  writeLine("%% ");
  writeLine("%% Closed   : " + timeStamp());
  writeLine("%% ");
  int error = writeLines();
  if (const int closing = journal.file.close(); error == 0) error = closing;
  if (error == 0) return;
  failRun(exitFailed);
  GlOutput(channelError, cannotWrite(error) + "\nThe journal is not complete.\n");
}

// --- words ---------------------------------------------------------------------------------------------------------

namespace {

bool isKeyword(std::string_view word) {
  return StrEqualNoCase(word, "LOOP") || StrEqualNoCase(word, "END") || word == "<<<";
}

// The words that a list or a matrix takes as an action although a value may look like them.
bool isActionWord(std::string_view word, const GlItem* item) {
  static constexpr std::array<std::string_view, 7> matrix = {"ONLY",          "INCLUDE",   "EXCLUDE", "GROUP",
                                                             "INSERT-BEFORE", "OVERWRITE", "LIST"};
  static constexpr std::array<std::string_view, 8> selection = {"CLEAR",     "COMPLEMENT", "EXCLUDE", "INCLUDE",
                                                                "INTERSECT", "LIST",       "ONLY",    "UNDO"};
  const auto shortens = [&](std::string_view action) { return StrAbbrevMatch(action, word) != NameMatch::none; };
  if (!item) return false;
  if (item->type == GlItemType::MListBox) return std::any_of(matrix.begin(), matrix.begin() + 4, shortens);
  // A matrix hands its words to the fields of its columns, which are no children of a dialog.
  if (item->type == GlItemType::Matrix || (item->parent && item->parent->type == GlItemType::Matrix))
    return std::any_of(matrix.begin(), matrix.end(), shortens);
  while (item && item->type != GlItemType::Selection) item = item->parent;
  return item && std::any_of(selection.begin(), selection.end(), shortens);
}

// Offered by a choice that stands before the item: PRINT WAVE-SPECTRUM DUMP is a choice, 'DUMP' a spectrum.
bool isChoiceWord(std::string_view word, const GlItem* item) {
  for (; item && item->parent; item = item->parent) {
    if (!GlItemIsTransparent(*item) || !GlItemIsChoiceBox(*item->parent)) continue;
    const auto& choices = item->parent->children;
    return std::any_of(choices.begin(), choices.end(), [&](const auto& choice) {
      return !GlItemIsTransparent(*choice) &&
             StrAbbrevMatch(GlTtyLabelWord(choice->labelText()), word) != NameMatch::none;
    });
  }
  return false;
}

} // namespace

std::string GlJnlQuoted(std::string_view text) {
  std::string result = "'";
  for (char c : text) result += c == '\'' ? "''" : std::string(1, c);
  return result + (text.empty() ? " '" : "'");
}

std::string GlJnlQuote(std::string_view value, const GlItem* item) {
  std::string text(value);
  std::replace_if(
      text.begin(), text.end(), [](char c) { return c == '\n' || c == '\r'; }, ' ');
  const bool needs = text.empty() || text.find_first_of("()?#$!;:%@\\*& \t\v\f") != std::string::npos ||
                     text.find("..") != std::string::npos || text.front() == '\'' || isKeyword(text) ||
                     isActionWord(text, item) || isChoiceWord(text, item);
  return needs ? GlJnlQuoted(text) : text;
}

std::string GlJnlLabel(std::string_view label) {
  const std::string word = GlTtyLabelWord(label);
  if (word.empty()) return word;
  const bool oneWord = !isKeyword(word) && word != ".." &&
                       std::string_view("()?#$!;:%@'").find(word.front()) == std::string_view::npos &&
                       word.back() != ')' && word.back() != '?' && word.back() != '\\' &&
                       word.find_first_of("\t\v\f") == std::string::npos;
  return oneWord ? word : GlJnlQuoted(word);
}

// --- pieces --------------------------------------------------------------------------------------------------------

void GlLogAdd(std::optional<std::string_view> text, GlTtyTokenKind kind, const GlItem* item) {
  if (text == "(")
    kind = GlTtyTokenKind::open;
  else if (text == ")")
    kind = GlTtyTokenKind::close;
  else if (kind == GlTtyTokenKind::open || kind == GlTtyTokenKind::close) // "( )"
    kind = GlTtyTokenKind::word;
  journal.pieces.push_back({kind, text ? std::optional<std::string>(*text) : std::nullopt, item});
}

void GlLogValue(std::string_view text, const GlItem* item) {
  if (text.ends_with('\n')) text.remove_suffix(1);
  GlLogAdd(GlJnlQuote(text, item), GlTtyTokenKind::quoted, item);
}

void GlLogWord(std::string_view text, const GlItem* item) {
  if (const std::string word = GlJnlLabel(text); !word.empty()) GlLogAdd(word, GlTtyTokenKind::word, item);
  if (item) GlLogJnlReplace(*item);
}

void GlLogLabel(const GlItem& item) {
  const GlItem* first = item.firstChild();
  const bool opens = first && GlItemIsDialog(*first);
  const ButtonPart* button = std::get_if<ButtonPart>(&item.part);
  std::string_view label = item.labelText();
  if (label.empty() && first && first->type == GlItemType::DialogBox) label = first->labelText();
  if (opens || (button && button->jumpTo)) {
    label = trim(label);
    while (label.ends_with('.')) label.remove_suffix(1);
  }
  GlLogWord(label, &item);
}

void GlLogJnlNewline(const GlItem& item) {
  for (int i = 0; i < item.jnlNewline; i++) GlLogAdd({}, GlTtyTokenKind::lineBreak, &item);
}

void GlLogJnlReplace(const GlItem& item) {
  if (item.jnlReplace.empty()) return;
  GlLogAdd({}, GlTtyTokenKind::replaceMark, &item);
  for (const std::string& text : item.jnlReplace) GlLogAdd(text, GlTtyTokenKind::quoted, &item);
}

void GlLogComment(std::string_view text) {
  std::string line(text);
  if (line.ends_with('\n')) line.back() = ' ';
  GlLogAdd(line, GlTtyTokenKind::comment);
}

void GlLogOutputLines(int level, std::string_view text) {
  if (level < 0) return;
  const std::string before = level > 0 ? std::string(static_cast<size_t>(level), '%') + " " : "";
  for (const std::string& line : splitLines(text)) GlLogComment(before + line);
}

namespace {

// What the file holds already of a command that is given up is closed there, so that a replay does not take for a part
// of it what follows.
void closeGroups(int openBefore) {
  std::string closing;
  for (int i = openGroups(0, journal.pieces.size()); i < openBefore; i++) closing += closing.empty() ? ")" : " )";
  if (!closing.empty()) writeLine(closing);
}

void dropPieces(GlLogDropped what) {
  Pieces& pieces = journal.pieces;
  if (what == GlLogDropped::loop) {
    while (!pieces.empty() && pieces.back().kind != GlTtyTokenKind::loop) pieces.pop_back();
    if (!pieces.empty()) pieces.pop_back();
  }
  while (!pieces.empty()) {
    const GlTtyTokenKind kind = pieces.back().kind;
    if (what != GlLogDropped::command && kind == GlTtyTokenKind::loop) return;
    pieces.pop_back();
    if (kind == GlTtyTokenKind::insert) return;
  }
}

} // namespace

void GlLogDrop(GlLogDropped what) {
  const int open = openGroups(0, journal.pieces.size());
  dropPieces(what);
  closeGroups(open);
}

size_t GlLogPosition() { return journal.pieces.size(); }

void GlLogDropTo(size_t position) {
  Pieces& pieces = journal.pieces;
  if (position >= pieces.size()) return;
  const int open = openGroups(0, pieces.size());
  const auto from = pieces.begin() + static_cast<std::ptrdiff_t>(position);
  pieces.erase(std::remove_if(from, pieces.end(), [](const Piece& piece) { return !isComment(piece); }),
               pieces.end());
  closeGroups(open);
}

void GlLogWholeValue(size_t from, size_t to, const GlItem& at, GlItem& list) {
  Pieces& pieces = journal.pieces;
  const Pieces after(pieces.begin() + static_cast<std::ptrdiff_t>(from), pieces.end());
  pieces.resize(from);
  GlKind(list).log(list);
  for (size_t i = 0; i < after.size(); i++) {
    const Piece& piece = after[i];
    const bool word = i < to - from && (piece.item == &at || piece.item == &list) && !isComment(piece) &&
                      piece.kind != GlTtyTokenKind::loop;
    if (!word) pieces.push_back(piece);
  }
}

void GlLogShow() {
  Layout layout;
  for (const Piece& piece : journal.pieces) {
    if (piece.kind == GlTtyTokenKind::insert) {
      layout.insertedCommand();
    } else if (piece.kind == GlTtyTokenKind::lineBreak) {
      layout.newLine();
    } else if (piece.text && !isComment(piece)) {
      layout.word(*piece.text);
    }
  }
  for (const std::string& line : layout.lines()) GlOutQueue(line + "\n");
  GlOutFlush(channelNormal);
}

// --- writing -------------------------------------------------------------------------------------------------------

void GlJnlFlush(bool noLog, bool drop) {
  Pieces& pieces = journal.pieces;
  const size_t start = commandStart();
  const bool suppressed = noLog || std::any_of(pieces.begin() + static_cast<std::ptrdiff_t>(start), pieces.end(),
                                               [](const Piece& piece) { return isSecret(piece.item); });
  if (!pieces.empty() && !suppressed) {
    // After END only comments are left to write: the commands of the loop were written one by one.
    const bool loopEnds = pieces.back().kind == GlTtyTokenKind::endLoop;
    const bool goesOn = openGroups(start, pieces.size()) > 0; // what was written stands open in the file
    const size_t level = static_cast<size_t>(openGroups(0, start));
    size_t from = start;
    for (size_t i = start; i < pieces.size(); i++)
      if (pieces[i].kind == GlTtyTokenKind::replaceMark) from = i + 1;

    Layout layout(level, goesOn);
    for (size_t i = start; i < pieces.size(); i++) {
      Piece& piece = pieces[i];
      const bool skip = i < from || (piece.written && (goesOn || loopEnds)) || (loopEnds && !isComment(piece));
      if (!loopEnds || isComment(piece)) piece.written = true;
      if (skip || piece.kind == GlTtyTokenKind::loop || piece.kind == GlTtyTokenKind::endLoop) continue;
      if (piece.kind == GlTtyTokenKind::insert) {
        if (level > 0) layout.insertedCommand();
      } else if (piece.kind == GlTtyTokenKind::lineBreak) {
        layout.newLine();
      } else if (isComment(piece)) {
        layout.comment(*piece.text);
      } else if (piece.text) {
        layout.word(*piece.text);
      }
    }
    for (const std::string& line : layout.lines()) writeLine(line);
    flushFile();
  }
  if (drop) GlLogDrop(GlLogDropped::toLoop);
}

void GlLogLoop(const GlItem* item) { GlLogAdd("LOOP", GlTtyTokenKind::loop, item); }

void GlLogLoopCommand() { GlJnlFlush(false, true); }

void GlLogLoopEnd(const GlItem* item) {
  GlLogDrop(GlLogDropped::toLoop);
  if (!journal.pieces.empty() && journal.pieces.back().kind == GlTtyTokenKind::loop) journal.pieces.pop_back();
  GlLogAdd("END", GlTtyTokenKind::endLoop, item);
}

void GlJnlReset() { journal = {}; }
