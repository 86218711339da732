// files.h
//
// Files as the operating system has them.
//
//     File file;
//     if (int error = file.open("RUN.LIS", OpenMode::create)) return message(..., errorText(error));
//     file.write(line);
//     file.write("\n");
//     if (int error = file.close()) ...          // a full disc may show only here
//
// Every path may be written with "/" or "\" between its directories. The case of a name is kept as typed.
// Every routine that can fail answers the system's error number, 0 when all went well; errorText (system.h) says it
// in words. Reading and writing are buffered. Nothing here reports to the user, and nothing throws.

#pragma once

#include <cstddef>
#include <cstdint>
#include <cstdio>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Some editors write it before a text.
inline constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";

// A file of commands up to this size is read whole before the first one runs: somebody may save it meanwhile. What is
// longer may be anything, and would fill the memory.
inline constexpr std::int64_t longestScript = 4 << 20;

enum class OpenMode {
  read,   // an existing file, for reading only
  update, // an existing file, for reading and writing, from its start
  append, // an existing file, for reading and writing, from its end
  create, // a new file, for reading and writing; fails with EEXIST when there is one of this name
  replace // a new file, for reading and writing; one of this name is emptied first
};

class File {
public:
  // A file that is open already is closed first. A directory cannot be opened (EISDIR).
  int open(std::string_view path, OpenMode mode);

  // A file without a name, gone when it is closed or when the program dies: in the folder, or in the first one of
  // scratchFolders() that takes it.
  int openScratch(std::string_view folder = {});

  // Writes what is still buffered. Fails also when an earlier write did: then the file lacks something. Closing a
  // file that is not open is no error.
  int close();

  bool isOpen() const { return handle_ != nullptr; }
  const std::string& path() const { return path_; } // as opened; empty for a scratch file
  std::string place() const;                        // where it lies now

  // Reads up to `size` bytes and answers how many there were; fewer at the end of the file or after an error.
  std::size_t read(void* to, std::size_t size);

  // The next line without its line end ("\n" or "\r\n"); nothing at the end of the file. A last line without a line
  // end counts. A line longer than `longest` comes in several pieces: nothing that a file holds can fill the memory.
  // A byte order mark at the start of the file is passed over.
  std::optional<std::string> readLine(std::size_t longest = 1 << 20);

  // False when not everything could be written; error() then says why.
  bool write(const void* from, std::size_t size);
  bool write(std::string_view text) { return write(text.data(), text.size()); }

  // Positions count bytes from 0. Reading and writing may alternate freely.
  bool seek(std::int64_t position);
  std::int64_t tell() const;
  std::int64_t size(); // with what is still buffered
  bool truncate(std::int64_t size);
  int flush();
  // What is written from now on stands at the end of the file, wherever that is when others write there, too. Up to
  // 128 KB between two flushes stand together.
  void shareEnd();
  bool endsWithLine(); // false when its last line lacks the end

  // Flushes, and answers the error of a write that failed since the file was opened: the file lacks something. A network
  // drive is asked, too. 0: nothing.
  int deliver();
  // Back to the end that the file had when it lacked nothing: it lacks nothing again. Works on a full disc, too.
  bool takeBack(std::int64_t size);

  int error() const { return error_; } // of the last call that failed, until the next open

private:
  struct Closer {
    std::unique_ptr<char[]> buffer; // for shareEnd
    void operator()(std::FILE* file) const { std::fclose(file); }
  };
  enum class Last { none, read, write };
  bool turn(Last to);

  std::unique_ptr<std::FILE, Closer> handle_;
  std::string path_;
  Last last_ = Last::none;
  int error_ = 0;
  int lost_ = 0; // the error of a write that failed
};

// The path with every "\" as "/", and without what would end it too soon.
std::string nativePath(std::string_view path);

bool fileExists(std::string_view path);  // anything of this name, also a directory
bool isDirectory(std::string_view path); // an empty path is none
bool isPlainFile(std::string_view path); // neither a directory nor a device or pipe
bool isLink(std::string_view path);      // a name for another file, which the other routines speak of

// True when the path may be used as the letters ask: "r" and "x" (any case) for reading, "w" for writing, no letter
// for existence.
bool PathAccess(std::string_view path, std::string_view letters);

// A full network drive takes what is written, and tells only when a descriptor is closed that it was lost: 0, or why.
// The descriptor stays open.
int closeCopy(int descriptor);

// Moves a file to a new name in one step; a file of the new name is replaced. A Windows share needs three steps.
int renameFile(std::string_view from, std::string_view to);
// The same, but EEXIST when there is one of the new name.
int renameToFreeName(std::string_view from, std::string_view to);
inline constexpr int mostAttempts = 100; // at a name that other programs take as well
int removeFile(std::string_view path);
bool isOnWindowsShare(std::string_view path); // also of a file that is not there

// One path for one file, however it is reached: two names mean the same file when these are equal. Works for files
// that do not exist yet.
std::string absolutePath(std::string_view path);

// Where an open file lies now, also when it was moved since; empty where the system does not tell.
std::string placeOfOpenFile(int descriptor);

// The same for one file under all its names, and for no two that exist at a time; empty when there is none.
std::string fileIdentity(std::string_view path);

// The names in a folder, without "." and "..", in no order; empty when it cannot be read.
std::vector<std::string> folderContents(std::string_view folder);

std::string PathCurrentDir(); // without a "/" at its end; empty when it cannot be had

// ---- Scratch files

// The folders that are tried for them, in this order: that of the environment variable TMPDIR, /tmp, and the folder of
// the user's files. Without a "/" at their ends.
std::vector<std::string> scratchFolders();
inline std::string temporaryFolder() { return scratchFolders().front(); }
void setFolderOfFiles(std::string_view folder);

// Makes a scratch file in the first folder that takes it, and answers its descriptor; -1 when none does, and errno says
// why the first one does not.
int makeScratchFile(const std::vector<std::string>& folders = scratchFolders());
const std::string& usedScratchFolder(); // for the last one
