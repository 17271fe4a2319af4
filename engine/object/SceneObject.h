#pragma once

#include <concepts>
#include <memory>
#include <span>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class Scene;

// Lets a component decide where its object lies under its parent, as interface rectangles do.
class IPlacedByParent {
 public:
  virtual ~IPlacedByParent() = default;
  virtual Vector2 LocalPosition() const = 0;
  virtual void SetLocalPosition(Vector2 position) = 0;
  // The object lies elsewhere in the world, or at another place among its siblings.
  virtual void Moved() {}
  virtual void Reordered() {}
};

enum class Keep { WorldPlace, LocalPlace };

// A thing in the scene: a name, a place, children, and components that make it do something.
// Made by Scene::Create or from a template; destroyed at the end of the frame that asks for it.
class SceneObject final : public Tracked {
 public:
  SceneObject(const SceneObject&) = delete;
  SceneObject& operator=(const SceneObject&) = delete;

  std::string name;
  std::string tag;
  // A mere number beside the plane that the game is played in.
  float z = 0;
  // Raised whenever the object is destroyed, also if it was never active.
  Event<> Destroyed;

  engine::Scene& Scene() const { return *scene; }
  int Layer() const { return layer; }
  void SetLayer(int newLayer);

  // Activating runs Wake and OnEnable of all that becomes active before it returns; deactivating
  // runs OnDisable and ends the routines of the whole subtree.
  void SetActive(bool active);
  // Its own switch.
  bool ActiveSelf() const { return activeSelf; }
  // Its own and its parents'.
  bool IsActive() const { return active; }

  // Until the end of the frame the object can still be used.
  void Destroy();
  void DestroyIn(double seconds);
  bool IsBeingDestroyed() const { return destroying; }

  SceneObject* Parent() const { return parent; }
  std::span<SceneObject* const> Children() const { return children; }
  // Does nothing once a parent is ending: what hasn't left by then ends with it.
  void SetParent(SceneObject* newParent, Keep keep = Keep::WorldPlace);
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void SetAsLastSibling() { SetSiblingIndex(-1); }
  bool IsChildOf(const SceneObject& other) const;
  // By names, separated by "/"; null when there is none.
  SceneObject* Find(std::string_view path) const;

  Vector2 LocalPosition() const { return placer ? placer->LocalPosition() : localPosition; }
  void SetLocalPosition(Vector2 position);
  float LocalRotation() const { return localRotation; }
  void SetLocalRotation(float degrees);
  Vector2 LocalScale() const { return localScale; }
  void SetLocalScale(Vector2 scale);

  Vector2 Position() const { return WorldTransform().origin; }
  void SetPosition(Vector2 position);
  float Rotation() const;
  void SetRotation(float degrees);
  // The product of all scales. Negative x means that it faces left.
  Vector2 Scale() const;
  // Where its local points lie in the world.
  const Transform2D& WorldTransform() const;
  // Changes whenever WorldTransform() does.
  unsigned TransformVersion() const { return placementVersion; }
  // For whoever places this object, when what it computes from has changed.
  void TransformChanged();
  void SetPlacer(IPlacedByParent* newPlacer);
  // Becomes true whenever the object has moved, for who keeps a copy of its place. Lives longer
  // than the object.
  void SetMovedFlag(bool* flag) { movedFlag = flag; }

  // Physics moves in steps, pictures in frames: how far the picture stands from Position().
  Vector2 InterpolationOffset() const;
  void SetDrawShift(Vector2 shift) { drawShift = shift; }
  Vector2 DrawnPosition() const { return Position() + InterpolationOffset(); }

  // Keeps this in memory as long as the object is there: the pictures that it shows.
  void Hold(std::shared_ptr<const void> things) { held = std::move(things); }

  // Adds a component. On an active object it wakes inside the call; "prepare" runs before that.
  template <std::derived_from<Component> T>
  T& Add() {
    return Add<T>([](T&) {});
  }
  template <std::derived_from<Component> T, std::invocable<T&> Prepare>
  T& Add(Prepare prepare) {
    auto component = std::make_unique<T>();
    T& added = *component;
    Attach(std::move(component));
    prepare(added);
    Activate(added);
    return added;
  }
  // For loaders: adds without waking; the object must be inactive.
  Component& AddAsleep(std::unique_ptr<Component> component);

