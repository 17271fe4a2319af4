#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <string>

#include "engine/time/Task.h"

namespace engine {

class World;

// The account that a player has with the platform, and what it keeps on all his devices: one
// saved game, and his place among others. What fails, fails with a reason for the player.
class GameServices : public Tracked {
 public:
  virtual ~GameServices() = default;

  virtual bool IsSignedIn() const = 0;
  // Done at once when he is signed in.
  virtual Task<> SignIn() = 0;
  // Empty until he is signed in. Exported saves are locked with it, so it is never shown or logged.
  virtual std::string AccountId() const = 0;

  // Opens the saved game of this name, for the two below. Where several devices have committed
  // one, the latest holds.
  virtual Task<> OpenSavedGame(std::string name) = 0;
  // Empty when none was ever committed. Fails for one that is larger than any of ours could be.
  static constexpr std::size_t largestSavedGame = 16 << 20;
  virtual Task<std::string> ReadSavedGame() = 0;
  // Done when no power cut can take it back.
  virtual Task<> CommitSavedGame(std::string data) = 0;
  // Keeps what is there under this name, too, even if nobody can read it.
  virtual Task<> CopySavedGame(std::string name) = 0;

  // Only a higher score than before counts.
  virtual void ReportScore(const std::string& board, std::int64_t score) = 0;
  // On the platform's own screen. False where it has none.
  virtual bool ShowScores() { return false; }
  // For a screen of the game's: 0 when none is known.
  virtual std::int64_t BestScore(const std::string& /*board*/) const { return 0; }

  // Where the player can choose the place of the cloud. Empty when he can't.
  virtual std::filesystem::path CloudFolder() const { return {}; }
  virtual void SetCloudFolder(const std::filesystem::path& /*folder*/) {}
};

// Where no such platform exists: a folder is the cloud, perhaps one that some program keeps in step
// between several machines. The account is a setting with the same value everywhere, so that
// exported saves open on all machines of a player.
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

  // Writes a file beside its place.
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
