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

// What a platform offers around a game. These are the desktop's own; a phone puts its services in
// their places before the game starts.
struct Services {
  Services(World& world, const Folders& folders);

  // For what is on its way out of the game.
  std::filesystem::path cache;

  std::unique_ptr<Advertising> advertising;
  std::unique_ptr<Analytics> analytics;
  std::unique_ptr<FileDialogs> files;
  std::unique_ptr<GameServices> games;
  std::unique_ptr<Reviews> reviews;
  std::unique_ptr<Sharing> sharing;
};

}  // namespace engine
