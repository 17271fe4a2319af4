#pragma once

#include <utility>

#include "engine/device/services/FileDialogs.h"

namespace game {

// Whatever a player takes out of the game or brings in goes through this one file in his pocket.
struct PlayedFiles : engine::FileDialogs {
  explicit PlayedFiles(std::filesystem::path ownPocket) : pocket(std::move(ownPocket)) {}
  Choice Export(std::filesystem::path file) override {
    std::filesystem::copy_file(file, pocket);
    return Choice::Done(pocket);
  }
  Choice Pick() override { return Choice::Done(pocket); }
  Choice PickFolder() override { return Choice::Done(std::nullopt); }

  std::filesystem::path pocket;
};

}  // namespace game
