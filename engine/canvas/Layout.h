#pragma once

#include <optional>

#include "engine/canvas/RectTransform.h"

namespace engine {

// For components that know which size their object needs: labels, layout groups, layout elements.
class ILayoutSized {
 public:
  virtual ~ILayoutSized() = default;
  // The size in the object's units. Empty if any size will do. The height may depend on the current
  // width.
  virtual std::optional<float> PreferredSize(Axis axis) const = 0;
};

// The size that this element should have: the one that its LayoutElement sets. Without a
// LayoutElement, it is the size that the element's text or children need. Empty if the element has
// none of these. A layout may give it another size when there is too little or too much space.
std::optional<float> PreferredSize(const RectTransform& rect, Axis axis);

// Lays out this object and all descendants along one axis, parents before their children. Lay out
// the X axis first: heights can depend on widths.
void LayOut(SceneObject& object, Axis axis);

}  // namespace engine
