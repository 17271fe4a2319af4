/*
 * Lays a mine that waits for a touch, for hits or for the end of its time. Spawn arms it.
 * OnTouched and TakeDamage both lead to Detonate, which raises deathEvent, spawns the explosion
 * with the stored hit and calls Disable. When the time runs out, Disable is called directly, so
 * there is neither an explosion nor a deathEvent.
 */
#include "game/skills/objects/Landmine.h"

#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"
#include "engine/physics/Collider.h"
#include "game/characters/movement/PhysicalTriggers.h"
#include "game/effects/kinds/EffectSpec.h"
#include "game/foundation/Delays.h"

namespace game {

ENGINE_CLASS(Landmine);

void Landmine::Describe(engine::Description<Landmine>& d) {
  d.Needed("physicalTrigger", &Landmine::physicalTrigger)
      .Field("spawnPoint", &Landmine::spawnPoint);
}

engine::Vector2 Landmine::Position() const {
  return RequireComponent<engine::Collider>(*this).Bounds().Center();
}

void Landmine::Spawn(HitData hit, engine::Vector2 knockPower, engine::Vector2 position,
                     engine::TemplateOf<IExplosion> explosion) {
  constexpr int toughness = 3;
  constexpr float lifeTime = 120;
  hitPoints = toughness;
  hitData = std::move(hit);
  hitData.AddEffects(MakeEffectFactory({KnockBackFrom(&Object(), knockPower)}));
  explosionTemplate = explosion;
  Object().SetPosition(position);
  // Mines are reused. Without this line, each Spawn would add OnTouched to the trigger once more.
  physicalTrigger->ClearEvents();
  physicalTrigger->TriggerEnterEvent.Add(this, &Landmine::OnTouched);
  Object().SetActive(true);
  physicalTrigger->EnableCollider();
  WaitFor(*this, lifeTime, [this] { Disable(); });
}

void Landmine::OnTouched(engine::Collider& other) {
  // Crates, barrels and other objects don't set off the mine.
  const auto* target = other.Object().Get<IDamageable>();
  // Side() still returns the correct side after the character who laid the mine is gone.
  if (target && !target->IsDestructible() && CanBeAttackedBy(*target, Side())) Detonate();
}

bool Landmine::TakeDamage(const HitData& /*hit*/) {
  // hitPoints goes from 3 to 2, 1 and 0, so the third hit detonates the mine.
  if (--hitPoints <= 0) Detonate();
  return true;
}

void Landmine::Detonate() {
  // An inactive mine has already gone off or expired, so a late call does nothing.
  if (!Object().IsActive()) return;
  deathEvent(hitData.attacker.Get());
  const engine::SceneObject& source = spawnPoint ? *spawnPoint : Object();
  GetInstance(explosionTemplate).Spawn(hitData, source.Position());
  Disable();
}

void Landmine::Disable() {
  physicalTrigger->DisableCollider();
  Object().SetActive(false);
}

}  // namespace game
