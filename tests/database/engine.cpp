/*
 * Exercises the database engine from single codes and error texts up to whole files, mostly by
 * writing, closing, opening again and comparing what comes back. Most tests declare one table with
 * an integer key and reach it through the shared handles rows and key, which work on whichever
 * directory is current. Opening follows a fixed order: the file, then the directory, then the
 * declarations, then the call that ends them and reports their errors. Cases that must end the
 * program run in a child process, and the parent then looks at the file or the exit code the child
 * left. Files have fixed names in the working directory, so a later step in a test depends on the
 * state in which the earlier one closed them.
 */
#include "fixture.h"

#include "database/errors.h"
#include "support/utilities/files.h"
#include "tools/fulldisc.h"
#include "tools/texts.h"
#include "tools/told.h"

#include <numeric>
#include <random>
#include <unistd.h>

// What the sanitizers find must not look like the program's own way out after an error.
extern "C" const char* __asan_default_options() { return "exitcode=99"; }
// The death tests below expect code 2, so a finding that ends the child with 99 makes them fail.
extern "C" const char* __ubsan_default_options() { return "exitcode=99"; }

namespace {

using Words = std::vector<std::int32_t>;

const db::Table rows("ROW");
const db::Field<int> key("ROW.KEY");

void declareRow() {
  DSTAB("ROW", JINIT, "Rows");
  DSFLD("ROW.KEY", JIKEY, {.LBLCK = 100}, "Key");
}

// Blanks behind a name do not count, but case and length do. A name that is not known gives 0,
// while a known one may be negative, as JNONE is.
TEST(Codes, AreFoundByName) {
  EXPECT_EQ(DSCODE("JGET"), 2);
  EXPECT_EQ(DSCODE("JGET  "), 2);
  EXPECT_EQ(DSCODE("JMXINT"), 2147483647);
  EXPECT_EQ(DSCODE("JCARD"), 128);
  EXPECT_EQ(DSCODE("JNONE"), -2);
  for (std::string_view name : {"jget", "JGETX", "", "  ", "JMXINTX"}) EXPECT_EQ(DSCODE(name), 0) << name;
}

TEST(Reports, SayWhatFailed) {
  // The values fill the places in the message in order. Numbers are set eight wide: 123456789 has
  // nine digits and comes out as eight stars. The long path in the case of -20 is cut at the end
  // of its line, and the file's own name follows in the last one.
  struct {
    int number;
    std::vector<int> values;
    std::string_view text;
    std::vector<std::string> lines;
  } cases[] = {
      {-60,
       {3, 1, 1},
       "",
       {"%DS--------INFO:       3 TABLE and FIELD description errors detected",
        "                  DIRECTORY DBUNI =        1 and IDDIR =        1 CLOSED"}},
      {-31,
       {120, 96},
       "",
       {"%DS--------ERROR: TABLE description ERROR detected in DSTAB ",
        "                  IDTAB =      120 is out of range 1 to       96"}},
      {-13,
       {-1},
       "A.MOD",
       {"%DS--------INFO:  Failed to READ from DATABASE file", "                  A.MOD",
        "                  DATABASE file is empty or incomplete"}},
      // The last line stands alone where a start is refused.
      {-20,
       {},
       "/projects/2027/crane-vessel/CRANE_VESSEL_BALLAST_CONDITION_3.MOD",
       {"%DS--------INFO:  Failed to OPEN DATABASE file",
        "                  /projects/2027/crane-vessel/CRANE_VESSEL_BALLAST_CONDITION_3.",
        "                  The last run was stopped while it changed the file. To open",
        "                  it as it was before, bring the file with .undo behind its",
        "                  name here, too",
        "                  CRANE_VESSEL_BALLAST_CONDITION_3.MOD.undo is missing or not its own"}},
      {-54,
       {123456789, -1, 3},
       "LSFLD",
       {"%DS--------ERROR: FIELD description ERROR detected in DSTAB ", "                  Illegal value of LSFLD",
        "                  New value ******** =/       -1 Old value", "                  IDFLD =        3"}},
      {-7,
       {},
       "",
       {"%DS--------FATAL: INTERNAL DS ERROR detected in DSTAB ", "                  Illegal error number =   -7"}},
  };
  for (const auto& each : cases) {
    DSReport report = reportText(each.number, "DSTAB", each.values, each.text);
    EXPECT_EQ(report.lines, each.lines);
    // Of these numbers just -7, which has no message of its own, counts as fatal.
    EXPECT_EQ(report.fatal, each.number == -7);
  }
}

// ---- Declarations -------------------------------------------------------------------------------------------------

TEST_F(Database, DeclarationsAreComparedWithTheFile) {
  // Gives back a declaration to be run later; it captures by value because option and length are
  // gone by the time openPlain calls it.
  auto declare = [](int option, int length) {
    return [=] {
      DSTAB("TAB", option, "Table");
      DSFLD("TAB.TXT", JCVAF, {.LSFLD = length}, "Text");
    };
  };
  ASSERT_EQ(openPlain(JNEW, declare(JINIT, 16)), 0);
  DSRECN(1);
  ASSERT_EQ(DSDBFS(0, 0), 0);
  EXPECT_EQ(openPlain(JOLD, declare(JINIT, 16)), 0);
  DSDBFS(0, 0);

  // Two things differ from the file, the option of the table and the text length of 24 against 16,
  // so two errors are counted. Both are reported in one go, and the opening fails as a whole with
  // -60.
  std::string text = told([&] { EXPECT_EQ(openPlain(JOLD, declare(JNONE, 24)), -60); });
  EXPECT_TRUE(contains(text, "Illegal value of INIST =       -2")) << text;
  EXPECT_TRUE(contains(text, "Illegal value of LSFLD")) << text;
  EXPECT_TRUE(contains(text, "New value       24 =/       16 Old value")) << text;
  EXPECT_TRUE(contains(text, "     2 TABLE and FIELD description errors")) << text;
  // The file is closed and counted all the same, and has kept what it had.
  ASSERT_EQ(DSDBFS(0, 0), 0);
  // The file has been opened and closed three times, the refused opening included, so both counts
  // stand at 3.
  EXPECT_EQ(wordsAt(16, 2), (Words{3, 3}));
  EXPECT_EQ(openPlain(JOLD, declare(JINIT, 16)), 0);
  EXPECT_EQ(DSNREC(1), 1);
}

TEST_F(Database, FaultyDeclarationsAreCounted) {
  struct {
    const char* what;
    int kind;
    FieldShape shape;
    int errors;
  } cases[] = {
      {"unknown kind", JCARD, {}, 1},
      {"key text too long", JCKEY, {.LBLCK = 10, .LSFLD = 81}, 1},
      {"block too small", JIKEY, {.LBLCK = 1}, 1},
      {"no length", JRARF, {}, 1},
      {"length without array", JRVAR, {.LAFLD = 3}, 1},
      {"no text length", JCVAF, {}, 1},
      {"block without key", JIVAR, {.LBLCK = 7}, 1},
      {"right", JRARF, {.LAFLD = 3}, 0},
  };
  Quiet hush(2);
  // A new directory number for each case keeps a refused declaration from touching the next case.
  // Eight cases fit in the ten slots.
  int id = 0, slots = 10;
  ASSERT_EQ(DSDBFO(1, JNEW, "MODEL.MOD", slots), 0);
  for (const auto& each : cases) {
    DirectoryShape shape{.tables = 2, .fields = 2};
    ASSERT_EQ(DSDIRO(1, ++id, JNEWRW, shape), 0);
    DSTAB("TAB", JINIT, "");
    DSFLD("TAB.FLD", each.kind, each.shape, "");
    // The errors show up when the declarations are ended, not at the faulty call, so the result of
    // DSDIRU is what is compared.
    EXPECT_EQ(DSDIRU(1, id), each.errors == 0 ? 0 : -60) << each.what;
  }
  // A third table where two fit, a field before any table.
  DirectoryShape shape{.tables = 2};
  ASSERT_EQ(DSDIRO(0, 20, JNEWRW, shape), 0);
  // Table numbers start at 1, which leaves 0 free to say that nothing was declared.
  EXPECT_EQ(DSFLD("TAB.FLD", JIVAR, {}, ""), 0);
  EXPECT_EQ(DSTAB("A", JINIT, ""), 1);
  EXPECT_EQ(DSTAB("B", JINIT, ""), 2);
  EXPECT_EQ(DSTAB("C", JINIT, ""), 0);
}

// ---- Records ------------------------------------------------------------------------------------------------------

TEST_F(Database, FieldsOfEveryKindKeepTheirValues) {
  int table = 0, ints = 0, reals = 0, doubles = 0, text = 0, texts = 0, fixed = 0, names = 0;
  ASSERT_EQ(openPlain(JNEW,
                      [&] {
                        table = DSTAB("VAR", JINIT, "");
                        fixed = DSFLD("VAR.FIX", JIARF, {.LAFLD = 10}, "");
                        names = DSFLD("VAR.NAM", JCAFF, {.LAFLD = 3, .LSFLD = 16}, "");
                        ints = DSFLD("VAR.INT", JIARV, {}, "");
                        reals = DSFLD("VAR.REA", JRARV, {}, "");
                        doubles = DSFLD("VAR.DBL", JDARV, {}, "");
                        text = DSFLD("VAR.CHR", JCVAV, {}, "");
                        texts = DSFLD("VAR.CHA", JCAVF, {.LSFLD = 6}, "");
                      }),
            0);
  // The lengths are matched by field number, so they may stand in another order than the
  // declarations. Fields of fixed length have no entry here.
  VariableLength lengths[] = {{text, 0}, {ints, 5}, {doubles, 3}, {texts, 2}, {reals, 4}};
  RecordAddress record = DSRECV(table, lengths).address;
  ASSERT_NE(record, JNOADR);

  // Before the first value the length is the one given; then the number of values stored.
  Words numbers{1, 2, 3, 4, 5, 6, 7, 8, 9, 10}, back(10);
  int count = 0, length = 0;
  DSXIA1(JGET, table, record, ints, std::span(back), count);
  EXPECT_EQ(count, 5);
  // Three numbers go into room for five. From then on the record gives 3 as the count, and the
  // room left over does not show.
  count = 3;
  DSXIA1(JPUT, table, record, ints, std::span(numbers), count);
  std::vector<float> three{1.5f, 2.5f, 3.5f};
  DSXRA1(JPUT, table, record, reals, std::span(three), count);
  std::vector<double> pair{0.1, 1e300};
  count = 2;
  DSXDA1(JPUT, table, record, doubles, std::span(pair), count);
  std::vector<std::string> words{"SHORT", "LONGER"};
  length = 6;
  DSXCA1(JPUT, table, record, texts, std::span(words), count, length);
  std::string empty;
  count = 0;
  DSXC1(JPUT, table, record, text, empty, count); // of declared length 0: must not reach into the next field

  // The vectors are as long as the declared room and start as zeros, so a stray word behind the
  // stored values would show in the comparisons.
  std::vector<float> realsBack(4);
  std::vector<double> doublesBack(3);
  std::vector<std::string> textsBack(2);
  DSXIA1(JGET, table, record, ints, std::span(back), count);
  EXPECT_EQ(count, 3);
  EXPECT_EQ(back, (Words{1, 2, 3, 0, 0, 0, 0, 0, 0, 0}));
  DSXRA1(JGET, table, record, reals, std::span(realsBack), count);
  EXPECT_EQ(realsBack, (std::vector<float>{1.5f, 2.5f, 3.5f, 0}));
  DSXDA1(JGET, table, record, doubles, std::span(doublesBack), count);
  EXPECT_EQ(doublesBack, (std::vector<double>{0.1, 1e300, 0}));
  DSXCA1(JGET, table, record, texts, std::span(textsBack), count, length);
  EXPECT_EQ(textsBack, words);

  // Fewer values than the array of fixed length holds: the rest stays; a smaller span takes what fits.
  count = 10;
  DSXIA1(JPUT, table, record, fixed, std::span(numbers), count);
  Words small{70, 71};
  count = 2;
  DSXIA1(JPUT, table, record, fixed, std::span(small), count);
  Words four(4);
  // The span takes four values, but count comes back as 10, the length of the array, so a caller
  // cannot take it for the number of values copied.
  DSXIA1(JGET, table, record, fixed, std::span(four), count);
  EXPECT_EQ(four, (Words{70, 71, 3, 4}));
  EXPECT_EQ(count, 10);
  std::vector<std::string> long3{"ABCDEFGHIJKLMNOP", "1234567890123456", "x"}, two{"abcdefghIGNORED", "z"};
  count = 3, length = 16;
  DSXCA1(JPUT, table, record, names, std::span(long3), count, length);
  // With a length of 8 just the first eight letters of an entry are replaced. "abcdefghIGNORED"
  // gives "abcdefgh" before the old "IJKLMNOP", and "z" is filled up with seven blanks before the
  // old "90123456". The third entry is not touched.
  count = 2, length = 8;
  DSXCA1(JPUT, table, record, names, std::span(two), count, length);
  DSXCA1(JGET, table, record, names, std::span(two), count, length);
  EXPECT_EQ(two, (std::vector<std::string>{"abcdefghIJKLMNOP", "z       90123456"}));
  EXPECT_EQ(count, 3);
  EXPECT_EQ(length, 16);
}

TEST_F(Database, SpaceIsUsedAgain) {
  int table = 0;
  // Makes a record whose one field has room for the given number of integers. The address returned
  // is the first word times 8 plus a generation in the lowest three bits: word 100 in its first
  // use gives 801.
  auto size = [&](int length) {
    VariableLength lengths[] = {{1, length}};
    return DSRECV(table, lengths).address;
  };
  ASSERT_EQ(openPlain(JNEW,
                      [&] {
                        table = DSTAB("TAB", JNONE, "");
                        DSFLD("TAB.INT", JIARV, {}, "");
                      }),
            0);
  // Head 5, place of the field 3, tail 1: 9 words and the data.
  EXPECT_EQ(size(91), 1);    // words 0 to 99
  EXPECT_EQ(size(31), 801);  // 100 to 139
  EXPECT_EQ(size(91), 1121); // 140 to 239
  DSRECD(table, 1);
  // The record needs 31 + 9 = 40 words and gets words 60 to 99 of the released 100, leaving 0 to
  // 59 free. Generation 2 tells it from an address handed out before the release.
  EXPECT_EQ(size(31), 60 * 8 + 2); // the upper part of the released space
  DSRECD(table, 801);
  // Two gaps are free now, words 0 to 59 and 100 to 139. The one that fits exactly is taken, and
  // the larger one stays whole.
  EXPECT_EQ(size(31), 100 * 8 + 2);
  // 9 + 9 = 18 words come off the upper end of the gap from 0 to 59, so the record starts at word
  // 42.
  EXPECT_EQ(size(9), 42 * 8 + 2);
  // 8009 words need two pages of 4096. They start on a page boundary, at word 4096, although the
  // first page still has room.
  EXPECT_EQ(size(8000), 8 * 4096 + 1); // whole pages of its own
  // An address that has been used eight times is back at generation 1.
  RecordAddress again = size(8000);
  for (int i = 0; i < 7; i++) {
    DSRECD(table, again);
    again = size(8000);
  }
  // Seven steps on from 1, a plain three-bit count would stand at 0. The expected 1 shows that 0
  // is left out.
  EXPECT_EQ(again & 7, 1);
}

// ---- Keys ---------------------------------------------------------------------------------------------------------

TEST_F(Database, EqualKeysStandInTheOrderInWhichTheyCame) {
  ASSERT_EQ(open(JNEW, declareRow), 0);
  std::vector<db::Row> made;
  for (int value : {5, 5, 9}) {
    made.push_back(rows.create());
    made.back().put(key, value);
  }
  auto order = [] {
    std::vector<db::Row> all;
    for (db::Row row : db::sorted(key)) all.push_back(row);
    return all;
  };
  // Two rows have key 5, and the one that got it first is found.
  EXPECT_EQ(db::find(key, 5), made[0]);
  made[0].put(key, 9);
  // A row that changes its key goes behind those that have the new key already: made[0] comes
  // after made[2], though it was created earlier.
  EXPECT_EQ(order(), (std::vector{made[1], made[2], made[0]}));
  made[0].put(key, 2147483647);
  // A new row gets a key without a put. Once the largest int is taken there is no higher one, so
  // the new row shares it instead of overflowing into a negative key.
  EXPECT_EQ(rows.create().get(key), 2147483647);
}

TEST_F(Database, LettersOutsideASCIISortBehindTheOthers) {
  const db::Field<std::string> name("ROW.NAM");
  auto declare = [] {
    declareRow();
    // An LBLCK of 1 is refused as too small above; with 2 the index is cut up finely, so that even
    // these few names test its order across blocks.
    DSFLD("ROW.NAM", JCKEY, {.LBLCK = 2, .LSFLD = 8}, "Name");
  };
  ASSERT_EQ(open(JNEW, declare), 0);
  for (const char* each : {"ÅSE", "ZETA", "ØST", "ABCDÉF", "ABCDEF", "~"}) {
    rows.create(); // without a name yet: behind "~", before "Å"
    rows.create().put(name, each);
  }
  // A name that was not set reads as eight tildes, the full length of the field. The row named "~"
  // reads as a single one and therefore stays.
  for (db::Row row : rows)
    if (row.get(name) == "~~~~~~~~") rows.erase(row);
  ASSERT_EQ(DSDBFS(0, 0), 0);
  ASSERT_EQ(open(JOLD, declare), 0);
  std::string all;
  for (db::Row row : db::sorted(name)) {
    all += row.get(name) + " ";
    // Finding by name has to agree with the sorted order, or a row that is listed could not be
    // looked up.
    EXPECT_EQ(db::find(name, row.get(name)), row);
  }
  EXPECT_EQ(all, "ABCDEF ABCDÉF ZETA ~ ÅSE ØST ");
}

// ---- Dynamic arrays -----------------------------------------------------------------------------------------------

TEST_F(Database, DynamicArraysSurviveARestart) {
  const db::Table pieces("VAR");
  const db::Field<std::vector<int>> values("ROW.VAL");
  const db::Field<std::vector<std::string>> texts("ROW.TXT");
  auto declare = [] {
    declareRow();
    DEDYFD("ROW.VAL", JIARD, "Values");
    DEDYFD("ROW.TXT", JCARD, "Texts");
  };
  ASSERT_EQ(open(JNEW, declare), 0);
  std::vector<int> squares;
  for (std::int64_t i = 1; i <= 12000; i++) squares.push_back(static_cast<int>(i * i % 32749));
  rows.create().append(values, squares);
  // The counts in this test fit pieces of 5000 values: 12000 need three, and the 5001 further down
  // need two.
  EXPECT_EQ(pieces.size(), 3);
  ASSERT_EQ(DSDBFS(0, 0), 0);

  // Starting afresh drops what is in memory, so the values below must come from the file.
  start();
  ASSERT_EQ(open(JOLD, declare), 0);
  db::Row row = *rows.begin();
  db::Name::Meaning field = values.meaning();
  std::array<std::int32_t, 4> middle{};
  // Positions count from 1, and four values from 4999 on reach over the border between the first
  // two pieces. The first is 4999 * 4999 % 32749 = 2514.
  EXPECT_EQ(DEDYIA(JGET, field.table, row.address(), field.field, 4999, middle), 4);
  EXPECT_EQ(middle, (std::array<std::int32_t, 4>{2514, 12513, 22514, 32517}));
  std::vector<int> all = row.get(values);
  EXPECT_EQ(std::accumulate(all.begin(), all.end(), 0), 195803293);

  // Overwriting across pieces, and what is refused.
  std::vector<int> news(5003, -1);
  // Positions 4999 to 10001 touch all three pieces. In the vector the same stretch starts at index
  // 4998.
  EXPECT_EQ(DEDYIA(JPUT, field.table, row.address(), field.field, 4999, news), 5003);
  std::fill_n(all.begin() + 4998, 5003, -1);
  EXPECT_EQ(row.get(values), all);
  std::string text = told([&] {
    // The last of the three values would land on 12001, one past the end. The call stores none of
    // them and returns 0.
    EXPECT_EQ(DEDYIA(JPUT, field.table, row.address(), field.field, 11999, std::span(news).first(3)), 0);
    row.put(texts, {});
    field = texts.meaning();
    std::vector<std::string> three{"first of twenty-four ...", "b", "c"}, small(3);
    // An empty array can be started at position 1 but not at 2, which would leave a gap in front.
    EXPECT_EQ(DEDYAC(JPUT, field.table, row.address(), field.field, 2, three, 24), 0);
    EXPECT_EQ(DEDYAC(JAPP, field.table, row.address(), field.field, 1, three, 24), 3);
    // The entries are 24 letters wide, as appended. A read with 16 is refused and does not cut the
    // texts short.
    EXPECT_EQ(DEDYAC(JGET, field.table, row.address(), field.field, 1, small, 16), 0);
    EXPECT_EQ(row.get(texts), three);
    // Names take the room that they have elsewhere.
    row.put(texts, std::vector<std::string>{"PM", "JONSWAP"});
    std::vector<std::string> name{"TORSETH"};
    EXPECT_EQ(DEDYAC(JPUT, field.table, row.address(), field.field, 1, name, 8), 1);
    EXPECT_EQ(row.get(texts), (std::vector<std::string>{"TORSETH", "JONSWAP"}));
  });
  EXPECT_TRUE(contains(text, "ERROR: JPUT, Storing beyond the allocated area")) << text;
  EXPECT_TRUE(contains(text, "ERROR: JPUT, Creating a new record with wrong IPOS")) << text;
  EXPECT_TRUE(contains(text, "ERROR: JGET, An entry in the array is too short")) << text;

  row.put(texts, {});
  row.put(values, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10});
  // Ten values need one piece. The pieces of the longer array and those of the texts must be gone,
  // or the table would grow with every put.
  EXPECT_EQ(pieces.size(), 1);
  for (int next = 11; next <= 5001; next++) row.append(values, std::span(&next, 1));
  EXPECT_EQ(pieces.size(), 2) << "values that come one by one are kept together, too";
  all = row.get(values);
  EXPECT_EQ(std::accumulate(all.begin(), all.end(), 0), 5001 * 5002 / 2);
  rows.erase(row);
  // The pieces belong to their row and go with it.
  EXPECT_EQ(pieces.size(), 0);
}

