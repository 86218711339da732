/*
 * Builds the legend of a result and takes legends apart again, to find results by variable,
 * spectrum or spreading. RSCLAB joins the parts with two blanks in a fixed order, and partOf
 * splits there and counts on that order, so both must change together. Spectra are compared as
 * ranges of numbers behind a common prefix. Legends that may have been cut are also matched by the
 * beginning of a name.
 */
#include "application/statistics/labels.h"

#include "support/text/text.h"

#include <algorithm>

std::string RSCLAB(const ResponseLabel& label) {
  std::string text(label.variable);
  if (!label.secondVariable.empty()) text.append("-").append(label.secondVariable);
  text += "  Dir=" + REATXT(label.direction, "Left", "(F6.1)");
  if (label.froude) text += "  Fro=" + REATXT(*label.froude, "Left", "(F6.2)");
  text.append("  ").append(label.spectrum);
  // A sequence from a spectrum to itself is written as the one name.
  if (!label.lastSpectrum.empty() && label.lastSpectrum != label.spectrum)
    text.append("-").append(label.lastSpectrum);
  if (label.spreading != "NONE") text.append("  ").append(label.spreading);
  return text;
}

namespace {

// The part of a legend, from 0. Two blanks stand between them; a speed is passed over.
std::string_view partOf(std::string_view legend, int part) {
  constexpr std::string_view between = "  ";
  while (true) {
    const std::string_view text = legend.substr(0, legend.find(between));
    // The test for the speed comes first, so that it does not use up a count: the spectrum is part
    // 2 with and without a speed.
    if (!text.starts_with("Fro=") && part-- == 0) return text;
    if (text.size() == legend.size()) return {};
    legend.remove_prefix(text.size() + between.size());
  }
}

// PM2 to PM11, or one spectrum: PM2 to PM2. A name without a number at its end has -1.
struct Sequence {
  std::string_view prefix;
  int first, last;
};
Sequence sequenceOf(std::string_view spectra) {
  const auto one = [](std::string_view name) {
    // For a name of digits alone, npos + 1 wraps to 0 and the prefix is empty.
    const std::string_view prefix = name.substr(0, name.find_last_not_of("0123456789") + 1);
    const int number = prefix.size() == name.size() ? -1 : TXTINT(name.substr(prefix.size())).value;
    return Sequence{prefix, number, number};
  };
  const std::size_t middle = spectra.rfind('-');
  if (middle != spectra.npos) {
    const Sequence first = one(spectra.substr(0, middle)), last = one(spectra.substr(middle + 1));
    // Otherwise the hyphen belongs to a name: A-B3 has the prefix A-B and the number 3.
    if (first.prefix == last.prefix && first.first >= 0 && last.first >= 0)
      return {first.prefix, first.first, last.first};
  }
  return one(spectra);
}

// Earlier versions cut legends, so that the last part may be the beginning of a name.
bool isCutIn(std::string_view legend, std::string_view part) {
  constexpr std::size_t cutLength = 46;
  // The ends are compared as positions, so the part must be a view into this legend.
  return legend.size() == cutLength && !part.empty() && part.end() == legend.end();
}

// Whether the name of a spectrum in the sequence begins with the text: STORM110 with STORM1.
bool continues(const Sequence& sequence, std::string_view text) {
  // Without a number the last one is -1, and the loop does not run.
  for (int n = std::max(sequence.first, 0); n <= sequence.last; ++n)
    if ((std::string(sequence.prefix) + INTTXT(n)).starts_with(text)) return true;
  return false;
}

} // namespace

bool isOfVariable(std::string_view legend, std::string_view name, bool ofTwo) {
  const std::string_view variables = partOf(legend, 0);
  const std::string text(name);
  return variables == name || (ofTwo && (variables.starts_with(text + "-") || variables.ends_with("-" + text)));
}

bool isOfSpectrum(std::string_view legend, std::string_view spectra) {
  const std::string_view spectrum = partOf(legend, 2);
  const Sequence used = sequenceOf(spectrum), wanted = sequenceOf(spectra);
  // The ranges overlap: PM4-PM12 is found in PM1-PM9, as 1 <= 12 and 4 <= 9. Two equal names
  // without numbers meet at -1.
  if (used.prefix == wanted.prefix && used.first <= wanted.last && wanted.first <= used.last) return true;
  if (!isCutIn(legend, spectrum)) return false;
  const std::size_t middle = spectrum.rfind('-');
  if (middle != spectrum.npos) { // PM2-PM: from PM2 on
    const Sequence first = sequenceOf(spectrum.substr(0, middle));
    if (first.prefix == wanted.prefix && first.first >= 0 && first.first <= wanted.last) return true;
  }
  return spectra.starts_with(spectrum) || continues(wanted, spectrum);
}

bool isOfSpreading(std::string_view legend, std::string_view name) {
  const std::string_view spreading = partOf(legend, 3);
  return spreading == name || (isCutIn(legend, spreading) && name.starts_with(spreading));
}

std::vector<std::string> spectrumSequence(std::string_view prefix, int first, int last) {
  std::vector<std::string> names;
  for (int n = first; n <= last; ++n) names.push_back(std::string(prefix) + INTTXT(n));
  return names;
}
