#pragma once

#include <string>
#include <vector>

#include "engine/graphics/DrawList.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class Camera;
class Renderer;
class World;
class WorldFilter;

// Keeps track of all cameras and renderers in the scene. Finds out which renderers the main camera
// sees, and paints them in the right order.
class RenderSystem : public Tracked {
 public:
  explicit RenderSystem(World& ownWorld);

  // The names of the sorting layers, from the back to the front. The last layer is for what must
  // stay readable, such as damage numbers: a WorldFilter doesn't change it.
  std::vector<std::string> sortingLayers{"Background", "Behind", "Ground",  "Flesh",  "Default",
                                         "Front",      "Turf",   "Effects", "Numbers"};
  int LayerIndex(const std::string& name) const;

  void SetScreenSize(Vector2 pixels) { screenSize = pixels; }
  Vector2 ScreenSize() const { return screenSize; }

  // Paints what the main camera sees, in world coordinates. With a WorldFilter, this takes two
  // calls: Filtered paints everything that the filter changes, Readable only the last sorting
  // layer. The next call overwrites the returned list.
  enum class Part { All, Filtered, Readable };
  const DrawList& Paint(Part part = Part::All);
  // The filter through which the world is shown. Null if there is none.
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
