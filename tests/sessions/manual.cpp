// What README and manual show is what the program does. A link names the session that the blocks below it are from:
//
//     A hundred years: [year.txt](../examples/year.txt)
//
//         PRINT LONG-TERM-RESPONSE ...              some of its lines, in their order,
//
//         HEADING  Years=1    Years=5               or of what it printed, on the screen and into files
//         ...                                       lines that are not shown
//         All inc. 2.348E-01  2.572E-01
//
// Blocks stand between lines of ```. Those that say what they are, as ```sh, belong to no session.

#include "tools/printedtables.h"
#include "tools/texts.h"

#include <filesystem>
#include <map>
#include <regex>
#include <set>

namespace {

using Lines = std::vector<Cells>; // without empty ones and comments

void addLines(Lines& lines, const std::string& text) {
  std::istringstream stream(text);
  for (std::string line; std::getline(stream, line);)
    if (Cells cells = words(line); !cells.empty() && !line.starts_with("%")) lines.push_back(std::move(cells));
}

bool sameLine(const Cells& real, const Cells& shown) { return std::ranges::equal(real, shown, sameCell); }

// The first line that is not where it should be; the end when all are there.
Lines::const_iterator firstMissing(const Lines& shown, const Lines& real) {
  auto missing = shown.begin();
  for (auto start = real.begin(); start != real.end(); ++start) {
    auto line = shown.begin();
    for (auto at = start; line != shown.end(); ++line) {
      if (*line == Cells{"..."}) {
        if (++line == shown.end()) break;
        at = std::find_if(at, real.end(), [&](const Cells& each) { return sameLine(each, *line); });
      }
      if (at == real.end() || !sameLine(*at, *line)) break;
      ++at;
    }
    missing = std::max(missing, line);
  }
  return missing;
}

struct Block {
  int line;
  std::string section, session, text;
};

std::vector<Block> blocksOf(const std::filesystem::path& file, const std::string& kind = "") {
  const std::regex link(R"(\]\([./]*examples/([a-z]+\.(txt|sh))\))");
  std::istringstream lines(readFile(file));
  std::vector<Block> blocks;
  Block block{};
  bool inside = false, isOther = false;
  for (std::string line; std::getline(lines, line);) {
    block.line++;
    std::smatch found;
    if (line.starts_with("```")) {
      if (inside && !isOther) blocks.push_back(block);
      inside = !inside;
      isOther = line != "```" + kind;
      block.text.clear();
    } else if (inside) {
      block.text += line + "\n";
    } else if (line.starts_with("## ")) {
      block.section = line.substr(3);
    } else if (std::regex_search(line, found, link)) {
      block.session = found[1];
    }
  }
  return blocks;
}

class Manual : public testing::Test {
protected:
  Manual() { std::filesystem::copy(examplesFolder(), ".", std::filesystem::copy_options::recursive); }

  // The lines of a session and what it printed.
  const Lines& linesOf(const std::string& name) {
    const auto [found, isNew] = sessions_.try_emplace(name);
    if (!isNew) return found->second;
    const std::string commands = readFile(name);
    addLines(found->second, commands);
    if (!name.ends_with(".txt")) return found->second;
    const std::string model = "M" + std::to_string(sessions_.size());
    const Session session = runProgram({"/INTERFACE=LINE", "/NAME=" + model, "/STATUS=NEW"}, commands);
    EXPECT_EQ(session.code, 1) << name << "\n" << session.err;
    addLines(found->second, std::regex_replace(session.out, std::regex("(^|\n)(# |.*\\? /\\)/)+"), "\n"));
    for (const char* extension : {".LIS", ".csv"}) addLines(found->second, readFile(model + extension));
    return found->second;
  }

  void expectTrue(const std::filesystem::path& text) {
    const std::vector<Block> blocks = blocksOf(text);
    EXPECT_FALSE(blocks.empty()) << text;
    for (const Block& block : blocks) {
      Lines shown;
      addLines(shown, block.text);
      ASSERT_FALSE(block.session.empty()) << text << ":" << block.line << " belongs to no session";
      const auto missing = firstMissing(shown, linesOf(block.session));
      EXPECT_TRUE(missing == shown.end())
          << text << ":" << block.line << " shows what " << block.session
          << " does not have there: " << (missing == shown.end() ? "" : testing::PrintToString(*missing));
    }
  }

