// sequentialoutput.h
//
// Writes result records one after the other: as text (.TOB) or as binary records (.TOJ).
//
//     W1MOTION  1.60000000E+01  1.00000000E+00  3.00000000E+00  0.00000000E+00      name, then four words of 16 columns
//               0.00000000E+00 ...                                                  the next four
//     TEXT      1.00000000E+00  0.00000000E+00  2.00000000E+00  0.00000000E+00
//     A barge of 100 m                                                              its lines
//     IEND      4.00000000E+00  0.00000000E+00  0.00000000E+00  0.00000000E+00
//
// Of model data and texts word 1, the number of words, is not in the file. The same in binary records: name and four
// words, then the others in records of up to 1024 words (of model data four, after a blank name); a line of text is a
// record of its own.

#pragma once

#include "platform/files.h"
#include "resultfile/resultfile.h"

#include <span>
#include <string>
#include <string_view>

class SequentialOutput {
public:
  enum class Form { text, binary };

  // A file of that name is kept as name.bak. Answers an error number of the system, 0 when all went well.
  int open(std::string_view path, Form form);

  // 0, or a negative status when the file cannot be written.
  int PRES73(std::string_view group, std::span<const float> record);

  // Writes the end of the results and closes the file.
  int close();

private:
  void card(std::string_view name, std::span<const float> words); // up to four words
  void texts(std::span<const float> record, std::size_t word, bool indented);
  void binary(std::string_view bytes);

  File file_;
  Form form_ = Form::text;
};
