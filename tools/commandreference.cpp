// commandreference FILE [--check]
//
// Writes what each command asks for into docs/commands.md, between the lines "<!-- The commands: ..." and
// "<!-- End of the commands -->". With --check it only tells whether that is up to date.
//
// The commands, their order and their choices are those of the program's own menu, the defaults those of a new model,
// and the words those of docs/quarnelo.hlp. So the program starts on a model that is thrown away, and opens each dialog
// as line mode does. A command becomes
//
//     #### ASSIGN WAVE-DIRECTION-PROBABILITY        its help text
//         Wave Direction, Probability              what it asks for; choices stand below what they belong to
//     - **Probability**: The share of time ...     the help text of each thing, once

#include "application/registration.h"
#include "base/callbyname.h"
#include "base/options.h"
#include "base/output.h"
#include "base/registry.h"
#include "base/text.h"
#include "environment/callbacks.h"
#include "environment/help/help.h"
#include "environment/items/item.h"
#include "environment/linemode/iteminput.h"
#include "environment/linemode/tokens.h"
#include "environment/menu/lists.h"
#include "environment/outcome.h"
#include "environment/startup.h"
#include "graphics/drivers/drivers.h"
#include "platform/process.h"
#include "support/utilities/run.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>
#include <iostream>
#include <iterator>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace {

constexpr std::string_view beginMark = "<!-- The commands: made by tools/commandreference, do not edit -->\n";
constexpr std::string_view endMark = "<!-- End of the commands -->\n";
constexpr std::string_view modelName = "REFERENCE"; // of the model that is thrown away
constexpr std::size_t width = 84;                   // of code, as it fits on a page

// ---- Texts --------------------------------------------------------------------------------------------------------

std::string escaped(std::string_view text) {
  std::string result;
  for (char c : text) {
    if (std::string_view("*_<`[\\").find(c) != std::string_view::npos) result += '\\';
    result += c;
  }
  return result;
}

struct HelpText {
  std::string text;
  std::string example;
};
HelpText helpOf(const StrList& keys) {
  HelpText help;
  for (const std::string& line : GlHelpText(keys)) {
    if (line.starts_with(' '))
      help.example += line.substr(line.find_first_not_of(' ')) + "\n";
    else
      help.text += (help.text.empty() ? "" : " ") + escaped(line);
  }
  return help;
}

std::string nameOf(const GlItem& item) { return StrIsBlank(item.labelText()) ? item.promptText() : item.labelText(); }

bool isSeveral(const GlItem& item) { return item.type == GlItemType::MListBox || item.type == GlItemType::Matrix; }

std::string columnsOf(const GlItem& matrix) {
  std::string columns;
  for (std::size_t i = 1; i < matrix.label.size(); i++) columns += (i > 1 ? ", " : "") + matrix.label[i];
  return columns;
}

// ---- What can be reached ------------------------------------------------------------------------------------------

// Some things are only asked for when there are several bodies, speeds or kinds of results. All are shown, those that
// this model does not ask for in brackets.
class Dialog {
public:
  explicit Dialog(GlItem& dialog) {
    GlItemActivate(GlCaller::lineMode, dialog);
    visit(dialog, [&](GlItem& item) {
      if (!GlTtyOffered(&item)) hidden_.insert(&item);
      defaults_[&item] = GlTtyDefault(item).value_or("");
    });
    visit(dialog, [](GlItem& item) {
      item.validState = GlValid;
      item.ifAppState.clear();
      item.ifFlag.clear();
    });
  }

  bool isHidden(const GlItem& item) const { return hidden_.contains(&item); }
  std::string defaultOf(const GlItem& item) const {
    const std::string value(trim(defaults_.at(&item)));
    return value == ")" || value.find(modelName) != std::string::npos ? "" : value;
  }

private:
  static void visit(GlItem& item, const std::function<void(GlItem&)>& use) {
    use(item);
    for (const auto& child : item.children) visit(*child, use);
  }

  std::set<const GlItem*> hidden_;
  std::map<const GlItem*, std::string> defaults_;
};

