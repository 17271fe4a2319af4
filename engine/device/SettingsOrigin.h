#pragma once

#include <filesystem>

namespace engine {

// Whether SQLite's log beside the settings file belongs to another settings file. That happens when
// a killed game has left its log, and somebody then replaces the settings file by another one, but
// leaves the old log beside it. SQLite would apply that log to the new file, and mix the values of
// both.
//
// Each settings file has a random mark, and its log begins with the same mark (see
// KeyValueFile::Checkpoint). Older versions of the game gave the same mark to all files. For those,
// the numbers of the commits tell whether the log begins where the file ends.
//
// Don't call this while the database is open: reading the file would end SQLite's locks on it.
bool HasLogOfAnother(const std::filesystem::path& settings);

}  // namespace engine