// ---- Directories and files ----------------------------------------------------------------------------------------

TEST_F(Database, TenDirectoriesWorkSideBySide) {
  start(largestMemory);
  int slots = 10;
  ASSERT_EQ(DSDBFO(1, JNEW, "MODEL.MOD", slots), 0);
  std::vector<std::pair<int, db::Row>> all;
  for (int id = 1; id <= 10; id++) {
    DirectoryShape shape{.title = "Directory " + std::to_string(id), .tables = 96, .fields = 288};
    ASSERT_EQ(DSDIRO(1, id, JNEWRW, shape), 0);
    // No size was asked for; the directory gets 16777216 words, which is 4096 pages of 4096.
    EXPECT_EQ(shape.words, 16777216);
    DEDIDT();
    // Directory 1 has one table more in front of ROW and directory 10 has ten, so a table number
    // remembered from one directory would be wrong in the next.
    for (int i = 0; i < id; i++) DSTAB("T" + std::to_string(i), JINIT, ""); // the numbers differ in each
    declareRow();
    ASSERT_EQ(DSDIRU(1, id), 0);
    ASSERT_EQ(DEDCID(), 0);
    for (int i = 0; i < 60; i++) {
      all.emplace_back(id, rows.create());
      // The key carries its directory: 70012 is row 12 of directory 7, and dividing by 10000 gives
      // the 7 back.
      all.back().second.put(key, id * 10000 + i);
    }
  }
  std::mt19937 random(1);
  for (int i = 0; i < 500; i++) {
    auto [id, row] = all[random() % all.size()];
    // Makes the row's directory current for one round. After the loop directory 10, the last one
    // opened, is current again.
    DirectoryScope scope(1, id);
    ASSERT_EQ(row.get(key) / 10000, id);
    ASSERT_EQ(db::find(key, row.get(key)), row);
  }
  EXPECT_EQ(DSCDIR(), (DirectoryName{1, 10}));
  EXPECT_EQ(DSDIRS(1, 10, 1), 0);
  // Closing the current directory leaves none current; no other one moves into its place.
  EXPECT_EQ(DSCDIR(), DirectoryName{});
}

