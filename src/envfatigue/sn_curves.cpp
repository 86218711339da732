/*
 * Moves SN curves between the table SNC and SnCurve, and classifies thickness corrections. Curves
 * are found by name, and a missing one is reported here, so callers need only test the result.
 * storeSnCurve overwrites the whole row, so its caller must supply every field.
 */
#include "envfatigue/sn_curves.h"

#include "support/messages/messages.h"

#include <algorithm>
#include <cmath>
#include <span>

namespace {

db::Row findForThickness(std::string_view name) {
  const db::Row row = db::find(SNC::NAM, name);
  if (!row) {
    MSGPUT(name);
    MSGAPP(1, "is not an SN curve");
    message(Severity::warning, "Cannot access thickness correction for", name);
  }
  return row;
}

} // namespace

std::string_view thicknessKind(const ThicknessCorrection& correction) {
  const auto [reference, cutoff, exponent] = correction;
  // An exponent near zero corrects nothing, whatever the thicknesses are.
  if (exponent < 0.001f) return "None";
  // Cut-off and reference must agree within 0.1 percent. A reference of 0.025 with a cut-off of
  // 0.0249 differs by 0.0001, more than 0.000025, and is "Arbitrary".
  if (std::abs(exponent - 0.25f) < 0.001f && 0.001f * reference > std::abs(reference - cutoff))
    return "Standard T curve";
  return "Arbitrary";
}

void storeSnCurve(db::Row row, const SnCurve& curve) {
  row.put(SNC::NAM, curve.name);
  row.put(SNC::TXT, curve.text);
  row.put(SNC::TYP, curve.type);
  row.put(SNC::OPT, curve.tails);
  row.put(SNC::PAR, curve.parameters);
  row.put(SNC::THI, curve.thickness);
  // Databases of older versions have no field for it.
  if (SNC::SLK.defined()) row.put(SNC::SLK, curve.deviation);
}

std::optional<SnCurve> EFGSNC(std::string_view name) {
  const db::Row row = db::find(SNC::NAM, name);
  if (!row) {
    MSGPUT("SN-curve named");
    MSGAPP(1, name);
    MSGAPP(1, "does not exist. Cannot get SN-curve data");
    MSGUSE(2);
    return {};
  }
  SnCurve curve;
  curve.name = row.get(SNC::NAM);
  curve.text = row.get(SNC::TXT);
  curve.type = row.get(SNC::TYP);
  std::ranges::copy(row.get(SNC::OPT), curve.tails.begin());
  row.get(SNC::PAR, std::span(curve.parameters));
  row.get(SNC::THI, std::span(curve.thickness));
  if (SNC::SLK.defined()) curve.deviation = row.get(SNC::SLK);
  return curve;
}

std::optional<ThicknessCorrection> EFTSNC(std::string_view name) {
  const db::Row row = findForThickness(name);
  if (!row) return {};
  ThicknessCorrection correction{};
  row.get(SNC::THI, std::span(correction));
  return correction;
}

bool EFTSNC(std::string_view name, const ThicknessCorrection& correction) {
  const db::Row row = findForThickness(name);
  if (!row) return false;
  // Without a reference thickness the cut-off and exponent are dropped too.
  row.put(SNC::THI, correction[0] > 0 ? correction : ThicknessCorrection{});
  return true;
}
