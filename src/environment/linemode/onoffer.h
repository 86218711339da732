// onoffer.h
//
// What was on offer where a word of a script means nothing. Standard error names it behind the reason:
//
//     SET PRINT DESTINATION FILLE: Input: FILLE does not match alternative list (FILE, CSV-FILE, SCREEN)
//     PRINT WAVE-SPECTRUM W: Ambiguous input: W (W1, W2)

#pragma once

#include "environment/items/item.h"
#include "environment/linemode/token.h"

#include <string>

// " (FILE, CSV-FILE, SCREEN)": a few words that the item accepts, the most alike first. Empty where the item has none, as
// a table, and where the word is one of them: then it was refused for another reason.
std::string GlTtyOnOffer(GlItem& item, const GlTtyToken& word);
