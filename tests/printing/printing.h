// printing.h
//
// The destinations as the program defines them, in a folder of its own.
//
//     TEST_F(Printing, ...) {
//       use("FILE");
//       ... print ...
//       EXPECT_EQ(rows("TENDOX.LIS"), ...);
//     }

#pragma once

#include "base/callbyname.h"
#include "base/options.h"
#include "base/output.h"
#include "base/text.h"
#include "support/messages/remarks.h"
#include "support/printing/pagemodel.h"
#include "support/printing/reporttable.h"
#include "support/utilities/files.h"
#include "tools/tempdir.h"
#include "tools/told.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

using Lines = std::vector<std::string>;

class Printing : public testing::Test {
protected:
  static constexpr int unit = 4;

  Printing() {
    resetMessages();
    MSGINI(0);
    resetPrinting();
    INIOPT();
    PTPRID("TORVA", VersionRecord{"QUARNELO", "Response Tests", "6.4-02", "", "", "20-DEC-2013"});
    PTDDEF("FILE", unit, printToListing);
    PTDDEF("SCREEN", 6, printToScreen);
    PTDDEF("CSVFILE", unit, printToCsv);
  }
  ~Printing() override {
    told(tellRemarks); // of tables without rows
    closeAllUnits();
    GlOutReset();
    ArgReset();
    resetPrinting();
  }

  static void use(std::string_view destination, int pageLength = 0, int width = 0) {
    PTDSIZ(PTDSEL(destination).index, pageLength, width);
  }

  // What a file holds, from its first page on: without the banner.
  static Lines pagesOf(const std::string& file) {
    const std::string text = readFile(file);
    const std::size_t first = text.find('\f');
    return first == std::string::npos ? Lines() : splitLines(text.substr(first));
  }

  // The lines of all pages that hold the text.
  static Lines with(const Lines& lines, std::string_view text) {
    Lines found;
    for (const std::string& line : lines) {
      if (line.find(text) != std::string::npos) found.push_back(line);
    }
    return found;
  }

  // What is shown while the action runs.
  template <class Action>
  static Lines shown(Action action) {
    return splitLines(told(action));
  }

  TempDir dir;
};
