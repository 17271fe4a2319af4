/*
 * Ties an area to its owner and sorts the colliders in it into enemies and friends for the auras
 * that derive from this class. Initialize attaches the aura's object to the owner and switches it
 * off and on with the owner's death and resurrection. Each activation starts Run, which can then
 * call Enemies, Hurt and Friends.
 */
#include "game/effects/auras/Aura.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/movement/OverlapTrigger.h"

namespace game {

void Aura::Describe(engine::Description<Aura>& d) {
  d.Needed("overlapTrigger", &Aura::overlapTrigger).Field("triggerEvent", &Aura::triggerEvent);
}

void Aura::Initialize(Character& auraOwner) {
  owner = &auraOwner;
  Object().SetParent(&owner->Object());
  Object().SetPosition(owner->Object().Position());
  owner->Stats().health.DeathEvent.Add(this, &Aura::Hide);
  owner->Stats().health.RessurectEvent.Add(this, &Aura::Show);
  // If the owner is already dead, that death came before the handlers were added, so hide the aura
  // here.
  if (owner->Dead()) Hide();
}

void Aura::OnEnable() { StartRoutine(Run()); }

std::vector<engine::Ref<engine::Collider>> Aura::Enemies() const {
  std::vector<engine::Ref<engine::Collider>> enemies;
  for (engine::Collider* each : overlapTrigger->GetColliders()) {
    auto* damageable = each->Object().Get<IDamageable>();
    // Skip barrels and the like, which have no side. The aura would blow up every barrel that its
    // owner runs past, and hurt its owner with it.
    if (!damageable || damageable->Side() == Side::None) continue;
    if (CanBeAttackedBy(*damageable, owner->Side())) enemies.push_back(each);
  }
  return enemies;
}

// Takes the hit by value, so marking it as an area hit leaves the caller's HitData unchanged.
bool Aura::Hurt(engine::Collider& enemy, HitData hit) const {
  hit.ofArea = true;
  return Character::TryDealDamage(enemy, *owner, hit);
}

std::vector<engine::Ref<Character>> Aura::Friends() const {
  std::vector<engine::Ref<Character>> friends;
  for (engine::Collider* each : overlapTrigger->GetColliders()) {
    auto* character = each->Object().Get<Character>();
    if (character && character->Side() == owner->Side()) friends.push_back(character);
  }
  return friends;
}

}  // namespace game
