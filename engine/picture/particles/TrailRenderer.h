#pragma once

#include <deque>

#include "engine/object/Color.h"
#include "engine/object/Ref.h"
#include "engine/picture/Renderer.h"

namespace engine {

class Sprite;

// A ribbon along the way that its object came, which thins out and fades behind it.
class TrailRenderer : public Renderer {
 public:
  float seconds = 0.3f;  // how long the way is remembered
  float width = 4;
  float lastWidth = 0;
  Color color;
  Color lastColor{1, 1, 1, 0};
  // Laid along the whole ribbon, its right end at the object. None is plain colour.
  Ref<engine::Sprite> sprite;

  // Forgets the way: for what was put elsewhere.
  void Clear() { points.clear(); }

  Rect WorldBounds() const override;

  static void Describe(Description<TrailRenderer>& description);

 protected:
  void OnDisable() override;
  void LateUpdate() override;
  void Paint(DrawList& list) const override;

 private:
  struct Point {
    Vector2 position;
    double time;
  };

  std::deque<Point> points;  // the newest first
};

}  // namespace engine
