/*
 * Computes mean, deviation, skewness and kurtosis of a response with first and second order parts,
 * and from them its extremes over a duration. CAL2MD settles a mesh of directions and frequencies,
 * then builds the first order vector and the second order matrix on it and sums over both. They
 * share one order of elements: frequencies within directions, then the conjugates of them all.
 * SecondOrderSums::moments() turns the sums into the moments that EXT2ST needs. A step that fails
 * gives its reason through because(), and CAL2MD adds the closing warning.
 */
#include "application/statistics/secondorder.h"

#include "application/data/results.h"
#include "database/settings.h"
#include "envfatigue/sorting.h"
#include "support/messages/messages.h"
#include "support/numerics/linear.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>
#include <new>
#include <numeric>

namespace {

using Complex = std::complex<double>;

std::string degreesText(float direction) { return REATXT(direction, "Left", "(F7.2)"); }

// ---- Meshes -------------------------------------------------------------------------------------------------------

bool isEquidistant(std::span<const float> values, float tolerance) {
  // Each step is compared with the first one, so steps that grow slowly do not pass. Fewer than
  // three values are equidistant in any case.
  for (std::size_t i = 2; i < values.size(); i++)
    if (!within(values[1] - values[0], values[i] - values[i - 1], tolerance)) return false;
  return true;
}

// The directions from 90 degrees below to 90 degrees above the main one; in a long-crested sea the main one alone.
std::optional<std::vector<float>> relevantDirections(std::string_view name, const SecondOrderSea& sea) {
  const float tolerance = DAGERC("TOLER DIR DEG");
  const auto stored = RS2DIR(name, sea.froude);
  if (!stored) return {};
  if (stored->empty()) {
    because({"There is no direction stored for", name});
    const std::string speeds = otherSpeeds(name, sea.froude);
    return speeds.empty() ? std::nullopt : because({"It is", speeds});
  }
  if (!isEquidistant(*stored, tolerance)) return because({"The set of directions for", name, "is not equidistant."});
  const int found = EFFNDV(sea.direction, *stored, tolerance);
  if (found < 0) return because({"The main direction", degreesText(sea.direction), "is not stored with", name});
  const auto main = stored->begin() + found;
  if (sea.spreading == "NONE") return std::vector{*main};
  // With directions 0, 30, ... 330 and a main one of 90, the first is 0 and the reach 3 places,
  // which gives the seven from 0 to 180. As the steps are equal, as many places above the main
  // direction span the other 90 degrees. A reach of 0 means that none lies 90 degrees below.
  const auto first =
      std::find_if(stored->begin(), main, [&](float each) { return within(sea.direction - each, 90, tolerance); });
  const auto reach = main - first;
  if (reach == 0 || stored->end() - main <= reach)
    return because({"The directions stored with", name, "do not span 180 degrees around the main",
                    "direction:", degreesText(sea.direction)});
  return std::vector(first, main + reach + 1);
}

std::optional<WaveMesh> readMesh(std::string_view name, const SecondOrderSea& sea) {
  auto directions = relevantDirections(name, sea);
  if (!directions) return {};
  auto frequencies = RS2FRQ(name, sea.direction, sea.froude);
  if (!frequencies) return {};
  // The sums use a single step, mesh.step(), for the whole mesh.
  if (!isEquidistant(*frequencies, DAGERC("TOLERANCE FR")))
    return because({"The set of frequencies for", name, "is not equidistant."});
  return WaveMesh{std::move(*directions), std::move(*frequencies)};
}

// That of both transfer functions.
std::optional<WaveMesh> readMesh(const SecondOrderResponse& response, const SecondOrderSea& sea) {
  const std::string &sum = response.sum, &difference = response.difference;
  // One of the two names may be empty, and the mesh is then that of the other. With both, the
  // meshes must agree, as one set of indices serves both functions.
  if (sum.empty()) return readMesh(difference, sea);
  auto mesh = readMesh(sum, sea);
  if (!mesh || difference.empty()) return mesh;
  const auto other = readMesh(difference, sea);
  if (!other) return {};
  const auto differ = [&](std::string_view what, std::string_view how) {
    return because({what, sum, "and", difference, how});
  };
  if (mesh->frequencies.size() != other->frequencies.size())
    return differ("The frequency meshes for", "contain different numbers of frequencies.");
  if (!sameValues(mesh->frequencies, other->frequencies, DAGERC("TOLERANCE FR")))
    return differ("The frequency meshes for", "are not the same.");
  if (mesh->directions.size() != other->directions.size())
    return differ("The relevant direction meshes for", "contain different numbers of directions.");
  if (!sameValues(mesh->directions, other->directions, DAGERC("TOLER DIR DEG")))
    return differ("The relevant direction meshes for", "are not the same.");
  return mesh;
}

// ---- The first order response -------------------------------------------------------------------------------------

// As a vector to the quadratic form: its part in an eigenvector v is the modulus of its product with v.
std::optional<std::vector<Complex>> readFirstOrder(std::string_view name, ResponseMode mode,
                                                   const SecondOrderSea& sea, const WaveMesh& mesh,
                                                   std::span<const double> amplitudes) {
  const std::size_t frequencies = mesh.frequencies.size(), waves = mesh.size();
  std::vector<Complex> vector(2 * waves);
  for (std::size_t i = 0; i < mesh.directions.size(); i++) {
    const auto function = storedTransferFunction(name, mesh.directions[i], sea.froude);
    if (!function)
      return because({"First order transfer function", name, "not found for wave direction",
                      degreesText(sea.direction), "and Froude number", degreesText(sea.froude)});
    if (function->frequencies.size() < frequencies)
      return because({"The number of frequencies in the mesh for", "the first order transfer function", name,
                      "is different from that for the second", "order transfer function."});
    for (std::size_t u = 0; u < frequencies; u++) {
      // The first order may be known for more frequencies.
      const int place = EFFNDV(mesh.frequencies[u], function->frequencies, DAGERC("TOLERANCE FR"));
      if (place < 0)
        return because(
            {"The frequency meshes for", name, "and the second order transfer", "function are not the same."});
      // With 7 directions of 10 frequencies there are 70 waves: direction 2 and frequency 3 are at
      // 2 * 10 + 3 = 23, and the conjugate is at 93.
      const std::size_t k = i * frequencies + u;
      Complex value(function->real[static_cast<std::size_t>(place)],
                    function->imaginary[static_cast<std::size_t>(place)]);
      // The derivative of a harmonic with frequency w is i w times the harmonic.
      if (mode == ResponseMode::derivative) value *= Complex(0, mesh.frequencies[u]);
      // A real wave is the sum of two conjugate halves, hence the division by 2 and the second
      // element.
      vector[k] = std::sqrt(2 * mesh.step()) * amplitudes[k] * value / 2.0;
      vector[k + waves] = std::conj(vector[k]);
    }
  }
  return vector;
}

// The matrix is stored by columns and must have as many rows as the vector has elements.
std::vector<Complex> product(const HermitianMatrix& matrix, std::span<const Complex> vector) {
  std::vector<Complex> result(vector.size());
  for (std::size_t column = 0; column < vector.size(); column++)
    for (std::size_t row = 0; row < vector.size(); row++)
      result[row] += Complex(matrix[column * vector.size() + row]) * vector[column];
  return result;
}

// ---- Sums ---------------------------------------------------------------------------------------------------------

std::optional<SecondOrderSums> calculate(ResponseMode mode, const SecondOrderSea& sea,
                                         const SecondOrderResponse& response) {
  const auto mesh = readMesh(response, sea);
  const auto amplitudes = mesh ? waveAmplitudes(sea, *mesh) : std::nullopt;
  if (!amplitudes) return {};
  SecondOrderSums sums;
  std::vector<Complex> firstOrder;
  if (!response.firstOrder.empty()) {
    auto read = readFirstOrder(response.firstOrder, mode, sea, *mesh, *amplitudes);
    if (!read) return {};
    firstOrder = std::move(*read);
  }
  auto matrix = RS2DAT(mode, sea, response, *mesh, *amplitudes);
  if (!matrix) return {};

  // The sums with g need no eigenvectors: sum l^n g^2 = c* Q^n c for the vector c and the matrix Q.
  if (!firstOrder.empty()) {
    const std::vector<Complex> turned = product(*matrix, firstOrder);
    for (std::size_t i = 0; i < firstOrder.size(); i++) {
      // With c for the vector, these are the squares of c, the real number c* Q c and the squares
      // of Q c, which equal c* Q^2 c because Q is Hermitian. The factors 6 and 48 are those of the
      // third and fourth cumulants.
      sums.gg += std::norm(firstOrder[i]);
      sums.lgg6 += 6 * (std::conj(firstOrder[i]) * turned[i]).real();
      sums.llgg48 += 48 * std::norm(turned[i]);
    }
  }
  // Nor do those of l and l^2: they are the sums of the diagonal and of all squares.
  const std::size_t order = 2 * mesh->size();
  for (std::size_t i = 0; i < order; i++) sums.l += (*matrix)[i * order + i].real();
  for (const std::complex<float>& each : *matrix) sums.ll2 += 2 * std::norm(Complex(each));
  // The derivative does without the sums of l^3 and l^4, and so without the costly eigenvalues.
  // The sums above must stay ahead of CHEEV, as the LAPACK routine of that name overwrites its
  // matrix.
  if (mode == ResponseMode::derivative) return sums;

  const std::vector<float> eigenvalues = CHEEV(*matrix, static_cast<int>(order));
  if (eigenvalues.empty()) return because({"Caluclation of eigenvalues failed."});
  double squares = 0;
  for (double l : eigenvalues) {
    squares += 2 * l * l;
    sums.lll8 += 8 * l * l * l;
    sums.llll48 += 48 * l * l * l * l;
  }
  // The squares of the eigenvalues must add up to those of the elements. For a sum of 50, a
  // difference above 0.05 gives a warning, but the results are still returned.
  const double check = std::abs(squares - sums.ll2);
  if (check > 0.001 * sums.ll2)
    message(Severity::warning, "WARNING: Eigenvalue check failed. Check value =", static_cast<float>(check));
  return sums;
}

} // namespace

