// variablechanges.h
//
// Change Response Variable: other values for one direction and speed, or the directions that a symmetric ship does not
// need to be computed for.
//
//     CHANGE RESPONSE-VARIABLE MIRROR ( HEAVE ROLL )
//
//     Response variable HEAVE for Froude number: 0.000 and direction:  45.00 is mirrored onto direction 315.00

#pragma once

#include <span>
#include <string>
#include <string_view>

// Takes the description given, and the values of the dialog for its direction and speed. False, with a message, when
// there are no values: nothing is changed then.
bool CHARVA(std::string_view name, std::string_view description);

// Completes rigid-body motions, exciting forces and sectional forces for the directions on the other side of the line
// from 0 to 180 degrees: sway, roll, yaw and their like with reversed sign. Other variables stay as they are.
bool CHARVM(std::span<const std::string> names);
// Whether a variable of that name and type is one of them: another one may have the name of a motion.
bool canBeMirrored(std::string_view name, std::string_view type);
// Whether that would give the variable values for the direction at the speed.
bool canMirrorOnto(std::string_view name, float direction, float froude);
