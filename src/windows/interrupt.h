// interrupt.h
//
// The little dialog that offers to abort a command while it works.

#pragma once

#include <string_view>

// Shows it with the text, unless the user has dismissed it for good.
void offerInterrupt(std::string_view text);
void withdrawInterrupt();
