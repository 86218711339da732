// spreading_prints.cpp
//
// A spreading function as a table: its weight in each direction relative to the main one.

#include "envfatigue/functions.h"
#include "envfatigue/prints.h"
#include "envfatigue/sorting.h"
#include "envfatigue/spreading.h"
#include "support/printing/reporttable.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>

namespace {

// In single precision, like the stored angles.
constexpr float pi = std::numbers::pi_v<float>;

// From -90 to 90 degrees; the last sector takes what the spacing leaves over. Half a degree is the closest spacing: for
// less, 360 directions are spread evenly.
FunctionPoints cosinePoints(int power, float spacing) {
  // Compared as a real number before the conversion to int, so a spacing of 0, which gives
  // infinity, ends up at 360 directions as well.
  constexpr float pointsOfHalfDegree = 361;
  // Spacing 30 gives 7 directions and spacing 40 gives 6, the last step being 20 degrees. At least
  // both ends remain, however wide the spacing.
  float wanted = std::max(std::round(180 / spacing) + 1, 2.0f);
  if (wanted > pointsOfHalfDegree) {
    wanted = 360;
    // 360 directions have 359 steps between them, of about 0.501 degrees.
    spacing = 180 / (wanted - 1);
  }
  const int count = static_cast<int>(wanted);
  FunctionPoints points;
  for (int i = 0; i + 1 < count; i++)
    points.abscissae.push_back(-pi / 2 + static_cast<float>(i) * spacing * pi / 180);
  // Set directly, so that the end does not depend on the spacing or on rounding.
  points.abscissae.push_back(pi / 2);
  // EFCOSW writes into the span it gets and does not enlarge it.
  points.ordinates.resize(points.abscissae.size());
  EFCOSW(power, points.abscissae, points.ordinates);
  return points;
}

} // namespace

void EFPWSF(std::string_view name, float spacing) {
  const int descriptionWidth = printsLandscape() ? 70 : 40;
  const ReportColumn columns[] = {
      {"Name", "Name of the wave spreading function", 'A', 8},
      {"Direction", "Relative wave direction", 'F', 9, 3},
      {"Weight", "Weight of the wave direction", 'E', 10, 3},
      {"Description", "Description of the wave spreading function", 'A', descriptionWidth},
  };
  const std::optional<FunctionControl> function = EFFUCD(name);
  // A name without a function prints nothing, not even a heading.
  if (!function) return;
  // The spacing matters only for a cosine power; a typed function is printed at its own
  // directions.
  const FunctionPoints points = function->type == "WAV-SPR-COS"
                                    ? cosinePoints(static_cast<int>(std::lround(function->parameter(1))), spacing)
                                    : *EFFNXY(name);
  ReportTable table("WSFUNC", {"Wave Spreading Functions"}, columns);
  table.blank(2);
  table.heading();
  for (std::size_t i = 0; i < points.abscissae.size() && !table.stopped(); i++) {
    // Name and description stand in the first row only.
    if (i == 0) table.set(1, name);
    table.set(4, i == 0 ? std::optional(function->texts[0]) : std::nullopt);
    table.set(2, points.abscissae[i] * 180 / pi);
    table.set(3, points.ordinates[i]);
    table.row();
  }
  // The weights of a cosine power are scaled to a sum of 1, so a total tells something only for
  // typed weights.
  if (function->type != "WAV-SPR-USER") return;
  table.row();
  table.line("Total weight: " + REATXT(std::accumulate(points.ordinates.begin(), points.ordinates.end(), 0.0f),
                                       "Left", "Pretty", 3, 16));
}
