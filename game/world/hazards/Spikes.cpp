/*
 * Runs a trap that strikes in cycles while somebody it can hurt stands in its trigger. Initialize
 * prepares the hit and subscribes OnEnter and OnExit, which maintain the list of targets. Update
 * starts Strike when that list has entries, and inAction keeps a second strike from starting
 * before the cooldown ends. The list only decides when to strike; whom to hit is asked anew in
 * HitAll.
 */
#include "game/world/hazards/Spikes.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Routines.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/damage/ZoneMarker.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/characters/movement/PhysicalTriggers.h"
#include "game/world/hazards/HazardDamage.h"

namespace game {

ENGINE_CLASS(Spikes);

void Spikes::Describe(engine::Description<Spikes>& d) {
  d.Needed("physicalTrigger", &Spikes::physicalTrigger)
      .Needed("overlapTrigger", &Spikes::overlapTrigger)
      .Needed("zoneMarkerTemplate", &Spikes::zoneMarkerTemplate)
      .Field("side", &Spikes::side)
      .Field("damage", &Spikes::damage)
      .Field("castDuration", &Spikes::castDuration)
      .Field("cooldownDuration", &Spikes::cooldownDuration)
      .Field("effects", &Spikes::effects)
      .Field("hitEvent", &Spikes::HitEvent);
}

void Spikes::Initialize(Location& location) {
  hitData = HitData(HazardDamage(damage, location), DamageType::Physic, nullptr,
                    MakeEffectFactory(effects));
  hitData.ofTrap = true;
  hitData.center = Object().Position();
  physicalTrigger->TriggerEnterEvent.Add(this, &Spikes::OnEnter);
  physicalTrigger->TriggerExitEvent.Add(this, &Spikes::OnExit);
}

bool Spikes::CanHurt(const engine::Collider& other) const {
  auto* damageable = other.Object().Get<IDamageable>();
  return damageable && CanBeAttackedBy(*damageable, side);
}

void Spikes::OnEnter(engine::Collider& other) {
  if (CanHurt(other)) targets.emplace_back(&other);
}

void Spikes::OnExit(engine::Collider& other) {
  // Finding nothing is normal here, because OnEnter doesn't add colliders that CanHurt rejects.
  auto left = std::ranges::find(targets, engine::Ref(&other));
  if (left != targets.end()) targets.erase(left);
}

void Spikes::Update() {
  if (inAction || targets.empty()) return;
  std::erase(targets, nullptr);
  // Tests again, since the list may have held only destroyed colliders.
  if (!targets.empty()) StartRoutine(Strike());
}

engine::Routine Spikes::Strike() {
  inAction = true;
  // With the default durations, the hit lands 0.2 seconds after the start and the next strike can
  // begin 3 seconds later, so hits are about 3.2 seconds apart.
  co_yield engine::Seconds{castDuration};
  HitAll();
  ShowZone();
  HitEvent();
  co_yield engine::Seconds{cooldownDuration};
  inAction = false;
}

void Spikes::HitAll() {
  for (engine::Collider* each : overlapTrigger->GetColliders()) {
    if (CanHurt(*each)) each->Object().GetRequired<IDamageable>().TakeDamage(hitData);
  }
}

// Marks the area of the trap. The marker appears with the first strike, and stays until the hero
// leaves the location.
void Spikes::ShowZone() {
  if (zoneMarker) return;
  constexpr engine::Vector2 size{32, 16};
  // Half the width, so the marker starts at the trap's x position and reaches 32 units to the
  // right.
  constexpr engine::Vector2 middle{16, 0};
  zoneMarker = &PoolerV3::GetObject(zoneMarkerTemplate);
  zoneMarker->Initialize(size, Object().Position() + middle, &Object());
}

}  // namespace game
