// Finds the object to which a pointer event goes. Helpers of PointerRouter.
#pragma once

#include <algorithm>

#include "engine/canvas/PointerEvents.h"
#include "engine/object/SceneObject.h"

namespace engine {

// Whether the object has an enabled component for one of these kinds of events.
template <class... Kinds>
bool Handles(const SceneObject& object) {
  return std::ranges::any_of(object.Components(), [](const auto& component) {
    return component->Enabled() && (SceneObject::Cast<Kinds>(*component) || ...);
  });
}

// Returns the object itself or its nearest parent that handles one of these kinds of events. Null
// if there is none.
template <class... Kinds>
SceneObject* Nearest(SceneObject* object) {
  while (object && !Handles<Kinds...>(*object)) object = object->Parent();
  return object;
}

// Returns the nearest object, from this element upwards, that handles presses or clicks. An object
// that only handles presses can't be clicked, but it must end the search: otherwise a tap on the
// empty part of an open list would click a parent of the list.
inline SceneObject* NearestClickable(SceneObject* object) {
  return Nearest<IPointerDown, IPointerUp, IPointerClick>(object);
}

}  // namespace engine
