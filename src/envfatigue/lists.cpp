// lists.cpp
//
// The names that the dialogs offer. The menu says which callback fills a list, and what its action text is:
//
//     DefineList "Wave Spectrum" Ident "WaveSpec" ActTxt "WaveSpec" CbkFil EFCLST

#include "base/text.h"
#include "envfatigue/commands.h"
#include "envfatigue/functions.h"

#include <algorithm>

namespace {

using Names = std::vector<std::string>;

void add(Names& names, const Names& more) { names.insert(names.end(), more.begin(), more.end()); }

Names leftAdjusted(Names names) {
  for (std::string& name : names) name = trim(name);
  return names;
}

// The curves that the user has made.
Names ownCurves() {
  Names names = EFFLNA(SNC::NAM, "USER");
  add(names, EFFLNA(SNC::NAM, "LOGA"));
  const Names stochastic = EFFLNA(SNC::NAM, "STOCHASTIC");
  add(names, stochastic);
  if (!stochastic.empty()) std::ranges::sort(names);
  return leftAdjusted(names);
}

Names waveSpectra() {
  Names names = EFFLNA(FUN::NAM, "WAV-SPC");
  add(names, EFFLNA(DWC::NAM));
  return names;
}

Names spreadingOrNone() {
  Names names{"NONE"};
  add(names, EFFLNA(FUN::NAM, "WAV-SPR"));
  return names;
}

struct NameList {
  std::string_view ident; // its action text is the same with "+Fil"
  Names (*names)();
};
constexpr NameList lists[] = {
    {"WaveSpr", [] { return EFFLNA(FUN::NAM, "WAV-SPR"); }},
    {"WaveSprN", spreadingOrNone},
    {"WaveStat", [] { return EFFLNA(WST::NAM); }},
    {"WaveScat", [] { return EFFLNA(WST::NAM, "SCATTER"); }},
    {"SNCurve", snCurveNames},
    {"SNCuser", ownCurves},
    {"EQDamp", [] { return EFFLNA(FUN::NAM, "EQU-DMP"); }},
    {"EQSpec", [] { return EFFLNA(FUN::NAM, "EQU-SPC"); }},
    {"WaveSpec", waveSpectra},
};

// SN curves by the standard that they come from.
struct Library {
  std::string_view ident;
  std::string_view type;
};
constexpr Library libraries[] = {
    {"SNCrvABS", "LIBRARY-ABS"},
    {"SNCrvAPI", "LIBRARY-API"},
    {"SNCrvKALOld", "LIBRARY-KALOLD"},
    {"SNCrvKAL2010C203", "LIBRARY-KALRPC203-2010"},
    {"SNCrvKAL2010N307", "LIBRARY-KALCN30.7-2010"},
    {"SNCrvDOE", "LIBRARY-DOE"},
    {"SNCrvHSE", "LIBRARY-HSE"},
    {"SNCrvNO", "LIBRARY-NORSOK"},
    {"SNCrvNS", "LIBRARY-NS"},
    {"SNCrvAll", ""},
};

} // namespace

Names snCurveNames() { return leftAdjusted(EFFLNA(SNC::NAM)); }

GlCbkStatus EFCLST(GlActionText action) {
  constexpr std::string_view fill = "+Fil";
  const std::string_view ident = action.ends_with(fill) ? action.substr(0, action.size() - fill.size()) : "";
  for (const NameList& list : lists)
    if (list.ident == ident) return putNames(ident, list.names());
  for (const Library& library : libraries)
    if (library.ident == ident) return putNames(ident, leftAdjusted(EFFLNA(SNC::NAM, library.type)));
  if (ident == "WaveDirec") return GlPut(XSPRVC(ident, EFFWDA()));
  if (ident == "WaveDirD") return GlCbkDone; // no database has directions of individual waves
  return GlIllegalAction("EFCLST", action);
}
