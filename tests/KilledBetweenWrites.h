// Runs some work in a copy of this process (fork), and pauses the copy right before each change
// that one of its threads makes to files. During a pause, a test can look at the files: a game that
// is killed at this moment would leave them in the same state.
#pragma once

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/ptrace.h>
#include <sys/syscall.h>
#include <sys/time.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <functional>

#include "tests/OtherThreads.h"

namespace engine {

// Memory that this process shares with the copies that fork makes of it: each process sees what the
// others have written there.
template <class T>
class Shared {
 public:
  Shared()
      : memory(
            mmap(nullptr, sizeof(T), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) {
    if (memory == MAP_FAILED) throw std::runtime_error("no memory to share");
    new (memory) T{};
  }
  ~Shared() { munmap(memory, sizeof(T)); }
  Shared(const Shared&) = delete;
  Shared& operator=(const Shared&) = delete;

  T& operator*() { return *static_cast<T*>(memory); }
  T* operator->() { return &**this; }

 private:
  void* memory;
};

class KilledBetweenWrites {
 public:
  explicit KilledBetweenWrites(std::filesystem::path ownFolder) : folder(std::move(ownFolder)) {}

  // Runs the work in a copy of the process, and calls `look` before each change to files. Returns
  // the number of changes, or -1 if the copy crashed or one of its checks failed. If the copy
  // changes no file for idleSeconds, the test fails and the copy is ended.
  int Run(
      const std::function<void()>& work, const std::function<void()>& look = [] {},
      int idleSeconds = 60) {
    // First wait until all other threads are idle. fork copies only the calling thread, so the copy
    // would wait forever for a lock that another thread holds, or for work that another thread was
    // about to do.
    WaitForThreads();
    const pid_t copy = fork();
    if (copy == 0) {
      prctl(PR_SET_PDEATHSIG, SIGKILL);
      const itimerval alarm{{idleSeconds, 0}, {idleSeconds, 0}};
      setitimer(ITIMER_REAL, &alarm, nullptr);
      ptrace(PTRACE_TRACEME, 0, nullptr, nullptr);
      raise(SIGSTOP);
      work();
      _exit(testing::Test::HasFailure());
    }
    int status = 0;
    waitpid(copy, &status, 0);
    ptrace(PTRACE_SETOPTIONS, copy, nullptr,
           PTRACE_O_TRACESYSGOOD | PTRACE_O_EXITKILL | PTRACE_O_TRACECLONE);
    int changes = 0;
    int lastChanges = -1;  // value of `changes` at the previous SIGALRM
    for (pid_t thread = copy;;) {
      const int signal = WIFSTOPPED(status) ? WSTOPSIG(status) : 0;
      const bool isCall = signal == (SIGTRAP | 0x80);
      if (isCall && Changes(thread)) {
        look();
        ++changes;
      }
      const bool moves = signal == SIGALRM && std::exchange(lastChanges, changes) != changes;
      if (signal == SIGALRM && !moves) ADD_FAILURE() << "a copy of the process stands still";
      const bool isOurs = isCall || moves || signal == SIGTRAP || signal == SIGSTOP;
      ptrace(PTRACE_SYSCALL, thread, nullptr, isOurs ? 0 : signal);
      thread = waitpid(-1, &status, __WALL);
      if (thread == copy && !WIFSTOPPED(status)) {
        return WIFEXITED(status) && WEXITSTATUS(status) == 0 ? changes : -1;
      }
    }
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
