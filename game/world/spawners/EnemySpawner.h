// Base of the spawners that bring monsters into a location. The location sets the level and the
// features of the monsters.
#pragma once

#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/loot/Drop.h"
#include "game/world/locations/LocationHooks.h"

namespace game {

// One kind of monster that a spawner can choose. A kind with a Chance of 3 comes three times as
// often as a kind with a Chance of 1.
struct EnemyStruct {
  engine::TemplateOf<MobCharacter> Enemy;
  int Chance = 1;

  float Weight() const { return static_cast<float>(Chance); }
  static void Describe(engine::Description<EnemyStruct>& d);
};

// Chooses a kind at random. Empty if there are no kinds, or if all chances are 0.
engine::TemplateOf<MobCharacter> GetRandomEnemyTemplate(const std::vector<EnemyStruct>& enemies);

// A list of monsters that several spawners can share.
class EnemyPack : public engine::Asset {
 public:
  std::vector<EnemyStruct> EnemyStructs;

  static void Describe(engine::Description<EnemyPack>& d);
};

// Creates a monster, which can drop the given items in addition to its usual loot.
MobCharacter& PlaceEnemy(const engine::TemplateOf<MobCharacter>& kind, engine::Vector2 position,
                         engine::SceneObject& parent, int lvl,
                         const std::vector<LocationFeature>& features,
                         const std::vector<Drop>& drops);

// Lets other components trigger a spawner and receive events about its monsters.
class IEnemySpawner {
 public:
  virtual ~IEnemySpawner() = default;
  virtual void Trigger() = 0;

  engine::Event<> TriggerEvent;
  engine::Event<MobCharacter&> EnemySpawnedEvent;
  engine::Event<Character&> EnemyKilled;
  // Raised when all monsters of the spawner have appeared and are dead. Most spawners raise it
  // once. A RealmEnemySpawner, whose monster comes back, raises it after each death.
  engine::Event<> AllEnemiesKilled;
};

// Base class of spawners of monsters. Monsters that haven't been on the screen for a while are
// parked: they are inactive until the hero is near again. Then they return, even if nothing
// triggers the spawner again. This matters if the hero is revived beside the spawner: the hero
// doesn't enter its zone then, and could never finish the fight.
class EnemySpawner : public engine::Component,
                     public IEnemySpawner,
                     public INeedLocationLevel,
                     public INeedLocationFeatures,
                     public IHasDrop {
 public:
  int LvlGroup() const override { return 0; }
  void SetLvl(int newLvl) override { lvl = newLvl; }
  void SetFeatures(const std::vector<LocationFeature>& ofPlace) override { features = ofPlace; }
  void AddDrop(const std::vector<Drop>& more) override;

  static void Describe(engine::Description<EnemySpawner>& d);

 protected:
  // Creates a monster. Returns null if the location was unloaded.
  MobCharacter* Place(const engine::TemplateOf<MobCharacter>& kind, engine::Vector2 position);
  // The position at which the next parked monster will wait.
  virtual engine::Vector2 ParkingPlace() = 0;
  void ParkWhenUnseen(MobCharacter& enemy);
  // Activates all parked monsters. Returns these monsters, beginning with the one that was parked
  // last.
  std::vector<engine::Ref<MobCharacter>> BringBack();
  // Activates parked monsters when the player is near, but only those that wait off the screen.
  // Call this each frame, with the distance between the player and the point where the monsters
  // appear.
  void BringBackUnseen(float distance);
  virtual void OnParked() {}

 private:
  void Park(MobCharacter& enemy);

  int lvl = 1;
  std::vector<LocationFeature> features;
  std::vector<Drop> drops;
  std::vector<engine::Ref<MobCharacter>> disabledMobs;
};

}  // namespace game
