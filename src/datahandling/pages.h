// pages.h
//
// The page pool through which all data files are read and written.
//
// A page is 1024 words of 8 bytes. A changed page reaches its file when the pool needs its place for another one, or
// when the file is flushed. Transfers of 16,000 words and more go straight between the caller and the file; where the
// pool holds a page of theirs, the newer of the two wins.
//
// Every routine answers an error number of the system, 0 when all went well.

#pragma once

#include "platform/blockfile.h"

#include <cstddef>
#include <cstdint>
#include <span>

inline constexpr std::int64_t pageWords = 1024;
inline constexpr std::int64_t wordBytes = 8;
inline constexpr std::int64_t pageBytes = pageWords * wordBytes;

// Positions count bytes from 0. Bytes that were never written read as 0, also those behind the end of the file.
int IBRD02(BlockFile& file, std::int64_t position, std::span<std::byte> to);
int IBWT02(BlockFile& file, std::int64_t position, std::span<const std::byte> from);

// Writes the changed pages of a file, in their order. One that cannot be written does not keep back the others; the
// answer is the first error, and these pages stay changed.
int flushPages(BlockFile& file);

// Gives the pages of a file free, changed or not. REQUIRED before the object of a file goes away.
void forgetPages(const BlockFile& file);