// What a menu offers can depend on lists, and on what the application says when the menu is opened.
void openMenu(GlItem& menu) {
  if (menu.type == GlItemType::PullDown) GlItemActivate(GlCaller::lineMode, menu);
}

std::vector<GlItem*> offered(const GlItem& item) {
  std::vector<GlItem*> children;
  for (const auto& child : item.children)
    if (GlItem* meant = GlItemOfferedFor(*child); GlTtyOffered(meant)) children.push_back(meant);
  return children;
}

// ---- What a command asks for, in its order ------------------------------------------------------------------------

class Outline {
public:
  explicit Outline(const Dialog& dialog) : dialog_(dialog) {}

  // What is asked for after a word stands behind it, and what follows a choice in the lines below.
  void contents(const GlItem& parent, std::size_t indent, std::string begin = "") {
    const std::size_t below = indent + (begin.empty() ? 0 : 2);
    line_ = std::move(begin);
    indent_ = indent;
    const std::vector<GlItem*> items = offered(parent);
    for (std::size_t i = 0; i < items.size(); i++) {
      const GlItem& item = *items[i];
      const bool isOptional = dialog_.isHidden(item) && !dialog_.isHidden(parent);
      const bool isOther = i > 0 && items[i - 1]->labelText() == item.labelText(); // only one of them is asked for
      add((isOptional ? "[" : "") + thingOf(item) + (isSeveral(item) ? " ..." : "") + (isOptional ? "]" : ""),
          isOther ? " or " : ", ");
      if (!GlTtyIsMenuLike(item)) continue;
      end();
      alternatives(item, i + 1 < items.size() ? below + 2 : indent_ + 2);
      indent_ = below;
    }
    end();
  }

  void alternatives(const GlItem& menu, std::size_t indent) {
    for (const GlItem* item : offered(menu)) {
      const std::string word = GlItemIsTransparent(*item) ? "" : GlTtyLabelWord(item->labelText());
      const bool isValue = !GlTtyIsMenuLike(*item) && !std::holds_alternative<ButtonPart>(item->part);
      indent_ = indent;
      if (isValue) {
        end();
        add(word + ": " + kindOf(*item));
        end();
      } else if (GlTtyIsMenuLike(*item)) {
        end();
        add(word);
        end();
        alternatives(*item, indent + 2);
      } else if (offered(*item).empty()) {
        add(word);
      } else {
        end();
        contents(*item, indent, word.empty() ? "" : word + ": ");
      }
    }
    end();
  }

  std::string text;

private:
  static std::string thingOf(const GlItem& item) {
    if (item.type != GlItemType::Matrix) return nameOf(item);
    return item.label.size() > 2 ? "( " + columnsOf(item) + " )" : columnsOf(item);
  }
  static std::string kindOf(const GlItem& item) {
    if (item.type == GlItemType::ToggleButton) return "ON or OFF";
    if (item.type != GlItemType::InputField) return "one of a list";
    return item.as<FieldPart>().type <= GlFieldType::Double ? "a number" : "a text";
  }

  // Things that stand in one line are parted by commas.
  void add(const std::string& thing, std::string_view separator = ", ") {
    if (!line_.empty() && !line_.ends_with(": ")) line_ += separator;
    line_ += thing;
  }
  void end() {
    std::size_t indent = indent_;
    while (!line_.empty()) {
      std::size_t length = line_.size();
      if (indent + length > width) length = line_.rfind(", ", width - indent - 1) + 1;
      text += std::string(indent, ' ') + std::string(trimEnd(line_.substr(0, length))) + "\n";
      line_.erase(0, std::min(line_.size(), length + 1));
      indent = indent_ + 4;
    }
  }

  const Dialog& dialog_;
  std::string line_;
  std::size_t indent_ = 0;
};

// ---- What each of these things is ---------------------------------------------------------------------------------

std::set<std::string> missing; // what has no help text

class Glossary {
public:
  explicit Glossary(const Dialog& dialog) : dialog_(dialog) {}

