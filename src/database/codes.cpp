/*
 * Finds code numbers by name and answers questions about field kinds from a constant table that
 * the kind itself indexes. The questions go through findKind, except for isFieldKind and
 * isTwoPartKey, which compare numbers directly. A number without an entry comes out as
 * ValueKind::none or false, so callers may ask about any integer.
 */
#include "database/codes.h"

#include "base/text.h"

#include <algorithm>
#include <array>

namespace {

struct Code {
  std::string_view name;
  int value;
};

// The size is written out: one entry more does not compile until it is raised, and raising it too
// far leaves entries with an empty name and value 0.
constexpr std::array<Code, 70> codes{{
    {"JNONE", JNONE},   {"JNOADR", JNOADR}, {"JPUT", JPUT},     {"JGET", JGET},     {"JINS", JINS},
    {"JREM", JREM},     {"JAPP", JAPP},     {"JIARR", JIARR},   {"JRARR", JRARR},   {"JDARR", JDARR},
    {"JALLNX", JALLNX}, {"JALLPV", JALLPV}, {"JINIT", JINIT},   {"JAPPL", JAPPL},   {"JSTOFF", JSTOFF},
    {"JSTON", JSTON},   {"JSTONL", JSTONL}, {"JSTONR", JSTONR}, {"JFORWD", JFORWD}, {"JREVER", JREVER},
    {"JPF", JPF},       {"JPRT", JPRT},     {"JPRDT", JPRDT},   {"JPDT", JPDT},     {"JPT", JPT},
    {"JCOMON", JCOMON}, {"JPARAM", JPARAM}, {"JNEW", JNEW},     {"JOLD", JOLD},     {"JNEWRW", JNEWRW},
    {"JOLDRW", JOLDRW}, {"JOLDR", JOLDR},   {"JSCR", JSCR},     {"JICHCK", JICHCK}, {"JIEUNI", JIEUNI},
    {"JIDUNI", JIDUNI}, {"JFALMD", JFALMD}, {"JFIOMD", JFIOMD}, {"JFSWMD", JFSWMD}, {"JFIODP", JFIODP},
    {"JFSWDP", JFSWDP}, {"JIVAR", JIVAR},   {"JIARF", JIARF},   {"JIARV", JIARV},   {"JIARD", JIARD},
    {"JIKEY", JIKEY},   {"JIAKY", JIAKY},   {"JIAK2", JIAK2},   {"JAVAR", JAVAR},   {"JAARF", JAARF},
    {"JAARV", JAARV},   {"JAARD", JAARD},   {"JAKEY", JAKEY},   {"JAAKY", JAAKY},   {"JAAK2", JAAK2},
    {"JRVAR", JRVAR},   {"JRARF", JRARF},   {"JRARV", JRARV},   {"JRARD", JRARD},   {"JDVAR", JDVAR},
    {"JDARF", JDARF},   {"JDARV", JDARV},   {"JDARD", JDARD},   {"JCVAF", JCVAF},   {"JCVAV", JCVAV},
    {"JCAFF", JCAFF},   {"JCAVF", JCAVF},   {"JCKEY", JCKEY},   {"JCARD", JCARD},   {"JMXINT", JMXINT},
}};

// A kind is found by its position alone, so the entries must follow the numbers of the codes
// without a gap: JIAK2, 107, is entry 6. One put in the wrong place would shift the answers for
// those behind it.
struct Kind {
  ValueKind value;
  // The order counts: isKeyKind takes everything from `key` on, so a form that is no key belongs
  // before it.
  enum Class { one, fixed, variable, dynamic, key, arrayKey, twoPartKey } form;
};

// The field kinds 101 to 128.
constexpr std::array<Kind, 28> kinds{{
    {ValueKind::integer, Kind::one},             // JIVAR
    {ValueKind::integerArray, Kind::fixed},      // JIARF
    {ValueKind::integerArray, Kind::variable},   // JIARV
    {ValueKind::integerDynamic, Kind::dynamic},  // JIARD
    {ValueKind::integer, Kind::key},             // JIKEY
    {ValueKind::integerArray, Kind::arrayKey},   // JIAKY
    {ValueKind::integerArray, Kind::twoPartKey}, // JIAK2
    {ValueKind::integer, Kind::one},             // JAVAR
    {ValueKind::integerArray, Kind::fixed},      // JAARF
    {ValueKind::integerArray, Kind::variable},   // JAARV
    {ValueKind::integerDynamic, Kind::dynamic},  // JAARD
    {ValueKind::integer, Kind::key},             // JAKEY
    {ValueKind::integerArray, Kind::arrayKey},   // JAAKY
    {ValueKind::integerArray, Kind::twoPartKey}, // JAAK2
    {ValueKind::real, Kind::one},                // JRVAR
    {ValueKind::realArray, Kind::fixed},         // JRARF
    {ValueKind::realArray, Kind::variable},      // JRARV
    {ValueKind::realDynamic, Kind::dynamic},     // JRARD
    {ValueKind::doubleValue, Kind::one},         // JDVAR
    {ValueKind::doubleArray, Kind::fixed},       // JDARF
    {ValueKind::doubleArray, Kind::variable},    // JDARV
    {ValueKind::doubleDynamic, Kind::dynamic},   // JDARD
    {ValueKind::text, Kind::one},                // JCVAF
    {ValueKind::text, Kind::variable},           // JCVAV
    {ValueKind::textArray, Kind::fixed},         // JCAFF
    {ValueKind::textArray, Kind::variable},      // JCAVF
    {ValueKind::text, Kind::key},                // JCKEY
    {ValueKind::none, Kind::dynamic},            // JCARD
}};

// JCARD is no kind to declare a field with, yet it has the last entry: 128 - 101 = 27. The range
// is tested before the subtraction, which keeps the index within the table.
const Kind* findKind(int kind) {
  return isFieldKind(kind) || kind == JCARD ? &kinds[static_cast<std::size_t>(kind - JIVAR)] : nullptr;
}

} // namespace

// 0 can stand for "not found" because no code has that value. JNONE and JNOADR are negative, so
// test the result against 0, not for its sign.
int DSCODE(std::string_view name) {
  const auto* found = std::ranges::find(codes, trimEnd(name), &Code::name);
  return found == codes.end() ? 0 : found->value;
}

bool isFieldKind(int kind) { return kind >= JIVAR && kind <= JCKEY; }

// JCARD gives `none` just as an unknown number does; the result does not tell them apart.
ValueKind valueKind(int fieldKind) {
  const Kind* kind = findKind(fieldKind);
  return kind ? kind->value : ValueKind::none;
}

bool isKeyKind(int kind) {
  const Kind* found = findKind(kind);
  return found && found->form >= Kind::key;
}
bool isTwoPartKey(int kind) { return kind == JIAK2 || kind == JAAK2; }
// True for JCVAV as well, which is one text and no array.
bool isVariableKind(int kind) {
  const Kind* found = findKind(kind);
  return found && found->form == Kind::variable;
}
// JCARD is listed with the dynamic form and has to be ruled out by name.
bool isDynamicKind(int kind) {
  const Kind* found = findKind(kind);
  return found && found->form == Kind::dynamic && kind != JCARD;
}
// Array keys count here too: JIAKY is both a key and a fixed array, while JIKEY and JCKEY are keys
// only.
bool isFixedArrayKind(int kind) {
  const Kind* found = findKind(kind);
  return found && (found->form == Kind::fixed || found->form == Kind::arrayKey || found->form == Kind::twoPartKey);
}
