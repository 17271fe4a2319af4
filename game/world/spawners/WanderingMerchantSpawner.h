#pragma once

#include "engine/object/Component.h"
#include "engine/time/Task.h"
#include "game/core/Instances.h"
#include "game/world/locations/LocationHooks.h"

namespace game {

class Location;
class SpawnPointsHolder;

// Sometimes lets a merchant appear in locations of a high level. After that, no merchant appears
// for a while, whichever hero the player chooses.
class WanderingMerchantSpawner : public engine::Component, public IInitializable<Location&> {
 public:
  void Initialize(Location& location) override;
  void TrySpawn();

  static void Describe(engine::Description<WanderingMerchantSpawner>& d);

 private:
  bool IfTimeAllows() const;
  bool IfLvlAllows() const;
  static engine::Task<> Spawn(engine::Ref<WanderingMerchantSpawner> self, engine::Vector2 point);

  int minLvl = 100;       // lowest level of a location in which the merchant appears
  float spawnChance = 5;  // in percent, each time the hero enters
  bool spawnOnInitialize = true;
  TemplateReference merchantReference;
  engine::Ref<SpawnPointsHolder> pointsHolder;
  // The pause after a merchant has appeared, in units of CurrentTime(), which are a little shorter
  // than a second.
  int allowUseEvery = 900;
  engine::Ref<Location> currentLocation;
};

}  // namespace game
