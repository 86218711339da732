/*
 * Answers questions about named statistical distributions from constant tables of distributions,
 * input sequences, parameters and constraints, which refer to each other by number. A number is
 * the place of an entry in its table plus the first number of that table, so the order of the rows
 * is part of the data. Callers go from a name to a number, from a distribution to its sequences,
 * and from a sequence to its parameters and constraints. Messages come from a further table and
 * are filled field by field into the message buffer. The only state that changes is the flag of
 * the initialization.
 */
#include "application/statistics/distributions.h"

#include "base/text.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <array>

namespace {

// The ranges must stay apart, because textOf tells the kind of an entry from its number alone.
// With 40 rows the sequences take 51 to 90, and the 35 parameters take 101 to 135.
constexpr int firstSequence = 51, firstParameter = 101, firstConstraint = 151;
// The value at which a distribution is evaluated. It has a row among the parameters so that
// constraints can name it, but no input sequence contains it.
constexpr int argument = 101;
// Characters to which the finished text of a constraint is cut, after the names have been put in.
constexpr std::size_t textWidth = 60;

// Up to so many numbers; the rest are 0.
template <std::size_t most>
struct Numbers {
  // A 0 ends the list, so 0 can never be one of the numbers, and nothing after it is seen.
  std::array<int, most> values{};

