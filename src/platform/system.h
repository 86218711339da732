// system.h
//
// What only the operating system knows: who runs the program, on what, and when.

#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

// The value of an environment variable; nothing when it is not set.
std::optional<std::string> environmentVariable(std::string_view name);

std::string userName();      // login name, empty when there is none
std::string computerName();  // empty when there is none
std::string processorType(); // for example "x86_64"
std::string systemVersion(); // for example "Linux 6.1.0"

// A number taken from the address of a network adapter, the same for each run on one machine; 0 without one.
std::int32_t adapterNumber();

// Whether a program of this machine accepts connections at a socket.
bool somebodyListensAt(std::string_view socketPath);

// The system's words for one of its error numbers: "No such file or directory".
std::string errorText(int error);

// Memory from the system itself, which gets it back with the pointer. It is 0 at first, and takes room in the machine
// only once it is used. None when the system refuses so much. What is used from its beginning on may come in large
// pages, each of which costs one interruption where small ones cost hundreds.
std::shared_ptr<void> systemMemory(std::size_t bytes, std::size_t inLargePages);

struct ClockTime {
  int year = 0;  // 2013
  int month = 0; // 1 to 12
  int day = 0;
  int hour = 0;
  int minute = 0;
  int second = 0;
};

// Local date and time.
ClockTime clockTime();
