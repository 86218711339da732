/*
 * Reads what pairs of waves cause on one body and stores it as 24 variables at most, six modes for
 * each of the four rows in kinds. RSTSO2() uses a new Reader for each row. Its read() first
 * decides which frequencies fit and then gathers the values by pair of directions. Only when all
 * records of a kind are read is it known whether its values are complex, which the control row of
 * each mode needs. After that row sortedMode() orders the values of one mode and RS2TDP() stores
 * them, once for each pair of directions.
 */
#include "application/import/secondorder.h"

#include "application/data/results.h"
#include "application/data/tables.h"
#include "base/numbers.h"
#include "database/settings.h"
#include "envfatigue/sorting.h"
#include "resultfile/resultfile.h"
#include "support/messages/remarks.h"

#include <algorithm>
#include <array>
#include <set>
#include <utility>

namespace {

constexpr std::size_t modes = 6;
constexpr int mostPairFrequencies = 50;
// 50 by 50 frequencies make 2500 values, the most that one Directions takes in for each mode.
constexpr std::size_t mostValues = mostPairFrequencies * mostPairFrequencies; // for a pair of directions

struct Kind {
  std::string_view group;
  std::string_view type;
  std::string_view name;
  std::string_view force;  // what stands before "x-direc."
  std::string_view moment; // and before "x-axis"
};
constexpr Kind kinds[] = {
    {"W2EXFDIF", "EXCIT-FOR-DIF", "FRCDIF", "2nd order excit. force at diff. freq. in ",
     "2nd order excit. moment at diff.freq. about "},
    {"W2EXFSUM", "EXCIT-FOR-SUM", "FRCSUM", "2nd order excit. force at sum freq. in ",
     "2nd order excit. moment at sum freq. about "},
    {"W2MOTDIF", "MOTION-DIF", "MOTDIF", "2nd order motion at diff. freq. in ",
     "2nd order ang. motion at diff.freq. about "},
    {"W2MOTSUM", "MOTION-SUM", "MOTSUM", "2nd order motion at sum freq. in ",
     "2nd order ang. motion at sum freq. about "},
};

// Modes count from 0 in the code and from 1 in the names: FRCDIF with mode 0 gives FRCDIF1.
std::string nameOf(const Kind& kind, std::size_t mode) { return std::string(kind.name) + integerText(mode + 1); }

// Modes 0 to 2 go along the axes x, y and z, modes 3 to 5 about them. Mode 4 gives 4 % 3 = 1 and
// so the y-axis, with the text for moments.
std::string textOf(const Kind& kind, std::size_t mode) {
  const std::string axis(1, "xyz"[mode % 3]);
  return mode < 3 ? std::string(kind.force) + axis + "-direc." : std::string(kind.moment) + axis + "-axis";
}

// What two directions cause together.
struct Directions {
  float first = 0;
  float second = 0;
  // The vectors run side by side: index i in both frequencies and in the real and imaginary part
  // of each mode comes from the same record. What is added to one must be added to all.
  std::vector<float> frequencies1, frequencies2;
  std::array<std::vector<float>, modes> real, imaginary;
  // Counts all records of these directions before any frequency is left out. It decides whether a
  // choice is needed, while the sizes of the vectors tell what was really kept.
  std::size_t inFile = 0;
  bool full = false;
};

class Reader {
public:
  // Holds references to the kind, the waves and the facts, so these have to outlive the Reader.
  // The facts are the caller's and grow with each frequency that is taken.
  Reader(const Kind& kind, int body, const ResponseWaves& waves, BodyFacts& facts)
      : kind_(kind), body_(body), waves_(waves), facts_(facts) {}

