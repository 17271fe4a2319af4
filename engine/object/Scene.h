#pragma once

#include <string_view>
#include <vector>

#include "engine/object/SceneObject.h"

namespace engine {

class World;

// Owns all objects that exist, and calls their components' callbacks. When the game changes to
// another scene, Clear destroys all root objects except those that are kept.
class Scene {
 public:
  explicit Scene(engine::World& owner) : world(owner) {}
  ~Scene();

  engine::World& World() const { return world; }

  // Creates an empty object as the last child of its parent, or as the last root object.
  SceneObject& Create(std::string_view name, SceneObject* parent = nullptr, bool active = true);
  // Lets a root object and its descendants survive changes of scene.
  void KeepForever(SceneObject& root);
  // Destroys an object at once, without waiting for the end of the frame. Only for an object that
  // no other code refers to yet.
  void DestroyNow(SceneObject& object) { Remove(object); }
  // Destroys all objects at once, for a change of scene. Kept objects stay unless keptToo is true.
  void Clear(bool keptToo = false);
  // Raised by Clear when all objects that it had to destroy are gone.
  Event<> Cleared;
  // Raised before an object is deactivated together with its descendants. Their components are
  // still enabled then.
  Event<SceneObject&> Deactivating;

  std::span<SceneObject* const> Roots() const { return roots; }
  // Finds the first active object with this path of names, separated by "/". The path begins with a
  // root object.
  SceneObject* Find(std::string_view path) const;
  template <class T>
  T* FindFirst(bool withInactive = false) const {
    for (SceneObject* root : roots) {
      if (T* found = root->GetInChildren<T>(withInactive)) return found;
    }
    return nullptr;
  }
  // All components of class T, in the order of the root objects, parents before their children.
  template <class T>
  std::vector<T*> FindAll(bool withInactive = false) const {
    std::vector<T*> found;
    for (SceneObject* root : roots) root->CollectInChildren(found, withInactive);
    return found;
  }

  // The parts of a frame; see World::Frame.
  void RunFixedSteps();
  void RunUpdates();
  void RunLateUpdates();
  void RemoveDestroyed();
  void TellFocus(bool focused);
  // Calls OnVisible or OnInvisible: the object's sprite came into the camera's view, or left it.
  void TellVisibility(SceneObject& object, bool visible);

  // Call OnTriggerEnter and OnContactBegin if "begins" is true, otherwise OnTriggerExit and
  // OnContactEnd.
  void TellTrigger(SceneObject& object, Collider& other, bool begins);
  void TellContact(SceneObject& object, const Contact& contact, bool begins);

  // Runs one callback. An exception is logged and ends only this callback.
  template <class Call>
  static void Guard(const Component& component, const char* callback, Call call) {
    try {
      call();
    } catch (...) {
      ReportException(component, callback);
    }
  }

 private:
  friend class Component;
  friend class SceneObject;

  struct LaterEnd {
    Ref<SceneObject> object;
    double time;
  };

  // Calls one callback on all components of the object, including disabled ones, but not on those
  // whose Awake hasn't been called yet.
  template <class Call>
  void Tell(SceneObject& object, const char* name, Call call);
  static void ReportException(const Component& component, const char* callback);

  // Call this with the components of objects that were activated or deactivated. Calls Awake on all
  // that need it, and then OnEnable or OnDisable.
  void Refresh(const std::vector<Ref<Component>>& changed);
  void Enable(Component& component);
  void Disable(Component& component);
  void RunStarts();
  template <class Call>
  void Run(std::vector<Component*>& list, Component::Callback callback, const char* name,
           Call call);
  void Sweep(std::vector<Component*>& list, Component::Callback callback);
  void Remove(SceneObject& object);
  void Remove(const std::vector<Component*>& components);

  engine::World& world;
  std::vector<SceneObject*> roots;
  std::vector<Component*> updating;
  std::vector<Component*> lateUpdating;
  std::vector<Component*> stepping;
  std::vector<Ref<Component>> starting;
  std::vector<Ref<SceneObject>> endingObjects;
  std::vector<Ref<Component>> endingComponents;
  std::vector<LaterEnd> endingLater;
  bool listsDirty = false;
};

}  // namespace engine