// The cumulants are divided by powers of the deviation, so the variance must be above 0. The 3
// turns excess into kurtosis, which is 3 for a Gaussian response. A single eigenvalue l > 0
// without a first order, with variance 2 l^2, gives a skewness of 8 / 2^1.5 = 2.83 and a kurtosis
// of 48 / 4 + 3 = 15.
FourMoments SecondOrderSums::moments() const {
  const double deviation = std::sqrt(variance());
  return {l, deviation, (lgg6 + lll8) / std::pow(deviation, 3), (llgg48 + llll48) / std::pow(deviation, 4) + 3};
}

// The matrix grows with the square of twice the number of waves: 7 directions of 50 frequencies
// need 700 * 700 elements. Running out of memory is therefore reported like other failures.
std::optional<SecondOrderSums> CAL2MD(ResponseMode mode, const SecondOrderSea& sea,
                                      const SecondOrderResponse& response) {
  try {
    if (auto sums = calculate(mode, sea, response)) return sums;
  } catch (const std::bad_alloc&) {
    because({"Not enough memory."});
  }
  message(Severity::warning, "Cannot calculate moments in second order statistics");
  return {};
}

Extremes EXT2ST(double probability, const FourMoments& moments, double duration, double meanPeriod) {
  if (!(probability > 0 && probability < 1)) return {};
  // The largest of so many Gaussian maxima.
  const double cycles = duration / (-std::log1p(-probability) * meanPeriod);
  // Below one cycle the logarithm would be negative and have no root.
  if (!(cycles >= 1)) return {};
  const double u = std::sqrt(2 * std::log(cycles));
  // The second model is preferred, and the first serves where the second has no coefficients for
  // these moments. Without either there are no extremes.
  for (SofteningModel model : {SofteningModel::second, SofteningModel::first})
    if (HERCOF(moments, model)) return {HERTRF(moments, model, -u), HERTRF(moments, model, u)};
  return {};
}
