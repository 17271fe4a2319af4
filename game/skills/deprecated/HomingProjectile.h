#pragma once

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "game/characters/damage/HitData.h"
#include "game/characters/damage/IDamageable.h"

namespace engine {
class Body;
}

namespace game {

class OverlapTrigger;

// Looks for an enemy nearby and steers towards it. If there is none, the projectile falls. It
// disappears when it hits an enemy, when it touches the ground, or after its lifetime.
class HomingProjectile : public engine::Component {
 public:
  // The settings of a new projectile. Build() creates the projectile with these settings from its
  // template.
  struct Builder {
    explicit Builder(engine::TemplateOf<HomingProjectile> what) : made(what) {}

    engine::Vector2 position;
    float rotation = 0;  // degrees; the projectile flies in this direction
    float speed = 0;
    float rotateSpeed = 0;
    float lifetimeSec = 5;
    float gravityScale = 0;
    HitData hitData;

    HomingProjectile& Build() const;

   private:
    engine::TemplateOf<HomingProjectile> made;
  };

  static void Describe(engine::Description<HomingProjectile>& d);

 protected:
  void Start() override;
  void FixedStep() override;
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  bool HasValidTarget() const;
  void SeekForTarget();
  IDamageable* ValidDamageable(const engine::Collider& collider) const;

  engine::Ref<engine::Body> body;
  engine::Ref<OverlapTrigger> targetTrigger;
  float rotateSpeed = 0;
  float speed = 0;
  float gravityScale = 0;
  float lifetime = 5;
  HitData hitData;
  engine::Ref<IDamageable> target;
};

}  // namespace game
