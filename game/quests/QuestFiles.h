#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/content/AssetFolder.h"
#include "game/core/Registry.h"

namespace game {

class QuestAsset;

// The registry of quests: all that there are, by their ids.
class QuestFiles : public Registry<QuestFiles> {
 public:
  engine::AssetFolder<QuestAsset> questAssets;

  // What can't be used is reported and left out, such as a second quest with one id.
  void Initialize() override;

  // In the order of their files.
  static const std::vector<const QuestAsset*>& Assets();
  // Null, with a warning, when there is none.
  static const QuestAsset* TryGetQuestBase(const std::string& id);

  static void Describe(engine::Description<QuestFiles>& d);

 private:
  std::vector<const QuestAsset*> registered;
  std::unordered_map<std::string, const QuestAsset*> questAssetsDictionary;
};

}  // namespace game
