// Simulates a disk that loses its power. Only the text that a file had at the program's last call
// of fsync or fdatasync is certainly on the disk. So this header replaces both functions (also for
// the database library) and remembers the file's text at each call. Newer changes may or may not be
// on the disk, for each file separately. So one power cut has many possible results.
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

  // Assumes that all files that are in the folder now are certainly on the disk.
  explicit Disk(std::filesystem::path ownFolder) : folder(std::move(ownFolder)) {
    names = Names();
    for (const auto& [path, file] : names) texts[file] = ReadFile(folder / path).value_or("");
    current = this;
  }
  ~Disk() {
    std::lock_guard lock(mutex);
    current = nullptr;
  }

  // Simulates a power cut at this moment: adds its possible results to those that Left returns.
  void Cut() {
    std::lock_guard lock(mutex);
    CutNow();
  }
  // All possible results of the power cuts so far. The power is cut at each call of Cut, and right
  // before and right after each fsync and fdatasync. The last element of the list has only the
  // texts that were certainly on the disk at the latest power cut.
  std::deque<Texts> Left() {
    std::lock_guard lock(mutex);
    return left;
  }
  // Writes the files of one power cut's result (an element of Left()) into another folder.
  static void Write(const Texts& texts, const std::filesystem::path& to) {
    for (const auto& [path, text] : texts) {
      std::filesystem::create_directories((to / path).parent_path());
      std::ofstream(to / path, std::ios::binary) << text;
    }
  }
  // The files for which the program has called fsync or fdatasync, in the order of the calls.
  std::vector<std::string> WaitedFor() {
    std::lock_guard lock(mutex);
    return waitedFor;
  }
  // How often the main thread has called fsync or fdatasync, also for files outside the folder.
  static int WaitsOfMainThread() {
    std::lock_guard lock(mutex);
    return waitsOfMainThread;
  }

  // Lets the next `waits` calls of fsync and fdatasync through. All later calls block until GoOn is
  // called. The main thread must not make a call that blocks: the test would hang.
  static void StandStillAfter(int waits) {
    std::lock_guard lock(mutex);
    callsToAllow = waits;
  }
  static void GoOn() { StandStillAfter(-1); }
  // How many threads are in a blocked call at present.
  static int Waiting() {
    std::lock_guard lock(mutex);
    return waiting;
  }

  // After Refuse(true), each fsync fails with an input/output error. fdatasync still works.
  // Refuse(false) ends this.
  static void Refuse(bool refuses) { isRefusing = refuses; }
  static bool IsRefusing() { return isRefusing; }

  static void Wait(int file) {
    std::unique_lock lock(mutex);
    ++waiting;
    for (; callsToAllow == 0; lock.lock()) {
      lock.unlock();
      std::this_thread::yield();
    }
    --waiting;
    if (callsToAllow > 0) --callsToAllow;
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
  // Adds the possible results of a power cut at this moment. Some file systems write the name of a
  // new file at once, others only with the next fsync of any file, so both are possible. Take care:
  // this function also reads the database file, and closing that file releases all locks that this
  // process holds on it.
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
  // Called for each fsync and fdatasync. Remembers the file's present text as certainly written.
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
  // How many more calls to let through; -1 for all.
  static inline int callsToAllow = -1;
  static inline int waiting = 0;
  static inline std::atomic<bool> isRefusing = false;
  std::filesystem::path folder;
  // Inode of each file, by the file's path, at the latest fsync or fdatasync.
  std::map<std::filesystem::path, ino_t> names;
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
