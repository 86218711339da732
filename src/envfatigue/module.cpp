#include "envfatigue/module.h"

#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/commands.h"
#include "support/messages/messages.h"

#include <string>

namespace {

// ---- Rainflow counting: four settings that this dialog shows and changes ------------------------------------------

GlCbkStatus showRainflow(GlActionText) {
  return GlPut({XSPALT("RFOpt", DAGEIC("RAINFLOW OPTION") != 0 ? "On" : "Off"),
                XSPREA("TimStp", DAGERC("RAINFLOW TIME STEPS")), XSPINT("StpNum", DAGEIC("RAINFLOW NOF STEPS")),
                XSPINT("Seed", DAGEIC("RAINFLOW SEED"))});
}

GlCbkStatus acceptRainflow(GlActionText) {
  const auto option = XSGALT("RFOpt");
  if (!option) return GlCbkStop;
  if (option.value == "Off") {
    DACHIC("RAINFLOW OPTION", 0);
    return GlCbkDone;
  }
  const auto timeStep = XSGREA("TimStp");
  const auto exponent = XSGINT("StpNum");
  const auto seed = XSGINT("Seed");
  if (!timeStep || !exponent || !seed) return GlCbkStop;
  DACHIC("RAINFLOW OPTION", 1);
  DACHRC("RAINFLOW TIME STEPS", timeStep.value);
  DACHIC("RAINFLOW NOF STEPS", exponent.value);
  DACHIC("RAINFLOW SEED", seed.value);
  return GlCbkDone;
}

// ---- Callbacks ----------------------------------------------------------------------------------------------------

constexpr GlAction assign[] = {
    {"Ass+SNT*", EFASNT},     // thickness correction
    {"Ass+EqD*", GlNotBuilt}, // earthquake damping
    {"Ass+EqS*", GlNotBuilt}, // earthquake spectrum
    {"Ass+IWa*", GlNotBuilt}, // individual waves
    {"Ass+WDP*", GlNotBuilt}, // probability of a wave direction
    {"Ass+WSF*", GlNotBuilt}, // spreading
    {"Ass+WSS*", GlNotBuilt}, // spectrum shape
    {"Ass+WSt*", GlNotBuilt}, // wave statistics of a direction
    {"Def+RFC+Upd", showRainflow}, {"+RFC+Upd", showRainflow}, {"Def+RFC+Acc", acceptRainflow},
    {"+RFC+Acc", acceptRainflow},
};

constexpr GlAction createAndChange[] = {
    {"Cre+WSF*", EFCWSF},     {"Cha+WSF*", EFCWSF},     // spreading functions
    {"Cre+WSt*", GlNotBuilt}, {"Cha+WSt*", GlNotBuilt}, // wave statistics
    {"Cre+SNC*", GlNotBuilt}, {"Cha+SNC*", GlNotBuilt}, // SN curves
    {"Cre+EqD*", GlNotBuilt}, {"Cha+EqD*", GlNotBuilt}, // earthquake damping
    {"Cre+EqS*", GlNotBuilt}, {"Cha+EqS*", GlNotBuilt}, // earthquake spectra
};

constexpr GlAction remove[] = {
    {"Del+Spr*", EFDLSP},     // spreading functions
    {"Del+WaS*", GlNotBuilt}, // wave statistics
    {"Del+SNC*", GlNotBuilt}, // SN curves
    {"Del+EqD*", GlNotBuilt}, // earthquake damping
    {"Del+EqS*", GlNotBuilt}, // earthquake spectra
};

constexpr GlAction display[] = {{"Dis*", GlNotBuilt}};

GlCbkStatus EFCASS(GlActionText action) { return GlAnswer("EFCASS", assign, action); }
GlCbkStatus EFCCRE(GlActionText action) { return GlAnswer("EFCCRE", createAndChange, action); }
GlCbkStatus EFCDEL(GlActionText action) { return GlAnswer("EFCDEL", remove, action); }
GlCbkStatus EFCDIS(GlActionText action) { return GlAnswer("EFCDIS", display, action); }

// The current directory is that of a body, as a rule.
template <GlCbkStatus (*Callback)(GlActionText)>
GlCbkStatus inCommonDirectory(GlActionText action) {
  DirectoryScope common(settingsDirectory());
  return Callback(action);
}

} // namespace

void EFRGCB() {
  AIRGCB("EFCASS", inCommonDirectory<EFCASS>);
  AIRGCB("EFCCRE", inCommonDirectory<EFCCRE>);
  AIRGCB("EFCDEL", inCommonDirectory<EFCDEL>);
  AIRGCB("EFCDIS", inCommonDirectory<EFCDIS>);
  AIRGCB("EFCPRI", inCommonDirectory<EFCPRI>);
  AIRGCB("EFCLST", inCommonDirectory<EFCLST>);
}

GlCbkStatus EFCPLO(GlActionText action) {
  const bool toFile = action == "Plo+Acc" || action == "Fil+Plo+Acc";
  if (!toFile && action != "Dis+Ref+Acc") return GlIllegalAction("EFCPLO", action);
  const std::string display = DAGETC("DISPLAY ACTION");
  if (display.empty()) {
    message(Severity::warning, "No display has been performed");
    return GlCbkStop;
  }
  XSCLRB();
  const std::vector<std::string> names = DAGETA("DISPLAY ID Mname").values;
  const GlCbkStatus values =
      GlPut({XSPTXT("Name", DAGETC("DISPLAY ID Name")), XSPREA("Space", DAGERC("DISPLAY ID Space")),
             names.empty() ? XSPUND("MName") : XSPTVC("MName", names)});
  if (values != GlCbkDone) return values;

  constexpr int plotFile = 2;
  const int destination = DAGEIC("DISP DESTINA");
  if (toFile) DACHIC("DISP DESTINA", plotFile);
  const GlCbkStatus status = inCommonDirectory<EFCDIS>(display);
  DACHIC("DISP DESTINA", destination);
  return status;
}
