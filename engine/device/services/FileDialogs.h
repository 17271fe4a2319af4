#pragma once

#include <filesystem>
#include <optional>

#include "engine/time/Task.h"

namespace engine {

class World;

// Lets the player take a file out of the game, or bring one in. The game goes on meanwhile.
class FileDialogs : public Tracked {
 public:
  virtual ~FileDialogs() = default;
  // Copies the file to where the player wants it. False when he changed his mind.
  virtual Task<bool> Export(std::filesystem::path file) = 0;
  // None when he changed his mind.
  virtual Task<std::optional<std::filesystem::path>> Pick() = 0;
};

// The dialog of the desktop, GNOME's or KDE's. Fails where neither is installed.
class DesktopFileDialogs : public FileDialogs {
 public:
  explicit DesktopFileDialogs(World& ownWorld) : world(ownWorld) {}
  Task<bool> Export(std::filesystem::path file) override;
  Task<std::optional<std::filesystem::path>> Pick() override;

 private:
  using Choice = Task<std::optional<std::filesystem::path>>;
  using Command = std::vector<std::string>;
  // Runs the first of these programs that is installed, and reads the path that it prints.
  Choice Ask(std::vector<Command> commands);

  World& world;
};

}  // namespace engine
