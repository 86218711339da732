/*
 * Finds how much each of a list of wave directions counts, and which parts of the circle the list
 * leaves out. RSSPRD works in radians and leaves the spreading itself to EFSPRW; directionShares
 * and KnownWaves work in degrees. Angles are compared around the circle, so that 360 degrees count
 * as 0. The constructor of KnownWaves finds the gaps and the reach from which its other methods
 * answer.
 */
#include "application/statistics/headings.h"

#include "base/numbers.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr float pi = std::numbers::pi_v<float>;
constexpr double same = 0.005; // degrees

// Brought into the range from 0 to 2 pi.
float onCircle(float angle) {
  // fmod keeps the sign: -90 degrees stay -90 and need a full turn to become 270.
  const float turned = std::fmod(angle, 2 * pi);
  return turned < 0 ? turned + 2 * pi : turned;
}

// How far it is from one direction on to another, from 0 to below 360 degrees.
double turn(double from, double to) {
  const double angle = std::fmod(to - from, 360);
  return angle < 0 ? angle + 360 : angle;
}

// The remainder is the shorter way round: 6.28 and 0.01 are 0.013 apart.
bool sameDirection(float a, float b, float tolerance) { return std::abs(std::remainder(a - b, 2 * pi)) <= tolerance; }

} // namespace

int RSSPRD(const Spreading& spreading, std::span<const float> directions, float mainDirection, float tolerance,
           std::span<float> weights, float factor) {
  if (directions.empty()) return 0;
  std::vector<float> all(directions.size());
  std::ranges::transform(directions, all.begin(), onCircle);
  const auto isGiven = [&](std::span<const float> among, float direction) {
    return std::ranges::any_of(among, [&](float each) { return sameDirection(each, direction, tolerance); });
  };

  if (!spreading.angles.empty()) { // each of them belongs to one direction: 360 degrees are left to 0
    std::vector<std::size_t> places;
    std::vector<float> distinct;
    for (std::size_t k = 0; k < all.size(); ++k)
      if (!isGiven(distinct, all[k])) {
        distinct.push_back(all[k]);
        places.push_back(k);
      }
    std::vector<float> found(distinct.size());
    const int status = EFSPRW(spreading, distinct, onCircle(mainDirection), tolerance, found);
    // A repeated direction keeps this 0: of 0, 90 and 360 degrees the third gets nothing, the
    // first the whole weight.
    std::ranges::fill(weights, 0.0f);
    for (std::size_t i = 0; i < places.size(); ++i) weights[places[i]] = found[i];
    return status;
  }

  // Entry n + i of the longer list is the opposite of direction standsFor[i].
  std::vector<std::size_t> standsFor;
  // The first and last direction are taken as the ends of the range, so they must be in order. Of
  // the opposites of 0, 90 and 180 degrees only 270 is new; 90 gets its weight times the factor.
  if (std::abs(directions.back() - directions.front()) <= pi + tolerance)
    for (std::size_t k = 0; k < directions.size(); ++k)
      if (const float opposite = onCircle(directions[k] + pi); !isGiven(directions, opposite)) {
        all.push_back(opposite);
        standsFor.push_back(k);
      }

  std::vector<float> allWeights(all.size());
  const int status = EFSPRW(spreading, all, onCircle(mainDirection), tolerance, allWeights);
  std::ranges::copy_n(allWeights.begin(), static_cast<std::ptrdiff_t>(directions.size()), weights.begin());
  for (std::size_t i = 0; i < standsFor.size(); ++i)
    weights[standsFor[i]] += factor * allWeights[directions.size() + i];
  return status;
}

// A share is half the way to both neighbours, as a part of the circle: for 0, 90, 180 and 270
// degrees (90 + 90) / 720 = 0.25.
void directionShares(std::span<const float> degrees, std::span<float> shares) {
  constexpr double halfCircle = 180 - same;
  for (std::size_t k = 0; k < degrees.size(); ++k) {
    double before = 360, after = 360; // how far away the neighbours are
    int equals = 0;                   // itself, and 360 beside 0
    for (float other : degrees) {
      const double angle = turn(degrees[k], other);
      if (std::min(angle, 360 - angle) <= same) {
        ++equals;
        continue;
      }
      after = std::min(after, angle);
      before = std::min(before, 360 - angle);
    }
    // Beside a gap of half a circle or more, the distance on the other side counts twice. Of 0, 45
    // and 90 degrees each gets 90 / 720, so the shares need not add up to 1. A single direction
    // gets 1.
    if (before >= halfCircle) before = after;
    if (after >= halfCircle) after = before;
    shares[k] = static_cast<float>(before + after) / static_cast<float>(720 * equals);
  }
}

KnownWaves::KnownWaves(std::span<const float> degrees, double gap) {
  std::vector<double> known;
  for (float each : degrees) known.push_back(turn(0, each));
  std::ranges::sort(known);
  // The last interval leads round to the first direction. With 0, 30, 60 and 90 degrees and a gap
  // of 45, the 270 degrees after 90 are a gap, and the reach is 15, half of the widest other
  // interval.
  for (std::size_t i = 0; i < known.size(); ++i) {
    const bool last = i + 1 == known.size();
    const double width = (last ? known[0] + 360 : known[i + 1]) - known[i];
    if (width > gap + same)
      gaps_.push_back({known[i], width});
    else
      reach_ = std::max(reach_, width / 2);
  }
}

bool KnownWaves::include(double degrees) const {
  // Directions still stand for waves within the reach inside a gap: in the example above 100
  // degrees are included, 120 are not.
  return std::ranges::none_of(gaps_, [&](const Gap& gap) {
    const double into = turn(gap.from, degrees);
    return into > reach_ + same && into < gap.width - reach_ - same;
  });
}

double KnownWaves::shareOfOthers(double mainDirection, int power) const {
  if (gaps_.empty()) return 0;
  double all = 0, others = 0;
  for (int angle = -90; angle <= 90; ++angle) {
    const double energy = std::pow(std::cos(angle * std::numbers::pi / 180), power);
    all += energy;
    if (!include(mainDirection + angle)) others += energy;
  }
  return others / all;
}

std::string KnownWaves::missing() const {
  std::string text;
  for (const Gap& gap : gaps_) {
    if (!text.empty()) text += " and ";
    // Names the directions beside the gap, without the reach: 120 degrees from 300 on are "300 to
    // 60".
    const double to = gap.from + gap.width;
    text += gap.width >= 360 ? "all but " + generalText(gap.from, 6)
                             : generalText(gap.from, 6) + " to " + generalText(to > 360 ? to - 360 : to, 6);
  }
  return text.empty() ? text : text + " degrees";
}