  // The numbers before the first 0, or the whole array when it is full. The span points into this
  // object, so it may be handed out for the constant tables but not for a temporary.
  constexpr std::span<const int> used() const { return {values.begin(), std::ranges::find(values, 0)}; }
};

struct Parameter {
  std::string_view name;
  std::string_view description;
  // The kind comes first, then the lower and the upper bound, each as value and flag. Probability
  // has {3, {0, 1}, {1, 3}}: both bounds, 0 with flag 1 and 1 with flag 3.
  ParameterBounds bounds;
};
struct InputSequence {
  std::string_view name;
  std::string_view description;
  // Must agree with the numbers in parameters, which is checked when compiling. The exception is
  // -1, for which the list stays empty.
  int count = 0;
  Numbers<6> parameters = {};
};
struct Distribution {
  std::string_view name;
  std::string_view description;
  int dimension = 1;
  // The alternatives by which a user can specify the distribution, as sequence numbers.
  Numbers<6> sequences = {};
  // Need not be one of the alternatives above: Spline-1Dim is specified by sequence 85 but
  // computed from 86, and Multi-Normal by 79 or 80 but computed from 84.
  int computation = 0;
};
struct Constraint {
  // There may be fewer "$" than parameters, as in "Parameter T will be negative", but never more,
  // since messageOf takes one parameter for each without looking for the end.
  std::string_view text; // each "$" stands for the name of the next parameter
  // The order counts twice: for the names in the text, and for the positions that a caller gets
  // together with the test.
  Numbers<6> parameters = {};
  int test = 0;
  int comparison = 0;             // 1 greater, 2 greater or equal
  // Only passed on to the caller. The constraint is attached to a sequence whatever the
  // distribution, so the caller has to compare.
  Numbers<10> distributions = {}; // for which it holds; none: for all
};

// A new parameter belongs at the end. One put in between would shift the numbers of all that
// follow, while the sequences, the constraints and DISMSG would go on using the old ones.
constexpr Parameter parameters[] = {
    {"Argument", "The argument", {0}},                                           // 101
    {"Lower-Bound", "Lower bound", {0}},                                         // 102
    {"Upper-Bound", "Upper bound", {0}},                                         // 103
    {"Mean", "Mean", {0}},                                                       // 104
    {"Stand-Dev", "Standard deviation", {1, {0, 1}}},                            // 105
    {"Coef-of-Var", "Coefficient of variation (Std.dev/Mean)", {1, {0, 1}}},     // 106
    {"R", "R-1 is the power on (x-low)", {1, {0, 1}}},                           // 107
    {"T", "T-R-1 is the power on (up-x)", {1, {0, 2}}},                          // 108
    {"S", "S-1 is the power on (up-x)", {1, {0, 1}}},                            // 109
    {"Deg-of-Freed", "Degrees of freedom", {1, {0, 1}}},                         // 110
    {"Rate", "Rate (reciprocal of mean)", {1, {0, 1}}},                          // 111
    {"K", "K", {1, {0, 1}}},                                                     // 112
    {"Lambda", "Lambda", {1, {0, 1}}},                                           // 113
    {"Alpha", "Alpha", {1, {0, 1}}},                                             // 114
    {"Beta", "Beta", {1, {0, 1}}},                                               // 115
    {"B", "B", {0}},                                                             // 116
    {"C", "C", {1, {0, 1}}},                                                     // 117
    {"Skewness", "Skewness  (Third central moment)/(Std.dev**3)", {0}},          // 118
    {"Kurtosis", "Kurtosis  (Fourth central moment)/(Std.dev**4)", {1, {0, 1}}}, // 119
    {"Variance", "Variance", {1, {0, 1}}},                                       // 120
    {"Third-C-Mom", "Third central moment", {0}},                                // 121
    {"Fourth-C-Mom", "Fourth central moment", {1, {0, 2}}},                      // 122
    {"Ksi", "Ksi", {1, {0, 1}}},                                                 // 123
    {"KsiP", "KsiP", {4, {0, 6}}},                                               // 124
    {"Mu", "Mean in corresponding normal dist.", {0}},                           // 125
    {"Sigma", "Standard deviation in corresponding normal dist.", {1, {0, 1}}},  // 126
    {"N-Cycles", "No. of cycles", {1, {0, 1}}},                                  // 127
    {"Theta", "Theta", {1, {0, 1}}},                                             // 128
    {"Scale", "Radius of oval along X-axis", {1, {0, 1}}},                       // 129
    {"Most-Likely", "Most likely value (modus)", {0}},                           // 130
    {"Delta", "Delta", {1, {0, 1}}},                                             // 131
    {"Median", "Median  (50% fractile)", {0}},                                   // 132
    {"Number", "Number of observations", {1, {1, 2}}},                           // 133
    {"Probability", "Probability of occurrence", {3, {0, 1}, {1, 3}}},           // 134
    {"M", "M", {1, {0, 1}}},                                                     // 135
};

// The order within a row is the order in which the values are given, and positions of constraints
// count along it. In Mean-StD-Low, {104, 105, 102}, the lower bound is therefore the third value.
// The rows themselves are numbered by place, as the parameters are.
constexpr InputSequence sequences[] = {
    {"Mean-StD", "Mean and Standard deviation", 2, {104, 105}},                                                // 51
    {"Mean-CoV", "Mean and Coefficient of variation", 2, {104, 106}},                                          // 52
    {"Mean-StD-Low", "Mean, Standard deviation and Lower bound", 3, {104, 105, 102}},                          // 53
    {"Mean-CoV-Low", "Mean, Coefficient of variation and Lower bound", 3, {104, 106, 102}},                    // 54
    {"Mean-StD-Lim", "Mean, Standard deviation, Lower bound and Upper bound", 4, {104, 105, 102, 103}},        // 55
    {"Mean-Cov-Lim", "Mean, Coefficient of variation, Lower bound and Upper bound", 4, {104, 106, 102, 103}},  // 56
    {"Mean-Low", "Mean and Lower bound", 2, {104, 102}},                                                       // 57
    {"Low-Mean-Upp", "Lower bound, Mean and Upper bound", 3, {102, 104, 103}},                                 // 58
    {"Low-MostL-Up", "Lower bound, Most likely value and Upper bound", 3, {102, 130, 103}},                    // 59
    {"R-T-Lim", "R, T, Lower bound and Upper bound", 4, {107, 108, 102, 103}},                                 // 60
    {"R-S-Lim", "R, S, Lower bound and Upper bound", 4, {107, 109, 102, 103}},                                 // 61
    {"DoF-Low", "Degrees of freedom and Lower bound", 2, {110, 102}},                                          // 62
    {"Rate-Low", "Rate (Reciprocal of mean) and Lower bound", 2, {111, 102}},                                  // 63
    {"K-Lambda-Low", "K, Lambda and lower bound", 3, {112, 113, 102}},                                         // 64
    {"Al-B-C-Low", "Alpha, B, C and Lower bound", 4, {114, 116, 117, 102}},                                    // 65
    {"Central-Mom", "Mean, Variance, Third and fourth central moments", 4, {104, 120, 121, 122}},              // 66
    {"Moments", "Mean, Standard deviation, Skewness and Kurtosis", 4, {104, 105, 118, 119}},                   // 67
    {"Alpha-B", "Alpha and B", 2, {114, 116}},                                                                 // 68
    {"Alp-Beta-Low", "Alpha, Beta and Lower bound", 3, {114, 115, 102}},                                       // 69
    {"Delt-Bet-Low", "Delta, Beta and Lower bound", 3, {131, 115, 102}},                                       // 70
    {"Sig-KsiP-Low", "Sigma, Ksi-Pareto, Lower bound", 3, {126, 124, 102}},                                    // 71
    {"Sigma-Mu-Low", "Standard deviation and Mean for Normal dist., Lower bound", 3, {126, 125, 102}},         // 72
    {"Mu-Sigma-Lim", "Mean and Stand. dev. for Normal dist., Lower and Upper bound", 4, {125, 126, 102, 103}}, // 73
    {"Mu-CoV-Lim", "Mean and Coef-of-Var for Normal dist., Lower and Upper bound", 4, {125, 106, 102, 103}},   // 74
    {"Sigma-Low", "Standard deviation for Normal dist., Lower bound", 2, {126, 102}},                          // 75
    {"Ksi-Lamb-Low", "Ksi Lambda and Lower bound", 3, {123, 113, 102}},                                        // 76
    {"NCycle-Delta", "No. of cycles and Delta", 2, {127, 131}},                                                // 77
    {"Theta-Low", "Theta and Lower bound", 2, {128, 102}},                                                     // 78
    {"Cor-StD-Mean", "Correlations (upper triangle), Standard deviations and Means", -1, {}},                  // 79
    {"Covar-Mean", "Covariances (upper triangle) and Means", -1, {}},                                          // 80
    {"Mean-Scale", "Mean and Radius in oval along x-axis", 2, {104, 129}},                                     // 81
    {"DoF-Mean", "Degrees of freedom and mean", 2, {110, 104}},                                                // 82
    {"Limits", "Lower bound and Upper bound", 2, {102, 103}},                                                  // 83
    {"Chol-Mean", "Cholesky factorization (upper triangle) and Means", -1, {}},                                // 84
    {"Spline-1D", "Input used to fit one dimensional spline", 2, {102, 103}},                                  // 85
    {"Spline-C-1D", "Calculation parameters used for one dimensional spline", -1, {}},                         // 86
    {"Med-Beta-Low", "Median, Beta and Lower bound", 3, {132, 115, 102}},                                      // 87
    {"N-Probab", "Number of obs and Probability", 2, {133, 134}},                                              // 88
    {"Mean", "Mean value", 1, {104}},                                                                          // 89
    {"M-C-K-Low", "M, C, K and Lower bound", 4, {135, 117, 112, 102}},                                         // 90
};

// A distribution may list several sequences, and different distributions may share one: 53 and 54
// serve Gamma, Inv-Gauss, Lognormal and Weibull. Rows are numbered from 1 by place, and the
// constraints refer to those numbers.
constexpr Distribution distributions[] = {
    {"Beta", "Beta distribution", 1, {55, 56, 60, 61, 59}, 60},                                        // 1
    {"Binomial", "Binomial distribution", 1, {88}, 88},                                                // 2
    {"Burr", "Burr distribution", 1, {90}, 90},                                                        // 3
    {"Chi-square", "Chi-square distribution", 1, {57, 62}, 62},                                        // 4
    {"Exponential", "Exponential distribution", 1, {57, 63}, 63},                                      // 5
    {"Gamma", "Gamma distribution", 1, {53, 54, 64}, 64},                                              // 6
    {"Gen-Gamma", "Generalized gamma distribution", 1, {65}, 65},                                      // 7
    {"Gumbel", "Gumbel distribution", 1, {51, 52, 68}, 68},                                            // 8
    {"Hermit-trans", "Hermite transformation distribution, defined by four moments", 1, {67, 66}, 67}, // 9
    {"Hermit-secon", "Second order Hermite transformation distribution", 1, {67, 66}, 67},             // 10
    {"Inv-Gauss", "Inverse Gaussian distribution", 1, {53, 54, 76}, 76},                               // 11
    {"Lognormal", "Lognormal distribution", 1, {53, 54, 72}, 72},                                      // 12
    {"Long-Higgins", "Longuet-Higgins distribution", 1, {77}, 77},                                     // 13
    {"Maxwell", "Maxwell distribution", 1, {57, 78}, 78},                                              // 14
    {"Multi-Normal", "Multidimensional normal distribution", 0, {79, 80}, 84},                         // 15
    {"Normal", "Normal distribution", 1, {51, 52}, 51},                                                // 16
    {"Onesi-Normal", "Normal distribution, truncated at lower bound", 1, {57, 75}, 75},                // 17
    {"Oval", "Oval distribution (density is a half oval)", 1, {81}, 81},                               // 18
    {"Gen-Pareto", "Generalized Pareto distribution", 1, {71}, 71},                                    // 19
    {"POD-Distrib", "POD curve formulation", 1, {87}, 87},                                             // 20
    {"Poisson", "Poisson distribution", 1, {89}, 89},                                                  // 21
    {"Rayleigh", "Rayleigh distribution", 1, {57, 78}, 78},                                            // 22
    {"Spline-1Dim", "One dimensional splined distribution", 1, {85}, 86},                              // 23
    {"Student-t", "Student (t) distribution", 1, {82}, 82},                                            // 24
    {"Triangle", "Triangular distribution (density is a triangle)", 1, {59, 58}, 59},                  // 25
    {"Trunc-Normal", "Normal distribution, truncated at lower and upper bound", 1, {73, 74}, 73},      // 26
    {"Uniform", "Uniform (Rectangular) distribution", 1, {83, 57, 51, 52}, 83},                        // 27
    {"Weibull", "Weibull distribution", 1, {53, 54, 70, 69}, 70},                                      // 28
};

constexpr Constraint constraints[] = {
    {"$ must be greater than $ ", {101, 102}, 1, 1, {}},                                   // 151
    {"$ must be greater than $", {103, 101}, 1, 1, {}},                                    // 152
    {"$ must be greater than $", {103, 102}, 1, 1, {}},                                    // 153
    {"$ must be greater than $", {104, 102}, 1, 1, {}},                                    // 154
    {"$ must be greater than $", {123, 102}, 1, 1, {}},                                    // 155
    {"$ must be greater than or equal to $", {130, 102}, 1, 2, {}},                        // 156
    {"$ must be greater than $", {103, 104}, 1, 1, {}},                                    // 157
    {"$ must be greater than or equal to $", {103, 130}, 1, 2, {}},                        // 158
    {"$ must be greater than or equal to $", {108, 107}, 1, 2, {}},                        // 159
    {"3$ - 2$ - $ must be >= 0", {104, 102, 103}, 4, 2, {25}},                             // 160
    {"$ + 2$ - 3$ must be >= 0", {102, 103, 104}, 5, 2, {25}},                             // 161
    {"$ - $ + $ must be >= 0", {129, 104, 101}, 2, 2, {}},                                 // 162
    {"$ + $ - $ must be >= 0", {129, 104, 101}, 3, 2, {}},                                 // 163
    {"8/9 $  - $**2 must be >= 1", {119, 118}, 6, 1, {9, 10}},                             // 164
    {"Transformation V <--> Z is not one-to-one", {118, 119}, 7, 3, {9}},                  // 165
    {"Transformation V <--> Z is not one-to-one", {118, 119}, 8, 3, {10}},                 // 166
    {"Parameter T will be negative", {104, 105, 102, 103}, 10, 1, {1}},                    // 167
    {"Parameter T will be negative", {104, 106, 102, 103}, 11, 1, {1}},                    // 168
    {"Parameter T will be negative", {102, 130, 103}, 12, 1, {1}},                         // 169
    {"Parameter Sigma >= Upp-Low", {105, 102, 103}, 13, 1, {1}},                           // 170
    {"Parameter Sigma = Abs(Mean)*Cov >= Upp-Low", {104, 106, 102, 103}, 14, 1, {1}},      // 171
    {"Parameter T <= R", {107, 108}, 15, 1, {1}},                                          // 172
    {"Cannot compute probability content in interval", {125, 126, 103, 102}, 16, 1, {26}}, // 173
};

// The fields of a text, in order: n and m the names of the two numbers, a and c those of
// the mean and its coefficient of variation, v and w the two values, i the first number.
struct Message {
  // Matched exactly, case included, unlike the names of distributions.
  std::string_view key;
  // One letter for each field that DISMSG fills, in the order of the fields in the text. Where the
  // text ends in "in $$$$$$", that last field has no letter, because the caller fills it with its
  // own name.
  std::string_view fields;
  std::string_view text;
};
// In "2Params" the letters "nvmw" alternate names and values: first name, first value, second
// name, second value. Changing the order of the fields in a text means changing its letters too.
constexpr Message texts[] = {
    {"1Param", "nv", "$$$$$$$$$$$$: $$$$$$G$$$$"},
    {"2Params", "nvmw", "$$$$$$$$$$$$: $$$$$$G$$$$             $$$$$$$$$$$$: $$$$$$G$$$$"},
    {"IllDistNum", "i", "Illegal distribution number: $$$$$$$$$$ in $$$$$$"},
    {"IllInpSeqNum", "i", "Illegal input sequence number: $$$$$$$$$$ in $$$$$$"},
    {"IllParamNum", "i", "Illegal parameter number: $$$$$$$$$$ in $$$$$$"},
    {"IllConNum", "i", "Illegal constraint number: $$$$$$$$$$ in $$$$$$"},
    {"IllFuNum", "i", "Illegal function number: $$$$$$$$$$ in $$$$$$"},
    {"IllOpNum", "i", "Illegal operator number: $$$$$$$$$$ in $$$$$$"},
    {"IllProb", "v", "Illegal probability: $$$$G$$$$$$$ in $$$$$$"},
    {"MustBePos", "nv", "$$$$$$$$$$$$: $$$$$$G$$$$ must be positive"},
    {"MustBeLessThan", "nvw", "$$$$$$$$$$$$: $$$$$$G$$$$ must be < $$$$$$G$$$$"},
    {"MustBeGreaterThan", "nvw", "$$$$$$$$$$$$: $$$$$$G$$$$ must be > $$$$$$G$$$$"},
    {"CannotBeLessThan", "nvw", "$$$$$$$$$$$$: $$$$$$G$$$$ cannot be < $$$$$$G$$$$"},
    {"CannotBeGreaterThan", "nvw", "$$$$$$$$$$$$: $$$$$$G$$$$ cannot be > $$$$$$G$$$$"},
    {"MustBeEqualTo", "nvw", "$$$$$$$$$$$$: $$$$$$G$$$$ must be = $$$$$$G$$$$"},
    {"CannotComputeGamma", "v", "The Gamma function can not be computed at: $$$$$$$$G$$$$"},
    {"MeanCannotBe0WithCOV", "ac", "$$$$$$$$$$$$ cannot be 0 when $$$$$$$$$$$$ is specified"},
    {"CannotCalComPar", "n", "$$$$$$$$$$$$: Cannot calculate computation parameters"},
    {"CannotCalDistF", "nv", "Cannot calculate $$$$$$$$$$$$ distr. function at $$$$$$G$$$$"},
    {"CannotCalZfromV", "nv", "Cannot calculate $$$$$$$$$$$$ fractile from V = $$$$$$$$G$$$$"},
    {"CannotCalZfromP", "nv", "Cannot calculate $$$$$$$$$$$$ fractile from P = $G$$$$$$$$$$"},
    {"CannotCalDens", "nv", "Cannot calculate $$$$$$$$$$$$ density at $$$$$$$$G$$$$"},
    {"CannotCalDist", "nv", "Cannot calculate $$$$$$$$$$$$ distribution at $$$$$$$$G$$$$"},
    {"CannotCalCDist", "nv", "Cannot calculate $$$$$$$$$$$$ 1 - distribution at $$$$$$$$G$$$$"},
    {"CannotCalDensDist", "nv", "Cannot calculate $$$$$$$$$$$$ density/distr. at $$$$$$$$G$$$$"},
    {"CannotCalDensCDist", "nv", "Cannot calculate $$$$$$$$$$$$ density/1-distr. at $$$$$$$$G$$$$"},
    {"CannotCalMEAN", "n", "Cannot calculate mean of $$$$$$$$$$$$ distribution"},
    {"CannotCalSTDV", "n", "Cannot calculate stand. deviation of $$$$$$$$$$$$ distribution"},
    {"CannotCalSKEW", "n", "Cannot calculate skewness of $$$$$$$$$$$$ distribution"},
    {"CannotCalKURT", "n", "Cannot calculate kurtosis of $$$$$$$$$$$$ distribution"},
    {"CannotCalMEDIAN", "n", "Cannot calculate median of $$$$$$$$$$$$ distribution"},
    {"DDINotImplem", "n", "DDI not implemented with $$$$$$$$$$$$ distribution"},
    {"DistNot1Dim", "n", "$$$$$$$$$$$$ distribution is not 1-dimensional"},
};

// ---- The tables are sound -----------------------------------------------------------------------------------------

template <class Table>
consteval bool namesDiffer(const Table& table) {
  // Compares each entry with those after it, which is enough to meet each pair once. A repeated
  // name would leave the later entry out of reach, because numberOf stops at the first match.
  for (const auto* a = std::begin(table); a != std::end(table); ++a)
    for (const auto* b = a + 1; b != std::end(table); ++b)
      if (a->name == b->name) return false;
  return true;
}
// Each table is checked by itself, since a name may occur in two of them: Beta is both a
// distribution and a parameter, Mean both a sequence and a parameter.
static_assert(namesDiffer(parameters) && namesDiffer(sequences) && namesDiffer(distributions));
// Stops the build when a parameter is added to a sequence or taken from it without changing the
// count.
static_assert(std::ranges::all_of(sequences, [](const InputSequence& each) {
  return each.count == -1 || each.count == static_cast<int>(each.parameters.used().size());
}));

// Set by DISCHK("WRITE") and never cleared. The lookups do not test it themselves.
bool ready = false;

template <class Table>
const auto* entry(const Table& table, int first, int number) {
  // The number 104 among the parameters gives 104 - 101 = 3, the fourth row, which is Mean.
  const int place = number - first;
  // A number below the range gives a negative place and one above it a place past the end. Both
  // give null, so callers can try one table after the other.
  return place >= 0 && place < static_cast<int>(std::size(table)) ? &table[place] : nullptr;
}

template <class Table>
std::optional<int> numberOf(const Table& table, int first, std::string_view name) {
  // A linear search that ignores case: "weibull" is found at index 27 of the distributions and
  // gives 1 + 27 = 28.
  const auto* found = std::ranges::find_if(table, [&](const auto& each) { return StrEqualNoCase(each.name, name); });
  if (found == std::end(table)) return {};
  return first + static_cast<int>(found - std::begin(table));
}

// A text of whatever has the number.
template <class Text>
std::optional<std::string_view> textOf(int number, Text text) {
  // At most one table can have the number, so the order of these attempts does not affect the
  // result. A number in a gap, such as 40, and the numbers of constraints from 151 end in none.
  if (const auto* found = entry(distributions, 1, number)) return text(*found);
  if (const auto* found = entry(sequences, firstSequence, number)) return text(*found);
  if (const auto* found = entry(parameters, firstParameter, number)) return text(*found);
  return {};
}

// The text of a constraint with the names of its parameters put in. Constraint 154, "$ must be
// greater than $" with {104, 102}, becomes "Mean must be greater than Lower-Bound".
std::string messageOf(const Constraint& constraint) {
  std::string text;
  // Moves on by one at each "$", whatever stands around it, so a factor as in "3$" stays in front
  // of the name.
  auto parameter = constraint.parameters.used().begin();
  for (char c : constraint.text)
    if (c == '$')
      text += *DISNAM(*parameter++);
    else
      text += c;
  // Trimming comes after the cut, so that a blank at the new end goes too. The result is copied
  // into a string of its own because the view refers to the local text.
  return std::string(trimEnd(std::string_view(text).substr(0, textWidth)));
}

} // namespace

