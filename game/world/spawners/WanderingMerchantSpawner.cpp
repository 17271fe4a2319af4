/*
 * Places a merchant at a random free point if chance, elapsed time and the level of the location
 * all allow it. TrySpawn makes the checks and starts Spawn, a coroutine that loads the merchant,
 * initializes it for the location and saves the time, which later checks read. Initialize must run
 * before TrySpawn, because the level check uses currentLocation.
 */
#include "game/world/spawners/WanderingMerchantSpawner.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/core/SaveSystem.h"
#include "game/foundation/Chance.h"
#include "game/foundation/Dates.h"
#include "game/world/locations/Location.h"
#include "game/world/spawners/SpawnPointsHolder.h"

namespace game {

ENGINE_CLASS(WanderingMerchantSpawner);

namespace {

constexpr const char* lastTimeKey = "LastWanderingMerchantSpawnedTime";

}  // namespace

void WanderingMerchantSpawner::Describe(engine::Description<WanderingMerchantSpawner>& d) {
  d.Field("minLvl", &WanderingMerchantSpawner::minLvl)
      .Field("spawnChance", &WanderingMerchantSpawner::spawnChance)
      .Field("spawnOnInitialize", &WanderingMerchantSpawner::spawnOnInitialize)
      .Needed("merchantReference", &WanderingMerchantSpawner::merchantReference)
      .Needed("pointsHolder", &WanderingMerchantSpawner::pointsHolder)
      .Field("allowUseEvery", &WanderingMerchantSpawner::allowUseEvery)
      .Method("TrySpawn", &WanderingMerchantSpawner::TrySpawn);
}

void WanderingMerchantSpawner::Initialize(Location& location) {
  currentLocation = &location;
  if (spawnOnInitialize) TrySpawn();
}

void WanderingMerchantSpawner::TrySpawn() {
  if (!Chance(spawnChance) || !IfTimeAllows() || !IfLvlAllows()) return;
  // GetPoints uses up the point, so it is called only after all checks. If no point is left,
  // nothing is spawned and no pause begins.
  for (const auto& point : pointsHolder->GetPoints(1)) Spawn(this, point->Position());
}

bool WanderingMerchantSpawner::IfTimeAllows() const {
  return HavePassed(allowUseEvery, SaveSystem::LoadTime(lastTimeKey));
}

bool WanderingMerchantSpawner::IfLvlAllows() const {
  // The lowest level counts: with minLvl 100, a location with levels 90 to 120 gets no merchant.
  return currentLocation->Asset().Lvls().min >= minLvl;
}

engine::Task<> WanderingMerchantSpawner::Spawn(engine::Ref<WanderingMerchantSpawner> self,
                                               engine::Vector2 point) {
  engine::SceneObject* merchant = co_await self->merchantReference.GetInstance();
  // The hero may have left the location while the merchant was being loaded.
  if (!self || !self->currentLocation) {
    merchant->Destroy();
    co_return;
  }
  merchant->SetParent(&self->Object());
  merchant->SetPosition(point);
  for (auto* each : merchant->GetAllInChildren<IInitializable<Location&>>()) {
    each->Initialize(*self->currentLocation);
  }
  // Saved only now, so that a merchant discarded above doesn't start the pause.
  SaveSystem::SaveTime(CurrentTime(), lastTimeKey);
}

}  // namespace game
