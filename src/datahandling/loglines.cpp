/*
 * Sends each text, in the order given, to unit 6 as one record.
 */
#include "datahandling/loglines.h"

#include "support/utilities/files.h"

void logLines(std::initializer_list<std::string> lines) {
  constexpr int logUnit = 6;
  for (const std::string& line : lines) writeRecord(logUnit, line);
}
