/*
 * Sorts system error codes into broader problems: a full disk and a used-up quota both become
 * DiskFull, unlisted codes DiskError.
 */
#include "engine/device/StorageProblem.h"

#include <cerrno>

namespace engine {

StorageProblem ProblemOf(const std::error_code& error) {
  switch (error.value()) {
    case 0:
      return StorageProblem::None;
    case ENOSPC:
    case EDQUOT:
      return StorageProblem::DiskFull;
    case EACCES:
    case EPERM:
    case EROFS:
      return StorageProblem::NoAccess;
    default:
      return StorageProblem::DiskError;
  }
}

}  // namespace engine
