/*
 * Keeps a list of pairs of a child and the point it follows, and copies the drawn position of each
 * point to its child in Update. Adding and removing pairs also switches the canvas object on and
 * off.
 */
#include "game/presentation/widgets/layout/WorldCanvas.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(WorldCanvas);

void WorldCanvas::AddChild(engine::SceneObject& child, engine::SceneObject& followedPoint) {
  children.push_back({&child, &followedPoint});
  UpdateVisibility();
  child.SetParent(&Object());
  // Places the child at once, so that it needn't wait for the next Update.
  child.SetPosition(followedPoint.DrawnPosition());
}

void WorldCanvas::RemoveChild(engine::SceneObject& child) {
  // Searches from the back, so if a child was added twice, its latest pair is removed.
  auto last = std::find_if(children.rbegin(), children.rend(),
                           [&child](const auto& each) { return each.child == &child; });
  if (last == children.rend()) return;
  // The base of a reverse iterator is one element further on, so std::next is needed to erase the
  // element that was found.
  children.erase(std::next(last).base());
  UpdateVisibility();
}

void WorldCanvas::UpdateVisibility() { Object().SetActive(!children.empty()); }

void WorldCanvas::Update() {
  for (const ChildAndPoint& each : children) {
    if (each.child && each.followedPoint) {
      each.child->SetPosition(each.followedPoint->DrawnPosition());
    }
  }
}

}  // namespace game
