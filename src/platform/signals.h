// signals.h
//
// Signals that ask the program to end.
//
// SIGTERM, SIGHUP and SIGXCPU, the limit of a batch system, interrupt the running command as Ctrl-C does (process.h),
// and do not stop doing so: whoever waits for the user then ends the program. UTEXIT saves what was made, and gives the
// process its code. interruptDescriptor() becomes readable with them, too, so that a loop that waits for events wakes.
//
// A SIGHUP that was ignored at the start (nohup) stays ignored. A file that grows beyond its limit (SIGXFSZ) is an error
// like a full disc.

#pragma once

// 128 plus the signal that asked first; 0 while none has. After catchSignals.
int endingCode();
