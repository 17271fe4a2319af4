#pragma once

#include "engine/content/Enum.h"
#include "engine/graphics/DrawList.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"

namespace engine {

class Canvases;
class RectTransform;

// Screen: the canvas covers the whole screen. SceneObject::Position() of its elements is in screen
// pixels.
// World: the canvas lies in the game's world, in front of all sprites and behind all Screen
// canvases.
ENGINE_ENUM(CanvasMode, int, Screen, World);

// Paints the interface elements on its object and on all descendants. Parents are painted before
// their children, and siblings in their order in the scene. Elements are painted anew only if
// something has changed since the last frame.
//
// A canvas inside another canvas is painted separately: its sorting order decides which canvases it
// covers. Masks of the outer canvas don't clip it, but the CanvasGroups among its parents still
// fade it.
class Canvas : public Component {
 public:
  CanvasMode Mode() const { return mode; }
  void SetMode(CanvasMode newMode);
  // Canvases with a higher order lie in front of others. With the same order, the canvas that comes
  // later in the scene lies in front.
  int SortingOrder() const { return sortingOrder; }
  void SetSortingOrder(int order) { sortingOrder = order; }

  // The nearest enabled canvas among the parents; null if there is none.
  Canvas* Above() const;
  // Converts positions in the scene to screen pixels.
  Transform2D WorldToScreen() const;
  // The length of one unit of this canvas in screen pixels. Elements with a scale of their own have
  // units of another length.
  float PixelsPerUnit() const;

  void MarkPainting() { paintingChanged = true; }
  void MarkLayout();

  static void Describe(Description<Canvas>& d);

 protected:
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnParentChanged() override;

 private:
  friend class Canvases;

  Canvases& All() const;
  // Whether there is a canvas among the parents. Unlike Above, this also finds disabled ones.
  bool IsNested() const;
  // Makes all elements inside this canvas look up again to which canvas they belong. Call this when
  // the canvas was enabled or disabled.
  void ForgetCanvases() const;
  // Gives the canvas the size and scale of the screen. Does nothing for a canvas that lies in the
  // world or inside another canvas.
  void FitToScreen();
  void LayOut();
  // Repaints the canvas into "painted" if anything has changed. Returns false if nothing has.
  bool Paint();

  CanvasMode mode = CanvasMode::Screen;
  int sortingOrder = 0;
  bool paintingChanged = true;
  bool layoutChanged = true;
  float paintedAlpha = 1;
  Transform2D paintedView;
  DrawList painted;
};

}  // namespace engine