TEST_F(Database, MemoryIsGivenBackAndLessMustDo) {
  rlimit before;
  getrlimit(RLIMIT_DATA, &before);
  // The limit counts what the process already uses, so the present size is read first. VmData is
  // given in kilobytes.
  const std::string status = readFile("/proc/self/status");
  const rlim_t used = std::stoull(status.substr(status.find("VmData:") + 7)) * 1024;
  const int all = largestMemory / 4096; // pages, in 512 MB
  // The lowest limit first: newer sanitizers cannot free memory beyond one that was lowered.
  for (const auto& [megabytes, pages] : {std::pair{400, all / 2}, {700, all}, {700, all}}) {
    const rlimit tight{used + rlim_t(megabytes) * 1024 * 1024, before.rlim_max};
    setrlimit(RLIMIT_DATA, &tight);
    start(largestMemory);
    EXPECT_EQ(DSPARM().pages, pages);
  }
  // The limit holds for the process and would otherwise weigh on the tests that follow. It can be
  // raised again because the hard limit was left as it was.
  setrlimit(RLIMIT_DATA, &before);
}

TEST_F(Database, WhatIsNoDatabaseIsRefused) {
  ASSERT_EQ(openPlain(JNEW, [] {}), 0);
  ASSERT_EQ(DSDBFS(0, 0), 0);
  std::string whole = readFile("MODEL.MOD");
  // Gives a copy of the good file with one word changed, so a case has a single reason to be
  // refused.
  auto with = [&](std::size_t wordIndex, std::int32_t value) {
    std::string changed = whole;
    std::memcpy(&changed[4 * wordIndex], &value, 4);
    return changed;
  };
  struct {
    const char* what;
    std::string content;
    int status;
  } cases[] = {
      {"nothing", "", -13},
      {"zeros", std::string(16384, '\0'), -16},
      {"an old version", with(1, 870122), -17},
      {"the oldest version that is read", with(1, 870123), 0},
      {"other word sizes", with(12, 4), -18},
      {"not closed", with(4, 7), -19},
      {"cut off", whole.substr(0, 16384 * 3), -13},
      {"more slots than pages", with(26, 100000), -13},
  };
  int slots = 0;
  for (const auto& each : cases) {
    writeFile("MODEL.MOD", each.content);
    Quiet hush(2);
    EXPECT_EQ(DSDBFO(1, JOLD, "MODEL.MOD", slots), each.status) << each.what;
    // A file that is refused must stay as it was, byte for byte. With 0 and -19 the file is opened
    // and closed in order, which may write to it.
    if (each.status != 0 && each.status != -19) {
      EXPECT_EQ(readFile("MODEL.MOD"), each.content) << each.what;
    }
    ASSERT_EQ(DSDBFS(0, 0), 0);
  }
  // After an orderly close the two counts agree again.
  writeFile("MODEL.MOD", with(4, 7));
  Quiet hush(2);
  // -19 is a warning: the file is open all the same, and closing it brings the counts together, so
  // the next opening gives 0.
  EXPECT_EQ(DSDBFO(1, JOLD, "MODEL.MOD", slots), -19);
  ASSERT_EQ(DSDBFS(0, 0), 0);
  EXPECT_EQ(DSDBFO(1, JOLD, "MODEL.MOD", slots), 0);
}