// Nothing has to be loaded, as the tables are constants. The call only records that the program
// has initialized the library, which DISCHK("CHECK") asks for later.
void DISINI() { DISCHK("WRITE"); }

// The kind is needed because a name alone can be ambiguous: "Beta" is 1 as a distribution and 115
// as a parameter. It must be written in capitals as here. An unknown kind gives none, just like an
// unknown name.
std::optional<int> DISLOK(std::string_view kind, std::string_view name) {
  if (kind == "DISTRB") return numberOf(distributions, 1, name);
  if (kind == "INPSEQ") return numberOf(sequences, firstSequence, name);
  if (kind == "PARAM") return numberOf(parameters, firstParameter, name);
  return {};
}

// The view refers to a constant of the program, so callers may keep it.
std::optional<std::string_view> DISNAM(int number) {
  return textOf(number, [](const auto& entry) { return entry.name; });
}

std::optional<std::string_view> descriptionOf(int number) {
  return textOf(number, [](const auto& entry) { return entry.description; });
}

// None means that there is no such parameter. One that may take any value gives bounds of kind 0
// instead.
std::optional<ParameterBounds> boundsOfParameter(int number) {
  const Parameter* found = entry(parameters, firstParameter, number);
  return found ? std::optional(found->bounds) : std::nullopt;
}

