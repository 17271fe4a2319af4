#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Geometry.h"
#include "game/characters/damage/HitData.h"
#include "game/characters/damage/IDamageable.h"

namespace engine {
class Collider;
}

namespace game {

// The targets that an attack has already hit and must not hit again. All explosions or projectiles
// of the attack share this list: each skips the targets on the list, and adds those that it hits.
using IgnoreList = std::shared_ptr<std::vector<engine::Ref<IDamageable>>>;
bool Ignores(const IgnoreList& list, IDamageable& target);
// Does nothing if the list is null.
void AddTo(const IgnoreList& list, IDamageable& target);

// An explosion that a skill or projectile causes. Get one from GetInstance, configure it, and call
// Spawn. It returns to its pool by itself.
class IExplosion {
 public:
  virtual ~IExplosion() = default;
  // Only for the Spawn that takes an attacker. The other Spawn uses the effects in its HitData.
  virtual IExplosion& SetEffects(EffectFactory hitEffects) = 0;
  virtual IExplosion& SetScale(engine::Vector2 scale) = 0;
  virtual IExplosion& SetIgnoreList(IgnoreList list) = 0;
  // Called for each enemy that the explosion reaches, even if the enemy evades the hit.
  virtual IExplosion& SetHitCallback(std::function<void()> callback) = 0;
  virtual void Spawn(const HitData& hit, engine::Vector2 position) = 0;
  // Makes the hit from the attacker's damage. attackType has no effect.
  virtual void Spawn(Character& attacker, float damageMultip, AttackType attackType,
                     DamageType damageType, engine::Vector2 position) = 0;
};

// Takes an explosion from its pool. Depending on the class, that is the Pooler or the PoolerV3.
IExplosion& GetInstance(const engine::TemplateOf<IExplosion>& explosion);

// The size that aiming uses for a projectile or an explosion. For boxes and capsules, this is the
// size of the collider. For a circle it is smaller: a square whose sides are half as long as the
// radius.
engine::Vector2 GetAimingSize(const engine::Collider* collider);

}  // namespace game
