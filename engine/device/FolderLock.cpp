#include "engine/device/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <utility>

namespace engine {

void FolderLock::Leave() {
  if (handle >= 0) close(std::exchange(handle, -1));
}

bool FolderLock::Take(const std::filesystem::path& folder) {
  // Open the folder anew: since the last try, another disk may have been connected.
  Leave();
  // O_CLOEXEC: programs that this one starts, such as a browser, must not keep the lock.
  handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (handle < 0) return true;  // reading the saves will show what is wrong with the folder
  const bool isFree = flock(handle, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
  if (!isFree) Leave();
  return isFree;
}

bool FolderLock::Holds(const std::filesystem::path& folder) const {
  if (handle < 0) return true;  // the folder was never locked, so there is nothing to compare with
  struct stat held, present;
  return fstat(handle, &held) == 0 && stat(folder.c_str(), &present) == 0 &&
         held.st_dev == present.st_dev && held.st_ino == present.st_ino;
}

}  // namespace engine
