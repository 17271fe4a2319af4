// Components for a large picture that the player can move and zoom, such as the map of the world.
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

// Keeps an element at the same size on the screen while its parent is zoomed.
class ScaleFixer : public engine::Tracked {
 public:
  ScaleFixer(Scalable& element, Scalable& parent);

  engine::Vector2 defaultScale{1, 1};

 private:
  void OnParentScaled(engine::Vector2 scale);

  engine::Ref<Scalable> scalable;
};

// Keeps the edges of a zoomed picture out of sight. When the player has dragged the picture too
// far, moves it back.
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

// Zooms a picture when the player pinches it or turns the mouse wheel. The point between the
// fingers, or under the mouse, stays where it is. A scroll view lets the player move the picture
// with one finger. It is disabled while two fingers touch the picture.
class RectZoomer : public engine::Component, public engine::IWheel {
 public:
  // Has no effect. Only the unused component RectZoomerSettings sets this value, and no code reads
  // it.
  float androidMagicNumber = 1;

  // Adds "step" to the scale, within the limits. The part of the picture at screenPoint doesn't
  // move on the screen.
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
  float scaleIncrement = 0.1f;  // change of scale when the wheel scrolls by one line
  // How strongly a pinch zooms. The change of scale is pinchStrength / (longer side of the picture)
  // * (relative change of the distance between the fingers).
  float pinchStrength = 3500;
  float scale = 1;
};

}  // namespace game
