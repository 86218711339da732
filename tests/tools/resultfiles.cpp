/*
 * Builds lists of result records in memory and writes them out as text or as binary files. The
 * builders start from one body and its surroundings, then append waves, motions, forces and
 * matrices. Results name their wave by its reference and their body by its number, so these must
 * agree across the records of a list. The writers put out the words as they stand and do not
 * compare the count in the first one with the length of the vector.
 */
#include "tools/resultfiles.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <fstream>

namespace {

// A longer text stays whole: min() keeps the unsigned difference from wrapping round to a huge
// count.
std::string padded(const std::string& text, std::size_t width) {
  return text + std::string(width - std::min(width, text.size()), ' ');
}

ResultRecords body() {
  ResultRecords records{{"WGLOBDEF", {5, 9.81f, 1025, 0, 0}}, {"WBODCON", {7, 1, 1, 1, 1, 1, 5}}, {"WBODY", {}}};
  // The new words are zeros, so only the count, the number of the body and its length are set.
  records[2].words.resize(32);
  records[2].words[0] = 32;
  records[2].words[1] = 1;
  records[2].words[2] = 100;
  return records;
}

} // namespace

ResultRecord waveRecord(int reference, int heading, double radians, int frequencyNumber, double frequency) {
  return {"WDRESREF",
          {10, static_cast<float>(reference), 1, 2, 1, static_cast<float>(heading), static_cast<float>(radians), 2,
           static_cast<float>(frequencyNumber), static_cast<float>(frequency)}};
}

// Takes degrees, unlike waveRecord(), and stores radians: 90 becomes 1.5708.
ResultRecord pairOfWaves(float number, float degrees1, float degrees2, float frequency1, float frequency2) {
  const float radians = 3.1415927f / 180;
  return {"WDRESREF",
          {14, number, 2, 2, 1, 1, degrees1 * radians, 2, degrees2 * radians, 2, 1, frequency1, 2, frequency2}};
}

ResultRecord matrixRecord(int number, int first, int second, int reference, int code,
                          const std::vector<MatrixElement>& elements) {
  // Braces give a vector with the single word 42, not 42 words. The resize below then adds 36
  // zeros behind the six words of the head.
  std::vector<float> words{42};
  for (int word : {number, first, second, reference, code}) words.push_back(static_cast<float>(word));
  words.resize(42);
  // The elements lie column by column. 35 goes to 6 + 4 * 6 + 3 - 1 = 32. Both digits must be from
  // 1 to 6, or the value lands on another word or outside the record.
  for (auto [element, value] : elements)
    words[static_cast<std::size_t>(6 + (element % 10 - 1) * 6 + element / 10 - 1)] = value;
  return {"W1MATRIX", words};
}

ResultRecords analysedShip() {
  ResultRecords records = body();
  const double beam = 1.5707963;
  for (const ResultRecord& each : {waveRecord(1, 1, beam, 1, 1.0), waveRecord(2, 1, beam, 2, 0.5),
                                   waveRecord(3, 2, 0, 1, 1.0), waveRecord(4, 2, 0, 2, 0.5)})
    records.push_back(each);
  // Real and imaginary parts in the order of the waves above, since motion i refers to wave i + 1.
  // They fill the third of six pairs.
  const std::array<std::array<float, 2>, 4> heave{{{0.3f, 0.4f}, {0.6f, -0.8f}, {-0.5f, 0}, {0, 1.2f}}};
  for (std::size_t i = 0; i < heave.size(); i++)
    records.push_back(
        {"W1MOTION", {16, 1, static_cast<float>(i + 1), 1, 0, 0, 0, 0, heave[i][0], heave[i][1], 0, 0, 0, 0, 0, 0}});
  return records;
}

ResultRecords twoBodies() {
  ResultRecords records = analysedShip();
  ResultRecords barge;
  // Works on copies, so the first body keeps its values. The new records wait in barge, because
  // adding to records here would invalidate the iterators of this loop.
  for (ResultRecord record : records) {
    // The waves serve both bodies and are not doubled. WBODCON is left out too, as the second body
    // gets its own below, with speed 0.
    if (record.group != "W1MOTION" && record.group != "WBODY") continue;
    record.words[1] = 2;
    if (record.group == "WBODY") record.words[2] = 50;
    if (record.group == "W1MOTION")
      for (std::size_t word = 4; word < record.words.size(); word++) record.words[word] /= 2;
    barge.push_back(record);
  }
  records.insert(records.end(), barge.begin(), barge.end());
  records.push_back({"WBODCON", {7, 2, 2, 1, 1, 1, 0}});
  records.push_back({"TDBODNAM", {-4, 41, 2, 1}}); // its table: the program does not know it by itself
  records.push_back({"TDBODNAM", {4, 1, 116, 172}, {"Hull", "The ship"}});
  records.push_back({"TDBODNAM", {4, 2, 116, 172}, {"Barge", "Beside it"}});
  int number = 0;
  for (int first : {1, 2})
    for (int second : {1, 2}) {
      // The number also makes the value: bodies 2 and 1 get matrix 3 with 30, so that the two
      // couplings can be told apart.
      number++;
      records.push_back(matrixRecord(number, first, second, 1, 12, {{33, 10.0f * static_cast<float>(number)}}));
    }
  return records;
}

