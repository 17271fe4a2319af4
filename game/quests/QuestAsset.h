#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/object/Color.h"
#include "engine/object/Ref.h"
#include "game/core/LocalizationString.h"
#include "game/items/ItemAssetInfo.h"
#include "game/people/NPCName.h"
#include "game/quests/QuestActions.h"
#include "game/quests/goals/GoalAsset.h"

namespace game {

class LocationAsset;

// Repeatable ones can be taken again after a while: of play time, or of the network's time.
ENGINE_ENUM(QuestType, int, Single, Repeatable, RepeatableRealtime);
// Completed is one that was taken and has nothing left to be done but to hand it in.
ENGINE_ENUM(QuestState, int, NotTaken, Taken, Completed, Finished);

class QuestTypeMethods {
 public:
  static engine::Color GetColor(QuestType type);
  static bool IsRepeatable(QuestType type) { return type != QuestType::Single; }
};

// Who offers a quest or takes it back, where, and what they say.
class QuestModule {
 public:
  const engine::Ref<game::NPCName>& NpcName() const { return npcName; }
  const engine::Ref<game::LocationAsset>& LocationAsset() const { return locationAsset; }
  std::string LocalizedReplicaText() const { return replicaText.GetLocalizedValue(); }
  // False when one of them failed; those after it then didn't run.
  bool CallActions(Player& player) const { return game::CallActions(actions, player); }
  std::vector<const ItemAsset*> Gifts() const { return game::Gifts(actions); }

  static void Describe(engine::Description<QuestModule>& d);

 private:
  engine::Ref<game::NPCName> npcName;
  engine::Ref<game::LocationAsset> locationAsset;
  LocalizationString replicaText;
  QuestActions actions;
};

class StartQuestModule : public QuestModule {
 public:
  static void Describe(engine::Description<StartQuestModule>& d);
};

class EndQuestModule : public QuestModule {
 public:
  // What to do once all is done, instead of "Report to …"; may be empty.
  std::string LocalizedGoalText() const { return goalText.GetLocalizedValue(); }

  static void Describe(engine::Description<EndQuestModule>& d);

 private:
  LocalizationString goalText;
};

// Goals that can be done in any order.
struct QuestStepAsset {
  std::vector<std::unique_ptr<GoalAsset>> goalAssets;

  static void Describe(engine::Description<QuestStepAsset>& d);
};

// Defines a quest: who wants something, what, and what it is worth. Each is one file in
// content/quests and joins by itself; docs/quests.md shows how to add one.
class QuestAsset : public engine::Asset {
 public:
  // Saved games know it by this.
  const std::string& Id() const { return id; }
  // The key of a text.
  const std::string& Name() const { return name; }
  // Its name among other words, where "Nobody out" would read like one of them.
  std::string Title() const;
  QuestType Type() const { return type; }
  // Seconds after its end.
  int Cooldown() const { return cooldown; }
  const std::vector<QuestStepAsset>& StepAssets() const { return stepAssets; }
  const StartQuestModule& StartModule() const { return startModule; }
  const EndQuestModule& EndModule() const { return endModule; }
  // Nobody offers those any more.
  bool IsLegacy() const { return isLegacy; }

  // What the quest itself asks for. The player's log has rules of its own.
  bool CanAccept(Player& player) const;
  // What there is only for quests, and this one gives on its way or wants brought.
  std::set<const ItemAsset*> Things() const;
  // 0 for those that come when their turn has come.
  int RequiredLvl() const;
  // From 1, in the order of the main line; 0 beside it. Of two with the same number, only
  // one can be played.
  int Chapter() const { return chapter; }
  // Part of the main line or of a story beside it, rather than an errand.
  bool IsStory() const { return type == QuestType::Single && RequiredLvl() == 0; }
  // Those that the player's class can use.
  std::vector<ItemAssetInfo> GetRewards(const Player& player) const;
  // A line for each goal of the first step, as nobody has begun them yet.
  std::string GetPrimaryObjectivesDescription() const;
  // Of all steps.
  std::string GetGoalsDescription() const;

  static void Describe(engine::Description<QuestAsset>& d);

 private:
  std::string id;
  std::string name;
  QuestType type = QuestType::Single;
  int cooldown = 0;
  int chapter = 0;
  bool isLegacy = false;
  std::vector<std::unique_ptr<IQuestRequirement>> questRequirements;
  StartQuestModule startModule;
  EndQuestModule endModule;
  std::vector<QuestStepAsset> stepAssets;
  std::vector<ItemAssetInfo> rewardBasesInfo;
};

}  // namespace game
