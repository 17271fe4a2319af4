// Walls that stop enemies and let friends pass.
#pragma once

#include "game/characters/Side.h"

namespace engine {
class Collider;
}

namespace game {

// Lets characters walk through the blockers of their own side. Keeps a list of all characters'
// colliders and a list of all blockers, so that either can be created first.
class CharacterCollisionManager {
 public:
  static void RegisterCollider(Side side, engine::Collider& collider);
  static void UnregisterCollider(const engine::Collider& collider);
  static void RegisterBlocker(Side side, engine::Collider& blocker);
  static void UnregisterBlocker(const engine::Collider& blocker);
};

}  // namespace game
