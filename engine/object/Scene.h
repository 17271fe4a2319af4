#pragma once

#include <string_view>
#include <vector>

#include "engine/object/SceneObject.h"

namespace engine {

class World;

// All objects that exist, and the calls that make them live. A change of scene destroys all root
// objects but those that are kept.
class Scene {
 public:
  explicit Scene(engine::World& owner) : world(owner) {}
  ~Scene();

  engine::World& World() const { return world; }

  // An empty object, the last child of its parent or the last root.
  SceneObject& Create(std::string_view name, SceneObject* parent = nullptr, bool active = true);
  // Lets a root object, with all below it, survive changes of scene.
  void KeepForever(SceneObject& root);
  // Without waiting for the end of the frame: only for an object that nobody knows yet.
  void DestroyNow(SceneObject& object) { Remove(object); }
  // Destroys everything that isn't kept, or everything, at once. For changes of scene.
  void Clear(bool keptToo = false);
  // Everything that isn't kept is gone.
  Event<> Cleared;
  // This object, with all below it, is about to be deactivated. Nothing has been told yet.
  Event<SceneObject&> Deactivating;

  std::span<SceneObject* const> Roots() const { return roots; }
  // The first active object with this path of names, from any root.
  SceneObject* Find(std::string_view path) const;
  template <class T>
  T* FindFirst(bool withInactive = false) const {
    for (SceneObject* root : roots) {
      if (T* found = root->GetInChildren<T>(withInactive)) return found;
    }
    return nullptr;
  }
  // Roots in their order, parents before children.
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
  // The object's picture came into the camera's view, or left it.
  void TellVisibility(SceneObject& object, bool visible);

  // Something touched the object, or let go of it.
  void TellTrigger(SceneObject& object, Collider& other, bool begins);
  void TellContact(SceneObject& object, const Contact& contact, bool begins);

  // Runs one callback; an exception is logged and ends only that callback.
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

  // Calls one callback of every component that is awake, also of those that are off.
  template <class Call>
  void Tell(SceneObject& object, const char* name, Call call);
  static void ReportException(const Component& component, const char* callback);

  // Brings components to the state that their switches ask for: all wake, then all are enabled.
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
