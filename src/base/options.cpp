/*
 * Collects options from the command line and from an argument file and answers questions about
 * them. ArgFromStart has parseWords take the words apart, ArgReadFile has parseLine do so with a
 * line; both hand a name and an optional value to storeTyped, which looks up the full name, has
 * storeKnown check the value and ends in store. The result lies in the one object options, which
 * the ArgGet routines read. ArgFromStart has to run before ArgReadFile, because the path of the
 * file is itself an option and the file does not replace what is already stored. Errors are
 * counted, and parsing goes on.
 */
#include "base/options.h"

#include "base/numbers.h"
#include "base/output.h"
#include "base/text.h"
#include "platform/files.h"
#include "platform/process.h"

#include <algorithm>
#include <vector>

namespace {

using Keywords = std::span<const std::string_view>;

// The place of a word in its list becomes the integer of the option, and the first word is what
// the form with NO stands for: /NOHEADER is stored as NONE.
constexpr std::string_view headerWords[] = {"NONE", "SHORT"};
constexpr std::string_view statusWords[] = {"OLD", "NEW", "UNKNOWN"};
constexpr std::string_view interfaceWords[] = {"LINE", "WINDOWS", "PICK", "COMMAND"};
constexpr std::string_view displayWords[] = {
    "3279",     "APOLLO",    "CDC-721",     "DUMMY",           "EGA",           "SVGA-600x800",    "SVGA-1024x768",
    "TDV-2200", "TPAZ-MONO", "TPAZ-COLOUR", "TX4014-15-16-54", "TX4105",        "TX4107-09-13-15", "VT125",
    "VT240",    "VT340",     "VGA",         "WESTWARD-3219",   "WESTWARD-3220", "X-WINDOW"};
constexpr std::string_view onWords[] = {"ON", "OFF"};
constexpr std::string_view plotColourWords[] = {"ON", "OFF", "GREYSCALE"};
constexpr std::string_view plotFormatWords[] = {"CGM-BINARY", "HPGL-2",        "HPGL-7470",
                                                "HPGL-7550",  "LN03-PLUS",     "POSTSCRIPT",
                                                "SVG",        "TORVA-NEUTRAL", "WINDOWS-PRINTER"};
constexpr std::string_view pageWords[] = {"A0", "A1", "A2", "A3", "A4", "A5"};
constexpr std::string_view orientationWords[] = {"PORTRAIT", "LANDSCAPE"};
// Same order as Messages, since store casts the place of the word to it.
constexpr std::string_view levelWords[] = {"NONE", "ERROR", "ALL"};
constexpr std::string_view formFeedWords[] = {"ASCII", "FORTRAN"};

// With negatable, findKnown also accepts "NO" before the name. A keyword option needs a list that
// is not empty, as storeKnown takes keywords[0] for the negated form.
struct KnownArg {
  std::string_view name;
  bool negatable;
  ArgType type;
  Keywords keywords = {};
};

// What may be given. Scripts and argument files may hold options that have no effect here.
constexpr KnownArg KnownArgTable[] = {
    {"EXECUTABLE", false, ArgType::file},
    {"HEADER", true, ArgType::keyword, headerWords},
    {"PREFIX", false, ArgType::file},
    {"NAME", false, ArgType::file},
    {"STATUS", false, ArgType::keyword, statusWords},
    {"ARGFILE", true, ArgType::file},
    {"INTERFACE", false, ArgType::keyword, interfaceWords},
    {"COMPANY-NAME", true, ArgType::text},
    {"DISPLAY-DEVICE", false, ArgType::keyword, displayWords},
    {"DISPLAY-COLOUR", false, ArgType::keyword, onWords},
    {"PLOT-COLOUR", false, ArgType::keyword, plotColourWords},
    {"PLOT-FORMAT", false, ArgType::keyword, plotFormatWords},
    {"PLOT-PAGE-SIZE", false, ArgType::keyword, pageWords},
    {"PLOT-ORIENTATION", false, ArgType::keyword, orientationWords},
    {"READ-SUPERELEMENT", true, ArgType::integer},
    {"WRITE-SUPERELEMENT", true, ArgType::integer},
    {"COMMAND-FILE", true, ArgType::file},
    {"FORCED-EXIT", true, ArgType::flag},
    {"MENUFILE", true, ArgType::file},
    {"HELPFILE", true, ArgType::file},
    {"ARGINFO", true, ArgType::keyword, levelWords},
    {"STRUCTURE-TYPE", false, ArgType::text},
    {"EYEDIR-X", false, ArgType::real},
    {"EYEDIR-Y", false, ArgType::real},
    {"EYEDIR-Z", false, ArgType::real},
    {"PROGRAM", true, ArgType::text},
    {"VERSION", true, ArgType::text},
    {"MODE", true, ArgType::text},
    {"PARENT-NETADDR", false, ArgType::integer},
    {"PARENT-NODE", false, ArgType::text},
    {"NETDEBUG", true, ArgType::flag},
    {"WINDOW-SIZE", false, ArgType::integer},
    {"PRINT-FORMFEED", false, ArgType::keyword, formFeedWords},
    {"INPUT-FILE", true, ArgType::file},
};

// Not in the table, but asked for by their names.
constexpr std::string_view furtherNames[] = {"HELP", "NETDBG", "PRINT-PAGESIZE", "RUN-MODE"};

constexpr std::string_view helpText = R"(Usage: quarnelo [options]

