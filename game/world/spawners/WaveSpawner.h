#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/content/Assets.h"
#include "engine/time/Routine.h"
#include "game/foundation/collections/LoopedList.h"
#include "game/world/spawners/EnemySpawner.h"

namespace game {

class SpawnerPortal;

// Base class of spawners that spawn a group of monsters: one per frame, at each spawn point in
// turn. Loads the sprites and sounds of the monsters when the hero comes near, and releases them
// when the hero is far away. Some subclasses are in WaveSpawners.cpp.
class WaveSpawner : public EnemySpawner, public IInitializable<Location&> {
 public:
  void Initialize(Location& location) override;
  void Update() override;

  // Each monster is chosen from a list of kinds. AddEnemyStruct adds a kind to this list,
  // SetEnemyStructs replaces the whole list.
  void AddEnemyStruct(const EnemyStruct& more) { enemyStructs.push_back(more); }
  void SetEnemyStructs(std::vector<EnemyStruct> all) { enemyStructs = std::move(all); }
  void SetPoints(std::vector<engine::Ref<engine::SceneObject>> points);

  bool HasStarted() const { return used; }
  // The number of monsters that are alive or still to come.
  int Left() const { return awaited; }
  std::vector<MobCharacter*> Living() const;

  // Statistics for level designers: what all monsters of this spawner together give on average.
  // GetAverageBaseExp returns their experience, before it is adapted to their level.
  // GetAverageDropRating returns the quantity of their loot times its quality.
  float GetAverageBaseExp() const;
  float GetAverageDropRating() const;

  static void Describe(engine::Description<WaveSpawner>& d);

 protected:
  // Spawns the monsters. Further calls do nothing.
  void StartWave();
  // Called right after a monster was created.
  virtual void OnPlaced(MobCharacter& enemy) = 0;
  // The portal through which the monsters come. If null, they appear without one.
  virtual engine::TemplateOf<SpawnerPortal> Portal() const { return {}; }
  engine::Vector2 ParkingPlace() override { return loopedPoints.GetNext()->Position(); }

 private:
  engine::Routine Spawn();
  void PlaceOne(const engine::TemplateOf<MobCharacter>& kind, engine::Vector2 point);
  void OnEnemyDied(Character& enemy);
  void CountDown();
  float GetAverage(const std::function<float(const MobCharacter&)>& ofOne) const;

  std::vector<engine::Ref<engine::SceneObject>> SpawnPoints;
  int MinAmount = 1;
  int MaxAmount = 1;
  // Whether monsters that haven't been on the screen for a while are parked (see EnemySpawner). Set
  // this to false if the monsters must be killed to open a gate.
  bool despawnInvisible = true;
  std::vector<EnemyStruct> enemyStructs;

  LoopedList<engine::Ref<engine::SceneObject>> loopedPoints;
  std::vector<std::shared_ptr<const engine::Resources>> prepared;
  bool used = false;
  int awaited = 0;
  std::vector<engine::Ref<MobCharacter>> placed;
};

}  // namespace game
