/*
 * Keeps the calculator's symbol table: constants, variables, procedures and functions in one list,
 * told apart by their kind. GlTtySymInstall adds at the end, GlTtySymFind searches from the front
 * without regard to case, and GlTtySymSetVar uses both to change a variable or make one. The
 * display functions queue lines of output; GlTtySymShow also flushes them, while GlTtySymList only
 * queues.
 */
#include "environment/calculator/symbols.h"

#include "base/numbers.h"
#include "base/output.h"
#include "base/text.h"
#include "environment/calculator/calculator.h"

#include <algorithm>
#include <deque>
#include <vector>

namespace {

constexpr std::size_t maxSymbols = 1000;
// A deque, because adding at its end leaves the others where they are, and pointers from
// GlTtySymFind stay good until GlTtyCalcReset.
std::deque<CalcSymbol> symbols;

void queue(std::string_view line) { GlOutQueue("  " + std::string(line) + "\n"); }

// The names of this kind in columns.
void queueNames(CalcSymbol::Kind kind) {
  std::vector<std::string> names;
  for (const CalcSymbol& symbol : symbols)
    if (symbol.kind == kind) names.push_back(symbol.name);
  GlOutColumns(names);
}

} // namespace

CalcSymbol* GlTtySymFind(std::string_view name) {
  auto found = std::ranges::find_if(symbols, [&](const CalcSymbol& s) { return StrEqualNoCase(s.name, name); });
  return found == symbols.end() ? nullptr : &*found;
}

// Does not look for the name first: with a duplicate, GlTtySymFind would find the older one.
CalcSymbol* GlTtySymInstall(CalcSymbol symbol) {
  if (symbols.size() < maxSymbols) return &symbols.emplace_back(std::move(symbol));
  GlOutput(channelError, "Not enough room in symbol table for " + symbol.name + "\n");
  return nullptr;
}

bool GlTtySymSetVar(std::string_view name, std::string_view text, double value) {
  CalcSymbol* symbol = GlTtySymFind(name);
  if (!symbol) symbol = GlTtySymInstall({.kind = CalcSymbol::variable, .name = std::string(name)});
  // Refuses when the table is full or the name is taken by another kind, such as a constant or
  // function; an undefined symbol becomes a variable.
  if (!symbol || (symbol->kind != CalcSymbol::variable && symbol->kind != CalcSymbol::undefined)) return false;
  symbol->kind = CalcSymbol::variable;
  symbol->text = text;
  symbol->value = value;
  return true;
}

void GlTtySymShow(const CalcSymbol& symbol) {
  switch (symbol.kind) {
  case CalcSymbol::constant: queue(symbol.name + " = " + generalText(symbol.value) + " is a constant"); break;
  case CalcSymbol::variable: queue(symbol.name + " = " + generalText(symbol.value) + " is a variable"); break;
  case CalcSymbol::undefined: queue(symbol.name + " is undefined"); break;
  // The other kinds, such as functions, show their description instead of a value.
  default: queue(symbol.text); break;
  }
  GlOutFlush(channelNormal);
}

void GlTtySymList(GlSymbols kind) {
  switch (kind) {
  case GlSymbols::functions:
    queue("The following builtin functions are available:");
    queueNames(CalcSymbol::function);
    break;
  case GlSymbols::procedures:
    queue("The following builtin procedures are available:");
    queueNames(CalcSymbol::procedure);
    break;
  case GlSymbols::variables:
    queue("Variables are assigned a value using the syntax:");
    queue("      name = expression");
    queue("The name of a variable must start with a-z or A-Z.  The following");
    queue("letters can be a-z A-Z _ or 0-9.");
    if (std::ranges::any_of(symbols, [](const CalcSymbol& s) { return s.kind == CalcSymbol::variable; })) {
      queue("The following variables have been defined:");
      queueNames(CalcSymbol::variable);
    } else {
      queue("No variables have been defined");
    }
    break;
  case GlSymbols::constants:
    queue("Constants cannot be changed.");
    queue("The following constants are available:");
    queueNames(CalcSymbol::constant);
    break;
  }
}

void GlTtyCalcReset() { symbols.clear(); }
