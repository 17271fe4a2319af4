/*
 * Holds an optional width and height and a flag that takes the element out of its group. Each
 * setter marks the layout through the object's RectTransform, even if the value is the same as
 * before.
 */
#include "engine/canvas/LayoutElement.h"

#include "engine/content/Describe.h"

namespace engine {

ENGINE_CLASS(LayoutElement);

void LayoutElement::Describe(Description<LayoutElement>& d) {
  d.Field("preferredWidth", &LayoutElement::width)
      .Field("preferredHeight", &LayoutElement::height)
      .Field("ignoresLayout", &LayoutElement::ignoresLayout);
}

void LayoutElement::SetPreferredWidth(std::optional<float> preferred) {
  width = preferred;
  MarkLayout();
}

void LayoutElement::SetPreferredHeight(std::optional<float> preferred) {
  height = preferred;
  MarkLayout();
}

void LayoutElement::SetIgnoresLayout(bool ignores) {
  ignoresLayout = ignores;
  MarkLayout();
}

std::optional<float> LayoutElement::PreferredSize(Axis axis) const {
  std::optional<float> preferred = axis == Axis::X ? width : height;
  // An empty size stays empty instead of becoming 0, so that engine::PreferredSize goes on to the
  // object's other components.
  if (preferred) preferred = std::max(0.0f, *preferred);
  return preferred;
}

void LayoutElement::MarkLayout() const {
  if (auto* rect = Object().Get<RectTransform>()) rect->MarkLayout();
}

}  // namespace engine
