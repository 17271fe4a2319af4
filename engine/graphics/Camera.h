#pragma once

#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class Texture;

// Shows the part of the scene around its object. The object's scale doesn't change the view, so it
// can be used to scale the object's children. If several cameras are enabled, the main camera is
// the one that was enabled first.
class Camera : public Component {
 public:
  // Half the height of the view, in world units.
  float halfHeight = 90;
  Color background = Color::Hex(0x0c090f);
  // If set, the camera paints into this texture instead of onto the screen. The image is scaled to
  // the texture's size.
  Ref<Texture> target;

  static Camera* Main();

  float Aspect() const;
  // The part of the world that the camera shows.
  Rect View() const;
  // Screen positions are in pixels from the lower left corner.
  Vector2 ScreenToWorld(Vector2 pixel) const { return WorldToScreen().ToLocal(pixel); }
  Vector2 WorldToScreen(Vector2 point) const { return WorldToScreen().Point(point); }
  Transform2D WorldToScreen() const;

  static void Describe(Description<Camera>& description);

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace engine
