#pragma once

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "game/characters/damage/HitData.h"

namespace engine {
class Body;
}

namespace game {

class OverlapTrigger;

// Looks for an enemy around itself and steers towards it; without one it falls. Gone with its first
// hit, at the ground, or when its time is over.
class HomingProjectile : public engine::Component {
 public:
  // What one needs to send one of a template on its way.
  struct Builder {
    explicit Builder(engine::TemplateOf<HomingProjectile> what) : made(what) {}

    engine::Vector2 position;
    float rotation = 0;  // in degrees; it flies where it points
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
