// Runs part of a test without root's rights. Root may write everywhere, so a test that runs as root
// can't show what happens to a player who isn't allowed to write into a folder.
#pragma once

#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <functional>

namespace engine {

// Runs the work in a copy of this process, as an ordinary user who owns the folder. Only root can
// become another user: if this process doesn't run as root, returns false without running the work.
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
