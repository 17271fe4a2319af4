// Things that places bring into being: barrels, plants, chests.
#pragma once

#include <limits>

#include "engine/object/Event.h"
#include "engine/object/Geometry.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/world/locations/LocationData.h"
#include "game/world/spawners/ISpawner.h"
#include "game/world/spawners/SpawnPointsHolder.h"

namespace engine {
class Template;
}

namespace game {

// Used up one day. Whoever brought it may then bring another one.
class IRespawnable {
 public:
  virtual ~IRespawnable() = default;
  virtual void Remove() = 0;

  engine::Event<> RequireRespawnEvent;
};

// Has one thing at a time at one place. In realms a new one can come when the cooldown of the old
// one is over; elsewhere there is none until the next visit.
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

// Whether something may be brought into a place at all.
class IValidator : public engine::Authored {
 public:
  virtual bool Validate(const Location& location) const = 0;

  static void Describe(engine::Description<IValidator>&) {}
};

class Validators : public engine::Asset {
 public:
  bool Validate(const Location& location) const;

  static void Describe(engine::Description<Validators>& d);

 private:
  std::vector<std::unique_ptr<IValidator>> validators;
};

// Scatters things over free places, once, each by chance.
class GenericObjectSpawner : public engine::Component,
                             public IInitializable<Location&>,
                             public ISpawner {
 public:
  void Initialize(Location& ownLocation) override;
  void TrySpawn() override;

  static void Describe(engine::Description<GenericObjectSpawner>& d);

 private:
  float spawnChance = 10;  // in per cent, for each place
  engine::Ref<Validators> validators;
  int spawnAmountMin = 1;
  int spawnAmountMax = 1;
  bool spawnOnInitialize = true;
  std::vector<Weightable<engine::Ref<engine::Template>>> weightables;
  engine::Ref<SpawnPointsHolder> pointsHolder;
  engine::Ref<Location> location;
  bool spawned = false;
};

// Makes something for a location that is set up already, and sets it up.
engine::SceneObject& CreateFor(Location& location, const engine::Template& kind, engine::Vector2 at,
                               engine::SceneObject& parent);

}  // namespace game
