// The manual's PDF, which is made with Qt, as the window is.

#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <cstdlib>
#include <gtest/gtest.h>

// Without a display its place is all that a user gets. An address of the office comes first.
TEST(Manual, IsFoundFromAnyFolder) {
  const TempDir dir;
  unsetenv("DISPLAY");
  unsetenv("WAYLAND_DISPLAY");
  const auto told = [] { return runProgram({"-L", "/NAME=HULL", "/STATUS=NEW"}, "HELP USER-MANUALS\nEXIT\n"); };
  const Session session = told();
  EXPECT_EQ(session.err, "");
  const std::size_t end = session.out.find("/QUARNELO_UM.pdf\n");
  ASSERT_NE(end, std::string::npos) << session.out;
  const std::size_t start = session.out.rfind("# ", end) + 2;
  EXPECT_TRUE(readFile(session.out.substr(start, end - start) + "/QUARNELO_UM.pdf").starts_with("%PDF"));

  setenv("HOME", dir.path().c_str(), 1);
  writeFile("torva.ini", "[Web]\nUserManuals=https://office.example/manuals/\n");
  EXPECT_TRUE(contains(told().out, " https://office.example/manuals/QUARNELO_UM.pdf\n"));
}
