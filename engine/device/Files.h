// Reads and writes whole files. If the program is killed while it writes, the file keeps its old
// text or has the new one, never a part of it.
//
// No function except WaitForDisk waits until the text is really on the disk: that would stall a
// frame. So a power cut can undo the changes of the last seconds. It can even leave a file empty on
// file systems that store the new name of a file before its text (ext4 and Btrfs don't). Saves that
// matter therefore have a backup.
#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The folders in which this program stores its files.
struct Folders {
  std::filesystem::path data;   // saves and settings
  std::filesystem::path cache;  // the system or the user may delete these files at any time

  static Folders OfUser();
};

// Empty if the file doesn't exist, can't be read, or is larger than the limit.
std::optional<std::string> ReadFile(const std::filesystem::path& path,
                                    std::uintmax_t limit = UINTMAX_MAX);
// Whether the file or folder exists. Also true if the disk gives an error instead of an answer.
bool IsThere(const std::filesystem::path& path);
// Whether the program has the right to read the file or to list the folder.
bool MayRead(const std::filesystem::path& path);

// Replaces the file. Creates its folder if necessary. If that fails, the old file stays as it is,
// and the function throws std::filesystem::filesystem_error.
void WriteFile(const std::filesystem::path& path, std::string_view text);

// TempPathOf returns the path of a temporary file beside the real one. WriteTemp is the first half
// of WriteFile: it writes the text into that temporary file. Nothing reads the temporary file until
// it is renamed to the real name.
std::filesystem::path TempPathOf(const std::filesystem::path& path);
void WriteTemp(const std::filesystem::path& path, std::string_view text);

// The path of the file's backup: the same path with ".backup" at its end.
std::filesystem::path BackupOf(const std::filesystem::path& path);

// Waits until the file is really on the disk, so that a power cut can't undo it. Returns false if
// the disk reports an error.
bool WaitForDisk(const std::filesystem::path& path);

// Returns an unused name beside a damaged file. The file is kept under that name, in case somebody
// can repair it.
std::filesystem::path QuarantinePathOf(const std::filesystem::path& path);

// All files in the folder and its subfolders, sorted. The paths are relative to the folder.
// Unfinished files of WriteTemp are left out.
std::vector<std::filesystem::path> FilesBelow(const std::filesystem::path& folder);

}  // namespace engine
