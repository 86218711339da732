// sn_library.cpp
//
// Each standard is a table: the rows give the curves as the standard does, in MPa. What is stored is computed from
// them, in N/m^2.

#include "envfatigue/sn_library.h"

#include "base/text.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <cmath>
#include <string_view>

namespace {

// What follows the first segment.
enum Tail { Hor, Ali, Arb };
constexpr std::string_view tail_texts[] = {"Horisontal tail", "Aligned with first", "Arbitrary tail"};

// Thickness correction: reference and cut-off thickness in metres, exponent.
using Thickness = std::array<float, 3>;

// A curve given by the intercepts of its two lines: log N = log a - M log S. Details thicker than thick (m) are
// corrected with the exponent.
struct LineCurve {
  // Names are at most 16 characters, the width snCurveNameWidth with which the dialogs read them.
  // They must differ between all tables, since install refuses a name that is taken.
  std::string_view name, description;
  // The two lines must meet at logN0; stored does not check it. For KAL2010_D-AIR the first gives
  // log S0 = (12.164 - 7) / 3 = 1.7213 and the second (15.606 - 7) / 5 = 1.7212, both 52.6 MPa. A
  // typing error in one number would show as a step in the curve.
  double m0, logN0, loga0, m1, loga1;
  // Becomes only the text of the tail. The drawing goes by M1, so Hor has to go with M1 = 0.
  Tail tail;
  // Rows that leave these out have no thickness correction.
  float thick = 0, exponent = 0;
};

// A curve given by the end of its first line, (S0, logN0), and a point (Sp, logNp) through which the second one goes.
// Without such a point the first line goes on. M1 = 0: nothing fails below S0.
struct PointCurve {
  std::string_view name, description;
  // Stresses in MPa. Sp = 0 means that there is no second point, and logNp is then not used. With
  // a point, (S0, logN0) and (Sp, logNp) have to lie on one line of slope M1, or the segments do
  // not join.
  double m0, s0, logN0, m1, sp, logNp;
  // Reference and cut-off may differ here, unlike in LineCurve. Empty braces give three zeros,
  // which is no correction.
  Thickness thickness;
  // The tables without this column leave it at 0, and their curves are drawn without a mean.
  float deviation = 0; // of log10 K0
};

// clang-format off

constexpr LineCurve kal_old[] = {
  // name      description                                     M0 logN0 log a0 M1 log a1 tail
  {"KALC-I",   "KALC I-curve welded joint air or CP",          3,    7, 12.65, 5, 16.42,  Arb},
  {"KALC-Ib",  "KALC Ib-curve welded joint air or CP",         3,    7, 12.76, 3, 12.76,  Ali},
  {"KALC-II",  "KALC II-curve base material corrosive envir.", 3,    7, 12.38, 3, 12.38,  Ali},
  {"KALC-III", "KALC III-curve base material air or CP",       3,    7, 12.89, 5, 16.81,  Arb},
  {"KALCIIIb", "KALC IIIb-curve base material air or CP",      3,    7,    13, 3,    13,  Ali},
  {"KALC-IV",  "KALC IV-curve base material corrosive envir.", 3,    7, 12.62, 3, 12.62,  Ali},
};

// M1 = 0 gives a horizontal tail from logN0 = 8.30103, which is 2E8 cycles. Stored, the intercept
// is 8.30103 + 4.1 * (log10 34 + 6) = 39.180.
constexpr PointCurve kal_x[] = {
  // name   description                     M0  S0    logN0 M1 Sp logNp thickness deviation
  {"KAL-X", "Quorvalindesstrand X-curve", 4.1, 34, 8.30103, 0, 0,    0, {},             0.4},
};

// S0 belongs to the design curve, and the mean lies two deviations higher. For NS-D-SEA the stored
// intercept is 8.30103 + 3 * (log10 19.659 + 6) = 30.182, and the mean 30.182 + 2 * 0.2095 =
// 30.601.
constexpr PointCurve ns_3472[] = {
  // name      description                        M0      S0    logN0 M1 Sp logNp thickness deviation
  {"NS-B-SEA", "NS 3472 B-curve sea cathodic",    4, 47.437, 8.30103, 0, 0,    0, {},          0.1821},
  {"NS-C-SEA", "NS 3472 C-curve sea cathodic",  3.5, 33.221, 8.30103, 0, 0,    0, {},          0.2041},
  {"NS-D-SEA", "NS 3472 D-curve sea cathodic",    3, 19.659, 8.30103, 0, 0,    0, {},          0.2095},
  {"NS-E-SEA", "NS 3472 E-curve sea cathodic",    3, 17.299, 8.30103, 0, 0,    0, {},          0.2509},
  {"NS-F-SEA", "NS 3472 F-curve sea cathodic",    3, 14.671, 8.30103, 0, 0,    0, {},          0.2183},
  {"NS-F2-SE", "NS 3472 F2-curve sea cathodic",   3, 12.914, 8.30103, 0, 0,    0, {},          0.2279},
  {"NS-G-SEA", "NS 3472 G-curve sea cathodic",    3, 10.738, 8.30103, 0, 0,    0, {},          0.1793},
  {"NS-T-SEA", "NS 3472 T-curve sea cathodic",    3,  19.39, 8.30103, 0, 0,    0, {},          0.2484},
  {"NS-W-SEA", "NS 3472 W-curve sea cathodic",    3,  9.233, 8.30103, 0, 0,    0, {},          0.1846},
};

// Horizontal tails from 2E8 cycles. API-XP has no deviation, so a graph of it alone shows one
// line, while API-X gets its mean as well.
constexpr PointCurve api[] = {
  // name    description        M0  S0    logN0 M1 Sp logNp thickness deviation
  {"API-X",  "API X-curve",  4.38, 35, 8.30103, 0, 0,    0, {},          0.2838},
  {"API-XP", "API XP-curve", 3.74, 23, 8.30103, 0, 0,    0, {},               0},
};

constexpr PointCurve norsok[] = {
  // name     description                     M0      S0 logN0 M1     Sp logNp thickness
  {"NO-B1-S", "NORSOK curve B1 sea cathodic", 3,  148.3,    6, 5, 59.04,    8, {}},
  {"NO-B2-S", "NORSOK curve B2 sea cathodic", 3, 129.76,    6, 5, 51.66,    8, {}},
  {"NO-C-S",  "NORSOK curve C sea cathodic",  3, 115.86,    6, 5, 46.12,    8, {0.025, 0.025, 0.15}},
  {"NO-C1-S", "NORSOK curve C1 sea cathodic", 3, 103.81,    6, 5, 41.33,    8, {0.025, 0.025, 0.15}},
  {"NO-C2-S", "NORSOK curve C2 sea cathodic", 3,  92.68,    6, 5,  36.9,    8, {0.025, 0.025, 0.15}},
  {"NO-D-S",  "NORSOK curve D sea cathodic",  3,  83.41,    6, 5, 33.21,    8, {0.025, 0.025, 0.2}},
  {"NO-E-S",  "NORSOK curve E sea cathodic",  3,  74.14,    6, 5, 29.52,    8, {0.025, 0.025, 0.2}},
  {"NO-F-S",  "NORSOK curve F sea cathodic",  3,   65.8,    6, 5,  26.2,    8, {0.025, 0.0249, 0.25}},
  {"NO-F1-S", "NORSOK curve F1 sea cathodic", 3,  58.39,    6, 5, 23.24,    8, {0.025, 0.0249, 0.25}},
  {"NO-F3-S", "NORSOK curve F3 sea cathodic", 3,  51.91,    6, 5, 20.66,    8, {0.025, 0.0249, 0.25}},
  {"NO-G-S",  "NORSOK curve G sea cathodic",  3,  46.34,    6, 5, 18.45,    8, {0.025, 0.0249, 0.25}},
  {"NO-W1-S", "NORSOK curve W1 sea cathodic", 3,  41.71,    6, 5, 16.61,    8, {0.025, 0.0249, 0.25}},
  {"NO-W2-S", "NORSOK curve W2 sea cathodic", 3,  37.07,    6, 5, 14.76,    8, {0.025, 0.0249, 0.25}},
  {"NO-W3-S", "NORSOK curve W3 sea cathodic", 3,  33.36,    6, 5, 13.28,    8, {0.025, 0.0249, 0.25}},
  {"NO-T-S",  "NORSOK curve T sea cathodic",  3,  83.41,    6, 5, 20.95,    9, {0.032, 0.032, 0.25}},
};

// The factor in a description divides the stresses of curve P in the same environment: 84 / 1.14 =
// 73.68 for E with CP, 53 / 1.14 = 46.49 in air, 17.18 / 1.14 = 15.07 with FC. So a change to a P
// row concerns the rows derived from it. The FC rows have M1 = M0 and no second point, which makes
// them one straight line. T stands by itself.
constexpr PointCurve hse[] = {
  // name      description                    M0      S0  logN0 M1     Sp logNp thickness
  {"HSE-T-IA", "HSE curve T in Air",          3,     67,     7, 5, 42.21,    8, {0.016, 0.016, 0.3}},
  {"HSE-T-FC", "HSE curve T sea FC",          3,  21.54,     8, 3,     0,    0, {0.016, 0.016, 0.3}},
  {"HSE-T-CP", "HSE curve T sea CP",          3,     95, 6.242, 5, 42.21,    8, {0.016, 0.016, 0.3}},
  {"HSE-P-CP", "HSE curve P(D) sea CP",       3,     84, 6.011, 5, 33.68,    8, {0.016, 0.016, 0.3}},
  {"HSE-E-CP", "HSE curve E (1.14P) sea CP",  3,  73.68, 6.011, 5, 29.55,    8, {0.016, 0.016, 0.3}},
  {"HSE-F-CP", "HSE curve F (1.34P) sea CP",  3,  62.69, 6.011, 5, 25.14,    8, {0.016, 0.016, 0.3}},
  {"HSE-F2CP", "HSE curve F2 (1.52P) sea CP", 3,  55.26, 6.011, 5, 22.16,    8, {0.016, 0.016, 0.3}},
  {"HSE-G-CP", "HSE curve G (1.83P) sea CP",  3,   45.9, 6.011, 5, 18.41,    8, {0.016, 0.016, 0.3}},
  {"HSE-W-CP", "HSE curve W (2.54P) sea CP",  3,  33.07, 6.011, 5, 13.26,    8, {0.016, 0.016, 0.3}},
  {"HSE-C-CP", "HSE curve C (0.76P) sea CP",  3, 110.53, 6.011, 5, 44.32,    8, {0.016, 0.016, 0.3}},
  {"HSE-P-FC", "HSE curve P(D) sea FC",       3,  17.18,     8, 3,     0,    0, {0.016, 0.016, 0.3}},
  {"HSE-E-FC", "HSE curve E (1.14P) sea FC",  3,  15.07,     8, 3,     0,    0, {0.016, 0.016, 0.3}},
  {"HSE-F-FC", "HSE curve F (1.34P) sea FC",  3,  12.82,     8, 3,     0,    0, {0.016, 0.016, 0.3}},
  {"HSE-F2FC", "HSE curve F2 (1.52P) sea FC", 3,   11.3,     8, 3,     0,    0, {0.016, 0.016, 0.3}},
  {"HSE-G-FC", "HSE curve G (1.83P) sea FC",  3,   9.39,     8, 3,     0,    0, {0.016, 0.016, 0.3}},
  {"HSE-W-FC", "HSE curve W (2.54P) sea FC",  3,   6.76,     8, 3,     0,    0, {0.016, 0.016, 0.3}},
  {"HSE-C-FC", "HSE curve C (0.76P) sea FC",  3,   22.6,     8, 3,     0,    0, {0.016, 0.016, 0.3}},
  {"HSE-P-IA", "HSE curve P(D) in Air",       3,     53,     7, 5, 33.68,    8, {0.016, 0.016, 0.3}},
  {"HSE-E-IA", "HSE curve E (1.14P) in Air",  3,  46.49,     7, 5, 29.55,    8, {0.016, 0.016, 0.3}},
  {"HSE-F-IA", "HSE curve F (1.34P) in Air",  3,  39.55,     7, 5, 25.14,    8, {0.016, 0.016, 0.3}},
  {"HSE-F2IA", "HSE curve F2 (1.52P) in Air", 3,  34.87,     7, 5, 22.16,    8, {0.016, 0.016, 0.3}},
  {"HSE-G-IA", "HSE curve G (1.83P) in Air",  3,  28.96,     7, 5, 18.41,    8, {0.016, 0.016, 0.3}},
  {"HSE-W-IA", "HSE curve W (2.54P) in Air",  3,  20.87,     7, 5, 13.26,    8, {0.016, 0.016, 0.3}},
  {"HSE-C-IA", "HSE curve C (0.76P) in Air",  3,  69.74,     7, 5, 44.32,    8, {0.016, 0.016, 0.3}},
};

// The two lines of a curve meet at S0 = Sp 10^(1/5). So S0 of F is 39.62, not 46.82, which is almost that of E and
// would make lives 1.65 times too long.
constexpr PointCurve doe[] = {
  // name    description            M0     S0 logN0 M1     Sp logNp thickness
  {"DOE-E",  "DOE curve E in Air",  3, 46.96,    7, 5, 29.63,    8, {0.022, 0.022, 0.25}},
  {"DOE-F",  "DOE curve F in Air",  3, 39.62,    7, 5,    25,    8, {0.022, 0.022, 0.25}},
  {"DOE-F2", "DOE curve F2 in Air", 3, 35.05,    7, 5, 22.12,    8, {0.022, 0.022, 0.25}},
  {"DOE-T",  "DOE curve T in Air",  3, 52.63,    7, 5, 33.21,    8, {0.032, 0.032, 0.25}},
};

// Slopes differ by curve here: B goes from 4 to 6, C from 3.5 to 5.5, the others from 3 to 5. The
// free corrosion rows repeat M0 as M1 and have no second point, so their first line goes on; a
// slope changed in one column must be changed in the other. For T the cut-off lies well below the
// reference, 0.022 against 0.032.
constexpr PointCurve abs_guide[] = {
  // name      description                                M0     S0  logN0   M1     Sp logNp thickness
  {"ABS-T-A",  "ABS curve T in Air",                      3,  52.7,     7,   5, 33.23,    8, {0.032, 0.022, 0.25}},
  {"ABS-T-FC", "ABS curve T sea FC",                      3, 16.95,     8,   3,     0,    0, {0.032, 0.022, 0.25}},
  {"ABS-T-CP", "ABS curve T sea CP",                      3,  74.5, 6.248,   5, 33.23,    8, {0.032, 0.022, 0.25}},
  {"ABS-B-A",  "ABS curve B in Air",                      4, 100.2,     7,   6, 68.35,    8, {0.022, 0.0219, 0.25}},
  {"ABS-C-A",  "ABS curve C in Air",                    3.5,  78.2,     7, 5.5, 51.46,    8, {0.022, 0.0219, 0.25}},
  {"ABS-D-A",  "ABS curve D in Air",                      3,  53.4,     7,   5, 33.67,    8, {0.022, 0.0219, 0.25}},
  {"ABS-E-A",  "ABS curve E in Air",                      3,    47,     7,   5, 29.67,    8, {0.022, 0.0219, 0.25}},
  {"ABS-F-A",  "ABS curve F in Air",                      3,  39.8,     7,   5,  25.1,    8, {0.022, 0.0219, 0.25}},
  {"ABS-F2A",  "ABS curve F2 in Air",                     3,    35,     7,   5, 22.11,    8, {0.022, 0.0219, 0.25}},
  {"ABS-G-A",  "ABS curve G in Air",                      3,  29.2,     7,   5, 18.45,    8, {0.022, 0.0219, 0.25}},
  {"ABS-W-A",  "ABS curve W in Air",                      3,  25.2,     7,   5, 15.91,    8, {0.022, 0.0219, 0.25}},
  {"ABS-B-CP", "ABS curve B, sea Cathodic Protection",    4, 158.5, 5.806,   6, 68.35,    8, {0.022, 0.0219, 0.25}},
  {"ABS-C-CP", "ABS curve C, sea Cathodic Protection",  3.5, 123.7, 5.908, 5.5, 51.46,    8, {0.022, 0.0219, 0.25}},
  {"ABS-D-CP", "ABS curve D, sea Cathodic Protection",    3,  84.4, 6.004,   5, 33.67,    8, {0.022, 0.0219, 0.25}},
  {"ABS-E-CP", "ABS curve E, sea Cathodic Protection",    3,  74.4, 6.004,   5, 29.67,    8, {0.022, 0.0219, 0.25}},
  {"ABS-F-CP", "ABS curve F, sea Cathodic Protection",    3,  62.9, 6.004,   5,  25.1,    8, {0.022, 0.0219, 0.25}},
  {"ABS-F2CP", "ABS curve F2, sea Cathodic Protection",   3,  55.4, 6.004,   5, 22.11,    8, {0.022, 0.0219, 0.25}},
  {"ABS-G-CP", "ABS curve G, sea Cathodic Protection",    3,  46.2, 6.004,   5, 18.45,    8, {0.022, 0.0219, 0.25}},
  {"ABS-W-CP", "ABS curve W, sea Cathodic Protection",    3,  39.8, 6.004,   5, 15.91,    8, {0.022, 0.0219, 0.25}},
  {"ABS-B-FC", "ABS curve B, sea Free Corrosion",         4, 42.85,     8,   4,     0,    0, {0.022, 0.0219, 0.25}},
  {"ABS-C-FC", "ABS curve C, sea Free Corrosion",       3.5, 29.59,     8, 3.5,     0,    0, {0.022, 0.0219, 0.25}},
  {"ABS-D-FC", "ABS curve D, sea Free Corrosion",         3, 17.18,     8,   3,     0,    0, {0.022, 0.0219, 0.25}},
  {"ABS-E-FC", "ABS curve E, sea Free Corrosion",         3, 15.14,     8,   3,     0,    0, {0.022, 0.0219, 0.25}},
  {"ABS-F-FC", "ABS curve F, sea Free Corrosion",         3, 12.81,     8,   3,     0,    0, {0.022, 0.0219, 0.25}},
  {"ABS-F2FC", "ABS curve F2, sea Free Corrosion",        3, 11.27,     8,   3,     0,    0, {0.022, 0.0219, 0.25}},
  {"ABS-G-FC", "ABS curve G, sea Free Corrosion",         3,  9.41,     8,   3,     0,    0, {0.022, 0.0219, 0.25}},
  {"ABS-W-FC", "ABS curve W, sea Free Corrosion",         3,  8.11,     8,   3,     0,    0, {0.022, 0.0219, 0.25}},
};

constexpr LineCurve kal_cn_30_7[] = {
  // name              description                             M0 logN0  log a0 M1  log a1 tail
  {"KAL2010_KALC-I",   "Welded joint air/cathodic protected",  3,    7, 12.164, 5, 15.606,  Arb},
  {"KAL2010_KALC-III", "Base material air/cathodic protected", 4,    7, 15.117, 5, 17.146,  Arb},
  {"KAL2010_KALC-IV",  "Base material corrosive environment",  3,    7, 12.436, 3, 12.436,  Ali},
};

// In air the lines meet at 1E7 cycles, with cathodic protection at 1E6. Both share the second
// line: D has 15.606 in either case, and only the first intercept differs. The free corrosion rows
// hold the same line twice, so they do not bend although their tail is called arbitrary. HS-BMAIR
// is the one row with a horizontal tail: (17.446 - 6.30103) / 4.7 = 2.371 puts it at 235 MPa.
constexpr LineCurve kal_rp_c203[] = {
  // name              description                               M0    logN0  log a0   M1  log a1 tail  thick   exp
  {"KAL2010_B1-AIR",   "B1-curve air weld connection",           4,       7, 15.117,   5, 17.146, Arb,     0,     0},
  {"KAL2010_B2-AIR",   "B2-curve air weld connection",           4,       7, 14.885,   5, 16.856, Arb,     0,     0},
  {"KAL2010_C-AIR",    "C-curve air weld connection",            3,       7, 12.592,   5,  16.32, Arb, 0.025,  0.15},
  {"KAL2010_C1-AIR",   "C1-curve air weld connection",           3,       7, 12.449,   5, 16.081, Arb, 0.025,  0.15},
  {"KAL2010_C2-AIR",   "C2-curve air weld connection",           3,       7, 12.301,   5, 15.835, Arb, 0.025,  0.15},
  {"KAL2010_D-AIR",    "D-curve air weld connection",            3,       7, 12.164,   5, 15.606, Arb, 0.025,   0.2},
  {"KAL2010_E-AIR",    "E-curve air weld connection",            3,       7,  12.01,   5,  15.35, Arb, 0.025,   0.2},
  {"KAL2010_F-AIR",    "F-curve air weld connection",            3,       7, 11.855,   5, 15.091, Arb, 0.025,  0.25},
  {"KAL2010_F1-AIR",   "F1-curve air weld connection",           3,       7, 11.699,   5, 14.832, Arb, 0.025,  0.25},
  {"KAL2010_F3-AIR",   "F3-curve air weld connection",           3,       7, 11.546,   5, 14.576, Arb, 0.025,  0.25},
  {"KAL2010_G-AIR",    "G-curve air weld connection",            3,       7, 11.398,   5,  14.33, Arb, 0.025,  0.25},
  {"KAL2010_W1-AIR",   "W1-curve air weld connection",           3,       7, 11.261,   5, 14.101, Arb, 0.025,  0.25},
  {"KAL2010_W2-AIR",   "W2-curve air weld connection",           3,       7, 11.107,   5, 13.845, Arb, 0.025,  0.25},
  {"KAL2010_W3-AIR",   "W3-curve air weld connection",           3,       7,  10.97,   5, 13.617, Arb, 0.025,  0.25},
  {"KAL2010_T-AIR",    "T-curve air tubular joint",              3,       7, 12.164,   5, 15.606, Arb, 0.032,  0.25},
  {"KAL2010_B1-SEACP", "B1-curve sea cathodic protection",       4,       6, 14.917,   5, 17.146, Arb,     0,     0},
  {"KAL2010_B2-SEACP", "B2-curve sea cathodic protection",       4,       6, 14.685,   5, 16.856, Arb,     0,     0},
  {"KAL2010_C-SEACP",  "C-curve sea cathodic protection",        3,       6, 12.192,   5,  16.32, Arb, 0.025,  0.15},
  {"KAL2010_C1-SEACP", "C1-curve sea cathodic protection",       3,       6, 12.049,   5, 16.081, Arb, 0.025,  0.15},
  {"KAL2010_C2-SEACP", "C2-curve sea cathodic protection",       3,       6, 11.901,   5, 15.835, Arb, 0.025,  0.15},
  {"KAL2010_D-SEACP",  "D-curve sea cathodic protection",        3,       6, 11.764,   5, 15.606, Arb, 0.025,   0.2},
  {"KAL2010_E-SEACP",  "E-curve sea cathodic protection",        3,       6,  11.61,   5,  15.35, Arb, 0.025,   0.2},
  {"KAL2010_F-SEACP",  "F-curve sea cathodic protection",        3,       6, 11.455,   5, 15.091, Arb, 0.025,  0.25},
  {"KAL2010_F1-SEACP", "F1-curve sea cathodic protection",       3,       6, 11.299,   5, 14.832, Arb, 0.025,  0.25},
  {"KAL2010_F3-SEACP", "F3-curve sea cathodic protection",       3,       6, 11.146,   5, 14.576, Arb, 0.025,  0.25},
  {"KAL2010_G-SEACP",  "G-curve sea cathodic protection",        3,       6, 10.998,   5,  14.33, Arb, 0.025,  0.25},
  {"KAL2010_W1-SEACP", "W1-curve sea cathodic protection",       3,       6, 10.861,   5, 14.101, Arb, 0.025,  0.25},
  {"KAL2010_W2-SEACP", "W2-curve sea cathodic protection",       3,       6, 10.707,   5, 13.845, Arb, 0.025,  0.25},
  {"KAL2010_W3-SEACP", "W3-curve sea cathodic protection",       3,       6,  10.57,   5, 13.617, Arb, 0.025,  0.25},
  {"KAL2010_T-SEACP",  "T-curve sea cathodic protection",        3,       6, 11.764,   5, 15.606, Arb, 0.032,  0.25},
  {"KAL2010_B1-SEAFC", "B1-curve sea free corrosion",            3,       7, 12.436,   3, 12.436, Arb,     0,     0},
  {"KAL2010_B2-SEAFC", "B2-curve sea free corrosion",            3,       7, 12.262,   3, 12.262, Arb,     0,     0},
  {"KAL2010_C-SEAFC",  "C-curve sea free corrosion",             3,       7, 12.115,   3, 12.115, Arb, 0.025,  0.15},
  {"KAL2010_C1-SEAFC", "C1-curve sea free corrosion",            3,       7, 11.972,   3, 11.972, Arb, 0.025,  0.15},
  {"KAL2010_C2-SEAFC", "C2-curve sea free corrosion",            3,       7, 11.824,   3, 11.824, Arb, 0.025,  0.15},
  {"KAL2010_D-SEAFC",  "D-curve sea free corrosion",             3,       7, 11.687,   3, 11.687, Arb, 0.025,   0.2},
  {"KAL2010_E-SEAFC",  "E-curve sea free corrosion",             3,       7, 11.533,   3, 11.533, Arb, 0.025,   0.2},
  {"KAL2010_F-SEAFC",  "F-curve sea free corrosion",             3,       7, 11.378,   3, 11.378, Arb, 0.025,  0.25},
  {"KAL2010_F1-SEAFC", "F1-curve sea free corrosion",            3,       7, 11.222,   3, 11.222, Arb, 0.025,  0.25},
  {"KAL2010_F3-SEAFC", "F3-curve sea free corrosion",            3,       7, 11.068,   3, 11.068, Arb, 0.025,  0.25},
  {"KAL2010_G-SEAFC",  "G-curve sea free corrosion",             3,       7, 10.921,   3, 10.921, Arb, 0.025,  0.25},
  {"KAL2010_W1-SEAFC", "W1-curve sea free corrosion",            3,       7, 10.784,   3, 10.784, Arb, 0.025,  0.25},
  {"KAL2010_W2-SEAFC", "W2-curve sea free corrosion",            3,       7,  10.63,   3,  10.63, Arb, 0.025,  0.25},
  {"KAL2010_W3-SEAFC", "W3-curve sea free corrosion",            3,       7, 10.493,   3, 10.493, Arb, 0.025,  0.25},
  {"KAL2010_T-SEAFC",  "T-curve sea free corrosion",             3,       7, 11.687,   3, 11.687, Arb, 0.032,  0.25},
  {"KAL2010_HS-BMAIR", "HS-curve Base Material Air HS steel",  4.7, 6.30103, 17.446,   0,      0, Hor,     0,     0},
  {"KAL2010_HS-BMVAM", "BM HS steel. Variable Ampl. > 235MPa", 4.7,       7,  17.77, 4.7,  17.77, Arb,     0,     0},
  {"KAL2010_HS-SEACP", "HS-curve Base Mater. HS steel Sea CP", 4.7,       7, 17.446, 4.7, 17.446, Arb,     0,     0},
  {"KAL2010_UM-TC",    "Pipe umbilicals thickness correction",   4,       7, 15.301,   5, 17.376, Arb, 0.001,  0.25},
  {"KAL2010_UM-BM",    "Pipe umbilicals base material",          4,       7, 15.301,   5, 17.376, Arb,     0,     0},
  {"KAL2010_CN-AIR",   "C-curve cast nodes air",                 3,       7, 12.592,   5,  16.32, Arb, 0.038,  0.15},
  {"KAL2010_CN-SEACP", "C-curve cast nodes sea cath. protect",   3,       6, 12.192,   5,  16.32, Arb, 0.038,  0.15},
  {"KAL2010_CN-SEAFC", "C-curve cast node sea free corrosion",   3,       7, 12.115,   3, 12.115, Arb, 0.038,  0.15},
};

// clang-format on

SnCurve stored(const LineCurve& from) {
  // log a for stresses in N/m^2
  const double logA0 = from.loga0 + 6 * from.m0;
  // One MPa is 1E6 N/m^2, so log S grows by 6 and the intercept by 6 M for the same N.
  // KAL2010_D-AIR gets logA0 = 12.164 + 18 = 30.164 and logA1 = 15.606 + 30 = 45.606. A horizontal
  // tail has no line and keeps 0.
  const double logA1 = from.m1 > 0 ? from.loga1 + 6 * from.m1 : 0;
  SnCurve curve;
  curve.name = from.name;
  // The third segment is not used by a built-in curve: M2, S1 and logA2 stay 0, and the text says
  // that segment 2 goes on.
  curve.tails = {std::string(tail_texts[from.tail]), "Aligned with second"};
  curve.parameters[snM0] = float(from.m0);
  // The table has no S0, so it is taken from the first line at logN0. For KAL2010_D-AIR that is
  // 10^((30.164 - 7) / 3) = 5.264E7 N/m^2.
  curve.parameters[snS0] = float(std::pow(10, (logA0 - from.logN0) / from.m0));
  curve.parameters[snLogN0] = float(from.logN0);
  curve.parameters[snLogA0] = float(logA0);
  curve.parameters[snM1] = float(from.m1);
  curve.parameters[snLogA1] = float(logA1);
  // The cut-off equals the reference. With an exponent of 0.25 thicknessKind calls this "Standard
  // T curve"; a row without thickness gives three zeros, "None".
  curve.thickness = {from.thick, from.thick, from.exponent};
  return curve;
}

SnCurve stored(const PointCurve& from) {
  // The line through (S0, logN0) with slope M0. Adding 6 turns the logarithm of MPa into that of
  // N/m^2.
  const double logA0 = from.logN0 + from.m0 * (std::log10(from.s0) + 6);
  // The kind of tail follows from the numbers. M1 has to be tested first, because rows with a
  // horizontal tail have Sp = 0 as well.
  const Tail tail = from.m1 == 0 ? Hor : from.sp == 0 ? Ali : Arb;
  SnCurve curve;
  curve.name = from.name;
  curve.tails = {std::string(tail_texts[tail]), "Aligned with second"};
  curve.parameters[snM0] = float(from.m0);
  curve.parameters[snS0] = float(from.s0 * 1e6);
  curve.parameters[snLogN0] = float(from.logN0);
  curve.parameters[snLogA0] = float(logA0);
  curve.parameters[snM1] = float(from.m1);
  // An aligned tail is the same line, so it keeps the intercept. This holds only because such rows
  // repeat M0 as M1. For a horizontal tail logA1 stays 0.
  if (tail == Ali) curve.parameters[snLogA1] = float(logA0);
  // The line of slope M1 through (Sp, logNp). HSE-T-IA gets 8 + 5 * (log10 42.21 + 6) = 46.127.
  if (tail == Arb) curve.parameters[snLogA1] = float(from.logNp + from.m1 * (std::log10(from.sp) + 6));
  curve.thickness = from.thickness;
  // Only this kind of row carries a deviation; curves made from a LineCurve keep 0.
  curve.deviation = from.deviation;
  return curve;
}

// Adds the curves of a table. The description is followed by the unit, in a column of its own.
template <class Curve, std::size_t count>
void add(std::vector<SnCurve>& curves, std::string_view type, const Curve (&table)[count], std::size_t column = 45,
         std::string_view unit = "(Units: N/m^2)") {
  // The type of the row selects the overload of stored. Type and text are set here, since a row
  // does not know its standard.
  for (const Curve& from : table) {
    curves.push_back(stored(from));
    curves.back().type = type;
    // Brings each description to the same width first, so that the units line up in a list of
    // curves.
    curves.back().text = fit(from.description, column).append(unit);
  }
}

// The installers name a curve in a field of their own width; 0: as wide as the name.
void reportExisting(int installer, const SnCurve& curve, const std::string& type) {
  // One entry per installer, which is numbered from 1. Another installer needs an entry here, or
  // the index runs past the end.
  constexpr std::size_t widths[] = {8, 12, 0, 0};
  // The dollar signs are the field into which the name is put, so there must be at least as many
  // as the name has characters. API-X from installer 2 gets 12, KAL2010_C-AIR from installer 4
  // gets its own 13.
  const std::string field(std::max(widths[installer - 1], curve.name.size()), '$');
  message(Severity::warning,
          "SN-curve " + field + " already exists" + (installer <= 2 ? "\n" : " ") + "of type:", curve.name, type);
}

// The field is as wide as the name, whichever installer it is.
void reportFailed(const SnCurve& curve, int status) {
  message(Severity::warning, "Cannot establish SN-curve " + std::string(curve.name.size(), '$') + " status",
          curve.name, status);
}

// Writes the curves one by one and stops at the first that exists or gets no record, with -1.
// Those written before it stay, so a second attempt stops at the first of them.
int install(int installer) {
  for (const SnCurve& curve : builtinSnCurves(installer)) {
    // Keeps names unique, as every lookup of a curve goes by name alone. The type of the existing
    // curve is told, which shows whether it is a user's curve or a built-in one.
    if (const db::Row existing = db::find(SNC::NAM, curve.name)) {
      reportExisting(installer, curve, existing.get(SNC::TYP));
      return -1;
    }
    // The record is made directly because its status is wanted for the report.
    const NewRecord made = DSRECN(SNC::table.meaning().table);
    if (made.status != 0) {
      reportFailed(curve, made.status);
      return -1;
    }
    // Fills every field of the new record, so none is left from its creation.
    storeSnCurve(db::Row(made.address), curve);
  }
  return 0;
}

} // namespace