  /NAME=HULL           the model HULL.MOD, with its journal HULL.JNL
  /STATUS=NEW          makes it anew and keeps what was there as .bak; OLD goes on with it
  /PREFIX=FOLDER/      where its files lie
  /INTERFACE=LINE      in the terminal, without a window
  /COMMAND-FILE=JOB    runs the commands in JOB.JNL
  /FORCED-EXIT         ends after them
  /ARGFILE=FILE        takes further options from a file, below [QUARNELO]
  /HELP                shows this list

Names and values may be shortened. Ends with 1 when all was done, with 2 when something was refused or failed.
)";

constexpr std::size_t mostOptions = 100;

struct Option {
  std::string name;
  ArgType type = ArgType::text;
  // For a keyword its place in the list, or -1 for a word not in it; for a flag 1 or 0; for an
  // integer its value, 0 when negated.
  std::int32_t integer = 0;
  std::optional<std::string> text;
  bool mayBeOthers = false; // from the section of all programs
};

enum Messages { silent, errors, all };

struct Options {
  std::vector<Option> stored;
  std::vector<std::string> names; // of the stored ones, in the same order
  std::string commandLine;
  Messages messages = errors;
  bool replace = true; // an option given again replaces the earlier one
  bool forAll = false; // what is stored now is meant for all programs
  int positional = 0;
};
Options options;

// Reports an error, and is one: the answer of every routine that cannot go on.
int complain(const std::string& text) {
  if (options.messages >= errors) writeStandardOutput("Cmd.Line: " + text + "\n");
  return 1;
}

int store(Option option) {
  int at = StrVecIndexNoCase(options.names, option.name);
  if (at < 0 && options.stored.size() == mostOptions)
    return complain("Too many command line arguments. Max " + integerText(mostOptions) + " allowed.");
  option.mayBeOthers = options.forAll;
  if (at >= 0 && !options.replace) {
    // The earlier value stays. If the program's own section names the option as well, it is no
    // longer one for others, and ArgUnused may report it.
    options.stored[static_cast<std::size_t>(at)].mayBeOthers &= options.forAll;
    return 0;
  }
  if (options.messages == all)
    writeStandardOutput("     /" + option.name + " = " + option.text.value_or("(Not specified)") + "\n");
  if (option.name == "ARGINFO" && option.integer >= 0) options.messages = static_cast<Messages>(option.integer);
  if (at < 0) {
    // The name is copied before the option is moved from. The two lists must grow together, as an
    // index into one is used in the other.
    options.names.push_back(option.name);
    options.stored.push_back(std::move(option));
  } else {
    options.stored[static_cast<std::size_t>(at)] = std::move(option);
  }
  return 0;
}

