#include "environment/linemode/pastedrows.h"

#include "base/text.h"
#include "environment/items/listplaces.h"
#include "environment/items/matrixrows.h"
#include "environment/linemode/iteminput.h"
#include "environment/linemode/tokens.h"
#include "platform/process.h"

#include <algorithm>
#include <optional>
#include <ranges>
#include <utility>
#include <vector>

namespace {

// In milliseconds. Whoever writes a script into a pipe may be a little behind.
constexpr int patience = 100;

bool fits(const MatrixPart::Column& column, const GlTtyToken& token) {
  if (column.type > GlFieldType::Double) return GlIsValueToken(token); // a text
  return token.kind == GlTtyTokenKind::integer || token.kind == GlTtyTokenKind::real ||
         token.kind == GlTtyTokenKind::program;
}

// The question offers the word, as ONLY 0 at a list of headings. The beginning of one may be a name in the table, too,
// unless the number behind it is on offer as well.
bool isAnswer(GlItem& question, const std::vector<GlTtyToken>& line) {
  const StrList offered = GlTtyChoiceList(question);
  const std::string word = GlTokenText(line[0]);
  if (StrVecIndexNoCase(offered, word) >= 0) return true;
  const GlListPlaces numbers(GlFieldType::Real, offered);
  return StrVecFindAbbrev(offered, word) >= 0 && !numbers.find(GlTokenText(line[1])).places.empty();
}

// A row of the table, or what ends it; no command can be taken for one. No value: the next line tells.
std::optional<bool> belongsTo(GlItem& item, std::string_view line) {
  const std::vector<GlTtyToken> tokens = GlTtyTokensOf(line);
  if (tokens.empty()) return {};
  const GlTtyToken& first = tokens.front();
  if (first.kind == GlTtyTokenKind::close) return true;
  const auto columns = GlMatrixColumns(item.as<MatrixPart>());
  const bool isRow = std::ranges::equal(columns, tokens | std::views::take(columns.size()), fits);
  const bool hasNumbers = std::ranges::any_of(columns, [](auto& each) { return each.type <= GlFieldType::Double; });
  if (!isRow || !hasNumbers) return false;
  GlItem* next = GlTtyNextItem(&item);
  if (next && first.kind == GlTtyTokenKind::name && isAnswer(*next, tokens)) return false;
  // A number may be the next answer as well, unless a ")" comes behind it.
  if (columns.size() > 1 || !next || next->type == GlItemType::PushButton) return true;
  const auto behind = std::ranges::find_if_not(tokens, [&](auto& each) { return fits(columns.front(), each); });
  return behind != tokens.end() && behind->kind == GlTtyTokenKind::close ? std::optional(true) : std::nullopt;
}

} // namespace

void GlTtyShowWaiting(const GlTtyLinesAhead::Visitor& wantsMore) {
  std::vector<InputLine> shown;
  do {
    const bool waits = inputWaits(patience);
    if (takeInterrupt())
      shown.push_back({{}, false, true}); // interrupted
    else if (waits)
      shown.push_back(readStandardInput(std::string::npos));
    else
      break;
  } while (wantsMore(shown.back()));
  for (InputLine& line : shown | std::views::reverse) putBackInput(std::move(line));
}

bool GlTtyLinesAhead::separatesRows(GlItem& item, std::string_view line) {
  const bool isKnown = known_ > 0;
  if (isKnown) known_--;
  const auto* matrix = std::get_if<MatrixPart>(&item.part);
  if (!matrix || !matrix->open || !StrIsBlank(line)) return false;
  if (!isKnown) look(item);
  return goOn_;
}

void GlTtyLinesAhead::look(GlItem& item) {
  goOn_ = false;
  std::string text;
  show_([&](const InputLine& line) {
    text += line.text;
    if (text.ends_with('\\')) { // it goes on in the next one
      text.pop_back();
      return true;
    }
    std::optional<bool> belongs;
    if (line.end || line.interrupted)
      belongs = line.interrupted; // nothing is stored then
    else
      belongs = belongsTo(item, std::exchange(text, {}));
    goOn_ = belongs.value_or(false);
    if (!belongs) known_++;
    return !belongs;
  });
}
