#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <string>

#include "engine/time/Task.h"

namespace engine {

class World;

// The player's account with the platform, and what the platform stores for all of the player's
// devices: one saved game, and scores. If a task fails, its exception has a message for the player.
class GameServices : public Tracked {
 public:
  virtual ~GameServices() = default;

  virtual bool IsSignedIn() const = 0;
  // Finishes at once if the player is already signed in.
  virtual Task<> SignIn() = 0;
  // Empty until the player is signed in. Exported saves are encrypted with this id, so never show
  // or log it.
  virtual std::string AccountId() const = 0;

  // Opens the saved game of this name. The functions below use it. If several devices have
  // committed a saved game, the latest counts.
  virtual Task<> OpenSavedGame(std::string name) = 0;
  static constexpr std::size_t largestSavedGame = 16 << 20;
  // Returns an empty text if no saved game was ever committed. Fails if the saved game is larger
  // than largestSavedGame.
  virtual Task<std::string> ReadSavedGame() = 0;
  // Finishes when not even a power cut can undo the commit.
  virtual Task<> CommitSavedGame(std::string data) = 0;
  // Copies the opened saved game to another name. Works even if its contents are damaged.
  virtual Task<> CopySavedGame(std::string name) = 0;

  // Lower scores than the player's best are ignored.
  virtual void ReportScore(const std::string& board, std::int64_t score) = 0;
  // Opens the platform's own screen with scores. Returns false if there is none.
  virtual bool ShowScores() { return false; }
  // The player's best score, for a screen of the game. 0 if none is known.
  virtual std::int64_t BestScore(const std::string& /*board*/) const { return 0; }

  // The folder that serves as the cloud, if the player can choose one. Otherwise empty.
  virtual std::filesystem::path CloudFolder() const { return {}; }
  virtual void SetCloudFolder(const std::filesystem::path& /*folder*/) {}
};

// Used where the platform has no accounts for players, for example on Linux. A folder serves as the
// cloud; the player can choose one that another program synchronizes between several computers. The
// account id is a value in the KeyValueStore. By default it is the same on all computers, so that
// exported saves can be opened on all of them.
class LocalGameServices : public GameServices {
 public:
  static constexpr const char* accountKey = "AccountId";
  static constexpr const char* folderKey = "CloudFolder";

  LocalGameServices(World& ownWorld, std::filesystem::path usualFolder);

  bool IsSignedIn() const override { return !accountId.empty(); }
  Task<> SignIn() override;
  std::string AccountId() const override { return accountId; }

  Task<> OpenSavedGame(std::string name) override;
  Task<std::string> ReadSavedGame() override;
  Task<> CommitSavedGame(std::string data) override;
  Task<> CopySavedGame(std::string name) override;

  void ReportScore(const std::string& board, std::int64_t score) override;
  std::int64_t BestScore(const std::string& board) const override;

  std::filesystem::path CloudFolder() const override;
  void SetCloudFolder(const std::filesystem::path& newFolder) override;

  // A function that writes a text to the temporary path (see TempPathOf) of the given file.
  using Write = std::function<void(const std::filesystem::path&)>;

 private:
  std::string Setting(const char* key, const std::string& otherwise) const;
  bool IsFolderGone() const;
  std::map<std::string, std::int64_t> Scores() const;
  Task<> WriteSafely(std::filesystem::path path, Write write);

  World& world;
  std::filesystem::path folder;
  std::string accountId;
  std::filesystem::path savedGame;
};

}  // namespace engine
