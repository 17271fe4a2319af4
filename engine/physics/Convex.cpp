#include "engine/physics/Convex.h"

#include <box2d/b2_distance.h>

#include <algorithm>
#include <vector>

namespace engine {
namespace {

b2DistanceOutput Measure(const Convex& a, const Convex& b) {
  auto convert = [](const Convex& from, std::array<b2Vec2, Convex::maxCorners>& to) {
    for (int i = 0; i < from.count; ++i) {
      Vector2 corner = from.corners[static_cast<std::size_t>(i)];
      to[static_cast<std::size_t>(i)] = {corner.x, corner.y};
    }
  };
  std::array<b2Vec2, Convex::maxCorners> cornersA;
  std::array<b2Vec2, Convex::maxCorners> cornersB;
  convert(a, cornersA);
  convert(b, cornersB);
  b2DistanceInput input;
  input.proxyA.Set(cornersA.data(), a.count, 0);
  input.proxyB.Set(cornersB.data(), b.count, 0);
  input.transformA.SetIdentity();
  input.transformB.SetIdentity();
  input.useRadii = false;
  b2SimplexCache cache;
  cache.count = 0;
  b2DistanceOutput output;
  b2Distance(&output, &cache, &input);
  return output;
}

// Finds the convex hull of some points: writes its corners counter-clockwise, and returns their
// number. Sorts the points. "hull" needs room for twice as many as there are points.
std::size_t Hull(std::span<Vector2> points, std::span<Vector2> hull) {
  std::ranges::sort(points,
                    [](Vector2 a, Vector2 b) { return a.x != b.x ? a.x < b.x : a.y < b.y; });
  std::size_t count = 0;
  auto add = [&](Vector2 point, std::size_t fixed) {
    while (count >= fixed + 2 &&
           Cross(hull[count - 1] - hull[count - 2], point - hull[count - 1]) <= 0) {
      --count;
    }
    hull[count++] = point;
  };
  for (Vector2 point : points) add(point, 0);
  if (count > 1) {
    std::size_t lower = count - 1;
    for (auto point = points.rbegin() + 1; point != points.rend(); ++point) add(*point, lower);
    --count;
  }
  return count;
}

// Finds where a point that moves from the origin by "way" enters a convex shape. The shape is given
// by its corners and a radius around them.
void Enter(std::span<const Vector2> corners, float radius, Vector2 way,
           std::optional<ConvexHit>& nearest) {
  auto keep = [&nearest](float fraction, Vector2 normal) {
    if (fraction < 0 || fraction > 1 || (nearest && nearest->fraction <= fraction)) return;
    nearest = ConvexHit{fraction, normal, {}};
  };
  if (radius > 0) {
    float a = way.LengthSquared();
    for (Vector2 corner : corners) {
      float b = Dot(corner, way);
      float root = b * b - a * (corner.LengthSquared() - radius * radius);
      if (root < 0) continue;
      float fraction = (b - std::sqrt(root)) / a;
      keep(fraction, (way * fraction - corner) / radius);
    }
  }
  if (corners.size() < 2) return;
  for (std::size_t i = 0; i < corners.size(); ++i) {
    Vector2 from = corners[i];
    Vector2 along = corners[(i + 1) % corners.size()] - from;
    Vector2 normal = Vector2{along.y, -along.x}.Normalized();
    float against = Dot(way, normal);
    if (against >= 0) continue;
    float fraction = (Dot(from, normal) + radius) / against;
    float place = Dot(way * fraction - from, along) / along.LengthSquared();
    if (place >= 0 && place <= 1) keep(fraction, normal);
  }
}

}  // namespace

Convex Convex::Box(const Rect& rect) {
  Convex box;
  box.corners = {rect.min, {rect.max.x, rect.min.y}, rect.max, {rect.min.x, rect.max.y}};
  box.count = 4;
  return box;
}

Convex Convex::Circle(Vector2 center, float radius) {
  Convex circle;
  circle.corners[0] = center;
  circle.count = 1;
  circle.radius = radius;
  return circle;
}

Convex Convex::Capsule(Vector2 center, Vector2 size, CapsuleDirection direction) {
  bool lies = direction == CapsuleDirection::Horizontal;
  float width = lies ? size.y : size.x;
  float length = lies ? size.x : size.y;
  float half = (length - width) / 2;
  if (half <= 0) return Circle(center, width / 2);
  Vector2 end = lies ? Vector2{half, 0} : Vector2{0, half};
  Convex capsule;
  capsule.corners[0] = center - end;
  capsule.corners[1] = center + end;
  capsule.count = 2;
  capsule.radius = width / 2;
  return capsule;
}

Rect Convex::Bounds() const {
  Rect bounds{corners[0], corners[0]};
  for (int i = 1; i < count; ++i) bounds = bounds.Including(corners[static_cast<std::size_t>(i)]);
  Vector2 around{radius, radius};
  return {bounds.min - around, bounds.max + around};
}

Convex Convex::Moved(Vector2 way) const {
  Convex moved = *this;
  for (int i = 0; i < count; ++i) moved.corners[static_cast<std::size_t>(i)] += way;
  return moved;
}

float Distance(const Convex& a, const Convex& b) {
  constexpr float rounding = 1e-4f;
  float distance = Measure(a, b).distance - a.radius - b.radius;
  return distance > rounding ? distance : 0;
}

Vector2 Nearest(const Convex& shape, Vector2 point) {
  b2DistanceOutput output = Measure(Convex::Circle(point, 0), shape);
  if (output.distance <= shape.radius) return point;
  Vector2 core{output.pointB.x, output.pointB.y};
  return core + (point - core).Normalized() * shape.radius;
}

std::optional<ConvexHit> Cast(const Convex& moving, Vector2 way, const Convex& target) {
  std::optional<ConvexHit> hit;
  // Pieces that only touch don't count as overlapping, so that one can slide along the other.
  constexpr float touching = 1e-3f;
  float radius = moving.radius + target.radius;
  b2DistanceOutput start = Measure(moving, target);
  if (start.distance < radius - touching || (radius == 0 && start.distance < 1e-5f)) {
    Vector2 on{start.pointB.x, start.pointB.y};
    return ConvexHit{0, {}, on};
  }
  if (way == Vector2{}) return hit;
  // Enlarge the target by the shape of the moving piece, so that only a single point moves (a
  // Minkowski sum). Use arrays on the stack: every walking body needs this in each physics step,
  // and allocating memory would take too long.
  std::array<Vector2, Convex::maxCorners * Convex::maxCorners> sums;
  std::array<Vector2, 2 * sums.size()> hull;
  std::size_t count = 0;
  for (int i = 0; i < target.count; ++i) {
    for (int j = 0; j < moving.count; ++j) {
      sums[count++] =
          target.corners[static_cast<std::size_t>(i)] - moving.corners[static_cast<std::size_t>(j)];
    }
  }
  count = Hull(std::span(sums).first(count), hull);
  Enter(std::span(hull).first(count), radius, way, hit);
  if (!hit) return hit;
  b2DistanceOutput end = Measure(moving.Moved(way * hit->fraction), target);
  hit->point = Vector2{end.pointB.x, end.pointB.y} + hit->normal * target.radius;
  return hit;
}

}  // namespace engine
