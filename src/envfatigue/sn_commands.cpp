// sn_commands.cpp
//
// SN curves: create, change, delete, and assign a thickness correction.
//
//     CREATE SN-CURVE UC1 USER 'Welded joint' 3 5E7 7 ARBITRARY-TAIL 5 HORISONTAL-TAIL 8
//
// The user gives the slopes and where the segments end; how they join follows from that.

#include "base/callbyname.h"
#include "envfatigue/changes.h"
#include "envfatigue/commands.h"
#include "envfatigue/functions.h"
#include "envfatigue/sn_curves.h"
#include "environment/buffer/choices.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>

namespace {

// ---- Create and change --------------------------------------------------------------------------------------------

// The three ways to describe the first segment. The dialog has an item for each parameter of each of them, whose idents
// begin with the letter: "M0", "AM0", "SM0".
struct CurveKind {
  // What the dialog field Curvtype shows, while type is what the table SNC stores. Reading the
  // dialog searches by label, reading the table by type.
  std::string_view label;
  std::string_view type;
  std::string_view letter;
  std::string_view level; // ident of what fixes the height of the segment
};
constexpr CurveKind stressKind{"User", "USER", "", "S0"};                      // the stress at its end
constexpr CurveKind interceptKind{"LogA", "LOGA", "A", "AlogA0"};              // its intercept
constexpr CurveKind stochasticKind{"Stochastic", "STOCHASTIC", "S", "SlogK0"}; // the mean intercept, which scatters
constexpr CurveKind kinds[] = {stressKind, interceptKind, stochasticKind};

// These texts are stored with a curve and compared as whole strings with what the dialog returns.
// The spelling, "Horisontal" included, has to stay the same in the dialog, the database and
// sn_library.cpp.
constexpr std::string_view alignedWithSecond = "Aligned with second";
constexpr std::string_view horizontal = "Horisontal tail";
constexpr std::string_view arbitrary = "Arbitrary tail";

// The parameters stand in the order of SnParameter: M0 = 3, S0 = 0, logN0 = 7, logA0 = 0, M1 = 5.
// The zeros appear as empty fields, which the user has to fill in.
const SnCurve proposedCurve{.name = "",
                            .text = "NONE",
                            .type = std::string(stochasticKind.type),
                            .tails = {std::string(arbitrary), std::string(alignedWithSecond)},
                            .parameters = {3, 0, 7, 0, 5}};

// Built-in curves have a type that begins with "LIBRARY-", so they fail this test and cannot be
// changed here.
bool isOwnCurve(std::string_view type) { return std::ranges::find(kinds, type, &CurveKind::type) != std::end(kinds); }

// Fills the fields of all three kinds, not just those of the curve's own kind, so that the same
// curve is there when the user switches to another description. A curve of a type outside kinds
// ends in GlCbkStop, after its fields have been filled.
GlCbkStatus putCurve(const SnCurve& curve) {
  bool done = true;
  const auto put = [&](std::string_view letter, std::string_view ident, float value) {
    const std::string key = std::string(letter) + std::string(ident);
    // Zero means "not given" in a curve, so a value that is not above the smallest normal float
    // makes the field undefined rather than showing 0. The field is set before done is looked at,
    // so one failure does not keep later numbers from being shown.
    const XsStatus status = value > std::numeric_limits<float>::min() ? XSPREA(key, value) : XSPUND(key);
    done = done && status == XsStatus::ok;
  };
  const auto& p = curve.parameters;
  for (const CurveKind& kind : kinds) {
    put(kind.letter, "M0", p[snM0]);
    put(kind.letter, "logN0", p[snLogN0]);
    put(kind.letter, "M1", p[snM1]);
    put(kind.letter, "logN1", p[snLogN1]);
    // The dialog has two fields for logN1, one of them for a horizontal tail. Both get the value,
    // and readCurve picks the one that belongs to the chosen tail.
    put(kind.letter, "logN1h", p[snLogN1]);
    put(kind.letter, "M2", p[snM2]);
    const std::string letter(kind.letter);
    done = done && GlPut({XSPTXT(letter + "Descr", curve.text), XSPALT(letter + "Dir2segm", curve.tails[0]),
                          XSPALT(letter + "Dir3segm", curve.tails[1])}) == GlCbkDone;
  }
  put("", stressKind.level, p[snS0]);
  put("", interceptKind.level, p[snLogA0]);
  // The table holds the design intercept, the dialog asks for the mean. Two deviations are added
  // here and taken off again in completeCurve: 12.5 with a deviation of 0.2 is shown as 12.9.
  // Without an intercept the field stays empty instead of showing the deviations alone.
  put("", stochasticKind.level, p[snLogA0] > 0 ? p[snLogA0] + 2 * curve.deviation : 0);
  // The same deviation goes into two fields: SSdlK0 is read for a stochastic curve, USdlK0 when
  // only the uncertainty is changed.
  put("", "SSdlK0", curve.deviation);
  put("", "USdlK0", curve.deviation);
  const auto kind = std::ranges::find(kinds, curve.type, &CurveKind::type);
  return done && kind != std::end(kinds) ? GlPut(XSPALT("Curvtype", kind->label)) : GlCbkStop;
}

// Databases of older versions have no room for the scatter of a curve.
void allowStochastic() {
  const GlValidity state = SNC::SLK.defined() ? GlValid : GlHidden;
  XSPVAL("Stochastic", state);
  XSPVAL("Uncertainty", state);
}

GlCbkStatus showProposal(GlActionText) {
  allowStochastic();
  return putCurve(proposedCurve);
}

GlCbkStatus showCurve(GlActionText) {
  allowStochastic();
  const auto name = XSGTXT("Name", snCurveNameWidth);
  if (!name) return GlCbkStop;
  // A curve that does not exist is told by EFGSNC itself.
  const auto curve = EFGSNC(name.value);
  return curve ? putCurve(*curve) : GlCbkStop;
}

// Refuses at once when no row has one of the three own types. Otherwise it goes on as if a name
// had been picked.
GlCbkStatus openChange(GlActionText action) {
  const auto exists = [](const CurveKind& kind) { return EFEXST(SNC::NAM, kind.type); };
  if (std::ranges::none_of(kinds, exists)) return GlRefuse("No SN curves of your own exist");
  return showCurve(action);
}

// What the dialog says of a curve. None when it does not say enough.
std::optional<SnCurve> readCurve(const CurveKind& kind) {
  const auto ident = [&](std::string_view slot) { return std::string(kind.letter) + std::string(slot); };
  // Takes the number as it is; ranges are checked later, in completeCurve.
  const auto number = [&](std::string_view slot) { return XSGREA(ident(slot)).value; };
  SnCurve curve;
  curve.type = kind.type;
  curve.text = XSGTXT(ident("Descr"), functionDescriptionWidth).value;
  const auto second = XSGALT(ident("Dir2segm"));
  if (!second) return {};
  // Segment 3 counts as a continuation of segment 2 unless the arbitrary tail below says
  // otherwise.
  curve.tails = {second.value, std::string(alignedWithSecond)};
  auto& p = curve.parameters;
  p[snM0] = number("M0");
  p[snLogN0] = number("logN0");
  const float level = XSGREA(kind.level).value;
  // The one level field means different things: a stress for USER, an intercept for the others.
  // For a stochastic curve logA0 holds the mean until completeCurve lowers it.
  p[kind.type == stressKind.type ? snS0 : snLogA0] = level;
  if (kind.type == stochasticKind.type) curve.deviation = XSGREA("SSdlK0").value;

  // A horizontal tail has no branch here: M1 stays 0, which is how a curve says that nothing fails
  // below S0.
  if (second.value == "Default tail") {
    // M0 = 3 gives M1 = 5.
    p[snM1] = 2 * p[snM0] - 1;
  } else if (second.value == "Aligned with first") {
    // With equal slopes completeCurve finds logA1 = logA0, so the first line simply goes on.
    p[snM1] = p[snM0];
  } else if (second.value == arbitrary) {
    const auto third = XSGALT(ident("Dir3segm"));
    if (!third) return {};
    curve.tails[1] = third.value;
    p[snM1] = number("M1");
    // logN1 stays 0 here, so completeCurve computes no S1 and segment 2 goes on without end.
    if (third.value == alignedWithSecond) {
      p[snM2] = p[snM1];
    } else {
      p[snLogN1] = number(third.value == horizontal ? "logN1h" : "logN1");
      // For a horizontal third segment M2 stays 0, and the curve ends level at S1.
      if (third.value != horizontal) p[snM2] = number("M2");
    }
  }
  return curve;
}

// Checks what was given and computes the rest. What does not fit together stands in the message buffer afterwards.
bool completeCurve(SnCurve& curve) {
  auto& p = curve.parameters;
  bool consistent = true;
  // Notes the complaint and goes on, so that the user sees everything that is inconsistent at once
  // and not one value per attempt.
  const auto refuse = [&](bool refused, std::string_view slot, float value, std::string_view limit = "") {
    if (!refused) return;
    MSGPUT("Non-consistent value of $$$$$$$$ = $$$$$$G$$$" + std::string(limit));
    MSGFTX(slot);
    MSGFRV(value);
    consistent = false;
  };
  if (curve.type != stressKind.type) {
    // Has to come before the deviations are taken off, since the user typed the mean and must be
    // told that number. It is called log(K0) for this kind.
    if (p[snLogA0] <= 0 && curve.type == stochasticKind.type) {
      MSGPUT("Non-consistent value of  log(K0) = $$$$$$G$$$");
      MSGFRV(p[snLogA0]);
      consistent = false;
    } else {
      refuse(p[snLogA0] <= 0, "logA0", p[snLogA0]);
    }
    p[snLogA0] -= 2 * curve.deviation; // the design curve lies two standard deviations below the mean
    // The end of segment 1 follows from its line: logA0 = 12, logN0 = 7 and M0 = 3 give log S0 =
    // 5/3, so S0 = 46.4. The test of M0 avoids a division by zero.
    if (p[snM0] > 0) p[snS0] = static_cast<float>(std::pow(10, (double(p[snLogA0]) - p[snLogN0]) / p[snM0]));
  }
  refuse(p[snS0] <= 0 && curve.type != stochasticKind.type, "S0", p[snS0]);
  refuse(p[snLogN0] <= 0, "logN0", p[snLogN0]);
  // From here on a value of 0 means "not given" and passes. logN1 has to lie beyond logN0, while
  // slopes may be equal, as aligned segments need.
  refuse(p[snLogN1] > 0 && p[snLogN1] <= p[snLogN0], "logN1", p[snLogN1], " <= logN0");
  refuse(p[snM1] > 0 && p[snM1] < p[snM0], "M1", p[snM1], " <= m0");
  refuse(p[snM2] > 0 && p[snM2] < p[snM1], "M2", p[snM2], " <= m1");
  if (!consistent) return false;

  // From here the segments are joined. With M0 = 3, S0 = 5E7, logN0 = 7, M1 = 5 and logN1 = 8: log
  // S0 = 7.699, logA0 = 7 + 3 * 7.699 = 30.097, logA1 = 30.097 + 2 * 7.699 = 45.495, log S1 =
  // 7.699 - 1/5 = 7.499, S1 = 3.155E7.
  const double logS0 = std::log10(double(p[snS0]));
  if (curve.type == stressKind.type) p[snLogA0] = static_cast<float>(p[snLogN0] + p[snM0] * logS0);
  // A horizontal tail needs no further numbers: S1 and the intercepts of later segments stay 0.
  if (p[snM1] <= 0) return true;
  // Both lines must give the same log N at S0: logA1 - M1 log S0 = logA0 - M0 log S0. The next
  // intercept is found in the same way at S1.
  p[snLogA1] = static_cast<float>(p[snLogA0] + (double(p[snM1]) - p[snM0]) * logS0);
  if (p[snLogN1] <= 0) return true;
  const double logS1 = logS0 - (double(p[snLogN1]) - p[snLogN0]) / p[snM1];
  p[snS1] = static_cast<float>(std::pow(10, logS1));
  if (p[snM2] > 0) p[snLogA2] = static_cast<float>(p[snLogA1] + (double(p[snM2]) - p[snM1]) * logS1);
  return true;
}

// Severity 0 goes with an outcome that was reached, 2 with a refusal.
void tellCurve(std::string_view name, std::string_view outcome, int severity = 0) {
  MSGPUT("SN-curve");
  MSGAPP(1, name);
  MSGAPP(1, outcome);
  MSGUSE(severity);
}

// Serves both Create and Change; the first letters of the action tell which. The database is
// written only after every check has passed, so a refused curve leaves the old one as it was.
GlCbkStatus storeCurve(GlActionText action) {
  const bool create = action.starts_with("Cre");
  const auto name = XSGTXT("Name", snCurveNameWidth);
  const auto type = XSGALT("Curvtype");
  if (!name || !type) return GlCbkStop;
  db::Row row = db::find(SNC::NAM, name.value);
  if (create && row) {
    MSGPUT("SN curve");
    MSGAPP(1, name.value);
    MSGAPP(1, "exists. Names must be unique.");
    MSGAPP(1, "SN curve is NOT created.");
    MSGUSE(2);
    return GlCbkStop;
  }
  if (!create && (!row || !isOwnCurve(row.get(SNC::TYP)))) return GlCbkStop;
  // Must be read before the row is overwritten, as it is compared with the new curve at the end.
  const auto before = create ? std::nullopt : EFGSNC(name.value);

  // Changes the scatter alone. The curve becomes STOCHASTIC, but its stored design parameters
  // stay, so a larger deviation moves the mean and not the design curve.
  if (!create && type.value == "Uncertainty") {
    const auto deviation = XSGREA("USdlK0");
    if (!deviation || !SNC::SLK.defined()) return GlCbkStop;
    row.put(SNC::TYP, stochasticKind.type);
    row.put(SNC::SLK, deviation.value);
  } else {
    const auto kind = std::ranges::find(kinds, type.value, &CurveKind::label);
    if (kind == std::end(kinds)) return GlRefuse("Library curves may not be created by the user");
    auto curve = readCurve(*kind);
    if (!curve) return GlCbkStop;
    curve->name = name.value;
    if (!completeCurve(*curve)) {
      // completeCurve has already put the reasons into the message buffer; this adds the outcome.
      tellCurve(name.value, create ? "is NOT created" : "is NOT modified", 2);
      return GlCbkStop;
    }
    // The dialog for curves knows nothing of thickness, and storeSnCurve writes every field.
    // Without this copy a change would wipe out the correction that was assigned to the curve.
    if (row)
      row.get(SNC::THI, std::span(curve->thickness));
    else
      row = SNC::table.create();
    if (!row) return GlCbkStop;
    storeSnCurve(row, *curve);
  }
  tellCurve(name.value, create ? "created" : "modified");
  // Called once the row holds the new values.
  if (!create) CBNCL1("SNMCSN", name.value);
  const auto now = EFGSNC(name.value);
  // Fatigue does not depend on the deviation by itself.
  const bool isSame = before && now && before->tails == now->tails && before->parameters == now->parameters;
  // A new curve has no "before" and therefore counts as changed. Another description alone does
  // not.
  if (!isSame) tellChanged({Ingredient::snCurve, name.value});
  return GlCbkDone;
}

constexpr GlAction curveActions[] = {
    {"Cre+SNC+Upd", showProposal}, {"Cha+SNC+Upd", openChange}, {"Cha+SNC+Nam+Upd", showCurve},
    {"Cre+SNC+Acc", storeCurve},   {"Cha+SNC+Acc", storeCurve},
};

// Opening the dialog clears the name, so that the user has to pick the curve to delete.
constexpr GlAction deleteActions[] = {
    {"Del+SNC+Upd", [](GlActionText) { return GlPut(XSPUND("Name")); }},
    {"Del+SNC+Acc",
     [](GlActionText) {
       return deleteNamed(SNC::table, SNC::NAM, snCurveNameWidth, [](const std::string& name) {
         CBNCL1("SNMDSN", name);
         tellCurve(name, "deleted");
       });
     }},
};

// ---- Thickness correction -----------------------------------------------------------------------------------------

GlCbkStatus showThickness(GlActionText) {
  const auto name = XSGTXT("Name", snCurveNameWidth);
  // No name yet is accepted and shows a curve without correction; a name that cannot be read for
  // another reason stops.
  if (!name && !name.missing()) return GlCbkStop;
  ThicknessCorrection correction{};
  if (name) {
    const auto stored = EFTSNC(name.value);
    if (!stored) return GlCbkStop;
    correction = *stored;
  }
  const auto put = [](std::string_view ident, float value) {
    // Zero is shown as an empty field, as in putCurve.
    return value > 0 ? XSPREA(ident, value) : XSPUND(ident);
  };
  // The reference thickness goes into two fields, as the standard and the arbitrary correction
  // each have their own.
  return GlPut({XSPALT("Tcorr", thicknessKind(correction)), put("ThickRef", correction[0]),
                put("ThickCut", correction[1]), put("Exponent", correction[2]), put("ThickRefStdT", correction[0])});
}

GlCbkStatus assignThickness(GlActionText) {
  const auto name = XSGTXT("Name", snCurveNameWidth);
  enum class Correction { none, standard, own };
  constexpr Choice<Correction> corrections[] = {
      {"None", Correction::none}, {"Standard T curve", Correction::standard}, {"Arbitrary", Correction::own}};
  const auto kind = chosen("Tcorr", corrections);
  if (!name || !kind) return GlCbkStop;
  // Stays all zero for "None". Storing that removes an earlier correction.
  ThicknessCorrection correction{};
  switch (*kind) {
  case Correction::none: break;
  case Correction::standard: {
    const auto reference = XSGREA("ThickRefStdT");
    if (!reference) return GlCbkStop;
    // Equal reference and cut-off with the exponent 0.25 is just what thicknessKind recognizes, so
    // the dialog shows "Standard T curve" again next time.
    correction = {reference.value, reference.value, 0.25f};
    break;
  }
  case Correction::own: {
    const auto reference = XSGREA("ThickRef"), cutoff = XSGREA("ThickCut"), exponent = XSGREA("Exponent");
    if (!reference || !cutoff || !exponent) return GlCbkStop;
    correction = {reference.value, cutoff.value, exponent.value};
    break;
  }
  }
  // A name without a curve is told by EFTSNC itself.
  if (!EFTSNC(name.value, correction)) return GlCbkStop;
  MSGPUT(kind == Correction::none ? "No thickness correction" : "Thickness correction");
  MSGAPP(1, "assigned to SN-curve");
  MSGAPP(1, name.value);
  MSGUSE(0);
  return GlCbkDone;
}

constexpr GlAction thicknessActions[] = {{"Ass+SNT+Upd", showThickness}, {"Ass+SNT+Acc", assignThickness}};

} // namespace

GlCbkStatus EFCSNC(GlActionText action) { return GlAnswer("EFCSNC", curveActions, action); }
GlCbkStatus EFDLSN(GlActionText action) { return GlAnswer("EFDLSN", deleteActions, action); }
GlCbkStatus EFASNT(GlActionText action) { return GlAnswer("EFASNT", thicknessActions, action); }
