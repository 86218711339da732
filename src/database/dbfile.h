// dbfile.h
//
// The database file: opening, saving, closing.
//
// What is saved survives. A program that is killed, or a machine that fails, leaves the file as it was at the last
// call of saveDatabase(): pages are written in between, but the old content of each goes to a side file first, named
// as the file with ".undo" behind it, and the next opening puts it back. One program at a time can use a file.
//
// The file is a row of pages of 4096 words (4-byte integers, the machine's byte order):
//
//     page 1...   header (28 words) and one slot of 23 words for each directory
//     then        the areas of the directories and the pages of their records, in the order in which they were taken
//
//     header  1  -13579                  5  times opened       11 to 16  4, 4, 8, 2, 3, 4096
//             2  version, 941101         6  times closed       17 to 26  sizes of the parts of a directory
//             3  28 words of header      7  4096 words a page  27        number of slots
//             4  23 words a slot         8  number of its side    28        last page in use
//                                           file (pagefile.h)
//                                        9  1: it needs that one
//     slot    1  first page of the directory's area, 0: free   2  its size   3  words for records   4 to 23  title
//
// A file that was opened 3 times and closed 2 times was not closed in order.

#pragma once

#include <functional>
#include <string_view>

// Opens the file on a unit of the caller's choice (1 and up).
//     JNEW   creates it with that many slots for directories. It takes its name with the first save; an existing
//            file of that name is kept as name.bak then
//     JOLD   opens it; slots returns their number
//     JSCR   creates a file without a name that disappears when it is closed
// Returns 0, or
//     -11 cannot open (also when another program uses the file), -13 cannot read, -14 cannot write,
//     -16 no database file, -17 an old version, -18 other word sizes, -20 the side file that it needs is missing,
//     -8 or damaged, -5 another user's file is in its place: the file is closed again, as it was;
//     -19 it was not closed properly last time: the file is open all the same, as it was last saved.
[[nodiscard]] int DSDBFO(int unit, int option, std::string_view fileName, int& slots);

// Saves everything that has changed, in all open files, so that it survives whatever comes. Costs nothing when
// nothing has changed. 0, or the number of the first failure; what could not be saved stays in memory for the next
// call.
int saveDatabase();

// Runs a command that stores all that it makes, or nothing: when the database has no room for it, or the command
// answers that it was broken off, everything is as it was before, the user is told, and the answer is false. Nothing
// is saved while it runs. A command within another one is a part of that.
bool runWhole(const std::function<bool()>& command);

// Runs work that stores much, such as the results in a file: saves before it, and goes back to that when it answers
// false. Else the database file would keep the room that it took. Where nothing can be saved, it only runs.
bool runSaved(const std::function<bool()>& work);

// Closes the directories of a unit, and its file.
//     unit 0, option 0     saves and closes everything
//     option 1             saves and closes the unit
//     option 2             saves it and leaves it open
//     option 3             closes it without saving
//     option 5             closes it and deletes its directories without saving
// 0, or the number of the first failure; the other directories and files are closed all the same.
int DSDBFS(int unit, int option);

// The open file was removed, or another one took its place: nothing can be saved in it any more.
bool databaseIsGone(int unit);

// Saves and closes everything, or goes back to the last save after an internal error (support/utilities/run.h). 0, or
// the number of a failure.
int endDatabase();

// True when the open file has that directory.
bool directoryExists(int unit, int directory);
