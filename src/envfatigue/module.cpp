/*
 * Connects the callbacks that the menu names to the commands for sea and fatigue data. Each
 * registered callback is wrapped: the wrapper notes the caller's directory, changes to the
 * settings directory and only then lets the callback run, which for assigning, creating and
 * deleting looks up its command in a table by the action text. A command that needs data of the
 * caller's directory asks for the noted one, which is set once a wrapped callback has begun. The
 * rainflow dialog has no command elsewhere; its settings are read and stored here.
 */
#include "envfatigue/module.h"

#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/commands.h"
#include "envfatigue/lastdisplay.h"
#include "environment/buffer/choices.h"

namespace {

// ---- Rainflow counting: four settings that this dialog shows and changes ------------------------------------------

GlCbkStatus showRainflow(GlActionText) {
  return GlPut({XSPALT("RFOpt", DAGEIC("RAINFLOW OPTION") != 0 ? "On" : "Off"),
                XSPREA("TimStp", DAGERC("RAINFLOW TIME STEPS")), XSPINT("StpNum", DAGEIC("RAINFLOW NOF STEPS")),
                XSPINT("Seed", DAGEIC("RAINFLOW SEED"))});
}

GlCbkStatus acceptRainflow(GlActionText) {
  constexpr Choice<bool> options[] = {{"Off", false}, {"On", true}};
  const auto on = chosen("RFOpt", options);
  if (!on) return GlCbkStop;
  if (!*on) {
    // Only the option is stored. The other three settings keep their values and are shown again
    // with the dialog.
    DACHIC("RAINFLOW OPTION", 0);
    return GlCbkDone;
  }
  const auto timeStep = XSGREA("TimStp");
  const auto exponent = XSGINT("StpNum");
  const auto seed = XSGINT("Seed");
  // All three fields are read before anything is stored, so one that cannot be read leaves the
  // four settings as they were, the option included.
  if (!timeStep || !exponent || !seed) return GlCbkStop;
  DACHIC("RAINFLOW OPTION", 1);
  DACHRC("RAINFLOW TIME STEPS", timeStep.value);
  DACHIC("RAINFLOW NOF STEPS", exponent.value);
  DACHIC("RAINFLOW SEED", seed.value);
  return GlCbkDone;
}

// ---- Callbacks ----------------------------------------------------------------------------------------------------

constexpr GlAction assign[] = {
    {"Ass+SNT*", EFASNT}, // thickness correction
    {"Ass+EqD*", EFAEQD}, // earthquake damping
    {"Ass+EqS*", EFAEQS}, // earthquake spectrum
    {"Ass+IWa*", EFAINW}, // individual waves
    {"Ass+WDP*", EFAWDP}, // probability of a wave direction
    {"Ass+WSF*", EFAWSF}, // spreading
    {"Ass+WSS*", EFAWSS}, // spectrum shape
    {"Ass+WSt*", EFAWST}, // wave statistics of a direction
    {"Def+RFC+Upd", showRainflow}, {"+RFC+Upd", showRainflow}, {"Def+RFC+Acc", acceptRainflow},
    {"+RFC+Acc", acceptRainflow},
};

constexpr GlAction createAndChange[] = {
    {"Cre+WSF*", EFCWSF}, {"Cha+WSF*", EFCWSF}, // spreading functions
    {"Cre+WSt*", EFCWST}, {"Cha+WSt*", EFCWST}, // wave statistics
    {"Cre+SNC*", EFCSNC}, {"Cha+SNC*", EFCSNC}, // SN curves
    {"Cre+EqD*", EFCEQD}, {"Cha+EqD*", EFCEQD}, // earthquake damping
    {"Cre+EqS*", EFCEQS}, {"Cha+EqS*", EFCEQS}, // earthquake spectra
};

constexpr GlAction remove[] = {
    {"Del+Spr*", EFDLSP}, // spreading functions
    {"Del+WaS*", EFDLWS}, // wave statistics
    {"Del+SNC*", EFDLSN}, // SN curves
    {"Del+EqD*", EFDLQD}, // earthquake damping
    {"Del+EqS*", EFDLQS}, // earthquake spectra
};

GlCbkStatus EFCASS(GlActionText action) { return GlAnswer("EFCASS", assign, action); }
GlCbkStatus EFCCRE(GlActionText action) { return GlAnswer("EFCCRE", createAndChange, action); }
GlCbkStatus EFCDEL(GlActionText action) { return GlAnswer("EFCDEL", remove, action); }

// Each wrapped callback overwrites it and none resets it, so between calls it still holds the
// directory of the latest caller.
DirectoryName callersDirectory;

// The current directory is that of a body, as a rule.
template <GlCbkStatus (*Callback)(GlActionText)>
GlCbkStatus inCommonDirectory(GlActionText action) {
  // Has to come before the scope, which makes the settings directory current; in the other order
  // the caller's directory would be lost. The scope object lives until Callback has returned.
  callersDirectory = DSCDIR();
  DirectoryScope common(settingsDirectory());
  return Callback(action);
}

} // namespace

DirectoryName selectedDirectory() { return callersDirectory; }

void EFRGCB() {
  AIRGCB("EFCASS", inCommonDirectory<EFCASS>);
  AIRGCB("EFCCRE", inCommonDirectory<EFCCRE>);
  AIRGCB("EFCDEL", inCommonDirectory<EFCDEL>);
  AIRGCB("EFCDIS", inCommonDirectory<EFCDIS>);
  AIRGCB("EFCPRI", inCommonDirectory<EFCPRI>);
  AIRGCB("EFCLST", inCommonDirectory<EFCLST>);
}

GlCbkStatus EFCPLO(GlActionText action) {
  // The display goes in wrapped, as it is registered, so a repeated one also notes the caller's
  // directory and runs in the settings directory.
  return repeatDisplay("EFCPLO", action, seaDisplayItems(), inCommonDirectory<EFCDIS>);
}
