// commandstack.h
//
// The items that a command has come to in line mode. The last one gets the next word:
//
//     MenuBar  >  PullDown "Print"  >  DialogBox "Short Term"  >  InputField "Count"
//
// "#" puts the root on top again, with the command that it suspends below it.

#pragma once

#include "environment/items/item.h"
#include "environment/linemode/journal.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

// Empties the stack and makes the item its root: the MenuBar, or the start-up dialog's header item.
void GlCmdStackReset(GlItem* root);
// The item that the next word goes to.
GlItem* GlTtyCurrentItem();
// No command is partly typed.
bool GlTtyAtRoot();
bool GlItemOnStack(const GlItem* item);
// The item's dialog is one that a command in line mode is filling.
bool GlDialogOnStack(GlItem* item);

// --- for the interpreter -------------------------------------------------------------------------------------------

namespace commandstack {

struct Entry {
  GlItem* item;
  // Where the journal stood when the item's turn came.
  size_t logged;
  // Where the item is in use below as well, by a suspended command: the loop mark that it has there.
  std::optional<std::string> loopBelow = {};
  // The user came back to it, in a loop or after a refusal: the lists below it hold what was given before.
  bool again = false;
  // Another command was inserted since.
  bool interrupted = false;
};

GlItem& current();
Entry& top();
// The items of the present command above its root, which is not among them. Those of suspended ones are further down.
std::span<Entry> present();
// The newest entry of the item; none when it is not on the stack.
const Entry* find(const GlItem* item);
// The present command is at its beginning; another one may be suspended below it.
bool atRoot();
bool isAnySuspended();

void push(GlItem& item, size_t logged = GlLogPosition());
void insertRoot();
void pop();
// Back to the nearest loop point or the root. Below the root of an inserted command the suspended one goes on.
void unwind();
// Out of all loops of the present command.
void unwindCommand();
// What is left of the present command is answered again.
void markAgain();

// "(" was given to a list, a matrix or a text, and not yet its ")".
bool isOpen(const GlItem& item);
// Words of a list or a matrix were given, but not all.
bool isPartlyEntered(const GlItem& item);
// The words that a list or a matrix was given; none for other items.
WordsGiven* wordsGiven(GlItem& item);
// The journal has an inserted command before the one that it interrupted, where "A*" may mean more or less than it did:
// there the interrupted one gets the values themselves.
void logInterruptedValues();

// For tests: the items may be gone already.
void forget();

} // namespace commandstack
