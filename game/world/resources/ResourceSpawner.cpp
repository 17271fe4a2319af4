// How plants and rocks get into a location.
#include "engine/content/AuthoredEvent.h"
#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/device/Random.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/Chance.h"
#include "game/foundation/Chanceable.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/loot/DropManager.h"
#include "game/world/locations/Location.h"
#include "game/world/resources/WorldResource.h"
#include "game/world/spawners/ObjectSpawners.h"
#include "game/world/spawners/SpawnPointsHolder.h"

namespace game {
namespace {

// Stands there until it is used.
class DefaultResourceEntity : public engine::Component,
                              public IInitializable<Location&>,
                              public IRespawnable {
 public:
  void Initialize(Location&) override {
    worldResource->Initialize([this] { RequireRespawnEvent(); });
  }
  void Remove() override { Object().Destroy(); }

  static void Describe(engine::Description<DefaultResourceEntity>& d) {
    d.Needed("worldResource", &DefaultResourceEntity::worldResource);
  }

 private:
  engine::Ref<WorldResource> worldResource;
};
ENGINE_CLASS(DefaultResourceEntity);

// Now and then a plant or a rock is twice as large, the oftener the better the place's resources
// are.
class Abundance : public engine::Component, public IInitializable<Location&> {
 public:
  void Initialize(Location& location) override {
    const auto quality = FindFeature(location.Features(), LocationFeatureType::ResourceQuality);
    if (!Chance(chance * quality.Coef())) return;
    engine::RequireComponent<WorldResource>(*this).GiveTwice();
    event();
  }

  static void Describe(engine::Description<Abundance>& d) {
    d.Field("chance", &Abundance::chance).Field("event", &Abundance::event);
  }

 private:
  float chance = 12;  // in per cent, where the resources are as usual
  engine::AuthoredEvent<> event;
};
ENGINE_CLASS(Abundance);

// Things of about the same worth.
class ResourcesQualityGroup : public engine::Asset {
 public:
  const std::vector<Weightable<engine::Ref<engine::Template>>>& Weightables() const {
    return weightables;
  }

  static void Describe(engine::Description<ResourcesQualityGroup>& d) {
    d.Needed("weightables", &ResourcesQualityGroup::weightables);
  }

 private:
  std::vector<Weightable<engine::Ref<engine::Template>>> weightables;
};
ENGINE_CLASS(ResourcesQualityGroup);

// Several such groups, the commonest first.
class RollableWorldResources : public engine::Asset {
 public:
  // Null when nothing came up.
  const engine::Template* Roll(float multiplier) const {
    for (auto each = chanceables.rbegin(); each != chanceables.rend(); ++each) {
      if (each->Roll(multiplier)) return ChooseElement(each->element->Weightables()).Get();
    }
    return nullptr;
  }

  static void Describe(engine::Description<RollableWorldResources>& d) {
    d.Needed("chanceables", &RollableWorldResources::chanceables);
  }

 private:
  std::vector<Chanceable<engine::Ref<ResourcesQualityGroup>>> chanceables;
};
ENGINE_CLASS(RollableWorldResources);

// Lets them grow at some of its points, the better the richer the place is.
class ResourceSpawner : public engine::Component,
                        public IInitializable<Location&>,
                        public ISpawner {
 public:
  void Initialize(Location& ownLocation) override {
    location = &ownLocation;
    quality = FindFeature(location->Features(), LocationFeatureType::ResourceQuality).Coef() *
              DropManager::DropQualityLvlIncrease(location->Asset().Lvls().GetAverage());
    if (spawnOnInitialize) TrySpawn();
  }
  void TrySpawn() override {
    constexpr engine::Vector2 abovePoint{0, 32};
    const int amount = engine::SharedRandom().Range(spawnAmountMin, spawnAmountMax + 1);
    for (const auto& point : pointsHolder->GetPoints(amount)) {
      if (const engine::Template* kind = worldResources->Roll(quality)) {
        CreateFor(*location, *kind, point->Position() + abovePoint, Object());
      }
    }
  }

  static void Describe(engine::Description<ResourceSpawner>& d) {
    d.Field("spawnAmountMin", &ResourceSpawner::spawnAmountMin)
        .Field("spawnAmountMax", &ResourceSpawner::spawnAmountMax)
        .Field("spawnOnInitialize", &ResourceSpawner::spawnOnInitialize)
        .Needed("pointsHolder", &ResourceSpawner::pointsHolder)
        .Needed("worldResources", &ResourceSpawner::worldResources)
        .Method("TrySpawn", &ResourceSpawner::TrySpawn);
  }

 private:
  int spawnAmountMin = 1;
  int spawnAmountMax = 1;
  bool spawnOnInitialize = true;
  engine::Ref<SpawnPointsHolder> pointsHolder;
  engine::Ref<RollableWorldResources> worldResources;
  engine::Ref<Location> location;
  float quality = 1;
};
ENGINE_CLASS(ResourceSpawner);

}  // namespace
}  // namespace game
