/*
 * Stores the orders of a drawing in a file, nearly word for word, instead of drawing them.
 * control() opens the file, order() passes words to put(), and full records go out through
 * writeRecord(). release() writes the last record, closes the file and reports the first error.
 */
#include "graphics/drivers/neutral/commandfile.h"

#include "graphics/kernel/plotfiles.h"
#include "platform/process.h"
#include "support/messages/messages.h"
#include "support/utilities/files.h"

#include <bit>

void CommandFile::control(ControlOrder& order) {
  switch (order.letter()) {
  case '@': {
    constexpr int cannotOpen = 133;
    constexpr int longestName = 255;
    order.words[6] = 9;
    flat_ = order.words[9].integer() != 1;
    name_ = ZPGOPT().texts[0];
    if (name_.empty()) {
      writeStandardOutput("Name of file where ZORP-F commands are to be stored:\n");
      name_ = ZpReadLine(0, longestName).value_or("");
    }
    isOpen_ = !name_.empty() && UTOPEN(unit, name_, "UNKNOWN", "UNFORMATTED") == 0;
    if (isOpen_) {
      // Becomes the first word of the record, which writeRecord() copies into those that follow.
      put(std::bit_cast<std::int32_t>(std::array{'P', 'R', 'O', 'Z'}));
    } else {
      writeStandardOutput("Error when opening file\n");
      status_ = cannotOpen;
    }
    break;
  }
  case 'A': {
    constexpr float reals[] = {1, 1, 1, 1, 0.0019565641f, 0.001f};
    order.answer({}, reals);
    break;
  }
  case 'C':
    // Asking for the status also clears it.
    order.words[1] = status_;
    status_ = 0;
    break;
  default: break;
  }
}

int CommandFile::order(const graphics::Order& order) {
  constexpr int withoutZ = 1024;
  if (!isOpen_) return 0;
  // In flat files such an order loses its last data word, and bit 1024 tells so: three words
  // become two.
  const bool shorten = flat_ && order.orderClass() == 5 && (order.word & withoutZ) == 0 && !order.data.empty();
  put(shorten ? order.word | withoutZ : order.word);
  for (const Word word : shorten ? order.data.first(order.data.size() - 1) : order.data) put(word);
  return 0;
}

void CommandFile::put(Word word) {
  record_[used_++] = word;
  if (used_ == record_.size()) writeRecord();
}

void CommandFile::writeRecord() {
  const int status = ::writeRecord(unit, std::as_bytes(std::span(record_)));
  if (error_ == 0) error_ = status;
  const Word mark = record_[0];
  // The other words become 0, so a later record that is not full ends in zeros.
  record_ = {mark};
  used_ = 1;
}

void CommandFile::release() {
  if (!isOpen_) return;
  isOpen_ = false;
  writeRecord();
  const int status = UTCLOS(unit);
  if (error_ == 0) error_ = status;
  if (error_ == 0) return;
  MSGPUT("Cannot write plot file:");
  MSGAPP(1, name_);
  MSGOPR(error_);
  MSGUSE(2);
}
