// callbyname.h
//
// Calls by name between the numerical modules, and the version of each of them.
//
//     CBNCL1("SNMDSN", curveName);            // a hook that another module may have registered; else nothing happens
//     GETVRS("VERSION_0", 'V');               // "6.4-02"
//
// The nineteen modules are VERSION_0 (the program itself) to VERSION_18.

#pragma once

#include "base/registry.h"

#include <string>
#include <string_view>

struct VersionRecord {
  std::string module;         // 'P'  "QUARNELO"
  std::string subtitle;       // 'S'  "Postprocessor for General Response Statistics"; may be empty
  std::string version;        // 'V'  "6.4-02"
  std::string implementation; // 'I'  the commit of the program, "ed33a2c 2027-01-01"; empty for its libraries
  std::string further;        // 'R'  a further text; empty in this program
  std::string date;           // 'D'  day of the build, "20-DEC-2013"
};

// Registers the version routines VERSION_0 to VERSION_18 of all modules; part of the application's registration.
void registerVersions();

// The version record of the routine registered under the name; all texts empty when there is none.
VersionRecord CBNVRS(std::string_view name);

// One text of it, by its letter. Empty when nothing is registered under the name.
std::string GETVRS(std::string_view name, char letter);

// Calls the routine registered under the name with a text. Without one nothing happens. CBNCL2 answers its status.
void CBNCL1(std::string_view name, std::string_view text);
GlCbkStatus CBNCL2(std::string_view name, std::string_view text);

// What became of the last call by name: 0 it was made, 1 nothing of the kind is registered under the name.
int CBNSTA();
