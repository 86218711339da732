// commands.h
//
// The routines behind the module's callbacks (module.h): each answers the action texts of one kind of object. The
// routines of an object are together in one file. They run in directory 1.

#pragma once

#include "database/directory.h"
#include "envfatigue/lastdisplay.h"
#include "envfatigue/tables.h"
#include "environment/actions.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// SN curves: sn_commands.cpp
GlCbkStatus EFASNT(GlActionText action); // assign a thickness correction
GlCbkStatus EFCSNC(GlActionText action); // create, change
GlCbkStatus EFDLSN(GlActionText action); // delete

// Spreading functions: spreading_commands.cpp
GlCbkStatus EFCWSF(GlActionText action); // create, change
GlCbkStatus EFDLSP(GlActionText action); // delete

// Wave statistics: wave_statistics_commands.cpp
GlCbkStatus EFCWST(GlActionText action); // create, change
GlCbkStatus EFDLWS(GlActionText action); // delete

// What wave directions and the cells of wave statistics have: wave_assignments.cpp
GlCbkStatus EFAWDP(GlActionText action); // probability of a direction
GlCbkStatus EFAWST(GlActionText action); // wave statistics of a direction
GlCbkStatus EFAWSS(GlActionText action); // spectrum shape of cells
GlCbkStatus EFAWSF(GlActionText action); // spreading function of cells
GlCbkStatus EFAINW(GlActionText action); // individual waves

// Earthquakes: earthquake_commands.cpp
GlCbkStatus EFCEQD(GlActionText action); // create a damping function
GlCbkStatus EFCEQS(GlActionText action); // create a spectrum
GlCbkStatus EFAEQD(GlActionText action); // assign
GlCbkStatus EFAEQS(GlActionText action);
GlCbkStatus EFDLQD(GlActionText action); // delete
GlCbkStatus EFDLQS(GlActionText action);

// Lists, prints and graphs of all objects: lists.cpp, print_commands.cpp, display_commands.cpp
GlCbkStatus EFCLST(GlActionText action);
GlCbkStatus EFCPRI(GlActionText action);
GlCbkStatus EFCDIS(GlActionText action);
std::span<const KeptItem> seaDisplayItems(); // of its dialogs: what repeating a display needs

// The directory that was current when the callback was called: that of the selected data set.
DirectoryName selectedDirectory();

// All SN curves, in key order.
std::vector<std::string> snCurveNames();

// ---- What several dialogs do alike: dialogs.cpp -------------------------------------------------------------------

// Puts the list under its ident.
GlCbkStatus putNames(std::string_view ident, const std::vector<std::string>& names);

// The ident of the list that the user chose SN curves from, by their standard: "NameABS", "NameRP-C203-2010". None when
// there is no choice to read.
std::optional<std::string> chosenLibrary();

// Offers the item "Space" when the spreading function under "Name" is a cosine power, which alone has such a spacing
// of directions. A dialog that opens may still have the last choice there.
GlCbkStatus offerSpacing(GlActionText);

// Refuses the name under "Name" when a function has it, and lets the user give another one.
GlCbkStatus checkNewFunction(GlActionText action);

// Deletes the rows that the dialog named under "Name"; names without a row are passed over. `leaving` hears of each
// row before it goes.
using Leaving = void (*)(const std::string& name);
GlCbkStatus deleteNamed(
    const db::Table& table, const db::Text& key, int nameWidth, Leaving leaving = [](const std::string&) {});

// Puts the names that can be deleted. Without any, that is told, but not right after a deletion: the dialog asks again
// for the list that it emptied.
GlCbkStatus putNamesToDelete(const std::vector<std::string>& names, std::string_view noneExist);
