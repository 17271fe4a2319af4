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
  using Choice = Task<std::optional<std::filesystem::path>>;  // none when he changed his mind

  // Copies the file to where the player wants it, and tells where that is.
  virtual Choice Export(std::filesystem::path file) = 0;
  virtual Choice Pick() = 0;
  virtual Choice PickFolder() = 0;
};

// The dialog of the desktop, GNOME's or KDE's. Where neither is installed, files go to a folder and
// come from there: the newest one.
class DesktopFileDialogs : public FileDialogs {
 public:
  DesktopFileDialogs(World& ownWorld, std::filesystem::path folderInstead)
      : world(ownWorld), folder(std::move(folderInstead)) {}
  Choice Export(std::filesystem::path file) override;
  Choice Pick() override;
  // Fails without a dialog.
  Choice PickFolder() override;

 private:
  using Command = std::vector<std::string>;
  // Runs the first of these programs that is installed, and reads the path that it prints.
  Choice Ask(std::vector<Command> commands);

  World& world;
  std::filesystem::path folder;
};

}  // namespace engine
