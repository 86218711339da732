/*
 * Gathers remarks in one list that lives as long as the program and turns each into a single
 * message at the end. remark() looks an entry up by its text, creates it if new, and adds the
 * object; tellRemarks() empties the list, puts the objects into each text and passes it on word by
 * word.
 */
#include "support/messages/remarks.h"

#include "base/numbers.h"
#include "base/text.h"

#include <algorithm>
#include <string>
#include <unordered_set>
#include <utility>
#include <vector>

namespace {

struct Remark {
  Severity severity;
  std::string text;
  std::vector<std::string> objects; // in the order in which they came up
  std::unordered_set<std::string> known;
};

std::vector<Remark>& remarks() {
  static std::vector<Remark> collected;
  return collected;
}

// "HEAVE", "HEAVE and PITCH", "HEAVE, PITCH and ROLL", "HEAVE, PITCH and 34 more"
std::string listed(const std::vector<std::string>& objects) {
  if (objects.empty()) return {};
  if (objects.size() == 1) return objects[0];
  if (objects.size() == 2) return objects[0] + " and " + objects[1];
  const std::string last =
      objects.size() == 3 ? objects[2] : integerText(static_cast<int>(objects.size()) - 2) + " more";
  return objects[0] + ", " + objects[1] + " and " + last;
}

} // namespace

void remark(Severity severity, std::string_view text, std::string_view object) {
  auto found = std::ranges::find(remarks(), text, &Remark::text);
  if (found == remarks().end()) found = remarks().insert(found, {severity, std::string(text), {}, {}});
  // The set refuses repeats, while the vector keeps the order that listed() needs.
  if (!object.empty() && found->known.emplace(object).second) found->objects.emplace_back(object);
}

void tellRemarks() {
  for (const Remark& each : std::exchange(remarks(), {})) {
    std::string text = each.text;
    // Just the first "$" is replaced; later ones stay as they are.
    if (const std::size_t place = text.find('$'); place != std::string::npos)
      text.replace(place, 1, listed(each.objects));
    else if (!each.objects.empty())
      text += ' ' + listed(each.objects);
    int blanks = 0;
    // The first word is passed with 0, each later one with 1.
    for (const std::string& word : splitWords(text))
      MSGAPP(std::exchange(blanks, 1), word); // lines break between them
    MSGUSE(static_cast<int>(each.severity));
  }
}
