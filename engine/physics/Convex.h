#pragma once

#include <array>
#include <optional>
#include <span>

#include "engine/content/Enum.h"
#include "engine/object/Geometry.h"

namespace engine {

ENGINE_ENUM(CapsuleDirection, int, Vertical, Horizontal);

// A convex piece of a collider: up to eight corners, counter-clockwise, and everything within the
// radius around them. One corner makes a circle, two make a capsule.
struct Convex {
  static constexpr int maxCorners = 8;

  std::array<Vector2, maxCorners> corners;
  int count = 0;
  float radius = 0;

  static Convex Box(const Rect& rect);
  static Convex Circle(Vector2 center, float radius);
  // Returns a circle if the capsule would be wider than it is long.
  static Convex Capsule(Vector2 center, Vector2 size,
                        CapsuleDirection direction = CapsuleDirection::Vertical);

  Rect Bounds() const;
  Convex Moved(Vector2 way) const;
};

// The distance between two pieces; 0 when they overlap.
float Distance(const Convex& a, const Convex& b);
// The point of the shape that is nearest to the given point. If the given point lies inside the
// shape, it is returned unchanged.
Vector2 Nearest(const Convex& shape, Vector2 point);

// Where a moving piece hits one that stands still.
struct ConvexHit {
  float fraction = 0;  // how much of the way is free; 0 if the pieces overlap from the start
  // Points away from the target; (0, 0) if the pieces overlap from the start.
  Vector2 normal;
  Vector2 point;  // on the surface of the target
};
std::optional<ConvexHit> Cast(const Convex& moving, Vector2 way, const Convex& target);

}  // namespace engine
