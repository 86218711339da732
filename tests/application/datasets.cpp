// Data sets, the names of bodies and of their pairs, and the matrices that belong to them.

#include "application/data/datasets.h"

#include "application/data/results.h"
#include "database.h"
#include "database/settings.h"
#include "tools/texts.h"

namespace {

using Names = std::vector<std::string>;

class DataSets : public NewDatabase {
protected:
  // A 6 by 6 matrix of zeros but for one element off the diagonal. The tests read that element
  // back, so its value tells which stored matrix was returned.
  static Matrix filled(float value) {
    Matrix matrix{.rows = 6, .values = std::vector<float>(36, 0)};
    matrix.at(3, 5) = value;
    return matrix;
  }
  static void store(std::string_view owner, float frequency, float value) {
    // The description has to be stored before the matrix: RSPMAT fails for a kind that has none,
    // as the restoring matrix shows further down.
    ASSERT_TRUE(RSMACC(owner, MatrixKind::addedMass, {{"Added mass matrix", "Mass"}, {100}}));
    ASSERT_TRUE(RSPMAT(owner, MatrixKind::addedMass, frequency, filled(value)));
  }
};

TEST_F(DataSets, AreFoundByTheirName) {
  addBody("SHIP", 2);
  EXPECT_EQ(currentDataSet(), "SHIP");
  EXPECT_EQ(dataSetNames(), (Names{"COMMON", "SHIP"}));
  EXPECT_EQ(BODDIR("COMMON"), 1);
  // A failed selection must not move anything; directory 2 and the name SHIP are checked again
  // below.
  EXPECT_TRUE(contains(told([] { EXPECT_FALSE(selectDataSet("BARGE")); }), "Cannot Find body: BARGE"));
  EXPECT_FALSE(RSSUPD("BARGE"));
  EXPECT_EQ(DSCDIR().directory, 2);
  EXPECT_EQ(DAGETC("BODY NAME"), "SHIP");
  EXPECT_TRUE(selectDataSet("COMMON"));
  EXPECT_EQ(currentDataSet(), "COMMON");
}

TEST_F(DataSets, BodiesWhoseNamesBeginAlikeAreToldApart) {
  // The directories are 2 for SHIP2, 3 for SHIP, 4 for BARGE and 5 for SHIP-A. A body's number in
  // a pair is one less, so SHIP-A with SHIP is " 4. 2".
  for (int i = 0; const char* name : {"SHIP2", "SHIP", "BARGE", "SHIP-A"}) addBody(name, 2 + i++);
  EXPECT_EQ(RSBLST({"BARGE", "COMMON", "SHIP"}), (Names{"BARGE", "SHIP"}));
  DACHIC("MULTIPLE BODY", 1);
  EXPECT_EQ(RSBLST({"BARGE", "COMMON", "SHIP"}), (Names{"BARGE", "SHIP", "BARGE-SHIP", "SHIP-BARGE"}));

  struct Case {
    const char *text, *first, *second, *owner;
  };
  // The pair's numbers are places in the result file, not in the alphabet.
  for (const Case& each : {Case{"SHIP2-BARGE", "SHIP2", "BARGE", " 1. 3"}, Case{"SHIP2", "SHIP2", "", "SHIP2"},
                           Case{"SHIP-A", "SHIP-A", "", "SHIP-A"}, Case{"SHIP-A-SHIP", "SHIP-A", "SHIP", " 4. 2"},
                           Case{"BARGE-SHIP-A", "BARGE", "SHIP-A", " 3. 4"}}) {
    // A hyphen can belong to a name, so the text cannot simply be cut at the first one: SHIP-A is
    // one body, while SHIP-A-SHIP is SHIP-A and SHIP.
    const auto pair = RSBPAI(each.text);
    ASSERT_TRUE(pair) << each.text;
    EXPECT_EQ(pair->first, each.first);
    EXPECT_EQ(pair->second, each.second);
    EXPECT_EQ(pair->owner, each.owner);
  }
  // Refused are an empty or unknown name, a missing or unknown second body, a body paired with
  // itself, and COMMON, which is no body.
  for (const char* text : {"", "SHIP3", "SHIP-", "SHIP-TUG", "SHIP-SHIP", "COMMON"})
    EXPECT_FALSE(RSBPAI(text)) << text;
}

TEST_F(DataSets, MatricesComeFromTheBodyThatIsAskedFor) {
  addBody("SHIP", 2);
  addBody("BARGE", 3);
  store("SHIP", 0.5f, 1);
  store("BARGE", 0.5f, 2);
  store(pairLabel(1, 2), 0.5f, 3);
  // Makes SHIP current again after BARGE was added. An empty owner below means the current body.
  ASSERT_TRUE(RSSUPD("SHIP"));

  // Asks for 0.5009 although 0.5 was stored: frequencies that differ this little count as the
  // same.
  const auto value = [](std::string_view owner) { return RSMATG(owner, MatrixKind::addedMass, 0.5009f).at(3, 5); };
  EXPECT_EQ(value(""), 1);
  EXPECT_EQ(value("BARGE"), 2);
  EXPECT_EQ(value(" 1. 2"), 3);
  EXPECT_EQ(DSCDIR().directory, 2);

  // Replaces the matrix at 0.5 and keeps the stored frequency, whereas 0.502 is far enough away to
  // become an entry of its own.
  store("SHIP", 0.4995f, 4); // the same frequency
  store("SHIP", 0.502f, 5);
  EXPECT_EQ(RSMFRQ("SHIP", MatrixKind::addedMass), (std::vector<float>{0.5f, 0.502f}));
  EXPECT_EQ(value(""), 4);

  const std::string text = told([] {
    // The status tells the causes apart: -2 for a frequency that is not stored, -3 for a size
    // other than the stored 6 by 6, -1 when the matrix or the body does not exist.
    EXPECT_EQ(RSMATG("SHIP", MatrixKind::addedMass, 0.6f).status, -2);
    EXPECT_EQ(RSMATG("SHIP", MatrixKind::addedMass, 0.5f, 12, 12).status, -3);
    EXPECT_EQ(RSMATG("SHIP", MatrixKind::viscousDamping, 0).status, -1);
    EXPECT_EQ(RSMATG("TUG", MatrixKind::addedMass, 0.5f).status, -1);
    EXPECT_FALSE(RSPMAT("SHIP", MatrixKind::restoring, 0, filled(1)));
  });
  for (const char* line : {"Added mass matrix for frequency .600     does not exist.", "MATRIX( 6, 6) stored",
                           "Viscous damping matrix does not exist", "Cannot Find body: TUG", "No matrix data stored"})
    EXPECT_TRUE(contains(text, line)) << line << "\n" << text;
  // Reading from other bodies, and failing to, leaves the current directory as it was.
  EXPECT_EQ(DSCDIR().directory, 2);
}

} // namespace
