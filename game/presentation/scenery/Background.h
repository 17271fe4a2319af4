#pragma once

#include <vector>

#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

class PlaceBackdrop;

// Changes the color of several sprites. Each sprite keeps its own opacity.
class ColorChanger : public engine::Component {
 public:
  void ChangeColor(const engine::Color& color);

  static void Describe(engine::Description<ColorChanger>& d);

 private:
  std::vector<engine::Ref<engine::SpriteRenderer>> spriteRenderers;
  engine::Ref<PlaceBackdrop> backdrop;
};

// The background of a whole location. It is a child of the camera, so it always stays in view.
class Background : public engine::Component {
 public:
  void Initialize(engine::SceneObject& camera);
  void Initialize(engine::SceneObject& camera, const engine::Color& color);

  static void Describe(engine::Description<Background>& d);

 private:
  engine::Ref<ColorChanger> colorChanger;
};

}  // namespace game
