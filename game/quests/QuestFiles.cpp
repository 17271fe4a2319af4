/*
 * Builds the list of usable quests and an index by id from the quest files, and answers lookups
 * through the registry's instance. Initialize must run first; before that, the list is empty and
 * no id is found.
 */
#include "game/quests/QuestFiles.h"

#include "engine/content/Describe.h"
#include "engine/object/Log.h"
#include "game/foundation/collections/Lists.h"
#include "game/quests/QuestAsset.h"

namespace game {

ENGINE_CLASS(QuestFiles);

void QuestFiles::Initialize() {
  Registry::Initialize();
  registered.clear();
  questAssetsDictionary.clear();
  for (const auto& quest : questAssets) {
    if (!quest || !quest->isWhole) continue;  // loading the file has logged the reason already
    // For a duplicate id, emplace inserts nothing and returns false, so the first file keeps the
    // id.
    if (quest->StepAssets().empty()) {
      engine::LogError(quest->key + ": the quest has no steps");
    } else if (!questAssetsDictionary.emplace(quest->Id(), quest.Get()).second) {
      engine::LogError(quest->key + ": another quest has the id \"" + quest->Id() + "\"");
    } else {
      registered.push_back(quest.Get());
    }
  }
}

const std::vector<const QuestAsset*>& QuestFiles::Assets() {
  // A static empty list, because the function returns a reference, which must outlive the call.
  static const std::vector<const QuestAsset*> none;
  return Instance() ? Instance()->registered : none;
}

const QuestAsset* QuestFiles::TryGetQuestBase(const std::string& id) {
  auto* found = Instance() ? TryGetValue(Instance()->questAssetsDictionary, id) : nullptr;
  if (found) return *found;
  engine::LogWarning("No quest base for id " + id);
  return nullptr;
}

void QuestFiles::Describe(engine::Description<QuestFiles>& d) {
  d.Field("questAssets", &QuestFiles::questAssets);
}

}  // namespace game
