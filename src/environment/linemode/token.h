// token.h
//
// One word of line-mode input, and the same kinds for the pieces that the journal keeps of a command.

#pragma once

#include <cstdint>
#include <optional>
#include <string>

enum class GlTtyTokenKind : int {
  end = 0,          // of the line
  integer = 1,      // a number that is whole
  real = 2,         // any other number
  quoted = 3,       // 'a text'
  name = 4,         // letters, digits, "_" and "-"
  word = 5,         // anything else
  accept = 6,       // ":"    take one default
  acceptAll = 7,    // ";"    take defaults as long as there are any
  choices = 8,      // "PRI?" what can be typed here
  abort = 9,        // ".."
  insert = 10,      // "#"    a command within a command
  comment = 11,     // "%"
  program = 12,     // "$"    calculator text
  shell = 13,       // "!"    system command
  help = 14,        // "??"
  showInput = 15,   // "-?"
  showFiles = 16,   // "@?"
  readFile = 17,    // "@"
  loop = 18,        // LOOP
  endLoop = 19,     // END
  closeFile = 20,   // "@.."
  open = 21,        // "("
  close = 22,       // ")"
  back = 23,        // "<<<"
  replaceMark = 24, // journal pieces only: what stands before it in the command is left out
  lineBreak = 25    // journal pieces only
};

struct GlTtyToken {
  GlTtyTokenKind kind = GlTtyTokenKind::end;
  int32_t integer = 0;
  double real = 0;
  // What the token means: the word, the text without its quotes, the pattern before "?", the calculator's text.
  std::optional<std::string> value = {};
  // The token as typed. The journal records it; an item that takes the token may replace it with the full value.
  std::optional<std::string> raw = {};
};

// A number, a quoted text, a name or another word.
inline bool GlIsValueToken(const GlTtyToken& token) {
  return token.kind >= GlTtyTokenKind::integer && token.kind <= GlTtyTokenKind::word;
}
inline bool GlIsDefaultToken(const GlTtyToken& token) {
  return token.kind == GlTtyTokenKind::accept || token.kind == GlTtyTokenKind::acceptAll;
}
inline bool GlIsAbortToken(const GlTtyToken& token) {
  return token.kind == GlTtyTokenKind::abort || token.kind == GlTtyTokenKind::back;
}
// What the token means, and what was typed; empty for an empty line.
inline std::string GlTokenText(const GlTtyToken& token) { return token.value.value_or(""); }
inline std::string GlTokenTyped(const GlTtyToken& token) { return token.raw.value_or(token.value.value_or("")); }
