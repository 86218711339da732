// The module's commands, called as the menu calls them.

#include "envfatigue/functions.h"
#include "envfatigue/sn_curves.h"
#include "envfatigue/sn_library.h"
#include "module_fixture.h"
#include "tools/texts.h"

namespace {

using Names = std::vector<std::string>;

void typeSpreading(std::string_view name, std::string_view type) {
  XSCLRB();
  XSPTXT("Name", name);
  XSPTXT("Descr", "Typed");
  XSPALT("Type", type);
}

} // namespace

TEST_F(Module, ListsHoldWhatDialogsOffer) {
  EXPECT_EQ(list("WaveSprN"), Names{"NONE"});
  EXPECT_EQ(list("WaveSpec"), Names{});
  for (const auto& [name, type] : {std::pair("S10", "WAV-SPC-PM"), std::pair("S2", "WAV-SPC-USER"),
                                   std::pair("COS", "WAV-SPR-COS"), std::pair("EQ", "EQU-SPC-ACC")})
    EFFUCD(name, {type, {}, {1}});
  EFDWCD("A2D", {"WAV-SPC-US2D", {}, {1, 1, 1}});
  for (const auto& [name, type] : {std::pair("SC", "SCATTER"), std::pair("IS", "ISSC-SCATTER")}) {
    const db::Row row = WST::table.create({{WST::PAR, 3}});
    row.put(WST::NAM, name);
    row.put(WST::TYP, type);
  }
  told([] {
    for (auto install : {EFSNL1, EFSNL2, EFSNL3, EFSNL4}) EXPECT_EQ(install(), 0);
  });
  for (const auto& [name, type] : {std::pair("B", "USER"), std::pair("A", "LOGA")}) {
    SnCurve curve;
    curve.name = name;
    curve.type = type;
    storeSnCurve(SNC::table.create(), curve);
  }

  EXPECT_EQ(list("WaveSpec"), (Names{"S2", "S10", "A2D"}));
  EXPECT_EQ(list("WaveSprN"), (Names{"NONE", "COS"}));
  EXPECT_EQ(list("WaveStat"), (Names{"IS", "SC"}));
  EXPECT_EQ(list("WaveScat"), Names{"SC"});
  EXPECT_EQ(list("EQSpec"), Names{"EQ"});
  EXPECT_EQ(list("SNCuser"), (Names{"B", "A"}));
  EXPECT_EQ(list("SNCrvNS").size(), 9u);
  EXPECT_EQ(list("SNCrvKAL2010C203").size(), 53u);
  EXPECT_EQ(list("SNCrvAll").size(), 146u);
  EXPECT_EQ(list("SNCurve").size(), 146u);

  const std::string text = told([] { EXPECT_EQ(call("EFCLST", "SNCurveNew+Fil"), GlCbkStop); });
  EXPECT_TRUE(contains(text, "Callback to S/R EFCLST is illegal. Action code:\n      SNCurveNew+Fil")) << text;
}

TEST_F(Module, SpreadingFunctionsAreCreatedChangedAndDeleted) {
  typeSpreading("USR", "User Defined");
  XSPRVC("Dir", std::vector<float>{30, -30, 0});
  XSPRVC("Weight", std::vector<float>{0.1f, 0.2f, 0.7f});
  EXPECT_EQ(call("EFCCRE", "Cre+WSF+Acc"), GlCbkDone);
  const auto points = EFFNXY("USR");
  ASSERT_TRUE(points);
  EXPECT_NEAR(points->abscissae[0], -0.5235988, 1e-6);
  EXPECT_EQ(points->ordinates, (std::vector<float>{0.2f, 0.7f, 0.1f}));

  XSCLRB();
  XSPTXT("Name", "USR");
  EXPECT_EQ(call("EFCCRE", "Cha+WSF+Nam+Upd"), GlCbkDone);
  EXPECT_EQ(XSGALT("Type").value, "User Defined");
  EXPECT_NEAR(XSGRVC("Dir").value.at(2), 30, 1e-4);

  // Neither an empty matrix nor a name that is taken changes anything.
  typeSpreading("USR", "User Defined");
  const std::string empty = told([] { EXPECT_EQ(call("EFCCRE", "Cha+WSF+Acc"), GlCbkStop); });
  EXPECT_TRUE(contains(empty, "The wave spreading function is not stored")) << empty;
  typeSpreading("USR", "Cosine Power");
  XSPINT("Power", 4);
  const std::string taken = told([] { EXPECT_EQ(call("EFCCRE", "Cre+WSF+Acc"), GlCbkStop); });
  EXPECT_TRUE(contains(taken, "as function type: WAV-SPR-USER")) << taken;
  EXPECT_EQ(EFFUCD("USR")->type, "WAV-SPR-USER");

  EXPECT_EQ(call("EFCCRE", "Cha+WSF+Acc"), GlCbkDone);
  EXPECT_EQ(EFFUCD("USR")->parameter(1), 4);

  XSCLRB();
  XSPTVC("Name", {"USR", "GONE"});
  EXPECT_EQ(call("EFCDEL", "Del+Spr+Acc"), GlCbkDone);
  EXPECT_EQ(FUN::table.size(), 0);
}

