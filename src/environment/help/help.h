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

#include <string_view>

// A line of dashes with the text in its middle; without a text the line that closes a page.
void GlHelpHeading(std::string_view text = {});
void GlHelpSubheading(std::string_view text);
// A line of the page.
void GlHelpLine(std::string_view text = {});

// The page "Line mode selection", shown on channel 100: how alternatives are abbreviated, and with wildcards how
// several are selected at once.
void GlHelpSelecting(bool withWildcards);
