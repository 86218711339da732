/*
 * Turns a results file, text or binary, into records, one for each call of GREC73. Bytes pass
 * through a block buffer that fill refills; nextLine or nextBinary cuts the next line or framed
 * record from it, and nextCard makes a name and four words of that. GREC73 deals with cards about
 * layout and declarations itself and chooses from the type of the data group how the rest of a
 * record is read. A card read too far waits in card_, with kept_ set, for the next call. Width and
 * record size hold from the card that sets them, so the order of the file matters.
 */
#include "resultfile/sequentialinput.h"

#include "base/numbers.h"
#include "base/output.h"
#include "base/text.h"
#include "datahandling/loglines.h"
#include "resultfile/datagroups.h"
#include "resultfile/openresults.h"
#include "support/messages/remarks.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>
#include <utility>

using namespace results;

namespace {

constexpr std::size_t nameWidth = 8;
constexpr std::size_t lineWidth = 72;
constexpr std::size_t blockSize = 1 << 20;
constexpr std::size_t longestLine = 4096; // a formatted file has 104 columns at most
constexpr auto mostWordsOfRecord = static_cast<std::size_t>(longestRecord);

// nextCard starts a name from these, so that a line shorter than eight columns leaves blanks
// behind, which text() cuts off.
constexpr std::array<char, nameWidth> blankName{' ', ' ', ' ', ' ', ' ', ' ', ' ', ' '};

// What is wrong with the number; nothing as a rule.
std::string_view readNumber(std::string_view field, float& word) {
  const char* first = field.data();
  const char* const last = first + field.size();
  while (first != last && *first == ' ') first++;
  word = 0;
  if (first == last) return {};
  const char* digits = *first == '-' ? first + 1 : first;
  // from_chars would also take inf and nan, so a digit or a point must come first. What it does
  // not read up to the trailing blanks, such as a number with a plus sign, goes on to readField.
  if (digits != last && (isDigit(*digits) || *digits == '.')) {
    const auto [end, error] = std::from_chars(first, last, word);
    if (error == std::errc() && std::all_of(end, last, [](char c) { return c == ' '; })) return {};
  }
  const std::optional<double> value = readField(field);
  if (!value) return "This is no number.";
  word = static_cast<float>(*value);
  // A double can be finite and yet lie beyond the range of float, as 1e39 does.
  return std::isfinite(word) ? "" : "This number is too large.";
}

} // namespace

std::string_view SequentialInput::Card::text() const { return trimEnd({name.data(), name.size()}); }

// Assigning a new object drops what an earlier file left behind: a kept card, a width of 24, the
// record size, the count of lines. form_ must therefore be set after it.
int SequentialInput::open(std::string_view path, Form form) {
  *this = SequentialInput();
  form_ = form;
  return file_.open(path, OpenMode::read);
}

std::string SequentialInput::place() const {
  return (form_ == Form::text ? "Line " : "Record ") + integerText(line_);
}

// An interruption outranks the problem given: fill then hands out no more bytes, which would
// otherwise be told as a damaged file.
int SequentialInput::fail(std::string_view problem) {
  problem_ = place() + ": " + std::string(GlInterrupted() ? "Reading was interrupted." : problem);
  return form_ == Form::text ? results::fail("GREC73", resultTextError, "Error reading formatted results file.")
                             : results::fail("GREC73", resultBinaryError, "Error reading unformatted results file.");
}

// Bytes also run out after an interruption. That must not become resultFileCut, because
// readOpenEnded takes this status for the regular end of a record.
int SequentialInput::endOfBytes() {
  if (GlInterrupted()) return fail("");
  logLines({"     End of result file data."});
  problem_ = "The file ends before all results were read.";
  return resultFileCut;
}

// ---- Bytes

