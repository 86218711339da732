#include "environment/linemode/tokens.h"

#include "base/numbers.h"
#include "base/output.h"
#include "base/paths.h"
#include "base/text.h"
#include "environment/linemode/commandfile.h"
#include "environment/linemode/iteminput.h"
#include "environment/outcome.h"

#include <algorithm>
#include <cmath>

namespace {

std::deque<GlTtyToken> pending;
GlTtyCalculator calculator;

constexpr std::string_view whiteSpace = " \t\r\n\v\f";

GlTtyToken mark(GlTtyTokenKind kind, std::string_view raw) { return {.kind = kind, .raw = std::string(raw)}; }

GlTtyToken quotedText(std::string_view text, size_t& cursor) {
  const size_t start = cursor;
  std::optional<std::string> value = StrQuoted(text, cursor);
  if (value)
    return {.kind = GlTtyTokenKind::quoted, .value = value, .raw = std::string(text.substr(start, cursor - start))};

  // A text that is never closed ends with the line.
  std::string closed = std::string(text.substr(start)) + "'";
  GlOutput(GlScriptLine::channel(), "Warning: Added missing ' at end of:  " + std::string(text.substr(start)) + "\n");
  cursor = text.size();
  size_t position = 0;
  return {.kind = GlTtyTokenKind::quoted, .value = StrQuoted(closed, position), .raw = closed};
}

// A number is whole when it fits into 32 bits and is no limit of them.
void classifyValue(GlTtyToken& token, std::string_view word) {
  token.value = token.raw = std::string(word);
  if (std::optional<double> number = StrReadDouble(word)) {
    token.real = *number;
    const bool whole = std::abs(*number) < 2147483647.0 && std::trunc(*number) == *number;
    token.kind = whole ? GlTtyTokenKind::integer : GlTtyTokenKind::real;
    if (whole) token.integer = static_cast<int32_t>(*number);
  } else {
    token.kind = GlNameSyntaxOk(word) ? GlTtyTokenKind::name : GlTtyTokenKind::word;
  }
}

GlTtyToken readWord(std::string_view text, size_t& cursor) {
  const size_t start = cursor;
  cursor = std::min(text.find_first_of(whiteSpace, start), text.size());
  while (cursor > start + 1 && text[cursor - 1] == ')') --cursor; // each closes a group
  const std::string_view word = text.substr(start, cursor - start);

  // Words that mean something by themselves.
  static constexpr std::pair<std::string_view, GlTtyTokenKind> commands[] = {
      {"..", GlTtyTokenKind::abort},     {"<<<", GlTtyTokenKind::back},     {"LOOP", GlTtyTokenKind::loop},
      {"END", GlTtyTokenKind::endLoop},  {"-?", GlTtyTokenKind::showInput}, {"@?", GlTtyTokenKind::showFiles},
      {"@..", GlTtyTokenKind::closeFile}};
  for (const auto& [name, kind] : commands)
    if (StrEqualNoCase(word, name)) return mark(kind, name);

  const auto question = [&](GlTtyTokenKind kind, std::string_view pattern) {
    GlTtyToken token = mark(kind, word);
    if (!pattern.empty()) token.value = std::string(pattern);
    return token;
  };
  if (word.size() > 1 && word.ends_with("??")) return question(GlTtyTokenKind::help, word.substr(0, word.size() - 2));
  if (word.ends_with('?') || word.starts_with('?')) {
    std::string_view pattern = word;
    if (pattern.ends_with('?')) pattern.remove_suffix(1);
    if (pattern.starts_with('?')) pattern.remove_prefix(1);
    return question(GlTtyTokenKind::choices, pattern);
  }
  if (word.front() == '#' || word.front() == '@') { // needs no blank behind it
    cursor = start + 1;
    return mark(word.front() == '#' ? GlTtyTokenKind::insert : GlTtyTokenKind::readFile, word.substr(0, 1));
  }
  GlTtyToken token;
  classifyValue(token, word);
  return token;
}

} // namespace

