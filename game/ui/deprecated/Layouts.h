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

// Arranges its children in a column, from the top down. Arranges them again when a child is added
// or removed.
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

// Chooses the size of a grid's cells so that the grid fills the screen for which the canvas was
// designed (its reference resolution).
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

}  // namespace game
