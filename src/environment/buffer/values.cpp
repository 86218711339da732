/*
 * Carries values between the data buffer and the texts of input fields, with the field type
 * choosing the route. Reading calls a typed GlAiGet routine and turns its numbers into text.
 * Putting reads the whole text first and calls a GlAiPut routine only when that succeeds, so a
 * text that is no number never reaches the buffer. A failure travels back as a status, not as an
 * exception. The two routines at the end print messages and touch no values.
 */
#include "environment/buffer/values.h"

#include "base/numbers.h"
#include "base/output.h"
#include "base/text.h"
#include "environment/items/item.h"

#include <optional>

namespace {

// Tells the error and returns its status, so that a getter can do both in its return statement.
// The putters below return the same status without a message.
XsStatus wrongFieldType(std::string_view routine, GlFieldType type, std::string_view key) {
  GlAiError(std::string(routine) + " called with illegal fieldtype:",
            integerText(static_cast<int>(type)) + " and Ident " + std::string(key));
  return XsStatus::wrongFieldType;
}

// A whole number, the ends of the range included.
std::optional<std::int32_t> readWhole(std::string_view text) {
  if (GlCheckInteger(text, {}) != 1) return {};
  // Relies on the check above for the range and for a text that can be read, as the optional is
  // dereferenced untested. The way through a double loses nothing: it holds every 32-bit integer
  // exactly.
  return static_cast<std::int32_t>(*StrReadDouble(text));
}

// The numbers of a vector, if all texts are numbers.
template <class Read>
auto readAll(std::span<const std::string> texts, Read read) {
  using Number = typename decltype(read(texts[0]))::value_type;
  // With in_place this begins as an existing empty vector; a default optional would hold none, and
  // push_back would have nothing to work on.
  std::optional<std::vector<Number>> numbers(std::in_place);
  for (const std::string& text : texts) {
    auto number = read(text);
    // One bad text rejects all: {"1", "x"} gives no vector, not a vector of one.
    if (!number) return decltype(numbers)();
    numbers->push_back(*number);
  }
  return numbers;
}

// The status passes through unchanged, whatever number of values came with it.
template <class Number, class Write>
XsValue<StrList> asTexts(XsValue<std::vector<Number>> read, Write write) {
  XsValue<StrList> texts{{}, read.status};
  for (Number number : read.value) texts.value.push_back(write(number));
  return texts;
}

// Yields a pointer to one of two functions, which therefore need the same signature.
auto realWriter(GlDigits digits) { return digits == GlDigits::exact ? RealToExactText : RealToText; }
auto doubleWriter(GlDigits digits) { return digits == GlDigits::exact ? DoubleToExactText : DoubleToText; }

} // namespace

XsValue<std::string> GlAiGetValAsText(std::string_view key, GlFieldType type, GlDigits digits) {
  // The writer runs only on a successful read; otherwise the text is empty and the status says
  // why.
  auto asText = [](auto read, auto write) {
    return XsValue<std::string>{read ? write(read.value) : std::string(), read.status};
  };
  switch (type) {
  case GlFieldType::Integer: return asText(GlAiGetInt(key), [](auto value) { return integerText(value); });
  case GlFieldType::Real: return asText(GlAiGetRea(key), realWriter(digits));
  case GlFieldType::Double: return asText(GlAiGetDbl(key), doubleWriter(digits));
  case GlFieldType::Text: return GlAiGetTxt(key);
  case GlFieldType::Name:
  case GlFieldType::Filename:
  case GlFieldType::Dirname: {
    auto read = GlAiGetTxt(key);
    if (!read) return read;
    read.value = trim(read.value);
    if (type == GlFieldType::Name) {
      if (!GlNameSyntaxOk(read.value)) read.status = XsStatus::notAValue;
    } else if (read.value.empty()) {
      read.value = " ";
    }
    return read;
  }
  }
  return {{}, wrongFieldType("GlAiGetValAsText", type, key)};
}

