#pragma once

#include <vector>

#include "engine/graphics/DrawList.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class Canvas;
class SceneObject;
class World;

// Keeps track of all canvases in the world. Lays them out once per frame, paints them into one
// DrawList, and finds the element that lies under a finger.
class Canvases : public Tracked {
 public:
  explicit Canvases(World& ownWorld);

  // The size of the screen in pixels. App sets it at the start and in each frame.
  void SetScreenSize(Vector2 pixels);
  Vector2 ScreenSize() const { return screenSize; }
  // Converts positions in the game's world to screen pixels, for canvases that lie in the world.
  // App sets this transform from the main camera before each drawing.
  void SetWorldView(const Transform2D& worldToScreen) { worldView = worldToScreen; }
  const Transform2D& WorldView() const { return worldView; }

  // Paints all canvases. Coordinates are screen pixels from the lower left corner. The next call
  // overwrites the returned list.
  const DrawList& Paint();

  // Returns the topmost element at this pixel that takes hits. Null if there is none. Ignores
  // "except" and its descendants.
  SceneObject* Hit(Vector2 pixel, const SceneObject* except = nullptr) const;

  // Whether "a" is painted after "b", and so lies in front of it.
  bool IsAbove(const SceneObject& a, const SceneObject& b) const;

  // Lays out all canvases. Each frame does this before drawing. Call it if you need the new sizes
  // earlier.
  void LayOut();

 private:
  friend class Canvas;
  friend class CanvasScaler;

  void FitToScreen();
  // All enabled canvases, from the lowest to the topmost.
  std::vector<Canvas*> InOrder() const;

  World& world;
  Vector2 screenSize{1280, 720};
  Transform2D worldView;
  std::vector<Ref<Canvas>> canvases;  // those that are enabled
  // The canvases in the order in which they were last painted. Only compare these pointers, because
  // they may dangle.
  std::vector<Canvas*> paintedOrder;
  DrawList all;
};

}  // namespace engine
