// What a canvas or one of its elements does once, or while it is shown.
#pragma once

#include "engine/object/Component.h"

namespace game {

// Comes to lie above its siblings whenever it is shown.
class SetAsLastSiblingOnEnable : public engine::Component {
 public:
  static void Describe(engine::Description<SetAsLastSiblingOnEnable>&) {}

 protected:
  void OnEnable() override;
};

// Lays the canvas on its object into the world, as the main camera sees it.
class SetCanvasWorldCamera : public engine::Component {
 public:
  static void Describe(engine::Description<SetCanvasWorldCamera>&) {}

 protected:
  void Start() override;
};

// Makes the image on its object invisible; it still takes fingers.
class HideImageVisuals : public engine::Component {
 public:
  static void Describe(engine::Description<HideImageVisuals>&) {}

 protected:
  void Awake() override;
};

}  // namespace game
