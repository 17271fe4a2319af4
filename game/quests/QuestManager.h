#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/Singleton.h"

namespace game {

class ActionMarkSprites;
class Location;
class LocationManager;
class Npc;
class Player;
class QuestAsset;

// Adds quests to NPCs. Whenever the player enters a location, each NPC there gets an InteractAction
// for every quest that the player can take, discuss or hand in there.
class QuestManager : public engine::Component, public SceneSingleton<QuestManager> {
 public:
  // Call this before the first location is loaded.
  void Initialize(Player& player);

  static void Describe(engine::Description<QuestManager>& d);

 protected:
  void Awake() override { BecomeInstance(); }

 private:
  void OnLocationLoaded(Location& location);
  // False for quests that the player can never take again, and for those that no NPC offers any
  // more.
  bool IsOpen(const QuestAsset& quest) const;
  void AddGiver(Npc& person, const QuestAsset& quest) const;
  void AddFinisher(Npc& person, const QuestAsset& quest) const;
  void AddTalkers(Npc& person, const QuestAsset& quest, const Location& location) const;

  engine::Ref<LocationManager> locationManager;
  engine::Ref<ActionMarkSprites> sprites;
  engine::Ref<Player> currentPlayer;
};

}  // namespace game