struct Found {
  int row = nameUnknown; // in KnownArgTable, or nameAmbiguous or nameUnknown
  bool negated = false;
};

Found findKnown(std::string_view name) {
  // Built once: the names in the order of the table, then the negated ones. An index below the
  // size of the table is therefore already the row, and nameAmbiguous and nameUnknown, being
  // negative, pass through the same test.
  static const std::vector<std::string> names = [] {
    std::vector<std::string> list;
    for (const KnownArg& known : KnownArgTable) list.emplace_back(known.name);
    for (const KnownArg& known : KnownArgTable)
      if (known.negatable) list.push_back("NO" + std::string(known.name));
    return list;
  }();
  int at = StrVecFindAbbrev(names, name);
  if (at < static_cast<int>(std::size(KnownArgTable))) return {at, false};
  // For a negated name the index is not that of the row, since not every row has such a form. So
  // "NO" is cut off and the rest looked up: NOHEADER leads to the row of HEADER.
  std::string_view positive = std::string_view(names[static_cast<std::size_t>(at)]).substr(2);
  return {StrVecIndex(std::span(names).first(std::size(KnownArgTable)), positive), true};
}

int storeKnown(const KnownArg& known, bool negated, std::optional<std::string> text) {
  Option option = {std::string(known.name), known.type, 0, std::move(text)};
  auto refuse = [&](const char* wanted) {
    std::string value = option.text ? "(=" + *option.text + ")" : "";
    return complain("/" + option.name + value + " must have " + wanted + " value.");
  };
  if (known.type == ArgType::flag) {
    option.integer = negated ? 0 : 1;
    option.text = negated ? "OFF" : "ON";
  } else if (negated) {
    // A negated file, text or integer option is stored without a text, so ArgIsGiven finds it
    // while ArgGetText answers nothing.
    option.text = known.type == ArgType::keyword ? std::optional<std::string>(known.keywords[0]) : std::nullopt;
  } else if (known.type == ArgType::keyword) {
    if (!option.text) return complain("/" + option.name + " must have a value.");
    int at = StrVecFindAbbrev(known.keywords, *option.text);
    if (at == nameAmbiguous) return 0; // which of them is meant nobody knows: as if it had not been given
    // A word not in the list is no error: it is kept as typed, with -1. A shortened one is
    // replaced by the full word: /INTERFACE=W is stored as WINDOWS with 1.
    option.integer = at < 0 ? -1 : at;
    if (at >= 0) option.text = known.keywords[static_cast<std::size_t>(at)];
  } else if (known.type == ArgType::integer) {
    auto value = StrReadInt(option.text.value_or(""));
    if (!value) return refuse("an integer");
    option.integer = *value;
  } else if (known.type == ArgType::real) {
    if (!StrReadDouble(option.text.value_or(""))) return refuse("a numerical");
  }
  return store(std::move(option));
}

int storeTyped(std::string_view name, std::optional<std::string> text) {
  if (StrEqualNoCase(name, "HELP") && !text)
    return store({"HELP", ArgType::text, 0, {}}); // with a value it is HELPFILE
  Found found = findKnown(name);
  if (found.row == nameAmbiguous) return complain("Ambiguous match: /" + std::string(name) + " has been ignored.");
  // An unknown name is no error here: it is kept as text, and ArgUnused can name it later.
  if (found.row == nameUnknown) return store({std::string(name), ArgType::text, 0, std::move(text)});
  return storeKnown(KnownArgTable[found.row], found.negated, std::move(text));
}

