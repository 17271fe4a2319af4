// A disk whose power can be cut. Of each file it has what somebody has waited for: fsync and
// fdatasync tell it, for the whole program, the database too. The system may have written more, but
// nobody can rely on that.
#pragma once

#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <deque>
#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>
#include <string>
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

  // If the power were cut now. Some file systems write new names at once, others with the next file
  // that somebody waits for.
  void Cut() {
    std::lock_guard lock(mutex);
    CutNow();
  }
  // What each cut has left; there is one before and after each waiting, too.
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

  static void Wait(int file) {
    std::lock_guard lock(mutex);
    if (current) current->Take(file);
  }

 private:
  std::map<std::filesystem::path, ino_t> Names() const {
    std::map<std::filesystem::path, ino_t> found;
    std::error_code gone;
    for (const auto& each : std::filesystem::recursive_directory_iterator(folder, gone)) {
      struct stat about {};
      const bool isInMemory = each.path().native().ends_with("-shm");
      if (isInMemory || stat(each.path().c_str(), &about) != 0 || !S_ISREG(about.st_mode)) continue;
      found[each.path().lexically_relative(folder)] = about.st_ino;
    }
    return found;
  }
  void CutNow() {
    for (const auto& known : {names, Names()}) {
      Texts& saved = left.emplace_back();
      for (const auto& [path, file] : known) saved[path] = texts[file];
    }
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
  std::filesystem::path folder;
  std::map<std::filesystem::path, ino_t> names;  // when somebody waited the last time
  std::map<ino_t, std::string> texts;
  std::deque<Texts> left;
  std::vector<std::string> waitedFor;
};

}  // namespace engine

extern "C" {
[[gnu::weak]] int fsync(int file) {
  engine::Disk::Wait(file);
  return static_cast<int>(syscall(SYS_fsync, file));
}
[[gnu::weak]] int fdatasync(int file) {
  engine::Disk::Wait(file);
  return static_cast<int>(syscall(SYS_fdatasync, file));
}
}
