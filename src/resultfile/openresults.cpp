/*
 * Turns a name typed by the user into an open result file that GRES73 and its companions can read.
 * RSORIF settles the path and either opens a direct-access file where it lies, or has copyResults
 * pass the records of a text or binary file through PRES73 into a scratch file. Both ways end in
 * the one result file that the program holds open, so callers read it alike. A failure goes
 * through refuse, which tells the user and closes that file.
 */
#include "resultfile/openresults.h"

#include "base/text.h"
#include "platform/files.h"
#include "platform/system.h"
#include "resultfile/resultfile.h"
#include "resultfile/sequentialinput.h"
#include "support/messages/remarks.h"
#include "support/utilities/packed.h"

#include <array>
#include <string>

namespace {

struct Known {
  std::string_view name;
  int references;
};
constexpr Known known[] = {
    {"WGLOBDEF", 0}, {"WBODCON", 1},  {"WDRESREF", 1}, {"WFKPOINT", 1}, {"WFLUIDKN", 2}, {"WBODY", 1},
    {"WSECTION", 2}, {"W1SFORCE", 3}, {"W1EXFORC", 2}, {"W1MOTION", 2}, {"W2HDRIFT", 2}, {"W2MDRIFT", 2},
    {"W1MATRIX", 1}, {"WGRESPON", 3}, {"WSCATTER", 2}, {"W2EXFDIF", 2}, {"W2EXFSUM", 2}, {"W2MOTDIF", 2},
    {"W2MOTSUM", 2}, {"W1PANPRE", 3}, {"WPANPRE", 3},  {"IDENT", 0},
};

// The message goes out before CLOS73, because `reason` may be a view of the text behind
// whyRefused73, and a close that fails replaces that text.
bool refuse(std::string_view text, std::string_view file, std::string_view reason) {
  MSGPUT(text);
  for (std::string_view line : {file, reason}) {
    if (line.empty()) continue;
    MSGPUT("");
    MSGAPP(0, line);
  }
  MSGUSE(2);
  CLOS73();
  return false;
}

bool copyResults(const std::string& file, SequentialInput::Form form) {
  SequentialInput input;
  if (int error = input.open(file, form)) return refuse("Cannot open Result Interface File", file, errorText(error));
  // A new scratch file answers `empty`, so only `error` counts as a failure here.
  if (OPEN73("", "SCRATCH") == ResultFile::error) return refuse("Cannot open scratch toq file", "", whyRefused73());
  if (RSPTAB() < 0) return refuse("Cannot open scratch toq file", "", whyRefused73());
  std::string group;
  Record record;
  for (;;) {
    const int status = input.GREC73(group, record);
    if (status == resultEndOfFile) return true;
    if (status < 0) return refuse("Cannot open Results Interface File", file, input.problem());
    if (status == resultUnknownGroup)
      remark(Severity::note, "Records of unknown data groups are left out: $.", group);
    // A positive status passes: when a record with the same references exists already, the first
    // one stays and the copy goes on.
    if (status == 0 && PRES73(group, record) < 0)
      return refuse("Cannot open Results Interface File", file, whyRefused73());
  }
}

} // namespace

int RSPTAB() {
  // A group declared before answers resultGroupExists, which is positive and so does not stop the
  // loop.
  for (const Known& group : known)
    if (int status = PTAB73(group.name, group.references); status < 0) return status;
  return 0;
}

std::string findResults(std::string_view name, std::initializer_list<std::string_view> extensions) {
  for (std::string_view extension : extensions)
    for (const std::string& written : {std::string(extension), StrLowerDup(extension), StrUpperDup(extension)})
      if (const std::string file = std::string(name) + written; fileExists(file)) return file;
  return {};
}

std::string resultsName(std::string_view prefix, std::string_view name,
                        std::initializer_list<std::string_view> extensions) {
  const std::string typed = UTCAT3(prefix, name, "");
  const std::string folder(trimEnd(prefix));
  const bool joined = folder.empty() || nativePath(folder).ends_with("/");
  const bool inFolder = !joined && isDirectory(folder) && findResults(typed, extensions).empty();
  return inFolder ? UTCAT3(folder, "/", name) : typed;
}

bool hasHole(std::string_view line) {
  // The view gets its size explicitly, since a zero byte would end a C string; 99 zeros in a row
  // are not yet a hole.
  constexpr std::array<char, 100> zeros{};
  return line.find({zeros.data(), zeros.size()}) != std::string_view::npos;
}

bool RSORIF(std::string_view prefix, std::string_view name, ResultsForm form) {
  // In the order of ResultsForm, whose value is the index.
  constexpr std::string_view extensions[] = {".TOQ", ".TOB", ".TOJ"};
  const std::string_view extension = extensions[static_cast<std::size_t>(form)];
  const std::string wanted = resultsName(prefix, name, {extension}), found = findResults(wanted, {extension});
  const std::string file = found.empty() ? wanted + std::string(extension) : found;
  if (form == ResultsForm::text) return copyResults(file, SequentialInput::Form::text);
  if (form == ResultsForm::binary) return copyResults(file, SequentialInput::Form::binary);
  if (OPEN73(file, "READ") != ResultFile::results)
    return refuse("Cannot open Results Interface File", file, whyRefused73());
  if (CSEL73() != 0) return refuse("Cannot set current Result Interface File", file, whyRefused73());
  return true;
}
