// helpmenu.cpp
//
// The menu "Help", which every program gets, and the pages behind its entries.

#include "base/callbyname.h"
#include "base/numbers.h"
#include "base/output.h"
#include "base/paths.h"
#include "base/registry.h"
#include "base/text.h"
#include "environment/calculator/calculator.h"
#include "environment/callbacks.h"
#include "environment/help/help.h"
#include "environment/items/item.h"
#include "environment/startup.h"
#include "platform/module.h"
#include "platform/process.h"
#include "platform/system.h"
#include "support/utilities/dates.h"
#include "support/utilities/system.h"

#include <algorithm>
#include <initializer_list>
#include <string>

namespace {

GlCbkStatus endPage() {
  GlHelpHeading();
  GlOutFlush(channelNormal);
  return GlCbkDone;
}

GlCbkStatus page(std::string_view heading, std::initializer_list<std::string_view> texts) {
  GlHelpHeading(heading);
  GlHelpLines(texts);
  return endPage();
}

bool hasOverall() {
  const GlItem& bar = *GlTheTree().menuBar;
  return (GlHelpFileKnown() && !bar.helpKey.empty()) || !bar.cbkHlp.empty();
}

std::string moduleName() { return GETVRS("VERSION_0", 'P'); }

// --- general pages

GlCbkStatus HelpOverAllCbk(GlActionText) {
  const GlCbkStatus status = GlCbkHelp(GlWindowMode() ? GlCaller::window : GlCaller::lineMode, *GlTheTree().menuBar);
  GlOutFlush(channelNormal);
  return status == GlCbkExit ? GlCbkDone : status; // -1 says here that there is no more help
}

GlCbkStatus HelpAboutCbk(GlActionText) {
  GlHelpHeading("About Help");
  GlHelpSubheading("The Help Menu:");
  GlHelpLine("About TORVA         the family of programs that this one belongs to");
  GlHelpLine("About Help          this page");
  if (hasOverall()) GlHelpLine("Overall             an introduction to the program");
  GlHelpLines({"Support             what to tell when you ask for support",
               "User Manuals        says where the manual is, and opens it",
               "Status Lists        news and known errors of the program",
               "Command Input File  how commands are read from a file", "Line Mode           how commands are typed",
               "Programming Mode    how values are computed while typing"});
  if (GlWindowMode()) {
    GlHelpSubheading("Context sensitive help using the mouse:");
    GlHelpLine("The Help key (F1) gives help on the selected item.");
  }
  GlHelpSubheading("Context sensitive help in line mode:");
  GlHelpLines(
      {"?    gives basic information on the input that is expected", "??   gives more specific information on it"});
  return endPage();
}

GlCbkStatus HelpTorvaCbk(GlActionText) {
  return page("About Torva", {"TORVA is a family of programs for the analysis of ships and offshore",
                              "structures. They share their files: results of one program are read by",
                              "the next. All have the same menus, line mode and journal, so commands",
                              "can be recorded and repeated."});
}

GlCbkStatus HelpCIFCbk(GlActionText) {
  return page("Command Input Files",
              {"A command input file may hold any command of line mode, comments and",
               "programming expressions. Several files may be open, and one file may",
               "open another. Reading stops at the end of the file, unless it was opened",
               "during the present reading, or after the requested number of lines.", "",
               "@filename        read all commands of the file", "@filename <n>    read n lines of it",
               "@   or  @ <n>    go on reading; a line of the file that holds only @",
               "                 halts the reading", "@..              close the file that was opened last",
               "@?               show the files that are open", "",
               "The lines are shown and logged in the journal. Programming expressions are",
               "logged as comments, their values as part of the command."});
}

GlCbkStatus HelpSupportCbk(GlActionText) {
  GlHelpHeading("Support");
  const auto contact = GlIniGet("Support", "Contact", "torva.ini");
  GlHelpLine(contact ? "Support is given by " + *contact : "Support is given by whoever supplied this program.");
  GlHelpLine("Please enclose the following information with a support request:");
  GlHelpLine();

  const VersionRecord program = CBNVRS("VERSION_0");
  const Installation& installation = UTINST();
  const auto detail = [](std::string_view name, const std::string& value) {
    if (!value.empty()) GlHelpLine(fit(name, 17) + ":  " + value);
  };
  detail("Program", program.module + "  " + program.version);
  detail("Impl. update", program.implementation);
  detail("Program date", program.date);
  detail("Access time", UTDATE() + " " + UTTIME());
  detail("Installation", installation.installation);
  detail("Operating system", installation.system);
  detail("Computer", installation.processor);
  detail("CPU id", integerText(installation.machine));

  for (int n = 1; GlRegistryFind("VERSION_" + integerText(n)); ++n) {
    if (n == 1) {
      GlHelpLine();
      GlHelpLine("Library      Version      Date               Implementation update");
    }
    const VersionRecord library = CBNVRS("VERSION_" + integerText(n));
    if (library.module.empty() || library.version.empty() || library.date.empty()) continue;
    std::string row = fit(library.module, 12) + " " + fit(library.version, 12) + " " + fit(library.date, 17);
    if (!library.implementation.empty() && !StrEqualNoCase(library.implementation, "NONE"))
      row += "  " + library.implementation;
    GlHelpLine(trimEnd(row));
  }
  GlHelpSubheading("Program updates:");
  GlHelpLines({"Updates are obtained from the same place as the program. The status list",
               "tells what has changed in each version."});
  GlHelpSubheading("Documentation:");
  GlHelpLine("User manuals are opened by HELP USER-MANUALS-ON-WEB.");
  return endPage();
}

// --- line mode

GlCbkStatus HelpLineCommCbk(GlActionText) {
  return page("Line mode - Manipulation of commands",
              {"#      suspend the current command and start a new one; the first one is",
               "       resumed when the inserted one is done",
               "-?     show the input given so far for the current command",
               "LOOP   start a loop at this point of the command; cannot be abbreviated.",
               "       Lists and tables go on with what they had: ONLY begins them anew",
               "END    end the last loop, at the point where it began; cannot be", "       abbreviated",
               "..     abort the current command", "<<<    abort back to the last loop or the last left parenthesis",
               "", "CtrlC followed by Return during input aborts the line and the command.",
               "CtrlC during processing aborts the command."});
}

GlCbkStatus HelpLineDefCbk(GlActionText) {
  return page("Line mode - Default values",
              {"A default is shown after the prompt, between slashes: Count? /3/", "",
               ":      accept one default; an empty line does the same",
               ";      accept defaults until there is none, or the command is complete", "",
               "A numerical default is also the variable `default` of programming mode:", "$ default*2"});
}

GlCbkStatus HelpLineSelCbk(GlActionText) {
  GlHelpSelecting(true);
  return GlCbkDone;
}

GlCbkStatus HelpLineOtherCbk(GlActionText) {
  return page("Line mode - Special facilities",
              {"!      first on the line: the rest of it is a command for the operating", "       system",
               "%      the rest of the line is a comment",
               "$      switch to programming mode, or back; preceded by a blank, a tab or",
               "       the line start when switching to it",
               "\\      last on the line: the next line belongs to this one"});
}

// --- programming mode

GlCbkStatus HelpProgOverCbk(GlActionText) {
  return page("Programming mode",
              {"Programming mode allows an expression wherever a number is required, and",
               "variables that keep values for later use. It starts with $, preceded by a",
               "blank or a tab or first on the line, and ends with another $ or at the end", "of the line.", "",
               "See also the entries Expressions, Built In and Variables of this menu."});
}

GlCbkStatus HelpProgExprCbk(GlActionText) {
  return page("Programming mode - Expressions",
              {"+  -  *  /    the usual operations; ** is the power: 2**3 is 8", "( )           group: 2*(3+4) is 14",
               "name = expr   gives a variable its value", "? expr        shows the value; show expr does the same",
               "", "Examples:", "$ x = log(10)", "$ ? min(x, 2)", "$ (x+1)/exp(2)         the value becomes input",
               "$ ? -2**2              -4: the power comes before the sign"});
}

GlCbkStatus HelpProgBuiltinCbk(GlActionText) {
  GlHelpHeading("Programming mode - Builtin facilities");
  GlHelpLine("show <name>    or: ? <name>   gives a description of <name>.");
  const std::pair<std::string_view, GlSymbols> kinds[] = {{"Constants:", GlSymbols::constants},
                                                          {"Functions:", GlSymbols::functions},
                                                          {"Procedures:", GlSymbols::procedures}};
  for (const auto& [heading, kind] : kinds) {
    GlHelpSubheading(heading);
    GlTtySymList(kind);
  }
  return endPage();
}

GlCbkStatus HelpProgVarCbk(GlActionText) {
  GlHelpHeading("Programming mode - Variables");
  GlTtySymList(GlSymbols::variables);
  GlHelpLines({"", "A variable keeps its value until it is given another one. Its name may be",
               "typed in any case. Names of constants and functions cannot be used."});
  return endPage();
}

// --- pages on the web, and the status list program

// Names a page below the address that torva.ini gives under [Web], or else the file that came with the program, and
// opens it. Only where there is a display: elsewhere a text browser would start in the middle of line mode.
GlCbkStatus openPage(std::string_view key, std::string_view told, std::string_view ending) {
  const auto address = GlIniGet("Web", key, "torva.ini");
  const std::string module = moduleName();
  const bool general =
      StrFindNoCase(module, "STATUS") != std::string::npos || StrFindNoCase(module, "MANAGER") != std::string::npos;
  const std::string name = general ? "" : module + std::string(ending);
  const std::string place = address ? *address + name : name.ends_with(".pdf") ? documentFile(name) : "";
  if (place.empty()) {
    GlOutput(channelError, "No web address is configured: " + std::string(key) + " in section [Web] of torva.ini\n");
    return GlCbkStop;
  }
  GlOutput(channelNormal, place + "\n");
  if (environmentVariable("DISPLAY").value_or("").empty() &&
      environmentVariable("WAYLAND_DISPLAY").value_or("").empty())
    return GlCbkDone;
  GlOutput(channelNormal, told);
  if (startProgram("/usr/bin/xdg-open", std::vector<std::string>{place})) return GlCbkDone;
  GlOutput(channelError, "Cannot start the web browser for " + place + "\n");
  return GlCbkStop;
}

GlCbkStatus GlHelpStatusCbk(GlActionText text) {
  const auto asks = [&](std::string_view what) { return text.find(what) != std::string_view::npos; };
  if (asks("+Sta+Web+Acc")) return openPage("StatusLists", "Starting web browser to read status list ...\n", "");
  if (asks("+Man+Web+Acc"))
    return openPage("UserManuals", "Starting web browser to locate user manual ...\n", "_UM.pdf");
  if (!asks("+Sta+Run+Acc")) return GlCbkDone;
  GlOutput(channelNormal, "Starting status list program...\n");
  if (GlStatusListRun()) return GlCbkDone;
  GlOutput(channelError, "Cannot find status list program\n");
  return GlCbkStop;
}

// --- the menu

struct Entry {
  std::string_view label, actTxt, callbackName;
  GlCbkStatus (*callback)(GlActionText);
};

GlItem& addMenu(GlItem& parent, std::string_view label, std::string_view actTxt, std::string_view prompt = {}) {
  GlItem& menu = *GlMenuItemNew(parent, GlItemType::PullDown);
  menu.label = {std::string(label)};
  menu.actTxt = actTxt;
  if (!prompt.empty()) menu.prompt = {std::string(prompt)};
  return menu;
}

void addEntries(GlItem& menu, std::initializer_list<Entry> entries) {
  for (const Entry& entry : entries) {
    GlRegistryAdd(entry.callbackName, entry.callback);
    GlItem& button = *GlMenuItemNew(menu, GlItemType::MenuButton);
    button.label = {std::string(entry.label)};
    button.actTxt = entry.actTxt;
    button.cbkAcc = entry.callbackName;
    button.noLog = true;
  }
}

} // namespace

