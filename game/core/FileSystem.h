// Whole folders of save files at once, for copies of everything that is saved.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace engine {
template <class T>
class Description;
}

namespace game {

// A file as a copy of the save carries it.
struct FileData {
  std::string relativePath;
  std::string contents;

  static void Describe(engine::Description<FileData>& description);
};

class FileSystem {
 public:
  // Where a path leads that may come from elsewhere, such as a restored save. Throws
  // std::invalid_argument when that is out of the folder.
  static std::filesystem::path Inside(const std::filesystem::path& folder,
                                      const std::string& relativePath);

  // Every file below the folder; none when there is no such folder. Throws when one can't be read.
  static std::vector<FileData> GetFilesData(const std::filesystem::path& folder);
  // Replaces the file, and makes its folder when missing.
  static void SaveFile(const FileData& file, const std::filesystem::path& folder);
  static void DeleteDirectory(const std::filesystem::path& folder);
};

}  // namespace game
