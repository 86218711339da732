// registration.h
//
// What the environment has to know of the application before it starts: the menu, and the routines behind it.
//
//     "Print" > "Short Term"  ...  OK         menu/print.cpp names PCPRIF for it
//     AIRGCB("PCPRIF", PCPRIF)                RSREGI has registered it
//     PCPRIF("Pri+STR+Acc")                   so the environment finds and calls it

#pragma once

// Starts the message module and registers the versions of all modules, the commands of the application, of the Set
// menu and of the environment module, and the menu text. Called once, before anything else.
void RSREGI();
