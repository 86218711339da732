// One more response variable in a model that has 500 or 4,500 of them, as 500 points with displacements, velocities and
// accelerations in three axes make them: it is stored, the lists of the dialog that creates the next one are filled,
// and it is deleted again. The counter "anew" is how many times longer it takes to read and sort the names of the model
// once, which each of these lists would need if it were not kept.

#include "application/commands/commands.h"
#include "application/data/tables.h"
#include "application/data/transfer_functions.h"
#include "envfatigue/functions.h"
#include "envfatigue/sorting.h"
#include "newdatabase.h"

#include <algorithm>
#include <benchmark/benchmark.h>
#include <chrono>

namespace {

void store(const std::string& name, const char* type = "RES-VAR") {
  RSTRCC(name, TransferFunctionControl{.type = type, .texts = {}});
  RSTRDP(name, 0, 0, {{0.5f, 1}, {1, 1}, {0, 0}});
}

void defineOneMore(benchmark::State& state) {
  for (std::int64_t i = TRC::table.size(); i < state.range(0); i++) store("R" + std::to_string(i));
  using Clock = std::chrono::steady_clock;
  std::chrono::duration<double> kept{}, anew{};
  for (auto _ : state) {
    auto start = Clock::now();
    store("NEW");
    for (const char* list : {"Cre+RVa+RCN+Fil", "Cre+RVa+RFN+Fil", "Cre+RVa+RSN+Fil"}) PCCREF(list);
    PCLSTF("Froude+Fil");
    TRC::table.erase(db::find(TRC::NAM, "NEW"));
    const std::chrono::duration<double> taken = Clock::now() - start;
    state.SetIterationTime(taken.count());
    kept += taken;

    start = Clock::now();
    std::vector<std::string> names;
    for (const db::Row row : db::sorted(TRC::NAM)) names.push_back(row.get(TRC::NAM));
    std::ranges::stable_sort(names, {}, [](const std::string& name) { return withNumberRight(name); });
    benchmark::DoNotOptimize(names);
    anew += Clock::now() - start;
  }
  state.counters["anew"] = anew / kept;
}
BENCHMARK(defineOneMore)->Arg(500)->Arg(4500)->UseManualTime()->Unit(benchmark::kMicrosecond);

} // namespace

int main(int argc, char** argv) {
  runOnNewDatabase(argc, argv, [] { store("HEAVE", "RIGID-MOTION"); });
}
