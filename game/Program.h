#pragma once

#include <filesystem>

#include "engine/App.h"

namespace game {

// The game as a program: where its content lies, and how it begins.
class Program {
 public:
  // Whether it is played, rather than worked on: its content lies beside the program.
  static bool IsInstalled(const std::filesystem::path& program);
  // Folders of an installed game lie beside the program; while building it, in the source.
  static engine::App::Options Options(const std::filesystem::path& program);

  // Loads everything and leads into the menu.
  static void Start(engine::App& app);
};

}  // namespace game
