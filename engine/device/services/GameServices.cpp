#include "engine/device/services/GameServices.h"

#include <chrono>
#include <future>

#include "engine/content/Describe.h"
#include "engine/device/Cipher.h"
#include "engine/device/Files.h"
#include "engine/device/KeyValueStore.h"
#include "engine/object/Log.h"
#include "engine/time/World.h"

namespace engine {
namespace {

constexpr const char* scoresFile = "scores.txt";

// Writes a file in a folder that several computers may share. Each computer uses its own name for
// the unfinished file, so that they don't write into the same one.
void WriteShared(const std::filesystem::path& path, const LocalGameServices::Write& write) {
  const std::filesystem::path own = path.string() + "." + ToHex(RandomBytes(4));
  try {
    write(own);
    std::filesystem::rename(TempPathOf(own), path);
  } catch (const std::filesystem::filesystem_error& error) {
    std::error_code ignored;
    std::filesystem::remove(TempPathOf(own), ignored);
    throw std::filesystem::filesystem_error("can't write", path, error.code());
  }
}

}  // namespace

LocalGameServices::LocalGameServices(World& ownWorld, std::filesystem::path usualFolder)
    : world(ownWorld), folder(std::move(usualFolder)) {
  std::error_code ignored;
  std::filesystem::create_directories(folder, ignored);
}

Task<> LocalGameServices::SignIn() {
  accountId = Setting(accountKey, "player");
  co_return;
}

std::string LocalGameServices::Setting(const char* key, const std::string& otherwise) const {
  const auto* settings = world.Find<KeyValueStore>();
  std::string value = settings ? settings->GetString(key) : "";
  return value.empty() ? otherwise : value;
}

std::filesystem::path LocalGameServices::CloudFolder() const { return Setting(folderKey, folder); }

void LocalGameServices::SetCloudFolder(const std::filesystem::path& newFolder) {
  if (!newFolder.empty()) std::filesystem::create_directories(newFolder);
  world.Get<KeyValueStore>().SetString(folderKey, newFolder.string());
}

// Whether the folder that serves as the cloud is missing. It must not simply be created anew: the
// disk with the real folder may only be disconnected, and the player must learn that.
bool LocalGameServices::IsFolderGone() const {
  return !std::filesystem::is_directory(CloudFolder());
}

Task<> LocalGameServices::OpenSavedGame(std::string name) {
  if (!IsSignedIn()) throw std::runtime_error("the player isn't signed in");
  if (IsFolderGone()) {
    throw std::runtime_error("the folder " + CloudFolder().string() + " doesn't exist any more");
  }
  savedGame = CloudFolder() / std::filesystem::path(name).filename();
  co_return;
}

Task<std::string> LocalGameServices::ReadSavedGame() {
  // If the file exists but can't be read, report an error: an empty result would mean that the
  // cloud holds no saved game.
  std::optional<std::string> data = ReadFile(savedGame, largestSavedGame);
  if (!data && std::filesystem::exists(savedGame)) {
    throw std::runtime_error("the saved game can't be read, or is too large");
  }
  co_return data.value_or("");
}

Task<> LocalGameServices::CommitSavedGame(std::string data) {
  return WriteSafely(savedGame, [data = std::move(data)](const std::filesystem::path& own) {
    WriteTemp(own, data);
  });
}

Task<> LocalGameServices::CopySavedGame(std::string name) {
  const std::filesystem::path copy = CloudFolder() / std::filesystem::path(name).filename();
  return WriteSafely(copy, [from = savedGame](const std::filesystem::path& own) {
    std::filesystem::copy_file(from, TempPathOf(own));
  });
}

// Writes a file on another thread, because it can be large and the disk can take seconds.
Task<> LocalGameServices::WriteSafely(std::filesystem::path path, Write write) {
  std::future<void> writing = std::async(std::launch::async, [&path, &write] {
    WriteShared(path, [&write](const std::filesystem::path& own) {
      write(own);
      if (WaitForDisk(TempPathOf(own))) return;
      throw std::filesystem::filesystem_error("the disk reports an error", own,
                                              std::make_error_code(std::errc::io_error));
    });
    WaitForDisk(path.parent_path());
  });
  while (writing.wait_for(std::chrono::seconds(0)) != std::future_status::ready) {
    co_await world.NextPoll();
  }
  writing.get();
}

std::map<std::string, std::int64_t> LocalGameServices::Scores() const {
  std::map<std::string, std::int64_t> scores;
  FromJson(ReadFile(CloudFolder() / scoresFile, largestSavedGame).value_or("{}"), scores);
  return scores;
}

void LocalGameServices::ReportScore(const std::string& board, std::int64_t score) {
  if (IsFolderGone()) return;
  auto scores = Scores();
  auto [known, isNew] = scores.try_emplace(board, score);
  if (!isNew && known->second >= score) return;
  known->second = score;
  try {
    WriteShared(CloudFolder() / scoresFile, [&scores](const std::filesystem::path& own) {
      WriteTemp(own, ToJson(scores, true));
    });
  } catch (const std::filesystem::filesystem_error& error) {
    LogError(error.what());
  }
}

std::int64_t LocalGameServices::BestScore(const std::string& board) const {
  const auto scores = Scores();
  const auto found = scores.find(board);
  return found == scores.end() ? 0 : found->second;
}

}  // namespace engine
