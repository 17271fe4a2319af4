// Spawners of objects such as barrels, plants and chests.
#pragma once

#include <limits>

#include "engine/object/Event.h"
#include "engine/object/Geometry.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/world/locations/RealmEntity.h"
#include "game/world/spawners/ISpawner.h"
#include "game/world/spawners/SpawnPointsHolder.h"

namespace engine {
class Template;
}

namespace game {

// An object that can be used up, such as a barrel. It then raises RequireRespawnEvent, and its
// spawner can replace it later.
class IRespawnable {
 public:
  virtual ~IRespawnable() = default;
  virtual void Remove() = 0;

  engine::Event<> RequireRespawnEvent;
};

// Spawns one object at one point. When the object is used up, a cooldown begins, after which
// TryTrigger can spawn a new object. This happens only in realms. In all other locations the
// cooldown never ends, and there is a new object when the hero enters the next time.
class RespawnableSpawner : public engine::Component,
                           public IInitializable<Location&>,
                           public ISavableEntity<DefaultTimeData> {
 public:
  std::string Id() const override { return id; }
  void Initialize(Location& ownLocation) override;
  void TryTrigger();
  DefaultTimeData GetState() const override { return {cooldownHandler->LastTimeStarted()}; }
  void RestoreState(const DefaultTimeData& state) override;

  static void Describe(engine::Description<RespawnableSpawner>& d);

 private:
  void Replace();
  void RemoveOld();
  void StartCooldown() { cooldownHandler->StartCooldown(); }

  std::string id;
  engine::Ref<FloatReference> cooldownDuration;
  engine::Ref<engine::SceneObject> spawnPoint;
  engine::Ref<engine::Template> objectTemplate;
  engine::Ref<Location> location;
  std::optional<CooldownHandler> cooldownHandler;
  bool triggered = false;
  engine::Ref<engine::SceneObject> spawnedObject;
};

// A condition that a location must meet before something is spawned there.
class IValidator : public engine::Authored {
 public:
  virtual bool Validate(const Location& location) const = 0;

  static void Describe(engine::Description<IValidator>&) {}
};

// Several conditions, all of which must be met.
class Validators : public engine::Asset {
 public:
  bool Validate(const Location& location) const;

  static void Describe(engine::Description<Validators>& d);

 private:
  std::vector<std::unique_ptr<IValidator>> validators;
};

// Chooses some of its points at random, and spawns an object at each of them with the chance
// spawnChance. Once it has spawned any object, TrySpawn does nothing.
class GenericObjectSpawner : public engine::Component,
                             public IInitializable<Location&>,
                             public ISpawner {
 public:
  void Initialize(Location& ownLocation) override;
  void TrySpawn() override;

  static void Describe(engine::Description<GenericObjectSpawner>& d);

 private:
  float spawnChance = 10;  // in percent, for each point
  engine::Ref<Validators> validators;
  int spawnAmountMin = 1;
  int spawnAmountMax = 1;
  bool spawnOnInitialize = true;
  std::vector<Weightable<engine::Ref<engine::Template>>> weightables;
  engine::Ref<SpawnPointsHolder> pointsHolder;
  engine::Ref<Location> location;
  bool spawned = false;
};

// Creates an object in a location that is already initialized. Gives it the level and the features
// of the location, and initializes it.
engine::SceneObject& CreateFor(Location& location, const engine::Template& kind, engine::Vector2 at,
                               engine::SceneObject& parent);

}  // namespace game