void GlHelpMenuBuild() {
  GlItem& bar = *GlTheTree().menuBar;
  const auto found = std::ranges::find_if(
      bar.children, [](const auto& child) { return StrEqualNoCase(child->labelText(), "Help"); });
  GlItem* menu = found == bar.children.end() ? nullptr : found->get();
  if (menu && menu->type != GlItemType::PullDown) return;
  if (!menu) menu = &addMenu(bar, "Help", "Hlp");
  const bool isStatusProgram = StrEqualNoCase(moduleName(), "STATUS");

  addEntries(*menu, {{"About TORVA", "+Tor", "HelpTorvaCbk", HelpTorvaCbk},
                     {"About Help", "+Abo", "HelpAboutCbk", HelpAboutCbk}});
  if (hasOverall()) addEntries(*menu, {{"Overall", "+Ove", "HelpOverAllCbk", HelpOverAllCbk}});
  addEntries(*menu, {{"Support", "+Sup", "HelpSupportCbk", HelpSupportCbk},
                     {"User Manuals on web", "+Man+Web", "GlHelpStatusCbk", GlHelpStatusCbk},
                     {"Status Lists on web", "+Sta+Web", "GlHelpStatusCbk", GlHelpStatusCbk}});
  if (!isStatusProgram) addEntries(*menu, {{"Status List program", "+Sta+Run", "GlHelpStatusCbk", GlHelpStatusCbk}});
  addEntries(*menu, {{"Command Input File", "+CIF", "HelpCIFCbk", HelpCIFCbk}});
  addEntries(addMenu(*menu, "Line Mode", "+Lin", "Line Mode Help"),
             {{"Commands", "+Com", "HelpLineCommCbk", HelpLineCommCbk},
              {"Defaults", "+Def", "HelpLineDefCbk", HelpLineDefCbk},
              {"Selecting", "+Sel", "HelpLineSelCbk", HelpLineSelCbk},
              {"Other facilities", "+Oth", "HelpLineOtherCbk", HelpLineOtherCbk}});
  if (isStatusProgram) return;
  addEntries(addMenu(*menu, "Programming Mode", "+Pro", "Programming Mode Help"),
             {{"Overview", "+Ove", "HelpProgOverCbk", HelpProgOverCbk},
              {"Expressions", "+Exp", "HelpProgExprCbk", HelpProgExprCbk},
              {"Built In", "+Blt", "HelpProgBuiltinCbk", HelpProgBuiltinCbk},
              {"Variables", "+Var", "HelpProgVarCbk", HelpProgVarCbk}});
}
