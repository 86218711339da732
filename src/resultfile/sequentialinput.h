// sequentialinput.h
//
// Reads result records one after the other, from text (.TOB) or from binary records (.TOJ); sequentialoutput.h shows
// both. A further kind of card declares a data group that the program does not know by itself:
//
//     TDBODNAM -4.00000000E+00  4.10000000E+01  1.00000000E+00  1.00000000E+00      4 words, the code of the data
//                                                                                   group, its highest references
//
// and some say how the following ones are written:
//
//     FORMAT24, FORMAT16     words of text have 24 or 16 columns, those of binary records 8 or 4 bytes
//     IRECSIZE               how many words a binary record has, from the fifth word of a result on
//
// Fields are read by their columns, whether or not there are blanks between them. An empty one is 0.
//
//     SequentialInput input;
//     if (int error = input.open("ship.TOB", SequentialInput::Form::text)) ...
//     while ((status = input.GREC73(name, record)) >= 0 && status != resultEndOfFile) ...

#pragma once

#include "platform/files.h"
#include "resultfile/resultfile.h"

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

enum SequentialStatus {
  resultEndOfFile = 7301,   // the record IEND: all results have been read
  resultFileCut = -7301,    // the file ends before that
  resultTextError = -7326,  // a .TOB file cannot be read
  resultBinaryError = -7327 // a .TOJ file cannot be read
};

class SequentialInput {
public:
  enum class Form { text, binary };

  // The file is only read. Answers an error number of the system, 0 when all went well.
  int open(std::string_view path, Form form);

  // The next record as PRES73 takes it: word 1 is the number of words. Data groups that the file declares are declared
  // on the open result file. What is not 0:
  //     resultEndOfFile                          there are no more
  //     resultNoGroup, resultUnknownGroup        a record of a data group that the open result file does not have
  //     resultCut                                a record of more than 10,000 words, which is told and left out
  //     below 0                                  an error; problem() says what the user must know
  int GREC73(std::string& name, Record& record);

  const std::string& problem() const { return problem_; } // "Line 12: ..."

private:
  static constexpr std::size_t wordsOfCard = 4;
  struct Card {
    std::array<char, 8> name{}; // blanks for one that goes on with a record
    std::array<float, wordsOfCard> words{};
    bool blank = false; // an empty line
    std::string_view text() const;
    bool continues() const { return text().empty(); }
  };

  // Each answers 0, resultFileCut or an error.
  int nextCard(Card& card);
  int nextText(std::size_t characters, bool indented, std::string& text);
  int nextWords(std::size_t count, Record& record);
  int nextWhole(std::size_t count, Record& record);

  int declare(const Card& card);
  int readFormat(const Card& card, bool& isFormat);
  int readCounted(std::size_t length, Record& record);
  int readOpenEnded(Record& record);
  int readTexts(const Card& card, bool withReference, Record& record);

  // The bytes of the file, a block at a time.
  bool fill(std::size_t bytes);
  int nextLine(std::string_view& line);
  int nextBinary(std::string_view& bytes);
  std::string place() const; // "Line 12"
  int fail(std::string_view problem);
  int endOfBytes();

  Form form_ = Form::text;
  File file_;
  std::string block_;
  std::size_t at_ = 0;
  std::int64_t line_ = 0; // or binary record
  std::size_t width_ = 16;
  std::size_t recordSize_ = 0; // 0: the words of a result come in cards, too
  bool kept_ = false;          // a card that has been read and begins the next record
  Card card_;
  bool strayTold_ = false;
  std::string problem_;
};
