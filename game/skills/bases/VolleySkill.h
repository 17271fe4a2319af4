#pragma once

#include "game/skills/bases/ShotSkill.h"

namespace game {

// Sends its projectiles one after the other. However many they are, all of them together take about
// a second, unless a concrete skill has a pause of its own.
class VolleySkill : public ShotSkill {
 public:
  std::string GetDescription() const override;

  static void Describe(engine::Description<VolleySkill>& d);

 protected:
  virtual float Pause() const { return ScaleCast(1 / static_cast<float>(projectiles)); }
  float ActionDuration() const override { return Pause() * static_cast<float>(projectiles); }
  // The next one.
  virtual void Send() = 0;
  engine::Routine OnLongAction() override;

  CachedInt projectiles = 10;
};

}  // namespace game
