#pragma once

#include <utility>

#include "engine/device/services/FileDialogs.h"

namespace game {

// File dialogs for tests: all exports and imports use the same file.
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
