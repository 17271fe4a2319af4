/*
 * Spawns objects in a location in two ways, both through CreateFor. RespawnableSpawner looks after
 * one object: TryTrigger creates it, its RequireRespawnEvent starts the cooldown, and the end of
 * the cooldown merely permits the next TryTrigger. GenericObjectSpawner spreads objects over
 * random points until an attempt has produced something. Both need Initialize first, because it
 * stores the location that they use.
 */
#include "game/world/spawners/ObjectSpawners.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/Chance.h"
#include "game/world/locations/Location.h"

namespace game {

ENGINE_CLASS(RespawnableSpawner);
ENGINE_CLASS(IValidator);
ENGINE_CLASS(Validators);
ENGINE_CLASS(GenericObjectSpawner);

engine::SceneObject& CreateFor(Location& location, const engine::Template& kind, engine::Vector2 at,
                               engine::SceneObject& parent) {
  engine::SceneObject& made = kind.CreateAt(at, &parent);
  // Apply the level and features of the location. Without this, crates that appear later would hold
  // the loot of level 1.
  location.Attune(made);
  // This comes after Attune because Initialize may already spawn further objects: a
  // GenericObjectSpawner inside the new object can do so at once.
  for (auto* each : made.GetAllInChildren<IInitializable<Location&>>()) each->Initialize(location);
  return made;
}

void RespawnableSpawner::Describe(engine::Description<RespawnableSpawner>& d) {
  d.Needed("id", &RespawnableSpawner::id)
      .Needed("cooldownDuration", &RespawnableSpawner::cooldownDuration)
      .Needed("spawnPoint", &RespawnableSpawner::spawnPoint)
      .Needed("template", &RespawnableSpawner::objectTemplate)
      .Method("TryTrigger", &RespawnableSpawner::TryTrigger);
}

void RespawnableSpawner::Initialize(Location& ownLocation) {
  location = &ownLocation;
  // GetState, RestoreState and StartCooldown use the handler without a check, so they must not run
  // before this line.
  cooldownHandler.emplace(*this, *location, cooldownDuration->Get(), [this] { triggered = false; });
}

void RespawnableSpawner::RestoreState(const DefaultTimeData& state) {
  cooldownHandler->TryStartCooldown(state.t);
  // If the saved cooldown is already over, an object that is already there stays.
  if (!cooldownHandler->InCooldown()) return;
  triggered = true;
  // TryTrigger may have spawned an object before the state was restored. Remove it, because the
  // hero has already used up this object.
  RemoveOld();
}

void RespawnableSpawner::TryTrigger() {
  if (std::exchange(triggered, true)) return;
  Replace();
}

void RespawnableSpawner::RemoveOld() {
  if (!spawnedObject) return;
  auto& old = spawnedObject->GetRequired<IRespawnable>();
  // Unsubscribe before removing the object, so that an event raised during its removal can't start
  // a cooldown.
  old.RequireRespawnEvent.Remove(this, &RespawnableSpawner::StartCooldown);
  old.Remove();
}

void RespawnableSpawner::Replace() {
  RemoveOld();
  spawnedObject = &CreateFor(*location, *objectTemplate, spawnPoint->Position(), Object());
  spawnedObject->GetRequired<IRespawnable>().RequireRespawnEvent.Add(
      this, &RespawnableSpawner::StartCooldown);
}

bool Validators::Validate(const Location& location) const {
  // An empty list accepts every location. The first condition that fails ends the check.
  return std::ranges::all_of(validators,
                             [&](const auto& each) { return each->Validate(location); });
}

void Validators::Describe(engine::Description<Validators>& d) {
  d.Field("validators", &Validators::validators);
}

void GenericObjectSpawner::Describe(engine::Description<GenericObjectSpawner>& d) {
  d.Field("spawnChance", &GenericObjectSpawner::spawnChance)
      .Field("validators", &GenericObjectSpawner::validators)
      .Field("spawnAmountMin", &GenericObjectSpawner::spawnAmountMin)
      .Field("spawnAmountMax", &GenericObjectSpawner::spawnAmountMax)
      .Field("spawnOnInitialize", &GenericObjectSpawner::spawnOnInitialize)
      .Needed("weightables", &GenericObjectSpawner::weightables)
      .Needed("pointsHolder", &GenericObjectSpawner::pointsHolder);
}

void GenericObjectSpawner::Initialize(Location& ownLocation) {
  location = &ownLocation;
  if (spawnOnInitialize) TrySpawn();
}

void GenericObjectSpawner::TrySpawn() {
  if (spawned || (validators && !validators->Validate(*location))) return;
  // The + 1 lets spawnAmountMax itself be drawn: a minimum of 1 and a maximum of 3 give 1, 2 or 3
  // points.
  const int amount = engine::SharedRandom().Range(spawnAmountMin, spawnAmountMax + 1);
  for (const auto& point : pointsHolder->GetPoints(amount)) {
    if (!Chance(spawnChance)) continue;
    // Set only when an object really appears. If the chance fails at all points, a later TrySpawn
    // may try again.
    spawned = true;
    // The kind is chosen anew for each point, so different kinds can appear together.
    CreateFor(*location, *ChooseElement(weightables), point->Position(), Object());
  }
}

}  // namespace game
