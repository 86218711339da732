/*
 * Builds the matrix of the quadratic form for a second order response, in steps that hand their
 * results on. RS2DIR and RS2FRQ recover the directions and frequencies from the stored transfer
 * functions and refuse sets that are not a full grid. waveAmplitudes turns a sea into one
 * amplitude for each wave of that mesh, and RS2DAT multiplies these with the transfer functions.
 * Both use the same numbering, direction first and then frequency, so amplitudes and mesh must
 * belong together.
 */
#include "application/statistics/quadraticform.h"

#include "application/data/pairs.h"
#include "application/data/results.h"
#include "application/data/tables.h"
#include "application/statistics/seas.h"
#include "base/numbers.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "envfatigue/sorting.h"
#include "envfatigue/spreading.h"
#include "support/messages/remarks.h"
#include "support/numerics/tables.h"

#include <algorithm>
#include <cmath>
#include <numeric>

using Complex = std::complex<double>;

// Needs at least one word, since the first is read unconditionally. It returns nullopt so that a
// function with any optional result can leave its reason and fail in one statement.
std::nullopt_t because(std::initializer_list<std::string_view> words) {
  MSGPUT(*words.begin());
  for (const auto* word = words.begin() + 1; word != words.end(); ++word) MSGAPP(1, *word);
  return std::nullopt;
}

// ---- Meshes -------------------------------------------------------------------------------------------------------

std::optional<std::vector<float>> RS2DIR(std::string_view name, float froude) {
  const db::Row row = db::find(TC2::NAM, name);
  if (!row) {
    because({"Second order transfer function named", name, "does not exist."});
    return because({"Cannot read set of directions."});
  }
  const float tolerance = DAGERC("TOLER DIR DEG"), froudeTolerance = DAGERC("TOLER FROUDE");
  const std::vector<float> first = row.get(TC2::DI1), second = row.get(TC2::DI2), speeds = row.get(TC2::FWS);
  std::vector<float> firstDegrees, secondDegrees;
  // The three lists run in parallel: entry i is one pair of directions at one speed. The shortest
  // sets the count, so that no index runs past an end.
  for (std::size_t i = 0; i < std::min({first.size(), second.size(), speeds.size()}); i++) {
    if (!within(speeds[i], froude, froudeTolerance)) continue;
    firstDegrees.push_back(degreesOf(first[i]));
    secondDegrees.push_back(degreesOf(second[i]));
  }
  std::vector<float> directions = distinctValues(firstDegrees, tolerance);
  const auto known = [&](float direction) { return EFFNDV(direction, directions, tolerance) >= 0; };
  // A grid of n directions has n * n pairs: 0 and 90 degrees need the four pairs 0-0, 0-90, 90-0
  // and 90-90. The first directions define the set, and each second one must be found in it.
  if (firstDegrees.size() != directions.size() * directions.size() || !std::ranges::all_of(secondDegrees, known))
    return because({"The directions stored with", name, "do not form an orthogonal set."});
  std::ranges::sort(directions);
  return directions;
}

std::optional<std::vector<float>> RS2FRQ(std::string_view name, float direction, float froude) {
  // Waves from one direction stand for the whole function here: the direction is paired with
  // itself.
  const auto data = RS2TDG(name, direction, direction, froude);
  if (!data) return because({"Cannot return the set of frequencies"});
  const float tolerance = DAGERC("TOLERANCE FR");
  const std::vector<float>&first = data->frequencies1, &second = data->frequencies2;
  if (first.empty()) return because({"There is no frequency stored for", name});
  // The first frequency of the pair runs fastest, so the mesh ends where its first value comes
  // back. With 0.4, 0.5, 0.4, 0.5 that is at place 2, which gives the mesh 0.4, 0.5.
  const auto repeated =
      std::find_if(first.begin() + 1, first.end(), [&](float each) { return within(each, first[0], tolerance); });
  const std::vector<float> mesh(first.begin(), repeated);
  const std::size_t n = mesh.size();
  // The count is tested first and stops the loop when it is wrong, which keeps i / n below n. For
  // n = 2, entry 1 must hold the pair mesh[1], mesh[0] and entry 2 the pair mesh[0], mesh[1].
  bool full = first.size() == n * n;
  for (std::size_t i = 0; full && i < first.size(); i++)
    full = within(first[i], mesh[i % n], tolerance) && within(second[i], mesh[i / n], tolerance);
  if (!full) return because({"The frequencies stored with", name, "do not form an orthogonal set."});
  return mesh;
}

