// validity.h
//
// What an item of a dialog can be that has Validate: the application says it with XSPVAL (environment/buffer/binding.h).

#pragma once

enum GlValidity : int {
  GlValid = -1,
  GlHidden = 0,
  GlGreyed = 1 // as any other number: shown, but not sensitive
};
