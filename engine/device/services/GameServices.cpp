#include "engine/device/services/GameServices.h"

#include <map>

#include "engine/content/Describe.h"
#include "engine/device/Files.h"
#include "engine/device/Links.h"
#include "engine/device/SettingsStore.h"
#include "engine/object/Log.h"
#include "engine/time/World.h"

namespace engine {
namespace {

constexpr const char* scoresFile = "scores.txt";

}  // namespace

Task<> LocalGameServices::SignIn() {
  accountId = Setting(accountKey, "player");
  co_return;
}

std::string LocalGameServices::Setting(const char* key, const std::string& otherwise) const {
  const auto* settings = world.Find<SettingsStore>();
  std::string value = settings ? settings->GetString(key) : "";
  return value.empty() ? otherwise : value;
}

std::filesystem::path LocalGameServices::CloudFolder() const { return Setting(folderKey, folder); }

void LocalGameServices::SetCloudFolder(const std::filesystem::path& newFolder) {
  world.Get<SettingsStore>().SetString(folderKey, newFolder.string());
}

Task<> LocalGameServices::OpenSavedGame(std::string name) {
  if (!IsSignedIn()) throw std::runtime_error("not signed in");
  savedGame = CloudFolder() / std::filesystem::path(name).filename();
  co_return;
}

Task<std::string> LocalGameServices::ReadSavedGame() {
  // A file that is there but can't be read is no empty cloud.
  std::optional<std::string> data = ReadFile(savedGame);
  if (!data && std::filesystem::exists(savedGame)) throw std::runtime_error("can't be read");
  co_return data.value_or("");
}

Task<> LocalGameServices::CommitSavedGame(std::string data) {
  WriteFile(savedGame, data);
  co_return;
}

void LocalGameServices::ReportScore(const std::string& board, std::int64_t score) {
  std::map<std::string, std::int64_t> scores;
  FromJson(ReadFile(CloudFolder() / scoresFile).value_or("{}"), scores);
  auto [known, isNew] = scores.try_emplace(board, score);
  if (!isNew && known->second >= score) return;
  known->second = score;
  try {
    WriteFile(CloudFolder() / scoresFile, ToJson(scores, true));
  } catch (const std::filesystem::filesystem_error& error) {
    LogError(error.what());
  }
}

void LocalGameServices::ShowScores() { OpenFile(CloudFolder() / scoresFile); }

}  // namespace engine