// -L and -LINE: line mode.
int storeLineMode(std::string_view word) {
  std::string_view option = StrBeginsNoCase(word, "-LINE") ? "-LINE" : "-L";
  if (word.size() > option.size()) return complain(std::string(option) + " must stand by itself.");
  return storeTyped("INTERFACE", "LINE");
}

int storePositional(std::string_view word) {
  // A fourth word and those after it are dropped without an error.
  if (++options.positional > 3) return 0;
  return store({"ARG" + integerText(options.positional), ArgType::text, 0, std::string(word)});
}

int missingValue(std::string_view name) { return complain("Missing value after /" + std::string(name) + "= "); }

int missingName() { return complain("Missing command line argument after / "); }

// The words of the command line, which the shell has split and freed of their quotes: all after the first "=" of a
// word is the value, whatever it holds, also when that is nothing. "/A /B", "/A/B" and "/A = value" are allowed as
// well.
int parseWords(std::span<const std::string> words) {
  int count = 0;
  for (std::size_t i = 0; i < words.size(); ++i) {
    std::string_view word = words[i];
    if (StrBeginsNoCase(word, "-L")) {
      count += storeLineMode(word);
    } else if (word == "--help") {
      count += storeTyped("HELP", {});
    } else if (!word.starts_with('/')) {
      count += storePositional(word);
    } else {
      std::size_t equals = word.find('=');
      std::vector<std::string> names = splitText(word.substr(1, equals - 1), '/');
      std::optional<std::string> value;
      bool missing = false;
      if (equals != std::string_view::npos) {
        value = word.substr(equals + 1);
      } else if (i + 1 < words.size() && words[i + 1].starts_with('=')) {
        value = words[++i].substr(1);
        // A lone "=" takes the next word as the value unless that begins another option: "/NAME =
        // HULL" gives HULL, while "/NAME = /STATUS=NEW" leaves NAME without a value, and STATUS is
        // read in the next round.
        missing = value->empty() && (i + 1 == words.size() || words[i + 1].starts_with('/'));
        if (value->empty() && !missing) value = words[++i];
      }
      for (std::size_t j = 0; j < names.size(); ++j) {
        bool last = j + 1 == names.size();
        if (last && missing) {
          count += missingValue(names[j]);
          continue;
        }
        // The value belongs to the last name of the word: /FORCED-EXIT/NAME=HULL stores the flag
        // without one and NAME with HULL.
        count += names[j].empty() ? missingName() : storeTyped(names[j], last ? value : std::nullopt);
      }
    }
  }
  return count;
}

constexpr std::string_view blanks = " \t\r\n\f\v";

std::string_view withoutBlanks(std::string_view text) {
  return text.substr(std::min(text.find_first_not_of(blanks), text.size()));
}

