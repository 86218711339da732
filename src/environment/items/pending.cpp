// pending.cpp
//
// Stands in until the list items and the Selection have their own files, which take precedence; then this file goes.

#include "environment/items/dialogs.h"
#include "environment/items/fields.h"

[[gnu::weak]] ListRecord* GlListRecord(GlItem&) { return nullptr; }
[[gnu::weak]] void GlSelRecordButton(GlItem&) {}
[[gnu::weak]] int GlSelActivate(GlItem&) { return 0; }
[[gnu::weak]] bool GlSelIsOpen(const GlItem*) { return false; }
