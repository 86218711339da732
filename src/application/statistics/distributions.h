// distributions.h
//
// The statistical distributions that the program knows by name, the ways in which each can be specified, and what
// holds between their parameters:
//
//     Weibull  28    by  Mean-StD-Low  53    Mean, Stand-Dev, Lower-Bound       Mean must be greater than Lower-Bound
//                        Delt-Bet-Low  70    Delta, Beta, Lower-Bound
//
// All are known by numbers of one range: distributions from 1, input sequences from 51, parameters from 101,
// constraints from 151.

#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Makes the library ready. Called once, when the program starts.
void DISINI();

// The number of a distribution ("DISTRB"), an input sequence ("INPSEQ") or a parameter ("PARAM"), whatever the case of
// its name.
std::optional<int> DISLOK(std::string_view kind, std::string_view name);
// The name; none for a number that none of them has.
std::optional<std::string_view> DISNAM(int number);

// What it is, in a few words; of a distribution, an input sequence or a parameter.
std::optional<std::string_view> descriptionOf(int number);

// A distribution: the input sequences by which it can be specified, and the one that it is computed from.
struct DistributionInput {
  int dimension = 1; // 0: any
  std::span<const int> sequences;
  int computation = 0;
};
std::optional<DistributionInput> inputOfDistribution(int number);

// The values that a parameter can take.
struct ParameterBounds {
  struct Bound {
    double value = 0;
    int flag = 0;
  };
  int kind = 0; // 0 any, 1 and 4 with a lower bound, 2 with an upper one, 3 with both
  Bound lower = {};
  Bound upper = {};
};
std::optional<ParameterBounds> boundsOfParameter(int number);

// An input sequence: its parameters in order. The count is -1, without parameters, for a list of any length.
struct SequenceParameters {
  int count = 0;
  std::span<const int> parameters;
};
// None, with a message, when there is no such sequence.
std::optional<SequenceParameters> DISPM(int sequence);

// What the parameters of a sequence must fulfil.
struct SequenceConstraint {
  int number = 0;
  std::string text;           // "Mean must be greater than Lower-Bound"
  std::vector<int> positions; // of its parameters in the sequence, from 1; -1 for the argument of the distribution
  int test = 0;               // 1 compares the first parameter with the second one, others are as the text says
  int comparison = 0;         // 1 greater, 2 greater or equal
  std::span<const int> distributions; // for which it holds; none: for all
};
std::vector<SequenceConstraint> constraintsOfSequence(int sequence);

// "CHECK" stops the program when the library is not ready; "WRITE" makes it so.
void DISCHK(std::string_view text);

// Puts a message of the library into the message buffer, with the names that the numbers stand for. A field for the
// name of the calling routine is left to fill.
void DISMSG(std::string_view key, int number1 = 0, int number2 = 0, double value1 = 0, double value2 = 0);
