#pragma once

#include "engine/content/AuthoredEvent.h"
#include "game/foundation/Pools.h"

namespace game {

// A short visual effect of a hit, such as a spark or a splash.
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

// Shows the effect of a hit. The template may contain a HitEffect, or any other object that
// deactivates itself. Does nothing if the template is null.
void ShowHit(engine::Ref<engine::Template> hitEffect, engine::Vector2 position);

}  // namespace game
