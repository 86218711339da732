// matrix.cpp
//
// A table with a fixed number of columns and any number of rows. Each column is a value of its own in the data
// buffer, and has an input field in which its values are given and checked.
//
//     Matrix ("Factors","Name","Value") Ident ("FacNam","FacVal") Type ("Name","Real")
//
// In line mode rows are given one after the other; words between them say what is done with the rows:
//
//     SET FACTORS A1 1.5                                      one more row
//     SET FACTORS ( ONLY A1 1.5 A2 2.0 )                      these rows and no others
//     SET FACTORS ( EXCLUDE B* *  INSERT-BEFORE A1 *  A0 1 )  a row named to insert before or to overwrite: a pattern
//                                                             must match one row only
//     SET DEPTHS GROUP 0 100 10                               only with one column

#include "base/numbers.h"
#include "base/output.h"
#include "base/text.h"
#include "environment/buffer/values.h"
#include "environment/help/help.h"
#include "environment/items/fields.h"
#include "environment/items/kinds.h"
#include "environment/items/listplaces.h"
#include "environment/items/matrixrows.h"
#include "environment/items/valuekind.h"
#include "environment/linemode/journal.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

using Action = MatrixPart::Action;
using Column = MatrixPart::Column;

// An empty text is one that is not asked for. Only insert and overwrite look for a row first, so
// the others have no matching text, and LIST and GROUP do not become the current action, so they
// have no prompt.
struct ActionWords {
  std::string_view word;     // typed and logged
  std::string_view prompt;   // "Name (Include)"
  std::string_view matching; // the same while the row is looked for
};
// By Action; then the two words that are no actions.
constexpr std::array<ActionWords, 8> actionWords = {{{"INITIAL", "Initial", ""},
                                                     {"EXCLUDE", "Exclude", ""},
                                                     {"INCLUDE", "Include", ""},
                                                     {"INSERT-BEFORE", "Insert", "Insert Before"},
                                                     {"ONLY", "Only", ""},
                                                     {"OVERWRITE", "Overwrite", "Overwrite at"},
                                                     {"LIST", "", ""},
                                                     {"GROUP", "", ""}}};
// These two continue the numbering of Action, so that one int can carry an action or either word
// from takeWord to takeAction. They must agree with the order of actionWords.
constexpr int listWord = 6;
constexpr int groupWord = 7;

const ActionWords& wordsOf(int action) { return actionWords[static_cast<size_t>(action)]; }

// More rows than this in one group are a mistyped step.
constexpr double mostGroupValues = 1e6;

// The functions that are called from outside begin here and not with the bare part: copied()
// leaves columnCount at 0 and the columns without fields, while the code below relies on both.
MatrixPart& ready(GlItem& item) {
  GlMatrixSetup(item);
  return item.as<MatrixPart>();
}

// Holds until an action is chosen, by the user or as the default; from then on values may be
// given.
bool isActionRequired(const MatrixPart& matrix) { return matrix.required && matrix.action == Action::initial; }
bool isInGroup(const MatrixPart& matrix) { return matrix.group.state != GroupInput::none; }
// True between the first and the last token of one specification: some columns of a row are given,
// the row to insert before or to overwrite is still sought, or a group lacks numbers. What is
// remembered for going back must not be renewed meanwhile.
bool isUnfinished(const MatrixPart& matrix) { return matrix.column > 0 || matrix.matching || isInGroup(matrix); }

// Ends the command but keeps the rows. Position counts rows from 1, and 0 stands for no row, which
// means adding at the end. The log positions in given stay as they are, because input() sets them
// anew when the next command begins.
void reset(MatrixPart& matrix) {
  matrix.action = Action::initial;
  matrix.position = matrix.column = 0;
  matrix.group = {};
  matrix.matching = matrix.open = matrix.splitTold = false;
  matrix.columnsBefore.clear();
}

// --- settings

void init(GlItem& item, GlFieldType) { item.part = MatrixPart{}; }

// Shared by set and get for the plain fields. Action and Type are missing here because they need
// more than an assignment.
constexpr auto fields = [](auto& item, GlAttr attribute, auto use) {
  auto& matrix = item.template as<MatrixPart>();
  switch (attribute) {
  case GlAttr::Bounds: return use(matrix.bounds);
  case GlAttr::Height: return use(matrix.list.height);
  case GlAttr::Length: return use(matrix.length);
  case GlAttr::NoLabel: return use(matrix.list.noLabel);
  case GlAttr::PosInp: return use(matrix.list.posInp);
  case GlAttr::Width: return use(matrix.width);
  default: return false;
  }
};

