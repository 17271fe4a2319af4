// Simulates a disk that can't read some files, for a moment or because a sector is damaged.
#pragma once

#include <dlfcn.h>
#include <sys/types.h>

#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

namespace engine {

// While an object of this class exists, each attempt to read a file below `ownFolder` first calls
// `ownRefuses` with the file's path. If that returns true, reading fails with an input/output
// error. The database's attempts to read are included.
class RefusingDisk {
 public:
  using Refuses = std::function<bool(const std::filesystem::path& file)>;

  RefusingDisk(std::filesystem::path ownFolder, Refuses ownRefuses)
      : folder(std::move(ownFolder)), refuses(std::move(ownRefuses)) {
    current = this;
  }
  ~RefusingDisk() { current = nullptr; }
  RefusingDisk(const RefusingDisk&) = delete;
  RefusingDisk& operator=(const RefusingDisk&) = delete;

  // Whether reading this file has to fail now. Sets errno if so.
  static bool Refuse(const char* file) {
    if (!current || !std::string_view(file).starts_with(current->folder.native())) return false;
    const std::filesystem::path path = file;
    if (!current->refuses(path.lexically_relative(current->folder))) return false;
    errno = EIO;
    return true;
  }
  static bool Refuse(int file) {
    if (!current) return false;
    std::error_code gone;
    const auto name = "/proc/self/fd/" + std::to_string(file);
    return Refuse(std::filesystem::read_symlink(name, gone).c_str());
  }

 private:
  static inline RefusingDisk* current = nullptr;
  std::filesystem::path folder;
  Refuses refuses;
};

// Returns the C library's own version of a function that this header replaces.
template <class Function>
Function* Original(Function*, const char* name) {
  return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
}

}  // namespace engine

extern "C" {
[[gnu::weak]] ssize_t pread64(int file, void* bytes, size_t size, off64_t place) {
  static const auto original = engine::Original(&pread64, "pread64");
  return engine::RefusingDisk::Refuse(file) ? -1 : original(file, bytes, size, place);
}
[[gnu::weak]] std::FILE* fopen(const char* file, const char* mode) {
  static const auto original = engine::Original(&fopen, "fopen");
  return *mode == 'r' && engine::RefusingDisk::Refuse(file) ? nullptr : original(file, mode);
}
}
