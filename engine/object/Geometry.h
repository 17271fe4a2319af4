// Points, rectangles and transforms in the plane. Angles are in degrees, counter-clockwise.
#pragma once

#include <cmath>

namespace engine {

inline constexpr float degreesToRadians = 0.017453292519943295f;

struct Vector2 {
  float x = 0;
  float y = 0;

  constexpr Vector2() = default;
  constexpr Vector2(float x_, float y_) : x(x_), y(y_) {}

  constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
  constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
  constexpr Vector2 operator-() const { return {-x, -y}; }
  constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
  constexpr Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
  constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
  constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
  constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
  constexpr Vector2& operator*=(float f) { return *this = *this * f; }
  constexpr bool operator==(const Vector2&) const = default;

  constexpr float LengthSquared() const { return x * x + y * y; }
  float Length() const { return std::sqrt(LengthSquared()); }
  // The same direction with length 1; (0, 0) stays (0, 0).
  Vector2 Normalized() const {
    float length = Length();
    return length > 0 ? *this / length : Vector2{};
  }
};

constexpr Vector2 operator*(float f, Vector2 v) { return v * f; }
constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }
inline float Distance(Vector2 a, Vector2 b) { return (a - b).Length(); }
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float t) { return a + (b - a) * t; }
// Moves from one point towards another by the given distance, but not past it.
inline Vector2 MoveTowards(Vector2 from, Vector2 to, float maxDistance) {
  return Distance(from, to) <= maxDistance ? to : from + (to - from).Normalized() * maxDistance;
}

// A cell of a tilemap.
struct Cell {
  int x = 0;
  int y = 0;

  constexpr bool operator==(const Cell&) const = default;
  constexpr Cell operator+(Cell o) const { return {x + o.x, y + o.y}; }
};

// A rectangle with horizontal and vertical sides. It is empty if "max" is below or left of "min".
struct Rect {
  Vector2 min;
  Vector2 max;

  static constexpr Rect FromCenter(Vector2 center, Vector2 size) {
    return {center - size * 0.5f, center + size * 0.5f};
  }

  constexpr Vector2 Size() const { return max - min; }
  constexpr Vector2 Center() const { return (min + max) * 0.5f; }
  constexpr float Width() const { return max.x - min.x; }
  constexpr float Height() const { return max.y - min.y; }
  constexpr bool operator==(const Rect&) const = default;

  constexpr bool Contains(Vector2 p) const {
    return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y;
  }
  // False when the rectangles only touch.
  constexpr bool Overlaps(const Rect& o) const {
    return min.x < o.max.x && o.min.x < max.x && min.y < o.max.y && o.min.y < max.y;
  }
  constexpr Rect Including(Vector2 p) const {
    return {{p.x < min.x ? p.x : min.x, p.y < min.y ? p.y : min.y},
            {p.x > max.x ? p.x : max.x, p.y > max.y ? p.y : max.y}};
  }
  constexpr Rect Including(const Rect& o) const { return Including(o.min).Including(o.max); }
};

// Converts local points to world points: p -> x·p.x + y·p.y + origin. The transform may mirror. On
// an axis with a scale of 0, all points end up at the same place, and ToLocal returns 0 for that
// axis.
struct Transform2D {
  Vector2 x{1, 0};
  Vector2 y{0, 1};
  Vector2 origin;

  static Transform2D From(Vector2 position, float degrees, Vector2 scale) {
    if (degrees == 0) return {{scale.x, 0}, {0, scale.y}, position};
    float c = std::cos(degrees * degreesToRadians);
    float s = std::sin(degrees * degreesToRadians);
    return {{c * scale.x, s * scale.x}, {-s * scale.y, c * scale.y}, position};
  }

  constexpr bool operator==(const Transform2D&) const = default;
  constexpr Vector2 Direction(Vector2 v) const { return x * v.x + y * v.y; }
  constexpr Vector2 Point(Vector2 p) const { return Direction(p) + origin; }
  constexpr Transform2D operator*(const Transform2D& inner) const {
    return {Direction(inner.x), Direction(inner.y), Point(inner.origin)};
  }
  Vector2 ToLocal(Vector2 world) const {
    Vector2 d = world - origin;
    float area = Cross(x, y);
    if (area != 0) return {Cross(d, y) / area, Cross(x, d) / area};
    float xx = x.LengthSquared();
    float yy = y.LengthSquared();
    return {xx > 0 ? Dot(d, x) / xx : 0, yy > 0 ? Dot(d, y) / yy : 0};
  }
  // The smallest rectangle in the world that contains the given local rectangle.
  constexpr Rect Bounds(const Rect& local) const {
    Vector2 corner = Point(local.min);
    return Rect{corner, corner}
        .Including(Point(local.max))
        .Including(Point({local.min.x, local.max.y}))
        .Including(Point({local.max.x, local.min.y}));
  }
};

}  // namespace engine
