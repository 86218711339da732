#include "application/statistics/labels.h"

#include "support/text/text.h"

std::string RSCLAB(const ResponseLabel& label) {
  std::string text(label.variable);
  if (!label.secondVariable.empty()) text.append("-").append(label.secondVariable);
  text += "  Dir=" + REATXT(label.direction, "Left", "(F6.1)");
  if (label.froude) text += "  Fro=" + REATXT(*label.froude, "Left", "(F6.2)");
  text.append("  ").append(label.spectrum);
  if (!label.lastSpectrum.empty() && label.lastSpectrum != label.spectrum)
    text.append("-").append(label.lastSpectrum);
  if (label.spreading != "NONE") text.append("  ").append(label.spreading);
  return text.substr(0, 46);
}

std::vector<std::string> spectrumSequence(std::string_view prefix, int first, int last) {
  std::vector<std::string> names;
  for (int n = first; n <= last; ++n) names.push_back(std::string(prefix) + INTTXT(n));
  return names;
}