// The length of a value without quotes: up to a blank, or to options that follow at once, as in /NAME=HULL/STATUS=OLD.
// Without "=" only a flag is one, as the next folder of a path begins with "/" as well; behind a folder it needs its full
// name: /NAME=/data/jobs/force
std::size_t valueLength(std::string_view line) {
  // Walks over the parts between slashes. A known option with "=" ends the value at once, flags
  // end it if nothing but flags follows. HULL/STATUS=OLD stops at the first slash and gives 4.
  constexpr std::string_view ends = " \t\r\n\f\v/";
  const std::size_t first = std::min(line.find_first_of(ends), line.size());
  const std::string_view begin = line.substr(0, first);
  // A value such as /data/x or ../x starts as a path, so shortened flags do not count in it:
  // "force" in /data/jobs/force stays part of the path though it abbreviates FORCED-EXIT.
  const bool beginsInFolder = begin.empty() || begin == "." || begin == "..";
  std::size_t flags = line.size(); // where those begin that no folder has followed yet
  std::size_t at = first;
  while (at < line.size() && line[at] == '/') {
    std::size_t end = std::min(line.find_first_of(" \t\r\n\f\v=/", at + 1), line.size());
    const std::string_view name = line.substr(at + 1, end - at - 1);
    const Found found = findKnown(name);
    bool isFlag = false;
    if (withoutBlanks(line.substr(end)).starts_with('=')) {
      if (found.row >= 0 || std::ranges::find(furtherNames, StrUpperDup(name)) != std::end(furtherNames))
        return std::min(flags, at);
      // An unknown name with "=" is taken as part of the path, together with what stands behind
      // the "=".
      end = std::min(line.find_first_of(ends, end), line.size());
    } else if (found.row >= 0) {
      const KnownArg& known = KnownArgTable[found.row];
      // flags equals first as long as nothing but flags has come since the first slash, so both
      // may be shortened in JOB/FORCED/NETDEBUG. A folder in between sets flags back to the end.
      const bool behindFolder = beginsInFolder || (at > first && flags > first);
      const bool isWhole = StrEqualNoCase(found.negated ? name.substr(2) : name, known.name);
      // A negated name has to be written in full, whatever its type. Of the others just flags
      // count, since the rest need a value.
      isFlag = found.negated ? isWhole : known.type == ArgType::flag && (isWhole || !behindFolder);
    }
    // Remembers the first flag of an unbroken row. A folder behind it shows that it was part of a
    // path: JOB/FORCED-EXIT gives 3, JOB/FORCED-EXIT/x.dat is one value.
    flags = isFlag ? std::min(flags, at) : line.size();
    at = end;
  }
  return std::min(flags, at);
}

// A line of the argument file, which keeps its quotes.
int parseLine(std::string_view line) {
  int count = 0;
  // These helpers shorten line from the front, and a round of the loop takes at least one
  // character, so it ends. The views they hand out point into the caller's text, which must live
  // through the call.
  auto skipBlanks = [&] { line = withoutBlanks(line); };
  auto takeFirst = [&](std::size_t length) {
    std::string_view taken = line.substr(0, length);
    line.remove_prefix(taken.size());
    return taken;
  };
  auto take = [&](std::string_view ends) { return takeFirst(line.find_first_of(ends)); };
  for (skipBlanks(); !line.empty(); skipBlanks()) {
    if (StrBeginsNoCase(line, "-L")) {
      count += storeLineMode(take(blanks));
      continue;
    }
    if (line[0] != '/') {
      count += storePositional(take(" \t\r\n\f\v/"));
      continue;
    }
    line.remove_prefix(1);
    std::string_view name = take(" \t\r\n\f\v=/");
    if (name.empty()) {
      count += missingName();
      // Drops the value of a nameless option, which would else be read as a positional word.
      if (line.starts_with('=')) take(" \t\r\n\f\v/");
      continue;
    }
    skipBlanks();
    std::optional<std::string> value;
    if (line.starts_with('=')) {
      line.remove_prefix(1);
      skipBlanks();
      if (char quote = line.empty() ? ' ' : line[0]; quote == '\'' || quote == '"') {
        line.remove_prefix(1);
        // Runs to the same kind of quote, blanks and slashes included, or to the end of the line
        // if it is not closed.
        value = take({&quote, 1});
        if (!line.empty()) line.remove_prefix(1);
      } else if (const std::size_t length = valueLength(line); length > 0) {
        value = takeFirst(length);
      } else {
        // In "/NAME= /STATUS=OLD" the length is 0: NAME is counted as an error, and STATUS stays
        // in the line for the next round.
        count += missingValue(name);
        continue;
      }
    }
    count += storeTyped(name, std::move(value));
  }
  return count;
}

const Option* findStored(std::string_view name) {
  // A name that fits several stored options counts as not given. The pointer holds until the next
  // store, which may move the elements of the vector.
  int at = StrVecFindAbbrev(options.names, name);
  return at < 0 ? nullptr : &options.stored[static_cast<std::size_t>(at)];
}

} // namespace

bool ArgIsGiven(std::string_view name) { return findStored(name) != nullptr; }

