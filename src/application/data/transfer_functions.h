// transfer_functions.h
//
// Transfer functions, which the dialogs call response variables: how a motion, a force or a combination of them
// answers regular waves of unit amplitude, for each wave direction and each speed of the ship.
//
//     RSTRCL("HEAVE")                 directions 0 45 90, Froude numbers 0 0.2
//     RSTRDG("HEAVE", 45, 0.2f)       frequencies with the real and the imaginary part of the answer
//
// To store one:
//
//     RSTRCC("HEAVE2", {.type = "RES-VAR", .texts = {"Heave aft", "Angular Frequency (rad/s)", "Amplitude"}});
//     RSTRDP("HEAVE2", 45, 0.2f, {frequencies, real, imaginary});
//
// They are in the current directory, that of a body as a rule. Directions are in degrees, frequencies are angular
// ones. What a request finds is settled by tolerances: "TOLER DIR DEG", "TOLER FROUDE" (pairs.h) and "TOLERANCE FR".
//
// Routines that read answer nothing, after a message, when there is no such transfer function or no such pair.

#pragma once

#include "application/data/pairs.h"

#include <array>
#include <complex>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// The transfer functions of the rigid-body motions.
inline constexpr std::array<std::string_view, 6> motionNames{"SURGE", "SWAY", "HEAVE", "ROLL", "PITCH", "YAW"};

struct TransferFunctionControl {
  std::string type;                 // RIGID-MOTION, EXCITATION-FORCE, RES-VAR ...; 16 characters
  std::array<std::string, 3> texts; // description, label of the abscissa, label of the ordinate; 72 each
  bool complex = true;
  float depth = 0; // of the water; 0: deep
};
std::optional<TransferFunctionControl> RSTRCC(std::string_view name);
// Writes it; a transfer function that exists keeps its data. No row: the database has no room, which it reports.
db::Row RSTRCC(std::string_view name, const TransferFunctionControl& control);

// The directions and speeds for which there are data.
std::optional<DirectionsAndSpeeds> RSTRCL(std::string_view name);

// The data of one direction and speed.
struct TransferFunctionData {
  std::vector<float> frequencies; // ascending, up to mostFrequencies
  std::vector<float> real;        // as many
  std::vector<float> imaginary;   // as many
};
std::optional<TransferFunctionData> RSTRDG(std::string_view name, float direction, float froude);
// The same without a message.
std::optional<TransferFunctionData> storedTransferFunction(std::string_view name, float direction, float froude);
// Replaces or adds them. REQUIRES: the control data are stored; else false, with a message.
bool RSTRDP(std::string_view name, float direction, float froude, const TransferFunctionData& data);
// The same for one of many pairs, which the caller stores.
bool RSTRDP(PairList& pairs, float direction, float froude, const TransferFunctionData& data);

// The value at one frequency. None without a message when only the frequency is missing.
std::optional<std::complex<float>> RSTRDF(std::string_view name, float direction, float froude, float frequency);

// Turns wave frequencies into those at which a ship with that speed meets the waves. The heading is in radians: 0 for
// waves that come from ahead.
void RSENCF(float froude, float heading, std::span<float> frequencies);
// She meets waves of the frequency w at w + factor w^2.
float encounterFactor(float froude, float heading);

// The factor by which values are shown: 1, or for rotations that the user wants to see in degrees, 180 / pi.
float shownScale(std::string_view name);
