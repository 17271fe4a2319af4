// Which object an event of a finger goes to. See Pointers.
#pragma once

#include <algorithm>

#include "engine/canvas/PointerEvents.h"
#include "engine/object/SceneObject.h"

namespace engine {

template <class... Kinds>
bool Handles(const SceneObject& object) {
  return std::ranges::any_of(object.Components(), [](const auto& component) {
    return component->Enabled() && (SceneObject::Cast<Kinds>(*component) || ...);
  });
}

// The object or the nearest one above that handles one of these kinds of event.
template <class... Kinds>
SceneObject* Nearest(SceneObject* object) {
  while (object && !Handles<Kinds...>(*object)) object = object->Parent();
  return object;
}

// A press on something that can't be clicked, such as an open list's empty part, is no click on
// what lies around it.
inline SceneObject* NearestClickable(SceneObject* object) {
  return Nearest<IPointerDown, IPointerUp, IPointerClick>(object);
}

}  // namespace engine
