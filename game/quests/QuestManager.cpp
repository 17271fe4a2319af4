/*
 * Attaches quest actions to the NPCs of a location after it has loaded. Initialize stores the
 * player and subscribes to the location manager; from then on, OnLocationLoaded collects the open
 * quests and matches their start, end and talk goals with the NPCs found in the location. A match
 * adds a component to the NPC's object, fills it through Construct and registers it as an action
 * of the NPC.
 */
#include "game/quests/QuestManager.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/foundation/collections/Lists.h"
#include "game/people/Npc.h"
#include "game/quests/QuestFiles.h"
#include "game/quests/QuestNote.h"
#include "game/quests/goals/TalkGoal.h"
#include "game/quests/people/QuestInteractions.h"
#include "game/world/locations/LocationManager.h"

namespace game {

ENGINE_CLASS(QuestManager);

namespace {

// Compares addresses, so the module must refer to the same asset objects as the location and the
// NPC.
bool Concerns(const QuestModule& module, const Npc& person, const Location& location) {
  return module.LocationAsset() == &location.Asset() && module.NpcName() == &person.Name();
}

}  // namespace

void QuestManager::Initialize(Player& player) {
  currentPlayer = &player;
  locationManager->AfterLocationLoaded.Add(this, &QuestManager::OnLocationLoaded);
}

void QuestManager::OnLocationLoaded(Location& location) {
  std::vector<const QuestAsset*> open;
  for (const QuestAsset* quest : QuestFiles::Assets()) {
    if (IsOpen(*quest)) open.push_back(quest);
  }
  for (Npc* person : location.Object().GetAllInChildren<Npc>(true)) {
    // Separate loops give each NPC its actions in a fixed order: first quests to take, then quests
    // to hand in, then talks.
    for (const QuestAsset* quest : open) {
      if (Concerns(quest->StartModule(), *person, location)) AddGiver(*person, *quest);
    }
    for (const QuestAsset* quest : open) {
      if (Concerns(quest->EndModule(), *person, location)) AddFinisher(*person, *quest);
    }
    for (const QuestAsset* quest : open) AddTalkers(*person, *quest, location);
  }
}

bool QuestManager::IsOpen(const QuestAsset& quest) const {
  if (quest.IsLegacy()) return false;
  // Repeatable quests stay open after they are finished. Whether a quest is taken isn't checked
  // here, because that can change after the actions were added.
  return QuestTypeMethods::IsRepeatable(quest.Type()) ||
         !QuestNote::Of(*currentPlayer).IsFinished(quest);
}

void QuestManager::AddGiver(Npc& person, const QuestAsset& quest) const {
  auto& giver = person.Object().Add<QuestGiver>();
  giver.Construct(*sprites, quest);
  person.AddAction(giver);
}

void QuestManager::AddFinisher(Npc& person, const QuestAsset& quest) const {
  auto& finisher = person.Object().Add<QuestFinisher>();
  finisher.Construct(*sprites, quest);
  person.AddAction(finisher);
}

void QuestManager::AddTalkers(Npc& person, const QuestAsset& quest,
                              const Location& location) const {
  for (const QuestStepAsset& step : quest.StepAssets()) {
    for (const auto& goal : step.goalAssets) {
      const auto* talk = dynamic_cast<const TalkGoalAsset*>(goal.get());
      // An NPC gets one talker for each matching goal, so a single quest can add several.
      if (!talk || talk->NpcName() != &person.Name()) continue;
      if (!Contains(talk->LocationAssets(), &location.Asset())) continue;
      auto& talker = person.Object().Add<QuestTalker>();
      talker.Construct(*sprites, quest, talk->Name(), talk->ReplicaText());
      person.AddAction(talker);
    }
  }
}

void QuestManager::Describe(engine::Description<QuestManager>& d) {
  d.Needed("locationManager", &QuestManager::locationManager)
      .Needed("sprites", &QuestManager::sprites)
      .Method("Initialize", &QuestManager::Initialize);
}

}  // namespace game
