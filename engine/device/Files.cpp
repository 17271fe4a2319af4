#include "engine/device/Files.h"

#include <fcntl.h>
#include <pwd.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <memory>

namespace engine {

namespace fs = std::filesystem;

namespace {

// Returns the user's home folder. The variable HOME usually names it. It can be missing when a
// service starts the program; then the system's list of users tells the folder.
fs::path Home() {
  const char* home = std::getenv("HOME");
  if (home && fs::path(home).is_absolute()) return home;
  const passwd* user = getpwuid(getuid());
  return user && user->pw_dir ? user->pw_dir : fs::temp_directory_path();
}

fs::path FromEnvironment(const char* name, const char* belowHome) {
  const char* folder = std::getenv(name);
  if (folder && fs::path(folder).is_absolute()) return fs::path(folder) / "quillmor";
  return Home() / belowHome / "quillmor";
}

[[noreturn]] void Fail(const char* what, const fs::path& path) {
  throw fs::filesystem_error(what, path, std::error_code(errno, std::generic_category()));
}

// The file extension of temporary files; see TempPathOf.
constexpr const char* unfinished = ".new";

}  // namespace

fs::path TempPathOf(const fs::path& path) {
  fs::path beside = path;
  return beside += unfinished;
}

void WriteTemp(const fs::path& path, std::string_view text) {
  if (path.has_parent_path()) fs::create_directories(path.parent_path());
  fs::path beside = TempPathOf(path);
  std::FILE* file = std::fopen(beside.c_str(), "wb");
  bool isWritten = file && std::fwrite(text.data(), 1, text.size(), file) == text.size();
  // Check the result of fclose, too: some disks, such as network drives, report only here that they
  // are full.
  if (file && std::fclose(file) != 0) isWritten = false;
  if (!isWritten) {
    int reason = errno;
    // Remove the incomplete file: it would take up space on a disk that may be full.
    std::remove(beside.c_str());
    errno = reason;
    Fail("can't write", beside);
  }
}

Folders Folders::OfUser() {
  return {FromEnvironment("XDG_DATA_HOME", ".local/share"),
          FromEnvironment("XDG_CACHE_HOME", ".cache")};
}

std::optional<std::string> ReadFile(const fs::path& path, std::uintmax_t limit) {
  std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path.c_str(), "rb"), std::fclose);
  if (!file) return std::nullopt;
  std::string text;
  char part[65536];
  while (std::size_t count = std::fread(part, 1, sizeof(part), file.get())) {
    text.append(part, count);
    if (text.size() > limit) return std::nullopt;
  }
  if (std::ferror(file.get())) return std::nullopt;
  return text;
}

bool IsThere(const fs::path& path) {
  std::error_code refused;
  return fs::exists(path, refused) || refused;
}

bool MayRead(const fs::path& path) {
  std::error_code ignored;
  const int rights = fs::is_directory(path, ignored) ? R_OK | X_OK : R_OK;
  return access(path.c_str(), rights) == 0 || errno != EACCES;
}

void WriteFile(const fs::path& path, std::string_view text) {
  WriteTemp(path, text);
  fs::rename(TempPathOf(path), path);
}

fs::path BackupOf(const fs::path& path) {
  fs::path backup = path;
  return backup += ".backup";
}

bool WaitForDisk(const fs::path& path) {
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return errno == ENOENT;  // a file that doesn't exist can't be lost
  const bool isThere = fsync(file) == 0;
  close(file);
  return isThere;
}

fs::path QuarantinePathOf(const fs::path& path) {
  fs::path aside;
  std::error_code ignored;
  for (int number = 1; number == 1 || fs::exists(aside, ignored); ++number) {
    aside = path;
    aside += ".damaged" + std::to_string(number);
  }
  return aside;
}

std::vector<fs::path> FilesBelow(const fs::path& folder) {
  std::vector<fs::path> files;
  std::error_code missing;
  for (fs::recursive_directory_iterator file(folder, missing), end; file != end; ++file) {
    if (!file->is_regular_file() || file->path().extension() == unfinished) continue;
    files.push_back(file->path().lexically_relative(folder));
  }
  std::ranges::sort(files);
  return files;
}

}  // namespace engine
