// The database beside SQLite on the same work: 20,000 to 1,000,000 records with an integer key and a text of 80
// characters are created, read back by key and half of them deleted, in a file that is saved once at the end. Keys
// come in order or in disorder.

#include "database/dbfile.h"
#include "database/directory.h"
#include "database/dynarray.h"
#include "database/names.h"
#include "database/rows.h"
#include "database/schema.h"
#include "database/store.h"
#include "platform/files.h"
#include "support/messages/messages.h"

#include <benchmark/benchmark.h>
#include <cstdio>
#include <filesystem>
#include <sqlite3.h>

namespace {

// The modulus has to be prime and larger than the largest number of records, 1,000,000. Then the
// numbers 1 to 1,000,000 times 611953 leave remainders that are all different and never 0, so no
// key occurs twice.
constexpr int prime = 1000003;

const std::string ourFile = temporaryFolder() + "/quarnelo-bench.mod";
const std::string sqliteFile = temporaryFolder() + "/quarnelo-bench.sqlite";

// In disorder the keys jump about but are the same in each run: 1 gives 611953, 2 gives 1223906 -
// 1000003 = 223903, 3 gives 835856. The product reaches about 6.1e11, which is why it is formed in
// 64 bits before the remainder is taken.
int keyAt(int i, bool ordered) { return ordered ? i : static_cast<int>(std::int64_t{611953} * i % prime); }

// These handles carry the names that openDatabase gives to DSTAB and DSFLD; a name changed in one
// place must be changed in the other.
const db::Table rows("ROW");
const db::Field<int> key("ROW.KEY");
const db::Field<std::string> text("ROW.TXT");
const db::Field<float> weight("ROW.WGT");

// Removing the file first lets each call begin with an empty database, so a benchmark can call
// this again and again. The schema is declared between DSDIRO and DSDIRU, and a result other than
// 0 ends the program instead of giving times of a broken database.
void openDatabase() {
  MSGINI();
  std::filesystem::remove(ourFile);
  DSINIT(10, 4, 4, 8, 5, 6, 6, largestMemory);
  int slots = 1;
  DirectoryShape shape{.words = largeDirectory};
  if (DSDBFO(1, JNEW, ourFile, slots) != 0 || DSDIRO(1, 1, JNEWRW, shape) != 0) std::abort();
  DEDIDT();
  DEDYDT();
  DSTAB("ROW", JINIT, "Rows");
  DSFLD("ROW.KEY", JIKEY, {.LBLCK = 1000}, "Key");
  DSFLD("ROW.TXT", JCVAF, {.LSFLD = 80}, "Text");
  DSFLD("ROW.WGT", JRVAR, {}, "Weight");
  if (DSDIRU(1, 1) != 0 || DEDCID() != 0) std::abort();
}

// The weight is not put here. The text has 25 characters in a field of 80, whereas the SQLite side
// fills it up with blanks itself.
void create(int records, bool ordered) {
  for (int i = 1; i <= records; i++) {
    db::Row row = rows.create();
    row.put(key, keyAt(i, ordered));
    row.put(text, "a record of the benchmark");
  }
}

void run(sqlite3* base, const char* command) {
  if (sqlite3_exec(base, command, nullptr, nullptr, nullptr) != SQLITE_OK) std::abort();
}

// Create, read and delete, with the time of each as a counter in milliseconds.
class Laps {
public:
  // The clock is read once and serves as the end of one lap and the start of the next, so no time
  // is lost between laps. The first lap counts from construction, so a Laps must be made after the
  // untimed preparation.
  void lap(double& sum) {
    auto now = std::chrono::steady_clock::now();
    sum += std::chrono::duration<double, std::milli>(now - last_).count();
    last_ = now;
  }

private:
  std::chrono::steady_clock::time_point last_ = std::chrono::steady_clock::now();
};

// The sums run over all iterations and become means here, so this has to be called after the loop:
// 390 ms of creating in 3 iterations give create_ms = 130.
void report(benchmark::State& state, double created, double found, double deleted, double saved) {
  double runs = static_cast<double>(state.iterations());
  state.counters["create_ms"] = created / runs;
  state.counters["find_ms"] = found / runs;
  state.counters["delete_ms"] = deleted / runs;
  state.counters["save_ms"] = saved / runs;
}

// The keys are found and deleted in the order in which they were created, because each loop asks
// keyAt for the same i.
void ours(benchmark::State& state) {
  int records = static_cast<int>(state.range(0));
  bool ordered = state.range(1) == 1;
  double created = 0, found = 0, deleted = 0, saved = 0;
  for (auto _ : state) {
    state.PauseTiming();
    openDatabase();
    state.ResumeTiming();
    Laps laps;
    create(records, ordered);
    laps.lap(created);
    std::size_t length = 0;
    // The lengths are summed and handed to DoNotOptimize so that the compiler can't drop the reads
    // as unused.
    for (int i = 1; i <= records; i++) length += db::find(key, keyAt(i, ordered)).get(text).size();
    benchmark::DoNotOptimize(length);
    laps.lap(found);
    // Steps of 2 take the records 1, 3, 5 and so on: 10,000 of 20,000.
    for (int i = 1; i <= records; i += 2) rows.erase(db::find(key, keyAt(i, ordered)));
    laps.lap(deleted);
    DSDBFS(0, 0);
    laps.lap(saved);
  }
  report(state, created, found, deleted, saved);
}

void sqlite(benchmark::State& state) {
  int records = static_cast<int>(state.range(0));
  bool ordered = state.range(1) == 1;
  double created = 0, found = 0, deleted = 0, saved = 0;
  for (auto _ : state) {
    state.PauseTiming();
    std::filesystem::remove(sqliteFile);
    sqlite3* base = nullptr;
    if (sqlite3_open(sqliteFile.c_str(), &base) != SQLITE_OK) std::abort();
    // BEGIN opens one transaction for the whole iteration. Without it SQLite would commit after
    // each single statement, and the comparison with a file saved once would no longer hold.
    run(base, "CREATE TABLE row (key INTEGER PRIMARY KEY, text TEXT, weight REAL); BEGIN");
    sqlite3_stmt *insert = nullptr, *select = nullptr, *remove = nullptr;
    sqlite3_prepare_v2(base, "INSERT INTO row VALUES (?, ?, 0)", -1, &insert, nullptr);
    sqlite3_prepare_v2(base, "SELECT text FROM row WHERE key = ?", -1, &select, nullptr);
    sqlite3_prepare_v2(base, "DELETE FROM row WHERE key = ?", -1, &remove, nullptr);
    std::string value = "a record of the benchmark";
    value.resize(80, ' ');
    state.ResumeTiming();
    Laps laps;
    for (int i = 1; i <= records; i++) {
      sqlite3_bind_int(insert, 1, keyAt(i, ordered));
      // SQLITE_STATIC makes SQLite keep the pointer instead of a copy, so value must stay alive
      // and unchanged while the statement uses it.
      sqlite3_bind_text(insert, 2, value.data(), 80, SQLITE_STATIC);
      sqlite3_step(insert);
      // A statement must be reset before it can be bound and stepped again.
      sqlite3_reset(insert);
    }
    laps.lap(created);
    std::size_t length = 0;
    for (int i = 1; i <= records; i++) {
      sqlite3_bind_int(select, 1, keyAt(i, ordered));
      if (sqlite3_step(select) == SQLITE_ROW)
        length += std::string(reinterpret_cast<const char*>(sqlite3_column_text(select, 0))).size();
      sqlite3_reset(select);
    }
    benchmark::DoNotOptimize(length);
    laps.lap(found);
    for (int i = 1; i <= records; i += 2) {
      sqlite3_bind_int(remove, 1, keyAt(i, ordered));
      sqlite3_step(remove);
      sqlite3_reset(remove);
    }
    laps.lap(deleted);
    run(base, "COMMIT");
    // Statements are finalized before the connection is closed; with one left over, sqlite3_close
    // would refuse and leave the file open. This lap holds the commit, the clean-up and the
    // closing together.
    for (sqlite3_stmt* each : {insert, select, remove}) sqlite3_finalize(each);
    sqlite3_close(base);
    laps.lap(saved);
  }
  report(state, created, found, deleted, saved);
}

// Four sizes in two orders make eight runs of each benchmark. The order of the lists matters:
// state.range(0) is the number of records and state.range(1) is 1 for ordered keys. Real time is
// used because waiting for the disk isn't processor time.
void sizes(benchmark::internal::Benchmark* benchmark) {
  benchmark->ArgsProduct({{20000, 100000, 300000, 1000000}, {1, 0}})->ArgNames({"records", "ordered"});
  benchmark->Unit(benchmark::kMillisecond)->UseRealTime();
}
BENCHMARK(ours)->Apply(sizes);
BENCHMARK(sqlite)->Apply(sizes);

void readValue(benchmark::State& state) {
  openDatabase();
  db::Row row = rows.create();
  for (auto _ : state) benchmark::DoNotOptimize(row.get(weight));
}
BENCHMARK(readValue);

void writeValue(benchmark::State& state) {
  openDatabase();
  db::Row row = rows.create();
  for (auto _ : state) row.put(weight, 1.5f);
}
BENCHMARK(writeValue);

void saveUnchanged(benchmark::State& state) {
  openDatabase();
  // This first save, outside the timing, takes up what openDatabase has changed, so the timed
  // saves find nothing new.
  saveDatabase();
  for (auto _ : state) saveDatabase();
}
BENCHMARK(saveUnchanged);

void saveOneChange(benchmark::State& state) {
  openDatabase();
  create(20000, true);
  db::Row row = *rows.begin();
  float value = 0;
  for (auto _ : state) {
    // Counting up gives the field a new number in each iteration, 0, 1, 2 and so on, so that there
    // is a change to save.
    row.put(weight, value++);
    saveDatabase();
  }
}
BENCHMARK(saveOneChange)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace

int main(int count, char** words) {
  benchmark::Initialize(&count, words);
  benchmark::RunSpecifiedBenchmarks();
  std::filesystem::remove(ourFile);
  std::filesystem::remove(ourFile + ".undo"); // the database is still open
  std::filesystem::remove(sqliteFile);
}
