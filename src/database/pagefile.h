// pagefile.h
//
// The pages of a database file on the disc, and the side file that keeps the last save whole.
//
// Between two saves pages may be written at any time. Before the first change after a save a side file is begun, the
// name with ".undo"; before a page of the saved file is overwritten for the first time, its old content is added
// there and brought to the device:
//
//     header    "DSUNDO01" | pages of the saved file | number | checksum | records      24 bytes
//     record    page number | directory | checksum | 0 | 4096 words of old content      16 + 16384 bytes, repeated
//
// A save writes all that has changed, brings it to the device, and empties the side file: with that it has happened,
// and the side file is removed. Whoever opens the file and finds its side file beside it writes the old pages back and
// cuts the file to its saved length.
//
// Each side file has a number of its own. The header of the file says which one belongs to it, and whether it needs
// that one:
//
//     side file of that number             the old pages are written back
//     another one, or none    needed       refused: the file was moved or copied without it
//                             not needed   left from another state of the file, such as one before a backup was put
//                                          in its place, or by a stranger: it is removed
//
// While pages are written, in a save or back, both words stay as they are in page 1. So it does not matter where that
// is stopped. The side file says how many of its records are needed; those behind them were never followed by a change
// of their pages, and may be cut off. All are checked before the first one is written back.
//
// A new file is made beside its name, with ".new" behind it, and takes its place with its first save; a file that had
// the name becomes name.bak only then.

#pragma once

#include "platform/blockfile.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace ds {

// Where the number of the side file stands in the file's header, from 0, and behind it whether the file needs it.
// Both are written here; what callers put there does not count.
inline constexpr int sideFileWord = 7;
inline constexpr int changingWord = 8;

// Every routine that can fail answers an I/O status (support/utilities/files.h), 0 when all went well.
class PageFile {
public:
  // Opens the file as it was last saved, or answers that the side file that it needs does not lie beside it or cannot
  // be used. Nothing has been changed then.
  static constexpr int sideFileMissing = -20;
  static constexpr int sideFileDamaged = -8;
  // Of every routine that changes the file: what has the side file's name cannot be removed. The next save tries again.
  static constexpr int sideFileInTheWay = -5;
  // Of the same: the file was removed, or another one has its name or was copied into it. What is written now would be
  // gone with it, or spoil the other one.
  static constexpr int fileGone = -43;
  int openExisting(std::string_view name);
  // What was opened is sound: the side file that brought it back is not needed any more.
  int forgetSideFile();
  // A new file, which is gone when it is closed before its first save. One of that name is kept from others until then.
  int create(std::string_view name);
  int openScratch();
  // What was not saved is undone.
  int close();

  const std::string& name() const { return name_; }
  int followName(); // to where the file lies now; fileGone when it lies nowhere any more
  std::string undoName() const { return name_ + ".undo"; } // of the side file
  int pages() const { return pages_; }                     // in the file, used or not

  int read(int firstPage, int count, std::int32_t* to) const;
  int readWords(int page, int firstWord, std::span<std::int32_t> to) const; // words of a page count from 0

  struct Write {
    int page;
    const std::int32_t* words;
    int directory; // to which the page belongs, 0 the header
  };
  int write(std::span<const Write> writes);
  int sync(); // returns when everything written is on the device

  // Makes the file that long at least. New pages are zero.
  int reserve(int pages);

  // Changes words of the header where they stand, saved or not: what must outlast an undo.
  int writeHeader(int firstWord, std::span<const std::int32_t> words);

  // True when something was written since the last save.
  bool unsaved() const { return written_; }
  // What was written until now is saved, in a file of that many pages.
  int commit(int pages);
  // Back to the last save, as a whole or for the pages of one directory.
  int revert();
  int revertDirectory(int directory);

private:
  bool isOverwritten() const;
  int beginUndo();
  int endUndo(int pages); // what is in the file stays, in that many pages; an error of BlockFile
  int keep(const Write& write, const std::int32_t* oldContent);
  int secureUndo();
  int forgetUnsecured(int error);
  int writeUndoHeader();
  int takeName();
  std::string newName() const { return name_ + ".new"; }

  BlockFile file_;
  BlockFile undo_;
  BlockFile replaced_; // the file whose name a new one is to take
  std::string name_;   // the real one: a link to the file has no side file of its own
  bool scratch_ = false;
  bool new_ = false; // has not taken its name yet
  bool written_ = false;
  int pages_ = 0;
  int savedPages_ = 0;
  std::int32_t savedNumber_ = 0;
  bool recovered_ = false;  // with a side file that is still there
  std::int32_t number_ = 0; // of the last side file
  std::vector<int> kept_;   // the record of each page whose saved content is in it, from 1
  int records_ = 0;         // in the side file
  int onDevice_ = -1;       // those that are on the device; -1: nor is the header that asks for them
  int secured_ = -1;        // those that are asked for, too; -1: nor does the file say yet that it needs them
};

} // namespace ds
