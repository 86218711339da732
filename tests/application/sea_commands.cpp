// Create Wave Spectrum and Create Response Variable: what they store.

#include "application/commands/commands.h"
#include "application/data/transfer_functions.h"
#include "database.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "support/messages/remarks.h"
#include "tools/texts.h"

#include <cmath>

namespace {

// Each test fills in a dialog as a user would, by identifiers and texts, accepts it with PCCREF,
// and then reads the stored functions back. Both the texts of the dialog and the numbering of the
// parameters are thus part of what is tested.
class SeaCommands : public NewDatabase {
protected:
  // Sets the upper frequency before any dialog opens, so the expected values do not depend on the
  // built-in setting.
  SeaCommands() { DAPURA("UPPER FREQ", std::vector{3.0f}); }

  struct Value {
    std::string_view ident;
    float value;
  };

  // Accepts the dialog with these answers, and the defaults that it shows.
  GlCbkStatus create(std::string_view name, std::string_view type, std::vector<Value> values,
                     std::string_view rangeIdent = "", std::string_view range = "Single") {
    XSCLRB();
    // The update comes before the answers, so that they are put on top of the defaults and not the
    // other way round.
    EXPECT_EQ(PCCREF("Cre+WSP+Upd"), GlCbkDone);
    XSPTXT("Name", name);
    XSPTXT("Descr", "A sea");
    XSPALT("SpcTyp", type);
    // Without an identifier the dialog keeps its own choice; some types have no such range.
    if (!rangeIdent.empty()) XSPALT(rangeIdent, range);
    for (const Value& each : values) XSPREA(each.ident, each.value);
    GlCbkStatus status = GlCbkStop;
    shown = told([&] {
      status = PCCREF("Cre+WSP+Acc");
      // Inside told(), so that the remarks of the command land in the text as well.
      tellRemarks();
    });
    return status;
  }

  // What the last accepted dialog told; each create() replaces it, so it has to be checked before
  // the next.
  std::string shown;
};

// Compares to a thousandth of each value; the small constant lets an expected 0 pass. The message
// counts from 1, as parameter() does.
void expectParameters(std::string_view name, const std::vector<float>& expected) {
  const std::vector<float> parameters = EFFUCD(name)->parameters;
  ASSERT_EQ(parameters.size(), expected.size()) << name;
  for (std::size_t i = 0; i < expected.size(); i++)
    EXPECT_NEAR(parameters[i], expected[i], 0.001f * std::abs(expected[i]) + 1e-6f) << name << " " << i + 1;
}

} // namespace

// The parameters by which later commands know a spectrum. Tz of a Torsethaugen spectrum comes from its ordinates.
TEST_F(SeaCommands, StoreEachTypeWithItsParameters) {
  constexpr float peakOf8 = 0.5579f; // 2 pi / Tz (4 / (5 pi))^(1/4)
  EXPECT_EQ(create("PM", "Pierson Moskowitz", {{"PHs", 5}, {"PTz", 8}}), GlCbkDone);
  expectParameters("PM", {201, 5, 8, peakOf8});
  EXPECT_EQ(create("JA", "JONSWAP", {{"JAlp", 0.0081f}, {"JOmP", 0.5f}}, "SHsAl", "Alpha OmegaP"), GlCbkDone);
  // Parameter 9 tells how a JONSWAP spectrum was given: 2 for alpha and peak frequency, 0 for
  // height and period.
  EXPECT_EQ(EFFUCD("JA")->parameter(9), 2);
  EXPECT_EQ(EFFUCD("JA")->parameter(4), 0.5f);
  EXPECT_EQ(create("TH", "Torsethaugen", {{"THs", 5}, {"TTp", 10}}), GlCbkDone);
  EXPECT_EQ(EFFUCD("TH")->parameter(5), 10);
  EXPECT_LT(EFFUCD("TH")->parameter(3), 8);
  EXPECT_EQ(create("GG", "General Gamma", {{"GHs", 4}, {"GTz", 8}}), GlCbkDone);
  // The 5 and 4 at the end are defaults of the dialog, since only height and period are answered.
  expectParameters("GG", {0, 4, 8, 0, 5, 4});
  EXPECT_EQ(create("OH", "Ochi Hubble",
                   {{"OHHss", 3}, {"OHTps", 14}, {"OHShs", 3}, {"OHHsw", 4}, {"OHTpw", 8}, {"OHShw", 2}}),
            GlCbkDone);
  // Energies add up, not heights: sqrt(3^2 + 4^2) = 5.
  EXPECT_NEAR(EFFUCD("OH")->parameter(2), 5, 0.02); // 3 and 4 make 5
}