bool set(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  MatrixPart& matrix = item.as<MatrixPart>();
  if (attribute == GlAttr::Action) {
    static constexpr std::string_view actions[] = {"EXCLUDE", "INCLUDE", "INSERT", "ONLY", "OVERWRITE"};
    return GlTakeActions(matrix, value, actions);
  }
  if (attribute != GlAttr::Type) return GlSetFields<fields>(item, attribute, value);
  const GlFieldTypes* types = std::get_if<GlFieldTypes>(&value);
  // Too many types are refused before any is stored. Fewer than the maximum change just the first
  // columns: two types set columns 0 and 1 and leave the rest.
  if (!types || types->size() > MatrixPart::maxColumns) return false;
  for (size_t i = 0; i < types->size(); i++) matrix.columns[i].type = (*types)[i];
  return true;
}

std::optional<GlAttrValue> get(const GlItem& item, GlAttr attribute) {
  if (attribute != GlAttr::Type) return GlGetFields<fields>(item, attribute);
  GlFieldTypes types;
  for (const Column& column : item.as<MatrixPart>().columns) types.push_back(column.type);
  return GlAttrGive(types);
}

// The copy makes its own fields when it is used.
void copied(const GlItem&, GlItem& to) {
  MatrixPart& matrix = to.as<MatrixPart>();
  // A copy taken in the middle of a command must not go on with that command.
  reset(matrix);
  matrix.columnCount = 0;
  for (Column& column : matrix.columns) column.field.reset();
}

// --- the data buffer

void MatrixItemToAi(GlItem& item) {
  // Each column is written under its own ident. Without rows the values are made undefined instead
  // of being written as empty vectors. The first column that fails ends the loop, so those before
  // it have been written by then.
  MatrixPart& matrix = ready(item);
  for (size_t i = 0; i < matrix.columnCount; i++) {
    const Column& column = matrix.columns[i];
    if (matrix.rows == 0) {
      GlAiSetUndefined(item.ident[i]);
    } else if (GlAiPutVecFromText(column.type, item.ident[i], column.values) != XsStatus::ok) {
      return GlConverterError("MatrixItemToAi, column " + integerText(static_cast<int>(i) + 1));
    }
  }
}

// All columns are taken over or none. The old rows go first, and they stay away if the item has no
// appDef. The first column decides the number of rows and the others must agree: three names and
// two numbers give the message and an empty matrix. A missing column also empties it, but without
// a message.
void MatrixAiToItem(GlItem& item) {
  MatrixPart& matrix = ready(item);
  GlMatrixClear(matrix);
  if (!item.appDef) return;
  for (size_t i = 0; i < matrix.columnCount; i++) {
    Column& column = matrix.columns[i];
    XsValue<StrList> read = GlAiGetVecAsText(column.type, item.ident[i], GlDigits::exact);
    const bool good = static_cast<bool>(read);
    column.values = std::move(read.value);
    if (good && (i == 0 || column.values.size() == matrix.rows)) {
      matrix.rows = column.values.size();
      continue;
    }
    if (good) {
      GlOutput(channelError, "Error in Matrix: " + column.field->labelText() + ".     Ident: " + item.ident[i] +
                                 "\nAll columns in a matrix must have same length\n");
    } else if (!read.missing()) {
      GlConverterError("MatrixAiToItem, column " + integerText(static_cast<int>(i) + 1));
    }
    return GlMatrixClear(matrix);
  }
}

// --- rows

void listRows(GlItem& item) {
  if (ready(item).rows == 0) {
    GlHelpLine("No values have been entered.");
  } else {
    GlOutQueueList(GlMatrixLines(item, GlMatrixText::forUser));
  }
  GlOutFlush(channelNormal);
}

// Looks for the row to insert before or to overwrite.
bool findRow(MatrixPart& matrix) {
  // A single match is stored as its index plus one, as 0 means no row: the match at index 2 gives
  // position 3. If there is none or more than one, matching stays set, so that the next values are
  // again taken as the name of a row.
  const std::vector<size_t> rows = GlMatrixMatchingRows(matrix);
  if (rows.size() == 1) {
    matrix.position = rows.front() + 1;
    matrix.matching = false;
    return true;
  }
  std::string message = rows.empty() ? "Cannot match:" : "Ambiguous match:";
  for (Column& column : GlMatrixColumns(matrix)) message += "   " + GlMatrixEntered(column);
  GlOutput(channelWarning, message + "\n");
  return false;
}

