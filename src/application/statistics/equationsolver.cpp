/*
 * Computes the motions of one or more bodies for each wave direction and frequency, and stores
 * them as transfer functions. RSEQSO lets one Solver work through the directions and stores only
 * when all of them are solved. For a direction the exciting forces are read first: at their
 * frequencies added mass and damping are fetched, and between them is interpolated. Matrices keeps
 * what it has read, so that later directions can use it again. The rows of the system run through
 * the bodies and, within a body, through its six motions; matrices, forces, solution and storing
 * all rely on that order.
 */
#include "application/statistics/equationsolver.h"

#include "application/data/datasets.h"
#include "application/data/results.h"
#include "application/data/tables.h"
#include "application/statistics/earlierresults.h"
#include "application/statistics/searesponse.h"
#include "application/statistics/variablechanges.h"
#include "base/output.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "envfatigue/sorting.h"
#include "support/messages/messages.h"
#include "support/messages/remarks.h"
#include "support/numerics/linear.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <map>

namespace {

constexpr std::size_t modes = motionNames.size();
constexpr float atRest = 0;

using Complex = std::complex<double>;

// The result is false in every case, so that a caller can return it at once; one that returns an
// optional puts std::nullopt behind a comma.
bool terminate(std::string_view reason = {}) {
  if (!reason.empty()) MSGPUT(reason);
  message(Severity::warning, "The equation solver is terminated");
  return false;
}

struct Body {
  std::string name;
  DirectoryName directory;
};

// With several bodies each data set but the common one is a body. Their order here is the order of
// the blocks in the system.
std::vector<Body> bodiesToSolve() {
  if (!multipleBodies()) return {{currentDataSet(), DSCDIR()}};
  std::vector<Body> bodies;
  for (const std::string& name : dataSetNames())
    if (name != commonDataSet) bodies.push_back({name, {settingsDirectory().unit, BODDIR(name).value_or(0)}});
  return bodies;
}

// ---- Matrices -----------------------------------------------------------------------------------------------------

// A square matrix over the motions of all bodies, column after column.
using Whole = std::vector<double>;

Whole between(const Whole& a, const Whole& b, double fraction) {
  Whole result(a.size());
  for (std::size_t i = 0; i < a.size(); i++) result[i] = std::lerp(a[i], b[i], fraction);
  return result;
}

// Puts the matrices of bodies and pairs together into whole ones. It only looks at the bodies:
// their vector must live as long as this and must not move its elements.
class Matrices {
public:
  explicit Matrices(std::span<const Body> bodies) : bodies_(bodies) {}

  // What is the same at all frequencies. False when something is missing, which is told.
  bool read() {
    // Mass comes first, and it is resized before anything is read: an empty mass tells
    // solveDirection that this has not run yet.
    return read(MatrixKind::bodyMass, 0, mass) && read(MatrixKind::restoring, 0, restoring) &&
           read(MatrixKind::anchoring, 0, anchoring) && read(MatrixKind::viscousDamping, 0, viscousDamping);
  }
  Whole mass, restoring, anchoring, viscousDamping;

  struct Radiation {
    Whole addedMass, damping;
  };
  // At a frequency of the analysis. None when something is missing, which is told.
  const Radiation* radiation(float frequency) {
    // The key is the exact float. That works because solveFrequency asks with entries of the
    // forces' own frequencies, not with the one that was given.
    const auto known = radiation_.find(frequency);
    if (known != radiation_.end()) return &known->second;
    // Both matrices are read before they enter the map, so that a failure leaves no half-filled
    // entry.
    Radiation read_;
    if (!read(MatrixKind::addedMass, frequency, read_.addedMass) ||
        !read(MatrixKind::potentialDamping, frequency, read_.damping))
      return nullptr;
    // Entries of a std::map stay in place when others are added. solveFrequency needs that: it
    // holds the lower neighbour while it gets the upper one.
    return &radiation_.emplace(frequency, std::move(read_)).first->second;
  }

private:
  // Not every ship is anchored, and separate bodies share neither mass nor restoring. Anything else that is missing
  // would make wrong motions, not none.
  static bool isOptional(MatrixKind kind, bool ofPair) {
    switch (kind) {
    case MatrixKind::viscousDamping:
    case MatrixKind::anchoring: return true;
    case MatrixKind::bodyMass:
    case MatrixKind::restoring: return ofPair;
    case MatrixKind::addedMass:
    case MatrixKind::potentialDamping:
    case MatrixKind::totalDamping: break;
    }
    return false;
  }

