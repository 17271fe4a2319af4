#pragma once

#include "engine/graphics/animation/Animated.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"

namespace engine {

class DrawList;
class RectTransform;

// Base class of all that is visible in a canvas: images and texts.
class Graphic : public Component, public IFades {
 public:
  // Whether fingers touch this element. If false, they reach what lies behind it.
  bool takesHits = true;

  const engine::Color& Color() const { return color; }
  void SetColor(const engine::Color& newColor);
  float Alpha() const { return color.a; }
  void SetAlpha(float alpha) override { SetColor(color.WithAlpha(alpha)); }

  RectTransform& Rect() const;

  struct Painting {
    DrawList& list;
    Transform2D toScreen;  // from the element's own units to screen pixels
    float alpha = 1;       // the alpha values of all CanvasGroups around the element, multiplied
  };
  virtual void Paint(const Painting& painting) = 0;
  // Whether a finger at this point touches the element. Only called for points inside its
  // rectangle.
  virtual bool IsHitAt(Vector2) { return true; }

  static void Describe(Description<Graphic>& d);

 protected:
  void Awake() override;
  void OnEnable() override { MarkPainting(); }
  void OnDisable() override { MarkPainting(); }

  void MarkPainting() const;
  void MarkLayout() const;

 private:
  engine::Color color;
};

}  // namespace engine