// Whether so many bytes are there, from at_ on. None are once the user has interrupted the reading.
bool SequentialInput::fill(std::size_t bytes) {
  if (block_.size() - at_ >= bytes) return true;
  // Used bytes are dropped and the rest moves to the front, so views into block_ from earlier
  // calls no longer hold.
  block_.erase(0, GlInterrupted() ? block_.size() : at_);
  at_ = 0;
  if (GlInterrupted()) return false;
  const std::size_t kept = block_.size();
  // Makes room for a block behind the bytes kept, then shrinks to what was read: 100 kept bytes
  // give a size of 1,048,676, and if the file has only 50 more, 150 remain.
  block_.resize(std::max(bytes, kept + blockSize));
  block_.resize(kept + file_.read(block_.data() + kept, block_.size() - kept));
  return block_.size() >= bytes;
}

// The next line, without its end; it stays valid until the next call.
int SequentialInput::nextLine(std::string_view& line) {
  // The answer does not matter here: near the end of the file there are fewer bytes than the
  // longest line may have, and only none at all means the end.
  fill(longestLine);
  if (at_ == block_.size()) return endOfBytes();
  line_++;
  const char* begin = block_.data() + at_;
  // If no line end comes within 4096 bytes, this piece counts as a line and the next call goes on
  // behind it. A last line without an end is taken as it is.
  const std::size_t there = std::min(block_.size() - at_, longestLine);
  const void* found = std::memchr(begin, '\n', there);
  const std::size_t length = found ? static_cast<std::size_t>(static_cast<const char*>(found) - begin) : there;
  line = {begin, length};
  at_ += length + (found ? 1 : 0);
  if (line.ends_with('\r')) line.remove_suffix(1);
  return hasHole(line) ? fail("The line is damaged: zero bytes in place of text.") : 0;
}

// A record stands between two marks of four bytes, each giving its length. The view leaves them
// out and holds until the next read.
int SequentialInput::nextBinary(std::string_view& bytes) {
  constexpr std::size_t mark = sizeof(std::uint32_t);
  if (!fill(mark)) return at_ == block_.size() ? endOfBytes() : fail("The file is cut off.");
  line_++;
  std::uint32_t length = 0;
  std::memcpy(&length, block_.data() + at_, mark);
  const std::size_t whole = length + 2 * mark, there = block_.size() - at_;
  // A wrong length must not fill the memory.
  const auto left = [&] { return static_cast<std::size_t>(file_.size() - file_.tell()); };
  // The difference is unsigned, so it is formed only when whole is the greater one.
  if (whole > there && (whole - there > left() || !fill(whole)))
    return fail("The file is cut off, or is no results file.");
  std::uint32_t after = 0;
  // The second mark must repeat the first; otherwise the next record would be looked for in the
  // wrong place.
  std::memcpy(&after, block_.data() + at_ + mark + length, mark);
  if (after != length) return fail("The record is damaged.");
  bytes = {block_.data() + at_ + mark, length};
  at_ += length + 2 * mark;
  return 0;
}

// ---- Words

int SequentialInput::nextCard(Card& card) {
  card = {.name = blankName};
  if (form_ == Form::binary) {
    std::string_view bytes;
    if (int status = nextBinary(bytes)) return status;
    const std::size_t size = width_ == 24 ? sizeof(double) : sizeof(float);
    // A card has 8 + 4 x 4 = 24 bytes, or 8 + 4 x 8 = 40 once the width is 24.
    if (bytes.size() != nameWidth + wordsOfCard * size) return fail("The record is none of a results file.");
    std::memcpy(card.name.data(), bytes.data(), nameWidth);
    for (std::size_t i = 0; i < wordsOfCard; i++) {
      const char* word = bytes.data() + nameWidth + i * size;
      double longer = 0;
      if (width_ == 24)
        std::memcpy(&longer, word, sizeof longer), card.words[i] = static_cast<float>(longer);
      else
        std::memcpy(&card.words[i], word, sizeof(float));
    }
    return 0;
  }
  std::string_view line;
  if (int status = nextLine(line)) return status;
  card.blank = StrIsBlank(line);
  std::memcpy(card.name.data(), line.data(), std::min(nameWidth, line.size()));
  // With 16 columns the words start at offsets 8, 24, 40 and 56, with 24 columns at 8, 32, 56 and
  // 80. Words beyond the end of a short line stay 0.
  for (std::size_t i = 0, column = nameWidth; i < wordsOfCard && column < line.size(); i++, column += width_)
    // FORMAT24 may stand in the columns that it announces; its name is all that counts.
    if (const std::string_view wrong = readNumber(line.substr(column, width_), card.words[i]);
        !wrong.empty() && !card.text().starts_with("FORMAT"))
      return fail(wrong);
  return 0;
}

