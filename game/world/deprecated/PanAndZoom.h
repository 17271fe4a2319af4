// Two simple ways to move and zoom a large panel of the user interface. No file in content/ uses
// these components.
#pragma once

#include <array>

#include "engine/canvas/PointerEvents.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class RectTransform;
}

namespace game {

// Lets the player drag a panel, and zoom it smoothly with two fingers. When released, the panel
// slides on for a while.
class Scaler : public engine::Component,
               public engine::IDragBegin,
               public engine::IDrag,
               public engine::IDragEnd {
 public:
  void OnDragBegin(const engine::PointerEvent&) override { slide = false; }
  void OnDrag(const engine::PointerEvent& event) override;
  void OnDragEnd(const engine::PointerEvent&) override;

  void Move(engine::Vector2 way);
  // Sets the point around which the panel is zoomed, from (0, 0) at the panel's lower left corner
  // to (1, 1) at the upper right one. The call itself doesn't move the panel.
  void SetPivot(engine::Vector2 pivot);
  void SetPivotAtLocalPosition(engine::Vector2 point);

  static void Describe(engine::Description<Scaler>& d);

 protected:
  void Awake() override;
  void Update() override;

 private:
  void Scale();

  engine::Ref<engine::RectTransform> thisRect;
  engine::Ref<engine::RectTransform> content;
  float scaleSensitivity = 0.01f;
  float zoomLerpSpeed = 5;
  float decelerationRate = 0.1f;
  float currentZoom = 1;
  bool slide = false;
  // The movements of the last drag events. Their average is the speed at which the released panel
  // slides on.
  std::array<engine::Vector2, 10> lastPowers{};
  std::size_t currentPowerIndex = 0;
  engine::Vector2 averagePower;
};

// Scales an object with two fingers, but in the opposite direction to the usual pinch: the object
// shrinks while the fingers move apart.
class ScalerUI : public engine::Component {
 public:
  // The parameter says by how many pixels the distance between the fingers has grown.
  void Scale(float change);

  static void Describe(engine::Description<ScalerUI>& d);

 protected:
  void Update() override;

 private:
  engine::Ref<engine::SceneObject> scalable;
  float minScale = 0.1f;
  float maxScale = 10;
  float sensitivity = 1;
};

}  // namespace game