// Works from the tables alone and neither reads nor writes the database. A number outside 1 to 4
// gives an empty list.
std::vector<SnCurve> builtinSnCurves(int installer) {
  std::vector<SnCurve> curves;
  switch (installer) {
  case 1:
    add(curves, "LIBRARY-KALOLD", kal_old);
    for (SnCurve& curve : curves) curve.parameters[snLogN1] = curve.parameters[snLogA1];
    break;
  case 2:
    // The order here is the order of writing, and so decides which standards are already in the
    // table when install stops halfway.
    add(curves, "LIBRARY-KALOLD", kal_x);
    add(curves, "LIBRARY-NS", ns_3472);
    add(curves, "LIBRARY-API", api);
    add(curves, "LIBRARY-NORSOK", norsok);
    add(curves, "LIBRARY-HSE", hse);
    add(curves, "LIBRARY-DOE", doe);
    add(curves, "LIBRARY-ABS", abs_guide);
    break;
  case 3:
    // The description gets a narrower column than the default 45, which leaves room for the name
    // of the standard before the unit.
    add(curves, "LIBRARY-KALCN30.7-2010", kal_cn_30_7, 37, "CN-30.7-2010    (N/m^2)");
    for (SnCurve& curve : curves) curve.parameters[snLogN1] = curve.parameters[snLogA1];
    break;
  case 4: add(curves, "LIBRARY-KALRPC203-2010", kal_rp_c203, 37, "KAL-RP-C203-2010 (N/m^2)"); break;
  }
  return curves;
}

// 0 when all curves of the group were written, otherwise -1. The four groups have no name in
// common, so they can be installed in any order and one can be left out.
int EFSNL1() { return install(1); }
int EFSNL2() { return install(2); }
int EFSNL3() { return install(3); }
int EFSNL4() { return install(4); }