TEST_F(Database, DamageIsReportedAndNotFollowed) {
  ASSERT_EQ(open(JNEW, declareRow), 0);
  // 7 and 500 have no common factor, so the keys 0 to 499 come once each but in scattered order:
  // 0, 7, 14 and so on.
  for (int i = 0; i < 500; i++) rows.create().put(key, i * 7 % 500);
  ASSERT_EQ(DSDBFS(0, 0), 0);
  std::string whole = readFile("MODEL.MOD");
  std::mt19937 random(7);
  // Whatever the damage is, the program reads on or stops with a report; it never runs wild.
  auto readAll = [&] {
    // Damage may send a reader round in circles. The alarm then kills the child, which is not an
    // exit with 2, and the test fails instead of hanging.
    alarm(60);
    Quiet hush(2);
    DSINIT(10, 4, 4, 8, 5, 6, 6, 0);
    if (open(JOLD, declareRow) == 0) {
      [[maybe_unused]] int sum = 0;
      for (db::Row row : rows) sum += row.get(key);
      for (db::Row row : db::sorted(key)) sum += row.get(key);
      // New rows make the program change the damaged index as well, not just read it.
      for (int i = 0; i < 50; i++) rows.create().put(key, i);
    }
    DSDBFS(0, 0);
    std::_Exit(2); // as after a fatal error
  };
  // Numbers of records and levels of an index that do not fit each other.
  constexpr std::size_t accessTables = 4096 + 30 + 29 * 48 + 31 * 144, records = accessTables + 30,
                        levels = accessTables + 47;
  std::pair<std::size_t, std::int32_t> counts[] = {{records, 99999999}, {levels, 1}, {levels, 3}, {levels, 31}};
  for (auto [at, value] : counts) {
    std::string damaged = whole;
    std::memcpy(&damaged[4 * at], &value, 4);
    writeFile("MODEL.MOD", damaged);
    // Here a report is required: readAll ends with 2 even when it gets through, so the code alone
    // would not show that the wrong count was noticed.
    EXPECT_EXIT(readAll(), testing::ExitedWithCode(2), "FATAL") << at << " " << value;
  }
  for (int i = 0; i < 60; i++) {
    std::string damaged = whole;
    // Half of the time in the directory's area and the records, where most words mean something.
    std::size_t first = i % 2 == 0 ? 0 : 16384, words = (i % 2 == 0 ? whole.size() : whole.size() - 16384) / 4;
    for (int hits = 0; hits < 8; hits++) {
      // Shifting by a random distance gives small numbers as often as large ones. Small ones pass
      // more easily for a count or an address.
      std::int32_t value = static_cast<std::int32_t>(random() >> (random() % 32));
      std::memcpy(&damaged[first + 4 * (random() % words)], &value, 4);
    }
    writeFile("MODEL.MOD", damaged);
    // The seed is fixed, so round i does the same damage in every run and a failure can be
    // repeated.
    EXPECT_EXIT(readAll(), testing::ExitedWithCode(2), "") << i;
  }
}

