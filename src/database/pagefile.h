// pagefile.h
//
// The pages of a database file on the disc, and the side file that keeps the last save whole.
//
// Between two saves pages may be written at any time. Before the first change after a save a side file is begun, the
// name with ".undo"; before a page of the saved file is overwritten for the first time, its old content is added
// there and brought to the device:
//
//     header    "DSUNDO01" | pages of the saved file | run | checksum | 0               24 bytes
//     record    page number | directory | checksum | 0 | 4096 words of old content      16 + 16384 bytes, repeated
//
// A save writes all that has changed, brings it to the device, and empties the side file: with that it has happened,
// and the side file is removed. Whoever opens the file and finds a side file beside it writes the old pages back and
// cuts the file to its saved length. A record that is cut off or does not fit its checksum was never followed by a
// change of its page. While the file needs its side file a word of the header says so: one that lies without it, moved
// or copied, is refused.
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

// Where the number of the run stands in the file's header, from 0.
inline constexpr int runWord = 7;
// And whether the file needs its side file.
inline constexpr int changingWord = 8;

// Every routine that can fail answers an I/O status (support/utilities/files.h), 0 when all went well.
class PageFile {
public:
  // Opens the file as it was last saved, or answers that the side file that it needs does not lie beside it.
  static constexpr int sideFileMissing = -20;
  int openExisting(std::string_view name);
  // A new file, which is gone when it is closed before its first save. One of that name is kept from others until then.
  int create(std::string_view name);
  int openScratch();
  // What was not saved is undone.
  int close();

  const std::string& name() const { return name_; }
  int pages() const { return pages_; } // in the file, used or not

  int read(int firstPage, int count, std::int32_t* to) const;
  int readWords(int page, int firstWord, std::span<std::int32_t> to) const; // words of a page count from 0

  struct Write {
    int page;
    const std::int32_t* words;
    int directory; // to which the page belongs, 0 the header
  };
  int write(std::span<const Write> writes);

  // Makes the file that long at least. New pages are zero.
  int reserve(int pages);

  // Changes words of the header where they stand, saved or not: what must outlast an undo.
  int writeHeader(int firstWord, std::span<const std::int32_t> words);
  // The number of this run, which is in the header now.
  int begin(std::int32_t run);

  // True when something was written since the last save.
  bool unsaved() const { return written_; }
  // What was written until now is saved, in a file of that many pages.
  int commit(int pages);
  // Back to the last save, as a whole or for the pages of one directory.
  int revert();
  int revertDirectory(int directory);

private:
  int beginUndo();
  int endUndo(int pages); // what is in the file stays, in that many pages; an error of BlockFile
  int keep(const Write& write, const std::int32_t* oldContent);
  int takeName();
  int markChanging(bool changing);
  std::string undoName() const { return name_ + ".undo"; }
  std::string newName() const { return name_ + ".new"; }

  BlockFile file_;
  BlockFile undo_;
  BlockFile replaced_; // the file whose name a new one is to take
  std::string name_;   // the real one: a link to the file has no side file of its own
  std::int32_t run_ = 0;
  bool scratch_ = false;
  bool new_ = false; // has not taken its name yet
  bool written_ = false;
  int pages_ = 0;
  int savedPages_ = 0;
  std::vector<bool> kept_;      // pages whose saved content is in the side file
  std::int64_t undoLength_ = 0; // of the side file
  bool undoSynced_ = true;      // all of it is on the device
};

} // namespace ds
