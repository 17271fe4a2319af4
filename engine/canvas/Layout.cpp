/*
 * Settles sizes along one axis, from the top of the object tree down. At each object, LayOut first
 * lets an enabled ContentSizeFitter resize it to its preferred size, then lets its group place the
 * children, then descends.
 */
#include "engine/canvas/Layout.h"

#include "engine/canvas/ContentSizeFitter.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/canvas/LayoutGroup.h"

namespace engine {

std::optional<float> PreferredSize(const RectTransform& rect, Axis axis) {
  std::optional<float> needed;
  for (const auto& component : rect.Object().Components()) {
    auto* sized = SceneObject::Cast<ILayoutSized>(*component);
    if (!sized || !component->Enabled()) continue;
    std::optional<float> size = sized->PreferredSize(axis);
    if (!size) continue;
    // A size from an enabled LayoutElement wins at once, wherever it stands among the components.
    // Otherwise the largest size counts: 80 and 120 give 120.
    if (SceneObject::Cast<LayoutElement>(*component)) return size;
    needed = std::max(needed.value_or(0), *size);
  }
  return needed;
}

void LayOut(SceneObject& object, Axis axis) {
  if (!object.ActiveSelf()) return;
  auto* rect = object.Get<RectTransform>();
  auto* fitter = object.Get<ContentSizeFitter>();
  if (rect && fitter && fitter->Enabled()) {
    bool fits = axis == Axis::X ? fitter->FitsWidth() : fitter->FitsHeight();
    auto size = fits ? PreferredSize(*rect, axis) : std::nullopt;
    if (size) rect->ResizeInLayout(axis, *size);
  }
  auto* group = object.Get<LayoutGroup>();
  // Comes after the fitter, because the group divides up the size that the fitter has just set.
  if (group && group->Enabled()) group->Arrange(axis);
  for (SceneObject* child : object.Children()) LayOut(*child, axis);
}

}  // namespace engine
