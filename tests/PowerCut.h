// A disk whose power can be cut. Of each file it has what somebody has waited for: fsync and
// fdatasync tell it, for the whole program, the database too. Of some the system may have written
// more, whenever it likes or since another program waits, and nobody knows of which.
#pragma once

#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <deque>
#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "engine/device/Files.h"

namespace engine {

class Disk {
 public:
  using Texts = std::map<std::filesystem::path, std::string>;

  // It has all that lies in the folder now.
  explicit Disk(std::filesystem::path ownFolder) : folder(std::move(ownFolder)) {
    names = Names();
    for (const auto& [path, file] : names) texts[file] = ReadFile(folder / path).value_or("");
    current = this;
  }
  ~Disk() {
    std::lock_guard lock(mutex);
    current = nullptr;
  }

  // If the power were cut now.
  void Cut() {
    std::lock_guard lock(mutex);
    CutNow();
  }
  // All that a cut can have left; there is one before and after each waiting, too. The last is what
  // the disk had for certain then.
  std::deque<Texts> Left() {
    std::lock_guard lock(mutex);
    return left;
  }
  static void Write(const Texts& texts, const std::filesystem::path& to) {
    for (const auto& [path, text] : texts) {
      std::filesystem::create_directories((to / path).parent_path());
      std::ofstream(to / path, std::ios::binary) << text;
    }
  }
  // In order.
  std::vector<std::string> WaitedFor() {
    std::lock_guard lock(mutex);
    return waitedFor;
  }
  // How often the main thread has waited for any disk.
  static int WaitsOfMainThread() {
    std::lock_guard lock(mutex);
    return waitsOfMainThread;
  }

  // From the next but so many on, whoever waits does so until it goes on. The main thread mustn't.
  static void StandStillAfter(int waits) {
    std::lock_guard lock(mutex);
    answers = waits;
  }
  static void GoOn() { StandStillAfter(-1); }
  // How many wait while it stands still.
  static int Waiting() {
    std::lock_guard lock(mutex);
    return waiting;
  }

  // Whoever waits is told that it failed.
  static void Refuse(bool refuses) { isRefusing = refuses; }
  static bool IsRefusing() { return isRefusing; }

  static void Wait(int file) {
    std::unique_lock lock(mutex);
    ++waiting;
    for (; answers == 0; lock.lock()) {
      lock.unlock();
      std::this_thread::yield();
    }
    --waiting;
    if (answers > 0) --answers;
    waitsOfMainThread += gettid() == getpid();
    if (current) current->Take(file);
  }

 private:
  std::map<std::filesystem::path, ino_t> Names() const {
    std::map<std::filesystem::path, ino_t> found;
    std::error_code gone;
    for (const auto& each : std::filesystem::recursive_directory_iterator(folder, gone)) {
      struct stat about {};
      if (stat(each.path().c_str(), &about) != 0 || !S_ISREG(about.st_mode)) continue;
      found[each.path().lexically_relative(folder)] = about.st_ino;
    }
    return found;
  }
  // Some file systems write new names at once, others with the next file that somebody waits for.
  void CutNow() {
    Texts written, named, certain;
    for (const auto& [path, file] : Names()) {
      written[path] = ReadFile(folder / path).value_or("");
      named[path] = texts[file];
    }
    for (const auto& [path, file] : names) certain[path] = texts[file];
    left.push_back(written);
    left.push_back(named);
    for (const auto& [path, text] : written) {
      Texts& oneAhead = left.emplace_back(certain);
      oneAhead[path] = text;
      Texts& oneBehind = left.emplace_back(written);
      oneBehind.erase(path);
      if (certain.contains(path)) oneBehind[path] = certain[path];
    }
    left.push_back(certain);
  }
  // Not by its name: to open and close it would take the database's locks away.
  void Take(int file) {
    struct stat about {};
    const auto name = std::filesystem::read_symlink("/proc/self/fd/" + std::to_string(file));
    if (!name.native().starts_with(folder.native()) || fstat(file, &about) != 0) return;
    CutNow();
    waitedFor.push_back(name.lexically_relative(folder));
    std::string& text = texts[about.st_ino];
    text.resize(static_cast<std::size_t>(about.st_size));
    text.resize(
        static_cast<std::size_t>(std::max<ssize_t>(pread(file, text.data(), text.size(), 0), 0)));
    names = Names();
    CutNow();
  }

  static inline std::mutex mutex;
  static inline Disk* current = nullptr;
  static inline int waitsOfMainThread = 0;
  static inline int answers = -1;  // to so many more; -1: to all
  static inline int waiting = 0;
  static inline std::atomic<bool> isRefusing = false;
  std::filesystem::path folder;
  std::map<std::filesystem::path, ino_t> names;  // when somebody waited the last time
  std::map<ino_t, std::string> texts;
  std::deque<Texts> left;
  std::vector<std::string> waitedFor;
};

}  // namespace engine

extern "C" {
[[gnu::weak]] int fsync(int file) {
  if (engine::Disk::IsRefusing()) {
    errno = EIO;
    return -1;
  }
  engine::Disk::Wait(file);
  return static_cast<int>(syscall(SYS_fsync, file));
}
[[gnu::weak]] int fdatasync(int file) {
  engine::Disk::Wait(file);
  return static_cast<int>(syscall(SYS_fdatasync, file));
}
}
