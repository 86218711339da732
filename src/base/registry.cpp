#include "base/registry.h"

#include "base/output.h"
#include "base/text.h"

#include <deque>
#include <new>

namespace {

std::deque<GlRegistryEntry> entries; // in the order of registration; a deque keeps its elements in place

GlRegistryEntry* find(std::string_view name) {
  for (GlRegistryEntry& entry : entries)
    if (entry.name == name || (entry.names == GlNames::anyCase && StrEqualNoCase(entry.name, name))) return &entry;
  return nullptr;
}

void add(std::string_view name, GlNames names, std::variant<GlCallback, GlVersionRoutine> routine) {
  name = trimEnd(name);
  if (name.empty()) return;
  if (GlRegistryEntry* entry = find(name)) {
    entry->names = names;
    entry->routine = std::move(routine);
  } else {
    entries.push_back({std::string(name), names, std::move(routine)});
  }
}

} // namespace

void AIRGCB(std::string_view name, GlCallback routine) { add(name, GlNames::anyCase, std::move(routine)); }
void AIRGCB(std::string_view name, GlVersionRoutine routine) { add(name, GlNames::anyCase, std::move(routine)); }
void GlRegistryAdd(std::string_view name, GlCallback routine) { add(name, GlNames::exact, std::move(routine)); }

const GlRegistryEntry* GlRegistryFind(std::string_view name) { return find(trimEnd(name)); }

GlCallResult GlCallRegistered(std::string_view name, GlActionText text) {
  const GlRegistryEntry* entry = GlRegistryFind(name);
  const GlCallback* registered = entry ? std::get_if<GlCallback>(&entry->routine) : nullptr;
  if (!registered || !*registered) return {};
  GlCallback routine = *registered; // it may register another one under its name while it runs
  try {
    return {true, routine(text)};
  } catch (const std::bad_alloc&) {
    GlOutQueueClear();
    GlOutput(channelError, "No memory available.\n");
    return {true, GlCbkStop, true};
  }
}

void GlRegistryReset() { entries.clear(); }
