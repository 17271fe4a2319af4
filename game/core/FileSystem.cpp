/*
 * Reads a folder into a list of relative paths and contents, and writes such entries back below a
 * folder, after Inside has checked their paths.
 */
#include "game/core/FileSystem.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/Describe.h"
#include "engine/device/Files.h"

namespace game {

namespace fs = std::filesystem;

void FileData::Describe(engine::Description<FileData>& description) {
  description.Field("relativePath", &FileData::relativePath).Field("contents", &FileData::contents);
}

fs::path FileSystem::Inside(const fs::path& folder, const std::string& relativePath) {
  fs::path path(relativePath);
  // Compares whole parts of the path, so "a/../b" is refused but "a..b" is a valid name.
  if (path.empty() || path.is_absolute() || std::ranges::count(path, fs::path(".."))) {
    throw std::invalid_argument("\"" + relativePath + "\" leads out of the save folder");
  }
  return folder / path;
}

std::vector<FileData> FileSystem::GetFilesData(const fs::path& folder) {
  std::vector<FileData> files;
  for (const fs::path& path : engine::FilesBelow(folder)) {
    auto contents = engine::ReadFile(folder / path);
    // A single unreadable file ends the whole call, so a backup copy is never silently incomplete.
    if (!contents) throw std::runtime_error((folder / path).string() + " can't be read");
    files.push_back({path.string(), std::move(*contents)});
  }
  return files;
}

void FileSystem::SaveFile(const FileData& file, const fs::path& folder) {
  engine::WriteFile(Inside(folder, file.relativePath), file.contents);
}

void FileSystem::DeleteDirectory(const fs::path& folder) {
  // With this argument, remove_all doesn't throw for errors of the file system.
  std::error_code missing;
  fs::remove_all(folder, missing);
}

}  // namespace game
