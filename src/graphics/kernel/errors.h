// errors.h
//
// Errors of the graphics package: how kernel, plotting routines and drivers report them.
//
//     ZPERRS(162, depth);               // error 16, severity 2, with the value that is to blame
//     ZPIRNG(style, 1, 127);            // error 11, severity 3, when it lies outside
//
// Severities 1 and 2 are printed into the log, and the caller goes on. 3 and 4 are errors of the program: the open
// picture is ended, all devices are released, and the program stops through UTEXIT with code 2.
//
//     **ZORP ERROR            16
//     * SEVERITY               2
//     * CALL NO.             131
//     * ROUTINE NO.           35
//     * ARGUMENT NO.           0
//     * VALUE                 10
//     **ZORP VERSION        9408

#pragma once

#include <array>
#include <functional>
#include <string_view>

// What is going on, for the print of an error. Every routine that callers of the package use enters its number when
// it begins, and the number of the argument that it checks.
struct ErrorRecord {
  int error = 0; // error number
  int routine = 0;
  int argument = 0; // 0: none
  int severity = 0;
  int call = 0; // counts the routines called since the package was initialised
  int value = 0;
  int version = 9408;
};
ErrorRecord& errorRecord();

// Reports an error; code = error number x 10 + severity. Returns for severities 1 and 2 only.
void ZPERRS(int code, int value);

// The value, when it lies within the closed range; else error 11, severity 3. Set errorRecord().argument before.
int ZPIRNG(int value, int lowest, int highest);

// Prints the record, in seven lines.
void ZPEPRS(const ErrorRecord& record);

// Prints one line: a blank, the label, a blank, and the value right-aligned in 10 columns.
void ZPINPR(std::string_view label, int value);

// The plotting routines print errors in place of the kernel, to add by whom they were called. The hook may raise the
// severity in the record. Without a hook the record is printed by ZPEPRS.
void setErrorTrace(std::function<void(ErrorRecord&)> trace);

// Ten words that ZORP sets to 0. Word 0 tells that the kernel is initialised; the others are free for the plotting
// routines: as long as theirs is 0, they have to set themselves up.
std::array<int, 10>& packageState();

// What a routine of the package needs before it can work.
enum class Needs {
  nothing = -1,
  openPicture = 0,     // else warning 8, once, and the call is refused
  device = 1,          // else error 4
  deviceNoPicture = 2, // an open picture is ended, with warning 7
  noPicture = 3
};

// The first thing that each routine of the kernel does. False: the call is refused. Initialises the package when
// this is its first call.
bool enterRoutine(int routine, Needs needs);

// The name of a routine by its number, empty when there is none.
std::string_view routineName(int routine);
