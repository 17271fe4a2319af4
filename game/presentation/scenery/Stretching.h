// Components that stretch lines and bars between two points.
#pragma once

#include <optional>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class RectTransform;
class SpriteRenderer;
}  // namespace engine

namespace game {

// Scales its object so that it reaches from the first point to the second. For this, the object
// must be one world unit long when it isn't scaled.
class StretchBetween : public engine::Component {
 public:
  void Stretch(engine::Vector2 a, engine::Vector2 b);

  static void Describe(engine::Description<StretchBetween>&) {}
};

// Makes a sliced or tiled sprite reach from one point to another. It changes the sprite's size
// instead of its scale, so that the sprite's ends or pattern keep their shape.
class Stretcher : public engine::Component {
 public:
  void StretchBetween(engine::Vector2 positionA, engine::Vector2 positionB);
  void StretchBetween(const engine::SceneObject& pointA, const engine::SceneObject& pointB);

  static void Describe(engine::Description<Stretcher>& d);

 private:
  engine::Ref<engine::SpriteRenderer> spriteRenderer;
};

// Stretches an element of the user interface between two points. The points are relative to the
// element's parent.
class StretcherUI : public engine::Component {
 public:
  void Stretch(engine::Vector2 a, engine::Vector2 b);
  void Stretch(const engine::SceneObject& a, const engine::SceneObject& b);

  static void Describe(engine::Description<StretcherUI>& d);

 private:
  engine::Ref<engine::RectTransform> rectTransform;
};

// The scale of a view that can be zoomed, such as the map. Elements that keep their size on the
// screen listen to ScaleChanged.
class Scalable : public engine::Component {
 public:
  engine::Vector2 LocalScale();
  void SetLocalScale(engine::Vector2 scale);
  void CallScaleChanged(engine::Vector2 scale) { ScaleChanged(scale); }

  engine::Event<engine::Vector2> ScaleChanged;

  static void Describe(engine::Description<Scalable>& d);

 protected:
  void Awake() override;

 private:
  engine::Ref<engine::SceneObject> transform;
  std::optional<engine::Vector2> cachedLocalScale;
};

}  // namespace game