TEST_F(SeaCommands, StepThroughARangeToItsEnd) {
  struct Case {
    float minimum, maximum, increment;
    std::vector<float> periods;
  };
  // In the first case 15 + 2 would pass 16, so the maximum itself is the last step. In the last
  // case rounding of 0.1 must neither lose the 6 nor give it twice. Equal limits give one period.
  const Case cases[] = {
      {5, 16, 2, {5, 7, 9, 11, 13, 15, 16}},
      {8, 8, 1, {8}},
      {5, 6, 0.1f, {5, 5.1f, 5.2f, 5.3f, 5.4f, 5.5f, 5.6f, 5.7f, 5.8f, 5.9f, 6}},
  };
  std::string name = "A";
  for (const Case& each : cases) {
    create(name + "LONGEST", "Pierson Moskowitz",
           {{"PTzMin", each.minimum}, {"PTzMax", each.maximum}, {"PInc", each.increment}}, "PSFR", "Full Range");
    // The name is cut to four characters to make room for the number: ALONGEST becomes ALON1 to
    // ALON7.
    const std::string prefix = name + "LON";
    std::vector<float> periods;
    // Counts up until a name is missing, so both a gap and a surplus spectrum change the size
    // compared below.
    for (int i = 1; EFEXST(FUN::NAM, "", prefix + std::to_string(i)); i++)
      periods.push_back(EFFUCD(prefix + std::to_string(i))->parameter(3));
    ASSERT_EQ(periods.size(), each.periods.size()) << shown;
    for (std::size_t i = 0; i < periods.size(); i++) EXPECT_FLOAT_EQ(periods[i], each.periods[i]);
    // The next letter gives each case names of its own; otherwise spectra of the case before would
    // be counted too.
    name[0]++;
  }
  EXPECT_EQ(EFFUCD("ALON7")->texts[0], "A sea: Tz = 16.0");
  EXPECT_EQ(EFFUCD("ALON7")->parameter(2), 1); // of unit height
}

TEST_F(SeaCommands, LeaveWhatHasTheNameAlready) {
  // Takes the name that the second step of the ranges below will need.
  create("PM2", "Pierson Moskowitz", {{"PHs", 5}, {"PTz", 20}});
  EXPECT_EQ(create("PM2", "ISSC", {{"IHs", 1}, {"IT1", 1}}), GlCbkStop);
  EXPECT_TRUE(contains(shown, "Cannot create wave spectrum PM2")) << shown;
  // The range needs PM1, PM2 and PM3. PM2 is taken and keeps its period of 20, the other two are
  // stored, and the numbers do not move up: PM3 has the period 7.
  create("PM", "Pierson Moskowitz", {{"PTzMin", 5}, {"PTzMax", 7}, {"PInc", 1}}, "PSFR", "Full Range");
  EXPECT_TRUE(contains(shown, "The name has already been used")) << shown;
  EXPECT_EQ(EFFUCD("PM2")->parameter(3), 20);
  EXPECT_EQ(EFFUCD("PM3")->parameter(3), 7);
  // Now three names are taken, and the message joins them in one sentence; PM4 is free and not
  // named.
  create("PM", "Pierson Moskowitz", {{"PTzMin", 5}, {"PTzMax", 8}, {"PInc", 1}}, "PSFR", "Full Range");
  EXPECT_TRUE(contains(shown, "Cannot create wave spectrum PM1, PM2 and PM3")) << shown;
}

