// Wave statistics, and what is assigned to them and to wave directions.

#include "envfatigue/wave_statistics.h"

#include "envfatigue/scatter_library.h"
#include "module_fixture.h"
#include "tools/texts.h"

#include <numeric>

namespace {

using Reals = std::vector<float>;
using Names = std::vector<std::string>;

// Types diagrams into the form as a user would, calls the create, change, assign and delete
// commands, and checks the stored rows, the messages and what is loaded back into the form. The
// helpers fill the fields and the tests then call the command, since a command takes its input
// from the form. Cells refer to spectrum shapes and spreading functions by name, so many tests
// follow what happens to those names when a diagram changes. Wave directions and earthquake
// spectra go through the same commands.
class Seas : public Module {
protected:
  // Clears the form first, so that fields of an earlier input do not reach the next command. It
  // hides the open of Database, which the constructor of Module has already called.
  static void open(std::string_view name, std::string_view type) {
    XSCLRB();
    XSPTXT("Name", name);
    XSPTXT("Descr", "Typed");
    XSPALT("Type", type);
  }
  // So many cells with heights 1, 2, 3 ... and periods that are 5 higher.
  static void typeCells(std::string_view input, const std::array<std::string_view, 3>& idents, std::size_t count) {
    // The probabilities are equal: four cells run from (1, 6) to (4, 9) with 0.25 each.
    XSPALT(input, "Probability");
    Reals hs(count);
    std::iota(hs.begin(), hs.end(), 1.0f);
    XSPRVC(idents[0], hs);
    for (float& value : hs) value += 5;
    XSPRVC(idents[1], hs);
    XSPRVC(idents[2], Reals(count, 1 / static_cast<float>(count)));
  }
  static void create(std::string_view name, std::size_t cells) {
    open(name, "Scatter Diagram");
    typeCells("Input", {"ProHs", "ProTz", "Prob"}, cells);
    told([] { EXPECT_EQ(call("EFCCRE", "Cre+WSt+Sca+Acc"), GlCbkDone); });
  }
  // The height of the wind sea lets the tests tell diagrams apart. The other fields are 0.5, the
  // probability too, so three cells total 1.5.
  static void typeOchiHubble(std::string_view name, std::size_t cells, float windHs) {
    open(name, "All Param Scatter");
    XSPALT("SpcTyp", "Ochi Hubble");
    XSPALT("InpSpc", "Probability");
    for (std::string_view ident : {"PHss", "PTps", "PShs", "PTpw", "PShw", "AProb"})
      XSPRVC(ident, Reals(cells, 0.5f));
    XSPRVC("PHsw", Reals(cells, windHs));
  }
  static Names shapesOf(std::string_view name) { return db::find(WST::NAM, name).get(WST::SPC); }

  static db::Row direction(float degrees, std::string_view statistics) {
    const db::Row row = FWD::table.create({{FWD::OMG, 1}, {FWD::RES, 1}});
    row.put(FWD::DIR, waveDirectionKey(degrees));
    row.put(FWD::ANG, degrees * 0.017453293f);
    row.put(FWD::STA, statistics);
    return row;
  }
};

} // namespace