// ---- The sea ------------------------------------------------------------------------------------------------------

namespace {

// Waves for which there are no second order results are left out. Each frequency of the mesh stands for a step, with the
// density there: where steps are long, or the sea ends before them, these are waves of another height.
void tellOtherWaves(std::string_view name, const FunctionPoints& spectrum, const WaveMesh& mesh,
                    const std::vector<float>& densities) {
  const std::vector<float>&w = spectrum.abscissae, &density = spectrum.ordinates;
  const float first = mesh.frequencies.front(), last = mesh.frequencies.back();
  // The mesh covers half a step more at both ends: 0.4, 0.5, 0.6 covers 0.35 to 0.65.
  const double half = mesh.step() / 2;
  const std::string range = generalText(first, 4) + " to " + generalText(last, 4) + " rad/s.";
  double all = 0, within = 0;
  for (std::size_t i = 1; i < w.size(); i++) {
    const double width = double(w[i]) - w[i - 1];
    const double from = std::max<double>(w[i - 1], first - half), to = std::min<double>(w[i], last + half);
    all += (double(density[i - 1]) + density[i]) / 2 * width;
    // The density is linear between two points, so its value in the middle of the covered part
    // times the length of that part is the exact area. Two points at the same frequency never get
    // here, which avoids a division by a width of 0.
    if (from < to)
      within += (to - from) * std::lerp(density[i - 1], density[i], (std::midpoint(from, to) - w[i - 1]) / width);
  }
  if (all - within > all / 3)
    remark(Severity::note,
           "More than a third of the energy of wave spectrum $ lies outside of the second order results, which "
           "reach from " +
               range,
           name);

  double taken = 0, invented = 0;
  for (std::size_t i = 0; i < densities.size(); i++) {
    taken += mesh.step() * densities[i];
    // Outside of the spectrum the caller took the density at its end, so this energy is not in the
    // sea at all.
    if (mesh.frequencies[i] < w.front() || mesh.frequencies[i] > w.back()) invented += mesh.step() * densities[i];
  }
  // New seas get the range of the results, and so lack half of the first and of the last step.
  const double cut = std::max(0.0, std::min(half, w.front() - first + half)) * densities.front() +
                     std::max(0.0, std::min(half, last - w.back() + half)) * densities.back();
  // A tenth of the covered energy may be lost or gained. The hundredth of the total keeps the note
  // away when hardly any energy is covered and a tenth of it would be next to nothing.
  const double little = std::max(within / 10, all / 100);
  if (taken >= within - little && taken <= within + cut + little) return;
  // The significant wave height is four times the root of the area: an area of 4 gives 8.
  const auto height = [](double m0) { return generalText(static_cast<float>(4 * std::sqrt(m0)), 3); };
  const std::string heights = height(taken) + " in place of " + height(within);
  // Chooses the cause to tell: energy from beyond the spectrum if it makes up more than half of
  // the difference, otherwise steps that are too coarse.
  if (invented > std::abs(taken - within) / 2)
    remark(Severity::note,
           "Second order results reach beyond wave spectrum $ and take its last density there, which makes a wave "
           "height of " +
               heights + ". It should end with a density near 0, or reach from " + range,
           name);
  else
    remark(Severity::note,
           "Second order results lie too far apart for wave spectrum $, which makes a wave height of " + heights +
               ". Run their analysis in smaller steps than " + generalText(static_cast<float>(mesh.step()), 2) +
               " rad/s.",
           name);
}

} // namespace

