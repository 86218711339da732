// store.h
//
// Start of the database engine, and the memory in which it works.
//
//     DSINIT(10, 4, 4, 8, 5, 6, 6, 1048576);                // once, before anything else
//     int slots = 10;
//     int status = DSDBFO(1, JNEW, "HULL.MOD", slots);      // the file: dbfile.h
//     DirectoryShape shape{.title = "Common data"};
//     status = DSDIRO(1, 1, JNEWRW, shape);                 // a directory in it, now the current one: directory.h
//     DEDIDT(); DEDYDT();                                   // its tables for names and dynamic arrays
//     DSTAB("SUP", JINIT, "Data sets"); DSFLD("SUP.NAM", ...); // tables and their fields: schema.h
//     status = DSDIRU(1, 1); DEDCID();
//     ...                                                   // read and write the rows of the tables: rows.h
//     saveDatabase();                                       // whenever something should be safe: dbfile.h
//     DSDBFS(0, 0);                                         // save and close everything
//
// All records live in pages of 4096 words, which move between the file and one block of memory as they are needed.
// A record is named by its address, which stays valid until the record is deleted; -1 (JNOADR) is "no record".

#pragma once

#include <cstdint>

using RecordAddress = std::int32_t;

inline constexpr int largestMemory = 134217728;

// Sets up the memory. Word sizes other than 4, 4 and 8 bytes are refused.
//     directories   how many can be open at a time
//     checkLevel    1 checks nothing, 5 checks every argument; the application runs with 5
//     reportUnit, dumpUnit   shown in the dump only
//     words         the most memory that it may take, as it is needed; 0 means 262,144 words
// The application gives it 512 MB (largestMemory): what a model needs beyond that moves between the file and memory.
// Calling it again forgets everything that was open, without saving: tests do that.
void DSINIT(int directories, int integerBytes, int realBytes, int doubleBytes, int checkLevel, int reportUnit,
            int dumpUnit, int words);

struct DSParameters {
  int version = 0;
  int integerBytes = 0;
  int realBytes = 0;
  int doubleBytes = 0;
  int longestTextKey = 0;
  int pages = 0;
  int pageWords = 0;
};
DSParameters DSPARM();

// Fixes, releases, touches the page of a record in memory, or marks it changed (JPF, JPRT, JPRDT, JPDT, JPT).
void DSPAGE(int option, RecordAddress record);
