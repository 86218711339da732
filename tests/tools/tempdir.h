// tempdir.h
//
// A folder of its own for a test that writes files: made empty, entered, and removed at the end.
//
//     TempDir dir;                    // the current directory is now the new folder
//     writeFile("demo.mnu", "DEMO:\n");
//     EXPECT_EQ(readFile("one.jnl"), ...);

#pragma once

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>
#include <string>
#include <string_view>

class TempDir {
public:
  TempDir() : before_(std::filesystem::current_path()) {
    std::string name = (std::filesystem::temp_directory_path() / "quarnelo-test-XXXXXX").string();
    if (!mkdtemp(name.data())) throw std::runtime_error("cannot make a folder for the test");
    path_ = name;
    std::filesystem::current_path(path_);
  }
  ~TempDir() {
    std::error_code ignored;
    std::filesystem::current_path(before_, ignored);
    std::filesystem::remove_all(path_, ignored);
  }
  TempDir(const TempDir&) = delete;
  TempDir& operator=(const TempDir&) = delete;

  const std::filesystem::path& path() const { return path_; }

private:
  std::filesystem::path before_;
  std::filesystem::path path_;
};

inline void writeFile(const std::filesystem::path& name, std::string_view text) {
  std::ofstream(name, std::ios::binary).write(text.data(), static_cast<std::streamsize>(text.size()));
}

// The whole file, or an empty text when there is none.
inline std::string readFile(const std::filesystem::path& name) {
  std::ifstream file(name, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}
