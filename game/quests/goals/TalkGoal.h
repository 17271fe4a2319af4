// Goals that don't count anything themselves. NPCs and objects in locations find them by name, and
// add to their progress.
#pragma once

#include "game/people/NPCName.h"
#include "game/quests/goals/GoalAsset.h"
#include "game/quests/goals/GoalModule.h"

namespace game {

// The goal to talk to an NPC. The NPC says a text, and actions may give or take items.
class TalkGoalAsset : public GoalAsset {
 public:
  const engine::Ref<NPCName>& NpcName() const { return npcName; }
  const LocalizationString& ReplicaText() const { return replicaText; }

  Locations LocationAssets() const override {
    return locationAsset ? Locations{locationAsset} : Locations{};
  }
  Modules GetGoalModules() const override;

  static void Describe(engine::Description<TalkGoalAsset>& d);

 protected:
  const QuestActions* Actions() const override { return &actions; }

 private:
  engine::Ref<NPCName> npcName;
  engine::Ref<LocationAsset> locationAsset;
  LocalizationString replicaText;
  QuestActions actions;
};

// Counts nothing, but stores the NPC and the text of the talk.
class TalkModule : public GoalModule {
 public:
  TalkModule(engine::Ref<NPCName> with, LocalizationString whatIsSaid)
      : npcName(with), text(std::move(whatIsSaid)) {}

  const engine::Ref<NPCName>& NpcName() const { return npcName; }
  const LocalizationString& Text() const { return text; }

 private:
  engine::Ref<NPCName> npcName;
  LocalizationString text;
};

}  // namespace game
