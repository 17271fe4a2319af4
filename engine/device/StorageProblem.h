#pragma once

#include <system_error>

#include "engine/content/Enum.h"

namespace engine {

// What can go wrong when the program reads or stores its data:
//  - Damaged: the file has wrong contents.
//  - SecondCopy: another copy of the program is using the folder.
//  - Busy: another program has locked the file.
//  - DiskFull, NoAccess, DiskError: as the system reports them.
//  - DiskGone: the disk was pulled out.
//  - Replaced: another program has replaced the file.
ENGINE_ENUM(StorageProblem, int, None, Damaged, SecondCopy, Busy, DiskFull, NoAccess, DiskError,
            DiskGone, Replaced);

// Finds the problem behind an error that the system has reported for a file.
StorageProblem ProblemOf(const std::error_code& error);

}  // namespace engine