  Matrix block(const Body& first, const Body& second, MatrixKind kind, float frequency) const {
    // Compares addresses, not names: both must be elements of bodies_.
    const bool ofPair = &first != &second;
    const DirectoryScope scope(first.directory);
    const std::string owner = ofPair ? pairOwner(first.name, second.name) : "";
    if (isOptional(kind, ofPair)) {
      const Quiet hush(2);
      // Status -1 counts as missing and gives 36 zeros, so that the sums in solve need no special
      // case. With another status the matrix is read again below, when hush has ended, and read()
      // judges it.
      if (RSMATG(owner, kind, frequency).status == -1) return {.rows = modes, .values = std::vector<float>(36)};
    }
    return RSMATG(owner, kind, frequency);
  }

  // Entry (row, column) of the whole is at column * order + row. With two bodies the order is 12:
  // column 2 of the block i = 1, j = 0 goes to (0 * 6 + 2) * 12 + 6 = 30 and the five places after
  // it.
  bool read(MatrixKind kind, float frequency, Whole& whole) const {
    const std::size_t order = modes * bodies_.size();
    whole.resize(order * order);
    for (std::size_t i = 0; i < bodies_.size(); i++) {
      for (std::size_t j = 0; j < bodies_.size(); j++) {
        const Matrix matrix = block(bodies_[i], bodies_[j], kind, frequency);
        if (!matrix)
          return terminate(kind == MatrixKind::bodyMass ? "A WAMIT run has the motions themselves, in its file .4"
                                                        : "");
        for (std::size_t column = 0; column < modes; column++)
          std::copy_n(&matrix.values[column * modes], modes, &whole[(j * modes + column) * order + i * modes]);
      }
    }
    return true;
  }

  std::span<const Body> bodies_;
  std::map<float, Radiation> radiation_;
};

// ---- Exciting forces ----------------------------------------------------------------------------------------------

struct Forces {
  // Those of the first force that was read. The others agree within the tolerance, so that one
  // index serves all rows.
  std::vector<float> frequencies;
  std::vector<TransferFunctionData> rows; // for each motion of each body

