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

// The player can take repeatable quests again after a cooldown. The cooldown of a Repeatable quest
// counts only play time. That of a RepeatableRealtime quest counts real time, which comes from the
// network.
ENGINE_ENUM(QuestType, int, Single, Repeatable, RepeatableRealtime);
// Completed: all goals are reached, but the player hasn't handed the quest in yet.
ENGINE_ENUM(QuestState, int, NotTaken, Taken, Completed, Finished);

class QuestTypeMethods {
 public:
  static engine::Color GetColor(QuestType type);
  static bool IsRepeatable(QuestType type) { return type != QuestType::Single; }
};

// The start or the end of a quest: the NPC who offers the quest or to whom the player hands it in,
// the location, and what the NPC says.
class QuestModule {
 public:
  const engine::Ref<game::NPCName>& NpcName() const { return npcName; }
  const engine::Ref<game::LocationAsset>& LocationAsset() const { return locationAsset; }
  std::string LocalizedReplicaText() const { return replicaText.GetLocalizedValue(); }
  // Runs the actions until one fails. Returns false in that case.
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
  // The text that tells the player what to do when all goals are complete. If it is empty, the
  // quest log shows "Report to" and the NPC.
  std::string LocalizedGoalText() const { return goalText.GetLocalizedValue(); }

  static void Describe(engine::Description<EndQuestModule>& d);

 private:
  LocalizationString goalText;
};

// One step of a quest. Its goals can be reached in any order.
struct QuestStepAsset {
  std::vector<std::unique_ptr<GoalAsset>> goalAssets;

  static void Describe(engine::Description<QuestStepAsset>& d);
};

// Defines a quest. Every file in content/quests is loaded, so a new quest only needs a file there.
// docs/quests.md shows how to add one.
class QuestAsset : public engine::Asset {
 public:
  // Save files refer to the quest by this id, so it must never change.
  const std::string& Id() const { return id; }
  // The localization key of the name.
  const std::string& Name() const { return name; }
  // The localized name in a color of its own, for messages. Without the color, a quest called
  // "Nobody out" would read like a part of the sentence.
  std::string Title() const;
  QuestType Type() const { return type; }
  // The seconds from finishing a repeatable quest until the player can take it again.
  int Cooldown() const { return cooldown; }
  const std::vector<QuestStepAsset>& StepAssets() const { return stepAssets; }
  const StartQuestModule& StartModule() const { return startModule; }
  const EndQuestModule& EndModule() const { return endModule; }
  // True for old quests that no NPC offers any more, and that can't be handed in any more.
  bool IsLegacy() const { return isLegacy; }

  // Whether the player meets the requirements that the quest itself sets. QuestNote::CanBeAccepted
  // also checks whether the quest is taken, finished or in cooldown.
  bool CanAccept(Player& player) const;
  // The quest items that this quest gives or asks for. Leaves out ordinary items, such as potions.
  std::set<const ItemAsset*> Things() const;
  // 0 if the quest requires no level.
  int RequiredLvl() const;
  // The quest's place in the main story, counted from 1. 0 for quests outside the main story. If
  // two quests have the same number, a player can play only one of them.
  int Chapter() const { return chapter; }
  // Whether the quest belongs to the main story or to a side story. Such quests require no level,
  // and can be finished only once. All other quests are errands.
  bool IsStory() const { return type == QuestType::Single && RequiredLvl() == 0; }
  // Leaves out rewards that the player's class can't use.
  std::vector<ItemAssetInfo> GetRewards(const Player& player) const;
  // One line for each goal of the first step, without the player's progress.
  std::string GetPrimaryObjectivesDescription() const;
  // One line for each goal of all steps, without the player's progress.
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
