#pragma once

#include <filesystem>

namespace engine {

// Keeps other copies of the program out of a folder, until it is destroyed or the program ends, by
// whatever means.
class FolderLock {
 public:
  FolderLock() = default;
  ~FolderLock() { Leave(); }
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;

  // False when another copy holds it. Where the file system knows no locks, nobody does.
  bool Take(const std::filesystem::path& folder);
  // Whether this is still the folder that was taken. One whose disk was pulled out never is again,
  // even with the same disk. Any thread may ask.
  bool Holds(const std::filesystem::path& folder) const;

 private:
  void Leave();

  int handle = -1;
};

}  // namespace engine
