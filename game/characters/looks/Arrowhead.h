#pragma once

#include <optional>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"

namespace engine {
class Collider;
}

namespace game {

// The front of a projectile. Finds the position at which the projectile sticks in its target, so
// that players can see it there. The position of the contact isn't good enough: the projectile may
// have flown too far in its last physics step, or may have touched only the edge of a collider that
// is larger than the visible body.
class Arrowhead : public engine::Component {
 public:
  // Returns the position at which the projectile has to stick. `way` is the direction of its
  // flight, `place` its position now. Empty if the projectile has only grazed a corner of the
  // ground, or has hit an invisible wall at the end of a location.
  std::optional<engine::Vector2> FindHold(const engine::Collider& struck, engine::Vector2 way,
                                          engine::Vector2 place) const;

  static void Describe(engine::Description<Arrowhead>& d);

 private:
  engine::Vector2 HoldIn(const engine::Rect& body, engine::Vector2 way,
                         engine::Vector2 place) const;

  float length = 10;  // from the middle of the projectile to its tip
};

// For targets whose sprite is much wider than their collider, such as boars. Projectiles stick
// farther out by `beyondShape`, because the sprite would hide them otherwise.
class StuckArrowOffset : public engine::Component {
 public:
  float beyondShape = 0;

  static void Describe(engine::Description<StuckArrowOffset>& d);
};

}  // namespace game
