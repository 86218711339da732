// Change Wave Spectrum.

#include "application/commands/commands.h"
#include "application/data/pairs.h"
#include "application/menu/menu.h"
#include "application/statistics/wavespectra.h"
#include "database.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "tools/texts.h"

#include <cmath>

namespace {

using Reals = std::vector<float>;

// Keeps the frequency grid on which the tests compute both the stored spectra and the expected
// ones, so that ordinates can be compared by index.
class SpectrumChanges : public NewDatabase {
protected:
  SpectrumChanges() : grid(spectrumGrid(1)) {}

  // The type, texts and parameters come first, since the ordinates are then added under the same
  // name.
  void store(std::string_view name, const ComputedSpectrum& spectrum) {
    EFFUCD(name, {std::string(storedType(spectrum.type)), spectrumTexts("sea"), spectrum.parameters});
    EFFNXA(name, grid.frequencies, spectrum.ordinates);
  }

  // Opens the dialog for the spectrum, changes one item, or none, and accepts it.
  static void change(std::string_view name, std::string_view ident = "", float value = 0) {
    // Clears what an earlier dialog left. The update must then fill all items from the stored
    // spectrum before one is changed, because the accept computes the spectrum from the items.
    XSCLRB();
    XSPTXT("Name", name);
    EXPECT_EQ(PCCHAF("Cha+WSP+Nam+Upd"), GlCbkDone);
    if (!ident.empty()) XSPREA(ident, value);
    EXPECT_EQ(PCCHAF("Cha+WSP+Acc"), GlCbkDone);
  }

  SpectrumGrid grid;
};

} // namespace

// A spectrum that is accepted as it is shown stays what it was; one parameter changes what belongs to it.
TEST_F(SpectrumChanges, OfParametersComputeItAnew) {
  // Changing the item ident to value must turn the spectrum before into the one after, which is
  // computed directly with the new parameter.
  struct Case {
    std::string_view name;
    ComputedSpectrum before;
    std::string_view ident;
    float value;
    ComputedSpectrum after;
  };
  // Only the peakedness 2 is typed; 0.07 and 0.09 are what the dialog must keep from the default
  // shape.
  const PeakShape shape{2, 0.07f, 0.09f};
  const Case cases[] = {
      {"PM", piersonMoskowitz(grid, 5, 10), "PHs", 6, piersonMoskowitz(grid, 6, 10)},
      {"IS", issc(grid, 5, 10), "IT1", 11, issc(grid, 5, 11)},
      {"TH", torsethaugen(grid, 5, 12), "TTp", 13, torsethaugen(grid, 5, 13)},
      {"OH", ochiHubble(grid, {3, 14, 3}, {4, 8, 2}), "OHTpw", 9, ochiHubble(grid, {3, 14, 3}, {4, 9, 2})},
      {"JH", jonswap(grid, JonswapForm::heightAndPeriod, 5, 10, {}), "JSHGam", 2,
       jonswap(grid, JonswapForm::heightAndPeriod, 5, 10, shape)},
      {"JA", jonswap(grid, JonswapForm::alphaAndPeak, 0.01f, 0.6f, {}), "JSAGam", 2,
       jonswap(grid, JonswapForm::alphaAndPeak, 0.01f, 0.6f, shape)},
      {"GG", *generalGamma(grid, {5, 10, 5, 4}), "GSL", 6, *generalGamma(grid, {5, 10, 6, 4})},
  };
  const auto expect = [](std::string_view name, const ComputedSpectrum& spectrum) {
    const Reals parameters = EFFUCD(name)->parameters, ordinates = EFFNXY(name)->ordinates;
    // The sizes must agree before the loop indexes both lists; the assertion ends only this
    // lambda.
    ASSERT_EQ(parameters.size(), spectrum.parameters.size());
    // The tolerance is relative to the stored value, so a parameter of 0 must be met exactly.
    for (std::size_t i = 0; i < parameters.size(); i++)
      EXPECT_NEAR(parameters[i], spectrum.parameters[i], 1e-4 * std::abs(parameters[i])) << name << " " << i + 1;
    // Every twentieth ordinate is compared; the absolute part of the tolerance covers the tails,
    // where the density is near zero.
    for (std::size_t i = 0; i < ordinates.size(); i += 20)
      EXPECT_NEAR(ordinates[i], spectrum.ordinates[i], 1e-3 + 1e-3 * ordinates[i]) << name << " " << i;
  };
  for (const Case& c : cases) {
    store(c.name, c.before);
    // The first pass accepts the dialog untouched, which shows that the displayed values reproduce
    // the spectrum. The second starts from that result, not from the stored original.
    change(c.name);
    expect(c.name, c.before);
    change(c.name, c.ident, c.value);
    expect(c.name, c.after);
  }
  EXPECT_EQ(EFFUCD("PM")->texts[0], "sea");
}

