/*
 * Keeps two parallel lists in the database, in the order of Constant: the value that results last
 * brought, and their data set. rememberSource fills them from the difference between the settings
 * before and after reading; constantOrigin uses an entry only while its value is still the present
 * one.
 */
#include "resultfile/constants.h"

#include "database/settings.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace {

// For each constant the value that results brought, and their data set.
constexpr std::string_view valuesKey = "CONSTANTS READ", sourcesKey = "CONSTANTS FROM";

} // namespace

Constants currentConstants() {
  return {DAGERC("GRAVITY"), DAGERC("WATER DENSITY"), DAGERA("CHAR LENGTH", 1, 1).first(defaultConstants[2])};
}

double lengthOfMetre(double gravity) {
  const double length = gravity / defaultConstants[0];
  // 32.2 gives 3.28, while 9.80665 gives 0.9997 and so exactly 1.
  return std::abs(length - 1) <= 0.1 ? 1 : length;
}

void rememberSource(const Constants& before, std::string_view dataSet) {
  const Constants now = currentConstants();
  if (now == before) return;
  std::vector<float> values = DAGERA(valuesKey).values;
  std::vector<std::string> sources = DAGETA(sourcesKey).values;
  // Lists not stored yet grow to full length; entries of unchanged constants keep their earlier
  // source.
  values.resize(now.size());
  sources.resize(now.size());
  for (std::size_t i = 0; i < now.size(); i++)
    if (now[i] != before[i]) values[i] = now[i], sources[i] = dataSet;
  DAPURA(valuesKey, values);
  DAPUTA(sourcesKey, sources);
}

ConstantOrigin constantOrigin(Constant constant) {
  const auto place = static_cast<std::size_t>(constant);
  const float value = currentConstants()[place];
  if (value == defaultConstants[place]) return {};
  const std::vector<float> values = DAGERA(valuesKey).values;
  const std::vector<std::string> sources = DAGETA(sourcesKey).values;
  // A setting changed since then no longer equals the stored value, so the data set is not named
  // for it.
  if (place < std::min(values.size(), sources.size()) && values[place] == value)
    return {", from the results of " + sources[place], true};
  return {", as defined before", false};
}
