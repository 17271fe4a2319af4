#pragma once

#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>

namespace engine {

// An empty folder that ends with the test. It lies in memory where it can: storing thousands of
// files would otherwise mean waiting for the disk most of the time. A world that stores there has
// to end first: a test whose world comes with its base has this as an earlier base.
class TempFolder {
 public:
  TempFolder() {
    std::filesystem::path memory = "/dev/shm";
    if (access(memory.c_str(), W_OK) != 0) memory = std::filesystem::temp_directory_path();
    // Not by process number: containers that share this memory number theirs alike.
    std::string name = memory / "quillmor_test_XXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("can't make " + name);
    path = name;
  }
  ~TempFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
  }
  TempFolder(const TempFolder&) = delete;
  TempFolder& operator=(const TempFolder&) = delete;

  std::filesystem::path path;
};

}  // namespace engine
