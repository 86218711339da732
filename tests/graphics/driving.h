// driving.h
//
// A driver on its own, fed with orders:
//
//     Driving<Postscript> device({0, 0, 1});                    // integer options from 1 on; option 1 is the file
//     Driving<PenPlotter> plotter({0, 0, 1}, 80);               // a driver that serves several devices
//     device.order(53, {0.5f, 0.5f, 0.0f});                     // draw; driver.h of the kernel lists the order words
//     EXPECT_EQ(device.close(), ...);                           // the file's text

#pragma once

#include "graphics/drivers/drivers.h"
#include "graphics/kernel/devices.h"
#include "graphics/kernel/driver.h"
#include "graphics/kernel/plotfiles.h"
#include "support/messages/messages.h"
#include "support/utilities/files.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <gtest/gtest.h>
#include <string>
#include <vector>

// Devices opened through the kernel, in a folder of their own.
class PlotFiles : public testing::Test {
protected:
  void SetUp() override {
    MSGINI(0);
    installFileDrivers();
    ZORP();
  }
  void TearDown() override {
    ZORP();
    closeAllUnits();
    resetMessages();
  }

  TempDir folder;
};

inline constexpr int beginPicture = 26;
inline constexpr int endPicture = 10;

template <class AnyDriver>
class Driving {
public:
  explicit Driving(std::vector<int> options, int device = 0) : file_(ZpOpenFile("plot.out")) {
    options[0] = file_;
    ControlOrder open;
    open.words[0] = 16 * 256 + '@';
    open.words[3] = device * 256 + 2;
    for (std::size_t i = 0; i < options.size(); i++) open.words[7 + i] = options[i];
    driver_.control(open);
    order(beginPicture);
  }

  void order(int word, std::vector<Word> data = {}) { driver_.order({word, data}); }
  void move(float x, float y) { order(21, {x, y, 0.0f}); }
  void draw(float x, float y) { order(53, {x, y, 0.0f}); }

  // A text along the baseline, with cells of the given height.
  void text(const std::string& characters, float x, float y, float length, float height) {
    move(x, y);
    order(149, {x, y + height, 0.0f});
    order(85, {x + length, y, 0.0f});
    std::vector<Word> words;
    for (std::size_t i = 0; i < characters.size(); i += 2) {
      const auto code = [&](std::size_t at) {
        return at < characters.size() ? static_cast<int>(static_cast<unsigned char>(characters[at])) : 0;
      };
      words.emplace_back(code(i) * 256 + code(i + 1));
    }
    order(23 + 256 * static_cast<int>(characters.size()), words);
  }

  std::string close() {
    order(endPicture);
    order(72 + 256 * 255);
    driver_.release();
    ZpCloseFile(file_);
    return readFile("plot.out");
  }

private:
  TempDir folder_;
  int file_;
  AnyDriver driver_;
};

// The part of a text behind the first place where `after` stands.
inline std::string behind(const std::string& text, std::string_view after) {
  const std::size_t at = text.find(after);
  return at == std::string::npos ? std::string() : text.substr(at + after.size());
}