TEST_F(Seas, EachKindOfDiagramHasItsShape) {
  struct Case {
    std::string_view name, type, input;
    std::array<std::string_view, 3> idents;
    std::string_view stored, shape;
  };
  for (const Case& c :
       {Case{"TZ", "Scatter Diagram", "Input", {"ProHs", "ProTz", "Prob"}, "SCATTER", "PDPM1"},
        Case{"T1", "ISSC Scatter Diagram", "IInput", {"IProHs", "IProT1", "IProb"}, "ISSC-SCATTER", "PDIS"},
        Case{"TP", "Hs-Tp Scatter", "InpTp", {"TpProHs", "TpProTp", "TpProb"}, "HSTP-SCATTER", "PDTS"}}) {
    open(c.name, c.type);
    typeCells(c.input, c.idents, 4);
    const std::string text = told([] { EXPECT_EQ(call("EFCCRE", "Cre+WSt+Acc"), GlCbkDone); });
    EXPECT_TRUE(contains(text, "Total probability of scatter diagram " + std::string(c.name) + " is:")) << text;
    const db::Row row = db::find(WST::NAM, c.name);
    EXPECT_EQ(row.get(WST::TYP), c.stored);
    // The number of height classes, the number of period classes and the total probability, 4 *
    // 0.25 = 1.
    EXPECT_EQ(row.get(WST::PAR), (Reals{4, 4, 1}));
    EXPECT_EQ(row.get(WST::SPC), Names(4, std::string(c.shape)));
    EXPECT_EQ(row.get(WST::SPR), Names(4, "NONE"));
    EXPECT_EQ(readWaveStatistics(c.name)->cells[3].period, 9);
  }
}

// The user may have given the name to a function before the first diagram needs it.
TEST_F(Seas, ShapesTakeNoOtherFunctionForTheirOwn) {
  for (const auto& [name, kind] : {std::pair{"PDIS", ShapeKind::issc}, {"PDTS", ShapeKind::torsethaugen}}) {
    // Occupies the name that the shape would get, so nameOfShape has to append a 1. The later
    // calls show that it finds its own function again and leaves the user's as it was.
    ASSERT_TRUE(EFFUCD(name, {"WAV-SPC-PM", {}, {}}));
    EXPECT_EQ(nameOfShape({kind}), std::string(name) + "1");
    EXPECT_EQ(nameOfShape({kind}), std::string(name) + "1") << "there is one of each";
    EXPECT_EQ(readSpectrumShape(std::string(name) + "1")->kind, kind);
    EXPECT_EQ(EFFUCD(name)->type, "WAV-SPC-PM");
  }
}

TEST_F(Seas, OccurrencesBecomeProbabilitiesAndComeBack) {
  open("OCC", "Scatter Diagram");
  XSPALT("Input", "Occurence");
  XSPRVC("OccHs", Reals{1, 1, 2});
  XSPRVC("OccTz", Reals{5, 6, 5});
  // The counts total 100, so they are stored as 0.1, 0.3 and 0.6 with 100 as the third parameter.
  // That total is what turns them back into 10, 30 and 60 for the form.
  XSPIVC("Occur", std::vector<int>{10, 30, 60});
  EXPECT_EQ(told([] { EXPECT_EQ(call("EFCCRE", "Cre+WSt+Sca+Acc"), GlCbkDone); }), "");
  EXPECT_EQ(db::find(WST::NAM, "OCC").get(WST::PRB), (Reals{0.1f, 0.3f, 0.6f}));
  EXPECT_EQ(db::find(WST::NAM, "OCC").get(WST::PAR), (Reals{2, 2, 100}));

  XSCLRB();
  XSPTXT("Name", "OCC");
  EXPECT_EQ(call("EFCCRE", "Cha+WSt+Nam+Upd"), GlCbkDone);
  EXPECT_EQ(XSGIVC("Occur").value, (std::vector<int>{10, 30, 60}));
  EXPECT_EQ(XSGTVC("SetAppState").value, (Names{"ScatDia", "InpOccu"}));
}

