#pragma once

#include "engine/object/SceneObject.h"

namespace game {

// The place that the fighters are in, as far as they need to know it. Whoever loads places says
// which one that is.
class IPlace {
 public:
  // Null between two places, and where there are none.
  static IPlace* Current() { return current.Get(); }
  static void SetCurrent(engine::Ref<IPlace> place) { current = place; }

  // Puts something into the current place, with which it will go; nothing when there is none.
  static void TryParent(engine::SceneObject& child) {
    if (current) child.SetParent(&current->Root());
  }

  virtual ~IPlace() = default;
  virtual engine::SceneObject& Root() const = 0;
  // Where the player arrived.
  virtual engine::Vector2 StartPosition() const = 0;

 private:
  static inline engine::Ref<IPlace> current;
};

}  // namespace game
