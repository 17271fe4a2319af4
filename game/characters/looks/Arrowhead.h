#pragma once

#include <optional>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"

namespace engine {
class Collider;
}

namespace game {

// The front of a projectile that sticks in what it hits, so that one sees it there. Its last step
// may have taken it too far, or only to the edge of a shape that is larger than who is in it.
class Arrowhead : public engine::Component {
 public:
  // Where the projectile is to stick, which flew this way and has come to this place. Nowhere when
  // it has only grazed a corner, or nothing is to be seen there.
  std::optional<engine::Vector2> FindHold(const engine::Collider& struck, engine::Vector2 way,
                                          engine::Vector2 place) const;

  static void Describe(engine::Description<Arrowhead>& d);

 private:
  engine::Vector2 HoldIn(const engine::Rect& body, engine::Vector2 way,
                         engine::Vector2 place) const;

  float length = 10;  // from the projectile's middle
};

// Of a body whose picture reaches far beyond its shape on both sides, such as a boar's: what hits
// it there sticks so much farther out, or nobody would see it.
class StuckArrowOffset : public engine::Component {
 public:
  float beyondShape = 0;

  static void Describe(engine::Description<StuckArrowOffset>& d);
};

}  // namespace game
