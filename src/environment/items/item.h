// item.h
//
// The tree of items: everything that the program offers.
//
// Every menu entry, dialog box, input field, list and button is one GlItem. The menu reader builds the tree from the
// menu description; line mode, the callbacks and the window all walk it:
//
//     Root
//      ├─ DefineList ...              the named selection lists
//      ├─ TorvaDbs or TorvaJnl        the start-up question
//      └─ MainWindow
//          ├─ MenuBar
//          │   └─ PullDown "Print"
//          │       └─ PushButton
//          │           └─ DialogBox "Short Term"
//          │               ├─ InputField "Count"
//          │               └─ FinalButtons
//          └─ ToolBar ...
//
// What all items have in common stands in GlItem. What one kind adds (the value of an input field, the rows of a
// matrix) stands in its `part`; what one kind can do stands in its GlItemKind, one constant table in the file of that
// kind (field.cpp, matrix.cpp ...). Children are owned by their parent; the parent is a plain pointer. Items are made
// at start-up and live until the program ends.

#pragma once

#include "environment/items/parts.h"
#include "environment/validity.h"

#include <cstdint>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

struct GlTtyToken;
struct GlItem;
struct GlWindow; // platform/frontend.h

// The numbers are those of the menu description's table of kinds.
enum class GlItemType : int {
  AttDialogBox,
  DefineList,
  DialogBox,
  FinalButtons,
  Fixedmenu,
  GraphicsType,
  InputField,
  Label,
  ListBox,
  MainWindow,
  Matrix,
  MenuBar,
  MenuButton,
  MListBox,
  OptionButton,
  OptionMenu,
  PFListBox,
  PullDown,
  PushButton,
  RadioBox,
  RadioButton,
  Root,
  Selection,
  Separator,
  TorvaDbs,
  TorvaJnl,
  Slider,
  TextEdit,
  ToggleButton,
  ToolBar
};
inline constexpr int kItemTypes = 30;

// The attributes in the alphabetical order of their keywords. JumpTo, Choice, ValidState and Value have no keyword:
// only the program itself sets them.
enum class GlAttr : int {
  Accel,
  Action,
  ActTxt,
  AllData,
  AppDef,
  Bitmap,
  Bounds,
  CbkAcc,
  CbkEch,
  CbkFil,
  CbkHlp,
  CbkPck,
  CbkUpd,
  Default,
  Delete,
  Destroys,
  Exit,
  Filter,
  Graphics,
  Height,
  HelpKey,
  Ident,
  IfAppState,
  IfFlag,
  IfState,
  Init,
  Interrupt,
  JnlNewline,
  JnlReplace,
  JumpTo,
  LastAsDef,
  Length,
  List,
  Line,
  Loop,
  NoLabel,
  Nolog,
  NotFromList,
  Obsolete,
  PosGlob,
  PosInp,
  PosLab,
  Prompt,
  Return,
  Select,
  SetState,
  Choice,
  Tip,
  TopLabel,
  Transient,
  Transparent,
  Type,
  UpdateList,
  UpperCase,
  Validate,
  ValidState,
  Value,
  Width
};

// The value of an attribute, as the menu reader hands it over and as the item answers. A flag and a size are an int,
// a routine name is a text, the columns' field types are a GlFieldTypes.
using GlFieldTypes = std::vector<GlFieldType>;
using GlAttrValue = std::variant<std::string, StrList, int, GlPosition, GlBounds, GlFieldTypes, GlItem*>;

// Everything of an item but its place in the tree: what a copy takes over.
struct GlItemFields {
  GlItemType type{};

  StrList label;    // [0] the label itself; a matrix has its column headings after it
  StrList ident;    // [0] the key of the value in the data buffer
  StrList prompt;   // line mode
  StrList defaults; // default value texts
  StrList helpKey, bitmap, updateList, jnlReplace;
  StrList ifState, ifAppState, ifFlag; // conditions, see menu/states.h

  std::string actTxt;                                         // this item's piece of the action text
  std::string cbkAcc, cbkFil, cbkUpd, cbkHlp, cbkPck, cbkEch; // names of callbacks, empty: none
  std::string tip, interrupt, setState;
  std::string loop; // line mode: not empty where a LOOP is in effect

  bool appDef = false;    // the application sets the value: it is read back after callbacks
  bool lastAsDef = false; // the value given last is the default
  bool allData = false;   // of a dialog: what it is about belongs to all data sets
  bool destroys = false;  // the commands below it delete or overwrite what is selected for them
  bool select = false, noLog = false, init = false, graphics = false, line = false, obsolete = false;
  int jnlNewline = 0;
  bool validate = false;
  int validState = GlValid;
  bool disabled = false;       // set by the window while a modal dialog is open
  bool hasUntakenText = false; // typed in the window, and not taken over as the value yet
  bool entered = false;        // the value, by the user in the window: items/entered.h
  std::optional<GlPosition> posLab;
  GlWindow* control = nullptr; // the window's handles, when the control exists; a copy has none
  GlWindow* labelControl = nullptr;

