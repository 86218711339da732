// responsevariables.h
//
// Create Response Variable: a new transfer function, from others (pointmotions.h, combinations.h) or from the user's
// own values.
//
//     CREATE RESPONSE-VARIABLE UNIT 'Unit response' USER-SPECIFIED 100 ( 0 0.1 1 0  0 3.0 1 0 )
//
// Each row of the matrix is a wave direction, a frequency, and the real and imaginary part; with forward speed a
// Froude number comes first. The rows may come in any order.

#pragma once

#include "base/registry.h"

#include <string_view>

GlCbkStatus CRERVA(GlActionText action);

struct NewVariable {
  std::string_view name;
  std::string_view description;
  float depth = 0;
};

// Makes a variable from the matrix of the dialog. False, with a message, when it has no rows or too many.
bool RSUSRV(const NewVariable& variable, bool speedIncluded);
