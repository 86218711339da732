// strokefonts OUTPUT NAME=FILE...
//
// Turns files of stroke fonts into C++ tables. A file has a record for each character from the blank on: five
// columns with a number, three with the count of coordinate pairs, then the pairs, two letters each; a record may
// go on in the next lines. The table NAME gets the pairs of each character as they are. The last record, a black
// block, is left out.

#include <fstream>
#include <iostream>
#include <string>
#include <vector>

int main(int argc, char** argv) {
  if (argc < 3) return 1;
  std::ofstream out(argv[1]);
  out << "// Made by tools/strokefonts.cpp.\n"
         "//\n"
         "// The Hershey Fonts were originally created by Dr. A. V. Hershey while working at the U. S. National "
         "Bureau of\n"
         "// Standards. The format of the font data was originally created by James Hurt, Cognition, Inc., 900 "
         "Technology\n"
         "// Park Drive, Billerica, MA 01821 (mit-eddie!ci-dandelion!hurt).\n";
  constexpr std::size_t glyphs = 95;
  for (int i = 2; i < argc; ++i) {
    const std::string argument = argv[i];
    const std::size_t equals = argument.find('=');
    std::ifstream in(argument.substr(equals + 1));
    std::vector<std::string> table;
    std::string line;
    while (table.size() < glyphs && std::getline(in, line)) {
      if (line.size() < 8) continue;
      const std::size_t letters = 2 * std::stoul(line.substr(5, 3));
      std::string glyph = line.substr(8);
      while (glyph.size() < letters && std::getline(in, line)) glyph += line;
      table.push_back(glyph.substr(0, letters));
    }
    if (table.size() != glyphs) {
      std::cerr << argument << ": " << table.size() << " characters instead of " << glyphs << "\n";
      return 1;
    }
    out << "\nconstexpr std::array<std::string_view, " << glyphs << "> " << argument.substr(0, equals) << "{\n";
    for (const std::string& glyph : table) out << "    R\"~(" << glyph << ")~\",\n";
    out << "};\n";
  }
  return out.flush() ? 0 : 1;
}
