// devices.h
//
// Devices: opening, choosing, clearing and releasing them. Up to four are open at once; one of them is the current
// one and gets all that is drawn.
//
//     DEVOPT(1, file);                      // options for the next NITDEV
//     if (!NITDEV(90)) return -2;           // it cannot be opened, and the user has been told why
//     SELDEV(72); ... SELDEV(90); ...
//     RLSDEV(90);
//
// A device number is 0 to 9999: the device is the number modulo 100, the rest a variant that the driver knows.
// Device 1 takes everything and does nothing with it. Errors of use (a device opened twice, a fifth one, one
// selected that is not open) are fatal: see errors.h.

#pragma once

#include <span>
#include <string_view>

// Opens the device and makes it the current one. False when it cannot be opened (no driver, no screen, no printer):
// the user has been told, and the device that was current before is so again.
[[nodiscard]] bool NITDEV(int device);

// Ends the device's output. The current device stays current, unless it is this one: then there is none.
void RLSDEV(int device);

// Makes an open device the current one.
void SELDEV(int device);

// Clears an open device (mode 0 to 255, the driver's business); the current device stays current.
void CLRDEV(int device, int mode);

// 1: there is a driver, -1: there is none, -2: no such device number. Compares the whole number: ask for the device
// modulo 100.
int INQDRV(int device);

// True when the device is open.
bool deviceIsOpen(int device);

// Integer options 1 to 10 for the next NITDEV; those that are not given become 0.
void NITOPT(std::span<const int> options);

// Option k (1 to 20, texts 1 to 10) for the next NITDEV; the others stay as they are.
void DEVOPT(int option, int value);
void DEVOPT(int option, float value);
void DEVOPT(int option, std::string_view value);

// Data of the current device: fills both spans (at most 80 and 40). Integers that the driver does not give are 0,
// reals 1. The meaning of the reals is in driver.h.
void DATDEV(std::span<int> integers, std::span<float> reals);

// Selects a window of the current device.
void SELDWI(int window);

// Puts the whole package back to its start: attributes, window, transformation, options. Open devices are forgotten,
// not released.
void ZORP();
