#pragma once

#include <unistd.h>

#include <filesystem>
#include <string>

namespace engine {

// An empty folder that ends with the test. It lies in memory where it can: storing thousands of
// files would otherwise mean waiting for the disk most of the time.
class MemoryFolder {
 public:
  MemoryFolder() {
    std::filesystem::path memory = "/dev/shm";
    if (access(memory.c_str(), W_OK) != 0) memory = std::filesystem::temp_directory_path();
    path = memory / ("quillmor_test_" + std::to_string(getpid()));
    std::filesystem::remove_all(path);
    std::filesystem::create_directories(path);
  }
  ~MemoryFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
  }
  MemoryFolder(const MemoryFolder&) = delete;
  MemoryFolder& operator=(const MemoryFolder&) = delete;

  std::filesystem::path path;
};

}  // namespace engine