std::optional<std::string> ArgGetText(std::string_view name) {
  const Option* option = findStored(name);
  return option ? option->text : std::nullopt;
}

std::optional<std::int32_t> ArgGetInt(std::string_view name) {
  const Option* option = findStored(name);
  if (!option) return std::nullopt;
  // Options of other types are read from their text: /NAME=12 gives 12, while a flag, whose text
  // is ON or OFF, gives nothing.
  if (option->type == ArgType::integer) return option->integer;
  return option->text ? StrReadInt(*option->text) : std::nullopt;
}

std::vector<std::string> ArgUnused() {
  std::vector<std::string> unused;
  for (const Option& option : options.stored) {
    const auto asksFor = [&](std::string_view name) { return StrAbbrevMatch(option.name, name) != NameMatch::none; };
    if (std::ranges::find(KnownArgTable, option.name, &KnownArg::name) != std::end(KnownArgTable)) continue;
    if (option.mayBeOthers || std::ranges::any_of(furtherNames, asksFor)) continue;
    const bool positional = option.text && option.name.starts_with("ARG");
    unused.push_back(positional ? *option.text : "/" + option.name);
  }
  return unused;
}

// Looks for the exact name, as the search for abbreviations in findStored could also end at
// HELPFILE.
std::string_view ArgHelp() { return StrVecIndex(options.names, "HELP") < 0 ? "" : helpText; }

const std::string& ArgCommandLine() { return options.commandLine; }

int ArgFromStart(std::span<const std::string> words, std::string_view programName) {
  options.commandLine.clear();
  for (const std::string& word : words) options.commandLine += " " + word;
  if (words.empty()) return 0;
  storeTyped("EXECUTABLE", std::string(programName.empty() ? words[0] : programName));
  int count = parseWords(words.subspan(1));
  // These summaries use complain for its text; their 1 is not added to the count.
  if (count == 1) complain("1 error in parsing of command line arguments.");
  if (count > 1) complain(integerText(count) + " errors in parsing of command line arguments.");
  return count;
}

int ArgReadFile(std::string_view section) {
  auto path = ArgGetText("ARGFILE");
  if (!path) return 0;
  File file;
  int error = file.open(*path, OpenMode::read);
  if (options.messages == all)
    writeStandardOutput((error != 0 ? "Arg. file :  " + *path + " not found" : "Reading arg. file:  " + *path + " ") +
                        "\n");
  if (error != 0) return 0;
  // What the command line gave goes before the file, and within the file the first mention wins.
  // Both switches are set back at the end, or ArgSetText could no longer replace a value.
  options.replace = false;
  int count = 0;
  bool inSection = false;
  while (auto line = GlInterrupted() ? std::nullopt : file.readLine()) {
    std::string_view text = trim(*line);
    if (text.starts_with('[')) {
      // Without a "]" the length runs to the end of the text, so "[QUARNELO" is accepted, too.
      // Lines before the first heading are passed over, as inSection starts as false.
      std::string_view name = text.substr(1, text.find(']') - 1);
      options.forAll = StrEqualNoCase(name, "TORVA");
      inSection = options.forAll || StrEqualNoCase(name, section);
    } else if (inSection && !text.empty()) {
      // The slash may be left out at the start of a line: NAME=HULL is read as /NAME=HULL.
      int wrong = parseLine(std::string(text.starts_with('/') ? "" : "/").append(text));
      if (wrong > 0 && options.messages >= errors)
        writeStandardOutput("Cannot interpret: " + std::string(text) + "\n");
      count += wrong;
    }
  }
  options.replace = true;
  options.forAll = false;
  return count;
}

bool ArgSetText(std::string_view name, std::optional<std::string_view> text) {
  // Takes the same path as a typed option: the name may be shortened, the value is checked, and an
  // earlier one is replaced.
  return storeTyped(name, text ? std::optional<std::string>(*text) : std::nullopt) == 0;
}

// Also sets the message level and the count of positional words back.
void ArgReset() { options = Options(); }
