#pragma once

#include "engine/content/AuthoredEvent.h"
#include "game/foundation/Pools.h"

namespace game {

// A spark, a splash, the mark of a blade: shows for a while at a place.
class HitEffect : public PoolableV3 {
 public:
  void Spawn(engine::Vector2 position);

  static void Describe(engine::Description<HitEffect>& d);

 protected:
  void OnPoolEnd() override;
  void Update() override;

 private:
  float lifeTime = 1;
  engine::AuthoredEvent<> spawnEvent;
  float timer = 0;
};

// Shows what a hit looks like: one of these, or any object that hides itself in the end. Nothing
// without a template.
void ShowHit(engine::Ref<engine::Template> hitEffect, engine::Vector2 position);

}  // namespace game
