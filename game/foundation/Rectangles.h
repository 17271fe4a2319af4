// Where elements of the interface lie beside each other, and small sums with points.
#pragma once

#include <algorithm>

#include "engine/canvas/RectTransform.h"

namespace game {

// In the world's units, around the element's place, as if it stood upright.
inline engine::Rect GetWorldRect(const engine::RectTransform& element) {
  engine::Vector2 size = element.SizeDelta() * element.Object().Scale();
  return engine::Rect::FromCenter(element.Object().Position(), size);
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
