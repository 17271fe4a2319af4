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

// Sparks that fly up from an explosion, and set the ground on fire where they land. These values
// are set in the JSON of a skill. The skill passes a copy on to the projectiles that it shoots.
struct Flames {
  int amount = 20;
  // The sparks fly in directions between these two.
  engine::Vector2 startVector{-0.35f, 0.35f};
  engine::Vector2 endVector{0.35f, 0.35f};
  float sparkSpeed = 400;
  // If this isn't set, there are no sparks.
  engine::TemplateOf<FlyingSpark> sparkTemplate;
  engine::TemplateOf<AffectedArea> fireAreaTemplate;

  // Each spark leaves a patch of fire that burns for this many seconds, and hurts enemies with this
  // hit.
  void Burst(engine::Vector2 position, const HitData& fire, float seconds) const;

  static void Describe(engine::Description<Flames>& d);
};

}  // namespace game