// The next words of a result whose number of words is known.
int SequentialInput::nextWords(std::size_t count, Record& record) {
  // count leaves out the words that record already holds, such as the four of the first card.
  const std::size_t whole = record.size() + count;
  record.reserve(whole + wordsOfCard);
  while (record.size() < whole) {
    const std::size_t missing = whole - record.size();
    // With a record size of 1024, 2500 missing words come as records of 1024, 1024 and 452.
    if (form_ == Form::binary && recordSize_ > 0) {
      std::string_view bytes;
      if (int status = nextBinary(bytes)) return status;
      const std::size_t words = std::min(recordSize_, missing);
      // Even with a width of 24 the words may be floats; the size of the record tells which they
      // are.
      const bool longer = bytes.size() == words * sizeof(double) && width_ == 24;
      if (!longer && bytes.size() != words * sizeof(float))
        return fail("The record has not as many words as it says.");
      const std::size_t from = record.size();
      record.resize(from + words);
      if (!longer) std::memcpy(record.data() + from, bytes.data(), bytes.size());
      for (std::size_t i = 0; longer && i < words; i++) {
        double word = 0;
        std::memcpy(&word, bytes.data() + i * sizeof word, sizeof word);
        record[from + i] = static_cast<float>(word);
      }
      continue;
    }
    Card card;
    if (int status = nextCard(card)) return status;
    // A name before all words are there begins another record. In text that is an error; in binary
    // records the card is kept for the next call of GREC73 and this record stays shorter.
    if (!card.continues()) {
      if (form_ == Form::text) return fail("The record before this line has not as many words as it says.");
      kept_ = true;
      card_ = card;
      return 0;
    }
    // The last card may have more fields than there are words missing; the surplus is not taken.
    record.insert(record.end(), card.words.begin(), card.words.begin() + std::min(missing, wordsOfCard));
  }
  return 0;
}

// The same where a file of binary records has them all in one.
int SequentialInput::nextWhole(std::size_t count, Record& record) {
  if (form_ == Form::text) return nextWords(count, record);
  std::string_view bytes;
  if (int status = nextBinary(bytes)) return status;
  // Here the words must be floats, whatever the width, and exactly as many as asked for.
  if (bytes.size() != count * sizeof(float)) return fail("The record has not as many words as it says.");
  record.resize(record.size() + count);
  std::memcpy(record.data() + record.size() - count, bytes.data(), bytes.size());
  return 0;
}

int SequentialInput::nextText(std::size_t characters, bool indented, std::string& text) {
  std::string_view line;
  if (form_ == Form::binary) {
    if (int status = nextBinary(line)) return status;
  } else {
    if (int status = nextLine(line)) return status;
    // In text, lines of a group with references stand behind eight columns left free for the name;
    // binary records have no such columns.
    if (indented) line.remove_prefix(std::min(nameWidth, line.size()));
  }
  text = fitBytes(line, characters);
  return 0;
}

// ---- Records

// The words until the next card with a name.
int SequentialInput::readOpenEnded(Record& record) {
  bool tooLong = false;
  for (;;) {
    int status = nextCard(card_);
    // The end of the file ends the record, too. kept_ stays false, so the next call of GREC73
    // meets the end again and reports it.
    if (status == resultFileCut) break;
    if (status != 0) return status;
    kept_ = !card_.continues();
    if (kept_) break;
    // Once the record is too long, its cards are still read but no longer stored, so that the next
    // record is found.
    tooLong = tooLong || record.size() + wordsOfCard > mostWordsOfRecord;
    if (!tooLong) record.insert(record.end(), card_.words.begin(), card_.words.end());
  }
  // Replaces the count that GREC73 put in front, or that stood on the card, by the words now held.
  record[0] = static_cast<float>(record.size());
  return tooLong ? resultCut : 0;
}

