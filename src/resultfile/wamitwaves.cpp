/*
 * Numbers the waves of a run and finds them again for later results. RWREFS comes first and once
 * for each object: collect gathers the combinations of heading and frequency, chooseFrequencies
 * decides which to keep, and the kept ones are numbered from 1 and written. RWMTCH then looks up
 * single waves, while RWREF2 gives wave pairs the numbers above theirs, so count() must not change
 * once a pair has been met.
 */
#include "resultfile/wamitwaves.h"

#include "resultfile/resultfile.h"
#include "support/messages/messages.h"
#include "support/numerics/vectors.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <string>

// ---- Distinct values

int WamitWaves::Distinct::find(float value) {
  // Saves the search when the same value comes again; one that was not found is searched for anew.
  if (found_ >= 0 && value == asked_) return found_;
  // Compares with the first value of each group, so that groups do not creep: at a tolerance of
  // 0.01, 1.008 joins 1.000, but 1.016 gets a place of its own.
  const auto found = std::ranges::find_if(values_, [&](float each) { return std::abs(each - value) <= tolerance_; });
  asked_ = value;
  return found_ = found == values_.end() ? -1 : static_cast<int>(found - values_.begin());
}

int WamitWaves::Distinct::findOrAdd(float value) {
  if (find(value) >= 0) return found_;
  values_.push_back(value);
  // find has already noted the value as the last one asked for, so setting the place here
  // completes what the next call relies on.
  return found_ = static_cast<int>(values_.size()) - 1;
}

// ---- Finding the waves

namespace {

constexpr int modesOfBody = 6;

// Whole sixes may be a further body, which the user would miss; other modes are shapes that nothing here asks for.
void tellFurtherModes(int last) {
  if (last <= modesOfBody) return;
  const bool maybeBody = last % modesOfBody == 0;
  message(maybeBody ? Severity::warning : Severity::note,
          std::string(maybeBody ? "Multi body results" : "Generalized modes") +
              " from WAMIT cannot be\nconverted. Mode numbers $$$ to $$$ are skipped",
          modesOfBody + 1, last);
}

} // namespace

bool WamitWaves::collect(WamitFile& file, std::vector<Pair>& pairs) {
  constexpr std::size_t most = 10000; // headings, and frequencies
  bool joined = false;
  int lastMode = 0;
  const auto placeOf = [&](Distinct& distinct, float value) {
    const int place = distinct.findOrAdd(value);
    // A stored value other than the one given means that the tolerance has joined two.
    joined = joined || distinct.values()[static_cast<std::size_t>(place)] != value;
    return place;
  };
  WamitLine line;
  while (file.next(oneWave, line)) {
    if (line.numbers[0] > modesOfBody && pairs.size() == 1) {
      lastMode = std::max(lastMode, line.numbers[0]);
      continue;
    }
    const int frequency = placeOf(frequencies_, line.frequencies[0]);
    const Pair pair{placeOf(headings_, line.headings[0]), frequency};
    if (headings_.values().size() > most || frequencies_.values().size() > most)
      return file.refuse("there are too many different waves");
    // leftOut stands until RWREFS numbers the pair, so a wave of a dropped frequency is later
    // found as left out, not reported as unknown.
    if (references_.try_emplace(pair, leftOut).second) pairs.push_back(pair);
  }
  if (file.problem().empty() && pairs.empty()) file.refuse("there are no results");
  tellFurtherModes(lastMode);
  if (joined) message(Severity::note, "Headings and frequencies that lie within the tolerances count as one");
  return file.problem().empty();
}