  // Interpolates real and imaginary parts, not amplitude and phase: halfway between 1 and i is 0.5
  // + 0.5i, with the amplitude 0.71.
  std::vector<Complex> at(const FroudeNeighbours& place) const {
    std::vector<Complex> values;
    for (const TransferFunctionData& row : rows)
      values.emplace_back(std::lerp(row.real[place.lower], row.real[place.upper], place.fraction),
                          std::lerp(row.imaginary[place.lower], row.imaginary[place.upper], place.fraction));
    return values;
  }
};

std::optional<Forces> readForces(std::span<const Body> bodies, float direction) {
  Forces forces;
  const float tolerance = DAGERC("TOLERANCE FR");
  for (const Body& body : bodies) {
    const DirectoryScope scope(body.directory);
    std::vector<std::string> names = EFFLNA(TRC::NAM, "EXCITATION-FORCE");
    if (names.size() < modes) return terminate("Number of excitation forces is not 6"), std::nullopt;
    // More names would shift the rows of the next body.
    names.resize(modes);
    for (const std::string& name : names) {
      auto data = RSTRDG(name, direction, atRest);
      if (!data) {
        // What bodies do to each other has no other side.
        const bool hasOtherSide = bodies.size() == 1 && canMirrorOnto(name, direction, atRest);
        return terminate(hasOtherSide ? "CHANGE RESPONSE-VARIABLE MIRROR FORCE* adds the forces from the other side"
                                      : ""),
               std::nullopt;
      }
      if (forces.rows.empty()) forces.frequencies = data->frequencies;
      // An empty list is refused too, since solveFrequency takes entries from it without asking.
      if (data->frequencies.empty() || !sameValues(forces.frequencies, data->frequencies, tolerance))
        return terminate("The excitation forces have different frequencies"), std::nullopt;
      forces.rows.push_back(std::move(*data));
    }
  }
  return forces;
}

// ---- Solution -----------------------------------------------------------------------------------------------------

// The motions at one frequency. None, with a message, when nothing holds the bodies there.
std::optional<std::vector<std::complex<float>>> solve(float frequency, const Matrices& matrices,
                                                      const Matrices::Radiation& radiation,
                                                      std::span<const Complex> forces) {
  // The matrices must be of this order as well: they are indexed by it without a check.
  const std::size_t order = forces.size();
  const double w = frequency;
  // Forces and moments, large bodies and small ones differ by many powers of ten. Seen against what acts on each
  // motion, the equations are all alike, and only a system without a solution looks like one.
  std::vector<double> scale(order);
  // The terms on the diagonal are added by size, so that the scale does not vanish at resonance,
  // where restoring and inertia cancel. Divided by the scales of its row and column, no diagonal
  // entry is above about 1: terms of 10000 together give the scale 100, and a remainder of 5000
  // becomes 0.5.
  for (std::size_t i = 0; i < order; i++) {
    const std::size_t k = i * order + i;
    const double acting = w * w * std::abs(matrices.mass[k] + radiation.addedMass[k]) +
                          w * std::abs(radiation.damping[k] + matrices.viscousDamping[k]) +
                          std::abs(matrices.restoring[k] + matrices.anchoring[k]);
    // A motion on which nothing acts gets 1, to avoid a division by zero; CGECO then judges the
    // system.
    scale[i] = acting > 0 ? std::sqrt(acting) : 1;
  }
  std::vector<std::complex<float>> system(order * order), motion(order);
  for (std::size_t column = 0; column < order; column++) {
    for (std::size_t row = 0; row < order; row++) {
      const std::size_t k = column * order + row;
      // Subtracted in double and rounded to float only after scaling: near resonance two large
      // numbers nearly cancel, and float would keep few digits of the rest.
      const Complex value(matrices.restoring[k] + matrices.anchoring[k] -
                              w * w * (matrices.mass[k] + radiation.addedMass[k]),
                          w * (radiation.damping[k] + matrices.viscousDamping[k]));
      system[k] = std::complex<float>(value / (scale[row] * scale[column]));
    }
    motion[column] = std::complex<float>(forces[column] / scale[column]);
  }
  const int size = static_cast<int>(order);
  std::vector<int> pivots(order);
  // CGECO replaces the system by its factors and estimates its reciprocal condition. If that is so
  // small, below about 6e-8, that adding it to 1 changes nothing in float, the solution would have
  // no reliable digit.
  if (CGECO(system, size, size, pivots) + 1.0f == 1.0f) {
    message(Severity::note, "Singular system of equations for frequency $$$$G$$$", frequency);
    return {};
  }
  // Needs the factors and pivots of CGECO, and replaces the forces in motion by the solution.
  CGESL(system, size, size, pivots, motion);
  // The columns were divided by their scales, so what came out is each motion times its scale.
  for (std::size_t i = 0; i < order; i++) motion[i] /= static_cast<float>(scale[i]);
  return motion;
}

// The motions of all bodies in waves from one direction: a transfer function for each row of the system.
class Solution {
public:
  explicit Solution(std::size_t rows) : functions(rows) {}
  std::vector<TransferFunctionData> functions;

