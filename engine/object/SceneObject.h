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

// Lets a component compute the local position of its object, as RectTransform does for the user
// interface. Register it with SceneObject::SetPlacer.
class IPlacedByParent {
 public:
  virtual ~IPlacedByParent() = default;
  virtual Vector2 LocalPosition() const = 0;
  virtual void SetLocalPosition(Vector2 position) = 0;
  // Moved is called when the object's position in the world has changed, Reordered when its
  // position among its siblings has.
  virtual void Moved() {}
  virtual void Reordered() {}
};

// What SetParent leaves unchanged: where the object is in the world, or relative to its parent.
enum class Keep { WorldPlace, LocalPlace };

// An object in the scene: a name, a position, children, and components that give it behaviour.
// Scene::Create or an object template creates it. Destroy removes it at the end of the frame.
class SceneObject final : public Tracked {
 public:
  SceneObject(const SceneObject&) = delete;
  SceneObject& operator=(const SceneObject&) = delete;

  std::string name;
  std::string tag;
  // The position on a third axis, as content files set it. It has no effect: sorting layers decide
  // what is drawn in front.
  float z = 0;
  // Raised when the object is destroyed, even if it was never active.
  Event<> Destroyed;

  engine::Scene& Scene() const { return *scene; }
  int Layer() const { return layer; }
  void SetLayer(int newLayer);

  // Activating calls Awake and OnEnable for everything that becomes active, before it returns.
  // Deactivating calls OnDisable and stops the routines of this object and its descendants.
  void SetActive(bool active);
  // Whether this object itself is switched on. It is still inactive while a parent is switched off.
  bool ActiveSelf() const { return activeSelf; }
  // Whether this object and all its parents are switched on.
  bool IsActive() const { return active; }

  // Destroys the object at the end of the frame. Until then it can still be used.
  void Destroy();
  void DestroyIn(double seconds);
  bool IsBeingDestroyed() const { return destroying; }

  SceneObject* Parent() const { return parent; }
  std::span<SceneObject* const> Children() const { return children; }
  // Moves this object, with its descendants, to another parent. Null makes it a root object. When
  // the parent is destroyed, a child can still save itself by calling SetParent in its OnDisable.
  // Later calls do nothing, and the child is destroyed, too.
  void SetParent(SceneObject* newParent, Keep keep = Keep::WorldPlace);
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void SetAsLastSibling() { SetSiblingIndex(-1); }
  bool IsChildOf(const SceneObject& other) const;
  // Finds a descendant by a path of names, separated by "/". Null when there is none.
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
  // The scales of this object and all its parents, multiplied. Negative x means that the object
  // faces left.
  Vector2 Scale() const;
  // Converts the object's local points to world points.
  const Transform2D& WorldTransform() const;
  // Changes whenever WorldTransform() does.
  unsigned TransformVersion() const { return transformVersion; }
  // Only for the placer of this object (see SetPlacer): call this when the position that the placer
  // computes has changed.
  void TransformChanged();
  void SetPlacer(IPlacedByParent* newPlacer);
  // Makes the object set this flag to true whenever it moves, for code that keeps a copy of the
  // object's position. The flag must outlive the object.
  void SetMovedFlag(bool* flag) { movedFlag = flag; }

  // The distance from Position() to where the object is drawn. Physics moves objects in fixed
  // steps, and frames between two steps show them partway.
  Vector2 InterpolationOffset() const;
  void SetDrawShift(Vector2 shift) { drawShift = shift; }
  Vector2 DrawnPosition() const { return Position() + InterpolationOffset(); }

  // Keeps data in memory while this object exists, such as the sprites that it shows.
  void Hold(std::shared_ptr<const void> things) { held = std::move(things); }

  // Adds a component. If the object is active, Awake and OnEnable are called before Add returns.
  // "prepare" runs before them, and can set the component's fields.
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
  // For code that loads objects: adds a component without calling Awake. The object must be
  // inactive.
  Component& AddAsleep(std::unique_ptr<Component> component);

  // The first component that is a T, which may be an interface. Null when there is none.
  template <class T>
  T* Get() const {
    for (const auto& component : components) {
      if (T* found = Cast<T>(*component)) return found;
    }
    return nullptr;
  }
  // Like Get, but throws std::logic_error when there is none. A component that needs another on its
  // own object should use RequireComponent instead: then objects that lack it are reported when
  // content files are loaded.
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
  // Searches this object and its descendants, parents before their children.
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
  // Searches this object, then its parents, the nearest first.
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

  // Casts a component to T; null if it isn't a T. Faster than dynamic_cast, because its result is
  // remembered for each pair of classes.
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
  unsigned transformVersion = 1;

  std::shared_ptr<const void> held;

  int layer = 0;
  bool activeSelf = true;
  bool active = false;
  bool destroying = false;
  bool ending = false;
  bool kept = false;
};

}  // namespace engine
