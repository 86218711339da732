// resultfiles.h
//
// Results of an analysis as files, for tests and for trying the program. The files are made here byte by byte, without
// the program's own writers.
//
//     ResultRecords ship = analysedShip();                        // heave in two directions, at two frequencies
//     ship.push_back({"WSECTION", {5, 1, 1, 0, 12}});
//     writeTob("T1.TOB", ship);

#pragma once

#include "resultfile/openresults.h"
#include "resultfile/resultfile.h"

#include <string>
#include <vector>

struct ResultRecord {
  std::string group;
  std::vector<float> words;            // word 1 is their number
  std::vector<std::string> lines = {}; // of a text
};
using ResultRecords = std::vector<ResultRecord>;

// A ship of 100 m at 5 m/s. Heave, at (direction, frequency):
//     (90, 1.0) 0.3 + 0.4 i   (90, 0.5) 0.6 - 0.8 i   (0, 1.0) -0.5   (0, 0.5) 1.2 i
ResultRecords analysedShip();

// Two bodies that float near each other, HULL (that ship) and BARGE (50 m, at rest), which moves half as much. Their
// added masses at 1.0 rad/s have the element 33: 10 and 40 of their own, 20 of HULL with BARGE, 30 of BARGE with HULL.
ResultRecords twoBodies();

// The wave that a result is for.
ResultRecord waveRecord(int reference, int heading, double radians, int frequencyNumber, double frequency);

// The two waves that a result of second order is for.
ResultRecord pairOfWaves(float number, float degrees1, float degrees2, float frequency1, float frequency2);

// A matrix of two bodies (twice the same one for its own). code: 11 mass, 12 added mass, 21 potential and 22 viscous
// damping, 31 restoring, 32 anchoring. An element 35 is in row 3 and column 5.
struct MatrixElement {
  int element;
  float value;
};
ResultRecord matrixRecord(int number, int first, int second, int reference, int code,
                          const std::vector<MatrixElement>& elements);

// Whether the file has the record IEND, as it must.
enum class FileEnd { complete, missing };

// Text, with numbers of 16 or 24 columns.
void writeTob(const std::string& path, const ResultRecords& records, int width = 16, FileEnd end = FileEnd::complete);
// Binary records, of 1024 words.
void writeToj(const std::string& path, const ResultRecords& records);

// A ship with motions and forces for 36 directions and 200 frequencies, and so many sections: each adds 2.8 MB of text.
// With several speeds the frequencies are shared out among them: the file has the same size.
ResultRecords largeAnalysis(int sections, int speeds = 1);

// Direct access, through the program's own routines.
inline void writeToq(const std::string& path, const ResultRecords& records) {
  OPEN73(path, "NEW");
  RSPTAB();
  for (const ResultRecord& record : records) PRES73(record.group, record.words);
  CLOS73();
}