// Does with the entered row what the current action says.
void operate(GlItem& item) {
  MatrixPart& matrix = item.as<MatrixPart>();
  if (matrix.action == Action::exclude) {
    const std::vector<size_t> rows = GlMatrixMatchingRows(matrix);
    // From the last match to the first, because a removal moves up the rows behind it. With
    // matches 1 and 3, removing 1 first would turn 3 into 2.
    for (size_t i = rows.size(); i-- > 0;) GlMatrixRemoveRow(matrix, rows[i]);
    return;
  }
  StrList row;
  for (Column& column : GlMatrixColumns(matrix)) row.push_back(GlMatrixEntered(column));
  switch (matrix.action) {
  case Action::insert:
    GlMatrixAddValues(item, matrix.position, row);
    // The row that was named has moved down by one, so the position follows it. Before row 2, the
    // first new row becomes row 2 and the position 3, and a second one lands behind the first: the
    // rows keep the order in which they were given.
    if (matrix.position > 0) matrix.position++;
    break;
  case Action::only:
    // The old rows go when the first new one arrives, not when ONLY is typed. After that the
    // action is include, else the second row of ONLY A1 1.5 A2 2.0 would wipe out the first.
    GlMatrixClear(matrix);
    GlMatrixAddValues(item, 0, row);
    matrix.action = Action::include;
    break;
  case Action::overwrite:
    // Without a position there is nothing to overwrite, as when the default action was taken and
    // no row was looked for. The row is then added.
    if (matrix.position == 0) {
      GlMatrixAddValues(item, 0, row);
    } else {
      for (size_t i = 0; i < matrix.columnCount; i++) matrix.columns[i].values[matrix.position - 1] = row[i];
      // Goes on with the next row, and after the last one changes to adding. With three rows and
      // position 3, the row is replaced, the position becomes 0 and the next row given is the
      // fourth.
      matrix.position = matrix.position < matrix.rows ? matrix.position + 1 : 0;
    }
    if (matrix.position == 0) matrix.action = Action::include;
    break;
  default: GlMatrixAddValues(item, matrix.position, row);
  }
}

// --- line mode

// Without an action the default one is taken, and the journal says so.
void ensureAction(GlItem& item) {
  MatrixPart& matrix = item.as<MatrixPart>();
  if (matrix.action != Action::initial) return;
  matrix.action = matrix.defaultAction;
  GlLogAdd(wordsOf(matrix.action).word, GlTtyTokenKind::word, &item);
}

GlItemInput operationDone(GlItem& item, GlTtyToken& token) {
  MatrixPart& matrix = item.as<MatrixPart>();
  // Inside parentheses the action stays in effect for the next specification. Outside them one
  // specification is the whole command.
  if (matrix.open) return GlTakenAndMore(item, token);
  reset(matrix);
  return {GlTtyResult::taken, &item};
}

GlItemInput takeAction(GlItem& item, GlTtyToken& token, int action) {
  MatrixPart& matrix = item.as<MatrixPart>();
  // Listing changes neither action nor position, so it can be asked for in the middle of a
  // command.
  if (action == listWord) {
    listRows(item);
    return GlNothingTaken(item, token);
  }
  // The token carries the whole word from here on, even if it was abbreviated.
  token.raw = wordsOf(action).word;
  // GROUP is a way to give values, not an action. It works under the action in effect, so one must
  // be there before the numbers come.
  if (action == groupWord) {
    ensureAction(item);
    matrix.group.state = GroupInput::from;
    return GlTakenAndMore(item, token);
  }
  const bool needsRow = action == Action::insert || action == Action::overwrite;
  if (needsRow && matrix.rows == 0) return GlWordRefused(item, "Cannot select a value, there is none available.\n");
  if (!matrix.open && matrix.action != Action::initial) { // a second thought replaces the first
    // input() has just set given.operation behind the word that is dropped here, so it must go
    // back as well; else a later drop would refer to a place beyond the end of the log.
    GlLogDropTo(matrix.given.first);
    matrix.given.operation = matrix.given.first;
  }
  matrix.action = static_cast<Action>(action);
  matrix.matching = needsRow;
  // An earlier insert may have left a position, and including means adding at the bottom.
  if (action == Action::include) matrix.position = 0;
  return GlTakenAndMore(item, token);
}

// The row, the pattern or the group that is only half given.
void dropUnfinished(MatrixPart& matrix) {
  // Goes back to what input() noted before the specification began, in the log and in the action
  // alike. Rows already done are not touched.
  GlLogDropTo(matrix.given.operation);
  matrix.action = matrix.actionBefore;
  matrix.column = 0;
  matrix.group = {};
  matrix.matching = false;
}