int SequentialInput::readCounted(std::size_t length, Record& record) {
  // length includes the four words of the card: 3 drops the last of them, 0 leaves the record
  // empty.
  record.resize(std::min(length, wordsOfCard));
  if (length <= wordsOfCard) return 0;
  if (length <= mostWordsOfRecord) return nextWords(length - wordsOfCard, record);
  // Where the words come in cards, the next name shows where a record that is too long ends.
  if (form_ == Form::text || recordSize_ == 0) {
    if (int status = readOpenEnded(record); status < 0) return status;
    return resultCut;
  }
  std::string_view bytes;
  // Elsewhere the records are counted off: 12,000 words leave 11,996 after the card, which are 12
  // records of 1024. recordSize_ is above 0 here, or the loop would not end.
  for (std::size_t left = length - wordsOfCard; left > 0; left -= std::min(left, recordSize_))
    if (int status = nextBinary(bytes)) return status;
  return resultCut;
}

int SequentialInput::readTexts(const Card& card, bool withReference, Record& record) {
  struct Group {
    int lines = 0;
    int characters = 0;
  };
  std::array<Group, 2> groups;
  if (withReference) {
    for (std::size_t i = 0; i < groups.size(); i++) {
      // Lines and characters share one word: 372 means 3 lines of 72 characters. Negative words
      // count as 0, that is, no lines.
      const int described = std::max(0, wholeNumber(card.words[2 + i]));
      groups[i] = {described / 100, described % 100};
    }
  } else {
    groups[0] = {std::max(0, wholeNumber(card.words[2])), static_cast<int>(lineWidth)};
  }
  bool tooLong = false;
  std::string text;
  for (const Group& group : groups) {
    for (int i = 0; i < group.lines; i++) {
      if (int status = nextText(static_cast<std::size_t>(group.characters), withReference, text)) return status;
      // Lines are read to the last even when there is no more room, so that reading goes on at the
      // next card.
      tooLong = tooLong || record.size() + lineWidth > mostWordsOfRecord;
      if (!tooLong) putText(record, text);
    }
  }
  record[0] = static_cast<float>(record.size());
  return tooLong ? resultCut : 0;
}

// A data group whose table the file announces: minus the number of words, the code, the highest references.
int SequentialInput::declare(const Card& card) {
  // The limit keeps a damaged count from asking for more words than a record may have.
  const int length = std::max(-longestRecord, wholeNumber(card.words[0]));
  int code = -length - 1; // the short form
  // From four words on the code is the second word: -4 and 41 give 41. Shorter ones carry it in
  // the count itself, so -3 gives 2.
  if (length <= -static_cast<int>(wordsOfCard)) code = wholeNumber(card.words[1]);
  Record rest;
  // Words beyond the card, two for a count of -6, are read only to get past them.
  const int further = -length - static_cast<int>(wordsOfCard);
  if (further > 0)
    if (int status = nextWhole(static_cast<std::size_t>(further), rest)) return status;
  const int status = code < 0 ? -1 : PTAB73(card.text(), code % 100);
  return status < 0 ? fail("The data group cannot be declared.") : 0;
}

