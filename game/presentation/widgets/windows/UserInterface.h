#pragma once

#include <typeindex>
#include <unordered_map>

#include "engine/object/Component.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/Singleton.h"

namespace game {

class GenericWindows;

// The root of a scene's user interface, through which all code finds the windows. Each window is a
// component on a direct child of the root. There is only one root: if another one awakes later, it
// destroys its own object.
class UserInterface : public engine::Component, public SceneSingleton<UserInterface> {
 public:
  engine::Ref<game::GenericWindows> genericWindows;

  // Call this only if the scene has a UserInterface.
  static game::GenericWindows& GenericWindows() { return *Instance()->genericWindows; }
  // Returns the window of class T. Null if the scene has no such window, or no UserInterface.
  template <class T>
  static T* GetWindow() {
    return Instance() ? Instance()->GetWindowInternal<T>() : nullptr;
  }

  // Returns the window of class T, or null if there is none. Remembers the window, so that later
  // calls needn't search for it.
  template <class T>
  T* GetWindowInternal() {
    engine::Ref<engine::Component>& cached = cachedElements[typeid(T)];
    if (!cached) cached = Find([](engine::Component& each) { return bool(Cast<T>(each)); });
    return cached ? Cast<T>(*cached) : nullptr;
  }

  static void Describe(engine::Description<UserInterface>& d);

 protected:
  void Awake() override;

 private:
  template <class T>
  static T* Cast(engine::Component& component) {
    return engine::SceneObject::Cast<T>(component);
  }
  engine::Component* Find(bool (*fits)(engine::Component&)) const;

  std::unordered_map<std::type_index, engine::Ref<engine::Component>> cachedElements;
};

}  // namespace game