std::optional<std::vector<double>> waveAmplitudes(const SecondOrderSea& sea, const WaveMesh& mesh) {
  const DirectoryScope common(settingsDirectory());
  const auto spectrum = EFFNXY(sea.spectrum);
  if (!spectrum || spectrum->abscissae.empty()) return because({"Cannot find data for wave spectrum:", sea.spectrum});
  std::vector<float> densities;
  for (float frequency : mesh.frequencies) {
    // Both ends continue with a constant value, so a mesh wider than the spectrum still gets
    // densities. tellOtherWaves judges afterwards what that does to the sea.
    const TableValue density = TABINT("Constant", "Constant", spectrum->abscissae, spectrum->ordinates, frequency);
    densities.push_back(density.flag < 0 ? spectrum->ordinates[0] : density.y); // of a single point
  }
  tellOtherWaves(sea.spectrum, *spectrum, mesh, densities);

  // Without spreading each direction keeps the weight 1 and so the full spectrum. A long-crested
  // sea therefore needs a mesh with one direction, or its energy counts once for each.
  std::vector<float> weights(mesh.directions.size(), 1.0f);
  if (sea.spreading != "NONE") {
    // The lambda ends the life of hush right after the reading, so that it does not cover the
    // reason left below.
    const auto spreading = [&] {
      const Quiet hush(2);
      return readSpreading(sea.spreading);
    }();
    if (!spreading) return because({"Cannot find wave spreading function:", sea.spreading});
    std::vector<float> radians;
    for (float direction : mesh.directions) radians.push_back(radiansOf(direction));
    if (EFSPRW({spreading->power, spreading->points.abscissae, spreading->points.ordinates}, radians,
               radiansOf(sea.direction), radiansOf(DAGERC("TOLER DIR DEG")), weights) != 0)
      return std::nullopt;
  }

  std::vector<double> amplitudes;
  for (float weight : weights)
    for (float density : densities) amplitudes.push_back(std::sqrt(std::max(0.0, double(density) * weight)));
  return amplitudes;
}

// ---- The matrix ---------------------------------------------------------------------------------------------------

namespace {

// A transfer function for one pair of directions: the value of frequencies u and m at u + m * n. All 0 without a name.
using Values = std::vector<std::complex<float>>;

std::optional<Values> readValues(std::string_view name, float direction1, float direction2, float froude,
                                 const std::vector<float>& mesh) {
  const std::size_t n = mesh.size();
  Values values(n * n);
  if (name.empty()) return values;
  const auto data = RS2TDG(name, direction1, direction2, froude);
  if (!data) return {};
  const float tolerance = DAGERC("TOLERANCE FR");
  // Entries may come in any order, because each is placed by its frequencies: for n = 3, u = 2 and
  // m = 1 give place 5. Marking the places finds gaps that a mere count would miss when an entry
  // is there twice.
  std::vector<bool> filled(n * n);
  bool full = true;
  for (std::size_t i = 0; full && i < data->real.size(); i++) {
    const int u = EFFNDV(data->frequencies1[i], mesh, tolerance), m = EFFNDV(data->frequencies2[i], mesh, tolerance);
    full = u >= 0 && m >= 0;
    if (!full) break;
    const std::size_t place = static_cast<std::size_t>(u) + static_cast<std::size_t>(m) * n;
    values[place] = {data->real[i], data->imaginary[i]};
    filled[place] = true;
  }
  if (!full || std::ranges::count(filled, false) > 0)
    return because({"The set of frequencies does not form a", "full matrix for all directions."});
  return values;
}

// Whether each value is the one on the other side of the diagonal, or its conjugate.
bool isSymmetric(const Values& values, std::size_t n, bool conjugate) {
  for (std::size_t m = 0; m < n; m++)
    for (std::size_t u = 0; u < m; u++) {
      const std::complex<float> other = values[m + u * n];
      // The comparison is exact, without a tolerance. The diagonal is not visited; checkSymmetry
      // looks at it for the differences.
      if (values[u + m * n] != (conjugate ? std::conj(other) : other)) return false;
    }
  return true;
}

// Waves that come from one direction cannot know which of them is the first. False: leaves a reason.
bool checkSymmetry(const Values& sums, const Values& differences, std::size_t n) {
  if (!isSymmetric(sums, n, false)) {
    because({"A long crested sum frequency", "transfer function failed the", "check for symmetry."});
    return false;
  }
  if (!isSymmetric(differences, n, true)) {
    because({"A long crested difference frequency", "transfer function failed the", "check for conjugate symmetry."});
    return false;
  }
  for (std::size_t u = 0; u < n; u++) {
    if (differences[u + u * n].imag() == 0) continue;
    because({"A difference frequency", "transfer function failed the", "check for a real diagonal."});
    return false;
  }
  return true;
}

} // namespace