TEST_F(Database, AFileInUseIsLeftAlone) {
  ASSERT_EQ(openPlain(JNEW, [] {}), 0);
  int slots = 1;
  std::string text = told([&] {
    EXPECT_EQ(DSDBFO(2, JOLD, "MODEL.MOD", slots), -11);
    // Asking for a new file must not move aside one that is in use, so there is no .bak
    // afterwards.
    EXPECT_EQ(DSDBFO(2, JNEW, "MODEL.MOD", slots), -11);
  });
  EXPECT_TRUE(contains(text, "607:FILE READ-ONLY OR LOCKED AGAINST WRITING")) << text;
  EXPECT_FALSE(std::filesystem::exists("MODEL.MOD.bak"));
  ASSERT_EQ(DSDBFS(0, 0), 0);
  // A new one keeps the old one, as it was.
  std::string before = readFile("MODEL.MOD");
  auto makeNew = [&] {
    EXPECT_EQ(DSDBFO(1, JNEW, "MODEL.MOD", slots), 0);
    EXPECT_TRUE(readFile("MODEL.MOD") == before); // until there is something to take its place
  };
  makeNew();
  // Closing with 3 drops the new file and leaves the old one under its name. Closing with 1,
  // below, puts the new one there and keeps the old one as .bak.
  ASSERT_EQ(DSDBFS(1, 3), 0);
  EXPECT_TRUE(readFile("MODEL.MOD") == before);
  EXPECT_FALSE(std::filesystem::exists("MODEL.MOD.bak"));
  makeNew();
  ASSERT_EQ(DSDBFS(1, 1), 0);
  EXPECT_TRUE(readFile("MODEL.MOD.bak") == before);
  EXPECT_FALSE(std::filesystem::exists("MODEL.MOD.new"));
}

