#pragma once

#include <filesystem>

#include "engine/App.h"

namespace game {

// Starts the game: finds its content and loads the first scene.
class Program {
 public:
  // Whether the program runs from its installation, where content lies beside it, rather than from
  // the source tree.
  static bool IsInstalled(const std::filesystem::path& program);
  // The title and the folders of content. An installed game has its content beside the program; a
  // development build uses that of the source tree.
  static engine::App::Options Options(const std::filesystem::path& program);

  // Loads the settings of the physics and creates the GameLoader, which loads the rest and opens
  // the menu.
  static void Start(engine::App& app);
};

}  // namespace game
