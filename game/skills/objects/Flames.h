#pragma once

#include "engine/content/Template.h"
#include "engine/object/Geometry.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

class AffectedArea;
class FlyingSpark;
struct HitData;

// Sparks that fly up from a burst, and set the ground on fire where they come down. A skill keeps
// one in its content, and copies it for what it sends out.
struct Flames {
  int amount = 20;
  // The fan in which they fly.
  engine::Vector2 startVector{-0.35f, 0.35f};
  engine::Vector2 endVector{0.35f, 0.35f};
  float sparkSpeed = 400;
  // None for no sparks at all.
  engine::TemplateOf<FlyingSpark> sparkTemplate;
  engine::TemplateOf<AffectedArea> fireAreaTemplate;

  // Each patch burns for so many seconds, with this hit.
  void Burst(engine::Vector2 position, const HitData& fire, float seconds) const;

  static void Describe(engine::Description<Flames>& d);
};

}  // namespace game