  GlItemPart part; // what this kind adds, see parts.h
};

struct GlItem : GlItemFields {
  GlItem* parent = nullptr;
  std::vector<std::unique_ptr<GlItem>> children; // in order of creation

  // The label, or an empty text.
  const std::string& labelText() const;
  // What line mode asks with: the Prompt, else the label.
  const std::string& promptText() const;
  // The key of the item's value, or an empty text.
  const std::string& key() const;
  GlItem* firstChild() const { return children.empty() ? nullptr : children.front().get(); }
  // This kind's part. REQUIRES: the item is of that kind.
  template <class Part>
  Part& as() {
    return std::get<Part>(part);
  }
  template <class Part>
  const Part& as() const {
    return std::get<Part>(part);
  }
};

// What line-mode input did with a token.
enum class GlTtyResult : int {
  doneHere = 1,  // the command ends at this item
  chosen = 2,    // a child was chosen, or input moved on to another item
  error = 3,     // refused; messages are queued
  more = 4,      // nothing taken (no default), or taken and more is expected
  taken = 5,     // value taken, the item is finished
  takeFirst = 6, // go on with the first offered child
  notAllowed = 7 // as error, but understood: a number out of bounds, a name that is in use
};
constexpr bool GlTtyRefuses(GlTtyResult result) {
  return result == GlTtyResult::error || result == GlTtyResult::notAllowed;
}

struct GlItemInput {
  GlTtyResult result;
  GlItem* item; // where input continues; the item itself except for a Selection
};

// Everything that a kind does in its own way; what a window does with it stands in platform/frontend.h (WinRead,
// WinShow ...). Empty entries: the kind has no such routine. Attributes listed in
// `common` are stored in the fields of GlItem by the shared code; `set` and `get` handle the others and answer false
// or nothing for an attribute that the kind does not accept.
struct GlItemKind {
  std::string_view name;                        // in messages
  bool canBeMade = false;                       // by GlMenuItemNew
  void (*init)(GlItem&, GlFieldType) = nullptr; // gives a new item its part and first values
  uint64_t common = 0;                          // GlAttrSet of the attributes stored by the shared code
  bool (*set)(GlItem&, GlAttr, const GlAttrValue&) = nullptr;
  std::optional<GlAttrValue> (*get)(const GlItem&, GlAttr) = nullptr;
  void (*copy)(const GlItem& from, GlItem& to) = nullptr; // after the common fields and the part were copied

  void (*ItemToAi)(GlItem&) = nullptr;    // the value to the data buffer, before a callback
  void (*AiToItem)(GlItem&) = nullptr;    // and back after it
  void (*VecAiToItem)(GlItem&) = nullptr; // the list of selectable values, after a fill callback

  // Line mode. A pattern is the text typed before "?" or "??"; no value: none was typed.
  GlItemInput (*input)(GlItem&, GlTtyToken&) = nullptr;
  void (*valueList)(GlItem&, std::optional<std::string_view> pattern) = nullptr; // queues what the item accepts
  void (*help)(GlItem&, std::optional<std::string_view> pattern) = nullptr;      // queues the help of the kind
  std::optional<std::string> (*defaultText)(GlItem&) = nullptr;                  // between the slashes of the prompt
  std::optional<std::string> (*promptText)(GlItem&) = nullptr;
  StrList (*acceptedWords)(GlItem&) = nullptr;
  void (*log)(GlItem&) = nullptr; // adds the pieces for the journal that give the item its present value
};

// A set of attributes for GlItemKind::common.
constexpr uint64_t GlAttrSet(std::initializer_list<GlAttr> attributes) {
  uint64_t set = 0;
  for (GlAttr a : attributes) set |= uint64_t{1} << static_cast<int>(a);
  return set;
}

// The table of a kind. Each stands in the file of its kind; kinds.cpp lists them by number.
const GlItemKind& GlKind(GlItemType type);
inline const GlItemKind& GlKind(const GlItem& item) { return GlKind(item.type); }

// "Integer", "Real" ...; "??????" outside the table.
std::string_view GlFieldTypeName(int fieldType);

// --- making and changing items -------------------------------------------------------------------------------------

