#pragma once

#include <filesystem>
#include <memory>

#include "engine/device/services/Advertising.h"
#include "engine/device/services/Analytics.h"
#include "engine/device/services/FileDialogs.h"
#include "engine/device/services/GameServices.h"
#include "engine/device/services/Reviews.h"
#include "engine/device/services/Sharing.h"

namespace engine {

struct Folders;

// The services that a platform offers to games. The constructor creates those for desktops. On a
// phone, replace them by the phone's own before the game starts.
struct Services {
  Services(World& world, const Folders& folders);

  // A folder for files that are about to leave the game, such as a shared screenshot.
  std::filesystem::path cache;

  std::unique_ptr<Advertising> advertising;
  std::unique_ptr<Analytics> analytics;
  std::unique_ptr<FileDialogs> files;
  std::unique_ptr<GameServices> games;
  std::unique_ptr<Reviews> reviews;
  std::unique_ptr<Sharing> sharing;
};

}  // namespace engine
