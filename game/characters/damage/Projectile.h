#pragma once

#include <functional>
#include <optional>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/time/Routine.h"
#include "game/characters/damage/AimingModule.h"
#include "game/characters/damage/IExplosion.h"

namespace engine {
class Body;
class SpriteRenderer;
}  // namespace engine

namespace game {

class NailedEffectV2;
struct Touch;

// What happens on contact: the projectile hits the target, causes an explosion, or only passes
// through.
ENGINE_ENUM(ProjectileType, int, Damageable, Explosive, Piercing);

// A projectile, such as an arrow, a fireball or a thrown axe. Take one from the pool, configure it,
// and spawn it with its hit:
//
//   Pooler::GetObject(arrow).SetDamageable(sparks).SetPiercing(2).Spawn(hit, from, velocity);
//
// The flight ends after the lifetime, at the ground, or at a target when the projectile may not
// pierce any more. Then the projectile returns to the pool by itself.
class Projectile : public engine::Component {
 public:
  Projectile& SetDamageable(engine::Ref<engine::Template> hitEffect = nullptr);
  Projectile& SetExplosive(engine::TemplateOf<IExplosion> explosion,
                           engine::Vector2 scale = {1, 1});
  // How many targets the projectile passes through before one stops it.
  Projectile& SetPiercing(int times);
  // A ghost passes through everything that it hits.
  Projectile& SetGhost(bool ghost);
  Projectile& SetEffects(EffectFactory effects);
  Projectile& SetIgnoreList(IgnoreList list);
  // Makes the projectile fall in an arc like a thrown weapon. It always points in the direction of
  // its flight.
  Projectile& SetScatter();
  // The projectile comes back to the attacker. It flies at full speed for half of `seconds`. Then
  // it slows down, and stops after another `seconds`. After that it flies back.
  Projectile& SetReturnable(bool returns, float seconds);
  // Mirrors the projectile when it flies to the left.
  Projectile& SetFlipOnRotation();
  // The projectile stays stuck in the target or ground that ends its flight. SetNailed shows it
  // there with an object of its own, SetNailedEffect_LEGACY with the projectile's sprite.
  Projectile& SetNailed(engine::TemplateOf<NailedEffectV2> nailedEffect);
  Projectile& SetNailedEffect_LEGACY(bool nailed);
  // The callback gets the position of the tip at the end of the flight.
  Projectile& SetDespawnCallback(std::function<void(engine::Vector2)> callback);
  Projectile& WithAiming(float speed, float rotateSpeed, float delay = 0);

  // An empty lifeTime stands for GetAutoLifeTime, with which all projectiles fly equally far, no
  // matter how fast they are. attackType has no effect.
  void Spawn(Character& attacker, float damageMultip, AttackType attackType, DamageType damageType,
             engine::Vector2 position, engine::Vector2 velocity,
             std::optional<float> lifeTime = std::nullopt);
  void Spawn(const HitData& hit, engine::Vector2 position, engine::Vector2 velocity,
             std::optional<float> lifeTime = std::nullopt);
  void EndPool();

  engine::Vector2 GetSize() const { return GetAimingSize(collider.Get()); }
  static float GetAutoLifeTime(engine::Vector2 velocity);
  bool InUse() const { return inUse; }
  const HitData& Hit() const { return hitData; }
  engine::Body& Body() const { return *body; }

  static void Describe(engine::Description<Projectile>& d);

 protected:
  void Update() override;
  void FixedStep() override;
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  // The configuration for one flight.
  struct Settings {
    EffectFactory buffs;
    IgnoreList ignoreList;
    engine::Vector2 explosionScale{1, 1};
    bool scatter = false;
    bool ghost = false;
    int pierceTimes = 0;
    bool flipOnRotation = false;
    bool returnable = false;
    float returnIn = 0;
    bool nailedEffectLegacy = false;
    engine::TemplateOf<NailedEffectV2> nailedEffect;
    std::function<void(engine::Vector2)> despawnCallback;
  };

  void SetRotation(engine::Vector2 velocity);
  bool TryDealDamage(const Touch& touch, engine::Collider& target);
  void Explode();
  void Nail(engine::Collider& target);
  bool EndsAt(const Touch& touch) const;
  engine::Vector2 Tip() const;
  void Clear();
  engine::Routine Return();

  engine::Ref<engine::SpriteRenderer> spriteView;
  engine::Ref<engine::Collider> collider;
  engine::Ref<engine::Body> body;
  engine::Ref<engine::SceneObject> spawnPoint;  // the projectile's tip
  float despawnDelay = 0;
  engine::AuthoredEvent<> spawnEvent;
  float shakePower = 3;
  ProjectileType type = ProjectileType::Damageable;

  engine::Ref<engine::Template> hitEffectTemplate;
  engine::TemplateOf<IExplosion> explosionTemplate;
  Settings settings;
  AimingModule aiming;
  HitData hitData;
  bool inUse = false;
  float lifeTimer = 0;
};

}  // namespace game