  TempDir dir;

private:
  std::map<std::string, Lines> sessions_;
};

} // namespace

TEST_F(Manual, ShowsWhatTheSessionsPrint) {
  for (const char* text : {"README.md", "docs/manual.md"}) expectTrue(examplesFolder().parent_path() / text);
}

// Into a new model, unless a section goes on with the session of the last one.
TEST_F(Manual, CanBePastedSectionBySection) {
  std::vector<Block> models;
  for (const Block& block : blocksOf(examplesFolder().parent_path() / "docs/manual.md")) {
    Lines shown, typed;
    addLines(shown, block.text);
    addLines(typed, readFile(block.session));
    if (!block.session.ends_with(".txt") || firstMissing(shown, typed) != shown.end()) continue; // it shows a table
    if (models.empty() || (models.back().section != block.section && models.back().session != block.session))
      models.emplace_back();
    Block& model = models.back();
    model = {block.line, block.section, block.session, model.text + block.text};
  }
  EXPECT_GT(models.size(), 5u);
  for (const Block& model : models) {
    const Session session =
        runProgram({"/INTERFACE=LINE", "/NAME=PASTED", "/STATUS=NEW"}, model.text + "FILE EXIT\n");
    EXPECT_EQ(session.code, 1) << model.section << "\n" << session.err;
  }
}

// In the tables "It says": the words between "..." and numbers stand in a text of the program.
TEST_F(Manual, QuotesMessagesOfTheProgram) {
  const std::filesystem::path top = examplesFolder().parent_path();
  std::string texts;
  for (const auto& file : std::filesystem::recursive_directory_iterator(top / "src")) {
    std::istringstream lines(file.path().extension() == ".cpp" ? readFile(file.path()) : "");
    for (std::string line; std::getline(lines, line);) {
      line.erase(0, line.find_first_not_of(' '));
      const bool goesOn = texts.ends_with('"') && line.starts_with('"');
      if (goesOn) texts.pop_back();
      if (!line.starts_with("//")) texts += line.substr(goesOn ? 1 : 0);
    }
  }
  const std::regex between(R"([ .:]*(\.\.\.|, or |[0-9.]*[0-9])[ .:]*)");
  std::istringstream lines(readFile(top / "docs/manual.md"));
  bool inside = false;
  int quoted = 0;
  for (std::string line; std::getline(lines, line);) {
    const bool begins = line.starts_with("| It says |");
    inside = begins || (inside && line.starts_with("|"));
    if (!inside || begins || line.starts_with("|-")) continue;
    const std::string quote = line.substr(2, line.find(" |") - 2);
    for (std::sregex_token_iterator part(quote.begin(), quote.end(), between, -1), end; part != end; ++part, ++quoted)
      EXPECT_TRUE(contains(texts, part->str())) << quote;
  }
  EXPECT_GT(quoted, 20);
}

// "?" lists at each menu what the headings say: "PRINT MATRIX ADDED-MASS, POTENTIAL-DAMPING" are two of its commands.
TEST_F(Manual, HasEachCommandOnOffer) {
  std::map<std::string, std::set<std::string>> menus;
  std::istringstream lines(readFile(examplesFolder().parent_path() / "docs/commands.md"));
  for (std::string line; std::getline(lines, line) && !line.starts_with("<!-- End");) {
    if (!line.starts_with("###")) continue;
    std::string menu;
    bool isLast = false;
    for (std::string word : words(line.substr(line.find(' ')))) {
      if (word.ends_with(',')) word.pop_back(), isLast = true;
      menus[menu].insert(word);
      if (!isLast) menu += word + " ";
    }
  }
  EXPECT_GT(menus.size(), 10u);
  std::string questions;
  for (const auto& [menu, named] : menus) questions += menu + "?\n..\n";
  const Session session = runProgram({"/INTERFACE=LINE", "/NAME=MENU", "/STATUS=NEW"}, questions + "FILE EXIT\n");
  std::istringstream shown(session.out.substr(session.out.find("\n# ")));
  for (const auto& [menu, named] : menus) {
    std::set<std::string> offered;
    for (std::string line; std::getline(shown, line) && (offered.empty() || !line.empty());)
      if (line.starts_with("     "))
        for (const std::string& word : words(line)) offered.insert(word.substr(0, word.find('.')));
    EXPECT_EQ(named, offered) << menu;
  }
}