XsValue<StrList> GlAiGetVecAsText(GlFieldType type, std::string_view key, GlDigits digits) {
  if (key.empty()) return {{}, XsStatus::noKey};
  switch (type) {
  case GlFieldType::Integer: return asTexts(GlAiGetIvc(key), [](auto value) { return integerText(value); });
  case GlFieldType::Real: return asTexts(GlAiGetRvc(key), realWriter(digits));
  case GlFieldType::Double: return asTexts(GlAiGetDvc(key), doubleWriter(digits));
  case GlFieldType::Text: return GlAiGetTvc(key);
  case GlFieldType::Name:
  case GlFieldType::Filename:
  case GlFieldType::Dirname: {
    auto read = GlAiGetTvc(key);
    // Unlike the single value above, names are not checked here and a blank path becomes an empty
    // text. The trimmed view looks into the text itself, hence the copy before the assignment.
    for (std::string& text : read.value)
      if (const std::string_view bare = trim(text); bare.size() < text.size()) text = std::string(bare);
    return read;
  }
  }
  return {{}, wrongFieldType("GlAiGetVecAsText", type, key)};
}

XsStatus GlAiPutValFromText(GlFieldType type, std::string_view key, std::string_view text) {
  if (key.empty()) return XsStatus::noKey;
  switch (type) {
  case GlFieldType::Integer: {
    auto value = readWhole(text);
    return value ? GlAiPutInt(key, *value) : XsStatus::notAValue;
  }
  case GlFieldType::Real: {
    auto value = StrReadReal(text);
    return value ? GlAiPutRea(key, *value) : XsStatus::notAValue;
  }
  case GlFieldType::Double: {
    auto value = StrReadDouble(text);
    return value ? GlAiPutDbl(key, *value) : XsStatus::notAValue;
  }
  // The text is checked and stored as it came, without trimming.
  case GlFieldType::Name: return GlNameSyntaxOk(text) ? GlAiPutTxt(key, text) : XsStatus::notAValue;
  case GlFieldType::Filename:
  case GlFieldType::Dirname:
  case GlFieldType::Text: return GlAiPutTxt(key, text);
  }
  return XsStatus::wrongFieldType;
}

XsStatus GlAiPutVecFromText(GlFieldType type, std::string_view key, std::span<const std::string> texts) {
  if (key.empty()) return XsStatus::noKey;
  if (texts.empty()) return XsStatus::ok;
  const bool isNumber = type == GlFieldType::Integer || type == GlFieldType::Real || type == GlFieldType::Double;
  // Must precede the switch, which would treat the blank as a number to be read. It applies to
  // exactly one text; for a text type a single blank is an ordinary value and is stored.
  if (isNumber && texts.size() == 1 && StrIsBlank(texts[0])) return GlAiSetUndefined(key);
  switch (type) {
  case GlFieldType::Integer: {
    auto values = readAll(texts, readWhole);
    return values ? GlAiPutIvc(key, *values) : XsStatus::notAValue;
  }
  case GlFieldType::Real: {
    auto values = readAll(texts, StrReadReal);
    return values ? GlAiPutRvc(key, *values) : XsStatus::notAValue;
  }
  case GlFieldType::Double: {
    auto values = readAll(texts, StrReadDouble);
    return values ? GlAiPutDvc(key, *values) : XsStatus::notAValue;
  }
  case GlFieldType::Name:
  case GlFieldType::Filename:
  case GlFieldType::Dirname:
  case GlFieldType::Text: return GlAiPutTvc(key, texts);
  }
  return XsStatus::wrongFieldType;
}

void GlAiError(std::string_view text, std::string_view further) {
  // The pieces are queued, and the closing GlOutput supplies the channel and the end of the line.
  GlOutQueue(text);
  if (!further.empty()) GlOutQueue(" ");
  GlOutQueue(further);
  GlOutput(channelError, "\n");
}

void GlConverterError(std::string_view routine, bool always) {
  if (!always && GlXsPrint() == XsPrint::off) return;
  GlOutput(channelWarning, "Error from " + std::string(routine) + "\n", GlOutOwner());
}
