/*
 * Carries orders to the driver of the current device. Points, texts and plain orders pass through
 * sendOrder, which reports a status other than 0; control orders go to another entry of the driver
 * and bring answers back in the same object. Without a device the order is dropped.
 */
#include "graphics/kernel/kernel.h"

#include <algorithm>

namespace graphics {

namespace {

// The driver of the current device. None: error 4, the first time.
Driver* currentDriver() {
  Kernel& k = kernel();
  if (k.current) return k.current->driver.get();
  if (!k.missingDeviceTold) ZPERRS(43, 0);
  k.missingDeviceTold = true;
  return nullptr;
}

} // namespace

void sendOrder(int word, std::span<const Word> data) {
  Driver* driver = currentDriver();
  if (!driver) return;
  if (const int status = driver->order({word, data}); status != 0) ZPERRS(233, status);
}

void sendPoint(PointOrder order, Point3 point) {
  const std::array<Word, 3> data{point.x, point.y, point.z};
  sendOrder(order, data);
}

void sendText(int subCode, std::string_view characters) {
  std::vector<Word> data;
  // Two characters share a word, the first in the upper byte: "AB" becomes 65 * 256 + 66 = 16706.
  // An odd one at the end gets a blank as its partner, while the operand keeps the true count.
  for (std::size_t i = 0; i < characters.size(); i += 2) {
    const int first = static_cast<unsigned char>(characters[i]);
    const int second = i + 1 < characters.size() ? static_cast<unsigned char>(characters[i + 1]) : ' ';
    data.emplace_back(first << 8 | second);
  }
  sendOrder(orderWord(7, subCode, static_cast<int>(characters.size())), data);
}

ControlOrder controlOrder(int words, char letter) {
  ControlOrder order;
  order.words[0] = words * 256 + letter;
  return order;
}

void sendControl(ControlOrder& order) {
  if (Driver* driver = currentDriver()) driver->control(order);
}

int deviceStatus() {
  ControlOrder status = controlOrder(1, 'C');
  sendControl(status);
  return status.words[1].integer();
}

} // namespace graphics

std::string orderText(const graphics::Order& order) {
  std::string text;
  const auto length = static_cast<std::size_t>(order.operand());
  for (const Word word : order.data) {
    text += static_cast<char>(word.integer() >> 8 & 255);
    text += static_cast<char>(word.integer() & 255);
  }
  // Drops the blank that filled up an odd text: 3 characters come as 2 words, hence 4 bytes, and
  // the operand says 3.
  if (text.size() > length) text.resize(length);
  return text;
}

void ControlOrder::answer(std::span<const int> integerTable, std::span<const float> realTable) {
  // The shorter side decides: surplus values are dropped, and places without a value keep what
  // they had.
  std::copy_n(integerTable.begin(), std::min(integerTable.size(), integers.size()), integers.begin());
  std::copy_n(realTable.begin(), std::min(realTable.size(), reals.size()), reals.begin());
}
