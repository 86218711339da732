// scanner.h
//
// Cuts the menu description into words, for parser.cpp.
//
//     Integer "Count" Bounds [1:9] PosInp (12, y+1.5)   % a comment
//
// gives a keyword, a text, a keyword, a "[" ... Blanks, line ends and characters that mean nothing are skipped.
// Keywords are exact; an unknown word is a name, which may stand for a number: y = 2.5. Each included file is read in
// place, and mistakes are reported with the line and file where they are.

#pragma once

#include "environment/items/item.h"
#include "environment/menu/menu.h"

#include <string>
#include <string_view>
#include <vector>

enum class GlWordClass { item, field, top, reference, attribute };

// What follows an attribute's keyword.
enum class GlArgument { none, text, list, size, position, bounds, callback, flag };

struct GlKeyword {
  std::string_view word;
  GlWordClass wordClass;
  int code; // GlItemType, GlFieldType or GlAttr; for references 0 copy, 1 jump
  GlArgument argument = GlArgument::none;

  GlItemType itemType() const {
    return wordClass == GlWordClass::field ? GlItemType::InputField : static_cast<GlItemType>(code);
  }
};

// The word of an attribute.
std::string_view GlKeywordOf(GlAttr attribute);

struct GlMenuToken {
  enum Kind { end, text, integer, real, name, variable, include, keyword, sign } kind = end;
  std::string value;               // of a text or name
  double number = 0;               // of a number or variable
  const GlKeyword* word = nullptr; // of a keyword
  char character = 0;              // { } ( ) , = : + - [ ] < > *
  bool is(char c) const { return kind == sign && character == c; }
  bool isFrom(GlWordClass wordClass) const { return kind == keyword && word->wordClass == wordClass; }
};

class GlMenuScanner {
public:
  GlMenuScanner(); // from the option MENUFILE, else the built-in description

  const GlMenuToken& peek();
  GlMenuToken take();

  // Goes on with the file, then comes back.
  void include(const std::string& name);
  void assign(const std::string& variable, double value);
  int line() const { return sources.back().line; }

  // The text, and where it went wrong.
  [[noreturn]] void fail(std::string_view text = {}) const;

private:
  struct Source {
    std::string path; // empty: the built-in description
    std::string text;
    size_t position = 0;
    int line = 1;
  };
  struct Variable {
    std::string name;
    double value;
  };

  bool open(const std::string& path);
  GlMenuToken scan();
  GlMenuToken scanText();
  GlMenuToken scanNumber();
  GlMenuToken scanWord();
  void defineLayout();
  Variable* findVariable(std::string_view name);

  std::vector<Source> sources; // the last one is being read
  std::vector<Variable> variables;
  bool inBounds = false; // between "[" and "]" only numbers and signs count
  std::string caseNote;  // the last name looks like a keyword
  bool peeked = false;
  GlMenuToken ahead;
};
