#pragma once

#include <filesystem>

namespace engine {

// Keeps other copies of the program out of a folder, until it leaves or the program ends, by
// whatever means.
class FolderLock {
 public:
  FolderLock() = default;
  ~FolderLock() { Leave(); }
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;

  // False when another copy holds it. Where the file system knows no locks, nobody does.
  bool Take(const std::filesystem::path& folder);
  void Leave();

 private:
  int handle = -1;
};

}  // namespace engine
