#include "environment/linemode/pastedrows.h"

#include "base/numbers.h"
#include "base/text.h"
#include "environment/items/matrixrows.h"
#include "platform/process.h"

#include <utility>

namespace {

// A row of the table, or what ends it; no command can be taken for one.
bool belongsTo(MatrixPart& matrix, std::string_view line) {
  const StrList words = splitWords(line);
  if (!words.empty() && words.front() == ")") return true;
  const auto columns = GlMatrixColumns(matrix);
  if (words.size() < columns.size()) return false;
  bool hasNumbers = false;
  for (size_t i = 0; i < columns.size(); i++) {
    if (columns[i].type > GlFieldType::Double) continue; // a text
    if (!StrReadDouble(words[i])) return false;
    hasNumbers = true;
  }
  return hasNumbers;
}

} // namespace

bool GlTtySeparatesRows(GlItem& item, const PrCommand& line) {
  auto* matrix = std::get_if<MatrixPart>(&item.part);
  if (!line.moreWaits || !StrIsBlank(line.text.value_or("")) || !matrix || !matrix->open) return false;
  InputLine next = readStandardInput(std::string::npos);
  const bool separates = StrIsBlank(next.text) ? next.moreWaits : belongsTo(*matrix, next.text);
  putBackInput(std::move(next));
  return separates;
}
