// recordfile.h
//
// A file of records, as the units of files.h hold it: lines of text, binary records one after the other, or records
// of one length found by their number.
//
//     text       one line, ended by a new line (a carriage return before it is dropped when reading)
//     binary     length (4 bytes, least significant first) | bytes | the same length again
//     direct     record n stands at byte (n - 1) x its length

#pragma once

#include "platform/files.h"

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Why a record could not be moved; UTIOER has the texts.
enum RecordStatus {
  recordEnd = -1,
  recordOutsideRange = 25,
  recordDamaged = 35,
  recordWriteError = 38,
  recordReadError = 39,
  recordReadOnly = 47,
  recordTooLong = 66,
  recordTooShort = 67,
  recordNoSpace = 608,
};

class RecordFile {
public:
  enum class Form { text, binary, direct };

  // recordBytes is the length of the records of a direct-access file; in the others the greatest length, 0 for any.
  RecordFile(File file, Form form, bool readOnly, std::size_t recordBytes = 0);

  int readLine(std::string& line);
  int readBinary(std::vector<std::byte>& record);

  // What follows in the file goes: the record written becomes the last one.
  int writeLine(std::string_view line);
  int writeBinary(std::span<const std::byte> record);

  int rewind();
  int backspace();
  int toEnd(); // what follows is written there, also when others write there

  int readDirect(std::int64_t record, std::span<std::byte> room);
  int writeDirect(std::int64_t record, std::span<const std::byte> bytes);

  int flush();
  int complete(); // the same, and whether anything was lost since the file was opened
  int close();

  const std::string& path() const { return file_.path(); }
  std::string place() const { return file_.place(); }

private:
  int startWriting();
  int endLastLine();
  int readLength(std::uint32_t& length);
  int writeStatus(int error) const;

  File file_;
  Form form_;
  bool readOnly_;
  std::size_t recordBytes_;
  bool atEnd_ = false;  // the last call wrote a record: nothing follows
  bool endMet_ = false; // a read met the end, which counts as a record for backspace
};
