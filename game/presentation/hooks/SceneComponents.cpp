/*
 * Small components that act on their own object at a fixed moment: when it wakes or each time it
 * is enabled. SetSize can also be called by name from the JSON, for example after the sprite has
 * changed.
 */
#include "game/presentation/hooks/SceneComponents.h"

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/picture/SpriteRenderer.h"

namespace game {

ENGINE_CLASS(SpriteRendererColliderResizer);
ENGINE_CLASS(ResetPositionOnEnable);
ENGINE_CLASS(DestroyOnAwake);
ENGINE_CLASS(TransformWeigtableGroup);

// Needs both a BoxCollider and a SpriteRenderer on the object, since neither pointer is checked.
void SpriteRendererColliderResizer::SetSize() {
  auto& collider = *Object().Get<engine::BoxCollider>();
  collider.SetSize(Object().Get<engine::SpriteRenderer>()->LocalBounds().Size());
  collider.SetOffset({0, 0});
}

void ResetPositionOnEnable::OnEnable() {
  // An object with a RectTransform is placed relative to its anchors, so its anchored position is
  // reset instead of the local one.
  if (auto* rect = Object().Get<engine::RectTransform>()) return rect->SetAnchoredPosition({0, 0});
  Object().SetLocalPosition({0, 0});
}

void DestroyOnAwake::Wake() { Object().Destroy(); }

void SpriteRendererColliderResizer::Describe(
    engine::Description<SpriteRendererColliderResizer>& d) {
  d.Method("SetSize", &SpriteRendererColliderResizer::SetSize);
}

void TransformWeigtableGroup::Describe(engine::Description<TransformWeigtableGroup>& d) {
  d.Base<GroupComponent<Weightable<engine::Ref<engine::SceneObject>>>>();
}

}  // namespace game
