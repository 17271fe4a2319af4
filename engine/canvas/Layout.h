#pragma once

#include <optional>

#include "engine/canvas/RectTransform.h"

namespace engine {

// What knows the size that its object needs: texts, layout groups, layout elements.
class ILayoutSized {
 public:
  virtual ~ILayoutSized() = default;
  // In the object's units; none when it doesn't mind. The height may depend on the present width.
  virtual std::optional<float> PreferredSize(Axis axis) const = 0;
};

// The size that a layout gives to this element unless there is less or more room: what its layout
// element says, else what its content needs, else none.
std::optional<float> PreferredSize(const RectTransform& rect, Axis axis);

// Arranges everything on this object and below along one axis, from the top down.
void LayOut(SceneObject& object, Axis axis);

}  // namespace engine