// A member of a family for a scatter diagram stays one, and is known by alpha and its peak.
TEST_F(SpectrumChanges, KeepTheOriginOfAFamily) {
  store("JS1", jonswap(grid, JonswapForm::scatterDiagram, 1, 10, {}));
  change("JS1");
  // Although the spectrum was stored from 1 and 10, the dialog describes it by alpha and peak.
  // Accepting it must still give the second parameter, the significant wave height, as 1.
  EXPECT_EQ(XSGALT("SHsAl").value, "Alpha OmegaP");
  EXPECT_EQ(EFFUCD("JS1")->parameter(9), 0);
  EXPECT_NEAR(EFFUCD("JS1")->parameter(2), 1, 1e-3);
}

// The frequencies are those of the body that the user works on.
TEST_F(SpectrumChanges, TakeTheRangeOfTheDataSet) {
  store("PM", piersonMoskowitz(grid, 5, 10));
  addBody("BOAT", 2);
  // Body 2 gets its own range of 0.5 to 6, so the last frequency tells which range was used.
  DAPURA("LOWER FREQ", Reals{0.5f}, 2);
  DAPURA("UPPER FREQ", Reals{6}, 2);
  change("PM", "PTz", 4);
  EXPECT_EQ(currentDataSet(), "BOAT");
  // The spectra are kept in the settings directory, while BOAT is the current one.
  DirectoryScope common(settingsDirectory());
  EXPECT_FLOAT_EQ(EFFNXY("PM")->abscissae.back(), 6);
}

TEST_F(SpectrumChanges, OfPointsAndDirections) {
  EFFUCD("USER", {"WAV-SPC-USER", spectrumTexts("points"), {2, 0, 0}});
  EFFNXA("USER", Reals{1, 2}, Reals{1, 1});
  XSPTXT("Name", "USER");
  EXPECT_EQ(PCCHAF("Cha+WSP+Nam+Upd"), GlCbkDone);
  EXPECT_EQ(XSGRVC("Freq").value, (Reals{1, 2}));
  // Typed in falling order; the points are stored by rising frequency, each with its density.
  XSPRVC("Freq", Reals{1.5f, 0.5f});
  XSPRVC("Dens", Reals{4, 4});
  EXPECT_EQ(PCCHAF("Cha+WSP+Acc"), GlCbkDone);
  EXPECT_EQ(EFFNXY("USER")->abscissae, (Reals{0.5f, 1.5f}));
  // The height is four times the root of the area: 4 x (1.5 - 0.5) = 4 gives 4 x 2 = 8.
  EXPECT_NEAR(EFFUCD("USER")->parameter(2), 8, 1e-3);

  EFDWCD("SWELL", {"WAV-SPC-US2D", spectrumTexts("swell"), {2, 0, 0}});
  // The first ordinate of each direction is the direction itself, so it shows where a rotated one
  // came from.
  for (float direction : {10.0f, 90.0f, 200.0f}) EFPDWS("SWELL", direction, Reals{0.5f, 1}, Reals{direction, 0});
  // The angle is subtracted and the result brought into 0 to 360: 10 - 30 becomes 340.
  change("SWELL", "Rot", 30);
  for (const auto& [before, after] : {std::pair{10.0f, 340.0f}, {90.0f, 60.0f}, {200.0f, 170.0f}})
    EXPECT_EQ(EFGDWS("SWELL", after)->ordinates[0], before);
  // Works on the directions already rotated: 170 + 200 = 370 becomes 10.
  change("SWELL", "Rot", -200);
  EXPECT_EQ(EFGDWS("SWELL", 10)->ordinates[0], 200); // 170 + 200
}

// The dialogs show a type by its label.
TEST(SpectrumLabels, StandInTheMenu) {
  // The menu text comes in pieces and is joined first, so an entry that runs across two of them is
  // found too.
  std::string menu;
  for (std::string_view part : GlBuiltinMenuText()) menu += part;
  // Exactly one button must carry each label; a label that differs from the menu counts 0.
  for (const auto& choice : spectrumTypeLabels)
    EXPECT_EQ(count(menu, "OptionButton \"" + std::string(choice.label) + "\" IfAppState"), 1) << choice.label;
}