GlItemInput takeGroupNumber(GlItem& item, GlTtyToken& token) {
  MatrixPart& matrix = item.as<MatrixPart>();
  Column& column = matrix.columns.front();
  GroupInput& group = matrix.group;
  const bool whole = column.type == GlFieldType::Integer || column.type == GlFieldType::Name;
  const bool isWhole = token.kind == GlTtyTokenKind::integer;
  // A whole number will do for a real column, but not the reverse: 2.5 is refused where the column
  // holds integers or names. The group keeps its state, so the same number is asked for again.
  if (!isWhole && (whole || token.kind != GlTtyTokenKind::real))
    return GlWordRefused(item,
                         "Cannot understand: " + GlTokenTyped(token) + ". Please finish the group specification.\n");

  const double number = isWhole ? token.integer : token.real;
  // The state stays at the last value, so another one can be given without repeating the first.
  if (group.state == GroupInput::to && number == group.first)
    return GlWordRefused(item, "The group TO value: " + generalText(number, 6) +
                                   " must be different from the group  FROM value: " + generalText(group.first, 6) +
                                   "\n");
  if (!GlGroupTake(group, number)) return {GlTtyResult::error, &item};
  if (group.state != GroupInput::complete) return GlTakenAndMore(item, token);

  // A complete group that is refused begins anew.
  const double count = GlGroupCount(group);
  // The count is still a double, so even a huge one can be compared without overflow, and this
  // happens before any row is changed.
  if (count > mostGroupValues) {
    dropUnfinished(matrix);
    return GlWordRefused(item, "The group has too many values.\n");
  }
  const auto text = [&](double i) {
    const double value = GlGroupNumber(group, i);
    // Rounding keeps a tiny error in the arithmetic out of whole numbers: 2.9999999 becomes 3,
    // where cutting off would give 2.
    return whole ? integerText(std::llround(value)) : DoubleToText(value);
  };
  // For a count of 11 these are the numbers with i = 0 and i = 10. Both are checked before the
  // first row is changed, so a refused group leaves the matrix as it was.
  for (double end : {0.0, count - 1}) { // what lies between keeps the bounds as well
    std::string value = text(end);
    if (const int check = GlFieldSetText(*column.field, value); check != kFieldGood) {
      GlFieldError(*column.field, value, check);
      dropUnfinished(matrix);
      return {GlTtyResult::error, &item};
    }
  }
  // A wildcard given earlier may have left this set, and the numbers of the group must be matched
  // as values.
  column.pattern = false;
  for (double i = 0; i < count; i++) {
    GlMatrixEntered(column) = text(i);
    // Each number is a row of its own under the current action: EXCLUDE removes them one by one,
    // while ONLY clears at the first and adds the others.
    operate(item);
  }
  // Inside parentheses nothing is reset afterwards, and input() would take the next token for
  // another group number.
  group = {};
  return operationDone(item, token);
}

// A number that names rows may be typed with other digits than they have (listplaces.h). False: it could be several.
bool takeListed(GlItem& item, GlTtyToken& token, Column& column) {
  const GlListPlaces::Found found = GlListPlaces(column.type, column.values).find(GlMatrixEntered(column));
  if (found.isAmbiguous) GlOutQueue("Ambiguous input: " + GlTokenTyped(token) + "\n");
  // The same number needs no change. One that is not listed is left as typed, and the caller
  // decides: a search for a row refuses it, EXCLUDE just finds nothing to remove.
  if (found.isSame || found.places.empty()) return !found.isAmbiguous;
  // From here on the digits of the list stand for the typed ones, in the field and in the token:
  // for a row with 0.199547, a typed 0.2 becomes 0.199547. If several places were found they hold
  // the same number, so the first will do.
  GlMatrixEntered(column) = column.values[found.places.front()];
  token.raw = GlJnlQuote(GlMatrixEntered(column), &item);
  return true;
}

