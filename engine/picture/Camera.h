#pragma once

#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class Texture;

// Looks at the scene from the front. Its object's scale doesn't change the view, so that things
// may hang on it and grow. The first camera that is on is the main one.
class Camera : public Component {
 public:
  // In world units, from the middle of the screen to its upper edge.
  float halfHeight = 90;
  Color background = Color::Hex(0x0c090f);
  // Shows what it sees there, whatever its size, and no longer on the screen.
  Ref<Texture> target;

  static Camera* Main();

  float Aspect() const;
  // The part of the world that it shows.
  Rect View() const;
  // Screen pixels count from the lower left.
  Vector2 ScreenToWorld(Vector2 pixel) const { return WorldToScreen().ToLocal(pixel); }
  Vector2 WorldToScreen(Vector2 point) const { return WorldToScreen().Point(point); }
  Placement WorldToScreen() const;

  static void Describe(Description<Camera>& description);

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace engine
