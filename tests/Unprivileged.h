// Nobody but root is kept out of a folder, so somebody else has to try.
#pragma once

#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <functional>

namespace engine {

// As a player without special rights, who owns the folder. False when only root may become him.
inline bool RunUnprivileged(const std::filesystem::path& folder,
                            const std::function<void()>& work) {
  const pid_t player = fork();
  if (player == 0) {
    constexpr uid_t nobody = 65534;
    for (const auto& each : std::filesystem::recursive_directory_iterator(folder)) {
      if (chown(each.path().c_str(), nobody, nobody) != 0) _exit(2);
    }
    if (chown(folder.c_str(), nobody, nobody) != 0) _exit(2);
    if (setresuid(nobody, nobody, nobody) != 0) _exit(2);
    work();
    _exit(testing::Test::HasFailure());
  }
  int status = 0;
  waitpid(player, &status, 0);
  if (WEXITSTATUS(status) == 2) return false;
  EXPECT_EQ(status, 0);
  return true;
}

}  // namespace engine