// Takes one value for the current column. It is checked by the column's field, or kept as a
// pattern, then compared with the rows if it is to name one. The last column completes the row,
// which is then either looked up or handed to operate(). Each refusal returns before the column is
// advanced, so the same value is asked for again.
GlItemInput takeValue(GlItem& item, GlTtyToken& token) {
  MatrixPart& matrix = item.as<MatrixPart>();
  Column& column = matrix.columns[matrix.column];
  const std::string text = GlTokenText(token);
  const bool wildcard = token.kind == GlTtyTokenKind::word && StrHasWildcard(text);
  // Wildcards count only where rows are named. Under INCLUDE, B* goes to the field like any other
  // text.
  column.pattern = wildcard && (matrix.matching || matrix.action == Action::exclude);
  if (column.pattern) {
    // A pattern goes round the field's own input, as B* need not be a valid value of the column.
    GlMatrixEntered(column) = text;
  } else if (const GlItemInput result = GlKind(*column.field).input(*column.field, token);
             result.result != GlTtyResult::taken) {
    return {result.result, &item};
  }
  if ((matrix.matching || matrix.action == Action::exclude) && !column.pattern) {
    if (!takeListed(item, token, column)) return {GlTtyResult::error, &item};
  }
  if (matrix.matching) {
    const std::vector<bool> flags = StrVecWildFlags(column.values, text);
    const bool known = column.pattern ? std::find(flags.begin(), flags.end(), true) != flags.end()
                                      : GlMatrixHasValue(column, GlMatrixEntered(column));
    // Refuses at the first column that no row can satisfy, before the rest is typed. Values that
    // occur, but in different rows, pass here and are caught by findRow. EXCLUDE does not come
    // this way, so it may name what is not there.
    if (!known) return GlWordRefused(item, GlTokenTyped(token) + " does not match anything.\n");
  }

  // At the first value of a row the action must be settled, since the value is meant for it. In
  // parentheses each row of several columns starts on a new line in the journal.
  if (matrix.column == 0) {
    ensureAction(item);
    if (matrix.open && matrix.columnCount > 1) GlLogAdd({}, GlTtyTokenKind::lineBreak, &item);
  }
  // With two columns, A1 brings the column to 1 and more is asked for; 1.5 brings it to 2, and the
  // row is complete.
  if (++matrix.column < matrix.columnCount) return GlTakenAndMore(item, token);
  matrix.column = 0;
  if (matrix.matching) {
    if (!findRow(matrix)) { // the values are given again, not the action
      // The log position lies before the action word, so dropping to it removes that word too, and
      // it has to be added again.
      GlLogDropTo(matrix.given.operation);
      GlLogAdd(wordsOf(matrix.action).word, GlTtyTokenKind::word, &item);
      return {GlTtyResult::error, &item};
    }
    // The row is found and matching is off. The next tokens are the values of the new row,
    // starting again at the first column.
    return GlTakenAndMore(item, token);
  }
  operate(item);
  return operationDone(item, token);
}

GlItemInput takeOpen(GlItem& item, GlTtyToken& token) {
  MatrixPart& matrix = item.as<MatrixPart>();
  if (matrix.open) {
    GlOutput(channelNormal, "Repeated use of selection start ignored: (\n");
    return GlNothingTaken(item, token);
  }
  // A selection is opened before its first action or not at all, because an action outside
  // parentheses already belongs to a single specification.
  if (matrix.action != Action::initial) return GlWordRefused(item, "Paranthesis cannot be set after first input.\n");
  matrix.open = true;
  return GlTakenAndMore(item, token);
}

GlItemInput close(GlItem& item, GlTtyToken& token) {
  MatrixPart& matrix = item.as<MatrixPart>();
  // An action without a row has done nothing, so it leaves the log, and the empty selection ( )
  // takes its place.
  if (!matrix.open && matrix.action != Action::initial) GlLogDropTo(matrix.given.first);
  token.raw = matrix.open ? ")" : "( )";
  reset(matrix);
  return {GlTtyResult::taken, &item};
}

GlItemInput leave(GlItem& item, GlTtyToken& token) {
  MatrixPart& matrix = item.as<MatrixPart>();
  // Going back inside parentheses gives up the half-given specification alone and stays in the
  // selection. With nothing half given, or with any other way to abort, the whole command is left.
  if (token.kind == GlTtyTokenKind::back && matrix.open && isUnfinished(matrix)) {
    dropUnfinished(matrix);
    return GlNothingTaken(item, token);
  }
  // The rows that were given so far go with the command.
  if (!matrix.columnsBefore.empty()) {
    // input() saved these columns at the start of the command. The number of rows is not saved
    // with them, so it is taken from the first column afterwards.
    for (size_t i = 0; i < matrix.columnCount; i++) matrix.columns[i].values = std::move(matrix.columnsBefore[i]);
    matrix.rows = matrix.columns.front().values.size();
  }
  reset(matrix);
  return {GlTtyResult::taken, &item};
}

