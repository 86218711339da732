// set.cpp
//
// Each dialog is a list of items (SettingItem). Some do more when they are accepted: a line type belongs to one of
// twenty lines, and the print destinations follow their settings.

#include "application/commands/set.h"

#include "base/paths.h"
#include "base/text.h"
#include "database/devices.h"
#include "database/settings.h"
#include "drawing/drawing.h"
#include "environment/actions.h"
#include "environment/buffer/binding.h"
#include "environment/callbacks.h"
#include "environment/linemode/commandfile.h"
#include "environment/linemode/commandstack.h"
#include "environment/linemode/journal.h"
#include "environment/linemode/startdialog.h"
#include "platform/files.h"
#include "support/messages/messages.h"
#include "support/printing/print.h"
#include "support/text/text.h"

#include <algorithm>
#include <array>
#include <span>
#include <string>
#include <vector>

namespace {

// ---- What there is ------------------------------------------------------------------------------------------------

using Texts = std::span<const std::string_view>;
using Item = SettingItem;
using Kind = Item::Kind;

constexpr std::array<std::string_view, 2> screenOrFile{"Screen", "File"};
constexpr std::array<std::string_view, 2> characters{"Hardware", "Software"};
constexpr std::array<std::string_view, 5> fonts{"Simple", "Grotesque", "Roman Normal", "Roman Italic", "Roman Bold"};
constexpr std::array<std::string_view, 2> fontSizes{"Absolute", "Relative"};
constexpr std::array<std::string_view, 3> fillings{"Hollow", "Solid", "Hatched"};
constexpr std::array<std::string_view, 2> exploded{"Off", "Segment Name"};
constexpr std::array<std::string_view, 2> visibilities{"Hide", "Show"};
constexpr std::array<std::string_view, 2> labelDirections{"Horizontal", "Rotated"};
constexpr std::array<std::string_view, 2> offOn{"Off", "On"};
constexpr std::array<std::string_view, 3> labelPlaces{"Outside", "Automatic", "Inside"};
constexpr std::array<std::string_view, 4> numberFormats{"General", "Integer", "Fixed", "Exponential"};
constexpr std::array<std::string_view, 2> limits{"Free", "Fixed"};
constexpr std::array<std::string_view, 2> scales{"Linear", "Logarithmic"};
constexpr std::array<std::string_view, 2> titles{"Default", "Specified"};
constexpr std::array<std::string_view, 5> pageSizes{"A1", "A2", "A3", "A4", "A5"};
constexpr std::array<std::string_view, 3> destinations{"Screen", "File", "Csv File"};
constexpr std::array<std::string_view, 3> orientations{"Landscape", "Portrait", "WideAndLong"};

constexpr std::array<std::string_view, 7> lineTypes{"Default", "Blank",  "Solid",   "End Point",
                                                    "Dotted",  "Dashed", "Dash Dot"};
constexpr std::array<std::string_view, 8> markerTypes{"Default", "Delta",  "Nabla",   "Plus",
                                                      "Cross",   "Square", "Diamond", "Star"};
// Goes with lineTypes place by place, so both lists must keep the same order and length: "Dashed"
// is the sixth text and is stored as 4.
constexpr std::array<int, 7> lineNumbers{-1, 0, 1, 2, 3, 4, 5};
// Goes with markerTypes in the same way. The numbers skip 7, "Star" being 8, so a shift as in
// SettingItem could not give them.
constexpr std::array<int, 8> markerNumbers{-1, 1, 2, 3, 4, 5, 6, 8};

constexpr Item displayItems[] = {
    {"Colour", "DISP COLOUR", Kind::check},   {"Dest", "DISP DESTINA", Kind::choice, screenOrFile},
    {"Devic", "DISP DEVICE", Kind::display},  {"Left", "DISP WI LEFT", Kind::integer},
    {"Right", "DISP WI RIGH", Kind::integer}, {"Bottom", "DISP WI BOTT", Kind::integer},
    {"Top", "DISP WI TOP", Kind::integer},
};
// Smm is stored only with "Absolute" and Sfa only with "Relative". Both have to stand after Size
// with no other choice between, because storeSettings remembers just the last choice.
constexpr Item drawingItems[] = {
    {"Grid", "DRAW GRID", Kind::check},
    {"Frame", "DRAW FRAME", Kind::check},
    {"Char", "DRAW CHARACT", Kind::choice, characters, 1},
    {"Font", "DRAW FONT", Kind::choice, fonts, 1},
    {"Size", "DRAW FONT SZ", Kind::choice, fontSizes},
    {"Smm", "DRAW FONT MM", Kind::real, {}, 0, "Size", 1},
    {"Sfa", "DRAW FONT FA", Kind::real, {}, 0, "Size", 2},
};
constexpr Item histogramItems[] = {
    {"Col", "GRA HIS COLU", Kind::integer},
    {"Fill", "GRA HIS FILL", Kind::choice, fillings, 2},
};
constexpr Item lineItems[] = {
    // and the line and marker types, below
    {"Marker", "GRA LIN MARK", Kind::check},
    {"MSiz", "GRA LIN M-SI", Kind::doubleReal},
};
constexpr Item pieItems[] = {
    {"Fill", "GRA PIE FILL", Kind::choice, fillings, 2},
    {"Expl", "GRA PIE EXPL", Kind::choice, exploded},
    {"SegNam", "GRA PIE SEGM", Kind::text, {}, 0, "Expl", 2},
    {"LabVis", "GRA PIE LAB VIS", Kind::choice, visibilities},
    {"LabOri", "GRA PIE LAB ORI", Kind::choice, labelDirections},
    {"LabVal", "GRA PIE LAB VAL", Kind::choice, offOn},
    {"LabPos", "GRA PIE LAB POS", Kind::choice, labelPlaces},
};
// TitTyp and Title share one key: the choice is its integer and the title its text, so neither
// overwrites the other. The alternative of an onlyWith is a place from 1, not the stored number:
// "Fixed" is alternative 2 of Limit, though with shift 1 it is stored as 1.
constexpr Item axisItems[] = {
    // "?" is X, Y or Z
    {"Limit", "GRA ? FIX/FR", Kind::choice, limits, 1},
    {"?min", "GRA ? MIN", Kind::doubleReal, {}, 0, "Limit", 2},
    {"?max", "GRA ? MAX", Kind::doubleReal, {}, 0, "Limit", 2},
    {"Spac", "GRA ? LOGLIN", Kind::choice, scales},
    {"TitTyp", "GRA ? TITLE", Kind::choice, titles},
    {"Title", "GRA ? TITLE", Kind::text, {}, 0, "TitTyp", 2},
    {"Format", "GRA ? DEC-FO", Kind::choice, numberFormats, 1},
};
constexpr Item plotItems[] = {
    {"Colour", "PLOT COLOUR", Kind::check},
    {"Form", "PLOT DEVICE", Kind::plotFormat},
    {"Page", "PLOT PAGE-SI", Kind::choice, pageSizes},
    {"Prfx", "FIL PLO PRFX", Kind::fileName},
    {"Name", "FIL PLO NAME", Kind::fileName},
};
constexpr Item printItems[] = {
    // as they are accepted; then the destinations follow, below
    {"Dest", "PRINT DESTIN", Kind::choice, destinations},
    {"Page", "PRINT ORIENT", Kind::choice, orientations},
    {"Nline", "PRINT SCR-HE", Kind::integer},
    {"Pline", "PRINT PAG-HE", Kind::integer},
    {"Prfx", "FIL PRT PRFX", Kind::fileName},
    {"Name", "FIL PRT NAME", Kind::fileName},
};
constexpr Item titleItems[] = {
    {"Line1", "TITLE USER 1"},
    {"Line2", "TITLE USER 2"},
    {"Line3", "TITLE USER 3"},
    {"Line4", "TITLE USER 4"},
};
constexpr Item companyItems[] = {{"Name", "COMPANY NAME"}};

// The action is the beginning of the callback's action text, and the rest says what is asked. The
// routine also decides in accept, setUp and answerDialog which dialogs do more than store their
// items, so a changed name here has to be changed there, too.
struct Dialog {
  std::string_view action;
  std::string_view routine; // named in messages
  std::span<const Item> items;
  char axis = ' ';
};
// DACSET takes the first dialog whose action begins the text it was given. No action here may
// therefore be the beginning of another one.
constexpr Dialog dialogs[] = {
    {"Set+Dis", "DACSDI", displayItems},       {"Set+Dra", "DACSDR", drawingItems},
    {"Set+Gra+His", "DACSGH", histogramItems}, {"Set+Gra+LOp", "DACSGL", lineItems},
    {"Set+Gra+Pie", "DACSGP", pieItems},       {"Set+Gra+Xax", "DACSGX", axisItems, 'X'},
    {"Set+Gra+Yax", "DACSGY", axisItems, 'Y'}, {"Set+Gra+Zax", "DACSGZ", axisItems, 'Z'},
    {"Set+Cmp", "DACSTX", companyItems},       {"Set+Tit", "DACSTX", titleItems},
    {"Set+Plo", "DACSPL", plotItems},          {"Set+Pri", "DACSPR", printItems},
};

// Entries of the menus, and the settings that say whether they can be chosen.
struct Entry {
  std::string_view ident;
  std::string_view key;
};
constexpr Entry setEntries[] = {
    {"CmpNam", "VLD SET CMPNAM"}, {"Disp", "VLD SET DISPLAY"}, {"Draw", "VLD SET DRAWING"},
    {"Graph", "VLD SET GRAPH"},   {"Plot", "VLD SET PLOT"},    {"Print", "VLD SET PRINT"},
    {"Title", "VLD SET TITLE"},
};
constexpr Entry graphEntries[] = {
    {"Hist", "VLD SET GRA HIS"}, {"Line", "VLD SET GRA LIN"}, {"Pie", "VLD SET GRA PIE"},
    {"XAxis", "VLD SET GRA X"},  {"YAxis", "VLD SET GRA Y"},  {"ZAxis", "VLD SET GRA Z"},
};

// What the dialogs show again: the last answers, from 1.
struct Memory {
  int line = 1;
  int markerLine = 1;
  int fileDestination = 0; // of PRINT DESTIN, confirmed last
};
// Outlives the dialogs, so that Line options open again with the line accepted last, and
// selectDestination knows to which kind of file the open one belongs.
Memory memory;

// ---- One item -----------------------------------------------------------------------------------------------------

bool exists(std::string_view ident) { return XSTEST("IDENT", ident); }

// The text with the letter of the axis in place of "?".
std::string forAxis(std::string_view text, char axis) {
  std::string named(text);
  std::replace(named.begin(), named.end(), '?', axis);
  return named;
}

// The place of the text among the alternatives, from 1; 0 when it is none of them, or could be several.
int placeOf(std::string_view text, Texts alternatives) { return std::max(KEYFND(text, alternatives), 0); }

// The reverse of what get stores: the place is the stored number plus the shift, so 0 with shift 1
// is the first alternative. A stored 3 with shift 1 and two alternatives gives place 4; that is
// reported in full, the first alternative is shown instead, and the answer is still false, which
// ends showSettings.
bool putChoice(const std::string& ident, const std::string& key, Texts alternatives, int shift) {
  int stored = DAGEIC(key);
  int place = stored + shift;
  bool inRange = place >= 1 && place <= static_cast<int>(alternatives.size());
  if (!inRange) {
    MSGPUT("Alternative index out of range in DAPALT");
    MSGPUT(" KEY:");
    MSGAPP(1, key);
    MSGAPP(5, "IALT:");
    MSGAPI(1, place);
    MSGAPP(5, "Stored index:");
    MSGAPI(1, stored);
    MSGAPP(5, "Shift:");
    MSGAPI(1, shift);
    MSGPUT("Alternatives:");
    MSGUSE(2);
    for (std::string_view alternative : alternatives) {
      MSGPUT("     " + std::string(alternative));
      MSGUSE(0);
    }
    place = 1;
  }
  return XSPALT(ident, alternatives[static_cast<std::size_t>(place) - 1]) == XsStatus::ok && inRange;
}

// Puts the setting into the item. False when that fails; an item that the dialog does not have is no failure.
bool put(const Item& item, char axis) {
  std::string ident = forAxis(item.ident, axis);
  std::string key = forAxis(item.key, axis);
  if (!exists(ident)) return true;
  switch (item.kind) {
  // Only 1 counts as on; a setting with another number shows the item as off.
  case Kind::check: return XSPLOG(ident, DAGEIC(key) == 1) == XsStatus::ok;
  case Kind::integer: return XSPINT(ident, DAGEIC(key)) == XsStatus::ok;
  case Kind::real: return XSPREA(ident, DAGERC(key)) == XsStatus::ok;
  case Kind::doubleReal: return XSPDBL(ident, DAGEDC(key)) == XsStatus::ok;
  case Kind::fileName:
  case Kind::text: return XSPTXT(ident, DAGETC(key)) == XsStatus::ok;
  case Kind::choice: return putChoice(ident, key, item.alternatives, item.shift);
  case Kind::display:
  // The setting has the device's number while the item shows its name; getDevice goes the other
  // way.
  case Kind::plotFormat: return XSPTXT(ident, DWLDEV("DEVICE-NAME", DAGEIC(key)).name()) == XsStatus::ok;
  }
  return false;
}

// Finds the typed name in the list of devices and stores the number that stands at the same place.
// KEYFND counts from 1, hence the 1 less in the index. Without a single match nothing is stored
// and the default device stays. Otherwise the device also becomes the default of its kind, so that
// setting and default agree.
bool getDevice(const std::string& ident, const std::string& key, std::string_view list,
               std::string_view makeDefault) {
  XsValue<std::string> name = XSGTXT(ident);
  DeviceAnswer devices = DWLDEV(list);
  int place = name ? KEYFND(name.value, devices.names) : 0;
  if (place < 1) return false;
  int device = devices.numbers[static_cast<std::size_t>(place) - 1];
  DACHIC(key, device);
  DWLDEV(makeDefault, device);
  return true;
}

// Takes the item's value over into the setting, and answers the place of an accepted choice in `place`.
bool get(const Item& item, char axis, int& place) {
  std::string ident = forAxis(item.ident, axis);
  std::string key = forAxis(item.key, axis);
  if (!exists(ident)) return true;
  // Changes the setting only when the item could be read, and answers whether it could: a failed
  // read leaves the old value in place.
  auto store = [&](const auto& got, auto&& change) {
    if (got) change(got.value);
    return static_cast<bool>(got);
  };
  const auto storeText = [&] { return store(XSGTXT(ident), [&](const std::string& value) { DACHTC(key, value); }); };
  switch (item.kind) {
  case Kind::check: return store(XSGLOG(ident), [&](bool on) { DACHIC(key, on ? 1 : 0); });
  case Kind::integer: return store(XSGINT(ident), [&](int value) { DACHIC(key, value); });
  case Kind::real: return store(XSGREA(ident), [&](float value) { DACHRC(key, value); });
  case Kind::doubleReal: // the drawing library reads the real of the same name
    return store(XSGDBL(ident), [&](double value) {
      DACHDC(key, value);
      DACHRC(key, static_cast<float>(value));
    });
  case Kind::fileName: // cut, it would name another file
    // The length is tested before storing. A long name that equals the stored one is let through,
    // since accepting it changes nothing.
    if (const XsValue<std::string> name = XSGTXT(ident);
        name && name.value.size() > std::size_t{settingTextLength} && name.value != DAGETC(key)) {
      message(Severity::warning, "A file name or prefix has at most $$ characters", settingTextLength);
      return false;
    }
    return storeText();
  case Kind::text: return storeText();
  case Kind::choice: {
    XsValue<std::string> chosen = XSGALT(ident);
    // A text that matches no alternative, or several, gives 0: the setting stays and the dialog is
    // not accepted.
    place = chosen ? placeOf(chosen.value, item.alternatives) : 0;
    // "Fixed" of Limit has place 2 and shift 1 and is stored as 1; putChoice adds the shift again.
    if (place > 0) DACHIC(key, place - item.shift);
    return place > 0;
  }
  case Kind::display: return getDevice(ident, key, "DISPLAY-LIST", "DISPLAY-DEFAULT");
  case Kind::plotFormat: return getDevice(ident, key, "HARDCOPY-LIST", "HARDCOPY-DEFAULT");
  }
  return false;
}

// ---- Line options: a type for each of 20 lines --------------------------------------------------------------------

// What can be chosen, and the numbers by which it is stored.
struct LineStyle {
  std::string_view lineIdent, typeIdent, key;
  Texts types;
  std::span<const int> numbers;
  // The field of memory that keeps the last accepted line of this style, so that lines and markers
  // are remembered apart by the same code.
  int Memory::*line;
};
// answerDialog picks these by index, the line first and the marker second, so their order matters.
constexpr LineStyle lineStyles[] = {
    {"LLiNo", "LType", "GRA LIN L-TY", lineTypes, lineNumbers, &Memory::line},
    {"MLiNo", "MType", "GRA LIN M-TY", markerTypes, markerNumbers, &Memory::markerLine},
};

// Shows the type that the line has: whoever accepts the dialog for another option leaves it as it is.
bool putLineStyle(const LineStyle& style, int line) {
  // The setting is an array with one number for each line; this reads the single one at the line's
  // position.
  const std::vector<int> stored = DAGEIA(style.key, line, 1).values;
  // A line without a stored number counts as -1, which is "Default" in both lists.
  const auto found = std::ranges::find(style.numbers, stored.empty() ? -1 : stored.front());
  // A number that is not in the list is shown as "Default", too. A stored line type 4 is found at
  // index 5, which is "Dashed".
  const auto place = found == style.numbers.end() ? 0 : found - style.numbers.begin();
  return (!exists(style.lineIdent) || XSPINT(style.lineIdent, line) == XsStatus::ok) &&
         (!exists(style.typeIdent) ||
          XSPALT(style.typeIdent, style.types[static_cast<std::size_t>(place)]) == XsStatus::ok);
}

// A dialog without the item leaves the line as the caller had it, and that is no failure.
bool getLineNumber(std::string_view ident, int& line) {
  if (!exists(ident)) return true;
  XsValue<std::int32_t> number = XSGINT(ident);
  if (number) line = number.value;
  return static_cast<bool>(number);
}

// Reads the number into a variable of its own and not into memory: looking at the type of another
// line must not change which line the dialog opens with next time. Only getLineStyle, on
// acceptance, does that.
GlCbkStatus showTypeOfLine(const LineStyle& style) {
  int line = 0;
  return getLineNumber(style.lineIdent, line) && putLineStyle(style, line) ? GlCbkDone : GlCbkStop;
}

// Accepts the line's number and its type.
bool getLineStyle(const LineStyle& style) {
  // A reference into memory, so an accepted number is remembered at once, even when the type after
  // it is refused.
  int& line = memory.*style.line;
  if (!getLineNumber(style.lineIdent, line)) return false;
  if (!exists(style.typeIdent)) return true;
  const XsValue<std::string> chosen = XSGALT(style.typeIdent);
  const int place = chosen ? placeOf(chosen.value, style.types) : 0;
  // Writes one number at the line's position and leaves the other lines alone. "Dashed" is place
  // 6, so the part of the list that starts at index 5 and has length 1 supplies the 4.
  return place > 0 && DAPUIA(style.key, style.numbers.subspan(static_cast<std::size_t>(place) - 1, 1), line) == 0;
}

// ---- Print: the destinations follow the settings ------------------------------------------------------------------

struct Destination {
  std::string_view name;
  PrintKind kind;
};
// In the order of the alternatives in destinations, as "PRINT DESTIN" less 1 is the index.
// setScreenPage relies on the screen being first.
constexpr Destination printDestinations[] = {
    {"SCREEN", printToScreen}, {"FILE", printToListing}, {"CSVFILE", printToCsv}};

// The fields read the settings when an object is made, so each object is a snapshot of that
// moment. accept makes one before it stores the items, selectDestination makes another afterwards,
// and comparing the two shows what the dialog changed.
struct PrintFile {
  int destination = DAGEIC("PRINT DESTIN");
  std::string prefix = DAGETC("FIL PRT PRFX");
  std::string name = DAGETC("FIL PRT NAME");
  bool operator==(const PrintFile&) const = default;
};

// Defines the destination when it is not there, and sets its page.
void setPage(const Destination& destination, int lines) {
  constexpr int widths[] = {131, 79, 1310}; // by orientation
  // Keeps the index inside widths when the setting has no valid orientation: a 0 is treated as 1,
  // "Landscape", 131 columns wide.
  int orientation = std::clamp(DAGEIC("PRINT ORIENT"), 1, 3);
  int index = PTDDEF(destination.name, 0, destination.kind).index;
  PTDSIZ(index, lines, widths[orientation - 1]);
}

// Selects the destination that the settings name, with its page and file. before: the settings as they were.
bool selectDestination(const PrintFile& before) {
  constexpr int screen = 1, csvFile = 3, endless = 100000;
  // Made after the items were stored, so it has the new settings.
  PrintFile now;
  const Destination& destination = printDestinations[std::clamp(now.destination, 1, 3) - 1];
  // The csv file gets its unit from the settings. This has to come before setPage, which would
  // define a missing destination with unit 0.
  if (now.destination == csvFile) PTDDEF(destination.name, DAGEIC("FIL PRT UNIT"), destination.kind);
  // The height of the screen's page may have been changed in the same dialog, so it is set
  // whichever destination is chosen.
  setScreenPage();
  int open = DAGEIC("FIL PRT STAT"); // the destination whose file is open
  // Also sets open to 0, which the test before PTDFIL below relies on to open the next file.
  const auto closeFile = [&] {
    if (open > 0) PTDCLS(open); // a failure has been told, and does not harm the next file
    DACHIC("FIL PRT STAT", open = 0);
  };
  // A new name counts for the next print to a file, also when prints go to the screen meanwhile.
  const bool renamed = now.prefix != before.prefix || now.name != before.name;
  if (renamed) closeFile();
  // An open file whose name is unchanged stays open here, and memory keeps its kind. Going from
  // File to Screen and back to File therefore goes on in the same file.
  if (now.destination == screen) return PTDSEL(destination.name).status == printDone;

  // When the destination did not change, an open file is of this kind, even if memory is still 0
  // because no print dialog was confirmed yet. Without this line the next one would close it for
  // no reason.
  if (now.destination == before.destination) memory.fileDestination = now.destination;
  // From File to Csv File memory is 2 and the new destination 3: the listing is closed and a csv
  // file opened. With equal numbers the open file is kept.
  if (memory.fileDestination != now.destination) closeFile();
  if (open == 0 && PTDFIL(destination.name, now.prefix, now.name) != printDone) return false;
  PrintAnswer selected = PTDSEL(destination.name);
  if (selected.status != printDone) return false;
  // Noted only once the destination is selected; the next call reads it back as the file to close.
  DACHIC("FIL PRT STAT", selected.index);
  setPage(destination, now.destination == csvFile ? endless : DAGEIC("PRINT PAG-HE"));
  memory.fileDestination = now.destination;
  return true;
}

// ---- Names of files -----------------------------------------------------------------------------------------------

bool isFileName(const Item& item) { return item.kind == Kind::fileName; }

// Reads the settings and not the items, so the answer differs before and after storeSettings.
// accept uses that to see whether a name was changed.
std::vector<std::string> fileNames(const Dialog& dialog) {
  std::vector<std::string> names;
  for (const Item& item : dialog.items)
    if (isFileName(item)) names.push_back(DAGETC(item.key));
  return names;
}

// A journal speaks of its own model. For a copy that is made from it, the copy's name is meant, and stands in the copy's
// journal, too: answers that command, or nothing.
std::string takeOwnName(const Dialog& dialog) {
  const std::string journal = GlTtyJournalRead();
  const auto prefix = std::ranges::find(dialog.items, "Prfx", &Item::ident);
  const auto name = std::ranges::find(dialog.items, "Name", &Item::ident);
  // The company dialog has an item "Name" as well, but it is plain text and ends here. A dialog
  // whose Name is a file name must also have Prfx, as prefix is used below without a test.
  if (journal.empty() || name == dialog.items.end() || !isFileName(*name)) return {};
  std::string folder(trim(XSGTXT("Prfx").value));
  const std::string typed(trim(XSGTXT("Name").value));
  const bool isSet = folder == DAGETC(prefix->key) && typed == DAGETC(name->key); // by an earlier command
  const std::string model = GlJnlDbsFilename(), own = PathFileName(model), ofJournal = PathFileName(journal);
  // Together with the journal's name this tells whose name was typed. When A's journal is read to
  // make B, a typed "A" is replaced by "B". If that journal was copied as C, "A" is still
  // recognised while A.MOD exists. A name that fits neither the journal nor a model was chosen on
  // purpose and stays, and so does another model's name in a journal that is called like the
  // current model.
  const bool isOfModel = fileExists(folder + typed + ".MOD");
  // The journal may have been copied under another name.
  if (isSet || (typed != ofJournal && (!isOfModel || ofJournal == own))) return {};
  // A folder that was left out, or that led to the old model or its journal, becomes the folder of
  // the current model. One that leads elsewhere is kept.
  if (folder.empty() || isOfModel || absolutePath(folder + typed) == absolutePath(journal))
    folder = PathDirPart(model);
  // The items are changed and not the settings: storeSettings, which accept calls next, takes them
  // over like typed values.
  XSPTXT("Prfx", folder);
  XSPTXT("Name", own);
  return (dialog.routine == "DACSPL" ? "SET PLOT FILE " : "SET PRINT FILE ") + GlJnlQuote(folder) + " " +
         GlJnlQuote(own);
}

// What a dialog only showed is no command: for another model it would name the files of this one.
void logFileNames(const Dialog& dialog, bool areLogged) {
  // Goes through all items of the dialog to which the callback's item belongs, and marks those
  // that the list has as file names.
  for (GlItem* at = GlItemDialogOrAtt(GlCbkItem()); at; at = GlItemNextInDialog(at)) {
    const auto item = std::ranges::find(dialog.items, at->key(), &Item::ident);
    if (item != dialog.items.end() && isFileName(*item)) at->noLog = !areLogged;
  }
}

// ---- A dialog -----------------------------------------------------------------------------------------------------

bool setUp(const Dialog& dialog) {
  // The line and marker types are not in the list of items, as they belong to a line, so Line
  // options show them in a second step.
  return showSettings(dialog.items, dialog.axis) &&
         (dialog.routine != "DACSGL" || std::ranges::all_of(lineStyles, [](const LineStyle& style) {
            return putLineStyle(style, memory.*style.line);
          }));
}

bool accept(const Dialog& dialog) {
  // This and the next two lines must come before storeSettings: they need the settings as they
  // were, and takeOwnName may still change the items that are about to be stored.
  const PrintFile before;
  const std::vector<std::string> namesBefore = fileNames(dialog);
  const std::string command = takeOwnName(dialog);
  // Items before the one that fails have been stored by then and stay stored.
  if (!storeSettings(dialog.items, dialog.axis)) return false;
  if (dialog.routine == "DACSGL") return std::ranges::all_of(lineStyles, getLineStyle);
  if (dialog.routine == "DACSPL") endPlotWithOtherSettings();
  if (dialog.routine == "DACSPR" && !selectDestination(before)) return false;
  const bool isClick = GlTtyAtRoot();
  // Commands from line mode always log their file names. After a click they are logged only when
  // the dialog changed one of them.
  logFileNames(dialog, !isClick || fileNames(dialog) != namesBefore);
  // Comes last, so that the journal's text is replaced only when everything was accepted.
  if (!command.empty()) XSPTXT("JnlTextReplace", command);
  return true;
}

GlCbkStatus answerDialog(const Dialog& dialog, GlActionText action) {
  // What is left after the dialog's own part: "Set+Dra+Upd" without "Set+Dra" is "+Upd".
  std::string_view call = action.substr(dialog.action.size());
  if (call == "+Upd") {
    logFileNames(dialog, true); // line mode reads it before the command is accepted
    return setUp(dialog) ? GlCbkDone : GlCbkStop;
  }
  if (call == "+Acc") {
    // Tested before anything is stored, so a refusal leaves the settings untouched. Only prints
    // and plots need the name; the company's may be empty.
    const bool nameless = exists("Name") && trim(XSGTXT("Name").value).empty();
    if (nameless && dialog.routine == "DACSPR") return GlRefuse("The print file needs a name");
    if (nameless && dialog.routine == "DACSPL") return GlRefuse("The plot file needs a name");
    return accept(dialog) ? GlCbkDone : GlCbkStop;
  }
  // Another line is named in the dialog.
  if (action == "Set+Gra+LOp+LLi+Upd") return showTypeOfLine(lineStyles[0]);
  if (action == "Set+Gra+LOp+MLi+Upd") return showTypeOfLine(lineStyles[1]);
  if (action == "Set+Dis+Dev+Fil") return GlPut(XSPTVC("Devic", DWLDEV("DISPLAY-LIST").names));
  if (action == "Set+Plo+For+Fil") return GlPut(XSPTVC("Form", DWLDEV("HARDCOPY-LIST").names));
  GlIllegalAction(dialog.routine, action);
  return GlCbkDone; // the dialog stays
}

// Each entry gets its setting as the item's validity. Entries that the menu does not have are
// passed over, and the first failure ends the loop.
GlCbkStatus answerMenu(std::span<const Entry> entries) {
  for (const Entry& entry : entries)
    if (exists(entry.ident) && XSPVAL(entry.ident, DAGEIC(entry.key)) != XsStatus::ok) return GlCbkStop;
  return GlCbkDone;
}

} // namespace