// FORMAT16, FORMAT24, or FORMAT with a number of columns.
int SequentialInput::readFormat(const Card& card, bool& isFormat) {
  const std::string_view name = card.text();
  // Clamped first, because converting a float that does not fit into an int is undefined.
  const int selector = static_cast<int>(std::clamp(card.words[1], 0.0f, 99.0f));
  isFormat = true;
  if (name == "FORMAT16" || name == "FORMAT24") {
    width_ = name == "FORMAT16" ? 16 : 24;
    return 0;
  }
  // Any other second word makes this the record of a data group whose name begins with FORMAT;
  // GREC73 then goes on with it as such.
  isFormat = selector <= 16 || selector == 24;
  if (!isFormat) return 0;
  width_ = static_cast<std::size_t>(std::clamp(card.words[0], 0.0f, 99.0f));
  return width_ == 16 || width_ == 24 ? 0 : fail("Numbers must have 16 or 24 columns.");
}

int SequentialInput::GREC73(std::string& name, Record& record) {
  for (;;) {
    record.clear();
    Card card = card_;
    // A kept card comes before anything new from the file; taking it clears the flag, so that it
    // is used once.
    if (!std::exchange(kept_, false))
      if (int status = nextCard(card)) return status;
    if (card.continues()) {
      // Empty lines are passed over silently, and stray cards are told only the first time in a
      // file.
      if (!card.blank && !std::exchange(strayTold_, true)) {
        logLines({"     Unsupported data type ignored."});
        remark(Severity::warning,
               place() + " belongs to no record: its first card is missing. Such lines are left out.");
      }
      continue;
    }
    name = card.text();
    const int length = wholeNumber(card.words[0]);
    // Comes before the names are looked at: a negative first word makes a card a declaration,
    // whatever its name.
    if (length < 0) {
      if (int status = declare(card)) return status;
      continue;
    }
    if (name.starts_with("IEND")) return resultEndOfFile;
    if (name == "ENDFILE") return endOfBytes();
    if (name == "IRECSIZE") {
      recordSize_ = static_cast<std::size_t>(std::clamp(wholeNumber(card.words[1]), 0, 1 << 24));
      continue;
    }
    if (name.starts_with("FORMAT")) {
      bool isFormat = false;
      if (int status = readFormat(card, isFormat)) return status;
      if (isFormat) continue;
    }

    const DataGroupType type = FDGI73(name);
    // Three ways to find the end of a record: texts by their number of lines, kinds above 1 by the
    // next name, the others by the count in word 1.
    const bool isText = type.kind == textKind, openEnded = type.kind > 1 && !isText;
    record.assign(card.words.begin(), card.words.end());
    int status = 0;
    // These groups have no word 1 in the file. The 5 holds its place, so that the words of the
    // card become words 2 to 5; the true count follows later.
    if (openEnded || (isText && type.references == 0)) record.insert(record.begin(), 5.0f);
    if (name == "BNWALO" || name == "BEWALO1") {
      // Word 1 is missing, but follows from the numbers of waves and values.
      const double w4 = std::max(0, wholeNumber(record[3])), w5 = std::max(0, wholeNumber(record[4]));
      // Doubles keep the products from overflowing. With w4 = 3 and w5 = 10, BNWALO has 5 + 10 x 4
      // = 45 words and BEWALO1 5 + 10 x 13 + 1 = 136.
      const double words = 5 + (name == "BNWALO" ? w5 * (w4 + 1) : w5 * (3 * w4 + 4) + 1);
      record[0] = static_cast<float>(words);
      // Must come before nextWhole, which makes room for as many words as it is told.
      if (words > longestRecord) return fail("The record has more words than there is room for.");
      status = nextWhole(static_cast<std::size_t>(words) - 5, record);
    } else if (isText) {
      status = readTexts(card, type.references > 0, record);
    } else if (openEnded) {
      status = readOpenEnded(record);
    } else {
      status = readCounted(static_cast<std::size_t>(length), record);
    }
    if (status == resultCut)
      message(Severity::warning, "A record of data group $$$$$$$$ has more than $$$$$ words and is left out", name,
              longestRecord);
    // The status of the group is answered only after its record has been read whole, so a caller
    // can go on with the next one after an unknown group.
    if (status != 0) return status;
    // TEXT and DATE need no declaration.
    return isText && type.references == 0 && type.status == resultNoGroup ? 0 : type.status;
  }
}
