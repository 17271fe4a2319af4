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

// The size that a layout gives to this element if there is neither too little nor too much space.
// The object's LayoutElement sets it. Otherwise it is the size that the element's text or children
// need. Empty if there is no such size either.
std::optional<float> PreferredSize(const RectTransform& rect, Axis axis);

// Lays out this object and all below it along one axis, parents before their children. Lay out the
// X axis first: heights can depend on widths.
void LayOut(SceneObject& object, Axis axis);

}  // namespace engine
