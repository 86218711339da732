// results.h
//
// What is stored for a data set besides its transfer functions (transfer_functions.h): results over a lifetime,
// second order transfer functions, and matrices, all in the current directory; and what all data sets share, points,
// speed-reduction curves and wave directions, in directory 1, whichever is current.
//
//     RSLTDQ("HEAVE", 90, 0, 8)                     the heave that is exceeded once in 10^8 times, in waves from 90
//     RSMATG("HULL", MatrixKind::addedMass, 0.5f)   its added mass at 0.5 rad/s
//     RSSPPG("BOW")                                 where the point is
//
// The routines work in the same way for all of them:
//     - With a name alone they read. Nothing, after a message, when there is no such name, pair or item.
//     - With data they write: a row that exists is changed, its arrays are replaced whole. No row: the database has
//       no room, which it reports.
//     - Directions are in degrees and, with Froude numbers, found within tolerances (pairs.h).

#pragma once

#include "application/data/transfer_functions.h"

#include <array>
#include <cstddef>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// ---- Long term responses ------------------------------------------------------------------------------------------

struct LongTermControl {
  std::string type; // RESPONSE, SLAMMING
  std::array<std::string, 3> texts;
};
std::optional<LongTermControl> RSLTCC(std::string_view name);
db::Row RSLTCC(std::string_view name, const LongTermControl& control);
std::optional<DirectionsAndSpeeds> RSLTCL(std::string_view name);

// A result without a fitted distribution has return periods in years behind five places for probabilities.
inline constexpr std::size_t probabilityLevels = 5;
struct LongTermData {
  std::vector<float> parameters; // of the distribution
  std::vector<float> levels;     // n stands for a probability of exceedance of 10^-n
  std::vector<float> responses;  // at each level
};
std::optional<LongTermData> RSLTDG(std::string_view name, float direction, float froude);
bool RSLTCP(std::string_view name, float direction, float froude, const LongTermData& data);
// For whoever stores many pairs of a row (pairs.h).
bool RSLTCP(PairList& pairs, float direction, float froude, const LongTermData& data);
// The response at one level. None without a message when only the level is missing.
std::optional<float> RSLTDQ(std::string_view name, float direction, float froude, float level);

// ---- Second order transfer functions ------------------------------------------------------------------------------

std::optional<TransferFunctionControl> RS2TCC(std::string_view name);
db::Row RS2TCC(std::string_view name, const TransferFunctionControl& control);

// The answer to two waves at a time, for each pair of their frequencies.
struct SecondOrderData {
  std::vector<float> frequencies1;
  std::vector<float> frequencies2;
  std::vector<float> real;
  std::vector<float> imaginary;
};
std::optional<SecondOrderData> RS2TDG(std::string_view name, float direction1, float direction2, float froude);
// Why there may be none: it is "only known for the Froude number 0.16". Empty when it is known for this one.
std::string otherSpeeds(std::string_view secondOrder, float froude);
bool RS2TDP(db::Row control, float direction1, float direction2, float froude, const SecondOrderData& data);

// ---- Matrices -----------------------------------------------------------------------------------------------------
//
// The owner is a body, a pair of bodies (BodyPair::owner in datasets.h), or empty for the current directory.

enum class MatrixKind {
  addedMass,        // ADDMASS   for each frequency
  potentialDamping, // POTENTIA  for each frequency
  totalDamping,     // DAMPING   for each frequency
  viscousDamping,   // VISCOUS   at frequency 0, as all that follow
  bodyMass,         // BODYMASS
  restoring,        // RESTORIN
  anchoring         // ANCHORIN
};
// "ADDMASS"
std::string_view matrixName(MatrixKind kind);

struct MatrixControl {
  std::array<std::string, 2> texts; // name, and what the values are
  std::vector<float> parameters;    // up to 8; the first one is the water depth
};
std::optional<MatrixControl> RSMACC(std::string_view owner, MatrixKind kind);
db::Row RSMACC(std::string_view owner, MatrixKind kind, const MatrixControl& control);

// The frequencies for which the matrix is stored, in the order in which they came.
std::optional<std::vector<float>> RSMFRQ(std::string_view owner, MatrixKind kind);

struct Matrix {
  int status = 0; // -1 there is no such matrix, -2 none at this frequency, -3 it has other dimensions
  int rows = 0;
  std::vector<float> values{}; // column after column

