/*
 * Marks the renderers whose bounds overlap the view of the last main camera, then turns the marked
 * ones into one sorted draw list. Renderers add and remove themselves in the shared vector, so its
 * order is the order of enabling. Paint relies on the flags that FindVisible left and doesn't test
 * the view itself.
 */
#include "engine/graphics/RenderSystem.h"

#include <algorithm>
#include <tuple>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"

namespace engine {

RenderSystem::RenderSystem(World& ownWorld) : world(ownWorld) {
  world.FindVisible.Add(this, &RenderSystem::FindVisible);
}

// An unknown name falls back to "Default", which sortingLayers must therefore contain.
int RenderSystem::LayerIndex(const std::string& name) const {
  auto found = std::ranges::find(sortingLayers, name);
  if (found != sortingLayers.end()) return static_cast<int>(found - sortingLayers.begin());
  LogWarning("there is no sorting layer \"" + name + "\"");
  return LayerIndex("Default");
}

void RenderSystem::FindVisible() {
  // While a window covers the whole screen, the camera is disabled. Go on with the last main
  // camera: what it would show must still count as visible.
  if (Camera* camera = Camera::Main()) lastMain = camera;
  if (!lastMain) return;
  Rect view = lastMain->View();
  // Tell the changes only after the loop: a handler that enables or disables renderers changes the
  // vector that the loop walks through.
  std::vector<Ref<Renderer>> changed;
  for (Renderer* renderer : renderers) {
    bool visible = renderer->WorldBounds().Overlaps(view);
    if (visible == renderer->visible) continue;
    renderer->visible = visible;
    changed.push_back(renderer);
  }
  for (const auto& renderer : changed) {
    if (renderer && renderer->IsRunning()) {
      world.scene.TellVisibility(renderer->Object(), renderer->visible);
    }
  }
}

const DrawList& RenderSystem::Paint(Part part) {
  using Key = std::tuple<int, int, int, int, int>;
  const int readable = static_cast<int>(sortingLayers.size()) - 1;
  std::vector<std::pair<Key, Renderer*>> order;
  for (Renderer* renderer : renderers) {
    if (!renderer->visible) continue;
    // The index is kept until SetSortingLayer resets it to -1.
    if (renderer->layerIndex < 0) renderer->layerIndex = LayerIndex(renderer->sortingLayer);
    int layer = renderer->layerIndex;
    int own = renderer->sortingOrder;
    Key key{layer, own, 0, 0, 0};
    if (renderer->group) {
      const SortingGroup& group = *renderer->group;
      // The group's number comes before the renderer's own values, which keeps groups apart. In
      // group 3 on layer 4 with order 0, a renderer on layer 5 with order 2 gets {4, 0, 3, 5, 2}.
      key = {LayerIndex(group.sortingLayer), group.sortingOrder, group.number, layer, own};
    }
    const bool isReadable = std::get<0>(key) == readable;
    if (part == Part::All || isReadable == (part == Part::Readable)) {
      order.emplace_back(key, renderer);
    }
  }
  // Stable, so that renderers with equal keys stay in the order of enabling.
  std::ranges::stable_sort(order, {}, &std::pair<Key, Renderer*>::first);
  list.Clear();
  for (const auto& [key, renderer] : order) renderer->Paint(list);
  return list;
}

}  // namespace engine
