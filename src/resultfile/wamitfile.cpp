#include "resultfile/wamitfile.h"

#include "base/numbers.h"
#include "base/output.h"
#include "base/paths.h"
#include "base/text.h"
#include "platform/system.h"
#include "resultfile/openresults.h"
#include "support/messages/messages.h"
#include "support/numerics/vectors.h"

#include <charconv>
#include <cmath>
#include <utility>

namespace {

// Numbers of modes, points and panels go into records as reals, which hold them exactly up to here.
constexpr float largestNumber = 1 << 24;

// A file as the run names it, from its folder, or what has its name there: capitals may not have counted where WAMIT ran.
// Empty when there is none.
std::string findInFolder(const std::string& folder, const std::string& name) {
  if (fileExists(folder + name)) return folder + name;
  for (const std::string& file : folderContents(folder.empty() ? "." : folder))
    if (StrEqualNoCase(file, PathFileName(name))) return folder + file;
  return {};
}

// The configuration that fnames.wam names: it lists the input files of the last run in its folder. Empty when there is
// none of that name, or when that is another run: results have the name of their .frc, unless somebody renamed them, and
// this run has one of its own, or a .cfg, or those of the other lie there, too.
std::string namedConfiguration(const std::string& run) {
  const std::string folder = PathDirPart(run);
  WamitRun inputs{findInFolder(folder, "fnames.wam")};
  WamitFile list(inputs, {""});
  std::string found;
  while (const auto line = list.nextLine()) {
    const std::string name(trim(*line)), file = PathFileName(name), base = file.substr(0, file.rfind('.'));
    if (StrEqualNoCase(file, base + ".frc") && !StrEqualNoCase(base, PathFileName(run))) {
      if (!findResults(run, {".cfg"}).empty()) return {};
      for (const std::string& sign : {PathFileName(run) + ".frc", base + ".2", base + ".3", base + ".4"})
        if (!findInFolder(folder, sign).empty()) return {};
    }
    if (StrEqualNoCase(file, base + ".cfg")) found = findInFolder(folder, name);
  }
  // Read again as the configuration, a damaged list refuses the run: it may have named one.
  return list.line() > 0 && !list.problem().empty() ? inputs.name : found;
}

} // namespace

std::string_view takeWord(std::string_view& line) {
  constexpr std::string_view separators = " \t,\r";
  const std::size_t begin = std::min(line.find_first_not_of(separators), line.size());
  const std::size_t end = std::min(line.find_first_of(separators, begin), line.size());
  const std::string_view word = line.substr(begin, end - begin);
  line.remove_prefix(end);
  return word;
}

bool readNumber(std::string_view word, float& number) {
  const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
  if (error == std::errc() && end == word.data() + word.size()) return std::isfinite(number);
  // With a "+", an exponent that begins with D or just its sign, or too small for a float.
  const std::optional<double> read = word.empty() ? std::nullopt : readField(word);
  if (!read || std::abs(*read) > static_cast<double>(std::numeric_limits<float>::max())) return false;
  number = static_cast<float>(*read);
  return true;
}

// ---- The run

std::string findFirstColumn(WamitRun& run) {
  run.frequencies = false;
  WamitRun named{namedConfiguration(run.name)}, common{findInFolder(PathDirPart(run.name), "config.wam")};
  WamitFile ofRun(run, {".cfg"}), ofName(named, {""}), ofFolder(common, {""});
  for (WamitFile* file : {&ofRun, &ofName, &ofFolder}) {
    while (const auto line = file->nextLine()) {
      const std::size_t equals = line->find('=');
      if (equals == std::string::npos || !StrEqualNoCase(trim(line->substr(0, equals)), "IPEROUT")) continue;
      std::string_view rest = std::string_view(*line).substr(equals + 1);
      rest = rest.substr(0, rest.find('!')); // a comment
      const std::string_view value = takeWord(rest);
      run.frequencies = value == "2";
      if (value == "3" || value == "4")
        file->refuse("the results are for wave numbers. Periods (IPEROUT 1) or frequencies (2) are needed");
      else if (value != "1" && value != "2")
        file->refuse("IPEROUT must be 1 or 2");
      return file->problem();
    }
    if (!file->problem().empty()) return file->problem();
  }
  return {};
}