// A word where a row may begin: an action, or the first value.
GlItemInput takeWord(GlItem& item, GlTtyToken& token) {
  MatrixPart& matrix = item.as<MatrixPart>();
  const std::string text = GlTokenText(token);
  const bool namesRow = matrix.matching || matrix.action == Action::exclude;
  // Where a row is named, a value of the first column wins over the action words, so that a row
  // called LIST can still be excluded.
  if (namesRow && StrVecIndexNoCase(matrix.columns.front().values, text) >= 0) return takeValue(item, token);

  // A group supplies values for one column and cannot name the row to insert before, nor stand in
  // for an action that must still be chosen.
  const bool mayGroup = matrix.columnCount == 1 && !matrix.matching && !isActionRequired(matrix);
  std::vector<std::string_view> words;
  // The words start at EXCLUDE and not at INITIAL, which is why the index found is shifted back
  // afterwards: INC is found at 1 and becomes 2, the place of INCLUDE. GROUP comes last, so it can
  // be left out by ending the loop earlier.
  for (int action = Action::exclude; action <= (mayGroup ? groupWord : listWord); action++)
    words.push_back(wordsOf(action).word);
  const int found = StrVecFindAbbrev(words, text);
  if (found >= 0) return takeAction(item, token, found + Action::exclude);
  if (found == nameAmbiguous) return GlWordRefused(item, "Ambiguous input: " + text + "\n");
  if (isActionRequired(matrix)) return GlWordRefused(item, "Cannot understand: " + text + ".\n");
  return takeValue(item, token);
}

// Each token comes in here, and the order of the tests matters. Aborting comes before anything is
// saved, so that it sees what the command started with. Then follow the notes for going back, the
// default token, an open group, the parentheses, and last the words and values.
GlItemInput input(GlItem& item, GlTtyToken& token) {
  MatrixPart& matrix = ready(item);
  if (matrix.columnCount == 0) return GlWordRefused(item, "There is nothing to select.\n");
  if (GlIsAbortToken(token)) return leave(item, token);
  // No command is running yet, so this is the state to which leaving returns. Once an action or a
  // parenthesis is taken, the saved columns stay as they are until reset().
  if (matrix.action == Action::initial && !matrix.open) {
    matrix.given.first = GlLogPosition();
    matrix.columnsBefore.clear();
    for (const Column& column : GlMatrixColumns(matrix)) matrix.columnsBefore.push_back(column.values);
  }
  // Noted anew before each specification, but not within one, so that dropUnfinished() returns to
  // its beginning.
  if (!isUnfinished(matrix)) {
    matrix.given.operation = GlLogPosition();
    matrix.actionBefore = matrix.action;
  }
  if (GlIsDefaultToken(token)) {
    if (isActionRequired(matrix) && matrix.defaultAction != Action::initial)
      return takeAction(item, token, matrix.defaultAction);
    // The default token ends the command, but not in the middle of a row or a group.
    return isUnfinished(matrix) ? GlNothingTaken(item, token) : close(item, token);
  }
  // Until the group is complete each token must be one of its numbers, so parentheses and action
  // words are refused as well.
  if (isInGroup(matrix)) return takeGroupNumber(item, token);
  if (matrix.column == 0 && token.kind == GlTtyTokenKind::open) return takeOpen(item, token);
  if (matrix.column == 0 && token.kind == GlTtyTokenKind::close) return close(item, token);

  const bool wildcard = token.kind == GlTtyTokenKind::word && StrHasWildcard(GlTokenText(token));
  const bool mayBeAction = token.kind == GlTtyTokenKind::name || (token.kind == GlTtyTokenKind::word && !wildcard);
  // While an action is required, numbers and wildcards go to takeWord too, as takeValue would
  // accept them without one. Otherwise a text with wildcards cannot be an action and goes straight
  // to the values.
  if (matrix.column == 0 && (mayBeAction || isActionRequired(matrix))) return takeWord(item, token);
  return takeValue(item, token);
}

// --- what the user is told

constexpr std::array<std::pair<std::string_view, std::string_view>, 6> actionHelp = {{
    {"EXCLUDE", "   EXCLUDE                 Exclude the next value(s)."},
    {"INCLUDE", "   INCLUDE                 Include the next value(s) after the last."},
    {"INSERT-BEFORE", "   INSERT-BEFORE <value>   Insert the next value(s) before <value>."},
    {"OVERWRITE", "   OVERWRITE     <value>   Start overwriting values from <value>."},
    {"ONLY", "   ONLY                    Clear the contents and start including."},
    {"LIST", "   LIST                    List the contents of the matrix."},
}};
constexpr std::string_view allActions = "     INCLUDE  EXCLUDE  ONLY  INSERT-BEFORE  OVERWRITE  LIST";

void showRowAtPosition(const GlItem& item, const MatrixPart& matrix) {
  if (matrix.position > 0) GlHelpLine(GlMatrixLines(item, GlMatrixText::forUser)[matrix.position]);
}

