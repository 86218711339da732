// drawing.h
//
// The drawing library: pictures of named displays on the current device, a screen window or a plot file.
//
//     DWIDIS("GRAPH", "QUARNELO GRAPH");               // an empty graph,
//     DWRSET();                                        // with the user's settings
//     if (DWBDRW() != 0) return;                       // opens device and plot file; the user knows why it could not
//     DWBDIS("GRAPH", "QUARNELO GRAPH");
//     DWACUR(periods, amplitudes, "HEAVE", "Points");  // curves.h
//     DWOATI("X", "Wave period (s)");                  // graph.h
//     int status = DWDGRA();
//     DWEDIS();
//     DWEDRW();                                        // the heading over the picture: program, company, date
//
// A picture has a band for the heading at its top and, below it, one or more displays, each in its viewport:
//
//     +------------------------------------------------+
//     | TORVA QUARNELO 6.4-02    Company    31 DEC 2026 |
//     +------------------------------------------------+
//     |                 title lines 1 to 8              |
//     |                  (display)                      |
//     +------------------------------------------------+
//
// Displays are of type "GRAPH", "2D" or "3D". They are made once, and never deleted; one of them is selected, and
// gets what the option routines say. A call in the wrong order is reported as an error of the program and does
// nothing.
//
// Texts are drawn as they are given: no character in them has a meaning.

#pragma once

#include <array>
#include <string>
#include <string_view>

// ---- Start and end

// Starts the library, or starts it again. headingKeys chooses what the heading shows: "TORVA", "PROG", "VERS",
// "DATE", "TIME", "KAL" (the emblem). plotUnit is the unit of plot files that hold records. 0; -1: no such unit.
int DWINIT(std::string_view program, std::string_view version, std::string_view headingKeys, int plotUnit);

// True from the first DWINIT on.
bool DWWINF();

// Completes and closes the plot file and releases all devices. Safe in the middle of a picture, and twice.
void DWEXIT();

// Takes over the user's settings, for all displays. 1: one of them could not be used, which the user has been told.
// That is no reason to stop.
int DWRSET();

// For whoever changes the settings of plots: ends the plot file when it has been begun with others. So the names of
// plot files depend on the settings, whether or not a graph was drawn, or refused, with each of them.
void endPlotWithOtherSettings();

// Tells the lists of devices (DWLDEV) which of them can be used.
void connectDeviceLists();

// ---- Displays
//
// Status of these four: 0 done, 1 no room for one more, 2 there is none of that name, 3 another one is being drawn, 4
// no such type, 5 illegal coordinates, 6 there is one of that name. All but 0 have been reported.

int DWNDIS(std::string_view type, std::string_view name); // makes one: up to 6 graphs, 4 "2D" and 4 "3D"
int DWIDIS(std::string_view type, std::string_view name); // makes it empty, with default attributes
int DWSDIS(std::string_view type, std::string_view name); // selects it
// The part of the picture that it covers: x low, x high, y low, y high, from 0 to 1. Not while it is being drawn.
int DWSVPT(std::string_view type, std::string_view name, const std::array<float, 4>& viewport);

// ---- A picture

// Begins a picture on the current device, and opens the device and its plot file when that is new. 0; -2 when nothing
// can be drawn, which has been reported.
int DWBDRW();

// Begins one of its displays and selects it. 0; 3 when it is not the time for it, else as above.
int DWBDIS(std::string_view type, std::string_view name);

int DWEDIS(); // ends it. 1: none is being drawn

// Draws the graphs and the heading, and ends the picture. 1: one of the graphs has been refused, so that the picture
// leaves nothing, on the screen and in the plot file; -3: it could not be written on the plot file, which has been
// reported and is closed; -2: a display is still being drawn, -1: no picture has begun.
int DWEDRW();

// Title lines 1 to 8, over the graph; lines 1 to 4 are the user's. Other numbers are ignored.
std::string DWOTIT(int line);
void DWOTIT(int line, std::string_view title);

// ---- Devices

// Makes a device current, by its number (database/devices.h). Not within a picture: -2. DWRSET does it by the
// settings.
int DWSDEV(int device);
int DWWCDV();  // the current device
bool DWNOSC(); // whether a picture could not be begun because there is no screen; true once
