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

// Gives pictures another colour; each keeps its own opacity.
class ColorChanger : public engine::Component {
 public:
  void ChangeColor(const engine::Color& color);

  static void Describe(engine::Description<ColorChanger>& d);

 private:
  std::vector<engine::Ref<engine::SpriteRenderer>> spriteRenderers;
  engine::Ref<PlaceBackdrop> backdrop;
};

// What lies behind a whole location. It hangs on the camera, so that it stays in view.
class Background : public engine::Component {
 public:
  void Initialize(engine::SceneObject& camera);
  void Initialize(engine::SceneObject& camera, const engine::Color& color);

  static void Describe(engine::Description<Background>& d);

 private:
  engine::Ref<ColorChanger> colorChanger;
};

}  // namespace game
