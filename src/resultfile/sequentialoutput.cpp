/*
 * Writes result records as lines of text or as binary records framed by their length. open comes
 * first, then PRES73 for each record, then close, which adds the IEND card that tells a reader
 * that nothing was cut off. A record goes out as a card with its name and first words, followed by
 * text lines, further cards or long binary records, depending on the type of its data group. The
 * writing methods report nothing themselves; PRES73 asks the file for an error once, at its end.
 */
#include "resultfile/sequentialoutput.h"

#include "base/numbers.h"
#include "base/text.h"
#include "resultfile/datagroups.h"
#include "support/utilities/files.h"

#include <algorithm>
#include <cstring>

namespace {

constexpr std::size_t nameWidth = 8;
constexpr std::size_t wordsOfCard = 4;
constexpr std::size_t recordSize = 1024;
constexpr std::size_t lineWidth = 72;

// The words go out as they lie in memory, in the byte order of the machine.
std::string bytesOf(std::span<const float> words) {
  return {reinterpret_cast<const char*>(words.data()), words.size_bytes()};
}

} // namespace

int SequentialOutput::open(std::string_view path, Form form) {
  form_ = form;
  // Must come before the file is created, which would otherwise take the place of the earlier one.
  UTRENM(path, std::string(path) + ".bak");
  if (int error = file_.open(path, OpenMode::create)) return error;
  // Tells the reader the size of the long records. Text needs no such card, as its words always
  // come in cards.
  if (form_ == Form::binary) card("IRECSIZE", Record{4.0f, static_cast<float>(recordSize), 0.0f, 0.0f});
  return 0;
}

int SequentialOutput::close() {
  if (!file_.isOpen()) return 0;
  card("IEND", Record{4.0f, 0.0f, 0.0f, 0.0f});
  return file_.close();
}

int SequentialOutput::PRES73(std::string_view group, std::span<const float> record) {
  DataGroupType type = FDGI73(group);
  // The reader decides by the same rule whether word 1 is in the file; both must change together.
  bool counted = type.kind < 2 || (type.kind == results::textKind && type.references > 0);
  // An empty record has no word 1 to leave out, and subspan(1) on it would be undefined.
  std::span<const float> words = record.subspan(counted || record.empty() ? 0 : 1);
  card(group, words.first(std::min(wordsOfCard, words.size())));
  words = words.subspan(std::min(wordsOfCard, words.size()));
  if (type.kind == results::textKind) {
    // The text begins behind the words on the card: at word 5 if word 1 is among them, at word 6
    // if it was left out.
    texts(record, counted ? 5 : 6, counted);
  } else {
    // A counted record of 1500 words in binary form becomes a card with 4 words and records of
    // 1024 and 472.
    bool cards = form_ == Form::text || !counted;
    while (!words.empty()) {
      std::span<const float> next = words.first(std::min(cards ? wordsOfCard : recordSize, words.size()));
      if (cards)
        card("", next);
      else
        binary(bytesOf(next));
      words = words.subspan(next.size());
    }
  }
  if (file_.error() == 0) return 0;
  return form_ == Form::text ? results::fail("PRES73", -7316, "Error writing to formatted results file.")
                             : results::fail("PRES73", -7317, "Error writing to unformatted results file.");
}

void SequentialOutput::card(std::string_view name, std::span<const float> words) {
  if (form_ == Form::binary) {
    Record four(words.begin(), words.end());
    // A binary card has a fixed size, so missing words are filled up with zeros. A line of text
    // may simply end earlier.
    four.resize(wordsOfCard);
    return binary(fitBytes(name, nameWidth) + bytesOf(four));
  }
  std::string text = fitBytes(name, nameWidth);
  for (float word : words) text += scientificField(static_cast<double>(word), 16, 8);
  file_.write(text + "\n");
}

void SequentialOutput::texts(std::span<const float> record, std::size_t word, bool indented) {
  // Words 3 and 4 of a text with references: 100 x lines + characters of each, for two groups of lines.
  auto described = [&](std::size_t at) { return indented && record.size() > at ? wholeNumber(record[at]) : 0; };
  std::string text;
  for (int line = 0; takeText(record, word, text); line++) {
    // With 372 in word 3 and 140 in word 4, the first three lines have 72 characters and the next
    // one 40.
    int characters = line < described(2) / 100 ? described(2) % 100 : described(3) % 100;
    text = fitBytes(text, indented ? static_cast<std::size_t>(std::max(0, characters)) : lineWidth);
    if (form_ == Form::binary)
      binary(text);
    else
      file_.write(fit("", indented ? nameWidth : 0) + std::string(trimEnd(text)) + "\n");
  }
}

// The length stands before and after the bytes, so that a reader can check one against the other.
void SequentialOutput::binary(std::string_view bytes) {
  auto length = static_cast<std::uint32_t>(bytes.size());
  std::string_view mark(reinterpret_cast<const char*>(&length), sizeof length);
  file_.write(mark);
  file_.write(bytes);
  file_.write(mark);
}