// ---- A file

WamitFile::WamitFile(WamitRun& run, std::initializer_list<std::string_view> extensions)
    : run_(run), path_(findResults(run.name, extensions)) {
  if (path_.empty()) return;
  if (const int error = file_.open(path_, OpenMode::read)) problem_ = path_ + ": " + errorText(error);
}

bool WamitFile::refuse(std::string_view reason) {
  if (problem_.empty())
    problem_ = path_ + ", line " + integerText(std::max<std::int64_t>(1, line_)) + ": " + std::string(reason);
  return false;
}

std::optional<std::string> WamitFile::nextLine() {
  if (!problem_.empty() || !file_.isOpen()) return {};
  constexpr std::string_view interrupted = "reading was interrupted";
  if (GlInterrupted()) {
    refuse(interrupted);
    return {};
  }
  std::optional<std::string> text = file_.readLine();
  if (text) line_++;
  if (text && hasHole(*text)) {
    refuse("the line is damaged: zero bytes in place of text");
    return {};
  }
  if (!text && file_.error() != 0) refuse(GlInterrupted() ? interrupted : errorText(file_.error()));
  return text;
}

bool WamitFile::next(const WamitLayout& layout, WamitLine& line) {
  while (const auto text = nextLine()) {
    if (take(layout, *text, line)) return true;
    if (!problem_.empty()) break;
  }
  return false;
}

// False for a line that is not used, and for a wrong one.
bool WamitFile::take(const WamitLayout& layout, std::string_view text, WamitLine& line) {
  const std::size_t fixed = layout.periods + layout.headings + layout.numbers;
  const std::size_t expected = fixed + layout.values, most = expected + layout.furtherValues;
  std::array<float, 16> numbers{};
  std::size_t words = 0;
  std::string_view wrong;
  std::size_t wrongWords = 0;
  bool titled = false;
  for (std::string_view rest = text, word; !(word = takeWord(rest)).empty(); words++) {
    if (readNumber(word, numbers[std::min(words, numbers.size() - 1)])) continue;
    if (wrongWords++ == 0) wrong = word;
    titled = titled || words == 0;
  }
  if (words == 0) return false;
  // A title; but a line that has one bad number is no title.
  if (line_ == 1 && titled && (wrongWords > 1 || words < expected || words > most)) return false;
  if (!wrong.empty()) return refuse("\"" + std::string(firstCharacters(wrong, 20)) + "\" is no number");

  const bool limit = layout.periods > 0 && numbers[0] <= 0; // whose lines may have no last value
  if (words + (limit ? 1 : 0) < expected || words > most)
    return refuse(integerText(static_cast<std::int64_t>(words)) + " values in place of " +
                  integerText(static_cast<std::int64_t>(expected)));
  if (limit) {
    hasLimits_ = true;
    if (!std::exchange(run_.limitsTold, true)) {
      MSGPUT("Results for waves of zero and infinite period are left out:");
      MSGPUT("");
      MSGAPP(0, path_);
      MSGUSE(1);
    }
    return false;
  }

  const float* value = numbers.data();
  for (std::size_t i = 0; i < layout.periods; i++, value++) {
    line.frequencies[i] = run_.frequencies ? *value : TPIDIV(*value);
    if (!(line.frequencies[i] > 0) || !std::isfinite(line.frequencies[i])) return refuse("a wave without a period");
  }
  for (std::size_t i = 0; i < layout.headings; i++) line.headings[i] = ANGCNV("D2R", *value++);
  for (std::size_t i = 0; i < layout.numbers; i++, value++) {
    if (*value != std::trunc(*value) || std::abs(*value) > largestNumber)
      return refuse("\"" + RealToText(*value) + "\" must be a whole number");
    line.numbers[i] = static_cast<int>(*value);
  }
  for (std::size_t i = 0; i < layout.values; i++) line.values[i] = *value++;
  return true;
}
