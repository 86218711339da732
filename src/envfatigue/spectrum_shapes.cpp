/*
 * Stores wave spectrum shapes as functions in the FUN table and finds them again. The type text
 * tells the kind, and the name is made of the kind's letters and, for most, a number that is also
 * the first parameter. nameOfShape reuses a shape that is already stored before it makes a new
 * one, while storeCellShapes writes one for each cell without looking for equals. Both write
 * through parametersOf, and readSpectrumShape takes the values back from the same places, so the
 * two have to change together.
 */
#include "envfatigue/spectrum_shapes.h"

#include "support/messages/messages.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>

namespace {

struct ShapeNames {
  std::string_view type;
  std::string_view name; // the first letters of numbered ones
};
// The one place that ties a kind to its texts. The empty result for a value outside the
// enumeration is what ends the search in kindOf.
constexpr ShapeNames namesOf(ShapeKind kind) {
  using enum ShapeKind;
  switch (kind) {
  case piersonMoskowitz: return {"WAV-SHA-PM", "PDPM1"};
  case jonswap: return {"WAV-SHA-JONSWAP", "PDJO"};
  case generalGamma: return {"WAV-SHA-GAMMA", "PDGM"};
  case issc: return {"WAV-SHA-ISSC", "PDIS"};
  case torsethaugen: return {"WAV-SHA-TORS", "PDTS"};
  case ochiHubble: return {"WAV-SHA-OCHIHUBB", "PDOH"};
  }
  return {};
}

// Counts up from 0 until namesOf has no type text, so the kinds must be numbered without gaps, and
// a kind without a type text would hide those behind it.
std::optional<ShapeKind> kindOf(std::string_view type) {
  for (int i = 0; !namesOf(static_cast<ShapeKind>(i)).type.empty(); i++)
    if (const auto kind = static_cast<ShapeKind>(i); namesOf(kind).type == type) return kind;
  return {};
}

// With four letters this makes a name of eight characters, as in PDJO9999.
constexpr int highestNumber = 9999; // that fits behind the letters

// The number comes first, then the values in the order in which readSpectrumShape expects them.
// Kinds without parameters of their own get four zeros, and their number is not kept.
std::vector<float> parametersOf(const SpectrumShape& shape, int number) {
  const auto first = static_cast<float>(number);
  switch (shape.kind) {
  case ShapeKind::jonswap: return {first, shape.gamma, shape.sigmaA, shape.sigmaB};
  case ShapeKind::generalGamma: return {first, shape.l, shape.n};
  case ShapeKind::ochiHubble:
    return {first, shape.swellShape, shape.windSea.hs, shape.windSea.peakPeriod, shape.windSea.shape};
  case ShapeKind::piersonMoskowitz:
  case ShapeKind::issc:
  case ShapeKind::torsethaugen: break;
  }
  return {0, 0, 0, 0};
}

bool write(std::string_view name, const SpectrumShape& shape, int number) {
  return bool(EFFUCD(name, {std::string(namesOf(shape.kind).type), {}, parametersOf(shape, number)}));
}

// PDJO12 is 12; 0 for a name with other letters.
int numberOf(std::string_view name, ShapeKind kind) {
  // A shape of another kind counts as 0 and so never raises the highest number in firstFreeNumber.
  const std::string_view letters = namesOf(kind).name;
  return name.starts_with(letters) ? TXTINT(name.substr(letters.size())).value : 0;
}

// So many numbers that no shape of the kind has, above all that have been given.
std::optional<int> firstFreeNumber(ShapeKind kind, std::size_t count) {
  // Goes above the highest number and does not fill gaps, so that the whole run is free: with
  // PDOH1 and PDOH5 stored, the answer is 6. If 9997 is the highest, two more fit but three do
  // not.
  int highest = 0;
  for (const db::Row row : FUN::table) highest = std::max(highest, numberOf(row.get(FUN::NAM), kind));
  if (static_cast<std::size_t>(highest) + count <= highestNumber) return highest + 1;
  message(Severity::warning, "There is no room for more wave spectrum shapes of type $$$$$$$$$$$$$$$$",
          namesOf(kind).type);
  return {};
}

} // namespace

