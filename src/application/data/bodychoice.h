// bodychoice.h
//
// The item "Body" of the dialogs about matrices. It is there when several bodies were analysed together: a body or a
// pair of them. Otherwise the dialog is about the body that the user works on.

#pragma once

#include "base/registry.h"

#include <optional>
#include <string>

// Shows the item, with the first body, or hides it.
GlCbkStatus setUpBody();

// The owner of the matrices that are meant (results.h). None, with a message, when there is no such body or pair.
std::optional<std::string> chosenOwner();
