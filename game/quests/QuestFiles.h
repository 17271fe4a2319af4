#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/content/AssetFolder.h"
#include "game/core/Registry.h"

namespace game {

class QuestAsset;

// The registry of all quests by their ids.
class QuestFiles : public Registry<QuestFiles> {
 public:
  engine::AssetFolder<QuestAsset> questAssets;

  // Leaves out quests that can't be used, such as a quest with the same id as another one, and logs
  // an error for each of them.
  void Initialize() override;

  // Sorted by the names of their files.
  static const std::vector<const QuestAsset*>& Assets();
  // Returns null and logs a warning if there is no quest of this id.
  static const QuestAsset* TryGetQuestBase(const std::string& id);

  static void Describe(engine::Description<QuestFiles>& d);

 private:
  std::vector<const QuestAsset*> registered;
  std::unordered_map<std::string, const QuestAsset*> questAssetsDictionary;
};

}  // namespace game
