// refusedcommand.h
//
// Where a script goes on behind a refused command: one that was understood, but cannot be done. A word that means nothing
// where it stands, as in PRINT WAVE-SPEKTRUM ( W1, ends the script instead; rule 4 has the exception.
//
// Nobody answers in a script, so a refused command is given up whole, with the rest of its line. The lines behind it may
// belong to it as well, and must not be taken for commands:
//
//     CREATE SPEED-REDUCTION-CURVE S 'x' (    there is an S: refused, and its table is open
//         4  0.1                              passed over without a word
//         5  0.2 )                            up to the ")"
//     CREATE SPECIFIC-POINT BOW               there is a BOW: refused, and nothing is open
//     'Bow of the ship'                       means nothing here: refused by itself, and the script goes on
//     PRUNT OVERVIEW ALL                      means nothing either, but is a misspelt command: the script ends
//
// 1. A list or table is open when its "(" stands in the refused line or before it. It is passed over up to its ")".
// 2. Where the ")" was forgotten, it ends at the next command: a line whose first word chooses something from the menu bar,
//    as SET, and is not followed by a number. As long as no number came in it, it may be a list of names, and SET one of
//    them: there it takes two words, as SET COMPANY-NAME.
// 3. An empty line may have closed it, or only separate its rows. Behind ":" and ";", which close it, the command may have
//    asked for more. Either way, lines are passed over up to a ")" or the next command, for which its first word is enough.
// 4. Where nothing is open, each line runs. Directly behind a refused one, a line whose first word means nothing is the rest
//    of it: it is refused as well, and what is open in it is passed over like the above. But where its second word is on
//    offer below any first one, it is a misspelt command, and ends the script. A line that begins with a number or a quoted
//    text is the rest, whatever its second word is.
// 5. In a LOOP only what was asked for since LOOP is given up, and the next line answers it anew, whatever it was meant
//    for: 4 5 6 may become a point named 4. A forgotten ")" ends a table, once a number came in it, where the line has what
//    the loop asks for: a new name and something behind it that is no number, or one of a list. A list of names goes on up
//    to its ")" or an empty line. END and ".." end any rest.
// 6. Remarks (% ...), "@", "#", "!" and "$a = 7$" run where they stand, also within a list or table.
//
// A block that is pasted at a terminal goes on in the same way, but no word ends it. A command file stops at what is
// refused; "@" goes on with it, behind the rest.

#pragma once

#include "environment/items/item.h"
#include "environment/linemode/token.h"

#include <string_view>

class GlTtyRefusedCommand {
public:
  // --- what it is told

  void wordRuns(const GlTtyToken& word); // the current item gets it
  void wordRan();
  void wordTaken(); // by an item: the next command has begun
  // The command is refused at the word that runs, or at its line. Before the stack unwinds: the current item knows whether
  // its list or table is open.
  void refuse();
  // No rest of it comes.
  void forget() { left_ = Left::nothing; }

  // --- what it answers

  enum class Line {
    rest,    // of the refused command: it does not run
    command, // a new one
    other    // a remark, or nothing is left: it runs where it stands
  };
  // Asked once for each line, whose words are pending. Those of the rest are taken away.
  Line next(std::string_view line);
  // A list or table of the refused command is open.
  bool isOpen() const { return left_ != Left::nothing && left_ != Left::answers; }
  // The line that begins with the word that runs, and that means nothing, is the rest of the refused command. Else it is
  // a command whose first word is misspelt.
  bool isRest() const;

  // --- for command files, which stop at a refused command

  // What it left.
  enum class Left {
    nothing,
    names,   // an open list
    numbers, // an open table
    rows,    // one that an empty line may have closed
    answers  // it may have asked for more behind a list or table
  };
  bool leftAnything() const { return left_ != Left::nothing; }
  // The line, which does not run, goes on with it.
  bool passesOver(std::string_view line);
  void fileEnds();
  // The file keeps what is left until "@" reads on.
  Left interrupt();
  void goOn(Left left);

private:
  bool beginsCommand(const GlTtyToken& first, const GlTtyToken& second) const;
  void follow(const GlTtyToken& word);

  Left left_ = Left::nothing;
  GlTtyTokenKind word_ = {}; // that runs
  bool wasOpen_ = false;     // the list or table that gets this word
  bool isBehind_ = false;    // directly behind the refused command: no word was taken since
};

// The words choose a command from the menu, the second one below the first.
bool GlTtyChooseCommand(const GlItem* menu, const GlTtyToken& first, const GlTtyToken& second);
