// curves.h
//
// The data of graphs: vectors of values, and curves made of them.
//
//     DWKCUR(); DWKVEC();                                        // forget the last graph's data
//     CurveAnswer heave = DWACUR(periods, amplitudes, "HEAVE", "Points");
//     if (heave.status != 0) message(..., "Too many curves ...");
//
// or step by step, for surfaces and for vectors that several curves share:
//
//     VectorAnswer x = DWPVEC(periods);                          // and y, z
//     int curve = DWNCUR({.x = x.id, .y = y.id, .z = z.id}, "HEAVE");
//     int status = DWOCUR(curve, "Surface");                     // onto the selected graph (graph.h)
//
// There is room for 100 vectors with 20000 values in all, and for 100 curves. A value of 1.0e30 or more, or one that
// is no number, is missing: the curve has a gap there.

#pragma once

#include <span>
#include <string>
#include <string_view>

// ---- Vectors

struct VectorAnswer {
  int id = -1;
  int status = 0; // 0; 1: no room, and nothing has changed
};
VectorAnswer DWPVEC(std::span<const float> values);
VectorAnswer DWPVEC(std::span<const std::string> labels); // of pies

// Replaces the values of a vector; their number may differ. 0; 1: no room, 2: there is no such vector.
int DWPVEC(int vector, std::span<const float> values);

void DWKVEC(int vector); // deletes one
void DWKVEC();           // deletes all; the next one gets number 1

// ---- Curves

// The vectors of a curve, -1 for none: values along the axes, labels of a pie's segments, widths of bars.
struct CurveVectors {
  int x = -1;
  int y = -1;
  int z = -1;
  int label = -1;
  int width = -1;
};

// Makes a curve and answers its number; -1 when there are 100. Numbers of vectors that do not exist count as none.
int DWNCUR(const CurveVectors& vectors, std::string_view legend);

void DWKCUR(); // deletes all curves. Graphs are emptied by DWIDIS.

// Two vectors, a curve of them, and the curve on the selected graph. Nothing happens without values. status: of
// DWPVEC or DWOCUR, whichever refused; the data stored before stay.
struct CurveAnswer {
  int x = -1;
  int y = -1;
  int curve = -1;
  int status = 0;
};
CurveAnswer DWACUR(std::span<const float> x, std::span<const float> y, std::string_view legend,
                   std::string_view type);