  // A kind with a result of waves that are no pair is left out.
  bool read() {
    Record record;
    std::vector<References> references = recordsOf(kind_.group);
    // The first reference of a record is the body, the second its pair of waves.
    std::erase_if(references, [this](const References& each) { return each[0] != body_; });
    // Has to be settled first, since chooseFrequencies() and add() look up the pair with at(),
    // which throws for a reference that is not there.
    const bool known =
        std::ranges::all_of(references, [this](const References& each) { return waves_.pairs.contains(each[1]); });
    if (known) chooseFrequencies(references);
    // The records are read even when the kind is left out, so a damaged one still ends the
    // transfer. Each needs 4 + 2 * 6 = 16 values.
    for (const References& reference : references) {
      constexpr std::size_t words = 4 + 2 * modes;
      if (GRES73(kind_.group, reference, record) != 0 || record.size() < words) return tellDamaged(kind_.group);
      if (known) add(waves_.pairs.at(reference[1]), record);
    }
    if (!known)
      message(Severity::warning,
              "TOQ file error: First order WDRESREF card\nreferenced from second order response\n"
              "variable card: $$$$$$$$",
              kind_.group);
    // chooseFrequencies() makes an entry for each pair of directions, also for one whose records
    // are then all left out. Such an entry has no values to store and goes here.
    std::erase_if(pairs, [](const Directions& each) { return each.frequencies1.empty(); });
    return true;
  }

  bool empty() const { return pairs.empty(); }
  // One complex record makes the whole kind complex. The real ones among them have imaginary parts
  // of 0.
  bool complex = false;
  std::vector<Directions> pairs;

private:
  // Of too many frequencies every second one is kept, or every third: statistics need them in even steps.
  void chooseFrequencies(const std::vector<References>& references) {
    std::set<float> frequencies;
    bool tooMany = false;
    for (const References& reference : references) {
      const WavePair& pair = waves_.pairs.at(reference[1]);
      // Both frequencies of a pair go into one set, so that the same choice holds for the first
      // and the second wave.
      frequencies.insert({pair.frequency1, pair.frequency2});
      // Also makes the entry that add() fills later. The count alone is compared here, as no
      // values have been read yet.
      if (++placeOf(pair)->inFile > mostValues) tooMany = true;
    }
    if (!tooMany) return;
    const float tolerance = DAGERC("TOLERANCE FR");
    const std::vector<float> distinct =
        distinctValues(std::vector(frequencies.begin(), frequencies.end()), tolerance);
    const int count = static_cast<int>(distinct.size());
    // Rounds up, so that no more than 50 remain: 120 distinct frequencies give (120 + 49) / 50 =
    // 3, and one in three leaves 40. With 50 or fewer the step is 1 and nothing is left out.
    const int step = (count + mostPairFrequencies - 1) / mostPairFrequencies;
    if (step == 1) return; // some pairs are there twice
    // Runs over the frequencies as they stand in the file and not over the distinct ones. add()
    // looks for exactly equal numbers in leftOut_, so each variant within the tolerance must be
    // entered by itself.
    for (float each : frequencies)
      if (EFFNDV(each, distinct, tolerance) % step != 0) leftOut_.insert(each);
    remark(Severity::note,
           "There are second order results for " + integerText(count) + " frequencies, and room for " +
               integerText(mostPairFrequencies) + ". One in " + integerText(step) + " is kept: $.",
           kind_.name);
  }

  void add(const WavePair& pair, const Record& record) {
    // One frequency that is left out is enough to drop the pair. This comes before include(), so
    // the range of the body is not widened by frequencies that were thinned out.
    if (leftOut_.contains(pair.frequency1) || leftOut_.contains(pair.frequency2)) return;
    facts_.include(pair.frequency1);
    facts_.include(pair.frequency2);
    Directions* directions = placeOf(pair);
    const bool isComplex = wholeNumber(record[3]) == 1;
    complex = complex || isComplex;
    // The limit can still be reached after the choice, for instance when pairs are in the file
    // more than once. Further values of these directions are then skipped.
    if (directions->frequencies1.size() == mostValues) {
      // exchange() returns the old value and sets the new one, so the message comes once for each
      // pair of directions and not for each skipped record.
      if (!std::exchange(directions->full, true))
        message(Severity::note,
                "Internal buffer to small to contain all\ndata for second order response variable $$$$$$\n"
                "for wave directions $$$$G$$$ $$$$G$$$\n. Some data has been skipped.",
                kind_.name, directions->first, directions->second);
      return;
    }
    directions->frequencies1.push_back(pair.frequency1);
    directions->frequencies2.push_back(pair.frequency2);
    for (std::size_t mode = 0; mode < modes; mode++) {
      // Real and imaginary parts alternate from index 4 on: mode 2 has them at 8 and 9, mode 5 at
      // 14 and 15. read() has made sure that the record has 16 values.
      directions->real[mode].push_back(record[4 + 2 * mode]);
      directions->imaginary[mode].push_back(isComplex ? record[5 + 2 * mode] : 0);
    }
  }

