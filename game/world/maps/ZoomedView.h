// How a large picture is looked at through a window: fingers and the wheel zoom it, and what lies
// on it keeps its size.
#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class RectTransform;
class ScrollView;
}  // namespace engine

namespace game {

class Scalable;

// Keeps an element as large on the screen, however its view is zoomed.
class ScaleFixer : public engine::Tracked {
 public:
  ScaleFixer(Scalable& element, Scalable& parent);

  engine::Vector2 defaultScale{1, 1};

 private:
  void OnParentScaled(engine::Vector2 scale);

  engine::Ref<Scalable> scalable;
};

// Keeps a zoomed picture over the whole of its mask.
class RectClamper : public engine::Component {
 public:
  void Clamp();

  static void Describe(engine::Description<RectClamper>& d);

 protected:
  void LateUpdate() override { Clamp(); }

 private:
  engine::Ref<engine::RectTransform> thisTransform;
  engine::Ref<engine::RectTransform> maskTransform;
};

// Zooms the picture that it lies on, by two fingers or the wheel, around the point between them.
// The scroll view moves it by one finger, and rests while there are two.
class RectZoomer : public engine::Component, public engine::IWheel {
 public:
  // For trials on a device. Nothing reads it; only RectZoomerSettings sets it.
  float androidMagicNumber = 1;

  // By so much, as far as the limits allow. The picture's point under that pixel stays there.
  void Scale(float step, engine::Vector2 screenPoint);

  void OnWheel(const engine::PointerEvent& event) override;

  static void Describe(engine::Description<RectZoomer>& d);

 protected:
  void Awake() override;
  void Update() override;

 private:
  void Pinch();

  engine::Ref<engine::RectTransform> thisTransform;
  engine::Ref<Scalable> thisScalable;
  engine::Ref<engine::ScrollView> scrollRect;
  engine::Ref<RectClamper> clamper;
  float minimumScale = 0.5f;
  float initialScale = 1;
  float maximumScale = 3;
  float scaleIncrement = 0.1f;  // of a line of the wheel
  // The zoom that a pinch adds to a picture one unit large while its fingers part by their
  // distance.
  float pinchStrength = 3500;
  float scale = 1;
};

}  // namespace game