  // The first component that is a T, in their order; T may be an interface. Null when there is
  // none.
  template <class T>
  T* Get() const {
    for (const auto& component : components) {
      if (T* found = Cast<T>(*component)) return found;
    }
    return nullptr;
  }
  // The same where there has to be one: throws std::logic_error when there is none. For its own
  // neighbours a component asks Beside, so that content is checked for them.
  template <class T>
  T& GetRequired() const {
    T* found = Get<T>();
    if (!found) [[unlikely]]
      ThrowMissing(typeid(T));
    return *found;
  }
  template <class T>
  std::vector<T*> GetAll() const {
    std::vector<T*> found;
    Collect(found);
    return found;
  }
  template <std::derived_from<Component> T>
  T& GetOrAdd() {
    T* found = Get<T>();
    return found ? *found : Add<T>();
  }
  // This object and all below it, parents before children.
  template <class T>
  T* GetInChildren(bool withInactive = false) const {
    if (!withInactive && !active) return nullptr;
    if (T* found = Get<T>()) return found;
    for (SceneObject* child : children) {
      if (T* found = child->GetInChildren<T>(withInactive)) return found;
    }
    return nullptr;
  }
  template <class T>
  std::vector<T*> GetAllInChildren(bool withInactive = false) const {
    std::vector<T*> found;
    CollectInChildren(found, withInactive);
    return found;
  }
  // This object, then its parents, the nearest first.
  template <class T>
  T* GetInParents() const {
    for (const SceneObject* o = this; o; o = o->parent) {
      if (T* found = o->Get<T>()) return found;
    }
    return nullptr;
  }
  template <class T>
  void CollectInChildren(std::vector<T*>& found, bool withInactive) const {
    if (!withInactive && !active) return;
    Collect(found);
    for (SceneObject* child : children) child->CollectInChildren(found, withInactive);
  }
  std::span<const std::unique_ptr<Component>> Components() const { return components; }

  // A component as a T, or null. Faster than a dynamic_cast, which runs once for each pair of
  // classes.
  template <class T>
  static T* Cast(Component& component) {
    if constexpr (std::is_same_v<T, Component>) {
      return &component;
    } else {
      static std::vector<std::ptrdiff_t> offsets;
      auto index = static_cast<std::size_t>(component.classIndex);
      if (index >= offsets.size()) offsets.resize(index + 1, unknown);
      std::ptrdiff_t& offset = offsets[index];
      auto* base = reinterpret_cast<std::byte*>(&component);
      if (offset == unknown) {
        T* cast = dynamic_cast<T*>(&component);
        offset = cast ? reinterpret_cast<std::byte*>(cast) - base : none;
      }
      return offset == none ? nullptr : reinterpret_cast<T*>(base + offset);
    }
  }

 private:
  friend class Component;
  friend class engine::Scene;

  static constexpr std::ptrdiff_t unknown = PTRDIFF_MAX;
  static constexpr std::ptrdiff_t none = PTRDIFF_MAX - 1;

  SceneObject(engine::Scene& owner, std::string_view objectName)
      : name(objectName), scene(&owner) {}
  ~SceneObject() = default;

  template <class T>
  void Collect(std::vector<T*>& found) const {
    for (const auto& component : components) {
      if (T* cast = Cast<T>(*component)) found.push_back(cast);
    }
  }

  [[noreturn]] void ThrowMissing(const std::type_info& component) const;
  void Attach(std::unique_ptr<Component> component);
  void Activate(Component& component);
  std::vector<SceneObject*>& Siblings() const;
  void UpdateActive();

  engine::Scene* scene;
  SceneObject* parent = nullptr;
  std::vector<SceneObject*> children;
  std::vector<std::unique_ptr<Component>> components;

  Vector2 localPosition;
  Vector2 localScale{1, 1};
  float localRotation = 0;
  Vector2 drawShift;
  IPlacedByParent* placer = nullptr;
  bool* movedFlag = nullptr;
  mutable Transform2D world;
  mutable bool worldKnown = false;
  unsigned placementVersion = 1;

  std::shared_ptr<const void> held;

  int layer = 0;
  bool activeSelf = true;
  bool active = false;
  bool destroying = false;
  bool ending = false;
  bool kept = false;
};

}  // namespace engine
