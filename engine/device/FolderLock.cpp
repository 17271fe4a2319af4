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
  Leave();  // since the last try, another disk may have come
  // Programs that this one starts, such as a browser, must not go on holding it.
  handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (handle < 0) return true;  // whoever reads there will say why
  const bool isFree = flock(handle, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
  if (!isFree) Leave();
  return isFree;
}

bool FolderLock::Holds(const std::filesystem::path& folder) const {
  if (handle < 0) return true;  // nobody can tell
  struct stat held, present;
  return fstat(handle, &held) == 0 && stat(folder.c_str(), &present) == 0 &&
         held.st_dev == present.st_dev && held.st_ino == present.st_ino;
}

}  // namespace engine
