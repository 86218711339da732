// lists.h
//
// Selection lists: the names of spectra, curves, directions ... that dialogs offer.
//
//     DefineList "Wave Spectrum" Ident "WavSpc" Type "Name" CbkFil EFCLST ActTxt "Lst+Spc"
//     ...
//     ListBox "Spectrum" Ident "Spectrum" List "WavSpc"
//
// A list is filled by its callback (action text "Lst+Spc+Fil"), which leaves the values as a vector under the list's
// Ident. That happens when an item first needs them, and again after a callback whose item names the list in its
// UpdateList, or which itself left the integer 1 under the list's Ident. A list without values clears the flag of its
// name, so items can be switched off by IfFlag "WavSpc".
//
// Lists are found by their Ident, exactly as written; names without a list are skipped.

#pragma once

#include "environment/items/item.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>

GlItem* GlListFind(std::string_view ident);
// The item's VecAiToItem runs whenever one of the lists was filled, or in line mode perhaps not before it is used.
void GlListAddUser(std::span<const std::string> names, GlItem& item);
int GlListCount(std::span<const std::string> names);
// The values of all these lists, in this order; sorted when all are of type Name.
StrList GlListValues(std::span<const std::string> names);
// The common type of the lists, Text when they differ, nothing without a list.
std::optional<GlFieldType> GlListType(std::span<const std::string> names);

// Fills those that have not been filled yet. With an item, its control shows the values anew.
void GlFillLists(std::span<const std::string> names, GlItem* item = nullptr);
// Fills the lists that some item tests as a flag. Called when the main loop starts.
void GlFillUsedFlagLists();
// After a callback of the item: fills again what its UpdateList names and what the callback marked.
void GlRefillUpdateLists(GlItem& item);
