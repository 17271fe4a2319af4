// What monsters come from. A location tells its spawners how strong they are to be; each brings its
// own once a visit.
#pragma once

#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/loot/Drop.h"
#include "game/world/locations/LocationHooks.h"

namespace game {

// One of several monsters that may come, the likelier the higher its chance is beside theirs.
struct EnemyStruct {
  engine::TemplateOf<MobCharacter> Enemy;
  int Chance = 1;

  float Weight() const { return static_cast<float>(Chance); }
  static void Describe(engine::Description<EnemyStruct>& d);
};

// None when there are none, or none of them has a chance.
engine::TemplateOf<MobCharacter> GetRandomEnemyTemplate(const std::vector<EnemyStruct>& enemies);

// A choice that several spawners share.
class EnemyPack : public engine::Asset {
 public:
  std::vector<EnemyStruct> EnemyStructs;

  static void Describe(engine::Description<EnemyPack>& d);
};

// As strong and as rich as it is told to be.
MobCharacter& PlaceEnemy(const engine::TemplateOf<MobCharacter>& kind, engine::Vector2 position,
                         engine::SceneObject& parent, int lvl,
                         const std::vector<LocationFeature>& features,
                         const std::vector<Drop>& drops);

// What others see of a spawner.
class IEnemySpawner {
 public:
  virtual ~IEnemySpawner() = default;
  virtual void Trigger() = 0;

  engine::Event<> TriggerEvent;
  engine::Event<MobCharacter&> EnemySpawnedEvent;
  engine::Event<Character&> EnemyKilled;
  // Once, when all that it brings are there and dead.
  engine::Event<> AllEnemiesKilled;
};

// Base of all kinds. Its monsters belong to the location. Those that nobody has seen for a while
// are taken aside, and are back when the player is near. They need no call for that: who rests or
// gets up beside a fight gives none, and could never finish it.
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
  // Null when the location has gone meanwhile.
  MobCharacter* Place(const engine::TemplateOf<MobCharacter>& kind, engine::Vector2 position);
  // Where the next one that is taken aside will wait.
  virtual engine::Vector2 ParkingPlace() = 0;
  void ParkWhenUnseen(MobCharacter& enemy);
  // The last one first.
  std::vector<engine::Ref<MobCharacter>> BringBack();
  // For each frame. Only those who wait where the player doesn't see them appear, when it is so far
  // from him to where they come from.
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
