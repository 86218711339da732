/*
 * Builds the command text for pen plotters in a buffer and works out the numbers that go into it.
 * HpglText appends pieces and hands the buffer to the kernel's file functions once it is full or
 * when it is flushed. The geometry functions turn points into whole units and arcs into a sweep.
 * LabelLook compares the look a label needs with the one it wrote last and sends the differences,
 * so one object has to see all changes of look in its output.
 */
#include "graphics/drivers/hpgl/hpgltext.h"

#include "graphics/kernel/plotfiles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr float unitsPerCentimetre = 400;

bool differ(Point a, Point b, float tolerance) {
  return std::abs(a.x - b.x) > tolerance || std::abs(a.y - b.y) > tolerance;
}

} // namespace

// ---- Characters and numbers

HpglText& HpglText::text(std::string_view text) {
  constexpr std::size_t enough = 8192;
  // Checked before appending, so a piece is not split between two writes; the buffer may pass 8192
  // by the length of the last piece.
  if (buffer_.size() >= enough) flush();
  buffer_ += text;
  return *this;
}

HpglText& HpglText::integer(int value) { return text(std::to_string(value)); }

HpglText& HpglText::real(float value) {
  constexpr double largest = 99999999; // no plotter takes more; also for what is no number
  const double magnitude = std::abs(static_cast<double>(value)) + 0.0005;
  const auto thousandths = static_cast<long long>(1000 * (magnitude < largest ? magnitude : largest));
  // Adding 1000 keeps the leading zeros: .005 has 5 thousandths, which gives "1005" and then
  // "005". Zeros at the end go, but one digit stays.
  std::string decimals = std::to_string(1000 + thousandths % 1000).substr(1);
  while (decimals.size() > 1 && decimals.back() == '0') decimals.pop_back();
  if (value < 0) text("-");
  if (thousandths >= 1000) text(std::to_string(thousandths / 1000));
  return text(".").text(decimals);
}

HpglText& HpglText::list(std::initializer_list<int> values) {
  // The address tells which value is the first and gets no comma, so the loop variable has to be a
  // reference.
  for (const int& value : values) (&value == values.begin() ? *this : text(",")).integer(value);
  return *this;
}

HpglText& HpglText::list(std::initializer_list<float> values) {
  for (const float& value : values) (&value == values.begin() ? *this : text(",")).real(value);
  return *this;
}

// The sign goes into the lowest bit. The last digit has a range of its own, 95 to 126 against 63
// to 94, which shows where a number ends. So -20 becomes 41, that is 9 and then 1: characters 72
// and 96.
HpglText& HpglText::encoded(int value) {
  constexpr unsigned base = 32;
  constexpr unsigned firstDigit = 63;
  constexpr unsigned lastDigit = 95;
  unsigned rest = 2 * static_cast<unsigned>(std::abs(value)) + (value < 0 ? 1 : 0);
  std::string digits;
  for (; rest >= base; rest /= base) digits += static_cast<char>(firstDigit + rest % base);
  return text(digits += static_cast<char>(lastDigit + rest));
}

void HpglText::flush() {
  if (!buffer_.empty()) ZpWriteChars(descriptor_, buffer_);
  buffer_.clear();
}

void HpglText::flushAsEnd() {
  ZpWriteEnd(descriptor_, buffer_);
  buffer_.clear();
}

// ---- Geometry

PlotterPoint inUnits(Point point) {
  // Clamped before the cast, since converting a float that does not fit into an int is undefined.
  const auto whole = [](float value) {
    constexpr float farthest = 8388607; // that a plotter knows
    return static_cast<int>(std::clamp(value, -farthest, farthest));
  };
  return {whole(point.x), whole(point.y)};
}

// The sweep follows from the angle between the chord and the line to the centre. From (1000, 0) to
// (0, 1000) around the origin that angle is 45, so the sweep is (90 - 45) * 2 = 90, or 90 - 360 =
// -270 when clockwise.
std::optional<PlotterArc> plotterArc(Point begin, Point end, Point centre, bool clockwise) {
  constexpr float full = 360;
  Point chord = end - begin;
  Point radius = centre - begin;
  if (std::abs(chord.x) < 1 && std::abs(chord.y) < 1) chord = {};
  if (std::abs(radius.x) < 1) radius.x = 0;
  if (std::abs(radius.y) < 1) radius.y = 0;
  if (radius == Point{}) return std::nullopt;

  const float along = chord.x * radius.x + chord.y * radius.y;
  const float across = chord.x * radius.y - radius.x * chord.y;
  // Begin and end less than a unit apart mean a full circle: -90 gives (90 + 90) * 2 = 360.
  const float angle = along == 0 ? -90 : std::atan2(across, along) * 180 / std::numbers::pi_v<float>;
  PlotterArc arc{(90 - angle) * 2, std::min(5.0f, 8000 / std::hypot(radius.x, radius.y))};
  if (clockwise && arc.sweep != full) arc.sweep -= full;
  return arc;
}

// ---- Labels

void LabelLook::writeSize(HpglText& out, Point size) {
  // size_ changes only together with SI, so small changes add up until they pass the tolerance.
  if (!differ(size, size_, tolerance_)) return;
  size_ = size;
  out.text("SI").list({size.x, size.y});
}

bool LabelLook::write(HpglText& out, const TextPlace& place, std::size_t characters, Point proportions,
                      const std::vector<float>& spaces) {
  constexpr float longestDirection = 127;
  constexpr float negligible = 0.0005f;
  if (place.length < 1 || place.area == 0 || characters == 0) return false;
  writeSize(out, {proportions.x * place.length / static_cast<float>(characters) / unitsPerCentimetre,
                  proportions.y * std::abs(place.height()) / unitsPerCentimetre});
  const float longest = std::max(std::abs(place.baseline.x), std::abs(place.baseline.y));
  // Long baselines shrink until the longer side is 127; short ones stay as they are.
  const Point direction = std::min(1.0f, longestDirection / longest) * place.baseline;
  if (differ(direction, direction_, 1)) {
    direction_ = direction;
    out.text("DI").list({direction.x, direction.y});
  }
  // With equal lengths an empty list compares as equal, so spaces[0] is not read from it.
  spaces_.resize(spaces.size()); // 0 from the start
  const auto same = [](float a, float b) { return std::abs(a - b) <= negligible; };
  if (!std::ranges::equal(spaces, spaces_, same)) {
    spaces_ = spaces;
    out.text("ES").real(spaces[0]);
    for (std::size_t i = 1; i < spaces.size(); i++) out.text(",").real(spaces[i]);
  }
  if (!same(place.slant(), slant_)) {
    slant_ = place.slant();
    out.text("SL");
    if (std::abs(slant_) >= 0.01f) out.real(slant_);
  }
  return true;
}

void LabelLook::writeUpright(HpglText& out, Point size) {
  writeSize(out, size);
  // The initial direction (-1, -1) makes the first marker write DI if no label came before.
  if (direction_.y != 0) {
    direction_ = {20, 0};
    out.text("DI").list({direction_.x, direction_.y});
  }
  if (slant_ != 0) out.text("SL");
  slant_ = 0;
}
