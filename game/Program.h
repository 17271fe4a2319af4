#pragma once

#include <filesystem>

#include "engine/App.h"

namespace game {

// Starts the game: finds the content files (JSON) and loads the first scene.
class Program {
 public:
  // Whether the executable file "program" belongs to an installed copy of the game, which has the
  // content folder beside this file. False if it was built in the source tree.
  static bool IsInstalled(const std::filesystem::path& program);
  // Returns the window's title, and the folders with the content files (JSON) and the art. An
  // installed game has these folders beside the program; a development build uses those of the
  // source tree.
  static engine::App::Options Options(const std::filesystem::path& program);

  // Loads the settings of the physics and creates the GameLoader, which loads the rest and opens
  // the menu.
  static void Start(engine::App& app);
};

}  // namespace game