  void contents(const GlItem& parent) {
    for (const GlItem* item : offered(parent)) explain(*item);
  }

  std::string text;

private:
  void explain(const GlItem& item) {
    const bool isWord = item.parent->select; // typed, as it chooses among others
    const std::string name = isWord ? GlTtyLabelWord(item.labelText()) : nameOf(item);
    if (item.type == GlItemType::Matrix)
      for (std::size_t i = 1; i < item.label.size(); i++)
        entry(item.label[i], i <= item.helpKey.size() ? StrList{item.helpKey[i - 1]} : StrList());
    else
      entry(name, item.helpKey, dialog_.defaultOf(item));
    if (!GlItemIsChoiceBox(item)) return contents(item);

    const std::string menuText = helpOf(item.helpKey).text;
    for (const GlItem* choice : offered(item)) {
      if (GlItemIsTransparent(*choice)) continue;
      const std::string word = GlTtyLabelWord(choice->labelText());
      if (!choice->helpKey.empty())
        entry(word, choice->helpKey, "", "  ");
      else if (menuText.find(word) == std::string::npos)
        missing.insert(name + " " + word);
    }
    for (const GlItem* choice : offered(item)) contents(*choice);
  }

  // Things of one text that follow each other share it.
  void entry(const std::string& label, const StrList& keys, const std::string& value = "",
             std::string_view indent = "") {
    const HelpText help = helpOf(keys);
    if (help.text.empty()) missing.insert(label);
    if (!known_.insert((indent.empty() ? label : "") + help.text).second) return;
    const std::string name =
        "**" + escaped(trim(label)) + "**" + (value.empty() ? "" : " (default " + escaped(value) + ")");
    const std::string end = ": " + help.text + "\n";
    if (help.text == last_) {
      text.insert(text.size() - end.size(), ", " + name);
    } else {
      text += std::string(indent) + "- " + name + end;
      last_ = help.text;
    }
  }

  const Dialog& dialog_;
  std::set<std::string> known_;
  std::string last_;
};

// ---- The section --------------------------------------------------------------------------------------------------

class Section {
public:
  void menus(const GlItem& bar) {
    text =
        "Each command asks for the things below its name, in this order. What stands in CAPITALS is typed as it is, "
        "or shortened; choices stand below what they belong to. `...` takes several: `( 0 45 90 )`, or `*` for all. "
        "Things in `[ ]` are only asked for when there is something to choose.\n";
    for (GlItem* item : offered(bar)) {
      openMenu(*item);
      const std::string name = GlTtyLabelWord(item->labelText());
      if (item->helpKey.empty()) { // the menu Help, whose pages explain themselves
        text += "\n### " + name + "\n" + paragraph("Shows a page of help; ABOUT-HELP says what each is about.");
        text += pages(*item);
        continue;
      }
      text += "\n### " + name + "\n" + paragraph(helpOf(item->helpKey).text);
      if (item->type == GlItemType::PullDown) commands(*item, name);
    }
  }

  std::string text;

private:
  static std::string paragraph(const std::string& text) { return text.empty() ? "" : "\n" + text + "\n"; }
  static std::string code(const std::string& lines) { return "\n```\n" + lines + "```\n"; }

  static std::string pages(GlItem& menu) {
    const Dialog dialog(menu);
    Outline outline(dialog);
    outline.alternatives(menu, 0);
    return code(outline.text);
  }

  // Commands that differ in their last word alone share a place.
  void commands(const GlItem& menu, const std::string& name) {
    std::vector<std::pair<std::string, std::string>> found; // last words, and what follows them
    const auto flush = [&] {
      for (const auto& [words, body] : found) text += "\n#### " + name + " " + words + "\n" + body;
      found.clear();
    };
    for (GlItem* item : offered(menu)) {
      std::string word = GlTtyLabelWord(item->labelText());
      word.erase(word.find_last_not_of('.') + 1); // those of "Select Printer..."
      openMenu(*item);
      const std::vector<GlItem*> children = offered(*item);
      if (item->type == GlItemType::PullDown && !children.empty() && !children[0]->helpKey.empty()) {
        flush();
        commands(*item, name + " " + word);
      } else {
        const std::string body = item->cbkAcc == "FileMenuCbk" ? paragraph("Chooses the printer, in the window only.")
                                                               : command(*item, name + " " + word);
        const auto alike = std::ranges::find(found, body, &std::pair<std::string, std::string>::second);
        if (alike == found.end())
          found.emplace_back(word, body);
        else
          alike->first += ", " + word;
      }
    }
    flush();
  }

