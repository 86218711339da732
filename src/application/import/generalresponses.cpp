/*
 * Builds readable names for general responses from the numbers in their records. The table of
 * types ties each result type to its component names, its prefixes and the kind of place it
 * belongs to. CMPNAM looks up a component and reports numbers out of range, and RSGRNM joins its
 * answer with the place into one text.
 */
#include "application/import/generalresponses.h"

#include "base/numbers.h"
#include "base/text.h"
#include "support/messages/messages.h"

#include <span>
#include <string_view>

namespace {

constexpr std::string_view motions[] = {"X", "Y", "Z", "RX", "RY", "RZ"};
// The position is the component number less 1, so entries must not move. COMP27 to COMP29 hold
// places open, which keeps SIGEQU at component 30.
constexpr std::string_view stresses[] = {
    "SIGXX",  "SIGYY",  "SIGZZ",  "TAUXY",  "TAUXZ",  "TAUYZ",  "SIGMX",  "SIGMY",  "SIGBYX", "SIGBZX", "SIGBXY",
    "SIGBZY", "SIGBXZ", "SIGBYZ", "TAUBXY", "TAUBXZ", "TAUBYX", "TAUBYZ", "TAUBZX", "TAUBZY", "TAUTXY", "TAUTXZ",
    "TAUTZY", "SIGRR",  "TAURZ",  "HOOP",   "COMP27", "COMP28", "COMP29", "SIGEQU", "SIGP1",  "SIGP2",  "SIGP3"};
constexpr std::string_view strains[] = {"EPSXX",  "EPSYY",  "EPSZZ",  "GAMXY",  "GAMXZ",  "GAMYZ",  "EPSMX",
                                        "EPSMY",  "EPSBYX", "EPSBZX", "EPSBXY", "EPSBZY", "EPSBXZ", "EPSBYZ",
                                        "GAMBXY", "GAMBXZ", "GAMBYX", "GAMBYZ", "GAMBZX", "GAMBZY", "GAMTXY",
                                        "GAMTXZ", "GAMTZY", "EPSRR",  "GAMRZ",  "HOOP"};
constexpr std::string_view sections[] = {"NXX", "NXY", "NXZ", "NYX", "NYY", "NYZ", "NZX", "NZY", "NZZ", "MXX",
                                         "MXY", "MXZ", "MYX", "MYY", "MYZ", "MZX", "MZY", "MZZ", "NXXE"};
constexpr std::string_view forces[] = {"FX", "FY", "FZ", "MX", "MY", "MZ"};

enum class Place { node, stressPoint, section };
struct Type {
  std::span<const std::string_view> components;
  std::string_view prefix;  // before the name of the component
  std::string_view unnamed; // in place of both
  Place place;
};
// The order is the type number: type 1 is the first entry, type 4 the stresses. The upper limit in
// typeOf and in the message follows from the size.
constexpr Type types[] = {
    {motions, "Dis_", "Disp_", Place::node},      {motions, "Vel_", "Disp_", Place::node},
    {motions, "Acc_", "Disp_", Place::node},      {stresses, "", "Stress_", Place::stressPoint},
    {strains, "", "Strain_", Place::stressPoint}, {sections, "", "Force_", Place::section},
    {forces, "", "Force_", Place::node},
};

const Type* typeOf(int type) {
  return type >= 1 && type <= static_cast<int>(std::size(types)) ? &types[type - 1] : nullptr;
}

std::string numberText(int number) { return std::string(trim(integerField(number, 8))); }

} // namespace

// The status is -1 with an empty name for an unknown type, and -2 with a made-up name such as
// COMP40 for an unknown component.
ComponentName CMPNAM(int type, int component) {
  const Type* found = typeOf(type);
  if (!found) {
    message(Severity::warning,
            "SPECIFIED RESULT TYPE: $$$$$$$$ IS UNKNOWN,\n"
            "IT SHOULD BE IN THE REGION [1,$].\n"
            "REPORTED BY ROUTINE \"CMPNAM\".",
            type, static_cast<int>(std::size(types)));
    return {{}, -1};
  }
  const int count = static_cast<int>(found->components.size());
  if (component >= 1 && component <= count)
    return {std::string(found->components[static_cast<std::size_t>(component - 1)])};
  const std::string name = "COMP" + integerText(component);
  message(Severity::note, "BELQON::CMPNAM WARNING: Comp. " + integerText(component) + ", result type " +
                              integerText(type) + " is out of range [1, " + integerText(count) +
                              "].\nDummy component name generated: " + name);
  return {name, -2};
}

std::string RSGRNM(int type, int component, int place, int part) {
  const Type* found = typeOf(type);
  // Checked before CMPNAM is called, so an unknown type gets a general text here without the
  // warning.
  if (!found) return "General response variable";
  const auto [name, status] = CMPNAM(type, component);
  // Type 4, component 1, place 12, part 3 gives SIGXX_Element_12_StrPt_3. With component 40 the
  // made-up name is not used, and the text is Stress_Element_12_StrPt_3.
  std::string text(status == 0 ? std::string(found->prefix) + name + "_" : std::string(found->unnamed));
  // Results at nodes end here and ignore the part: type 1, component 3, place 7 gives
  // Dis_Z_Node_7.
  text += (found->place == Place::node ? "Node_" : "Element_") + numberText(place);
  if (found->place == Place::stressPoint) text += "_StrPt_" + numberText(part);
  if (found->place == Place::section) text += "_Section_" + numberText(part);
  return text;
}
