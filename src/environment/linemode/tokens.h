// tokens.h
//
// From a typed line to words, and from words to the labels that they mean.
//
//     pri sh-t 'Sea state' 1.5d2 : ; ( ... ) $2*x$ % comment
//
// The kinds of words are listed in token.h. A typed word means a label when it begins it, without regard to case; a
// "-" goes on at the next "-" of the label, so C-I-F is COMMAND-INPUT-FILE. "*" stands for any text and "&" for one
// character. A label is typed with "-" in place of its blanks.

#pragma once

#include "environment/items/item.h"
#include "environment/linemode/token.h"

#include <deque>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// The word that starts at or after the cursor; the cursor moves behind it. A system command ("!") runs at once.
GlTtyToken GlTtyNextToken(std::string_view text, size_t& cursor);

// The words of a line that is only looked at: without its comment, a system command, and a text that is never closed.
std::vector<GlTtyToken> GlTtyTokensOf(std::string_view line);

// Cuts the line into words and puts them at the end of the pending ones. Texts between "$" go to the calculator,
// whose values take their place. When one of them has none, the line is left from there on, and is the answer.
std::string_view GlTtyRunLine(std::string_view line);

// The words that wait for the interpreter, in order.
std::deque<GlTtyToken>& GlTtyPending();
// Adds a number as the calculator hands it over: with up to ten digits.
void GlTtyPushNumber(double value);

// What line mode asks of the calculator, which fills this in at start.
struct GlTtyCalculator {
  // Runs a text; values go to GlTtyPushNumber. False when it does not compile or a statement stops.
  bool (*run)(std::string_view program) = nullptr;
  // The number that stands as default in the prompt: the variable "default".
  void (*setDefault)(double value) = nullptr;
};
GlTtyCalculator& GlTtyTheCalculator();

// The label as it is typed, shown and logged: "Wave Spectrum" is WAVE-SPECTRUM, or Wave-Spectrum when not in
// capitals. Empty for a blank label.
std::string GlTtyLabelWord(std::string_view label, bool upper = true);

// The labels of the children that can be chosen at the item, in capitals, those that match the word or, without one,
// all: in the order of the menu under a MenuBar, elsewhere in natural order (A2 before A10).
StrList GlTtyChildLabels(const GlItem& item, std::optional<std::string_view> word = {});

// The texts that match the word, or all. `asIs`: the texts themselves, else as labels (in their own case). Marked
// ones stand in parentheses.
StrList GlTtyMatchLabel(std::span<const std::string> texts, std::optional<std::string_view> word, bool asIs,
                        std::span<const char> marks = {});

// Queues the list in columns; when it is empty and a word was typed, that nothing matches it.
void GlTtyShowNoMatch(std::optional<std::string_view> word, const StrList& list);
