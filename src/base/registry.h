// registry.h
//
// Routines by name.
//
// The menu description names the callback of a command; the environment finds and calls it here, and so never links
// to the application. Each module registers its callbacks once at start:
//
//     GlCbkStatus PCPRIF(GlActionText text) {
//       if (text == "Pri+STS+Acc") return printShortTerm();
//       ...
//     }
//     AIRGCB("PCPRIF", PCPRIF);
//
// Names registered with AIRGCB are found in any case. Those of the environment's own callbacks (GlRegistryAdd)
// are found only as written. Registering a name again replaces its routine.
//
// Version routines are registered here too; callbyname.h says how they look.

#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <variant>

struct VersionRecord;

// What the user chose: the texts of the menu item and its ancestors, and the kind of call at the end. "+Upd" sets up
// a dialog, "+Acc" accepts and executes, "+Fil" fills a list, "+Hlp" helps, "+Pck" picks in a drawing: "Pri+STS+Acc".
using GlActionText = std::string_view;

// What a callback answers. Any other number counts as "not done".
using GlCbkStatus = int;
inline constexpr GlCbkStatus GlCbkDone = 0;  // the environment goes on: values are read back, a dialog opens
inline constexpr GlCbkStatus GlCbkStop = 1;  // nothing more is done for this command
inline constexpr GlCbkStatus GlCbkExit = -1; // the program ends

using GlCallback = std::function<GlCbkStatus(GlActionText)>;
using GlVersionRoutine = std::function<VersionRecord()>;

enum class GlNames { anyCase = 1, exact = 2 };

struct GlRegistryEntry {
  std::string name;
  GlNames names = GlNames::anyCase;
  std::variant<GlCallback, GlVersionRoutine> routine;
};

// Registration by the application and the numerical modules. An empty name registers nothing.
void AIRGCB(std::string_view name, GlCallback routine);
void AIRGCB(std::string_view name, GlVersionRoutine routine);

// Registration by the environment itself: the name counts as written.
void GlRegistryAdd(std::string_view name, GlCallback routine);

// The entry that a name finds, or none. Valid until the program ends; a later registration may change its routine.
const GlRegistryEntry* GlRegistryFind(std::string_view name);

struct GlCallResult {
  bool called = false; // false: no such callback
  GlCbkStatus status = GlCbkDone;
  bool brokenOff = false; // for want of memory
};

// Calls the callback registered under the name. When it runs out of memory, the user is told so and the status is
// GlCbkStop.
GlCallResult GlCallRegistered(std::string_view name, GlActionText text);

void GlRegistryReset(); // empties the registry; for tests
