#pragma once

#include <filesystem>

namespace engine {

// Prevents two copies of the program from using the same folder. The lock ends when this object is
// destroyed or the program ends, even if it is killed.
class FolderLock {
 public:
  FolderLock() = default;
  ~FolderLock() { Leave(); }
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;

  // Returns false if another copy of the program has the lock. On file systems without locks it
  // always returns true.
  bool Take(const std::filesystem::path& folder);
  // Whether the path still leads to the folder that was locked. Once its disk has been pulled out,
  // the result stays false, even if the same disk comes back. Can be called from any thread.
  bool Holds(const std::filesystem::path& folder) const;

 private:
  void Leave();

  int handle = -1;
};

}  // namespace engine
