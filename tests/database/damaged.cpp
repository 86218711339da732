// Wrong words in records, as a failing disc leaves them, and commands that the database has no room for.

#include "fixture.h"

#include "database/block.h"
#include "support/messages/remarks.h"
#include "tools/texts.h"
#include "tools/told.h"

#include <bit>

namespace {

const db::Table rows("ROW");
const db::Field<int> key("ROW.KEY");
const db::Field<std::vector<int>> numbers("ROW.NUM");
const db::Field<std::vector<std::string>> names("ROW.NAM");
const db::Field<std::vector<float>> parameters("ROW.PAR");

void declare() {
  DSTAB("ROW", JINIT, "Rows");
  DSFLD("ROW.KEY", JIKEY, {.LBLCK = 100}, "Key");
  DEDYFD("ROW.NUM", JIARD, "Numbers");
  DEDYFD("ROW.NAM", JCARD, "Names");
  DSFLD("ROW.PAR", JRARV, {}, "Parameters");
}

// Reaches a raw word of a field in the live area, counted from the field's start, and hands it out
// by reference, so the tests can write past the typed put and get.
std::int32_t& wordOf(db::Row row, const db::Name& field, int place) {
  return ds::liveArea(row.address())[ds::field(field.meaning().field).position() + place];
}

TEST_F(Database, DamagedValuesAreToldAndReadAsEmpty) {
  ASSERT_EQ(open(JNEW, declare), 0);
  db::Row row = rows.create({{parameters, 3}});
  row.put(numbers, {1, 2, 3});
  row.put(names, std::vector<std::string>{"PM", "JONSWAP"});
  row.put(parameters, {1.0f, 2.0f});
  // The words at places 0 to 2 of the parameters are read as floats, so the oversized number is
  // planted as the bit pattern of 1e9f and not as an integer.
  const std::int32_t tooMany = std::bit_cast<std::int32_t>(1e9f);
  // A case gives the field, the word's offset from its start and the value planted there.
  // {numbers, 4, 4} makes the count claim four numbers where three are stored, {names, 4, 3} three
  // names where there are two.
  struct {
    const db::Name& field;
    int place;
    std::int32_t value;
  } const cases[] = {
      // kind, first piece, table, field, count
      {numbers, 0, 0},
      {numbers, 0, JCARD},
      {numbers, 1, row.address()},
      {numbers, 2, 0},
      {numbers, 3, 2139095040},
      {numbers, 4, -1},
      {numbers, 4, 4},
      {numbers, 4, JMXINT},
      {names, 1, JNOADR},
      {names, 4, 3},
      {names, 4, 1 << 20},
      // room, values, distance
      {parameters, 0, tooMany},
      {parameters, 1, tooMany},
      {parameters, 2, tooMany},
  };
  // The old word goes back after one read, so a case does not inherit the damage of the one before
  // it.
  for (const auto& each : cases) {
    std::int32_t before = wordOf(row, each.field, each.place);
    wordOf(row, each.field, each.place) = each.value;
    std::string text = told([&] {
      // The cases refer to the field objects themselves, so comparing addresses tells which of the
      // three types to read.
      std::size_t found = &each.field == &numbers ? row.get(numbers).size()
                          : &each.field == &names ? row.get(names).size()
                                                  : row.get(parameters).size();
      EXPECT_EQ(found, 0u) << each.field.name() << " " << each.place << " " << each.value;
      tellRemarks();
    });
    EXPECT_TRUE(contains(text, "read as empty: " + std::string(each.field.name()))) << text;
    wordOf(row, each.field, each.place) = before;
  }
  EXPECT_EQ(row.get(numbers), (std::vector<int>{1, 2, 3}));
  EXPECT_EQ(row.get(parameters), (std::vector<float>{1, 2}));
}

TEST_F(Database, ADamagedDescriptionOfATableEndsTheProgramInOrder) {
  const db::Field<std::string> described("ID.KEY");
  const db::Field<std::vector<int>> meaning("ID.TBL");
  for (int place : {0, 1})
    for (std::int32_t value : {2, 2139095040, -5}) {
      // Runs in the child process of EXPECT_EXIT, so the parent's database is untouched. If the
      // wrong word were accepted, _Exit(0) would end the child with a code other than the expected
      // 2.
      auto read = [&] {
        open(JNEW, declare);
        db::Row row = rows.create({{parameters, 3}});
        wordOf(db::find(described, "ROW.NUM"), meaning, place) = value;
        row.get(numbers);
        std::_Exit(0);
      };
      EXPECT_EXIT(read(), testing::ExitedWithCode(2), "FATAL SYSTEM ERROR") << place << " " << value;
    }
}

TEST_F(Database, ACommandIsStoredWholeOrNotAtAll) {
  ASSERT_EQ(open(JNEW, declare, {.words = 60 * 4096}), 0);
  auto add = [](int value) { rows.create({{parameters, 0}}).put(key, value); };
  constexpr int many = 6000; // more than half of the directory
  for (int i = 1; i <= many; i++) add(i);
  ASSERT_EQ(saveDatabase(), 0);
  add(many + 1); // not saved yet, but made by a command before
  std::string text = told([&] {
    EXPECT_FALSE(runWhole([&] {
      // 6000 rows fill more than half of the directory, so 60000 more cannot fit. The keys run
      // downwards from 0, which makes key 0, looked for below, that of the first row of the failed
      // command.
      for (int i = 0; i < 10 * many; i++) add(-i);
      return true;
    }));
  });
  EXPECT_TRUE(contains(text, "Nothing of this command was stored")) << text;
  EXPECT_EQ(rows.size(), many + 1);
  EXPECT_FALSE(db::find(key, 0));

  // One that was broken off has made a directory, too.
  told([&] {
    // Returning false breaks the command off. The save inside it succeeds, yet neither the row
    // with key -1 nor directory 2 may outlast it.
    EXPECT_FALSE(runWhole([&] {
      add(-1);
      EXPECT_EQ(saveDatabase(), 0); // while the program asks something
      DirectoryShape shape;
      EXPECT_EQ(DSDIRO(1, 2, JNEWRW, shape), 0);
      return false;
    }));
  });
  EXPECT_FALSE(directoryExists(1, 2));
  EXPECT_TRUE(runWhole([&] {
    add(many + 2);
    return true;
  }));
  ASSERT_EQ(DSDBFS(0, 0), 0);
  ASSERT_EQ(open(JOLD, declare), 0);
  EXPECT_EQ(rows.size(), many + 2);
  EXPECT_TRUE(db::find(key, many + 2));
  EXPECT_FALSE(db::find(key, -1));
}

TEST_F(Database, AnOldDirectoryGetsTheRoomThatIsAskedFor) {
  ASSERT_EQ(open(JNEW, declare, {.words = 4096}), 0);
  int made = 0;
  // Fills the small directory until create gives an empty row; made is then both the number of
  // rows and the highest key.
  told([&] {
    while (db::Row row = rows.create({{parameters, 0}})) row.put(key, ++made);
  });
  ASSERT_EQ(DSDBFS(0, 0), 0);
  ASSERT_EQ(open(JOLD, declare, {.words = 20000 * 4096}), 0);
  for (int i = 1; i <= 1000; i++) rows.create({{parameters, 0}}).put(key, made + i);
  ASSERT_EQ(DSDBFS(0, 0), 0);
  ASSERT_EQ(open(JOLD, declare), 0);
  EXPECT_EQ(rows.size(), made + 1000);
  for (int i : {1, made, made + 1000}) EXPECT_TRUE(db::find(key, i)) << i;
}

TEST_F(Database, APageThatHoldsNothingMayBeDamaged) {
  ASSERT_EQ(open(JNEW, declare, {.words = 20000 * 4096}), 0);
  rows.create({{parameters, 0}}).put(key, 1);
  ASSERT_EQ(DSDBFS(0, 0), 0);
  const std::vector<std::int32_t> nothing(128, ds::noWord);
  std::string file = readFile("MODEL.MOD");
  int damaged = 0;
  // Steps through the file by 128 words, 512 bytes, and zeroes the stretches that hold nothing but
  // noWord.
  for (std::size_t at = 0, bytes = 4 * nothing.size(); at < file.size(); at += bytes) {
    if (std::memcmp(&file[at], nothing.data(), bytes) != 0) continue;
    file.replace(at, bytes, bytes, '\0');
    damaged++;
  }
  // Without one such stretch the rest of the test would prove nothing.
  EXPECT_GT(damaged, 0);
  writeFile("MODEL.MOD", file);
  ASSERT_EQ(open(JOLD, declare), 0);
  for (int i = 2; i <= 100; i++) rows.create({{parameters, 10000}}).put(key, i); // each of several pages
  ASSERT_EQ(DSDBFS(0, 0), 0);
  ASSERT_EQ(open(JOLD, declare), 0);
  EXPECT_EQ(rows.size(), 100);
}

} // namespace
