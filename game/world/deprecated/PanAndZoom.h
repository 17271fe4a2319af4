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
  // Sets the point around which the panel is zoomed: (0, 0) is one corner of the panel, (1, 1) the
  // opposite one. The call itself doesn't move the panel.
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

// Shrinks an object while two fingers move apart, and enlarges it while they move together.
class ScalerUI : public engine::Component {
 public:
  // The change of the distance between the fingers, in pixels.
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
