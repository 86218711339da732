// sn_commands.cpp
//
// Assign > Thickness Correction: what the dialog shows of a curve's correction, and what it stores.

#include "envfatigue/commands.h"
#include "envfatigue/sn_curves.h"
#include "support/messages/messages.h"

namespace {

constexpr int nameWidth = 16;

GlCbkStatus showThickness(GlActionText) {
  const auto name = XSGTXT("Name", nameWidth);
  if (!name && !name.missing()) return GlCbkStop;
  ThicknessCorrection correction{};
  if (name) {
    const auto stored = EFTSNC(name.value);
    if (!stored) return GlCbkStop;
    correction = *stored;
  }
  const auto put = [](std::string_view ident, float value) {
    return value > 0 ? XSPREA(ident, value) : XSPUND(ident);
  };
  return GlPut({XSPALT("Tcorr", thicknessKind(correction)), put("ThickRef", correction[0]),
                put("ThickCut", correction[1]), put("Exponent", correction[2]), put("ThickRefStdT", correction[0])});
}

GlCbkStatus assignThickness(GlActionText) {
  const auto name = XSGTXT("Name", nameWidth);
  const auto kind = XSGALT("Tcorr");
  if (!name || !kind) return GlCbkStop;
  ThicknessCorrection correction{};
  if (kind.value == "Standard T curve") {
    const auto reference = XSGREA("ThickRefStdT");
    if (!reference) return GlCbkStop;
    correction = {reference.value, reference.value, 0.25f};
  } else if (kind.value != "None") {
    const auto reference = XSGREA("ThickRef"), cutoff = XSGREA("ThickCut"), exponent = XSGREA("Exponent");
    if (!reference || !cutoff || !exponent) return GlCbkStop;
    correction = {reference.value, cutoff.value, exponent.value};
  }
  if (!EFTSNC(name.value, correction)) return GlCbkStop;
  MSGPUT(kind.value == "None" ? "No thickness correction" : "Thickness correction");
  MSGAPP(1, "assigned to SN-curve");
  MSGAPP(1, name.value);
  MSGUSE(0);
  return GlCbkDone;
}

constexpr GlAction thicknessActions[] = {{"Ass+SNT+Upd", showThickness}, {"Ass+SNT+Acc", assignThickness}};

} // namespace

GlCbkStatus EFASNT(GlActionText action) { return GlAnswer("EFASNT", thicknessActions, action); }