// The number that each frequency gets, 0 for those that are left out.
std::vector<int> WamitWaves::chooseFrequencies(std::size_t most) const {
  const std::vector<float>& values = frequencies_.values();
  std::vector<std::size_t> order(values.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::sort(order, {}, [&](std::size_t place) { return values[place]; });
  std::vector<int> numbers(values.size());
  // Marks by size, then numbers by arrival: if 0.8, 0.4 and 0.6 came in this order and the lowest
  // and highest are chosen, they get 1, 2 and 0.
  for (const std::size_t place : evenChoice(values.size(), most)) numbers[order[place]] = 1;
  if (values.size() > most)
    message(Severity::note, "The results are for $$$$$ frequencies. $$$$$ of them are left out",
            static_cast<int>(values.size()), static_cast<int>(values.size() - most));
  int number = 0;
  for (int& each : numbers)
    if (each != 0) each = ++number;
  return numbers;
}

bool WamitWaves::RWREFS(WamitFile& file, std::size_t mostFrequencies) {
  std::vector<Pair> pairs;
  if (!collect(file, pairs)) return false;
  const std::vector<int> numbers = chooseFrequencies(mostFrequencies);
  // The numbers run without gaps, so the highest is also the count.
  frequencyCount_ = *std::ranges::max_element(numbers);
  ofFrequency_.assign(numbers.size(), leftOut);
  for (const Pair& pair : pairs) {
    const auto heading = static_cast<std::size_t>(pair.first), frequency = static_cast<std::size_t>(pair.second);
    if (numbers[frequency] == 0) continue;
    waves_.push_back(pair);
    // count() already includes the wave just added, so references start at 1.
    const int reference = references_[pair] = count();
    if (ofFrequency_[frequency] == leftOut) ofFrequency_[frequency] = reference;
    const Record record{10,
                        static_cast<float>(reference),
                        1,
                        2,
                        1,
                        static_cast<float>(heading + 1),
                        headings_.values()[heading],
                        2,
                        static_cast<float>(numbers[frequency]),
                        frequencies_.values()[frequency]};
    if (PRES73("WDRESREF", record) != 0) return false;
  }
  return true;
}

// ---- Finding a wave again

int WamitWaves::RWMTCH(float heading, float frequency) {
  // A heading or frequency that is not found gives place -1, which no stored pair has.
  const auto found = references_.find({headings_.find(heading), frequencies_.find(frequency)});
  if (found != references_.end()) return found->second;
  message(Severity::warning,
          "Error detected when matching directions and\nfrequencies. No match found for direction:\n"
          "$$$$$$G$$$ and frequency: $$$$$$G$$$",
          ANGCNV("R2D", heading), frequency);
  return noWave;
}

int WamitWaves::RWMTCH(float frequency) {
  const int place = frequencies_.find(frequency);
  // RWREF2 may have added frequencies since the waves were numbered. Their places lie beyond
  // ofFrequency_, and they count as not found.
  if (place >= 0 && place < static_cast<int>(ofFrequency_.size()))
    return ofFrequency_[static_cast<std::size_t>(place)];
  message(Severity::warning,
          "Error detected when matching frequencies. No\nmatch found for wave frequency: $$$$$$G$$$", frequency);
  return noWave;
}

// ---- Two waves together

int WamitWaves::RWREF2(const Two& waves) {
  const auto [h1, h2] = waves.headings;
  const auto [w1, w2] = waves.frequencies;
  // The order of the waves is part of the key, so the same two the other way round get a number of
  // their own.
  const std::array places{headings_.findOrAdd(h1), headings_.findOrAdd(h2), frequencies_.findOrAdd(w1),
                          frequencies_.findOrAdd(w2)};
  // With 30 single waves the first pair gets 31, and two(31) then reads place 0 of twos_.
  const auto [found, isNew] = twoReferences_.try_emplace(places, count() + static_cast<int>(twos_.size()) + 1);
  if (!isNew) return found->second;
  twos_.push_back(waves);
  const auto number = [&](std::size_t i) { return static_cast<float>(places[i] + 1); };
  const Record record{
      14, static_cast<float>(found->second), 2, 2, 1, number(0), h1, number(1), h2, 2, number(2), w1, number(3), w2};
  return PRES73("WDRESREF", record) == 0 ? found->second : noWave;
}