TEST_F(Seas, WhatCannotBeADiagramIsRefused) {
  told([] { EFWSBI(); });
  create("TAKEN", 2);
  struct Case {
    std::string_view name;
    std::vector<int> occurrences;
    std::string_view complaint;
  };
  // In each case the command stops and stores nothing. Counts of 0 make no cells, so two zeros are
  // refused like an empty list, and 626 points are one more than the limit. The message about
  // TAKEN pads the name to 12 characters.
  for (const Case& c : {Case{"KAL-NA", {1}, "KAL-NA scatter can not be changed."},
                        Case{"TAKEN", {1}, "Wave statistics TAKEN        already exists"},
                        Case{"NEW", {}, "No cells in the diagram specified. The"},
                        Case{"NEW", {0, 0}, "No cells in the diagram specified. The"},
                        Case{"NEW", {5, -1}, "occurs less than 0 times"},
                        Case{"NEW", std::vector<int>(626, 1), "More than   625 points are given"}}) {
    open(c.name, "Scatter Diagram");
    XSPALT("Input", "Occurence");
    XSPRVC("OccHs", Reals(c.occurrences.size(), 1));
    XSPRVC("OccTz", Reals(c.occurrences.size(), 5));
    XSPIVC("Occur", c.occurrences);
    const std::string text = told([] { EXPECT_EQ(call("EFCCRE", "Cre+WSt+Sca+Acc"), GlCbkStop); });
    EXPECT_TRUE(contains(text, c.complaint)) << text;
  }
  // The two built-in diagrams and TAKEN.
  EXPECT_EQ(WST::table.size(), 3);
  EXPECT_EQ(readWaveStatistics("TAKEN")->cells.size(), 2u);
}

TEST_F(Seas, AChangeKeepsSpreadingAndLeavesOtherDiagramsAlone) {
  create("ONE", 3);
  create("OTHER", 5);
  db::find(WST::NAM, "ONE").put(WST::SPR, Names{"A", "B", "C"});
  struct Case {
    std::size_t cells;
    Names spreading;
    bool told;
  };
  // The cases build on each other. Two cells after three keep the first two names, A and B; four
  // cells after those two take A throughout.
  for (const Case& c : {Case{3, {"A", "B", "C"}, false}, Case{2, {"A", "B"}, true}, Case{4, Names(4, "A"), true}}) {
    XSCLRB();
    // The change below must go by the name typed for it, not by the diagram that was loaded last.
    XSPTXT("Name", "OTHER"); // looked at, but not changed
    EXPECT_EQ(call("EFCCRE", "Cha+WSt+Nam+Upd"), GlCbkDone);
    open("ONE", "Scatter Diagram");
    typeCells("Input", {"ProHs", "ProTz", "Prob"}, c.cells);
    const std::string text = told([] { EXPECT_EQ(call("EFCCRE", "Cha+WSt+Acc"), GlCbkDone); });
    EXPECT_EQ(contains(text, "has changed. Check assigned"), c.told) << text;
    EXPECT_EQ(db::find(WST::NAM, "ONE").get(WST::SPR), c.spreading);
    EXPECT_EQ(readWaveStatistics("OTHER")->cells.size(), 5u);
  }
}

