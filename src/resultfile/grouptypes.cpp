/*
 * Holds a fixed table from the names of data groups to their type codes, and looks names up in it.
 * The code packs two things into one number, as in the header of a data group: ten times the kind,
 * plus the number of references. The table is constant and built at compile time, so a lookup
 * depends on nothing but the name.
 */
#include "resultfile/grouptypes.h"

#include <algorithm>
#include <array>

namespace {

struct Known {
  std::string_view name;
  // 21 is kind 2 with one reference, 52 a chained group (kind 5) with two, 40 a text without
  // references, and 3 is kind 0 with three. No entry reaches 100, so none carries a precision.
  int code;
};

// The order has no meaning, as the search goes from the front and compares names. Should a name
// stand here twice, the first entry would count. A changed code changes both the kind and the
// number of references that callers are told.
constexpr Known known[] = {
    {"IDENT", 20},    {"CPDATA", 0},    {"DATE", 40},     {"TEXT", 40},     {"GNODE", 31},   {"GCOORD", 21},
    {"GELMNT1", 31},  {"GELREF1", 21},  {"GELTH", 21},    {"GBEAMG", 20},   {"GIORH", 20},   {"GUSYI", 20},
    {"GCHAN", 20},    {"GBOX", 20},     {"GPIPE", 20},    {"GBARM", 20},    {"GTONP", 20},   {"MISOSEL", 20},
    {"MISOPL", 20},   {"MISOHL", 20},   {"MISOHNL", 20},  {"MISOEML", 20},  {"MISOAL", 20},  {"MORSMEL", 20},
    {"MORSSEL", 20},  {"MAXSPR", 20},   {"MAXDMP", 20},   {"MGSPRNG", 20},  {"MGDAMP", 20},  {"ADDATA", 21},
    {"AMDSTIFF", 3},  {"AMDMASS", 3},   {"AMDDAMP", 3},   {"AMDLOAD", 3},   {"AME", 22},     {"BNBCD", 21},
    {"BLDEP", 51},    {"BQDP", 21},     {"BNDOF", 21},    {"BNTRCOS", 21},  {"BNDISPL", 52}, {"BNLOAD", 52},
    {"BEUSLO", 52},   {"BEUVLO", 52},   {"BELLO2", 52},   {"BELOAD1", 52},  {"BNMASS", 51},  {"GELMNT2", 21},
    {"GGELDES", 0},   {"BSELL", 22},    {"CADATA", 0},    {"GELINT", 21},   {"GCROINT", 21}, {"GECCEN", 21},
    {"GUNIVEC", 21},  {"GLMASS", 20},   {"GELSTRP", 21},  {"ASTR", 0},      {"BGRAV", 51},   {"BROT", 20},
    {"BEISTE", 52},   {"BELFIX", 21},   {"BNTEMP", 52},   {"BNINCO", 52},   {"BNACCLO", 52}, {"MORSSOL", 20},
    {"MTRSOL", 21},   {"MTRMEL", 21},   {"MTRSEL", 21},   {"BNWALO", 22},   {"BEWALO1", 22}, {"BEMASS1", 31},
    {"ACFD", 20},     {"BELLAX", 52},   {"BNLOAX", 52},   {"GDOBO", 20},    {"GLSEC", 20},   {"GIORHR", 20},
    {"GCHANR", 20},   {"GLSECR", 20},   {"MSHGLSP", 20},  {"MGLMASS", 20},  {"MGLDAMP", 20}, {"MGMASS", 20},
    {"MCNT", 20},     {"AMATRIX", 1},   {"GSETMEMB", 3},  {"TDNODE", 41},   {"TDELEM", 41},  {"TDRESREF", 41},
    {"TDSERIES", 41}, {"TDSUPNAM", 41}, {"TDSETNAM", 41}, {"TDLOAD", 41},   {"TDSECT", 41},  {"TDMATER", 41},
    {"TSLAYER", 41},  {"HIERARCH", 1},  {"HSUPTRAN", 1},  {"HSUPSTAT", 1},  {"GSLAYER", 21}, {"GSLPLATE", 21},
    {"GSLSTIFF", 21}, {"GSEPSPEC", 21}, {"GECC", 21},     {"GSLSOLID", 21}, {"BRIGDI", 21},  {"BRIGVE", 21},
    {"BRIGAC", 51},   {"BEDRAG1", 31},  {"BNIEQ", 51},    {"AMDDISP", 3},   {"AMDACCL", 3},  {"AMDVELO", 3},
    {"AMDFREQ", 1},   {"TDSCONC", 41},  {"SCONCEPT", 1},  {"SCONMESH", 1},  {"SCONPLIS", 1}, {"SPROSELE", 1},
    {"SPROSECT", 1},  {"SPROMATR", 1},  {"SPROSEGM", 1},  {"SPROHYDR", 1},  {"SPROCODE", 1}, {"SPROORIE", 1},
    {"SPROECCE", 1},  {"SPROPILE", 1},  {"SPROSOIL", 1},  {"RSUMLOAD", 1},  {"RSUMREAC", 1}, {"RSUMMASS", 0},
    {"WDRESREF", 1},  {"W1PANPRE", 3},  {"W1PANEL", 2},   {"W1MOTION", 2},  {"W1VELOCI", 2}, {"W1ACCELE", 2},
    {"RVFATDAM", 2},  {"TDFATDAM", 41},
};

} // namespace

// An unknown name gives no value rather than 0, because 0 is itself a valid code: CPDATA has it.
// The name must match exactly, in capitals and without blanks behind it.
std::optional<int> predefinedCode(std::string_view group) {
  const Known* found =
      std::find_if(std::begin(known), std::end(known), [&](const Known& k) { return k.name == group; });
  // The code is wrapped in an optional because nullopt and a plain int have no common type for the
  // two branches.
  return found == std::end(known) ? std::nullopt : std::optional(found->code);
}
