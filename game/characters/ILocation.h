#pragma once

#include "engine/object/SceneObject.h"
#include "game/foundation/Pools.h"

namespace game {

// What characters need to know about the location that they are in. The loaded Location implements
// this, and LocationManager sets it as the current one.
class ILocation {
 public:
  // Null while no location is loaded.
  static ILocation* Current() { return current.Get(); }
  static void SetCurrent(engine::Ref<ILocation> place) { current = place; }

  // Makes an object a child of the current location, so that both are destroyed together. Does
  // nothing if there is no location.
  static void TryParent(engine::SceneObject& child) {
    if (current) child.SetParent(&current->Root());
  }

  virtual ~ILocation() = default;
  virtual engine::SceneObject& Root() const = 0;
  // Where the hero entered the location.
  virtual engine::Vector2 StartPosition() const = 0;

 private:
  static inline engine::Ref<ILocation> current;
};

// Base of pooled objects that belong to a location, such as projectiles and fires. They are
// destroyed together with the location. Otherwise, an arrow shot in one location could hit somebody
// in the next.
class LocationPoolable : public PoolableV3 {
 protected:
  void OnPoolStart() override { ILocation::TryParent(Object()); }
};

}  // namespace game
