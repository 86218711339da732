// parts.h
//
// What each kind of item adds to the common fields: its settings from the menu description and its present value.

#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

struct GlItem;
class GlListPlaces;

using StrList = std::vector<std::string>;

// What an input field, or the values of a list, hold. The numbers are fixed.
enum class GlFieldType : int { Integer = 1, Real, Double, Name, Filename, Dirname, Text };

// Columns and rows.
struct GlPosition {
  float x = 0, y = 0;
};

// One range of a Bounds attribute; a matrix has one for each column.
struct GlBound {
  enum class Lower { open, above, from } lower = Lower::open;
  enum class Upper { open, below, to } upper = Upper::open;
  double low = 0, high = 0;
};
using GlBounds = std::vector<GlBound>;

// An item that is not among its parent's children (see GlMenuItemNewChild).
using GlHiddenItem = std::shared_ptr<GlItem>;

struct DialogPart { // DialogBox
  std::string accel, topLabel, registeredAs;
  GlPosition posGlob{100, 100};
  bool transient = false;
  GlItem* choice = nullptr;
  GlItem* focus = nullptr;
};

struct AttDialogPart {};

struct ButtonPart { // MenuButton, PushButton, OptionButton, RadioButton, PullDown, Label
  std::string accel;
  bool exit = false, closes = false /* Delete */, isReturn = false, transparent = false;
  GlItem* jumpTo = nullptr;
  GlItem* choice = nullptr;
};

struct FinalButtonsPart {
  std::optional<GlPosition> posInp;
};

struct FieldPart { // InputField
  GlFieldType type = GlFieldType::Text;
  std::optional<GlPosition> posInp;
  int length = 80, width = 20;
  std::optional<std::string> value; // as typed; none: no value
  bool upperCase = false;
  GlBounds bounds;
  StrList notFromList;
  bool listsFilled = false;
  std::string lastControlText;
  StrList fileTypes; // filter of the file dialog
  std::string topLabel;
};

struct TextEditPart {
  std::optional<GlPosition> posInp;
  int height = 5, length = 132, width = 40;
  bool upperCase = false, helpShown = false;
  bool open = false; // "(" was given in line mode
  size_t current = 0;
  StrList lines, linesBefore; // before "("
};

struct TogglePart {
  bool on = false;
};

struct ChoicePart { // RadioBox, OptionMenu
  std::optional<GlPosition> posInp;
  GlItem* chosen = nullptr;
};

// Shared by the kinds that offer a list of values.
struct ListRecord {
  bool filled = false, noLabel = false;
  std::optional<GlPosition> posInp;
  GlFieldType type = GlFieldType::Text;
  int height = 6, width = 0;
  StrList lists; // the DefineLists that the values come from
  StrList values;
  GlHiddenItem filter; // the "Mask:" field
  std::string mask;
};

struct ListBoxPart {
  ListRecord list;
  std::optional<std::string> value;
  bool isReturn = false;
};

// A numeric group in line mode: GROUP <from> <to> <step>.
struct GroupInput {
  enum State { none, from, to, step, complete } state = none;
  double first = 0, last = 0, increment = 0;
};

// What a list and a matrix remember in line mode of the words that they were given, for whoever takes them back.
struct WordsGiven {
  size_t first = 0;     // where the journal stood before all of them (GlLogPosition)
  size_t operation = 0; // and before the operation that is being given
  bool before = false;  // an earlier command has left values here
};

struct MListBoxPart {
  enum Action { initial, include, exclude, only };
  ListRecord list;
  StrList selected;
  std::vector<char> marks; // one for each list value: chosen in the operation being edited
  Action action = initial, defaultAction = include;
  Action actionBefore = initial; // the operation that is being given
  bool required = false, actionGiven = false, open = false;
  bool byPattern = false; // "*" or a group selected some of the values, which then were not named
  GroupInput group;
  WordsGiven given;
  std::string notExcluded;                    // a name after EXCLUDE that matched nothing
  bool wantsName = false;                     // for that reason, until one does match
  std::shared_ptr<const GlListPlaces> places; // of the list values; known while an operation goes on
};

struct PFListBoxPart {
  ListRecord list; // filled, noLabel, posInp and height only
  GlFieldType type = GlFieldType::Text;
  int length = 0, width = 0;
  GlBounds bounds;
  StrList prompts, values;
  GlHiddenItem field; // the editing field, made on first use
  int row = -1;       // -1 none, 0 choosing a prompt, n editing row n
};

struct MatrixPart {
  enum Action { initial, exclude, include, insert, only, overwrite };
  struct Column {
    GlFieldType type = GlFieldType::Text;
    StrList values;
    GlHiddenItem field;
    bool pattern = false; // the value entered for it stands for several, as A*
    int width = 0;
  };
  static constexpr size_t maxColumns = 10;
  ListRecord list; // filled (set up), height, noLabel and posInp only
  std::array<Column, maxColumns> columns;
  size_t columnCount = 0; // 0 until set up
  size_t rows = 0;
  GlBounds bounds;
  int length = 0, width = 0;
  Action action = initial, defaultAction = include;
  Action actionBefore = initial; // the operation that is being given
  bool required = false, matching = false, open = false;
  bool splitTold = false; // that its rows go over several lines
  GroupInput group;
  size_t position = 0; // 1-based row; 0 the end
  size_t column = 0;   // of the row being entered
  WordsGiven given;
  std::vector<StrList> columnsBefore; // the values as they were before the words
};

struct SelectionPart {
  std::optional<GlPosition> posInp;
  StrList operations; // the operation words of its visible buttons
  int current = 0, byDefault = 0, activated = 0;
  bool open = false, done = false;
  size_t operation = 0; // where the journal stood before the operation that is being given
};

struct DefineListPart {
  GlFieldType type = GlFieldType::Text;
  StrList values;
  std::vector<GlItem*> users; // the items that offer these values
  bool filled = false;
};

using GlItemPart = std::variant<std::monostate, DialogPart, AttDialogPart, ButtonPart, FinalButtonsPart, FieldPart,
                                TextEditPart, TogglePart, ChoicePart, ListBoxPart, MListBoxPart, PFListBoxPart,
                                MatrixPart, SelectionPart, DefineListPart>;