void writeTob(const std::string& path, const ResultRecords& records, int width, FileEnd end) {
  std::ofstream file(path, std::ios::binary);
  std::string text;
  const auto card = [&](const std::string& name, const float* words, std::size_t count) {
    std::array<char, 32> field{};
    text += padded(name, 8);
    for (std::size_t i = 0; i < count; i++) {
      // The precision follows from the width: 8 decimals in 16 columns, 16 in 24. -1.02500000E+03
      // takes 15 columns, so even negative numbers keep a blank between them.
      std::snprintf(field.data(), field.size(), "%*.*E", width, width - 8, static_cast<double>(words[i]));
      text += field.data();
    }
    text += '\n';
  };
  const std::array<float, 4> last{4, 0, 0, 0};
  if (width == 24) text += "FORMAT24       2.00           24.16\n";
  for (const ResultRecord& record : records) {
    const std::vector<float>& words = record.words;
    // Four words to a line, the name on the first only: 7 words give lines of 4 and 3. A record
    // without words gets no line with its name.
    for (std::size_t at = 0; at < words.size(); at += 4)
      card(at == 0 ? record.group : "", &words[at], std::min<std::size_t>(4, words.size() - at));
    for (const std::string& line : record.lines)
      text += (record.group == "TEXT" || record.group == "DATE" ? "" : padded("", 8)) + line + "\n";
    // Keeps the text of a large analysis from piling up in memory.
    if (text.size() > 1 << 20) {
      file << text;
      text.clear();
    }
  }
  if (end == FileEnd::complete) card("IEND", last.data(), 4);
  file << text;
}

void writeToj(const std::string& path, const ResultRecords& records) {
  std::ofstream file(path, std::ios::binary);
  // The length in bytes stands before and after the data, without counting these marks, as in
  // Fortran's unformatted sequential files. It has the byte order of the machine.
  const auto record = [&](const std::string& bytes) {
    const auto length = static_cast<std::uint32_t>(bytes.size());
    const std::string mark(reinterpret_cast<const char*>(&length), sizeof length);
    file << mark << bytes << mark;
  };
  const auto bytesOf = [](const float* words, std::size_t count) {
    return std::string(reinterpret_cast<const char*>(words), count * sizeof(float));
  };
  // Cuts or fills its own copy of the words to four, so this record has 8 + 16 = 24 bytes.
  const auto first = [&](const std::string& name, std::vector<float> words) {
    words.resize(4);
    record(padded(name, 8) + bytesOf(words.data(), 4));
  };
  constexpr std::size_t size = 1024;
  first("IRECSIZE", {4, static_cast<float>(size)});
  for (const ResultRecord& each : records) {
    first(each.group, each.words);
    // The words from the fifth on: 7 words leave a record of 12 bytes, four or fewer leave none.
    for (std::size_t at = 4; at < each.words.size(); at += size)
      record(bytesOf(&each.words[at], std::min(size, each.words.size() - at)));
    for (const std::string& line : each.lines) record(line);
  }
  first("IEND", {4});
}

ResultRecords largeAnalysis(int sections, int speeds) {
  constexpr int headings = 36;
  // speeds must be from 1 to 200. A remainder is dropped: 3 speeds get 66 frequencies each.
  const int frequencies = 200 / speeds;
  ResultRecords records = body();
  std::erase_if(records, [](const ResultRecord& record) { return record.group == "WBODCON"; });
  const auto add = [&](const std::string& group, std::vector<float> start, float size) {
    start.resize(static_cast<std::size_t>(start[0]));
    // Fills the last twelve words. With 16 words i starts at 4, so it does not divide by zero.
    for (std::size_t i = start.size() - 12; i < start.size(); i++) start[i] = size / static_cast<float>(i);
    records.push_back({group, start});
  };
  for (int speed = 1; speed <= speeds; speed++) {
    const auto body = static_cast<float>(speed); // the reference of its results
    records.push_back({"WBODCON", {7, body, 1, 1, 1, 1, body}});
    // The frequency runs fastest: with 200 of them, i = 201 is 10 degrees and 0.04 rad/s,
    // reference 202.
    for (int i = 0; i < headings * frequencies; i++) {
      const int heading = i / frequencies, frequency = i % frequencies;
      const double radians = heading * 3.14159265358979 / 18, value = 0.02 * (frequency + 1);
      const auto reference = static_cast<float>(i + 1);
      // All speeds use the same waves, so these are written once.
      if (speed == 1) records.push_back(waveRecord(i + 1, heading + 1, radians, frequency + 1, value));
      const auto size = static_cast<float>(std::cos(radians) / (1 + value * value));
      add("W1MOTION", {16, body, reference, 1}, size);
      add("W1EXFORC", {16, body, reference, 1}, 1e6f * size);
      for (int section = 1; section <= sections; section++)
        add("W1SFORCE", {17, body, static_cast<float>(section), reference, 1}, 1e5f * size);
    }
  }
  for (int section = 1; section <= sections; section++)
    records.push_back({"WSECTION", {5, 1, static_cast<float>(section), 0, static_cast<float>(section)}});
  return records;
}
