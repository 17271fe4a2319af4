#pragma once

#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>

namespace engine {

// Creates an empty folder, and deletes it at the end of the test. The folder lies in memory if
// possible: a test that saves thousands of files would otherwise spend most of its time waiting for
// the disk. A world that saves into this folder must be destroyed before the folder. So when a base
// class of the test owns the world, list TempFolder before that base class.
class TempFolder {
 public:
  TempFolder() {
    std::filesystem::path memory = "/dev/shm";
    if (access(memory.c_str(), W_OK) != 0) memory = std::filesystem::temp_directory_path();
    // Choose a random name, not the process number: containers that share this memory may use the
    // same process numbers.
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
