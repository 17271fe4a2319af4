#pragma once

#include <filesystem>

namespace engine {

// Whether the database's log beside the settings goes on from others: a killed game has left it,
// and somebody has copied these settings over its own. The database would lay that log over them
// all the same, and mix the two.
//
// A log begins with the mark that its file has (see KeyValueFile). Older games marked all logs
// alike; there the numbers of the commits tell whether it begins where the file ends.
//
// Not while the database is open: that would take its locks away.
bool HasLogOfAnother(const std::filesystem::path& settings);

}  // namespace engine
