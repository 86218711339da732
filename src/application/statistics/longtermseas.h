// longtermseas.h
//
// The seas that a structure meets in its lifetime, and what a response variable does in each of them: the beginning of
// all commands for long term responses, fatigue and workability.
//
//     const auto seas = RSENVD(LongTermUse::fatigue, directions);     // once for a command
//     if (!seas) return GlCbkStop;
//     LongTermResponses stress(*readVariable("STRESS"), *seas);       // once for a variable
//     for (std::size_t pass = 0; pass < stress.passes(); pass++)      // each speed of the ship
//       for (std::size_t d = 0; d < seas->directions.size(); d++) {
//         const auto responses = stress.inCells(d, pass);
//         if (!responses) return false;
//         ... (*responses)[i].significant in seas->directions[d].statistics->cells[i].hs ...
//       }
//
// Nothing of this is stored in the database.

#pragma once

#include "application/statistics/seas.h"
#include "application/statistics/seastates.h"

#include <cstddef>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// ---- The environment of a command

// One cell of a scatter diagram, or of the diagram that a Nordenstrom model stands for.
struct LongTermCell {
  float hs = 0;
  double probability = 0;    // among the cells of the direction
  std::size_t spectrum = 0;  // its place among the spectra of the command
  std::size_t spreading = 0; // and among the functions of its statistics
  std::size_t kind = 0;      // the same for cells that differ in nothing but their height
};

// The spectrum of a sea state, at the common frequencies. Cells of all directions that differ in nothing but their
// height share one.
struct LongTermSpectrum {
  std::vector<float> ordinates;      // none for a general gamma spectrum
  std::optional<GeneralGamma> gamma; // of unit height
  float period = 0;                  // Tz; T1 of an ISSC spectrum, Tp of a Torsethaugen one
  bool unitHeight = true;            // else it has the height of its only cell, which its form depends on
};

// Wave statistics. Directions with the same ones share them.
struct LongTermStatistics {
  std::string name;
  float total = 0; // of the probabilities, or of the occurrences, as they were given
  std::vector<LongTermCell> cells;
  std::size_t kinds = 0; // of cells
  std::vector<StoredSpreading> spreadings;

  float highest() const; // Hs; 0 without cells
  bool shortCrested() const;
};

struct LongTermDirection {
  float degrees = 0;
  float probability = 0;
  std::shared_ptr<const LongTermStatistics> statistics; // never null
};

// How a print of results tells that the ship was slower in high waves.
inline constexpr std::string_view speedReduced = "Speed-reduction is accounted for";

struct LongTermSeas {
  std::vector<float> frequencies;
  std::vector<LongTermSpectrum> spectra;
  std::vector<LongTermDirection> directions; // in the order in which they were selected
  std::optional<SpeedCurves> speedCurves;    // when the user has the speed reduced in high waves

  const LongTermSpectrum& spectrumOf(const LongTermCell& cell) const { return spectra[cell.spectrum]; }
};

// Long term responses leave out directions with a probability of zero, which is told. The other two keep them, but know
// no Nordenstrom models.
enum class LongTermUse { response, fatigue, workability };

// None, with a message, when a direction has no wave statistics, or some that cannot be used. A direction without a
// speed-reduction curve, when the speed is reduced, has no responses; that is told, too.
std::optional<LongTermSeas> RSENVD(LongTermUse use, std::span<const float> directions);

// Whether the probabilities of the directions sum to 1, so that results for all of them can be combined. If they do
// not, that is told; the text says what follows:
//     Sum of wave direction probabilities is     0.5000 Cannot
//     calculate long term response for all directions included
bool directionsAreWhole(const LongTermSeas& seas, std::string_view consequence);

// ---- The responses of a variable

class LongTermResponses {
public:
  // REQUIRES: both live as long as this.
  LongTermResponses(const ResponseVariable& variable, const LongTermSeas& seas);
  LongTermResponses(ResponseVariable&&, const LongTermSeas&) = delete;

  // One for each speed of the variable. One only when the speed is reduced: it goes by the height of each cell.
  std::size_t passes() const { return seas_.speedCurves ? 1 : variable_.froudeNumbers.size(); }

  // The response in each cell of a direction, in their order: its significant value at the height of the cell, and its
  // mean zero up-crossing period. None, with a message, when the variable is not known for what the sea needs, and after
  // Ctrl-C.
  std::optional<std::vector<SeaStateResponse>> inCells(std::size_t direction, std::size_t pass);

private:
  struct Moments {
    double m0 = -1; // not computed yet
    double m2 = 0;
    Beyond beyond{};
  };
  const Moments& moments(std::size_t spectrum, std::size_t froude, std::size_t direction);

  struct Response {
    SeaStateResponse response;
    double m0 = 0;
    Beyond beyond{};
  };
  Response respond(std::size_t spectrum, std::size_t froude, const MainDirection& main);
  // The speeds between which the ship goes in such waves, when they reduce it. None when that direction has no curve.
  std::optional<FroudeNeighbours> reducedSpeeds(float direction, float hs) const;

  const ResponseVariable& variable_;
  const LongTermSeas& seas_;
  // For each speed and direction of the variable one value for each spectrum, computed when it is first needed.
  std::vector<std::vector<Moments>> moments_;
  std::vector<float> spectrum_; // of the last response
  double leastInUnitSea_;
};
