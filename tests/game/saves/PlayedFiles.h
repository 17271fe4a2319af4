#pragma once

#include <utility>

#include "engine/device/services/FileDialogs.h"

namespace game {

// Replaces the file dialogs in tests: each export writes to the same file, and each import reads
// it.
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
