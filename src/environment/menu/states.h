// states.h
//
// What is on offer now. Items carry conditions, and the program keeps three things against which they are tested:
//
//     MenuButton "Spectrum" IfState "Freq"              the current state: one name, or "None", which passes all
//     PushButton "Fatigue" IfAppState ("Fat","All")     the application states: one of the names must be set
//     MenuButton "Print" IfFlag "HaveWaves"             the application flags: the same, but a window greys the item
//
// The application changes states and flags through requests (XSSFLG ... in buffer/binding.h). The Ident of each
// selection list is a flag as well: set as long as the list has values. Names match in any case.

#pragma once

#include "environment/items/item.h"

#include <span>
#include <string>
#include <string_view>

// Empty at start; GlInit makes it "None" before the menu is read.
const std::string& GlCurState();
// With a cause (the item that was chosen), the menus are shown anew.
void GlSetCurState(std::string_view name, const GlItem* cause = nullptr);

// In the order in which they were set.
const StrList& GlAppStates();
const StrList& GlAppFlags();

void GlSetAppStates(std::span<const std::string> names, const GlItem* cause = nullptr);
void GlClrAppStates(std::span<const std::string> names, const GlItem* cause = nullptr);
void GlSetAppFlags(std::span<const std::string> names, const GlItem* cause = nullptr);
void GlClrAppFlags(std::span<const std::string> names, const GlItem* cause = nullptr);

bool GlItemIfStateOk(const GlItem& item);
bool GlItemIfAppStateOk(const GlItem& item);
bool GlItemIfFlagOk(const GlItem& item);

// Notes which names the menus and tool bars test, so that only those show them anew. Called once the menu is read.
void GlCollectConditionNames();

void GlStatesReset(); // for tests
