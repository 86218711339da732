// commands.h
//
// The routines behind the module's callbacks (module.h): each answers the action texts of one kind of object. The
// routines of an object are together in one file. They run in directory 1.

#pragma once

#include "environment/actions.h"

#include <string>
#include <string_view>
#include <vector>

// SN curves: sn_commands.cpp
GlCbkStatus EFASNT(GlActionText action); // assign a thickness correction

// Spreading functions: spreading_commands.cpp
GlCbkStatus EFCWSF(GlActionText action); // create, change
GlCbkStatus EFDLSP(GlActionText action); // delete

// Lists and prints of all objects: lists.cpp, print_commands.cpp
GlCbkStatus EFCLST(GlActionText action);
GlCbkStatus EFCPRI(GlActionText action);

// Puts the list under its ident.
GlCbkStatus putNames(std::string_view ident, const std::vector<std::string>& names);

// All SN curves, in key order.
std::vector<std::string> snCurveNames();
