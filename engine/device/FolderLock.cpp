#include "engine/device/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <utility>

namespace engine {

void FolderLock::Leave() {
  if (handle >= 0) close(std::exchange(handle, -1));
}

bool FolderLock::Take(const std::filesystem::path& folder) {
  if (handle >= 0) return true;
  // Programs that this one starts, such as a browser, must not go on holding it.
  int opened = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (opened < 0) return true;  // whoever reads there will say why
  if (flock(opened, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
    close(opened);
    return false;
  }
  handle = opened;
  return true;
}

}  // namespace engine
