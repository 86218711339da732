// functions.h
//
// The rows of the environment module's tables (tables.h) as whole things: a wave spectrum, a directional spectrum,
// the classes of a scatter diagram, the list of names that a dialog offers.
//
//     DirectoryScope common(settingsDirectory());               // the sea is defined in directory 1
//     std::optional<FunctionControl> sea = EFFUCD("PM1");       // type, texts, parameters; tells when it is missing
//     std::optional<FunctionPoints> density = EFFNXY("PM1");    // frequencies and ordinates
//     std::vector<std::string> names = EFFLNA(FUN::NAM, "WAV-SPC"); // PM1, PM2, PM10
//
//     FunctionControl storm{"WAV-SPC-PM", {"Storm", "Angular Frequency (rad/s)", "Energy density ((l**2)*s)"}, {}};
//     storm.parameters = {201, 9, 11, peak};                    // number of points, Hs, Tz, peak frequency
//     EFFUCD("PM2", storm);
//     EFFNXA("PM2", frequencies, ordinates);
//
// All of them work on the current directory. A body's results (INRS, ISTR ...) are functions in its own directory.

#pragma once

#include "envfatigue/tables.h"

#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// ---- Functions (FUN) and directional wave spectra (DWC) -----------------------------------------------------------

// What the dialogs take: longer texts are cut, and further frequencies are left out.
inline constexpr int functionNameWidth = 8;
inline constexpr int functionDescriptionWidth = 72;
inline constexpr int mostFrequencies = 201;

struct FunctionControl {
  std::string type;                 // "WAV-SPC-PM"
  std::array<std::string, 3> texts; // description, label of the abscissa, label of the ordinate
  std::vector<float> parameters;    // by type; a first one that counts points is a float, too

  // The parameter from 1 on, 0 when there are fewer.
  float parameter(std::size_t i) const { return i >= 1 && i <= parameters.size() ? parameters[i - 1] : 0; }
};

// Reads the control data. None when there is no such function; EFFUCD tells that, EFDWCD does not.
std::optional<FunctionControl> EFFUCD(std::string_view name);
std::optional<FunctionControl> EFDWCD(std::string_view name);

// Writes them, into a new row when there is none of that name. No row: the database has no room, which it reports.
db::Row EFFUCD(std::string_view name, const FunctionControl& control);
db::Row EFDWCD(std::string_view name, const FunctionControl& control);

struct FunctionPoints {
  std::vector<float> abscissae; // ascending angular frequencies; radians for a spreading function
  std::vector<float> ordinates; // as many
};

// The points of a function; none without a message when it does not exist.
std::optional<FunctionPoints> EFFNXY(std::string_view name);

// Replaces the points. REQUIRES: the function exists.
void EFFNXA(std::string_view name, std::span<const float> abscissae, std::span<const float> ordinates);

// One direction (degrees) of a directional spectrum, found within the setting "TOLER DIR DEG".
inline constexpr int mostSpectrumDirections = 360;
// None, with a message, when the spectrum or the direction does not exist.
std::optional<FunctionPoints> EFGDWS(std::string_view name, float direction);
// Replaces the data of a direction, or adds it. False, with a message: no such spectrum, or it has 360 others.
bool EFPDWS(std::string_view name, float direction, std::span<const float> frequencies,
            std::span<const float> densities);

// ---- Names --------------------------------------------------------------------------------------------------------

// The names in a table, in key order; with a type, of the rows whose type begins with it: (TRC::NAM, "RES-VAR").
// Wave spectra come in natural order: S1, S2, S10.
std::vector<std::string> EFFLNA(const db::Text& key, std::string_view type = {});

// Whether there is a row with that name, with a type that begins so, with both, or (without either) any row at all.
// False for a table that the current directory does not have.
bool EFEXST(const db::Text& key, std::string_view type = {}, std::string_view name = {});

// Whether a function has the name; if so, says by which type it is taken.
bool tellFunctionExists(std::string_view name);

// Computed results are functions that are known by their number: INRS  12.
enum class ResultKind { crossSpectrum, spectrum, shortTerm }; // INRC, INRS, ISTR
inline constexpr int highestResult = 9999;
// None when the number is not 1 to 9999.
std::optional<std::string> RGENAM(ResultKind kind, int number);
// The number in a name: 12. None when it has no whole number from its fifth character on.
std::optional<int> EFTXNU(std::string_view name);

// ---- Wave directions and wave statistics --------------------------------------------------------------------------

// The directions of the table FWD in degrees, to four decimals: what a dialog offers is what the row holds.
std::vector<float> EFFWDA();

// The key under which FWD has a direction in degrees.
int waveDirectionKey(float degrees);

// The wave heights and periods that occur in a scatter diagram. Values closer than the tolerance are one class.
struct ScatterClasses {
  std::vector<float> heights;       // ascending
  std::vector<float> periods;       // ascending
  std::vector<float> probabilities; // of heights[i] and periods[j] at i + j * heights.size()
};
std::optional<ScatterClasses> EFGWSG(std::string_view name, float heightTolerance, float periodTolerance);
