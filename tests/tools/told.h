// told.h
//
// What an action writes on standard output:
//
//     EXPECT_EQ(told([] { MSGPUT("Hello"); }), "    Hello\n");

#pragma once

#include "platform/process.h"

#include <gtest/gtest.h>
#include <string>

template <class Action>
std::string told(const Action& action) {
  flushStandardOutput();
  testing::internal::CaptureStdout();
  action();
  flushStandardOutput();
  return testing::internal::GetCapturedStdout();
}