bool showSettings(std::span<const SettingItem> items, char axis) {
  return std::ranges::all_of(items, [&](const Item& item) { return put(item, axis); });
}

bool storeSettings(std::span<const SettingItem> items, char axis) {
  // The choice and its place are carried from item to item, which is why an item with onlyWith has
  // to follow its choice.
  std::string_view choice; // accepted last
  int alternative = 0;
  for (const Item& item : items) {
    // With Size on "Relative" the place is 2: Smm asks for 1 and is passed over, Sfa asks for 2
    // and is stored. If the dialog lacks the choice itself, its place stays 0 and the items that
    // depend on it are left out.
    if (!item.onlyWith.empty() && (item.onlyWith != choice || item.alternative != alternative)) continue;
    int place = 0;
    if (!get(item, axis, place)) return false;
    if (item.kind == Kind::choice) {
      choice = item.ident;
      alternative = place;
    }
  }
  return true;
}

void setScreenPage() { setPage(printDestinations[0], DAGEIC("PRINT SCR-HE")); }

GlCbkStatus DACSET(GlActionText action) {
  if (action == "Set+Upd") return answerMenu(setEntries);
  if (action == "Set+Gra+Upd") return answerMenu(graphEntries);
  for (const Dialog& dialog : dialogs)
    if (action.starts_with(dialog.action)) return answerDialog(dialog, action);
  return GlIllegalAction("DACSET", action);
}

void DARGCB() { AIRGCB("DACSET", DACSET); }

void resetSetDialogs() { memory = {}; }
