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

// Brings quests to people: in every place that the player enters, whoever is named by a quest gets
// what is to be asked there: to take it, to talk about it, to hand it in.
class QuestManager : public engine::Component, public SceneSingleton<QuestManager> {
 public:
  // Before the first place is there.
  void Initialize(Player& player);

  static void Describe(engine::Description<QuestManager>& d);

 protected:
  void Awake() override { BecomeInstance(); }

 private:
  void OnLocationLoaded(Location& location);
  // Whether it can ever be taken again, or still is to be finished.
  bool IsOpen(const QuestAsset& quest) const;
  void AddGiver(Npc& person, const QuestAsset& quest) const;
  void AddFinisher(Npc& person, const QuestAsset& quest) const;
  void AddTalkers(Npc& person, const QuestAsset& quest, const Location& location) const;

  engine::Ref<LocationManager> locationManager;
  engine::Ref<ActionMarkSprites> sprites;
  engine::Ref<Player> currentPlayer;
};

}  // namespace game
