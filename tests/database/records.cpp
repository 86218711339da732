/*
 * Drives the record and key calls directly, on databases opened without the tables for names. The
 * tests check where records stand in the file, that many of them survive closing and opening
 * again, and that a key stays sorted through insertions and deletions. Table and field numbers are
 * set by the lambdas that openPlain() runs, so they can be used only after it.
 */
#include "fixture.h"

namespace {

using Words = std::vector<std::int32_t>;

std::vector<RecordAddress> chain(int table) {
  std::vector<RecordAddress> records;
  // JNOADR as the starting point gives the first record, and as a result it marks the end.
  for (RecordAddress at = DSADAD(table, JALLNX, JNOADR); at != JNOADR; at = DSADAD(table, JALLNX, at))
    records.push_back(at);
  return records;
}

TEST_F(Database, RecordsStandInTheFileAsDocumented) {
  int table = 0;
  auto declare = [&] {
    table = DSTAB("TAB", JINIT, "Table");
    DSFLD("TAB.INT", JIVAR, {}, "Integer");
    DSFLD("TAB.DBL", JDVAR, {}, "Double");
  };
  ASSERT_EQ(openPlain(JNEW, declare), 0);
  EXPECT_EQ(DSRECN(table).address, 1);
  EXPECT_EQ(DSRECN(table).address, 81);
  EXPECT_EQ(DSRECN(table).address, 161);
  DSRECD(table, 81);
  EXPECT_EQ(DSRECN(table).address, 82);
  EXPECT_FALSE(DSCKAD(81, table));
  EXPECT_EQ(chain(table), (Words{1, 161, 82}));
  ASSERT_EQ(DSDBFS(0, 0), 0);

  EXPECT_EQ(wordsAt(0, 7), (Words{-13579, 941101, 28, 23, 1, 1, 4096}));
  // A record begins with its own address and those of its neighbours in the chain, -1 for none:
  // 161 follows 1, and 82 follows 161.
  EXPECT_EQ(wordsAt(65536, 5), (Words{1, -1, 161, 1, 10}));
  EXPECT_EQ(wordsAt(65576, 5), (Words{82, 161, -1, 1, 10}));
}

TEST_F(Database, TwentyThousandRecordsComeBack) {
  int table = 0, number = 0, text = 0;
  auto declare = [&] {
    table = DSTAB("TAB", JINIT, "Table");
    number = DSFLD("TAB.INT", JIVAR, {}, "Integer");
    text = DSFLD("TAB.TXT", JCVAF, {.LSFLD = 80}, "Text");
  };
  ASSERT_EQ(openPlain(JNEW, declare), 0);
  for (int i = 1; i <= 20000; i++) {
    RecordAddress record = DSRECN(table).address;
    if (i == 147) {
      EXPECT_EQ(record, 32769);
    }
    std::string value = "record " + std::to_string(i);
    int length = 80;
    DSXI1(JPUT, table, record, number, i);
    DSXC1(JPUT, table, record, text, value, length);
  }
  ASSERT_EQ(DSDBFS(0, 0), 0);
  // This is 141 pages of 4096 words of 4 bytes: 4 before the first record and 137 for the records,
  // at 146 to a page.
  EXPECT_EQ(std::filesystem::file_size("MODEL.MOD"), 2310144u);

  start();
  ASSERT_EQ(openPlain(JOLD, declare), 0);
  std::vector<RecordAddress> records = chain(table);
  ASSERT_EQ(records.size(), 20000u);
  for (int i = 1; i <= 20000; i++) {
    int value = 0, length = 0;
    std::string stored;
    DSXI1(JGET, table, records[static_cast<std::size_t>(i - 1)], number, value);
    DSXC1(JGET, table, records[static_cast<std::size_t>(i - 1)], text, stored, length);
    ASSERT_EQ(value, i);
    ASSERT_EQ(stored, "record " + std::to_string(i));
  }
}

TEST_F(Database, KeysAreKeptInOrder) {
  int table = 0, key = 0;
  ASSERT_EQ(openPlain(JNEW,
                      [&] {
                        table = DSTAB("TAB", JINIT, "Table");
                        key = DSFLD("TAB.KEY", JIKEY, {.LBLCK = 7}, "Key");
                      }),
            0);
  auto keyOf = [&](RecordAddress record) {
    int value = 0;
    DSXI1(JGET, table, record, key, value);
    return value;
  };
  for (int i = 1; i <= 10006; i++) {
    // 10007 is prime, so each value from 1 to 10006 comes up exactly once, in scattered order:
    // 7919, 5831, 3743 and so on.
    int value = 7919 * i % 10007;
    DSXI1(JPUT, table, DSRECN(table).address, key, value);
  }
  for (int p = 1; p <= 10006; p++) ASSERT_EQ(keyOf(DSADIX(table, key, JNONE, p)), p);

  for (int value = 3; value <= 10006; value += 3) DSRECD(table, DSFIKY(table, key, value).record);
  ASSERT_EQ(DSNREC(table), 6671);
  // Without the multiples of 3 the keys run 1, 2, 4, 5, 7: position 5 has 5 + 4 / 2 = 7.
  for (int p = 1; p <= 6671; p++) ASSERT_EQ(keyOf(DSADIX(table, key, JNONE, p)), p + (p - 1) / 2);
  // Six smaller keys are left, 1, 2, 4, 5, 7 and 8, so 9 would stand at position 7.
  KeyPlace missing = DSFIKY(table, key, 9);
  EXPECT_EQ(missing.record, JNOADR);
  EXPECT_EQ(missing.position, 7);

  while (DSNREC(table) > 1) DSRECD(table, DSADIX(table, key, JNONE, 1));
  // Deleting from the front leaves the largest key, 10006, which is no multiple of 3.
  RecordAddress last = DSADIX(table, key, JNONE, 1);
  EXPECT_EQ(keyOf(last), 10006);
  EXPECT_EQ(DSFIKY(table, key, 10006).record, last);
}

} // namespace
