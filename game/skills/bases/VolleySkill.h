#pragma once

#include "game/skills/bases/ShotSkill.h"

namespace game {

// Shoots its projectiles one after the other. A volley takes about a second, no matter how many
// projectiles it has, unless a subclass overrides Pause.
class VolleySkill : public ShotSkill {
 public:
  std::string GetDescription() const override;

  static void Describe(engine::Description<VolleySkill>& d);

 protected:
  virtual float Pause() const { return ScaleCast(1 / static_cast<float>(projectiles)); }
  float ActionDuration() const override { return Pause() * static_cast<float>(projectiles); }
  // Shoots the next projectile.
  virtual void Send() = 0;
  engine::Routine OnLongAction() override;

  CachedInt projectiles = 10;
};

}  // namespace game