// A new item, the last child of its parent. Refused for kinds that have no constructor (message, nullptr).
GlItem* GlMenuItemNew(GlItem& parent, GlItemType type, GlFieldType fieldType = GlFieldType::Text);
// An item that belongs to its parent but is not among its children: no walk meets it (the mask of a list, the column
// fields of a matrix). It has the parent's conditions. The caller keeps it.
std::shared_ptr<GlItem> GlMenuItemNewChild(GlFieldType fieldType, GlItemType type, GlItem& parent);
// An item of any kind, without a question: for the Root, the MainWindow and the start-up item.
GlItem& GlItemAppend(GlItem& parent, GlItemType type, GlFieldType fieldType = GlFieldType::Text);
// A copy without children, the last child of the new parent.
GlItem* GlMenuItemCopy(const GlItem& item, GlItem& newParent);
// False when the kind does not accept the attribute.
bool GlMenuItemSetAttrib(GlItem& item, GlAttr attribute, const GlAttrValue& value);
std::optional<GlAttrValue> GlMenuItemGetAttrib(const GlItem& item, GlAttr attribute);
// The shared storage in GlItemFields, whatever the kind accepts: for a kind that does more than to store. False or
// nothing for an attribute without a field there, and for a value of another form.
bool GlItemSetCommon(GlItem& item, GlAttr attribute, const GlAttrValue& value);
std::optional<GlAttrValue> GlItemGetCommon(const GlItem& item, GlAttr attribute);
void GlItemCopyConditions(GlItem& target, const GlItem& source);
// Takes the item out of its parent's children and hands it over.
std::unique_ptr<GlItem> GlItemUnlink(GlItem& item);

// The current choice of a choosing item, or nullptr.
GlItem* GlItemChosen(const GlItem& item);
// The item's value as text, or nothing.
std::optional<std::string> GlItemValueText(const GlItem& item);

bool GlItemIsDialog(const GlItem& item);      // a DialogBox or an AttDialogBox
bool GlItemIsChoiceBox(const GlItem& item);   // a RadioBox or an OptionMenu: one of its children is chosen
bool GlItemIsTransparent(const GlItem& item); // a choice without a word of its own: what it holds stands for it

// --- walking the tree ----------------------------------------------------------------------------------------------
// None of these changes anything. "Or nullptr" holds for all that return an item.

GlItem* GlItemDialog(GlItem* item);      // the nearest DialogBox at or above the item
GlItem* GlItemDialogOrAtt(GlItem* item); // the nearest DialogBox or AttDialogBox
GlItem* GlItemSelection(GlItem* item);   // the nearest Selection
GlItem* GlItemRadioAncestor(GlItem* item);
bool GlItemIsBelow(const GlItem* item, const GlItem* ancestor);
bool GlItemOnActiveBranch(const GlItem* item);
GlItem* GlItemNextSibling(const GlItem* item);
GlItem* GlItemFirstVisible(const GlItem* item);
GlItem* GlItemNextVisible(const GlItem* item);
GlItem* GlItemNextVisibleInDialog(GlItem* item);
GlItem* GlItemNextInDialog(GlItem* item);
GlItem* GlItemNextEntry(GlItem* item);
GlItem* GlItemNextInMenu(GlItem* item);
GlItem* GlItemNextPick(GlItem* item);
// What line mode offers for a child: outside a dialog a button stands for the dialog that it opens.
GlItem* GlItemOfferedFor(GlItem& child);
// The child whose line-mode label is that of the text, or what it stands for.
GlItem* GlItemFindByLabel(const GlItem& item, std::string_view text, bool transparentToo = false);
// The first item after `item`, in the order of its dialog, whose Ident is (or, but for an input field, contains) the
// text.
GlItem* GlItemFindMatch(std::string_view text, GlItem* item);
// The label as menus show it: with "..." where it opens a dialog.
std::string GlItemMenuLabel(const GlItem& item);

bool GlItemIsVisible(const GlItem* item);   // may be offered and walked to
bool GlItemIsShown(const GlItem* item);     // its control is to be displayed
bool GlItemIsSensitive(const GlItem* item); // its control is enabled
bool GlItemAutoPos(GlItem& item);

void GlItemCreateChildren(GlItem& item);
void GlItemShowChildren(GlItem& item);
void GlItemHideChildren(GlItem& item);
// All that the dialog, or a part of it, holds and offers, in its controls.
void GlItemShowValues(GlItem& within);
void GlItemCopyState(GlItem& target, const GlItem& source);

// --- checking typed values -----------------------------------------------------------------------------------------

// 1 good, 0 not a number of that kind, -1 below and -2 above the first of the bounds.
int GlCheckInteger(std::string_view text, const GlBounds& bounds);
int GlCheckReal(std::string_view text, const GlBounds& bounds);
int GlCheckDouble(std::string_view text, const GlBounds& bounds);
// A letter or digit, then letters, digits, "_" and "-".
bool GlNameSyntaxOk(std::string_view text);

// --- the tree itself -----------------------------------------------------------------------------------------------

struct GlTree {
  std::unique_ptr<GlItem> root;
  GlItem* mainWindow = nullptr;
  GlItem* menuBar = nullptr;
  GlItem* exitItem = nullptr;      // activated when the program is asked to end
  GlItem* header = nullptr;        // the start-up item (TorvaDbs or TorvaJnl), when the menu has one
  std::string programName;         // the name on the menu's first line
  StrList flagNames;               // every name that an IfFlag tests
  bool readingCommandFile = false; // obsolete items count as visible meanwhile
};
GlTree& GlTheTree();
// An empty tree: the Root and the MainWindow.
void GlTreeReset();
