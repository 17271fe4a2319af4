// Parts of a view in which the player moves and zooms a large picture, such as the map of the
// world.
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

// Keeps the size of an element on the screen while its parent is zoomed.
class ScaleFixer : public engine::Tracked {
 public:
  ScaleFixer(Scalable& element, Scalable& parent);

  engine::Vector2 defaultScale{1, 1};

 private:
  void OnParentScaled(engine::Vector2 scale);

  engine::Ref<Scalable> scalable;
};

// Moves a zoomed picture back when the player has dragged it so far that the mask would show what
// lies beyond its edge.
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
// fingers, or under the mouse, stays where it is. The scroll view moves the picture with one
// finger, and is disabled while there are two.
class RectZoomer : public engine::Component, public engine::IWheel {
 public:
  // For experiments on a device. Set by RectZoomerSettings, but never read.
  float androidMagicNumber = 1;

  // Adds step to the scale, within the limits. The point of the picture under screenPoint stays
  // there.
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
  float scaleIncrement = 0.1f;  // change of scale for one line of the wheel
  // How strongly a pinch zooms. The scale changes by this value, divided by the longer side of the
  // picture, times the relative change of the distance between the fingers.
  float pinchStrength = 3500;
  float scale = 1;
};

}  // namespace game
