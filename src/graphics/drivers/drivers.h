// drivers.h
//
// The drivers of all plot files. main() makes them known to the graphics kernel with one call.

#pragma once

void installFileDrivers();
