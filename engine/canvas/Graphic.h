#pragma once

#include "engine/graphics/animation/Animated.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"

namespace engine {

class DrawList;
class RectTransform;

// Something visible in a canvas: an image or a text.
class Graphic : public Component, public IFades {
 public:
  // Off lets fingers through.
  bool takesHits = true;

  const engine::Color& Color() const { return color; }
  void SetColor(const engine::Color& newColor);
  float Alpha() const { return color.a; }
  void SetAlpha(float alpha) override { SetColor(color.WithAlpha(alpha)); }

  RectTransform& Rect() const;

  struct Painting {
    DrawList& list;
    Transform2D toScreen;  // from the element's own units
    float alpha = 1;       // of all groups together
  };
  virtual void Paint(const Painting& painting) = 0;
  // Whether a finger at this point of its rectangle touches it.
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
