/*
 * Creates response spectra and co-spectra for each combination of speed, sea and main direction.
 * CRERSP collects the choices of the dialog and calls RSCRSP, once for each variable or once for a
 * pair. RSCRSP reads variables and seas, then lets a single Response object work out one
 * combination after the other and stores each result at once. Response reuses its buffers, so its
 * ordinates must be stored before the next combination is computed.
 */
#include "application/statistics/responsespectra.h"

#include "application/statistics/headings.h"
#include "application/statistics/labels.h"
#include "application/statistics/newresults.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "envfatigue/response.h"
#include "environment/actions.h"
#include "support/messages/remarks.h"

#include <algorithm>
#include <array>
#include <optional>
#include <utility>

namespace {

// ---- One spectrum -------------------------------------------------------------------------------------------------

// The response of one variable, or of two, to one sea with one main direction.
class Response {
public:
  // Keeps references to the variables without copying them, so both must outlive this object. The
  // second is null for an ordinary spectrum.
  Response(const ResponseVariable& variable, const ResponseVariable* second) : variable_(variable), second_(second) {}

  // Nothing when a transfer function is missing.
  std::optional<std::vector<float>> compute(const StoredSea& sea, std::size_t froude, const MainDirection& main) {
    // These tests come before any state is reset, so after an empty answer ordinates() still shows
    // the spectrum before.
    if (!variable_.isKnown(froude, main)) return {};
    if (second_ && !second_->isKnown(froude, main)) return {};
    sum_ = {};
    covariance_ = {};
    beyond_ = {};
    ordinates_.assign(sea.frequencies.size(), 0.0f);
    main.forEach([&](std::size_t direction, float weight) { add(sea, froude, direction, weight); });
    // Without weights there is one direction, whose own moments are taken over complete. With
    // weights, height, period and bandwidth cannot be added up like moments, so they are derived
    // anew from the sums. A co-spectrum reads none of this.
    if (main.weights.empty())
      sum_ = moments_;
    else
      deriveWithoutM4(sum_, sea.least);
    tellBeyond(variable_, froude, main, second_ ? covariance_.m01 : sum_.m0, beyond_[0]);
    if (second_) tellBeyond(*second_, froude, main, covariance_.m02, beyond_[1]);

    const auto real = [](double value) { return static_cast<float>(value); };
    const auto count = static_cast<float>(points_);
    const float speed = variable_.froudeNumbers[froude];
    // Looks at the second variable without a test for null, so it may only be called for a
    // co-spectrum.
    const auto isTrace = [&] { return variable_.isTrace(froude, main) || second_->isTrace(froude, main); };
    if (second_)
      return std::vector{count,
                         real(covariance_.m012),
                         real(covariance_.isSmall() && isTrace() ? 0 : covariance_.correlation(sea.least)),
                         real(covariance_.m01),
                         real(covariance_.m02),
                         0.0f,
                         0.0f,
                         0.0f,
                         second_->depth,
                         speed};
    return std::vector{count,
                       real(sum_.m0),
                       real(sum_.m1),
                       real(sum_.m2),
                       real(sum_.m4),
                       real(sum_.significant),
                       real(sum_.period),
                       real(sum_.bandwidth),
                       variable_.depth,
                       speed};
  }

  std::span<const float> ordinates() const { return ordinates_; }

private:
  void add(const StoredSea& stored, std::size_t froude, std::size_t direction, float weight) {
    const Sea sea = stored.from(direction);
    const DirectionResponse& response = variable_.response(froude, direction);
    // The buffer follows the frequencies of the sea from this direction, which can differ from the
    // stored ones. The moments or the covariance call below fills it.
    one_.resize(sea.frequencies.size());
    addWeighted(beyond_[0], weight, response.beyond(sea));
    if (second_) addWeighted(beyond_[1], weight, second_->response(froude, direction).beyond(sea));
    if (second_) {
      const Covariance each = response.covariance(second_->response(froude, direction), sea, one_);
      // Variances and covariance are linear in the energy, so they add up with the weights. The
      // correlation is not, and compute takes it from the sums.
      covariance_.m012 += weight * each.m012;
      covariance_.m01 += weight * each.m01;
      covariance_.m02 += weight * each.m02;
    } else {
      moments_ = response.moments(sea, one_);
      addWeighted(sum_, weight, moments_);
    }
    points_ = sea.gamma ? response.frequencies().size() : ordinates_.size();
    // All directions are added at the stored frequencies of the sea. Ordinates found at others are
    // brought there first; otherwise the sum below would mix frequencies, or run past the end of a
    // shorter list. The moments above were taken before this step and do not suffer from it.
    if (!std::ranges::equal(sea.frequencies, stored.frequencies)) {
      std::vector<float> resampled(stored.frequencies.size());
      EFINTL(sea.frequencies, one_, stored.frequencies, resampled);
      one_ = std::move(resampled);
    }
    // Weights of 0.25 and 0.75 on ordinates of 4 and 8 give 7.
    for (std::size_t i = 0; i < ordinates_.size(); i++) ordinates_[i] += weight * one_[i];
  }

