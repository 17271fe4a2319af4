#pragma once

#include "engine/object/Component.h"

namespace game {

// Whenever it is enabled, makes its element the last of its siblings, so that the element is drawn
// in front of them.
class SetAsLastSiblingOnEnable : public engine::Component {
 public:
  static void Describe(engine::Description<SetAsLastSiblingOnEnable>&) {}

 protected:
  void OnEnable() override;
};

// Switches the canvas on its object to CanvasMode::World, so that it is drawn as a part of the
// world.
class SetCanvasWorldCamera : public engine::Component {
 public:
  static void Describe(engine::Description<SetCanvasWorldCamera>&) {}

 protected:
  void Start() override;
};

// Makes the image on its object invisible. The image still receives input.
class HideImageVisuals : public engine::Component {
 public:
  static void Describe(engine::Description<HideImageVisuals>&) {}

 protected:
  void Awake() override;
};

}  // namespace game