// Of as many sea states as before, those that stay as they were keep their spreading wherever they stand. The others take
// over what is left, which is told where it may be wrong.
TEST_F(Seas, AChangeOfSomeSeaStatesKeepsTheSpreadingOfTheOthers) {
  struct Diagram {
    Reals hs, periods;
    std::vector<int> occurrences;
  };
  // Heights, periods and occurrences are parallel lists, and the letters assigned later go by
  // position: in usual A is (2, 6), B and C are both (4, 8) and D is (9, 11).
  const Diagram usual{{2, 4, 4, 9}, {6, 8, 8, 11}, {60, 18, 18, 3}}, steep{{2, 4, 6, 8}, {8, 8, 8, 8}, {96, 1, 1, 1}},
      site{{1, 2, 3, 4}, {5, 6, 7, 8}, {10, 30, 40, 20}}, moved{{2, 4, 3, 1}, {6, 8, 7.5f, 5.5f}, {30, 20, 40, 10}};
  struct Case {
    Diagram before, now;
    Names spreading;
    bool told = false;
    Names assigned = {"A", "B", "C", "D"};
  };
  // In the first case (2, 6), (4, 8) and (9, 11) are found again and keep A, B and D. C is left
  // for (4, 8.5), and with one candidate nothing is told. From site to moved B and D stay, but two
  // cells have new periods, so the choice between A and C is told. In the last case both names
  // left over are A, so there is no doubt to tell.
  for (const Case& c :
       {Case{usual, {{2, 4, 9, 4}, {6, 8, 11, 8.5f}, {60, 18, 3, 18}}, {"A", "B", "D", "C"}}, // one moved behind
        Case{usual, {{4, 9, 2, 4}, {8, 11, 6, 8.5f}, {18, 3, 59, 19}}, {"B", "D", "A", "C"}}, // two
        Case{usual, {{9, 4, 4, 2}, {11, 8, 8.5f, 6}, {3, 18, 18, 60}}, {"D", "B", "C", "A"}}, // another order
        Case{usual, {{2, 4, 4, 9}, {6, 8, 8, 11}, {70, 18, 18, 3}}, {"A", "B", "C", "D"}},    // another total
        Case{steep, {{2, 6, 8, 4}, {8, 8, 8, 8.5f}, {96, 1, 1, 1}}, {"A", "C", "D", "B"}},    // one moved behind
        Case{steep, {{4, 6, 8, 9}, {8, 8, 8, 8}, {96, 1, 1, 1}}, {"A", "C", "D", "B"}, true}, // all one class up
        Case{steep, {{1, 2, 4, 6}, {8, 8, 8, 8}, {96, 1, 1, 1}}, {"A", "D", "B", "C"}, true}, // and down
        Case{site, {{2, 3, 4, 1}, {6, 7, 8, 5}, {30, 40, 21, 11}}, {"B", "C", "D", "A"}}, // as high, but not as often
        Case{site, moved, {"B", "D", "C", "A"}, true},
        Case{site, moved, {"A", "B", "A", "A"}, false, {"A", "A", "A", "B"}}})
    for (bool occurrences : {true, false}) {
      // Types the same diagram in either form. Divided by 99, the occurrences of usual and steep
      // total 1, while the 100 of site total 1.01.
      const auto type = [&](const Diagram& diagram) {
        open("ONE", "Scatter Diagram");
        XSPALT("Input", occurrences ? "Occurence" : "Probability");
        XSPRVC(occurrences ? "OccHs" : "ProHs", diagram.hs);
        XSPRVC(occurrences ? "OccTz" : "ProTz", diagram.periods);
        if (occurrences) XSPIVC("Occur", diagram.occurrences);
        Reals shares;
        for (int each : diagram.occurrences) shares.push_back(static_cast<float>(each) / 99);
        if (!occurrences) XSPRVC("Prob", shares);
      };
      type(c.before);
      told([] { EXPECT_EQ(call("EFCCRE", "Cre+WSt+Sca+Acc"), GlCbkDone); });
      const db::Row row = db::find(WST::NAM, "ONE");
      // A new diagram has the spreading NONE in its cells, so the names are put in between the
      // creation and the change.
      row.put(WST::SPR, c.assigned);
      type(c.now);
      const std::string text = told([] { EXPECT_EQ(call("EFCCRE", "Cha+WSt+Acc"), GlCbkDone); });
      EXPECT_EQ(db::find(WST::NAM, "ONE").get(WST::SPR), c.spreading) << occurrences;
      EXPECT_EQ(contains(text, "Part of the wave statistics data for ONE has changed. Check"), c.told) << text;
      // The next round creates ONE again, which is refused while the name exists.
      WST::table.erase(db::find(WST::NAM, "ONE"));
    }
}

// A change begins with the default shape. Nobody may take the next result for one with the old shape.
TEST_F(Seas, AChangeTellsThatShapesAreLost) {
  create("ONE", 3);
  // The first round has nothing but default shapes to lose and must stay silent. In the second the
  // PDJO1 of the middle cell gives way to PDPM1, which must be told.
  for (bool assigned : {false, true}) {
    if (assigned) db::find(WST::NAM, "ONE").put(WST::SPC, Names{"PDPM1", "PDJO1", "PDPM1"});
    open("ONE", "Scatter Diagram");
    typeCells("Input", {"ProHs", "ProTz", "Prob"}, 3);
    const std::string text = told([] { EXPECT_EQ(call("EFCCRE", "Cha+WSt+Acc"), GlCbkDone); });
    EXPECT_EQ(contains(text, "The default spectrum shape is used for ONE"), assigned) << text;
    EXPECT_EQ(shapesOf("ONE"), Names(3, "PDPM1"));
  }
}

