/*
 * Builds the lists of waves that the other readers look up by reference. RSRFNM() clears the
 * result, passes each record WDRESREF to one Collector and calls finish() after the last. Records
 * of second order become pairs, others give a frequency by reference and, where they name a
 * heading as well, a wave of that heading. While records come in, the Collector remembers headings
 * by index, so they are sorted only in finish().
 */
#include "application/import/references.h"

#include "application/data/pairs.h"
#include "base/numbers.h"
#include "envfatigue/functions.h"
#include "resultfile/resultfile.h"
#include "support/messages/remarks.h"
#include "support/numerics/vectors.h"

#include <algorithm>
#include <optional>
#include <string>

namespace {

constexpr std::size_t mostHeadings = 360;
constexpr int mostWaves = mostFrequencies;

enum Kind { heading = 1, frequency = 2 };

// The values of a record, each of so many words: its kind, then numbers and values in turn.
template <class Use>
void forEachValue(const Record& record, std::size_t words, const Use& use) {
  // A record too short to have a count gives no values. Each value starts with its kind. With
  // three words a number and a value follow, so values[1] is the value; with five words a second
  // number and value follow, and values[3] is the second value. The loop stops at the end of the
  // record even if the count promises more.
  int count = record.size() > 3 ? wholeNumber(record[3]) : 0;
  for (std::size_t at = 4; count > 0 && at + words <= record.size(); count--, at += words)
    use(wholeNumber(record[at]), &record[at + 1]);
}

class Collector {
public:
  explicit Collector(ResponseWaves& waves) : waves_(waves) {}

  // False for a record that contradicts itself.
  bool add(const Record& record) {
    if (record.size() < 4) return false;
    const int number = wholeNumber(record[1]), order = wholeNumber(record[2]), count = wholeNumber(record[3]);
    std::optional<std::size_t> place;
    std::optional<float> waveFrequency;
    int headings = 0;
    if (order == 2) {
      addPair(number, record);
    } else {
      forEachValue(record, 3, [&](int kind, const float* values) {
        // Only the first heading gets a place. Further ones are just counted, so that the check
        // below can reject a record of first order with two headings.
        if (kind == heading && headings++ == 0) place = placeOf(wholeNumber(values[0]), values[1]);
        if (kind == frequency) waveFrequency = values[1];
      });
      // Kept even when the record has no heading, because matrices depend on the frequency alone.
      if (waveFrequency) waves_.frequencies[number] = *waveFrequency;
    }
    // Only a record of first order with two values, one of them a heading, describes a wave of a
    // heading. The others are complete at this point and count as good.
    if (order != 1 || count != 2 || headings == 0) return true;
    // With two values and a heading, the other must be the frequency. Two headings, or a heading
    // without a frequency, make the record contradict itself.
    if (headings > 1 || !waveFrequency) return false;
    // The place is empty when there was no room for the heading. The wave is then left out, but
    // the record is not damaged.
    if (place) waves_.headings[*place].waves.push_back({number, *waveFrequency});
    return true;
  }

  void finish() {
    // Sorting moves the headings, so the indexes in places_ no longer hold afterwards and add()
    // must not follow. Waves with equal frequencies keep their order from the file.
    std::ranges::stable_sort(waves_.headings, {}, &WaveHeading::degrees);
    for (WaveHeading& each : waves_.headings) {
      std::ranges::stable_sort(each.waves, {}, &WaveReference::frequency);
      if (each.waves.size() <= mostWaves) continue;
      remark(Severity::note,
             "There are results for more than " + integerText(mostWaves) +
                 " frequencies. Both ends and an even choice between them are kept for the wave directions $.",
             RealToText(each.degrees));
      std::vector<WaveReference> kept;
      for (const std::size_t place : evenChoice(each.waves.size(), mostWaves)) kept.push_back(each.waves[place]);
      each.waves = std::move(kept);
    }
    if (headingsLeftOut_)
      message(Severity::warning, "There are more than $$$ wave directions. Some are left out",
              static_cast<int>(mostHeadings));
  }

private:
  // None when there is no room for a further heading. Two numbers can stand for the same one.
  std::optional<std::size_t> placeOf(int number, float radians) {
    const auto same = std::ranges::find(waves_.headings, degreesOf(radians), &WaveHeading::degrees);
    // For a new angle the search ends at the end of the list, and that index is the one
    // push_back() fills below: with three headings, the fourth gets place 3. A number known
    // already keeps its first place, whatever angle comes with it now.
    const auto [found, isNew] = places_.try_emplace(number, static_cast<std::size_t>(same - waves_.headings.begin()));
    if (!isNew || same != waves_.headings.end()) return found->second;
    if (waves_.headings.size() == mostHeadings) {
      headingsLeftOut_ = true;
      // The number must be forgotten again. Otherwise its next record would find a place behind
      // the end of the list.
      places_.erase(found);
      return {};
    }
    waves_.headings.push_back({degreesOf(radians), {}});
    return found->second;
  }

  // What a record leaves out is as in the record before it.
  void addPair(int number, const Record& record) {
    forEachValue(record, 5, [&](int kind, const float* values) {
      if (kind == heading) {
        // Enters the first direction among the headings, even if it has no waves of first order.
        // Its place is not needed here.
        placeOf(wholeNumber(values[0]), values[1]);
        pair_.direction1 = degreesOf(values[1]);
        pair_.direction2 = degreesOf(values[3]);
      } else if (kind == frequency) {
        pair_.frequency1 = values[1];
        pair_.frequency2 = values[3];
      }
    });
    // Stores a copy, while pair_ itself lives on in the Collector and hands its values to the next
    // record of second order.
    waves_.pairs[number] = pair_;
  }

  ResponseWaves& waves_;
  std::unordered_map<int, std::size_t> places_; // of headings by their numbers
  WavePair pair_;
  bool headingsLeftOut_ = false;
};

} // namespace

bool RSRFNM(ResponseWaves& waves) {
  waves = {};
  Collector collector(waves);
  Record record;
  // The first bad record ends the reading before finish(), so the waves are then incomplete and
  // not sorted.
  for (const References& reference : recordsOf("WDRESREF"))
    if (GRES73("WDRESREF", reference, record) != 0 || !collector.add(record)) return tellDamaged("WDRESREF");
  collector.finish();
  return true;
}