TEST_F(Database, WithoutRoomOnTheDiscNothingIsLost) {
  // With the largest memory the new rows can wait there while the disc takes just three more
  // pages.
  start(largestMemory);
  ASSERT_EQ(open(JNEW, declareRow), 0);
  rows.create().put(key, 1);
  ASSERT_EQ(saveDatabase(), 0);
  constexpr int made = 5000; // 10 pages and their index
  std::string text = told([&] {
    FullDisc full(std::filesystem::file_size("MODEL.MOD") + 3 * 16384);
    for (int i = 2; i <= made; i++) rows.create().put(key, i);
    EXPECT_EQ(rows.size(), made);
  });
  EXPECT_EQ(text, ""); // whoever works need not know
  text = told([&] {
    FullDisc full(std::filesystem::file_size("MODEL.MOD") + 3 * 16384);
    // The save fails, but the changes stay in memory. Once FullDisc has gone out of scope, the
    // close writes them, and the rows are found after opening again.
    EXPECT_EQ(saveDatabase(), -14);
  });
  EXPECT_TRUE(contains(text, "Failed to WRITE to DATABASE file")) << text;

  ASSERT_EQ(DSDBFS(0, 0), 0);
  ASSERT_EQ(open(JOLD, declareRow), 0);
  EXPECT_EQ(rows.size(), made);
  for (int i : {1, 2, made / 2, made}) EXPECT_TRUE(db::find(key, i)) << i;
}

