// Texts for devices, which know the characters of Latin-1 only. Others come with titles that were copied from a report.

#include "graphics/kernel/texts.h"

#include <algorithm>
#include <utility>

namespace {

// None of the replacements has a "*", which begins escape sequences, or a character that stands for a letter on devices.
constexpr std::pair<std::string_view, std::string_view> replacements[] = {
    {"‐", "-"},        {"‑", "-"},       {"‒", "-"},       {"–", "-"},       {"—", "-"},       {"―", "-"},
    {"−", "-"},        {"⁻", "-"},       {"‘", "'"},       {"’", "'"},       {"‚", "'"},       {"′", "'"},
    {"“", "\""},       {"”", "\""},      {"„", "\""},      {"″", "\""},      {"…", "..."},     {"•", "\xB7"},
    {"⋅", "\xB7"},     {"≤", "<="},      {"≥", ">="},      {"≠", "<>"},      {"≈", "ca."},     {"→", "->"},
    {"←", "<-"},       {"√", "sqrt"},    {"∞", "inf"},     {"∑", "Sum"},     {"∆", "Delta"},   {"∂", "d"},
    {"\u2126", "Ohm"}, {"€", "EUR"},     {"‰", "o/oo"},    {"™", "(TM)"},    {"Œ", "OE"},      {"œ", "oe"},
    {"Α", "Alpha"},    {"Β", "Beta"},    {"Γ", "Gamma"},   {"Δ", "Delta"},   {"Ε", "Epsilon"}, {"Ζ", "Zeta"},
    {"Η", "Eta"},      {"Θ", "Theta"},   {"Ι", "Iota"},    {"Κ", "Kappa"},   {"Λ", "Lambda"},  {"Μ", "Mu"},
    {"Ν", "Nu"},       {"Ξ", "Xi"},      {"Ο", "Omicron"}, {"Π", "Pi"},      {"Ρ", "Rho"},     {"Σ", "Sigma"},
    {"Τ", "Tau"},      {"Υ", "Upsilon"}, {"Φ", "Phi"},     {"Χ", "Chi"},     {"Ψ", "Psi"},     {"Ω", "Omega"},
    {"α", "alpha"},    {"β", "beta"},    {"γ", "gamma"},   {"δ", "delta"},   {"ε", "epsilon"}, {"ζ", "zeta"},
    {"η", "eta"},      {"θ", "theta"},   {"ι", "iota"},    {"κ", "kappa"},   {"λ", "lambda"},  {"μ", "\xB5"},
    {"ν", "nu"},       {"ξ", "xi"},      {"ο", "omicron"}, {"π", "pi"},      {"ρ", "rho"},     {"ς", "sigma"},
    {"σ", "sigma"},    {"τ", "tau"},     {"υ", "upsilon"}, {"φ", "phi"},     {"χ", "chi"},     {"ψ", "psi"},
    {"ω", "omega"},    {"ϑ", "theta"},   {"ϕ", "phi"},     {"ϵ", "epsilon"}, {"⁰", "0"},       {"⁴", "4"},
    {"⁵", "5"},        {"⁶", "6"},       {"⁷", "7"},       {"⁸", "8"},       {"⁹", "9"},       {"₀", "0"},
    {"₁", "1"},        {"₂", "2"},       {"₃", "3"},       {"₄", "4"},       {"₅", "5"},       {"₆", "6"},
    {"₇", "7"},        {"₈", "8"},       {"₉", "9"},
};

// The letters of other European languages, U+0100 to U+017F, without their accents.
constexpr std::string_view plainLetters =
    "AaAaAaCcCcCcCcDdDdEeEeEeEeEeGgGgGgGgHhHhIiIiIiIiIiJjJjKkkLlLlLlLlLlNnNnNnnNn"
    "OoOoOoOoRrRrRrSsSsSsSsTtTtTtUuUuUuUuUuUuWwYyYZzZzZzs";
static_assert(plainLetters.size() == 128);

// REQUIRES: a character of more than one byte.
std::string_view replacementOf(std::string_view character) {
  const auto* known =
      std::ranges::find(replacements, character, &std::pair<std::string_view, std::string_view>::first);
  if (known != std::end(replacements)) return known->second;
  if (character.size() == 2) {
    const unsigned code = (character[0] & 0x1FU) << 6 | (character[1] & 0x3FU);
    if (code >= 0x100 && code < 0x180) return plainLetters.substr(code - 0x100, 1);
    if (code >= 0x300 && code < 0x370) return ""; // an accent for the letter before it
  }
  // Blanks of many widths, from U+2000 on.
  const bool isBlank = character == "\u202F" || (character >= "\u2000" && character <= "\u200A");
  return isBlank ? " " : "?";
}

} // namespace

std::string latin1(std::string_view utf8) {
  std::string text;
  while (!utf8.empty()) {
    std::size_t size = 1;
    while (size < utf8.size() && (utf8[size] & 0xC0) == 0x80) ++size;
    const std::string_view character = utf8.substr(0, size);
    utf8.remove_prefix(size);
    const auto first = static_cast<unsigned char>(character[0]);
    if (first < 0x80)
      text += character[0];
    else if ((first == 0xC2 || first == 0xC3) && character.size() == 2)
      text += static_cast<char>((first & 3) << 6 | (character[1] & 0x3F));
    else
      text += replacementOf(character);
  }
  return text;
}
