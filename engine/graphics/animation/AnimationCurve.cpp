/*
 * Evaluates curves by binary search and linear interpolation, and stores them as plain lists of
 * pairs. The search needs keys in the order of time, so Read sorts them if necessary.
 */
#include "engine/graphics/animation/AnimationCurve.h"

#include "engine/content/Format.h"

namespace engine {

float AnimationCurve::At(float time) const {
  if (keys.empty()) return 0;
  // Finds the first key later than "time", so the two keys around it never share a time and the
  // division below is never by zero. With the keys [[0, 1], [0.5, 0]], time 0.25 gives 0.5.
  auto next = std::ranges::upper_bound(keys, time, {}, &Vector2::x);
  if (next == keys.begin()) return keys.front().y;
  if (next == keys.end()) return keys.back().y;
  auto last = std::prev(next);
  return std::lerp(last->y, next->y, (time - last->x) / (next->x - last->x));
}

void Format<AnimationCurve>::Read(const Reader& reader, AnimationCurve& value) {
  Format<std::vector<Vector2>>::Read(reader, value.keys);
  if (!std::ranges::is_sorted(value.keys, {}, &Vector2::x)) {
    reader.Complain("the keys of a curve must be in the order of time");
    std::ranges::stable_sort(value.keys, {}, &Vector2::x);
  }
}

void Format<AnimationCurve>::Write(const AnimationCurve& value, Writer& writer) {
  Format<std::vector<Vector2>>::Write(value.keys, writer);
}

}  // namespace engine
