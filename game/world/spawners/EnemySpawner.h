// Base of the spawners that bring monsters into a location. The location sets their level and
// features. Each spawner spawns its monsters once per visit.
#pragma once

#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/loot/Drop.h"
#include "game/world/locations/LocationHooks.h"

namespace game {

// One kind of monster that may come. The higher its Chance is in comparison to those of the other
// kinds, the more often it comes.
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

// Creates a monster with the given level, features and additional drops.
MobCharacter& PlaceEnemy(const engine::TemplateOf<MobCharacter>& kind, engine::Vector2 position,
                         engine::SceneObject& parent, int lvl,
                         const std::vector<LocationFeature>& features,
                         const std::vector<Drop>& drops);

// What other components can see of a spawner.
class IEnemySpawner {
 public:
  virtual ~IEnemySpawner() = default;
  virtual void Trigger() = 0;

  engine::Event<> TriggerEvent;
  engine::Event<MobCharacter&> EnemySpawnedEvent;
  engine::Event<Character&> EnemyKilled;
  // Raised once, when all monsters of the spawner have come and are dead.
  engine::Event<> AllEnemiesKilled;
};

// Base class of spawners of monsters. The monsters belong to the location. Those that haven't been
// on the screen for a while are parked: they are inactive until the player is near again. They then
// return without being triggered. Otherwise a hero who rests or is revived beside the fight, and so
// triggers nothing, could never finish it.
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
  // Null when the location was unloaded.
  MobCharacter* Place(const engine::TemplateOf<MobCharacter>& kind, engine::Vector2 position);
  // The position at which the next parked monster will wait.
  virtual engine::Vector2 ParkingPlace() = 0;
  void ParkWhenUnseen(MobCharacter& enemy);
  // Activates all parked monsters. Returns them, the last parked one first.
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
