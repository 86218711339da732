// Thousands of random operations against a plain model in memory, with a memory so small that pages leave it all the
// time. Between them the database is closed and opened again, or dropped as by a crash: then it must be as it was at
// the last save.

#include "fixture.h"

#include <algorithm>
#include <cstdlib>
#include <iostream>
#include <map>
#include <random>
#include <utility>

namespace {

const db::Table rows("ROW");
const db::Field<std::string> name("ROW.NAM");
const db::Field<int> number("ROW.NUM");
const db::Field<std::vector<int>> pair("ROW.PAR");
const db::Field<double> weight("ROW.WGT");
const db::Field<std::vector<float>> curve("ROW.CRV");
const db::Field<std::vector<std::string>> notes("ROW.NOT");

// Runs inside every opening, after open() has called DEDIDT and DEDYDT. The texts must match those
// of the handles above, which are given nothing else to find their table and fields by.
void declare() {
  DSTAB("ROW", JINIT, "Rows");
  DSFLD("ROW.NAM", JCKEY, {.LBLCK = 5, .LSFLD = 10}, "Name");
  DSFLD("ROW.NUM", JIKEY, {.LBLCK = 16}, "Number");
  DSFLD("ROW.PAR", JIAK2, {.LBLCK = 3, .LAFLD = 2}, "Pair");
  DSFLD("ROW.WGT", JDVAR, {}, "Weight");
  DEDYFD("ROW.CRV", JRARD, "Curve");
  DEDYFD("ROW.NOT", JCARD, "Notes");
}

struct Values {
  std::string name;
  int number = 0;
  std::vector<int> pair{0, 0};
  double weight = 0;
  std::vector<float> curve;
  std::vector<std::string> notes;
};

// The table as plain data: its rows, and the orders in which they are found.
struct Model {
  // Every address in the lists below needs an entry here, because place() reads the keys through
  // rows.at(), which throws for an unknown address.
  std::map<RecordAddress, Values> rows;
  std::vector<RecordAddress> made, byName, byNumber, forward, reverse;

  // Puts a row behind those with the same or a smaller value.
  template <class Key>
  void place(std::vector<RecordAddress>& order, RecordAddress row, Key key) {
    // The row already has its new value, so at its old place it could break the sorting that the
    // binary search below relies on.
    std::erase(order, row);
    // upper_bound gives the first row with a greater key. With 3, 5, 5, 8 in the list, another 5
    // goes directly before the 8, behind its equals.
    auto behind =
        std::ranges::upper_bound(order, key(rows.at(row)), {}, [&](RecordAddress at) { return key(rows.at(at)); });
    order.insert(behind, row);
  }
  void placeName(RecordAddress row) {
    place(byName, row, [](const Values& each) { return each.name; });
  }
  void placeNumber(RecordAddress row) {
    place(byNumber, row, [](const Values& each) { return each.number; });
  }
  void placePair(RecordAddress row) {
    // Both numbers count in both orders, only their rank differs: {2, 7} comes before {3, 1}
    // forward, but behind it in reverse, where (7, 2) is compared with (1, 3).
    place(forward, row, [](const Values& each) { return std::pair(each.pair[0], each.pair[1]); });
    place(reverse, row, [](const Values& each) { return std::pair(each.pair[1], each.pair[0]); });
  }
  void erase(RecordAddress row) {
    for (auto* order : {&made, &byName, &byNumber, &forward, &reverse}) std::erase(*order, row);
    rows.erase(row);
  }
};

class RandomOperations : public Database {
protected:
  int some(int least, int most) { return std::uniform_int_distribution<int>(least, most)(random_); }
  // One letter, repeated one to three times, gives only 78 different names, so rows with equal
  // keys turn up often.
  std::string someName() {
    return std::string(static_cast<std::size_t>(some(1, 3)), static_cast<char>('A' + some(0, 25)));
  }

  void openAgain(int option) {
    start(20 * 4096); // 20 pages: the directory takes 12 of them
    ASSERT_EQ(open(option, declare, {.words = 4000 * 4096}), 0);
  }

  void create() {
    db::Row row = rows.create();
    ASSERT_TRUE(row);
    ASSERT_FALSE(model_.rows.contains(row.address()));
    // Eighths are exact in binary, so the weight can be tested for equality later.
    Values values{someName(), some(-50, 50), {some(0, 9), some(0, 9)}, some(0, 1000) / 8.0, {}, {}};
    // The values must be in the model before the place functions run, since these look up the key
    // of the new row there.
    model_.rows[row.address()] = values;
    model_.made.push_back(row.address());
    row.put(name, values.name);
    row.put(number, values.number);
    row.put(pair, values.pair);
    row.put(weight, values.weight);
    model_.placeName(row.address());
    model_.placeNumber(row.address());
    model_.placePair(row.address());
  }

  // A key that is stored again unchanged leaves the row where it is among equal ones.
  void change(RecordAddress address) {
    db::Row row(address);
    Values& values = model_.rows.at(address);
    switch (some(0, 6)) {
    case 0: {
      std::string before = std::exchange(values.name, someName());
      row.put(name, values.name);
      if (values.name != before) model_.placeName(address);
      break;
    }
    case 1: {
      int before = std::exchange(values.number, some(-50, 50));
      row.put(number, values.number);
      if (values.number != before) model_.placeNumber(address);
      break;
    }
    case 2: {
      std::vector<int> before = std::exchange(values.pair, {some(0, 9), some(0, 9)});
      row.put(pair, values.pair);
      if (values.pair != before) model_.placePair(address);
      break;
    }
    case 3: row.put(weight, values.weight = some(0, 1000) / 8.0); break;
    case 4: {
      // One draw in four makes a long curve of 4000 to 12000 values, the others have at most 40.
      // Zero is possible too, so empty arrays are stored and appended as well.
      std::vector<float> more(static_cast<std::size_t>(some(0, 3) == 0 ? some(4000, 12000) : some(0, 40)));
      for (float& each : more) each = static_cast<float>(some(0, 1000));
      if (some(0, 1) == 0) {
        row.put(curve, values.curve = more);
      } else {
        row.append(curve, more);
        values.curve.insert(values.curve.end(), more.begin(), more.end());
      }
      break;
    }
    case 5:
      values.notes.push_back(someName());
      row.append(notes, std::vector{values.notes.back()});
      break;
    default: row.put(notes, values.notes = {"one", "", someName()}); break;
    }
  }