std::optional<DistributionInput> inputOfDistribution(int number) {
  const Distribution* found = entry(distributions, 1, number);
  if (!found) return {};
  // The sequences are a view of the table, in its order. Weibull, 28, gives 53, 54, 70 and 69, and
  // is computed from 70.
  return DistributionInput{found->dimension, found->sequences.used(), found->computation};
}

std::optional<SequenceParameters> DISPM(int sequence) {
  // A list of any length counts as found: it gives a count of -1 and an empty span, not none.
  if (const InputSequence* found = entry(sequences, firstSequence, sequence))
    return SequenceParameters{found->count, found->parameters.used()};
  // The order matters: DISMSG puts the text and fills in the number, and only then can the next
  // call fill the field that is left with the name of this routine.
  DISMSG("IllInpSeqNum", sequence);
  MSGFTX("DISPM");
  MSGUSE(5);
  return {};
}

// Attaches each constraint whose parameters all occur in the sequence, the argument aside. For 53,
// {104, 105, 102}, these are 151, with positions -1 and 3, and 154, with positions 1 and 3.
// Constraint 153 is left out because the sequence has no upper bound, 103.
std::vector<SequenceConstraint> constraintsOfSequence(int sequence) {
  const auto own = DISPM(sequence);
  // An unknown sequence gives an empty list as well, so only the message from DISPM tells it from
  // a sequence without constraints.
  if (!own) return {};
  std::vector<SequenceConstraint> found;
  // Must loop by reference, because the number is worked out from the address of the row in the
  // table. The fourth row gives 151 + 3 = 154.
  for (const Constraint& constraint : constraints) {
    SequenceConstraint attached{firstConstraint + static_cast<int>(&constraint - constraints),
                                messageOf(constraint),
                                {},
                                constraint.test,
                                constraint.comparison,
                                constraint.distributions.used()};
    bool complete = true;
    for (int parameter : constraint.parameters.used()) {
      // For a parameter that the sequence lacks, place is the end and the position below would be
      // one too high. That does no harm, because the constraint is then incomplete and is dropped
      // with its positions.
      const auto place = std::ranges::find(own->parameters, parameter);
      // The argument is excused, since it comes with the evaluation and not with the input. Once
      // false, complete stays false for the rest of the row.
      complete = complete && (parameter == argument || place != own->parameters.end());
      attached.positions.push_back(parameter == argument ? -1
                                                         : static_cast<int>(place - own->parameters.begin()) + 1);
    }
    if (complete) found.push_back(std::move(attached));
  }
  return found;
}

