#pragma once

#include <vector>

#include "engine/object/Geometry.h"

namespace engine {

class Reader;
class Writer;

// A value that changes over time, linearly from key to key. Before the first key and after the
// last, it stays at their values. Content files write a curve as [[time, value], …], in the order
// of time.
class AnimationCurve {
 public:
  AnimationCurve() = default;
  explicit AnimationCurve(std::vector<Vector2> timesAndValues) : keys(std::move(timesAndValues)) {}

  // Returns 0 if the curve has no keys.
  float At(float time) const;
  float Length() const { return keys.empty() ? 0 : keys.back().x; }
  bool IsEmpty() const { return keys.empty(); }

 private:
  template <class T>
  friend struct Format;

  std::vector<Vector2> keys;
};

template <class T>
struct Format;

template <>
struct Format<AnimationCurve> {
  static void Read(const Reader& reader, AnimationCurve& value);
  static void Write(const AnimationCurve& value, Writer& writer);
};

}  // namespace engine