TEST_F(Module, ThicknessCorrectionIsAssigned) {
  told([] { EFSNL1(); });
  EXPECT_EQ(call("EFCASS", "Ass+SNT+Upd"), GlCbkDone); // no curve chosen yet
  EXPECT_EQ(XSGALT("Tcorr").value, "None");
  EXPECT_EQ(XSGTYP("ThickRef"), "UND");

  XSCLRB();
  XSPTXT("Name", "KALC-I");
  XSPALT("Tcorr", "Standard T curve");
  XSPREA("ThickRefStdT", 0.03f);
  const std::string text = told([] { EXPECT_EQ(call("EFCASS", "Ass+SNT+Acc"), GlCbkDone); });
  EXPECT_TRUE(contains(text, "Thickness correction assigned to SN-curve KALC-I")) << text;
  EXPECT_EQ(EFTSNC("KALC-I"), (ThicknessCorrection{0.03f, 0.03f, 0.25f}));
}

TEST_F(Module, RainflowCountingKeepsItsValuesWhenOff) {
  XSPALT("RFOpt", "On");
  XSPREA("TimStp", 0.5f);
  XSPINT("StpNum", 10);
  XSPINT("Seed", 7);
  EXPECT_EQ(call("EFCASS", "Def+RFC+Acc"), GlCbkDone);
  XSCLRB();
  XSPALT("RFOpt", "Off");
  EXPECT_EQ(call("EFCASS", "Def+RFC+Acc"), GlCbkDone);
  XSCLRB();
  EXPECT_EQ(call("EFCASS", "Def+RFC+Upd"), GlCbkDone);
  EXPECT_EQ(XSGALT("RFOpt").value, "Off");
  EXPECT_EQ(XSGREA("TimStp").value, 0.5f);
  EXPECT_EQ(XSGINT("Seed").value, 7);
}

TEST_F(Module, CommandsWorkOnTheCommonDirectory) {
  DirectoryShape shape;
  ASSERT_EQ(DSDIRO(1, 2, JNEWRW, shape), 0);
  ASSERT_EQ(DEDIDT(), 0);
  ASSERT_EQ(DEDYDT(), 0);
  EFDFUN();
  ASSERT_EQ(DSDIRU(1, 2), 0);
  ASSERT_EQ(DEDCID(), 0);
  EFFUCD("INRS   1", {"RES-SPC-AUTO", {}, {1}});
  typeSpreading("COS2", "Cosine Power");
  XSPINT("Power", 2);
  EXPECT_EQ(call("EFCCRE", "Cre+WSF+Acc"), GlCbkDone);
  EXPECT_EQ(DSCDIR(), (DirectoryName{1, 2}));
  EXPECT_EQ(FUN::table.size(), 1);
  EXPECT_EQ(list("WaveSpr"), Names{"COS2"});
}

TEST_F(Module, WhatIsNotThereYetSaysSo) {
  const std::string text = told([] { EXPECT_EQ(call("EFCCRE", "Cre+SNC+Upd"), GlCbkStop); });
  EXPECT_EQ(text, "   ** This command is not available yet.\n");
  EXPECT_EQ(told([] { EXPECT_EQ(EFCPLO("Plo+Acc"), GlCbkStop); }), "   ** No display has been performed\n");
}