// Of the sea only the Froude number is read here. Its spectrum and spreading come in through the
// amplitudes, which must hold mesh.size() values from the same sea.
std::optional<HermitianMatrix> RS2DAT(ResponseMode mode, const SecondOrderSea& sea,
                                      const SecondOrderResponse& response, const WaveMesh& mesh,
                                      const std::vector<double>& amplitudes) {
  const std::vector<float>& w = mesh.frequencies;
  const std::size_t frequencies = w.size(), waves = mesh.size(), order = 2 * waves;
  HermitianMatrix matrix(order * order);
  // Each value is written together with its conjugate across the diagonal. This keeps the matrix
  // Hermitian and fills the lower left block, which is never addressed directly.
  const auto put = [&](std::size_t row, std::size_t column, Complex value) {
    matrix[column * order + row] = std::complex<float>(value);
    matrix[row * order + column] = std::complex<float>(std::conj(value));
  };
  for (std::size_t i = 0; i < mesh.directions.size(); i++) {
    // Only pairs with j >= i are read; the mirrored ones follow from symmetry, so a stored pair
    // 90-0 has no effect beside 0-90.
    for (std::size_t j = i; j < mesh.directions.size(); j++) {
      const float first = mesh.directions[i], second = mesh.directions[j];
      const auto sums = readValues(response.sum, first, second, sea.froude, w);
      // If the sums fail, the differences become empty too, and one test below covers both.
      const auto differences = sums ? readValues(response.difference, first, second, sea.froude, w) : sums;
      if (!differences || (i == j && !checkSymmetry(*sums, *differences, frequencies))) return {};
      for (std::size_t u = 0; u < frequencies; u++) {
        // For one direction with itself, m < u would repeat values that checkSymmetry has found to
        // agree. Two different directions need all combinations.
        for (std::size_t m = i == j ? u : 0; m < frequencies; m++) {
          // Places among the waves: with 2 frequencies, direction 1 and frequency 1 give 1 * 2 + 1
          // = 3.
          const std::size_t k = i * frequencies + u, l = j * frequencies + m;
          Complex sum((*sums)[u + m * frequencies]), difference((*differences)[u + m * frequencies]);
          // A change with time multiplies by i times the frequency of the response. Waves of 0.5
          // and 0.3 give 0.8i for the sum and 0.2i for the difference, and 0 on the diagonal of
          // the differences. The matrix stays Hermitian.
          if (mode == ResponseMode::derivative) {
            sum *= Complex(0, double(w[u]) + w[m]);
            difference *= Complex(0, double(w[u]) - w[m]);
          }
          const double energy = mesh.step() * amplitudes[k] * amplitudes[l];
          put(k, l, energy * difference);
          put(k + waves, l + waves, energy * std::conj(difference));
          put(k, l + waves, energy * sum);
          // The block of the sums is symmetric, not Hermitian, so its mirrored value goes in
          // without a conjugate.
          put(l, k + waves, energy * sum);
        }
      }
    }
  }
  return matrix;
}