  // The first function can answer for all, as add() gives them the same frequencies. After
  // keepOthers they may differ.
  bool contains(float frequency) const { return std::ranges::count(functions.front().frequencies, frequency) > 0; }
  void add(float frequency, std::span<const std::complex<float>> motion) {
    for (std::size_t i = 0; i < functions.size(); i++) append(functions[i], frequency, motion[i]);
  }

  // Adds the motions that were there at other frequencies.
  static void keepOthers(TransferFunctionData& computed, const TransferFunctionData& before, float tolerance) {
    // Marks first and appends afterwards, because appending grows the list that the first loop
    // runs through. The old frequencies must ascend for upper_bound. With the tolerance 0.01, old
    // ones at 0.5 and 0.6 and a computed 0.505, the old 0.5 is dropped and 0.505 and 0.6 remain.
    std::vector<bool> replaced(before.frequencies.size());
    for (float frequency : computed.frequencies) {
      const auto above = std::ranges::upper_bound(before.frequencies, frequency);
      const auto place = static_cast<std::size_t>(above - before.frequencies.begin());
      if (place > 0 && within(before.frequencies[place - 1], frequency, tolerance))
        replaced[place - 1] = true;
      else if (place < replaced.size() && within(before.frequencies[place], frequency, tolerance))
        replaced[place] = true;
    }
    for (std::size_t i = 0; i < replaced.size(); i++)
      if (!replaced[i]) append(computed, before.frequencies[i], {before.real[i], before.imaginary[i]});
  }

private:
  static void append(TransferFunctionData& function, float frequency, std::complex<float> value) {
    function.frequencies.push_back(frequency);
    function.real.push_back(value.real());
    function.imaginary.push_back(value.imag());
  }
};

class Solver {
public:
  explicit Solver(std::vector<Body> bodies) : bodies_(std::move(bodies)), matrices_(bodies_) {}

  std::optional<Solution> solveDirection(float direction, std::span<const float> frequencies) {
    const auto forces = readForces(bodies_, direction);
    // The matrices that do not depend on frequency are read once, for the first direction that has
    // its forces.
    if (!forces || (matrices_.mass.empty() && !matrices_.read())) return {};
    Solution solution(forces->rows.size());
    for (float frequency : frequencies.empty() ? forces->frequencies : frequencies) {
      // An interruption ends like a failure: RSEQSO then stores nothing.
      if (GlInterrupted() || !solveFrequency(frequency, *forces, solution)) return {};
    }
    if (!complete(direction, solution, !frequencies.empty())) return {};
    return solution;
  }

  bool store(float direction, Solution& solution) const {
    return forEachMotion(solution, [&](std::string_view motion, const TransferFunctionData& computed) {
      return RSTRDP(motion, direction, atRest, computed);
    });
  }

  void tellChangedMotions() const {
    for (const Body& body : bodies_) {
      const DirectoryScope scope(body.directory);
      for (std::string_view motion : motionNames) tellEarlierResults({Ingredient::variable, std::string(motion)});
      const Ingredient motion{Ingredient::variable, std::string(motionNames[0])}; // or any other
      tellMadeVariables({&motion, 1});
      const auto stored = RSTRCL(motionNames[0]);
      if (stored && std::ranges::any_of(stored->froudeNumbers, [&](float froude) {
            return !within(froude, atRest, DAGERC("TOLER FROUDE"));
          }))
        remark(Severity::note, "The equation solver is for ships at rest. The motions at speed stay as they were.");
    }
  }

private:
  bool solveFrequency(float frequency, const Forces& forces, Solution& solution) {
    const std::vector<float>& known = forces.frequencies;
    FroudeNeighbours place = neighboursOf(frequency, known);
    const std::size_t nearest = place.fraction < 0.5 ? place.lower : place.upper;
    // A frequency close to a known one becomes that one, and nothing is interpolated. With 0.5 and
    // 0.6 known and the tolerance 0.001, 0.5004 is solved and stored as 0.5.
    if (within(frequency, known[nearest], tolerance_)) {
      frequency = known[nearest];
      place = {nearest, nearest, 0};
    } else if (place.lower == place.upper) {
      message(Severity::warning, "Frequency $$$$G$$$ is outside the frequency range of the excitation forces",
              frequency);
      return false;
    }
    // Two given frequencies may have become the same known one, which must not enter the functions
    // twice.
    if (solution.contains(frequency)) return true;
    // At a known frequency both are the same entry of the map, and equal pointers mean that there
    // is nothing to interpolate.
    const Matrices::Radiation *lower = matrices_.radiation(known[place.lower]),
                              *upper = lower ? matrices_.radiation(known[place.upper]) : nullptr;
    if (!upper) return false;
    const auto motion = lower == upper ? solve(frequency, matrices_, *lower, forces.at(place))
                                       : solve(frequency, matrices_,
                                               {between(lower->addedMass, upper->addedMass, place.fraction),
                                                between(lower->damping, upper->damping, place.fraction)},
                                               forces.at(place));
    if (!motion) return false;
    solution.add(frequency, *motion);
    return true;
  }