void stateLines(const GlItem& item, const MatrixPart& matrix) {
  const std::string label = matrix.columns[matrix.column].field->labelText();
  if (matrix.matching) {
    GlHelpLine("Please specify " + label + " of value to " +
               (matrix.action == Action::insert ? "insert before." : "be overwritten."));
    return;
  }
  // Before an action is given, the default one is described, because ensureAction() will take it
  // with the first value.
  switch (matrix.action == Action::initial ? matrix.defaultAction : matrix.action) {
  case Action::exclude: GlHelpLine("Specify " + label + " of value to exclude."); break;
  case Action::include: GlHelpLine("Including at the bottom."); break;
  case Action::insert:
    GlHelpLine("Inserting before:");
    showRowAtPosition(item, matrix);
    break;
  case Action::overwrite:
    GlHelpLine("Overwriting:");
    showRowAtPosition(item, matrix);
    break;
  case Action::only: GlHelpLine("Include only the specified row."); break;
  default: GlHelpLine("No help for this case.");
  }
}

void valueList(GlItem& item, std::optional<std::string_view> pattern) {
  MatrixPart& matrix = ready(item);
  if (matrix.columnCount == 0) return;
  if (isActionRequired(matrix)) {
    GlHelpLine(matrix.open ? "Please select between the actions:" : "Please type ( or select between the actions:");
    GlHelpLine(allActions);
    return;
  }
  const GlFieldType type = matrix.columns.front().type;
  const std::string number = type == GlFieldType::Integer || type == GlFieldType::Name ? "integer " : "numerical ";
  // A group occurs with one column only, so the type of the first column is the right one to speak
  // of.
  switch (matrix.group.state) {
  case GroupInput::from:
    return GlHelpLine("Please specify the starting " + number + "value in the group (<FROM> <to> <step>).");
  case GroupInput::to:
    return GlHelpLine("Please specify the last " + number + "value in the group (<from> <TO> <step>).");
  case GroupInput::step:
    return GlHelpLine("Please specify the " + number + "step in the group (<from> <to> <STEP>).");
  default: break;
  }
  // A pattern at the start of a row narrows the action lines first, and goes on to the values of
  // the field below.
  if (matrix.column == 0 && pattern) {
    for (const auto& [word, line] : actionHelp)
      if (StrMatchLabel(*pattern, word)) GlHelpLine(line);
  } else if (matrix.column == 0 && !matrix.matching) {
    GlHelpLine("Select between:");
    StrList words = {"EXCLUDE", "INCLUDE", "INSERT-BEFORE", "OVERWRITE", "ONLY", "LIST"};
    // The parenthesis offered is the one that input() would accept now: the closing one in an open
    // selection, the opening one before any action.
    if (matrix.open) {
      words.emplace_back(")");
    } else if (matrix.action == Action::initial) {
      words.emplace_back("(");
    }
    GlOutColumns(words);
  }
  stateLines(item, matrix);
  GlItem& field = *matrix.columns[matrix.column].field;
  GlKind(field).valueList(field, pattern);
}

void help(GlItem& item, std::optional<std::string_view>) {
  MatrixPart& matrix = ready(item);
  if (matrix.columnCount == 0) return;
  const bool single = matrix.columnCount == 1;
  GlHelpHeading(single ? "Matrix with 1 column"
                       : "Matrix with " + integerText(static_cast<int>(matrix.columnCount)) + " columns");
  GlHelpLines({"A matrix has a fixed number of columns and any number of rows.", "",
               "The row(s) may be entered/changed in a single specification, or in a",
               "series of single specifications enclosed in paranthesis: ( )."});
  if (single) {
    GlHelpLines({"A single specification is a single value or an interval of numerical",
                 "values specified as: GROUP <from> <to> <step>. Wildcards may be used",
                 "when selecting values from the matrix."});
  } else {
    GlHelpLines({"A single specification consists of one value for each column.",
                 "Wildcards may be used when selecting values from the matrix."});
  }
  GlHelpLines({"", "A single specification may be prefixed by one of the following:"});
  for (const auto& [word, line] : actionHelp) GlHelpLine(line);
  GlHelpLines({"", "An INCLUDE, EXCLUDE, INSERT or OVERWRITE option stays in effect until",
               "changed by another of these options."});
  GlHelpSubheading("Current state");
  if (isActionRequired(matrix)) {
    GlHelpLine("One of the following actions must be selected:");
    GlHelpLine(allActions);
  } else {
    const Action action = matrix.action == Action::initial ? matrix.defaultAction : matrix.action;
    std::string state = "be included at the bottom.";
    if (action == Action::exclude) state = "be excluded.";
    if (action == Action::only) state = "include as the only value.";
    // While the row is still sought the sentence is complete; afterwards it ends in a colon, and
    // the row at the position follows.
    if (action == Action::insert) state = matrix.matching ? "insert before." : "be included before:";
    if (action == Action::overwrite) state = matrix.matching ? "be overwritten." : "overwrite:";
    GlHelpLine("You are currently specyfing a value to " + state);
    if (!matrix.matching && (action == Action::insert || action == Action::overwrite))
      showRowAtPosition(item, matrix);
    GlFieldHelp(*matrix.columns[matrix.column].field, false, false);
  }
  GlHelpHeading();
}