// A model of 20,000 rows, larger than the memory in which it is opened.
class LargeModel : public Database {
protected:
  static constexpr int count = 20000;
  // The constructor uses EXPECT because the ASSERT macros return from the function, which a
  // constructor does not allow.
  LargeModel() {
    EXPECT_EQ(openSmall(JNEW), 0);
    for (int i = 1; i <= count; i++) rows.create().put(key, i);
    EXPECT_EQ(saveDatabase(), 0);
  }
  // The memory holds 20 pages and the directory may take 100, so going through the rows forces
  // pages out.
  int openSmall(int option) {
    start(20 * 4096);
    return open(option, declareRow, {.words = 100 * 4096});
  }
};

TEST_F(LargeModel, CanBeReadWithoutRoomOnTheDisc) {
  db::Row changed = *rows.begin();
  // The changed page cannot be written while the disc is full, so reading the rest has to make do
  // without its place.
  changed.put(key, count + 1);
  std::string text = told([&] {
    FullDisc full(16384); // of this, the text below takes some
    std::int64_t sum = 0;
    for (db::Row row : rows) sum += row.get(key);
    // The keys were 1 to n, and the first became n + 1, so they now run from 2 to n + 1. Their sum
    // is n * (n + 3) / 2, here 200030000.
    EXPECT_EQ(sum, std::int64_t{count} * (count + 3) / 2);
    EXPECT_EQ(saveDatabase(), -14);
  });
  EXPECT_TRUE(contains(text, "Failed to WRITE to DATABASE file")) << text;
  EXPECT_EQ(DSDBFS(0, 0), 0);
  ASSERT_EQ(openSmall(JOLD), 0);
  EXPECT_EQ(db::find(key, count + 1), changed);
}

TEST_F(LargeModel, StaysAsItWasSavedWithoutRoomForItsChanges) {
  auto changeAll = [] {
    FullDisc full(16384);
    // Changing each row dirties more pages than the memory holds, and with no room to write them
    // the child has to stop.
    for (db::Row row : rows) row.put(key, -row.get(key));
    std::_Exit(0);
  };
  EXPECT_EXIT(changeAll(), testing::ExitedWithCode(2), "FATAL SYSTEM ERROR");
  // The parent still has the file open from the constructor, while the child has written to it.
  // Its own picture no longer fits the file, so it may not take anything back.
  ASSERT_EQ(DSDBFS(1, 3), -43); // it was written by another process
  ASSERT_EQ(openSmall(JOLD), 0);
  EXPECT_EQ(rows.size(), count);
  EXPECT_TRUE(db::find(key, 1));
  EXPECT_TRUE(db::find(key, count));
  EXPECT_FALSE(db::find(key, -1));
}

TEST_F(Database, SavingNothingTouchesNothing) {
  ASSERT_EQ(open(JNEW, declareRow), 0);
  rows.create();
  ASSERT_EQ(saveDatabase(), 0);
  auto before = std::filesystem::last_write_time("MODEL.MOD");
  EXPECT_EQ(rows.size(), 1);
  // The first row has key 1 without a put. These reads stand between the two saves to show that
  // reading does not count as a change.
  EXPECT_EQ((*rows.begin()).get(key), 1);
  ASSERT_EQ(saveDatabase(), 0);
  EXPECT_EQ(std::filesystem::last_write_time("MODEL.MOD"), before);
}

