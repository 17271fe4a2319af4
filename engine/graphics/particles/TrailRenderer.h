#pragma once

#include <deque>

#include "engine/graphics/Renderer.h"
#include "engine/object/Color.h"
#include "engine/object/Ref.h"

namespace engine {

class Sprite;

// Draws a ribbon behind its object, along the path that the object has taken. Towards the end of
// the path, the ribbon gets thinner and fades.
class TrailRenderer : public Renderer {
 public:
  float seconds = 0.3f;  // how long each point of the path is kept
  float width = 4;
  float lastWidth = 0;
  Color color;
  Color lastColor{1, 1, 1, 0};
  // The sprite is stretched along the whole ribbon, with its right edge at the object. Null for a
  // plain colour.
  Ref<engine::Sprite> sprite;

  // Removes the ribbon. Call this after teleporting the object, or the ribbon would stretch all the
  // way to the new position.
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