GlTtyToken GlTtyNextToken(std::string_view text, size_t& cursor) {
  cursor = std::min(text.find_first_not_of(whiteSpace, cursor), text.size());
  if (cursor == text.size()) return {};
  const std::string_view rest = text.substr(cursor);
  switch (rest.front()) {
  case '!':
    cursor = text.size();
    if (!StrIsBlank(rest.substr(1))) GlShellRun(trim(rest.substr(1)));
    return {.kind = GlTtyTokenKind::shell, .value = std::string(rest.substr(1)), .raw = std::string(rest)};
  case '$': {
    const size_t end = rest.find('$', 1);
    const size_t length = end == std::string_view::npos ? rest.size() : end + 1;
    cursor += length;
    return {.kind = GlTtyTokenKind::program,
            .value = std::string(rest.substr(1, std::min(end, rest.size()) - 1)),
            .raw = std::string(rest.substr(0, length))};
  }
  case '%': cursor = text.size(); return mark(GlTtyTokenKind::comment, rest);
  case '\'': return quotedText(text, cursor);
  case '(': ++cursor; return mark(GlTtyTokenKind::open, "(");
  case ')': ++cursor; return mark(GlTtyTokenKind::close, ")");
  case ':': ++cursor; return mark(GlTtyTokenKind::accept, ":");
  case ';': ++cursor; return mark(GlTtyTokenKind::acceptAll, ";");
  default: return readWord(text, cursor);
  }
}

std::vector<GlTtyToken> GlTtyTokensOf(std::string_view line) {
  std::vector<GlTtyToken> tokens;
  for (size_t cursor = 0;;) {
    const size_t start = line.find_first_not_of(whiteSpace, cursor);
    if (start == std::string_view::npos || line[start] == '%' || line[start] == '!') return tokens;
    size_t end = start;
    if (line[start] == '\'' && !StrQuoted(line, end)) return tokens;
    tokens.push_back(GlTtyNextToken(line, cursor));
  }
}

std::deque<GlTtyToken>& GlTtyPending() { return pending; }
GlTtyCalculator& GlTtyTheCalculator() { return calculator; }

void GlTtyPushNumber(double value) {
  GlTtyToken token;
  classifyValue(token, generalText(value, 10));
  pending.push_back(std::move(token));
}

std::string_view GlTtyRunLine(std::string_view line) {
  size_t cursor = 0;
  GlTtyToken token = GlTtyNextToken(line, cursor);
  if (token.kind == GlTtyTokenKind::end) {
    // Return takes a default; in a file an empty line only separates.
    if (!GlTtyReadingFile()) pending.push_back({.kind = GlTtyTokenKind::accept});
    return {};
  }
  for (; token.kind != GlTtyTokenKind::end; token = GlTtyNextToken(line, cursor)) {
    if (token.kind == GlTtyTokenKind::shell) continue; // done
    if (token.kind != GlTtyTokenKind::program) {
      pending.push_back(std::move(token));
      continue;
    }
    // The journal keeps the expression as a comment beside its value.
    pending.push_back(mark(GlTtyTokenKind::program, "% " + *token.raw));
    std::string program = *token.value;
    std::replace(program.begin(), program.end(), '\r', '\n');
    if (!program.ends_with('\n')) program += '\n';
    if (!calculator.run || !calculator.run(program)) return line.substr(cursor - token.raw->size());
  }
  return {};
}

std::string GlTtyLabelWord(std::string_view label, bool upper) {
  std::string word(trim(label));
  std::replace(word.begin(), word.end(), ' ', '-');
  return upper ? StrUpperDup(word) : word;
}

StrList GlTtyChildLabels(const GlItem& item, std::optional<std::string_view> word) {
  StrList labels;
  for (const auto& child : item.children) {
    const GlItem* target = GlItemOfferedFor(*child);
    if (!GlTtyOffered(target) || GlItemIsTransparent(*target)) continue;
    std::string label = GlTtyLabelWord(target->labelText());
    if (!label.empty() && (!word || StrMatchLabel(*word, label))) labels.push_back(std::move(label));
  }
  if (item.type != GlItemType::MenuBar) StrVecSortNatural(labels);
  return labels;
}

StrList GlTtyMatchLabel(std::span<const std::string> texts, std::optional<std::string_view> word, bool asIs,
                        std::span<const char> marks) {
  StrList matching;
  for (size_t i = 0; i < texts.size(); ++i) {
    std::string text = asIs ? texts[i] : GlTtyLabelWord(texts[i], false);
    if (word && !StrMatchLabel(*word, text)) continue;
    const bool marked = i < marks.size() && marks[i];
    matching.push_back(marked ? "(" + text + ")" : std::move(text));
  }
  return matching;
}

void GlTtyShowNoMatch(std::optional<std::string_view> word, const StrList& list) {
  if (!list.empty())
    GlOutColumns(list);
  else if (word)
    GlOutQueue("     There is no item matching or starting with: " + std::string(*word) + "\n");
}