TEST_F(Seas, CellsOfAllParametersNeverShareAShape) {
  // A takes PDOH1 to PDOH3, so B begins at PDOH4 although its cells have the same parameters.
  for (const auto& [name, cells] : {std::pair("A", 3), std::pair("B", 2)}) {
    typeOchiHubble(name, static_cast<std::size_t>(cells), 1);
    told([] { EXPECT_EQ(call("EFCCRE", "Cre+WSt+APS+Acc"), GlCbkDone); });
  }
  EXPECT_EQ(shapesOf("B"), (Names{"PDOH4", "PDOH5"}));

  // As many cells as before keep their shapes, another number gets new ones.
  typeOchiHubble("A", 3, 7);
  told([] { EXPECT_EQ(call("EFCCRE", "Cha+WSt+Acc"), GlCbkDone); });
  EXPECT_EQ(shapesOf("A"), (Names{"PDOH1", "PDOH2", "PDOH3"}));
  EXPECT_EQ(EFFUCD("PDOH3")->parameters, (Reals{3, 0.5f, 7, 0.5f, 0.5f}));
  // With one cell instead of three the old shapes are given up. The new one becomes PDOH6, after
  // the PDOH5 of B, and not a number that was freed.
  typeOchiHubble("A", 1, 8);
  told([] { EXPECT_EQ(call("EFCCRE", "Cha+WSt+Acc"), GlCbkDone); });
  EXPECT_EQ(shapesOf("A"), Names{"PDOH6"});
  EXPECT_FALSE(db::find(FUN::NAM, "PDOH1"));
  EXPECT_EQ(readSpectrumShape("PDOH6")->windSea.hs, 8);
  EXPECT_EQ(readSpectrumShape("PDOH4")->windSea.hs, 1);

  XSCLRB();
  XSPTXT("Name", "A");
  EXPECT_EQ(call("EFCCRE", "Cha+WSt+Nam+Upd"), GlCbkDone);
  EXPECT_EQ(XSGRVC("PHsw").value, Reals{8});
}

TEST_F(Seas, NordenstromsModelKeepsItsParameters) {
  XSCLRB();
  // Puts the proposals into the form. The 11 heights and the maximum of 21 that are stored below
  // come from here, as the test does not type them.
  EXPECT_EQ(call("EFCCRE", "Cre+WSt+Upd"), GlCbkDone);
  XSPTXT("Name", "NOR");
  XSPALT("Type", "Nordenstrom");
  XSPALT("TzDis", "Log Normal");
  // Typed out of order; they are stored and loaded back as 5, 10, 15.
  const Reals periods{15, 5, 10};
  for (std::string_view ident : {"Tv", "ProTv", "H0", "HcH0", "Gamma"}) XSPRVC(ident, periods);
  EXPECT_EQ(call("EFCCRE", "Cre+WSt+Nor+Acc"), GlCbkDone);
  const Reals stored = db::find(WST::NAM, "NOR").get(WST::PAR);
  // 15 leading values are followed by rows of five, one value from each typed list. The length of
  // 215 is 15 + 40 * 5, though three rows are typed here.
  ASSERT_EQ(stored.size(), 215u);
  EXPECT_EQ(Reals(stored.begin(), stored.begin() + 21),
            (Reals{1, 1, 1, 3, 11, 20, 1, 3, 21, 1.68f, 0.75f, 0.143f, 2.83f, 0.44f, 0.12f, 5, 5, 5, 5, 5, 10}));

  XSCLRB();
  XSPTXT("Name", "NOR");
  EXPECT_EQ(call("EFCCRE", "Cha+WSt+Nam+Upd"), GlCbkDone);
  EXPECT_EQ(XSGRVC("Gamma").value, (Reals{5, 10, 15}));
  EXPECT_EQ(XSGALT("TzDis").value, "Log Normal");
  EXPECT_EQ(XSGINT("NHs").value, 11);

  // For results in feet others are proposed: 21 m, and Hs = 1.68 Hv^0.75 in m.
  DACHRC("GRAVITY", 32.185f);
  EXPECT_EQ(call("EFCCRE", "Cre+WSt+Upd"), GlCbkDone);
  EXPECT_EQ(XSGREA("MaxHs").value, 68.9f);
  // With 32.185 / 9.81 = 3.2808 ft in a metre, 21 m become 68.9 ft. Hs and Hv both change their
  // unit, so the factor grows by 3.2808^0.25 = 1.3458 to 1.68 * 1.3458 = 2.261, and the exponent
  // stays.
  EXPECT_EQ(XSGREA("AH").value, 2.261f);
  EXPECT_EQ(XSGREA("BH").value, 0.75f);
}