  // Finds the entry for two directions or makes it. Directions within the tolerance share an
  // entry, which keeps the angles of the record that made it. The pointer holds only until a later
  // call adds an entry, since the vector may then move.
  Directions* placeOf(const WavePair& pair) {
    const auto fits = [&](const Directions& each) {
      return within(each.first, pair.direction1, tolerance_) && within(each.second, pair.direction2, tolerance_);
    };
    // The entry of the call before is tried first, which saves the search when records of the same
    // directions follow each other.
    if (last_ < pairs.size() && fits(pairs[last_])) return &pairs[last_];
    // When nothing fits, last_ becomes the size of the vector, which is just the index of the
    // entry added below. The next call so begins with the new one.
    last_ = static_cast<std::size_t>(std::ranges::find_if(pairs, fits) - pairs.begin());
    if (last_ < pairs.size()) return &pairs[last_];
    Directions& added = pairs.emplace_back();
    added.first = pair.direction1;
    added.second = pair.direction2;
    return &added;
  }

  const Kind& kind_;
  int body_;
  const ResponseWaves& waves_;
  BodyFacts& facts_;
  const float tolerance_ = DAGERC("TOLER DIR DEG");
  std::size_t last_ = 0;
  std::set<float> leftOut_; // frequencies
};

// One mode, by the second frequency and then by the first one.
SecondOrderData sortedMode(const Directions& directions, std::size_t mode, float tolerance) {
  // Works on copies, because the same frequencies are needed again, still unsorted, for the next
  // mode.
  SecondOrderData data{directions.frequencies1, directions.frequencies2, directions.real[mode],
                       directions.imaginary[mode]};
  // EFSRT2() sorts the frequencies and takes the real parts along. The order it returns then
  // brings the imaginary parts into the same sequence, so that the four vectors still match.
  reorder(EFSRT2(Order::ascending, tolerance, data.frequencies2, data.frequencies1, data.real), data.imaginary);
  return data;
}

} // namespace

bool RSTSO2(float froude, int reference, float depth, const ResponseWaves& waves, BodyFacts& facts) {
  const float tolerance = DAGERC("TOLERANCE FR");
  for (const Kind& kind : kinds) {
    // A new Reader for each kind starts with no directions and no frequencies left out, so the
    // choice made for one kind does not affect another.
    Reader reader(kind, reference, waves, facts);
    if (!reader.read()) return false;
    // A kind without results for this body gets no variables at all, which is no failure.
    if (reader.empty()) continue;
    for (std::size_t mode = 0; mode < modes; mode++) {
      // The control row comes first because the data of each pair of directions is stored under
      // it. Without a row there is no place for them, and the call ends.
      const db::Row control =
          RS2TCC(nameOf(kind, mode), {.type = std::string(kind.type),
                                      .texts = {textOf(kind, mode), "Angular Frequency (rad/s)", "Amplitude"},
                                      .complex = reader.complex,
                                      .depth = depth});
      if (!control) return false;
      for (const Directions& directions : reader.pairs)
        if (!RS2TDP(control, directions.first, directions.second, froude, sortedMode(directions, mode, tolerance)))
          return false;
    }
  }
  return true;
}
