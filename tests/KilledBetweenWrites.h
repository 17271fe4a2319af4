// Runs something in a copy of this process, and kills that right before one of its writes: what
// lies on the disk then is what a killed game leaves.
#pragma once

#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/ptrace.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <functional>
#include <limits>

namespace engine {

class KilledBetweenWrites {
 public:
  explicit KilledBetweenWrites(std::filesystem::path ownFolder) : folder(std::move(ownFolder)) {}

  // How often the folder was changed before the end, which comes right before that change, or by
  // itself. -1 when the copy broke down.
  int Run(const std::function<void()>& work, int killBefore = std::numeric_limits<int>::max()) {
    const pid_t copy = fork();
    if (copy == 0) {
      prctl(PR_SET_PDEATHSIG, SIGKILL);
      ptrace(PTRACE_TRACEME, 0, nullptr, nullptr);
      raise(SIGSTOP);
      work();
      _exit(testing::Test::HasFailure());
    }
    int status = 0;
    waitpid(copy, &status, 0);
    ptrace(PTRACE_SETOPTIONS, copy, nullptr, PTRACE_O_TRACESYSGOOD | PTRACE_O_EXITKILL);
    int changes = 0;
    for (long signal = 0;;) {
      ptrace(PTRACE_SYSCALL, copy, nullptr, signal);
      waitpid(copy, &status, 0);
      if (!WIFSTOPPED(status)) return WIFEXITED(status) && WEXITSTATUS(status) == 0 ? changes : -1;
      const bool isCall = WSTOPSIG(status) == (SIGTRAP | 0x80);
      signal = isCall ? 0 : WSTOPSIG(status);
      if (!isCall || !Changes(copy)) continue;
      if (changes == killBefore) break;
      ++changes;
    }
    kill(copy, SIGKILL);
    waitpid(copy, &status, 0);
    return changes;
  }

 private:
  bool Changes(pid_t process) const {
    __ptrace_syscall_info call{};
    ptrace(PTRACE_GET_SYSCALL_INFO, process, sizeof(call), &call);
    if (call.op != PTRACE_SYSCALL_INFO_ENTRY) return false;
    switch (call.entry.nr) {
      case SYS_write:
      case SYS_writev:
      case SYS_pwrite64:
      case SYS_ftruncate:
        return LiesInFolder(process, call.entry.args[0]);
      case SYS_open:
        return call.entry.args[1] & (O_CREAT | O_TRUNC);
      case SYS_openat:
        return call.entry.args[2] & (O_CREAT | O_TRUNC);
      case SYS_rename:
      case SYS_renameat:
      case SYS_renameat2:
      case SYS_unlink:
      case SYS_unlinkat:
      case SYS_rmdir:
      case SYS_mkdir:
      case SYS_mkdirat:
      case SYS_truncate:
        return true;
      default:
        return false;
    }
  }
  bool LiesInFolder(pid_t process, std::uint64_t file) const {
    std::error_code gone;
    const auto link = "/proc/" + std::to_string(process) + "/fd/" + std::to_string(file);
    return std::filesystem::read_symlink(link, gone).string().starts_with(folder.string());
  }

  std::filesystem::path folder;
};

}  // namespace engine
