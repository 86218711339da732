// set.h
//
// The Set menu: dialogs that show and change settings.
//
//     SET DRAWING FRAME ON            "Set+Dra+Upd"  the settings go into the dialog's items
//                                     "Set+Dra+Acc"  the items go into the settings
//
// One callback, DACSET, answers all of them. Other dialogs of settings are lists of items, too:
//
//     constexpr SettingItem items[] = {
//         {"Grav", "GRAVITY", SettingItem::Kind::real},
//         {"OrdUni", "ORDINATE UNITS", SettingItem::Kind::choice, angles},
//     };
//     showSettings(items)             when the dialog is set up
//     storeSettings(items)            when it is accepted

#pragma once

#include "base/registry.h"

#include <span>
#include <string_view>

// Registers DACSET.
void DARGCB();

GlCbkStatus DACSET(GlActionText action);

void setScreenPage(); // of prints, as the settings have it

void resetSetDialogs(); // what the dialogs remember of the last answers, for tests

// An item of a dialog, and the setting that belongs to it.
struct SettingItem {
  enum class Kind { check, integer, doubleReal, real, text, fileName, choice, display, plotFormat };

  std::string_view ident;
  std::string_view key;
  Kind kind = Kind::text;

  // A choice is stored as its place among the alternatives, from 1, less the shift: of "Hollow", "Solid" and
  // "Hatched" with shift 2, "Solid" is 0.
  std::span<const std::string_view> alternatives = {};
  int shift = 0;

  // Stored only when that choice, an item before this one, was accepted with this alternative.
  std::string_view onlyWith = {};
  int alternative = 0;
};

// Each stops at the first value that cannot be had or stored, and answers false. Items that the dialog does not have
// are passed over. In idents and keys "?" stands for the axis, X, Y or Z.
[[nodiscard]] bool showSettings(std::span<const SettingItem> items, char axis = ' ');
[[nodiscard]] bool storeSettings(std::span<const SettingItem> items, char axis = ' ');
