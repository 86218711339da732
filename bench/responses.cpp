// 1,000 response spectra of 201 frequencies each: one variable in 100 seas from 10 directions, computed and stored as
// the command Create Response Spectrum does. The counter "database" is the share of that time that storing takes,
// measured by storing the same results once more without computing them.

#include "application/data/transfer_functions.h"
#include "application/statistics/responsespectra.h"
#include "application/statistics/spectrumtypes.h"
#include "database/settings.h"
#include "newdatabase.h"
#include "support/messages/messages.h"

#include <benchmark/benchmark.h>
#include <chrono>

namespace {

constexpr int seas = 100;
constexpr int directions = 10;
constexpr int results = seas * directions;
const int noNumbers = 0;

// Filled by prepare with the names of the seas and the directions, and then used unchanged in each
// iteration.
SeaSelection selection;

void prepare() {
  const SpectrumGrid grid = spectrumGrid(1);
  for (int i = 0; i < seas; i++) {
    const std::string name = "PM" + std::to_string(i + 1);
    // All seas have the height 1; their periods run from 4 to 13.9 in steps of 0.1.
    const ComputedSpectrum sea = piersonMoskowitz(grid, 1, 4 + 0.1f * static_cast<float>(i));
    EFFUCD(name, {std::string(storedType(sea.type)), spectrumTexts(""), sea.parameters});
    EFFNXA(name, grid.frequencies, sea.ordinates);
    selection.spectra.push_back(name);
  }
  RSTRCC("HEAVE", TransferFunctionControl{.type = "RES-VAR", .texts = {}});
  // A response of 1 without an imaginary part leaves the sea's ordinates as they are.
  const std::vector<float> ones(grid.frequencies.size(), 1.0f), zeros(grid.frequencies.size());
  for (int i = 0; i < directions; i++) {
    selection.directions.push_back(20.0f * static_cast<float>(i));
    RSTRDP("HEAVE", selection.directions.back(), 0, {grid.frequencies, ones, zeros});
  }
}

// Deletes the 1,000 results and sets their highest number back to 0, so that the next iteration
// can number from 1 again. The loops here rely on the names for 1 to 1,000.
void forgetResults() {
  for (int i = 1; i <= results; i++) FUN::table.erase(db::find(FUN::NAM, *RGENAM(ResultKind::spectrum, i)));
  DAPUIA("MAX_RE_SPEC", std::span(&noNumbers, 1));
}

void createAndStore(benchmark::State& state) {
  Quiet hush(2);
  using Clock = std::chrono::steady_clock;
  std::chrono::duration<double> whole{}, storing{};
  for (auto _ : state) {
    auto start = Clock::now();
    if (!RSCRSP("HEAVE", "", selection)) state.SkipWithError("no results");
    const std::chrono::duration<double> taken = Clock::now() - start;
    whole += taken;
    // Only this time counts for the benchmark; storing again and deleting are left out of it.
    state.SetIterationTime(taken.count());

    // The last result is copied before all are deleted, and serves as the content of each of the
    // 1,000 that are stored again. They need the same space, as all have the same frequencies.
    const FunctionControl control = *EFFUCD(*RGENAM(ResultKind::spectrum, results));
    const FunctionPoints points = *EFFNXY(*RGENAM(ResultKind::spectrum, results));
    forgetResults();
    start = Clock::now();
    for (int i = 1; i <= results; i++) {
      const std::string name = *RGENAM(ResultKind::spectrum, i);
      EFFUCD(name, control);
      EFFNXA(name, points.abscissae, points.ordinates);
    }
    storing += Clock::now() - start;
    forgetResults();
  }
  // Both sums cover the same iterations, so their quotient is the share: 0.2 s of storing in 1 s
  // gives 0.2.
  state.counters["database"] = storing / whole;
  state.SetItemsProcessed(state.iterations() * results);
}
BENCHMARK(createAndStore)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv) { runOnNewDatabase(argc, argv, prepare); }
