// Projectiles that stick in what they have hit. They move along with the target until it dies, or
// for a few seconds. A sound player on the same object plays the sound of the impact, even if the
// hit kills the target.
#pragma once

#include "engine/object/Geometry.h"
#include "game/foundation/Pools.h"

namespace engine {
class Collider;
class Sprite;
class SpriteRenderer;
}  // namespace engine

namespace game {

class IDamageable;

// A stuck projectile that shows the sprite that is passed to Spawn.
class NailedEffect : public engine::Component {
 public:
  void Spawn(engine::Collider& collider, engine::Ref<engine::Sprite> sprite, engine::Vector2 scale,
             float rotation, engine::Vector2 spawnPosition);

  static void Describe(engine::Description<NailedEffect>& d);

 protected:
  void Update() override;

 private:
  void End();

  engine::Ref<engine::SpriteRenderer> spriteRenderer;
  engine::Ref<IDamageable> damageable;
  float secondsLeft = 0;
};

// A stuck projectile whose look is set in its own object template.
class NailedEffectV2 : public PoolableV3 {
 public:
  void Spawn(engine::Collider& collider, engine::Vector2 scale, float rotation,
             engine::Vector2 spawnPosition);

  static void Describe(engine::Description<NailedEffectV2>&) {}

 protected:
  void OnPoolEnd() override;
  void Update() override;

 private:
  engine::Ref<IDamageable> damageable;
  float secondsLeft = 0;
};

}  // namespace game
