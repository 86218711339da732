// The commands of the application, as the environment calls them: the values of the dialog are in the buffer.

#include "application/commands/commands.h"

#include "application/data/results.h"
#include "application/data/transfer_functions.h"
#include "database.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "tools/texts.h"

namespace {

class ApplicationCommands : public NewDatabase {
protected:
  // A ship with two points, two response variables and three response spectra.
  ApplicationCommands() {
    // Comes first because it makes SHIP the current data set, in directory 2; what is stored after
    // it lands there.
    addBody("SHIP", 2);
    for (const char* name : {"BOW10", "BOW2"}) storePoint(name);
    for (const auto& [name, type] : {std::pair{"HEAVE", "RIGID-MOTION"}, {"RELMOT", "RES-VAR"}}) {
      EXPECT_TRUE(RSTRCC(name, {.type = type, .texts = {}}));
      // Stored with the higher speed first, so that the list "0 20 " in the first test shows
      // sorting and not the order of storing.
      for (float froude : {0.2f, 0.0f}) EXPECT_TRUE(RSTRDP(name, 90, froude, {{1}, {1}, {0}}));
    }
    for (int number : {1, 2, 3}) EXPECT_TRUE(EFFUCD(*RGENAM(ResultKind::spectrum, number), {"RES-SPC-AUTO", {}, {}}));
    DAPUIA("MAX_RE_SPEC", std::vector{3}, 2);
    registerWaveDirection(90);
  }

  static void storePoint(const char* name) {
    // Points belong to the settings directory, not to the body. The scope ends with this function,
    // after which directory 2 is current again, as the tests on deleting points rely on.
    DirectoryScope common(settingsDirectory());
    const db::Row row = SPP::table.create();
    row.put(SPP::NAM, name);
  }