std::optional<SpectrumShape> readSpectrumShape(std::string_view name) {
  const db::Row row = db::find(FUN::NAM, name);
  if (!row) return {};
  const auto kind = kindOf(row.get(FUN::TYP));
  if (!kind) return {};
  std::vector<float> p = row.get(FUN::PAR);
  // Missing values become 0, so that the indices up to 4 exist for every kind: a JONSWAP shape
  // stores only four values.
  p.resize(5);
  SpectrumShape shape{.kind = *kind};
  switch (shape.kind) {
  case ShapeKind::piersonMoskowitz:
  case ShapeKind::issc:
  case ShapeKind::torsethaugen: break;
  case ShapeKind::jonswap:
    shape.gamma = p[1];
    shape.sigmaA = p[2];
    shape.sigmaB = p[3];
    break;
  case ShapeKind::generalGamma:
    shape.l = p[1];
    shape.n = p[2];
    break;
  case ShapeKind::ochiHubble:
    shape.swellShape = p[1];
    shape.windSea = {p[2], p[3], p[4]};
    break;
  }
  return shape;
}

// Looks for a stored shape first. JONSWAP and general gamma must agree in their parameters; for
// the other kinds the type alone decides.
std::optional<std::string> nameOfShape(const SpectrumShape& shape) {
  const ShapeNames kind = namesOf(shape.kind);
  const bool isNumbered = shape.kind == ShapeKind::jonswap || shape.kind == ShapeKind::generalGamma;
  // The wanted list borrows the stored number, so the first values agree and only the shape's own
  // parameters are compared. The tolerance takes 3.3 and 3.300001 as the same; lists of different
  // length never match.
  const auto isLike = [&](db::Row row) {
    const std::vector<float> stored = row.get(FUN::PAR);
    const std::vector<float> wanted = parametersOf(shape, stored.empty() ? 0 : static_cast<int>(stored[0]));
    return std::ranges::equal(wanted, stored, [](float a, float b) { return std::abs(a - b) < 1e-5f; });
  };
  for (const db::Row row : db::sorted(FUN::NAM))
    if (row.get(FUN::TYP) == kind.type && (!isNumbered || isLike(row))) return row.get(FUN::NAM);
  // The user may have given the name to another function: then the shape gets a number, too.
  if (!isNumbered && !db::find(FUN::NAM, kind.name))
    return write(kind.name, shape, 0) ? std::optional(std::string(kind.name)) : std::nullopt;
  // Reached by the numbered kinds, and by the others only when their plain name is taken: then
  // PDIS becomes PDIS1.
  const auto number = firstFreeNumber(shape.kind, 1);
  if (!number) return {};
  const std::string name = std::string(kind.name) + INTTXT(*number);
  if (!write(name, shape, *number)) return {};
  return name;
}

// The names and numbers are those of the Ochi-Hubble kind, so the shapes have to be of that kind.
std::optional<std::vector<std::string>> storeCellShapes(std::span<const SpectrumShape> shapes,
                                                        std::span<const std::string> before) {
  std::vector<std::string> cellNames(before.begin(), before.end());
  if (shapes.size() != before.size()) {
    // The numbers are found before anything is erased, so that the old shapes survive when there
    // is no room. They also lie above the old ones: PDOH1 to PDOH3 replaced by five shapes become
    // PDOH4 to PDOH8.
    const auto free = firstFreeNumber(ShapeKind::ochiHubble, shapes.size());
    if (!free) return {};
    for (const std::string& name : before)
      if (const db::Row row = db::find(FUN::NAM, name)) FUN::table.erase(row);
    cellNames.clear();
    for (std::size_t i = 0; i < shapes.size(); i++)
      cellNames.push_back(std::string(namesOf(ShapeKind::ochiHubble).name) + INTTXT(*free + static_cast<int>(i)));
  }
  // The number is read back from the name, which serves old and new names alike and keeps the
  // first parameter in step with it.
  for (std::size_t i = 0; i < shapes.size(); i++)
    if (!write(cellNames[i], shapes[i], numberOf(cellNames[i], ShapeKind::ochiHubble))) return {};
  return cellNames;
}

// The limits in the text are those of isSpectrum and have to follow it. L = 5 and N = 4 give 1 and
// pass; L = 5 and N = 0.02 give 200 and do not.
void tellNoGammaSpectrum(float l, float n, std::string_view consequence) {
  MSGPUT("There is no General Gamma spectrum with L = " + REATXT(l) + " and N = " + REATXT(n));
  MSGPUT("L must be above 3, and (L - 1) / N not above 170");
  if (!consequence.empty()) MSGPUT(consequence);
  MSGUSE(2);
}
