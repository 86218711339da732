// commandfile.h
//
// The command file, device 8: the picture orders themselves, to be given to another driver later.
//
// The file is a row of binary records (support/utilities/files.h), each of 280 words of 4 bytes. The first one holds
// "PROZ", the others the orders: the order word, then its data. An order may begin in one record and end in the next; a
// zero word after the last order of the file ends it. Points lose their z: they have 1024 added to their order word, and
// two data words.
//
// Options: text 1 name of the file, asked for when there is none; integer 3 = 1 keeps z.

#pragma once

#include "graphics/kernel/driver.h"

#include <array>
#include <string>

class CommandFile : public Driver {
public:
  int order(const graphics::Order& order) override;
  void control(ControlOrder& order) override;
  void release() override;

private:
  void put(Word word);
  void writeRecord();

  static constexpr int unit = 8;
  std::array<Word, 280> record_{};
  std::size_t used_ = 0;
  bool isOpen_ = false;
  bool flat_ = true; // without z
  int status_ = 0;   // for the order 'C'
  int error_ = 0;    // the first write that failed
  std::string name_;
};
