#pragma once

#include <filesystem>
#include <optional>

#include "engine/time/Task.h"

namespace engine {

class World;

// Asks the player for files: to export one from the game, or to import one. The game goes on
// meanwhile.
class FileDialogs : public Tracked {
 public:
  virtual ~FileDialogs() = default;
  // The path that the player has chosen. Empty if the dialog was cancelled.
  using Choice = Task<std::optional<std::filesystem::path>>;

  // Copies the file to a path that the player chooses, and returns that path.
  virtual Choice Export(std::filesystem::path file) = 0;
  virtual Choice Pick() = 0;
  virtual Choice PickFolder() = 0;
};

// Uses the file dialog of the desktop: zenity on GNOME, kdialog on KDE. If neither is installed,
// Export writes into a fixed folder, and Pick takes the newest file there.
class DesktopFileDialogs : public FileDialogs {
 public:
  DesktopFileDialogs(World& ownWorld, std::filesystem::path folderInstead)
      : world(ownWorld), folder(std::move(folderInstead)) {}
  Choice Export(std::filesystem::path file) override;
  Choice Pick() override;
  // Throws an exception if no dialog is installed.
  Choice PickFolder() override;

 private:
  using Command = std::vector<std::string>;
  // Runs the first of these programs that is installed, and returns the path that it prints.
  Choice Ask(std::vector<Command> commands);

  World& world;
  std::filesystem::path folder;
};

}  // namespace engine
