// The results file beside SQLite on the same work: 200,000 records of 12 words (a result for each of 100 combinations
// of 2,000 panels) are written to a new file, which is closed, opened again and read record by record in disorder.

#include "resultfile/resultfile.h"
#include "platform/files.h"

#include <benchmark/benchmark.h>
#include <cstdlib>
#include <filesystem>
#include <sqlite3.h>

namespace {

constexpr int panels = 2000;
constexpr int combinations = 100;
constexpr int records = panels * combinations;
// Multiples of the stride, modulo 200,000, visit each place exactly once: 0, 77773, 155546, then
// 233319 - 200000 = 33319. The product grows to about 1.6e10, hence 64 bits.
constexpr std::int64_t stride = 77773; // has no factor in common with the number of records

const std::string ourFile = temporaryFolder() + "/quarnelo-bench.toq";
const std::string sqliteFile = temporaryFolder() + "/quarnelo-bench-results.sqlite";

// The first word holds the number of words, 12, and the next two the panel and the combination by
// which GRES73 asks for the record. The other nine are filling.
Record recordOf(int panel, int combination) {
  Record words(12, 1.5f);
  words[0] = 12.0f;
  words[1] = static_cast<float>(panel);
  words[2] = static_cast<float>(combination);
  return words;
}

// The calls under test stand inside the condition, so it must be evaluated in each build.
void require(bool condition) {
  if (!condition) std::abort();
}

void ourRecords(benchmark::State& state) {
  for (auto _ : state) {
    // The old file is removed first, so each iteration writes a new one.
    std::filesystem::remove(ourFile);
    require(OPEN73(ourFile, "NEW") != ResultFile::error);
    PTAB73("W1PANEL", 2);
    for (int panel = 1; panel <= panels; panel++)
      for (int combination = 1; combination <= combinations; combination++)
        require(PRES73("W1PANEL", recordOf(panel, combination)) == 0);
    require(CLOS73() == 0);

    require(OPEN73(ourFile, "READ") == ResultFile::results && CSEL73() == 0);
    Record words;
    for (std::int64_t i = 0; i < records; i++) {
      // The place is split into the two keys: 77773 gives panel 777 + 1 = 778 and combination 73 +
      // 1 = 74. As each place occurs once, each record written is read once.
      auto place = static_cast<int>(i * stride % records);
      require(GRES73("W1PANEL", {place / combinations + 1, place % combinations + 1}, words) == 0);
      benchmark::DoNotOptimize(words.data());
    }
    CLOS73();
  }
  // An item is one record written and read again, here as in sqliteRecords, so the two rates can
  // be compared.
  state.SetItemsProcessed(state.iterations() * records);
  std::filesystem::remove(ourFile);
}
BENCHMARK(ourRecords)->Unit(benchmark::kMillisecond);

void run(sqlite3* base, const char* command) {
  require(sqlite3_exec(base, command, nullptr, nullptr, nullptr) == SQLITE_OK);
}

void sqliteRecords(benchmark::State& state) {
  for (auto _ : state) {
    std::filesystem::remove(sqliteFile);
    sqlite3* base = nullptr;
    require(sqlite3_open(sqliteFile.c_str(), &base) == SQLITE_OK);
    run(base, "PRAGMA synchronous=OFF; PRAGMA journal_mode=OFF; BEGIN;"
              "CREATE TABLE panel (a INTEGER, b INTEGER, words BLOB, PRIMARY KEY (a, b)) WITHOUT ROWID");
    sqlite3_stmt* insert = nullptr;
    sqlite3_prepare_v2(base, "INSERT INTO panel VALUES (?, ?, ?)", -1, &insert, nullptr);
    for (int panel = 1; panel <= panels; panel++)
      for (int combination = 1; combination <= combinations; combination++) {
        Record words = recordOf(panel, combination);
        sqlite3_bind_int(insert, 1, panel);
        sqlite3_bind_int(insert, 2, combination);
        // The length is in bytes, not words. SQLite keeps only the pointer, and words lives until
        // the statement has been stepped and reset.
        sqlite3_bind_blob(insert, 3, words.data(), static_cast<int>(words.size() * sizeof words[0]), SQLITE_STATIC);
        require(sqlite3_step(insert) == SQLITE_DONE);
        sqlite3_reset(insert);
      }
    sqlite3_finalize(insert);
    run(base, "COMMIT");
    // Closing drops SQLite's own page cache, so the reading starts without it.
    sqlite3_close(base);

    require(sqlite3_open(sqliteFile.c_str(), &base) == SQLITE_OK);
    // One transaction around the reads saves taking and releasing the file lock for each of them.
    run(base, "BEGIN");
    sqlite3_stmt* find = nullptr;
    sqlite3_prepare_v2(base, "SELECT words FROM panel WHERE a = ? AND b = ?", -1, &find, nullptr);
    for (std::int64_t i = 0; i < records; i++) {
      auto place = static_cast<int>(i * stride % records);
      sqlite3_bind_int(find, 1, place / combinations + 1);
      sqlite3_bind_int(find, 2, place % combinations + 1);
      require(sqlite3_step(find) == SQLITE_ROW);
      // The pointer to the blob is valid only until the statement is reset, so it is used before
      // that.
      benchmark::DoNotOptimize(sqlite3_column_blob(find, 0));
      sqlite3_reset(find);
    }
    // The statement must go before the connection, or sqlite3_close would refuse and the file
    // would stay open into the next iteration.
    sqlite3_finalize(find);
    sqlite3_close(base);
  }
  state.SetItemsProcessed(state.iterations() * records);
  std::filesystem::remove(sqliteFile);
}
BENCHMARK(sqliteRecords)->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();
