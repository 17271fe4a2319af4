// Two simpler ways to look at something large, for screens to place.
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

// Drags its content, which slides on when it is let go, and zooms it softly by two fingers.
class Scaler : public engine::Component,
               public engine::IDragBegin,
               public engine::IDrag,
               public engine::IDragEnd {
 public:
  void OnDragBegin(const engine::PointerEvent&) override { slide = false; }
  void OnDrag(const engine::PointerEvent& event) override;
  void OnDragEnd(const engine::PointerEvent&) override;

  void Move(engine::Vector2 way);
  // The point of the content, from (0, 0) to (1, 1), that it grows around. It stays where it is.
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
  // How far the last events have dragged it.
  std::array<engine::Vector2, 10> lastPowers{};
  std::size_t currentPowerIndex = 0;
  engine::Vector2 averagePower;
};

// Shrinks an object while two fingers part, and lets it grow while they meet.
class ScalerUI : public engine::Component {
 public:
  // By how many pixels their distance has changed.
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