TEST_F(Database, SavesCountWhateverHappensToTheNames) {
  // Opens by a given path and passes through the same steps as the fixture's open; -1 stands for a
  // failure in one of them.
  auto openAt = [](int option, const std::string& name) {
    int slots = 1;
    DirectoryShape shape;
    if (DSDBFO(1, option, name, slots) != 0 || DSDIRO(1, 1, option == JNEW ? JNEWRW : JOLDRW, shape) != 0) return -1;
    DEDIDT();
    declareRow();
    return DSDIRU(1, 1) == 0 ? DEDCID() : -1;
  };
  std::string folder = std::filesystem::current_path() / "here";
  std::filesystem::create_directory("here");
  ASSERT_EQ(openAt(JNEW, folder + "/MODEL.MOD"), 0);
  ASSERT_EQ(saveDatabase(), 0);
  // Someone tidies up.
  for (int i = 0; i < 9000; i++) rows.create(); // takes new pages in the file
  ASSERT_TRUE(std::filesystem::remove("here/MODEL.MOD.undo"));
  ASSERT_EQ(saveDatabase(), 0);
  // Someone gives the folder another name.
  for (int i = 0; i < 9000; i++) rows.create();
  std::filesystem::rename("here", "there");
  std::filesystem::create_directory("here");
  writeFile("here/MODEL.MOD.undo", "of another model, which came into its place");
  ASSERT_EQ(saveDatabase(), 0);
  // After the renaming the old path leads to another folder. The save must clean up where the file
  // now lies and leave the stranger's .undo under the old path alone.
  EXPECT_FALSE(std::filesystem::exists("there/MODEL.MOD.undo"));
  EXPECT_TRUE(std::filesystem::exists("here/MODEL.MOD.undo"));
  rows.create();
  ASSERT_EQ(saveDatabase(), 0);
  // Someone copies files into the folder.
  writeFile("there/MODEL.MOD.undo", "of a copy");
  rows.create();
  ASSERT_EQ(saveDatabase(), 0);
  // What cannot be removed does not harm for good.
  std::filesystem::create_directory("there/MODEL.MOD.undo");
  rows.create();
  EXPECT_TRUE(contains(told([] { EXPECT_NE(saveDatabase(), 0); }), " MODEL.MOD.undo is in the way\n"));
  std::filesystem::remove("there/MODEL.MOD.undo");
  ASSERT_EQ(saveDatabase(), 0);
  ASSERT_EQ(DSDBFS(0, 0), 0);
  EXPECT_FALSE(std::filesystem::exists("there/MODEL.MOD.undo"));
  ASSERT_EQ(openAt(JOLD, "there/MODEL.MOD"), 0);
  // Twice 9000 rows and three single ones, among them the row whose first save failed.
  EXPECT_EQ(rows.size(), 18003);
}

TEST_F(Database, ClosingWithoutSavingGoesBackToTheLastSave) {
  ASSERT_EQ(open(JNEW, declareRow), 0);
  rows.create().put(key, 1);
  ASSERT_EQ(saveDatabase(), 0);
  rows.create().put(key, 2);
  // Closing with 3 gives up what came after the last save, here the row with key 2.
  ASSERT_EQ(DSDBFS(1, 3), 0);
  ASSERT_EQ(open(JOLD, declareRow), 0);
  EXPECT_EQ(rows.size(), 1);
  // Closed in order: the next opening has nothing to complain about.
  ASSERT_EQ(DSDBFS(1, 5), 0);
  int slots = 0;
  EXPECT_EQ(DSDBFO(1, JOLD, "MODEL.MOD", slots), 0);
}

TEST_F(Database, DirectoriesAreDeletedAndMadeAgain) {
  // Both kinds of file go through the same two rounds. In the second, directory 2 is made under
  // its old number and must start without the 9000 rows of the first.
  for (int option : {JNEW, JSCR}) {
    int slots = 2;
    ASSERT_EQ(DSDBFO(1, option, "MODEL.MOD", slots), 0);
    for (int round = 0; round < 2; round++) {
      DirectoryShape shape;
      ASSERT_EQ(DSDIRO(1, 2, JNEWRW, shape), 0);
      DEDIDT();
      declareRow();
      ASSERT_EQ(DSDIRU(1, 2), 0);
      ASSERT_EQ(DEDCID(), 0);
      EXPECT_EQ(rows.size(), 0);
      for (int i = 0; i < 9000; i++) rows.create(); // more than the memory holds
      EXPECT_EQ(DSDIRS(1, 2, 2), 0);
      EXPECT_EQ(DSDIRS(1, 2, 5), 0);
    }
    ASSERT_EQ(DSDBFS(1, 1), 0);
  }
}

// ---- Fatal errors and the dump ------------------------------------------------------------------------------------

TEST_F(Database, AFatalErrorGoesBackToTheLastSave) {
  auto useDeleted = [&] {
    open(JNEW, declareRow);
    rows.create().put(key, 42);
    saveDatabase();
    rows.create().put(key, 43);
    db::Row gone = rows.create();
    rows.erase(gone);
    // Reading a row that was erased is fatal. The row with key 43 is not saved at that moment, so
    // it must be missing when the parent opens the file.
    gone.get(key);
  };
  EXPECT_EXIT(useDeleted(), testing::ExitedWithCode(2), "FATAL SYSTEM ERROR FROM DSERRO");
  // The child writes the dump into the working directory that it shares with the parent, which can
  // therefore read it after the child has ended.
  std::string dump = readFile("dsdump.dmp");
  for (std::string_view line :
       {" DATA STRUCTURE SYSTEM (DS)   ", "\n SIZIA=      262144\n", "\n     0    -11 ADM. COMMON   11      1 CLEAN",
        "\n     4 ROW             21    22    24", "\n ROW.KEY          Key", "\n ######"})
    EXPECT_TRUE(contains(dump, line)) << line;
  ASSERT_EQ(open(JOLD, declareRow), 0);
  EXPECT_TRUE(db::find(key, 42));
  EXPECT_FALSE(db::find(key, 43));
}

} // namespace
