// Layouts that content puts on its elements.
#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class CanvasScaler;
class GridLayoutGroup;
class RectTransform;
}  // namespace engine

namespace game {

// A column from the top, of elements that join and leave it.
class AnimatedVerticalLayout : public engine::Component {
 public:
  void Add(engine::RectTransform& child);
  void Remove(engine::RectTransform& child, engine::SceneObject& newParent);
  void Align();

  static void Describe(engine::Description<AnimatedVerticalLayout>& d);

 private:
  engine::Ref<engine::RectTransform> thisTransform;
  float distanceBetween = 10;
  engine::Vector2 offset;
  std::vector<engine::Ref<engine::RectTransform>> children;
};

// Gives a grid cells that fill the reference screen.
class GridLayoutAutoExpand : public engine::Component {
 public:
  void RecalculateGridLayout();

  static void Describe(engine::Description<GridLayoutAutoExpand>& d);

 protected:
  void Start() override { RecalculateGridLayout(); }

 private:
  engine::Ref<engine::GridLayoutGroup> gridLayout;
  engine::Ref<engine::CanvasScaler> canvasScaler;
  int amountPerRow = 3;
};

// Lets fingers through where its image can't be seen.
class ImageSetClickArea : public engine::Component {
 public:
  static void Describe(engine::Description<ImageSetClickArea>&) {}

 protected:
  void Start() override;
};

}  // namespace game
