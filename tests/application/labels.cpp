/*
 * Checks the labels of responses both ways: RSCLAB builds one from its parts, and isOfVariable,
 * isOfSpectrum and isOfSpreading find out from a finished label whether a name belongs to it. The
 * parts stand in a fixed order, two spaces apart. A sequence such as PM2-PM11 counts by number,
 * not by spelling. Where a label was cut at 46 characters, its last name is matched by how it
 * begins.
 */
#include "application/statistics/labels.h"

#include <gtest/gtest.h>

TEST(Labels, NameTheResponseAndItsSea) {
  EXPECT_EQ(RSCLAB({.variable = "HEAVE", .direction = 90, .spectrum = "PM1"}), "HEAVE  Dir=90.0  PM1");
  EXPECT_EQ(RSCLAB({.variable = "HEAVE",
                    .secondVariable = "PITCH",
                    .direction = 0,
                    .froude = 0.2f,
                    .spectrum = "PM1",
                    .lastSpectrum = "PM9",
                    .spreading = "COS2"}),
            "HEAVE-PITCH  Dir=0.0  Fro=0.20  PM1-PM9  COS2");
  // Equal first and last spectra make one name. The direction is written even when it is not
  // given, but the Froude number is not.
  EXPECT_EQ(RSCLAB({.variable = "A", .spectrum = "PM1", .lastSpectrum = "PM1"}), "A  Dir=0.0  PM1");
  // The longest names: two seas that differ in their last letter have different labels.
  const ResponseLabel longest{.variable = "VARIABLE",
                              .secondVariable = "ANOTHER1",
                              .direction = 100,
                              .froude = 0.1f,
                              .spectrum = "STORM100",
                              .spreading = "COSINE20"};
  EXPECT_EQ(RSCLAB(longest), "VARIABLE-ANOTHER1  Dir=100.0  Fro=0.10  STORM100  COSINE20");
  EXPECT_EQ(spectrumSequence("JS", 3, 5), (std::vector<std::string>{"JS3", "JS4", "JS5"}));
  EXPECT_TRUE(spectrumSequence("JS", 3, 2).empty());
}

TEST(Labels, TellWhatAResponseWasMadeFrom) {
  const std::string legend = "HEAVE-PITCH  Dir=0.0  Fro=0.20  PM2-PM11  COS2";
  for (std::string_view name : {"HEAVE", "PITCH"}) EXPECT_TRUE(isOfVariable(legend, name, true)) << name;
  EXPECT_FALSE(isOfVariable(legend, "HEAVE", false)); // a variable may have such a name
  EXPECT_FALSE(isOfVariable(legend, "PIT", true));
  for (std::string_view name : {"PM2", "PM9", "PM11"}) EXPECT_TRUE(isOfSpectrum(legend, name)) << name;
  for (std::string_view name : {"PM1", "PM12", "PM", "P2", "COS2"}) EXPECT_FALSE(isOfSpectrum(legend, name)) << name;
  // Two sequences match when they overlap, here in PM10 and PM11.
  EXPECT_TRUE(isOfSpectrum(legend, "PM10-PM20"));
  EXPECT_FALSE(isOfSpectrum(legend, "PM12-PM20"));
  EXPECT_TRUE(isOfSpectrum("A  Dir=0.0  PM-1", "PM-1"));
  EXPECT_FALSE(isOfSpectrum("A  Dir=0.0  PM-1", "PM"));
  EXPECT_TRUE(isOfSpreading(legend, "COS2"));
  EXPECT_TRUE(isOfSpectrum("A  Dir=0.0  JS1", "JS1"));
  EXPECT_FALSE(isOfSpreading("A  Dir=0.0  JS1", "JS1"));
}

// Labels of older models end after 46 characters, in the middle of a name.
TEST(Labels, TellWhatACutLabelNames) {
  const std::string spectrum = "MOTION01-MOTION02  Dir=135.0  Fro=0.25  STORM1";
  // STORM1 fills the label up to character 46, so more digits may have followed. STORM9-STORM12
  // fits because it contains STORM10.
  for (std::string_view name : {"STORM1", "STORM110", "STORM100-STORM104", "STORM9-STORM12"})
    EXPECT_TRUE(isOfSpectrum(spectrum, name)) << name;
  for (std::string_view name : {"STORM", "STORM2", "STORM20", "STORM2-STORM9"})
    EXPECT_FALSE(isOfSpectrum(spectrum, name)) << name;
  EXPECT_FALSE(isOfSpreading(spectrum, "COSINE20"));
  const std::string sequence = "MOTION01-MOTION2  Dir=135.0  Fro=0.25  PM12-PM";
  // The upper end is lost, so PM200 may belong to the sequence, while PM11 lies below its start.
  for (std::string_view name : {"PM12", "PM200"}) EXPECT_TRUE(isOfSpectrum(sequence, name)) << name;
  EXPECT_FALSE(isOfSpectrum(sequence, "PM11"));
  const std::string spreading = "MOTION01  Dir=135.0  Fro=0.25  STORM100  COSIN";
  EXPECT_TRUE(isOfSpreading(spreading, "COSINE20"));
  EXPECT_FALSE(isOfSpreading(spreading, "COS2"));
  // Two spaces follow STORM100, so this name is whole and cannot be the start of a longer one.
  EXPECT_FALSE(isOfSpectrum(spreading, "STORM1000"));
}
