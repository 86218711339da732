// space.h
//
// Room in data files, handed out in areas of whole pages and taken back.
//
//     IAMD03(1, 1)      1025       the first area of a new file
//     IAMS03(1, 2049)   4097       two pages, in elements
//     REMD03(1, 1025, 1)           the first one is free again, and is what the next request gets
//
// Each file keeps an account, which lies in its ALLOCATE record while the file is closed:
//
//     1  1 = there is an account, 3 = the file is open for reading    5  the first word behind the used space
//     2  0                                                            6  the first word that the file cannot have
//     3  the highest free area: its first word,                       7  the first word that may be handed out
//     4  and the one behind it; both 0 when there is none             8  1022, and 9 and 10 are 0
//
// The other free areas are known as long as the file is open. None of them touches another or the end of the used
// space.

#pragma once

#include <array>
#include <cstdint>
#include <map>

struct SpaceAccount {
  int state = 0;
  std::int64_t end = 0;
  std::int64_t limit = 0;
  std::int64_t lowest = 0;
  std::map<std::int64_t, std::int64_t> free; // the first word of each free area, and the one behind it
};

SpaceAccount newAccount();
std::array<std::int64_t, 10> storedAccount(const SpaceAccount& account);

// The account from its record. What does not make sense is replaced by one without free areas, which ends behind the
// last word written.
SpaceAccount readAccount(const std::array<std::int64_t, 10>& stored, std::int64_t wordsWritten);

// The status of a request for room in a file that is open for reading.
inline constexpr int spaceProtected = -319;

// An area for so many whole numbers, elements or reals of double precision: the pointer to its first one, or a
// negative status: -2 wrong argument, -3 no room, or spaceProtected.
std::int64_t IAMI03(int file, std::int64_t count);
std::int64_t IAMS03(int file, std::int64_t count);
std::int64_t IAMD03(int file, std::int64_t count);

// Gives an area back: the pointer that it was handed out with, and its size. 0, or 1 when it was not handed out
// (nothing changes), or -2 for a wrong argument.
int REMI03(int file, std::int64_t pointer, std::int64_t count);
int REMS03(int file, std::int64_t pointer, std::int64_t count);
int REMD03(int file, std::int64_t pointer, std::int64_t count);

// Lists the account of a file in the run's log.
void ALDP03(int file);
