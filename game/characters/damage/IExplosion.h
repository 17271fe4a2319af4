#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Geometry.h"
#include "game/characters/damage/HitData.h"

namespace engine {
class Collider;
}

namespace game {

// Whom several blasts or projectiles of one attack don't hit again. They share it, and add to it.
using IgnoreList = std::shared_ptr<std::vector<engine::Ref<IDamageable>>>;
bool Ignores(const IgnoreList& list, IDamageable& target);
// Does nothing without a list.
void AddTo(const IgnoreList& list, IDamageable& target);

// A blast that skills and projectiles leave somewhere. Taken from a pool, set up, then spawned;
// it goes back by itself.
class IExplosion {
 public:
  virtual ~IExplosion() = default;
  // For a hit that is made of its attacker.
  virtual IExplosion& SetEffects(EffectFactory hitEffects) = 0;
  virtual IExplosion& SetScale(engine::Vector2 scale) = 0;
  virtual IExplosion& SetIgnoreList(IgnoreList list) = 0;
  // After each target that was hit.
  virtual IExplosion& SetHitCallback(std::function<void()> callback) = 0;
  virtual void Spawn(const HitData& hit, engine::Vector2 position) = 0;
  // Makes the hit from the attacker's damage. attackType has no effect.
  virtual void Spawn(Character& attacker, float damageMultip, AttackType attackType,
                     DamageType damageType, engine::Vector2 position) = 0;
};

// From the pool that this kind of explosion uses.
IExplosion& GetInstance(const engine::TemplateOf<IExplosion>& explosion);

// How large a thing counts when one aims with it. For circles that is half the radius.
engine::Vector2 GetAimingSize(const engine::Collider* collider);

}  // namespace game