TEST_F(Seas, ShapesAreAssignedToCells) {
  create("SC", 4);
  const auto assign = [](std::string_view type, std::string_view part, float gamma = 3.3f) {
    XSCLRB();
    XSPTXT("StaNam", "SC");
    EXPECT_EQ(call("EFCASS", "Ass+WSS+Upd"), GlCbkDone);
    XSPALT("SpcTyp", type);
    XSPALT("SeaSta", part);
    XSPREA("Gamma", gamma);
    // The limits are included: heights 2 to 3 and periods up to 8 pick the cells (2, 7) and (3, 8)
    // of the four.
    XSPREA("LowHs", 2);
    XSPREA("UppHs", 3);
    XSPREA("LowTz", 0);
    XSPREA("UppTz", 8);
    return call("EFCASS", "Ass+WSS+Acc");
  };
  EXPECT_EQ(assign("Jonswap", "Part"), GlCbkDone);
  EXPECT_EQ(shapesOf("SC"), (Names{"PDPM1", "PDJO1", "PDJO1", "PDPM1"}));
  // A gamma of 2 is a new shape and becomes PDJO2. The call after it asks for 3.3 again and has to
  // find PDJO1 instead of making a third.
  EXPECT_EQ(assign("Jonswap", "Part", 2), GlCbkDone);
  EXPECT_EQ(assign("Jonswap", "All"), GlCbkDone); // the first one again
  EXPECT_EQ(shapesOf("SC"), Names(4, "PDJO1"));
  EXPECT_EQ(readSpectrumShape("PDJO2")->gamma, 2);

  // SC is of type SCATTER, and these two shapes need a diagram of their own kind. The three
  // refusals must leave the assigned shapes untouched, which is checked after them.
  EXPECT_TRUE(contains(told([&] { EXPECT_EQ(assign("ISSC", "All"), GlCbkStop); }), "is not of type ISSC-SCATTER"));
  EXPECT_TRUE(
      contains(told([&] { EXPECT_EQ(assign("Torsethaugen", "All"), GlCbkStop); }), "is not of type HSTP-SCATTER"));
  EXPECT_TRUE(contains(told([&] { EXPECT_EQ(assign("Jonswap", "All", 0), GlCbkStop); }), "must be greater than 0"));
  EXPECT_EQ(shapesOf("SC"), Names(4, "PDJO1"));

  XSCLRB();
  XSPTXT("StaNam", "SC");
  XSPTXT("SprNam", "COS2");
  XSPALT("SeaSta", "All");
  EXPECT_TRUE(contains(told([] { EXPECT_EQ(call("EFCASS", "Ass+WSF+Acc"), GlCbkStop); }), "COS2     does not exist"));
  EFFUCD("COS2", {"WAV-SPR-COS", {"Squared"}, {2}});
  EXPECT_EQ(call("EFCASS", "Ass+WSF+Acc"), GlCbkDone);
  EXPECT_EQ(readWaveStatistics("SC")->cells[3].spreading, "COS2");
}

