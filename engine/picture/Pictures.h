#pragma once

#include <string>
#include <vector>

#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/picture/DrawList.h"

namespace engine {

class Camera;
class Renderer;
class World;
class WorldFilter;

// Everything that is seen in the scene: what of it the camera shows, and in which order.
class Pictures : public Tracked {
 public:
  explicit Pictures(World& ownWorld);

  // From the back to the front. The last one is for what has to be readable: no WorldFilter
  // changes it.
  std::vector<std::string> sortingLayers{"Background", "Behind", "Ground",  "Flesh",  "Default",
                                         "Front",      "Turf",   "Effects", "Numbers"};
  int LayerIndex(const std::string& name) const;

  // In pixels.
  void SetScreenSize(Vector2 pixels) { screenSize = pixels; }
  Vector2 ScreenSize() const { return screenSize; }

  // Paints what the main camera sees, in world coordinates: all of it, or what a filter changes, or
  // what lies above that.
  enum class Part { All, Filtered, Readable };
  const DrawList& Paint(Part part = Part::All);
  // Through which that is to pass; null when it is shown as it is.
  WorldFilter* Filter() const { return filters.empty() ? nullptr : filters.back(); }

 private:
  friend class Camera;
  friend class Renderer;
  friend class WorldFilter;

  void FindVisible();

  World& world;
  Vector2 screenSize{1280, 720};
  std::vector<Camera*> cameras;
  Ref<Camera> lastMain;
  std::vector<Renderer*> renderers;
  std::vector<WorldFilter*> filters;
  DrawList list;
};

}  // namespace engine