TEST_F(SeaCommands, TakeOnePeriodForEachClassOfAScatterDiagram) {
  // The expected classes are read with the user's tolerances, so the test follows the diagram and
  // not a fixed number of periods.
  const auto classes = EFGWSG("KAL-NA", DAGERC("TOLERANCE HS"), DAGERC("TOLERANCE TZ"));
  ASSERT_TRUE(classes);
  PCCREF("Cre+WSP+Upd");
  XSPTXT("Name", "JS");
  XSPALT("SpcTyp", "JONSWAP");
  XSPALT("JSFR", "Scatter Diagram");
  XSPTXT("JSDNam", "KAL-NA");
  told([] { EXPECT_EQ(PCCREF("Cre+WSP+Acc"), GlCbkDone); });
  const std::string last = "JS" + std::to_string(classes->periods.size());
  EXPECT_EQ(EFFUCD(last)->parameter(3), classes->periods.back());
  EXPECT_EQ(EFFUCD(last)->parameter(9), 0);
  // Without a description the text is the period alone, with no colon before it.
  EXPECT_EQ(EFFUCD(last)->texts[0], "Tz = 17.5");
}

TEST_F(SeaCommands, SortTheUsersPointsByHeadingAndFrequency) {
  // Each density is twice its frequency, so a sort that moved the frequencies without their
  // densities would show.
  XSPRVC("Freq", std::vector{1.5f, 0.5f, 1.0f});
  XSPTXT("Name", "USER");
  XSPALT("SpcTyp", "User Specified");
  XSPRVC("Dens", std::vector{3.0f, 1.0f, 2.0f});
  told([] { EXPECT_EQ(PCCREF("Cre+WSP+Acc"), GlCbkDone); });
  EXPECT_EQ(EFFNXY("USER")->abscissae, (std::vector{0.5f, 1.0f, 1.5f}));
  EXPECT_EQ(EFFNXY("USER")->ordinates, (std::vector{1.0f, 2.0f, 3.0f}));
  // Trapezoids of 0.75 and 1.25 make the area 2, and the significant height is 4 times its root,
  // about 5.66.
  EXPECT_NEAR(EFFUCD("USER")->parameter(2), 4 * std::sqrt(2.0), 0.001); // the area is 2

  XSPTXT("Name", "USER2D");
  XSPALT("SpcTyp", "2D User Specified");
  // The headings alternate and the frequencies fall, so the rows must be grouped by heading first
  // and then sorted in each group: heading 10 gets 0.4 and 0.6.
  XSPRVC("Head", std::vector{30.0f, 10.0f, 30.0f, 10.0f});
  XSPRVC("Freq-2D", std::vector{1.0f, 0.6f, 0.5f, 0.4f});
  XSPRVC("Dens-2D", std::vector{4.0f, 3.0f, 2.0f, 1.0f});
  told([] { EXPECT_EQ(PCCREF("Cre+WSP+Acc"), GlCbkDone); });
  EXPECT_EQ(EFGDWS("USER2D", 10)->abscissae, (std::vector{0.4f, 0.6f}));
  EXPECT_EQ(EFGDWS("USER2D", 30)->ordinates, (std::vector{2.0f, 4.0f}));
}

