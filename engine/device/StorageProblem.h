#pragma once

#include <system_error>

#include "engine/content/Enum.h"

namespace engine {

// What can be wrong with the place where a program keeps its things.
ENGINE_ENUM(StorageProblem, int, None, Damaged, SecondCopy, Busy, DiskFull, NoAccess, DiskError,
            DiskGone, Replaced);

// What it means when the system says this about a file.
StorageProblem ProblemOf(const std::error_code& error);

}  // namespace engine
