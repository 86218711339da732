// description.h
//
// The description that users give to what they define.
//
//     const auto description = typedDescription();
//     if (!description) return GlCbkStop;

#pragma once

#include "envfatigue/functions.h"
#include "environment/buffer/binding.h"

#include <optional>
#include <string>
#include <utility>

// Empty when none was typed. One that is too long is cut, which is told, and no reason to refuse the rest. None when it
// cannot be read.
inline std::optional<std::string> typedDescription() {
  auto text = XSGTXT("Descr", functionDescriptionWidth);
  if (!text && !text.missing() && text.status != XsStatus::cutText) return {};
  return std::move(text.value);
}
