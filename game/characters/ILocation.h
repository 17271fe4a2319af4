#pragma once

#include "engine/object/SceneObject.h"
#include "game/foundation/Pools.h"

namespace game {

// The place that the fighters are in, as far as they need to know it. Whoever loads places says
// which one that is.
class ILocation {
 public:
  // Null between two places, and where there are none.
  static ILocation* Current() { return current.Get(); }
  static void SetCurrent(engine::Ref<ILocation> place) { current = place; }

  // Puts something into the current place, with which it will go; nothing when there is none.
  static void TryParent(engine::SceneObject& child) {
    if (current) child.SetParent(&current->Root());
  }

  virtual ~ILocation() = default;
  virtual engine::SceneObject& Root() const = 0;
  // Where the player arrived.
  virtual engine::Vector2 StartPosition() const = 0;

 private:
  static inline engine::Ref<ILocation> current;
};

// Base of what flies, falls or burns somewhere. It goes with that place: nobody meets in the next
// one what was shot in the last.
class LocationPoolable : public PoolableV3 {
 protected:
  void OnPoolStart() override { ILocation::TryParent(Object()); }
};

}  // namespace game
