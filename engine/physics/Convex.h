#pragma once

#include <array>
#include <optional>
#include <span>

#include "engine/content/Enum.h"
#include "engine/object/Geometry.h"

namespace engine {

ENGINE_ENUM(CapsuleDirection, int, Vertical, Horizontal);

// A convex piece of a collider: up to eight corners, counter-clockwise, with all around them up to
// the radius. One corner makes a circle, two a capsule.
struct Convex {
  static constexpr int maxCorners = 8;

  std::array<Vector2, maxCorners> corners;
  int count = 0;
  float radius = 0;

  static Convex Box(const Rect& rect);
  static Convex Circle(Vector2 center, float radius);
  // A circle when it is wider than it is long.
  static Convex Capsule(Vector2 center, Vector2 size,
                        CapsuleDirection direction = CapsuleDirection::Vertical);

  Rect Bounds() const;
  Convex Moved(Vector2 way) const;
};

// How far two pieces lie apart; 0 when they overlap.
float Distance(const Convex& a, const Convex& b);
// The point itself when it lies inside.
Vector2 Nearest(const Convex& shape, Vector2 point);

// Where a moving piece meets one that stands still.
struct ConvexHit {
  float fraction = 0;  // of the way, 0 when they overlap from the start
  Vector2 normal;      // of what was hit; none at an overlap from the start
  Vector2 point;       // on what was hit
};
std::optional<ConvexHit> Cast(const Convex& moving, Vector2 way, const Convex& target);

}  // namespace engine
