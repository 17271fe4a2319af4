// What a component can't do without on its own object, or above it.
#pragma once

#include <string>
#include <typeindex>
#include <vector>

#include "engine/object/SceneObject.h"

namespace engine {

// That a class of components needs another one. Content that lacks it is told so when it is loaded.
struct Requirement {
  std::type_index owner;
  std::type_index needed;
  bool isAbove;  // or on the object itself
  bool (*concerns)(const Component&);
  bool (*isMet)(const SceneObject&);

  // "Button beside it"
  std::string Text() const;
};

const Requirement& AddRequirement(const Requirement& requirement);
// All that this component needs.
const std::vector<const Requirement*>& RequirementsOf(const Component& component);
// Throws std::logic_error.
[[noreturn]] void ThrowMissing(const Component& component, const Requirement& requirement);

template <class T, class Owner, bool isAbove>
struct Requires {
  // One that is only known as a Component would say that all of them need it.
  static_assert(std::derived_from<Owner, Component> && !std::is_same_v<Owner, Component>);

  static T* Find(const SceneObject& object) {
    return isAbove ? object.GetInParents<T>() : object.Get<T>();
  }
  // Known while the program starts, since Get mentions it.
  static inline const Requirement& requirement = AddRequirement(
      {typeid(Owner), typeid(T), isAbove,
       [](const Component& each) { return dynamic_cast<const Owner*>(&each) != nullptr; },
       [](const SceneObject& object) { return Find(object) != nullptr; }});

  static T& Get(const Owner& component) {
    T* found = Find(component.Object());
    if (!found) [[unlikely]]
      ThrowMissing(component, requirement);
    return *found;
  }
};

// The component on the same object without which this one makes no sense:
//
//   Beside<engine::Button>(*this).Clicked.Add(…);
//
// That a class asks is enough: all content is then checked for it. Where another one may be
// missing, SceneObject::Get is to be asked; what can be made on the spot, GetOrAdd adds.
template <class T, class Owner>
T& RequireComponent(const Owner& component) {
  return Requires<T, Owner, false>::Get(component);
}
// The same for one that is there or on the nearest object above.
template <class T, class Owner>
T& RequireInParents(const Owner& component) {
  return Requires<T, Owner, true>::Get(component);
}

}  // namespace engine
