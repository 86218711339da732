#include "environment/linemode/pastedrows.h"

#include "base/text.h"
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

// A row of the table, or what ends it; no command can be taken for one. No value: the next line tells.
std::optional<bool> belongsTo(GlItem& item, const InputLine& line) {
  if (line.end || line.interrupted) return line.interrupted; // nothing is stored then
  const std::vector<GlTtyToken> tokens = GlTtyTokensOf(line.text);
  if (tokens.empty()) return {};
  if (tokens.front().kind == GlTtyTokenKind::close) return true;
  const auto columns = GlMatrixColumns(item.as<MatrixPart>());
  const bool isRow = std::ranges::equal(columns, tokens | std::views::take(columns.size()), fits);
  const bool hasNumbers = std::ranges::any_of(columns, [](auto& each) { return each.type <= GlFieldType::Double; });
  if (!isRow || !hasNumbers) return false;
  // A number may be the next answer as well, unless a ")" comes behind it.
  const GlItem* next = GlTtyNextItem(&item);
  if (columns.size() > 1 || !next || next->type == GlItemType::PushButton) return true;
  return tokens.back().kind == GlTtyTokenKind::close ? std::optional(true) : std::nullopt;
}

} // namespace

bool GlTtySeparatesRows(GlItem& item, const PrCommand& line) {
  const auto* matrix = std::get_if<MatrixPart>(&item.part);
  if (!matrix || !matrix->open || !StrIsBlank(line.text.value_or(""))) return false;
  std::optional<bool> belongs;
  std::vector<InputLine> ahead;
  while (!belongs && inputWaits(patience)) {
    ahead.push_back(readStandardInput(std::string::npos));
    belongs = belongsTo(item, ahead.back());
  }
  while (!ahead.empty()) {
    putBackInput(std::move(ahead.back()));
    ahead.pop_back();
  }
  return belongs.value_or(false);
}