  // The values under the ident after a list was filled, and what was said.
  static std::string filled(GlCbkStatus (*callback)(GlActionText), GlActionText action, std::string_view ident) {
    // The buffer is emptied first, so a value found afterwards comes from this call. The result is
    // what was said, followed by the values, each with a space after it. If the callback stores
    // nothing under the ident, no type matches and the messages stand alone.
    XSCLRB();
    std::string text = told([&] { callback(action); });
    const std::string type = XSGTYP(ident);
    if (type == "TVC")
      for (const std::string& name : XSGTVC(ident).value) text += name + " ";
    if (type == "IVC")
      for (int number : XSGIVC(ident).value) text += std::to_string(number) + " ";
    // Hundredths as whole numbers avoid comparing printed decimals: a Froude number of 0.2 becomes
    // 20 and a direction of 90 becomes 9000.
    if (type == "RVC")
      for (float number : XSGRVC(ident).value) text += std::to_string(static_cast<int>(number * 100)) + " ";
    return text;
  }
};

TEST_F(ApplicationCommands, ListsOfferWhatIsStored) {
  EXPECT_EQ(filled(PCLSTF, "Froude+Fil", "FroudeList"), "0 20 ");
  EXPECT_EQ(filled(PCSELF, "Sel+Dat+Nam+Fil", "Name"), "COMMON SHIP ");
  EXPECT_EQ(filled(PCCHAF, "Cha+RVa+Nms+Fil", "Names"), "HEAVE ");
  // BOW10 was stored first and also precedes BOW2 by plain character order; the list sorts by the
  // number in the name.
  EXPECT_EQ(filled(PCCREF, "Cre+LTR+PNm+Fil", "PoiNam"), "BOW2 BOW10 ");
  EXPECT_EQ(filled(PCDISF, "Dis+RSp+RSp+Fil", "RSpec"), "1 2 3 ");
  EXPECT_EQ(filled(PCDISF, "Dis+RVa+Di5+Fil", "MWavDi5"), "9000 ");
  EXPECT_EQ(filled(PCPRIF, "Pri+RVa+Nam+Fil", "Name"), "HEAVE RELMOT ");
  EXPECT_EQ(filled(PCPRIF, "Pri+Wor+Nam+Fil", "Name"), "");
  EXPECT_TRUE(filled(PCPRIF, "Pri+Mat+AdM+Ele+Fil", "Elem").starts_with("11 12 13 14 15 16 21"));
  EXPECT_EQ(filled(PCASSC, "Ass+SPC+ScNm+Fil", "SpcNam"), "   ** No Speed-reduction curve exist\n");
  EXPECT_EQ(filled(PCDISF, "Dis+RVa+RVS+Fil", "RVaS"), "   ** No Second order response variable exist\n");

  // A display shows one body unless the presentation options say so; of a matrix, one or a pair.
  EXPECT_EQ(filled(PCDISF, "Dis+RSp+Bdy+Fil", "MBody"), "");
  // With this choice the same list that was empty above offers the data sets. The list for a
  // matrix leaves COMMON out, since it is no body.
  DACHIC("BODY ON PLOT", 2);
  EXPECT_EQ(filled(PCDISF, "Dis+RSp+Bdy+Fil", "MBody"), "COMMON SHIP ");
  EXPECT_EQ(filled(PCDISF, "Dis+Mat+AdM+Bdy+Fil", "MBody"), "SHIP ");
  DACHIC("MULTIPLE BODY", 1);
  addBody("BARGE", 3);
  // Two bodies give four entries: each alone, then the pair in both orders, because a matrix
  // between two bodies depends on which comes first.
  EXPECT_EQ(filled(PCDISF, "Dis+Mat+AdM+Bdy+Fil", "MBody"), "BARGE SHIP BARGE-SHIP SHIP-BARGE ");
  EXPECT_EQ(told([] { EXPECT_EQ(PCPRIF("Pri+Mat+AdM+Fre+Fil"), GlCbkStop); }),
            "   ** Added mass matrix does not exist\n");
}

TEST_F(ApplicationCommands, SelectDataSet) {
  EXPECT_EQ(PCSELF("Sel+Dat+Upd"), GlCbkDone);
  // The update routine fills in the name of the current data set, which is SHIP since the fixture
  // added it last.
  EXPECT_EQ(XSGTXT("Name").value, "SHIP");
  // Lower case is accepted: the data set COMMON is found and becomes current.
  XSPTXT("Name", "common");
  const std::string text = told([] { EXPECT_EQ(PCSELF("Sel+Dat+Acc"), GlCbkDone); });
  EXPECT_TRUE(contains(text, "SHIP              to  COMMON")) << text;
  EXPECT_EQ(DSCDIR().directory, 1);
  // An unknown name stops the command and leaves the earlier selection, COMMON, in force.
  XSPTXT("Name", "TUG");
  told([] { EXPECT_EQ(PCSELF("Sel+Dat+Acc"), GlCbkStop); });
  EXPECT_EQ(DAGETC("BODY NAME"), "COMMON");
}

TEST_F(ApplicationCommands, DeletesNames) {
  EXPECT_EQ(PCDELF("Del+SPP+Upd"), GlCbkDone);
  XSPTVC("Name", std::vector<std::string>(300, "STERN")); // as many as the list offers
  // The same missing name 300 times gives 300 messages: entries are neither merged nor cut off at
  // a smaller limit.
  EXPECT_EQ(count(told([] { PCDELF("Del+SPP+Acc"); }), "Cannot delete"), 300);
  // The missing name stands between two stored ones to show that the command goes on after a
  // failure and still ends as done.
  XSPTVC("Name", {"BOW2", "STERN", "BOW10"});
  EXPECT_EQ(told([] { EXPECT_EQ(PCDELF("Del+SPP+Acc"), GlCbkDone); }), "      Deleted Specific Point: BOW2\n"
                                                                       "      Cannot delete Specific Point: STERN\n"
                                                                       "      Deleted Specific Point: BOW10\n");
  // The list that is filled again right after it says nothing.
  EXPECT_EQ(filled(PCDELF, "Del+SPP+Nam+Fil", "Name"), "");
  // The silence lasts for one filling. The second time the list is still empty, and now the remark
  // appears.
  EXPECT_EQ(filled(PCDELF, "Del+SPP+Nam+Fil", "Name"), "    * No Specific Point exist, thus none can be deleted.\n");
  // The points were deleted in the settings directory, yet the body's directory is still the
  // current one.
  EXPECT_EQ(DSCDIR().directory, 2);
}

TEST_F(ApplicationCommands, DeletesTheLastResponseSpectraOnly) {
  // Clears the buffer each time, so that the numbers of a refused attempt cannot be taken for
  // those of the next.
  const auto accept = [](std::vector<int> numbers) {
    XSCLRB();
    XSPIVC("Numb", numbers);
    GlCbkStatus status = GlCbkDone;
    told([&] { status = PCDELF("Del+RSp+Acc"); });
    return status;
  };
  // Of the spectra 1, 2 and 3, the choice must be an ascending run up to the last. {1, 3} has a
  // gap, {1, 2} would leave 3 behind, {3, 2} is in the wrong order and {} names none.
  for (const std::vector<int>& numbers : {std::vector{1, 3}, {1, 2}, {3, 2}, {}})
    EXPECT_EQ(accept(numbers), GlCbkStop);
  // Also shows that the refused attempts deleted nothing, as 2 and 3 are still there. Afterwards 1
  // is the last one and may go too.
  EXPECT_EQ(accept({2, 3}), GlCbkDone);
  EXPECT_EQ(filled(PCDELF, "Del+RSp+Num+Fil", "Numb"), "1 ");
  EXPECT_EQ(accept({1}), GlCbkDone);
}

} // namespace
