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

// Base of spawners that bring several monsters at once, one a frame, at their points in turn. Their
// pictures and sounds are in memory only while the player is near. The kinds stand in
// WaveSpawners.cpp.
class WaveSpawner : public EnemySpawner, public IInitializable<Location&> {
 public:
  void Initialize(Location& location) override;
  void Update() override;

  // A further choice, and all of them anew.
  void AddEnemyStruct(const EnemyStruct& more) { enemyStructs.push_back(more); }
  void SetEnemyStructs(std::vector<EnemyStruct> all) { enemyStructs = std::move(all); }
  void SetPoints(std::vector<engine::Ref<engine::SceneObject>> points);

  bool HasStarted() const { return used; }
  // Who isn't dead yet, or not even there.
  int Left() const { return awaited; }
  std::vector<MobCharacter*> Living() const;

  // What one wave brings on the average, for whoever builds places: experience, before levels
  // count, and how much loot of how good a quality.
  float GetAverageBaseExp() const;
  float GetAverageDropRating() const;

  static void Describe(engine::Description<WaveSpawner>& d);

 protected:
  // Does nothing after the first time.
  void StartWave();
  // Right after it was placed.
  virtual void OnPlaced(MobCharacter& enemy) = 0;
  // Through which they come. None: they are there at once.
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
  bool despawnInvisible = true;  // not for those who alone open a gate
  std::vector<EnemyStruct> enemyStructs;

  LoopedList<engine::Ref<engine::SceneObject>> loopedPoints;
  std::vector<std::shared_ptr<const engine::Resources>> prepared;
  bool used = false;
  int awaited = 0;
  std::vector<engine::Ref<MobCharacter>> placed;
};

}  // namespace game
