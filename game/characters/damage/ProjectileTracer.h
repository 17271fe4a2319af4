#pragma once

#include "engine/object/Ref.h"
#include "game/foundation/Pools.h"

namespace engine {
class ParticleSystem;
class TrailRenderer;
}  // namespace engine

namespace game {

// A trail that follows a projectile. When the projectile is gone, the trail lingers for a moment.
class ProjectileTracer : public PoolableV3 {
 public:
  void SetTarget(engine::SceneObject& followed);

  static void Describe(engine::Description<ProjectileTracer>& d);

 protected:
  void OnPoolEnd() override;
  void Update() override;

 private:
  engine::Ref<engine::ParticleSystem> particles;
  engine::Ref<engine::TrailRenderer> trail;
  float disableDelay = 1;
  engine::Ref<engine::SceneObject> target;
  float disableTimer = 0;
};

}  // namespace game
