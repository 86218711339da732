/*
 * Moves lines, binary records and numbered records through one File and turns its errors into
 * record statuses. For sequential files the position in the file is the current record, and two
 * flags add to it: atEnd_ lets one write follow another without a new cut, and endMet_ tells
 * backspace that the last step met the end. Sequential reads, rewind and backspace clear atEnd_,
 * so the next write first cuts off what follows. Direct access seeks for itself at each call and
 * leaves the flags alone.
 */
#include "support/utilities/recordfile.h"

#include <algorithm>
#include <array>
#include <cerrno>
#include <limits>
#include <utility>

namespace {

// Signed like the file positions, so that the differences below can become negative instead of
// wrapping round.
constexpr std::int64_t lengthBytes = 4;

std::array<std::byte, lengthBytes> lengthMark(std::size_t length) {
  std::array<std::byte, lengthBytes> mark;
  // Lowest byte first: a length of 300 is stored as 44, 1, 0, 0.
  for (std::size_t i = 0; i < mark.size(); ++i) mark[i] = static_cast<std::byte>(length >> (8 * i));
  return mark;
}

} // namespace

RecordFile::RecordFile(File file, Form form, bool readOnly, std::size_t recordBytes)
    : file_(std::move(file)), form_(form), readOnly_(readOnly), recordBytes_(recordBytes) {}

// A full disc or quota gets its own status, 608. Other errors become 38, also those from a seek or
// a cut.
int RecordFile::writeStatus(int error) const {
  if (error == 0) return 0;
  return error == ENOSPC || error == EDQUOT ? recordNoSpace : recordWriteError;
}

// ---- Lines

int RecordFile::readLine(std::string& line) {
  line.clear();
  atEnd_ = false;
  const std::int64_t before = file_.tell();
  if (std::optional<std::string> next = file_.readLine()) {
    line = std::move(*next);
    return 0;
  }
  // No line came back although bytes were left at the start of the call, so this is a failure and
  // not the end.
  if (before < file_.size()) return recordReadError;
  endMet_ = true;
  return recordEnd;
}

int RecordFile::startWriting() {
  // Comes before the cut, so that a file open for reading alone is not shortened.
  if (readOnly_) return recordReadOnly;
  endMet_ = false;
  if (atEnd_) return 0;
  const std::int64_t here = file_.tell();
  if (here < file_.size() && !file_.truncate(here)) return writeStatus(file_.error());
  if (!file_.seek(here)) return writeStatus(file_.error());
  // Set last: when the cut or the seek fails, the next write goes through both again.
  atEnd_ = true;
  return 0;
}

// Before the first of several writes: the last line of the file may lack its end.
int RecordFile::endLastLine() { return file_.endsWithLine() || file_.write("\n") ? 0 : writeStatus(file_.error()); }

int RecordFile::writeLine(std::string_view line) {
  if (recordBytes_ != 0 && line.size() > recordBytes_) return recordTooLong;
  // Must be read before startWriting, which sets atEnd_.
  const bool first = !atEnd_;
  if (const int status = startWriting(); status != 0) return status;
  if (first)
    if (const int status = endLastLine(); status != 0) return status;
  return file_.write(line) && file_.write("\n") ? 0 : writeStatus(file_.error());
}

// ---- Binary records

int RecordFile::readLength(std::uint32_t& length) {
  std::array<std::byte, lengthBytes> mark{};
  if (file_.read(mark.data(), mark.size()) != mark.size()) return recordDamaged;
  length = 0;
  // The reverse of lengthMark.
  for (std::size_t i = 0; i < mark.size(); ++i) length |= std::to_integer<std::uint32_t>(mark[i]) << (8 * i);
  return 0;
}

int RecordFile::readBinary(std::vector<std::byte>& record) {
  record.clear();
  atEnd_ = false;
  const std::int64_t start = file_.tell();
  const std::int64_t left = file_.size() - start;
  if (left <= 0) {
    endMet_ = true;
    return recordEnd;
  }
  std::uint32_t length = 0;
  std::uint32_t again = 0;
  int status = readLength(length);
  // Checked before resize, so that a damaged length does not claim memory for it. With 20 bytes
  // left a record can hold 12. With fewer than 8 left the right side is negative, and even length
  // 0 counts as damaged.
  if (status == 0 && length > left - 2 * lengthBytes) status = recordDamaged;
  if (status == 0) {
    record.resize(length);
    if (file_.read(record.data(), length) != length) status = recordReadError;
  }
  if (status == 0) status = readLength(again);
  if (status == 0 && again != length) status = recordDamaged;
  if (status != 0) {
    record.clear();
    // A failed read does not move on: the next one starts at the same record.
    file_.seek(start);
  }
  return status;
}