  template <class Action>
  bool forEachMotion(Solution& solution, Action action) const {
    // Counts on from body to body, as the rows of the system do.
    std::size_t row = 0;
    for (const Body& body : bodies_) {
      const DirectoryScope scope(body.directory);
      for (std::string_view motion : motionNames)
        if (!action(motion, solution.functions[row++])) return false;
    }
    return true;
  }

  // Makes of the solution what is to be stored.
  bool complete(float direction, Solution& solution, bool keepOthers) const {
    return forEachMotion(solution, [&](std::string_view motion, TransferFunctionData& computed) {
      if (!RSTRCC(motion)) return terminate();
      const auto before = keepOthers ? storedTransferFunction(motion, direction, atRest) : std::nullopt;
      if (before) Solution::keepOthers(computed, *before, tolerance_);
      // Sorted only now, since keepOthers puts the old frequencies at the end.
      EFSRT3(Order::ascending, computed.frequencies, computed.real, computed.imaginary);
      // Kept frequencies count too: 30 old ones and 5 new ones, of which 2 replace old ones, make
      // 33.
      if (computed.frequencies.size() <= mostFrequencies) return true;
      message(Severity::warning, "Response variable $$$$$$$$ would have more than $$$ frequencies", motion,
              mostFrequencies);
      return terminate();
    });
  }

  // Must stand before matrices_, which gets a span of it: members are made in the order of their
  // declaration.
  const std::vector<Body> bodies_;
  Matrices matrices_;
  const float tolerance_ = DAGERC("TOLERANCE FR");
};

} // namespace

bool RSEQSO(std::span<const float> directions, std::span<const float> frequencies) {
  Solver solver(bodiesToSolve());
  std::vector<Solution> solutions;
  for (float direction : directions) {
    auto solution = solver.solveDirection(direction, frequencies);
    if (!solution) return false;
    solutions.push_back(std::move(*solution));
  }
  // Begins when each direction is solved: if the third one fails, the first two are not stored
  // either.
  for (std::size_t i = 0; i < directions.size(); i++)
    if (!solver.store(directions[i], solutions[i])) return false;
  solver.tellChangedMotions();
  return true;
}

bool hasMotionsOrForces(float direction) {
  return std::ranges::any_of(bodiesToSolve(), [&](const Body& body) {
    const DirectoryScope scope(body.directory);
    // One variable of one body is enough. So true does not mean that RSEQSO finds all the forces
    // it needs.
    std::vector<std::string> names = EFFLNA(TRC::NAM, "EXCITATION-FORCE");
    names.insert(names.end(), motionNames.begin(), motionNames.end());
    return std::ranges::any_of(
        names, [&](const std::string& name) { return storedTransferFunction(name, direction, atRest).has_value(); });
  });
}
