// pastedrows.h
//
// Tables with empty lines in them, in a script or pasted, from a spreadsheet or a text with other line ends:
//
//     Hs (Include)? /)/ 1.5  5  0.3
//                                        this is not Return, which would close the table and lose the rest
//                       2.5  6  0.7
//                       )

#pragma once

#include "environment/items/item.h"
#include "platform/process.h"

#include <cstddef>
#include <functional>
#include <string_view>

// The lines that come after the one that runs. Whoever types Return, or a program that sends an empty line, waits for the
// prompt instead: then there are none.
class GlTtyLinesAhead {
public:
  // Shows them one after the other, as long as the visitor wants more. None is taken.
  using Visitor = std::function<bool(const InputLine&)>;
  using Show = std::function<void(const Visitor&)>;
  explicit GlTtyLinesAhead(Show show) : show_(std::move(show)) {}

  // Asked once for each line, in order: it is empty, the item is an open table, and the lines ahead go on with it.
  bool separatesRows(GlItem& item, std::string_view line);

  // The line that runs had come before the last one ran: nobody has seen what that said.
  bool cameEarlier = false;

private:
  void look(GlItem& item);

  Show show_;
  std::size_t known_ = 0; // for so many lines the answer holds
  bool goOn_ = false;
};

// Those that wait at standard input.
void GlTtyShowWaiting(const GlTtyLinesAhead::Visitor& wantsMore);