// As a reader follows them: "[SN curves](commands.md#sn-curves)" needs the file and the heading "SN curves".
TEST_F(Manual, LinksLeadSomewhere) {
  const auto anchorOf = [](std::string heading) {
    std::string anchor;
    for (char c : heading.substr(heading.find_first_not_of("# ")))
      if (c == ' ')
        anchor += '-';
      else if (std::isalnum(static_cast<unsigned char>(c)) || c == '-' || c == '_')
        anchor += static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    return anchor;
  };
  const std::filesystem::path top = examplesFolder().parent_path();
  const std::regex link(R"(\]\(([^)#\s]*)(#([^)\s]+))?\))");
  for (const char* name :
       {"README.md", "examples/README.md", "docs/manual.md", "docs/commands.md", "docs/numbers.md"}) {
    const std::string text = readFile(top / name);
    for (std::sregex_iterator found(text.begin(), text.end(), link), end; found != end; ++found) {
      const std::string file = (*found)[1], anchor = (*found)[3];
      if (file.starts_with("http")) continue;
      const std::filesystem::path path = file.empty() ? top / name : (top / name).parent_path() / file;
      EXPECT_TRUE(std::filesystem::exists(path)) << name << ": " << found->str();
      std::istringstream lines(anchor.empty() ? "" : readFile(path));
      bool isThere = anchor.empty();
      for (std::string line; std::getline(lines, line);)
        isThere = isThere || (line.starts_with("#") && anchorOf(line) == anchor);
      EXPECT_TRUE(isThere) << name << ": " << found->str();
    }
  }
}

// As typed into a shell: the manual's commands one after the other, the script of the README where that lies.
TEST_F(Manual, ShowsWhatAShellCanDo) {
  const std::filesystem::path top = examplesFolder().parent_path();
  std::string before = "unset DISPLAY WAYLAND_DISPLAY\nexec < correct.txt\n"; // what is typed into the first model
  for (const Block& block : blocksOf(top / "docs/manual.md", "sh")) {
    writeFile("typed.sh", before + block.text);
    const Session typed = runScript("./typed.sh");
    EXPECT_EQ(typed.code, 1) << block.text << typed.err;
    EXPECT_NE(contains(typed.out, "Long term response for: CRANE"), contains(block.text, "OLD")) << block.text;
    before = "unset DISPLAY WAYLAND_DISPLAY\n";
  }

  TempDir readme;
  std::filesystem::create_directory_symlink(examplesFolder(), "examples");
  writeFile("typed.sh", "ln -s \"$(command -v quarnelo)\" run\n" + blocksOf(top / "README.md", "sh").back().text);
  EXPECT_EQ(runScript("./typed.sh").err, "");
  for (const char* table : {"HULL.LIS", "HULL.csv"}) EXPECT_TRUE(contains(readFile(table), "HEAVE")) << table;
}

// What does not end well must not look as if it had.
TEST_F(Manual, HasAScriptThatFailsLoudly) {
  const Session good = runScript("./nightly.sh");
  EXPECT_EQ(good.code, 0) << good.err;
  EXPECT_EQ(good.err, "");
  EXPECT_TRUE(contains(readFile("REPORT.csv"), ";SURGE  Dir=0.0  STORM"));
  for (const char* file : {"spar/SPAR.3", "spar/SPAR.4"}) std::filesystem::remove(file);
  const Session bad = runScript("./nightly.sh");
  EXPECT_EQ(bad.code, 1);
  EXPECT_TRUE(contains(bad.err, "standard input:3: FILE READ WAMIT-RESULTS spar/ SPAR: ")) << bad.err;
  EXPECT_FALSE(std::filesystem::exists("REPORT.csv"));
  std::filesystem::remove_all("spar");
  EXPECT_EQ(runScript("./nightly.sh").err, "spar/SPAR.GDF is missing\n");
}
