// newresults.h
//
// What the commands have in common that compute results of response variables: they read the same selections, and
// store each result as a function of the data set under the next number.

#pragma once

#include "application/statistics/seas.h"
#include "base/registry.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// ---- Selections of the dialogs

inline constexpr int mostSelected = 10000;

// The items "WavDir" and "WavSpr". None, with a message, when there is no direction or no such spreading function.
std::optional<std::vector<float>> selectedDirections(std::string_view ident = "WavDir");
std::optional<StoredSpreading> selectedSpreading();

// For commands that need something for each direction: "*" means only those that are wanted, unless none is.
void passOverAllBut(std::vector<float>& directions, std::string_view ident,
                    const std::function<bool(float direction)>& isWanted);
// "*" does not mean directions that are left from deleted variables and have neither a probability nor wave statistics.
void passOverUnused(std::vector<float>& directions, std::string_view ident = "WavDir");

// The item "ResNam". None, with a message, when there is no variable.
std::optional<std::vector<std::string>> selectedVariables(std::string_view ident = "ResNam");

// A row of a table names a variable that does not exist. Line mode opens the table again, so many items back.
GlCbkStatus refuseVariable(std::string_view name, float value, std::string_view consequence, int items);

// Calls the routine for each of them. A variable that fails does not keep the others from being computed. The command
// fails when all do: one that made results belongs into the journal.
GlCbkStatus forEachVariable(const std::function<bool(const std::string& name)>& routine);

// ---- Results with the name of a variable

// Whether there is one already exactly when it is to be changed; if not, that is told:
//     Long term response already exist for HEAVE
// One that was emptied (earlierresults.h) can be changed, and created as well.
bool canWriteResult(bool create, const PairFields& results, std::string_view what, std::string_view place,
                    std::string_view name);

// ---- Numbered results

// Before a command computes its first result: whether there are numbers for all of them. When those above the last one
// do not suffice, counting begins anew with those of deleted results. If there are too few, that is told, with how many
// there would be: one for each variable, speed and main direction, and each of the seas.
bool hasNumbers(ResultKind kind, const std::vector<std::string>& variables, const SeaSelection& selection,
                std::size_t seas);

class NewResults {
public:
  // The heading stands before the first result that is told.
  NewResults(ResultKind kind, std::string_view heading);
  ~NewResults(); // remembers the highest number
  NewResults(const NewResults&) = delete;
  NewResults& operator=(const NewResults&) = delete;

  // Stores a result and tells its number. False, with a message, when there is no number or no room left.
  bool store(const FunctionControl& control, std::span<const float> abscissae, std::span<const float> ordinates);

  // The Froude number as labels show it: only when the data set has results for forward speed.
  std::optional<float> inLabel(float froude) const;

private:
  ResultKind kind_;
  std::string heading_;
  std::string setting_;
  int directory_;
  int number_;
  bool forwardSpeed_;
};
