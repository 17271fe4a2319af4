#pragma once

#include <optional>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"

namespace engine {
class Collider;
}

namespace game {

// The front of a projectile. Finds the position at which the projectile sticks in what it has hit,
// so that players can see it there. In its last physics step, a projectile may have flown too far.
// Or it has only reached the edge of a collider that is larger than the visible body.
class Arrowhead : public engine::Component {
 public:
  // Returns the position at which the projectile has to stick. `way` is the direction of its
  // flight, `place` its position now. Empty if it has only grazed a corner of the ground, or if
  // nobody would see it there.
  std::optional<engine::Vector2> FindHold(const engine::Collider& struck, engine::Vector2 way,
                                          engine::Vector2 place) const;

  static void Describe(engine::Description<Arrowhead>& d);

 private:
  engine::Vector2 HoldIn(const engine::Rect& body, engine::Vector2 way,
                         engine::Vector2 place) const;

  float length = 10;  // from the middle of the projectile to its tip
};

// For bodies whose sprite is much wider than their collider, such as that of a boar. Projectiles
// stick this much farther out, because the sprite would hide them otherwise.
class StuckArrowOffset : public engine::Component {
 public:
  float beyondShape = 0;

  static void Describe(engine::Description<StuckArrowOffset>& d);
};

}  // namespace game
