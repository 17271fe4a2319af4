#pragma once

#include <vector>

#include "engine/graphics/DrawList.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class Canvas;
class SceneObject;
class World;

// All canvases of the world: lays them out once a frame, paints them into one list, and knows
// which element lies under a finger.
class Canvases : public Tracked {
 public:
  explicit Canvases(World& ownWorld);

  // In pixels. The window says it at the start and after each change.
  void SetScreenSize(Vector2 pixels);
  Vector2 ScreenSize() const { return screenSize; }
  // From the game's world to screen pixels, for canvases that lie in the world. The main camera
  // says it before each drawing.
  void SetWorldView(const Transform2D& worldToScreen) { worldView = worldToScreen; }
  const Transform2D& WorldView() const { return worldView; }

  // Everything that is to be painted above the scene, in screen pixels from the lower left.
  const DrawList& Paint();

  // The topmost element at a pixel that takes hits; null when there is none. One object, with all
  // below it, can be passed over.
  SceneObject* Hit(Vector2 pixel, const SceneObject* except = nullptr) const;

  // Whether the first is painted later.
  bool IsAbove(const SceneObject& a, const SceneObject& b) const;

  // The layout of a frame, for whoever can't wait for its end.
  void LayOut();

 private:
  friend class Canvas;
  friend class CanvasScaler;

  void FitToScreen();
  // From the lowest to the topmost.
  std::vector<Canvas*> InOrder() const;

  World& world;
  Vector2 screenSize{1280, 720};
  Transform2D worldView;
  std::vector<Ref<Canvas>> canvases;  // those that are on
  std::vector<Canvas*> paintedOrder;  // to compare with; may be gone
  DrawList all;
};

}  // namespace engine
