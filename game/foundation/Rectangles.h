// Where elements of the interface lie beside each other, and small sums with points.
#pragma once

#include <algorithm>

#include "engine/canvas/RectTransform.h"

namespace game {

// What the element covers, in the world's units, also when it is as large as what it lies in.
inline engine::Rect GetWorldRect(const engine::RectTransform& element) {
  return element.Object().WorldPlacement().Bounds(element.LocalRect());
}

// Not when they only touch.
constexpr bool Overlaps(const engine::Rect& a, const engine::Rect& b) {
  return b.max.x > a.min.x && b.min.x < a.max.x && b.max.y > a.min.y && b.min.y < a.max.y;
}
inline bool Overlaps(const engine::RectTransform& a, const engine::RectTransform& b) {
  return Overlaps(GetWorldRect(a), GetWorldRect(b));
}

constexpr engine::Vector2 Clamp(engine::Vector2 point, engine::Vector2 min, engine::Vector2 max) {
  return {std::clamp(point.x, min.x, max.x), std::clamp(point.y, min.y, max.y)};
}
constexpr float GetLargest(engine::Vector2 size) { return std::max(size.x, size.y); }
// Towards zero.
constexpr engine::Cell ToCell(engine::Vector2 point) {
  return {static_cast<int>(point.x), static_cast<int>(point.y)};
}

}  // namespace game