// Both words are compared exactly. "CHECK" on a library that is ready does nothing, and "WRITE"
// may be repeated without effect.
void DISCHK(std::string_view text) {
  if (text == "WRITE") {
    ready = true;
  } else if (text != "CHECK") {
    // Any other word is a mistake in the calling code and is reported with the word itself,
    // whether the library is ready or not.
    MSGPUT("Illegal input to routine DISCHK");
    MSGPUT("TEXT = $$$$$$$$$ not allowed");
    MSGFTX(text);
    MSGSYS("DISCHK");
  } else if (!ready) {
    MSGPUT("Distribution library has not been initialized");
    MSGSYS("DISCHK");
  }
}

// Numbers and values that the text has no letter for are ignored, so callers pass only what the
// key needs. For "MustBePos" with number 105 and value1 -2, the letters "nv" put in Stand-Dev and
// -2.
void DISMSG(std::string_view key, int number1, int number2, double value1, double value2) {
  const auto* found = std::ranges::find(texts, key, &Message::key);
  if (found == std::end(texts)) {
    // An unknown key is reported in place of the message that was meant, and the numbers and
    // values are lost.
    MSGPUT("DISMSG Called with illegal key: $$$$$$$$$$$$$$$$$$$$$$$$$$");
    MSGFTX(key);
    return;
  }
  // The text has to be in the buffer first, since the calls below fill its fields from left to
  // right.
  MSGPUT(found->text);
  // A number without a name shows as question marks, so that the field is still used up and the
  // following ones get their own values.
  const auto putName = [](int number) { MSGFTX(DISNAM(number).value_or("????????????")); };
  for (char field : found->fields) switch (field) {
    case 'n': putName(number1); break;
    case 'm': putName(number2); break;
    // The Mean and Coef-of-Var rows of the parameters, by number. The text needs no numbers from
    // the caller, but these two must follow if the table is ever renumbered.
    case 'a': putName(104); break;
    case 'c': putName(106); break;
    case 'v': MSGFDV(value1); break;
    case 'w': MSGFDV(value2); break;
    case 'i': MSGFIV(number1); break;
    }
}