// Must agree with what input() does with the default token. A required action offers the default
// action, if there is one. A half-given specification offers nothing, and so does an empty matrix
// whose selection is not open. In other cases the offer is to close.
std::optional<std::string> defaultText(GlItem& item) {
  const MatrixPart& matrix = ready(item);
  if (isActionRequired(matrix)) {
    if (matrix.defaultAction == Action::initial) return {};
    return std::string(wordsOf(matrix.defaultAction).word);
  }
  if (isUnfinished(matrix) || (!matrix.open && matrix.rows == 0)) return {};
  return ")";
}

std::optional<std::string> promptText(GlItem& item) {
  const MatrixPart& matrix = ready(item);
  if (matrix.columnCount == 0) return item.labelText();
  const GlItem& field = *matrix.columns[matrix.column].field;
  const Action action = matrix.action == Action::initial ? matrix.defaultAction : matrix.action;
  std::string text = field.promptText() + " (";
  if (isActionRequired(matrix)) {
    text += "Select Action";
  } else {
    // For a column with the prompt Name, INSERT-BEFORE first gives "Name (Insert Before)" and,
    // once the row is found, "Name (Insert)".
    text += matrix.matching ? wordsOf(action).matching : wordsOf(action).prompt;
  }
  return text + GlGroupPrompt(matrix.group) + ")";
}

StrList acceptedWords(GlItem& item) {
  const MatrixPart& matrix = ready(item);
  if (matrix.columnCount == 0 || isInGroup(matrix)) return {};
  // The row must exist, so the values of the current column are offered instead of the actions.
  if (matrix.matching) return matrix.columns[matrix.column].values;
  if (matrix.column > 0) return {};
  StrList words = {"LIST", "ONLY", "OVERWRITE", "INSERT-BEFORE", "INCLUDE", "EXCLUDE"};
  if (matrix.columnCount == 1 && !isActionRequired(matrix)) words.emplace_back("GROUP");
  if (matrix.open) {
    words.emplace_back(")");
  } else if (matrix.action == Action::initial) {
    words.emplace_back("(");
  }
  return words;
}

// Whatever was in it before: ( ONLY, the rows, ).
void log(GlItem& item) {
  const MatrixPart& matrix = ready(item);
  const auto word = [&](std::string_view text) { GlLogAdd(text, GlTtyTokenKind::word, &item); };
  word("(");
  // ONLY clears the matrix when its first row arrives, so without rows it would clear nothing.
  // Excluding a pattern that fits each row does it instead: two columns give ( EXCLUDE * * ).
  if (matrix.rows == 0) {
    word("EXCLUDE");
    for (size_t i = 0; i < matrix.columnCount; i++) word("*");
  } else {
    word("ONLY");
  }
  for (const std::string& row : GlMatrixLines(item, GlMatrixText::forJournal)) {
    if (matrix.columnCount > 1) GlLogAdd({}, GlTtyTokenKind::lineBreak, &item);
    word(row);
  }
  word(")");
}

} // namespace

// The functions above are reached through this table. The attributes under common are not known to
// set and get here, which answer for the matrix's own settings.
const GlItemKind kindMatrix = {
    .name = "Matrix",
    .canBeMade = true,
    .init = init,
    .common = GlAttrSet({GlAttr::ActTxt, GlAttr::AppDef, GlAttr::CbkAcc, GlAttr::CbkHlp, GlAttr::Default,
                         GlAttr::HelpKey, GlAttr::Ident, GlAttr::IfAppState, GlAttr::IfFlag, GlAttr::IfState,
                         GlAttr::JnlNewline, GlAttr::PosLab, GlAttr::Prompt, GlAttr::Validate, GlAttr::ValidState}),
    .set = set,
    .get = get,
    .copy = copied,
    .ItemToAi = MatrixItemToAi,
    .AiToItem = MatrixAiToItem,
    .input = input,
    .valueList = valueList,
    .help = help,
    .defaultText = defaultText,
    .promptText = promptText,
    .acceptedWords = acceptedWords,
    .log = log,
};
