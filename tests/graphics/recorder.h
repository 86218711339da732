// recorder.h
//
// A device that writes down what it is told, for tests of whatever draws:
//
//     Recorder device;                       // opened and current, with a fresh package
//     BGNPIC(1); LINE(50, 25, 1); ENDPIC();
//     device.take()                          // {"B", "26", "21 0 0 0", "53 50 25 0", "10", "B"}
//
// A line is an order word with its data, or the letter of a control order.

#pragma once

#include "base/numbers.h"
#include "graphics/kernel/devices.h"
#include "graphics/kernel/driver.h"

#include <cstdlib>
#include <memory>
#include <string>
#include <utility>
#include <vector>

class Recorder {
public:
  explicit Recorder(int capabilities = hasColourTable, int textCapabilities = 0) {
    installDriver(number, [this, capabilities, textCapabilities] {
      return std::make_unique<Device>(lines_, capabilities, textCapabilities);
    });
    ZORP();
    if (!NITDEV(number)) std::abort();
    lines_.clear();
  }
  ~Recorder() {
    ZORP();
    installDriver(number, {});
  }
  Recorder(const Recorder&) = delete;
  Recorder& operator=(const Recorder&) = delete;

  static constexpr int number = 91;

  // What has been drawn since the last call.
  std::vector<std::string> take() { return std::exchange(lines_, {}); }

private:
  class Device : public Driver {
  public:
    Device(std::vector<std::string>& lines, int capabilities, int textCapabilities)
        : lines_(lines), capabilities_(capabilities), textCapabilities_(textCapabilities) {}

    int order(const graphics::Order& order) override {
      std::string line = integerText(order.word);
      const bool reals = order.orderClass() == 4 || order.orderClass() == 5;
      if (order.orderClass() == 7) {
        line += " " + orderText(order);
      } else {
        for (const Word word : order.data) {
          line += " " + (reals ? generalText(static_cast<double>(word.real()), 5) : integerText(word.integer()));
        }
      }
      lines_.push_back(line);
      return 0;
    }

    void control(ControlOrder& order) override {
      lines_.emplace_back(1, order.letter());
      if (order.letter() == '@') {
        order.words[5] = textCapabilities_;
        order.words[6] = capabilities_;
      } else if (order.letter() == 'J') {
        order.words[2] = order.words[2].real() / 2; // its characters are half as wide as their cells
      }
    }

  private:
    std::vector<std::string>& lines_;
    int capabilities_;
    int textCapabilities_;
  };

  std::vector<std::string> lines_;
};