  const ResponseVariable& variable_;
  const ResponseVariable* second_;
  SpectralMoments moments_, sum_; // of the last direction, and of all
  Covariance covariance_;
  std::array<Beyond, 2> beyond_; // of both variables
  std::size_t points_ = 0;
  std::vector<float> ordinates_, one_;
};

// ---- Checks -------------------------------------------------------------------------------------------------------

bool isDrift(const ResponseVariable& variable, Severity severity) {
  if (variable.drift()) remark(severity, "Cannot create response spectrum for drift forces: $", variable.name);
  return variable.drift();
}

// Response uses the places of a direction and a speed in the first variable for the second one
// too, so both lists must agree within the tolerances.
bool samePairs(const ResponseVariable& first, const ResponseVariable& second) {
  if (sameValues(first.directions, second.directions, DAGERC("TOLER DIR DEG")) &&
      sameValues(first.froudeNumbers, second.froudeNumbers, DAGERC("TOLER FROUDE")))
    return true;
  message(Severity::warning,
          "Directions and Froude numbers must be\nidentical for the two response variables.\n"
          "Cannot create response co-spectrum from\n$$$$$$$$ and $$$$$$$$",
          first.name, second.name);
  return false;
}

} // namespace

bool RSCRSP(std::string_view name, std::string_view secondName, const SeaSelection& selection) {
  const auto variable = readVariable(name);
  if (!variable) return false;
  // A drift variable counts as dealt with once the remark is made. The answer is true, and no
  // spectrum is made.
  if (isDrift(*variable, secondName.empty() ? GlLeftOut({"ResNam"}) : Severity::warning)) return true;
  std::optional<ResponseVariable> second;
  if (!secondName.empty()) {
    second = readVariable(secondName);
    if (!second) return false;
    if (isDrift(*second, Severity::warning)) return true;
    if (!samePairs(*variable, *second)) return false;
  }

  const std::vector<MainDirection> directions = mainDirections(*variable, selection.directions, selection.spreading);
  std::vector<StoredSea> seas;
  for (const std::string& each : selection.spectra)
    if (auto sea = readSea(each, &*variable)) seas.push_back(std::move(*sea));
  std::vector<float> shares(variable->directions.size()); // of the circle, for directional spectra
  directionShares(variable->directions, shares);

  NewResults results(second ? ResultKind::crossSpectrum : ResultKind::spectrum,
                     second ? "Created response co spectrum" : "Created response spectrum");
  Response response(*variable, second ? &*second : nullptr);
  for (std::size_t froude = 0; froude < variable->froudeNumbers.size(); froude++) {
    for (const StoredSea& sea : seas) {
      for (const MainDirection& direction : directions) {
        const MainDirection main =
            sea.directional ? MainDirection{direction.degrees, direction.place, shares} : direction;
        const auto parameters = response.compute(sea, froude, main);
        // A combination without transfer functions is skipped and is no failure, unlike a result
        // that cannot be stored.
        if (!parameters) continue;
        const std::string label = RSCLAB({.variable = name,
                                          .secondVariable = secondName,
                                          .direction = direction.degrees,
                                          .froude = results.inLabel(variable->froudeNumbers[froude]),
                                          .spectrum = sea.name,
                                          .spreading = selection.spreading.name});
        const FunctionControl control{second ? "RES-SPC-CROSS" : "RES-SPC-AUTO",
                                      {label, "Angular Frequency (rad/s)", "Energy density ((l**2)*s)"},
                                      *parameters};
        if (!results.store(control, sea.frequencies, response.ordinates())) return false;
      }
    }
  }
  return true;
}

GlCbkStatus CRERSP(GlActionText action) {
  auto directions = selectedDirections();
  if (!directions) return GlCbkStop;
  auto spectra = XSGTVC("WavSpc", mostSelected, functionNameWidth);
  if (spectra.value.empty()) {
    message(Severity::warning, "No wave spectra selected.");
    return GlCbkStop;
  }
  auto spreading = selectedSpreading();
  if (!spreading) return GlCbkStop;
  // The selections are moved into one object, so from here on they may be read only through seas.
  const SeaSelection seas{std::move(*directions), std::move(spectra.value), std::move(*spreading)};
  if (action.find("RCS") == action.npos) {
    const auto names = selectedVariables();
    // Tested for all chosen variables together, before the first spectrum is made.
    if (!names || !hasNumbers(ResultKind::spectrum, *names, seas, seas.spectra.size())) return GlCbkStop;
    return forEachVariable([&](const std::string& name) { return RSCRSP(name, "", seas); });
  }
  const auto first = XSGTXT("Resp1", functionNameWidth), second = XSGTXT("Resp2", functionNameWidth);
  // The first variable is enough for this test, since RSCRSP accepts a second one only with the
  // same directions and speeds.
  if (first && !hasNumbers(ResultKind::crossSpectrum, {first.value}, seas, seas.spectra.size())) return GlCbkStop;
  // An empty name for either variable stops here, before RSCRSP could take a missing second name
  // as a wish for an ordinary spectrum.
  return first && second && RSCRSP(first.value, second.value, seas) ? GlCbkDone : GlCbkStop;
}