  void compareRow(RecordAddress address) {
    const Values& values = model_.rows.at(address);
    db::Row row(address);
    ASSERT_EQ(row.get(name), values.name);
    ASSERT_EQ(row.get(number), values.number);
    ASSERT_EQ(row.get(pair), values.pair);
    ASSERT_EQ(row.get(weight), values.weight);
    ASSERT_EQ(row.get(curve), values.curve);
    ASSERT_EQ(row.get(notes), values.notes);
  }

  void compareOrder(const db::Name& key, int sign, const std::vector<RecordAddress>& order) {
    int table = key.meaning().table, field = key.meaning().field;
    // DSADIX counts positions from 1, the list from 0. Rows beyond the end of the list are not
    // noticed here, so compareAll() compares the number of rows first.
    for (std::size_t i = 0; i < order.size(); i++)
      ASSERT_EQ(DSADIX(table, field, sign, static_cast<int>(i) + 1), order[i]) << key.name() << " at " << i + 1;
  }

  void compareAll() {
    ASSERT_EQ(rows.size(), static_cast<int>(model_.made.size()));
    std::vector<RecordAddress> made;
    for (db::Row row : rows) made.push_back(row.address());
    ASSERT_EQ(made, model_.made);
    for (RecordAddress each : model_.made) ASSERT_NO_FATAL_FAILURE(compareRow(each));
    ASSERT_NO_FATAL_FAILURE(compareOrder(name, JNONE, model_.byName));
    ASSERT_NO_FATAL_FAILURE(compareOrder(number, JNONE, model_.byNumber));
    ASSERT_NO_FATAL_FAILURE(compareOrder(pair, JFORWD, model_.forward));
    ASSERT_NO_FATAL_FAILURE(compareOrder(pair, JREVER, model_.reverse));
  }

  void lookUp() {
    std::string wanted = someName();
    // The search runs from the front, so among rows with equal names the first one is expected,
    // and JNOADR if none has the name.
    auto found = std::ranges::find(model_.byName, wanted, [&](RecordAddress at) { return model_.rows.at(at).name; });
    ASSERT_EQ(db::find(name, wanted).address(), found == model_.byName.end() ? JNOADR : *found);
  }

  std::mt19937 random_;
  Model model_;
};

TEST_F(RandomOperations, AgreeWithAPlainModel) {
  const char* given = std::getenv("SEED");
  // The seed is printed so that a failed run can be repeated by setting SEED to it.
  unsigned seed = given ? static_cast<unsigned>(std::strtoul(given, nullptr, 10)) : std::random_device()();
  std::cout << "SEED=" << seed << std::endl;
  random_.seed(seed);
  Quiet hush(2);

  ASSERT_NO_FATAL_FAILURE(openAgain(JNEW));
  // A drop may be drawn before any save in the loop, so there must already be a saved state to
  // return to: the empty table.
  ASSERT_EQ(saveDatabase(), 0);
  Model saved = model_;
  for (int i = 0; i < 6000; i++) {
    int what = some(0, 999);
    bool shrink = i / 1000 % 2 == 1; // the table grows and shrinks in turn
    // While growing, 35 percent of the draws create and 15 percent erase; while shrinking it is
    // the other way round, as erasing takes what is left below 500. An empty table gets a new row
    // whatever was drawn, since there is none to pick.
    if (what < (shrink ? 150 : 350) || model_.made.empty()) {
      ASSERT_NO_FATAL_FAILURE(create());
    } else {
      RecordAddress row = model_.made[static_cast<std::size_t>(some(0, static_cast<int>(model_.made.size()) - 1))];
      if (what < 500) {
        rows.erase(db::Row(row));
        ASSERT_FALSE(DSCKAD(row, 0));
        model_.erase(row);
      } else if (what < 800) {
        ASSERT_NO_FATAL_FAILURE(change(row));
      } else if (what < 980) {
        ASSERT_NO_FATAL_FAILURE(compareRow(row));
        ASSERT_NO_FATAL_FAILURE(lookUp());
      } else if (what < 990) {
        ASSERT_EQ(saveDatabase(), 0);
        saved = model_;
      } else if (what < 995) {
        ASSERT_EQ(DSDBFS(0, 0), 0);
        ASSERT_NO_FATAL_FAILURE(openAgain(JOLD));
        ASSERT_NO_FATAL_FAILURE(compareAll()) << "closed and opened at " << i;
        // Closing has stored everything, so a later drop comes back to this state and not to the
        // last explicit save.
        saved = model_;
      } else {
        model_ = saved; // dropped: the next opening puts the file back to its last save
        // Nothing is saved or closed before this call, which is what makes it a drop.
        ASSERT_NO_FATAL_FAILURE(openAgain(JOLD));
        ASSERT_NO_FATAL_FAILURE(compareAll()) << "dropped and opened at " << i;
      }
    }
  }
  compareAll();
}

} // namespace
