// help.h
//
// The look of help pages, and the page on how a word is selected in line mode. Each routine queues its lines; the
// caller flushes them.
//
//          --------------------------- Input of a name ----------------------------
//          A name must start with a letter or digit ...
//          ----  Examples
//          ----------------------------------------------------------------------

#pragma once

#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct GlItem;

// A line of dashes with the text in its middle; without a text the line that closes a page.
void GlHelpHeading(std::string_view text = {});
void GlHelpSubheading(std::string_view text);
// A line of the page, or several.
void GlHelpLine(std::string_view text = {});
void GlHelpLines(std::initializer_list<std::string_view> texts);

// The page "Line mode selection", shown on channel 100: how alternatives are abbreviated, and with wildcards how
// several are selected at once.
void GlHelpSelecting(bool withWildcards);

// --- the help file -------------------------------------------------------------------------------------------------
//
//     ..KEY.. Short Term                      the key that an item names in HelpKey
//     ..HEADER.. Short term statistics        a heading; "..SUBHEADER.." a smaller one
//     The largest response in a sea ...
//     ..ONLYLINE..                            what follows is for line mode; "..ONLYGRAPHICS.." for windows,
//     Type the number of hours.               "..ONLYOFF.." for both again
//     ..NO MORE..                             no further help is given after this entry
//     % a comment

// Takes the first of these that exists, unless a file is known already: the name as it is, in /torva/etc, in
// /usr/users/torva/etc. False when there is none.
bool GlHelpFileSet(std::string_view name);
bool GlHelpFileKnown();

enum class GlHelpResult {
  nothing, // no entry has such a key
  shown,
  noMore // shown, and that is all the help there is
};
// Shows every entry whose key (in any case) is one of these, in line mode on channel 100. For a window it is queued: the
// caller shows it in one box with what else there is to say.
GlHelpResult GlHelpPrint(bool lineMode, std::span<const std::string> keys);
// The same lines without headings, for whoever writes a manual from them.
std::vector<std::string> GlHelpText(std::span<const std::string> keys);

// Shows the text of the item and, each below its label, those of the columns of a matrix or of what a menu offers. True
// when nothing more is to be said.
bool GlHelpItem(bool lineMode, const GlItem& item);

// --- the Help menu -------------------------------------------------------------------------------------------------

// Adds the menu "Help", or its entries to a menu of that name, and registers their callbacks. Once, when the menu
// description has been read.
void GlHelpMenuBuild();
