/*
 * Holds the one open result file and finds data groups in it by name. OPEN73 closes what was open
 * and sets up a fresh state; PTAB73 adds groups to it, and findGroup hands them out with their
 * tables read, which the record routines rely on. CLOS73 completes the file, unless it is a
 * scratch file, and drops the state. Errors run through fail, which logs them and keeps the latest
 * text for whyRefused73.
 */
#include "resultfile/resultfile.h"

#include "base/callbyname.h"
#include "base/numbers.h"
#include "base/text.h"
#include "datahandling/loglines.h"
#include "resultfile/datagroups.h"
#include "resultfile/grouptypes.h"
#include "support/messages/messages.h"

#include <memory>

namespace results {

namespace {

// `file` is null exactly while no result file is open; `refused` stands apart from it, so the
// reason can still be read after the file is closed.
struct State {
  std::unique_ptr<OpenResults> file;
  std::string refused;
};
State state;

} // namespace

OpenResults* openResults() {
  if (!state.file) fail("RESULTS", resultNotOpen, "Impossible file type for operation.");
  return state.file.get();
}

int fail(std::string_view routine, int status, const std::string& text) {
  state.refused = text;
  logLines({"     " + text,
            " *** ERROR RETURN FROM " + std::string(routine) + ", ERROR FLAG =" + integerField(status, 6)});
  return status;
}

FoundGroup findGroup(std::string_view name) {
  OpenResults* file = openResults();
  if (!file) return {resultNotOpen, nullptr};
  // `found` keeps a pointer into `groups` across calls, so the elements must stay where they are
  // when PTAB73 adds one.
  if (!file->found || file->found->name != name) {
    file->found = nullptr;
    for (DataGroup& group : file->groups)
      if (group.name == name) file->found = &group;
  }
  if (!file->found) return {predefinedCode(name) ? resultNoGroup : resultUnknownGroup, nullptr};
  // A table that cannot be read yields no group, so callers need to test only the pointer.
  int status = readTable(*file->found);
  return {status, status == 0 ? file->found : nullptr};
}

} // namespace results

using namespace results;

void KESTRL() {
  VersionRecord version = CBNVRS("VERSION_3");
  message(Severity::info, "Kestran    version $$$$$$$$ $$$$$$$$$$$\n ", version.version, version.date);
}

ResultFile OPEN73(std::string_view path, std::string_view status) {
  CLOS73();
  // Cleared after the close, whose own failure would else pass for the reason of this opening.
  state.refused.clear();
  // Goes in as the way to open and comes back as what was found; only "RESULTS" lets an existing
  // file through.
  std::string found(status);
  if (MAOP02(fileNumber, path, found) != 0) {
    logLines({" Error from OPEN73: Could not open file.", " File name: " + std::string(path)});
    state.refused = dataFileProblem();
    return ResultFile::error;
  }
  bool existing = status == "OLD" || status == "READ";
  if (existing && found != "RESULTS") {
    logLines({" Warning from OPEN73: Old file is empty.", " File name: " + std::string(path)});
    state.refused = "The file holds no results.";
    MACL02(fileNumber);
    return ResultFile::empty;
  }
  state.file = std::make_unique<OpenResults>();
  state.file->created = !existing;
  state.file->scratch = status == "SCRATCH";
  return existing ? ResultFile::results : ResultFile::empty;
}

int CLOS73() {
  if (!state.file) return 0;
  // Completing needs the groups, so it comes before the reset; its error outranks that of the
  // closing.
  int status = state.file->scratch ? 0 : completeFile(*state.file);
  state.file.reset();
  if (MACL02(fileNumber) != 0 && status == 0) status = fail("CLOS73", resultCloseError, "Error closing result file.");
  return status;
}

const std::string& whyRefused73() { return state.refused; }

bool tellDamaged(std::string_view group) {
  MSGPUT("Results Interface File: a record $$$$$$$$ cannot be read");
  MSGFTX(group);
  if (!whyRefused73().empty()) {
    MSGPUT("");
    MSGAPP(0, whyRefused73());
  }
  MSGUSE(2);
  return false;
}

DataGroupType FDGI73(std::string_view name) {
  if (state.file)
    for (const DataGroup& group : state.file->groups)
      if (group.name == name) return {0, group.references, group.kind};
  if (std::optional<int> code = predefinedCode(name)) return {resultNoGroup, *code % 10, *code / 10};
  return {};
}

int PTAB73(std::string_view name, int code) {
  OpenResults* file = openResults();
  if (!file) return resultNotOpen;
  DataGroupType type = FDGI73(name);
  if (type.status == 0) return resultGroupExists;
  if (StrIsBlank(name) || code < 0 || code % 10 > 3)
    return fail("PTAB73", -7312, "Failure to create pointer table. IDGR: " + std::string(name));
  if (file->groups.size() == mostGroups)
    return fail("PTAB73", resultTooManyGroups, "Too many pointer tables. IDGR: " + std::string(name));
  bool known = type.status == resultNoGroup;
  DataGroup& group = file->groups.emplace_back();
  group.name = name;
  group.references = known ? type.references : code % 10;
  group.kind = known ? type.kind : code / 10 % 10;
  // For a name the program does not know, code 252 means long words, kind 5 and two references.
  // Text keeps short words, as its raw bits might not survive the way through double.
  group.longWords = code / 100 % 10 > 1 && group.kind != textKind;
  group.changed = true;
  return 0;
}

RecordCount GNRC73(std::string_view name) {
  auto [status, group] = findGroup(name);
  if (!group) return {status, 0, {}};
  return {0, static_cast<int>(group->records.size()), group->highest};
}
