#pragma once

#include "engine/content/Enum.h"
#include "engine/graphics/DrawList.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"

namespace engine {

class Canvases;
class RectTransform;

// Screen: lies over the whole screen; positions are screen pixels.
// World: lies in the game's world, above its sprites and below all screen canvases.
ENGINE_ENUM(CanvasMode, int, Screen, World);

// Paints the interface elements on its object and below. Elements are painted parents first, then
// children in their order; only what has changed since the last frame costs time.
//
// A canvas below another one takes its elements out of that order: it is painted in its own
// sorting order among all canvases, unclipped by masks above, but as opaque as its groups say.
class Canvas : public Component {
 public:
  CanvasMode Mode() const { return mode; }
  void SetMode(CanvasMode newMode);
  // Higher lies above. Where it is the same, what comes later in the scene lies above.
  int SortingOrder() const { return sortingOrder; }
  void SetSortingOrder(int order) { sortingOrder = order; }

  // The canvas that this one lies in; null for a root.
  Canvas* Above() const;
  // From positions in the scene to screen pixels.
  Transform2D WorldToScreen() const;
  // Screen pixels to a unit of elements that nothing scales.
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
  // Whether there is a canvas above, on or off.
  bool IsNested() const;
  // Finds the nearest canvas anew for everything below.
  void ForgetCanvases() const;
  // Gives a root on the screen the screen's size and scale.
  void FitToScreen();
  void LayOut();
  // Whether anything had changed.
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
