// Lets plants, rocks and logs appear in locations. The hero extracts resources from them.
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

// Connects a WorldResource with a RespawnableSpawner: asks for a new object when the resource has
// been extracted.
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

// Sometimes doubles what the WorldResource on the same object gives, and then raises an event. The
// content files (JSON) use this event to show the player that there is more. Happens more often in
// locations with a higher ResourceQuality.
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
  float chance = 12;  // in percent, for a location with a ResourceQuality of 100 percent
  engine::AuthoredEvent<> event;
};
ENGINE_CLASS(Abundance);

// Templates of resources that are worth about the same. Templates with a higher weight are chosen
// more often.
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

// Several ResourcesQualityGroups with their chances, the most common group first.
class RollableWorldResources : public engine::Asset {
 public:
  // Tries the groups from the rarest to the most common, and returns a random template of the first
  // group that succeeds. Returns null if none does. A higher multiplier raises the chance of each
  // group.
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

// Lets resources appear at some of its points. The higher the level of the location and its
// ResourceQuality, the more valuable the resources are.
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
