// values.h
//
// Values of the data buffer as texts, by the type of the input field that shows them.
//
//     field type         value in the buffer   text
//     Integer            INT, IVC              "12"
//     Real, Double       REA, DBL, RVC, DVC    "2.0"
//     Name ... Text      TXT, TVC              as it is; names and paths without blanks around them
//
// Besides those of binding.h the statuses are wrongFieldType, noKey and notAValue (the text is no value of that
// type).

#pragma once

#include "environment/buffer/binding.h"
#include "environment/items/parts.h"

#include <span>
#include <string>
#include <string_view>

// How many digits real numbers get: those that are offered in lists a few, those that the user may leave as they are
// enough to be the same number afterwards.
enum class GlDigits { few, exact };

// A blank path answers one blank. A Name that is no name answers notAValue and the text all the same.
XsValue<std::string> GlAiGetValAsText(std::string_view key, GlFieldType type, GlDigits digits = GlDigits::few);
XsValue<StrList> GlAiGetVecAsText(GlFieldType type, std::string_view key, GlDigits digits = GlDigits::few);

XsStatus GlAiPutValFromText(GlFieldType type, std::string_view key, std::string_view text);
// For numbers, one blank text marks the key as undefined. Without texts nothing happens.
XsStatus GlAiPutVecFromText(GlFieldType type, std::string_view key, std::span<const std::string> texts);

// Shows the text, and a further one after a blank, as an error.
void GlAiError(std::string_view text, std::string_view further = {});

// "Error from <routine>" as a warning, on behalf of the item's dialog. Most converters say it only when the print
// switch of binding.h is on; `always` says it anyway.
void GlConverterError(std::string_view routine, bool always = false);
