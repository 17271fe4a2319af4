/*
 * Lays out the canvases when the world raises Layout, merges their paintings into one list, and
 * finds what lies under a pixel. Paint, Hit and IsAbove all rely on InOrder, so that what is
 * painted last is also touched first. InOrder sorts the enabled canvases afresh on each call;
 * Paint keeps the last result to notice when canvases appear, vanish or change places.
 */
#include "engine/canvas/Canvases.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/RectTransform.h"
#include "engine/time/World.h"

namespace engine {
namespace {

// The sibling indices from the scene's root down to an object. Comparing them tells which of two
// objects comes first in the scene.
std::vector<int> PathTo(const SceneObject& object) {
  std::vector<int> path;
  for (const SceneObject* o = &object; o; o = o->Parent()) path.push_back(o->SiblingIndex());
  // The loop collects indices from the object upwards, but the comparison must start at the root.
  // A parent then sorts before its children: {0, 2} is less than {0, 2, 1}.
  std::reverse(path.begin(), path.end());
  return path;
}

bool TakesInput(const SceneObject& object) {
  auto* group = object.Get<CanvasGroup>();
  return !group || !group->Enabled() || group->TakesInput();
}

bool Covers(const RectTransform& rect, const Transform2D& view, Vector2 pixel) {
  Transform2D place = view * rect.Object().WorldTransform();
  // An object scaled to zero has parallel or empty axes. Its transform can't be inverted, so it
  // must be ruled out before ToLocal.
  return Cross(place.x, place.y) != 0 && rect.LocalRect().Contains(place.ToLocal(pixel));
}

// Looks for the topmost element at a pixel, in one canvas.
struct Search {
  Vector2 pixel;
  const SceneObject* except;
  Transform2D view;

  // Goes through the elements in reverse order of painting, and returns the first that is hit.
  SceneObject* Find(SceneObject& object) const {
    if (&object == except || !TakesInput(object)) return nullptr;
    auto* rect = object.Get<RectTransform>();
    auto* mask = object.Get<Mask>();
    // A pixel outside an enabled mask misses the descendants too, even those whose own rectangles
    // contain it.
    if (rect && mask && mask->Enabled() && !Covers(*rect, view, pixel)) return nullptr;
    auto children = object.Children();
    for (std::size_t i = children.size(); i-- > 0;) {
      auto* canvas = children[i]->Get<Canvas>();
      // An enabled inner canvas has its own entry in InOrder, and Hit searches it in its own turn.
      // The elements of a disabled one are searched here.
      if (!children[i]->ActiveSelf() || (canvas && canvas->Enabled())) continue;
      if (SceneObject* found = Find(*children[i])) return found;
    }
    for (const auto& component : object.Components()) {
      auto* graphic = SceneObject::Cast<Graphic>(*component);
      if (rect && graphic && graphic->Enabled() && graphic->takesHits &&
          Covers(*rect, view, pixel) &&
          graphic->IsHitAt((view * object.WorldTransform()).ToLocal(pixel))) {
        return &object;
      }
    }
    return nullptr;
  }
};

}  // namespace

Canvases::Canvases(World& ownWorld) : world(ownWorld) { world.Layout.Add(this, &Canvases::LayOut); }

void Canvases::SetScreenSize(Vector2 pixels) {
  if (screenSize == pixels) return;
  screenSize = pixels;
  FitToScreen();
}

void Canvases::FitToScreen() {
  // Include inactive canvases, so that their sizes are right when they are activated.
  for (Canvas* canvas : world.scene.FindAll<Canvas>(true)) canvas->FitToScreen();
}

std::vector<Canvas*> Canvases::InOrder() const {
  struct Entry {
    bool onScreen;
    int order;
    std::vector<int> path;
    Canvas* canvas;
    // Compares the members from top to bottom, so their order is the sorting rule: world canvases
    // first, then the sorting order, then the place in the scene.
    auto operator<=>(const Entry&) const = default;
  };
  std::vector<Entry> entries;
  for (const Ref<Canvas>& canvas : canvases) {
    if (!canvas) continue;
    // The outermost enabled canvas decides between screen and world, whatever mode an inner canvas
    // has.
    const Canvas* root = canvas.Get();
    while (const Canvas* above = root->Above()) root = above;
    entries.push_back({root->Mode() == CanvasMode::Screen, canvas->SortingOrder(),
                       PathTo(canvas->Object()), canvas.Get()});
  }
  std::sort(entries.begin(), entries.end());
  std::vector<Canvas*> sorted;
  for (const Entry& entry : entries) sorted.push_back(entry.canvas);
  return sorted;
}

void Canvases::LayOut() {
  // Loop over a copy: listeners may enable and disable canvases.
  for (const Ref<Canvas>& canvas : std::vector(canvases)) {
    if (canvas && !canvas->Above()) canvas->LayOut();
  }
}

const DrawList& Canvases::Paint() {
  std::vector<Canvas*> order = InOrder();
  bool changed = order != paintedOrder;
  // Unlike ||, this calls Paint on each canvas even when a change is already known. Otherwise
  // later canvases would go into the list with outdated paintings.
  for (Canvas* canvas : order) changed |= canvas->Paint();
  if (changed) {
    paintedOrder = std::move(order);
    all.Clear();
    for (const Canvas* canvas : paintedOrder) all.Add(canvas->painted);
  }
  return all;
}

SceneObject* Canvases::Hit(Vector2 pixel, const SceneObject* except) const {
  auto order = InOrder();
  for (auto canvas = order.rbegin(); canvas != order.rend(); ++canvas) {
    bool reachable = true;
    // Search starts at the canvas itself, so the parents of an inner canvas are checked here: a
    // CanvasGroup further out can refuse input, and "except" may be one of them.
    for (SceneObject* o = (*canvas)->Object().Parent(); o && reachable; o = o->Parent()) {
      reachable = o != except && TakesInput(*o);
    }
    if (!reachable) continue;
    Search search{pixel, except, (*canvas)->WorldToScreen()};
    if (SceneObject* found = search.Find((*canvas)->Object())) return found;
  }
  return nullptr;
}

bool Canvases::IsAbove(const SceneObject& a, const SceneObject& b) const {
  auto order = InOrder();
  auto place = [&order](const SceneObject& object) {
    auto* rect = object.Get<RectTransform>();
    // Without a canvas in the order, the index is order.size(), which compares as in front of all
    // canvases.
    auto canvas = std::ranges::find(order, rect ? rect->Canvas() : nullptr);
    return std::pair(canvas - order.begin(), PathTo(object));
  };
  return place(a) > place(b);
}

}  // namespace engine