  explicit operator bool() const { return status == 0; }
  // Row and column count from 1.
  float& at(int row, int column) { return values[static_cast<std::size_t>((column - 1) * rows + row - 1)]; }
  float at(int row, int column) const { return values[static_cast<std::size_t>((column - 1) * rows + row - 1)]; }
};
// The matrix at one frequency, found within "TOLERANCE FR".
Matrix RSMATG(std::string_view owner, MatrixKind kind, float frequency, int rows = 6, int columns = 6);
// Replaces or adds it. REQUIRES: the control data are stored; else false, with a message.
bool RSPMAT(std::string_view owner, MatrixKind kind, float frequency, const Matrix& matrix);

// ---- Long term fatigue --------------------------------------------------------------------------------------------

struct FatigueControl {
  std::string text;
  std::string snCurve;
  std::vector<float> totalDamage;
};
std::optional<FatigueControl> RSFACC(std::string_view name);
db::Row RSFACC(std::string_view name, const FatigueControl& control);
std::optional<DirectionsAndSpeeds> RSFACL(std::string_view name);

// Of one wave direction at one speed.
struct FatigueData {
  float direction = 0; // degrees
  float froude = 0;
  std::string scatterDiagram;
  float probability = 0;                                     // of the direction
  float damage = 0;                                          // from that direction
  std::vector<float> heights, periods, occurrences, damages; // for each cell of the scatter diagram
};
// Of all these directions at a speed. Those without results are left out, which is told. A large ship has millions of
// cells: whoever does not need them leaves them out.
std::vector<FatigueData> RSFADG(std::string_view name, std::span<const float> directions, float froude,
                                bool withCells = true);
bool storeFatigue(std::string_view name, std::span<const FatigueData> results);

// ---- Workability analyses -----------------------------------------------------------------------------------------

struct WorkabilityControl {
  std::string text;
  std::vector<float> directions;
  std::vector<std::string> scatterDiagrams; // of each direction
  std::vector<float> occurrences;           // the total of each scatter diagram
};
std::optional<WorkabilityControl> RSWACC(std::string_view name);
db::Row RSWACC(std::string_view name, const WorkabilityControl& control);
// Its response variables, in the order of their limits: one with two limits is there twice.
std::optional<std::vector<std::string>> RSWACR(std::string_view name);

struct WorkabilityData {
  float allowable = 0;       // the level of the response up to which work is possible
  std::vector<float> values; // the share of the sea states in which it is kept, for each direction
};
std::optional<WorkabilityData> RSWADG(std::string_view name, int place); // in that list, from 0
// Adds one.
bool storeWorkability(std::string_view name, std::string_view variable, const WorkabilityData& data);

// ---- Specific points ----------------------------------------------------------------------------------------------

struct SpecificPoint {
  std::string text;
  std::array<float, 3> position{};
};
std::optional<SpecificPoint> RSSPPG(std::string_view name);
// Makes a point, or changes one. False, with a message, when there is one of that name already, or none.
enum class PointWriting { create, change };
bool RSSPPP(PointWriting mode, std::string_view name, const SpecificPoint& point);

// ---- Speed reduction: how fast the ship still goes in high waves --------------------------------------------------

struct SpeedCurve {
  std::array<std::string, 3> texts; // description, label of the abscissa, label of the ordinate
  std::vector<float> heights;       // significant wave heights
  std::vector<float> froudeNumbers; // at each of them
};
std::optional<SpeedCurve> RSSPDC(std::string_view name);
db::Row RSSPDC(std::string_view name, const SpeedCurve& curve);

// The wave directions that use a curve; none without a message when there are none.
std::vector<float> RSSPCA(std::string_view curve);
// Lets a wave direction use a curve, and no other one from now on.
void RSSPCA(std::string_view curve, float direction);

// ---- Wave directions ----------------------------------------------------------------------------------------------

struct WaveDirection {
  std::string text;
  float probability = 0;
  std::string waveStatistics = "NONE";
};
// None without a message when the direction is not known.
std::optional<WaveDirection> RSFWDC(float direction);
db::Row RSFWDC(float direction, const WaveDirection& data);
// Makes a direction known for which there are transfer functions. One that exists keeps its probability and wave
// statistics.
void registerWaveDirection(float direction);
