/*
 * Checks how a path is cut into parts, how the home directory is found through torva.ini, and how
 * a program in its bin directory is started. The second test makes a temporary directory the HOME,
 * fills it step by step between the checks, and sets HOME back at the end.
 */
#include "base/paths.h"

#include "base/callbyname.h"
#include "tools/tempdir.h"

#include <cstdlib>
#include <gtest/gtest.h>

// The extension begins at the first dot behind the last separator, so a.b.c gives a and .b.c, and
// the dot in run.d/ does not count.
TEST(Paths, Parts) {
  struct {
    const char* path;
    const char* directory;
    const char* base;
    const char* extension;
  } cases[] = {
      {"D:\\run\\model.toq", "D:\\run\\", "model", ".toq"},
      {"run.d/a.b.c", "run.d/", "a", ".b.c"},
      {"model", "", "model", ""},
      {"run.d/", "run.d/", "", ""},
  };
  for (auto& part : cases) {
    EXPECT_EQ(PathDirPart(part.path), part.directory);
    EXPECT_EQ(PathBaseName(part.path), part.base);
    EXPECT_EQ(PathExtension(part.path), part.extension);
  }
  EXPECT_EQ(PathWithExtension("run.d/a", ".jnl"), "run.d/a.jnl");
  EXPECT_EQ(PathWithExtension("a.txt", ".jnl"), "a.txt");
}

TEST(Paths, SuiteHome) {
  TempDir dir;
  std::string home = std::getenv("HOME") ? std::getenv("HOME") : "";
  std::string place = dir.path().string();
  setenv("HOME", place.c_str(), 1);
  EXPECT_EQ(GlHomeBinDir(), "");
  writeFile("torva.ini",
            "[General]\nTORVA_HOME=wrong\n; TORVA_HOME=wrong\n[torva]\n torva_home = \"" + place + "\" \n");
  EXPECT_EQ(GlHomeBinDir(), place + "/bin/");
  EXPECT_EQ(GlIniGet("Torva", "OTHER", "torva.ini"), std::nullopt);
  EXPECT_EQ(GlIniGet("General", "TORVA_HOME", place + "/torva.ini"), "wrong");

  // The program that lists the status gets name and version in one argument.
  std::filesystem::create_directory("bin");
  EXPECT_FALSE(GlStatusListRun());
  // The mv lets seen appear only when it is whole.
  writeFile("bin/status", "#!/bin/sh\nprintf %s \"$1\" >seen.new; mv seen.new seen\n");
  std::filesystem::permissions("bin/status", std::filesystem::perms::owner_all);
  EXPECT_EQ(GlExeFind("STATUS"), place + "/bin/status");
  registerVersions();
  EXPECT_TRUE(GlStatusListRun());
  // The start does not wait for the program, so this does, for about 100 times 0.05 = 5 seconds at
  // most.
  GlShellRun("i=0; while [ ! -f seen ] && [ $i -lt 100 ]; do i=$((i+1)); sleep 0.05; done");
  EXPECT_EQ(readFile("seen"), "/program=QUARNELO/version=6.4-02");
  GlRegistryReset();
  setenv("HOME", home.c_str(), 1);
}