TEST_F(Seas, DirectionsHaveAProbabilityAndStatistics) {
  create("SC", 1);
  // Created before the direction 0, yet second in the list of directions, so the list does not go
  // by the order of creation.
  const db::Row row = direction(16.875f, "$NONE");
  direction(0, "NONE");
  const float listed = EFFWDA().at(1); // rounded, but found again
  const auto choose = [&] {
    XSCLRB();
    XSPREA("WavDir", listed);
  };
  choose();
  EXPECT_EQ(call("EFCASS", "Ass+WSt+Dir+Upd"), GlCbkDone);
  EXPECT_EQ(XSGTYP("StaNam"), "UND");
  XSPTXT("StaNam", "SC");
  EXPECT_EQ(call("EFCASS", "Ass+WSt+Acc"), GlCbkDone);
  // The form is not cleared here, so the direction chosen before still applies to the probability.
  XSPREA("Prob", 0.6f);
  EXPECT_EQ(call("EFCASS", "Ass+WDP+Acc"), GlCbkDone);
  EXPECT_EQ(row.get(FWD::STA), "SC");
  choose();
  EXPECT_EQ(call("EFCASS", "Ass+WDP+Dir+Upd"), GlCbkDone);
  EXPECT_EQ(XSGREA("Prob").value, 0.6f);
  EXPECT_EQ(waveDirectionKey(0.005f), 36001);
}

TEST_F(Seas, AnEmptiedListIsNoNewsRightAfterADeletion) {
  create("SC", 1);
  XSCLRB();
  // GONE does not exist, and SC must be deleted all the same.
  XSPTVC("Name", {"SC", "GONE"});
  EXPECT_EQ(call("EFCDEL", "Del+WaS+Acc"), GlCbkDone);
  EXPECT_EQ(WST::table.size(), 0);
  // The first fill after the deletion finds the table empty and returns without a word. That holds
  // for one call; the next one stops with the message.
  EXPECT_EQ(told([] { EXPECT_EQ(call("EFCDEL", "Del+WaS+Nam+Fil"), GlCbkDone); }), "");
  EXPECT_TRUE(contains(told([] { EXPECT_EQ(call("EFCDEL", "Del+WaS+Nam+Fil"), GlCbkStop); }),
                       "No wave statistics exist, thus none can be deleted."));
}

TEST_F(Seas, EarthquakeFunctionsAreSortedAndNamedOnce) {
  const auto type = [](std::string_view name) {
    XSCLRB();
    XSPTXT("Name", name);
    XSPALT("Type", "Displacement");
    // Out of order, so the values must move with their frequencies: 0.5, 1, 2 go with 20, 10, 30.
    XSPRVC("Freq", Reals{1, 0.5f, 2});
    XSPRVC("Value", Reals{10, 20, 30});
  };
  type("EQ1");
  EXPECT_EQ(call("EFCCRE", "Cre+EqS+Acc"), GlCbkDone);
  EXPECT_EQ(EFFUCD("EQ1")->type, "EQU-SPC-DIS");
  EXPECT_EQ(EFFNXY("EQ1")->ordinates, (Reals{20, 10, 30}));
  type("EQ1");
  EXPECT_TRUE(
      contains(told([] { EXPECT_EQ(call("EFCCRE", "Cre+EqS+Acc"), GlCbkStop); }), "as function type: EQU-SPC-DIS"));
  type("EQ2");
  // Frequencies without values are refused, even under a name that is free.
  XSPUND("Value");
  EXPECT_TRUE(contains(told([] { EXPECT_EQ(call("EFCCRE", "Cre+EqS+Acc"), GlCbkStop); }),
                       "earthquake spectrum is not stored"));
}
