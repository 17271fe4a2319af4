// Reads and writes whole folders of save files. Used for backup copies of all save data.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace engine {
template <class T>
class Description;
}

namespace game {

// A file within a backup copy of the save data.
struct FileData {
  std::string relativePath;
  std::string contents;

  static void Describe(engine::Description<FileData>& description);
};

class FileSystem {
 public:
  // Returns the path of a file in this folder. Throws std::invalid_argument if relativePath leads
  // out of the folder, which can happen when it comes from a backup copy of the save data.
  static std::filesystem::path Inside(const std::filesystem::path& folder,
                                      const std::string& relativePath);

  // Returns all files below the folder, or none if the folder doesn't exist. Throws if a file can't
  // be read.
  static std::vector<FileData> GetFilesData(const std::filesystem::path& folder);
  // Replaces the file. Creates its folder if necessary.
  static void SaveFile(const FileData& file, const std::filesystem::path& folder);
  static void DeleteDirectory(const std::filesystem::path& folder);
};

}  // namespace game
