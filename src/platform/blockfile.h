// blockfile.h
//
// A file that must survive a crash: read and written at positions, without a buffer between; kept from other programs
// while it is open; brought to the device when asked.
//
// Every routine that can fail answers the system's error number, 0 when all went well.

#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

class BlockFile {
public:
  BlockFile() = default;
  BlockFile(BlockFile&& other) noexcept;
  BlockFile& operator=(BlockFile&& other) noexcept;
  ~BlockFile() { close(); }

  // For reading and writing. A file that another program (or this one) has open in this way is refused: EWOULDBLOCK.
  int openExisting(std::string_view path);
  // For reading only; many programs may do so at a time, none while another one has the file open for writing.
  int openForReading(std::string_view path);
  int create(std::string_view path);                             // EEXIST when there is one of this name
  int createLike(std::string_view path, const BlockFile& other); // the same; who may read the other one may read it
  int openScratch();                                             // without a name, gone when it is closed
  int close();
  bool isOpen() const { return handle_ >= 0; }

  // All the bytes or an error; -1 when the file ends before.
  int read(std::int64_t position, void* to, std::size_t size) const;
  int write(std::int64_t position, const void* from, std::size_t size);

  std::string path() const; // where it is now, also when it was moved since; empty where the system does not tell
  int findAt(std::string_view path) const; // 0 when it has that name; ENOENT when another file has it, or none
  bool isTrustedFor(const BlockFile& other) const; // it belongs to us, or to the owner of the other one
  std::int64_t size() const;
  int reserve(std::int64_t size);  // makes the file that long, with room on the disc if it can; new bytes are 0
  int truncate(std::int64_t size); // cuts the file
  int sync();                      // returns when everything written is on the device

private:
  int lock(std::string_view path, bool shared = false);
  int handle_ = -1;
};

// Removes a file, and returns when that is on the device.
int removeForGood(std::string_view path);
// Gives a file another name. The file that had that name is kept under a third one; in no moment is there none,
// but where a file can only be moved.
int replaceFile(std::string_view from, std::string_view to, std::string_view backup);
// Brings the names in the file's folder to the device: a file just created is found after a crash.
int syncFolderOf(std::string_view path);

// For tests of what a crash leaves behind. The watcher is asked before every change of a file made here, with the
// number of bytes to be written (0 for other changes). When it answers fewer, or any number but 0 for other changes,
// these bytes are written and the process ends on the spot.
using ChangeWatcher = std::size_t (*)(std::size_t bytes);
void watchChanges(ChangeWatcher watcher);
