// The areas that elements of the user interface cover, and small calculations with points.
#pragma once

#include <algorithm>

#include "engine/canvas/RectTransform.h"

namespace game {

// The element's area in screen pixels.
inline engine::Rect GetWorldRect(const engine::RectTransform& element) {
  return element.ToScreen().Bounds(element.LocalRect());
}
inline bool Overlaps(const engine::RectTransform& a, const engine::RectTransform& b) {
  return GetWorldRect(a).Overlaps(GetWorldRect(b));
}

constexpr engine::Vector2 Clamp(engine::Vector2 point, engine::Vector2 min, engine::Vector2 max) {
  return {std::clamp(point.x, min.x, max.x), std::clamp(point.y, min.y, max.y)};
}
constexpr float GetLargest(engine::Vector2 size) { return std::max(size.x, size.y); }
// Rounds towards zero.
constexpr engine::Cell ToCell(engine::Vector2 point) {
  return {static_cast<int>(point.x), static_cast<int>(point.y)};
}

}  // namespace game