TEST_F(SeaCommands, GroupTheRowsOfAVariableByDirectionAndSpeed) {
  // Hides the create() of the fixture: the rows are set by the caller, and the text told is
  // returned.
  const auto create = [](std::string_view name, std::string_view speed) {
    XSPTXT("Name", name);
    XSPALT("RType", "User Specified");
    XSPALT("Spedopt", speed);
    return told([] { EXPECT_EQ(PCCREF("Cre+RVa+Acc"), GlCbkDone); });
  };
  XSPREA("Depth", 100);
  // 10.005 and 10 are one direction within the tolerance. Its rows, the second and fourth, give
  // the real values 2 and 4.
  XSPRVC("UDir", std::vector{90.0f, 10.005f, 90.0f, 10.0f});
  XSPRVC("UFreq", std::vector{1.0f, 0.5f, 0.5f, 1.0f});
  XSPRVC("Real", std::vector{1.0f, 2.0f, 3.0f, 4.0f});
  XSPRVC("Imag", std::vector{0.0f, 0.0f, 0.0f, 5.0f});
  create("REST", "Zero-speed");
  EXPECT_EQ(RSTRCL("REST")->directions.size(), 2u);
  EXPECT_EQ(RSTRDG("REST", 10, 0)->real, (std::vector{2.0f, 4.0f}));
  EXPECT_EQ(RSTRDG("REST", 10, 0)->imaginary, (std::vector{0.0f, 5.0f}));
  EXPECT_EQ(RSTRDG("REST", 90, 0)->real, (std::vector{3.0f, 1.0f}));
  EXPECT_EQ(RSTRCC("REST")->depth, 100);
  EXPECT_EQ(EFFWDA(), (std::vector{10.0f, 90.0f})); // the dialogs offer them from now on

  XSPREA("SDepth", 50);
  XSPRVC("SFronu", std::vector{0.2f, 0.1f, 0.2f, 0.1f});
  XSPRVC("SUDir", std::vector{0.0f, 0.0f, 0.0f, 0.0f});
  XSPRVC("SUFreq", std::vector{1.0f, 1.0f, 0.5f, 0.5f});
  XSPRVC("SReal", std::vector{1.0f, 2.0f, 3.0f, 4.0f});
  XSPRVC("SImag", std::vector{0.0f, 0.0f, 0.0f, 0.0f});
  shown = create("SAIL", "Speed-included");
  // No body was added, so the length is 1 m, and the user is told what the Froude numbers mean.
  EXPECT_TRUE(contains(shown, "Froude numbers refer to a characteristic length of 1.0 m")) << shown;
  EXPECT_EQ(RSTRCL("SAIL")->froudeNumbers, (std::vector{0.1f, 0.2f}));
  // The first and third rows have the speed 0.2; sorted by frequency, 0.5 comes first with 3, then
  // 1 with 1.
  EXPECT_EQ(RSTRDG("SAIL", 0, 0.2f)->real, (std::vector{3.0f, 1.0f}));
  // The setting now holds the number of speeds, 2.
  EXPECT_EQ(DAGEIA("FORWARD SPEED", 1, 1).first(), 2);
}

// The tolerance is the user's: 0.0005 for Froude numbers, 0.005 for degrees.
TEST_F(SeaCommands, KeepApartWhatLiesCloseTogether) {
  XSPTXT("Name", "SAIL");
  XSPALT("RType", "User Specified");
  XSPALT("Spedopt", "Speed-included");
  XSPREA("SDepth", 50);
  // The fourth row, 0.2001 and 5.63, joins the second, 0.2 and 5.625, as both differences are
  // within the tolerances. The first stays apart by 0.01 in speed, the third by its direction.
  XSPRVC("SFronu", std::vector{0.21f, 0.2f, 0.2f, 0.2001f});
  XSPRVC("SUDir", std::vector{5.625f, 5.625f, 11.25f, 5.63f});
  XSPRVC("SUFreq", std::vector{1.0f, 1.0f, 1.0f, 0.5f});
  XSPRVC("SReal", std::vector{15.0f, 5.0f, 7.0f, 4.0f});
  XSPRVC("SImag", std::vector{0.0f, 0.0f, 0.0f, 0.0f});
  told([] { EXPECT_EQ(PCCREF("Cre+RVa+Acc"), GlCbkDone); });
  EXPECT_EQ(RSTRDG("SAIL", 5.625f, 0.21f)->real, (std::vector{15.0f}));
  EXPECT_EQ(RSTRDG("SAIL", 5.625f, 0.2f)->real, (std::vector{4.0f, 5.0f}));
  EXPECT_EQ(RSTRDG("SAIL", 5.63f, 0.2f)->real.size(), 2u); // 0.005 away
  // The joined direction keeps the value 5.625; 5.63 is not offered as another one.
  EXPECT_EQ(EFFWDA(), (std::vector{5.625f, 11.25f}));
}
