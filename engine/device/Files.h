// Whole files, written so that a killed program leaves the old text or the new one, never a part.
// Nothing waits for the disk, which would stall a frame: a power cut can take the last seconds
// back, and on file systems that don't write a file's text before its new name (ext4 and Btrfs do),
// it can leave such a file empty. Saves that matter have a backup for that.
#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Where this program keeps things on this device.
struct Folders {
  std::filesystem::path data;   // saves and settings
  std::filesystem::path cache;  // may vanish at any time

  static Folders OfUser();
};

// Nothing when there is no such file, when it can't be read, or when it is larger than the limit.
std::optional<std::string> ReadFile(const std::filesystem::path& path,
                                    std::uintmax_t limit = UINTMAX_MAX);
// Or may be: the disk doesn't always tell.
bool IsThere(const std::filesystem::path& path);
// Or list, when it is a folder.
bool MayRead(const std::filesystem::path& path);

// Replaces the file, and makes its folder when missing. Throws std::filesystem::filesystem_error
// and leaves the old text when it can't.
void WriteFile(const std::filesystem::path& path, std::string_view text);

// Its first half: the text lies beside its place, where nobody reads it, and needs only a new name.
std::filesystem::path TempPathOf(const std::filesystem::path& path);
void WriteTemp(const std::filesystem::path& path, std::string_view text);

// Where a second copy of the file belongs.
std::filesystem::path BackupOf(const std::filesystem::path& path);

// Waits until no power cut can take the file back. False when the disk refuses.
bool WaitForDisk(const std::filesystem::path& path);

// A free name beside a damaged file, where it can wait for somebody who knows how to mend it.
std::filesystem::path QuarantinePathOf(const std::filesystem::path& path);

// Every file below the folder, with paths relative to it, in a fixed order.
std::vector<std::filesystem::path> FilesBelow(const std::filesystem::path& folder);

}  // namespace engine