int RecordFile::writeBinary(std::span<const std::byte> record) {
  // Without a limit of its own a record may have as many bytes as a signed 4-byte number can
  // express.
  const std::size_t longest = recordBytes_ != 0 ? recordBytes_ : std::numeric_limits<std::int32_t>::max();
  if (record.size() > longest) return recordTooLong;
  if (const int status = startWriting(); status != 0) return status;
  const auto mark = lengthMark(record.size());
  // The same length goes behind the bytes, too, because backspace finds the start of the record
  // from there. Writing stops at the first part that fails.
  const bool done = file_.write(mark.data(), mark.size()) && file_.write(record.data(), record.size()) &&
                    file_.write(mark.data(), mark.size());
  return done ? 0 : writeStatus(file_.error());
}

// ---- Moving about

int RecordFile::rewind() {
  atEnd_ = endMet_ = false;
  return file_.seek(0) ? 0 : writeStatus(file_.error());
}

int RecordFile::backspace() {
  atEnd_ = false;
  const std::int64_t here = file_.tell();
  // The exchange clears the flag in any case. When the end was met, the position is already behind
  // the last record and stays there.
  if (std::exchange(endMet_, false) || here == 0) return 0;
  if (form_ == Form::binary) {
    std::uint32_t length = 0;
    if (here < 2 * lengthBytes) return recordDamaged;
    file_.seek(here - lengthBytes);
    int status = readLength(length);
    // A record of 12 bytes that starts at 0 ends at 20: the length is read at 16, 12 is not above
    // 20 - 8, and the position becomes 20 - 8 - 12 = 0. After damage it returns to where it was.
    if (status == 0 && length > here - 2 * lengthBytes) status = recordDamaged;
    file_.seek(status == 0 ? here - 2 * lengthBytes - length : here);
    return status;
  }
  // The line before begins behind the last line end but one. Blocks are read backwards until it is found.
  std::int64_t end = here - 1; // the line's own end, or the last character of a line without one
  std::string block;
  while (end > 0) {
    // Behind "ab\ncd\n" the position is 6 and end is 5. The block holds bytes 0 to 4, its last
    // line end is at 2, and the line before starts at 3.
    const std::int64_t start = end - std::min<std::int64_t>(end, 4096);
    block.resize(static_cast<std::size_t>(end - start));
    if (!file_.seek(start) || file_.read(block.data(), block.size()) != block.size()) return recordReadError;
    if (const std::size_t found = block.rfind('\n'); found != std::string::npos) {
      return file_.seek(start + static_cast<std::int64_t>(found) + 1) ? 0 : recordReadError;
    }
    end = start;
  }
  // No line end before this one, so it is the first line of the file.
  return file_.seek(0) ? 0 : recordReadError;
}

int RecordFile::toEnd() {
  endMet_ = false;
  // Makes startWriting skip its cut, which would otherwise remove what others have written behind
  // the position.
  atEnd_ = true;
  file_.shareEnd();
  return endLastLine();
}

// ---- Direct access

int RecordFile::readDirect(std::int64_t record, std::span<std::byte> room) {
  const auto bytes = static_cast<std::int64_t>(recordBytes_);
  // The division keeps the product below from overflowing. It needs a record length above 0, which
  // UTDAOP sees to. Record 3 of 512 bytes starts at 1024.
  if (record < 1 || record > std::numeric_limits<std::int64_t>::max() / bytes) return recordOutsideRange;
  if (room.size() > recordBytes_) return recordTooShort;
  if (!file_.seek((record - 1) * bytes)) return recordReadError;
  // A record that the file holds just in part also counts as the end when more is asked for than
  // is there.
  return file_.read(room.data(), room.size()) == room.size() ? 0 : recordEnd;
}

int RecordFile::writeDirect(std::int64_t record, std::span<const std::byte> bytes) {
  const auto size = static_cast<std::int64_t>(recordBytes_);
  if (readOnly_) return recordReadOnly;
  if (record < 1 || record > std::numeric_limits<std::int64_t>::max() / size) return recordOutsideRange;
  if (bytes.size() > recordBytes_) return recordTooLong;
  if (!file_.seek((record - 1) * size)) return recordWriteError;
  // These bytes are zero: 400 bytes in a record of 512 are followed by 112 zeros, so nothing of an
  // earlier record remains behind them.
  const std::vector<std::byte> rest(recordBytes_ - bytes.size());
  const bool done = file_.write(bytes.data(), bytes.size()) && file_.write(rest.data(), rest.size());
  return done ? 0 : writeStatus(file_.error());
}

int RecordFile::flush() { return writeStatus(file_.flush()); }

int RecordFile::complete() { return writeStatus(file_.deliver()); }

int RecordFile::close() { return writeStatus(file_.close()); }
