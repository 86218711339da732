// change.cpp
//
// The Change commands: a dialog shows what is stored for the object that the user chooses in it, and stores what it
// holds when it is accepted.
//
//     CHANGE SPECIFIC-POINT BOW 'Forward perpendicular' 95 0 12.5

#include "application/commands/commands.h"
#include "application/data/names.h"
#include "application/data/results.h"
#include "application/data/tables.h"
#include "application/statistics/createdialogs.h"
#include "application/statistics/spectrumchanges.h"
#include "application/statistics/variablechanges.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "environment/buffer/choices.h"
#include "support/messages/messages.h"

#include <cmath>

namespace {

constexpr int valid = -1, hidden = 0; // what an item that is validated can be

GlCbkStatus nothingToChange(std::string_view objects) {
  message(Severity::warning, "No " + std::string(objects) + " exist\nThe CHANGE command is terminated");
  XSNTRY(1);
  return GlCbkStop;
}

// ---- Response variables -------------------------------------------------------------------------------------------

// The variable that the dialog shows.
std::string shownVariable;

// The values for one direction and speed. A pair that the variable does not have is told, and shown empty.
GlCbkStatus showValues(float direction, float froude) {
  const auto data = RSTRDG(shownVariable, direction, froude);
  if (!data) return GlPut({XSPUND("Freq"), XSPUND("RPart"), XSPUND("IPart")});
  return GlPut({XSPRVC("Freq", data->frequencies), XSPRVC("RPart", data->real), XSPRVC("IPart", data->imaginary)});
}

// Its description, and the values of its first direction and speed.
GlCbkStatus showVariable(bool speedIsShown) {
  const auto control = RSTRCC(shownVariable);
  const auto pairs = RSTRCL(shownVariable);
  if (!control || !pairs || pairs->directions.empty()) return GlCbkStop;
  const float direction = pairs->directions[0], froude = pairs->froudeNumbers[0];
  if (GlPut({XSPREA("Froud", froude), XSPVAL("Froud", speedIsShown ? valid : hidden), XSPREA("WavDir", direction),
             XSPTXT("Descr", control->texts[0])}) != GlCbkDone)
    return GlCbkStop;
  return showValues(direction, froude);
}

std::size_t speedCount(std::string_view variable) {
  const auto pairs = RSTRCL(variable);
  return pairs ? pairs->froudeNumbers.size() : 0;
}

GlCbkStatus openVariable(GlActionText) {
  const std::vector<std::string> names = RSLNAM(TRC::NAM);
  if (names.empty()) return nothingToChange("response variables");
  shownVariable = names[0];
  const auto pairs = RSTRCL(shownVariable);
  const bool moves = pairs && !pairs->froudeNumbers.empty() && pairs->froudeNumbers[0] != 0;
  return XSPTXT("Name", shownVariable) == XsStatus::ok ? showVariable(speedCount(shownVariable) > 1 || moves)
                                                       : GlCbkStop;
}

GlCbkStatus chooseVariable(GlActionText) {
  const auto name = XSGTXT("Name", functionNameWidth);
  if (!name) return GlCbkStop;
  shownVariable = name.value;
  return showVariable(speedCount(shownVariable) > 1);
}

// The speed that counts: of a variable with only one, that one.
std::optional<float> chosenSpeed(const DirectionsAndSpeeds& pairs) {
  if (pairs.froudeNumbers.size() == 1) return pairs.froudeNumbers[0];
  const auto froude = XSGREA("Froud");
  return froude ? std::optional(froude.value) : std::nullopt;
}

GlCbkStatus chooseSpeed(GlActionText) {
  const auto pairs = RSTRCL(shownVariable);
  const auto froude = pairs ? chosenSpeed(*pairs) : std::nullopt;
  if (!froude || pairs->directions.empty()) return GlCbkStop;
  if (XSPREA("WavDir", pairs->directions[0]) != XsStatus::ok) return GlCbkStop;
  return showValues(pairs->directions[0], *froude);
}

GlCbkStatus chooseDirection(GlActionText) {
  const auto pairs = RSTRCL(shownVariable);
  const auto froude = pairs ? chosenSpeed(*pairs) : std::nullopt;
  const auto direction = XSGREA("WavDir");
  return froude && direction ? showValues(direction.value, *froude) : GlCbkStop;
}

GlCbkStatus changeVariable(GlActionText) {
  constexpr Choice<bool> changes[] = {{"Mirror", true}, {"Data", false}};
  const auto mirror = chosen("Type", changes);
  if (!mirror) return GlCbkStop;
  if (*mirror) {
    const auto names = XSGTVC("Names");
    if (names.value.empty()) return GlRefuse("No response variables selected");
    return CHARVM(names.value) ? GlCbkDone : GlCbkStop;
  }
  const auto name = XSGTXT("Name", functionNameWidth), description = XSGTXT("Descr", functionDescriptionWidth);
  if (!name || (!description && !description.missing())) return GlCbkStop;
  return CHARVA(name.value, description.value) ? GlCbkDone : GlCbkStop;
}

// ---- Specific points ----------------------------------------------------------------------------------------------

GlCbkStatus openPoint(GlActionText) {
  DirectoryScope common(settingsDirectory());
  if (!EFEXST(SPP::NAM)) return nothingToChange("specific points");
  return GlPut({XSPUND("Descr"), XSPUND("XCoor"), XSPUND("YCoor"), XSPUND("ZCoor")});
}

GlCbkStatus choosePoint(GlActionText) {
  const auto name = XSGTXT("Name", functionNameWidth);
  const auto point = name ? RSSPPG(name.value) : std::nullopt;
  if (!point) return GlCbkStop;
  return GlPut({XSPTXT("Descr", point->text), XSPREA("XCoor", point->position[0]),
                XSPREA("YCoor", point->position[1]), XSPREA("ZCoor", point->position[2])});
}

GlCbkStatus changePoint(GlActionText) {
  const auto name = XSGTXT("Name", functionNameWidth);
  const auto point = readPoint();
  return name && point && RSSPPP(PointWriting::change, name.value, *point) ? GlCbkDone : GlCbkStop;
}

// ---- Wave spectra -------------------------------------------------------------------------------------------------

GlCbkStatus openSpectrum(GlActionText) {
  std::vector<std::string> names;
  {
    DirectoryScope common(settingsDirectory());
    names = RSLNAM(FUN::NAM, "WAV-SPC");
    if (names.empty()) names = RSLNAM(DWC::NAM);
  }
  if (names.empty()) return nothingToChange("wave spectra");
  return XSPTXT("Name", names[0]) == XsStatus::ok ? CHAWSP() : GlCbkStop;
}

constexpr GlAction actions[] = {
    {"Cha+RVa+Upd", openVariable},
    {"Cha+RVa+Nam+Upd", chooseVariable},
    {"Cha+RVa+Nms+Upd",
     [](GlActionText action) { return XSPUND("Names") == XsStatus::ok ? chooseDirection(action) : GlCbkStop; }},
    {"Cha+RVa+Fro+Upd", chooseSpeed},
    {"Cha+RVa+Dir+Upd", chooseDirection},
    {"Cha+RVa+Acc", changeVariable},

    {"Cha+SPP+Upd", openPoint},
    {"Cha+SPP+Nam+Upd", choosePoint},
    {"Cha+SPP+Acc", changePoint},

    {"Cha+WSP+Upd", openSpectrum},
    {"Cha+WSP+Nam+Upd", [](GlActionText) { return CHAWSP(); }},
    {"Cha+WSP+Par+Fil", [](GlActionText) { return listSpectrumParameters(); }},
    {"Cha+WSP+Acc", [](GlActionText) { return changeWaveSpectrum(); }},

    {"Cha+Mat*", GlNotBuilt}, // matrix
};

} // namespace

GlCbkStatus PCCHAF(GlActionText action) { return answerCommand("PCCHAF", actions, action); }