  std::string command(GlItem& item, const std::string& name) {
    const HelpText help = helpOf(item.helpKey);
    if (help.text.empty()) missing.insert(name);
    if (item.type == GlItemType::MenuButton) return paragraph(help.text);
    const Dialog dialog(item);
    Outline outline(dialog);
    if (GlTtyIsMenuLike(item))
      outline.alternatives(item, 0);
    else
      outline.contents(item, 0);
    Glossary glossary(dialog);
    if (item.type != GlItemType::PullDown) glossary.contents(item);
    std::string body = paragraph(help.text) + code(outline.text);
    if (!glossary.text.empty()) body += "\n" + glossary.text;
    if (!help.example.empty()) body += paragraph("For example:") + code(help.example);
    return body;
  }
};

std::string file;
bool checks = false;

int write() {
  std::ifstream in(file);
  const std::string before{std::istreambuf_iterator<char>(in), {}};
  const std::size_t begin = before.find(beginMark), end = before.find(endMark);
  if (begin == std::string::npos || end == std::string::npos || end < begin) {
    std::cerr << file << " has no place for the commands:\n" << beginMark << endMark;
    return EXIT_FAILURE;
  }
  const GlScriptLine quiet("menu", 0); // what dialogs say that have nothing to offer goes to standard output
  GlFillUsedFlagLists();
  Section section;
  section.menus(*GlTheTree().menuBar);
  for (const std::string& name : missing) std::cerr << "There is no help text for " << name << "\n";
  if (!missing.empty()) return EXIT_FAILURE;
  const std::string now =
      before.substr(0, begin) + std::string(beginMark) + "\n" + section.text + "\n" + before.substr(end);
  if (now == before) return EXIT_SUCCESS;
  if (checks) {
    std::cerr << file << " is not what the menu and the help texts make of it. Make it anew:\n"
              << "tools/build release commandreference && build/release/commandreference docs/commands.md\n";
    return EXIT_FAILURE;
  }
  return std::ofstream(file) << now ? EXIT_SUCCESS : EXIT_FAILURE;
}

// Called when the model is ready and the first command would be read.
GlCbkStatus makeReference(GlActionText) {
  const int code = write();
  const std::filesystem::path folder = std::filesystem::current_path();
  std::filesystem::current_path("/");
  std::filesystem::remove_all(folder);
  std::_Exit(code);
}

} // namespace

int main(int count, char** words) {
  if (count < 2) return EXIT_FAILURE;
  file = std::filesystem::absolute(words[1]);
  checks = count > 2;
  std::string folder = (std::filesystem::temp_directory_path() / "commandreference-XXXXXX").string();
  if (!mkdtemp(folder.data())) return EXIT_FAILURE;
  std::filesystem::current_path(folder);
  if (!std::freopen("/dev/null", "w", stdout)) return EXIT_FAILURE; // what the start and the dialogs tell

  connectStop();
  RSREGI();
  installFileDrivers(); // one of them is the default
  GlRegistryAdd("StartApplication", makeReference);
  GlStartRecord start;
  start.title = GETVRS("VERSION_0", 'P');
  const std::vector<std::string> options{words[0], "/INTERFACE=LINE", "/NAME=" + std::string(modelName),
                                         "/STATUS=NEW"};
  ArgFromStart(options, start.title);
  GlHelpFileSet(std::filesystem::path(file).replace_filename("quarnelo.hlp").string());
  GlInit(start);
  GlStart();
}
