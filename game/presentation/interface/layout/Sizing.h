// Components that give interface elements their size.
#pragma once

#include "engine/object/Component.h"

namespace game {

// Makes the cells of the grid on its object so large that they fill it, whenever it is enabled.
class GridLayoutMaximiser : public engine::Component {
 public:
  static void Describe(engine::Description<GridLayoutMaximiser>& d);

 protected:
  void OnEnable() override;

 private:
  // For a grid that doesn't say how many it has. 0: as many as fit, in square cells.
  int numColumnsOverride = 0;
  int numRowsOverride = 0;
};

// Keeps its element at a share of its parent's size, in per cent.
class UIElementResizer : public engine::Component {
 public:
  static void Describe(engine::Description<UIElementResizer>& d);

 protected:
  void Wake() override;
  void OnParentChanged() override { Resize(); }

 private:
  void Resize();

  float sizePerX = 100;
  float sizePerY = 100;
};

// Lets the canvas on its object keep the height it is made for on wide screens, and its width on
// others, also when a window changes its shape.
class UIAdjuster : public engine::Component {
 public:
  static constexpr float wideScreen = 1.7f;  // width by height

  static void Describe(engine::Description<UIAdjuster>&) {}

 protected:
  void Wake() override;

 private:
  void Adjust();
};

}  // namespace game
