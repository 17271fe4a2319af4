// Lets a component require other components on its own object or on a parent.
#pragma once

#include <string>
#include <typeindex>
#include <vector>

#include "engine/object/SceneObject.h"

namespace engine {

// The rule that each component of the class "owner" needs a component of the class "needed". When
// content files are loaded, objects that lack the needed component are reported.
struct Requirement {
  std::type_index owner;
  std::type_index needed;
  bool isAbove;  // if true, a parent may have it instead
  bool (*concerns)(const Component&);
  bool (*isMet)(const SceneObject&);

  // The text for error messages: "Button beside it" if the Button must be on the same object,
  // "Button here or above" if a parent may have it.
  std::string Text() const;
};

const Requirement& AddRequirement(const Requirement& requirement);
// All requirements of this component's class and of its base classes.
const std::vector<const Requirement*>& RequirementsOf(const Component& component);
// Throws std::logic_error.
[[noreturn]] void ThrowMissing(const Component& component, const Requirement& requirement);

template <class T, class Owner, bool isAbove>
struct Requires {
  // A caller that passes a mere Component would make this a requirement of all components.
  static_assert(std::derived_from<Owner, Component> && !std::is_same_v<Owner, Component>);

  static T* Find(const SceneObject& object) {
    return isAbove ? object.GetInParents<T>() : object.Get<T>();
  }
  // Registers the requirement when the program starts, even if Get is never called. Get mentions
  // this variable, because the compiler would otherwise leave it out.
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

// Returns the component of class T on the same object; throws std::logic_error if there is none:
//
//   RequireComponent<engine::Button>(*this).Clicked.Add(…);
//
// The call alone makes T a requirement of the calling class: when content files are loaded, every
// object that lacks it is reported. If T may be missing, use SceneObject::Get instead. To create a
// missing one, use SceneObject::GetOrAdd.
template <class T, class Owner>
T& RequireComponent(const Owner& component) {
  return Requires<T, Owner, false>::Get(component);
}
// Like RequireComponent, but if this object has no such component, returns that of the nearest
// parent that has one.
template <class T, class Owner>
T& RequireInParents(const Owner& component) {
  return Requires<T, Owner, true>::Get(component);
}

}  // namespace engine
